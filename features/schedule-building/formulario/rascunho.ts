/*
 * Builds the draft that the form edits, compares two drafts, finds what keeps one from being
 * saved, and turns it into the request for the church. Each draft starts from the same empty one,
 * filled from a service or from a stored schedule. Texts stay as typed until `semSobras` trims
 * them; the saver does that first, then compares with what the church has, and builds the request
 * from the result. The request itself neither trims nor checks anything.
 */
import type { CultoDoMes } from '@/core/data/schedule-months';
import { civilDate } from '@/core/domain/church-time';
import { mesmo } from '@/core/domain/juntar-mudancas';
import type {
  EscalaCompleta,
  PedidoDaEscala,
} from '@/features/schedule-building/formulario/escala-completa';
import {
  datasDaSerie,
  MAX_REPETICOES_DA_ESCALA,
  type RepeticaoDaEscala,
} from '@/features/schedule-building/formulario/repeticao';
import type { ListasDoCulto } from '@/features/services/gravar-culto';
import { horaEMinutos } from '@/features/services/horario';

/** For a service of the church's agenda, or the ministry's own: a rehearsal, a meeting. */
export type TipoDaEscala = 'culto' | 'ministerio';

/** One person in one role. */
export type ItemDaEscala = { pessoaId: string; funcao: string };

/** What the form holds of a schedule, its texts as they are typed. */
export type RascunhoDaEscala = ListasDoCulto & {
  nome: string;
  /** YYYY-MM-DD, or nothing yet. */
  data: string;
  /** HH:MM, or nothing. */
  hora: string;
  local: string;
  observacoes: string;
  /** Otherwise only the leaders see it. */
  publicar: boolean;
  pedirConfirmacao: boolean;
  repetir: RepeticaoDaEscala;
  /**
   * The last day that a date may fall on, YYYY-MM-DD; when empty, the series has a length of its
   * own.
   */
  repetirAte: string;
  itens: readonly ItemDaEscala[];
};

export const MAX_TITULO_DA_ESCALA = 80;
export const MAX_LOCAL_DA_ESCALA = 120;
export const MAX_OBSERVACOES_DA_ESCALA = 500;

/**
 * Its keys are also the fields that `mudou` compares: an optional field added to the type but not
 * here would change without being noticed.
 */
const VAZIO: RascunhoDaEscala = {
  nome: '',
  data: '',
  hora: '',
  local: '',
  observacoes: '',
  publicar: true,
  pedirConfirmacao: true,
  repetir: 'nao',
  repetirAte: '',
  itens: [],
  musicas: [],
  roteiro: [],
};

/**
 * Whatever else an item carries stays out of the draft, and so out of comparisons and of the
 * request.
 */
const soPessoaEFuncao = (itens: readonly ItemDaEscala[]): ItemDaEscala[] =>
  itens.map(({ pessoaId, funcao }) => ({ pessoaId, funcao }));

export const rascunhoSoDoMinisterio = (data: string): RascunhoDaEscala => ({ ...VAZIO, data });

/** Of a new schedule for a service. */
export const rascunhoDoCulto = (culto: CultoDoMes): RascunhoDaEscala => ({
  ...VAZIO,
  nome: culto.nome,
  data: culto.data,
  hora: horaEMinutos(culto.hora) ?? '',
  local: culto.local ?? '',
  itens: soPessoaEFuncao(culto.itens),
});

/** Of a schedule that there is. */
export const rascunhoDaEscala = (
  escala: EscalaCompleta,
  { musicas, roteiro }: ListasDoCulto = VAZIO,
): RascunhoDaEscala => ({
  ...VAZIO,
  nome: escala.nome ?? '',
  data: escala.data ?? '',
  hora: horaEMinutos(escala.horaInicio) ?? '',
  local: escala.local ?? '',
  observacoes: escala.observacoes ?? '',
  publicar: escala.status === 'publicada',
  pedirConfirmacao: escala.pedirConfirmacao,
  itens: soPessoaEFuncao(escala.itens),
  musicas,
  roteiro,
});

/** As the church keeps it. */
export const semSobras = (rascunho: RascunhoDaEscala): RascunhoDaEscala => ({
  ...rascunho,
  nome: rascunho.nome.trim(),
  hora: rascunho.hora.trim(),
  local: rascunho.local.trim(),
  observacoes: rascunho.observacoes.trim(),
});

/**
 * Songs and order are compared apart from the rest because each goes out in a write of its own,
 * and only where it has changed.
 */
export const musicasMudaram = (a: RascunhoDaEscala, b: RascunhoDaEscala): boolean =>
  !mesmo(a.musicas, b.musicas);

export const roteiroMudou = (a: RascunhoDaEscala, b: RascunhoDaEscala): boolean =>
  !mesmo(a.roteiro, b.roteiro);

export const mudou = (a: RascunhoDaEscala, b: RascunhoDaEscala): boolean =>
  (Object.keys(VAZIO) as (keyof RascunhoDaEscala)[]).some((campo) => !mesmo(a[campo], b[campo]));

