/*
 * Plays two leaders at work on the same month against a local test church, and checks what is
 * written, told and taken back when their changes cross or an answer is lost. A leader's helpers
 * read the month and build a change from it; `fazer` sends that change and waits for the reread,
 * and the `volta` it gives undoes it. A change keeps the month as it was when it was built, so
 * building one before the other leader acts stands for an old screen. The order of the lines in a
 * test is therefore part of what it tests. Outcomes are read from the church's own rows, not from
 * a leader's cache.
 */
import { ApiError } from '@/core/api/errors';
import { Pergunta } from '@/core/data/escrita';
import { VOLTOU, type Volta } from '@/core/data/mudanca';
import { type CultoDoMes, lerMesDeEscalas } from '@/core/data/schedule-months';
import { criarMontagem } from '@/features/schedule-building/mes/montagem';
import {
  apagarEscala,
  colocar,
  cultoEm,
  type MudancaDoMes,
  montarMes,
  publicarCulto,
  publicarMes,
  tirar,
} from '@/features/schedule-building/mes/mudancas';
import { blocosDoCulto } from '@/features/schedule-building/mes/postos';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const MES = '2027-03';
/** Published, with everybody in it; without a schedule; a draft. */
const DOMINGO = 'culto-2027-03-14';
const VAZIO = 'oracao-2027-03-31';
const RASCUNHO = 'oracao-2027-03-17';
const LER = 'GET /api/ministerios/*/escalas/mes*';

let igreja: TestChurch;
// Each test gets a church of its own, as they delete schedules and move services. The clock stands
// at 10 March, before the services used here.
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/**
 * Looks the row up anew at each call, so it shows the last write. Undefined means that the service
 * has no schedule at all.
 */
const escalaDe = (evento: string) =>
  igreja.church.escalas
    .rows()
    .find((e) => e.ministerio_id === 'min-louvor' && e.quando.evento_id === evento);
/**
 * Gives places as "Bateria lia": `slice(7)` cuts `pessoa-` off the id. An empty list is a schedule
 * with nobody in it, undefined is no schedule, and the tests tell the two apart.
 */
const servem = (evento: string) =>
  escalaDe(evento)?.itens.map(({ funcao, pessoa_id }) => `${funcao} ${pessoa_id.slice(7)}`);
/**
 * A member's confirmation, put straight into the rows, so that no leader's montagem knows of it.
 */
const responder = (evento: string, quem: string) => {
  const escala = escalaDe(evento);
  const itens = escala?.itens.map((i) =>
    i.pessoa_id === `pessoa-${quem}` ? { ...i, confirmada: true } : i,
  );
  igreja.church.escalas.change(escala?.id ?? '', { itens });
};

/** Takes a change back whose answer was lost. */
async function desfazerAssimMesmo(volta: Volta | undefined) {
  // The failure is caught as a value to be looked at. An undo that went through without asking
  // would give a text here, and the next check would fail.
  const pergunta = await volta?.gravar().catch((falha) => falha);
  expect(pergunta).toBeInstanceOf(Pergunta);
  // Clears the doubt inside this same `volta`, so the second `gravar` writes instead of asking
  // again.
  pergunta.seguir();
  return volta?.gravar();
}

