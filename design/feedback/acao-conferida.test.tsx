/*
 * Checks that a failure notice is corrected once a lookup shows that the write or the undo did
 * arrive. A helper renders the hook, makes a press that fails, and leaves the lookup pending under
 * fake timers. The tests then move the clock past the waits between lookups and compare the notice
 * with what the promise gave.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiError } from '@/core/api/errors';
import { useAcaoConferida } from '@/design/feedback/acao-conferida';

const semLinha = () => Promise.reject(new ApiError(0, 'Falha de conexão.'));
/**
 * The async form lets promises settle between timers, and `act` lets React apply the state that
 * they change.
 */
const passar = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A press whose reply is lost; `conferir` is what the church says each time that it is asked. */
async function apertar(conferir: jest.Mock, erro: Error = new ApiError(0, 'Falha de conexão.')) {
  const reler = jest.fn(async () => {});
  const tela = renderHook(() => useAcaoConferida(reler, 'Não salvou.'));
  let feito: boolean | undefined;
  await act(async () => {
    tela.result.current
      .executar(() => Promise.reject(erro), conferir)
      .then((fim) => {
        feito = fim;
      });
  });
  // The controls are already free here, although the promise of a lost reply is still open.
  expect(tela.result.current).toMatchObject({ ocupado: false, aviso: { tipo: 'erro' } });
  // `feito` is a function because the variable is filled in after this return.
  return { ...tela, reler, feito: () => feito };
}

test('a failure goes once the church can be asked, and says that it was done after all', async () => {
  const conferir = jest.fn().mockImplementationOnce(semLinha).mockResolvedValue('Salvo.');
  const { result, reler, feito } = await apertar(conferir);
  await passar(3000);
  expect([feito(), result.current.aviso?.tipo]).toEqual([undefined, 'erro']);
  // The second wait is twice the first, so this lookup comes 9000 ms after the failure.
  await passar(6000);
  expect([feito(), result.current.aviso]).toEqual([true, { tipo: 'ok', texto: 'Salvo.' }]);
  // Once after the failed write, once more after the lookup that found it.
  expect(reler).toHaveBeenCalledTimes(2);
  await passar(60_000);
  expect(conferir).toHaveBeenCalledTimes(2);
});

test('a failure stays that is true, that was a refusal, or that is no longer the last word', async () => {
  const naoChegou = jest.fn(async () => false);
  const perdida = await apertar(naoChegou);
  await passar(60_000);
  expect([perdida.feito(), naoChegou.mock.calls.length]).toEqual([false, 1]);
  expect(perdida.result.current.aviso?.tipo).toBe('erro');

  const salvo = jest.fn(async () => 'Salvo.');
  const recusada = await apertar(salvo, new ApiError(422, 'Escolha outro dia.'));
  await passar(60_000);
  expect(recusada.feito()).toBe(false);

  const { result, feito } = await apertar(salvo);
  act(() => result.current.setAviso({ tipo: 'erro', texto: 'Esse dia já passou.' }));
  await passar(60_000);
  expect([feito(), result.current.aviso?.texto]).toEqual([false, 'Esse dia já passou.']);

  const { unmount } = await apertar(salvo);
  unmount();
  await passar(60_000);
  // One mock serves the refusal, the replaced notice and the unmounted screen, so this covers all
  // three.
  expect(salvo).not.toHaveBeenCalled();
});

test('an undo whose reply was lost is offered until the church says that it has arrived', async () => {
  const { result } = renderHook(() => useAcaoConferida(null, 'Não salvou.'));
  const desfeito = jest.fn().mockResolvedValueOnce(false).mockResolvedValue(true);
  await act(async () => {
    await result.current.executar(async () => ({ texto: 'Salvo.', desfazer: semLinha, desfeito }));
  });
  for (const [tipo, texto] of [
    ['erro', 'Falha de conexão.'],
    ['ok', 'Pronto, voltou como estava.'],
  ]) {
    // Not awaited: the promise stays open until the lookup 3000 ms later.
    act(() => void result.current.desfazer());
    await passar(3000);
    expect(result.current.aviso).toMatchObject({ tipo, texto });
  }
  expect(result.current.aviso?.desfazer).toBeUndefined();
});
