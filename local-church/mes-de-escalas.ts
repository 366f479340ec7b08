/*
 * Puts together one month of a ministry for planning. `cultoNoMes` turns each service into a
 * record of places, vacancies, obstacles and availability, and `situacaoDo` sums that record up in
 * one word. The team comes last, because each person's number of services is counted from the
 * finished records. Nothing is stored here.
 */
import { conjugeDe, servemJuntos } from '@/local-church/casal';
import type { Church } from '@/local-church/church';
import {
  cultosDoMes,
  impedimentoNo,
  pedidoDoMes,
  respostaDoCulto,
} from '@/local-church/disponibilidade';
import { equipeDe, pessoaNaRede } from '@/local-church/equipe';
import { escalaDoCulto, passou, postosDe, respostaDe, vagasDe } from '@/local-church/escalas';
import type { Evento } from '@/local-church/registros/agenda';
import type { Escala, Lugar } from '@/local-church/registros/escalas';

type Situacao = 'cancelado' | 'passou' | 'vazio' | 'vaga' | 'rascunho' | 'publicada';

/**
 * The order of the checks is their priority. A cancelled service that has also passed is
 * 'cancelado'; with nobody placed it is 'vazio' and not 'vaga'; with 2 of 3 places filled it is
 * 'vaga', even if already published.
 */
function situacaoDo(culto: {
  cancelado: boolean;
  passou: boolean;
  itens: Lugar[];
  vagas: number;
  status: Escala['status'] | null;
}): Situacao {
  if (culto.cancelado) return 'cancelado';
  if (culto.passou) return 'passou';
  if (culto.itens.length === 0) return 'vazio';
  if (culto.vagas > 0) return 'vaga';
  // `cultoNoMes` gives a null status only when there is no schedule, and then `itens` is empty and
  // the answer was 'vazio' above.
  return culto.status ?? 'rascunho';
}

/** A ministry's month as its leaders build it: every service, and everybody who could serve. */
export function mesDeEscalas(church: Church, ministerioId: string, mes: string) {
  // Without a request `disponibilidade` is null for the whole month, which is not the same as
  // 'sem' for one person.
  const pedido = pedidoDoMes(church, ministerioId, mes);
  const equipe = equipeDe(church, ministerioId);

  function cultoNoMes(evento: Evento) {
    const escala = escalaDoCulto(church, ministerioId, evento.id);
    const postos = postosDe(church, ministerioId, escala);
    const itens = escala?.itens ?? [];
    const impedimento = impedimentoNo(church, ministerioId, evento);
    // Pairs of person and reason, ready for `Object.fromEntries`; whoever has no obstacle adds no
    // pair.
    const impedimentos = equipe.flatMap(({ pessoa }): [string, string][] => {
      const motivo = impedimento(pessoa.id);
      return motivo ? [[pessoa.id, motivo]] : [];
    });
    // Keeps these people out of `disponibilidade`, so that nobody is in both maps.
    const impedidos = new Set(impedimentos.map(([id]) => id));
    // The places are copied with the answer that `respostaDe` works out, so the stored schedule
    // keeps its own `confirmada`.
    const culto = {
      evento_id: evento.id,
      nome: evento.nome,
      data: evento.data,
      hora: evento.hora_inicio,
      hora_fim: evento.hora_fim,
      local: evento.local,
      cancelado: evento.cancelado,
      passou: passou(church, evento),
      escala_id: escala?.id ?? null,
      status: escala?.status ?? null,
      vagas: vagasDe(postos, itens),
      total_de_postos: postos.reduce((soma, { quantidade }) => soma + quantidade, 0),
      postos,
      itens: escala
        ? itens.map((lugar) => ({ ...lugar, confirmada: respostaDe(escala, lugar) }))
        : itens,
      impedimentos: Object.fromEntries(impedimentos),
      disponibilidade: pedido
        ? Object.fromEntries(
            equipe
              .filter(({ pessoa }) => !impedidos.has(pessoa.id))
              .map(({ pessoa: { id } }) => [
                id,
                respostaDoCulto(church, pedido, id, evento.id) ? 'pode' : 'sem',
              ]),
          )
        : null,
    };
    // Judged from the very record that is sent, so the word and the numbers beside it agree.
    return { ...culto, situacao: situacaoDo(culto) };
  }

  const cultos = cultosDoMes(church, mes).map(cultoNoMes);
  return {
    mes,
    cultos,
    equipe: equipe.map((integrante) => {
      const { pessoa, funcoes } = integrante;
      const conjuge = conjugeDe(church, pessoa);
      // Two roles in one service count once in `escalas_no_mes`, and cancelled services don't
      // count. Without a spouse `conjuge_na_equipe` compares ids with undefined and comes out
      // false.
      return {
        ...pessoaNaRede(integrante),
        funcoes,
        escalas_no_mes: cultos.filter(
          ({ cancelado, itens }) => !cancelado && itens.some((i) => i.pessoa_id === pessoa.id),
        ).length,
        conjuge_id: conjuge?.id ?? null,
        conjuge_nome: conjuge?.nome ?? null,
        servem_juntos: Boolean(conjuge && servemJuntos(pessoa, conjuge)),
        pediu_servir_junto: pessoa.serve_com_conjuge,
        conjuge_na_equipe: equipe.some((outro) => outro.pessoa.id === conjuge?.id),
      };
    }),
  };
}
