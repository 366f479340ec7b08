/*
 * Drives the data layer's reads and writes against a church server that is started afresh for each
 * test. Members sign in through `entrar`, and what one of them writes is often checked through
 * what another one reads. The server takes its time from `hora`, so a test moves the clock by
 * assigning it. Some tests disturb a route's answer, and the write must still end well without
 * being recorded twice. What a test leaves running goes into `fechar`, which is emptied out before
 * the server stops.
 */
import { setTimeout as pausa } from 'node:timers/promises';
import { QueryObserver } from '@tanstack/react-query';
import { createMinistryScheduleStreamAdapter } from '@/core/api/ministry-stream';
import {
  CHURCH_AGENDA_TABLES,
  churchAgendaOptions,
  escalaNoEvento,
  ministryAgendaOptions,
  porDia,
  selectAgenda,
} from '@/core/data/agenda';
import type { QuemEnvia } from '@/core/data/checkin/checkin-writes';
import { checkinKeys, readKidsToday } from '@/core/data/checkin/kids-checkin';
import { kidsCheckoutTargets } from '@/core/data/checkin/kids-checkin-rules';
import { submitKidsCheckin, submitKidsCheckout } from '@/core/data/checkin/kids-checkin-writes';
import { submitServicePresence } from '@/core/data/checkin/presence';
import {
  apagarMensagem,
  enviarMensagem,
  fetchCanais,
  fetchMensagens,
  fetchNaoLidas,
  marcarConversaLida,
} from '@/core/data/conversa/conversations';
import { refreshMemberQuery } from '@/core/data/data-cache';
import { familiaOptions } from '@/core/data/familia';
import { homeOptions } from '@/core/data/home-data';
import { ministryListOptions } from '@/core/data/ministries';
import {
  criarMusica,
  criarPasta,
  excluirMusica,
  fetchLixeira,
  fetchRelatorio,
  repertorioOptions,
  restaurarMusica,
  salvarClassificacoes,
  salvarMusica,
} from '@/core/data/repertoire';
import { importarPlanilha } from '@/core/data/repertoire-import';
import {
  cultoOptions,
  fetchModelosDeRoteiro,
  fetchResumosDasEscalas,
  salvarModeloDeRoteiro,
  salvarMusicasDoCulto,
  salvarRoteiroDoCulto,
} from '@/core/data/services';
import { createVersionWatcher, interessa, lerAtualizacoes } from '@/core/data/version-watcher';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const HOJE = '2026-03-12';
const VIGILIA = `vigilia-${HOJE}`;
const LOUVOR = 'min-louvor';
const ESCALA = `louvor-${HOJE}`;

let igreja: TestChurch;
/**
 * The church's wall-clock time, HH:MM. It is read at each call of `now`, so a new value counts
 * from the next request on.
 */
let hora: string;
let fechar: (() => void)[];

beforeEach(async () => {
  hora = '14:00';
  fechar = [];
  // The offset is written out, so 14:00 is 17:00 UTC whatever time zone the machine is in.
  igreja = await startTestChurch({ now: () => new Date(`${HOJE}T${hora}:00-03:00`) });
});

afterEach(async () => {
  for (const fim of fechar) fim();
  await igreja.stop();
});

/**
 * Looks `igreja` up at each call, because it is another object in every test and has no value yet
 * when this line runs.
 */
const entrar: TestChurch['entrar'] = (...quem) => igreja.entrar(...quem);

/** Waits for what comes by itself. */
async function ate(aconteceu: () => boolean): Promise<void> {
  // There is no limit here: if the condition never comes true, only the test runner's timeout ends
  // the test.
  while (!aconteceu()) await pausa(5);
}

/**
 * Counts what arrived at the server, so a write that was quietly sent twice shows up as 2.
 */
const enviados = (metodo: string, path: string) =>
  igreja.requests.filter((pedido) => pedido.method === metodo && pedido.path === path).length;

