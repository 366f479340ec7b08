/*
 * Runs the check-in and the check-out against a test server and looks at three things: the
 * outcome, what the cache then holds, and which entries are marked old. Each test gets a new cache
 * filled with old values, so a changed value or mark comes from the write under test. The routes
 * decide whether the write is accepted, refused or lost, and whether the state can be read back
 * afterwards. A lost reply is settled by that reading, never by sending again.
 */
import { QueryObserver } from '@tanstack/react-query';
import { checkinDeHojeFromDto, checkinKeys } from '@/core/data/checkin/kids-checkin';
import { submitKidsCheckin, submitKidsCheckout } from '@/core/data/checkin/kids-checkin-writes';
import { confirmedDay, renewDailyReads, watchDailyReads } from '@/core/data/daily-reads';
import { createDataCache, type DataCache } from '@/core/data/data-cache';
import { memberKeys } from '@/core/data/member-keys';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { churchToday } from '@/core/domain/church-time';

/**
 * The first four are matched by their exact key, the last one by its part "escala", which stands
 * for any list of schedules below the member's scope.
 */
const AFETADAS = [
  memberKeys.home(scope),
  checkinKeys.kidsOptions(scope),
  checkinKeys.kidsToday(scope),
  checkinKeys.servicePresence(scope),
  [...memberKeys.scope(scope), 'ministry-shell', 'ministry', 'louvor', 'escala', 'lista'],
];

let cache: DataCache;
beforeEach(() => {
  cache = createDataCache();
  // The church events are filled too, though no check-in touches them: they show that the marking
  // stops at the affected keys.
  for (const chave of [...AFETADAS, memberKeys.churchEvents(scope)]) {
    cache.setQueryData(chave, 'antes');
  }
  // A check-in adds children to the state kept here, so this entry needs the real shape instead of
  // a plain string.
  cache.setQueryData(checkinKeys.kidsToday(scope), checkinDeHojeFromDto({}));
});
afterEach(() => cache.clear());

const velhas = () => AFETADAS.filter((chave) => cache.getQueryState(chave)?.isInvalidated).length;
/**
 * Gives a handler that builds a new Response for each request, since a body can be read only once.
 */
const erro = (status: number) => () => Response.json({ detail: `erro ${status}` }, { status });
const naSala = (...ids: string[]) => ({
  criancas: ids.map((id) => ({ crianca_id: id, nome: id, checkin_id: `c-${id}` })),
});
/**
 * One child gets in and one is refused for having checked in before, which is what sets
 * alreadyRegistered. The empty evento passes the check of the reply, which wants a text there but
 * not a filled one; codigo and crianca_id must be filled.
 */
const resultado = {
  criados: [
    { id: '1', crianca_id: 'a', crianca_nome: 'Ana', codigo: 'A1', sala_id: 's', evento: '' },
  ],
  recusados: [{ crianca_id: 'b', crianca_nome: 'Bia', motivo: 'JaFezCheckin', disponivel: false }],
};
const leituras = (hoje: () => unknown, opcoes: () => unknown = () => []) => ({
  'GET /api/checkin/opcoes': opcoes,
  'GET /api/checkin/hoje': hoje,
});

