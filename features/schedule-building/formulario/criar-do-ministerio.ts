import { criarConferindo, novosEnvios } from '@/core/data/criar-conferindo';
import { readNow } from '@/core/data/data-cache';
import { dando, type Escrita } from '@/core/data/escrita';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { criarEscala } from '@/features/schedule-building/formulario/escala-completa';
import {
  dizemOMesmo,
  type Escala,
  escalaDe,
} from '@/features/schedule-building/formulario/juntar-escalas';
import {
  pedidoDoRascunho,
  type RascunhoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import {
  type EscalaDoMinisterio,
  montarEscalasDoMinisterio,
} from '@/features/schedules/escala-do-ministerio';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import { ministryScheduleOptions } from '@/features/schedules/schedule-data';
import type { MemberResources } from '@/session/member-watcher';

/** A schedule among all of its ministry's, which is known by what it says alone. */
type EscalaNaLista = { id: string; escala: Escala };

const naLista = (escala: EscalaDoMinisterio): EscalaNaLista => ({
  id: escala.escalaId,
  escala: {
    nome: escala.nome ?? '',
    data: escala.data,
    hora: escala.hora ?? '',
    local: escala.local ?? '',
    observacoes: escala.observacoes ?? '',
    publicar: !escala.rascunho,
    pedirConfirmacao: escala.pedirConfirmacao,
    itens: escala.linhas.map(({ pessoaId, funcao }) => ({ pessoaId, funcao })),
  },
});

const doMinisterio = (linhas: readonly LinhaDaEscala[] = []) =>
  montarEscalasDoMinisterio(linhas)
    .filter(({ soDoMinisterio }) => soDoMinisterio)
    .map(naLista);

export type EscalaCriada = EscalaNaLista & {
  /** What the leader must know of it. */
  aviso?: string;
};

/** For a save whose reply was lost, and whose form said something else before the next one. */
const JA_CRIADAS = {
  escala:
    'O pedido de antes chegou à igreja. O que você mudou depois vale só para a primeira escala. As outras se editam uma a uma.',
  repeticao:
    'O pedido de antes chegou à igreja. O que você mudou na repetição depois disso não valeu.',
};

const serieDe = ({ repetir, repetirAte }: RascunhoDaEscala) => [repetir, repetirAte];

/**
 * For a form that makes a schedule of the ministry's own, or a series: once, whatever becomes of the replies.
 * An earlier press may have made it as the form said then: it is given as it stands.
 */
export function criadorDoMinisterio(
  { api, cache, scope }: MemberResources,
  ministerioId: string,
): (pedida: RascunhoDaEscala) => Escrita<EscalaCriada> {
  const todas = ministryScheduleOptions(api, scope, ministerioId, { incluirVazias: true });
  const envios = novosEnvios<EscalaNaLista>(doMinisterio(cache.getQueryData(todas.queryKey)));
  /** The repetition that was sent. */
  let serie: string[] = [];

  return (pedida) => {
    const minha = escalaDe(pedida);
    const pedido = pedidoDoRascunho(pedida, 'ministerio', { nova: true });
    const criacao = criarConferindo<EscalaNaLista>({
      scope,
      pedido: [ministerioId, 'escala', pedido],
      listar: async () => doMinisterio(await readNow(cache, todas)),
      igual: ({ escala }) => dizemOMesmo(escala, minha),
      criar: async () => {
        serie = serieDe(pedida);
        return { ...(await criarEscala(api, ministerioId, pedido)), escala: minha };
      },
      formulario: { envios, corrigir: async (deAntes) => deAntes },
    });
    const comAviso = ({ id, escala }: EscalaNaLista): EscalaCriada => {
      const comoPedida = dizemOMesmo(escala, minha);
      let aviso: string | undefined;
      if (!comoPedida && serie[0] !== 'nao') aviso = JA_CRIADAS.escala;
      if (!mesmo(serie, serieDe(pedida))) aviso = JA_CRIADAS.repeticao;
      return { id, escala: comoPedida ? minha : escala, aviso };
    };
    return dando(criacao, comAviso);
  };
}
