import { useContext, useEffect, useState } from 'react';
import {
  buscarMusicas,
  type ResultadoDaBusca,
  termoDeBuscaValido,
} from '@/features/repertoire/editor/busca-online';
import { MemberResourcesContext } from '@/session/member-resources';

export type EstadoDaBusca =
  | { tipo: 'parado' }
  | { tipo: 'buscando' }
  | { tipo: 'pronto'; resultados: ResultadoDaBusca[] }
  | { tipo: 'erro'; texto: string };

const PARADO: EstadoDaBusca = { tipo: 'parado' };
const FALHOU: EstadoDaBusca = {
  tipo: 'erro',
  texto: 'A busca não respondeu agora. Tente de novo ou preencha à mão.',
};

/** How long the typing must rest before anything is asked. */
const PAUSA = 400;

/** Searches the online catalogue while somebody types, one request for each pause. */
export function useBuscaOnline(ministerioId: string) {
  const api = useContext(MemberResourcesContext)?.api;
  const [texto, setTexto] = useState('');
  const [estado, setEstado] = useState(PARADO);
  const [tentativa, setTentativa] = useState(0);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another attempt asks the same again.
  useEffect(() => {
    if (!api || !termoDeBuscaValido(texto)) return;
    const busca = new AbortController();
    const espera = setTimeout(async () => {
      setEstado({ tipo: 'buscando' });
      const achado = await buscarMusicas(api, ministerioId, texto, busca.signal).then(
        (resultados): EstadoDaBusca => ({ tipo: 'pronto', resultados }),
        () => FALHOU,
      );
      if (!busca.signal.aborted) setEstado(achado);
    }, PAUSA);
    return () => {
      clearTimeout(espera);
      busca.abort();
    };
  }, [api, ministerioId, texto, tentativa]);

  const buscar = (novo: string) => {
    setTexto(novo);
    if (!termoDeBuscaValido(novo)) setEstado(PARADO);
  };
  /** For the keyboard's search key, where the same words are worth another try. */
  const tentarDeNovo = () => {
    if (estado.tipo === 'erro') setTentativa(tentativa + 1);
  };
  return { texto, buscar, estado, tentarDeNovo };
}