describe('check-in', () => {
  const enviar = (rotas: Parameters<typeof servidorDeTeste>[0], criancaIds = ['a', 'b']) => {
    const servidor = servidorDeTeste(rotas);
    // The check-in starts at once, and feito is its promise, not its result.
    return {
      ...servidor,
      feito: submitKidsCheckin({ client: servidor.api, cache, scope, criancaIds }),
    };
  };

  test('sends each child once and keeps what the server says afterwards', async () => {
    const { feito, pedidos } = enviar(
      { 'POST /api/checkin': () => resultado, ...leituras(() => naSala('a')) },
      [' a', 'a', ''],
    );
    expect(await feito).toMatchObject({ kind: 'completed', alreadyRegistered: true });
    expect(pedidos[0]?.body).toEqual({ crianca_ids: ['a'] });
    expect(cache.getQueryData(checkinKeys.kidsToday(scope))).toMatchObject(naSalaNoModelo('a'));
    // The two entries just read back are marked old as well; being fresh only spares them another
    // read.
    expect(velhas()).toBe(AFETADAS.length);
    expect(cache.getQueryState(memberKeys.churchEvents(scope))?.isInvalidated).toBe(false);
  });

  test('a look at the home on a bad line leaves the code that it has just given', async () => {
    watchDailyReads(cache);
    const { feito } = enviar({
      'POST /api/checkin': () => resultado,
      ...leituras(() => naSala('a')),
    });
    await feito;
    await renewDailyReads(cache, scope, churchToday());
    const hoje = checkinKeys.kidsToday(scope);
    expect(cache.getQueryData(hoje)).toMatchObject(naSalaNoModelo('a'));
    // guardar stamps the entry with the time of sending, and after the home has been renewed it
    // must still count for today.
    expect(confirmedDay(cache, hoje, cache.getQueryState(hoje))).toBe(churchToday());
  });

  test('an accepted check-in gives its code before the reading after it, and stays one though that fails', async () => {
    const chave = checkinKeys.kidsToday(scope);
    cache.setQueryData(chave, checkinDeHojeFromDto(naSala('z')));
    let duranteALeitura: unknown;
    const { feito } = enviar({
      'POST /api/checkin': () => ({ ...resultado, codigo_grupo: 'AB-12' }),
      ...leituras(() => {
        // Caught while the server is being asked, so it shows what the screen has before any
        // reading back is finished.
        duranteALeitura = cache.getQueryData(chave);
        return erro(503)();
      }),
    });
    expect(await feito).toMatchObject({ kind: 'completed', resultado: { criados: [{ id: '1' }] } });
    // Child z was there before and a is added behind it; the refused b is not. The failed reading
    // leaves this as it is, and everything is still marked old.
    const comCodigo = {
      ...naSalaNoModelo('z', 'a'),
      grupos: [{ codigoGrupo: 'AB-12', ...naSalaNoModelo('a') }],
    };
    expect(duranteALeitura).toMatchObject(comCodigo);
    expect(cache.getQueryData(chave)).toMatchObject(comCodigo);
    expect(velhas()).toBe(AFETADAS.length);
  });

  // In all three the server may have registered the check-in, so the reply alone can't tell. Sent
  // were a and b, and the room shows b and z: b is confirmed, a is not, and z is left out because
  // it wasn't sent.
  test.each([
    ['an error of the server', erro(500)],
    ['half a reply', () => new Response('{"criados": [')],
    ['a reply of another shape', () => ({ ...resultado, criados: [{ id: '1' }] })],
  ])('after %s the children in the room decide', async (_caso, resposta) => {
    const { feito, enviados } = enviar({
      'POST /api/checkin': resposta,
      ...leituras(() => naSala('b', 'z')),
    });
    expect(await feito).toMatchObject({
      kind: 'recovered',
      confirmedIds: ['b'],
      unconfirmedIds: ['a'],
    });
    expect(enviados().filter((pedido) => pedido.startsWith('POST'))).toHaveLength(1);
  });

  test('a lost check-in that the server does not show is the failure it was', async () => {
    const { feito } = enviar({ 'POST /api/checkin': erro(500), ...leituras(() => naSala()) });
    await expect(feito).rejects.toThrow('erro 500');
    // The options were read and kept before the empty room turned the outcome into a failure.
    expect(cache.getQueryData(checkinKeys.kidsOptions(scope))).toEqual([]);
  });

  test('when the reading back fails too, the first failure is reported', async () => {
    // A request that breaks off, not a refusal: it leads to the reading back, whose own error 503
    // is then dropped in favour of this one.
    const estourou = () =>
      Promise.reject(Object.assign(new Error('tempo'), { name: 'AbortError' }));
    const { feito } = enviar({ 'POST /api/checkin': estourou, ...leituras(erro(503)) });
    await expect(feito).rejects.toThrow('tempo');
  });

  // Neither refusal is followed by a reading back. Only a 403 marks the entries as old.
  test.each([
    [403, AFETADAS.length],
    [409, 0],
  ])('a refusal with %s makes %s lists old', async (status, quantas) => {
    const { feito } = enviar({ 'POST /api/checkin': erro(status) });
    await expect(feito).rejects.toMatchObject({ status });
    expect(velhas()).toBe(quantas);
  });

  test('what a screen shows is read again, but not what has just been read, and the door doesn’t wait for it', async () => {
    const relidas: string[] = [];
    const fechar = [memberKeys.home(scope), checkinKeys.kidsToday(scope)].map((queryKey) =>
      new QueryObserver(cache, {
        queryKey,
        queryFn: () => {
          relidas.push(String(queryKey.at(-1)));
          // Never settles: if the check-in waited for this read, the test would hang.
          return new Promise(() => {});
        },
        staleTime: Number.POSITIVE_INFINITY,
      }).subscribe(() => {}),
    );
    await enviar({ 'POST /api/checkin': () => resultado, ...leituras(() => naSala('a')) }).feito;
    for (const fim of fechar) fim();
    expect(relidas).toEqual(['meu-inicio']);
  });

  test('a screen that has gone gets nothing and changes nothing', async () => {
    let aberta = true;
    const { api } = servidorDeTeste({
      'POST /api/checkin': () => {
        // The screen goes while the server is answering. The reply is valid, but the check after
        // it throws before anything is kept or marked.
        aberta = false;
        return resultado;
      },
    });
    const isActive = () => aberta;
    const feito = submitKidsCheckin({ client: api, cache, scope, criancaIds: ['a'], isActive });
    await expect(feito).rejects.toThrow('CancelledError');
    expect(velhas()).toBe(0);
  });

  test('without a child nothing is sent', async () => {
    const { feito, pedidos } = enviar({}, [' ']);
    await expect(feito).rejects.toMatchObject({ status: 400 });
    expect(pedidos).toEqual([]);
  });
});

