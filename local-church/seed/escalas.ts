/*
 * Builds the schedules of each ministry for the Sundays around today and for today's service, then
 * adds a rehearsal, a workshop and a midweek service. seedEscalas lines up the services by date,
 * gives each one a team in turn and, for Louvor, its songs and order of service. Small builders
 * make the places, songs and moments, and NOVA supplies the defaults. Some services are changed on
 * purpose by their position, so the number of Sundays and the order of the teams in EQUIPES affect
 * who appears where.
 */
import type {
  Escala,
  Lugar,
  ModeloDeRoteiro,
  Momento,
  MusicaDoCulto,
} from '@/local-church/registros/escalas';
import {
  cultoDeDomingoId,
  cultoDeHojeId,
  cultoDeQuartaId,
  domingos,
  quartas,
} from '@/local-church/seed/agenda';
import {
  comQuemSaiu,
  EQUIPE_DO_ENSAIO,
  EQUIPES,
  type Equipe,
  FALTA_NO_DOMINGO,
  POSTOS_DA_QUARTA,
} from '@/local-church/seed/equipes';
import { pessoaId } from '@/local-church/seed/pessoas';
import { musicaId, NA_LIXEIRA, SEM_TOM, versaoId } from '@/local-church/seed/repertorio';
import { somarDias } from '@/local-church/tempo';

/** What lies further back is told in `historico.ts`. */
export const DOMINGOS_DE_PERTO = 8;

/** Who has answered for the weeks to come. */
const JA_CONFIRMARAM = ['caio', 'lucas', 'otavio', 'samuel', 'kezia', 'rute', 'wilson'];

/**
 * The answer is true or null, never false: anyone not in JA_CONFIRMARAM is still to answer when
 * respondido is false. Somebody with two roles gets two places, one for each.
 */
export const lugares = (equipe: Equipe, respondido: boolean): Lugar[] =>
  equipe.map(([quem, funcao]) => ({
    pessoa_id: pessoaId(quem),
    funcao,
    confirmada: respondido || JA_CONFIRMARAM.includes(quem) || null,
    precisa_substituto: false,
    motivo_substituto: null,
    manual: true,
  }));

/**
 * Song and version share the same number unless the override changes one of them. A null tom means
 * that this service sets no key of its own.
 */
export const musica = (ordem: number, diferente: Partial<MusicaDoCulto> = {}): MusicaDoCulto => ({
  musica_id: musicaId(ordem),
  versao_id: versaoId(ordem),
  tom: null,
  observacao: null,
  ...diferente,
});

/** In G, D flat, E minor and no key at all: the pad follows each, or stays as it is. */
const musicasDeHoje = (): MusicaDoCulto[] => [0, 9, 5, SEM_TOM].map((ordem) => musica(ordem));

/** All that can happen to a list of songs, in one service. */
const musicasDoProximoDomingo = (): MusicaDoCulto[] => [
  musica(10, { tom: 'A', observacao: 'Começa só com o violão.' }),
  musica(34, { versao_id: 'versao-apagada' }),
  musica(NA_LIXEIRA),
  musica(30),
  musica(30, { observacao: 'De novo, com a igreja de pé.' }),
];

/**
 * Only the second moment takes a song, the first of the list; an empty list gives null there.
 * Minutes become seconds, so 25 turns into 1500, while null passes through the && and stays null.
 * The position in the list completes each id.
 */
const roteiro = (prefixo: string, cantadas: MusicaDoCulto[]): Momento[] =>
  [
    { titulo: 'Boas-vindas', responsavel: 'Paulo Teixeira', minutos: 5 },
    { titulo: 'Louvor', responsavel: 'Equipe de Louvor', minutos: 25, musica: cantadas[0] },
    { titulo: 'Avisos e ofertas', responsavel: null, minutos: 8 },
    { titulo: 'Palavra', responsavel: 'Helena Teixeira', minutos: 40 },
    { titulo: 'Oração final', responsavel: null, minutos: null },
  ].map(({ titulo, responsavel, minutos, musica }, ordem) => ({
    id: `${prefixo}-${ordem}`,
    titulo,
    responsavel,
    duracao_segundos: minutos && minutos * 60,
    musica_id: musica?.musica_id ?? null,
  }));

/**
 * Spread first into each schedule, so that later fields win. The spread is shallow: the rehearsal
 * and the workshop hold the very same empty musicas array, so a list has to be replaced, not
 * pushed to.
 */
export const NOVA = {
  nome: null,
  status: 'publicada',
  pedir_confirmacao: true,
  observacoes: null,
  recorrencia_id: null,
  postos: null,
  itens: [],
  musicas: [],
  roteiro: [],
} satisfies Partial<Escala>;

