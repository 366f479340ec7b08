/*
 * Draws a round icon button over Pressable and hands on the other Pressable props it is given. The
 * look is a named style from the sheet of the current colour scheme, with the size worked out per
 * button. Either the caller's disabled or useTravado stops it.
 */
import type { ReactNode, Ref } from 'react';
import {
  Pressable,
  type PressableProps,
  type StyleProp,
  StyleSheet,
  type View,
  type ViewStyle,
} from 'react-native';
import { useTravado } from '@/design/form/travado';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';

/**
 * These three are taken out of PressableProps to be declared more narrowly: style can't be a
 * function of the pressed state here, and children must be given.
 */
type BotaoRedondoProps = Omit<PressableProps, 'children' | 'disabled' | 'style'> & {
  /** Spoken name: the button shows nothing but its icon. */
  rotulo: string;
  /** The icon. */
  children: ReactNode;
  disabled?: boolean;
  /**
   * The diameter; the default of 44 gives a radius of 22. The icon does not scale with it.
   */
  tamanho?: number;
  /** `simples` has no fill of its own, `contorno` a card's, `suave` a quiet one. */
  aparencia?: 'simples' | 'contorno' | 'suave' | 'primaria';
  style?: StyleProp<ViewStyle>;
  /**
   * Travels with the rest props to the Pressable.
   */
  ref?: Ref<View>;
};

/** A round button with an icon. */
export function BotaoRedondo({
  rotulo,
  children,
  disabled: parado = false,
  tamanho = 44,
  aparencia = 'simples',
  style,
  ...botao
}: BotaoRedondoProps) {
  // The hook stands first on purpose: after `parado ||` it would be skipped whenever parado is
  // true, and hooks must run in the same order on each render.
  const disabled = useTravado() || parado;
  const estilos = porTema[useEsquemaDeCor()];
  // The order of props matters: a caller's role replaces "button", but the name and the disabled
  // state set after the spread win over the caller's.
  return (
    <Pressable
      role="button"
      {...botao}
      aria-label={rotulo}
      aria-disabled={disabled}
      disabled={disabled}
      style={({ pressed }) => [
        estilos.botao,
        { width: tamanho, height: tamanho, borderRadius: tamanho / 2 },
        estilos[aparencia],
        disabled && estilos.desativado,
        pressed && (aparencia === 'simples' ? estilos.suave : estilos.pressionado),
        style,
      ]}
    >
      {children}
    </Pressable>
  );
}

/**
 * simples has no fill, so while pressed it borrows the border and fill of suave; the other looks
 * fade to 0.75 instead.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: { flexShrink: 0, alignItems: 'center', justifyContent: 'center' },
    simples: {},
    contorno: { borderWidth: 1, borderColor: cores.linha, backgroundColor: cores.superficie },
    suave: { borderWidth: 1, borderColor: cores.linha, backgroundColor: cores.superficie2 },
    primaria: { backgroundColor: cores.primaria },
    desativado: { opacity: 0.35 },
    pressionado: { opacity: 0.75 },
  }),
);