/** A leader's phone. */
async function lider(quem: string) {
  const { client: api, cache, scope } = await igreja.entrar(quem);
  // One montagem for each leader: its last read and its mark of having written must not be shared
  // between two phones.
  const montagem = criarMontagem();
  const aberto = { resources: { api, cache, scope }, ministerioId: 'min-louvor', mes: MES };
  const ver = () => lerMesDeEscalas(api, 'min-louvor', MES);

  // `reler` waits for the read that the write has started, so the next step doesn't begin while it
  // is still under way. A refused change rejects before that.
  async function fazer<R>(mudanca: MudancaDoMes<R>) {
    const feita = await montagem.mudar(aberto, mudanca).gravar();
    await montagem.reler(aberto);
    return feita;
  }
  /** It arrives, the answer is lost, and the church can't be asked. Gives what finds it later. */
  async function perder<R>(mudanca: MudancaDoMes<R>) {
    // Does nothing until the write has gone out, because there is no disturbance to lift before.
    let voltar = () => {};
    const { gravar, procurar } = montagem.mudar(aberto, {
      ...mudanca,
      // The order matters. `mudar` reads the month before it calls this, so reads may be refused
      // only from here on; and the real write must have arrived before the answer is lost.
      gravar: async (...onde) => {
        await mudanca.gravar(...onde);
        voltar = igreja.disturb(LER, { kind: 'refused', status: 503 });
        throw new ApiError(0, 'Falha de conexão.');
      },
    });
    // With the month unreadable, looking for the change fails too, and the leader hears of the
    // lost connection.
    await expect(gravar()).rejects.toThrow('Falha de conexão.');
    voltar();
    // Must come from the same `mudar` call as `gravar`, since it compares with the month which
    // that `gravar` read first.
    return procurar;
  }
  // `posto` is a block's key, such as `Bateria#1`. The change is only built here, from the month
  // as it is now; nothing is written until `fazer`. A wrong name throws at once, rather than
  // letting a test pass for the wrong reason.
  async function por(evento: string, posto: string, pessoa: string) {
    const mes = await ver();
    const culto = cultoEm(mes, evento);
    const bloco = culto && blocosDoCulto(culto).find(({ chave }) => chave === posto);
    const escolhida = mes.equipe.find(({ pessoaId }) => pessoaId === `pessoa-${pessoa}`);
    if (!culto || !bloco || !escolhida) throw new Error(`${posto}, ${pessoa}?`);
    return colocar(culto, bloco, escolhida);
  }
  async function deixar(evento: string, pessoa: string) {
    const culto = cultoEm(await ver(), evento);
    const item = culto?.itens.find(({ pessoaId }) => pessoaId === `pessoa-${pessoa}`);
    if (!culto || !item) throw new Error(`${pessoa}?`);
    return tirar(culto, item);
  }
  // Holds the services as they are at this call, which is what the leader counts as having seen.
  const publicarTudo = async () => publicarMes(MES, (await ver()).cultos);
  return { ver, fazer, perder, por, deixar, publicarTudo };
}

test('taken back, a change leaves what another leader and the team have done since', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const antes = servem(DOMINGO);
  const feita = await davi.fazer(await davi.por(DOMINGO, 'Bateria#1', 'lia'));
  expect(feita.texto).toBe('Lia no lugar de Tiago: recebe o convite pelo app');
  await marta.fazer(await marta.deixar(DOMINGO, 'lucas'));
  responder(DOMINGO, 'joana');
  // Lucas's leaving isn't part of Davi's change, so the undo neither reverts it nor names it as
  // something missing.
  expect(await feita.volta?.gravar()).toBe(VOLTOU);
  expect(servem(DOMINGO)).toEqual(antes?.filter((lugar) => lugar !== 'Baixo lucas'));
  const joana = escalaDe(DOMINGO)?.itens.find((i) => i.pessoa_id === 'pessoa-joana');
  // A snapshot of the whole service from before would have wiped this answer out.
  expect(joana?.confirmada).toBe(true);
});

test('nobody comes back into a place that somebody else has by now, nor does a schedule that was deleted', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const feita = await davi.fazer(await davi.deixar(DOMINGO, 'tiago'));
  await marta.fazer(await marta.por(DOMINGO, 'Bateria#1', 'lia'));
  expect(await feita.volta?.gravar()).toMatch(/^Voltou como estava, menos Tiago:/);
  expect(servem(DOMINGO)).toContain('Bateria lia');
  expect(servem(DOMINGO)).not.toContain('Bateria tiago');

  // Both changes are made before anything is deleted, so that each undo meets a schedule that was
  // there when its change was made.
  const outra = await davi.fazer(await davi.deixar(DOMINGO, 'lucas'));
  const publicado = await davi.fazer(await davi.publicarTudo());
  for (const [evento, { volta }] of [
    [DOMINGO, outra],
    [RASCUNHO, publicado],
  ] as const) {
    igreja.church.escalas.delete(escalaDe(evento)?.id ?? '');
    // The reason stands in brackets, so the general explanation isn't added. The days are 14/03
    // and 17/03, hence `1\d`.
    expect(await volta?.gravar()).toMatch(/menos a escala de \w{3} 1\d\/03 \(foi apagada\)\.$/);
    expect(escalaDe(evento)).toBeUndefined();
  }
});

