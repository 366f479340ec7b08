import { useEffect, useState } from 'react';
import type { DataCache } from '@/core/data/data-cache';
import { watcherGroupOf } from '@/core/data/watcher-group';
import { churchHour } from '@/core/domain/church-time';
import { horaCurta } from '@/core/domain/datas';
import type { LeituraMostrada } from '@/design/feedback/Lida';
import { Destaque } from '@/features/kids/gestao/Destaque';

/** The church is asked every 15 seconds, and once more 30 seconds after a first failure. */
const SILENCIO_MS = 75_000;
const OLHAR_MS = 5000;

type SemNoticiasProps = {
  cache: DataCache;
  /** Of the roll call. */
  leitura: Pick<LeituraMostrada<unknown>, 'isError' | 'dataUpdatedAt'>;
  naFrenteDesde: number;
};

/** Says from when on a roll call can't know who comes and goes, also where the line has gone in silence. */
export function SemNoticias({ cache, leitura, naFrenteDesde }: SemNoticiasProps) {
  const { isError, dataUpdatedAt } = leitura;
  const [caladaDesde, setCaladaDesde] = useState<number>();
  useEffect(() => {
    const olhar = () => {
      const ultima = Math.max(watcherGroupOf(cache).heardAt(), dataUpdatedAt);
      const calada = Date.now() - Math.max(ultima, naFrenteDesde) > SILENCIO_MS;
      setCaladaDesde(calada ? ultima : undefined);
    };
    olhar();
    const relogio = setInterval(olhar, OLHAR_MS);
    return () => clearInterval(relogio);
  }, [cache, dataUpdatedAt, naFrenteDesde]);
  const desde = isError ? dataUpdatedAt : caladaDesde;
  if (desde === undefined) return null;
  return (
    <Destaque
      titulo="Sem notícias da igreja"
      texto={`Quem entrou ou saiu depois das ${horaCurta(churchHour(desde))} pode não aparecer aqui.`}
    />
  );
}
