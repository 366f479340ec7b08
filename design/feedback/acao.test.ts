/*
 * Drives the runner directly, without React, so that the order of its steps can be read from a
 * plain list. The helper registers a re-read that notes itself, and the tests add writes and undos
 * that do the same. Nothing here reports a drawing to the runner, so a direct press during a
 * running write counts as a second tap. The last table checks which error texts are fit to be
 * shown.
 */
import { ApiError } from '@/core/api/errors';
import { criarExecutor, mensagemDoErro } from '@/design/feedback/acao';

const RESERVA = 'Não foi possível salvar agora.';

/** A runner whose writes and re-reads note when they run, and what the screen shows then. */
function tela() {
  const passos: string[] = [];
  const executor = criarExecutor();
  const passo = (nome: string) => {
    // Keeps the notice at that very moment: 'reler: -' means that the lists were read while no
    // notice stood.
    passos.push(`${nome}: ${executor.ler().aviso?.texto ?? '-'}`);
  };
  executor.usar(async () => passo('reler'), RESERVA);
  return { ...executor, passos, passo };
}

test('writes, reads again and only then says so; so does the undo', async () => {
  const { executar, desfazer, ler, passos, passo } = tela();
  const feito = await executar(async () => {
    passo('gravar');
    return { texto: 'Aviso apagado.', desfazer: async () => passo('restaurar') };
  });
  expect(feito).toBe(true);
  expect(ler()).toMatchObject({ ocupado: false, aviso: { tipo: 'ok', texto: 'Aviso apagado.' } });

  await desfazer();
  expect(ler()).toEqual({
    ocupado: false,
    aviso: { tipo: 'ok', texto: 'Pronto, voltou como estava.' },
  });
  // The undo leaves the old notice standing until its own re-read is over, whereas the write began
  // with none.
  expect(passos).toEqual([
    'gravar: -',
    'reler: -',
    'restaurar: Aviso apagado.',
    'reler: Aviso apagado.',
  ]);
});

test('a second tap before the next drawing starts nothing', async () => {
  const { executar, desfazer, setAviso } = tela();
  const gravar = jest.fn(async () => 'Salvo.');
  const voltar = jest.fn(async () => {});
  // Both calls are made in the same tick. The first marks the runner as busy before it awaits
  // anything, so the second finds it taken.
  await expect(Promise.all([executar(gravar), executar(gravar)])).resolves.toEqual([true, false]);
  expect(gravar).toHaveBeenCalledTimes(1);

  setAviso({ tipo: 'ok', texto: 'Salvo.', desfazer: voltar });
  await Promise.all([desfazer(), desfazer(), executar(gravar)]);
  expect(voltar).toHaveBeenCalledTimes(1);
  // Still the one call from above: the write pressed along with the undo was dropped too.
  expect(gravar).toHaveBeenCalledTimes(1);
});

test('a write that was done stays done, whatever becomes of the re-read', async () => {
  const { usar, executar, ler } = tela();
  // One re-read rejects, the other throws before it gives a promise. Both must be swallowed, or a
  // finished write would be reported as failed.
  for (const reler of [
    () => Promise.reject(new ApiError(0, 'Falha de conexão.')),
    () => {
      throw new Error('no resources');
    },
  ]) {
    usar(reler, RESERVA);
    await expect(executar(async () => 'Salvo.')).resolves.toBe(true);
    expect(ler()).toEqual({ ocupado: false, aviso: { tipo: 'ok', texto: 'Salvo.' } });
  }
});

