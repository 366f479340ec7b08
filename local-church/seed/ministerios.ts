/*
 * Builds the starting ministries with their memberships, notices, banners and journeys as plain
 * records. One table, `QUADROS`, feeds two functions: `seedMinisterios` takes the descriptive half
 * of each entry, and `seedVinculos` turns the lists of people in the same entry into one
 * membership per person. Notices, banners and journeys are lists of their own that point back by
 * id, such as 'min-louvor', so renaming an id in the table means renaming it there too. Dates are
 * counted from the `hoje` passed in, so what is current, upcoming or over stays so on whatever day
 * the data is made.
 */
import type {
  Aviso,
  Banner,
  Jornada,
  Ministerio,
  Vinculo,
} from '@/local-church/registros/ministerios';
import { funcoesDe } from '@/local-church/seed/equipes';
import { caminhoDaImagem } from '@/local-church/seed/imagens';
import { perfilId, pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe, somarDias } from '@/local-church/tempo';

/**
 * One entry holds both the ministry and its people under their short keys. The picked fields are
 * copied unchanged into the `Ministerio`; the fields added below are either given a default or
 * used for the memberships alone.
 */
type Quadro = Pick<
  Ministerio,
  'id' | 'nome' | 'descricao' | 'cor' | 'icone' | 'servico' | 'abas'
> & {
  /**
   * Left out when there is no cover; `seedMinisterios` then writes null, because the record has
   * the field either way.
   */
  capa?: string;
  /**
   * Leaders get a membership from this list, so they must not be repeated in `pessoas`: the same
   * key in both would give two memberships with the same id.
   */
  lideram: string[];
  /**
   * Only marks people who are already in `lideram` or `pessoas`. A key that stands here alone gets
   * no membership, and so no treasurer. In 'min-jovens', 'davi' comes in as leader and 'larissa'
   * as participant, and both are marked.
   */
  tesouram?: string[];
  /** Volunteers of a service ministry, participants of a group. */
  pessoas: string[];
};

/** Nobody wonders yet why he hasn't served. */
const CHEGARAM_HA_POUCO = ['felipe', 'iara'];

/**
 * The keys must be the ones used in `FICHAS` of the people's seed. `pessoaId` puts a prefix before
 * any string without looking it up, so a misspelt key gives a membership that points to nobody.
 * The same key may appear in several ministries, as 'gabriel' does, because the membership id also
 * contains the ministry.
 */
const QUADROS: Quadro[] = [
  {
    id: 'min-louvor',
    nome: 'Louvor',
    descricao: 'Conduz a igreja em adoração nos cultos.',
    cor: '#7c3aed',
    icone: 'Music',
    servico: true,
    abas: ['repertorio', 'conversa'],
    capa: caminhoDaImagem('louvor'),
    lideram: ['davi'],
    pessoas: [
      'ana',
      'lia',
      'caio',
      'bruna',
      'tiago',
      'rebeca',
      'lucas',
      'joana',
      'priscila',
      'iara',
    ],
  },
  {
    id: 'min-midia',
    nome: 'Mídia e Transmissão',
    descricao: 'Som, projeção e transmissão ao vivo.',
    cor: '#106fb1',
    icone: 'Video',
    servico: true,
    abas: ['conversa'],
    lideram: ['otavio'],
    pessoas: ['mateus', 'samuel', 'gabriel', 'felipe'],
  },
  {
    id: 'min-kids',
    nome: 'Kids',
    descricao: 'Ensina e cuida das crianças durante os cultos.',
    cor: '#cc7a26',
    icone: 'Baby',
    servico: true,
    abas: ['repertorio', 'conversa'],
    lideram: ['kezia'],
    pessoas: ['debora', 'noemi', 'rute', 'gabriel'],
  },
  {
    id: 'min-diaconia',
    nome: 'Diaconia',
    descricao: 'Recebe as pessoas e cuida da casa.',
    cor: '#0f766e',
    icone: 'HardHat',
    servico: true,
    abas: [],
    lideram: ['jose'],
    tesouram: ['antonia'],
    pessoas: ['marta', 'sara', 'antonia', 'wilson', 'cleide'],
  },
  {
    id: 'min-evangelismo',
    nome: 'Evangelismo',
    descricao: 'Visitas, praças e novos amigos.',
    cor: '#be123c',
    icone: 'Flame',
    servico: true,
    abas: [],
    lideram: ['eduardo'],
    pessoas: ['carla', 'wilson', 'iara'],
  },
  {
    id: 'min-jovens',
    nome: 'Jovens',
    descricao: 'Sábados de palavra, música e amizade.',
    cor: '#2989c8',
    icone: 'Users',
    servico: false,
    abas: ['estudos', 'conversa'],
    capa: caminhoDaImagem('jovens'),
    lideram: ['davi'],
    tesouram: ['davi', 'larissa'],
    pessoas: ['ana', 'larissa', 'vinicius', 'isabela', 'felipe', 'beatriz', 'joao', 'lucas'],
  },
  {
    id: 'min-casais',
    nome: 'Casais Jovens',
    descricao: 'Para quem casou há pouco tempo.',
    cor: '#c36fad',
    icone: 'Heart',
    servico: false,
    abas: ['estudos'],
    lideram: ['helena'],
    pessoas: ['joana', 'tiago'],
  },
  {
    id: 'min-homens',
    nome: 'Homens',
    descricao: 'Café, oração e serviço no primeiro sábado do mês.',
    cor: '#15803d',
    icone: 'Church',
    servico: false,
    abas: ['estudos'],
    lideram: ['marcos'],
    pessoas: ['novo', 'sergio', 'raimundo', 'paulo'],
  },
  {
    id: 'min-mulheres',
    nome: 'Mulheres',
    descricao: 'Encontros de estudo e cuidado.',
    cor: '#b0579c',
    icone: 'Heart',
    servico: false,
    abas: ['estudos', 'conversa'],
    lideram: ['helena'],
    pessoas: ['sara', 'sonia', 'vera', 'antonia', 'cleide'],
  },
];

