import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { meuNome } from '@/core/data/eu';
import { churchToday } from '@/core/domain/church-time';
import { primeiroNome } from '@/design/kit/nomes';
import {
  corpoDaIndisponibilidade,
  desfazerIndisponibilidade,
  type EscalaAtingida,
  indisponibilidadesOptions,
  type MesDeIndisponibilidades,
  type NovaIndisponibilidade,
  type RegistroDeIndisponibilidade,
  registrarIndisponibilidade,
  removerIndisponibilidade,
  restaurarIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import type { MemberResources } from '@/session/member-watcher';

const opcoes = ({ api, scope }: MemberResources, ministerioId: string, mes: string) =>
  indisponibilidadesOptions(api, scope, ministerioId, mes);

const lerRegistros = async (
  resources: MemberResources,
  ministerioId: string,
  mes: string,
): Promise<readonly RegistroDeIndisponibilidade[]> =>
  (await readNow(resources.cache, opcoes(resources, ministerioId, mes))).registros;

/** A month in which the church lists it; a weekly one stands in each. */
const mesDe = ({ dataInicio }: NovaIndisponibilidade) => (dataInicio ?? churchToday()).slice(0, 7);

/** Without a reason the church writes one of its own. */
function ehEsta(nova: NovaIndisponibilidade) {
  const corpo = corpoDaIndisponibilidade(nova);
  const pedida = JSON.stringify(corpo);
  return (registro: RegistroDeIndisponibilidade): boolean => {
    const dela = corpoDaIndisponibilidade(registro);
    return JSON.stringify({ ...dela, motivo: corpo.motivo && dela.motivo }) === pedida;
  };
}

function mesmosDias(um: RegistroDeIndisponibilidade, outro: RegistroDeIndisponibilidade) {
  const dias = (registro: RegistroDeIndisponibilidade) =>
    JSON.stringify({ ...corpoDaIndisponibilidade(registro), motivo: null, observacao: null });
  return dias(um) === dias(outro);
}

type Registrada = {
  registro: RegistroDeIndisponibilidade;
  saidas: readonly EscalaAtingida[];
};

/** The record, where a press whose reply was lost has made it. */
export async function procurarRegistro(
  resources: MemberResources,
  ministerioId: string,
  nova: NovaIndisponibilidade,
): Promise<RegistroDeIndisponibilidade | undefined> {
  return (await lerRegistros(resources, ministerioId, mesDe(nova))).find(ehEsta(nova));
}

/**
 * Records when somebody can't serve: once, whatever becomes of the reply, for it takes people off their
 * schedules. `previstas` are the places that it was going to empty, for replies that are lost.
 */
export async function registrar(
  resources: MemberResources,
  ministerioId: string,
  nova: NovaIndisponibilidade,
  previstas: readonly EscalaAtingida[],
  envios: EnviosDoFormulario<RegistroDeIndisponibilidade>,
): Promise<Registrada> {
  const { api, cache, scope } = resources;
  const mes = mesDe(nova);
  let saidas = previstas;
  const registro = await criarConferindo({
    scope,
    pedido: ['indisponibilidade', ministerioId, corpoDaIndisponibilidade(nova)],
    criar: async () => {
      const feita = await registrarIndisponibilidade(api, ministerioId, nova);
      saidas = feita.saidas;
      return feita.registro;
    },
    listar: () => lerRegistros(resources, ministerioId, mes),
    lista: mes,
    igual: ehEsta(nova),
    conhecidos: cache.getQueryData<MesDeIndisponibilidades>(
      opcoes(resources, ministerioId, mes).queryKey,
    )?.registros,
    formulario: {
      envios,
      anular: async (demais) => {
        const registros = await lerRegistros(resources, ministerioId, mesDe(demais));
        const outro = registros.some((um) => um.id !== demais.id && mesmosDias(um, demais));
        // While another record keeps the person away, no place must be given back.
        if (outro) await removerIndisponibilidade(api, ministerioId, demais.id);
        else await desfazerIndisponibilidade(api, ministerioId, demais.id);
      },
    },
    autoria: {
      de: ({ registradoPor, em }) => ({ quem: registradoPor, quando: em }),
      eu: () => meuNome(api),
      perguntar: ({ quem = 'outra pessoa' }) => ({
        texto: `Estes dias já foram registrados por ${quem}. Registrar de novo?`,
        confirmar: 'Registrar de novo',
      }),
    },
  }).gravar();
  return { registro, saidas };
}

/** Takes a registration back. Says how many places did not return to the person, if any. */
export async function desfazerRegistro(
  { api }: MemberResources,
  ministerioId: string,
  { id, nome }: RegistroDeIndisponibilidade,
): Promise<string | undefined> {
  const desfazer = () => desfazerIndisponibilidade(api, ministerioId, id);
  // Asked once more, the church answers the same.
  const { naoDevolvidos } = await gravarConferindo(desfazer, desfazer);
  if (naoDevolvidos === 0) return undefined;
  const ficaram =
    naoDevolvidos === 1
      ? `1 posto não voltou para ${primeiroNome(nome)}: já não estava livre.`
      : `${naoDevolvidos} postos não voltaram para ${primeiroNome(nome)}: já não estavam livres.`;
  return `Indisponibilidade desfeita, mas ${ficaram}`;
}

/** Whether the church has the record. */
export async function existeRegistro(
  resources: MemberResources,
  ministerioId: string,
  registro: RegistroDeIndisponibilidade,
): Promise<boolean> {
  const registros = await lerRegistros(resources, ministerioId, mesDe(registro));
  return registros.some(({ id }) => id === registro.id);
}

/** The person can be chosen again from now on, and returns to no schedule. */
export async function remover(
  resources: MemberResources,
  ministerioId: string,
  registro: RegistroDeIndisponibilidade,
): Promise<void> {
  await gravarConferindo(
    () => removerIndisponibilidade(resources.api, ministerioId, registro.id),
    async () => !(await existeRegistro(resources, ministerioId, registro)),
  );
}

/** Brings a removed record back. */
export async function restaurar(
  resources: MemberResources,
  ministerioId: string,
  registro: RegistroDeIndisponibilidade,
): Promise<void> {
  await gravarConferindo(
    () => restaurarIndisponibilidade(resources.api, ministerioId, registro.id),
    () => existeRegistro(resources, ministerioId, registro),
  );
}
