/*
 * Runs replies of a test server through the readers and checks what comes out: the home, the
 * member's children and the short form of an hour. `ler` serves one reply at the home's path and
 * returns the promise of readHome, so a case covers the whole way from the server's field names to
 * the typed ones. The family is read through its query function, and the hours go straight to
 * horaCurta.
 */
import { familiaOptions } from '@/core/data/familia';
import { readHome } from '@/core/data/home-data';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { horaCurta } from '@/core/domain/datas';

/**
 * Null will do for each of these parts, but the key has to be there, so the tests spread this and
 * replace what they are about.
 */
const vazio = { escalas: null, filhos: null, aniversariantes: null, banners: null, avisos: null };
const ler = (resposta: unknown) =>
  readHome(servidorDeTeste({ 'GET /api/meu-inicio': () => resposta }).api);

test('the home reads what it knows and skips what is no record', async () => {
  const inicio = await ler({
    ...vazio,
    escalas: [{ escala_id: 'e', titulo: 'Culto', funcao: 'Som', confirmada: null }, 'x'],
    filhos: [
      { crianca_id: 'a', nome: 'Ana', ja_fez_checkin: true, motivo: 'novo' },
      { crianca_id: 'b', nome: 'Bia', ja_fez_checkin: false, motivo: 'disponivel' },
      { crianca_id: 'c', nome: 'Caio' },
    ],
    banners: [{ id: 'b', imagem: '/api/arquivos/b.png', link: '' }],
  });
  // The 'x' is dropped, and a null `confirmada` reads as undefined, which toEqual takes for
  // absent.
  expect(inicio.escalas).toEqual([{ escalaId: 'e', titulo: 'Culto', funcao: 'Som' }]);
  // 'novo' is no known reason, so Ana's flag decides; Caio has neither reason nor flag and falls
  // to 'sem_sala_aberta'.
  expect(inicio.filhos.map(({ motivo }) => motivo)).toEqual([
    'ja_fez_checkin',
    'disponivel',
    'sem_sala_aberta',
  ]);
  expect(inicio.banners[0]?.link).toBeUndefined();
});

test('who has two roles at one service has one schedule, and no answer until both have one', async () => {
  const linha = (escala_id: string, funcao: string, mais: object) => ({
    escala_id,
    titulo: 'Culto',
    funcao,
    ...mais,
  });
  const { escalas } = await ler({
    ...vazio,
    escalas: [
      linha('a', 'Vocal', { confirmada: true }),
      linha('b', 'Som', { confirmada: true }),
      linha('a', 'Violão', { confirmada: null }),
      linha('b', 'Som', { confirmada: true, precisa_substituto: true }),
    ],
  });
  // Schedule a has the answers true and null, so it stays open; for b one line that asks for a
  // substitute is enough.
  expect(escalas).toEqual([
    { escalaId: 'a', titulo: 'Culto', funcao: 'Vocal e Violão', precisaSubstituto: false },
    {
      escalaId: 'b',
      titulo: 'Culto',
      funcao: 'Som',
      confirmada: true,
      precisaSubstituto: true,
    },
  ]);
});

test.each([
  ['nothing', null, 'Não foi possível carregar o início.'],
  ['a missing part', { ...vazio, avisos: undefined }, 'Não foi possível carregar o início.'],
  [
    'a part that is no list',
    { ...vazio, avisos: 1 },
    'Não foi possível ler a resposta do servidor.',
  ],
])('a home with %s is an error', async (_caso, resposta, mensagem) => {
  await expect(ler(resposta)).rejects.toThrow(mensagem);
});

test('the family keeps the server’s field names and the revision as it came, and no file keeps the family', async () => {
  const revisao = { n: 7 };
  const { api, pedidos } = servidorDeTeste({
    'GET /api/me/filhos': () => ({
      hoje: '2026-03-01',
      turmas: [],
      filhos: [{ id: 'a', revisao }],
    }),
  });
  const { queryFn } = familiaOptions(api, scope);
  const familia = await queryFn({ signal: new AbortController().signal });
  expect(familia.filhos[0]).toMatchObject({ id: 'a', revisao, pode_editar: false });
  expect(pedidos[0]?.cacheControl).toBe('no-store');
});

// A full hour loses its minutes and the hour its leading zero, while 24:00 comes back unchanged.
test.each([
  ['19:00', '19h'],
  ['7:05', '7h05'],
  ['00:05', '0h05'],
  ['24:00', '24:00'],
  [undefined, ''],
])('%s in short: %s', (hora, curta) => {
  expect(horaCurta(hora)).toBe(curta);
});
