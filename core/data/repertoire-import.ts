/*
 * Sends the rows of a spreadsheet to a ministry's repertoire and reads back how many songs and
 * versions came of them. `linha` describes a row once, for its type as well as for the request, so
 * a new column is added there alone. The reply goes through a description of its own.
 */
import type { ApiClient } from '@/core/api/client';
import { asStringList, texto, umRegistro } from '@/core/api/dto';
import { cru, type Lido, quanto, registro } from '@/core/api/registro';
import { repertorioPath } from '@/core/data/repertoire';

const linha = registro({
  nomeDaMusica: cru,
  artista: cru,
  observacaoDaMusica: texto,
  album: texto,
  nomeDaVersao: texto,
  tom: texto,
  bpm: texto,
  duracao: texto,
  observacaoDaVersao: texto,
  classificacoes: texto,
  video: texto,
  letra: texto,
  cifra: texto,
  audio: texto,
  referencias: texto,
});
/** One row of an imported list of songs, as typed in the spreadsheet. */
export type LinhaDaPlanilha = Lido<typeof linha>;

/**
 * `inteira` writes empty columns too, as null, so that each row goes out with the same set of
 * fields.
 */
export const linhaParaApi = (escrita: LinhaDaPlanilha) => linha.inteira(escrita);

const resultadoDaImportacao = registro({
  musicasCriadas: quanto,
  versoesCriadas: quanto,
  musicasAtualizadas: quanto,
  ignoradas: quanto,
  avisos: asStringList,
});
export type ResultadoDaImportacao = Lido<typeof resultadoDaImportacao>;

export async function importarPlanilha(
  api: ApiClient,
  ministerioId: string,
  linhas: readonly LinhaDaPlanilha[],
): Promise<ResultadoDaImportacao> {
  // All rows travel in one request, so the counts and warnings that come back are for the whole
  // list.
  const reply = await api.post(`${repertorioPath(ministerioId)}/importar`, {
    linhas: linhas.map(linhaParaApi),
  });
  return resultadoDaImportacao(umRegistro(reply));
}
