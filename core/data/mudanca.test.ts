/*
 * Checks how a change is merged into what the church holds by then, how it is taken back, and what
 * happens when the connection fails on the way. `igreja` is a store in memory whose line can be
 * cut at three points, and `vinculo` puts a mergeable record on top of it. A test changes `la.tem`
 * directly to play somebody else, then runs `gravar`, `procurar` or the `volta` of a result. Tries
 * that share one `novaEdicao` belong to the same edit, and several tests depend on that.
 */
import { ApiError, connectionFailed } from '@/core/api/errors';
import { Pergunta } from '@/core/data/escrita';
import {
  type Coisa,
  comVolta,
  exclusao,
  existencia,
  mudanca,
  novaEdicao,
  VOLTOU,
} from '@/core/data/mudanca';
import { juntarCampos, juntarListas } from '@/core/domain/juntar-mudancas';

type Vinculo = { parentesco: string; podeRetirar: boolean; podeEditar: boolean };

const PAI: Vinculo = { parentesco: 'Pai', podeRetirar: true, podeEditar: false };

/** What the church holds, and a line to it that the test cuts. */
function igreja<T extends object>(inicio: T | undefined) {
  // `ida` cut means that a write doesn't arrive, `volta` that it arrives but its reply is lost,
  // and `leitura` that reading fails.
  const linha = { ida: true, volta: true, leitura: true };
  const la = { tem: inicio, gravadas: 0 };
  const ler = async () => {
    if (!linha.leitura) throw connectionFailed('cut');
    return la.tem;
  };
  // The order matters: `ida` is tested before storing and `volta` after, so a lost reply leaves
  // the value stored and counted.
  const gravar = async (fica: T | undefined) => {
    if (!linha.ida) throw connectionFailed('cut');
    la.tem = fica;
    la.gravadas += 1;
    if (!linha.volta) throw connectionFailed('cut');
  };
  return { linha, la, ler, gravar };
}

function vinculo() {
  const { linha, la, ler, gravar } = igreja<Vinculo>(PAI);
  const coisa: Coisa<Vinculo> = {
    // A record that is gone is an error here and not an undefined value, since a change needs
    // something to be merged into.
    ler: async () => {
      const tem = await ler();
      if (!tem) throw new ApiError(404, 'Não existe mais.');
      return tem;
    },
    gravar,
    juntar: juntarCampos,
  };
  return { linha, la, coisa };
}

test('a change goes into what stands by then, and the way back takes no more than it', async () => {
  const { la, coisa } = vinculo();
  // A colleague withdraws a right that the open screen still shows.
  la.tem = { ...PAI, podeRetirar: false };
  // Between PAI and the wish only `podeEditar` differs, so the colleague's false in `podeRetirar`
  // stays, both now and on the way back.
  const { volta } = await mudanca(coisa, novaEdicao(PAI), { ...PAI, podeEditar: true }).gravar();
  expect(la.tem).toEqual({ ...PAI, podeRetirar: false, podeEditar: true });
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(la.tem).toEqual({ ...PAI, podeRetirar: false });
});

test('the way back gives way to who has changed the same since, and says so', async () => {
  const { la, coisa } = vinculo();
  const { volta } = await mudanca(coisa, novaEdicao(PAI), { ...PAI, parentesco: 'Tio' }).gravar();
  la.tem = { ...PAI, parentesco: 'Padrinho' };
  // The refusal is a text that `gravar` resolves to, not an error, and nothing is written.
  expect(await volta?.gravar()).toMatch(/^Outra pessoa mudou isto depois/);
  expect(la.tem).toEqual({ ...PAI, parentesco: 'Padrinho' });
});

test('a song that was taken out is back also where somebody has added one since', async () => {
  const { la, ler, gravar } = igreja<string[]>(['A', 'B', 'C']);
  const lista: Coisa<string[]> = {
    ler: async () => (await ler()) ?? [],
    gravar,
    // The songs are plain texts, so each is its own id.
    juntar: (listas) => juntarListas(listas, { id: (item) => item }),
  };
  const tirar = mudanca(lista, novaEdicao(['A', 'B', 'C']), ['A', 'B']);
  const { volta } = await tirar.gravar();
  la.tem = ['A', 'B', 'D'];
  expect(await volta?.gravar()).toBe(VOLTOU);
  // Compared as sets, because the place where C comes back is not what is tested.
  expect(new Set(la.tem)).toEqual(new Set(['A', 'B', 'C', 'D']));

  // Of who has moved it since, the way back takes nothing, and says so.
  const mover = await mudanca(lista, novaEdicao(la.tem), ['D', 'A', 'B', 'C']).gravar();
  // Somebody has put D back at the end, so the order that the way back would undo no longer
  // stands.
  la.tem = ['A', 'B', 'C', 'D'];
  expect(await mover.volta?.gravar()).toMatch(/^Outra pessoa mudou isto depois/);
});