/** What keeps a draft from being saved, in the order in which the fields stand in the form. */
export type ErrosDoRascunho = { readonly [C in keyof RascunhoDaEscala]?: string };

/**
 * Gives the whole sentence from its beginning in `oQue`, or nothing where the text fits. Spaces at
 * the ends don't count: 80 letters between two spaces still fit into 80.
 */
const ate = (texto: string, maximo: number, oQue: string) =>
  texto.trim().length > maximo ? `${oQue} até ${maximo} caracteres.` : undefined;

/**
 * Needs a valid `data`, which the caller sees to: an empty series then means an end before the
 * start or too many dates. Both days are YYYY-MM-DD, so comparing them as texts compares them as
 * dates: '2027-01-04' comes before '2027-01-05'.
 */
function erroDaRepeticao(rascunho: RascunhoDaEscala): string | undefined {
  const { data, repetir, repetirAte } = rascunho;
  if (repetir === 'nao' || datasDaSerie(rascunho).length > 0) return undefined;
  return repetirAte && repetirAte < data
    ? 'A repetição termina antes de começar.'
    : `No máximo ${MAX_REPETICOES_DA_ESCALA} repetições de uma vez. Escolha uma data final mais perto.`;
}

/** A service gives its schedule the day, the hour and the place; any other one has its own. */
function errosDoMinisterio(rascunho: RascunhoDaEscala, nova: boolean): ErrosDoRascunho {
  const { nome, data, hora, local } = rascunho;
  const temData = civilDate(data) !== undefined;
  // The hour may stay empty, but needs two digits on each side: '07:30' passes, '7:30' and '24:00'
  // don't. The repetition counts only for a new schedule, as a later save doesn't send it.
  return {
    nome: nome.trim()
      ? ate(nome, MAX_TITULO_DA_ESCALA, 'O título pode ter')
      : 'Dê um título à escala (ex.: Ensaio, Reunião).',
    data: temData ? undefined : 'Informe a data.',
    hora: !hora || /^([01]\d|2[0-3]):[0-5]\d$/.test(hora) ? undefined : 'Hora inválida.',
    local: ate(local, MAX_LOCAL_DA_ESCALA, 'O local pode ter'),
    repetir: nova && temData ? erroDaRepeticao(rascunho) : undefined,
  };
}

/** `nova`: the church doesn't have it yet. */
export function errosDoRascunho(
  rascunho: RascunhoDaEscala,
  tipo: TipoDaEscala,
  nova: boolean,
): ErrosDoRascunho {
  // The ministry's own schedule may be published with nobody in it, and a service's may be kept
  // empty as a draft.
  const ninguem = tipo === 'culto' && rascunho.publicar && rascunho.itens.length === 0;
  const erros: ErrosDoRascunho = {
    ...(tipo === 'ministerio' && errosDoMinisterio(rascunho, nova)),
    observacoes: ate(rascunho.observacoes, MAX_OBSERVACOES_DA_ESCALA, 'As observações podem ter'),
    itens: ninguem ? 'Escale ao menos uma pessoa antes de publicar.' : undefined,
  };
  // Fields without an error are dropped, so an empty object means that the draft can be saved. The
  // others keep their order.
  return Object.fromEntries(Object.entries(erros).filter(([, erro]) => erro));
}

/**
 * `nova` decides what goes out only once: the service's id, or the repetition, which would
 * otherwise be asked for again at each edit.
 */
export function pedidoDoRascunho(
  rascunho: RascunhoDaEscala,
  tipo: TipoDaEscala,
  { nova, eventoId }: { nova: boolean; eventoId?: string },
): PedidoDaEscala {
  const { nome, publicar, pedirConfirmacao, observacoes, data, itens } = rascunho;
  const { hora, local, repetir, repetirAte } = rascunho;
  const comum: PedidoDaEscala = {
    nome,
    status: publicar ? 'publicada' : 'rascunho',
    pedirConfirmacao,
    observacoes,
    data: data || undefined,
    itens,
  };
  // Hour and place are left out even where the draft shows them, since they belong to the service.
  if (tipo === 'culto') return { ...comum, eventoId: nova ? eventoId : undefined };
  const deNova = { soDoMinisterio: true, repetir, repetirAte: repetirAte || undefined };
  // Spreading `false` adds nothing, so for an existing schedule these keys are absent, not just
  // undefined.
  return { ...comum, hora, local, ...(nova && deNova) };
}

export type AbaDoFormulario = 'detalhes' | 'participantes' | 'musicas' | 'roteiro';

/**
 * Songs and order of service come together or not at all.
 */
export const abasDoFormulario = (comRepertorio: boolean): AbaDoFormulario[] =>
  comRepertorio
    ? ['detalhes', 'participantes', 'musicas', 'roteiro']
    : ['detalhes', 'participantes'];
