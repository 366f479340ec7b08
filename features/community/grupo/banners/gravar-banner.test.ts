import { novaEdicao, VOLTOU } from '@/core/data/mudanca';
import {
  camposDoBanner,
  edicaoDoBanner,
  mudancaDeLugarDoBanner,
} from '@/features/community/grupo/banners/gravar-banner';
import { banners } from '@/features/community/grupo/dados';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch();
});
afterEach(() => igreja.stop());

async function davi() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const ler = () => banners.ler(api, 'min-jovens');
  return { resources: { api, cache, scope }, ler };
}

test('a banner asked down again after a lost reply goes down once, and its way back leads home', async () => {
  const { resources, ler } = await davi();
  const ordem = async () => (await ler()).map(({ id }) => id);
  const lista = await ler();
  const [a, b, c] = lista;
  if (!a || !b || !c) throw new Error('The church has changed.');

  const descer = () => mudancaDeLugarDoBanner(resources, lista, a, 1).gravar();
  const { volta } = await descer();
  await descer();
  expect(await ordem()).toEqual([b.id, a.id, c.id]);
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(await ordem()).toEqual([a.id, b.id, c.id]);

  igreja.church.banners.delete(a.id);
  await expect(descer()).rejects.toThrow('Este banner não existe mais.');
});

test('another leader’s subtitle stays when somebody corrects the title, also after the way back', async () => {
  const { resources, ler } = await davi();
  const [banner] = await ler();
  if (!banner) throw new Error('The church has changed.');
  const campos = { ...camposDoBanner(banner), titulo: ' Encontrão ' };
  igreja.church.banners.change(banner.id, { subtitulo: 'Sábado, 19h' });

  const { volta } = await edicaoDoBanner(resources, novaEdicao(banner), campos).gravar();
  expect((await ler())[0]).toEqual({ ...banner, titulo: 'Encontrão', subtitulo: 'Sábado, 19h' });
  await volta?.gravar();
  expect((await ler())[0]).toEqual({ ...banner, subtitulo: 'Sábado, 19h' });
});