test('whom another leader has moved or taken out since stays where she says, and the rest goes back', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  // The space before the name matters: "joana" ends with "ana" too.
  const lugarDe = (quem: string) => servem(DOMINGO)?.filter((lugar) => lugar.endsWith(` ${quem}`));
  const semTiago = await davi.fazer(await davi.deixar(DOMINGO, 'tiago'));
  await marta.fazer(await marta.por(DOMINGO, 'Baixo#1', 'tiago'));
  expect(await semTiago.volta?.gravar()).toMatch(/^Voltou como estava, menos Tiago:/);
  expect(lugarDe('tiago')).toEqual(['Baixo tiago']);

  const troca = await davi.fazer(await davi.por(DOMINGO, 'Violão#1', 'tiago'));
  expect(troca.texto).toBe('Tiago e Caio trocaram de posto');
  await marta.fazer(await marta.deixar(DOMINGO, 'caio'));
  // Half of the swap goes back: Tiago returns to the bass, while Caio stays out, as Marta has left
  // him.
  expect(await troca.volta?.gravar()).toMatch(/^Voltou como estava, menos Caio:/);
  expect([lugarDe('tiago'), lugarDe('caio')]).toEqual([['Baixo tiago'], []]);

  const semAna = await davi.fazer(await davi.deixar(DOMINGO, 'ana'));
  // The service is now in April, so March no longer has it. The text still names the old day,
  // taken from what Davi saw.
  igreja.church.eventos.change(DOMINGO, { data: '2027-04-04' });
  expect(await semAna.volta?.gravar()).toMatch(
    /menos o culto de Dom \d\d\/03 \(saiu deste mês\)\.$/,
  );
});

test('a deleted schedule comes back with its songs; one that somebody is changing isn’t deleted', async () => {
  const davi = await lider('davi');
  const antes = escalaDe(DOMINGO);
  const visto = cultoEm(await davi.ver(), DOMINGO);
  if (!visto?.escalaId) throw new Error('There is nothing to delete.');
  const apagar = apagarEscala(visto, visto.escalaId);
  const feita = await davi.fazer(apagar);
  expect(escalaDe(DOMINGO)).toBeUndefined();
  await feita.volta?.gravar();
  // Compares the whole row, so id, status and confirmations must come back as well as the people.
  expect(escalaDe(DOMINGO)).toEqual(antes);

  const marta = await lider('marta');
  await marta.fazer(await marta.deixar(DOMINGO, 'lucas'));
  // The same change as before, which still expects Lucas in the schedule. Sent now, it would
  // delete a state that Davi hasn't seen.
  await expect(davi.fazer(apagar)).rejects.toThrow('Confira antes de apagar.');
  expect(servem(DOMINGO)).toHaveLength(6);
});

test('a deleted schedule’s people join the one that another leader has begun since, which stays a draft', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const antes = servem(DOMINGO) ?? [];
  const visto = cultoEm(await davi.ver(), DOMINGO);
  const feita = await davi.fazer(apagarEscala(visto as CultoDoMes, visto?.escalaId ?? ''));
  await marta.fazer(await marta.por(DOMINGO, 'Bateria#1', 'lia'));
  // Tiago's place is Lia's by now, and the songs belonged to the deleted schedule, not to the one
  // Marta began.
  expect(await feita.volta?.gravar()).toMatch(/menos Tiago e as músicas e o roteiro:/);
  expect(servem(DOMINGO)).toEqual(
    expect.arrayContaining(['Bateria lia', ...antes.filter((lugar) => lugar !== 'Bateria tiago')]),
  );
  // The deleted schedule was published, but bringing that status back would show the team a
  // schedule Marta is still working on.
  expect(escalaDe(DOMINGO)?.status).toBe('rascunho');
});

