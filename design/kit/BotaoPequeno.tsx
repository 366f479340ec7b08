import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { useTravado } from '@/design/form/travado';
import { cores as coresDeBase, porEsquema, theme, useEsquemaDeCor } from '@/design/theme';

type BotaoPequenoProps = {
  label: string;
  /** Stands before the label. */
  icone?: ReactNode;
  onPress?: () => void;
  disabled?: boolean;
  /** While its action runs: takes no press, and stays readable. */
  ocupado?: boolean;
  /** Deletes something. */
  perigo?: boolean;
  /** The main one among its neighbours. */
  destaque?: boolean;
  /** Spoken in place of the label, such as "Editar Ana" for "Editar". */
  rotuloAcessivel?: string;
  testID?: string;
  style?: StyleProp<ViewStyle>;
};

/** The small pill button of rows, cards and notices. */
export function BotaoPequeno({
  label,
  icone,
  onPress,
  disabled: desativado = false,
  ocupado = false,
  perigo = false,
  destaque = false,
  rotuloAcessivel = label,
  testID,
  style,
}: BotaoPequenoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const disabled = useTravado() || desativado;
  const parado = disabled || ocupado;
  const aparencia = perigo ? 'perigo' : destaque ? 'destaque' : 'simples';
  return (
    <Pressable
      role="button"
      testID={testID}
      // The phone calls a button without a name "ocupado" once it has been busy, and keeps to it.
      aria-label={rotuloAcessivel}
      aria-disabled={parado}
      aria-busy={ocupado}
      disabled={parado}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        estilos[aparencia],
        disabled && !ocupado && estilos.desativado,
        pressed && !parado && estilos.pressionado,
        style,
      ]}
    >
      {icone}
      <Text style={[estilos.texto, estilos[`${aparencia}Texto`]]}>{label}</Text>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      flexDirection: 'row',
      gap: 6,
      alignItems: 'center',
      justifyContent: 'center',
      flexShrink: 1,
      minWidth: 44,
      minHeight: 36,
      paddingVertical: 6,
      paddingHorizontal: 13,
      // A pill, and still a block when its text needs several lines.
      borderRadius: 22,
      borderWidth: 1,
      borderColor: 'transparent',
    },
    simples: { borderColor: cores.linha, backgroundColor: cores.superficie2 },
    destaque: { backgroundColor: cores.primaria },
    // The same in both schemes: white can't be read on the dark one's lighter red.
    perigo: { backgroundColor: coresDeBase.destrutivo },
    desativado: { opacity: 0.45 },
    pressionado: { opacity: 0.75 },
    texto: {
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14,
      lineHeight: 20,
      textAlign: 'center',
    },
    simplesTexto: { color: cores.texto },
    destaqueTexto: { color: cores.sobrePrimaria },
    perigoTexto: { color: '#ffffff' },
  }),
);
