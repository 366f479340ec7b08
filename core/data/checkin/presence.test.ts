/*
 * Checks reading and sending a member's presence against a test server that answers per route.
 * Most of the weight is on what follows a failed POST: whether the state is asked for again, what
 * ends up in the cache and which error the caller sees. The number and order of requests are part
 * of the expectations, since a presence may be sent only once. The remaining tests cover ministry
 * colours and the moment at which a check-in is over, which decides whether the service is read
 * again before sending.
 */
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import {
  checkinEncerrado,
  corHexDoMinisterio,
  readServicePresence,
  submitServicePresence,
} from '@/core/data/checkin/presence';
import { createDataCache } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';

/**
 * The least that passes as a presence: both flags as booleans, and a ministry with its id, name
 * and escalado flag.
 */
const estado = (registrada: boolean) => ({
  aberta: true,
  registrada,
  ministerios: [{ id: 'louvor', nome: 'Louvor', escalado: true, cor: null }],
});
/**
 * Gives back a route handler and not a reply, so each request gets a Response of its own.
 */
const erro = (status: number) => () => Response.json({ detail: `erro ${status}` }, { status });

test.each([
  ['no ministries', { aberta: true, registrada: false }],
  ['a ministry without its flag', { ...estado(true), ministerios: [{ id: 'a', nome: 'A' }] }],
  ['nothing', null],
])('a state with %s can not be read', async (_caso, resposta) => {
  const { api } = servidorDeTeste({ 'GET /api/minha-presenca': () => resposta });
  await expect(readServicePresence(api)).rejects.toThrow('Não foi possível ler a presença.');
});

/**
 * Sends one presence and sums up what happened in a flat list: the outcome or the error's message,
 * the number of requests, the registrada flag in the cache and whether the home was marked old. A
 * completed outcome adds alreadyRegistered, so its list is one longer.
 */
const registrar = async (post: () => unknown, get: () => unknown, previouslyRegistered = false) => {
  const cache = createDataCache();
  // Only a query that is in the cache can be marked old, so the home has to be there before the
  // sending. No presence is cached, which keeps the check for an ended service from adding a GET.
  cache.setQueryData(memberKeys.home(scope), 'antes');
  const { api, enviados } = servidorDeTeste({
    'POST /api/minha-presenca': post,
    'GET /api/minha-presenca': get,
  });
  const resultado = await submitServicePresence({
    client: api,
    cache,
    scope,
    previouslyRegistered,
  }).then(
    (saida) => (saida.kind === 'completed' ? [saida.kind, saida.alreadyRegistered] : [saida.kind]),
    (falha: Error) => [falha.message],
  );
  const guardada = cache.getQueryData<{ registrada: boolean }>(checkinKeys.servicePresence(scope));
  const inicioVelho = cache.getQueryState(memberKeys.home(scope))?.isInvalidated;
  cache.clear();
  return [...resultado, enviados().length, guardada?.registrada, inicioVelho];
};

// After a 500 the presence may have been recorded, so the state is read: found means recovered,
// otherwise the POST's own error is thrown, even when the GET fails with 503. After 403 or 422 the
// state is read only to renew the screen; if that fails, the queries are just marked old. A 409
// asks nothing more. A good reply with registrada false is cached first and then fails.
test.each([
  ['recorded', () => estado(true), erro(500), false, ['completed', false, 1, true, true]],
  ['recorded before', () => estado(true), erro(500), true, ['completed', true, 1, true, true]],
  [
    'taken with a good reply, but not recorded',
    () => estado(false),
    erro(500),
    false,
    ['Não foi possível confirmar a presença.', 1, false, true],
  ],
  ['lost, but there', erro(500), () => estado(true), false, ['recovered', 2, true, true]],
  ['lost, not there', erro(500), () => estado(false), false, ['erro 500', 2, false, true]],
  ['lost for good', erro(500), erro(503), false, ['erro 500', 2, undefined, false]],
  ['window closed', erro(422), () => estado(false), false, ['erro 422', 2, false, true]],
  ['refused, unreadable', erro(403), erro(503), false, ['erro 403', 2, undefined, true]],
  ['in conflict', erro(409), () => estado(true), false, ['erro 409', 1, undefined, false]],
])('presence %s', async (_caso, post, get, antes, esperado) => {
  expect(await registrar(post, get, antes)).toEqual(esperado);
});

