/*
 * Saves through the real write functions against a test church, whose endpoints are made to fail,
 * and compares what the caller is told with what the church's own store holds. The first,
 * table-driven test puts each write through the same faults; the later ones follow a child's
 * record over several presses and a second parent's changes. All tests share one church and one
 * signed-in member, so records stay from test to test, and each test uses names of its own or
 * first sets the fields it relies on.
 */
import { Pergunta } from '@/core/data/escrita';
import { lerFamilia } from '@/core/data/familia';
import { novaEdicao } from '@/core/data/mudanca';
import { type FichaFilho, fichaFilho } from '@/features/home/perfil/ficha-do-filho';
import {
  cadastroDoFilho,
  edicaoDoFilho,
  novaCrianca,
  trocaDaFotoDoFilho,
} from '@/features/home/perfil/gravar-filho';
import {
  edicaoDoCadastro,
  fetchMeuCadastro,
  trocaDaFoto,
} from '@/features/home/perfil/meu-cadastro';
import type { Fault } from '@/local-church/faults';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';
import type { MemberResources } from '@/session/member-watcher';

/** As the phone's own parts make it. */
jest.mock('@/design/photo', () => ({
  // The uri itself becomes the content of the file, so each attempt uploads a different picture.
  formularioDaFoto: async ({ uri }: { uri: string }) => {
    const formulario = new FormData();
    formulario.set('arquivo', new Blob([uri], { type: 'image/png' }), 'foto.png');
    return formulario;
  },
}));

let igreja: TestChurch;
let ana: MemberResources;
beforeAll(async () => {
  // The clock stands still at this moment, by which the child that nova describes, born
  // 2025-03-13, is 1 year old.
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
  const { client: api, cache, scope } = await igreja.entrar('ana');
  ana = { api, cache, scope };
});
afterAll(() => igreja.stop());

/**
 * These look straight into the church's store, not through the API, so a disturbed endpoint can't
 * distort what is checked.
 */
const pessoa = () => igreja.church.pessoas.get('pessoa-ana');
const theo = () => igreja.church.criancas.get('crianca-theo');
/**
 * Gives all the rows of that name, so that a child added twice shows as two.
 */
const comNome = (nome: string) => igreja.church.criancas.rows().filter((c) => c.nome === nome);

const filhos = async () => (await lerFamilia(ana.api)).filhos;
async function fichaDoTheo() {
  const filho = (await filhos()).find(({ id }) => id === 'crianca-theo');
  if (!filho) throw new Error('Théo is not known.');
  return filho;
}

const nova = (mais: Partial<FichaFilho>): FichaFilho => ({
  ...fichaFilho(),
  data_nascimento: '2025-03-13',
  sexo: 'F',
  ...mais,
});

/**
 * The photo's address before the latest upload. The upload's gravar sets it and its feito compares
 * with it, so the two must run in that order.
 */
let antes = '';

/** Each writes something of its own for every `vez`, and says whether the church has it once. */
const GRAVACOES = {
  'PUT /api/me/cadastro': {
    gravar: async (vez: string) => {
      const visto = await fetchMeuCadastro(ana.api);
      // The blank at the end is typed, but feito looks for the address without it: a save must not
      // be taken for lost because the kept text is trimmed.
      const valores = { ...visto, endereco: `Rua ${vez} ` };
      return edicaoDoCadastro(ana, novaEdicao(visto), valores).gravar();
    },
    feito: (vez: string) => pessoa()?.endereco === `Rua ${vez}`,
  },
  'PUT /api/me/foto': {
    gravar: async (vez: string) => {
      const { foto } = await fetchMeuCadastro(ana.api);
      antes = foto;
      return trocaDaFoto(ana, foto, { uri: vez }).gravar();
    },
    feito: () => (pessoa()?.foto ?? '') !== antes,
  },
  'DELETE /api/me/foto': {
    gravar: (vez: string) => {
      // Puts a photo there first, past the API, or there would be nothing to take away.
      igreja.church.pessoas.change('pessoa-ana', { foto: `/api/arquivos/${vez}` });
      return trocaDaFoto(ana, `/api/arquivos/${vez}`, null).gravar();
    },
    feito: () => pessoa()?.foto === null,
  },
  'POST /api/me/filhos': {
    // Each press counts as a newly opened form here, so nothing is remembered in novaCrianca from
    // the one before.
    gravar: async (vez: string) =>
      cadastroDoFilho(ana, nova({ nome: `Íris ${vez}` }), await filhos(), novaCrianca()).gravar(),
    feito: (vez: string) => comNome(`Íris ${vez}`).length === 1,
  },
  'PATCH /api/me/filhos/*': {
    gravar: async (vez: string) => {
      const filho = await fichaDoTheo();
      const ficha = { ...fichaFilho(filho), alergias: `${vez} ` };
      return edicaoDoFilho(ana, novaEdicao(filho), ficha).gravar();
    },
    feito: (vez: string) => theo()?.alergias === vez,
  },
  'PUT /api/me/filhos/*/foto': {
    gravar: async (vez: string) =>
      trocaDaFotoDoFilho(ana, await fichaDoTheo(), `data:image/png;base64,${btoa(vez)}`).gravar(),
    feito: (vez: string) => theo()?.foto?.endsWith(btoa(vez)) === true,
  },
};

