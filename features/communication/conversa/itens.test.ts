/*
 * Checks how messages become the rows of a conversation. Small messages from `m` go through
 * `mensagemDoDto`, and `ler` writes the rows as one line of text, so that blocks and days can be
 * compared at a glance. The second test holds the rows that `criarItens` carries over from call to
 * call against those that `itensDaConversa` makes from nothing.
 */
import { mensagemDoDto } from '@/core/data/conversa/conversations';
import { criarItens, itensDaConversa } from '@/features/communication/conversa/itens';

/**
 * Noon of 11 March where the day begins at 03:00 UTC. The second test passes that same day to
 * `montar` as '2027-03-11'; the two must agree, or the labels would differ.
 */
const AGORA = '2027-03-11T15:00:00Z';

/** By `quem`, at an instant of 10 and 11 March in UTC; the day there begins at 03:00. */
const m = (quem: string, criada_em: string, mais = {}) =>
  mensagemDoDto({ id: `${quem}${criada_em}`, autor_user_id: quem, criada_em, ...mais }, 'eu');

/** From the oldest to the newest: days as they are, "[" where a block begins and "]" where it ends. */
const ler = (itens: ReturnType<typeof itensDaConversa>) =>
  [...itens]
    .reverse()
    .map((item) => {
      if (item.tipo === 'dia') return item.rotulo;
      return `${item.mostrarNome ? '[' : ''}${item.mensagem.autorUserId}${item.fimDoBloco ? ']' : ''}`;
    })
    .join(' ');

// The gap is measured from the message just before, not from the start of the block: 10:00 to
// 10:05 is exactly 300,000 ms and still joins, 10:05 to 10:10:00.001 is 300,001 ms and parts.
test.each([
  [
    'five minutes make a block, and one moment more doesn’t',
    [
      m('a', '2027-03-10T10:00:00.000Z'),
      m('a', '2027-03-10T10:05:00.000Z'),
      m('a', '2027-03-10T10:10:00.001Z'),
    ],
    'Ontem [a a] [a]',
  ],
  [
    'midnight parts a block',
    [m('a', '2027-03-11T02:59:00Z'), m('a', '2027-03-11T03:00:00Z')],
    'Ontem [a] Hoje [a]',
  ],
  [
    'the system writes blocks of its own',
    [m('a', '2027-03-11T10:00:00Z'), m('a', '2027-03-11T10:01:00Z', { sistema: true })],
    'Hoje [a] [a]',
  ],
  [
    'what wasn’t sent yesterday stands last, without a day of its own',
    [
      m('a', '2027-03-11T10:00:00Z'),
      { ...m('eu', '2027-03-10T10:00:00Z'), estado: 'falhou' as const },
    ],
    'Hoje [a] [eu]',
  ],
])('%s', (_caso, mensagens, esperado) => {
  expect(ler(itensDaConversa(mensagens, AGORA))).toBe(esperado);
});

test('rows made again are those made anew, and the old ones stay the same', () => {
  // Two minutes apart from 02:00 UTC, so number 30 falls on 03:00, where the day changes.
  const hora = (minuto: number) => new Date(Date.UTC(2027, 2, 11, 2, minuto * 2)).toISOString();
  // Four in a row have one author; the day's change at 30 thus cuts through the four from 28 to
  // 31.
  const todas = Array.from({ length: 60 }, (_, i) => m(`p${(i >> 2) % 3}`, hora(i)));
  const montar = criarItens();
  // In turn: a first page, one newer message, twenty older ones in front, the newest eleven gone,
  // all with number 25 changed, and all as they were.
  const etapas = [
    todas.slice(20, 40),
    todas.slice(20, 41),
    todas.slice(0, 41),
    todas.slice(0, 30),
    todas.map((mensagem, i) => (i === 25 ? { ...mensagem, texto: 'mudada' } : mensagem)),
    todas,
  ];
  let antes = montar([], '2027-03-11');
  for (const mensagens of etapas) {
    const itens = montar(mensagens, '2027-03-11');
    expect(itens).toEqual(itensDaConversa(mensagens, AGORA));
    // The same messages on the same day give back the very same array.
    expect(montar(mensagens, '2027-03-11')).toBe(itens);
    // Rows run from the newest to the oldest, so the last is the oldest one's day. `toBe` shows
    // that it was kept; `toEqual` would also pass for a copy.
    if (mensagens === etapas[1]) expect(itens.at(-1)).toBe(antes.at(-1));
    antes = itens;
  }
});
