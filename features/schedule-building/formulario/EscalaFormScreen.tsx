import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { EditarEscala } from '@/features/schedule-building/formulario/EditarEscala';
import { Formulario } from '@/features/schedule-building/formulario/Formulario';
import { NovaDoCulto } from '@/features/schedule-building/formulario/NovaDoCulto';
import {
  rascunhoSoDoMinisterio,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import { useChurchToday } from '@/session/use-church-today';

type EscalaFormScreenProps = {
  ministerioId: string;
  tipo: TipoDaEscala;
  /** The service of the agenda that a new schedule is for, and its month, YYYY-MM. */
  eventoId?: string;
  mes?: string;
  /** The schedule to edit; it knows itself what it is for. */
  escalaId?: string;
};

/** Where a leader makes one schedule, or changes it. */
export function EscalaFormScreen({ ministerioId, ...pedida }: EscalaFormScreenProps) {
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Escala" semCabecalho>
      {(gestao) => <QualEscala gestao={gestao} {...pedida} />}
    </TelaDaGestao>
  );
}

type QualEscalaProps = Omit<EscalaFormScreenProps, 'ministerioId'> & { gestao: Gestao };

function QualEscala({ gestao, tipo, eventoId, mes, escalaId }: QualEscalaProps) {
  const hoje = useChurchToday();
  if (escalaId) return <EditarEscala gestao={gestao} escalaId={escalaId} />;
  if (tipo === 'ministerio') {
    return <Formulario gestao={gestao} tipo="ministerio" inicial={rascunhoSoDoMinisterio(hoje)} />;
  }
  if (eventoId) return <NovaDoCulto gestao={gestao} eventoId={eventoId} mes={mes} />;
  return (
    <Vazio titulo="Escolha o culto">
      Volte e toque no culto da agenda que vai ganhar a escala.
    </Vazio>
  );
}