test('what the church has already is neither sent nor taken back', async () => {
  const { la, coisa } = vinculo();
  la.tem = { ...PAI, podeEditar: true };
  const feita = await mudanca(coisa, novaEdicao(PAI), { ...PAI, podeEditar: true }).gravar();
  // Without a write there is no `volta` either: undoing it would take away what somebody else has
  // done.
  expect([la.gravadas, feita.volta]).toEqual([0, undefined]);
});

test('a lost reply is looked for, of the change and of its way back alike', async () => {
  const { linha, la, coisa } = vinculo();
  const edicao = novaEdicao(PAI);
  const escrita = mudanca(coisa, edicao, { ...PAI, podeEditar: true });
  linha.volta = false;
  // Doesn't throw although the reply is lost: the value can be read back and is found there.
  await escrita.gravar();

  la.tem = PAI;
  Object.assign(linha, { ida: true, volta: false });
  const perdida = mudanca(coisa, novaEdicao(PAI), { ...PAI, podeEditar: true });
  const gravada = perdida.gravar();
  // The line goes for good once the write has left.
  await Promise.resolve();
  // Reading is cut only after the change has had its first read; the later one, which looks for
  // the lost reply, is the one to fail.
  await Promise.resolve();
  linha.leitura = false;
  await expect(gravada).rejects.toThrow('Falha de conexão');
  // Not being able to look is an error and must not be told as undefined, which means not found.
  await expect(perdida.procurar()).rejects.toThrow('Falha de conexão');
  linha.leitura = true;
  // Somebody else's change beside it hides nothing.
  la.tem = { ...PAI, podeEditar: true, parentesco: 'Padrasto' };
  const feita = await perdida.procurar();
  // The change stands, but its way back hasn't been taken yet, so there is nothing to find.
  expect(await feita?.volta?.procurar()).toBeUndefined();
  // `linha.volta` is still cut, so this reply is lost as well and the result comes from reading
  // again.
  expect(await feita?.volta?.gravar()).toBe(VOLTOU);
  expect(la.tem).toEqual({ ...PAI, parentesco: 'Padrasto' });
  expect(await feita?.volta?.procurar()).toBe(VOLTOU);
});

test('what never left the phone is not found, and what was corrected after a lost reply is one change', async () => {
  const { linha, la, coisa } = vinculo();
  // Shared by both tries, which is how the second knows that the first may have been sent.
  const edicao = novaEdicao(PAI);
  linha.ida = false;
  const primeira = mudanca(coisa, edicao, { ...PAI, parentesco: 'Tio' });
  await expect(primeira.gravar()).rejects.toThrow();
  expect(await primeira.procurar()).toBeUndefined();

  linha.ida = true;
  // The first try has arrived after all. In a new edit this 'Tio' would pass for somebody else's
  // change and stay; here it is known as one's own and goes back to 'Pai'.
  la.tem = { ...PAI, parentesco: 'Tio' };
  const { volta } = await mudanca(coisa, edicao, { ...PAI, podeEditar: true }).gravar();
  expect(la.tem).toEqual({ ...PAI, podeEditar: true });
  // One way back undoes both tries and leads to where the edit began.
  await volta?.gravar();
  expect(la.tem).toEqual(PAI);
});

test('what is taken back after a lost reply isn’t told as done while it never leaves the phone', async () => {
  const { linha, la, coisa } = vinculo();
  const edicao = novaEdicao(PAI);
  const errada = { ...PAI, podeEditar: true };
  const perdida = mudanca(coisa, edicao, errada).gravar();
  Object.assign(linha, { volta: false });
  await Promise.resolve();
  linha.leitura = false;
  await expect(perdida).rejects.toThrow('Falha de conexão');

  Object.assign(linha, { ida: false, leitura: true });
  // The correction equals what the edit began with. Compared with that alone there would be
  // nothing to send, and it would be told as done while the church still holds `errada`.
  const corrigida = mudanca(coisa, edicao, PAI);
  await expect(corrigida.gravar()).rejects.toThrow('Falha de conexão');
  expect(await corrigida.procurar()).toBeUndefined();
  expect(la.tem).toEqual(errada);
});

