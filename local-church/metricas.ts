/*
 * Measures how a ministry's schedules went in a period, set beside an equally long one before it.
 * `cultosServidos` narrows the schedules to published ones whose service has passed and wasn't
 * cancelled. `metricasDasEscalas` condenses each of these into one record in `contados`, then sums
 * the records by period, month, person and role. The helpers for periods and services are shared
 * with the song metrics, which rely on the order they keep.
 */
import type { Church } from '@/local-church/church';
import { equipeDe, pessoaNaRede } from '@/local-church/equipe';
import {
  escalasEmOrdem,
  lugaresDe,
  mesmaFuncao,
  passou,
  postosDe,
  publicada,
  quantosEm,
  respostaDe,
  vagasDe,
  vagasNo,
} from '@/local-church/escalas';
import { presencaNo } from '@/local-church/presenca';
import type { Evento } from '@/local-church/registros/agenda';
import type { Escala } from '@/local-church/registros/escalas';
import { somarMeses } from '@/local-church/tempo';

/** Some months up to this one, and as many before them. */
export function periodoDe(church: Church, meses: number) {
  const fim = church.agora().dia.slice(0, 7);
  // Both ends belong to the period, hence the 1. Three months up to '2026-03' start at '2026-01',
  // and the period before runs from '2025-10' to '2025-12'.
  const inicio = somarMeses(fim, 1 - meses);
  return {
    meses,
    inicio,
    fim,
    inicio_anterior: somarMeses(inicio, -meses),
    fim_anterior: somarMeses(inicio, -1),
  };
}

export type CultoServido = { escala: Escala; evento: Evento };

/** A ministry's schedules for services that weren't cancelled, in the order of the services. */
export const cultosEscalados = (
  church: Church,
  ministerioId: string,
  quais: (escala: Escala) => boolean,
): CultoServido[] =>
  escalasEmOrdem(church, ministerioId, quais).flatMap(({ escala }) => {
    const evento = church.eventos.get(escala.quando.evento_id ?? '');
    // A schedule whose event isn't found or is cancelled gives an empty list, which `flatMap`
    // drops.
    return evento && !evento.cancelado ? [{ escala, evento }] : [];
  });

/** Those that the ministry has served. */
export const cultosServidos = (church: Church, ministerioId: string): CultoServido[] =>
  cultosEscalados(church, ministerioId, publicada).filter(({ evento }) => passou(church, evento));

/**
 * Returns a test that goes straight into `filter`. Months are compared as strings with both ends
 * included, so a service on 2026-03-31 is inside a period that ends with '2026-03'.
 */
export const noPeriodo =
  (inicio: string, fim: string) =>
  ({ evento }: CultoServido) =>
    inicio <= evento.data.slice(0, 7) && evento.data.slice(0, 7) <= fim;

const somar = <T>(lista: T[], valor: (item: T) => number) =>
  lista.reduce((soma, item) => soma + valor(item), 0);

