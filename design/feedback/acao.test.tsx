/*
 * Covers the whole life of a write: its turn, its question, its re-read, its notice, and the
 * search that follows a lost reply. Tests about order use the bare runner, where no drawing is
 * reported; those about taps, waiting and unmounting render the hook, since its effects tell the
 * runner what is drawn and whether the screen is still there. Fake timers stand in for slow
 * writes, slow lists and the waits between lookups, so the milliseconds in a test must be read
 * together with the limits in the runner.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ApiError, connectionFailed } from '@/core/api/errors';
import { Pergunta } from '@/core/data/escrita';
import { VOLTOU, type Volta } from '@/core/data/mudanca';
import { criarExecutor, escrever, mensagemDoErro, useAcao } from '@/design/feedback/acao';

const RESERVA = 'Não foi possível salvar agora.';
const semLinha = () => Promise.reject(connectionFailed('cut'));
const passar = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** A runner whose writes and re-reads note when they run, and what the screen shows then. */
function tela() {
  const passos: string[] = [];
  const executor = criarExecutor();
  const passo = (nome: string) => {
    passos.push(`${nome}: ${executor.ler().aviso?.texto ?? '-'}`);
  };
  executor.usar(async () => passo('reler'), RESERVA);
  return { ...executor, passos, passo };
}

/**
 * Builds a way back from a bare write. Unless told otherwise its lookup fails, as it would with no
 * line, so a test about a lost undo must pass its own.
 */
const volta = (gravar: () => Promise<unknown>, procurar: Volta['procurar'] = semLinha): Volta => ({
  gravar: async () => {
    await gravar();
    return VOLTOU;
  },
  procurar,
});

test('writes, reads again and only then says so; so does the undo', async () => {
  const { executar, desfazer, ler, passos, passo } = tela();
  const feito = await executar(async () => {
    passo('gravar');
    return { texto: 'Aviso apagado.', volta: volta(async () => passo('restaurar')) };
  });
  expect(feito).toBe(true);
  expect(ler()).toMatchObject({ ocupado: false, aviso: { tipo: 'ok', texto: 'Aviso apagado.' } });

  await desfazer();
  expect(ler()).toEqual({ ocupado: false, aviso: { tipo: 'ok', texto: VOLTOU } });
  // The re-read of the write sees no notice yet. During the undo the old one stays, so that the
  // member still sees what is being taken back.
  expect(passos).toEqual([
    'gravar: -',
    'reler: -',
    'restaurar: Aviso apagado.',
    'reler: Aviso apagado.',
  ]);
});

// The runner tells a double tap from a new press by whether the busy state has been drawn since
// the write began.
test('only a second tap on the same drawing is dropped; what is pressed later waits for its turn', async () => {
  const { result } = renderHook(() => useAcao(null, RESERVA));
  const gravados: string[] = [];
  const gravar = (oQue: string) => async () => {
    await new Promise((pronto) => setTimeout(pronto, 1000));
    gravados.push(oQue);
    return `${oQue}.`;
  };
  const feitos: Promise<boolean>[] = [];
  act(() => {
    // Both presses fall inside one `act`, before React draws, so the second 'caixa' is dropped and
    // gives false.
    feitos.push(result.current.executar(gravar('caixa')), result.current.executar(gravar('caixa')));
  });
  expect(result.current.ocupado).toBe(true);
  // By now the busy state is drawn, so these two wait instead of being dropped.
  act(() => {
    feitos.push(result.current.executar(gravar('baixo')), result.current.executar(gravar('vocal')));
  });
  // One that waited runs by now: the screen never showed a pause between the two.
  await passar(1500);
  // At 1500 ms 'baixo' is running, from 1000 to 2000. Its start counts as a new drawing as well;
  // otherwise this press would be taken for a second tap.
  act(() => void feitos.push(result.current.executar(gravar('violão'))));
  // 'vocal' ends at 3000 ms and 'violão' at 4000, well within the 5500 reached here.
  await passar(4000);
  await expect(Promise.all(feitos)).resolves.toEqual([true, false, true, true, true]);
  expect(gravados).toEqual(['caixa', 'baixo', 'vocal', 'violão']);
  expect(result.current.aviso?.texto).toBe('violão.');
});