export function seedEscalas(hoje: string): Escala[] {
  const passados = domingos(hoje, DOMINGOS_DE_PERTO, 0);
  const proximos = domingos(hoje, 0, 5);
  // The order matters: today's service sits at index passados.length, from which the turns of the
  // teams are counted, and the last entry is the one that stays a draft.
  const cultos = [
    ...passados.map((dia) => ({ dia, evento_id: cultoDeDomingoId(dia) })),
    { dia: hoje, evento_id: cultoDeHojeId(hoje) },
    ...proximos.map((dia) => ({ dia, evento_id: cultoDeDomingoId(dia) })),
  ];
  // The special days are tested first; the rest get numbers worked out from their position.
  // Position 3 gives 4, 16 and 30, and position 2 gives 3, 13 and 0.
  const musicasDo = (dia: string, ordem: number): MusicaDoCulto[] => {
    if (dia === hoje) return musicasDeHoje();
    if (dia === proximos[0]) return musicasDoProximoDomingo();
    if (dia === proximos[1]) return [];
    return [ordem + 1, ordem * 3 + 7, ordem % 2 ? 30 : 0].map((numero) => musica(numero));
  };
  // Next Sunday loses the person who can't come, and her place is left out rather than marked. On
  // the last Sunday the swap shows only if the team in turn includes the person being replaced:
  // with eight Sundays behind and five ahead, Louvor's third team is up, and it does.
  const equipeNo = (dia: string, equipe: Equipe): Equipe => {
    if (dia === proximos[0]) return equipe.filter(([quem]) => quem !== FALTA_NO_DOMINGO);
    return dia === proximos.at(-1) ? comQuemSaiu(equipe) : equipe;
  };
  // The product added to the turn keeps it from going negative, as % keeps the sign in JavaScript.
  // With eight past Sundays and three teams, position 0 gives (0 - 8 + 24) % 3 = 1; without the 24
  // it would be -2, and no team.
  const dosCultos = Object.entries(EQUIPES).flatMap(([ministerio_id, equipes]) =>
    cultos.map(({ dia, evento_id }, ordem): Escala => {
      // For 'min-louvor' this gives 'louvor-' and the date, the form by which the return below
      // finds next Sunday's schedule and the conversations name theirs.
      const id = `${ministerio_id.replace('min-', '')}-${dia}`;
      // Counted from today's service, which the first team serves.
      const vez = (ordem - passados.length + equipes.length * passados.length) % equipes.length;
      const cantadas = ministerio_id === 'min-louvor' ? musicasDo(dia, ordem) : [];
      // Dates in year-month-day form compare correctly as text, so dia <= hoje means past or
      // today. Those services count as answered and, if they have songs, get an order of service.
      return {
        ...NOVA,
        id,
        ministerio_id,
        quando: { evento_id },
        status: ordem === cultos.length - 1 ? 'rascunho' : 'publicada',
        pedir_confirmacao: ministerio_id !== 'min-midia',
        observacoes: dia === hoje ? 'Chegar uma hora antes para orar juntos.' : null,
        itens: lugares(equipeNo(dia, equipes[vez] ?? []), dia <= hoje),
        musicas: cantadas,
        roteiro: cantadas.length && dia <= hoje ? roteiro(id, cantadas) : [],
      };
    }),
  );
  const domingo = proximos[0] ?? hoje;
  const quarta = quartas(hoje, 0, 1)[0] ?? hoje;
  // The substitute request goes on after the schedules are built, and on that one Louvor schedule
  // alone. It shows because the second team, which plays next Sunday, includes that person.
  return [
    ...dosCultos.map((escala) =>
      escala.id === `louvor-${domingo}` ? comPedidoDeSubstituto(escala, 'tiago') : escala,
    ),
    {
      ...NOVA,
      id: `louvor-ensaio-${somarDias(hoje, 3)}`,
      ministerio_id: 'min-louvor',
      nome: 'Ensaio geral',
      quando: {
        evento_id: null,
        data: somarDias(hoje, 3),
        hora: '20:00',
        local: 'Sala de ensaio',
      },
      pedir_confirmacao: false,
      itens: lugares(EQUIPE_DO_ENSAIO, false),
    },
    {
      ...NOVA,
      id: `louvor-oficina-${somarDias(hoje, 11)}`,
      ministerio_id: 'min-louvor',
      nome: 'Oficina de cordas',
      quando: { evento_id: null, data: somarDias(hoje, 11), hora: '16:00', local: null },
    },
    {
      ...NOVA,
      id: `louvor-${quarta}`,
      ministerio_id: 'min-louvor',
      quando: { evento_id: cultoDeQuartaId(quarta) },
      status: 'rascunho',
      postos: POSTOS_DA_QUARTA,
      itens: lugares(
        [
          ['davi', 'Ministração'],
          ['caio', 'Violão'],
          ['bruna', 'Vocal'],
        ],
        false,
      ),
    },
  ];
}

/**
 * Marks each place the person holds and copies the schedule instead of changing it. As a const it
 * can't be used before this line has run; seedEscalas may call it because that happens after the
 * module has loaded.
 */
const comPedidoDeSubstituto = (escala: Escala, quem: string): Escala => ({
  ...escala,
  itens: escala.itens.map((lugar) =>
    lugar.pessoa_id === pessoaId(quem)
      ? { ...lugar, precisa_substituto: true, motivo_substituto: 'Viagem de trabalho' }
      : lugar,
  ),
});

/**
 * Templates pass no songs, so the moment of praise has a null song. The extra moment for the
 * supper comes after the closing prayer, lasts 900 seconds or 15 minutes, and has a worded id that
 * can't clash with the numbered ones.
 */
export const seedModelosDeRoteiro = (): ModeloDeRoteiro[] => [
  {
    id: 'modelo-domingo',
    ministerio_id: 'min-louvor',
    nome: 'Domingo',
    itens: roteiro('modelo-domingo', []),
  },
  {
    id: 'modelo-ceia',
    ministerio_id: 'min-louvor',
    nome: 'Domingo de ceia',
    itens: [
      ...roteiro('modelo-ceia', []),
      {
        id: 'modelo-ceia-mesa',
        titulo: 'Ceia',
        responsavel: 'Diaconia',
        duracao_segundos: 900,
        musica_id: musicaId(3),
      },
    ],
  },
];
