import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';

type BotaoDaLinhaProps = {
  /** Spoken in place of the texts. */
  rotulo: string;
  onPress: () => void;
  disabled?: boolean;
  testID?: string;
  children: ReactNode;
};

/** What a row of an editor shows, as the way into its entry. */
export function BotaoDaLinha({ rotulo, disabled = false, children, ...botao }: BotaoDaLinhaProps) {
  return (
    <Pressable
      role="button"
      {...botao}
      aria-label={rotulo}
      aria-disabled={disabled}
      disabled={disabled}
      style={({ pressed }) => [estilos.botao, pressed && estilos.pressionado]}
    >
      {children}
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 0,
    minWidth: 0,
    minHeight: 44,
    gap: 10,
  },
  pressionado: { opacity: 0.7 },
});
