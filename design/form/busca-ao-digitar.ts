import { useEffect, useEffectEvent, useState } from 'react';

export type EstadoDaBusca<T> =
  | { tipo: 'parado' }
  | { tipo: 'buscando' }
  | { tipo: 'pronto'; resultados: T[] }
  | { tipo: 'erro' };

/** How long the typing must rest before anything is asked. */
const PAUSA = 400;

type BuscaAoDigitar<T> = {
  /** Asks the church's server; the signal aborts when the words change. */
  procurar: (texto: string, signal: AbortSignal) => Promise<T[]>;
  /** Whether these words are worth a request. */
  basta: (texto: string) => boolean;
};

/** Searches on the server while somebody types, one request for each pause. */
export function useBuscaAoDigitar<T>({ procurar, basta }: BuscaAoDigitar<T>) {
  const [texto, setTexto] = useState('');
  const [estado, setEstado] = useState<EstadoDaBusca<T>>({ tipo: 'parado' });
  const [tentativa, setTentativa] = useState(0);
  const perguntar = useEffectEvent((signal: AbortSignal) => procurar(texto, signal));
  const vale = basta(texto);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other words, or another attempt, ask anew.
  useEffect(() => {
    if (!vale) return;
    const busca = new AbortController();
    const espera = setTimeout(async () => {
      setEstado({ tipo: 'buscando' });
      const achado = await perguntar(busca.signal).then(
        (resultados): EstadoDaBusca<T> => ({ tipo: 'pronto', resultados }),
        (): EstadoDaBusca<T> => ({ tipo: 'erro' }),
      );
      if (!busca.signal.aborted) setEstado(achado);
    }, PAUSA);
    return () => {
      clearTimeout(espera);
      busca.abort();
    };
  }, [texto, vale, tentativa]);

  const buscar = (novo: string) => {
    setTexto(novo);
    if (!basta(novo)) setEstado({ tipo: 'parado' });
  };
  /** For the keyboard's search key, where the same words are worth another try. */
  const tentarDeNovo = () => {
    if (estado.tipo === 'erro') setTentativa(tentativa + 1);
  };
  return { texto, buscar, estado, tentarDeNovo };
}
