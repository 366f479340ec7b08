/*
 * Gathers what leaders still have to see to at the coming services, and puts it into one line of
 * text. `atencaoDasEscalas` merges the months, drops services that are over, cancelled or
 * repeated, sorts the rest and sorts them out into four lists. `resumoDaAtencao` needs nothing but
 * that result.
 */
import type { CultoDoMes, MesDeEscalas } from '@/core/data/schedule-months';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { primeiroNome } from '@/design/kit/nomes';

export type CultoComAtencao = Pick<CultoDoMes, 'eventoId' | 'data' | 'hora' | 'nome'>;

/**
 * One for each role that somebody asks to be replaced in, so a person may come up twice for the
 * same service.
 */
export type PedidoDeSubstituto = {
  eventoId: string;
  data: string;
  /** The service's name. */
  culto: string;
  pessoaId: string;
  nome: string;
  funcao: string;
  motivo?: string;
};

/** What needs a leader at the services to come. One service may stand in several lists. */
export type AtencaoDasEscalas = {
  semEscala: CultoComAtencao[];
  /**
   * Without the services in `semEscala`, where every post is open anyway.
   */
  comVaga: (CultoComAtencao & { vagas: number })[];
  substitutos: PedidoDeSubstituto[];
  rascunhos: CultoComAtencao[];
  temAlgo: boolean;
};

const resumido = ({ eventoId, data, hora, nome }: CultoDoMes): CultoComAtencao => ({
  eventoId,
  data,
  hora,
  nome,
});

export function atencaoDasEscalas(meses: readonly MesDeEscalas[]): AtencaoDasEscalas {
  // The items of a service carry only the person's id; the name comes from the teams. For somebody
  // in several months, the last one read gives the name.
  const nomes = new Map(
    meses.flatMap(({ equipe }) => equipe.map(({ pessoaId, nome }) => [pessoaId, nome])),
  );
  const porEvento = new Map<string, CultoDoMes>();
  for (const culto of meses.flatMap(({ cultos }) => cultos)) {
    // Months may overlap; the first reading of a service is the one that counts.
    if (culto.passou || culto.cancelado || porEvento.has(culto.eventoId)) continue;
    porEvento.set(culto.eventoId, culto);
  }
  // The time decides only between services on the same day. The lists below are filtered from this
  // array and keep its order.
  const cultos = [...porEvento.values()].sort(
    (a, b) => comparar(a.data, b.data) || comparar(a.hora, b.hora),
  );

  const listas = {
    semEscala: cultos.filter(({ situacao }) => situacao === 'vazio').map(resumido),
    comVaga: cultos
      .filter(({ situacao, vagas }) => situacao !== 'vazio' && vagas > 0)
      .map((culto) => ({ ...resumido(culto), vagas: culto.vagas })),
    substitutos: cultos.flatMap(({ eventoId, data, nome: culto, itens }) =>
      itens
        .filter(({ precisaSubstituto }) => precisaSubstituto)
        .map(({ pessoaId, funcao, motivoSubstituto: motivo }) => {
          // Somebody may be on a schedule without being in any of the teams read; the request must
          // still be seen.
          const nome = nomes.get(pessoaId) ?? 'Alguém da equipe';
          return { eventoId, data, culto, pessoaId, nome, funcao, motivo };
        }),
    ),
    rascunhos: cultos
      .filter(({ status, itens }) => status === 'rascunho' && itens.length > 0)
      .map(resumido),
  };
  // `temAlgo` is worked out from the four lists before it joins them, so `Object.values` meets
  // nothing but arrays.
  return { ...listas, temAlgo: Object.values(listas).some(({ length }) => length > 0) };
}

const cultos = (quantos: number) => contagem(quantos, 'culto', 'cultos');

/** "Ana pediu substituto · 2 cultos com posto vago" */
export function resumoDaAtencao({
  semEscala,
  comVaga,
  substitutos,
  rascunhos,
}: AtencaoDasEscalas): string {
  const partes: string[] = [];
  const [pedido] = substitutos;
  // Who has two roles asks for somebody in both.
  const pessoas = new Set(substitutos.map(({ pessoaId }) => pessoaId)).size;
  // With one person the name is said, even for two requests; from two people on, just their
  // number.
  if (pessoas > 1) partes.push(`${pessoas} pediram substituto`);
  else if (pedido) partes.push(`${primeiroNome(pedido.nome)} pediu substituto`);
  // Counts services, not posts: one with 3 open posts is "1 culto com posto vago".
  if (comVaga.length > 0) partes.push(`${cultos(comVaga.length)} com posto vago`);
  if (semEscala.length > 0) partes.push(`${cultos(semEscala.length)} sem escala`);
  if (rascunhos.length > 0) partes.push(`${cultos(rascunhos.length)} em rascunho`);
  // With no parts the joined text is empty, and the line says that all is well.
  return partes.join(' · ') || 'Tudo em dia neste mês e no próximo';
}