test('a lost answer: what the month shows was done, and can be taken back', async () => {
  const davi = await lider('davi');
  const outro = 'culto-2027-03-21';
  // Without a schedule there, the placing has to begin one, and the undo must then remove it
  // whole.
  igreja.church.escalas.delete(escalaDe(outro)?.id ?? '');
  igreja.disturb('PUT /api/ministerios/*/posto', { kind: 'half' }, { times: 1 });
  // No error reaches the leader: the month is read again, and what it shows supplies the text.
  const feita = await davi.fazer(await davi.por(outro, 'Violão#1', 'davi'));
  expect(feita.texto).toBe('Davi em violão · Ana entrou junto em vocal');
  await desfazerAssimMesmo(feita.volta);
  expect(escalaDe(outro)).toBeUndefined();

  const antes = servem(DOMINGO);
  // `perder` gives back the search, which is run at once, now that the month can be read again.
  const semLucas = await (await davi.perder(await davi.deixar(DOMINGO, 'lucas')))();
  expect(semLucas?.texto).toBe('Lucas saiu de baixo. O posto ficou vago.');
  await desfazerAssimMesmo(semLucas?.volta);
  expect(servem(DOMINGO)).toEqual(antes);

  // Whom another leader places before it is found isn't taken out again.
  const visto = cultoEm(await davi.ver(), DOMINGO) as CultoDoMes;
  const procurar = await davi.perder(apagarEscala(visto, visto.escalaId ?? ''));
  const marta = await lider('marta');
  await marta.fazer(await marta.por(DOMINGO, 'Baixo#1', 'tiago'));
  // Lucas finds his place taken, and Tiago already serves elsewhere that day, so neither goes back
  // to where he was.
  expect(await desfazerAssimMesmo((await procurar())?.volta)).toMatch(/menos Lucas, Tiago e/);
  expect(servem(DOMINGO)?.filter((lugar) => /lucas|tiago/.test(lugar))).toEqual(['Baixo tiago']);
});

test('what is found after a lost answer may be another leader’s, and isn’t taken back without a word', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const semTiago = await davi.deixar(DOMINGO, 'tiago');
  /** His request never leaves the phone, and she does the same before he can look. */
  const dela = async () => {
    // Runs in place of his write, after his montagem has read the month, so her change looks just
    // like his own.
    await marta.fazer(semTiago);
    return true as const;
  };
  const procurar = await davi.perder({ ...semTiago, gravar: dela });
  const achada = await procurar();
  expect(achada?.texto).toBe('Tiago saiu de bateria. O posto ficou vago.');
  // The question isn't answered with `seguir`, so nothing may be written.
  await expect(achada?.volta?.gravar()).rejects.toThrow('Outra pessoa também pode ter feito');
  expect(servem(DOMINGO)).not.toContain('Bateria tiago');
});

test('an undo that fails halfway goes on where it stopped', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  // Emptied, so that the automatic month fills two services and the undo has two steps, of which
  // the second can fail.
  igreja.church.escalas.change(escalaDe(RASCUNHO)?.id ?? '', { itens: [] });
  const feita = await davi.fazer(montarMes(MES, false));
  const montado = servem(VAZIO);
  expect([servem(RASCUNHO)?.length, montado?.length]).toEqual([2, 5]);

  const falha = { kind: 'refused', status: 503 } as const;
  igreja.disturb(`PUT /api/ministerios/*/${VAZIO}/restaurar`, falha, { times: 1 });
  await expect(feita.volta?.gravar()).rejects.toThrow();
  // The first service is done and off the list; the second stays at its head for the next try.
  expect([servem(RASCUNHO), servem(VAZIO)]).toEqual([[], montado]);
  expect(await feita.volta?.procurar()).toBeUndefined();
  // Marta uses the service that is already undone. A retry that began from the start would take
  // Lia out again.
  await marta.fazer(await marta.por(RASCUNHO, 'Vocal#1', 'lia'));
  await feita.volta?.gravar();
  expect([servem(RASCUNHO), servem(VAZIO)]).toEqual([['Vocal lia'], undefined]);
  // With nothing left to undo, the search reports success.
  expect(await feita.volta?.procurar()).toBe(VOLTOU);
});

