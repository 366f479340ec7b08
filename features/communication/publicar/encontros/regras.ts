import { contagem } from '@/core/domain/contagem';
import { dataLonga, semanaEDataNaFrase } from '@/core/domain/datas';
import { comoDia } from '@/core/domain/form-dates';
import type {
  CamposDoEncontro,
  Encontro,
  ResultadoDaSerie,
} from '@/features/communication/publicar/encontros/dados';

export const CATEGORIAS_DO_ENCONTRO = [
  { valor: 'culto', rotulo: 'Culto' },
  { valor: 'cafe', rotulo: 'Café' },
  { valor: 'retiro', rotulo: 'Retiro' },
  { valor: 'celula', rotulo: 'Célula' },
  { valor: 'curso', rotulo: 'Curso' },
] as const;

export function rotuloDaCategoria(categoria: string): string {
  const escrita = categoria.trim();
  const conhecida = escrita.toLowerCase();
  return CATEGORIAS_DO_ENCONTRO.find(({ valor }) => valor === conhecida)?.rotulo ?? escrita;
}

export const QUEM_VE = [
  { valor: 'ministerio', rotulo: 'Só o ministério', ajuda: 'Quem participa vê no app.' },
  {
    valor: 'igreja',
    rotulo: 'Toda a igreja',
    ajuda: 'Aparece na Agenda do app para todos, como um culto.',
  },
] as const;

export const encontroEmBranco = (data: string): CamposDoEncontro => ({
  titulo: '',
  descricao: '',
  data,
  hora: '19:30',
  local: 'Templo Principal',
  mapsUrl: '',
  categoria: 'culto',
  vagas: 0,
  visibilidade: 'ministerio',
  mostrarNoSite: false,
  cancelado: false,
});

/** `vagas` as it was typed. In the order of the form. */
export function validarEncontro({ titulo, data, hora, mapsUrl }: CamposDoEncontro, vagas: string) {
  const semProblema = (vale: boolean, texto: string) => (vale ? undefined : texto);
  return {
    titulo: semProblema(titulo.trim() !== '', 'Escreva o título.'),
    data: semProblema(comoDia(data) !== undefined, 'Escolha a data.'),
    hora: semProblema(/^(|([01]\d|2[0-3]):[0-5]\d)$/.test(hora), 'Escolha a hora.'),
    vagas: semProblema(/^(|0*[1-9]\d*)$/.test(vagas.trim()), 'Use um número a partir de 1.'),
    mapsUrl: semProblema(
      /^(|https?:\/\/\S+)$/i.test(mapsUrl.trim()),
      'Cole um link que comece com https://',
    ),
  };
}

/** `encontros` by day and hour. What is today stays to come all day long. */
export const separarEncontros = (encontros: readonly Encontro[], hoje: string) => ({
  proximos: encontros.filter(({ data }) => data >= hoje),
  passados: encontros.filter(({ data }) => data < hoje).reverse(),
});

/** Of its series, with itself; 0 for a meeting that doesn't repeat. */
export const quantosDaSerieAPartir = (
  encontros: readonly Encontro[],
  { serieId, data }: Encontro,
): number =>
  serieId ? encontros.filter((outro) => outro.serieId === serieId && outro.data >= data).length : 0;

export function perguntaDeApagar(encontro: Encontro, quantos: number): string {
  const { titulo, data, hora, confirmadas } = encontro;
  const repete = `Ele se repete: há ${contagem(quantos - 1, 'outro', 'outros')} depois deste.`;
  const vem = `${contagem(confirmadas, 'pessoa confirmou', 'pessoas confirmaram')} presença.`;
  return [
    `Apagar ${titulo}, ${dataLonga(data)}${hora && ` às ${hora}`}?`,
    quantos > 1 && repete,
    confirmadas > 0 && vem,
    'Não dá para desfazer.',
  ]
    .filter(Boolean)
    .join(' ');
}

export function mensagemDaSerie({
  criados,
  pulados,
}: Pick<ResultadoDaSerie, 'criados' | 'pulados'>): string {
  const criou = `${contagem(criados, 'encontro criado', 'encontros criados')}.`;
  if (pulados.length === 0) return criou;
  const fora = contagem(pulados.length, 'data ficou de fora', 'datas ficaram de fora');
  const quais = pulados
    .map(({ data, motivo }) => `${semanaEDataNaFrase(data)}: ${motivo}`)
    .join('; ');
  return `${criou} ${fora} — ${quais}.`;
}
