/*
 * Draws a full-width button that goes to the route in `to` when pressed. The caller gives both
 * colours and may add an icon before the label, and the chevron closes the row in either case.
 */
import { type Href, router } from 'expo-router';
import type { LucideIcon } from 'lucide-react-native';
import { Pressable, StyleSheet, Text } from 'react-native';
import { ChevronRight } from '@/design/icons';
import { theme } from '@/design/theme';

type BotaoQueLevaProps = {
  label: string;
  to: Href;
  icone?: LucideIcon;
  /**
   * `fundo` fills the button and `tinta` colours the icon, the label and the chevron alike.
   */
  cores: { fundo: string; tinta: string };
};

/** The button at the foot of a card that leads to where its matter is dealt with. */
export function BotaoQueLeva({ label, to, icone: Icone, cores }: BotaoQueLevaProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      onPress={() => router.navigate(to)}
      style={({ pressed }) => [
        estilos.botao,
        { backgroundColor: cores.fundo },
        pressed && estilos.pressionado,
      ]}
    >
      {Icone ? <Icone size={20} color={cores.tinta} /> : null}
      <Text style={[estilos.texto, { color: cores.tinta }]}>{label}</Text>
      <ChevronRight size={18} color={cores.tinta} />
    </Pressable>
  );
}

/**
 * `flex: 1` on the text takes the free width, which keeps the chevron at the right edge however
 * short the label is.
 */
const estilos = StyleSheet.create({
  botao: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    width: '100%',
    minHeight: 48,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderRadius: 14,
  },
  pressionado: { transform: [{ scale: 0.98 }], opacity: 0.92 },
  texto: { flex: 1, fontFamily: theme.fonts.bold, fontSize: 15, lineHeight: 20 },
});
