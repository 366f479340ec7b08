/*
 * Draws the metrics page of one ministry, with a choice of period and, where the ministry has the
 * repertoire tab, a choice between the team's figures and the songs'. The two pieces of state,
 * months and chosen view, decide what is read: the view on show gets a real reader, the other gets
 * false. What comes back feeds both the page description and the body, and its refetch serves the
 * page's update action. The body then hands the data, with the same months, to the component that
 * draws that view.
 */
import { useState } from 'react';
import { contagem } from '@/core/domain/contagem';
import { Lida } from '@/design/feedback/Lida';
import { Segmentos } from '@/design/kit/Segmentos';
import { Vazio } from '@/design/kit/Vazio';
import { FadeIn } from '@/design/motion';
import { temDireito } from '@/features/management/direito';
import { useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { metricasOptions, periodoPorExtenso } from '@/features/schedule-building/metricas/equipe';
import { MetricasDaEquipe } from '@/features/schedule-building/metricas/MetricasDaEquipe';
import { RepertorioDasMetricasView } from '@/features/schedule-building/metricas/RepertorioDasMetricasView';
import { repertorioDasMetricasOptions } from '@/features/schedule-building/metricas/repertorio';
import { falhaDaLideranca } from '@/features/schedule-building/textos';
import { useLeitura } from '@/session/leitura';

type Vista = 'equipe' | 'repertorio';

const VISTAS = [
  { valor: 'equipe', rotulo: 'Equipe' },
  { valor: 'repertorio', rotulo: 'Repertório' },
] as const;

const PERIODOS = [1, 3, 6].map((meses) => ({
  valor: meses,
  rotulo: contagem(meses, 'mês', 'meses'),
}));

/** How a ministry's schedules, and what was sung at them, went over some months. */
export function MetricasScreen({ ministerioId }: { ministerioId: string }) {
  // Both views share this one number, so switching between them keeps the period. It starts at 3,
  // which has to be one of the values in PERIODOS for an option to show as chosen.
  const [meses, setMeses] = useState(3);
  const [escolhida, escolher] = useState<Vista>('equipe');
  const { gestao } = useGestao(ministerioId);
  const pode = temDireito(gestao);
  const comRepertorio = gestao?.ministerio.abas.includes('repertorio') === true;
  // Worked out on each drawing rather than stored: without the repertoire tab the view falls back
  // to the team whatever was chosen, and the choice counts again if the tab turns up once gestao
  // has loaded.
  const vista = comRepertorio ? escolhida : 'equipe';

  // Both hooks are called on every drawing, as React requires, and the condition goes inside the
  // argument. Without the right, or with the other view on show, the argument is false and no
  // options are built.
  const equipe = useLeitura(
    pode &&
      vista === 'equipe' &&
      (({ api, scope }) => metricasOptions(api, scope, ministerioId, meses)),
  );
  const repertorio = useLeitura(
    pode &&
      vista === 'repertorio' &&
      (({ api, scope }) => repertorioDasMetricasOptions(api, scope, ministerioId, meses)),
  );
  const leitura = vista === 'equipe' ? equipe : repertorio;

  // Only the team's data has contagens, and that tells the two shapes apart. The months come from
  // the data and not from the state, so the sentence matches the figures it describes: 1 gives
  // "comparado com o mês antes", 3 gives "comparado com os 3 meses antes". The repertoire gives
  // its number of services instead. With no data yet there is no description.
  const descricao = () => {
    const { data } = leitura ?? {};
    if (!data) return undefined;
    const comparado =
      'contagens' in data
        ? `comparado com ${data.contagens.meses === 1 ? 'o mês' : `os ${data.contagens.meses} meses`} antes`
        : contagem(data.cultos, 'culto', 'cultos');
    return `${periodoPorExtenso(data.inicio, data.fim)} · ${comparado}`;
  };

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Métricas das escalas"
      descricao={descricao()}
      aoAtualizar={leitura?.refetch}
    >
      {({ resources }) => {
        const doPeriodo = { resources, ministerioId, meses };
        return (
          <>
            {comRepertorio ? (
              <Segmentos
                radios
                rotulo="O que ver"
                opcoes={VISTAS}
                valor={vista}
                aoMudar={escolher}
              />
            ) : null}
            <Segmentos radios rotulo="Período" opcoes={PERIODOS} valor={meses} aoMudar={setMeses} />
            {vista === 'equipe' ? (
              <Lida
                leitura={equipe}
                falha={falhaDaLideranca(
                  'Não foi possível carregar as métricas. Verifique a conexão.',
                )}
                carregando="Carregando as métricas…"
              >
                {(dados) => (
                  <FadeIn key="equipe" style={coluna}>
                    {dados.contagens.cultos === 0 ? (
                      <Vazio titulo="Nenhum culto com escala neste período">
                        As métricas aparecem quando os cultos escalados forem acontecendo.
                      </Vazio>
                    ) : (
                      <MetricasDaEquipe dados={dados} {...doPeriodo} />
                    )}
                  </FadeIn>
                )}
              </Lida>
            ) : (
              <Lida
                leitura={repertorio}
                falha={falhaDaLideranca(
                  'Não foi possível carregar o repertório. Verifique a conexão.',
                )}
                carregando="Carregando o repertório…"
              >
                {(dados) => (
                  <FadeIn key="repertorio" style={coluna}>
                    <RepertorioDasMetricasView dados={dados} {...doPeriodo} />
                  </FadeIn>
                )}
              </Lida>
            )}
          </>
        );
      }}
    </TelaDaGestao>
  );
}

/** As the page sets its parts apart. */
const coluna = { gap: 14 };
