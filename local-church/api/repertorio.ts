/*
 * Keeps a ministry's songs, folders and classifications, reports what was played and imports a
 * spreadsheet. Members with area_do_membro may read, the trash included; every change needs
 * pode_escrever. Deleting a song only marks it, and the folders go on holding it: pastaNaRede
 * hides it on the way out, and comOsDaLixeira puts it back when a folder is saved.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, lerCorpo, ministerioCom, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { escalasPublicadas } from '@/local-church/escalas';
import { importarPlanilha, Planilha } from '@/local-church/importacao';
import type { Musica, Pasta } from '@/local-church/registros/repertorio';

const textoOuNulo = z.string().trim().nullable();

const Versao = z.object({
  /** Missing on a new version. */
  id: z.string().optional(),
  nome: texto('Dê um nome a cada versão.', 80),
  tom: textoOuNulo,
  bpm: z.number().positive('O BPM precisa ser maior que zero.').nullable(),
  duracao_segundos: z.number().nonnegative().nullable(),
  observacao: textoOuNulo,
  classificacoes: z.array(z.string()),
  video: textoOuNulo,
  letra: textoOuNulo,
  cifra: textoOuNulo,
  audio: textoOuNulo,
  referencias: z.array(z.object({ titulo: z.string(), url: z.string() })),
});

const CorpoDaMusica = z.object({
  titulo: texto('Informe o título da música.', 200),
  artista: z.string().trim(),
  album: textoOuNulo,
  observacao: textoOuNulo,
  capa: textoOuNulo,
  versoes: z.array(Versao),
});

const CorpoDaPasta = z.object({
  nome: texto('Dê um nome à pasta.', 80),
  descricao: textoOuNulo,
  itens: z.array(z.object({ musica_id: z.string(), versao_id: z.string().nullable() })),
});

