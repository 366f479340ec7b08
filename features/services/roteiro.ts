import type { ItemDoRoteiro, MusicaDoCulto } from '@/core/data/services';
import { chavesUnicas } from '@/core/domain/chaves-unicas';
import { contagem } from '@/core/domain/contagem';
import { juntarCampos, type Marcas, somarCampos } from '@/core/domain/juntar-mudancas';
import { duracaoEmMinutos, horaDosSegundos, segundosDaHora } from '@/features/services/horario';
import type { MusicaResolvida } from '@/features/services/musicas-do-culto';

/** What a moment without a duration of its own counts for, in seconds. */
export const DURACAO_PADRAO = 300;

export type MomentoCalculado = {
  item: ItemDoRoteiro;
  /** Missing while nobody knows when the service begins. */
  inicio?: string;
  duracao: number;
  /** It has no duration of its own. */
  estimada: boolean;
};

export type RoteiroCalculado = {
  momentos: MomentoCalculado[];
  inicio?: string;
  termino?: string;
  totalSegundos: number;
};

/** When each moment begins, one after the other. Seconds add up and only go when a time is written. */
export function calcularRoteiro(
  itens: readonly ItemDoRoteiro[],
  horaInicio?: string,
): RoteiroCalculado {
  const comeco = segundosDaHora(horaInicio);
  const hora = (decorrido: number) =>
    comeco === undefined ? undefined : horaDosSegundos(comeco + decorrido);
  let totalSegundos = 0;
  const momentos = itens.map((item): MomentoCalculado => {
    const propria = Math.max(0, item.duracaoSegundos ?? 0);
    const momento = {
      item,
      inicio: hora(totalSegundos),
      duracao: propria || DURACAO_PADRAO,
      estimada: !propria,
    };
    totalSegundos += momento.duracao;
    return momento;
  });
  return {
    momentos,
    inicio: hora(0),
    termino: itens.length > 0 ? hora(totalSegundos) : undefined,
    totalSegundos,
  };
}

/** "2 momentos · 15 min" */
export const tamanhoDoRoteiro = (itens: readonly ItemDoRoteiro[]): string =>
  `${contagem(itens.length, 'momento', 'momentos')} · ${duracaoEmMinutos(calcularRoteiro(itens).totalSegundos)}`;

/** One moment for each song, with the same ids each time. */
export const roteiroDasMusicas = (
  musicas: readonly MusicaDoCulto[],
  resolver: (musica: MusicaDoCulto) => MusicaResolvida | undefined,
): ItemDoRoteiro[] =>
  musicas.map((item, indice) => {
    const resolvida = resolver(item);
    return {
      id: `musica-${indice + 1}-${item.musicaId}`,
      titulo: resolvida?.musica?.titulo ?? `Música ${indice + 1}`,
      duracaoSegundos: resolvida?.versao?.duracaoSegundos,
      musicaId: item.musicaId,
    };
  });

export const novoIdDeMomento = (): string =>
  `m-${Date.now().toString(36)}-${Math.random().toString(36).slice(2, 8)}`;

/** The same moments as new ones, for another order of service. */
export const copiarItens = (itens: readonly ItemDoRoteiro[]): ItemDoRoteiro[] =>
  itens.map((item) => ({ ...item, id: novoIdDeMomento() }));

const chavesDasMusicas = (itens: readonly { musicaId?: string }[]) =>
  chavesUnicas(itens.map(({ musicaId = '' }) => musicaId));

/** The service's songs that no moment stands for. One that is sung twice has two. */
export function musicasForaDoRoteiro(
  musicas: readonly MusicaDoCulto[],
  itens: readonly ItemDoRoteiro[],
): MusicaDoCulto[] {
  const noRoteiro = new Set(chavesDasMusicas(itens));
  const chaves = chavesDasMusicas(musicas);
  return musicas.filter((_, i) => !noRoteiro.has(chaves[i] ?? ''));
}

/** Puts a moment for each of these songs at the end, and says so. */
export const acrescentarMusicas = (
  itens: readonly ItemDoRoteiro[],
  musicas: readonly MusicaDoCulto[],
  resolver: (musica: MusicaDoCulto) => MusicaResolvida | undefined,
): { texto: string; itens: ItemDoRoteiro[] } => ({
  texto:
    musicas.length === 1
      ? 'A música entrou no fim do roteiro.'
      : `${musicas.length} músicas entraram no fim do roteiro.`,
  itens: [...itens, ...copiarItens(roteiroDasMusicas(musicas, resolver))],
});

/** Two leaders who both begin with the songs' suggestion have each made ids of their own. */
export const MARCAS_DO_MOMENTO: Marcas<ItemDoRoteiro> = {
  id: ({ id }) => id,
  nome: ({ titulo, musicaId = '' }) => `${musicaId} ${titulo}`,
  juntar: juntarCampos,
  somar: somarCampos,
};
