import type { LucideIcon } from 'lucide-react-native';
import { useContext } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { MemberChromeInsetsContext } from '@/design/screen';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type BotaoFlutuanteProps = {
  Icone: LucideIcon;
  texto: string;
  /** Spoken in place of a short text. */
  rotulo: string;
  onPress: () => void;
};

/** What a page under the floating button leaves free at its end. */
export const ESPACO_DO_BOTAO_FLUTUANTE = 72;

/** The main button of a long list: it stays over its lower corner while that scrolls. */
export function BotaoFlutuante({ Icone, texto, rotulo, onPress }: BotaoFlutuanteProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { sobrePrimaria } = useCores();
  const barras = useContext(MemberChromeInsetsContext);
  return (
    <Pressable
      role="button"
      aria-label={rotulo}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        { bottom: 12 + (barras?.bottomPadding || 8) },
        pressed && estilos.pressionado,
      ]}
    >
      <Icone size={20} color={sobrePrimaria} />
      <Text maxFontSizeMultiplier={1.4} style={estilos.texto}>
        {texto}
      </Text>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    botao: {
      position: 'absolute',
      right: 16,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      minHeight: 52,
      paddingLeft: 18,
      paddingRight: 22,
      borderRadius: raios.pilula,
      backgroundColor: cores.primaria,
      boxShadow: '0px 6px 18px rgba(10, 12, 24, 0.28)',
    },
    pressionado: { opacity: 0.8 },
    texto: {
      fontFamily: theme.fonts.bold,
      fontSize: 15.5,
      lineHeight: 22,
      color: cores.sobrePrimaria,
    },
  }),
);
