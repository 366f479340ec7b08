/*
 * Decides which tabs a service has, and what each tab shows as a count and says to a screen
 * reader. The labels are made for all four tabs, whether or not the service's modules give it the
 * songs and the running order.
 */
import { contagem } from '@/core/domain/contagem';

export type AbaDoCulto = 'detalhes' | 'musicas' | 'equipe' | 'roteiro';

/** The tabs of a service, by its ministry's modules. */
export const abasDoCulto = (modulos: readonly string[] = []): AbaDoCulto[] =>
  modulos.includes('repertorio')
    ? ['detalhes', 'musicas', 'equipe', 'roteiro']
    : ['detalhes', 'equipe'];

export type ContagensDasAbas = Readonly<
  Record<AbaDoCulto, { contagem?: string; rotuloAcessivel: string }>
>;

type Numeros = {
  musicas: number;
  momentos: number;
  confirmados: number;
  total: number;
  /** The team has been read. */
  equipePronta: boolean;
};

/**
 * With 3 of 5 confirmed the team tab shows "3/5". Until the team has been read it carries no
 * count, because "0/0" would look like an empty team.
 */
export const contagensDasAbas = (numeros: Numeros): ContagensDasAbas => {
  const { musicas, momentos, confirmados, total, equipePronta } = numeros;
  return {
    detalhes: { rotuloAcessivel: 'Detalhes' },
    musicas: {
      contagem: String(musicas),
      rotuloAcessivel: `Músicas, ${contagem(musicas, 'música', 'músicas')}`,
    },
    equipe: equipePronta
      ? {
          contagem: `${confirmados}/${total}`,
          rotuloAcessivel: `Equipe, ${confirmados} de ${total} confirmados`,
        }
      : { rotuloAcessivel: 'Equipe' },
    roteiro: {
      contagem: String(momentos),
      rotuloAcessivel: `Roteiro, ${contagem(momentos, 'momento', 'momentos')}`,
    },
  };
};
