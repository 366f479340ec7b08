/*
 * Builds the studies of the seed and one person's progress through the current one. Each study is
 * written with only what sets it apart, and seedEstudos lays that over common defaults at the end.
 * The year comes from the day passed in, so the studies keep their distance from today. Progress
 * refers to lessons by the ids that licoes makes from the study id and the position, so the two
 * must stay in step.
 */
import {
  type Estudo,
  type ProgressoDoEstudo,
  progressoId,
} from '@/local-church/registros/convivencia';
import { caminhoDaImagem, caminhoDoDocumento } from '@/local-church/seed/imagens';
import { pessoaId } from '@/local-church/seed/pessoas';

const ATUAL = 'estudo-amizade';

/**
 * Ids count from 1 and follow the position: the third title of 'estudo-amizade' becomes
 * 'estudo-amizade-3'. Moving or inserting a title therefore shifts which lesson a stored progress
 * points to.
 */
const licoes = (estudo: string, titulos: string[]) =>
  titulos.map((titulo, antes) => ({
    id: `${estudo}-${antes + 1}`,
    ordem: antes + 1,
    titulo,
  }));

/**
 * The four picked keys have no default below, so the compiler asks for them on each study; the
 * rest may be left out.
 */
type Publicado = Pick<Estudo, 'id' | 'titulo' | 'capa' | 'ano'> & Partial<Estudo>;

export function seedEstudos(hoje: string): Estudo[] {
  // Takes the year from a day written as YYYY-MM-DD: '2031-05-04' gives 2031, and 'estudo-serra'
  // then falls in 2028.
  const ano = Number(hoje.slice(0, 4));
  const publicados: Publicado[] = [
    {
      id: ATUAL,
      titulo: 'Amizade que fica',
      capa: 'linear-gradient(135deg,#c084fc,#f472b6)',
      ano,
      atual: true,
      devocional: {
        titulo: 'Quem senta ao seu lado',
        texto:
          'Davi tinha um trono a esperar por ele e um amigo que lhe cedeu o lugar. Nesta semana, ligue para alguém sem precisar de nada.',
        versiculo: '1 Samuel 18:1',
      },
      licoes: licoes(ATUAL, [
        'Por que precisamos uns dos outros',
        'Ouvir até o fim',
        'Dizer a verdade com carinho',
        'Quando um amigo erra',
        'Perdoar sem fazer conta',
        'Uma mesa com lugar para mais um, também para quem ninguém convidou',
      ]),
      materiais: [
        {
          id: 'material-guia',
          tipo: 'pdf',
          nome: 'Guia para os encontros',
          tamanho: '1 página',
          url: caminhoDoDocumento('guia'),
        },
        {
          id: 'material-cantico',
          tipo: 'audio',
          nome: 'Cântico de abertura',
          tamanho: '3 s',
          url: caminhoDoDocumento('cantico'),
        },
        {
          id: 'material-antigo',
          tipo: 'pdf',
          nome: 'Folha da turma passada',
          tamanho: null,
          url: 'ftp://materiais.orvu.example/folha.pdf',
        },
      ],
    },
    {
      id: 'estudo-rute',
      titulo: 'O livro de Rute',
      capa: 'linear-gradient(90deg, #0f766e, #fde68a)',
      ano: ano - 1,
      licoes: licoes('estudo-rute', ['A estrada de volta', 'No campo de Boaz', 'Uma família nova']),
    },
    {
      id: 'estudo-trabalho',
      titulo: 'Fé na segunda-feira: trabalho, estudo e descanso de quem segue a Jesus',
      capa: '#B45309',
      ano: ano - 1,
      licoes: licoes('estudo-trabalho', ['Para quem eu trabalho?', 'O dia de parar']),
    },
    {
      id: 'estudo-serra',
      titulo: 'Parábolas da serra',
      capa: caminhoDaImagem('serra'),
      ano: ano - 3,
    },
    {
      id: 'estudo-homens',
      ministerio_id: 'min-homens',
      titulo: 'Neemias: reconstruir juntos',
      capa: null,
      ano,
      atual: true,
      licoes: licoes('estudo-homens', ['O muro caído', 'Cada um diante da sua casa']),
    },
  ];
  // The study is spread last so that its own values win: 'estudo-homens' keeps its ministry and
  // stays current, while 'estudo-rute' falls back to 'min-jovens' and false.
  return publicados.map((publicado) => ({
    ministerio_id: 'min-jovens',
    atual: false,
    devocional: null,
    licoes: [],
    materiais: [],
    ...publicado,
  }));
}

/** Ana is half way. One of the lessons that she has done was taken out of the study since. */
export const seedProgressos = (): ProgressoDoEstudo[] => [
  {
    id: progressoId(ATUAL, pessoaId('ana')),
    pessoa_id: pessoaId('ana'),
    estudo_id: ATUAL,
    licoes_concluidas: [`${ATUAL}-1`, `${ATUAL}-2`, `${ATUAL}-abertura`, `${ATUAL}-3`],
  },
];