test('what another leader does meanwhile isn’t told as done from here, and stays', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  igreja.church.escalas.change(escalaDe(RASCUNHO)?.id ?? '', { itens: [] });
  /** His request never leaves the phone, and she is at work before the line is back. */
  const semLinha = <R>(mudanca: MudancaDoMes<R>, dela: () => Promise<unknown>) =>
    davi.fazer({
      ...mudanca,
      gravar: async () => {
        await dela();
        throw new ApiError(0, 'Falha de conexão.');
      },
    });
  const montar = montarMes(MES, false);

  // One person placed isn't a month built, so the failure must come through.
  const porAlguem = async () => marta.fazer(await marta.por(RASCUNHO, 'Vocal#1', 'lia'));
  await expect(semLinha(montar, porAlguem)).rejects.toThrow('Falha de conexão.');
  const publicarUm = async () => {
    const culto = cultoEm(await marta.ver(), RASCUNHO) as CultoDoMes;
    await marta.fazer(publicarCulto(culto, culto.escalaId ?? ''));
  };
  // Makes a second draft before he builds his change. Publishing only one of the two then doesn't
  // count as what he asked for.
  await marta.fazer(await marta.por(VAZIO, 'Violão#1', 'tiago'));
  await expect(semLinha(await davi.publicarTudo(), publicarUm)).rejects.toThrow(
    'Falha de conexão.',
  );
  // Nobody does anything this time; what Marta did earlier was already in his first read and
  // proves nothing.
  await expect(semLinha(montar, async () => {})).rejects.toThrow('Falha de conexão.');

  // The month that she has built and published is as he wanted it, and not his to be taken back.
  const feita = await semLinha(montar, () => marta.fazer(montar));
  expect(feita.texto).toMatch(/^Março montado/);
  expect(feita.volta).toBeUndefined();
  const publicar = await davi.publicarTudo();
  const publicada = await semLinha(publicar, () => marta.fazer(publicar));
  expect(publicada).toEqual({ texto: '1 culto publicado. A equipe já vê no app.' });
});

test('an old screen takes nobody out of a place that another leader has given meanwhile, nor places anybody on another day than it shows', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const noViolao = await davi.por(VAZIO, 'Violão#1', 'lia');
  await marta.fazer(await marta.por(VAZIO, 'Vocal#1', 'lia'));
  // Had it gone through, Lia would have lost the Vocal that Davi's screen never showed.
  await expect(davi.fazer(noViolao)).rejects.toThrow('Confira antes de escolher.');
  expect(servem(VAZIO)).toEqual(['Vocal lia']);
  // Built from a fresh read, the same wish is allowed, and it moves her knowingly.
  await davi.fazer(await davi.por(VAZIO, 'Violão#1', 'lia'));
  expect(servem(VAZIO)).toEqual(['Violão lia']);

  // Where its request is lost, too: what she does then would be found as his, and Tiago sent back to two places.
  const noLugarDeTiago = await davi.por(DOMINGO, 'Bateria#1', 'lia');
  await marta.fazer(await marta.por(DOMINGO, 'Baixo#1', 'tiago'));
  const perdida = davi.fazer({
    ...noLugarDeTiago,
    gravar: async () => {
      await marta.fazer(await marta.por(DOMINGO, 'Bateria#1', 'lia'));
      throw new ApiError(0, 'Falha de conexão.');
    },
  });
  // The refusal speaks of the changed place, not of the lost connection.
  await expect(perdida).rejects.toThrow('Outra pessoa mudou este posto agora há pouco.');

  const naQuarta = await davi.por(VAZIO, 'Baixo#1', 'lucas');
  // The id keeps its old date; just the day of the service changes, from Wednesday to Tuesday.
  igreja.church.eventos.change(VAZIO, { data: '2027-03-30' });
  await expect(davi.fazer(naQuarta)).rejects.toThrow(
    /^Quarta de oração mudou para Ter 30\/03 às \d\d:\d\d\. Confira antes de escolher/,
  );
});

