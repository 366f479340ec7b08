/*
 * Turns people, roles and schedule rows that are already loaded into the lists, figures and
 * sentences shown about a team. Nothing here reads, writes or keeps state. A list goes through
 * `ordenarEquipe` once, and its result serves both the filtered list and the counts beside the
 * filters, which share one table of rules. Whatever concerns roles goes by those the ministry has
 * now, so an id left over from a deleted role counts for nothing.
 */
import type { PessoaDaEquipe } from '@/core/data/equipe';
import type { MinistrySummary } from '@/core/data/ministries';
import { churchDay } from '@/core/domain/church-time';
import { collator } from '@/core/domain/collator';
import { contagem } from '@/core/domain/contagem';
import { comMaiuscula } from '@/core/domain/datas';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { semAcento } from '@/core/domain/sem-acento';
import { NIVEL_ECLESIASTICO_LABEL } from '@/core/domain/user';
import { primeiroNome } from '@/design/kit/nomes';
import { normalizeLeaderWhatsApp } from '@/features/ministry-shell/cabecalho/leaders';
import type { LinhaDaEscala } from '@/features/schedules/linha-da-escala';
import type { Candidata, FuncaoDoMinisterio, VinculoNaEquipe } from '@/features/team/equipe/dados';
import { termosDaEquipe } from '@/features/team/equipe/termos';

type Pessoas = readonly PessoaDaEquipe[];
type Funcoes = readonly FuncaoDoMinisterio[];

export const ROTULO_DO_VINCULO = {
  voluntario: 'Voluntário',
  participante: 'Participante',
} as const;

export const vinculoPadrao = ({ servico }: Pick<MinistrySummary, 'servico'>): VinculoNaEquipe =>
  servico ? 'voluntario' : 'participante';

/**
 * Keyed by any string or undefined, so that a level the labels don't know can be looked up and
 * simply finds nothing.
 */
const NIVEIS: ReadonlyMap<string | undefined, string> = new Map(
  Object.entries(NIVEL_ECLESIASTICO_LABEL),
);

export const cargoDaPessoa = ({ nivelEclesiastico }: PessoaDaEquipe): string =>
  NIVEIS.get(nivelEclesiastico) ?? NIVEL_ECLESIASTICO_LABEL.membro;

/** In the ministry's order. */
export const funcoesDaPessoa = <F extends Pick<FuncaoDoMinisterio, 'id'>>(
  { funcaoIds }: Pick<PessoaDaEquipe, 'funcaoIds'>,
  funcoes: readonly F[],
): F[] => funcoes.filter(({ id }) => funcaoIds.includes(id));

/**
 * Undefined, not an empty text, for who has neither charge; with both it gives "Administrador e
 * tesoureiro".
 */
export const papelNaEquipe = ({ lidera, tesoureiro }: PessoaDaEquipe): string | undefined =>
  comMaiuscula(
    [lidera && 'administrador', tesoureiro && 'tesoureiro'].filter(Boolean).join(' e '),
  ) || undefined;

/** "Membro · Tesoureiro · Vocal, Baixo · sem conta no app" */
export const resumoDaPessoa = (pessoa: PessoaDaEquipe, funcoes: Funcoes): string =>
  [
    cargoDaPessoa(pessoa),
    papelNaEquipe(pessoa),
    funcoesDaPessoa(pessoa, funcoes)
      .map(({ nome }) => nome)
      .join(', '),
    pessoa.userId === undefined && 'sem conta no app',
  ]
    .filter(Boolean)
    .join(' · ');

/** "12 pessoas · 1 administrador" */
export const contagemDaEquipe = (pessoas: Pessoas): string =>
  [
    contagem(pessoas.length, 'pessoa', 'pessoas'),
    contagem(pessoas.filter(({ lidera }) => lidera).length, 'administrador', 'administradores'),
  ].join(' · ');

/** What a person does, or is; `falta` where everybody else does something. */
export function linhaDaPessoa(
  pessoa: PessoaDaEquipe,
  funcoes: Funcoes,
  servico: boolean,
): { texto: string; falta: boolean } {
  const nomes = funcoesDaPessoa(pessoa, funcoes).map(({ nome }) => nome);
  // A role is missing only where the ministry serves and has roles to give: before the first role
  // exists, nobody is marked.
  const falta = servico && funcoes.length > 0 && nomes.length === 0;
  // An empty join falls through to the next text. Someone without roles in a ministry that doesn't
  // serve is shown by title, such as "Diácono".
  const oQueFaz = nomes.join(', ') || (falta ? 'Sem função ainda' : cargoDaPessoa(pessoa));
  // Having no account is told in the text but doesn't set `falta`, which speaks of roles alone.
  return { texto: pessoa.userId ? oQueFaz : `${oQueFaz} · sem conta no app`, falta };
}

export type FiltroDaEquipe = 'todos' | 'lideres' | 'semFuncao';

export type EquipeEmOrdem = readonly { pessoa: PessoaDaEquipe; dobrado: string }[];

/**
 * Administrators first, then treasurers, then by name. Each name comes with its folded form: folding is
 * slow on the phone, and is done once for the list, not for each letter typed.
 */
export const ordenarEquipe = (pessoas: Pessoas): EquipeEmOrdem =>
  [...pessoas]
    .sort(
      (a, b) =>
        Number(b.lidera) - Number(a.lidera) ||
        Number(b.tesoureiro) - Number(a.tesoureiro) ||
        collator.compare(a.nome, b.nome),
    )
    .map((pessoa) => ({ pessoa, dobrado: semAcento(pessoa.nome) }));

