/*
 * Draws a pill button with an icon before its label, in plain or danger colours. The colours come
 * from the styles of the current scheme, and whether it can be pressed comes from `useTravado`, so
 * whoever places the button doesn't pass that on.
 */
import type { LucideIcon } from 'lucide-react-native';
import { Pressable, StyleSheet, Text } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { useTravado } from '@/design/form/travado';
import { textos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

type BotaoComIconeProps = {
  rotulo: string;
  Icone: LucideIcon;
  onPress: () => void;
  /** Takes something away. */
  perigo?: boolean;
};

/** The quiet pill buttons inside a version's card. */
export function BotaoComIcone({ rotulo, Icone, onPress, perigo = false }: BotaoComIconeProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const travado = useTravado();
  // The icon takes its colour from this same style, so icon and label can't end up in different
  // ones.
  const texto = perigo ? estilos.textoDePerigo : estilos.texto;
  return (
    <Pressable
      role="button"
      aria-disabled={travado}
      disabled={travado}
      onPress={onPress}
      style={({ pressed }) => [
        estilos.botao,
        perigo && estilos.perigo,
        pressed && estilos.pressionado,
      ]}
    >
      <Icone size={17} color={texto.color} />
      <Text style={texto}>{rotulo}</Text>
    </Pressable>
  );
}

const porTema = porEsquema(({ cores, esquema }) => {
  // Shared by both labels, which differ in colour alone. `flexShrink` lets a long label wrap
  // inside the pill instead of running past its edge.
  const texto = {
    flexShrink: 1,
    fontFamily: theme.fonts.semibold,
    fontSize: 14,
    lineHeight: 20,
  } as const;
  return StyleSheet.create({
    botao: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      gap: 7,
      maxWidth: '100%',
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 16,
      borderRadius: raios.pilula,
      backgroundColor: cores.superficie2,
    },
    perigo: { backgroundColor: corComOpacidade(cores.destrutivo, 0.08) },
    pressionado: { opacity: 0.75 },
    texto: { ...texto, color: cores.texto },
    textoDePerigo: { ...texto, color: textos[esquema].textoApagar.color },
  });
});
