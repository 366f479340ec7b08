/*
 * Checks the repertoire API through requests made as different people: what a folder keeps while
 * one of its songs is in the trash, and how tracks of the online search are tied to a ministry's
 * songs.
 */
import { abrirIgreja } from '@/local-church/test-api';

const REPERTORIO = '/api/ministerios/min-louvor/repertorio';

test('a song in the trash keeps its place in a folder that phones save without it', async () => {
  const davi = abrirIgreja().como('davi');
  const pastas = async () => (await davi(`GET ${REPERTORIO}`)).dados.pastas;
  const ceia = async () => (await pastas()).find(({ nome }: { nome: string }) => nome === 'Ceia');
  const musicasDaCeia = async () =>
    (await ceia()).itens.map(({ musica_id }: { musica_id: string }) => musica_id);

  await davi(`DELETE ${REPERTORIO}/musicas/musica-6`);
  expect(await musicasDaCeia()).toEqual(['musica-3', 'musica-39']);
  const { id, ...pasta } = await ceia();
  // Sends back just the two songs that the folder showed, in reverse. musica-6 must outlast this
  // save, or restoring it could not bring it back to the folder.
  await davi(`PUT ${REPERTORIO}/pastas/${id}`, { ...pasta, itens: pasta.itens.reverse() });
  await davi(`POST ${REPERTORIO}/musicas/musica-6/restaurar`);
  expect(await musicasDaCeia()).toEqual(['musica-39', 'musica-3', 'musica-6']);
});

test('the online search knows which tracks the ministry has', async () => {
  const { como } = abrirIgreja();
  const [davi, kezia] = [como('davi'), como('kezia')];
  const buscar = async (quem: typeof davi, ministerio: string, q: string) =>
    quem(`GET /api/ministerios/${ministerio}/repertorio/busca?q=${encodeURIComponent(q)}`);
  expect((await buscar(davi, 'min-louvor', 'm')).status).toBe(400);
  // Case, accents and outer spaces do not count, and the words need not be neighbours: "de" stands
  // between them in the title.
  expect((await buscar(davi, 'min-louvor', ' MANHA graca ')).dados).toMatchObject([
    { titulo: 'Manhã de Graça', musica_id: null },
    { titulo: 'Manhã de Graça (Ao Vivo)' },
  ]);
  const luz = async (quem: typeof davi, ministerio: string) =>
    (await buscar(quem, ministerio, 'luz varanda')).dados[0].musica_id;
  // One track, two ministries: the match is with the songs of the ministry that was asked about.
  expect(await luz(davi, 'min-louvor')).toBe('musica-0');
  expect(await luz(kezia, 'min-kids')).toBeNull();

  const { dados } = await davi(`GET ${REPERTORIO}/busca/102`);
  expect(dados).toMatchObject({
    faixa: { deezer_id: 102 },
    bpm: 118,
    letra: { url: expect.any(String) },
    cifra: { opcoes: [{}, {}] },
  });
  expect(await davi(`GET ${REPERTORIO}/busca/999`)).toEqual({ status: 204, dados: undefined });
});
