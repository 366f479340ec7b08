import type { Musica, MusicaInput, Referencia, Versao, VersaoInput } from '@/core/data/repertoire';
import { minutosESegundos, normalizarTom, segundosDaDuracao } from '@/core/domain/musical-keys';
import type { FaixaDaBusca } from '@/features/repertoire/editor/busca-online';

/** A version as a form holds it: every field is text, whatever has been typed so far. */
export type RascunhoDaVersao = {
  /** Missing until the version has been saved. */
  id?: string;
  /** Tells the versions of a form apart, saved or not. */
  chave: string;
  nome: string;
  tom: string;
  bpm: string;
  /** "4:30" */
  duracao: string;
  observacao: string;
  classificacoes: string[];
  letra: string;
  cifra: string;
  audio: string;
  video: string;
  referencias: Referencia[];
};

export type RascunhoDaMusica = {
  titulo: string;
  artista: string;
  album: string;
  observacao: string;
  capa: string;
  versoes: RascunhoDaVersao[];
};

let ultimaChave = 0;

function novaChave(): string {
  ultimaChave += 1;
  return `v-${Date.now().toString(36)}-${ultimaChave}`;
}

const duracaoEscrita = (segundos: number | undefined) =>
  segundos ? minutosESegundos(segundos) : '';

export const rascunhoDaVersao = (versao?: Versao, nome = 'Original'): RascunhoDaVersao => ({
  id: versao?.id,
  chave: versao?.id || novaChave(),
  nome: versao?.nome ?? nome,
  tom: versao?.tom ?? '',
  bpm: versao?.bpm ? String(versao.bpm) : '',
  duracao: duracaoEscrita(versao?.duracaoSegundos),
  observacao: versao?.observacao ?? '',
  classificacoes: versao?.classificacoes ?? [],
  letra: versao?.letra ?? '',
  cifra: versao?.cifra ?? '',
  audio: versao?.audio ?? '',
  video: versao?.video ?? '',
  referencias: versao?.referencias ?? [],
});

export const rascunhoDaMusica = (musica?: Musica): RascunhoDaMusica => ({
  titulo: musica?.titulo ?? '',
  artista: musica?.artista ?? '',
  album: musica?.album ?? '',
  observacao: musica?.observacao ?? '',
  capa: musica?.capa ?? '',
  versoes: musica?.versoes.length
    ? musica.versoes.map((versao) => rascunhoDaVersao(versao))
    : [rascunhoDaVersao()],
});

/** A new song, filled in with what was found online. Links that are only a guess stay out. */
export const rascunhoDaBusca = ({ faixa, bpm, letra, cifra }: FaixaDaBusca): RascunhoDaMusica => ({
  titulo: faixa.titulo,
  artista: faixa.artista,
  album: faixa.album ?? '',
  observacao: '',
  capa: faixa.capa ?? '',
  versoes: [
    {
      ...rascunhoDaVersao(),
      bpm: bpm ? String(bpm) : '',
      duracao: duracaoEscrita(faixa.duracaoSegundos),
      audio: faixa.link,
      letra: letra.url ?? '',
      cifra: cifra.url ?? '',
    },
  ],
});

export const clonarVersao = ({ id: _, ...versao }: RascunhoDaVersao): RascunhoDaVersao => ({
  ...versao,
  chave: novaChave(),
  nome: `${versao.nome} (cópia)`,
});

const ouNulo = (texto: string) => texto.trim() || null;

/**
 * A key in its usual spelling. What that would shorten or lose is sent as it stands: the bass of "G/B",
 * and "tom da Ana", which only people can read.
 */
const tomParaInput = (tom: string) =>
  (tom.includes('/') ? undefined : normalizarTom(tom)) ?? ouNulo(tom);

export const versaoParaInput = (versao: RascunhoDaVersao): VersaoInput => ({
  id: versao.id,
  nome: versao.nome.trim(),
  tom: tomParaInput(versao.tom),
  bpm: versao.bpm.trim() ? Number(versao.bpm) : null,
  duracaoSegundos: segundosDaDuracao(versao.duracao) ?? null,
  observacao: ouNulo(versao.observacao),
  classificacoes: versao.classificacoes,
  video: ouNulo(versao.video),
  letra: ouNulo(versao.letra),
  cifra: ouNulo(versao.cifra),
  audio: ouNulo(versao.audio),
  referencias: versao.referencias.flatMap((referencia) => {
    const url = referencia.url.trim();
    return url ? [{ titulo: referencia.titulo.trim() || url, url }] : [];
  }),
});

/** What is sent for a draft in which `errosDaMusica` finds nothing. */
export const musicaParaInput = (rascunho: RascunhoDaMusica): MusicaInput => ({
  titulo: rascunho.titulo.trim(),
  artista: rascunho.artista.trim(),
  album: ouNulo(rascunho.album),
  observacao: ouNulo(rascunho.observacao),
  capa: ouNulo(rascunho.capa),
  versoes: rascunho.versoes.map(versaoParaInput),
});

/** What saves a stored song as it is. */
export const musicaComoInput = (musica: Musica): MusicaInput =>
  musicaParaInput(rascunhoDaMusica(musica));
