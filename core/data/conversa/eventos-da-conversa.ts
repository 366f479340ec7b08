import type { MinistryStreamEvent } from '@/core/api/ministry-stream';
import {
  type Canal,
  type Mensagem,
  mensagemDoDto,
  type NaoLidas,
} from '@/core/data/conversa/conversations';
import {
  instanteDe,
  mesclarMensagens,
  ordem,
  type PaginaDaConversa,
  primeiraConfirmada,
} from '@/core/data/conversa/mensagens';
import { ehRegistro } from '@/core/domain/registro';

/** What a ministry's live line says of one of its conversations. */
export type EventoDeConversa =
  /** New or changed; without a readable message everything is read again. */
  | { tipo: 'mensagem'; canal: string; mensagem?: Mensagem; mensagemId?: string }
  | { tipo: 'mensagem_apagada'; canal: string; mensagemId: string }
  | { tipo: 'conversa_limpa'; canal: string };

const cheio = (valor: unknown): string | undefined =>
  typeof valor === 'string' && valor ? valor : undefined;

export function eventoDeConversa(
  evento: MinistryStreamEvent,
  meuUserId: string,
): EventoDeConversa | undefined {
  const canal = cheio(evento.canal);
  const mensagemId = cheio(evento.mensagem_id);
  if (!canal) return undefined;
  switch (evento.tipo) {
    case 'mensagem': {
      const dto = ehRegistro(evento.mensagem) ? evento.mensagem : {};
      const mensagem =
        cheio(dto.id) && cheio(dto.criada_em)
          ? mensagemDoDto({ ...dto, canal: dto.canal ?? canal }, meuUserId)
          : undefined;
      return { tipo: 'mensagem', canal, mensagem, mensagemId: mensagem?.id ?? mensagemId };
    }
    case 'mensagem_apagada':
      return mensagemId ? { tipo: 'mensagem_apagada', canal, mensagemId } : undefined;
    case 'conversa_limpa':
      return { tipo: 'conversa_limpa', canal };
    default:
      return undefined;
  }
}

const semTexto = (mensagem: Mensagem): Mensagem => ({ ...mensagem, apagada: true, texto: '' });

/** The page after an event; nothing when only a new reading can tell. */
export function aplicarNaPagina(
  pagina: PaginaDaConversa,
  evento: EventoDeConversa,
): PaginaDaConversa | undefined {
  const { mensagens, exclusoes = 0 } = pagina;
  switch (evento.tipo) {
    case 'mensagem': {
      const { mensagem } = evento;
      if (!mensagem) return undefined;
      const primeira = primeiraConfirmada(mensagens);
      // An old one that somebody has changed. What lies between it and the page has not been read.
      if (pagina.temMais && primeira && ordem(mensagem, primeira) < 0) return pagina;
      return { ...pagina, mensagens: mesclarMensagens(mensagens, [mensagem]) };
    }
    case 'mensagem_apagada':
      return {
        ...pagina,
        exclusoes: exclusoes + 1,
        mensagens: mensagens.map((m) => (m.id === evento.mensagemId ? semTexto(m) : m)),
      };
    case 'conversa_limpa':
      return {
        ...pagina,
        exclusoes: exclusoes + 1,
        mensagens: mensagens.map((m) => (m.estado || m.sistema || m.apagada ? m : semTexto(m))),
      };
  }
}

type Lado = Pick<Canal, 'naoLidas' | 'ultima'>;

/** One side of a row after an event in its channel; nothing when only a new reading can tell. */
function aplicarNoLado<L extends Lado>(
  lado: L,
  evento: EventoDeConversa,
  aberto: boolean,
): L | undefined {
  const { ultima } = lado;
  switch (evento.tipo) {
    case 'mensagem': {
      const { mensagem } = evento;
      if (!mensagem || (ultima && instanteDe(ultima) > instanteDe(mensagem))) return undefined;
      const nova = !mensagem.minha && !mensagem.sistema && mensagem.id !== ultima?.id;
      return {
        ...lado,
        ultima: mensagem,
        // What was new before stays so until it is marked as read, which takes it off the totals too.
        naoLidas: lado.naoLidas + Number(nova && !aberto),
      };
    }
    case 'mensagem_apagada':
      return ultima?.id === evento.mensagemId ? { ...lado, ultima: semTexto(ultima) } : lado;
    case 'conversa_limpa':
      return { ...lado, naoLidas: 0, ultima: undefined };
  }
}

/** The row of a channel, which may be either side of it. */
export const linhaDoCanal = (
  canais: readonly Canal[] | undefined,
  canal: string,
): Canal | undefined =>
  canais?.find((linha) => linha.canal === canal || linha.conjunta?.canal === canal);

/** The rows after an event; nothing when only a new reading can tell. */
export function aplicarNosCanais(
  canais: readonly Canal[],
  evento: EventoDeConversa,
  aberto: boolean,
): Canal[] | undefined {
  const antes = linhaDoCanal(canais, evento.canal);
  if (!antes) return undefined;
  let depois: Canal | undefined;
  if (antes.canal === evento.canal) depois = aplicarNoLado(antes, evento, aberto);
  else {
    const conjunta = antes.conjunta && aplicarNoLado(antes.conjunta, evento, aberto);
    depois = conjunta && { ...antes, conjunta };
  }
  return depois && canais.map((linha) => (linha === antes ? depois : linha));
}

/** The counts after a message; nothing when only a new reading can tell. */
export function aplicarNasNaoLidas(
  naoLidas: NaoLidas,
  ministryId: string,
  evento: EventoDeConversa,
  aberto: boolean,
): NaoLidas | undefined {
  if (evento.tipo !== 'mensagem') return undefined;
  // It is read as it comes.
  if (aberto) return naoLidas;
  const { mensagem } = evento;
  // Changed since it was written: it has been counted before, and perhaps read.
  if (!mensagem || mensagem.editadaEm || mensagem.apagada) return undefined;
  return mensagem.minha || mensagem.sistema ? naoLidas : somar(naoLidas, ministryId, 1);
}

const somar = (
  { total, porMinisterio }: NaoLidas,
  ministryId: string,
  quantas: number,
): NaoLidas => ({
  total: Math.max(0, total + quantas),
  porMinisterio: {
    ...porMinisterio,
    [ministryId]: Math.max(0, (porMinisterio[ministryId] ?? 0) + quantas),
  },
});

/** The counts once a channel with that many new messages has been read. */
export const zerarCanalNasNaoLidas = (
  naoLidas: NaoLidas,
  ministryId: string,
  quantas: number,
): NaoLidas => (quantas > 0 ? somar(naoLidas, ministryId, -quantas) : naoLidas);