export function rotasDoRepertorio(church: Church) {
  const daqui = <Row extends { ministerio_id: string }>(rows: Row[], ministerioId: string) =>
    rows.filter((row) => row.ministerio_id === ministerioId);

  // Takes off the ministry and the trash mark, which the client already knows from the route it
  // asked.
  const musicaNaRede = ({ ministerio_id: _, na_lixeira: __, ...musica }: Musica) => musica;

  /** A folder remembers the songs that lie in the trash, so that a restored one is back in it. */
  const pastaNaRede = ({ id, nome, descricao, itens }: Pasta) => ({
    id,
    nome,
    descricao,
    itens: itens.filter(({ musica_id }) => church.musicas.get(musica_id)?.na_lixeira === false),
  });

  // A song that no longer exists at all counts as not in the trash, so comOsDaLixeira lets it drop
  // out of the folder.
  const naLixeira = ({ musica_id }: Pasta['itens'][number]) =>
    church.musicas.get(musica_id)?.na_lixeira === true;

  /**
   * A phone sends a whole folder, of which it doesn't see the songs in the trash: each of them
   * stays behind the song that it followed.
   */
  function comOsDaLixeira(antes: Pasta['itens'], enviados: Pasta['itens']): Pasta['itens'] {
    const itens = [...enviados];
    // Runs in the old order, so that a trashed song is already in place when the next one looks
    // for it. From A, B, C, D with B and C in the trash, and D, A sent, B goes behind A and C
    // behind B: D, A, B, C.
    for (const [lugar, item] of antes.entries()) {
      const enviado = itens.some(
        ({ musica_id, versao_id }) => musica_id === item.musica_id && versao_id === item.versao_id,
      );
      // A song that was visible but isn't sent was taken out of the folder on purpose, so it isn't
      // put back.
      if (enviado || !naLixeira(item)) continue;
      const anterior = antes[lugar - 1]?.musica_id ?? '';
      // When the song before it is gone, or there was none, lastIndexOf gives -1 and the place
      // becomes 0, the front. If that song is there in several versions, the last of them counts.
      const depoisDela = itens.map(({ musica_id }) => musica_id).lastIndexOf(anterior) + 1;
      itens.splice(depoisDela, 0, item);
    }
    return itens;
  }

  // Writes the song as a whole for both creating and replacing, so versions that aren't sent
  // disappear. A sent version keeps its id, because folders refer to it; one without an id gets a
  // new one.
  const salvarMusica = (
    id: string,
    ministerioId: string,
    { versoes, ...musica }: z.infer<typeof CorpoDaMusica>,
  ) =>
    musicaNaRede(
      church.musicas.put({
        ...musica,
        id,
        ministerio_id: ministerioId,
        atualizada_em: church.now().toISOString(),
        na_lixeira: false,
        versoes: versoes.map((versao) => ({ ...versao, id: versao.id ?? randomUUID() })),
      }),
    );

  // The last argument says on which side of the trash the song must lie. Deleting a song twice, or
  // restoring one that isn't in the trash, therefore ends in a 404, as does a song of another
  // ministry.
  function musicaDe(ministerioId: string, id: string, na_lixeira: boolean): Musica {
    const musica = church.musicas.get(id);
    return musica?.ministerio_id === ministerioId && musica.na_lixeira === na_lixeira
      ? musica
      : recusar(404, 'Esta música não está mais no repertório.');
  }

  function pastaDe(ministerioId: string, id: string): Pasta {
    const pasta = church.pastas.get(id);
    return pasta?.ministerio_id === ministerioId
      ? pasta
      : recusar(404, 'Esta pasta não existe mais.');
  }

  return new Hono<Env>()
    .get('/', (c) => {
      const { id } = ministerioCom(church, c, 'area_do_membro');
      return c.json({
        musicas: daqui(church.musicas.rows(), id)
          .filter((musica) => !musica.na_lixeira)
          .map(musicaNaRede),
        classificacoes: church.classificacoes.get(id)?.nomes ?? [],
        pastas: daqui(church.pastas.rows(), id).map(pastaNaRede),
      });
    })

    .get('/lixeira', (c) => {
      const { id } = ministerioCom(church, c, 'area_do_membro');
      return c.json(
        daqui(church.musicas.rows(), id)
          .filter((musica) => musica.na_lixeira)
          .map(musicaNaRede),
      );
    })

    .get('/relatorio', (c) => {
      const { id } = ministerioCom(church, c, 'area_do_membro');
      const periodo = z.object({ de: dia, ate: dia }).safeParse(c.req.query());
      if (!periodo.success) return recusar(400, 'Informe o período do relatório.');
      const { de, ate } = periodo.data;
      // The first day is passed on to escalasPublicadas; the last day is applied here and is
      // included.
      const escalas = escalasPublicadas(church, id, de).filter((e) => e.horario.data <= ate);
      const tocadas = new Map<
        string,
        { musica_id: string; versao_id: string; vezes: number; ultima_data: string }
      >();
      for (const { escala, horario } of escalas) {
        for (const { musica_id, versao_id } of escala.musicas) {
          // Counts entries, not schedules: a song listed twice in one schedule adds 2. The version
          // and the date are those of the entry seen last, so ultima_data relies on the schedules
          // coming in order of date.
          const vezes = (tocadas.get(musica_id)?.vezes ?? 0) + 1;
          tocadas.set(musica_id, { musica_id, versao_id, vezes, ultima_data: horario.data });
        }
      }
      // escalas also counts schedules without any song. In the ranking, songs with equal counts
      // stay in the order in which they first appeared.
      return c.json({
        escalas: escalas.length,
        musicas_distintas: tocadas.size,
        ranking: [...tocadas.values()].sort((a, b) => b.vezes - a.vezes),
      });
    })

    .post('/musicas', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      return c.json(salvarMusica(randomUUID(), id, await lerCorpo(c, CorpoDaMusica)));
    })

    .put('/musicas/:musica', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const musica = musicaDe(id, c.req.param('musica'), false);
      return c.json(salvarMusica(musica.id, id, await lerCorpo(c, CorpoDaMusica)));
    })

    .delete('/musicas/:musica', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      church.musicas.change(musicaDe(id, c.req.param('musica'), false).id, { na_lixeira: true });
      return c.body(null, 204);
    })

    .post('/musicas/:musica/restaurar', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const musica = musicaDe(id, c.req.param('musica'), true);
      // No folder needs a change here: those that held the song show it again as soon as the mark
      // is off.
      return c.json(musicaNaRede(church.musicas.put({ ...musica, na_lixeira: false })));
    })

    .post('/pastas', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const pasta = await lerCorpo(c, CorpoDaPasta);
      return c.json(
        pastaNaRede(church.pastas.put({ ...pasta, id: randomUUID(), ministerio_id: id })),
      );
    })

    .put('/pastas/:pasta', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const nova = await lerCorpo(c, CorpoDaPasta);
      // Read only after the body has arrived, so that the trashed songs are merged from the folder
      // as it is stored now, with no wait between reading and writing.
      const pasta = pastaDe(id, c.req.param('pasta'));
      const itens = comOsDaLixeira(pasta.itens, nova.itens);
      // The stored folder supplies the id and the ministry, the body the name and description, and
      // the merged items replace the ones that were sent.
      return c.json(pastaNaRede(church.pastas.put({ ...pasta, ...nova, itens })));
    })

    .delete('/pastas/:pasta', (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      church.pastas.delete(pastaDe(id, c.req.param('pasta')).id);
      return c.body(null, 204);
    })

    .put('/classificacoes', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      const nome = texto('Uma classificação está sem nome.', 60);
      const { nomes } = await lerCorpo(c, z.object({ nomes: z.array(nome) }));
      // The list is stored under the ministry's own id, one per ministry. Names are trimmed before
      // the Set drops repeats, so "Hino" and " Hino" become one, while "hino" stays apart.
      return c.json(church.classificacoes.put({ id, nomes: [...new Set(nomes)] }).nomes);
    })

    .post('/importar', async (c) => {
      const { id } = ministerioCom(church, c, 'pode_escrever');
      return c.json(importarPlanilha(church, id, await lerCorpo(c, Planilha)));
    });
}
