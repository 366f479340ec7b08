import type { Posto } from '@/local-church/registros/escalas';
import type { Funcao, PedidoParaServir } from '@/local-church/registros/ministerios';
import { contatoDe, pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, somarDias } from '@/local-church/tempo';

export type Equipe = [quem: string, funcao: string][];

/** Each ministry's teams take turns, service after service. */
export const EQUIPES: Record<string, Equipe[]> = {
  'min-louvor': [
    [
      ['davi', 'Ministração'],
      ['davi', 'Violão'],
      ['ana', 'Vocal'],
      ['joana', 'Vocal'],
      ['tiago', 'Bateria'],
      ['rebeca', 'Teclado'],
      ['lucas', 'Baixo'],
    ],
    [
      ['joana', 'Ministração'],
      ['ana', 'Vocal'],
      ['ana', 'Teclado'],
      ['bruna', 'Vocal'],
      ['caio', 'Violão'],
      ['lucas', 'Baixo'],
      ['tiago', 'Bateria'],
    ],
    // Nobody is left for the drums.
    [
      ['davi', 'Ministração'],
      ['priscila', 'Vocal'],
      ['lia', 'Vocal'],
      ['caio', 'Violão'],
      ['rebeca', 'Teclado'],
      ['lucas', 'Baixo'],
    ],
  ],
  'min-midia': [
    [
      ['otavio', 'Som'],
      ['samuel', 'Projeção'],
    ],
    [
      ['mateus', 'Som'],
      ['gabriel', 'Projeção'],
      ['samuel', 'Câmera'],
    ],
  ],
  'min-kids': [
    [
      ['kezia', 'Professora'],
      ['gabriel', 'Auxiliar'],
    ],
    [
      ['debora', 'Professora'],
      ['noemi', 'Auxiliar'],
      ['rute', 'Auxiliar'],
    ],
  ],
  'min-diaconia': [
    [
      ['sara', 'Recepção'],
      ['wilson', 'Estacionamento'],
    ],
    [
      ['marta', 'Recepção'],
      ['cleide', 'Recepção'],
      ['jose', 'Estacionamento'],
    ],
  ],
};

/** A rehearsal brings people and instruments that no service has. */
export const EQUIPE_DO_ENSAIO: Equipe = [
  ['joana', 'Ministração'],
  ['ana', 'Vocal'],
  ['bruna', 'Vocal'],
  ['priscila', 'Vocal'],
  ['caio', 'Violão'],
  ['caio', 'Guitarra'],
  ['rebeca', 'Teclado'],
  ['lucas', 'Baixo'],
  ['tiago', 'Bateria'],
  ['lia', 'Violino'],
  ['davi', 'Percussão'],
];

/** Has told the leaders of Kids that she can't come, and left her place open. */
export const FALTA_NO_DOMINGO = 'debora';

/** Sang until she left the ministry; by habit a leader has placed her once more. */
const SAIU = 'larissa';
/** Sings in her place. */
const ENTROU = 'lia';
export const comQuemSaiu = (equipe: Equipe): Equipe =>
  equipe.map(([quem, funcao]) => [quem === ENTROU ? SAIU : quem, funcao]);

const EMOJIS: Record<string, string> = { Vocal: '🎤', Violão: '🎸', Bateria: '🥁', Teclado: '🎹' };
const DUAS_PESSOAS = ['Vocal'];

export const funcaoId = (ministerio: string, funcao: string) =>
  `${ministerio}-${funcao.toLowerCase()}`;

/** Nobody does it yet. */
const VAGAS: Record<string, string[]> = { 'min-kids': ['Contação de histórias'] };

/** Every role that the teams of a ministry know, and those that wait for somebody. */
export const seedFuncoes = (): Funcao[] =>
  Object.entries(EQUIPES).flatMap(([ministerio_id, equipes]) =>
    [
      ...new Set([...equipes.flat().map(([, funcao]) => funcao), ...(VAGAS[ministerio_id] ?? [])]),
    ].map((nome, ordem) => ({
      id: funcaoId(ministerio_id, nome),
      ministerio_id,
      nome,
      emoji: EMOJIS[nome] ?? null,
      ordem,
      quantidade_padrao: DUAS_PESSOAS.includes(nome) ? 2 : 1,
    })),
  );

export const funcoesDe = (ministerio: string, quem: string): string[] => [
  ...new Set(
    (EQUIPES[ministerio] ?? [])
      .flat()
      .filter(([pessoa]) => pessoa === quem)
      .map(([, funcao]) => funcaoId(ministerio, funcao)),
  ),
];

/** What a small service makes do with. */
export const POSTOS_DA_QUARTA: Posto[] = [
  { funcao: 'Ministração', quantidade: 1 },
  { funcao: 'Violão', quantidade: 1 },
  { funcao: 'Vocal', quantidade: 1 },
];

/** From people whom the church knows, from strangers, and from one who is in the team by now. */
export function seedPedidosParaServir(hoje: string): PedidoParaServir[] {
  const pedido = (
    ministerio: string,
    quem: string,
    dias: number,
    diferente: Partial<PedidoParaServir> = {},
  ): PedidoParaServir => ({
    id: `${ministerio}-pedido-${quem}`,
    ministerio_id: ministerio,
    pessoa_id: pessoaId(quem),
    ...contatoDe(quem),
    area: null,
    criado_em: instanteDe(somarDias(hoje, -dias), '21:40'),
    ...diferente,
  });
  const semCadastro = { pessoa_id: null, telefone: null };
  return [
    pedido('min-louvor', 'sara', 2, { area: 'Vocal' }),
    pedido('min-louvor', 'renato', 6, { ...semCadastro, nome: 'Renato Guimarães', area: 'Mídia' }),
    pedido('min-louvor', 'bruna', 30),
    pedido('min-kids', 'larissa', 1, { area: 'Berçário' }),
    pedido('min-kids', 'teresa', 12, {
      ...semCadastro,
      nome: 'Teresa Cristina de Albuquerque Figueiredo',
      telefone: '(11) 96666-0198',
      // Written down on paper, and typed in later.
      criado_em: somarDias(hoje, -12),
    }),
  ];
}
