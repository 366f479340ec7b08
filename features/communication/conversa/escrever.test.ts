/*
 * Tries writing, sending again, giving up, deleting and clearing against a church server started
 * for each test, whose routes can be made to refuse, to answer late or to lose a reply. Most
 * checks set three views side by side: the rows at the church, the page in the phone's cache and
 * the messages that count as unsent. Together they show that a lost reply leads neither to a
 * second copy nor to a lost message. A disturbance has to be set before the call it is meant for.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { mensagensOptions, paginaEm } from '@/core/data/conversa/conversation-reads';
import { naoEnviadasEm } from '@/core/data/conversa/nao-enviadas';
import { leaveMinistry } from '@/core/data/ministries';
import {
  apagar,
  type Conversa,
  descartar,
  escrever,
  limpar,
  tentarDeNovo,
} from '@/features/communication/conversa/escrever';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const ENVIAR = 'POST /api/ministerios/*/mensagens';
const LER = 'GET /api/ministerios/*/mensagens';
/**
 * A refusal keeps the message from the church, while a 'reset' loses only the reply: the row is
 * stored all the same.
 */
const FORA = { kind: 'refused', status: 503 } as const;

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function abrir(quem = 'ana') {
  const { client: api, cache, scope } = await igreja.entrar(quem);
  const conversa: Conversa = { api, cache, scope, ministryId: 'min-louvor', canal: 'geral' };
  // Puts a first page into the cache, so that there is one in which a sent message can show.
  await cache.fetchQuery(mensagensOptions(api, cache, scope, 'min-louvor', 'geral'));
  // mostra tells two cases apart: 0 is a page without that text, undefined is no page at all.
  return {
    conversa,
    /** What stands on the screen besides what the others see. */
    naoEnviadas: () => naoEnviadasEm(conversa).map(({ texto, estado }) => `${texto}: ${estado}`),
    /** How often the phone shows it as one that all can read. */
    mostra: (texto: string) =>
      paginaEm(cache, conversa)?.mensagens.filter((m) => m.texto === texto).length,
  };
}

/**
 * Counts rows by their text, so a 2 would be a message sent twice.
 */
const naIgreja = (texto: string) =>
  igreja.church.mensagens.rows().filter((mensagem) => mensagem.texto === texto).length;

/** The reply is lost, and for a while the church can't be asked either. */
async function perder(conversa: Conversa) {
  // Only the first sending loses its reply; a later one gets through.
  igreja.disturb(ENVIAR, { kind: 'reset' }, { times: 1 });
  // With reading refused as well, the phone can't find out that the message arrived, so it ends as
  // unsent although the church has it.
  const voltar = igreja.disturb(LER, FORA);
  await escrever(conversa, 'Cheguei');
  // Lifted before returning, so the tests go on with a church that answers.
  voltar();
  const [perdida] = naoEnviadasEm(conversa);
  if (!perdida) throw new Error('It was expected not to count as sent.');
  return perdida;
}

test('a message whose reply is lost is looked up, and stands there once', async () => {
  const { conversa, naoEnviadas, mostra } = await abrir();
  igreja.disturb(ENVIAR, { kind: 'reset' }, { times: 1 });
  // Not awaited yet, because the next line checks that the message shows as 'enviando' before any
  // reply.
  const enviando = escrever(conversa, 'Cheguei');
  expect(naoEnviadas()).toEqual(['Cheguei: enviando']);
  await enviando;
  expect([naIgreja('Cheguei'), mostra('Cheguei'), naoEnviadas()]).toEqual([1, 1, []]);
});

test('one that wasn’t sent waits for a tap, and two taps are one message', async () => {
  const { conversa, naoEnviadas, mostra } = await abrir();
  const voltar = igreja.disturb(ENVIAR, FORA);
  await escrever(conversa, 'Cheguei');
  expect([naIgreja('Cheguei'), naoEnviadas()]).toEqual([0, ['Cheguei: falhou']]);
  voltar();
  const [mensagem] = naoEnviadasEm(conversa);
  if (!mensagem) throw new Error('There is nothing to send again.');
  // Both start before either has ended, as with a quick double tap.
  await Promise.all([tentarDeNovo(conversa, mensagem), tentarDeNovo(conversa, mensagem)]);
  expect([naIgreja('Cheguei'), mostra('Cheguei'), naoEnviadas()]).toEqual([1, 1, []]);
  const enviadas = igreja.requests.filter(
    ({ method, path }) => method === 'POST' && /mensagens$/.test(path),
  );
  // One is the refused sending and the other comes from the two taps; a third would mean that each
  // tap sent its own.
  expect(enviadas).toHaveLength(2);
});

