/*
 * Decides what the group's screens say and accept for banners, verses, studies, cells and prayer
 * requests. Rules that depend on today take it as an argument, so the caller must pass a day in
 * the same YYYY-MM-DD form as the records. The validators answer with one entry for each field
 * they check: a message to show, or undefined when it may stay. The others turn records into short
 * labels, pick one record or put a list in order, working on a copy and leaving the caller's list
 * as it was.
 */
import { churchDay } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { DIAS_DA_SEMANA, diaEMes } from '@/core/domain/datas';
import { problemaDoLink } from '@/core/domain/link-targets';
import type { Estudo } from '@/features/community/estudo';
import type {
  BannerDoMinisterio,
  CamposDoBanner,
  CamposDoVersiculo,
  Celula,
  PedidoDeOracao,
  VersiculoDoDia,
} from '@/features/community/grupo/registros';

/**
 * With this fixed width the order of the texts is the order of the days, which the comparisons
 * below rely on.
 */
const DIA = /^\d{4}-\d{2}-\d{2}$/;

/**
 * A banner without a last day stays on air until it is deleted. With one it is on air through that
 * day: 2027-11-15 still shows on the 15th and has ended on the 16th.
 */
export function situacaoDoBanner({ ativoAte }: BannerDoMinisterio, hoje: string) {
  const noAr = !ativoAte || ativoAte >= hoje;
  const ate = ativoAte ? `até ${diaEMes(ativoAte)}` : 'fica até ser apagado';
  return { noAr, texto: `${noAr ? 'No ar' : 'Encerrado'} · ${ate}` };
}

/** A new banner goes last. */
export const proximaOrdem = (lista: readonly { ordem: number }[]): number =>
  Math.max(-1, ...lista.map(({ ordem }) => ordem)) + 1;

/** `guardado`: the day that an edited banner has; it may stay there though it has passed. */
export function validarBanner(
  { imagem, link, ativoAte }: CamposDoBanner,
  hoje: string,
  guardado?: string,
) {
  // The shape is tested before the comparison because a text such as "x" also sorts after any day.
  // The kept day comes earlier, so it passes without either test.
  const diaValido = !ativoAte || ativoAte === guardado || (DIA.test(ativoAte) && ativoAte >= hoje);
  return {
    imagem: imagem ? undefined : 'Escolha a imagem do banner.',
    ativoAte: diaValido ? undefined : 'Escolha hoje ou um dia depois.',
    link: problemaDoLink(link),
  };
}

/** Today's, else the latest one before it. */
export const versiculoDeHoje = (
  versiculos: readonly VersiculoDoDia[],
  hoje: string,
): VersiculoDoDia | undefined =>
  versiculos.filter(({ data }) => data <= hoje).sort((a, b) => comparar(b.data, a.data))[0];

/**
 * A past day gets an empty mark, which the row of the list filters out before joining.
 */
export const marcaDoVersiculo = (dia: string, hoje: string): string =>
  dia > hoje ? 'agendado' : dia === hoje ? 'hoje' : '';

/**
 * Spaces alone don't count as a reference or a text. The day is checked for its shape only, not
 * against today.
 */
export const validarVersiculo = ({ referencia, texto, data }: CamposDoVersiculo) => ({
  referencia: referencia.trim() ? undefined : 'Escreva a referência, ex.: Salmos 23:1.',
  data: DIA.test(data) ? undefined : 'Escolha o dia.',
  texto: texto.trim() ? undefined : 'Escreva o texto do versículo.',
});

export function validarEstudo({ titulo, ano: escrito }: { titulo: string; ano: string }) {
  // A text that isn't four digits becomes 0, which the range below turns down. Number ignores the
  // outer spaces, so " 2025 " gives 2025.
  const ano = /^\d{4}$/.test(escrito.trim()) ? Number(escrito) : 0;
  const valido = ano >= 1900 && ano <= 2999;
  return {
    erros: {
      titulo: titulo.trim() ? undefined : 'Dê um título ao estudo.',
      ano: valido ? undefined : 'Escreva o ano com quatro dígitos.',
    },
    ano: valido ? ano : undefined,
  };
}

export const resumoDoEstudo = ({ ano, licoes, materiais }: Estudo): string =>
  [
    ano,
    contagem(licoes.length, 'lição', 'lições'),
    contagem(materiais.length, 'material', 'materiais'),
  ].join(' · ');

/**
 * If several are marked, the first in the list's order counts; if none is, there is no current
 * study.
 */
export const estudoAtual = (estudos: readonly Estudo[]): Estudo | undefined =>
  estudos.find(({ atual }) => atual);

/**
 * The hour needs both digits: 09:30 passes, 9:30 and 24:00 don't.
 */
export const validarCelula = ({
  nome,
  liderUserId,
  hora,
}: Pick<Celula, 'nome' | 'liderUserId' | 'hora'>) => ({
  nome: nome.trim() ? undefined : 'Dê um nome à célula.',
  hora: /^([01]\d|2[0-3]):[0-5]\d$/.test(hora) ? undefined : 'Escolha a hora do encontro.',
  liderUserId: liderUserId ? undefined : 'Escolha quem lidera a célula.',
});

/** "Quarta, 19:30 · Centro" */
export function quandoEOnde({ diaSemana, hora, bairro }: Celula): string {
  // Compared with undefined because 0 is Sunday and must not count as missing.
  const dia = diaSemana === undefined ? undefined : DIAS_DA_SEMANA[diaSemana];
  // Empty parts go before each join, so no comma or dot is left hanging: without a day it reads
  // "19:30 · Centro", without a district "Quarta, 19:30".
  return [[dia, hora].filter(Boolean).join(', '), bairro.trim()].filter(Boolean).join(' · ');
}

export const rotuloDeParticipantes = (n: number): string =>
  n === 0 ? 'Sem participantes' : contagem(n, 'participante', 'participantes');

/**
 * The wish to stay unnamed is asked first, so a name that is still in the record doesn't show.
 */
export const autorDoPedido = ({ anonimo, autorNome }: PedidoDeOracao): string =>
  anonimo ? 'Anônimo' : (autorNome ?? 'Sem nome');

export const rotuloDeOrando = (n: number): string =>
  n === 0 ? 'Ninguém orando ainda' : `${n} orando`;

/** The featured ones first, then the newest. */
export const ordenarPedidos = (pedidos: readonly PedidoDeOracao[]): PedidoDeOracao[] =>
  [...pedidos].sort(
    (a, b) => Number(b.destaque) - Number(a.destaque) || comparar(b.criadoEm, a.criadoEm),
  );

/** The church's day, "09/05"; nothing for a text that is no day. */
export function diaDoRegistro(quando: string): string {
  // An empty result is handed back as it is, without reaching diaEMes.
  const dia = churchDay(quando);
  return dia && diaEMes(dia);
}
