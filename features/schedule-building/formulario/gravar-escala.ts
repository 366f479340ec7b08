import type { ApiClient } from '@/core/api/client';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo, Pergunta } from '@/core/data/escrita';
import { novaEdicao } from '@/core/data/mudanca';
import { mesDeEscalasOptions } from '@/core/data/schedule-months';
import { type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { prepararEnvio, semAsMinhas } from '@/core/domain/tentativas';
import { criadorDoMinisterio } from '@/features/schedule-building/formulario/criar-do-ministerio';
import {
  atualizarEscala,
  criarEscala,
  escalaCompletaOptions,
} from '@/features/schedule-building/formulario/escala-completa';
import {
  type Escala,
  escalaDe,
  escaladosPorOutros,
  juntarEscalas,
} from '@/features/schedule-building/formulario/juntar-escalas';
import {
  mudou,
  musicasMudaram,
  pedidoDoRascunho,
  type RascunhoDaEscala,
  rascunhoDaEscala,
  roteiroMudou,
  semSobras,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import { type ListasDoCulto, mudancasDoCulto } from '@/features/services/gravar-culto';
import type { MemberResources } from '@/session/member-watcher';

export type EscalaParaGravar = {
  resources: MemberResources;
  ministerioId: string;
  tipo: TipoDaEscala;
  inicial: RascunhoDaEscala;
  /** The schedule that is edited; none for a new one. */
  escalaId?: string;
  /** The service that it is for, and its month. */
  culto?: { eventoId: string; mes: string };
};

const SALVA = 'Escala salva.';
const APAGADA = 'Outra pessoa apagou esta escala. Criar de novo com o que está aqui?';

/**
 * Saves a form's schedule: its people, then its songs, then its order of service. All of them go out
 * whole, so each save reads what there is and joins it with what was changed here. What the church has
 * acknowledged counts as saved, part by part, and nothing else does.
 */
export function criarGravador(form: EscalaParaGravar) {
  const { ministerioId, tipo, culto } = form;
  const { cache, scope } = form.resources;
  /** Something has left the phone that the church hasn't acknowledged. */
  let saiu = false;
  const api: ApiClient = {
    ...form.resources.api,
    post: (...pedido) => {
      saiu = true;
      return form.resources.api.post(...pedido);
    },
    put: (...pedido) => {
      saiu = true;
      return form.resources.api.put(...pedido);
    },
  };
  const resources = { ...form.resources, api };
  const criarDoMinisterio = criadorDoMinisterio(resources, ministerioId);
  let { escalaId } = form;
  /** The draft as the church has it, and as it is to be. */
  let base = semSobras(form.inicial);
  let pedida = base;
  /**
   * What the schedule was made from here. Another leader may make the service's own one first: then it
   * stays as it is where nothing was chosen here, and whoever publishes it does so.
   */
  let edicao = novaEdicao<Escala>({
    ...escalaDe(base),
    publicar: escalaId !== undefined && base.publicar,
  });
  let listas = { musicas: novaEdicao(base.musicas), roteiro: novaEdicao(base.roteiro) };
  /** Looks for the last write, while it isn't known what became of it. Says whether the church has it. */
  let procurarUltima: (() => Promise<boolean>) | undefined;
  let aviso: string | undefined;
  /** Whom the leader publishes knowing that somebody else has placed them. */
  let sabidos: ReadonlySet<string> = new Set();

  const semDuvida = () => {
    procurarUltima = undefined;
    saiu = false;
  };

  /** Sends a part of it. Also where it turns out later that it has arrived, `gravada` hears of it. */
  async function enviar<T>(escrita: Escrita<T>, gravada: (feita: T) => void): Promise<void> {
    const chegou = (feita: T) => {
      semDuvida();
      gravada(feita);
      escrita.encerrar?.();
    };
    const procurar = async () => {
      const achada = await escrita.procurar();
      // Another save has gone out meanwhile: what is found out about this one says nothing of it.
      if (procurarUltima !== procurar) return false;
      if (achada === undefined) semDuvida();
      else chegou(achada);
      return achada !== undefined;
    };
    procurarUltima = procurar;
    try {
      chegou(await escrita.gravar());
    } catch (erro) {
      if (!saiu || !isAmbiguousWriteError(erro)) semDuvida();
      throw erro;
    }
  }

  async function idDoCulto(): Promise<string | undefined> {
    if (!culto) return undefined;
    const { cultos } = await readNow(
      cache,
      mesDeEscalasOptions(api, scope, ministerioId, culto.mes),
    );
    return cultos.find(({ eventoId }) => eventoId === culto.eventoId)?.escalaId;
  }

  async function lerEscala(): Promise<{ id: string; escala: Escala } | undefined> {
    const id = escalaId ?? (await idDoCulto());
    if (id === undefined) return undefined;
    const lida = await readNow(cache, escalaCompletaOptions(api, scope, ministerioId, id));
    return { id, escala: escalaDe(semSobras(rascunhoDaEscala(lida))) };
  }

  /** Whoever publishes invites all that are in it, also whom another leader has placed since the form opened. */
  async function perguntarPorOutros(mudancas: Mudancas<Escala>): Promise<void> {
    const outros = escaladosPorOutros(mudancas);
    if (outros.every((pessoaId) => sabidos.has(pessoaId))) return;
    const doMes = mesDeEscalasOptions(api, scope, ministerioId, pedida.data.slice(0, 7));
    const { equipe } = await readNow(cache, doMes);
    const nomes = equipe.flatMap(({ pessoaId, nome }) => (outros.includes(pessoaId) ? nome : []));
    throw new Pergunta(
      `Outra pessoa também escalou ${juntarNomes(nomes) || 'mais gente'}. Publicar assim?`,
      'Publicar',
      () => {
        sabidos = new Set(outros);
      },
    );
  }

  function mudancaDaEscala(minha: Escala): Escrita<{ id: string }> {
    const { antes, tentativas } = edicao;

    /** What was sent last, where the church has it, with whatever others have changed since. */
    async function procurar(): Promise<{ id: string } | undefined> {
      const [ultima] = tentativas;
      const atual = await lerEscala();
      if (!atual || !ultima || !mesmo(ultima.minha, minha)) return undefined;
      const { enviada, havia } = ultima;
      const comigo = juntarEscalas({ antes: havia, deles: atual.escala, minha: enviada });
      return mesmo(comigo, atual.escala) ? atual : undefined;
    }

    async function gravar(outraVez = false): Promise<{ id: string }> {
      const atual = await lerEscala();
      const mudancas = { antes, deles: atual?.escala ?? antes, minha };
      const { deles } = mudancas;
      if (minha.publicar && !antes.publicar && !deles.publicar) {
        const semMim = semAsMinhas(deles, tentativas, juntarEscalas);
        await perguntarPorOutros({ ...mudancas, deles: semMim });
      }
      const { enviada } = prepararEnvio(mudancas, tentativas, juntarEscalas);
      const pedido = pedidoDoRascunho({ ...pedida, ...enviada }, tipo, {
        nova: !atual,
        eventoId: culto?.eventoId,
      });
      try {
        return await gravarConferindo(
          () =>
            atual
              ? atualizarEscala(api, ministerioId, atual.id, pedido)
              : criarEscala(api, ministerioId, pedido),
          procurar,
          // Two leaders at once, and not an answer to the first of two presses.
          { recusaVale: true },
        );
      } catch (erro) {
        const jaTem = !atual && erro instanceof ApiError && erro.status === 409;
        // Another leader has made the service's schedule in this very moment.
        if (jaTem && !outraVez) return gravar(true);
        throw erro;
      }
    }
    return { gravar: () => gravar(), procurar };
  }

  async function salvarEscala() {
    const minha = escalaDe(pedida);
    const { repetir, repetirAte } = pedida;
    const gravada = (id: string, escala: Escala) => {
      escalaId = id;
      edicao = novaEdicao(escala);
      base = { ...base, ...escala, repetir, repetirAte };
    };
    if (escalaId === undefined && !culto) {
      await enviar(criarDoMinisterio(pedida), (criada) => {
        aviso = criada.aviso;
        gravada(criada.id, criada.escala);
      });
      if (mesmo(edicao.antes, minha)) return;
    }
    await enviar(mudancaDaEscala(minha), ({ id }) => gravada(id, minha));
  }

  /** All that stands in the form is new to the church then, and to whatever she has made since. */
  function recomecar() {
    escalaId = undefined;
    base = { ...base, itens: [], musicas: [], roteiro: [] };
    edicao = novaEdicao<Escala>({ ...escalaDe(base), publicar: false });
    listas = { musicas: novaEdicao(base.musicas), roteiro: novaEdicao(base.roteiro) };
  }

  function perguntarSeSumiu(erro: unknown): never {
    const sumiu = escalaId !== undefined && erro instanceof ApiError && erro.status === 404;
    throw sumiu ? new Pergunta(APAGADA, 'Criar de novo', recomecar) : erro;
  }

  return {
    /** None until the church has it. */
    escalaId: () => escalaId,
    /** Whether leaving the form would lose something. */
    mudou: (rascunho: RascunhoDaEscala) => mudou(semSobras(rascunho), base),
    /** A save is under way, or nobody knows what became of it. */
    emDuvida: () => procurarUltima !== undefined,
    /** A save has gone out whose schedule may be the one that there is now. */
    jaEnviou: () => edicao.tentativas.length > 0 || escalaId !== undefined,
    /** What the leader must know of a schedule that is saved. */
    aviso: () => aviso,

    /** The songs and the order, where they could only be read after the form had opened. */
    comecarListas({ musicas, roteiro }: ListasDoCulto) {
      base = { ...base, musicas, roteiro };
      listas = { musicas: novaEdicao(musicas), roteiro: novaEdicao(roteiro) };
      // A save that is under way knew of none, and must not send that.
      pedida = { ...pedida, musicas, roteiro };
    },

    async salvar(rascunho: RascunhoDaEscala): Promise<string> {
      pedida = semSobras(rascunho);
      await salvarEscala().catch(perguntarSeSumiu);
      if (escalaId === undefined) return SALVA;
      const doCulto = mudancasDoCulto({ resources, ministerioId, escalaId });
      const { musicas, roteiro } = pedida;
      if (musicasMudaram(pedida, base)) {
        await enviar(doCulto.musicas(listas.musicas, musicas), () => {
          base = { ...base, musicas };
          listas = { ...listas, musicas: novaEdicao(musicas) };
        });
      }
      if (roteiroMudou(pedida, base)) {
        await enviar(doCulto.roteiro(listas.roteiro, roteiro), () => {
          base = { ...base, roteiro };
          listas = { ...listas, roteiro: novaEdicao(roteiro) };
        });
      }
      return SALVA;
    },

    /** Whether a save that failed has arrived all the same, whole. */
    async conferir(): Promise<string | false> {
      return (await procurarUltima?.()) && !mudou(pedida, base) ? SALVA : false;
    },
  };
}
