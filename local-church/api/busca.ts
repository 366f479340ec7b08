/*
 * Searches the church's catalogue of tracks on behalf of one ministry, either by a term or for a
 * single track. Both routes first ask ministerioCom for the 'area_do_membro' right, and the id it
 * returns decides whose repertoire is compared. Both shape a track through the same helper, so
 * list and detail agree on musica_id.
 */
import { Hono } from 'hono';
import { type Env, ministerioCom, recusar } from '@/local-church/api/request';
import { responde } from '@/local-church/busca';
import type { Church } from '@/local-church/church';
import type { Faixa } from '@/local-church/registros/repertorio';

/** The online search, from which a new song is filled in. */
export function rotasDaBusca(church: Church) {
  /** A repertoire knows a track by the link of its recording. */
  const musicaCom = (ministerioId: string, link: string) =>
    church.musicas
      .rows()
      .find(
        (musica) =>
          musica.ministerio_id === ministerioId &&
          !musica.na_lixeira &&
          musica.versoes.some(({ audio }) => audio === link),
      );

  // Keeps bpm, letra and cifra out of the list. A null musica_id means that the ministry has no
  // song with this link outside its trash.
  const achado = (ministerioId: string, { bpm: _, letra: __, cifra: ___, ...faixa }: Faixa) => ({
    ...faixa,
    musica_id: musicaCom(ministerioId, faixa.link)?.id ?? null,
  });

  return new Hono<Env>()
    .get('/', (c) => {
      const { id } = ministerioCom(church, c, 'area_do_membro');
      const termo = (c.req.query('q') ?? '').trim();
      // The length is taken after trimming, so " a " counts as 1 and is refused.
      if (termo.length < 2 || termo.length > 100) recusar(400, 'Busque por 2 a 100 letras.');
      return c.json(
        church.catalogo
          .filter(({ titulo, artista, album = '' }) =>
            responde(`${titulo} ${artista} ${album}`, termo),
          )
          .map((faixa) => achado(id, faixa)),
      );
    })

    .get('/:faixa', (c) => {
      const { id } = ministerioCom(church, c, 'area_do_membro');
      const faixa = church.catalogo.find((f) => f.deezer_id === Number(c.req.param('faixa')));
      // A parameter that is no number becomes NaN, which equals no deezer_id, so it ends here too.
      if (!faixa) return c.body(null, 204);
      const { bpm = null, letra = null, cifra = null } = faixa;
      return c.json({ faixa: achado(id, faixa), bpm, letra, cifra });
    });
}