/**
 * The flag says whether the save must succeed in spite of the fault. In the first three the write
 * arrives and only its answer is spoilt, so the member must hear of success; the three refusals
 * leave nothing behind.
 */
const FALHAS: [done: boolean, Fault][] = [
  [true, { kind: 'half' }],
  [true, { kind: 'nonsense' }],
  [true, { kind: 'reset' }],
  [false, { kind: 'refused', status: 500 }],
  [false, { kind: 'refused', status: 409 }],
  [false, { kind: 'refused', status: 403 }],
];

test.each(Object.entries(GRAVACOES))(
  '%s: what the member is told is what the church has',
  async (endpoint, { gravar, feito }) => {
    // The index serves as the text to write, '0' to '5', so a value left by an earlier round can't
    // pass for this one's.
    for (const [vez, [done, falha]] of FALHAS.entries()) {
      igreja.disturb(endpoint, falha, { times: 1 });
      const dito = await gravar(`${vez}`).then(
        () => true,
        () => false,
      );
      // The fault stands on both sides only so that a mismatch shows which one it was.
      expect({ falha, dito, feito: feito(`${vez}`) }).toEqual({ falha, dito: done, feito: done });
      // The fault was good for one request, so pressing again must get through.
      if (!done) await gravar(`${vez}`);
      expect(feito(`${vez}`)).toBe(true);
    }
  },
);

test('a new child whose answer is lost stays one, whatever is corrected before the next press', async () => {
  const conhecidos = await filhos();
  const formulario = novaCrianca();
  const salvar = (mais: Partial<FichaFilho>) =>
    cadastroDoFilho(ana, nova(mais), conhecidos, formulario).gravar();
  // The start of the name catches both spellings, so a second child under the corrected one would
  // show.
  const doMeio = () => igreja.church.criancas.rows().filter(({ nome }) => nome.startsWith('Lia'));

  // The disturbance set last is met first: the look before sending gets through, the POST arrives
  // with a broken answer, and the look that would find the child is refused. The form can't know
  // whether the child was added.
  igreja.disturb('POST /api/me/filhos', { kind: 'half' }, { times: 1 });
  igreja.disturb('GET /api/me/filhos', { kind: 'refused', status: 503 }, { times: 1 });
  igreja.disturb('GET /api/me/filhos', { kind: 'late', ms: 0 }, { times: 1 });
  await expect(salvar({ nome: 'Lia Suza', alergias: 'leite' })).rejects.toThrow();

  // Found, but what was added since doesn't get through.
  igreja.disturb('PATCH /api/me/filhos/*', { kind: 'refused', status: 500 }, { times: 1 });
  await expect(salvar({ nome: 'Lia Souza', alergias: 'ovo' })).rejects.toThrow();

  // Parents can't change the name: they are told, and nobody is added under the new one.
  await expect(salvar({ nome: 'Lia Souza', alergias: 'ovo' })).resolves.toBe('como antes');
  expect(doMeio()).toMatchObject([{ nome: 'Lia Suza', alergias: 'ovo' }]);
});

test('a new child whose answer is lost keeps what others have said of it since, unless the parent insists', async () => {
  const formulario = novaCrianca();
  const ficha = nova({ nome: 'Gil Souza', alergias: 'ovo', autoriza_imagem: true });
  const salvar = async () => cadastroDoFilho(ana, ficha, await filhos(), formulario).gravar();
  igreja.disturb('POST /api/me/filhos', { kind: 'half' }, { times: 1 });
  const conhecidos = await filhos();
  // Without a number of times it lasts until semLinha is called, so conhecidos has to be read
  // before.
  const semLinha = igreja.disturb('GET /api/me/filhos', { kind: 'refused', status: 503 });
  igreja.disturb('GET /api/me/filhos', { kind: 'late', ms: 0 }, { times: 1 });
  await expect(cadastroDoFilho(ana, ficha, conhecidos, formulario).gravar()).rejects.toThrow();
  semLinha();
  const [gil] = comNome('Gil Souza');
  const mudar = (campos: object) => igreja.church.criancas.change(gil?.id ?? '', campos);

  // The longer note contains the form's “ovo”, and aoAchar takes the consent as it was sent. The
  // form then has nothing left to change, and both of the others' edits stay.
  mudar({ alergias: 'ovo e leite', autoriza_imagem: false });
  await salvar();
  expect(comNome('Gil Souza')).toMatchObject([{ alergias: 'ovo e leite', autoriza_imagem: false }]);
  // This note doesn't contain “ovo”, so the form's word counts as missing. Writing it would
  // replace somebody else's note, so the save stops with a question.
  mudar({ alergias: 'camarão' });
  await expect(salvar()).rejects.toThrow('Alergias: “camarão”');
  expect(comNome('Gil Souza')).toMatchObject([{ alergias: 'camarão' }]);
});

