import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { superficieDeChip } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { type PaletaDeCores, theme } from '@/design/theme';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';

type EtiquetaDoPapelProps = {
  icone: LucideIcon;
  texto: string;
  /** Follows the text, and is never cut short for it. */
  palavra?: string;
  /** Colours it; without one it only says what the member does. */
  estado?: EstadoNaEscala;
  paleta: PaletaDeCores;
};

/** What the member does in a schedule. */
export function EtiquetaDoPapel({
  icone: Icone,
  texto,
  palavra,
  estado,
  paleta,
}: EtiquetaDoPapelProps) {
  const cores = estado
    ? superficieDeChip(estado, paleta)
    : { fundo: paleta.selecaoSuave, texto: paleta.tintaSelecao };
  const { fontScale } = useWindowDimensions();
  const grandes = fontScale > LETRAS_GRANDES;
  const letras = [estilos.letras, { color: cores.texto }];
  return (
    <Pilula
      cores={cores}
      icone={<Icone size={15} color={cores.texto} />}
      texto={
        <View style={[estilos.linha, grandes && estilos.comQuebra]}>
          <Text
            numberOfLines={grandes ? 2 : 1}
            maxFontSizeMultiplier={1.6}
            style={[letras, estilos.papel]}
          >
            {texto}
          </Text>
          {palavra ? (
            <Text
              maxFontSizeMultiplier={1.6}
              style={[letras, estilos.palavra]}
            >{` · ${palavra}`}</Text>
          ) : null}
        </View>
      }
    />
  );
}

/** From here on one line has no room for what the member does and what follows it. */
const LETRAS_GRANDES = 1.3;

const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', flexShrink: 1 },
  comQuebra: { flexWrap: 'wrap' },
  letras: { fontFamily: theme.fonts.semibold, fontSize: 12, lineHeight: 16 },
  papel: { flexShrink: 1 },
  palavra: { flexShrink: 0 },
});
