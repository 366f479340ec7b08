/*
 * Switches a ministry's modules against a test church that runs locally, with replies that fail
 * and other people changing the same list. Each test gets its own church, signs in as one leader
 * and compares the list stored there with what the leader was told.
 */
import { lerAbas, type ModuloId, mudancaDoModulo } from '@/features/community/modulos';
import type { Fault } from '@/local-church/faults';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = '/api/ministerios/min-louvor';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

/**
 * Reads the church's own store, past the app's cache.
 */
const abas = () => igreja.church.ministerios.get('min-louvor')?.abas;

async function davi() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  // Takes the list that the screen shows as an argument, so a test can let it lag behind the
  // church's.
  const ligar = (mostradas: readonly string[], id: ModuloId) =>
    mudancaDoModulo({ api, cache, scope }, 'min-louvor', mostradas, id, true).gravar();
  return { api, ligar };
}

/**
 * Changes the store directly, so the app hears nothing of it.
 */
const outraPessoaDeixa = (...lista: string[]) =>
  igreja.church.ministerios.change('min-louvor', { abas: lista });

// The flag says whether the switch counts as done. With the first three the reply is spoilt but
// the module is on, so the call must succeed; a refusal must throw and leave the list alone.
test.each<[Fault, boolean]>([
  [{ kind: 'reset' }, true],
  [{ kind: 'half' }, true],
  [{ kind: 'nonsense' }, true],
  [{ kind: 'refused', status: 409 }, false],
  [{ kind: 'refused', status: 500 }, false],
])('after %j the leader hears what the church has', async (falha, feito) => {
  const { ligar } = await davi();
  outraPessoaDeixa('estudos', 'conversa');
  igreja.disturb(`PATCH ${LOUVOR}`, falha);
  const resposta = ligar(['estudos', 'conversa'], 'repertorio');
  await (feito ? resposta : expect(resposta).rejects.toThrow());
  expect(abas()).toEqual(['estudos', 'conversa', ...(feito ? ['repertorio'] : [])]);
});

test('the way back leads to what was there, whoever else switches modules', async () => {
  const { ligar } = await davi();
  outraPessoaDeixa('conversa');
  const { volta } = await ligar(['conversa'], 'repertorio');
  // In the meantime somebody has taken conversa out and put modo_escuro in. Going back removes
  // only repertorio; restoring the old list would undo their work.
  outraPessoaDeixa('repertorio', 'modo_escuro');
  await volta?.gravar();
  expect(abas()).toEqual(['modo_escuro']);

  // On already, which this screen had not read yet: it is somebody else's doing.
  outraPessoaDeixa('conversa', 'repertorio');
  // Nothing was changed by this press, so there is nothing to take back.
  expect((await ligar([], 'conversa')).volta).toBeUndefined();
  expect(abas()).toEqual(['conversa', 'repertorio']);
});

test('a ministry that never had a module can switch on its first one', async () => {
  const { api, ligar } = await davi();
  igreja.church.ministerios.change('min-louvor', { abas: null });
  // A null in the store has to be read as an empty list, not as a broken reply.
  const mostradas = (await lerAbas(api, 'min-louvor')).abas;
  await ligar(mostradas, 'conversa');
  expect(abas()).toEqual(['conversa']);
});
