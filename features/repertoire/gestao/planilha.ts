import type { LinhaDaPlanilha } from '@/core/data/repertoire-import';
import { minutosESegundos } from '@/core/domain/musical-keys';
import { semAcento } from '@/core/domain/sem-acento';

// Leaders import their spreadsheets through the church's panel so far: no screen of the app reads one yet.

export type TabelaLida = { cabecalho: string[]; linhas: string[][] };

const temTexto = (texto: string) => texto.trim() !== '';

/** A field in quotes, in which two of them stand for one, or any text up to the next mark. */
const PARTE = /"((?:[^"]+|"")*)(?:"|$)|\r\n|[\r\n;,]|[^"\r\n;,]+/g;

/** Reads a table as spreadsheets save it; rows without any text are left out. */
export function lerCsv(texto: string): TabelaLida {
  const csv = texto.replace(/^\uFEFF/, '');
  const [primeira = ''] = csv.split('\n', 1);
  const quantos = (separador: string) => primeira.split(separador).length;
  const separador = quantos(';') > quantos(',') ? ';' : ',';

  const linhas: string[][] = [];
  let linha: string[] = [];
  let campo = '';
  const fecharLinha = () => {
    linha.push(campo);
    if (linha.some(temTexto)) linhas.push(linha);
    linha = [];
    campo = '';
  };
  for (const [parte, entreAspas] of csv.matchAll(PARTE)) {
    if (entreAspas !== undefined) campo += entreAspas.replaceAll('""', '"');
    else if (parte === separador) {
      linha.push(campo);
      campo = '';
    } else if (/^[\r\n]/.test(parte)) fecharLinha();
    else campo += parte;
  }
  fecharLinha();
  const [cabecalho = [], ...resto] = linhas;
  return { cabecalho, linhas: resto };
}

type ChaveDaColuna = keyof LinhaDaPlanilha;

/** What leaders write over their columns, as `semAcento` leaves it. */
const COLUNAS: ReadonlyMap<string, ChaveDaColuna> = new Map([
  ['nome da musica', 'nomeDaMusica'],
  ['musica', 'nomeDaMusica'],
  ['titulo', 'nomeDaMusica'],
  ['artista', 'artista'],
  ['observacao da musica', 'observacaoDaMusica'],
  ['album', 'album'],
  ['nome da versao', 'nomeDaVersao'],
  ['versao', 'nomeDaVersao'],
  ['tom', 'tom'],
  ['bpm', 'bpm'],
  ['duracao', 'duracao'],
  ['observacao da versao', 'observacaoDaVersao'],
  ['classificacoes', 'classificacoes'],
  ['classificacao', 'classificacoes'],
  ['video', 'video'],
  ['letra', 'letra'],
  ['cifra', 'cifra'],
  ['audio', 'audio'],
  ['referencias', 'referencias'],
]);

export const chaveDaColuna = (cabecalho: unknown): ChaveDaColuna | undefined =>
  typeof cabecalho === 'string' ? COLUNAS.get(semAcento(cabecalho)) : undefined;

/** A cell as text. Spreadsheets keep the length of a song as a time of the day. */
function textoDaCelula(celula: unknown): string {
  if (celula === null || celula === undefined) return '';
  if (typeof celula === 'number') return Number.isFinite(celula) ? String(celula) : '';
  if (celula instanceof Date) {
    const minutos = celula.getUTCHours() * 60 + celula.getUTCMinutes();
    return minutosESegundos(minutos * 60 + celula.getUTCSeconds());
  }
  return String(celula).trim();
}

export type LeituraDaTabela = {
  linhas: LinhaDaPlanilha[];
  /** Headers that name no known column. */
  colunasIgnoradas: string[];
  /** Needed columns that no header names. */
  faltando: string[];
};

/** One record for each row that names a song. */
export function linhasDaTabela(
  cabecalho: readonly unknown[],
  linhas: readonly (readonly unknown[])[],
): LeituraDaTabela {
  const chaves = cabecalho.map(chaveDaColuna);
  return {
    linhas: linhas.flatMap((celulas) => {
      const lida: Partial<LinhaDaPlanilha> = {};
      chaves.forEach((chave, coluna) => {
        const texto = textoDaCelula(celulas[coluna]);
        if (chave && texto) lida[chave] = texto;
      });
      const { nomeDaMusica, artista = '' } = lida;
      return nomeDaMusica ? [{ ...lida, nomeDaMusica, artista }] : [];
    }),
    colunasIgnoradas: cabecalho.filter(
      (texto): texto is string =>
        typeof texto === 'string' && temTexto(texto) && !chaveDaColuna(texto),
    ),
    faltando: [
      ...(chaves.includes('nomeDaMusica') ? [] : ['Nome da música']),
      ...(chaves.includes('artista') ? [] : ['Artista']),
    ],
  };
}

/** What an import of these rows would bring. */
export function resumoDaImportacao(linhas: readonly LinhaDaPlanilha[]) {
  const musicas = linhas.map(({ nomeDaMusica, artista }) =>
    JSON.stringify([nomeDaMusica, artista].map((texto) => texto.trim().toLowerCase())),
  );
  return { musicas: new Set(musicas).size, versoes: linhas.length };
}
