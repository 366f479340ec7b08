/*
 * Pins the Portuguese sentences that a leader reads after a placing or an automatic month, which
 * reason is kept for an open place, and when the team arrives, all through plain functions that
 * share no state.
 */
import {
  mensagemDaAutomatica,
  mensagemDeColocar,
  motivosPorCulto,
} from '@/features/schedule-building/mes/mensagens';
import { chegada } from '@/features/schedule-building/mes/postos';

/**
 * `mensagens.ts` doesn't export this type, so it is taken from the function's parameter.
 */
type Colocada = Parameters<typeof mensagemDeColocar>[0];

test.each<[string, Partial<Colocada>]>([
  ['Ana em vocal: recebe o convite pelo app', { publicada: true }],
  ['Ana no lugar de Bia', { substituido: 'Bia Melo' }],
  [
    'Ana e Bia trocaram de posto',
    {
      substituido: 'Bia Melo',
      resultado: { trocouCom: { pessoaId: 'bia', funcao: 'Violão' } },
      publicada: true,
    },
  ],
  [
    'Ana passou de mesa de som para vocal. Mesa de som ficou vago',
    { resultado: { saiuDe: 'Mesa de som' }, publicada: true },
  ],
  [
    'Ana em vocal · Davi entrou junto em violão: recebe o convite pelo app',
    {
      resultado: { conjuge: { pessoaId: 'davi', funcao: 'Violão' } },
      conjugeNome: 'Davi Reis',
      publicada: true,
    },
  ],
])('%s', (texto, mais) => {
  // Each row overrides just what differs from this unpublished placing, so a row without
  // `publicada` ends without the invitation.
  const colocada = { nome: 'Ana Reis', funcao: 'Vocal', resultado: {}, publicada: false };
  expect(mensagemDeColocar({ ...colocada, ...mais })).toBe(texto);
});

// Open places are `total - preenchidos`: 12 - 11 gives the singular, 12 - 10 the plural, and 0
// drops that part.
test.each([
  [{ preenchidos: 12, total: 12 }, 'Março montado: 12 de 12 postos preenchidos'],
  [
    { preenchidos: 11, total: 12, teto: 1 },
    'Março montado: 11 de 12 postos preenchidos, 1 vago marcado. Cada um serve no máximo 1 vez',
  ],
  [
    { preenchidos: 10, total: 12, teto: 2 },
    'Março montado: 10 de 12 postos preenchidos, 2 vagos marcados. Cada um serve no máximo 2 vezes',
  ],
])('an automatic month: %j', (resultado, texto) => {
  expect(mensagemDaAutomatica('2025-03', resultado)).toBe(texto);
});

test('that nobody can come is said before that all have served enough', () => {
  const vaga = (eventoId: string, funcao: string, motivo: string) => ({ eventoId, funcao, motivo });
  // All three spellings at service a share the key `vocal`. Their reasons arrive as teto, ninguem,
  // teto, and the last must not overwrite the second.
  const vagas = [
    vaga('a', 'Vocal', 'teto'),
    vaga('a', ' vocal', 'ninguem'),
    vaga('a', 'VOCAL', 'teto'),
    vaga('b', 'Vocal', 'teto'),
  ];
  const motivos = motivosPorCulto({ vagas });
  expect([motivos.get('a')?.get('vocal'), motivos.get('b')?.get('vocal')]).toEqual([
    'ninguem',
    'teto',
  ]);
});

test('the team comes 45 minutes before', () => {
  // 00:15 less 45 minutes wraps over midnight to 23:30.
  expect(['19:30', '08:10', '00:15'].map(chegada)).toEqual(['18:45', '07:25', '23:30']);
});
