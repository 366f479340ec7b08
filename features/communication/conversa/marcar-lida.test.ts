/*
 * Runs `marcarLida` against a test church and compares the counts in the cache with those the
 * church gives afterwards. Each test sets up another order of events: a count already under way, a
 * newer message the phone hasn't read, and a mark that arrives slowly. The pauses make that order,
 * so their lengths depend on one another. The comparisons come after the church has stopped, so a
 * failed one leaves nothing running.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { QueryObserver } from '@tanstack/react-query';
import {
  canaisOptions,
  mensagensOptions,
  naoLidasOptions,
} from '@/core/data/conversa/conversation-reads';
import { enviarMensagem, fetchCanais, fetchNaoLidas } from '@/core/data/conversa/conversations';
import { abrirCanal } from '@/core/data/conversa/open-channel';
import { cultoOptions, resumosDasEscalasOptions } from '@/core/data/services';
import { marcarLida } from '@/features/communication/conversa/marcar-lida';
import { startTestChurch } from '@/local-church/test-members';

test('a count that was on its way before the conversation was read doesn’t bring the badge back', async () => {
  const igreja = await startTestChurch();
  const { client: api, cache, scope } = await igreja.entrar('ana');
  const conversa = { api, cache, scope, ministryId: 'min-louvor', canal: 'geral' };
  const totais = naoLidasOptions(api, scope);
  await cache.fetchQuery(canaisOptions(api, scope, 'min-louvor'));
  const { mensagens } = await cache.fetchQuery(
    mensagensOptions(api, cache, scope, 'min-louvor', 'geral'),
  );
  const ultima = mensagens.at(-1);
  if (!ultima) throw new Error('The conversation is empty.');
  const observer = new QueryObserver(cache, totais);
  // A query with a subscriber counts as active, as it does under a badge on the screen.
  const parar = observer.subscribe(() => {});
  await observer.refetch();
  // Only the next count is late; the one that `marcarLida` asks for afterwards comes at normal
  // speed.
  igreja.disturb('GET /api/me/conversas/nao-lidas', { kind: 'late', ms: 150 }, { times: 1 });
  // Not awaited: it has to be under way when `marcarLida` looks at what is being fetched.
  observer.refetch();
  // Long enough for the request to leave, and well short of its 150 ms delay.
  await pausa(60);
  // With the channel open, `marcarLida` doesn't take the member for gone, which would by itself
  // make it read the totals again.
  const fechar = abrirCanal('min-louvor', 'geral');
  await marcarLida(conversa, ultima);
  fechar();
  // Outlasts the late count and the reading that follows it.
  await pausa(250);
  const agora = cache.getQueryData(totais.queryKey);
  const naIgreja = await fetchNaoLidas(api);
  parar();
  cache.clear();
  await igreja.stop();
  expect(agora).toEqual(naIgreja);
});

test('messages that the phone has yet to read stay new, though it shows the conversation from before', async () => {
  const igreja = await startTestChurch();
  const { client: api, cache, scope } = await igreja.entrar('ana');
  const { client: deDavi } = await igreja.entrar('davi');
  const conversa = { api, cache, scope, ministryId: 'min-louvor', canal: 'geral' };
  const { mensagens } = await cache.fetchQuery(
    mensagensOptions(api, cache, scope, 'min-louvor', 'geral'),
  );
  const ultima = mensagens.at(-1);
  if (!ultima) throw new Error('The conversation is empty.');
  // Sent after the page was read, so `ultima` stays the message before this one.
  await enviarMensagem(deDavi, 'min-louvor', 'geral', 'Ensaio às sete', 'id-1', undefined);
  // What a screen shows that comes to the front.
  const contagens = async () => [
    await cache.fetchQuery(canaisOptions(api, scope, 'min-louvor')),
    await cache.fetchQuery(naoLidasOptions(api, scope)),
  ];
  // The list now has the new message as the channel's last, later than `ultima`. So `marcarLida`
  // lets no count fall ahead of time and has both read again.
  await contagens();
  await marcarLida(conversa, ultima);
  const agora = await contagens();
  const naIgreja = [await fetchCanais(api, 'min-louvor', scope.userId), await fetchNaoLidas(api)];
  await igreja.stop();
  expect(agora).toEqual(naIgreja);
});

test('whoever goes back before the mark has arrived still sees no count of what was read', async () => {
  const igreja = await startTestChurch();
  const { client: api, cache, scope } = await igreja.entrar('ana');
  const min = 'min-louvor';
  const canais = await cache.fetchQuery(canaisOptions(api, scope, min));
  // It needs something unread, or no count could fall, and a schedule, whose id the service's page
  // is read with.
  const { canal, escalaId } = canais.find((c) => c.escalaId && c.naoLidas > 0) ?? {};
  if (!canal || !escalaId) throw new Error('Nothing is new.');
  const { mensagens } = await cache.fetchQuery(mensagensOptions(api, cache, scope, min, canal));
  const ultima = mensagens.at(-1);
  if (!ultima) throw new Error('The conversation is empty.');
  // The list of conversations, the badges, the cards of the schedules, the service's button.
  const telas = [
    new QueryObserver(cache, canaisOptions(api, scope, min)),
    new QueryObserver(cache, naoLidasOptions(api, scope)),
    new QueryObserver(cache, resumosDasEscalasOptions(api, scope, min)),
    new QueryObserver(cache, cultoOptions(api, scope, min, escalaId)),
  ];
  const fechar = telas.map((tela) => tela.subscribe(() => {}));
  // `cancelRefetch: false` joins a reading that is already under way instead of starting it over.
  const reler = () => Promise.all(telas.map((tela) => tela.refetch({ cancelRefetch: false })));
  const mostram = () => telas.map((tela) => tela.getCurrentResult().data);
  await reler();
  // Only writing is slow. Readings keep their speed and so can overtake the mark.
  const linhaLenta: typeof api = {
    ...api,
    post: async (...pedido) => {
      await pausa(300);
      return api.post(...pedido);
    },
  };

  // Not awaited: the counts have fallen in the cache, but the mark is still held back for 300 ms.
  const marcada = marcarLida({ api: linhaLenta, cache, scope, ministryId: min, canal }, ultima);
  // Brings back the church's old counts over the ones that fell, as going back to the list would.
  await reler();
  await marcada;
  // The channel was never opened here, so `marcarLida` counts the member as gone and has all four
  // read again; this gives those readings time to end.
  await pausa(200);
  // Taken before the next `reler`, which would put right whatever was still wrong.
  const mostrado = mostram();
  await reler();
  const naIgreja = mostram();
  for (const sair of fechar) sair();
  cache.clear();
  await igreja.stop();
  expect(mostrado).toEqual(naIgreja);
});
