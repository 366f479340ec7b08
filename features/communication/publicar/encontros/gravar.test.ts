/*
 * Deletes single meetings against a server whose list names e1 and e2 at each reading, to show
 * that the list decides what counts as deleted.
 */
import { createDataCache } from '@/core/data/data-cache';
import { scope } from '@/core/data/test-scope';
import { servidorDeTeste } from '@/core/data/test-server';
import { exclusaoDaPublicacao } from '@/features/communication/publicar/encontros/gravar';

test('one of a series that the church could not delete is not called deleted', async () => {
  const ensaio = { ministerio_id: 'louvor', titulo: 'Ensaio', serie_id: 'quartas' };
  const { api } = servidorDeTeste({
    'GET /api/eventos-ministerio?orderBy=data': () => [
      { ...ensaio, id: 'e1', data: '2027-03-10' },
      { ...ensaio, id: 'e2', data: '2027-03-17' },
    ],
  });
  const recursos = { api, scope, cache: createDataCache() };
  const apagar = (id: string) =>
    exclusaoDaPublicacao(recursos, 'louvor', { id, repete: false }).gravar();
  // e1 is still listed, so its deletion fails; e3 isn't there, which is as good as deleted.
  await expect(apagar('e1')).rejects.toThrow();
  // Another leader was quicker.
  await expect(apagar('e3')).resolves.toBe(true);
});
