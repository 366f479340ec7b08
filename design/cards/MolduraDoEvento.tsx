import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { degradeDaCapa, superficieDeChip } from '@/design/colors';
import { Imagem, type ImagemDisponivel } from '@/design/kit/Imagem';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';

/** From the left edge of a cover to the right one; the first colour is the card's own. */
export type DegradeDaCapa = {
  colors: [string, string, ...string[]];
  locations?: [number, number, ...number[]];
};

type MolduraDoEventoProps = {
  capa: ImagemDisponivel | undefined;
  degrade: DegradeDaCapa;
  /** Colour of a strip along the left edge. */
  faixa?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** The surface of every card of an event: one button, over the event's cover where it has one. */
export function MolduraDoEvento({
  capa,
  degrade,
  faixa,
  onPress,
  style,
  children,
}: MolduraDoEventoProps) {
  const { moldura } = porTema[useEsquemaDeCor()];
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [
        estilos.cartao,
        capa ? [estilos.comCapa, { backgroundColor: degrade.colors[0] }] : moldura,
        pressed && estilos.pressionado,
        style,
      ]}
    >
      {capa ? (
        <>
          <Imagem {...capa} style={StyleSheet.absoluteFill} />
          <LinearGradient
            {...degrade}
            start={ESQUERDA}
            end={DIREITA}
            style={StyleSheet.absoluteFill}
          />
        </>
      ) : null}
      {faixa ? <View style={[estilos.faixa, { backgroundColor: faixa }]} /> : null}
      {children}
    </Pressable>
  );
}

const ESQUERDA = { x: 0, y: 0.5 };
const DIREITA = { x: 1, y: 0.5 };

type TituloDoEventoProps = {
  evento: Pick<ItemDaAgenda, 'titulo' | 'cancelado'>;
  sobreCapa: boolean;
};

/** The event's name, under a seal when it won't take place. */
export function TituloDoEvento({ evento, sobreCapa }: TituloDoEventoProps) {
  const { titulo } = useTextosDoEvento(sobreCapa);
  return (
    <>
      {evento.cancelado ? <SeloCancelado sobreCapa={sobreCapa} /> : null}
      <Text
        // Larger ones would break long words beside the hour.
        maxFontSizeMultiplier={1.8}
        style={[titulo, evento.cancelado && estilos.tituloCancelado]}
      >
        {evento.titulo}
      </Text>
    </>
  );
}

type PilulaDeQuemServeProps = { texto: string; confirmada: boolean; sobreCapa: boolean };

export function PilulaDeQuemServe({ texto, confirmada, sobreCapa }: PilulaDeQuemServeProps) {
  const { sirvo, sirvoConfirmado } = useTextosDoEvento(sobreCapa);
  return <Text style={confirmada ? sirvoConfirmado : sirvo}>{texto}</Text>;
}

/** Over a cover everything is white, in both schemes. */
export function useTextosDoEvento(sobreCapa: boolean) {
  const { textos } = porTema[useEsquemaDeCor()];
  return sobreCapa ? textosSobreCapa : textos;
}

type Tinta = { titulo: string; subtitulo: string };
type Pilula = { fundo: string; texto: string };

function criarTextos(
  tinta: Tinta,
  pilulaDeQuemServe: Pilula,
  pilulaConfirmada: Pilula,
  sombra?: TextStyle,
) {
  const pilula = ({ fundo, texto }: Pilula): TextStyle => ({
    maxWidth: '100%',
    marginTop: 4,
    paddingVertical: 4,
    paddingHorizontal: 10,
    // Round ends for a line, also of large letters; rounder ones would cut into several lines.
    borderRadius: 20,
    overflow: 'hidden',
    fontFamily: theme.fonts.semibold,
    fontSize: 12,
    lineHeight: 16,
    color: texto,
    backgroundColor: fundo,
    ...sombra,
  });
  return StyleSheet.create({
    titulo: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 20,
      color: tinta.titulo,
      ...sombra,
    },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 18,
      color: tinta.subtitulo,
      ...sombra,
    },
    sirvo: pilula(pilulaDeQuemServe),
    sirvoConfirmado: pilula(pilulaConfirmada),
  });
}

const porTema = porEsquema(({ cores }) => ({
  ...StyleSheet.create({
    moldura: { borderWidth: 1, borderColor: cores.linha, backgroundColor: cores.superficie },
  }),
  textos: criarTextos(
    { titulo: cores.texto, subtitulo: cores.textoSecundario },
    superficieDeChip('aguardando', cores),
    superficieDeChip('confirmada', cores),
  ),
}));

const PILULA_SOBRE_CAPA = { fundo: 'rgba(255, 255, 255, 0.18)', texto: '#ffffff' };

const textosSobreCapa = criarTextos(
  { titulo: '#ffffff', subtitulo: 'rgba(255, 255, 255, 0.82)' },
  PILULA_SOBRE_CAPA,
  PILULA_SOBRE_CAPA,
  // A long line reaches the bare picture at the right, which may be as bright as the letters.
  {
    textShadowColor: degradeDaCapa().colors[0],
    textShadowRadius: 3,
    textShadowOffset: { width: 0, height: 0 },
  },
);

const estilos = StyleSheet.create({
  cartao: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingVertical: 14,
    paddingLeft: 18,
    paddingRight: 14,
    borderRadius: raios.cartaoApp,
    overflow: 'hidden',
  },
  // Where the others have their border.
  comCapa: { minHeight: 118, paddingLeft: 19, paddingRight: 15 },
  pressionado: { transform: [{ scale: 0.99 }], opacity: 0.92 },
  faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
  tituloCancelado: { textDecorationLine: 'line-through', opacity: 0.7 },
});
