import { useEffect, useEffectEvent, useState } from 'react';

type Leitura<T> = { dados?: T; erro?: Error };

export type LeituraAoAbrir<T> = {
  /** Missing until the first good reading; it stays from then on, whatever changes at the church. */
  readonly dados: T | undefined;
  readonly erro: Error | undefined;
  readonly tentar: () => void;
};

/**
 * For whoever sends back whole what it begins with: what the phone remembers may lack somebody else's
 * work, so it begins with what the church holds at this moment, and then keeps its beginning.
 */
export function useLeituraAoAbrir<T>(ler: () => Promise<T>, pode = true): LeituraAoAbrir<T> {
  const [leitura, setLeitura] = useState<Leitura<T>>();
  const lendo = leitura === undefined && pode;
  const lerAgora = useEffectEvent(ler);
  useEffect(() => {
    if (!lendo) return;
    let aqui = true;
    const mostrar = (lida: Leitura<T>) => {
      if (aqui) setLeitura(lida);
    };
    lerAgora().then(
      (dados) => mostrar({ dados }),
      (erro) => mostrar({ erro }),
    );
    return () => {
      aqui = false;
    };
  }, [lendo]);
  return { dados: leitura?.dados, erro: leitura?.erro, tentar: () => setLeitura(undefined) };
}
