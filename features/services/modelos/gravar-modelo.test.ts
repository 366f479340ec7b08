/*
 * Tests the writes of `modelosDe` against a test church, above all those that arrive while their
 * reply is lost. `abrir` signs a member in and takes the first template; `perderResposta` has to
 * come right before the write that is to be lost, and `voltarALer` before anything is read again.
 * A write does nothing until its `gravar` or `procurar` is called, and its undo, `volta`, is
 * another such write. The last test is about the names of copies alone.
 */
import { ApiError } from '@/core/api/errors';
import { novaEdicao } from '@/core/data/mudanca';
import { fetchModelosDeRoteiro } from '@/core/data/services';
import { modelosDe, nomeDaCopia } from '@/features/services/modelos/gravar-modelo';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const [domingo] = await fetchModelosDeRoteiro(api, 'min-louvor');
  if (!domingo) throw new Error('A template was expected.');
  let voltarALer = () => {};
  return {
    ...modelosDe({ api, cache, scope }, 'min-louvor'),
    domingo,
    /** The next one arrives, and neither its reply nor the reading after it comes through. */
    perderResposta(metodo: 'put' | 'delete') {
      // Taken before the spy replaces it, so that the write below really reaches the church.
      const enviar = api[metodo];
      jest.spyOn(api, metodo).mockImplementationOnce(async (...pedido) => {
        // The method was taken off its object, so `api` has to be given back to it as `this`.
        await Reflect.apply(enviar, api, pedido);
        voltarALer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
        throw new ApiError(0, '');
      });
    },
    // Calls whatever the variable holds by then. Handing out the variable itself would hand out
    // the empty function it starts with.
    voltarALer: () => voltarALer(),
  };
}

test('a template saved again after a lost reply goes back to what it was before the first try', async () => {
  const { mudar, domingo, perderResposta, voltarALer } = await abrir();
  const naIgreja = () => igreja.church.modelosDeRoteiro.get(domingo.id);
  const novo = { ...domingo, nome: 'Manhã', itens: domingo.itens.slice(1) };
  // Shared by both saves: the second has to know of the first for its undo to lead back to
  // `domingo`.
  const edicao = novaEdicao(domingo);
  perderResposta('put');
  await expect(mudar(edicao, novo).gravar()).rejects.toThrow();
  expect(naIgreja()).toMatchObject({ nome: 'Manhã' });
  voltarALer();

  // Another leader adds a moment, which stays.
  const [item] = naIgreja()?.itens ?? [];
  if (!item) throw new Error('A moment was expected.');
  igreja.church.modelosDeRoteiro.change(domingo.id, {
    itens: [...(naIgreja()?.itens ?? []), { ...item, id: 'dela', titulo: 'Batismo' }],
  });
  const { volta } = await mudar(edicao, novo).gravar();
  await volta?.gravar();
  expect(naIgreja()?.nome).toBe(domingo.nome);
  // The first moment, which the draft had dropped, is back in its place, and the one added
  // meanwhile comes after the old ones.
  expect(naIgreja()?.itens.map(({ id }) => id)).toEqual([
    ...domingo.itens.map(({ id }) => id),
    'dela',
  ]);
});

test('a template deleted again after a lost reply can still be brought back', async () => {
  const { apagar, domingo, perderResposta, voltarALer } = await abrir();
  const nomes = () => igreja.church.modelosDeRoteiro.rows().map(({ nome }) => nome);
  // Nothing has been deleted yet, so there is no deletion to find.
  expect(await apagar(domingo).procurar()).toBeUndefined();
  perderResposta('delete');
  await expect(apagar(domingo).gravar()).rejects.toThrow();
  voltarALer();
  // Each way starts with the template gone and has to give an undo that works.
  for (const achar of ['procurar', 'gravar'] as const) {
    const feita = await apagar(domingo)[achar]();
    expect(nomes()).not.toContain('Domingo');
    await feita?.volta?.gravar();
    expect(nomes()).toContain('Domingo');
    // Looked up by name, because it came back as a new template. Deleting it prepares the next
    // round.
    igreja.church.modelosDeRoteiro.delete(
      igreja.church.modelosDeRoteiro.rows().find(({ nome }) => nome === 'Domingo')?.id ?? '',
    );
  }
});

// The mark takes 8 of the 60 places, leaving 52. Fifty letters and an emoji of two units just fit;
// after 51 only half of it would, so it goes. In the last row the cut leaves a joiner and half an
// emoji, and both go.
test.each([
  ['Culto', 'Culto'],
  [`${'x'.repeat(50)}🎵 de domingo`, `${'x'.repeat(50)}🎵`],
  [`${'x'.repeat(51)}🎵`, 'x'.repeat(51)],
  [`${'x'.repeat(48)}👩\u200d👦`, `${'x'.repeat(48)}👩`],
])('the copy of "%s" keeps "%s" of its name', (nome, ficou) => {
  expect(nomeDaCopia(nome)).toBe(`${ficou} (cópia)`);
});