test('a refusal that nobody waits for any more asks nothing further', async () => {
  let aberta = true;
  const { api, enviados } = servidorDeTeste({
    'POST /api/minha-presenca': () => {
      // The screen goes away while the POST is under way, just before the refusal arrives. Closing
      // it earlier would stop the sending before any request.
      aberta = false;
      return erro(403)();
    },
  });
  // isActive looks at the variable each time it is called, so the sender notices the change made
  // inside the handler.
  const envio = { client: api, cache: createDataCache(), scope, isActive: () => aberta };
  await expect(submitServicePresence(envio)).rejects.toThrow('erro 403');
  expect(enviados()).toHaveLength(1);
});

test('a ministry colour is a hexadecimal one or the fallback', () => {
  // Only three or six digits count, so '#abcd' gets the fallback. Spaces around a colour are cut
  // off and its letters keep their case.
  expect(
    [' #ABC ', '#106fb1', '#abcd', 'azul', undefined].map((cor) => corHexDoMinisterio(cor)),
  ).toEqual(['#ABC', '#106fb1', '#833E76', '#833E76', '#833E76']);
});

// The end minute still belongs to the check-in, so 11:00 is open and 11:01 is not. A vigil from
// 22:00 to 01:00 closes before it opens by the clock, which moves its end to the next day. Without
// an end, 23:59 of the service's day is taken.
test.each([
  ['in its last minute', { fechaAs: '11:00' }, '11:00', false],
  ['a minute later', { fechaAs: '11:00' }, '11:01', true],
  ['of a vigil, before midnight', { abreAs: '22:00', fechaAs: '01:00' }, '23:00', false],
  ['without an end, on its day', {}, '23:59', false],
  ['without an end, on the next day', {}, '24:00', true],
])('a check-in %s', (_caso, janela, hora, encerrado) => {
  const culto = { id: 'c', nome: 'Culto', dia: '2027-03-07', horaInicio: '09:00' };
  const estado = { culto, aberta: true, registrada: false, ministerios: [], ...janela };
  const [horas = 0, minutos = 0] = hora.split(':').map(Number);
  // The minutes are added to the church's midnight, so '24:00' gives 1440 of them and lands on
  // 00:00 of the next day.
  const agora = Date.parse('2027-03-07T00:00:00-03:00') + (horas * 60 + minutos) * 60_000;
  expect(checkinEncerrado(estado, agora)).toBe(encerrado);
});

// The service on the screen closes at 10:00. In that minute the POST goes out at once; at 10:01
// the state is read first. If the same service is still open the POST follows, and if it is
// another one nothing is sent.
test.each([
  ['10:00', 'primeiro', ['POST']],
  ['10:01', 'primeiro', ['GET', 'POST']],
  ['10:01', 'segundo', ['GET']],
])('a press at %s, with the check-in of the %s service open: %j', async (hora, id, metodos) => {
  // checkinEncerrado takes Date.now() when no time is given, so the clock is fixed at the moment
  // of the press.
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse(`2027-03-07T${hora}:00-03:00`));
  const culto = { id: 'primeiro', nome: 'Culto das 9h', dia: '2027-03-07' };
  const naTela = { culto, aberta: true, fechaAs: '10:00', registrada: false, ministerios: [] };
  const cache = createDataCache();
  cache.setQueryData(checkinKeys.servicePresence(scope), naTela);
  // GET and POST tell of the same service and differ only in registrada. The id decides whether it
  // is the one on the screen.
  const agora = (registrada: boolean) => () => ({ ...estado(registrada), culto: { ...culto, id } });
  const { api, enviados } = servidorDeTeste({
    'GET /api/minha-presenca': agora(false),
    'POST /api/minha-presenca': agora(true),
  });
  const envio = submitServicePresence({ client: api, cache, scope });
  if (metodos.includes('POST')) await envio;
  else await expect(envio).rejects.toThrow('O check-in daquele culto já terminou.');
  jest.restoreAllMocks();
  expect(enviados()).toEqual(metodos.map((metodo) => `${metodo} /api/minha-presenca`));
  // Also holds when the sending was stopped: the other service is put into the cache before the
  // error is thrown, so the member sees what is open now.
  expect(cache.getQueryData(checkinKeys.servicePresence(scope))).toMatchObject({ culto: { id } });
  cache.clear();
});
