/*
 * Sends requests as different members to a church opened anew in each test, and checks who may
 * change a ministry and who gets to see its things. The first test compares the table counters
 * before and after the changes; the second asks the same question as two people and sets the
 * answers side by side.
 */
import { abrirIgreja } from '@/local-church/test-api';

const LOUVOR = '/api/ministerios/min-louvor';

test('a leader switches a module, and every member finds the ministry changed', async () => {
  const { como } = abrirIgreja();
  const [ana, davi] = [como('ana'), como('davi')];
  const mudar = (quem: typeof ana, corpo: object) => quem(`PATCH ${LOUVOR}`, corpo);
  const { abas } = (await davi(`GET ${LOUVOR}`)).dados;
  expect((await mudar(ana, { abas: [] })).status).toBe(403);
  expect((await mudar(davi, { abas: [], cor: '#112233' })).status).toBe(400);
  expect((await mudar(davi, { cor: 'azul' })).status).toBe(400);

  // Read between the refused and the accepted requests: the two PATCHes answered with 204 raise
  // the counter of ministerios by 2 and leave those of the other tables as they were.
  const antes = (await ana('GET /api/atualizacoes')).dados.tabelas;
  expect((await mudar(davi, { abas: [...abas, 'modo_escuro'] })).status).toBe(204);
  expect((await mudar(davi, { capa: '' })).status).toBe(204);
  const louvor = (await ana('GET /api/ministerios?orderBy=nome')).dados.find(
    ({ id }: { id: string }) => id === 'min-louvor',
  );
  // The empty capa is stored as null, and cor is still the old one: the body with '#112233' was
  // refused whole.
  expect(louvor).toMatchObject({ abas: [...abas, 'modo_escuro'], capa: null, cor: '#7c3aed' });
  expect((await ana('GET /api/me')).dados.tema_padrao).toBe('escuro');
  const depois = (await ana('GET /api/atualizacoes')).dados.tabelas;
  expect(depois).toEqual({ ...antes, ministerios: antes.ministerios + 2 });
});

test('what a ministry shows belongs to its people', async () => {
  const { como } = abrirIgreja();
  const [ana, sara] = [como('ana'), como('sara')];
  const aniversarios = `GET ${LOUVOR}/pessoas/aniversariantes?mes=3`;
  expect((await ana(aniversarios)).dados).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ nome: 'Rebeca Duarte', dia_mes: '--03-12' }),
    ]),
  );
  expect((await sara(aniversarios)).status).toBe(403);

  const titulos = async (quem: typeof ana) =>
    (await quem('GET /api/avisos')).dados.map(({ titulo }: { titulo: string }) => titulo);
  expect(await titulos(ana)).toContain('Ensaio mais cedo');
  expect(await titulos(sara)).toEqual([]);
});