test('a write that was done stays done, whatever becomes of the re-read', async () => {
  const { usar, executar, ler } = tela();
  // The second one throws without giving a promise, so the runner has to call it from inside a
  // promise chain to catch both kinds.
  for (const reler of [
    semLinha,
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
  const { usar, executar, desfazer, ler } = tela();
  let lidas = () => {};
  usar(() => new Promise<void>((pronto) => (lidas = pronto)), RESERVA);
  const voltar = jest.fn(async () => {});
  const feito = executar(async () => ({ texto: 'Conversa desligada.', volta: volta(voltar) }));
  // One second short of the 5000 ms that a notice waits for the lists; the next step goes one
  // second past it.
  await jest.advanceTimersByTimeAsync(4000);
  expect(ler()).toEqual({ ocupado: true, aviso: null });
  await jest.advanceTimersByTimeAsync(2000);
  await expect(feito).resolves.toBe(true);
  expect(ler()).toMatchObject({ ocupado: true, aviso: { texto: 'Conversa desligada.' } });
  // While the lock is on, an undo gives up at once rather than wait for its turn.
  await desfazer();
  expect(voltar).not.toHaveBeenCalled();
  lidas();
  await jest.advanceTimersByTimeAsync(0);
  expect(ler()).toMatchObject({ ocupado: false, aviso: { texto: 'Conversa desligada.' } });
});

test('a failed write reads again too, and the next one may start', async () => {
  const { executar, ler, passos } = tela();
  await expect(executar(() => Promise.reject(new Error('x')))).resolves.toBe(false);
  expect(ler()).toEqual({ ocupado: false, aviso: { tipo: 'erro', texto: RESERVA } });
  // Read before the failure was shown, hence the dash.
  expect(passos).toEqual(['reler: -']);
  await expect(executar(async () => 'Salvo.')).resolves.toBe(true);
});

test('a question holds the write back until it is answered; typing on takes it away', async () => {
  const { executar, largar, ler } = tela();
  // Turned on by the question's own callback, which the runner calls after a yes and before it
  // runs the same write again.
  let sabe = false;
  const gravar = jest.fn(async () => {
    if (!sabe) throw new Pergunta('Tio Rui saiu da lista. Salvar?', 'Salvar', () => (sabe = true));
    return 'Salvo.';
  });
  const largada = executar(gravar);
  await jest.advanceTimersByTimeAsync(0);
  // A standing question leaves the controls free, yet what arrives by itself still has to wait for
  // it.
  expect(ler()).toMatchObject({
    ocupado: false,
    aviso: {
      tipo: 'pergunta',
      texto: 'Tio Rui saiu da lista. Salvar?',
      botao: { rotulo: 'Salvar' },
    },
  });
  largar();
  // Taking the question away counts as a no: the write ends as not done and its callback isn't
  // called.
  await expect(largada).resolves.toBe(false);
  expect(ler().aviso).toBeNull();

  // `sabe` is still false after the first round, so the same question comes up again.
  const salva = executar(gravar);
  await jest.advanceTimersByTimeAsync(0);
  // Answering runs `gravar` afresh, and this time it goes through.
  ler().aviso?.botao?.fazer();
  await expect(salva).resolves.toBe(true);
  expect(ler().aviso).toEqual({ tipo: 'ok', texto: 'Salvo.' });
});

test('what waits neither hides a question nor a failure, and is done also where nobody stays to answer', async () => {
  const { result, unmount } = renderHook(() => useAcao(null, RESERVA));
  const fim: Record<string, boolean> = {};
  const apertar = (nome: string, gravar: () => Promise<string>) =>
    act(async () => {
      // The second starts to count when the write gets its turn, not when it is pressed.
      const devagar = () => new Promise((pronto) => setTimeout(pronto, 1000)).then(gravar);
      result.current.executar(devagar).then((feito) => {
        fim[nome] = feito;
      });
    });
  const perguntar = () => Promise.reject(new Pergunta('Salvar?', 'Salvar', () => {}));
  await apertar('vínculo', perguntar);
  await apertar('caixa', () => Promise.reject(new ApiError(409, 'Ana saiu do time.')));
  await apertar('vocal', async () => 'Vocal salvo.');
  await passar(5000);
  // The question came up after 1000 ms and holds back the two others, so no promise has ended yet.
  expect([result.current.aviso?.texto, fim]).toEqual(['Salvar?', {}]);
  act(() => result.current.largar());
  await passar(5000);
  expect(fim).toEqual({ vínculo: false, caixa: false, vocal: true });
  // 'vocal' was done, but its notice would have covered the failure of 'caixa' before anybody read
  // it. The texts are therefore joined, and the kind stays 'erro'. The unanswered question adds
  // nothing, as it isn't a failure.
  expect(result.current.aviso).toEqual({
    tipo: 'erro',
    texto: 'Ana saiu do time.\nVocal salvo.',
  });

  await apertar('vínculo', perguntar);
  await apertar('baixo', async () => 'Baixo salvo.');
  // Both writes are still open here. With the screen gone, the question is answered with no as
  // soon as it is asked, which frees the runner for 'baixo'.
  unmount();
  await passar(5000);
  expect(fim).toMatchObject({ vínculo: false, baixo: true });
});

/** A press whose reply is lost; `procurar` is what the church says each time that it is asked. */
async function apertar(procurar: jest.Mock, erro: Error = connectionFailed('cut')) {
  const reler = jest.fn(async () => {});
  const executor = renderHook(() => useAcao(reler, RESERVA));
  let feito: boolean | undefined;
  await act(async () => {
    executor.result.current
      .executar(() => Promise.reject(erro), procurar)
      .then((fim) => {
        feito = fim;
      });
  });
  // The failure must be on show and the controls free while the search for the lost write goes on.
  expect(executor.result.current).toMatchObject({ ocupado: false, aviso: { tipo: 'erro' } });
  return { ...executor, reler, feito: () => feito };
}

test('a failure goes once the church can be asked, and says that it was done after all', async () => {
  // The first lookup fails like a cut line, which means that nothing is known yet; only the second
  // gives an answer.
  const procurar = jest.fn().mockImplementationOnce(semLinha).mockResolvedValue('Salvo.');
  const { result, reler, feito } = await apertar(procurar);
  await passar(3000);
  expect([feito(), result.current.aviso?.tipo]).toEqual([undefined, 'erro']);
  // The wait doubles from 3000 to 6000 ms, so the second lookup comes 9000 ms after the failure.
  await passar(6000);
  expect([feito(), result.current.aviso]).toEqual([true, { tipo: 'ok', texto: 'Salvo.' }]);
  // Once for the failed write and once after the lookup that got an answer; the lookup that failed
  // reads nothing again.
  expect(reler).toHaveBeenCalledTimes(2);
  await passar(60_000);
  expect(procurar).toHaveBeenCalledTimes(2);
});

test('a failure stays that is true, that was a refusal, or that is no longer the last word', async () => {
  const naoChegou = jest.fn(async () => false);
  const perdida = await apertar(naoChegou);
  await passar(60_000);
  // A clear false ends the search at the first lookup, however long the clock runs on.
  expect([perdida.feito(), naoChegou.mock.calls.length]).toEqual([false, 1]);
  expect(perdida.result.current.aviso?.tipo).toBe('erro');

  const salvo = jest.fn(async () => 'Salvo.');
  // A 422 is an answer, not a lost reply, so there is nothing to look up.
  const recusada = await apertar(salvo, new ApiError(422, 'Escolha outro dia.'));
  await passar(60_000);
  expect(recusada.feito()).toBe(false);

  const { result, feito } = await apertar(salvo);
  // Any notice set from outside ends the search, so the old write can't replace it later.
  act(() => result.current.setAviso({ tipo: 'erro', texto: 'Esse dia já passou.' }));
  await passar(60_000);
  expect([feito(), result.current.aviso?.texto]).toEqual([false, 'Esse dia já passou.']);

  const { unmount } = await apertar(salvo);
  unmount();
  await passar(60_000);
  expect(salvo).not.toHaveBeenCalled();
});

test('what is found says nothing over what has come after it, also while the lists are being read', async () => {
  const { result, reler, feito } = await apertar(jest.fn(async () => 'Salvo.'));
  // Set only after the press, so the re-read of the failure was quick and just the one after the
  // lookup is slow: from 3000 to 7000 ms.
  reler.mockImplementation(() => new Promise((pronto) => setTimeout(pronto, 4000)));
  await passar(4000);
  // At 4000 ms the write has been found but the lists are still being read. Letting go now must
  // still keep 'Salvo.' from showing.
  act(() => result.current.largar());
  await passar(10_000);
  expect([feito(), result.current.aviso?.tipo]).toEqual([false, 'erro']);
});

test('an undo may have to ask too', async () => {
  const { result } = renderHook(() => useAcao(null, RESERVA));
  let sabe = false;
  const comPergunta = volta(async () => {
    if (!sabe) throw new Pergunta('Já há um igual. Criar outro?', 'Criar', () => (sabe = true));
  });
  act(() => result.current.setAviso({ tipo: 'ok', texto: 'Apagado.', volta: comPergunta }));
  // The promise isn't awaited, because it ends only once the question is answered in the next
  // step.
  await act(async () => void result.current.desfazer());
  await act(async () => result.current.aviso?.botao?.fazer());
  expect(result.current).toMatchObject({ ocupado: false, aviso: { tipo: 'ok', texto: VOLTOU } });
});

test('an undo whose reply was lost is offered until the church says that it has arrived; a refused one is not', async () => {
  const { result } = renderHook(() => useAcao(null, RESERVA));
  // The first answer says that the undo isn't there, the second that it is.
  const procurar = jest.fn().mockResolvedValueOnce(undefined).mockResolvedValue(VOLTOU);
  await act(async () => {
    // The way back travels on the result of the write; `escrever` adds it to the plain text that
    // the notice is given as.
    const feito = { volta: volta(semLinha, procurar) };
    const escrita = { gravar: async () => feito, procurar: async () => undefined };
    await escrever(result.current, escrita, () => 'Salvo.');
  });
  // The second round can run only if the failed first one left its way back on the notice.
  for (const [tipo, texto] of [
    ['erro', connectionFailed('cut').message],
    ['ok', VOLTOU],
  ]) {
    act(() => void result.current.desfazer());
    await passar(3000);
    expect(result.current.aviso).toMatchObject({ tipo, texto });
  }
  // The undo that was found gives a bare text, so there is nothing left to take back.
  expect(result.current.aviso?.volta).toBeUndefined();

  const recusa = new ApiError(409, 'O nome já está em uso.');
  act(() => {
    const recusada = volta(() => Promise.reject(recusa));
    result.current.setAviso({ tipo: 'ok', texto: 'Pasta apagada.', volta: recusada });
  });
  await act(async () => void (await result.current.desfazer()));
  // A refusal would only be refused again, so this failure carries no way back.
  expect(result.current.aviso).toEqual({ tipo: 'erro', texto: 'O nome já está em uso.' });
});

// Only a text that the server wrote for people gets through; a bare status, an empty message or a
// programming error gives the reserve.
test.each([
  [new ApiError(409, 'Este nome já existe.'), 'Este nome já existe.'],
  [new ApiError(500, 'HTTP 500'), RESERVA],
  [new ApiError(500, ''), RESERVA],
  [new TypeError('x is not a function'), RESERVA],
])('%s tells the member: %s', (erro, texto) => {
  expect(mensagemDoErro(erro, RESERVA)).toBe(texto);
});