test('a notice does not wait for slow lists, but what it is about stays locked until they are read', async () => {
  jest.useFakeTimers();
  const { usar, executar, desfazer, ler } = tela();
  // Filled in only when the re-read starts; calling it earlier would release nothing.
  let lidas = () => {};
  usar(() => new Promise<void>((pronto) => (lidas = pronto)), RESERVA);
  const voltar = jest.fn(async () => {});
  const feito = executar(async () => ({ texto: 'Conversa desligada.', desfazer: voltar }));
  // The notice waits 5000 ms at most for the lists. At 4000 it is still held back; at 6000 it
  // shows, with the lock still on.
  await jest.advanceTimersByTimeAsync(4000);
  expect(ler()).toEqual({ ocupado: true, aviso: null });
  await jest.advanceTimersByTimeAsync(2000);
  await expect(feito).resolves.toBe(true);
  expect(ler()).toMatchObject({ ocupado: true, aviso: { texto: 'Conversa desligada.' } });
  await desfazer();
  await expect(executar(async () => 'Conversa ligada.')).resolves.toBe(false);
  expect(voltar).not.toHaveBeenCalled();
  lidas();
  // No time passes; this only lets the settled promises run on.
  await jest.advanceTimersByTimeAsync(0);
  expect(ler()).toMatchObject({ ocupado: false, aviso: { texto: 'Conversa desligada.' } });
  jest.useRealTimers();
});

test('what arrives by itself while something runs takes its turn, one after the other', async () => {
  const { executar, quandoLivre, passos, passo } = tela();
  const gravar = (nome: string) => async () => {
    passo(nome);
    return `${nome} salva.`;
  };
  // Whoever waits looks again at each change of state. The first to wake takes the runner at once,
  // so 'logo' finds it busy and goes on waiting.
  const feitos = [
    executar(gravar('cor')),
    quandoLivre(gravar('capa')),
    quandoLivre(gravar('logo')),
  ];
  await expect(Promise.all(feitos)).resolves.toEqual([true, true, true]);
  expect(passos.map((p) => p.split(':')[0])).toEqual([
    'cor',
    'reler',
    'capa',
    'reler',
    'logo',
    'reler',
  ]);
});

test('a failed write reads again too, and the next one may start', async () => {
  const { executar, ler, passos } = tela();
  await expect(executar(() => Promise.reject(new Error('x')))).resolves.toBe(false);
  expect(ler()).toEqual({ ocupado: false, aviso: { tipo: 'erro', texto: RESERVA } });
  // The dash shows that the failure, too, is told only after the lists were read.
  expect(passos).toEqual(['reler: -']);
  await expect(executar(async () => 'Salvo.')).resolves.toBe(true);
});

test('an undo that did not bring all back says so in its own words', async () => {
  const { setAviso, desfazer, ler } = tela();
  const parcial = 'Voltou, menos duas vagas que já têm outra pessoa.';
  setAviso({ tipo: 'ok', texto: 'Mês montado.', desfazer: async () => parcial });
  await desfazer();
  expect(ler().aviso).toEqual({ tipo: 'ok', texto: parcial });
});

test('an undo that the line has cut is offered again; a refused one is not', async () => {
  const { setAviso, desfazer, ler } = tela();
  // Taken from the front, one for each undo: first the cut line, then the refusal.
  const falhas = [
    new ApiError(0, 'Falha de conexão.'),
    new ApiError(409, 'O nome já está em uso.'),
  ];
  const voltar = async () => {
    throw falhas.shift();
  };
  setAviso({ tipo: 'ok', texto: 'Pasta apagada.', desfazer: voltar });
  await desfazer();
  // The same function must still be on the notice, or the second undo below would have nothing to
  // run.
  expect(ler().aviso).toEqual({ tipo: 'erro', texto: 'Falha de conexão.', desfazer: voltar });
  await desfazer();
  expect(ler().aviso).toEqual({ tipo: 'erro', texto: 'O nome já está em uso.' });
});

// A bare 'HTTP 500', an empty message and an error that isn't an `ApiError` all fall back to the
// reserve text.
test.each([
  [new ApiError(409, 'Este nome já existe.'), 'Este nome já existe.'],
  [new ApiError(500, 'HTTP 500'), RESERVA],
  [new ApiError(500, ''), RESERVA],
  [new TypeError('x is not a function'), RESERVA],
])('%s tells the member: %s', (erro, texto) => {
  expect(mensagemDoErro(erro, RESERVA)).toBe(texto);
});
