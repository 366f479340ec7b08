import { isAnswered } from '@/core/api/errors';
import { dando, type Escrita, gravarConferindo, Pergunta } from '@/core/data/escrita';
import { type Mudancas, mesmo, mesmosItens } from '@/core/domain/juntar-mudancas';
import { montarEnvio, type Tentativa, type Tentativas } from '@/core/domain/tentativas';

/*
 * How everything is written that several people may change. A subsystem says of a thing how it is read,
 * written and joined:
 *
 *     const destaqueDe = (resources, { id }): Coisa<boolean> => ({ ler, gravar, juntar: minhaOuDeles });
 *
 * and a change is safe, and brings its own way back:
 *
 *     escrever(acao, mudanca(destaqueDe(resources, pedido), novaEdicao(pedido.destaque), true), () => 'Em destaque.');
 */

/** Something at the church that several people may change. */
export type Coisa<T> = {
  /** As the church has it now, past the cache. Fails where it has gone. */
  ler: () => Promise<T>;
  /**
   * As the phone has it, for what is too large to be read before each change. Where it gives nothing, and
   * after a first try, whose reply may have been lost, `ler` is asked.
   */
  conhecida?: () => T | undefined;
  /** Makes `fica` of `era`, which has just been read: only what differs need be sent. */
  gravar: (fica: T, era: T) => Promise<unknown>;
  /** Two people's changes together. Where both have changed the same, mine stands. */
  juntar: (mudancas: Mudancas<T>) => T;
  /** Whether what the church has says all that is wanted. */
  igual?: (quero: T, tem: T) => boolean;
  /** There is no way back, such as for what was deleted for good. */
  definitiva?: boolean;
  /** In place of `gravar`, for what comes back in several steps and may stop half way. */
  devolver?: (antes: T) => Volta | undefined;
  /** What I must know of the others' change before I make mine, if anything. */
  avisar?: (mudancas: Mudancas<T>) => Aviso | undefined;
  /** What must not go without my word, whoever has written it; asked before something is taken back, too. */
  confirmar?: (troca: Troca<T>) => Aviso | undefined;
};

/** What is about to take the place of what stands at the church. */
export type Troca<T> = {
  /** What I know of: the form as it opened, or what I am taking back. */
  visto: T;
  tem: T;
  fica: T;
  /**
   * I have sent something before, and got no answer. What stands there in the same words may be mine, or
   * somebody else's: nothing tells them apart.
   */
  emDuvida: boolean;
  desfaz: boolean;
};

export type Aviso = {
  texto: string;
  confirmar: string;
  /**
   * What I have written where the others did: whoever has rewritten all of it since has read the question.
   * Without it only the button answers.
   */
  escrito?: readonly unknown[];
};

/**
 * A form or a control that changes something: how that was when it showed, and what it has sent since. Made
 * when a form opens, so that a correction after a lost reply is known as the same change.
 */
export type Edicao<T> = {
  readonly antes: T;
  readonly tentativas: Tentativas<T>;
  /** Something was sent before it, and nobody knows what became of that. */
  readonly emDuvida?: boolean;
  /** The last question. */
  perguntado?: Aviso;
};

export const novaEdicao = <T>(antes: T): Edicao<T> => ({ antes, tentativas: [] });

/** Takes something back, and answers with what there is to say. */
export type Volta = Escrita<string>;

export type Feita<T> = {
  /** As the church had it without this change. */
  antes: T;
  agora: T;
  /** Missing where the church had it so already: then it was somebody else's doing. */
  volta?: Volta;
};

export const VOLTOU = 'Pronto, voltou como estava.';
const FICOU = 'Outra pessoa mudou isto depois. O que ela mudou ficou.';

type ModoDeMudar = {
  /** Where somebody else has changed the same, theirs stands. */
  cedendo?: boolean;
};

/**
 * Changes what differs between the edit's `antes` and `minha`, in what stands at the church by then. What
 * others have changed meanwhile stays.
 */
