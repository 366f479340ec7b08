import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { dando, type Escrita, gravarConferindo } from '@/core/data/escrita';
import { meuNome } from '@/core/data/eu';
import { exclusao, existencia, VOLTOU, type Volta } from '@/core/data/mudanca';
import { churchToday } from '@/core/domain/church-time';
import { mesmo } from '@/core/domain/juntar-mudancas';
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

/** A month in which the church lists it; a weekly one stands in each. */
const mesDe = ({ dataInicio }: NovaIndisponibilidade) => (dataInicio ?? churchToday()).slice(0, 7);

const opcoes = (
  { api, scope }: MemberResources,
  ministerioId: string,
  nova: NovaIndisponibilidade,
) => indisponibilidadesOptions(api, scope, ministerioId, mesDe(nova));

const lerRegistros = async (
  resources: MemberResources,
  ministerioId: string,
  nova: NovaIndisponibilidade,
): Promise<readonly RegistroDeIndisponibilidade[]> =>
  (await readNow(resources.cache, opcoes(resources, ministerioId, nova))).registros;

/** Without a reason the church writes one of its own. */
function ehEsta(nova: NovaIndisponibilidade) {
  const pedida = corpoDaIndisponibilidade(nova);
  return (registro: RegistroDeIndisponibilidade): boolean => {
    const dela = corpoDaIndisponibilidade(registro);
    return mesmo({ ...dela, motivo: pedida.motivo && dela.motivo }, pedida);
  };
}

const soOsDias = (registro: RegistroDeIndisponibilidade) => ({
  ...corpoDaIndisponibilidade(registro),
  motivo: null,
  observacao: null,
});

/** Takes a registration back, and tells how many places did not return to the person, if any. */
function voltaDoRegistro(
  resources: MemberResources,
  ministerioId: string,
  registro: RegistroDeIndisponibilidade,
): Volta {
  const { id, nome } = registro;
  const desfazer = () => desfazerIndisponibilidade(resources.api, ministerioId, id);
  const gravar = async () => {
    // Asked once more, the church answers the same.
    const { naoDevolvidos } = await gravarConferindo(desfazer, desfazer);
    if (naoDevolvidos === 0) return VOLTOU;
    const quem = primeiroNome(nome);
    return naoDevolvidos === 1
      ? `Indisponibilidade desfeita, mas 1 posto não voltou para ${quem}: já não estava livre.`
      : `Indisponibilidade desfeita, mas ${naoDevolvidos} postos não voltaram para ${quem}: já não estavam livres.`;
  };
  return {
    gravar,
    procurar: async () => {
      const registros = await lerRegistros(resources, ministerioId, registro);
      return registros.some((um) => um.id === id) ? undefined : gravar();
    },
  };
}

type Registrada = {
  registro: RegistroDeIndisponibilidade;
  /** The places that the person has left. */
  saidas: readonly EscalaAtingida[];
  volta: Volta;
};

/**
 * Records when somebody can't serve: once, whatever becomes of the reply, for it takes people off their
 * schedules. `previstas` are the places that it was going to empty, for replies that are lost.
 */
export function registroDe(
  resources: MemberResources,
  ministerioId: string,
  nova: NovaIndisponibilidade,
  previstas: readonly EscalaAtingida[],
  envios: EnviosDoFormulario<RegistroDeIndisponibilidade>,
): Escrita<Registrada> {
  const { api, cache, scope } = resources;
  let saidas = previstas;
  const criacao = criarConferindo({
    scope,
    pedido: ['indisponibilidade', ministerioId, corpoDaIndisponibilidade(nova)],
    criar: async () => {
      const feita = await registrarIndisponibilidade(api, ministerioId, nova);
      saidas = feita.saidas;
      return feita.registro;
    },
    listar: () => lerRegistros(resources, ministerioId, nova),
    lista: mesDe(nova),
    igual: ehEsta(nova),
    conhecidos: cache.getQueryData<MesDeIndisponibilidades>(
      opcoes(resources, ministerioId, nova).queryKey,
    )?.registros,
    formulario: {
      envios,
      anular: async (demais) => {
        const registros = await lerRegistros(resources, ministerioId, demais);
        const outro = registros.some(
          (um) => um.id !== demais.id && mesmo(soOsDias(um), soOsDias(demais)),
        );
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
  });
  return dando(criacao, (registro) => ({
    registro,
    saidas,
    volta: voltaDoRegistro(resources, ministerioId, registro),
  }));
}

/** The person can be chosen again from now on, and returns to no schedule. */
export const remocaoDe = (
  resources: MemberResources,
  ministerioId: string,
  registro: RegistroDeIndisponibilidade,
) =>
  exclusao(
    existencia({
      ler: async () => {
        const registros = await lerRegistros(resources, ministerioId, registro);
        return registros.find(({ id }) => id === registro.id);
      },
      apagar: ({ id }) => removerIndisponibilidade(resources.api, ministerioId, id),
      trazer: ({ id }) => restaurarIndisponibilidade(resources.api, ministerioId, id),
    }),
    registro,
  );
