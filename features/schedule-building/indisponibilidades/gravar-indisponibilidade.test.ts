/*
 * Exercises registroDe and remocaoDe against a test church that is started anew for each test, and
 * judges them by the church's own rows and schedules, not only by what the calls return. Replies
 * are lost or spoiled on purpose after the church has been reached, then the same work is sent or
 * looked up again. Between the steps the tests count absences and look at who still stands in the
 * schedule of 14 March 2027. The function that disturb returns has to be called before the next
 * attempt, or that attempt meets the same disturbance.
 */
import { ApiError } from '@/core/api/errors';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { VOLTOU } from '@/core/data/mudanca';
import {
  registroDe,
  remocaoDe,
} from '@/features/schedule-building/indisponibilidades/gravar-indisponibilidade';
import {
  indisponibilidadesOptions,
  lerIndisponibilidades,
  type NovaIndisponibilidade,
  type RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

let igreja: TestChurch;
beforeEach(async () => {
  // The church's clock stands four days before Sunday 14 March 2027, so that the service used
  // below is still to come.
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T13:00:00Z') });
});
afterEach(() => igreja.stop());

test('an absence corrected after a lost reply is one absence, and empties each place once', async () => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const { indisponibilidades, escalas } = igreja.church;
  // Both sends share these `envios`, as two presses in one open form do. With a new set for each,
  // nothing would tie the corrected absence to the one already sent.
  const envios = novosEnvios<RegistroDeIndisponibilidade>();
  const domingo = { dataInicio: '2027-03-14', dataFim: '2027-03-14' };
  const nova: NovaIndisponibilidade = { pessoaId: 'pessoa-ana', tipo: 'periodo', ...domingo };
  const enviar = (motivo?: string) =>
    registroDe({ api, cache, scope }, 'min-louvor', { ...nova, motivo }, [], envios).gravar();
  const noDomingo = () =>
    indisponibilidades
      .rows()
      .filter(
        ({ pessoa_id, data_inicio }) => `${pessoa_id} ${data_inicio}` === 'pessoa-ana 2027-03-14',
      );

  // It arrives, and neither its reply nor the reading after it comes through.
  let voltarALer = () => {};
  const { post } = api;
  // Just the first post is replaced. The real request still reaches the church; then reading the
  // month is refused with 503 and the caller gets an ApiError in place of the reply, so it can't
  // find out what happened.
  jest.spyOn(api, 'post').mockImplementationOnce(async (...pedido) => {
    await post(...pedido);
    voltarALer = igreja.disturb('GET /api/ministerios/*/*', { kind: 'refused', status: 503 });
    throw new ApiError(0, '');
  });
  await expect(enviar()).rejects.toThrow();
  voltarALer();
  expect(noDomingo()).toHaveLength(1);

  const { registro, saidas } = await enviar('Viagem');
  // `previstas` was passed empty, so these two roles can only come from the reply to the second
  // send.
  expect(saidas.map(({ funcao }) => funcao)).toEqual(['Vocal', 'Teclado']);
  expect(noDomingo().map(({ id, motivo }) => [id, motivo])).toEqual([[registro.id, 'Viagem']]);
  expect(escalas.get('louvor-2027-03-14')?.itens.map(({ pessoa_id }) => pessoa_id)).not.toContain(
    'pessoa-ana',
  );
});

test('whoever two leaders record as away at once stays off the schedules, and both records stand', async () => {
  const { indisponibilidades, escalas } = igreja.church;
  const nova: NovaIndisponibilidade = {
    pessoaId: 'pessoa-ana',
    tipo: 'periodo',
    dataInicio: '2027-03-14',
    dataFim: '2027-03-14',
  };
  // Each leader has a client, cache and scope of their own. The record is sent only when the
  // returned function is called.
  const lider = async (quem: string) => {
    const { client: api, cache, scope } = await igreja.entrar(quem);
    // The screen shows the month, and the form stands open.
    await readNow(cache, indisponibilidadesOptions(api, scope, 'min-louvor', '2027-03'));
    const envios = novosEnvios<RegistroDeIndisponibilidade>();
    return () => registroDe({ api, cache, scope }, 'min-louvor', nova, [], envios).gravar();
  };
  // Both have read the month before either records, so neither reading can hold the other's
  // record.
  const [davi, marta] = [await lider('davi'), await lider('marta')];
  const antes = indisponibilidades.rows().length;
  await marta();
  await davi();
  // Two equal absences from two leaders are two rows; the later one is not taken for a repetition
  // of the earlier.
  expect(indisponibilidades.rows()).toHaveLength(antes + 2);
  expect(escalas.get('louvor-2027-03-14')?.itens.map(({ pessoa_id }) => pessoa_id)).not.toContain(
    'pessoa-ana',
  );
});

test('what is taken back over a lost reply is known as taken back, and gives the places back once', async () => {
  const { client: api, cache, scope } = await igreja.entrar('davi');
  const resources = { api, cache, scope };
  const { indisponibilidades, escalas } = igreja.church;
  const servem = () => escalas.get('louvor-2027-03-14')?.itens.map(({ pessoa_id }) => pessoa_id);
  // Taken before anything is recorded, as the measure for what must be restored.
  const antes = servem();
  const domingo = { dataInicio: '2027-03-14', dataFim: '2027-03-14' };
  const nova: NovaIndisponibilidade = { pessoaId: 'pessoa-ana', tipo: 'periodo', ...domingo };
  const { volta } = await registroDe(resources, 'min-louvor', nova, [], novosEnvios()).gravar();
  expect(servem()).not.toContain('pessoa-ana');
  const voltou = igreja.disturb('POST /api/ministerios/*/indisponibilidades/*/desfazer', {
    kind: 'half',
  });
  await expect(volta.gravar()).rejects.toThrow();
  voltou();
  // The record is gone from the month, so `procurar` sends the same undoing again, and VOLTOU
  // means that no place was left unreturned.
  expect(await volta.procurar()).toBe(VOLTOU);
  // Sorting leaves the order of places out of it but keeps repeats, so a place given back twice
  // would fail here.
  expect(servem()?.sort()).toEqual(antes?.sort());

  const { registros } = await lerIndisponibilidades(api, 'min-louvor', '2027-03');
  const viagem = registros.find(({ id }) => id === 'indisponivel-viagem');
  if (!viagem) throw new Error('The church has changed.');
  const { volta: trazer } = await remocaoDe(resources, 'min-louvor', viagem).gravar();
  expect(indisponibilidades.get(viagem.id)).toBeUndefined();
  // Were there no `volta`, the optional call would give undefined and fail the comparison.
  expect(await trazer?.gravar()).toBe(VOLTOU);
  expect(indisponibilidades.get(viagem.id)).toBeDefined();
});
