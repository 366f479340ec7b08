/*
 * Draws the "Cancelado" badge as a `Pilula`, with colours that follow the scheme on a plain
 * surface and stay fixed over a cover.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { Pilula } from '@/design/kit/Pilula';
import { cores as coresDeBase, porEsquema, useEsquemaDeCor } from '@/design/theme';

type SeloCanceladoProps = {
  /** Over a cover picture: the same in both schemes. */
  sobreCapa?: boolean;
  style?: StyleProp<ViewStyle>;
};

export function SeloCancelado({ sobreCapa = false, style }: SeloCanceladoProps) {
  const sobreSuperficie = porTema[useEsquemaDeCor()];
  return (
    <Pilula
      texto="Cancelado"
      cores={sobreCapa ? SOBRE_CAPA : sobreSuperficie}
      style={style}
      estiloDoTexto={estilos.texto}
    />
  );
}

/**
 * Built once from the base palette, not the scheme's, since a picture behind it doesn't change
 * with the scheme.
 */
const SOBRE_CAPA = { fundo: 'rgba(255, 255, 255, 0.9)', texto: coresDeBase.alerta };

const porTema = porEsquema(({ cores, esquema }) => ({
  fundo: corComOpacidade(cores.alerta, esquema === 'dark' ? 0.2 : 0.13),
  texto: misturarCores(cores.alerta, 0.85, cores.texto),
}));

/**
 * Laid over the pill's own text style: size 11 replaces 12, while its font and line height stay.
 */
const estilos = StyleSheet.create({
  texto: { fontSize: 11, letterSpacing: 0.6, textTransform: 'uppercase' },
});
