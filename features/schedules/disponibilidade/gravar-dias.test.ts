/*
 * Runs the marking and deleting of unavailability periods against a local test church whose
 * replies can be disturbed, with its clock held at 10 March 2027. Each test signs in, loads the
 * home and the list into the cache, and then writes while answers get lost or refused. The checks
 * cover how the write ends and what the cached list shows; the two marking tests also look at the
 * church's own rows.
 */
import { homeOptions } from '@/core/data/home-data';
import {
  availabilityKeys,
  myAvailabilityOptions,
} from '@/features/schedules/disponibilidade/availability-data';
import {
  exclusaoDoPeriodo,
  marcacaoDeDias,
  novaMarcacao,
} from '@/features/schedules/disponibilidade/gravar-dias';
import type { Fault } from '@/local-church/faults';
import { startTestChurch, type TestChurch } from '@/local-church/test-members';

const MINHAS = '/api/indisponibilidades/minhas';
const DOMINGO = { dataInicio: '2027-03-14', dataFim: '2027-03-14', motivo: 'Viagem' };

let igreja: TestChurch;
beforeEach(async () => {
  igreja = await startTestChurch({ now: () => new Date('2027-03-10T10:00:00-03:00') });
});
afterEach(() => igreja.stop());

/**
 * The home has to be cached before the first press: the marking takes the days on which the member
 * serves from it, and they stand in for the released days when the reply is lost.
 */
async function entrarComALista() {
  const { client: api, cache, scope } = await igreja.entrar('ana');
  await cache.fetchQuery(homeOptions(api, scope));
  await cache.fetchQuery(myAvailabilityOptions(api, scope));
  const lista = () =>
    cache
      .getQueryData<{ motivo: string }[]>(availabilityKeys.mine(scope))
      ?.map(({ motivo }) => motivo);
  return { resources: { api, cache, scope }, lista };
}

const naIgreja = () =>
  igreja.church.indisponibilidades
    .rows()
    .filter(({ pessoa_id }) => pessoa_id === 'pessoa-ana')
    .map(({ motivo }) => motivo);
/**
 * In order of first day, as the cached list is sorted after a marking. The church's rows needn't
 * have that order, so both sides are sorted before they are compared.
 */
const TRES = ['Aula de inglês à noite', 'Viagem', 'Plantão no hospital'];

test('while nobody knows whether the days were marked, the next press finds the period', async () => {
  const { resources, lista } = await entrarComALista();
  // A reset lets the church do the work and loses the reply. With the GET refused as well, no
  // check can tell whether the period exists, so both presses in the loop must fail.
  igreja.disturb(`POST ${MINHAS}`, { kind: 'reset' });
  const semLeitura = igreja.disturb(`GET ${MINHAS}`, { kind: 'refused', status: 503 });
  for (const _ of [1, 2]) {
    await expect(marcacaoDeDias(resources, DOMINGO).gravar()).rejects.toThrow();
  }
  semLeitura();
  await expect(marcacaoDeDias(resources, DOMINGO).gravar()).resolves.toMatchObject({
    indisponibilidade: { dataInicio: '2027-03-14', motivo: 'Viagem' },
    // Its reply never came: this is what the home knew.
    datasLiberadas: ['2027-03-14'],
  });
  expect(lista()).toEqual(TRES);
  // Three presses must leave exactly one new row, not one for each.
  expect(naIgreja().sort()).toEqual([...TRES].sort());
});

test('what is corrected after a lost answer takes the place of what was sent', async () => {
  const { resources, lista } = await entrarComALista();
  // Both presses share this object. Through it the second one knows that its period corrects the
  // one sent before and isn't a further one.
  const folha = novaMarcacao();
  igreja.disturb(`POST ${MINHAS}`, { kind: 'reset' }, { times: 1 });
  const semLeitura = igreja.disturb(`GET ${MINHAS}`, { kind: 'refused', status: 503 });
  await expect(marcacaoDeDias(resources, DOMINGO, folha).gravar()).rejects.toThrow();
  semLeitura();
  const corrigida = { dataInicio: '2027-03-28', dataFim: '2027-03-28', motivo: 'Casamento' };
  // The first period did arrive, so it is deleted and the corrected one created. 2027-03-14 comes
  // from the days known before anything was sent and 2027-03-28 from the new reply; the two are
  // merged in order.
  const { datasLiberadas } = await marcacaoDeDias(resources, corrigida, folha).gravar();
  // The place on the first day is gone all the same.
  expect(datasLiberadas).toEqual(['2027-03-14', '2027-03-28']);
  expect(lista()).toEqual(['Aula de inglês à noite', 'Casamento', 'Plantão no hospital']);
  expect(naIgreja()).not.toContain('Viagem');
});

// The flag says whether the deletion counts as done: then the write resolves and the period leaves
// the list, otherwise it rejects and the period stays. 'gone' isn't a disturbed reply but a row
// deleted beforehand, which must count as success.
test.each<[string, Fault | undefined | 'gone', boolean]>([
  ['done', undefined, true],
  ['done, and the reply lost', { kind: 'reset' }, true],
  ['done before, by a press that nobody heard of', 'gone', true],
  ['refused', { kind: 'refused', status: 403 }, false],
  ['not arrived', { kind: 'refused', status: 503 }, false],
])('a deletion that is %s', async (_, fault, apagou) => {
  const { resources, lista } = await entrarComALista();
  const { api, scope } = resources;
  const periodos = await resources.cache.fetchQuery(myAvailabilityOptions(api, scope));
  const plantao = periodos.find(({ id }) => id === 'indisponivel-plantao');
  if (!plantao) throw new Error('The church has changed.');
  if (fault === 'gone') igreja.church.indisponibilidades.delete(plantao.id);
  else if (fault) igreja.disturb(`DELETE ${MINHAS}/*`, fault);
  const fim = exclusaoDoPeriodo(resources, plantao).gravar();
  if (apagou) await fim;
  else await expect(fim).rejects.toThrow();
  expect(lista()?.includes('Plantão no hospital')).toBe(!apagou);
});
