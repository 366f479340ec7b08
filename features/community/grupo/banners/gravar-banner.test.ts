import { mudancaDeLugar } from '@/features/community/grupo/banners/gravar-banner';
import { banners } from '@/features/community/grupo/dados';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

test('a banner asked down again after a lost reply goes down once, and its way back leads home', async () => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const davi = { api, cache, scope };
  const ler = () => banners.ler(api, 'min-jovens');
  const ordem = async () => (await ler()).map(({ id }) => id);
  const [a, b, c] = await ler();
  if (!a || !b || !c) throw new Error('The church has changed.');

  for (let vez = 0; vez < 2; vez++) await mudancaDeLugar(davi, a, b, 1).gravar();
  expect(await ordem()).toEqual([b.id, a.id, c.id]);
  for (let vez = 0; vez < 2; vez++) await mudancaDeLugar(davi, a, b, -1).gravar();
  expect(await ordem()).toEqual([a.id, b.id, c.id]);

  igreja.church.banners.delete(a.id);
  await expect(mudancaDeLugar(davi, a, b, 1).gravar()).rejects.toThrow(
    'Este banner não existe mais.',
  );
});
