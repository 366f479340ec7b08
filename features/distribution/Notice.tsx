/*
 * Lays out one page of numbered instructions with a main button below it and, when a dismiss
 * handler is given, a second one. The caller supplies the wording through props, apart from the
 * label of the dismiss button. A local flag disables the main button while its action is under
 * way, and the number badges take their colours from the current scheme.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Copy, Screen, Title } from '@/design/screen';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type NoticeProps = {
  title: string;
  intro: string;
  steps: readonly string[];
  footer?: string;
  primary: string;
  onPrimary: () => Promise<unknown>;
  /** Only for a notice that may be put aside. */
  onDismiss?: () => void;
};

/** A page that asks the member to fetch the app anew, step by step. */
export function Notice({
  title,
  intro,
  steps,
  footer,
  primary,
  onPrimary,
  onDismiss,
}: NoticeProps) {
  const [ocupado, setOcupado] = useState(false);
  const { textoSecundario } = useCores();
  const agir = () => {
    setOcupado(true);
    const terminar = () => setOcupado(false);
    // One callback serves both outcomes, so a rejected promise also frees the button for another
    // try and never surfaces as an unhandled rejection.
    onPrimary().then(terminar, terminar);
  };
  return (
    <Screen
      topInset
      rodape={
        <View style={estilos.botoes}>
          <Button
            testID="android-distribuicao-primary"
            label={primary}
            disabled={ocupado}
            onPress={agir}
          />
          {onDismiss ? (
            <Button
              secondary
              testID="android-distribuicao-dismiss"
              label="Agora não"
              onPress={onDismiss}
            />
          ) : null}
        </View>
      }
    >
      <Title>{title}</Title>
      <Copy style={{ color: textoSecundario }}>{intro}</Copy>
      <Steps items={steps} />
      {footer ? <Copy style={{ color: textoSecundario }}>{footer}</Copy> : null}
    </Screen>
  );
}

/**
 * The text of a step is its React key, so no two steps of a notice may be worded alike. Indexes
 * start at 0, hence the plus one: the first badge shows 1.
 */
function Steps({ items }: { items: readonly string[] }) {
  const { bolinha, numero } = porTema[useEsquemaDeCor()];
  return (
    <View style={estilos.passos}>
      {items.map((texto, indice) => (
        <View key={texto} style={estilos.passo}>
          <View style={bolinha}>
            <Text maxFontSizeMultiplier={1.2} style={numero}>
              {indice + 1}
            </Text>
          </View>
          <Copy style={estilos.texto}>{texto}</Copy>
        </View>
      ))}
    </View>
  );
}

const estilos = StyleSheet.create({
  botoes: { gap: 10 },
  passos: { gap: 14, marginVertical: 6 },
  passo: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  texto: { flex: 1, paddingTop: 2 },
});

/**
 * A radius of 14 is half of the 28 side, which makes the badge a circle. The cap of 1.2 on font
 * scaling keeps the digit inside: its line grows from 18 to 21.6 at most.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    bolinha: {
      width: 28,
      height: 28,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 14,
      backgroundColor: cores.primaria,
    },
    numero: {
      fontFamily: theme.fonts.bold,
      fontSize: 14,
      lineHeight: 18,
      color: cores.sobrePrimaria,
    },
  }),
);
