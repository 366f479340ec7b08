/*
 * Gives the meeting form its choices, first values and checks, and words the question before a
 * deletion and the message after a series. Nothing here asks the church or reads the clock: lists,
 * today and counts come in as arguments. Days are compared as text, which is right only while they
 * are written year first, as in 2026-06-03.
 */
import { contagem } from '@/core/domain/contagem';
import { dataLonga, semanaEDataNaFrase } from '@/core/domain/datas';
import { comoDia } from '@/core/domain/form-dates';
import type { Publicacao } from '@/features/communication/publicar/encontros/gravar-encontro';
import type { CamposDoEncontro, Encontro } from '@/features/communication/registros';

export const QUEM_VE = [
  { valor: 'ministerio', rotulo: 'Só o ministério', ajuda: 'Quem participa vê no app.' },
  {
    valor: 'igreja',
    rotulo: 'Toda a igreja',
    ajuda: 'Aparece na Agenda do app para todos, como um culto.',
  },
] as const;

/**
 * Without a title it can't pass `validarEncontro`, so a form left untouched isn't published.
 */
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
  // `undefined` means that the field is fine; each field keeps its key either way. Hour, places
  // and link may stay empty. Places typed as "007" pass, while "0" and "2.5" don't.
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

/**
 * `quantos` counts the meeting itself: 2 reads "há 1 outro", and with 0 or 1 the sentence is
 * dropped. An empty hour leaves out "às" as well.
 */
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

/** `datas`: those that were asked for. Where only the list tells what has come of them, no reason is known. */
export function mensagemDaSerie(
  { encontros, pulados }: Publicacao,
  datas: readonly string[],
): string {
  const criou = `${contagem(encontros.length, 'encontro criado', 'encontros criados')}.`;
  const feitas = encontros.map(({ data }) => data);
  // Found by comparing days, not by reading `pulados`, which may be missing. Asked for 3 and 10
  // June with only the 3rd created, the 10th is reported even if no reason came along.
  const faltam = datas.filter((dia) => !feitas.includes(dia));
  if (faltam.length === 0) return criou;
  const fora = contagem(faltam.length, 'data ficou de fora', 'datas ficaram de fora');
  const motivoDe = (dia: string) =>
    pulados?.find(({ data }) => data === dia)?.motivo ?? 'não foi criado';
  const quais = faltam.map((dia) => `${semanaEDataNaFrase(dia)}: ${motivoDe(dia)}`).join('; ');
  return `${criou} ${fora} — ${quais}.`;
}
