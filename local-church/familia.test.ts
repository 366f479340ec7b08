/*
 * Covers what people keep about themselves and their children: contact data, photo, the questions
 * at the start and the children's records. Each test writes through the API and then reads back,
 * partly through the API and partly from the church's own records. The refusals are built from a
 * valid body with one thing spoiled, so that the status can be put down to that one thing.
 */
import { abrirIgreja } from '@/local-church/test-api';

const CONTATO = {
  nome: null,
  email: 'ana@exemplo.org',
  telefone: '(11) 98765-4321',
  data_nascimento: '1991-04-12',
  endereco: null,
};

test('contact data go out whole; a name is kept once the church has one', async () => {
  const { api, como } = abrirIgreja();
  const [ana, iara, davi] = [como('ana'), como('iara'), como('davi')];
  // Ana has a name already, so the one sent here is passed over without an error while the rest is
  // saved.
  const salvo = await ana('PUT /api/me/cadastro', { ...CONTATO, nome: 'Outra Pessoa' });
  expect(salvo.dados).toMatchObject({ ...CONTATO, nome: 'Ana Souza', precisa_de_nome: false });
  for (const errado of [
    { email: 'ana@' },
    { telefone: '123' },
    { data_nascimento: '2030-01-01' },
  ]) {
    expect((await ana('PUT /api/me/cadastro', { ...CONTATO, ...errado })).status).toBe(400);
  }

  expect((await iara('GET /api/me/cadastro')).dados).toMatchObject({ precisa_de_nome: true });
  const comNome = await iara('PUT /api/me/cadastro', { ...CONTATO, nome: 'Iara Bento' });
  expect(comNome.dados).toMatchObject({ nome: 'Iara Bento', precisa_de_nome: false });

  // The photo goes as a form, with no Content-Type among the headers, because the boundary between
  // the parts is made together with the request.
  const body = new FormData();
  body.set('arquivo', new File(['foto'], 'foto.png', { type: 'image/png' }));
  const headers = { Authorization: 'Bearer davi' };
  const { foto } = await (
    await api.request('/api/me/foto', { method: 'PUT', headers, body })
  ).json();
  // The answer holds a path that can be fetched as it is, without the Authorization header.
  expect(await (await api.request(foto)).text()).toBe('foto');
  expect((await davi('GET /api/me')).dados.foto).toBe(foto);
  expect((await davi('DELETE /api/me/foto')).dados.foto).toBeNull();
});

test('a skipped membership question is an answer', async () => {
  const novo = abrirIgreja().como('novo');
  const pulado = { nome_completo: null, data_nascimento: null, telefone: null, sexo: null };
  // Saying yes to membership calls for the personal data; null, the skipped question, lets the
  // same empty fields pass.
  expect((await novo('PUT /api/me/onboarding', { membro: true, ...pulado })).status).toBe(400);
  expect((await novo('PUT /api/me/onboarding', { membro: null, ...pulado })).status).toBe(204);
  expect((await novo('GET /api/me')).dados).toMatchObject({
    nome: 'Elias Nunes',
    onboarding_opcional: false,
    dados_da_ficha: { falta_sexo: true },
  });
});

test('a parent adds a child and edits only what nobody changed meanwhile', async () => {
  const { como, church } = abrirIgreja();
  const [ana, joana] = [como('ana'), como('joana')];
  // On 12 March 2026 this child is one day short of her first birthday, which puts her in the
  // Berçário.
  const bebe = {
    nome: 'Íris Souza Lima',
    data_nascimento: '2025-03-13',
    sexo: 'F',
    alergias: '',
    observacoes_saude: '',
    observacoes: '',
    autoriza_imagem: true,
    autoriza_terceiros: false,
    pessoas_autorizadas: null,
  };
  const filhosDe = async (quem: typeof ana) => (await quem('GET /api/me/filhos')).dados.filhos;
  // Born on 12 March 2008 means eighteen today, too old to be added as a child.
  expect(
    (await ana('POST /api/me/filhos', { ...bebe, data_nascimento: '2008-03-12' })).status,
  ).toBe(400);
  expect((await ana('POST /api/me/filhos', bebe)).status).toBe(204);
  const iris = (await filhosDe(ana)).find(({ nome }: { nome: string }) => nome === bebe.nome);
  expect(iris).toMatchObject({ turma_nome: 'Berçário', revisao_pendente: true, pode_editar: true });

  // The edit carries the revision that the parent last read, and the server compares it with the
  // current one.
  const editar = (revisao: string) =>
    ana(`PATCH /api/me/filhos/${iris.id}`, { ...bebe, apelido: 'Iri', alergias: 'ovo', revisao });
  // The team changes the record after Ana has read it, so her revision is stale and gives 409;
  // reading again gives her one that works.
  church.criancas.change(iris.id, { observacoes: 'Conferida pela equipe.' });
  expect((await editar(iris.revisao)).status).toBe(409);
  const atual = (await filhosDe(ana)).find(({ id }: { id: string }) => id === iris.id);
  expect((await editar(atual.revisao)).status).toBe(204);
  expect(church.criancas.get(iris.id)).toMatchObject({ apelido: 'Iri', nome: bebe.nome });

  const foto = 'data:image/png;base64,aWdyZWph';
  const trocar = (quem: typeof ana, id: string, nova: string | null) =>
    quem(`PUT /api/me/filhos/${id}/foto`, { foto: nova });
  // The payload is the same as in the accepted photo; just the media type differs.
  expect((await trocar(ana, iris.id, 'data:text/html;base64,aWdyZWph')).status).toBe(400);
  expect((await trocar(ana, iris.id, foto)).status).toBe(204);
  expect(church.criancas.get(iris.id)?.foto).toBe(foto);

  expect(await filhosDe(joana)).toMatchObject([
    { nome: 'Alice Rezende', revisao_pendente: true, pode_editar: true },
    { nome: 'Miguel Rezende', revisao_pendente: false, pode_editar: false },
  ]);
  // Miguel is her child but already reviewed, hence 403; Íris is not hers, hence 404.
  expect((await trocar(joana, 'crianca-miguel', foto)).status).toBe(403);
  expect((await trocar(joana, iris.id, foto)).status).toBe(404);
});
