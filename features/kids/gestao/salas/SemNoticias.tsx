import { useEffect, useState } from 'react';
import type { DataCache } from '@/core/data/data-cache';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { churchHour } from '@/core/domain/church-time';
import { horaCurta } from '@/core/domain/datas';
import { Destaque } from '@/features/kids/gestao/Destaque';

/** The church is asked every 15 seconds, and once more 30 seconds after a first failure. */
const SILENCIO_MS = 75_000;
const OLHAR_MS = 5000;

type SemNoticiasProps = {
  cache: DataCache;
  /** When the roll call was read. */
  lidaEm: number;
  naFrenteDesde: number;
};

/** Says from when on an open roll call can't know who comes and goes, because the line has gone. */
export function SemNoticias({ cache, lidaEm, naFrenteDesde }: SemNoticiasProps) {
  const [desde, setDesde] = useState<number>();
  useEffect(() => {
    const olhar = () => {
      const ultima = Math.max(watcherGroupOf(cache).heardAt(), lidaEm);
      const calada = Date.now() - Math.max(ultima, naFrenteDesde) > SILENCIO_MS;
      setDesde(calada ? ultima : undefined);
    };
    olhar();
    const relogio = setInterval(olhar, OLHAR_MS);
    return () => clearInterval(relogio);
  }, [cache, lidaEm, naFrenteDesde]);
  if (desde === undefined) return null;
  return (
    <Destaque
      titulo="Sem conexão"
      texto={`Quem entrou ou saiu depois das ${horaCurta(churchHour(desde))} pode não aparecer aqui.`}
    />
  );
}
