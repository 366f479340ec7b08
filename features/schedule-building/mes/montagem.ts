import { hashKey } from '@tanstack/react-query';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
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
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { primeiroNome } from '@/design/kit/nomes';
import {
  cultoEm,
  type MudancaDoMes,
  nomeNaEquipe,
} from '@/features/schedule-building/mes/mudancas';
import { semAMudanca, temOutraEscala } from '@/features/schedule-building/mes/volta';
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
    let feita: (resposta: R, depois: Promise<MesDeEscalas>) => Feita;

    async function procurar(): Promise<Feita | undefined> {
      const depois = await ler(aberto);
      const resposta = antes && mudanca.visto(antes, depois);
      if (resposta === undefined) return undefined;
      const achada = feita(resposta, Promise.resolve(depois));
      return mudanca.deQualquerUm ? { texto: achada.texto } : achada;
    }
    async function gravar() {
      const agora = await ler(aberto);
      const cultos = mudanca.cultos(agora);
      antes = agora;
      feita = (resposta, depois) => ({
        texto: mudanca.texto(resposta, agora),
        volta: voltaDe(
          aberto,
          mudanca,
          cultos.map((culto) => mudanca.antes?.(culto, resposta) ?? culto),
          depois,
        ),
      });
      vaiEscrever();
      return gravarConferindo(async () => {
        const resposta = await mudanca.gravar(aberto.resources.api, aberto.ministerioId);
        // A month is large: read at known versions, it isn't read again for this very change.
        return feita(resposta, ler(aberto, watcherGroupOf(aberto.resources.cache).look()));
      }, procurar);
    }
    return { gravar, procurar };
  }

  /** Service by service. What a failure leaves is taken back by the next try. */
  function voltaDe(
    aberto: MesAberto,
    { alcance }: Pick<MudancaDoMes, 'alcance'>,
    cultos: readonly CultoDoMes[],
    leituraDeDepois: Promise<MesDeEscalas>,
  ): Volta {
    const { resources, ministerioId } = aberto;
    const faltam = [...cultos];
    const semLugar = new Set<string>();
    let semMusicas = false;
    let jaPublicado = false;
    let depois: MesDeEscalas | undefined;

    function oQueFalta(antes: CultoDoMes, agora: MesDeEscalas) {
      const ficou = depois && cultoEm(depois, antes.eventoId);
      const esta = cultoEm(agora, antes.eventoId);
      if (!ficou || !esta) return undefined;
      const volta = semAMudanca({ antes, depois: ficou, agora: esta }, alcance);
      // The team has been invited since, by another leader.
      if (volta.retrato && esta.status === 'publicada' && ficou.status === 'rascunho') {
        jaPublicado = true;
        return undefined;
      }
      for (const pessoaId of volta.semLugar) semLugar.add(pessoaId);
      semMusicas ||= temOutraEscala(antes, esta);
      return volta.retrato;
    }
    function resumo(agora: MesDeEscalas): string {
      const faltaram = [...semLugar].map((id) => primeiroNome(nomeNaEquipe(agora, id)) || 'alguém');
      if (semMusicas) faltaram.push('as músicas e o roteiro');
      if (jaPublicado) faltaram.push('o que já foi publicado');
      if (faltaram.length === 0) return VOLTOU;
      return `Voltou como estava, menos ${juntarNomes(faltaram)}: ${SO_EM_PARTE}.`;
    }

    async function gravar() {
      let agora = await ler(aberto);
      depois ??= await leituraDeDepois.catch(() => agora);
      for (let culto = faltam[0]; culto; culto = faltam[0]) {
        const antes = culto;
        const retrato = oQueFalta(antes, agora);
        if (retrato) {
          vaiEscrever();
          await gravarConferindo(
            () => restaurarCulto(resources.api, ministerioId, antes.eventoId, retrato),
            async () => !oQueFalta(antes, await ler(aberto)),
          );
          // The next one goes out whole too, and somebody may be at work there.
          if (faltam.length > 1) agora = await ler(aberto);
        }
        faltam.shift();
      }
      return resumo(agora);
    }
    return {
      gravar,
      procurar: async () => {
        const agora = await ler(aberto);
        // Without a look at the month after the change, nothing has been sent either.
        if (!depois || faltam.some((culto) => oQueFalta(culto, agora))) return undefined;
        return resumo(agora);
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

const SO_EM_PARTE = 'outra pessoa mudou a escala, ou não dá mais para servir neste dia';
