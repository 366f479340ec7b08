/*
 * Checks the rating and requesting of suggestions against a test church that is started anew for
 * each test. `abrir` signs a member in and reads the suggestions into the cache. The tests then
 * call the writing functions and compare what the cache shows with what the church holds.
 * `disturb` makes matching requests fail until the function it returned is called.
 */
import { ApiError } from '@/core/api/errors';
import { readNow } from '@/core/data/data-cache';
import {
  avaliarSugestao,
  pedirSugestoes,
  type SugestoesDoPeriodo,
  sugestoesOptions,
} from '@/features/schedule-building/metricas/sugestoes';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const SOBRE = { ministerioId: 'min-louvor', meses: 3, tipo: 'equipe' } as const;

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T13:00:00Z') });
});
afterEach(() => igreja.stop());

async function abrir() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const resources = { api, cache, scope };
  const opcoes = sugestoesOptions(resources, SOBRE);
  const { sugestao } = await readNow(cache, opcoes);
  // Reads the cache anew at each call, while `sugestao` stays as it was on opening.
  const aparece = () => cache.getQueryData<SugestoesDoPeriodo>(opcoes.queryKey)?.sugestao;
  return { resources, sugestao, aparece };
}

test('ratings that never arrived leave an item as the church has it', async () => {
  const { resources, sugestao, aparece } = await abrir();
  const indice = 1;
  const util = () => aparece()?.itens[indice]?.util;
  const avaliar = (nova: boolean | null) =>
    avaliarSugestao(resources, SOBRE, { sugestaoId: sugestao?.id ?? '', indice, util: nova });
  expect(util()).toBeNull();

  const voltar = igreja.disturb('PUT /api/ministerios/**', { kind: 'refused', status: 403 });
  await Promise.all([avaliar(true), avaliar(null)]);
  expect(util()).toBeNull();

  voltar();
  await avaliar(false);
  expect(util()).toBe(false);

  // Of three taps the first one fails, and says the same as the last.
  jest.spyOn(resources.api, 'put').mockRejectedValueOnce(new ApiError(403, ''));
  // The last tap wins by its number, not its value: the first has number 1 when the count is at 3,
  // so its failure leaves the item alone.
  await Promise.all([avaliar(true), avaliar(null), avaliar(true)]);
  expect(util()).toBe(true);
});

test('suggestions whose reply was lost are taken up by the next press, and count once', async () => {
  const { resources, sugestao, aparece } = await abrir();
  const { sugestoes } = igreja.church;
  const antes = sugestoes.rows().length;
  const { post } = resources.api;
  let voltar = () => {};
  jest.spyOn(resources.api, 'post').mockImplementationOnce(async (...pedido) => {
    await post(...pedido);
    // The church has stored the suggestion by now. Refusing the reads as well keeps the first
    // press from finding it, so it must fail.
    voltar = igreja.disturb('GET /api/ministerios/**', { kind: 'refused', status: 503 });
    throw new ApiError(0, 'Falha de conexão.');
  });
  await expect(pedirSugestoes(resources, SOBRE, sugestao)).rejects.toThrow('Falha de conexão.');
  voltar();
  await pedirSugestoes(resources, SOBRE, sugestao);
  // A single new row shows that the second press found the suggestion by reading and sent no
  // second POST.
  expect(sugestoes.rows()).toHaveLength(antes + 1);
  expect(aparece()?.id).toBe(sugestoes.rows().at(-1)?.id);
});
