/*
 * Checks who is offered for a place, in what order and with which labels, and when a leader is
 * warned about a couple. Small builders make a service and its people, and a case overrides only
 * what it is about. `oferecidos` turns the answer of `quemPode` into lines of text, so one
 * expectation covers both order and labels.
 */
import type { CultoDoMes, ItemDoCulto, VoluntarioDoMes } from '@/core/data/schedule-months';
import { avisoDeCasal, quemPode } from '@/features/schedule-building/mes/candidatos';
import { blocosDoCulto, rotuloDoBloco } from '@/features/schedule-building/mes/postos';

const em = (pessoaId: string, funcao: string): ItemDoCulto => ({
  pessoaId,
  funcao,
  precisaSubstituto: false,
  manual: true,
});

/**
 * Two places for "Vocal", one for "Violão", nobody placed and nobody away. `mais` replaces whole
 * fields: a case that gives `postos` loses both of these roles.
 */
const culto = (mais: Partial<CultoDoMes> = {}): CultoDoMes => ({
  eventoId: 'culto',
  nome: 'Culto',
  data: '2025-03-02',
  hora: '19:00',
  cancelado: false,
  passou: false,
  situacao: 'vaga',
  vagas: 0,
  totalDePostos: 0,
  postos: [
    { funcao: 'Vocal', quantidade: 2 },
    { funcao: 'Violão', quantidade: 1 },
  ],
  itens: [],
  impedimentos: {},
  ...mais,
});

/**
 * The id is the name in small letters, by which the cases refer to people in `itens` and
 * `impedimentos`. The role 'vocal ' differs from the place's "Vocal" in case and a trailing space,
 * so a match has to look past spelling.
 */
const pessoa = (nome: string, mais: Partial<VoluntarioDoMes> = {}): VoluntarioDoMes => ({
  pessoaId: nome.toLowerCase(),
  nome,
  funcoes: ['vocal '],
  escalasNoMes: 0,
  servemJuntos: false,
  pediuServirJunto: false,
  conjugeNaEquipe: false,
  ...mais,
});
/**
 * Makes one side of the couple only; the other has to be put in the team by the case. The surname
 * is there to be cut: labels show the first name.
 */
const casado = (nome: string, com: string, mais: Partial<VoluntarioDoMes> = {}) =>
  pessoa(nome, {
    servemJuntos: true,
    conjugeId: com.toLowerCase(),
    conjugeNome: `${com} Reis`,
    ...mais,
  });

/** Who is offered for the first place of a role, with what stands beside the name. */
function oferecidos(no: CultoDoMes, funcao: string, equipe: readonly VoluntarioDoMes[]) {
  const bloco = blocosDoCulto(no).find((b) => b.funcao === funcao);
  if (!bloco) throw new Error(`${funcao} has no place.`);
  const { podem, naoPodem } = quemPode(no, bloco, equipe);
  return {
    podem: podem.map(({ pessoa: { nome }, etiquetas }) =>
      [nome, ...etiquetas.map(({ texto }) => texto)].join(' | '),
    ),
    naoPodem: naoPodem.map(({ pessoa: { nome }, motivo }) => `${nome}: ${motivo}`),
  };
}

test('everybody who was placed has a row, also in a role that is full or no longer exists', () => {
  // Three spellings of one role fill its two places and add a third row. "Projeção" isn't among
  // `postos` and comes after the roles that are.
  const itens = [em('a', 'vocal'), em('b', 'VOCAL '), em('c', 'Vocal'), em('d', 'Projeção')];
  const blocos = blocosDoCulto(culto({ itens }));
  expect(blocos.map((bloco) => `${rotuloDoBloco(bloco)}: ${bloco.item?.pessoaId}`)).toEqual([
    'Vocal: a',
    'Vocal · 2: b',
    'Vocal · 3: c',
    'Violão: undefined',
    'Projeção: d',
  ]);
  // A set drops repeats, so a size of 5 means that no two rows share a `chave`. A role with
  // quantity 0 and nobody in it gives no row.
  expect(new Set(blocos.map(({ chave }) => chave)).size).toBe(5);
  expect(blocosDoCulto({ postos: [{ funcao: 'Baixo', quantidade: 0 }], itens: [] })).toEqual([]);
});