test('what the other parent has said in the same words as a lost save goes only after a question', async () => {
  igreja.church.criancas.change('crianca-theo', { alergias: null, autoriza_imagem: true });
  const visto = await fichaDoTheo();
  // Both presses share this edit, which carries over from the first to the second that a save may
  // have arrived.
  const edicao = novaEdicao(visto);
  const salvar = (mais: Partial<FichaFilho>) =>
    edicaoDoFilho(ana, edicao, { ...fichaFilho(visto), ...mais });
  const semResposta = { kind: 'refused', status: 408 } as const;
  igreja.disturb('PATCH /api/me/filhos/*', semResposta, { times: 1 });
  const doPai = { alergias: 'ovo', autoriza_imagem: false };
  await expect(salvar(doPai).gravar()).rejects.toThrow();
  // The other parent now says just what the lost save said, so the record alone can't tell whose
  // words they are.
  igreja.church.criancas.change('crianca-theo', doPai);
  const corrigida = salvar({ apelido: 'Teo' });
  const pergunta: unknown = await corrigida.gravar().catch((falha: unknown) => falha);
  // The question comes as a rejection. Once seguir has answered it, the same write is run again
  // and may replace the other parent's words.
  if (!(pergunta instanceof Pergunta)) throw new Error('Nobody was asked.');
  expect(pergunta.message).toContain('Alergias: “ovo”.\nFotos e vídeos: não autorizados.');
  expect(theo()).toMatchObject(doPai);
  pergunta.seguir();
  await corrigida.gravar();
  expect(theo()).toMatchObject({ alergias: '', autoriza_imagem: true, apelido: 'Teo' });
});

test('a save that never arrived asks nothing when it is pressed again', async () => {
  igreja.church.criancas.change('crianca-theo', { alergias: 'amendoin', autoriza_imagem: false });
  const visto = await fichaDoTheo();
  const corrigida = { ...fichaFilho(visto), alergias: 'amendoim', autoriza_imagem: true };
  // The church still has the revision that this form opened with, which proves that the first save
  // didn't arrive. That lifts the doubt; otherwise the consent, false there and true here, would
  // be asked about.
  const edicao = novaEdicao(visto);
  const semResposta = { kind: 'refused', status: 408 } as const;
  igreja.disturb('PATCH /api/me/filhos/*', semResposta, { times: 1 });
  await expect(edicaoDoFilho(ana, edicao, corrigida).gravar()).rejects.toThrow();
  await edicaoDoFilho(ana, edicao, corrigida).gravar();
  expect(theo()).toMatchObject({ alergias: 'amendoim', autoriza_imagem: true });
});

test('a child whom the other parent has just added is not added again', async () => {
  // Read before the other parent adds the child, so this list doesn't have it. The fresh look that
  // cadastrar takes before sending finds the same name and birth date and ends there, leaving
  // “leite” untouched.
  const conhecidos = await filhos();
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const ficha = nova({ nome: 'Noa Lima' });
  const dele = { ...ficha, alergias: 'leite' };
  await cadastroDoFilho({ api, cache, scope }, dele, conhecidos, novaCrianca()).gravar();
  await expect(cadastroDoFilho(ana, ficha, conhecidos, novaCrianca()).gravar()).resolves.toBe(
    'ja estava',
  );
  expect(comNome('Noa Lima')).toMatchObject([{ alergias: 'leite' }]);
});

test('a corrected list of who may fetch a child isn’t said to be kept when only the first one arrived', async () => {
  const conhecidos = await filhos();
  const formulario = novaCrianca();
  const cadastro = (pessoas_autorizadas: string) => {
    const ficha = nova({ nome: 'Ravi', autoriza_terceiros: true, pessoas_autorizadas });
    return cadastroDoFilho(ana, ficha, conhecidos, formulario);
  };
  igreja.disturb('POST /api/me/filhos', { kind: 'half' }, { times: 1 });
  const semLinha = igreja.disturb('GET /api/me/filhos', { kind: 'refused', status: 503 });
  // The first look, whether the other parent has added the child, still gets through.
  igreja.disturb('GET /api/me/filhos', { kind: 'late', ms: 0 }, { times: 1 });
  await expect(cadastro('Tio Rui').gravar()).rejects.toThrow();
  // Only the list of who may fetch the child differs, and the family's records don't show it. So
  // procurar finds the child but compares with what was last sent, “Tio Rui”, and answers 'como
  // antes'.
  const corrigido = cadastro('Avó Lúcia');
  await expect(corrigido.gravar()).rejects.toThrow();
  semLinha();
  await expect(corrigido.procurar()).resolves.toBe('como antes');
  expect(comNome('Ravi')).toMatchObject([{ pessoas_autorizadas: 'Tio Rui' }]);
});
