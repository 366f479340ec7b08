import { juntarNomes } from '@/core/domain/juntar-nomes';

/** What somebody does at one service: "Vocal e Violão". */
export const minhasFuncoes = (minhas: readonly { funcao: string }[]): string =>
  juntarNomes([...new Set(minhas.map(({ funcao }) => funcao.trim()).filter(Boolean))]);
