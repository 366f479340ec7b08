/*
 * Checks what one live event does to the three things a phone keeps of its conversations: the
 * page, the rows of channels and the unread counts. Raw events go through `eventoDeConversa`
 * first, as read by the member 'eu', and the result is applied to small fixtures. Undefined is a
 * result of its own here: it says that the event can't settle the matter and a new read is needed.
 * That differs from getting the old value back, which says that nothing has to change.
 */
import type { Canal, Mensagem } from '@/core/data/conversa/conversations';
import {
  aplicarNaPagina,
  aplicarNasNaoLidas,
  aplicarNosCanais,
  eventoDeConversa,
  zerarCanalNasNaoLidas,
} from '@/core/data/conversa/eventos-da-conversa';

/**
 * The minute goes into the time as it is, so it needs two digits to give a valid moment. The id
 * follows from it: minute 20 is `m20`.
 */
const naRede = (minuto: number, mais = {}) => ({
  id: `m${minuto}`,
  criada_em: `2027-03-10T10:${minuto}:00Z`,
  autor_user_id: 'ela',
  texto: 'oi',
  ...mais,
});
/**
 * The message names no channel of its own; the reading fills it in from the event.
 */
const nova = (minuto: number, mais = {}, canal = 'geral') => ({
  tipo: 'mensagem',
  canal,
  mensagem: naRede(minuto, mais),
});

function evento(pedido: Record<string, unknown>) {
  const lido = eventoDeConversa(pedido, 'eu');
  if (!lido) throw new Error('Nothing was read.');
  return lido;
}

/**
 * Built by way of an event, so the fixtures have just the shape that live messages have. The check
 * also narrows the type.
 */
function mensagem(minuto: number, mais = {}): Mensagem {
  const lida = evento(nova(minuto, mais));
  if (lida.tipo !== 'mensagem' || !lida.mensagem) throw new Error('No message.');
  return lida.mensagem;
}

// The second has a channel but an unknown type, the third an empty channel, and the last doesn't
// say which message was deleted.
test.each([
  [{ tipo: 'escala' }],
  [{ tipo: 'oracao', canal: 'geral' }],
  [{ tipo: 'conversa_limpa', canal: '' }],
  [{ tipo: 'mensagem_apagada', canal: 'geral' }],
])('%j says nothing of a conversation', (pedido) => {
  expect(eventoDeConversa(pedido, 'eu')).toBeUndefined();
});

describe('the page', () => {
  const pagina = {
    mensagens: [mensagem(20), mensagem(21, { sistema: true }), mensagem(22)],
    temMais: true,
  };
  // Deleted messages show in brackets, so one list tells both the order and what was deleted.
  // Undefined passes through.
  const depois = (pedido: Record<string, unknown>, antes = pagina) =>
    aplicarNaPagina(antes, evento(pedido))?.mensagens.map(({ id, apagada }) =>
      apagada ? `(${id})` : id,
    );

  // The page starts at `m20` and has older messages unread. Putting in `m10` would hide the gap
  // between them, so the page stays as it is. Clearing the channel spares `m21`, which the system
  // wrote.
  test.each([
    ['a new message', nova(23), ['m20', 'm21', 'm22', 'm23']],
    ['one that can’t be read', { tipo: 'mensagem', canal: 'geral', mensagem_id: 'm23' }, undefined],
    ['an old one, changed, which the page doesn’t reach', nova(10), ['m20', 'm21', 'm22']],
    [
      'a deleted one',
      { tipo: 'mensagem_apagada', canal: 'geral', mensagem_id: 'm22' },
      ['m20', 'm21', '(m22)'],
    ],
    ['a cleared channel', { tipo: 'conversa_limpa', canal: 'geral' }, ['(m20)', 'm21', '(m22)']],
  ])('%s', (_caso, pedido, esperadas) => {
    expect(depois(pedido)).toEqual(esperadas);
  });

  test('a changed message belongs to a page that reaches the beginning', () => {
    // With nothing older left to read there can be no gap, so `m10` goes in at the front.
    expect(depois(nova(10), { ...pagina, temMais: false })).toEqual(['m10', 'm20', 'm21', 'm22']);
  });
});

