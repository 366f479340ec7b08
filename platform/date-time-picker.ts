import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import { ownDialogOpened } from '@/platform/own-dialogs';

export type EscolhaDeDataOuHora = {
  modo: 'data' | 'hora';
  valor: Date;
  /** Earliest and latest day; the phone's clock knows no limits. */
  minimo?: Date;
  maximo?: Date;
  testID?: string;
};

/** The date or time that the member chose; null when the dialog was left without a choice. */
export function escolherDataOuHora({
  modo,
  valor,
  minimo,
  maximo,
  testID,
}: EscolhaDeDataOuHora): Promise<Date | null> {
  const fechou = ownDialogOpened();
  return new Promise<Date | null>((responder) => {
    DateTimePickerAndroid.open({
      mode: modo === 'data' ? 'date' : 'time',
      value: valor,
      minimumDate: minimo,
      maximumDate: maximo,
      is24Hour: true,
      testID,
      positiveButton: { label: 'OK' },
      negativeButton: { label: 'Cancelar' },
      onValueChange: (_evento, data) => responder(data),
      onDismiss: () => responder(null),
      onError: () => responder(null),
    });
  }).finally(fechou);
}
