/*
 * Checks the rules by which messages from several sources become one page. `mesclarMensagens`
 * joins two lists, `conciliarPagina` sets a reading against the page before it, and `paginaLida`
 * also takes into account what changed while the reading was under way. Messages are made by
 * number, so that `m5` is written at minute 5, and most checks compare a line of ids, in which a
 * gap, a double or a wrong order shows at once.
 */
import type { Mensagem } from '@/core/data/conversa/conversations';
import {
  chaveDaMensagem,
  conciliarPagina,
  mesclarMensagens,
  type PaginaDaConversa,
  paginaLida,
  ultimaConfirmada,
} from '@/core/data/conversa/mensagens';

/** Written at minute `n`. */
const m = (n: number, mais: Partial<Mensagem> = {}): Mensagem => ({
  id: `m${n}`,
  canal: 'geral',
  autorUserId: 'ela',
  autorNome: 'Ela',
  texto: `texto ${n}`,
  criadaEm: new Date(Date.UTC(2027, 2, 10) + n * 60_000).toISOString(),
  apagada: false,
  sistema: false,
  minha: false,
  ...mais,
});
/**
 * The phone's own copy of a message that wasn't sent. Only `idCliente` ties it to the church's
 * copy, as their ids differ.
 */
const local = (n: number, idCliente: string) =>
  m(n, { id: `local:${idCliente}`, idCliente, minha: true, estado: 'falhou' });
/**
 * Both ends count: from 7 to 9 makes three messages.
 */
const de = (primeira: number, ultima: number) =>
  Array.from({ length: ultima - primeira + 1 }, (_, i) => m(primeira + i));
const pagina = (mensagens: readonly Mensagem[], temMais = false): PaginaDaConversa => ({
  mensagens,
  temMais,
});
const ids = (mensagens: readonly Mensagem[]) => mensagens.map(({ id }) => id).join(' ');

describe('messages put into others', () => {
  test('the church’s copy takes the place of the phone’s own, and never the other way', () => {
    const doServidor = m(5, { idCliente: 'x', minha: true });
    // The two share the client id 'x', so `m5` replaces the local copy and moves from minute 9,
    // and from the end of the list, to its real time.
    const chegou = mesclarMensagens([m(1), local(9, 'x')], [doServidor]);
    expect(ids(chegou)).toBe('m1 m5');
    // The key is the same before and after the swap, so a list keyed by it keeps the row instead
    // of building a new one.
    expect(chegou.map(chaveDaMensagem)).toEqual(['s:m1', chaveDaMensagem(local(9, 'x'))]);
    expect(mesclarMensagens(chegou, [local(9, 'x')])).toEqual(chegou);
  });

  test('a deletion stays, whatever an older copy says, and what is the same stays the same', () => {
    const antes = [m(1, { apagada: true, texto: '' }), m(2)];
    const depois = mesclarMensagens(antes, [m(1), m(2), m(3)]);
    expect(depois[0]).toMatchObject({ apagada: true, texto: '' });
    // The very same object, not just an equal one, so whatever compares by identity sees no
    // change.
    expect(depois[1]).toBe(antes[1]);
  });

  test('the order is that of the clock, then of the ids; what wasn’t sent stands last', () => {
    const semHora = m(0, { id: 'sem-hora', criadaEm: 'ontem' });
    const junto = m(2, { id: 'a2' });
    // A time that can't be parsed comes first. `a2` and `m2` share minute 2 and are put in order
    // by their ids. The unsent one stands last although its minute is 1.
    const lista = mesclarMensagens([], [m(3), m(2), local(1, 'x'), junto, semHora]);
    expect(ids(lista)).toBe('sem-hora a2 m2 m3 local:x');
    expect(ultimaConfirmada(lista)?.id).toBe('m3');
  });
});

// The limit is 3. Three messages fill it, so there may be older ones and 1 to 6 stay. Two don't,
// so the church has no others: 1 to 7 go and `temMais` turns false.
test.each([
  [
    'a full reading keeps what is older',
    de(1, 9),
    true,
    de(7, 9),
    'm1 m2 m3 m4 m5 m6 m7 m8 m9',
    true,
  ],
  ['one that isn’t full is all there is', de(1, 9), true, de(8, 9), 'm8 m9', false],
])('%s', (_caso, antes, temMais, lidas, esperadas, mais) => {
  // The reading is handed over newest first, and the page must still come out oldest first.
  const depois = conciliarPagina(pagina(antes, temMais), [...lidas].reverse(), 3);
  expect([ids(depois.mensagens), depois.temMais]).toEqual([esperadas, mais]);
});

describe('a reading of the newest messages', () => {
  // By default nothing changes during the reading, and the reply holds the 50 messages from 21 to
  // 70.
  const ler = (noComeco: PaginaDaConversa, agora = noComeco, lidas = de(21, 70)) =>
    paginaLida({ noComeco, agora, lidas });

  // A page up to `m21` shares a message with the reading, so the two surely join. One up to `m20`
  // shares none, and messages in between can't be ruled out. The older part goes and `temMais`
  // becomes true, so that scrolling up reads it again.
  test('keeps older ones only where it reaches them: else those between would never show', () => {
    expect(ids(ler(pagina(de(1, 21))).mensagens)).toBe(ids(de(1, 70)));
    const depoisDeMuito = ler(pagina(de(1, 20)));
    expect([ids(depoisDeMuito.mensagens), depoisDeMuito.temMais]).toEqual([ids(de(21, 70)), true]);
  });

  test('keeps what came or was deleted while it was under way', () => {
    const noComeco = pagina(de(21, 70));
    const apagada = m(40, { apagada: true, texto: '' });
    // Differs from `noComeco` by the deletion of `m40` and the new `m71`. That difference is what
    // marks them as later than the request, so the older reply may not undo them.
    const agora = pagina(mesclarMensagens(noComeco.mensagens, [apagada, m(71)]));
    const depois = ler(noComeco, agora);
    expect(ids(depois.mensagens)).toBe(ids(de(21, 71)));
    expect(depois.mensagens.find(({ id }) => id === 'm40')).toMatchObject({ apagada: true });
    // What the church has is what counts, once it was asked after that.
    expect(ler(agora).mensagens.find(({ id }) => id === 'm40')).toMatchObject({ apagada: false });
  });
});
