import { ApiError } from '@/core/api/errors';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import type { HomeData } from '@/core/data/home-data';
import { memberKeys } from '@/core/data/member-keys';
import { churchDay } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import {
  availabilityKeys,
  deleteMyAvailability,
  invalidateAvailabilityRelatedQueries,
  markMyAvailability,
  myAvailabilityOptions,
} from '@/features/schedules/disponibilidade/availability-data';
import type {
  Indisponibilidade,
  IndisponibilidadeCriada,
  NovaIndisponibilidade,
} from '@/features/schedules/disponibilidade/indisponibilidade';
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

/** What one opening of the form keeps: whatever is corrected in it, it marks one period. */
export type Marcacao = {
  readonly envios: EnviosDoFormulario<Indisponibilidade>;
  /** The days of the member's schedules before anything was sent, for replies that are lost. */
  servia?: readonly string[];
};

export const novaMarcacao = (): Marcacao => ({ envios: novosEnvios() });

function diasEmQueServe({ cache, scope }: MemberResources): string[] {
  const escalas = cache.getQueryData<HomeData>(memberKeys.home(scope))?.escalas ?? [];
  return [...new Set(escalas.map(({ data }) => churchDay(data)))].sort(comparar);
}

const ehEsta =
  ({ dataInicio, dataFim, motivo }: NovaIndisponibilidade) =>
  (item: Indisponibilidade): boolean =>
    item.tipo === 'periodo' &&
    item.dataInicio === dataInicio &&
    (item.dataFim ?? item.dataInicio) === dataFim &&
    item.motivo === motivo;

const entre = (dias: readonly string[], de = '', ate = de) =>
  dias.filter((dia) => de <= dia && dia <= ate);

/** The period, where a press whose reply was lost has marked it. */
export async function procurarMarcacao(
  resources: MemberResources,
  nova: NovaIndisponibilidade,
  { servia = [] }: Marcacao,
): Promise<IndisponibilidadeCriada | undefined> {
  const indisponibilidade = (await relerPeriodos(resources)).find(ehEsta(nova));
  if (!indisponibilidade) return undefined;
  relerTudo(resources);
  return { indisponibilidade, datasLiberadas: entre(servia, nova.dataInicio, nova.dataFim) };
}

/**
 * Marks days on which the member can't serve. The church takes him or her out of every schedule on
 * them, in all ministries, so a press never marks twice, also where its reply is lost.
 */
export async function marcarIndisponibilidade(
  resources: MemberResources,
  nova: NovaIndisponibilidade,
  marcacao: Marcacao = novaMarcacao(),
): Promise<IndisponibilidadeCriada> {
  const { api, cache, scope } = resources;
  const { dataInicio, dataFim, motivo } = nova;
  const queryKey = availabilityKeys.mine(scope);
  marcacao.servia ??= diasEmQueServe(resources);
  const { servia } = marcacao;
  let datasLiberadas = entre(servia, dataInicio, dataFim);
  const criar = async () => {
    const criada = await markMyAvailability(api, nova);
    datasLiberadas = criada.datasLiberadas;
    return criada.indisponibilidade;
  };
  try {
    const indisponibilidade = await criarConferindo({
      scope,
      pedido: ['indisponibilidade', dataInicio, dataFim, motivo],
      criar,
      listar: () => relerPeriodos(resources),
      igual: ehEsta(nova),
      // An equal period that the phone hasn't read is as good as a new one.
      conhecidos: cache.getQueryData<Lista>(queryKey) ?? [],
      formulario: {
        envios: marcacao.envios,
        // A period can't be changed. Deleted, it doesn't give back the places that it took.
        corrigir: async (enviada) => {
          await apagarIndisponibilidade(resources, enviada.id);
          const criada = await criar();
          const jaLiberadas = entre(servia, enviada.dataInicio, enviada.dataFim);
          datasLiberadas = [...new Set([...jaLiberadas, ...datasLiberadas])].sort(comparar);
          return criada;
        },
      },
    }).gravar();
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

/** Whether a press whose reply was lost has deleted it, or somebody else has. */
export async function procurarExclusao(resources: MemberResources, id: string): Promise<boolean> {
  const sumiu = !(await relerPeriodos(resources)).some((item) => item.id === id);
  if (sumiu) relerTudo(resources);
  return sumiu;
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
