/*
 * Draws one pressable row of a list: an optional leading element, a title over an optional
 * subtitle, and a chevron at the end. Its look comes from list styles shared with other code,
 * picked by the current colour scheme. The row keeps no state, so a press goes straight to
 * `onPress`. With `perigo` the title takes the colour of `textoApagar` and the chevron is left
 * out.
 */
import type { ReactNode } from 'react';
import { Pressable, Text, useWindowDimensions, View } from 'react-native';
import { ChevronRight } from '@/design/icons';
import { estilosDaLinha, LETRAS_GRANDES } from '@/design/kit/linha-de-lista';
import { useTextos } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';

type LinhaDeNavegacaoProps = {
  /** Usually a `Marca`. */
  inicio?: ReactNode;
  titulo: string;
  subtitulo?: string;
  /** The first row of its card. */
  primeira?: boolean;
  onPress: () => void;
  /**
   * Replaces the spoken name, which is otherwise built from the visible texts: "Louvor" with "12
   * músicas" is read as "Louvor, 12 músicas", and without a subtitle as "Louvor" alone.
   */
  rotuloAcessivel?: string;
  disabled?: boolean;
  /** Takes something away. */
  perigo?: boolean;
};

/** A row that leads somewhere: to a folder, to an artist's songs, to what can be done with somebody. */
export function LinhaDeNavegacao({
  inicio,
  titulo,
  subtitulo,
  primeira = false,
  onPress,
  rotuloAcessivel,
  disabled = false,
  perigo = false,
}: LinhaDeNavegacaoProps) {
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const { textoApagar } = useTextos();
  const { textoSecundario } = useCores();
  // Above `LETRAS_GRANDES` the title may take two lines, because enlarged letters would be cut off
  // much sooner in one.
  const { fontScale } = useWindowDimensions();
  return (
    <Pressable
      role="button"
      aria-label={rotuloAcessivel ?? [titulo, subtitulo].filter(Boolean).join(', ')}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        linha.linha,
        !primeira && linha.separada,
        pressed && linha.pressionada,
        disabled && { opacity: 0.5 },
      ]}
    >
      {inicio}
      <View style={linha.textos}>
        <Text
          numberOfLines={fontScale > LETRAS_GRANDES ? 2 : 1}
          style={[linha.titulo, perigo && { color: textoApagar.color }]}
        >
          {titulo}
        </Text>
        {subtitulo ? (
          <Text numberOfLines={2} style={linha.subtitulo}>
            {subtitulo}
          </Text>
        ) : null}
      </View>
      {perigo ? null : <ChevronRight size={18} color={textoSecundario} />}
    </Pressable>
  );
}
