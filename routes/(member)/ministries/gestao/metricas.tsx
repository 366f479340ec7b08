/*
 * Shows the metrics of schedule building by handing their screen to the management route.
 */
import { RotaDaGestao } from '@/features/management/RotaDaGestao';
import { MetricasScreen } from '@/features/schedule-building/metricas/MetricasScreen';

export default function MetricasRoute() {
  return <RotaDaGestao Tela={MetricasScreen} />;
}
