/*
 * Checks how the church's replies become messages, channels and counts, and which requests the
 * calls send. The first tests feed single records to `mensagemDoDto` and `canalDoDto`; the last
 * runs the fetches against a test server that lists the exact paths it answers, so a wrongly built
 * query or an unescaped channel finds no answer there.
 */
import {
  canalDoDto,
  fetchCanaisArquivados,
  fetchMensagens,
  fetchNaoLidas,
  marcarConversaLida,
  mensagemDoDto,
} from '@/core/data/conversa/conversations';
import { servidorDeTeste } from '@/core/data/test-server';

// In the last row both the author and the reader are undefined and so compare as equal; without
// the check that there is a reader, the message would count as his own.
test.each([
  ['by the account', { autor_user_id: 'eu' }, 'eu', true],
  ['by the profile', { autor_user_id: 'conta', autor_perfil_id: 'eu' }, 'eu', true],
  ['by the system in my name', { autor_user_id: 'eu', sistema: true }, 'eu', false],
  ['by somebody else', { autor_user_id: 'ela' }, 'eu', false],
  ['by nobody, read by nobody', {}, undefined, false],
])('a message written %s', (_caso, dto, userId, minha) => {
  expect(mensagemDoDto(dto, userId).minha).toBe(minha);
});

test('the author’s ministry counts only with its name', () => {
  const ministerio = (id: string, nome: string) => {
    const mensagem = mensagemDoDto({ ministerio_id: id, ministerio_nome: nome }, 'eu');
    return [mensagem.ministerioId, mensagem.ministerioNome];
  };
  // A blank name reads as undefined and takes the id with it, while a blank id leaves the name
  // standing.
  expect(ministerio('louvor', ' ')).toEqual([undefined, undefined]);
  expect(ministerio(' ', 'Louvor')).toEqual([undefined, 'Louvor']);
});

test('channels name themselves; a joint side needs a channel', () => {
  const canais = [
    { canal: 'geral', conjunta: { canal: ' ', ministerios: ['Louvor'] } },
    {
      canal: 'escala:1',
      titulo: ' ',
      conjunta: { canal: 'culto:9', ministerios: [' Som ', ' ', 4], nao_lidas: 2 },
    },
  ].map((dto) => canalDoDto(dto, 'eu'));
  // A blank joint channel means no joint side at all. In the list of ministries the blank entry
  // and the number are dropped, but ' Som ' keeps its spaces.
  expect(canais.map(({ titulo, conjunta }) => [titulo, conjunta])).toEqual([
    ['Geral', undefined],
    ['Escala', { canal: 'culto:9', ministerios: [' Som '], naoLidas: 2 }],
  ]);
});

test('messages page by page, the channel read, the archive and the counts', async () => {
  const canal = '/api/ministerios/l/conversas/escala%3A1';
  const { api, pedidos, enviados } = servidorDeTeste({
    // A null reply must not make the fetch fail.
    [`GET ${canal}/mensagens?limite=50`]: () => null,
    [`GET ${canal}/mensagens?antes=2026-03-01T22%3A00%3A00%2B00%3A00&limite=20`]: () => [],
    [`POST ${canal}/lida`]: () => null,
    'GET /api/ministerios/l/conversas/arquivadas': () => [{ canal: 'escala:1', arquivada: false }],
    'GET /api/me/conversas/nao-lidas': () => null,
  });
  await fetchMensagens(api, 'l', 'escala:1');
  // The empty `depois` has to stay out of the query, and the plus sign of the time zone must be
  // escaped.
  await fetchMensagens(api, 'l', 'escala:1', {
    antes: '2026-03-01T22:00:00+00:00',
    depois: '',
    limite: 20,
  });
  await marcarConversaLida(api, 'l', 'escala:1');
  expect(pedidos[2]?.body).toEqual({ ate: null });
  // The reply says `arquivada: false`; coming from the archive's path decides.
  expect(await fetchCanaisArquivados(api, 'l', 'eu')).toMatchObject([{ arquivada: true }]);
  expect(await fetchNaoLidas(api)).toEqual({ total: 0, porMinisterio: {} });
  expect(enviados()).toHaveLength(5);
});
