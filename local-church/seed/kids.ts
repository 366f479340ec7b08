/*
 * Builds the children's ministry around a given day: classes, children, guardians, rooms for each
 * service, and check-ins. TURMAS and REGISTROS are the shared source, and ids are put together
 * from their keys, so the separate lists refer to each other without lookups. A check-in takes its
 * class from the child's age and its room from service and class, by the same rule that makes the
 * rooms. Past Sundays follow a pattern, while today's visits are counted back from the current
 * time.
 */
import { retrato } from '@/local-church/desenhos';
import {
  type Checkin,
  type Crianca,
  FICHA_EM_BRANCO,
  type Impressora,
  type Responsavel,
  type Sala,
  type Turma,
} from '@/local-church/registros/kids';
import { cultoDeDomingoId, cultoDeHojeId, domingos } from '@/local-church/seed/agenda';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { contatoDe, pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, somarDias } from '@/local-church/tempo';

/**
 * Both ends of a range count, and the ranges neither overlap nor leave a gap from 0 to 11. Outside
 * them no class matches, so Lívia, at 13, has none.
 */
const TURMAS: Turma[] = [
  {
    id: 'turma-bercario',
    nome: 'Berçário',
    faixa_min: 0,
    faixa_max: 2,
    cor: '#c36fad',
    sala: 'Sala 1',
  },
  {
    id: 'turma-maternal',
    nome: 'Maternal',
    faixa_min: 3,
    faixa_max: 5,
    cor: '#cc7a26',
    sala: 'Sala 2',
  },
  {
    id: 'turma-primarios',
    nome: 'Primários',
    faixa_min: 6,
    faixa_max: 8,
    cor: '#2f8a73',
    sala: 'Sala 3',
  },
  {
    id: 'turma-juniores',
    nome: 'Juniores',
    faixa_min: 9,
    faixa_max: 11,
    cor: '#106fb1',
    sala: null,
  },
];

export const seedTurmas = (): Turma[] => TURMAS;

type Registro = {
  nome: string;
  /**
   * In whole years; it decides both the birth date and the class, so the two cannot disagree.
   */
  idade: number;
  sexo: 'M' | 'F';
  /** Each with the kinship. The first one may edit the record and is the one to call. */
  responsaveis: [quem: string, parentesco: string, podeRetirar?: false][];
  /**
   * Laid over the finished record last, so it can replace what is derived, as Clara's photo does.
   */
  diferente?: Partial<Crianca>;
};

/** As the app sends photos of children: the picture itself, as text. */
let fotoEmTexto: string | undefined;
/**
 * Drawn and encoded once, on the first call. The const assertion keeps the colours a tuple of
 * four, which is what lets them be spread into separate parameters.
 */
const fotoDoBento = () => {
  const cores = ['#2989c8', '#b47a55', '#3a2416', '#f4e3b5'] as const;
  fotoEmTexto ??= `data:image/png;base64,${retrato(...cores, 72).toString('base64')}`;
  return fotoEmTexto;
};

/**
 * The keys become the ids, 'clara' giving 'crianca-clara', and FAMILIAS and seedCheckins name
 * children by them. As the key type is plain string, the compiler does not catch a misspelt one
 * there.
 */
const REGISTROS: Record<string, Registro> = {
  clara: {
    nome: 'Clara Souza Lima',
    idade: 7,
    sexo: 'F',
    responsaveis: [
      ['ana', 'mae'],
      ['davi', 'pai'],
    ],
    diferente: { apelido: 'Clarinha', foto: caminhoDaImagem('clara') },
  },
  theo: {
    nome: 'Théo Souza Lima',
    idade: 4,
    sexo: 'M',
    responsaveis: [
      ['ana', 'mae'],
      ['davi', 'pai'],
    ],
    diferente: { alergias: 'amendoim', observacoes_saude: 'Usa bombinha quando está gripado.' },
  },
  miguel: {
    nome: 'Miguel Rezende',
    idade: 5,
    sexo: 'M',
    responsaveis: [
      ['tiago', 'pai'],
      ['joana', 'mae'],
    ],
  },
  alice: {
    nome: 'Alice Rezende',
    idade: 1,
    sexo: 'F',
    responsaveis: [
      ['joana', 'mae'],
      ['tiago', 'pai'],
    ],
    diferente: { revisao_pendente: true },
  },
  heitor: { nome: 'Heitor Siqueira', idade: 8, sexo: 'M', responsaveis: [['eduardo', 'pai']] },
  sofia: { nome: 'Sofia Siqueira', idade: 10, sexo: 'F', responsaveis: [['eduardo', 'pai']] },
  davizinho: {
    nome: 'Davi Valente',
    idade: 6,
    sexo: 'M',
    responsaveis: [
      ['sergio', 'avo'],
      ['vera', 'madrinha', false],
    ],
    diferente: {
      autoriza_imagem: false,
      autoriza_terceiros: true,
      pessoas_autorizadas: 'Tio Rui, irmão da mãe',
      responsaveis: [{ nome: 'Sérgio Valente', telefone: '(11) 3555-0142 / (11) 97777-0142' }],
    },
  },
  bento: {
    nome: 'Bento Nogueira',
    idade: 6,
    sexo: 'M',
    responsaveis: [['priscila', 'mae']],
  },
  cecilia: {
    nome: 'Cecília Nogueira',
    idade: 7,
    sexo: 'F',
    responsaveis: [['priscila', 'mae']],
    diferente: { alergias: 'leite e derivados' },
  },
  dora: { nome: 'Dora Nogueira', idade: 8, sexo: 'F', responsaveis: [['priscila', 'mae']] },
  rafael: {
    nome: 'Rafael Guedes',
    idade: 10,
    sexo: 'M',
    responsaveis: [['antonia', 'avo']],
    diferente: { ativo: false, observacoes: 'Mudou-se com a família para Curitiba.' },
  },
  livia: {
    nome: 'Lívia Mendonça',
    idade: 13,
    sexo: 'F',
    responsaveis: [['carla', 'mae']],
    diferente: { revisao_pendente: true },
  },
};

