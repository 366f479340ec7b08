/*
 * Turns schedule lines into the team of one service. `participantesDaEscala` walks the lines once
 * and groups them twice, by person and by role, then counts the people by state. The summary text
 * is made from those counts, while the open places are worked out separately, from the wanted
 * posts and the service's items.
 */
import type { ItemDoCulto, PostoDoCulto } from '@/core/data/schedule-months';
import { collator } from '@/core/domain/collator';
import { contagem } from '@/core/domain/contagem';
import { mesmaFuncao } from '@/core/domain/mesma-funcao';
import type { PaletaDeCores } from '@/design/theme';
import {
  type EstadoNaEscala,
  estadoDaLinhaDaEscala,
  type LinhaDaEscala,
} from '@/features/schedules/linha-da-escala';

export const ESTADO_NA_EQUIPE: Readonly<
  Record<EstadoNaEscala, { rotulo: string; cor: keyof PaletaDeCores }>
> = {
  confirmada: { rotulo: 'Confirmado', cor: 'ok' },
  aguardando: { rotulo: 'Pendente', cor: 'compromisso' },
  substituto: { rotulo: 'Pediu substituto', cor: 'alerta' },
};

type PessoaNaFuncao = { pessoaId: string; nome: string; estado: EstadoNaEscala; foto?: string };

/** One person, over all roles. */
export type MembroDaEquipe = PessoaNaFuncao & { funcoes: string[]; motivo?: string };

/** One role, with the people's answers for this very role. */
export type FuncaoDaEquipe = { funcao: string; pessoas: PessoaNaFuncao[] };

/**
 * The three counts are of people, not lines, and add up to `total`, since each member ends with
 * exactly one state.
 */
export type ParticipantesDaEscala = {
  linhas: LinhaDaEscala[];
  /** By name. */
  membros: MembroDaEquipe[];
  /** As the lines name them. */
  funcoes: FuncaoDaEquipe[];
  confirmados: number;
  pendentes: number;
  substitutos: number;
  total: number;
};

/** What asks for most attention decides. */
const PESO: Readonly<Record<EstadoNaEscala, number>> = {
  confirmada: 0,
  aguardando: 1,
  substituto: 2,
};

export function participantesDaEscala(
  todas: readonly LinhaDaEscala[],
  escalaId: string,
): ParticipantesDaEscala {
  // Lines without a person are dropped here, so both groupings can rely on an id.
  const linhas = todas.filter((linha) => linha.escalaId === escalaId && linha.pessoaId);
  const porPessoa = new Map<string, MembroDaEquipe>();
  const porFuncao = new Map<string, PessoaNaFuncao[]>();
  for (const linha of linhas) {
    // Blank names and photos are evened out first: an empty photo becomes undefined, which lets a
    // later line of the same person supply one.
    const pessoa = {
      pessoaId: linha.pessoaId,
      nome: linha.pessoaNome?.trim() || 'Sem nome',
      estado: estadoDaLinhaDaEscala(linha),
      foto: linha.pessoaFoto?.trim() || undefined,
    };
    // The spread makes a copy. Raising the member's state below must not change `pessoa`, which
    // goes into the role's list with the answer for that role.
    const membro = porPessoa.get(pessoa.pessoaId) ?? { ...pessoa, funcoes: [] };
    porPessoa.set(pessoa.pessoaId, membro);
    if (linha.funcao && !membro.funcoes.includes(linha.funcao)) membro.funcoes.push(linha.funcao);
    // Confirmed for one role (0) and pending for another (1) makes the person pending, in whatever
    // order the lines come.
    if (PESO[pessoa.estado] > PESO[membro.estado]) membro.estado = pessoa.estado;
    // A line that was confirmed later may still hold the reason of an older request.
    if (pessoa.estado === 'substituto') membro.motivo ||= linha.motivoSubstituto || undefined;
    membro.foto ??= pessoa.foto;

    const funcao = linha.funcao || 'Sem função';
    porFuncao.set(funcao, [...(porFuncao.get(funcao) ?? []), pessoa]);
  }

  const membros = [...porPessoa.values()].sort((a, b) => collator.compare(a.nome, b.nome));
  // Counts after the loop, when each member's state is final.
  const quantos = (estado: EstadoNaEscala) =>
    membros.filter((membro) => membro.estado === estado).length;
  return {
    linhas,
    membros,
    funcoes: [...porFuncao].map(([funcao, pessoas]) => ({ funcao, pessoas })),
    confirmados: quantos('confirmada'),
    pendentes: quantos('aguardando'),
    substitutos: quantos('substituto'),
    total: membros.length,
  };
}

/** "2 pendentes · 1 pediu substituto"; empty when nobody is missing. */
export const resumoDaEquipe = ({
  pendentes,
  substitutos,
}: Pick<ParticipantesDaEscala, 'pendentes' | 'substitutos'>): string =>
  [
    pendentes > 0 && contagem(pendentes, 'pendente', 'pendentes'),
    substitutos > 0 && contagem(substitutos, 'pediu substituto', 'pediram substituto'),
  ]
    .filter(Boolean)
    .join(' · ');

export type VagaDaFuncao = { funcao: string; vagas: number };

/** The roles that still lack people. */
export const vagasPorFuncao = (
  postos: readonly PostoDoCulto[],
  itens: readonly Pick<ItemDoCulto, 'funcao'>[],
): VagaDaFuncao[] =>
  postos.flatMap(({ funcao, quantidade }) => {
    // With 3 wanted and 2 items of the same role, 1 place is open. With 4 items the result is -1,
    // and the role is left out like a full one.
    const vagas = quantidade - itens.filter((item) => mesmaFuncao(item.funcao, funcao)).length;
    return vagas > 0 ? [{ funcao, vagas }] : [];
  });
