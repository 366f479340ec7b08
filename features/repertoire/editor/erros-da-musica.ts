import { normalizarTom, segundosDaDuracao } from '@/core/domain/musical-keys';
import type { RascunhoDaMusica, RascunhoDaVersao } from '@/features/repertoire/rascunho';

export type ErrosDaVersao = { nome?: string; tom?: string; bpm?: string; duracao?: string };
export type ErrosDaMusica = {
  titulo?: string;
  artista?: string;
  /** By the version's `chave`; a version without a problem is missing. */
  versoes: ReadonlyMap<string, ErrosDaVersao>;
};

const vazio = (texto: string) => texto.trim() === '';

function bpmValido(texto: string): boolean {
  const bpm = Number(texto);
  return /^\s*\d+(\.\d+)?\s*$/.test(texto) && Number.isInteger(bpm) && bpm >= 20 && bpm <= 400;
}

function errosDaVersao(
  { nome, tom, bpm, duracao }: RascunhoDaVersao,
  tonsDeAntes: readonly string[],
): ErrosDaVersao | null {
  const erros: ErrosDaVersao = {};
  if (vazio(nome)) erros.nome = 'Dê um nome à versão (ex.: Original).';
  if (!vazio(tom) && !normalizarTom(tom) && !tonsDeAntes.includes(tom)) {
    erros.tom = 'Tom inválido. Ex.: D, Bb, F#m.';
  }
  if (!vazio(bpm) && !bpmValido(bpm)) erros.bpm = 'BPM entre 20 e 400.';
  if (!vazio(duracao) && !segundosDaDuracao(duracao)) {
    erros.duracao = 'Use minutos:segundos, ex.: 4:30.';
  }
  return Object.keys(erros).length > 0 ? erros : null;
}

/**
 * What keeps a draft from being saved; null when nothing does. `inicial` is the draft as the form
 * began: a key that was there already stands, also one that only people can read ("tom da Ana"), or
 * nobody could correct anything else about the song.
 */
export function errosDaMusica(
  { titulo, artista, versoes }: RascunhoDaMusica,
  inicial?: RascunhoDaMusica,
): ErrosDaMusica | null {
  const tonsDeAntes = inicial?.versoes.map(({ tom }) => tom) ?? [];
  const erros: ErrosDaMusica = {
    titulo: vazio(titulo) ? 'Escreva o título da música.' : undefined,
    artista: vazio(artista) ? 'Escreva o artista.' : undefined,
    versoes: new Map(
      versoes.flatMap((versao) => {
        const daVersao = errosDaVersao(versao, tonsDeAntes);
        return daVersao ? [[versao.chave, daVersao] as const] : [];
      }),
    ),
  };
  return erros.titulo || erros.artista || erros.versoes.size > 0 ? erros : null;
}

/** The name of a version's field among all of the form's. */
export const campoDaVersao = (chave: string, campo: keyof ErrosDaVersao) => `${chave} ${campo}`;

/** Field by field, in the order in which they stand in the form. */
export function porCampo(erros: ErrosDaMusica | null): Record<string, string | undefined> {
  const porNome: Record<string, string | undefined> = {
    titulo: erros?.titulo,
    artista: erros?.artista,
  };
  for (const [chave, { nome, tom, bpm, duracao }] of erros?.versoes ?? []) {
    porNome[campoDaVersao(chave, 'nome')] = nome;
    porNome[campoDaVersao(chave, 'tom')] = tom;
    porNome[campoDaVersao(chave, 'bpm')] = bpm;
    porNome[campoDaVersao(chave, 'duracao')] = duracao;
  }
  return porNome;
}
