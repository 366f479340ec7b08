import { useState } from 'react';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import type { Escrita } from '@/core/data/escrita';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';
import { type Acao, escrever, type ResultadoDaAcao, useAcao } from '@/design/feedback/acao';
import { useAbertura } from '@/design/kit/abertura';
import { useReler } from '@/features/management/leitura';
import { usePedidoDaRota } from '@/features/management/pedido-da-rota';
import type { Leitura } from '@/session/leitura';

type Registro = { readonly id: string };

/** Deletes the records of a list, each after a question that stands at it. */
export function useExclusoes(acao: Acao) {
  const [apagando, setApagando] = useState<string>();
  return {
    acao,
    /** Whether the question stands at this record. */
    apagando: ({ id }: Registro) => apagando === id,
    perguntar: ({ id }: Registro, pergunta: boolean) => setApagando(pergunta ? id : undefined),
    /** Whoever goes on to something else doesn't want to delete any more. */
    desistir: () => setApagando(undefined),
    /**
     * Whether it is deleted. Ends the question about this record alone: a late answer must not close that
     * about another one.
     */
    apagar: async <Feito>(
      { id }: Registro,
      escrita: Escrita<Feito>,
      dizer: (feito: Feito) => ResultadoDaAcao,
    ) => {
      const apagou = await escrever(acao, escrita, dizer);
      if (apagou) setApagando((agora) => (agora === id ? undefined : agora));
      return apagou;
    },
  };
}
export type Exclusoes = ReturnType<typeof useExclusoes>;

/** What the sheet is open for: a record that is there already, or a new one. */
export type FormularioAberto<T, E = T> = {
  registro?: T;
  /** For a record that is edited. */
  edicao?: Edicao<T>;
  /** For a new one. */
  envios: EnviosDoFormulario<E>;
};

type ListaEditavel<T> = {
  ministerioId: string;
  lista: Leitura<T[]> | undefined;
  /** What a failure says when the server gave no text for it. */
  reserva: string;
  /** What is read again after a write, where that isn't the whole ministry and the home. */
  reler?: () => Promise<unknown>;
  /** The record for which another screen has opened this one. */
  pedido?: string;
  /** What was saved can still be taken back after the sheet has opened again, until something else is saved. */
  avisoFica?: boolean;
};

/**
 * A list whose records are written in a sheet: what the sheet is open for, which record is about to be
 * deleted, and what became of it all. `CelulasDaGestao` shows how a screen goes with it. `E` is what one
 * press creates, where that isn't one record of the list: a series of meetings.
 */
export function useListaEditavel<T extends Registro, E extends Registro = T>({
  ministerioId,
  lista,
  reserva,
  reler,
  pedido,
  avisoFica = false,
}: ListaEditavel<T>) {
  const relerTudo = useReler(ministerioId);
  const acao = useAcao(reler ?? relerTudo, reserva);
  const exclusoes = useExclusoes(acao);
  const folha = useAbertura<FormularioAberto<T, E>>();
  /** What the sheet's own button came to: the page shows it once the sheet has gone. */
  const [daFolha, setDaFolha] = useState(acao.aviso);
  if (folha.aberta && acao.aviso !== daFolha) setDaFolha(acao.aviso);

  const abrir = (registro?: T) => {
    exclusoes.desistir();
    if (!avisoFica || acao.aviso?.tipo !== 'ok') acao.setAviso(null);
    folha.abrir({
      registro,
      edicao: registro && novaEdicao(registro),
      envios: novosEnvios(lista?.data),
    });
  };
  const { encerrar } = usePedidoDaRota(lista, pedido, folha.aberta, abrir);
  const fechar = () => {
    folha.fechar();
    encerrar();
  };

  return {
    ...exclusoes,
    folha,
    abrir,
    fechar,
    /** `<Folha {...lista.propriedadesDaFolha} titulo="Novo banner">` */
    propriedadesDaFolha: {
      aberta: folha.aberta,
      aoMudar: fechar,
      aoTerminarDeFechar: folha.saiu,
    },
    /** For the notice of the page: the sheet has one of its own, and hides the page until it has gone. */
    avisoNaPagina: folha.naTela ? null : acao.aviso,
    /** Whether that notice is about what was done in the sheet: the page comes to it. */
    avisoDaFolha: acao.aviso === daFolha,
    /** Closes the sheet once it is saved, unless there is something in it by then that wasn't handed over. */
    salvar: async <Feito>(
      escrita: Escrita<Feito>,
      dizer: (feito: Feito) => ResultadoDaAcao,
      temMais: () => boolean = () => false,
    ) => {
      if ((await escrever(acao, escrita, dizer)) && !temMais()) fechar();
    },
  };
}