/**
 * For toMatchObject: the other fields of a child are ignored, but the number of children and their
 * order count.
 */
function naSalaNoModelo(...ids: string[]) {
  return { criancas: ids.map((criancaId) => ({ criancaId })) };
}

describe('check-out', () => {
  const saiu = (...ids: string[]) => ({
    criancas: [],
    saidas: ids.map((id) => ({ crianca_id: id, nome: id, checkin_id: id, saida_em: '' })),
  });
  /** `antes`: what the list says before anything is sent. */
  const tirar = (saida: () => unknown, hoje: () => unknown, antes: unknown = naSala('1', '2')) => {
    // The check-out reads the list once before it sends anything. Only a second reading, made when
    // the reply is of no use, gets hoje.
    let lida = false;
    const { api } = servidorDeTeste({
      'POST /api/checkin/saida': saida,
      'GET /api/checkin/hoje': () => {
        if (lida) return hoje();
        lida = true;
        return antes;
      },
    });
    const criancas = ['1', '2'].map((checkinId) => ({
      criancaId: checkinId,
      nome: '',
      checkinId,
      podeRetirar: true,
    }));
    return submitKidsCheckout({ client: api, cache, scope, criancas, isActive: () => true });
  };

  test('a child whom somebody else has taken home is not sent, and the hour is told', async () => {
    const saida = jest.fn();
    const antes = {
      ...naSala('1'),
      saidas: [{ crianca_id: '2', nome: 'Bia', checkin_id: '2', saida_em: '2027-03-07T14:05:00Z' }],
    };
    await expect(tirar(saida, erro(500), antes)).rejects.toThrow('Bia já saiu às 11h05.');
    expect(saida).not.toHaveBeenCalled();
    expect(cache.getQueryData(checkinKeys.kidsToday(scope))).toMatchObject(naSalaNoModelo('1'));
  });

  // With a full reply the state isn't read again, so the 500 that waits there is never met. The
  // other two replies prove nothing, and the second reading decides; the order of the exits
  // doesn't matter.
  test.each([
    ['the reply shows both exits', () => saiu('1', '2'), erro(500)],
    ['the reply was lost and the state shows them', erro(502), () => saiu('2', '1')],
    ['the reply says nothing about exits', () => ({ ok: true }), () => saiu('1', '2')],
  ])('done when %s', async (_caso, saida, hoje) => {
    await tirar(saida, hoje);
    expect(cache.getQueryData(checkinKeys.kidsToday(scope))).toMatchObject({ criancas: [] });
  });

  test('not done while one exit is missing, and the new state is shown', async () => {
    // The reply lists one exit of two. It is kept first and the 409 thrown afterwards, so the
    // screen has the state that the message speaks of.
    await expect(tirar(() => saiu('1'), erro(500))).rejects.toMatchObject({ status: 409 });
    expect(cache.getQueryData(checkinKeys.kidsToday(scope))).toMatchObject({
      saidas: [{ checkinId: '1' }],
    });
  });

  test('a refused check-out leaves the list as it stands at the church, not as it was an hour ago', async () => {
    // The first reading shows no exits and lets the check-out through. After the 404 nothing more
    // is read, so child 2 alone comes from that first reading.
    await expect(tirar(erro(404), erro(500), naSala('2'))).rejects.toMatchObject({ status: 404 });
    expect(cache.getQueryData(checkinKeys.kidsToday(scope))).toMatchObject(naSalaNoModelo('2'));
  });

  test('a lost reply without a state to check is a failure', async () => {
    // The error of the second reading is dropped, and the 502 of the check-out itself is reported.
    await expect(tirar(erro(502), erro(503))).rejects.toThrow('erro 502');
  });
});