/**
 * Names the fields one by one instead of spreading the entry, which keeps `lideram`, `tesouram`
 * and `pessoas` out of the record. A new field of `Quadro` that belongs to the ministry has to be
 * added here as well.
 */
export const seedMinisterios = (): Ministerio[] =>
  QUADROS.map(({ id, nome, descricao, cor, icone, servico, abas, capa = null }) => ({
    id,
    nome,
    descricao,
    cor,
    icone,
    servico,
    abas,
    capa,
    logo: null,
    politica_recursos: 'padrao',
  }));

/**
 * Leaders come first, then the rest, each with an id made of ministry and person: 'davi' in
 * 'min-louvor' becomes 'min-louvor-davi', with `lidera` true. The kind of membership depends on
 * the ministry and not on the person, so a leader of a service ministry is a 'voluntario' as well.
 * Recent arrivals get a `desde` of 10 days ago in each of their ministries, the others 400 days
 * ago.
 */
export const seedVinculos = (hoje: string): Vinculo[] =>
  QUADROS.flatMap((quadro) =>
    [...quadro.lideram, ...quadro.pessoas].map((quem) => ({
      id: `${quadro.id}-${quem}`,
      ministerio_id: quadro.id,
      pessoa_id: pessoaId(quem),
      tipo_vinculo: quadro.servico ? 'voluntario' : 'participante',
      lidera: quadro.lideram.includes(quem),
      tesoureiro: quadro.tesouram?.includes(quem) ?? false,
      funcao_ids: funcoesDe(quadro.id, quem),
      desde: somarDias(hoje, CHEGARAM_HA_POUCO.includes(quem) ? -10 : -400),
    })),
  );

/**
 * A notice needs only its id and its words; whatever else it leaves out is filled in by
 * `seedAvisos`.
 */
type Texto = Pick<Aviso, 'id' | 'titulo' | 'corpo'> & Partial<Aviso>;

/**
 * The notices cover the states a list has to tell apart: for the whole church or for one ministry,
 * starting in 7 days, ended 3 days ago, and switched off with `ativo` false while no date limits
 * them.
 */
