import type {
  CheckinDeHoje,
  CriancaNaSala,
  OpcaoCheckin,
  SaidaDoCheckin,
} from '@/core/data/checkin/kids-checkin';
import { churchHour, civilDate } from '@/core/domain/church-time';
import { contagem } from '@/core/domain/contagem';
import { formatarHoraCurta } from '@/core/domain/datas';
import { paraYmd } from '@/core/domain/form-dates';
import { juntarNomes } from '@/core/domain/juntar-nomes';

/** The children that can be chosen for check-in. */
export function kidsAvailableIds(
  opcoes: readonly OpcaoCheckin[],
  hoje: CheckinDeHoje,
): Set<string> {
  const naSala = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  return new Set(
    opcoes
      .filter(({ disponivel, criancaId }) => disponivel && !naSala.has(criancaId))
      .map(({ criancaId }) => criancaId),
  );
}

/**
 * The selection after a refresh: every child that can be chosen, less those that could already be
 * chosen before and weren't. So a child whose room has just opened comes in ticked, and one that
 * the guardian left out stays out.
 */
export function reconcileKidsSelection(
  selecionadas: ReadonlySet<string>,
  disponiveis: ReadonlySet<string>,
  antesDisponiveis?: ReadonlySet<string>,
): Set<string> {
  return new Set(
    [...disponiveis].filter((id) => !antesDisponiveis?.has(id) || selecionadas.has(id)),
  );
}

export const kidsCheckoutTargets = (hoje: CheckinDeHoje): CriancaNaSala[] =>
  hoje.criancas.filter(({ podeRetirar, checkinId }) => podeRetirar && Boolean(checkinId));

/**
 * Said beside the code, which the room asks for before it gives a child back: every guardian's phone shows it,
 * also that of one who mustn't take the child.
 */
export function quemNaoPodeBuscar(criancas: readonly CriancaNaSala[]): string | undefined {
  const nomes = criancas.flatMap(({ podeRetirar, checkinId, nome }) =>
    checkinId && !podeRetirar ? nome : [],
  );
  return nomes.length > 0 ? `Você não pode buscar ${juntarNomes(nomes)}.` : undefined;
}

/** Today's exits of children who didn't come back, one for each child. */
export function kidsCheckoutHistory(hoje: CheckinDeHoje): SaidaDoCheckin[] {
  const vistas = new Set(hoje.criancas.map(({ criancaId }) => criancaId));
  return (hoje.saidas ?? []).filter(({ criancaId }) => {
    if (vistas.has(criancaId)) return false;
    vistas.add(criancaId);
    return true;
  });
}

export const KIDS_CHECKOUT_SUCCESS = 'Saída registrada. Até a próxima!';

export const kidsCheckoutConfirmation = (criancas: readonly { nome: string }[]): string =>
  `Confirmar a saída de ${juntarNomes(criancas.map(({ nome }) => nome))}?`;

export const kidsCheckoutTime = (instante: string): string =>
  formatarHoraCurta(churchHour(instante));

/** "Bento já saiu às 11h05. Confira a lista atualizada." */
export function textoDeQuemSaiu(saidas: readonly { nome: string; saidaEm: string }[]): string {
  const cada = saidas.map(({ nome, saidaEm }) => {
    const hora = kidsCheckoutTime(saidaEm);
    return `${nome} já saiu${hora && ` às ${hora}`}.`;
  });
  return [...cada, 'Confira a lista atualizada.'].join(' ');
}

/** "das 19h às 21h30" */
export function formatarHorarioDaSala(texto: string | undefined): string | undefined {
  const [, inicio, fim] = /^\s*(\d{1,2}:\d{2})\s*-\s*(\d{1,2}:\d{2})/.exec(texto ?? '') ?? [];
  return inicio && fim && `das ${formatarHoraCurta(inicio)} às ${formatarHoraCurta(fim)}`;
}

/** The code letter by letter, as a screen reader should say it. */
export const codigoParaLeitor = (codigo: string): string =>
  Array.from(codigo.trim(), (letra) => (letra === '-' ? 'traço' : letra))
    .join(' ')
    .replace(/\s+/g, ' ');

/**
 * Whole years at the reference day; without a valid one, at the device's today. Unlike `idadeEmAnos`, in
 * common years it lets whoever was born on 29 February turn older on 1 March.
 */
export function calcularIdadeNaData(
  nascimento: string | undefined,
  referencia?: string,
): number | undefined {
  const nasceu = nascimento?.trim().slice(0, 10) ?? '';
  if (!civilDate(nasceu) || nasceu < '1900') return undefined;
  const dia = referencia?.trim() ?? '';
  const hoje = civilDate(dia) ? dia : paraYmd(new Date());
  const anos = Number(hoje.slice(0, 4)) - Number(nasceu.slice(0, 4));
  const idade = hoje.slice(5) < nasceu.slice(5) ? anos - 1 : anos;
  return idade < 0 ? undefined : idade;
}

/** "7 anos · Turma Azul · alergia a amendoim" */
export function descreverFilhoCheckin(opcao: OpcaoCheckin, referencia?: string): string {
  const idade = calcularIdadeNaData(opcao.dataNascimento, referencia);
  return [
    idade === undefined ? '' : contagem(idade, 'ano', 'anos'),
    opcao.turmaNome,
    opcao.alergias && `alergia a ${opcao.alergias}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** The avatar colours of a family's members, by their position. */
export const CORES_DA_FAMILIA = ['#106fb1', '#c36fad', '#2f8a73', '#cc7a26', '#7a5ccc'] as const;

export const inicialDoNome = (nome: string): string =>
  Array.from(nome.trim())[0]?.toUpperCase() ?? '?';
