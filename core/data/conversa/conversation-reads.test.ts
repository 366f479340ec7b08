/*
 * Runs the page query of one channel against a test church and checks that no gap or stale text is
 * left on screen. Messages are put, changed or deleted straight in the church's own rows, so the
 * page learns of them only by a read (`ler`), a scroll up (`rolar`) or an event passed in by hand
 * (`ouvir`). The shown ids are then compared with the church's rows. Each test gets a fresh church
 * in `igreja`, and late replies let something happen while a read is under way.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { QueryObserver } from '@tanstack/react-query';
import { aplicarEventoNoCache } from '@/core/data/conversa/conversation-live';
import { mensagensOptions, mudarPagina, paginaEm } from '@/core/data/conversa/conversation-reads';
import { fetchMensagens } from '@/core/data/conversa/conversations';
import { acrescentarAntigas } from '@/core/data/conversa/mensagens';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = 'min-louvor';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

const daGeral = () =>
  igreja.church.mensagens.rows().filter(({ conversa }) => conversa === `geral:${LOUVOR}`);

/** As if the team had talked on. */
function escreverMais(quantas: number) {
  // Copies the last row and sets the copies one millisecond apart, so each has its own place in
  // the order and `antes` can split them at any point.
  const ultima = daGeral().at(-1);
  if (!ultima) throw new Error('Nobody has written yet.');
  const base = Date.parse(ultima.criada_em);
  for (let i = 1; i <= quantas; i++) {
    igreja.church.mensagens.put({
      ...ultima,
      id: `${ultima.id}-${i}`,
      criada_em: new Date(base + i).toISOString(),
    });
  }
}

/** Ana with the ministry's general conversation on her screen. */
async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('ana');
  const lugar = { scope, ministryId: LOUVOR, canal: 'geral' };
  const opcoes = mensagensOptions(api, cache, scope, LOUVOR, 'geral');
  const observer = new QueryObserver(cache, opcoes);
  // Subscribing makes the query active: it starts the first read, and an invalidation fetches
  // again without a call to `ler`.
  observer.subscribe(() => {});
  const mostra = () => paginaEm(cache, lugar)?.mensagens ?? [];
  return {
    mostra,
    ler: () => observer.refetch(),
    rolar: async () => {
      const antes = mostra()[0]?.criadaEm;
      // Asks for the 50 messages before the oldest one shown. No `meuUserId` goes along, so
      // `minha` is false in these; the tests compare only ids and deletions.
      const antigas = await fetchMensagens(api, LOUVOR, 'geral', { antes });
      mudarPagina(cache, lugar, (pagina) => acrescentarAntigas(pagina, antigas));
    },
    ouvir: (evento: Record<string, unknown>) => aplicarEventoNoCache(cache, scope, LOUVOR, evento),
  };
}

const idsDe = (mensagens: readonly { id: string }[]) => mensagens.map(({ id }) => id);

test('of many messages that came while nobody listened, each shows on scrolling up', async () => {
  const { ler, rolar, mostra } = await abrir();
  await ler();
  escreverMais(130);
  await ler();
  // Three scrolls reach up to 150 messages further back, more than the 130 written, so a hole
  // between the old page and the new one would show in the comparison.
  for (let vez = 0; vez < 3; vez++) await rolar();
  expect(idsDe(mostra())).toEqual(idsDe(daGeral()));
});

test('what was deleted meanwhile goes also where the member had scrolled to', async () => {
  escreverMais(160);
  const { ler, rolar, mostra } = await abrir();
  await ler();
  for (let vez = 0; vez < 3; vez++) await rolar();
  const [primeira] = mostra();
  // No event tells the page of this, so only a read that goes back as far as the member scrolled
  // can find it.
  igreja.church.mensagens.change(primeira?.id ?? '', { apagada: true, texto: '' });
  escreverMais(3);
  await ler();
  expect(mostra()[0]).toMatchObject({ id: primeira?.id, apagada: true });
  // Comparing with as many of the church's newest rows as are shown proves that the page has no
  // gap, however long it is.
  expect(idsDe(mostra())).toEqual(idsDe(daGeral().slice(-mostra().length)));
});

test('a message that comes while the conversation is first read is not missed', async () => {
  const { ler, mostra, ouvir } = await abrir();
  const soltar = igreja.disturb('GET /api/ministerios/*/mensagens', { kind: 'late', ms: 50 });
  const lendo = ler();
  // At 30 of the 50 milliseconds the first read is still waiting for its reply.
  await pausa(30);
  escreverMais(1);
  // The event carries no `mensagem`, so nothing can be put into the page from it; only another
  // read can bring the message.
  ouvir({ tipo: 'mensagem', canal: 'geral', mensagem_id: 'nova' });
  soltar();
  await lendo;
  // Else the test runs out of time.
  while (mostra().at(-1)?.id !== daGeral().at(-1)?.id) await pausa(5);
});

test('a text that is deleted while the conversation is read again doesn’t come back with the reply', async () => {
  const { ler, mostra, ouvir } = await abrir();
  await ler();
  escreverMais(1);
  const nova = daGeral().at(-1)?.id ?? '';
  // Only one read is late. The deletion comes at 40 of its 80 milliseconds, between the request
  // and the reply.
  igreja.disturb('GET /api/ministerios/*/mensagens', { kind: 'late', ms: 80 }, { times: 1 });
  const lendo = ler();
  await pausa(40);
  igreja.church.mensagens.change(nova, { apagada: true, texto: '' });
  ouvir({ tipo: 'mensagem_apagada', canal: 'geral', mensagem_id: nova });
  await lendo;
  // Gives a read that follows the event time to finish, so that a text coming back late would be
  // caught too.
  await pausa(100);
  expect(mostra().at(-1)).toMatchObject({ id: nova, apagada: true, texto: '' });
});
