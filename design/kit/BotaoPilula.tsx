/*
 * Draws a pill-shaped button with a one-line label and an optional icon before it. The flags
 * destaque and selecionado settle fill and text colour in one step, and that fill is laid over a
 * base with a plain surface and border. Pressing and disabling change only the opacity.
 */
import type { LucideIcon } from 'lucide-react-native';
import { Pressable, StyleSheet, Text } from 'react-native';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type BotaoPilulaProps = {
  /**
   * Cut at one line; it shrinks within the button, so a long label does not push the icon out.
   */
  rotulo: string;
  Icone?: LucideIcon;
  onPress: () => void;
  /** The main one among its neighbours. */
  destaque?: boolean;
  /** What it stands for is in force. */
  selecionado?: boolean;
  disabled?: boolean;
  testID?: string;
  /** Spoken in place of the label. */
  rotuloAcessivel?: string;
};

export function BotaoPilula({
  rotulo,
  Icone,
  onPress,
  destaque = false,
  selecionado = false,
  disabled = false,
  testID,
  rotuloAcessivel,
}: BotaoPilulaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const cores = useCores();
  // Fill and ink are chosen as a pair, so text and icon suit their ground. destaque is asked
  // first: with both flags true the button looks like the main one and the selection does not
  // show. With neither, null adds nothing and the base fill stays.
  const [fundo, cor] = destaque
    ? [estilos.destaque, cores.sobrePrimaria]
    : selecionado
      ? [estilos.selecionado, cores.sobreSelecao]
      : [null, cores.texto];
  // Later styles win: desativado stands after pressionado, so 0.45 replaces 0.8 should both apply.
  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={rotuloAcessivel}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        fundo,
        pressed && estilos.pressionado,
        disabled && estilos.desativado,
      ]}
    >
      {Icone && <Icone size={17} color={cor} />}
      <Text numberOfLines={1} style={[estilos.texto, { color: cor }]}>
        {rotulo}
      </Text>
    </Pressable>
  );
}

/**
 * The filled looks make the border transparent instead of removing it: its width of 1 stays, so
 * the button keeps its size when its state changes.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 7,
      maxWidth: '100%',
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 16,
      borderRadius: raios.pilula,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie,
    },
    destaque: { borderColor: 'transparent', backgroundColor: cores.primaria },
    selecionado: { borderColor: 'transparent', backgroundColor: cores.selecao },
    pressionado: { opacity: 0.8 },
    desativado: { opacity: 0.45 },
    texto: { flexShrink: 1, fontFamily: theme.fonts.semibold, fontSize: 14, lineHeight: 20 },
  }),
);