/**
 * Being a `Record` of the filter type, it doesn't compile until a new filter has its rule here.
 */
const passaNoFiltro: Record<FiltroDaEquipe, (pessoa: PessoaDaEquipe, funcoes: Funcoes) => boolean> =
  {
    todos: () => true,
    lideres: ({ lidera }) => lidera,
    semFuncao: (pessoa, funcoes) => funcoesDaPessoa(pessoa, funcoes).length === 0,
  };

/**
 * Keeps the order of `equipe`, so the result needs no sorting again.
 */
export function filtrarEquipe(
  equipe: EquipeEmOrdem,
  busca: string,
  filtro: FiltroDaEquipe,
  funcoes: Funcoes,
): PessoaDaEquipe[] {
  // Folded the same way as `dobrado`, or "estevao" wouldn't find "Estêvão". An empty search is
  // part of every name and lets all through.
  const termo = semAcento(busca);
  return equipe
    .filter(
      ({ pessoa, dobrado }) => dobrado.includes(termo) && passaNoFiltro[filtro](pessoa, funcoes),
    )
    .map(({ pessoa }) => pessoa);
}

/**
 * Counts over the whole team, whatever is being searched, so the numbers stay put while somebody
 * types.
 */
export function contarFiltros(
  equipe: EquipeEmOrdem,
  funcoes: Funcoes,
): Record<FiltroDaEquipe, number> {
  const quantos = (filtro: FiltroDaEquipe) =>
    equipe.filter(({ pessoa }) => passaNoFiltro[filtro](pessoa, funcoes)).length;
  return { todos: equipe.length, lideres: quantos('lideres'), semFuncao: quantos('semFuncao') };
}

export const candidatasDeFora = (
  candidatas: readonly Candidata[],
  pessoas: Pessoas,
): Candidata[] => {
  // Goes by id, as two people may share a name.
  const dentro = new Set(pessoas.map(({ id }) => id));
  return candidatas.filter(({ id }) => !dentro.has(id));
};

/** Without the mark where it was, otherwise with it at the end. */
export const alternarFuncao = (ids: readonly string[], id: string): string[] =>
  ids.includes(id) ? ids.filter((outro) => outro !== id) : [...ids, id];

export function perguntaParaTirar(
  { nome, tesoureiro, lidera }: PessoaDaEquipe,
  ministerio: Pick<MinistrySummary, 'servico'>,
): string {
  // Roles are named even for who has none; treasury and administration only where the person has
  // them. Someone with both gets "das funções, da tesouraria e da administração".
  const partes = [
    'das funções',
    ...(tesoureiro ? ['da tesouraria'] : []),
    ...(lidera ? ['da administração'] : []),
  ];
  const { de } = termosDaEquipe(ministerio);
  return `Tirar ${primeiroNome(nome)} ${de}? Sai também ${juntarNomes(partes)}.`;
}

/** The church raises a plain member who is to lead. */
export const notaAoNomearLider = ({ nivelEclesiastico }: PessoaDaEquipe): string | null =>
  nivelEclesiastico === 'membro'
    ? 'O cargo passou para Voluntário e o vínculo de voluntário foi criado.'
    : null;

export const linkDoWhatsApp = ({ whatsapp }: PessoaDaEquipe): string | null =>
  normalizeLeaderWhatsApp(whatsapp)?.url ?? null;

export type NumerosDaPessoa = {
  /** Schedules that have passed. */
  feitas: number;
  /** The share of them that the person had confirmed, in percent; null without any. */
  confirmacao: number | null;
  /** The day of the next one. */
  proxima?: string;
};

/**
 * `hoje` must be a church day written like "2025-03-05": days are compared as text, which follows
 * the calendar only in that form. The rows may come in any order and belong to several people.
 */
export function numerosDaPessoa(
  linhas: readonly LinhaDaEscala[],
  pessoaId: string,
  hoje: string,
): NumerosDaPessoa {
  // One entry for each schedule, with whether the person confirmed it: two rows for two roles on
  // the same evening count as one.
  const passadas = new Map<string, boolean>();
  let proxima: string | undefined;
  for (const linha of linhas) {
    // The team hasn't seen a draft yet.
    if (linha.pessoaId !== pessoaId || linha.rascunho) continue;
    // The day as the church has it, not the one in the timestamp: 01:30 UTC on the 5th is still
    // the evening of the 4th. A row without a usable day counts nowhere.
    const dia = churchDay(linha.data);
    if (!dia) continue;
    if (dia < hoje) {
      const { escalaId, confirmada } = linha;
      // One confirmed row is enough, whichever comes first; a later unconfirmed row doesn't undo
      // it.
      passadas.set(escalaId, confirmada || passadas.get(escalaId) === true);
    } else if (!proxima || dia < proxima) {
      // Today's schedule lands here, as it isn't before `hoje`: it is the next one, not yet a past
      // one.
      proxima = dia;
    }
  }
  const feitas = passadas.size;
  const confirmadas = [...passadas.values()].filter(Boolean).length;
  // Rounded to whole percents, so 2 confirmed of 3 give 67. The check for zero keeps a division by
  // zero from showing as NaN.
  return {
    feitas,
    confirmacao: feitas > 0 ? Math.round((confirmadas * 100) / feitas) : null,
    proxima,
  };
}

/** "Ninguém faz ainda", "2 pessoas fazem" */
export const quantosFazem = ({ pessoasCount }: FuncaoDoMinisterio): string =>
  pessoasCount === 0 ? 'Ninguém faz ainda' : contagem(pessoasCount, 'pessoa faz', 'pessoas fazem');