test('a member finds the services at which she serves, a visitor what is open to all', async () => {
  const lerAgenda = async ({ client, cache, scope }: QuemEnvia) =>
    selectAgenda(
      await cache.query(churchAgendaOptions(client, scope)),
      await cache.query(ministryAgendaOptions(client, scope)),
      scope.access,
    );
  const ana = await entrar('ana');
  const agenda = await lerAgenda(ana);
  const hoje = porDia(agenda).find(({ dia }) => dia === HOJE)?.itens ?? [];
  const { escalas } = await ana.cache.query(homeOptions(ana.client, ana.scope));
  // The array stands for the whole day: it has one item, and that item falls on the hour of a
  // schedule in which Ana sings. A second item, or one without a match, would make it differ.
  expect(hoje.map((item) => escalaNoEvento(item, escalas)?.funcao)).toEqual(['Vocal']);

  const deFora = await lerAgenda(await entrar('pedro', 'visitor'));
  const encontros = ['Encontro dos Jovens', 'Café dos Homens'];
  const vistos = (itens: typeof agenda) =>
    encontros.filter((titulo) => itens.some((item) => item.titulo === titulo));
  // The titles come out in the order of `encontros`, whatever their order in the agenda.
  expect([vistos(agenda), vistos(deFora)]).toEqual([encontros, ['Café dos Homens']]);
});

test('the mother checks her children in on a bad line, the father takes them home', async () => {
  const [ana, davi] = [await entrar('ana'), await entrar('davi')];
  const { filhos } = await ana.cache.query(familiaOptions(ana.client, ana.scope));
  const criancaIds = filhos.map(({ id }) => id);

  const consertar = igreja.disturb('POST /api/checkin', { kind: 'half' });
  const entrada = await submitKidsCheckin({ ...ana, criancaIds });
  consertar();
  // The answer to the check-in was disturbed, yet it ends as recovered with both children
  // confirmed; the count of 1 below shows that this took no second POST.
  expect(entrada).toMatchObject({ kind: 'recovered', confirmedIds: criancaIds });
  expect(enviados('POST', '/api/checkin')).toBe(1);
  // Checking the same children in again is no error, only marked as already registered.
  const outraVez = await submitKidsCheckin({ ...ana, criancaIds });
  expect(outraVez).toMatchObject({ kind: 'completed', alreadyRegistered: true });

  // The father starts from what the server holds for today, not from the mother's result.
  const criancas = kidsCheckoutTargets(await readKidsToday(davi.client));
  await submitKidsCheckout({ ...davi, criancas });
  // This reads the cache without fetching, so the checkout itself must have left the new state
  // there. Arrays have to match in length: no child remains and exactly two have left.
  expect(davi.cache.getQueryData(checkinKeys.kidsToday(davi.scope))).toMatchObject({
    criancas: [],
    saidas: [{ nome: 'Clara Souza Lima' }, { nome: 'Théo Souza Lima' }],
  });
});

test('a presence is refused before its hour and never recorded twice', async () => {
  // The presence opens at 21:30 while the clock stands at 14:00, hence the 422 below.
  igreja.church.eventos.change(VIGILIA, { hora_checkin_inicio: '21:30' });
  const ana = await entrar('ana');
  await expect(submitServicePresence(ana)).rejects.toMatchObject({ status: 422 });
  // After the refusal the cache still holds a state that tells when the presence opens.
  expect(ana.cache.getQueryData(checkinKeys.servicePresence(ana.scope))).toMatchObject({
    aberta: false,
    abreAs: '21:30',
  });

  // The opening minute itself already counts as open.
  hora = '21:30';
  const naHora = await entrar('ana');
  const consertar = igreja.disturb('POST /api/minha-presenca', { kind: 'nonsense' });
  expect(await submitServicePresence(naHora)).toMatchObject({
    kind: 'recovered',
    estado: { ministerios: [{ nome: 'Louvor', escalado: true }] },
  });
  consertar();
  expect(await submitServicePresence({ ...naHora, previouslyRegistered: true })).toMatchObject({
    kind: 'completed',
    alreadyRegistered: true,
  });
  // Answers alone couldn't reveal a duplicate, so the church's own rows are counted after both
  // submissions.
  expect(igreja.church.presencas.rows().filter((p) => p.evento_id === VIGILIA)).toHaveLength(1);
});

