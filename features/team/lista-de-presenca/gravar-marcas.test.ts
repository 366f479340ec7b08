/*
 * Tries marcacao against a test church, with a leader's cached list on one side and the church's
 * own records on the other. Each test starts a new church whose clock stands still; the helpers
 * open the list, act as another leader or as somebody who checks in, and read back what is on
 * record. The tests follow a writing and its way back when others change the records in between,
 * and when the server refuses.
 */
import { VOLTOU } from '@/core/data/mudanca';
import { listaDePresencaOptions } from '@/features/team/lista-de-presenca/dados';
import { marcacao } from '@/features/team/lista-de-presenca/gravar-marcas';
import {
  comCelulas,
  type ListaDePresenca,
  type Marcas,
  pessoasDoCulto,
} from '@/features/team/lista-de-presenca/regras';
import { corrigirPresenca, presencaNo } from '@/local-church/presenca';
import { presencaId, type StatusDaPresenca } from '@/local-church/registros/agenda';
import { cultoDeHojeId } from '@/local-church/seed/agenda';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const LOUVOR = 'min-louvor';
/**
 * The service of the day at which the church's clock stands.
 */
const eventoId = cultoDeHojeId('2027-03-10');
const FORA = { kind: 'refused', status: 503 } as const;

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/** Davi with the month's list open. */
async function comALista() {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const mes = listaDePresencaOptions(api, scope, LOUVOR, '2027-03');
  const lista = await cache.fetchQuery(mes);
  // Looks in the cache at each call, so it sees marks put in or taken out since; lista stays as it
  // was first read, to compare with.
  const naTela = () => cache.getQueryData<ListaDePresenca>(mes.queryKey) ?? lista;
  // A function, so that each call of marcar starts from the list as it is then, just as a new
  // render of the screen would.
  const aberto = () => ({ ministerioId: LOUVOR, mes: '2027-03', eventoId, lista: naTela() });
  return {
    marcar: (marcas: Marcas, cedendo = false) =>
      marcacao({ api, cache, scope }, aberto(), marcas, { cedendo }),
    naTela,
    /** The list is read again. */
    chegar: (nova: ListaDePresenca) => cache.setQueryData(mes.queryKey, nova),
    lista,
  };
}

/** What another leader marks meanwhile. */
const outro = (quem: string, status: StatusDaPresenca | null) =>
  corrigirPresenca(igreja.church, LOUVOR, eventoId, `pessoa-${quem}`, status);

/**
 * Goes straight into the church's records, so the list that the leader has already read doesn't
 * know of it. It carries no status, and still counts as 'presente'.
 */
const fazerCheckin = (quem: string) =>
  igreja.church.presencas.put({
    id: presencaId(LOUVOR, eventoId, `pessoa-${quem}`),
    ministerio_id: LOUVOR,
    evento_id: eventoId,
    pessoa_id: `pessoa-${quem}`,
    registrada_em: '2027-03-10T12:00:00Z',
  });

/**
 * Asks the church's records and not the cache, in the order of the names given; undefined means
 * that nothing is on record for that person.
 */
const consta = (...quem: string[]) => {
  const culto = igreja.church.eventos.get(eventoId);
  if (!culto) throw new Error('The church has changed.');
  const presenca = presencaNo(igreja.church, LOUVOR, culto);
  return quem.map((um) => presenca(`pessoa-${um}`)?.status);
};

test('everybody present leaves another leader’s mark and a check-in as they are, and so does its way back', async () => {
  const { marcar } = await comALista();
  outro('ana', 'justificada');
  fazerCheckin('tiago');
  const todos: Marcas = {
    'pessoa-ana': 'presente',
    'pessoa-tiago': 'presente',
    'pessoa-lia': 'presente',
  };
  // Of the three marks sent only Lia's takes effect. Ana has another leader's mark and Tiago his
  // check-in, both newer than the list, so for them agora equals antes.
  const { antes, agora, volta } = await marcar(todos, true).gravar();
  expect(consta('ana', 'tiago', 'lia')).toEqual(['justificada', 'presente', 'presente']);
  expect(Object.keys(agora).filter((quem) => agora[quem] !== antes[quem])).toEqual(['pessoa-lia']);
  expect(await volta?.gravar()).toBe(VOLTOU);
  // The way back undoes only what the writing changed: Lia is without a mark again, and the other
  // two aren't touched.
  expect(consta('ana', 'tiago', 'lia')).toEqual(['justificada', 'presente', undefined]);
});

test('a corrected mark goes back to what another leader had set meanwhile', async () => {
  const { marcar } = await comALista();
  outro('ana', 'justificada');
  // Without cedendo the mark replaces 'justificada'. The way back has to lead there, though the
  // leader's list was read before that mark was set.
  const { volta } = await marcar({ 'pessoa-ana': 'falta' }).gravar();
  expect(consta('ana')).toEqual(['falta']);
  await volta?.gravar();
  expect(consta('ana')).toEqual(['justificada']);
});

test('an absence isn’t written over a check-in that the list didn’t show yet, unless it is meant', async () => {
  const { marcar, naTela } = await comALista();
  fazerCheckin('ana');
  const falta = marcar({ 'pessoa-ana': 'falta' });
  await expect(falta.gravar()).rejects.toThrow('Ana Souza fez check-in agora há pouco.');
  expect(consta('ana')).toEqual(['presente']);
  // The refused writing has still brought the check-in into the cached list, so the leader can see
  // it before deciding again.
  const { pessoas } = pessoasDoCulto(naTela().pessoas, eventoId);
  expect(pessoas.find(({ pessoaId }) => pessoaId === 'pessoa-ana')?.celula.status).toBe('presente');

  // By now the list shows it.
  const { volta } = await marcar({ 'pessoa-ana': 'falta' }).gravar();
  expect(consta('ana')).toEqual(['falta']);
  await volta?.gravar();
  // The undo brings the check-in back to light instead of leaving her without a mark.
  expect(consta('ana')).toEqual(['presente']);
});

test('marks that fail don’t stay on the screen, and an undo that stopped half way goes on', async () => {
  const { marcar, naTela, chegar, lista } = await comALista();
  const faltas = marcar({ 'pessoa-ana': 'falta', 'pessoa-tiago': 'falta' });
  const voltarAGravar = igreja.disturb('PUT /api/ministerios/*', FORA);
  await expect(faltas.gravar()).rejects.toThrow();
  expect(naTela()).toEqual(lista);
  // Who checks in meanwhile shows in the list, and stays there.
  const comDavi = comCelulas(lista, eventoId, [{ pessoaId: 'pessoa-davi', status: 'presente' }]);
  // Not awaited yet: the newer list has to arrive while the writing is under way.
  const outraVez = faltas.gravar();
  chegar(comDavi);
  await expect(outraVez).rejects.toThrow();
  // Only the failed marks are taken out. Putting back a copy of the list from before the writing
  // would lose Davi's check-in.
  expect(naTela()).toEqual(comDavi);
  voltarAGravar();
  const { volta } = await faltas.gravar();

  // A single refusal, so the undo of two marks stops half way.
  igreja.disturb('PUT /api/ministerios/*', FORA, { times: 1 });
  await expect(volta?.gravar()).rejects.toThrow();
  // Looking for the undo finds it not complete, so it has to run again; the second run finishes it
  // and answers VOLTOU.
  expect(await volta?.procurar()).toBeUndefined();
  expect(await volta?.gravar()).toBe(VOLTOU);
  expect(consta('ana', 'tiago')).toEqual([undefined, undefined]);
});
