import { hashKey } from '@tanstack/react-query';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo, Pergunta } from '@/core/data/escrita';
import { memberKeys } from '@/core/data/member-keys';
import { ministryShellKeys } from '@/core/data/ministries';
import { VOLTOU, type Volta } from '@/core/data/mudanca';
import { restaurarCulto } from '@/core/data/schedule-month-writes';
import {
  type CultoDoMes,
  type MesDeEscalas,
  mesDeEscalasOptions,
} from '@/core/data/schedule-months';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { semanaEData } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { primeiroNome } from '@/design/kit/nomes';
import {
  cultoEm,
  type MudancaDoMes,
  nomeNaEquipe,
} from '@/features/schedule-building/mes/mudancas';
import {
  type FeitoNoCulto,
  semAMudanca,
  temOutraEscala,
} from '@/features/schedule-building/mes/volta';
import type { MemberResources } from '@/session/member-watcher';

/** A ministry's month, and the leader who builds it. */
export type MesAberto = { resources: MemberResources; ministerioId: string; mes: string };

type Feita = { texto: string; volta?: Volta };

const opcoes = ({ resources: { api, scope }, ministerioId, mes }: MesAberto) =>
  mesDeEscalasOptions(api, scope, ministerioId, mes);

/** What else shows the ministry's schedules. Nobody waits for it. */
function refrescarOResto(aberto: MesAberto) {
  const { cache, scope } = aberto.resources;
  const doMes = hashKey(opcoes(aberto).queryKey);
  cache.invalidateQueries({
    queryKey: ministryShellKeys.ministry(scope, aberto.ministerioId),
    predicate: ({ queryHash }) => queryHash !== doMes,
  });
  cache.invalidateQueries({ queryKey: memberKeys.home(scope) });
}

/** What a leader does to the months, one change at a time, each with its way back. */
export function criarMontagem() {
  /** The last read; none since the last write. */
  let leitura: Promise<MesDeEscalas> | undefined;
  let escreveu = false;

  function ler(aberto: MesAberto, antes = Promise.resolve(true)): Promise<MesDeEscalas> {
    leitura = antes.then(() => readNow(aberto.resources.cache, opcoes(aberto)));
    // Whoever needs it hears of its failure.
    leitura.catch(() => {});
    return leitura;
  }

  function vaiEscrever() {
    leitura = undefined;
    escreveu = true;
  }

  function mudar<R>(aberto: MesAberto, mudanca: MudancaDoMes<R>): Escrita<Feita> {
    let antes: MesDeEscalas | undefined;
    let feita: (resposta: R, emDuvida?: boolean) => Feita;

    async function procurar(): Promise<Feita | undefined> {
      const depois = await ler(aberto);
      const resposta = antes && mudanca.visto(antes, depois);
      if (resposta === undefined) return undefined;
      const achada = feita(resposta, true);
      return mudanca.deQualquerUm ? { texto: achada.texto } : achada;
    }
    async function gravar() {
      const agora = await ler(aberto);
      const cultos = mudanca.cultos(agora);
      antes = agora;
      feita = (resposta, emDuvida) => ({
        texto: mudanca.texto(resposta, agora),
        volta: voltaDe(
          aberto,
          cultos.map((culto) => ({ antes: culto, feito: mudanca.feito(resposta, culto) })),
          emDuvida,
        ),
      });
      vaiEscrever();
      return gravarConferindo(async () => {
        const resposta = await mudanca.gravar(aberto.resources.api, aberto.ministerioId);
        // A month is large: read at known versions, it isn't read again for this very change.
        ler(aberto, watcherGroupOf(aberto.resources.cache).look());
        const daqui = feita(resposta);
        if (!mudanca.soEmParte?.(resposta, agora)) return daqui;
        return (await procurar().catch(() => undefined)) ?? { texto: daqui.texto };
      }, procurar);
    }
    return { gravar, procurar };
  }

  /**
   * Service by service. What a failure leaves is taken back by the next try. `emDuvida`: the answer was lost,
   * and another leader may have done the very same meanwhile.
   */
  function voltaDe(
    aberto: MesAberto,
    mudados: readonly { antes: CultoDoMes; feito: FeitoNoCulto }[],
    emDuvida = false,
  ): Volta {
    const { resources, ministerioId } = aberto;
    const faltam = [...mudados];
    let perguntar = emDuvida;
    /** What doesn't come back, service by service, as it was last seen. */
    const semVolta = new Map<string, string[]>();

    function oQueFalta({ antes, feito }: (typeof mudados)[number], agora: MesDeEscalas) {
      const { eventoId } = antes;
      const esta = cultoEm(agora, eventoId);
      if (!esta) {
        semVolta.set(eventoId, [`o culto de ${semanaEData(antes.data)} (saiu deste mês)`]);
        return undefined;
      }
      if (antes.escalaId && !esta.escalaId && feito.escala !== 'apagada') {
        semVolta.set(eventoId, [`a escala de ${semanaEData(antes.data)} (foi apagada)`]);
        return undefined;
      }
      const { retrato, ficam } = semAMudanca(antes, feito, esta);
      // The team has been invited since, by another leader.
      if (retrato && !feito.escala && esta.status === 'publicada' && antes.status !== 'publicada') {
        semVolta.set(eventoId, ['o que já foi publicado']);
        return undefined;
      }
      const faltaram = ficam.map((quem) => primeiroNome(nomeNaEquipe(agora, quem)) || 'alguém');
      if (temOutraEscala(antes, esta)) faltaram.push('as músicas e o roteiro');
      semVolta.set(eventoId, faltaram);
      return retrato;
    }
    function resumo(): string {
      const faltaram = new Set([...semVolta.values()].flat());
      if (faltaram.size === 0) return VOLTOU;
      // In brackets stands why.
      const porque = [...faltaram].every((um) => um.endsWith(')')) ? '' : SO_EM_PARTE;
      return `Voltou como estava, menos ${juntarNomes([...faltaram])}${porque}.`;
    }

    return {
      gravar: async () => {
        let agora = await ler(aberto);
        for (let culto = faltam[0]; culto; culto = faltam[0]) {
          const este = culto;
          const retrato = oQueFalta(este, agora);
          if (retrato) {
            if (perguntar) {
              throw new Pergunta(DE_QUEM_FOI, 'Desfazer assim mesmo', () => {
                perguntar = false;
              });
            }
            vaiEscrever();
            await gravarConferindo(
              () => restaurarCulto(resources.api, ministerioId, este.antes.eventoId, retrato),
              async () => !oQueFalta(este, await ler(aberto)),
            );
            // The next one goes out whole too, and somebody may be at work there.
            if (faltam.length > 1) agora = await ler(aberto);
          }
          faltam.shift();
        }
        return resumo();
      },
      procurar: async () => {
        const agora = await ler(aberto);
        return faltam.some((culto) => oQueFalta(culto, agora)) ? undefined : resumo();
      },
    };
  }

  return {
    mudar,

    /** For `useAcao`: ends when the month shows what has become of the write. */
    async reler(aberto: MesAberto): Promise<void> {
      await (leitura ?? ler(aberto)).catch(() => {});
      if (escreveu) refrescarOResto(aberto);
      escreveu = false;
    },
  };
}

const DE_QUEM_FOI = 'A conexão caiu nessa hora. Outra pessoa também pode ter feito esta mudança.';
const SO_EM_PARTE = ': outra pessoa mudou a escala, ou não dá mais para servir neste dia';
