/*
 * Tests the actions of `acoesDosModelos` against a test church, with the reply to a save or a
 * deletion lost on the way. Here an action such as `mudar` or `apagar` runs as soon as it is
 * called and gives a notice, whose `desfazer` is the undo. The helpers from `abrir` go in a fixed
 * order: `perderResposta`, the write that fails, then `voltarALer`, without which the readings
 * would go on failing.
 */
import { ApiError } from '@/core/api/errors';
import { fetchModelosDeRoteiro } from '@/core/data/services';
import type { ResultadoDaAcao } from '@/design/feedback/acao';
import { acoesDosModelos, nomeDaCopia } from '@/features/services/modelos/modelos-de-roteiro';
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
    ...acoesDosModelos({ api, cache, scope }, 'min-louvor'),
    domingo,
    /** The next one arrives, and neither its reply nor the reading after it comes through. */
    perderResposta(metodo: 'put' | 'delete') {
      // The real method, kept before the spy takes its place.
      const enviar = api[metodo];
      jest.spyOn(api, metodo).mockImplementationOnce(async (...pedido) => {
        await Reflect.apply(enviar, api, pedido);
        // Readings are disturbed only once the write has arrived, and the way to end that is known
        // only from here on.
        voltarALer = igreja.disturb('GET /api/ministerios/*', { kind: 'refused', status: 503 });
        throw new ApiError(0, '');
      });
    },
    voltarALer: () => voltarALer(),
  };
}

/**
 * A result may be a plain text, which has no undo; this then gives false and changes nothing.
 */
const desfazer = (feita: ResultadoDaAcao) => typeof feita === 'object' && feita.desfazer?.();

test('a template saved again after a lost reply goes back to what it was before the first try', async () => {
  const { mudar, domingo, perderResposta, voltarALer } = await abrir();
  const naIgreja = () => igreja.church.modelosDeRoteiro.get(domingo.id);
  const novo = { nome: 'Manhã', itens: domingo.itens.slice(1) };
  // Filled by the first save and read by the second, whose undo must skip the state in between.
  const enviadas: Parameters<typeof mudar>[2] = [];
  perderResposta('put');
  await expect(mudar(domingo, novo, enviadas)).rejects.toThrow();
  expect(naIgreja()).toMatchObject({ nome: 'Manhã' });
  voltarALer();

  await desfazer(await mudar(domingo, novo, enviadas));
  expect(naIgreja()?.nome).toBe(domingo.nome);
  // The ids are compared in order, so the dropped moment has to be back at the front under its old
  // id.
  expect(naIgreja()?.itens.map(({ id }) => id)).toEqual(domingo.itens.map(({ id }) => id));
});

test('a template deleted again after a lost reply can still be brought back', async () => {
  const { apagar, procurarApagado, domingo, perderResposta, voltarALer } = await abrir();
  const nomes = () => igreja.church.modelosDeRoteiro.rows().map(({ nome }) => nome);
  // False means that the template is still there.
  expect(await procurarApagado(domingo)).toBe(false);
  perderResposta('delete');
  await expect(apagar(domingo)).rejects.toThrow();
  voltarALer();
  // First the search that follows a failed deletion, then a deletion of what is already gone; both
  // have to offer the undo.
  for (const achar of [procurarApagado, apagar]) {
    const feita = await achar(domingo);
    expect(nomes()).not.toContain('Domingo');
    // `procurarApagado` may give false, which `desfazer` doesn't take; the empty text undoes
    // nothing, and the next line would then fail.
    await desfazer(feita || '');
    expect(nomes()).toContain('Domingo');
    // Takes out the template just brought back, found by name, so that the second round starts
    // without it too.
    igreja.church.modelosDeRoteiro.delete(
      igreja.church.modelosDeRoteiro.rows().find(({ nome }) => nome === 'Domingo')?.id ?? '',
    );
  }
});

// Of 60 characters the mark needs 8. The name is cut at 52, and half an emoji or a loose joiner at
// the cut is dropped, so the third name keeps 51 and the fourth 50.
test.each([
  ['Culto', 'Culto'],
  [`${'x'.repeat(50)}🎵 de domingo`, `${'x'.repeat(50)}🎵`],
  [`${'x'.repeat(51)}🎵`, 'x'.repeat(51)],
  [`${'x'.repeat(48)}👩\u200d👦`, `${'x'.repeat(48)}👩`],
])('the copy of "%s" keeps "%s" of its name', (nome, ficou) => {
  expect(nomeDaCopia(nome)).toBe(`${ficou} (cópia)`);
});