test('the leader keeps the repertoire', async () => {
  const { client, cache, scope } = await entrar('davi');
  const versao = { nome: 'Ao vivo', tom: 'G', bpm: 72, classificacoes: ['Ceia'], referencias: [] };
  const nova = await criarMusica(client, LOUVOR, {
    titulo: 'Hino da manhã',
    artista: 'Coral',
    versoes: [versao],
  });
  // Spreading `nova` sends the first version back as the server returned it; the second is built
  // from the draft, which has no id.
  const mudada = await salvarMusica(client, LOUVOR, nova.id, {
    ...nova,
    album: 'Varanda',
    versoes: [...nova.versoes, { ...versao, nome: 'Acústica', bpm: null }],
  });
  // `{}` matches any object, so this asks for exactly two versions and checks only that the first
  // is unchanged.
  expect(mudada).toMatchObject({ ...nova, album: 'Varanda', versoes: [nova.versoes[0], {}] });
  const pasta = await criarPasta(client, LOUVOR, {
    nome: 'Manhãs',
    itens: [{ musicaId: nova.id, versaoId: mudada.versoes[1]?.id }],
  });

  // With `staleTime: 0` the cached repertoire counts as stale, so each call sees what the write
  // before it did on the server.
  const noRepertorio = async () => {
    const { musicas, pastas } = await cache.query({
      ...repertorioOptions(client, scope, LOUVOR),
      staleTime: 0,
    });
    const naPasta = pastas.find(({ id }) => id === pasta.id)?.itens;
    return [musicas.find(({ id }) => id === nova.id), naPasta];
  };
  expect(await noRepertorio()).toEqual([mudada, pasta.itens]);
  await excluirMusica(client, LOUVOR, nova.id);
  // The folder outlives its song: an empty list means that it is still there, while undefined
  // would mean that it is gone.
  expect(await noRepertorio()).toEqual([undefined, []]);
  expect(await fetchLixeira(client, LOUVOR)).toContainEqual(mudada);
  expect(await restaurarMusica(client, LOUVOR, nova.id)).toEqual(mudada);

  const nomes = ['Natal', 'Ceia'];
  expect(await salvarClassificacoes(client, LOUVOR, nomes)).toEqual(nomes);
  // The first row names the song that already exists, so it updates one song and adds one version;
  // the second has no title and is ignored.
  const linhas = [
    { nomeDaMusica: 'Hino da manhã', artista: 'Coral', nomeDaVersao: 'Coro', bpm: '80' },
    { nomeDaMusica: '', artista: 'Coral' },
  ];
  expect(await importarPlanilha(client, LOUVOR, linhas)).toMatchObject({
    versoesCriadas: 1,
    musicasAtualizadas: 1,
    ignoradas: 1,
  });
});

test('the leader prepares a service, and the team finds it', async () => {
  const [ana, davi] = [await entrar('ana'), await entrar('davi')];
  const { userId } = davi.scope;
  const musicas = [{ musicaId: 'musica-5', versaoId: 'musica-5-acustica', tom: 'Bb' }];
  const roteiro = [
    { id: 'm1', titulo: 'Abertura', duracaoSegundos: 300 },
    { id: 'm2', titulo: 'Louvor', responsavel: 'Davi', musicaId: 'musica-5' },
  ];
  // Both writes come before Ana's first read, so she can find them only through the server.
  await salvarMusicasDoCulto(davi.client, LOUVOR, ESCALA, musicas, userId);
  await salvarRoteiroDoCulto(davi.client, LOUVOR, ESCALA, roteiro, userId);

  const culto = await ana.cache.query(cultoOptions(ana.client, ana.scope, LOUVOR, ESCALA));
  expect(culto).toMatchObject({ nome: 'Vigília da família', podeEditar: false, musicas, roteiro });
  // `podeEditar: false` is more than a hint to the screen: the server itself turns her write down.
  await expect(
    salvarRoteiroDoCulto(ana.client, LOUVOR, ESCALA, [], ana.scope.userId),
  ).rejects.toMatchObject({ status: 403 });
  // The song's title comes from the server, as the leader sent only ids and a key.
  const [resumo] = await fetchResumosDasEscalas(ana.client, LOUVOR, HOJE);
  expect(resumo).toMatchObject({
    escalaId: ESCALA,
    podeConversar: true,
    listaDeMusicas: [{ musicaId: 'musica-5', titulo: 'Barco no Cais' }],
  });
  // The range includes both ends, so the same day twice covers that day's one service.
  const relatorio = await fetchRelatorio(ana.client, LOUVOR, HOJE, HOJE);
  expect(relatorio).toMatchObject({ escalas: 1, ranking: [{ musicaId: 'musica-5', vezes: 1 }] });

  const modelo = await salvarModeloDeRoteiro(davi.client, LOUVOR, {
    nome: 'Vigília',
    itens: roteiro,
  });
  expect(await fetchModelosDeRoteiro(davi.client, LOUVOR)).toContainEqual(modelo);
});

