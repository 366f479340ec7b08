/*
 * Checks how ids are read from YouTube and Deezer links, and what is built from them: a picture
 * for a song and a playlist address. The last table covers the search shortcuts, which need only a
 * title and an artist.
 */
import {
  atalhosDeBusca,
  idDoDeezer,
  idDoYoutube,
  imagemDaMusica,
  playlistDoYoutube,
} from '@/core/domain/song-links';

// An id is 11 characters long: a longer run is cut to its first 11, a shorter one gives nothing.
// The `v=` form is accepted on other hosts as well.
test.each([
  ['https://youtu.be/abcDEF_-123?si=x', 'abcDEF_-123'],
  ['https://www.youtube.com/watch?list=PL1&v=abcDEF_-123', 'abcDEF_-123'],
  ['https://youtube.com/shorts/abcDEF_-123', 'abcDEF_-123'],
  ['https://exemplo.com/?v=abcDEF_-123', 'abcDEF_-123'],
  ['https://youtu.be/abcDEF_-1234', 'abcDEF_-123'],
  ['https://youtu.be/abcDEF_-12', undefined],
  ['https://www.youtube.com/@igreja', undefined],
  [undefined, undefined],
])('idDoYoutube %s', (link, id) => {
  expect(idDoYoutube(link)).toBe(id);
});

// The two-letter country part is optional, and an album's number is not taken for a track.
test.each([
  ['https://www.deezer.com/br/track/3135556?utm=1', '3135556'],
  ['https://deezer.com/track/3135556', '3135556'],
  ['https://www.deezer.com/album/302127', undefined],
])('idDoDeezer %s', (link, id) => {
  expect(idDoDeezer(link)).toBe(id);
});

test('imagemDaMusica: the cover, then the given version, then the others', () => {
  // The Vimeo link yields no YouTube id, so the audio link of the same version supplies the
  // picture.
  const versoes = [{ video: 'https://vimeo.com/1', audio: 'https://youtu.be/aaaaaaaaaaa' }];
  const outra = { video: 'https://youtu.be/bbbbbbbbbbb' };
  const video = (id: string) => ({
    uri: `https://i.ytimg.com/vi/${id}/mqdefault.jpg`,
    tipo: 'video',
  });
  expect(imagemDaMusica({ capa: 'https://exemplo.com/c.jpg', versoes })).toEqual({
    uri: 'https://exemplo.com/c.jpg',
    tipo: 'capa',
  });
  expect(imagemDaMusica({ versoes })).toEqual(video('aaaaaaaaaaa'));
  expect(imagemDaMusica({ versoes }, outra)).toEqual(video('bbbbbbbbbbb'));
  expect(imagemDaMusica({ versoes: [] })).toBeUndefined();
});

test('playlistDoYoutube keeps the order and skips what is no video', () => {
  const [a, b] = ['https://youtu.be/aaaaaaaaaaa', 'https://youtu.be/bbbbbbbbbbb'];
  // A repeated video stays repeated, since the order of the links is the order of play.
  expect(playlistDoYoutube([b, undefined, 'x', a, b])).toBe(
    'https://www.youtube.com/watch_videos?video_ids=bbbbbbbbbbb,aaaaaaaaaaa,bbbbbbbbbbb',
  );
  // With no id left there is no address at all, rather than one with an empty list.
  expect(playlistDoYoutube([undefined, 'x'])).toBeUndefined();
});

// A closed note and the blanks around it shrink to one blank; an unclosed bracket stays in the
// search. An empty artist leaves no blank at the end.
test.each([
  ['Graça [Ao Vivo] Infinita (Acústico)', 'Coral & Cia', 'Graça Infinita Coral & Cia'],
  ['Graça (Ao Vivo)', '', 'Graça'],
  ['Graça (Ao Vivo', 'Coral', 'Graça (Ao Vivo Coral'],
])('atalhosDeBusca %s', (titulo, artista, busca) => {
  const atalhos = atalhosDeBusca({ titulo, artista });
  expect(atalhos.map(({ servico }) => servico)).toEqual([
    'spotify',
    'letras',
    'cifraclub',
    'youtube',
    'deezer',
    'apple',
  ]);
  // Each address ends with the search text, so one check serves all services. Encoding turns '&'
  // into '%26', which keeps 'Coral & Cia' from splitting the query.
  for (const { url } of atalhos) expect(url.endsWith(encodeURIComponent(busca))).toBe(true);
});