/** How a ministry's schedules went, by service, person and role. */
export function metricasDasEscalas(church: Church, ministerioId: string, meses: number) {
  const periodo = periodoDe(church, meses);
  const trocas = church.substituicoes.rows();
  const equipe = equipeDe(church, ministerioId);

  // Covers everything ever served, not just the period: `por_mes` needs the period before as well,
  // and `ultima_vez` looks back without limit.
  const contados = cultosServidos(church, ministerioId).map(({ escala, evento }) => {
    const { itens } = escala;
    const postos = postosDe(church, ministerioId, escala);
    const presenca = presencaNo(church, ministerioId, evento);
    // One record for each person, however many places they hold, so somebody with two roles is
    // asked and checked once.
    const pessoas = [...new Set(itens.map(({ pessoa_id }) => pessoa_id))].map((id) => {
      const lugares = lugaresDe(escala, id);
      // Asking for a substitute in one place is enough. It outweighs a confirmation: `confirmou`
      // becomes false and `recusou` true.
      const pediu = lugares.some((lugar) => lugar.precisa_substituto);
      return {
        id,
        pediu,
        confirmou: !pediu && lugares.some((lugar) => respostaDe(escala, lugar) === true),
        recusou: pediu || lugares.some((lugar) => lugar.confirmada === false),
        presenca: presenca(id),
      };
    });
    // Swaps already made; `semSubstituto` holds the places whose holder is still waiting for one.
    // A request is thus counted before and after somebody steps in.
    const trocados = trocas.filter(({ escala_id }) => escala_id === escala.id);
    const semSubstituto = itens.filter((lugar) => lugar.precisa_substituto);
    // `semNinguem` adds to the waiting places those that were swapped and are empty again. Within
    // a role the smaller number counts: 2 swaps and 1 vacancy give 1, a vacancy without a swap
    // gives 0.
    return {
      escala,
      evento,
      postos,
      pessoas,
      trocados,
      lugares: somar(postos, ({ quantidade }) => quantidade),
      vagas: vagasDe(postos, itens),
      // Where nobody has said who came, nobody was missing either.
      houveChamada: pessoas.some((p) => p.presenca && p.presenca.origem !== 'auto'),
      substitutos: trocados.length + semSubstituto.length,
      semNinguem:
        semSubstituto.length +
        somar(postos, (posto) =>
          Math.min(
            vagasNo(posto, itens),
            trocados.filter(({ funcao }) => mesmaFuncao(funcao, posto.funcao)).length,
          ),
        ),
    };
  });
  type Contado = (typeof contados)[number];

  const cultos = contados.filter(noPeriodo(periodo.inicio, periodo.fim));
  const antes = contados.filter(noPeriodo(periodo.inicio_anterior, periodo.fim_anterior));
  // Places less vacancies: 6 with 1 vacant are 5 filled.
  const preenchidos = (lista: Contado[]) => somar(lista, (c) => c.lugares - c.vagas);
  const postos = (lista: Contado[]) => somar(lista, (c) => c.lugares);

  // Where no confirmation was asked for, silence is not a missing answer, so those services stay
  // out.
  const perguntadas = cultos
    .filter(({ escala }) => escala.pedir_confirmacao)
    .flatMap(({ pessoas }) => pessoas);
  const confirmaram = perguntadas.filter(({ confirmou }) => confirmou).length;
  const recusaram = perguntadas.filter(({ recusou }) => recusou).length;
  // A presence of origin 'auto' doesn't make a roll call by itself. Once one person has another
  // origin, everybody in that service is counted.
  const chamadas = cultos.filter((c) => c.houveChamada).flatMap(({ pessoas }) => pessoas);
  const veio = ({ presenca }: Contado['pessoas'][number]) => presenca?.status === 'presente';

  // Takes the person first and the list later, so the same test serves for one service, the roll
  // calls and the questions.
  const daPessoa = (id: string) => (lista: Contado['pessoas']) => lista.filter((p) => p.id === id);

  // `faltaram` takes only people who had confirmed. Somebody who refused or never answered and
  // stayed away isn't in it, so it and `compareceram` together can be less than `com_checkin`.
  return {
    ...periodo,
    cultos: cultos.length,
    postos: postos(cultos),
    preenchidos: preenchidos(cultos),
    pedidas: perguntadas.length,
    confirmaram,
    recusaram,
    sem_resposta: perguntadas.length - confirmaram - recusaram,
    com_checkin: chamadas.length,
    compareceram: chamadas.filter(veio).length,
    faltaram: chamadas.filter((pessoa) => pessoa.confirmou && !veio(pessoa)).length,
    substitutos: somar(cultos, (c) => c.substitutos),
    sem_ninguem: somar(cultos, (c) => c.semNinguem),
    cultos_anterior: antes.length,
    postos_anterior: postos(antes),
    preenchidos_anterior: preenchidos(antes),
    substitutos_anterior: somar(antes, (c) => c.substitutos),
    por_mes: Array.from({ length: 2 * meses }, (_, n) => {
      // Walks through both periods from the oldest month on: for 3 months that makes 6 entries,
      // the first 3 marked `anterior`.
      const mes = somarMeses(periodo.inicio_anterior, n);
      const doMes = contados.filter(noPeriodo(mes, mes));
      return {
        mes,
        postos: postos(doMes),
        preenchidos: preenchidos(doMes),
        anterior: mes < periodo.inicio,
      };
    }),
    pessoas: equipe.map((integrante) => {
      // Goes through the team, so somebody on a schedule who isn't in it counts in the totals
      // above but has no line here.
      const { id } = integrante.pessoa;
      const minhas = daPessoa(id);
      // Whoever is on the schedule but has asked for a substitute didn't serve.
      const serviu = ({ pessoas }: Contado) => minhas(pessoas).some(({ pediu }) => !pediu);
      const minhasChamadas = minhas(chamadas);
      const minhasPerguntas = minhas(perguntadas);
      // `vezes` stays within the period, while `ultima_vez` takes the last match in all of
      // `contados`, which works because they are in the order of the services. `substitutos` adds
      // the places still waiting to the swaps recorded under this person.
      return {
        ...pessoaNaRede(integrante),
        funcoes: integrante.funcoes,
        vezes: cultos.filter(serviu).length,
        pedidas: minhasPerguntas.length,
        confirmou: minhasPerguntas.filter(({ confirmou }) => confirmou).length,
        com_checkin: minhasChamadas.length,
        compareceu: minhasChamadas.filter(veio).length,
        substitutos: somar(
          cultos,
          (c) =>
            lugaresDe(c.escala, id).filter((lugar) => lugar.precisa_substituto).length +
            c.trocados.filter(({ pessoa_id }) => pessoa_id === id).length,
        ),
        ultima_vez: contados.filter(serviu).at(-1)?.evento.data ?? null,
        desde: integrante.desde,
      };
    }),
    funcoes: postosDe(church, ministerioId).map(({ funcao }) => {
      // Counts the places as worked out for each schedule; the ministry's own list only decides
      // which roles are shown.
      const doPosto = cultos.flatMap((c) =>
        c.postos
          .filter((posto) => mesmaFuncao(posto.funcao, funcao))
          .map((posto) => ({
            quantidade: posto.quantidade,
            vagas: vagasNo(posto, c.escala.itens),
          })),
      );
      // How many places of this role each person held in the period; the highest becomes
      // `maior_carga`. The 0 there keeps `Math.max` from returning -Infinity for an empty team.
      const cargas = equipe.map(({ pessoa }) =>
        somar(cultos, ({ escala }) => quantosEm(lugaresDe(escala, pessoa.id), funcao)),
      );
      // `pessoas` counts who has the role in the team, whether or not they served in the period.
      return {
        funcao,
        pessoas: equipe.filter(({ funcoes }) =>
          funcoes.some((daPessoa) => mesmaFuncao(daPessoa, funcao)),
        ).length,
        postos: somar(doPosto, ({ quantidade }) => quantidade),
        vagas: somar(doPosto, ({ vagas }) => vagas),
        cultos_com_vaga: doPosto.filter(({ vagas }) => vagas > 0).length,
        maior_carga: Math.max(0, ...cargas),
      };
    }),
  };
}
