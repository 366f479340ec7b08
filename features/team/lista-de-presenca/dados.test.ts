/*
 * Checks, against a test church, that marks which can't be written leave the cached month list as
 * it was, and that a failed undo can be tried again. The steps build on each other: the marks
 * fail, then go through, then their undo fails once, reports itself as not done, and succeeds at
 * the second call.
 */
import {
  listaDePresencaOptions,
  marcacao,
  voltaDasMarcas,
} from '@/features/team/lista-de-presenca/dados';
import { cultoDeHojeId } from '@/local-church/seed/agenda';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
afterEach(() => igreja.stop());

test('marks that fail don’t stay on the screen; an undo begun before isn’t another leader’s doing', async () => {
  const now = () => new Date('2027-03-10T10:00:00-03:00');
  igreja = await startTestChurch({ now });
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const culto = {
    ministerioId: 'min-louvor',
    mes: '2027-03',
    eventoId: cultoDeHojeId('2027-03-10'),
  };
  const mes = listaDePresencaOptions(api, scope, culto.ministerioId, culto.mes);
  const antes = await cache.fetchQuery(mes);
  const escritas = ['ana', 'tiago'].map((quem) => ({
    pessoaId: `pessoa-${quem}`,
    status: 'falta' as const,
    volta: null,
  }));
  const marcas = marcacao({ api, cache, scope }, culto, escritas);
  const fora = { kind: 'refused', status: 503 } as const;

  // Refuses the writes with a 503 until the function it returns is called.
  const voltarAGravar = igreja.disturb('PUT /api/ministerios/*', fora);
  await expect(marcas.gravar()).rejects.toThrow();
  expect(cache.getQueryData(mes.queryKey)).toEqual(antes);
  voltarAGravar();
  await marcas.gravar();

  const volta = voltaDasMarcas({ api, cache, scope }, culto, escritas);
  // Refuses one write only, so the first undo fails and the second gets through.
  igreja.disturb('PUT /api/ministerios/*', fora, { times: 1 });
  await expect(volta.desfazer()).rejects.toThrow();
  expect(await volta.desfeito()).toBe(false);
  expect(await volta.desfazer()).toBeUndefined();
  expect(await volta.desfeito()).toBe(true);
});
