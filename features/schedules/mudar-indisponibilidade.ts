import { ApiError } from '@/core/api/errors';
import { readNow } from '@/core/data/data-cache';
import type { HomeData } from '@/core/data/home-data';
import { memberKeys } from '@/core/data/member-keys';
import { churchDay } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { criarConferindo } from '@/features/management/criar-conferindo';
import type {
  Indisponibilidade,
  IndisponibilidadeCriada,
  NovaIndisponibilidade,
} from '@/features/schedules/indisponibilidade';
import {
  availabilityKeys,
  deleteMyAvailability,
  invalidateAvailabilityRelatedQueries,
  markMyAvailability,
  myAvailabilityOptions,
} from '@/features/schedules/schedule-data';
import type { MemberResources } from '@/session/member-watcher';

type Lista = readonly Indisponibilidade[];

const relerTudo = ({ cache, scope }: MemberResources) =>
  invalidateAvailabilityRelatedQueries(cache, scope, () => true);

/** Reads the periods anew, for the screens too. */
const relerPeriodos = ({ api, cache, scope }: MemberResources): Promise<Lista> =>
  readNow(cache, myAvailabilityOptions(api, scope));

/**
 * The list at once, the rest behind it. Also when the page has been left meanwhile: who comes back
 * to a list without the new period marks the days a second time.
 */
async function anotar(resources: MemberResources, mudar: (lista: Lista) => Lista): Promise<void> {
  const { cache, scope } = resources;
  const queryKey = availabilityKeys.mine(scope);
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData<Lista>(queryKey, (lista) => lista && mudar(lista));
  relerTudo(resources);
}

const porInicio = (a: Indisponibilidade, b: Indisponibilidade) =>
  comparar(a.dataInicio ?? '', b.dataInicio ?? '');

/** What the home says of the period, for a period whose own reply was lost. */
function diasEmQueServia(
  { cache, scope }: MemberResources,
  { dataInicio, dataFim }: NovaIndisponibilidade,
): string[] {
  const escalas = cache.getQueryData<HomeData>(memberKeys.home(scope))?.escalas ?? [];
  const dias = escalas.map(({ data }) => churchDay(data));
  return [...new Set(dias)].filter((dia) => dataInicio <= dia && dia <= dataFim).sort(comparar);
}

/**
 * Marks days on which the member can't serve. The church takes him or her out of every schedule on
 * them, in all ministries, so a press never marks twice, also where its reply is lost.
 */
export async function marcarIndisponibilidade(
  resources: MemberResources,
  nova: NovaIndisponibilidade,
): Promise<IndisponibilidadeCriada> {
  const { api, cache, scope } = resources;
  const { dataInicio, dataFim, motivo } = nova;
  const queryKey = availabilityKeys.mine(scope);
  let datasLiberadas = diasEmQueServia(resources, nova);
  try {
    const indisponibilidade = await criarConferindo({
      scope,
      pedido: ['indisponibilidade', dataInicio, dataFim, motivo],
      criar: async () => {
        const criada = await markMyAvailability(api, nova);
        datasLiberadas = criada.datasLiberadas;
        return criada.indisponibilidade;
      },
      listar: () => relerPeriodos(resources),
      igual: (item) =>
        item.tipo === 'periodo' &&
        item.dataInicio === dataInicio &&
        (item.dataFim ?? item.dataInicio) === dataFim &&
        item.motivo === motivo,
      // An equal period that the phone hasn't read is as good as a new one.
      conhecidos: cache.getQueryData<Lista>(queryKey) ?? [],
    });
    await anotar(resources, (lista) =>
      [...lista.filter(({ id }) => id !== indisponibilidade.id), indisponibilidade].sort(porInicio),
    );
    return { indisponibilidade, datasLiberadas };
  } catch (error) {
    // A right that the member has lost shows in what the page reads.
    if (error instanceof ApiError && error.status === 403) relerTudo(resources);
    throw error;
  }
}

/** The schedules of those days don't come back; from now on leaders can choose the member again. */
export async function apagarIndisponibilidade(
  resources: MemberResources,
  id: string,
): Promise<void> {
  try {
    await deleteMyAvailability(resources.api, id);
  } catch (error) {
    // Gone already: by an earlier press whose reply was lost, or on another phone.
    const sumiu =
      (error instanceof ApiError && error.status === 404) ||
      (await relerPeriodos(resources).then(
        (lista) => !lista.some((item) => item.id === id),
        () => false,
      ));
    if (!sumiu) throw error;
  }
  await anotar(resources, (lista) => lista.filter((item) => item.id !== id));
}