test('what is taken back after a lost reply is as a colleague had left it before', async () => {
  const { linha, la, coisa } = vinculo();
  const edicao = novaEdicao(PAI);
  la.tem = { ...PAI, parentesco: 'Padrasto' };
  const perdida = {
    ...coisa,
    // Stores the value and cuts reading in the same step, so the try can't find out that it has
    // arrived.
    gravar: async (fica: Vinculo) => {
      la.tem = fica;
      linha.leitura = false;
      throw connectionFailed('cut');
    },
  };
  await expect(mudanca(perdida, edicao, { ...PAI, parentesco: 'Tio' }).gravar()).rejects.toThrow();
  linha.leitura = true;
  await mudanca(coisa, edicao, { ...PAI, podeEditar: true }).gravar();
  // The screen shows 'Pai' and the lost try left 'Tio', but the untouched field has to return to
  // the colleague's 'Padrasto'.
  expect(la.tem).toEqual({ ...PAI, parentesco: 'Padrasto', podeEditar: true });
});

test('after a lost reply nobody trusts what the phone had before', async () => {
  const { linha, la, coisa } = vinculo();
  const edicao = novaEdicao(PAI);
  // `conhecida` goes on answering PAI after the lost try. The correction is PAI too, so trusting
  // it would leave nothing to send.
  const lembrada: typeof coisa = { ...coisa, conhecida: () => PAI };
  Object.assign(linha, { volta: false, leitura: false });
  await expect(mudanca(lembrada, edicao, { ...PAI, podeEditar: true }).gravar()).rejects.toThrow();
  Object.assign(linha, { volta: true, leitura: true });
  await mudanca(lembrada, edicao, PAI).gravar();
  expect(la.tem).toEqual(PAI);
});

test('whoever must know of another change first is asked, and again only if there is more to know', async () => {
  const { la, coisa } = vinculo();
  const comAviso: typeof coisa = {
    ...coisa,
    // Gets the value at the start and the one that stands now; undefined means that there is
    // nothing to ask.
    avisar: ({ antes, deles }) =>
      deles.parentesco === antes.parentesco
        ? undefined
        : { texto: `Agora é ${deles.parentesco}.`, confirmar: 'Salvar' },
  };
  la.tem = { ...PAI, parentesco: 'Tio' };
  // One write serves all the tries, so that what was accepted with `seguir` is remembered.
  const escrita = mudanca(comAviso, novaEdicao(PAI), { ...PAI, podeEditar: true });
  // Turns the rejection into a value: the question, or undefined if the write went through.
  const pergunta = async () =>
    escrita.gravar().then(
      () => undefined,
      (erro: Pergunta) => erro,
    );
  const primeira = await pergunta();
  // Nothing is written as long as the question is open.
  expect([primeira?.message, la.gravadas]).toEqual(['Agora é Tio.', 0]);
  primeira?.seguir();
  // The yes was given to 'Tio'. 'Padrinho' is news, so the same write has to ask once more.
  la.tem = { ...PAI, parentesco: 'Padrinho' };
  const segunda = await pergunta();
  expect(segunda).toBeInstanceOf(Pergunta);
  segunda?.seguir();
  await escrita.gravar();
  expect(la.tem).toEqual({ ...PAI, parentesco: 'Padrinho', podeEditar: true });
});

test('nobody is asked about what he has sent himself, nor again once he has rewritten what the question was about', async () => {
  const { linha, la, coisa } = vinculo();
  const comAviso: typeof coisa = {
    ...coisa,
    // `escrito` holds what the user has put in the field in question, and a change in it counts as
    // an answer.
    avisar: ({ antes, deles, minha }) =>
      deles.parentesco === antes.parentesco || deles.parentesco === minha.parentesco
        ? undefined
        : {
            texto: `Agora é ${deles.parentesco}.`,
            confirmar: 'Salvar',
            escrito: [minha.parentesco],
          },
  };
  const edicao = novaEdicao(PAI);
  const salvar = (parentesco: string) => mudanca(comAviso, edicao, { ...PAI, parentesco }).gravar();
  linha.ida = false;
  await expect(salvar('Tio')).rejects.not.toBeInstanceOf(Pergunta);
  linha.ida = true;
  la.tem = { ...PAI, parentesco: 'Tio' };
  // 'Tio' differs from both the start and the wish, so `avisar` alone would ask; it is the user's
  // own earlier try, and no question comes.
  await salvar('Avô');
  expect(la.tem.parentesco).toBe('Avô');

  la.tem = { ...PAI, parentesco: 'Padrinho' };
  await expect(salvar('Primo')).rejects.toThrow('Agora é Padrinho.');
  const outroCampo = { ...PAI, parentesco: 'Primo', podeEditar: true };
  // `podeEditar` has changed but `escrito` is still 'Primo', so the question remains.
  await expect(mudanca(comAviso, edicao, outroCampo).gravar()).rejects.toThrow('Agora é Padrinho.');
  await expect(salvar('Primo')).rejects.toThrow('Agora é Padrinho.');
  // `escrito` is now another text, which settles the matter without `seguir`.
  await salvar('Padrinho e primo');
  expect(la.tem.parentesco).toBe('Padrinho e primo');
});

