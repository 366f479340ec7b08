/** The links of a song's version. */
type Links = { letra?: string; cifra?: string; audio?: string; video?: string };

export type ImagemDaCapa = {
  uri: string;
  /** A video's picture is 16:9. */
  tipo: 'capa' | 'video';
};
export type PresencaDeReferencias = Record<'letra' | 'cifra' | 'audio' | 'video', boolean>;
export type AtalhoDeBusca = {
  servico: 'spotify' | 'letras' | 'cifraclub' | 'youtube' | 'deezer' | 'apple';
  rotulo: string;
  url: string;
};

const FORMAS_DO_YOUTUBE = [
  /youtu\.be\/([\w-]{11})/,
  /[?&]v=([\w-]{11})/,
  /youtube\.com\/(?:embed|shorts|live)\/([\w-]{11})/,
];

/** The id of the video that a link shows. */
export function idDoYoutube(link: string | null | undefined): string | undefined {
  if (!link) return undefined;
  for (const forma of FORMAS_DO_YOUTUBE) {
    const id = forma.exec(link)?.[1];
    if (id) return id;
  }
  return undefined;
}

export const idDoDeezer = (link: string | null | undefined): string | undefined =>
  /deezer\.com\/(?:[a-z]{2}\/)?track\/(\d+)/.exec(link ?? '')?.[1];

/** The song's cover, or else the picture of a video linked in a version, the given one first. */
export function imagemDaMusica(
  musica: { capa?: string; versoes: readonly Links[] },
  versao?: Links,
): ImagemDaCapa | undefined {
  if (musica.capa) return { uri: musica.capa, tipo: 'capa' };
  for (const { video, audio } of versao ? [versao, ...musica.versoes] : musica.versoes) {
    const id = idDoYoutube(video) ?? idDoYoutube(audio);
    if (id) return { uri: `https://i.ytimg.com/vi/${id}/mqdefault.jpg`, tipo: 'video' };
  }
  return undefined;
}

/** One address that plays the videos of all links in turn. */
export function playlistDoYoutube(
  links: readonly (string | null | undefined)[],
): string | undefined {
  const ids = links.flatMap((link) => idDoYoutube(link) ?? []);
  return ids.length ? `https://www.youtube.com/watch_videos?video_ids=${ids.join(',')}` : undefined;
}

export const referenciasPresentes = (versao: Links | null | undefined): PresencaDeReferencias => ({
  letra: !!versao?.letra,
  cifra: !!versao?.cifra,
  audio: !!versao?.audio,
  video: !!versao?.video,
});

/** Where else to look for a song. Notes such as "(Ao Vivo)" only spoil the search. */
export function atalhosDeBusca({
  titulo,
  artista,
}: {
  titulo: string;
  artista: string;
}): AtalhoDeBusca[] {
  const semNotas = titulo.replace(/\s*[([][^)\]]*[)\]]\s*/g, ' ').trim();
  const busca = encodeURIComponent(`${semNotas} ${artista}`.trim());
  return [
    { servico: 'spotify', rotulo: 'Spotify', url: `https://open.spotify.com/search/${busca}` },
    { servico: 'letras', rotulo: 'Letras', url: `https://www.letras.mus.br/?q=${busca}` },
    {
      servico: 'cifraclub',
      rotulo: 'Cifra Club',
      url: `https://www.cifraclub.com.br/?q=${busca}`,
    },
    {
      servico: 'youtube',
      rotulo: 'YouTube',
      url: `https://www.youtube.com/results?search_query=${busca}`,
    },
    { servico: 'deezer', rotulo: 'Deezer', url: `https://www.deezer.com/search/${busca}` },
    {
      servico: 'apple',
      rotulo: 'Apple Music',
      url: `https://music.apple.com/br/search?term=${busca}`,
    },
  ];
}
