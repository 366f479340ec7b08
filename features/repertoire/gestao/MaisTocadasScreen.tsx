/*
 * Ranks the ministry's songs by a report over a chosen period. The period's dates are part of the
 * report's query key, so choosing another chip reads another report. The ranking also needs the
 * repertoire's songs, and is drawn only once both readings have data.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { louvorKeys } from '@/core/data/louvor-keys';
import { fetchRelatorio } from '@/core/data/repertoire';
import { isoToBrDate } from '@/core/domain/datas';
import { periodoDosUltimos } from '@/core/domain/meses';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { useTextos } from '@/design/textos';
import { temDireito } from '@/features/management/direito';
import { useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { RankingDasMusicas } from '@/features/repertoire/gestao/RankingDasMusicas';
import { useRepertorio } from '@/features/repertoire/leituras';
import { useLeitura } from '@/session/leitura';

/**
 * The periods are counted in days, so "3 meses" means 90 days whatever the months' lengths. `dias`
 * also identifies the chip and must be unique; the first entry is the one chosen when the screen
 * opens.
 */
const PERIODOS_MAIS_TOCADAS = [
  { dias: 30, rotulo: '30 dias' },
  { dias: 90, rotulo: '3 meses' },
  { dias: 182, rotulo: '6 meses' },
  { dias: 365, rotulo: '12 meses' },
] as const;

/**
 * Keeps the number of days beside its dates, so that a single state change moves the marked chip
 * and the dates together.
 */
const ultimos = (dias: number) => ({ dias, ...periodoDosUltimos(dias) });

/** How often the songs stood in the ministry's schedules. */
export function MaisTocadasScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao } = useGestao(ministerioId);
  // Without the right to manage, neither the report nor the repertoire is asked for.
  const ligado = temDireito(gestao);
  // Worked out once on opening and then only when another chip is chosen, which keeps the query
  // key the same from one render to the next.
  const [{ dias, de, ate }, setPeriodo] = useState(() => ultimos(PERIODOS_MAIS_TOCADAS[0].dias));
  const relatorio = useLeitura(
    ligado &&
      (({ api, scope }) => ({
        queryKey: louvorKeys.relatorio(scope, ministerioId, de, ate),
        // Passing the signal on lets the query library cancel a request that is no longer wanted,
        // as when the period changes before the answer.
        queryFn: ({ signal }) => fetchRelatorio(api, ministerioId, de, ate, signal),
        staleTime: 60_000,
      })),
  );
  const repertorio = useRepertorio(ministerioId, { ligado });
  const textos = useTextos();
  const lido = relatorio?.data;
  const musicas = repertorio?.data?.musicas;
  // Either reading may be the one that failed, so trying again repeats both.
  const reler = () => Promise.all([relatorio?.refetch(), repertorio?.refetch()]);

  // Data comes before errors: a failed refresh doesn't hide a ranking that can still be drawn.
  // Otherwise the error asked about is that of the reading still lacking, the report first. If the
  // repertoire fails while the report is loading, the spinner stays until the report has arrived.
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Mais tocadas" aoAtualizar={reler}>
      {() => (
        <>
          <GradeDeChips>
            {PERIODOS_MAIS_TOCADAS.map((periodo) => (
              <ChipDeEscolha
                key={periodo.dias}
                tipo="radio"
                rotulo={periodo.rotulo}
                rotuloAcessivel={`Últimos ${periodo.rotulo}`}
                marcado={periodo.dias === dias}
                aoTocar={() => {
                  if (periodo.dias !== dias) setPeriodo(ultimos(periodo.dias));
                }}
              />
            ))}
          </GradeDeChips>
          <Text
            style={textos.textoSecundario}
          >{`De ${isoToBrDate(de)} a ${isoToBrDate(ate)}`}</Text>
          {lido && musicas ? (
            <RankingDasMusicas ministerioId={ministerioId} relatorio={lido} musicas={musicas} />
          ) : (lido ? repertorio : relatorio)?.isError ? (
            <ErroDeLeitura
              texto="Não foi possível carregar o relatório. Verifique a conexão."
              aoTentar={reler}
            />
          ) : (
            <Carregando />
          )}
        </>
      )}
    </TelaDaGestao>
  );
}