test('a message reaches an open ministry at once, and its deletion too', async () => {
  const [ana, davi] = [await entrar('ana'), await entrar('davi')];
  const ministerios = await ana.cache.query(ministryListOptions(ana.client, ana.scope));
  expect(ministerios.find(({ id }) => id === LOUVOR)?.abas).toContain('conversa');

  const eventos: Record<string, unknown>[] = [];
  const aberto = new AbortController();
  // It isn't awaited here, since the promise lasts as long as the stream; that happens after the
  // abort at the end.
  const seguindo = createMinistryScheduleStreamAdapter()({
    ministryId: LOUVOR,
    api: ana.client,
    signal: aberto.signal,
    notifyTables: () => {},
    emitEvent: (evento) => eventos.push(evento),
  });
  // The first event shows that the stream is open. A message sent earlier could pass before anyone
  // listens.
  await ate(() => eventos.length > 0);

  const canal = `escala:${ESCALA}`;
  // Unread messages may exist already, so the checks below compare with this count.
  const antes = await fetchNaoLidas(ana.client);
  const enviar = () =>
    enviarMensagem(davi.client, LOUVOR, canal, 'Cheguem às 21h', 'c-1', undefined);
  const mensagem = await enviar();
  // The same 'c-1' goes out again and gives back the first message, which is why the total rises
  // by 1 and not by 2.
  expect(await enviar()).toEqual(mensagem);
  await ate(() => eventos.some(({ tipo }) => tipo === 'mensagem'));
  expect((await fetchNaoLidas(ana.client)).total).toBe(antes.total + 1);

  const linha = (await fetchCanais(ana.client, LOUVOR, ana.scope.userId)).find(
    (este) => este.canal === canal,
  );
  expect(linha).toMatchObject({ ultima: mensagem, conjunta: { ministerios: expect.any(Array) } });
  await marcarConversaLida(ana.client, LOUVOR, canal, mensagem.criadaEm);
  // `linha` was read after the message came, so its count includes it. With 5 unread before, 2 of
  // them in this channel, the total becomes 6 and the channel has 3; reading it leaves 5 - 3 + 1 =
  // 3.
  expect((await fetchNaoLidas(ana.client)).total).toBe(antes.total - (linha?.naoLidas ?? 0) + 1);

  await apagarMensagem(davi.client, LOUVOR, canal, mensagem.id);
  await ate(() => eventos.some(({ tipo }) => tipo === 'mensagem_apagada'));
  // A deleted message keeps its place in the list, marked and without its text.
  expect(await fetchMensagens(ana.client, LOUVOR, canal, { limite: 1 })).toMatchObject([
    { id: mensagem.id, apagada: true, texto: '' },
  ]);
  aberto.abort();
  // The stream has to end on the abort, before the server is stopped.
  await seguindo;
});

test('what somebody else changed comes to an open screen by itself', async () => {
  const { client, cache, scope } = await entrar('ana');
  const opcoes = churchAgendaOptions(client, scope);
  // Stands for an open screen: once subscribed, it fetches the agenda and follows the cache.
  const tela = new QueryObserver(cache, opcoes);
  const nomeDaVigilia = () => tela.getCurrentResult().data?.find(({ id }) => id === VIGILIA)?.nome;
  let lerDeNovo = () => {};
  let pronto = false;
  const vigia = createVersionWatcher({
    clock: {
      now: () => 0,
      random: () => 0,
      // Nothing waits for real time: the watcher's next action is kept, and the test runs it when
      // it wants another reading.
      schedule: (acao) => {
        lerDeNovo = acao;
        return () => {};
      },
    },
    lifecycle: { isActive: () => true, subscribe: () => () => {} },
    read: (signal) => lerAtualizacoes(client, signal),
    onChanges: async (mudanca) => {
      if (interessa(mudanca, CHURCH_AGENDA_TABLES)) {
        await refreshMemberQuery(cache, opcoes.queryKey, () => true);
      }
    },
    onBaseline: () => {
      pronto = true;
    },
  });
  fechar.push(
    tela.subscribe(() => {}),
    vigia.stop,
  );
  // The watcher needs its baseline before the event changes; otherwise the new name would belong
  // to the starting point and count as no change.
  await ate(() => pronto && nomeDaVigilia() === 'Vigília da família');

  igreja.church.eventos.change(VIGILIA, { nome: 'Vigília de Páscoa' });
  lerDeNovo();
  await ate(() => nomeDaVigilia() === 'Vigília de Páscoa');
});
