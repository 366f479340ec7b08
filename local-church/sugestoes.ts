/*
 * Builds up to three rule-based suggestions for a ministry, about its team or its repertoire, and
 * tells how many requests it has left today. `sugerir` picks the builder by `tipo`; the builder
 * reads the metrics of the last `meses` months and gives candidate ideas in order of priority,
 * plus a text summary of the figures. `sugerir` then drops the ideas whose condition failed and
 * wraps the rest in a record without an id. It stores nothing: a record counts in `restantesHoje`
 * once it is in `church.sugestoes`.
 */
import type { Church } from '@/local-church/church';
import { metricasDasEscalas } from '@/local-church/metricas';
import { metricasDoRepertorio } from '@/local-church/metricas-do-repertorio';
import type { ItemDaSugestao, Sugestao, TipoDaSugestao } from '@/local-church/registros/sugestoes';
import { naIgreja } from '@/local-church/tempo';

export const PEDIDOS_POR_DIA = 3;
const ITENS = 3;

export function restantesHoje(church: Church, ministerioId: string): number {
  const { dia } = church.agora();
  // `gerada_em` is in UTC, so it is turned into the church's day before comparing:
  // 2026-03-13T01:30Z still counts for 12 March, at 22:30.
  const pedidos = church.sugestoes
    .rows()
    .filter((s) => s.ministerio_id === ministerioId && naIgreja(new Date(s.gerada_em)).dia === dia);
  return Math.max(0, PEDIDOS_POR_DIA - pedidos.length);
}

/**
 * A rule written as `condition && {…}` leaves false or undefined when it doesn't apply.
 */
type Ideia = Omit<ItemDaSugestao, 'util'> | false | undefined;

/** Some rules stand in for the machine that the church asks. */
function daEquipe(church: Church, ministerioId: string, meses: number) {
  const { cultos, postos, preenchidos, pedidas, sem_resposta, faltaram, pessoas, funcoes } =
    metricasDasEscalas(church, ministerioId, meses);
  // One vacant service isn't enough. `filter` gives a new array, so sorting it leaves `funcoes` in
  // order for `enviado`.
  const [falta] = funcoes
    .filter((funcao) => funcao.cultos_com_vaga > 1)
    .sort((a, b) => b.cultos_com_vaga - a.cultos_com_vaga);
  // The divisor is at least 1, so that an empty team gives 0 and not NaN. With 6, 2 and 1 turns
  // the average is 3, and 6 passes the limit of 4.5.
  const media = pessoas.reduce((soma, { vezes }) => soma + vezes, 0) / Math.max(1, pessoas.length);
  // Sorts a copy, because the numbers in `enviado` follow the order of `pessoas`.
  const [cansada] = [...pessoas].sort((a, b) => b.vezes - a.vezes);
  // Order is priority: when all four apply, the last one is cut by `ITENS`.
  const ideias: Ideia[] = [
    falta && {
      titulo: `Convide mais alguém para ${falta.funcao}`,
      motivo: `A função ficou vaga em ${falta.cultos_com_vaga} dos ${cultos} cultos.`,
      secao: 'equipe',
    },
    cansada &&
      cansada.vezes > media * 1.5 && {
        titulo: `Dê um domingo de folga para ${cansada.nome}`,
        motivo: `Serviu ${cansada.vezes} vezes no período, bem acima dos outros.`,
        secao: 'quantas',
      },
    sem_resposta > 0 && {
      titulo: 'Pergunte antes quem pode servir',
      motivo: `${sem_resposta} de ${pedidas} convites ficaram sem resposta.`,
      secao: 'disponibilidade',
    },
    faltaram > 0 && {
      titulo: 'Converse com quem confirmou e não veio',
      motivo: `Aconteceu ${faltaram} vezes no período.`,
      secao: 'resumo-presenca',
    },
  ];
  return {
    ideias,
    enviado: [
      `${cultos} cultos, ${preenchidos} de ${postos} postos preenchidos`,
      ...pessoas.map(({ vezes }, ordem) => `Pessoa ${ordem + 1}: serviu ${vezes} vezes`),
      ...funcoes.map(({ funcao, vagas }) => `${funcao}: ${vagas} vagas`),
    ].join('\n'),
  };
}

function doRepertorio(church: Church, ministerioId: string, meses: number) {
  const { cultos, musicas, proximas } = metricasDoRepertorio(church, ministerioId, meses);
  // Takes the first song with three or more uses in the order that the metrics give, which needn't
  // be the most used.
  const [repetida] = musicas.filter(({ vezes }) => vezes > 2);
  const sumida = musicas.find(({ vezes, vezes_anterior }) => vezes === 0 && vezes_anterior > 1);
  const vazio = proximas.find((culto) => culto.musicas.length === 0);
  const ideias: Ideia[] = [
    repetida && {
      titulo: `Deixe “${repetida.titulo}” descansar`,
      motivo: `Entrou em ${repetida.vezes} dos ${cultos} cultos.`,
      secao: 'repertorio',
    },
    sumida && {
      titulo: `Traga “${sumida.titulo}” de volta`,
      motivo: `Tocou ${sumida.vezes_anterior} vezes no período anterior e nenhuma neste.`,
      secao: 'repertorio',
    },
    vazio && {
      titulo: 'Escolha as músicas com mais antecedência',
      motivo: 'Um dos próximos cultos ainda não tem nenhuma.',
      secao: 'escalar',
    },
  ];
  return {
    ideias,
    enviado: musicas.map(({ titulo, tom, vezes }) => `${titulo} (${tom}): ${vezes}×`).join('\n'),
  };
}

export function sugerir(
  church: Church,
  ministerioId: string,
  tipo: TipoDaSugestao,
  meses: number,
): Omit<Sugestao, 'id'> {
  const pensar = tipo === 'equipe' ? daEquipe : doRepertorio;
  const { ideias, enviado } = pensar(church, ministerioId, meses);
  // Failed rules go before the cut to `ITENS`, so they take no place from later ideas. `util`
  // starts as null, with no opinion given yet.
  return {
    ministerio_id: ministerioId,
    tipo,
    meses,
    gerada_em: church.now().toISOString(),
    modelo: 'regras-da-igreja-local',
    enviado,
    itens: ideias.flatMap((ideia) => (ideia ? [{ ...ideia, util: null }] : [])).slice(0, ITENS),
  };
}