/**
 * The half year keeps the birthday far from today, so the age holds on whatever day the seed runs:
 * for 7 years, 7.5 × 365.25 rounds to 2739 days back. Only the first guardian becomes a contact on
 * the record, unless the child's own details give another list, as for Davi Valente.
 */
export function seedCriancas(hoje: string): Crianca[] {
  return Object.entries(REGISTROS).map(([quem, registro]) => ({
    ...FICHA_EM_BRANCO,
    id: `crianca-${quem}`,
    nome: registro.nome,
    data_nascimento: somarDias(hoje, -Math.round((registro.idade + 0.5) * 365.25)),
    sexo: registro.sexo,
    foto: quem === 'bento' ? fotoDoBento() : null,
    responsaveis: registro.responsaveis.slice(0, 1).map(([principal]) => contatoDe(principal)),
    autoriza_imagem: true,
    turma_id:
      TURMAS.find((t) => t.faixa_min <= registro.idade && registro.idade <= t.faixa_max)?.id ??
      null,
    ...registro.diferente,
  }));
}

/**
 * An omitted third element means that the person may collect the child; only Vera's entry says
 * false. Editing goes by position, so swapping two guardians also swaps who may edit.
 */
export const seedResponsaveis = (): Responsavel[] =>
  Object.entries(REGISTROS).flatMap(([crianca, registro]) =>
    registro.responsaveis.map(([quem, parentesco, pode_retirar = true], ordem) => ({
      id: `${crianca}-${quem}`,
      crianca_id: `crianca-${crianca}`,
      pessoa_id: pessoaId(quem),
      parentesco,
      pode_retirar,
      pode_editar: ordem === 0,
    })),
  );

/**
 * Shared by seedSalas and chegada; if either built the id in its own way, check-ins would point to
 * rooms that do not exist.
 */
const salaId = (eventoId: string, turmaId: string) => `${eventoId}-${turmaId}`;

export function seedSalas(hoje: string): Sala[] {
  // Today's service opens for check-in at 00:00, so the arrivals of seedCheckins, which never fall
  // before midnight, are within its hours.
  const cultos = [
    ...domingos(hoje, 4, 2).map((data) => ({
      evento_id: cultoDeDomingoId(data),
      data,
      hora_inicio: '10:00',
      hora_fim: '12:15',
      hora_checkin_inicio: '09:30',
    })),
    {
      evento_id: cultoDeHojeId(hoje),
      data: hoje,
      hora_inicio: '22:30',
      hora_fim: '23:59',
      hora_checkin_inicio: '00:00',
    },
  ];
  // Gives one room for each pair of service and class. Today five children aged 6 to 8 arrive for
  // the 3 places: Bento, Cecília, Dora, Davi and Heitor, of whom Heitor has left again.
  return cultos.flatMap((culto) =>
    TURMAS.map((turma) => ({
      id: salaId(culto.evento_id, turma.id),
      turma_id: turma.id,
      // A small room today, for more children than it holds.
      capacidade: culto.data === hoje && turma.id === 'turma-primarios' ? 3 : 15,
      ...culto,
    })),
  );
}

