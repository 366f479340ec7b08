/*
 * Draws a month whose days show up to two dots: one for services with a schedule, one for services
 * without. The services are first counted by day, and each cell then looks up its own date. The
 * chosen day belongs to the parent, which hears of a press through aoEscolher.
 */
import type { CultoDoMes } from '@/core/data/schedule-months';
import { DiaComMarcas, PontoDoDia } from '@/design/calendar/DiaComMarcas';
import { MesEmSemanas } from '@/design/calendar/MesEmSemanas';
import { useCores } from '@/design/theme';
import {
  type MarcaDosCultos,
  marcasDosCultos,
} from '@/features/schedule-building/escolher/cultos-para-escolher';

/**
 * One shared object for the days without services; it is only read, so sharing it is fine.
 */
const NENHUM: MarcaDosCultos = { comEscala: 0, semEscala: 0 };

type CalendarioDosCultosProps = {
  /** YYYY-MM */
  mes: string;
  hoje: string;
  cultos: readonly CultoDoMes[];
  escolhido: string | undefined;
  aoEscolher: (dia: string) => void;
};

/** A month, with a dot where a service has a schedule and another where one has none. */
export function CalendarioDosCultos({
  mes,
  hoje,
  cultos,
  escolhido,
  aoEscolher,
}: CalendarioDosCultosProps) {
  const { selecao, compromisso } = useCores();
  const marcas = marcasDosCultos(cultos);
  return (
    <MesEmSemanas
      mes={mes}
      dia={(casa) => {
        const { data, fora } = casa;
        // A cell outside the month gets NENHUM even if its date has services, so it shows no dots;
        // it is disabled as well.
        const marca = (!fora && marcas.get(data)) || NENHUM;
        return (
          <DiaComMarcas
            key={data}
            {...casa}
            hoje={data === hoje}
            escolhido={data === escolhido}
            rotulo={emPalavras(marca)}
            disabled={fora}
            onPress={() => aoEscolher(data)}
          >
            {marca.comEscala > 0 ? <PontoDoDia cor={selecao} /> : null}
            {marca.semEscala > 0 ? <PontoDoDia cor={compromisso} /> : null}
          </DiaComMarcas>
        );
      }}
    />
  );
}

/**
 * Says in words what the dots show, with the numbers they leave out: 2 and 1 give "2 com escala, 1
 * sem escala". With both at zero the joined text is empty and "sem culto" takes its place.
 */
function emPalavras({ comEscala, semEscala }: MarcaDosCultos): string {
  const partes = [
    ...(comEscala > 0 ? [`${comEscala} com escala`] : []),
    ...(semEscala > 0 ? [`${semEscala} sem escala`] : []),
  ];
  return partes.join(', ') || 'sem culto';
}