export function seedAvisos(hoje: string): Aviso[] {
  // The position in this list decides the creation date, so a notice put in the middle makes the
  // ones after it a day older. Add at the end to leave the others as they are.
  const textos: Texto[] = [
    {
      id: 'aviso-estacionamento',
      titulo: 'Estacionamento novo',
      corpo: 'A partir deste mês usamos também o pátio da escola, na rua de trás.',
    },
    {
      id: 'aviso-mantimentos',
      titulo: 'Arrecadação de mantimentos',
      corpo: 'Traga um quilo de alimento no próximo domingo. A Diaconia recebe na entrada.',
      fim_em: somarDias(hoje, 10),
    },
    {
      id: 'aviso-ensaio',
      ministerio_id: 'min-louvor',
      autor_id: perfilId('davi'),
      titulo: 'Ensaio mais cedo',
      corpo: 'Nesta semana o ensaio começa às 19h30, para sobrar tempo para as vozes.',
    },
    {
      id: 'aviso-acampamento',
      ministerio_id: 'min-jovens',
      autor_id: perfilId('davi'),
      titulo: 'Acampamento: inscrições abertas',
      corpo: 'As vagas são poucas. Fale com a liderança.',
    },
    {
      id: 'aviso-que-vem',
      ministerio_id: 'min-louvor',
      titulo: 'Troca das cordas',
      corpo: 'Vamos trocar as cordas de todos os violões.',
      inicio_em: somarDias(hoje, 7),
    },
    {
      id: 'aviso-encerrado',
      ministerio_id: 'min-louvor',
      titulo: 'Oficina de vozes',
      corpo: 'Obrigado a quem participou!',
      fim_em: somarDias(hoje, -3),
    },
    {
      id: 'aviso-partituras',
      ministerio_id: 'min-louvor',
      autor_id: perfilId('davi'),
      titulo: 'Partituras do mês',
      corpo:
        'Estão em https://partituras.orvu.example/louvor?mes=atual. O ensaio está na agenda (/app/agenda); faltou alguma? Fale com a Rebeca.',
    },
    {
      id: 'aviso-uniforme',
      ministerio_id: 'min-louvor',
      autor_id: perfilId('davi'),
      titulo: 'Medidas para a camiseta',
      corpo: 'Passe as suas medidas para a Joana.',
      ativo: false,
    },
    {
      id: 'aviso-desligado',
      titulo: 'Horário de verão do escritório',
      corpo: 'A secretaria atende das 9h às 16h.',
      ativo: false,
    },
  ];
  // The defaults come before the spread, so what a notice states for itself wins: 'aviso-ensaio'
  // is by 'davi', while 'aviso-que-vem' names no author and gets 'marta'. The first notice was
  // created yesterday at 09:00, the second two days ago, and so on down to nine days ago for the
  // last, which makes the list run from newest to oldest.
  return textos.map((texto, ordem) => ({
    ministerio_id: null,
    autor_id: perfilId('marta'),
    ativo: true,
    inicio_em: null,
    fim_em: null,
    criado_em: instanteDe(somarDias(hoje, -1 - ordem), '09:00'),
    ...texto,
  }));
}

/**
 * An `ativo_ate` of null sets no end. Two banners lie in the past, by 2 and by 30 days, next to
 * one that runs for 20 more. `ordem` may have gaps, as between 4 and 7, so code that reads it
 * should sort by it and not use it as an index.
 */
export const seedBanners = (hoje: string): Banner[] => [
  {
    id: 'banner-retiro',
    ministerio_id: null,
    imagem: caminhoDaImagem('retiro'),
    titulo: 'Retiro das famílias',
    etiqueta: 'Inscrições',
    subtitulo: 'Três dias na serra, com programação para as crianças',
    link: '/app/agenda',
    ordem: 1,
    ativo_ate: somarDias(hoje, 20),
  },
  {
    id: 'banner-domingo',
    ministerio_id: null,
    imagem: caminhoDaImagem('domingo'),
    titulo: 'Domingo é dia de casa cheia',
    etiqueta: null,
    subtitulo: 'Convide um vizinho',
    link: null,
    ordem: 2,
    ativo_ate: null,
  },
  {
    id: 'banner-jovens',
    ministerio_id: 'min-jovens',
    imagem: caminhoDaImagem('jovens'),
    titulo: 'Sábado tem encontro',
    etiqueta: 'Jovens',
    subtitulo: null,
    link: '/app/ministerios',
    ordem: 3,
    ativo_ate: null,
  },
  {
    id: 'banner-talentos',
    ministerio_id: 'min-jovens',
    imagem: caminhoDaImagem('vigilia'),
    titulo: 'Noite de talentos',
    etiqueta: 'Inscreva-se',
    subtitulo: 'Música, poesia e o que mais você souber fazer',
    link: 'https://talentos.orvu.example/inscricao',
    ordem: 4,
    ativo_ate: somarDias(hoje, -2),
  },
  {
    id: 'banner-sem-titulo',
    ministerio_id: 'min-jovens',
    imagem: caminhoDaImagem('retiro'),
    titulo: null,
    etiqueta: null,
    subtitulo: null,
    link: null,
    ordem: 7,
    ativo_ate: somarDias(hoje, -30),
  },
];

/**
 * The id of a journey is the id of the person, which leaves room for one per person. 'ana' has
 * done three of five steps, and 'sara' has done the single step she has, so both a journey under
 * way and a finished one can be seen.
 */
export const seedJornadas = (): Jornada[] => [
  {
    id: pessoaId('ana'),
    trilha_nome: 'Primeiros passos',
    etapas: [
      { nome: 'Café de boas-vindas', concluida: true },
      { nome: 'Curso de fundamentos', concluida: true },
      { nome: 'Batismo', concluida: true },
      { nome: 'Conhecer os ministérios', concluida: false },
      { nome: 'Servir por três meses', concluida: false },
    ],
  },
  {
    id: pessoaId('sara'),
    trilha_nome: 'Primeiros passos',
    etapas: [{ nome: 'Café de boas-vindas', concluida: true }],
  },
];