export function mudanca<T>(
  coisa: Coisa<T>,
  edicao: Edicao<T>,
  minha: T,
  { cedendo = false }: ModoDeMudar = {},
): Escrita<Feita<T>> {
  const { ler, conhecida, gravar, juntar, igual = mesmo, definitiva, devolver } = coisa;
  const { avisar, confirmar } = coisa;
  const { antes, tentativas } = edicao;
  let sabido: string | undefined;

  /** A refused try of which nothing stands there is none; one without an answer may still arrive. */
  const largarRecusadas = (agora: T) => {
    const ficam = tentativas.filter(
      ({ recusada, enviada, havia }) =>
        !recusada || !igual(juntar({ antes: enviada, deles: havia, minha: agora }), agora),
    );
    tentativas.splice(0, tentativas.length, ...ficam);
  };
  /** Whether a try has arrived. */
  const achar = async ({ enviada, havia }: Tentativa<T>) => {
    const agora = await ler();
    const chegou = igual(juntar({ antes: havia, deles: agora, minha: enviada }), agora);
    if (!chegou) largarRecusadas(agora);
    return chegou;
  };
  const feita = ({ enviada, semMim }: Tentativa<T>, emDuvida: boolean): Feita<T> => ({
    antes: semMim,
    agora: enviada,
    volta:
      definitiva || igual(enviada, semMim)
        ? undefined
        : (devolver?.(semMim) ?? voltaDe(coisa, enviada, semMim, emDuvida)),
  });

  return {
    gravar: async () => {
      const deles = (tentativas.length > 0 ? undefined : conhecida?.()) ?? (await ler());
      largarRecusadas(deles);
      let emDuvida = edicao.emDuvida || tentativas.length > 0;
      const envio = montarEnvio({ antes, deles, minha }, tentativas, juntar, cedendo);
      const { enviada, semMim } = envio;
      const troca = { visto: antes, tem: deles, fica: enviada, emDuvida, desfaz: false };
      const aviso = avisar?.({ antes, deles: semMim, minha }) ?? confirmar?.(troca);
      const { perguntado } = edicao;
      const reescrito = aviso?.escrito?.every(
        (texto, indice) => !mesmo(texto, perguntado?.escrito?.[indice]),
      );
      if (reescrito && perguntado?.texto === aviso?.texto) sabido = aviso?.texto;
      if (aviso && aviso.texto !== sabido) {
        edicao.perguntado = aviso;
        throw new Pergunta(aviso.texto, aviso.confirmar, () => {
          sabido = aviso.texto;
        });
      }
      // Told of what stands there, I take that for the others', and the way back leads there.
      if (aviso) envio.semMim = deles;
      tentativas.unshift(envio);
      if (igual(enviada, deles)) return feita(envio, emDuvida);
      const enviar = () =>
        gravar(enviada, deles).catch((erro) => {
          envio.recusada = isAnswered(erro);
          // Found there all the same, it may be somebody else's.
          emDuvida = true;
          throw erro;
        });
      await gravarConferindo(enviar, () => achar(envio));
      return feita(envio, emDuvida);
    },
    procurar: async () => {
      const [ultima] = tentativas;
      if (!ultima || !mesmo(ultima.minha, minha)) return undefined;
      return (await achar(ultima)) ? feita(ultima, true) : undefined;
    },
  };
}

/**
 * The way back from what was written to what stood before it: a change like any other, but for giving way to
 * whoever has changed the same since. `emDuvida`: nobody knows who has written it.
 */
