/*
 * Brings the lines of a spreadsheet into the songs of one ministry. Planilha checks the shape of
 * the input; importarPlanilha then finds or creates the song of each line and replaces or adds one
 * version in it. Each line is stored before the next is looked up, so several lines can build up
 * one new song. A line without a song name is skipped with a warning and doesn't stop the rest.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod/v4';
import type { Church } from '@/local-church/church';
import type { Versao } from '@/local-church/registros/repertorio';

/**
 * The key must be present, but its value may be null. A cell of blanks comes out as an empty
 * string, not as null.
 */
const celula = z.string().trim().nullable();

const Linha = z.object({
  nome_da_musica: celula,
  artista: celula,
  observacao_da_musica: celula,
  album: celula,
  nome_da_versao: celula,
  tom: celula,
  bpm: celula,
  duracao: celula,
  observacao_da_versao: celula,
  classificacoes: celula,
  video: celula,
  letra: celula,
  cifra: celula,
  audio: celula,
  referencias: celula,
});

export const Planilha = z.object({ linhas: z.array(Linha) });

/**
 * Empty pieces are dropped: "a, ;b" gives a and b, and null gives an empty list.
 */
const partes = (texto: string | null) =>
  (texto ?? '')
    .split(/[,;\n]/)
    .map((parte) => parte.trim())
    .filter((parte) => parte !== '');

/** "4:30" or a number of seconds. */
function segundos(duracao: string | null): number | null {
  // "4:30" gives 4 * 60 + 30 = 270, and "270" gives the same, with minutes defaulting to 0. Null
  // or any other form, such as "1:02:03", doesn't match and ends as null.
  const [, minutos = '0', resto] = /^(?:(\d+):)?(\d+)$/.exec(duracao ?? '') ?? [];
  return resto === undefined ? null : Number(minutos) * 60 + Number(resto);
}

/**
 * A missing, zero or non-numeric bpm becomes null. The default name has to stay the same as in the
 * lookup of importarPlanilha, or unnamed versions would be added again on each import.
 */
const versaoDa = (linha: z.infer<typeof Linha>, id: string): Versao => ({
  id,
  nome: linha.nome_da_versao || 'Original',
  tom: linha.tom,
  bpm: Number(linha.bpm) || null,
  duracao_segundos: segundos(linha.duracao),
  observacao: linha.observacao_da_versao,
  classificacoes: partes(linha.classificacoes),
  video: linha.video,
  letra: linha.letra,
  cifra: linha.cifra,
  audio: linha.audio,
  referencias: partes(linha.referencias).map((url) => ({ titulo: url, url })),
});

/** One version a line; songs are told apart by title and artist, versions by name. */
export function importarPlanilha(
  church: Church,
  ministerioId: string,
  { linhas }: z.infer<typeof Planilha>,
) {
  const resultado = {
    musicas_criadas: 0,
    versoes_criadas: 0,
    musicas_atualizadas: 0,
    ignoradas: 0,
    avisos: [] as string[],
  };
  // Ids are collected in sets so that a song spread over several lines counts once.
  const atualizadas = new Set<string>();
  const criadas = new Set<string>();
  const igual = (a: string, b: string | null) => a.toLowerCase() === (b ?? '').toLowerCase();

  for (const [ordem, linha] of linhas.entries()) {
    if (!linha.nome_da_musica) {
      resultado.ignoradas++;
      resultado.avisos.push(`Linha ${ordem + 1}: falta o nome da música.`);
      continue;
    }
    // Read anew for each line, to find songs that earlier lines stored. Songs in the trash don't
    // match, so their title and artist give a new song.
    const antes = church.musicas
      .rows()
      .find(
        (musica) =>
          musica.ministerio_id === ministerioId &&
          !musica.na_lixeira &&
          igual(musica.titulo, linha.nome_da_musica) &&
          igual(musica.artista, linha.artista),
      );
    const conhecida = antes?.versoes.find((v) => igual(v.nome, linha.nome_da_versao || 'Original'));
    // A known version keeps its id but takes all its other values from the line, so null cells
    // clear them. The song's album and note below keep their old value on null.
    const versao = versaoDa(linha, conhecida?.id ?? randomUUID());
    const { id } = church.musicas.put({
      id: antes?.id ?? randomUUID(),
      ministerio_id: ministerioId,
      titulo: antes?.titulo ?? linha.nome_da_musica,
      artista: antes?.artista ?? linha.artista ?? '',
      album: linha.album ?? antes?.album ?? null,
      observacao: linha.observacao_da_musica ?? antes?.observacao ?? null,
      capa: antes?.capa ?? null,
      atualizada_em: church.now().toISOString(),
      na_lixeira: false,
      versoes: conhecida
        ? (antes?.versoes ?? []).map((v) => (v === conhecida ? versao : v))
        : [...(antes?.versoes ?? []), versao],
    });
    if (!conhecida) resultado.versoes_criadas++;
    if (!antes) criadas.add(id);
    else if (!criadas.has(id)) atualizadas.add(id);
  }
  resultado.musicas_criadas = criadas.size;
  resultado.musicas_atualizadas = atualizadas.size;
  return resultado;
}
