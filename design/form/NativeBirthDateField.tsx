import { useState } from 'react';
import { isoToBrDate } from '@/core/domain/datas';
import { comoDia, paraYmd } from '@/core/domain/form-dates';
import { BotaoDeCampo } from '@/design/form/BotaoDeCampo';
import { useTravado } from '@/design/form/travado';
import { Calendar } from '@/design/icons';
import { escolherDataOuHora } from '@/platform/date-time-picker';

type NativeBirthDateFieldProps = {
  /** YYYY-MM-DD, or empty. */
  value: string;
  /** The latest day, YYYY-MM-DD. */
  maxIso: string;
  disabled?: boolean;
  accessibilityLabel?: string;
  comErro?: boolean;
  onChange: (iso: string) => void;
  testID?: string;
};

/** Opens the phone's own calendar. The label stands above it, as each form writes its labels. */
export function NativeBirthDateField({
  value,
  maxIso,
  disabled: parado = false,
  accessibilityLabel = 'Data de nascimento',
  comErro,
  onChange,
  testID,
}: NativeBirthDateFieldProps) {
  const disabled = useTravado() || parado;
  const [aberto, setAberto] = useState(false);
  const mostrado = isoToBrDate(value);

  const escolher = async () => {
    setAberto(true);
    const escolhida = await escolherDataOuHora({
      modo: 'data',
      valor: initialPickerDate(value, maxIso),
      maximo: comoDia(maxIso) ?? new Date(),
    });
    setAberto(false);
    if (escolhida) onChange(paraYmd(escolhida));
  };

  return (
    <BotaoDeCampo
      rotulo={accessibilityLabel}
      mostrado={mostrado || 'DD/MM/AAAA'}
      vazio={!mostrado}
      falado={mostrado || 'Nenhuma data selecionada'}
      icone={Calendar}
      aberto={aberto}
      comErro={comErro}
      desabilitado={disabled}
      testID={testID}
      onPress={escolher}
    />
  );
}

/** An empty field opens where most people's years are near. */
const COMECO = '2000-01-01';

/** Never after the latest day, or the calendar would open on one that can't be chosen. */
export function initialPickerDate(value: string, maxIso: string): Date {
  const maximo = comoDia(maxIso) ?? new Date();
  const inicio = comoDia(value) ?? comoDia(COMECO);
  return !inicio || inicio > maximo ? maximo : inicio;
}
