/*
 * Builds the starting verses, home groups, prayer requests and testimonies, nearly all for one
 * ministry. Dates are counted from the day passed in, so the records keep the same age whenever
 * the seed runs; the groups depend on no date. Between them the records cover filled, empty and
 * null fields.
 */
import type {
  Celula,
  PedidoDeOracao,
  Testemunho,
  Versiculo,
} from '@/local-church/registros/convivencia';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { perfilId, pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, somarDias } from '@/local-church/tempo';

const JOVENS = 'min-jovens';

/**
 * One verse for yesterday and one for tomorrow, which leaves today without any. For '2024-05-10'
 * the dates are '2024-05-09' and '2024-05-11'.
 */
export const seedVersiculos = (hoje: string): Versiculo[] => [
  {
    id: 'versiculo-ontem',
    ministerio_id: JOVENS,
    referencia: 'Salmos 23:1',
    texto: 'Deus cuida de mim como o pastor cuida do rebanho, e por isso nada me falta.',
    data: somarDias(hoje, -1),
  },
  {
    id: 'versiculo-amanha',
    ministerio_id: JOVENS,
    referencia: 'Provérbios 17:17',
    texto: 'Quem é amigo ama o tempo todo; é na hora difícil que ele vira irmão.',
    data: somarDias(hoje, 1),
  },
];

/**
 * The leader is stored as a profile id, but the people in the list as person ids; the two aren't
 * interchangeable. As pessoaId is handed straight to map, a second parameter added to it would
 * receive the position in the array.
 */
export const seedCelulas = (): Celula[] => [
  {
    id: 'celula-centro',
    ministerio_id: JOVENS,
    nome: 'Célula do Centro',
    bairro: 'Centro',
    endereco: 'Rua das Palmeiras, 120, apto 31',
    lider_user_id: perfilId('davi'),
    dia_semana: 3,
    hora: '19:30',
    zarovav_pessoa_ids: ['ana', 'felipe', 'beatriz'].map(pessoaId),
  },
  {
    id: 'celula-vila',
    ministerio_id: JOVENS,
    nome: 'Célula da Vila',
    bairro: 'Vila Nova',
    endereco: null,
    // Tiago led it until he left the Jovens.
    lider_user_id: perfilId('tiago'),
    dia_semana: 5,
    hora: '20:00',
    zarovav_pessoa_ids: ['vinicius', 'isabela'].map(pessoaId),
  },
  {
    id: 'celula-serra',
    ministerio_id: JOVENS,
    nome: 'Célula da Serra (recomeça depois das férias)',
    bairro: null,
    endereco: null,
    lider_user_id: perfilId('larissa'),
    dia_semana: null,
    hora: null,
    zarovav_pessoa_ids: [],
  },
];

/**
 * The age of a request is given in days back from hoje, at 21:15 each time.
 */
export function seedPedidosDeOracao(hoje: string): PedidoDeOracao[] {
  // The overrides are spread last, so they win over the defaults, the ministry included. An
  // anonymous request still has its autor_nome in the record; the flag alone marks it.
  const pedido = (
    id: string,
    autor_nome: string,
    texto: string,
    dias: number,
    diferente: Partial<PedidoDeOracao> = {},
  ): PedidoDeOracao => ({
    id: `pedido-${id}`,
    ministerio_id: JOVENS,
    autor_nome,
    anonimo: false,
    texto,
    created_at: instanteDe(somarDias(hoje, -dias), '21:15'),
    oram_count: 0,
    destaque: false,
    ...diferente,
  });
  // The list isn't in order of date: the ages run 1, 2, 9, 15 and 3 days. The last one belongs to
  // another ministry, so a list for the Jovens has to filter it out.
  return [
    pedido('prova', 'Felipe Coutinho', 'Pela prova de sábado. Estudei, mas o medo não passa.', 1, {
      oram_count: 1,
    }),
    pedido('casa', 'Isabela Rangel', 'Meus pais estão se separando e eu não sei o que dizer.', 2, {
      anonimo: true,
      oram_count: 7,
    }),
    pedido('avo', 'Ana Souza', 'Pela saúde da minha mãe, que opera na semana que vem.', 9, {
      destaque: true,
      oram_count: 12,
    }),
    pedido('viagem', 'João Pedro Macedo', 'Pela viagem do meu irmão.', 15),
    pedido('mulheres', 'Vera Pacheco', 'Por trabalho para a minha filha.', 3, {
      ministerio_id: 'min-mulheres',
    }),
  ];
}

/**
 * One testimony has a picture and one has null, four and twenty days old.
 */
export const seedTestemunhos = (hoje: string): Testemunho[] => [
  {
    id: 'testemunho-emprego',
    ministerio_id: JOVENS,
    autora_nome: 'Beatriz Sampaio',
    texto: 'Depois de oito meses procurando, comecei no trabalho novo na segunda-feira!',
    created_at: instanteDe(somarDias(hoje, -4), '10:20'),
    foto: caminhoDaImagem('jovens'),
  },
  {
    id: 'testemunho-paz',
    ministerio_id: JOVENS,
    autora_nome: 'Vinícius Tavares',
    texto: 'Fiz as pazes com o meu pai. Obrigado a quem orou.',
    created_at: instanteDe(somarDias(hoje, -20), '22:40'),
    foto: null,
  },
];