type Vinda = {
  culto: string;
  /**
   * Keys of REGISTROS, in the order in which their codes are numbered.
   */
  familia: string[];
  /** The mother, the father or, with nobody of the family in the app, the team. */
  trouxe: string;
  entrou: string;
  /**
   * Null while the children are still there; chegada then leaves the origin of the exit null too.
   */
  saiu: string | null;
  /**
   * Applies to all the children of the visit, so it cannot set one sibling apart.
   */
  diferente?: Partial<Checkin>;
};

/** The children of one check-in, each in the room of its class. */
const chegada = (
  { culto, familia, trouxe, entrou, saiu, diferente }: Vinda,
  ordem: number,
): Checkin[] =>
  familia.map((quem, filho) => {
    // A name without a record counts as age 0 and would land in the nursery, so names here must
    // match the keys of REGISTROS.
    const idade = REGISTROS[quem]?.idade ?? 0;
    const turma = TURMAS.find((t) => t.faixa_min <= idade && idade <= t.faixa_max);
    // The number is the visit's place in the whole list, past and present, so visits do not share
    // a code. The first one, Joana's, is KD-10, with Alice as KD-10-1 and Miguel as KD-10-2.
    const codigo_grupo = `KD-${10 + ordem}`;
    return {
      id: `${culto}-${quem}`,
      sala_id: salaId(culto, turma?.id ?? ''),
      crianca_id: `crianca-${quem}`,
      codigo: `${codigo_grupo}-${filho + 1}`,
      grupo_id: `${culto}-grupo-${ordem}`,
      codigo_grupo,
      registrado_em: entrou,
      origem: 'responsavel',
      registrado_por: pessoaId(trouxe),
      etiqueta: true,
      saida_em: saiu,
      saida_origem: saiu ? 'responsavel' : null,
      ...diferente,
    };
  });

/**
 * Whoever brings them comes first, then the children. The position also decides which Sundays a
 * family misses.
 */
const FAMILIAS: [trouxe: string, ...familia: string[]][] = [
  ['ana', 'clara', 'theo'],
  ['joana', 'alice', 'miguel'],
  ['eduardo', 'heitor', 'sofia'],
  ['sergio', 'davizinho'],
  ['priscila', 'bento', 'cecilia', 'dora'],
];

/**
 * The Sundays that have passed, and what has happened today so far: three siblings together, one
 * child brought in by the team while the printer was off, one that has left while its sister stays.
 */
export function seedCheckins(agora: Date, hoje: string): Checkin[] {
  // A family stays away when its position plus the week divides by 4: in week 0 those of Ana and
  // Priscila, in week 1 that of Sergio.
  const passados = domingos(hoje, 4, 0).flatMap((dia, semana) =>
    FAMILIAS.filter((_, ordem) => (ordem + semana) % 4 !== 0).map(
      ([trouxe, ...familia]): Vinda => ({
        culto: cultoDeDomingoId(dia),
        familia,
        trouxe,
        entrou: instanteDe(dia, '09:45'),
        saiu: instanteDe(dia, '12:05'),
      }),
    ),
  );
  // Never goes back past midnight: at 00:20, fifty minutes ago would be yesterday, so the result
  // is 00:00 of today.
  const haMinutos = (minutos: number) => {
    const meiaNoite = Date.parse(instanteDe(hoje, '00:00'));
    return new Date(Math.max(meiaNoite, agora.getTime() - minutos * 60_000)).toISOString();
  };
  const vinda = (trouxe: string, familia: string[], minutos: number): Vinda => ({
    culto: cultoDeHojeId(hoje),
    familia,
    trouxe,
    entrou: haMinutos(minutos),
    saiu: null,
  });
  // Débora is not among Davi's guardians, hence the origin 'equipe'. The satisfies clause checks
  // the object in place and keeps 'equipe' from widening to string.
  const deHoje = [
    vinda('priscila', ['bento', 'cecilia', 'dora'], 50),
    {
      ...vinda('debora', ['davizinho'], 45),
      diferente: { origem: 'equipe', etiqueta: false },
    } satisfies Vinda,
    vinda('eduardo', ['heitor', 'sofia'], 40),
  ];
  // Visits become check-ins in one pass so that their numbering runs on. Heitor's exit is patched
  // in afterwards because a visit has one exit time for the whole family, and Sofia stays. He came
  // 40 minutes ago and left 10 ago, so the exit does not precede the entry even when both are held
  // at midnight.
  return [...passados, ...deHoje]
    .flatMap(chegada)
    .map((checkin) =>
      checkin.id === `${cultoDeHojeId(hoje)}-heitor`
        ? { ...checkin, saida_em: haMinutos(10), saida_origem: 'equipe' }
        : checkin,
    );
}

export const seedImpressora = (hoje: string): Impressora[] => [
  {
    id: 'kids',
    ativa: true,
    alterado_em: instanteDe(hoje, '00:00'),
    alterado_por: pessoaId('kezia'),
  },
];
