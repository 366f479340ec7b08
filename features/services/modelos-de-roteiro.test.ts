/*
 * Saves a template whose reply gets lost, saves the same draft again and then undoes it. Both
 * calls to `mudar` get the same `enviadas`, and the undo must lead back to the template as it was
 * before the first of them.
 */
import { ApiError } from '@/core/api/errors';
import { fetchModelosDeRoteiro } from '@/core/data/services';
import { acoesDosModelos } from '@/features/services/modelos-de-roteiro';
import { startTestChurch } from '@/local-church/test-members';

test('a template saved again after a lost reply goes back to what it was before the first try', async () => {
  const igreja = await startTestChurch();
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const { mudar } = acoesDosModelos({ api, cache, scope }, 'min-louvor');
  const [domingo] = await fetchModelosDeRoteiro(api, 'min-louvor');
  if (!domingo) throw new Error('A template was expected.');
  const naIgreja = () => igreja.church.modelosDeRoteiro.get(domingo.id);

  // It arrives, and neither its reply nor the reading after it comes through.
  const put = api.put.bind(api);
  let voltarALer = () => {};
  // Replaces a single call, so the second save reaches the church by the real method. `put` was
  // bound before the spy was set, so calling it here doesn't come back to this function.
  jest.spyOn(api, 'put').mockImplementationOnce(async (...pedido) => {
    await put(...pedido);
    voltarALer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
    throw new ApiError(0, '');
  });
  const [, ...itens] = domingo.itens;
  const enviadas: Parameters<typeof mudar>[2] = [];
  await expect(mudar(domingo, { nome: 'Manhã', itens }, enviadas)).rejects.toThrow();
  expect(naIgreja()).toMatchObject({ nome: 'Manhã' });
  voltarALer();

  const feita = await mudar(domingo, { nome: 'Manhã', itens }, enviadas);
  // A result may come without an undo, and then the name below would still be "Manhã".
  if (typeof feita === 'object') await feita.desfazer?.();
  expect(naIgreja()?.nome).toBe(domingo.nome);
  expect(naIgreja()?.itens.map(({ id }) => id)).toEqual(domingo.itens.map(({ id }) => id));
  await igreja.stop();
});
