import type { ApiClient } from '@/core/api/client';
import { asStringList, numero, umRegistro } from '@/core/api/dto';
import { repertorioPath } from '@/core/data/repertoire';

/** One row of an imported list of songs, as typed in the spreadsheet. */
export type LinhaDaPlanilha = {
  nomeDaMusica: string;
  artista: string;
  observacaoDaMusica?: string;
  album?: string;
  nomeDaVersao?: string;
  tom?: string;
  bpm?: string;
  duracao?: string;
  observacaoDaVersao?: string;
  classificacoes?: string;
  video?: string;
  letra?: string;
  cifra?: string;
  audio?: string;
  referencias?: string;
};

export const linhaParaApi = (linha: LinhaDaPlanilha) => ({
  nome_da_musica: linha.nomeDaMusica,
  artista: linha.artista,
  observacao_da_musica: linha.observacaoDaMusica ?? null,
  album: linha.album ?? null,
  nome_da_versao: linha.nomeDaVersao ?? null,
  tom: linha.tom ?? null,
  bpm: linha.bpm || null,
  duracao: linha.duracao ?? null,
  observacao_da_versao: linha.observacaoDaVersao ?? null,
  classificacoes: linha.classificacoes ?? null,
  video: linha.video ?? null,
  letra: linha.letra ?? null,
  cifra: linha.cifra ?? null,
  audio: linha.audio ?? null,
  referencias: linha.referencias ?? null,
});

export type ResultadoDaImportacao = {
  musicasCriadas: number;
  versoesCriadas: number;
  musicasAtualizadas: number;
  ignoradas: number;
  avisos: string[];
};

export async function importarPlanilha(
  api: ApiClient,
  ministerioId: string,
  linhas: readonly LinhaDaPlanilha[],
): Promise<ResultadoDaImportacao> {
  const reply = await api.post(`${repertorioPath(ministerioId)}/importar`, {
    linhas: linhas.map(linhaParaApi),
  });
  const dto = umRegistro(reply);
  return {
    musicasCriadas: numero(dto.musicas_criadas) ?? 0,
    versoesCriadas: numero(dto.versoes_criadas) ?? 0,
    musicasAtualizadas: numero(dto.musicas_atualizadas) ?? 0,
    ignoradas: numero(dto.ignoradas) ?? 0,
    avisos: asStringList(dto.avisos),
  };
}
