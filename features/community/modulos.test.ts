import { mudarModulo } from '@/features/community/modulos';
import type { Fault } from '@/local-church/faults';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = '/api/ministerios/min-louvor';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

const abas = () => igreja.church.ministerios.get('min-louvor')?.abas;
const outraPessoaDeixa = (...lista: string[]) =>
  igreja.church.ministerios.change('min-louvor', { abas: lista });

test.each<[Fault, boolean]>([
  [{ kind: 'reset' }, true],
  [{ kind: 'half' }, true],
  [{ kind: 'nonsense' }, true],
  [{ kind: 'refused', status: 409 }, false],
  [{ kind: 'refused', status: 500 }, false],
])('after %j the leader hears what the church has', async (falha, feito) => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const davi = { api, cache, scope };
  outraPessoaDeixa('estudos', 'conversa');
  igreja.disturb(`PATCH ${LOUVOR}`, falha);
  const resposta = mudarModulo(davi, 'min-louvor', 'repertorio', true);
  await (feito ? resposta : expect(resposta).rejects.toThrow());
  expect(abas()).toEqual(['estudos', 'conversa', ...(feito ? ['repertorio'] : [])]);
});

test('the way back leads to what was there, whoever else switches modules', async () => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const davi = { api, cache, scope };
  outraPessoaDeixa('conversa');
  const desfazer = await mudarModulo(davi, 'min-louvor', 'repertorio', true);
  outraPessoaDeixa('repertorio', 'modo_escuro');
  await desfazer();
  expect(abas()).toEqual(['modo_escuro']);

  // On already, which this phone had not read yet.
  outraPessoaDeixa('conversa', 'repertorio');
  const manter = await mudarModulo(davi, 'min-louvor', 'conversa', true);
  outraPessoaDeixa('conversa');
  await manter();
  expect(abas()).toEqual(['conversa']);
});
