/*
 * Draws a bar with an arrow at each end and the current label between them. It holds no position
 * of its own: a press calls the caller's handler, and the bar changes once the caller passes a new
 * `rotulo`. The label sits in a polite live region, so that a screen reader can announce the new
 * value without cutting off other speech.
 */
import type { LucideIcon } from 'lucide-react-native';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { ChevronLeft, ChevronRight } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type NavegadorProps = {
  /** The month, year or period that stands now. */
  rotulo: string;
  /**
   * Names the arrow's button, which draws an icon and no words.
   */
  rotuloAnterior: string;
  rotuloSeguinte: string;
  /** Missing where there is no way back. */
  aoAnterior?: () => void;
  /** Missing at the end. */
  aoSeguinte?: () => void;
  style?: StyleProp<ViewStyle>;
};

/** One step back or forth; whoever draws it keeps what stands now. */
export function Navegador({
  rotulo,
  rotuloAnterior,
  rotuloSeguinte,
  aoAnterior,
  aoSeguinte,
  style,
}: NavegadorProps) {
  const estilos = porTema[useEsquemaDeCor()];
  return (
    <View style={[estilos.barra, style]}>
      <Seta rotulo={rotuloAnterior} Icone={ChevronLeft} onPress={aoAnterior} />
      <View accessible aria-live="polite" style={estilos.centro}>
        <Text role="heading" style={estilos.nome}>
          {rotulo}
        </Text>
      </View>
      <Seta rotulo={rotuloSeguinte} Icone={ChevronRight} onPress={aoSeguinte} />
    </View>
  );
}

type SetaProps = { rotulo: string; Icone: LucideIcon; onPress?: () => void };

/**
 * A missing handler disables the button but doesn't remove it, so the label keeps its place
 * between two arrows at either end of the range.
 */
function Seta({ rotulo, Icone, onPress }: SetaProps) {
  const { texto } = useCores();
  return (
    <BotaoRedondo aparencia="suave" rotulo={rotulo} disabled={!onPress} onPress={onPress}>
      <Icone size={18} color={texto} />
    </BotaoRedondo>
  );
}

/**
 * Only `centro` may shrink here, so a long label wraps within the room between the arrows.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    barra: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: 8,
    },
    centro: { flexShrink: 1 },
    nome: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 22,
      textAlign: 'center',
      color: cores.texto,
    },
  }),
);
