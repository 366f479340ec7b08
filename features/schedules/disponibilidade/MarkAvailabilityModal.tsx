/*
 * Collects a first day, a last day and a reason, checks them and hands the checked value to the
 * parent. The parent owns the action that writes, and decides when the sheet closes; here its
 * error is only turned into the error of the reason field. The fields start from the day that was
 * touched, so the parent has to give a new key for each opening, or the old days would stay.
 */
import { StyleSheet, View } from 'react-native';
import { type Acao, semAviso } from '@/design/feedback/acao';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Folha } from '@/design/kit/Folha';
import { AVista } from '@/design/list/a-vista';
import {
  MAX_MOTIVO_INDISPONIBILIDADE,
  type NovaIndisponibilidade,
  resolveAvailabilityDateRangeChange,
  validateIndisponibilidadeInput,
} from '@/features/schedules/disponibilidade/indisponibilidade';

type MarkAvailabilityModalProps = {
  visible: boolean;
  /** The day that the member touched; today unless given. */
  suggestedDay?: string;
  today: string;
  acao: Acao;
  onClose: () => void;
  onSubmit: (nova: NovaIndisponibilidade) => Promise<unknown>;
};

/** Takes the days on which the member can't serve, and why. A new one is made for each opening. */
export function MarkAvailabilityModal({
  visible,
  suggestedDay,
  today,
  acao,
  onClose,
  onSubmit,
}: MarkAvailabilityModalProps) {
  const { valores, mudar, deTexto, conferir } = useCampos(() => {
    // Both ends start on the same day, so marking a single day needs no change of dates: a touch
    // on 2025-03-10 gives 2025-03-10 to 2025-03-10.
    const dia = suggestedDay ?? today;
    return { fromIso: dia, toIso: dia, motivo: '' };
  }, acao.largar);
  // Looked at only while the sheet is open, because the parent uses the same action for refusals
  // on the page, such as a touch on a past day.
  const recusa = visible && acao.aviso?.tipo === 'erro' ? acao.aviso.texto : undefined;
  // The field's own error comes first; the refused write fills in only when there is none. Taking
  // erro out of the rest keeps the spread below from carrying a second one.
  const { erro = recusa, ...motivo } = deTexto('motivo');

  // The helper gets both current days as well as the new one, because moving one end can affect
  // the other, and a period mustn't end before it starts.
  const trocarDia = (campo: 'from' | 'to') => (dia: string) =>
    mudar(resolveAvailabilityDateRangeChange(valores, campo, dia));
  const marcar = async () => {
    // The fields are named after the two ends, the validator's input after the start and end
    // dates; this is where one becomes the other.
    const { fromIso: dataInicio, toIso: dataFim } = valores;
    const conferida = validateIndisponibilidadeInput(
      { dataInicio, dataFim, motivo: valores.motivo },
      today,
    );
    // Runs for a valid input too, where undefined clears the error of an earlier try. An error
    // about the dates also lands at the reason, the one place where this sheet shows errors.
    conferir({ motivo: conferida.valid ? undefined : conferida.error });
    // Passes on the validator's value, not the raw fields. It is awaited so that the form's save
    // lasts as long as the write.
    if (conferida.valid) await onSubmit(conferida.value);
  };

  return (
    <Folha
      aberta={visible}
      aoMudar={onClose}
      titulo="Marcar indisponibilidade"
      subtitulo="Nos dias marcados você não pode ser escalado em nenhum ministério de serviço. A liderança vê o motivo."
      testID="mark-availability-sheet"
    >
      {/* What went wrong is said below the reason, as what is wrong with it. */}
      <Formulario acao={semAviso(acao)} rotulo="Marcar" salvando="Marcando…" aoSalvar={marcar}>
        <View style={estilos.dias}>
          <View style={estilos.dia}>
            <CampoDeDataOuHora
              rotulo="De"
              rotuloAcessivel="Data inicial"
              modo="date"
              valor={valores.fromIso}
              minimo={today}
              aoMudar={trocarDia('from')}
              testID="availability-from-picker-button"
              testIDDoSeletor="availability-native-date-picker"
            />
          </View>
          <View style={estilos.dia}>
            <CampoDeDataOuHora
              rotulo="Até"
              rotuloAcessivel="Data final"
              modo="date"
              valor={valores.toIso}
              minimo={valores.fromIso < today ? today : valores.fromIso}
              aoMudar={trocarDia('to')}
              testID="availability-to-picker-button"
              testIDDoSeletor="availability-native-date-picker"
            />
          </View>
        </View>
        <AVista novidade={erro}>
          <CampoDeTexto
            rotulo="Justificativa"
            aria-label="Justificativa da indisponibilidade"
            placeholder="Ex.: viagem de trabalho"
            ajuda="Obrigatória."
            {...motivo}
            erro={erro}
            maxLength={MAX_MOTIVO_INDISPONIBILIDADE}
            multiline
          />
        </AVista>
      </Formulario>
    </Folha>
  );
}

const estilos = StyleSheet.create({
  // One above the other where large letters need the room.
  dias: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  dia: { flexGrow: 1 },
});
