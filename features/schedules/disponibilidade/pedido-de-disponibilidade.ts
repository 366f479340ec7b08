import { asDtoList, textoCru } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { cru, type Lido, registro, verdadeiro } from '@/core/api/registro';
import { contagem } from '@/core/domain/contagem';
import { diaEMes, horaDoCulto, mesSemAno, semanaEData } from '@/core/domain/datas';

const culto = registro({
  eventoId: cru,
  nome: cru,
  data: cru,
  hora: cru,
  resposta: (valor): 'pode' | 'nao' | undefined =>
    valor === 'pode' || valor === 'nao' ? valor : undefined,
  /** Why the member can't serve that day, as he or she has told before. */
  indisponivel: textoCru,
});
export type CultoDoPedido = Lido<typeof culto>;

/** Leaders ask at which services of a month the member can serve. */
export const mapPedidoDeDisponibilidadeDto = registro({
  pedidoId: cru,
  ministerioId: cru,
  ministerioNome: cru,
  mes: cru,
  respostasAte: cru,
  recado: textoCru,
  /** Still takes answers. */
  aberto: verdadeiro,
  cultos: (valor) => {
    if (!Array.isArray(valor)) throw unreadableReply();
    return asDtoList(valor).map(culto);
  },
});
export type PedidoDeDisponibilidade = Lido<typeof mapPedidoDeDisponibilidadeDto>;

/** By `chaveDaEscolha`. */
export type EscolhasDoPedido = Record<string, 'pode' | 'nao' | undefined>;

/** Who can come on Sunday morning hasn't said so of the Thursday evening to which the service is moved. */
export const chaveDaEscolha = ({ eventoId, data, hora }: CultoDoPedido): string =>
  `${eventoId} ${data} ${hora}`;

/** "Dom 05/01 · 19h" */
export const rotuloDoCultoParaResponder = (data: string, hora: string): string =>
  `${semanaEData(data)} · ${horaDoCulto(hora)}`;

export const escolhasIniciais = ({ cultos }: PedidoDeDisponibilidade): EscolhasDoPedido =>
  Object.fromEntries(
    cultos.map((culto) => [chaveDaEscolha(culto), culto.indisponivel ? 'nao' : culto.resposta]),
  );

export function textosDaDisponibilidade(pedido: PedidoDeDisponibilidade) {
  const { aberto, cultos, mes, ministerioNome, respostasAte } = pedido;
  // The day with which the text begins, whatever hour follows it.
  const ate = diaEMes(respostasAte.slice(0, 10));
  const respondeu = cultos.some(({ resposta }) => resposta);
  const pode = cultos.filter((culto) => !culto.indisponivel && culto.resposta === 'pode').length;
  const resumo =
    pode === 0
      ? 'Você disse que não pode em nenhum culto'
      : `Você pode em ${pode} de ${contagem(cultos.length, 'culto', 'cultos')}`;
  return {
    pergunta: `Em quais cultos de ${mesSemAno(mes)} você pode servir?`,
    apoio: aberto
      ? `${ministerioNome} · responda até ${ate}`
      : `${ministerioNome} · respostas encerradas em ${ate}`,
    resumo: respondeu ? resumo : null,
    respondeu,
  };
}

/** An unavailability told after the choice was made counts more than the choice. */
const escolhaQueVale = (
  culto: CultoDoPedido,
  escolhas: EscolhasDoPedido,
): EscolhasDoPedido[string] => (culto.indisponivel ? 'nao' : escolhas[chaveDaEscolha(culto)]);

export const prontoParaEnviar = (
  { cultos }: PedidoDeDisponibilidade,
  escolhas: EscolhasDoPedido,
): boolean => cultos.length > 0 && cultos.every((culto) => escolhaQueVale(culto, escolhas));

/** The services to be sent as "Posso"; all others of the request count as "Não posso". */
export const eventosEmQuePode = (
  { cultos }: PedidoDeDisponibilidade,
  escolhas: EscolhasDoPedido,
): string[] =>
  cultos
    .filter((culto) => escolhaQueVale(culto, escolhas) === 'pode')
    .map(({ eventoId }) => eventoId);

/** Whether the church holds just these answers. */
export const jaDiz = ({ cultos }: PedidoDeDisponibilidade, pode: readonly string[]): boolean =>
  cultos.every(({ eventoId, resposta, indisponivel }) =>
    indisponivel || !pode.includes(eventoId) ? resposta === 'nao' : resposta === 'pode',
  );

/**
 * The services that came into the request while it was being answered, or were moved: what went out of
 * them with the others the member never said.
 */
export function cultosNovos(
  respondido: PedidoDeDisponibilidade,
  agora: PedidoDeDisponibilidade,
): CultoDoPedido[] {
  const vistos = new Set(respondido.cultos.map(chaveDaEscolha));
  return agora.cultos.filter((culto) => !culto.indisponivel && !vistos.has(chaveDaEscolha(culto)));
}
