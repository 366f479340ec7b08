import { contagem } from '@/core/domain/contagem';
import { mover } from '@/core/domain/mover';
import { semAcento } from '@/core/domain/sem-acento';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';

type Funcoes = readonly FuncaoDoMinisterio[];

export const LIMITE_DO_NOME_DA_FUNCAO = 40;
/** Some emojis are made of many characters. */
export const LIMITE_DO_EMOJI = 16;

export const SUGESTOES_DE_EMOJI = [
  { grupo: 'Louvor', emojis: ['🎸', '🥁', '🎹', '🎤', '🎻', '🎺', '🎷', '🪕', '🎵'] },
  {
    grupo: 'Mídia',
    emojis: ['🎛\uFE0F', '🎧', '🔊', '📹', '📷', '💻', '🖥\uFE0F', '💡', '📽\uFE0F'],
  },
  { grupo: 'Serviço', emojis: ['🤝', '🚪', '📋', '☕', '🍽\uFE0F', '🧹', '🚗', '🩹', '🙏'] },
  { grupo: 'Ensino', emojis: ['📖', '✏\uFE0F', '🧸', '🎨', '⛪', '👶', '🧒', '🎈', '🎯'] },
] as const;

/** The church tells the roles of a ministry apart by their names. */
export const comEsteNome = (funcoes: Funcoes, nome: string): FuncaoDoMinisterio | undefined =>
  funcoes.find((funcao) => semAcento(funcao.nome) === semAcento(nome));

/** `propria`: the role that is being renamed. */
export function erroDoNomeDaFuncao(
  nome: string,
  funcoes: Funcoes,
  propria?: string,
): string | null {
  const digitado = nome.trim();
  if (!digitado) return 'Dê um nome à função.';
  if (digitado.length > LIMITE_DO_NOME_DA_FUNCAO) {
    return `Use até ${LIMITE_DO_NOME_DA_FUNCAO} letras.`;
  }
  const outra = comEsteNome(
    funcoes.filter(({ id }) => id !== propria),
    digitado,
  );
  return outra ? `Já existe a função ${outra.nome}.` : null;
}

/** What stands for a role in its badge. */
export const marcaDaFuncao = ({ nome, emoji }: Pick<FuncaoDoMinisterio, 'nome' | 'emoji'>) =>
  emoji || Array.from(nome.trim())[0]?.toLocaleUpperCase('pt-BR') || '•';

/** "2 por culto · 5 pessoas" */
export const resumoDaFuncao = ({ quantidadePadrao, pessoasCount }: FuncaoDoMinisterio): string =>
  `${quantidadePadrao} por culto · ${
    pessoasCount === 0 ? 'ninguém ainda' : contagem(pessoasCount, 'pessoa', 'pessoas')
  }`;

export const perguntaParaApagarFuncao = ({ nome, pessoasCount }: FuncaoDoMinisterio): string =>
  pessoasCount === 0
    ? `Apagar ${nome}? Ninguém exerce esta função agora.`
    : `Apagar ${nome}? ${contagem(pessoasCount, 'pessoa perde', 'pessoas perdem')} esta função na equipe. As escalas já montadas não mudam.`;

/**
 * The roles whose `ordem` has to change for one of them to move. Gaps and doubles in the stored order
 * are put right on the way.
 */
export function reordenarFuncoes(
  funcoes: Funcoes,
  id: string,
  passo: number,
): FuncaoDoMinisterio[] {
  const lugar = funcoes.findIndex((funcao) => funcao.id === id);
  if (passo === 0 || !funcoes[lugar] || !funcoes[lugar + passo]) return [];
  return mover(funcoes, lugar, passo).flatMap((funcao, ordem) =>
    funcao.ordem === ordem ? [] : { ...funcao, ordem },
  );
}
