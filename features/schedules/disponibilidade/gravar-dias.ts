import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import type { Escrita } from '@/core/data/escrita';
import type { HomeData } from '@/core/data/home-data';
import { memberKeys } from '@/core/data/member-keys';
import { exclusao, existencia } from '@/core/data/mudanca';
import { churchDay } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import {
  availabilityKeys,
  deleteMyAvailability,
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

/** Reads the periods anew, for the screens too. */
const relerPeriodos = ({ api, cache, scope }: MemberResources): Promise<Lista> =>
  readNow(cache, myAvailabilityOptions(api, scope));

/**
 * At once, and also when the page has been left meanwhile: who comes back to a list without the new
 * period marks the days a second time.
 */
async function anotar(
  { cache, scope }: MemberResources,
  mudar: (lista: Lista) => Lista,
): Promise<void> {
  const queryKey = availabilityKeys.mine(scope);
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData<Lista>(queryKey, (lista) => lista && mudar(lista));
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

/**
 * Marks days on which the member can't serve. The church takes him or her out of every schedule on
 * them, in all ministries, so a press never marks twice, also where its reply is lost.
 */
export const marcacaoDeDias = (
  resources: MemberResources,
  nova: NovaIndisponibilidade,
  marcacao: Marcacao = novaMarcacao(),
): Escrita<IndisponibilidadeCriada> => ({
  gravar: () => marcar(resources, nova, marcacao),
  procurar: async () => {
    const indisponibilidade = (await relerPeriodos(resources)).find(ehEsta(nova));
    if (!indisponibilidade) return undefined;
    const { servia = [] } = marcacao;
    return { indisponibilidade, datasLiberadas: entre(servia, nova.dataInicio, nova.dataFim) };
  },
});

async function marcar(
  resources: MemberResources,
  nova: NovaIndisponibilidade,
  marcacao: Marcacao,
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
        await exclusaoDoPeriodo(resources, enviada).gravar();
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
}

/** The schedules of those days don't come back; from now on leaders can choose the member again. */
export const exclusaoDoPeriodo = (resources: MemberResources, periodo: Indisponibilidade) =>
  exclusao(
    existencia({
      ler: async () => (await relerPeriodos(resources)).find(({ id }) => id === periodo.id),
      apagar: async ({ id }) => {
        await deleteMyAvailability(resources.api, id);
        await anotar(resources, (lista) => lista.filter((item) => item.id !== id));
      },
    }),
    periodo,
  );
