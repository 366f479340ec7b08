/*
 * Shows notices and yes-or-no questions in the phone's own dialogs. Each is reported to
 * own-dialogs before it opens and again when it ends, so that `onWindowFocus` can tell it from
 * something foreign in front of the app.
 */
import { Alert } from 'react-native';
import { ownDialogOpened } from '@/platform/own-dialogs';

export type Pergunta = {
  titulo: string;
  mensagem?: string;
  confirmar: string;
  cancelar: string;
  destrutivo?: boolean;
};

export function mostrarAviso(titulo: string, mensagem?: string): void {
  const fechou = ownDialogOpened();
  Alert.alert(titulo, mensagem, [{ text: 'OK', onPress: fechou }], { onDismiss: fechou });
}

/** True when confirmed; leaving the question in any other way counts as "no". */
export function perguntar(pergunta: Pergunta): Promise<boolean> {
  const fechou = ownDialogOpened();
  return new Promise<boolean>((responder) => {
    // The first answer settles the promise, and `finally` reports the end whichever way it came.
    Alert.alert(
      pergunta.titulo,
      pergunta.mensagem,
      [
        { text: pergunta.cancelar, style: 'cancel', onPress: () => responder(false) },
        {
          text: pergunta.confirmar,
          style: pergunta.destrutivo ? 'destructive' : 'default',
          onPress: () => responder(true),
        },
      ],
      { cancelable: true, onDismiss: () => responder(false) },
    );
  }).finally(fechou);
}
