import { escalaCancelada, type ItemDaAgenda } from '@/core/data/agenda';
import { churchDay, wallHour } from '@/core/domain/church-time';
import { comparar } from '@/core/domain/comparar';
import { type CabecalhoDoDia, cabecalhoDoDia, tituloDoMes } from '@/core/domain/datas';
import {
  type EstadoNaEscala,
  estadoDaLinhaDaEscala,
  type LinhaDaEscala,
} from '@/features/schedules/linha-da-escala';

export type PessoaDaEscala = { pessoaId: string; nome?: string; foto?: string };

/** A whole schedule, made of its lines. */
export type EscalaDoMinisterio = {
  escalaId: string;
  nome?: string;
  /** The church day. */
  data: string;
  hora?: string;
  local?: string;
  /** One for each person and role. */
  linhas: LinhaDaEscala[];
  /** The member's own among them. */
  minhas: LinhaDaEscala[];
  /** Each person once. */
  pessoas: PessoaDaEscala[];
  confirmadas: number;
  total: number;
  soDoMinisterio: boolean;
  pedirConfirmacao: boolean;
  /** Only its leaders see it yet. */
  rascunho: boolean;
  /** The church has called its service off. */
  cancelada: boolean;
  semParticipantes: boolean;
  observacoes?: string;
};

function montarEscala(
  data: string,
  grupo: readonly [LinhaDaEscala, ...LinhaDaEscala[]],
  pessoaId: string | undefined,
  eventos: readonly ItemDaAgenda[],
): EscalaDoMinisterio {
  const [primeira] = grupo;
  const soDoMinisterio = grupo.some((linha) => linha.soDoMinisterio);
  const linhas = grupo.filter((linha) => !linha.semParticipantes && linha.pessoaId);
  const pessoas = new Map<string, PessoaDaEscala>();
  for (const linha of linhas) {
    if (pessoas.has(linha.pessoaId)) continue;
    pessoas.set(linha.pessoaId, {
      pessoaId: linha.pessoaId,
      nome: linha.pessoaNome,
      foto: linha.pessoaFoto,
    });
  }
  return {
    escalaId: primeira.escalaId,
    nome: primeira.nome,
    data,
    hora: wallHour(primeira.hora),
    local: primeira.local,
    linhas,
    minhas: pessoaId ? linhas.filter((linha) => linha.pessoaId === pessoaId) : [],
    pessoas: [...pessoas.values()],
    confirmadas: linhas.filter((linha) => estadoDaLinhaDaEscala(linha) === 'confirmada').length,
    total: linhas.length,
    soDoMinisterio,
    pedirConfirmacao: grupo.every((linha) => linha.pedirConfirmacao !== false),
    rascunho: grupo.some((linha) => linha.rascunho),
    cancelada: !soDoMinisterio && escalaCancelada({ data, horaInicio: primeira.hora }, eventos),
    semParticipantes: linhas.length === 0,
    observacoes: grupo.map((linha) => linha.observacoes?.trim()).find(Boolean),
  };
}

const porHora = (a: EscalaDoMinisterio, b: EscalaDoMinisterio) =>
  comparar(a.hora ?? '', b.hora ?? '');
const porDiaEHora = (a: EscalaDoMinisterio, b: EscalaDoMinisterio) =>
  comparar(a.data, b.data) || porHora(a, b);

/**
 * All schedules of a ministry's lines, in order of time. Only the agenda's events tell which services
 * are cancelled.
 */
export function montarEscalasDoMinisterio(
  linhas: readonly LinhaDaEscala[],
  pessoaId?: string,
  eventos: readonly ItemDaAgenda[] = [],
): EscalaDoMinisterio[] {
  // A schedule's lines repeat its date, and reading an instant is slow on a phone.
  const dias = new Map<string, string>();
  const grupos = new Map<string, { dia: string; linhas: [LinhaDaEscala, ...LinhaDaEscala[]] }>();
  for (const linha of linhas) {
    const dia = dias.get(linha.data) ?? churchDay(linha.data);
    dias.set(linha.data, dia);
    if (!dia) continue;
    const grupo = grupos.get(linha.escalaId);
    if (grupo) grupo.linhas.push(linha);
    else grupos.set(linha.escalaId, { dia, linhas: [linha] });
  }
  return [...grupos.values()]
    .map((grupo) => montarEscala(grupo.dia, grupo.linhas, pessoaId, eventos))
    .sort(porDiaEHora);
}

/** The member's state over all roles in a schedule; nothing for who has none. */
export function meuEstadoNaEscala(minhas: readonly LinhaDaEscala[]): EstadoNaEscala | undefined {
  const estados = minhas.map(estadoDaLinhaDaEscala);
  return (['substituto', 'aguardando', 'confirmada'] as const).find((estado) =>
    estados.includes(estado),
  );
}

/**
 * Where nobody is asked to confirm, or not yet, only a request for a substitute says anything, and of a
 * cancelled service nothing does.
 */