// The flag says whether Marta's write lands before or after Davi's, both after his montagem has
// read the month.
test.each([
  ['just before', true],
  ['just after', false],
])(
  'whom another leader places in the same moment, %s, stays there when this one takes his change back',
  async (_, antes) => {
    const [davi, marta] = [await lider('davi'), await lider('marta')];
    const noViolao = await davi.por(VAZIO, 'Violão#1', 'lia');
    const noVocal = async () => marta.fazer(await marta.por(VAZIO, 'Vocal#1', 'lia'));
    const feita = await davi.fazer({
      ...noViolao,
      gravar: async (...onde) => {
        if (antes) await noVocal();
        const resposta = await noViolao.gravar(...onde);
        if (!antes) await noVocal();
        return resposta;
      },
    });
    expect(servem(VAZIO)).toEqual([antes ? 'Violão lia' : 'Vocal lia']);
    await feita.volta?.gravar();
    // Before: his write moved Lia out of Vocal, and the undo sends her back there, though his
    // first read had her in no place. After: she has already left Violão, so there is nothing of
    // his to revert.
    expect(servem(VAZIO)).toEqual(['Vocal lia']);
  },
);

test('what another leader has shown the team since isn’t emptied by an undo', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  igreja.church.escalas.change(escalaDe(RASCUNHO)?.id ?? '', { itens: [] });
  const feita = await davi.fazer(montarMes(MES, false));
  const montado = servem(VAZIO);
  const culto = cultoEm(await marta.ver(), VAZIO) as CultoDoMes;
  await marta.fazer(publicarCulto(culto, culto.escalaId ?? ''));
  expect(await feita.volta?.gravar()).toMatch(/^Voltou como estava, menos o que já foi publicado:/);
  // The draft is emptied again, while the service Marta published keeps everybody, since the team
  // can see it.
  expect([servem(RASCUNHO), servem(VAZIO)]).toEqual([[], montado]);
});

test('what another leader has published first isn’t this one’s to take back', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const visto = cultoEm(await davi.ver(), RASCUNHO) as CultoDoMes;
  const [doMes, doCulto] = [await davi.publicarTudo(), publicarCulto(visto, visto.escalaId ?? '')];
  const feita = await davi.fazer({
    ...doMes,
    gravar: async (...onde) => {
      // She publishes after his read and before his write. He is told that the service is
      // published, but gets no `volta`, which would hide her work from the team.
      await marta.fazer(doCulto);
      return doMes.gravar(...onde);
    },
  });
  expect(feita).toEqual({ texto: '1 culto publicado. A equipe já vê no app.' });
  await expect(davi.fazer(doCulto)).rejects.toThrow('Este culto já foi publicado.');
});

test('a leader publishes what he has seen, and not what another one is still building', async () => {
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const visto = cultoEm(await davi.ver(), RASCUNHO) as CultoDoMes;
  const [doMes, doCulto] = [await davi.publicarTudo(), publicarCulto(visto, visto.escalaId ?? '')];
  // Begins a draft that wasn't there when Davi built `doMes`; publishing the month now would show
  // it to the team unseen.
  await marta.fazer(await marta.por(VAZIO, 'Violão#1', 'tiago'));
  await expect(davi.fazer(doMes)).rejects.toThrow('Confira antes de publicar.');
  const [alguem] = visto.itens;
  await marta.fazer(await marta.deixar(RASCUNHO, alguem?.pessoaId.slice(7) ?? ''));
  await expect(davi.fazer(doCulto)).rejects.toThrow('Confira antes de publicar.');
  // Neither refusal may leave a part behind: the draft he did know stays unpublished too.
  expect([escalaDe(RASCUNHO)?.status, escalaDe(VAZIO)?.status]).toEqual(['rascunho', 'rascunho']);

  // What she has published meanwhile needs no second look.
  const tudo = await davi.publicarTudo();
  igreja.church.escalas.change(escalaDe(VAZIO)?.id ?? '', { status: 'publicada' });
  const feita = await davi.fazer(tudo);
  expect(feita.texto).toBe('1 culto publicado. A equipe já vê no app.');
  // Takes back just the one he published himself; the service that was published meanwhile stays
  // so.
  await feita.volta?.gravar();
  expect([escalaDe(RASCUNHO)?.status, escalaDe(VAZIO)?.status]).toEqual(['rascunho', 'publicada']);
});