test.each([
  ['sent again', tentarDeNovo],
  ['given up', descartar],
])(
  'what has arrived unnoticed and is %s stays, also below what was written since',
  async (_como, fazer) => {
    const { conversa, naoEnviadas } = await abrir();
    const perdida = await perder(conversa);
    // The newest row is the message whose reply was lost; the rows below copy its other fields.
    const [minha] = igreja.church.mensagens.rows().slice(-1);
    if (!minha) throw new Error('The church has no message.');
    // Sixty newer rows, each a millisecond after the last, are more than the fifty of a page, so
    // the newest page alone no longer shows the lost message. Their id_cliente is null, so none
    // can pass for it.
    for (let i = 1; i <= 60; i++) {
      const criada_em = new Date(Date.parse(minha.criada_em) + i).toISOString();
      igreja.church.mensagens.put({
        ...minha,
        id: `outra-${i}`,
        texto: 'outra',
        id_cliente: null,
        criada_em,
      });
    }
    await fazer(conversa, perdida);
    // Giving up doesn't delete what has arrived: the row stays at the church, and only the unsent
    // copy goes.
    expect([naIgreja('Cheguei'), naoEnviadas()]).toEqual([1, []]);
  },
);

test('nothing is given up while nobody can say whether it has arrived', async () => {
  const { conversa, naoEnviadas } = await abrir();
  const perdida = await perder(conversa);
  const voltar = igreja.disturb(LER, FORA);
  // Dropping it now could hide a message that everyone else can read, so the call fails and the
  // message stays as it was.
  await expect(descartar(conversa, perdida)).rejects.toThrow();
  expect(naoEnviadas()).toEqual(['Cheguei: falhou']);
  voltar();
});

test('a message goes on its way when the ministry closes, and its reply makes up no conversation', async () => {
  const { conversa, naoEnviadas, mostra } = await abrir();
  igreja.disturb(ENVIAR, { kind: 'late', ms: 40 });
  const enviando = escrever(conversa, 'Cheguei');
  // Long enough for the request to set off, and well short of the 40 ms its reply takes, so the
  // ministry closes in between.
  await pausa(10);
  leaveMinistry(conversa.cache, conversa.scope, conversa.ministryId);
  expect(naoEnviadas()).toEqual(['Cheguei: enviando']);
  await enviando;
  // The undefined is the point: closing removed the page, and the reply must not make a new one
  // that holds a single message.
  expect([naIgreja('Cheguei'), mostra('Cheguei'), naoEnviadas()]).toEqual([1, undefined, []]);
});

test('deleting and clearing count as done when only their replies are lost; others may not', async () => {
  const { conversa, mostra } = await abrir('davi');
  await escrever(conversa, 'Cheguei');
  const minha = paginaEm(conversa.cache, conversa)?.mensagens.at(-1);
  if (!minha) throw new Error('The conversation is empty.');
  const { conversa: daAna } = await abrir('ana');
  // A 403 is an answer and not a lost reply, so it reaches the caller.
  await expect(apagar(daAna, minha)).rejects.toMatchObject({ status: 403 });

  igreja.disturb('DELETE /api/ministerios/*', { kind: 'reset' });
  await apagar(conversa, minha);
  // The page is still there without the text, hence 0 and not undefined.
  expect([naIgreja('Cheguei'), mostra('Cheguei')]).toEqual([0, 0]);
  igreja.disturb('POST /api/ministerios/*/limpar', { kind: 'reset' });
  await limpar(conversa);
  // Deleted messages may remain as marks, and those of the system aren't counted, so both are left
  // out.
  const ficaram = paginaEm(conversa.cache, conversa)?.mensagens.filter(
    (m) => !m.apagada && !m.sistema,
  );
  expect(ficaram).toEqual([]);
});

test('a conversation that could not be read counts as cleared only once it is', async () => {
  const { conversa } = await abrir('davi');
  // With no page in the cache there are no messages to see either; that must not pass for a
  // cleared conversation when the church refuses.
  conversa.cache.clear();
  igreja.disturb('POST /api/ministerios/*/limpar', FORA);
  await expect(limpar(conversa)).rejects.toMatchObject({ status: 503 });
});