export function voltaDe<T>(coisa: Coisa<T>, de: T, para: T, emDuvida = false): Volta {
  const { ler, conhecida, gravar, juntar, igual = mesmo, confirmar } = coisa;
  let sabido: string | undefined;
  // What two people put in the same place of a list may stand there in either order.
  const soOrdem = mesmosItens(de, para);
  const aPartirDe = (agora: T) => {
    const fica = juntar({ antes: de, deles: para, minha: agora });
    const tudo = juntar({ antes: de, deles: agora, minha: para });
    const voltou = igual(tudo, fica) || (!soOrdem && mesmosItens(tudo, fica));
    return { fica, falta: !igual(fica, agora), texto: voltou ? VOLTOU : FICOU };
  };
  return {
    gravar: async () => {
      const agora = conhecida?.() ?? (await ler());
      const { fica, falta, texto } = aPartirDe(agora);
      if (falta) {
        const troca = { visto: de, tem: agora, fica, emDuvida, desfaz: true };
        const aviso = confirmar?.(troca);
        if (aviso && aviso.texto !== sabido) {
          throw new Pergunta(aviso.texto, aviso.confirmar, () => {
            sabido = aviso.texto;
          });
        }
        // The answer is good for this once: pressed again after a failure, it may be about another change.
        sabido = undefined;
        await gravarConferindo(
          () => gravar(fica, agora),
          async () => !aPartirDe(await ler()).falta,
        );
      }
      return texto;
    },
    procurar: async () => {
      const { falta, texto } = aPartirDe(await ler());
      return falta ? undefined : texto;
    },
  };
}

type Registro<T> = {
  /** Nothing once it has gone. */
  ler: () => Promise<T | undefined>;
  apagar: (registro: T) => Promise<unknown>;
  /** Brings it back with all that it had. Without it, or the next one, a deletion is for good. */
  trazer?: (registro: T) => Promise<unknown>;
  /** For what takes several steps: found there, it may still lack a part. */
  devolver?: (registro: T) => Volta;
  /** What people write of it: by that a record is known as changed. */
  conteudo?: (registro: T) => unknown;
};

/** Whether a record is there: to delete it is a change to nothing, and its way back brings it as it last stood. */
export const existencia = <T extends object>({
  ler,
  apagar,
  trazer,
  devolver,
  conteudo = (registro) => registro,
}: Registro<T>): Coisa<T | undefined> => ({
  ler,
  gravar: async (fica, era) => {
    if (fica) await trazer?.(fica);
    else if (era) await apagar(era);
  },
  juntar: ({ antes, deles, minha }) =>
    mesmo(minha && conteudo(minha), antes && conteudo(antes)) ? deles : minha,
  igual: (a, b) => !a === !b,
  definitiva: !trazer && !devolver,
  devolver: (antes) => antes && devolver?.(antes),
});

/** By the record as the screen knows it: pressed again after a lost reply, it is the same deletion. */
const exclusoes = new WeakMap<object, Edicao<unknown>>();

/** Deletes a record. One that somebody else has deleted is gone too, and has no way back from here. */
export const exclusao = <T extends object>(
  registro: Coisa<T | undefined>,
  conhecido: T,
): Escrita<Feita<T | undefined>> => {
  const edicao = exclusoes.get(conhecido) ?? novaEdicao<unknown>(conhecido);
  exclusoes.set(conhecido, edicao);
  return {
    ...mudanca(registro, edicao as Edicao<T | undefined>, undefined),
    encerrar: () => void exclusoes.delete(conhecido),
  };
};

/** The way back for what can only come back as a new record; `aoVoltar` is told which. */
export const voltaCriando = <T>(
  criacao: Escrita<T>,
  aoVoltar: (criado: T) => void = () => {},
): Volta =>
  dando(criacao, (criado) => {
    aoVoltar(criado);
    return VOLTOU;
  });

/** A record that was created, with the way back: it goes, unless somebody has changed it since. */
export const comVolta = <T extends object>(
  criacao: Escrita<T>,
  registroDe: (criado: T) => Coisa<T | undefined>,
): Escrita<Feita<T>> =>
  dando(criacao, (criado) => ({
    antes: criado,
    agora: criado,
    volta: voltaDe(registroDe(criado), criado, undefined),
  }));
