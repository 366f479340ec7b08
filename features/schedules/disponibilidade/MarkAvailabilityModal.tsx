import { StyleSheet, View } from 'react-native';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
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
  /** The period is on its way. */
  busy: boolean;
  /** Why the last period wasn't marked. */
  serverError?: string;
  onClose: () => void;
  onChange: () => void;
  onSubmit: (nova: NovaIndisponibilidade) => Promise<unknown>;
};

/** Takes the days on which the member can't serve, and why. A new one is made for each opening. */
export function MarkAvailabilityModal({
  visible,
  suggestedDay,
  today,
  busy,
  serverError,
  onClose,
  onChange,
  onSubmit,
}: MarkAvailabilityModalProps) {
  const { valores, mudar, deTexto, conferir } = useCampos(() => {
    const dia = suggestedDay ?? today;
    return { fromIso: dia, toIso: dia, motivo: '' };
  }, onChange);
  const { erro = serverError, ...motivo } = deTexto('motivo');

  const trocarDia = (campo: 'from' | 'to') => (dia: string) =>
    mudar(resolveAvailabilityDateRangeChange(valores, campo, dia));
  const marcar = () => {
    const { fromIso: dataInicio, toIso: dataFim } = valores;
    const conferida = validateIndisponibilidadeInput(
      { dataInicio, dataFim, motivo: valores.motivo },
      today,
    );
    conferir({ motivo: conferida.valid ? undefined : conferida.error });
    if (conferida.valid) onSubmit(conferida.value);
  };

  return (
    <Folha
      aberta={visible}
      aoMudar={onClose}
      titulo="Marcar indisponibilidade"
      subtitulo="Nos dias marcados você não pode ser escalado em nenhum ministério de serviço. A liderança vê o motivo."
      testID="mark-availability-sheet"
      rodape={
        <BotaoLargo ocupado={busy} onPress={marcar}>
          {busy ? 'Marcando…' : 'Marcar'}
        </BotaoLargo>
      }
    >
      <View style={estilos.campos}>
        <View style={estilos.dias}>
          <View style={estilos.dia}>
            <CampoDeDataOuHora
              rotulo="De"
              rotuloAcessivel="Data inicial"
              modo="date"
              valor={valores.fromIso}
              minimo={today}
              aoMudar={trocarDia('from')}
              desabilitado={busy}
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
              desabilitado={busy}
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
            editable={!busy}
            multiline
          />
        </AVista>
      </View>
    </Folha>
  );
}

const estilos = StyleSheet.create({
  campos: { gap: 16 },
  // One above the other where large letters need the room.
  dias: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  dia: { flexGrow: 1 },
});