describe('the rows', () => {
  const linha = (canal: string, mais: Partial<Canal> = {}): Canal => ({
    canal,
    titulo: canal,
    naoLidas: 2,
    ultima: mensagem(20),
    arquivada: false,
    ...mais,
  });
  const conjunta = { canal: 'culto:9', ministerios: ['Mídia'], naoLidas: 1, ultima: mensagem(20) };
  const canais = [linha('geral'), linha('escala:1', { conjunta })];
  // Each row becomes its count and last id, followed by the same two for the joint side if it has
  // one.
  const depois = (pedido: Record<string, unknown>, aberto = false) =>
    aplicarNosCanais(canais, evento(pedido), aberto)?.map((l) => [
      l.naoLidas,
      l.ultima?.id,
      ...(l.conjunta ? [l.conjunta.naoLidas, l.conjunta.ultima?.id] : []),
    ]);

  // The changed message has the id of the last one, so it was counted before: 2 stays 2. My own
  // moves the last message on but is never new to me.
  test.each([
    ['a message of somebody else', nova(21), [3, 'm21']],
    ['my own', nova(21, { autor_user_id: 'eu' }), [2, 'm21']],
    ['the last one, changed', nova(20), [2, 'm20']],
    ['all deleted', { tipo: 'conversa_limpa', canal: 'geral' }, [0, undefined]],
  ])('%s', (_caso, pedido, geral) => {
    // The second row is checked each time too: an event in "geral" must leave both of its sides
    // alone.
    expect(depois(pedido)).toEqual([geral, [2, 'm20', 1, 'm20']]);
  });

  test('a message in the open channel adds nothing; those before it count until they are marked as read', () => {
    expect(depois(nova(21), true)?.[0]).toEqual([2, 'm21']);
  });

  test('what all ministries of a service read counts on its own side', () => {
    // The row is found by its joint channel: that side goes from 1 to 2 and takes `m21`, while the
    // row's own side keeps 2 and `m20`.
    expect(depois(nova(21, {}, 'culto:9'))?.[1]).toEqual([2, 'm20', 2, 'm21']);
  });

  // `m19` is older than the last message `m20`, so it can't be told whether it was counted
  // already.
  test.each([
    ['an older message', nova(19)],
    ['a channel that has no row', nova(21, {}, 'escala:2')],
  ])('%s is not guessed at', (_caso, pedido) => {
    expect(depois(pedido)).toBeUndefined();
  });
});

// Starting from 3, only a fresh message by somebody else adds one. An edited one may have been
// counted, and even read, before.
test.each([
  ['somebody else’s', nova(21), false, 4],
  ['mine', nova(21, { autor_user_id: 'eu' }), false, 3],
  ['before the member’s eyes', nova(21), true, 3],
  [
    'changed, so counted before',
    nova(21, { editada_em: '2027-03-10T10:30:00Z' }),
    false,
    undefined,
  ],
])('the counts after a message that is %s', (_caso, pedido, aberto, total) => {
  const naoLidas = { total: 3, porMinisterio: { louvor: 1 } };
  expect(aplicarNasNaoLidas(naoLidas, 'louvor', evento(pedido), aberto)?.total).toBe(total);
});

test('a channel that has been read takes no more from the counts than there is', () => {
  const naoLidas = { total: 3, porMinisterio: { louvor: 2, jovens: 1 } };
  // Total and ministry each stop at 0 on their own: 3 less 9 and 2 less 9 both give 0. The other
  // ministry keeps its 1.
  expect(zerarCanalNasNaoLidas(naoLidas, 'louvor', 9)).toEqual({
    total: 0,
    porMinisterio: { louvor: 0, jovens: 1 },
  });
});
