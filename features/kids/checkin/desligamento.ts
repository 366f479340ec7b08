import { useEffect, useRef } from 'react';
import type { FilhoDoInicio } from '@/core/data/home-data';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { mostrarAviso } from '@/platform/alerts';

/**
 * Whoever is no guardian any more loses the child from the list, and the tab with the last one. While the
 * child is in its room, that mustn't happen without a word.
 */
export function useAvisoDeDesligamento(filhos: readonly FilhoDoInicio[] | undefined): void {
  const antes = useRef(filhos);
  useEffect(() => {
    const ligadas = new Set(filhos?.map(({ criancaId }) => criancaId));
    const perdidas = antes.current?.filter(
      ({ criancaId, jaFezCheckin }) => jaFezCheckin && !ligadas.has(criancaId),
    );
    antes.current = filhos;
    if (!filhos || !perdidas?.length) return;
    const nomes = juntarNomes(perdidas.map(({ nome }) => nome));
    mostrarAviso(
      `Você não vê mais ${nomes} no check-in.`,
      'Quem está na sala continua lá. Para buscar, fale com a equipe do Kids.',
    );
  }, [filhos]);
}