type Aviso = { id: string; titulo: string };

test('what is deleted comes back as it last stood; what somebody else had deleted has no way back', async () => {
  const visto = { id: '1', titulo: 'Ensaio' };
  // The church has a newer title than the screen, which tells the two apart when the record comes
  // back.
  const { la, ler, gravar } = igreja<Aviso>({ ...visto, titulo: 'Ensaio às 19h' });
  const registro = existencia({ ler, apagar: () => gravar(undefined), trazer: gravar });
  const { volta } = await exclusao(registro, visto).gravar();
  expect(la.tem).toBeUndefined();
  await volta?.gravar();
  // Restored from what stood just before the deletion, not from `visto`.
  expect(la.tem).toEqual({ id: '1', titulo: 'Ensaio às 19h' });

  la.tem = undefined;
  expect((await exclusao(registro, { ...visto }).gravar()).volta).toBeUndefined();
});

test('what is deleted again after a lost reply can still be brought back', async () => {
  const visto = { id: '1', titulo: 'Ensaio' };
  const { linha, la, ler, gravar } = igreja<Aviso>(visto);
  const registro = existencia({
    ler,
    // On the first try `volta` is cut, so reading goes with it: the record is deleted and the
    // phone can't make sure. On the second try both work.
    apagar: async () => {
      linha.leitura = linha.volta;
      await gravar(undefined);
    },
    trazer: gravar,
  });
  linha.volta = false;
  await expect(exclusao(registro, visto).gravar()).rejects.toThrow('Falha de conexão');
  Object.assign(linha, { leitura: true, volta: true });
  // The record is gone already, but by one's own first try, so unlike somebody else's deletion
  // this one has a way back.
  const { volta } = await exclusao(registro, visto).gravar();
  await volta?.gravar();
  expect(la.tem).toEqual(visto);
});

test('what comes back in several steps goes on where it stopped', async () => {
  const visto = { id: '1', titulo: 'Ensaio' };
  const { la, ler, gravar } = igreja<Aviso>(visto);
  const passos: string[] = [];
  // Takes the place of `trazer` where bringing back is a write of its own, with its own `gravar`
  // and `procurar`.
  const devolver = ({ titulo }: Aviso) => ({
    gravar: async () => {
      passos.push(titulo);
      if (passos.length === 1) throw connectionFailed('cut');
      return VOLTOU;
    },
    procurar: async () => undefined,
  });
  const registro = existencia({ ler, apagar: () => gravar(undefined), devolver });
  const { volta } = await exclusao(registro, visto).gravar();
  await expect(volta?.gravar()).rejects.toThrow();
  // The record stands again after the broken try. That alone must not count as done, or the
  // remaining steps would be left out.
  la.tem = visto;
  expect(await volta?.gravar()).toBe(VOLTOU);
  // The second entry shows that the steps were run again although the record was there.
  expect(passos).toEqual(['Ensaio', 'Ensaio']);
});

test('what was created goes again, unless somebody has worked on it since', async () => {
  const { la, ler, gravar } = igreja<Aviso>(undefined);
  const registro = existencia({ ler, apagar: () => gravar(undefined), trazer: gravar });
  const criar = async () => {
    await gravar({ id: '1', titulo: 'Ensaio' });
    return { id: '1', titulo: 'Ensaio' };
  };
  // Gives the creation a way back through the record it results in: undoing it means deleting that
  // record.
  const criacao = comVolta({ gravar: criar, procurar: async () => undefined }, () => registro);
  expect(await (await criacao.gravar()).volta?.gravar()).toBe(VOLTOU);
  expect(la.tem).toBeUndefined();

  const { volta } = await criacao.gravar();
  la.tem = { id: '1', titulo: 'Ensaio às 19h' };
  // The title differs from the one that was created, so deleting would destroy somebody else's
  // work; the text comes back and the record stays.
  expect(await volta?.gravar()).toMatch(/^Outra pessoa mudou isto depois/);
  expect(la.tem?.titulo).toBe('Ensaio às 19h');
});