export function estadoVisivelNaEscala(
  {
    minhas,
    pedirConfirmacao,
    rascunho,
    cancelada,
  }: Pick<EscalaDoMinisterio, 'minhas' | 'pedirConfirmacao' | 'rascunho' | 'cancelada'>,
  estadoOtimista?: EstadoNaEscala,
): EstadoNaEscala | undefined {
  if (cancelada) return undefined;
  const estado = estadoOtimista ?? meuEstadoNaEscala(minhas);
  return (pedirConfirmacao && !rascunho) || estado === 'substituto' ? estado : undefined;
}

/** "proximas": from today on. "anteriores": before it, the newest day first. */
export type PeriodoDasEscalas = 'proximas' | 'anteriores';

export function escalasDoPeriodo(
  escalas: readonly EscalaDoMinisterio[],
  periodo: PeriodoDasEscalas,
  hoje: string,
): EscalaDoMinisterio[] {
  const desde = churchDay(hoje) || hoje;
  return periodo === 'proximas'
    ? escalas.filter(({ data }) => data >= desde).sort(porDiaEHora)
    : escalas
        .filter(({ data }) => data < desde)
        .sort((a, b) => comparar(b.data, a.data) || porHora(a, b));
}

export const minhasProximasEscalas = (
  escalas: readonly EscalaDoMinisterio[],
  hoje: string,
): EscalaDoMinisterio[] =>
  escalasDoPeriodo(escalas, 'proximas', hoje).filter(
    ({ minhas, rascunho }) => minhas.length > 0 && !rascunho,
  );

/** Neighbours with the same key, together. */
function vizinhasIguais(
  escalas: readonly EscalaDoMinisterio[],
  chaveDe: (escala: EscalaDoMinisterio) => string,
) {
  const grupos: { chave: string; escalas: EscalaDoMinisterio[] }[] = [];
  for (const escala of escalas) {
    const chave = chaveDe(escala);
    const ultimo = grupos.at(-1);
    if (ultimo?.chave === chave) ultimo.escalas.push(escala);
    else grupos.push({ chave, escalas: [escala] });
  }
  return grupos;
}

export type GrupoDoDia = CabecalhoDoDia & { data: string; escalas: EscalaDoMinisterio[] };
export type GrupoDoMes = { mes: string; titulo: string; escalas: EscalaDoMinisterio[] };

/** Expects the schedules in order of time, either way. */
export const agruparPorDia = (escalas: readonly EscalaDoMinisterio[], hoje: string): GrupoDoDia[] =>
  vizinhasIguais(escalas, ({ data }) => data).map(({ chave, escalas: doDia }) => ({
    data: chave,
    ...cabecalhoDoDia(chave, hoje),
    escalas: doDia,
  }));

/** Expects the schedules in order of time, either way. */
export const agruparPorMes = (escalas: readonly EscalaDoMinisterio[]): GrupoDoMes[] =>
  vizinhasIguais(escalas, ({ data }) => data.slice(0, 7)).map(({ chave, escalas: doMes }) => ({
    mes: chave,
    titulo: tituloDoMes(chave),
    escalas: doMes,
  }));

export type AgrupamentoDasEscalas = {
  pessoaId?: string;
  soAsMinhas: boolean;
  periodo: PeriodoDasEscalas;
  hoje: string;
};

export function agruparEscalasDoMinisterio(
  linhas: readonly LinhaDaEscala[],
  { pessoaId, soAsMinhas, periodo, hoje }: AgrupamentoDasEscalas,
): GrupoDoDia[] {
  const escalas = montarEscalasDoMinisterio(linhas, pessoaId).filter(
    ({ minhas }) => !soAsMinhas || minhas.length > 0,
  );
  return agruparPorDia(escalasDoPeriodo(escalas, periodo, hoje), hoje);
}

export type MarcaDoMes = {
  /** How many that are on the church's agenda. */
  cultos: number;
  soDoMinisterio: number;
  /** The member serves. */
  minha: boolean;
};

/** What each day of the month holds; days without a schedule are missing. */
export function marcasDoMes(
  escalas: readonly EscalaDoMinisterio[],
  mes: string,
): Map<string, MarcaDoMes> {
  const marcas = new Map<string, MarcaDoMes>();
  for (const { data, minhas, soDoMinisterio, cancelada } of escalas) {
    if (!data.startsWith(`${mes}-`)) continue;
    const marca = marcas.get(data) ?? { cultos: 0, soDoMinisterio: 0, minha: false };
    marca[soDoMinisterio ? 'soDoMinisterio' : 'cultos'] += 1;
    marca.minha ||= minhas.length > 0 && !cancelada;
    marcas.set(data, marca);
  }
  return marcas;
}

/** The earliest church day among the lines. */
export const primeiroDiaDasLinhas = (linhas: readonly LinhaDaEscala[]): string | undefined =>
  [...new Set(linhas.map(({ data }) => data))].map(churchDay).filter(Boolean).sort(comparar)[0];
