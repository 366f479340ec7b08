import { useEffect, useEffectEvent, useState } from 'react';

export type EstadoDaBusca<T> =
  | { tipo: 'parado' }
  | { tipo: 'buscando' }
  /** `para`: the words that were asked for. Until the typing rests again, others may stand in the field. */
  | { tipo: 'pronto'; para: string; resultados: T[] }
  | { tipo: 'erro'; para: string; erro: unknown };

type BuscaAoDigitar<T> = {
  /** Asks the church's server; the signal aborts when the words change. */
  procurar: (texto: string, signal: AbortSignal) => Promise<T[]>;
  /** Whether these words are worth a request. */
  basta: (texto: string) => boolean;
  /** How long the typing must rest before anything is asked. */
  pausaMs?: number;
};

/** Searches on the server while somebody types, one request for each pause. */
export function useBuscaAoDigitar<T>({ procurar, basta, pausaMs = 400 }: BuscaAoDigitar<T>) {
  const [texto, setTexto] = useState('');
  const [estado, setEstado] = useState<EstadoDaBusca<T>>({ tipo: 'parado' });
  const [achados, setAchados] = useState<T[]>([]);
  const [tentativa, setTentativa] = useState(0);
  const perguntar = useEffectEvent((signal: AbortSignal) => procurar(texto, signal));
  const vale = basta(texto);
  if (!vale && achados.length > 0) setAchados([]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other words, or another attempt, ask anew.
  useEffect(() => {
    if (!vale) return;
    const busca = new AbortController();
    const espera = setTimeout(async () => {
      setEstado({ tipo: 'buscando' });
      const achado = await perguntar(busca.signal).then(
        (resultados): EstadoDaBusca<T> => ({ tipo: 'pronto', para: texto, resultados }),
        (erro): EstadoDaBusca<T> => ({ tipo: 'erro', para: texto, erro }),
      );
      if (busca.signal.aborted) return;
      setEstado(achado);
      if (achado.tipo === 'pronto') setAchados(achado.resultados);
    }, pausaMs);
    return () => {
      clearTimeout(espera);
      busca.abort();
    };
  }, [texto, vale, tentativa, pausaMs]);

  const buscar = (novo: string) => {
    setTexto(novo);
    if (!basta(novo)) setEstado({ tipo: 'parado' });
  };
  /** For the keyboard's search key, where the same words are worth another try. */
  const tentarDeNovo = () => {
    if (estado.tipo === 'erro') setTentativa(tentativa + 1);
  };
  /** Empties the field, unless the next words stand in it by now. */
  const encerrar = (palavras: string) => setTexto((agora) => (agora === palavras ? '' : agora));
  /** `achados`: the last results, which may stay in view while newer ones are on their way. */
  return { texto, buscar, encerrar, estado, achados, tentarDeNovo };
}
