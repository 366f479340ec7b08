import { ApiError } from '@/core/api/errors';
import { criarConferindo, novosEnvios } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { mesDeEscalasOptions } from '@/core/data/schedule-months';
import { juntarCampos, juntarListas, type Mudancas, mesmo } from '@/core/domain/juntar-mudancas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { prepararEnvio, type Tentativas } from '@/core/domain/tentativas';
import {
  atualizarEscala,
  criarEscala,
  escalaCompletaOptions,
} from '@/features/schedule-building/formulario/escala-completa';
import {
  type ItemDaEscala,
  mudou,
  musicasMudaram,
  pedidoDoRascunho,
  type RascunhoDaEscala,
  rascunhoDaEscala,
  roteiroMudou,
  semSobras,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import {
  type EscalaDoMinisterio,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { ministryScheduleOptions } from '@/features/schedules/schedule-data';
import {
  type EdicaoDoCulto,
  type Gravacao,
  gravacoesDoCulto,
  type ListasDoCulto,
} from '@/features/services/salvar-culto';
import type { MemberResources } from '@/session/member-watcher';

/** What the schedule's own write carries. Its songs and its order of service have writes of their own. */
type Escala = Omit<RascunhoDaEscala, 'repetir' | 'repetirAte' | keyof ListasDoCulto>;

const escalaDe = (rascunho: Escala): Escala => {
  const { nome, data, hora, local, observacoes, publicar, pedirConfirmacao, itens } = rascunho;
  return { nome, data, hora, local, observacoes, publicar, pedirConfirmacao, itens };
};

/** Somebody may serve in two roles: each place is one of its own. */
const MARCAS_DO_ITEM = {
  id: ({ pessoaId, funcao }: ItemDaEscala) => `${pessoaId} ${chaveDaFuncao(funcao)}`,
  juntar: ({ deles }: Mudancas<ItemDaEscala>) => deles,
};

const juntarEscalas = (mudancas: Mudancas<Escala>): Escala =>
  juntarCampos(mudancas, { itens: (itens) => juntarListas(itens, MARCAS_DO_ITEM) });

/** The church may list a schedule's people in an order of its own. */
function dizemOMesmo(uma: Escala, outra: Escala): boolean {
  const emOrdem = (escala: Escala) => ({
    ...escala,
    itens: escala.itens.map(MARCAS_DO_ITEM.id).sort(),
  });
  return mesmo(emOrdem(uma), emOrdem(outra));
}

/** A schedule among all of its ministry's. */
type EscalaNaLista = { id: string; escala: Escala };

const naLista = (escala: EscalaDoMinisterio): EscalaNaLista => ({
  id: escala.escalaId,
  escala: escalaDe({
    nome: escala.nome ?? '',
    data: escala.data,
    hora: escala.hora ?? '',
    local: escala.local ?? '',
    observacoes: escala.observacoes ?? '',
    publicar: !escala.rascunho,
    pedirConfirmacao: escala.pedirConfirmacao,
    itens: escala.linhas.map(({ pessoaId, funcao }) => ({ pessoaId, funcao })),
  }),
});

export type EscalaParaGravar = {
  resources: MemberResources;
  ministerioId: string;
  tipo: TipoDaEscala;
  inicial: RascunhoDaEscala;
  /** The schedule that is edited; none for a new one. */
  escalaId?: string;
  /** The service that a new one is for, and its month. */
  culto?: { eventoId: string; mes: string };
};

const SALVA = 'Escala salva.';

/** For a save whose reply was lost, and whose form said something else before the next one. */
const JA_CRIADAS = {
  escala:
    'O pedido de antes chegou à igreja. O que você mudou depois vale só para a primeira escala. As outras se editam uma a uma.',
  repeticao:
    'O pedido de antes chegou à igreja. O que você mudou na repetição depois disso não valeu.',
};

const serieDe = ({ repetir, repetirAte }: RascunhoDaEscala) => [repetir, repetirAte];

/**
 * Saves a form's schedule: its people, then its songs, then its order of service. All of them go out
 * whole, so each save reads what there is and joins it with what was changed here. What the church has
 * acknowledged counts as saved, part by part, and nothing else does.
 */
export function criarGravador(form: EscalaParaGravar) {
  const { resources, ministerioId, tipo, culto } = form;
  const { api, cache, scope } = resources;
  let { escalaId } = form;
  /** The draft as the church has it. */
  let base = semSobras(form.inicial);
  /**
   * What the schedule was made from here. Another leader may make the service's own one first: then it
   * stays as it is where nothing was chosen here, and whoever publishes it does so.
   */
  let antes = { ...escalaDe(base), publicar: escalaId !== undefined && base.publicar };
  let pedida = base;
  /** Counts the saves: what is found out about one says nothing of the next. */
  let vez = 0;
  /** Looks for the last write. Gives what to do once it has been found. */
  let procurarUltima: (() => Promise<(() => void) | undefined>) | undefined;
  let enviadas: Tentativas<Escala> = [];
  let musicas: EdicaoDoCulto['musicas'] = [];
  let roteiro: EdicaoDoCulto['roteiro'] = [];

  const todas = ministryScheduleOptions(api, scope, ministerioId, { incluirVazias: true });
  const doMinisterio = (linhas: readonly LinhaDaEscala[] = []) =>
    montarEscalasDoMinisterio(linhas)
      .filter(({ soDoMinisterio }) => soDoMinisterio)
      .map(naLista);
  const envios = novosEnvios<EscalaNaLista>(doMinisterio(cache.getQueryData(todas.queryKey)));
  let criacao: Escrita<{ id: string }> | undefined;
  /** The repetition that was sent. */
  let serie: string[] | undefined;
  let aviso: string | undefined;

  function escalaGravada(id: string, minha: Escala) {
    escalaId = id;
    antes = minha;
    const { repetir, repetirAte } = pedida;
    base = { ...base, ...minha, repetir, repetirAte };
    enviadas = [];
    criacao?.encerrar?.();
    criacao = undefined;
  }

  async function idDoCulto(): Promise<string | undefined> {
    if (!culto) return undefined;
    const { cultos } = await readNow(
      cache,
      mesDeEscalasOptions(api, scope, ministerioId, culto.mes),
    );
    return cultos.find(({ eventoId }) => eventoId === culto.eventoId)?.escalaId;
  }

  async function lerEscala(): Promise<EscalaNaLista | undefined> {
    const id = escalaId ?? (await idDoCulto());
    if (id === undefined) return undefined;
    const lida = await readNow(cache, escalaCompletaOptions(api, scope, ministerioId, id));
    return { id, escala: escalaDe(semSobras(rascunhoDaEscala(lida))) };
  }

  /** What was sent last, where the church has it, with whatever others have changed since. */
  async function procurarEscala(minha: Escala): Promise<{ id: string } | undefined> {
    const [ultima] = enviadas;
    const atual = await lerEscala();
    if (!atual || !ultima || !mesmo(ultima.minha, minha)) return undefined;
    const { enviada, semMim } = ultima;
    const comigo = juntarEscalas({ antes: semMim, deles: atual.escala, minha: enviada });
    return mesmo(comigo, atual.escala) ? atual : undefined;
  }

  async function gravarEscala(minha: Escala, outraVez = false): Promise<string> {
    const atual = await lerEscala();
    const mudancas = { antes, deles: atual?.escala ?? antes, minha };
    const { enviada } = prepararEnvio(mudancas, enviadas, juntarEscalas);
    const pedido = pedidoDoRascunho({ ...pedida, ...enviada }, tipo, {
      nova: !atual,
      eventoId: culto?.eventoId,
    });
    const gravar = () =>
      atual
        ? atualizarEscala(api, ministerioId, atual.id, pedido)
        : criarEscala(api, ministerioId, pedido);
    try {
      // Two leaders at once, and not an answer to the first of two presses.
      const { id } = await gravarConferindo(gravar, () => procurarEscala(minha), {
        recusaVale: true,
      });
      return id;
    } catch (erro) {
      const jaTem = !atual && erro instanceof ApiError && erro.status === 409;
      // Another leader has made the service's schedule in this very moment.
      if (jaTem && !outraVez) return gravarEscala(minha, true);
      throw erro;
    }
  }

  /** A schedule of the ministry's own is known by what it says alone. */
  function criarDoMinisterio(minha: Escala): Escrita<{ id: string }> {
    const pedido = pedidoDoRascunho({ ...pedida, ...minha }, tipo, { nova: true });
    return criarConferindo<EscalaNaLista, { id: string }>({
      scope,
      pedido: [ministerioId, 'escala', pedido],
      listar: async () => doMinisterio(await readNow(cache, todas)),
      igual: ({ escala }) => dizemOMesmo(escala, minha),
      criar: () => {
        serie = serieDe(pedida);
        return criarEscala(api, ministerioId, pedido);
      },
      formulario: {
        envios,
        corrigir: async (achada) => {
          ({ id: escalaId, escala: antes } = achada);
          if (serie?.[0] !== 'nao') aviso = JA_CRIADAS.escala;
          await gravarEscala(minha);
          return achada;
        },
      },
    });
  }

  async function salvarEscala() {
    const minha = escalaDe(pedida);
    const nova = escalaId === undefined && !culto ? criarDoMinisterio(minha) : undefined;
    criacao = nova ?? criacao;
    procurarUltima = async () => {
      const achada = await (nova ? nova.procurar() : procurarEscala(minha));
      return achada && (() => escalaGravada(achada.id, minha));
    };
    const id = nova ? (await nova.gravar()).id : await gravarEscala(minha);
    if (nova && serie && !mesmo(serie, serieDe(pedida))) aviso = JA_CRIADAS.repeticao;
    escalaGravada(id, minha);
  }

  async function salvarLista<T>(
    { salvar, procurar }: Gravacao<T>,
    minha: readonly T[],
    gravada: () => void,
  ) {
    const edicao = { culto: base, musicas, roteiro };
    procurarUltima = async () => ((await procurar(edicao, minha)) ? gravada : undefined);
    await salvar(edicao, minha);
    gravada();
  }

  return {
    /** None until the church has it. */
    escalaId: () => escalaId,
    /** Whether leaving the form would lose something. */
    mudou: (rascunho: RascunhoDaEscala) => mudou(semSobras(rascunho), base),
    /** A save has gone out whose schedule may be the one that there is now. */
    jaEnviou: () => enviadas.length > 0 || escalaId !== undefined,
    /** What the leader must know of a schedule that is saved. */
    aviso: () => aviso,

    /** The songs and the order, where they could only be read after the form had opened. */
    comecarListas({ musicas: cantadas, roteiro: momentos }: ListasDoCulto) {
      const listas = { musicas: cantadas, roteiro: momentos };
      base = { ...base, ...listas };
      // A save that is under way knew of none, and must not send that.
      pedida = { ...pedida, ...listas };
    },

    async salvar(rascunho: RascunhoDaEscala): Promise<string> {
      vez += 1;
      pedida = semSobras(rascunho);
      await salvarEscala();
      if (escalaId === undefined) return SALVA;
      const listas = gravacoesDoCulto({ resources, ministerioId, escalaId });
      if (musicasMudaram(pedida, base)) {
        const minhas = pedida.musicas;
        await salvarLista(listas.musicas, minhas, () => {
          base = { ...base, musicas: minhas };
          musicas = [];
        });
      }
      if (roteiroMudou(pedida, base)) {
        const meu = pedida.roteiro;
        await salvarLista(listas.roteiro, meu, () => {
          base = { ...base, roteiro: meu };
          roteiro = [];
        });
      }
      return SALVA;
    },

    /** For `useAcaoConferida`: whether a save that failed has arrived all the same, whole. */
    async conferir(): Promise<string | false> {
      const esta = vez;
      const gravar = await procurarUltima?.();
      if (!gravar || vez !== esta) return false;
      gravar();
      return mudou(pedida, base) ? false : SALVA;
    },
  };
}
