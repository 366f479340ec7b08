import { Alert } from 'react-native';

export type Pergunta = {
  titulo: string;
  mensagem?: string;
  confirmar: string;
  cancelar: string;
  destrutivo?: boolean;
};

export function mostrarAviso(titulo: string, mensagem?: string): void {
  Alert.alert(titulo, mensagem);
}

/** True when confirmed; leaving the question in any other way counts as "no". */
export function perguntar(pergunta: Pergunta): Promise<boolean> {
  return new Promise((responder) => {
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
  });
}