test('the best ones first, and nobody twice for one role', () => {
  // Nina holds the place that is asked about and Zeca the second one of the same role, so neither
  // is offered.
  const no = culto({
    itens: [em('nina', 'Violão'), em('nina', 'Vocal'), em('omar', 'Violão'), em('zeca', 'Vocal')],
    disponibilidade: { bia: 'pode', caio: 'sem', davi: 'nao sei' },
    impedimentos: { raul: 'Viagem', otto: 'Plantão' },
  });
  const equipe = [
    ...['Nina', 'Raul', 'Otto', 'Zeca', 'Omar', 'Caio', 'Érica', 'Fabi', 'Davi', 'Bia'].map(
      (nome) => pessoa(nome),
    ),
    pessoa('Ada', { funcoes: ['Baixo'] }),
    pessoa('Abel', { escalasNoMes: 3 }),
  ];
  // Bia leads by name, not by her answer, which gives a label but no rank. Abel, with 3 schedules,
  // stands above Ada, with 0, because he does the role. Davi's answer is neither 'pode' nor 'sem'
  // and gets no label.
  expect(oferecidos(no, 'Vocal', equipe)).toEqual({
    podem: [
      'Bia | Disse que pode',
      'Davi',
      'Érica',
      'Fabi',
      'Abel',
      'Ada | Não costuma fazer esta função',
      'Caio | Não respondeu',
      'Omar | Está em violão: trocam de posto',
    ],
    naoPodem: ['Otto: Plantão', 'Raul: Viagem'],
  });
  // Now the place is open: Omar has nobody to swap with and would leave his own empty.
  const aberto = culto({ itens: [em('omar', 'Violão')] });
  expect(oferecidos(aberto, 'Vocal', [pessoa('Omar')]).podem).toEqual([
    'Omar | Sai de violão, que fica vago',
  ]);
});

const BIA = casado('Bia', 'Caio');
// In the first case 2 places less the one that Bia takes leave 1 for Caio; with a single place, 1
// - 1 leaves none.
test.each<[string, Partial<CultoDoMes>, VoluntarioDoMes[], string]>([
  ['a second place is open', {}, [BIA, casado('Caio', 'Bia')], 'Caio entra junto'],
  [
    'the only place goes to her',
    { postos: [{ funcao: 'Vocal', quantidade: 1 }] },
    [BIA, casado('Caio', 'Bia')],
    'Pediu para servir com Caio, que não tem posto livre aqui',
  ],
  [
    'he is away that day',
    { impedimentos: { caio: 'Viagem' } },
    [BIA, casado('Caio', 'Bia')],
    'Pediu para servir com Caio, que não pode neste dia',
  ],
  ['he is in no team', {}, [BIA], 'Pediu para servir com Caio, que não está na equipe'],
  [
    'nobody knows his name',
    {},
    [{ ...BIA, conjugeNome: undefined }, casado('Caio', 'Bia')],
    'O cônjuge entra junto',
  ],
])('a couple that serves together: %s', (_, mais, equipe, etiqueta) => {
  expect(oferecidos(culto(mais), 'Vocal', equipe).podem).toContain(`Bia | ${etiqueta}`);
});

test('a couple is not torn apart unnoticed', () => {
  const itens = [em('bia', 'Vocal'), em('caio', 'Violão')];
  const [bloco] = blocosDoCulto(culto({ itens }));
  // `com` changes who serves, while the block stays Bia's. Caio is missing from the team on
  // purpose of the case: his name comes from her data, his presence from `itens`.
  const aviso = (equipe: VoluntarioDoMes[], com = itens) =>
    bloco && avisoDeCasal({ itens: com }, bloco, equipe);
  expect(aviso([BIA])).toBe(
    'Bia e Caio servem juntos. Trocar só Bia deixa Caio sem o cônjuge neste culto.',
  );
  expect(aviso([{ ...BIA, conjugeNome: undefined }])).toMatch(/^Bia e o cônjuge servem juntos/);
  expect(aviso([BIA], itens.slice(0, 1))).toBeUndefined();
  expect(aviso([pessoa('Bia')])).toBeUndefined();
});
