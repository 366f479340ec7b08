import { dando, type Escrita, gravarConferindo, Pergunta } from '@/core/data/escrita';
import { type Mudancas, mesmo, mesmosItens } from '@/core/domain/juntar-mudancas';
import {
  prepararEnvio,
  semAsMinhas,
  type Tentativa,
  type Tentativas,
} from '@/core/domain/tentativas';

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
};

type Aviso = {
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
  const { ler, conhecida, gravar, juntar, igual = mesmo, definitiva, devolver, avisar } = coisa;
  const { antes, tentativas } = edicao;
  let sabido: string | undefined;

  const chegou = ({ enviada, havia }: Tentativa<T>, agora: T) =>
    igual(juntar({ antes: havia, deles: agora, minha: enviada }), agora);
  const feita = ({ enviada, semMim }: Tentativa<T>): Feita<T> => ({
    antes: semMim,
    agora: enviada,
    volta:
      definitiva || igual(enviada, semMim)
        ? undefined
        : (devolver?.(semMim) ?? voltaDe(coisa, enviada, semMim)),
  });

  return {
    gravar: async () => {
      const deles = (tentativas.length > 0 ? undefined : conhecida?.()) ?? (await ler());
      const aviso = avisar?.({ antes, deles: semAsMinhas(deles, tentativas, juntar), minha });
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
      const envio = prepararEnvio({ antes, deles, minha }, tentativas, juntar, cedendo);
      if (igual(envio.enviada, deles)) return feita(envio);
      await gravarConferindo(
        () => gravar(envio.enviada, deles),
        async () => chegou(envio, await ler()),
      );
      return feita(envio);
    },
    procurar: async () => {
      const [ultima] = tentativas;
      if (!ultima || !mesmo(ultima.minha, minha)) return undefined;
      return chegou(ultima, await ler()) ? feita(ultima) : undefined;
    },
  };
}

/**
 * The way back from what was written to what stood before it: a change like any other, but for giving way to
 * whoever has changed the same since.
 */
export function voltaDe<T>(coisa: Coisa<T>, de: T, para: T): Volta {
  const { ler, conhecida, gravar, juntar, igual = mesmo } = coisa;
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
