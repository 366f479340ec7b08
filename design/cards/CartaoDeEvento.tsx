import { LinearGradient } from 'expo-linear-gradient';
import { memo, useState } from 'react';
import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewStyle,
} from 'react-native';
import { duracao, type ItemDaAgenda } from '@/core/data/agenda';
import { diaDaSemana } from '@/core/domain/church-time';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { horaCurta } from '@/core/domain/hora-curta';
import { corDoEvento, textoDeQuemServe } from '@/design/cards/evento';
import { FolhaDoEvento } from '@/design/cards/FolhaDoEvento';
import { type CorRecebida, degradeDaCapa, superficieDeChip } from '@/design/colors';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';

type CartaoDeEventoProps = {
  evento: ItemDaAgenda;
  /** Whose event it is. */
  ministerio?: { nome: string; cor?: CorRecebida };
  /** What the member does at it. */
  sirvo?: { funcao: string; confirmada: boolean };
  /** Off where the card stands under the name of its day. */
  mostrarDia?: boolean;
  baseUrl: string;
  /** In place of the event's own sheet. */
  onPress?: () => void;
  style?: StyleProp<ViewStyle>;
};

export const CartaoDeEvento = memo(function CartaoDeEvento({
  evento,
  ministerio,
  sirvo,
  mostrarDia = true,
  baseUrl,
  onPress,
  style,
}: CartaoDeEventoProps) {
  const esquema = useEsquemaDeCor();
  const cores = useCores();
  const capa = useImagem(resolverUrlArquivo(evento.capa, baseUrl));
  // A long list has hundreds of cards and one open sheet: each gets its own when first asked for.
  const [folha, setFolha] = useState<{ de: ItemDaAgenda; aberta: boolean }>();

  // The touch is answered first, however long a slow phone takes to prepare the sheet.
  const abrir = () => requestAnimationFrame(() => setFolha({ de: evento, aberta: true }));

  const estilos = capa ? sobreCapa : porTema[esquema];
  const corDoMinisterio = ministerio?.cor || evento.ministerioCor;
  const tempo = duracao(evento.hora, evento.horaFim);
  const subtitulo = [mostrarDia && diaDaSemana(evento.data), evento.local, ministerio?.nome]
    .filter(Boolean)
    .join(' · ');

  return (
    <>
      <Pressable
        role="button"
        onPress={onPress ?? abrir}
        style={({ pressed }) => [estilos.cartao, pressed && estilos.pressionado, style]}
      >
        {capa ? (
          <>
            <Imagem {...capa} style={StyleSheet.absoluteFill} />
            <LinearGradient {...DEGRADE} style={StyleSheet.absoluteFill} />
          </>
        ) : (
          <View
            style={[
              estilos.faixa,
              { backgroundColor: corDoEvento(evento, corDoMinisterio, cores) },
            ]}
          />
        )}
        <View style={estilos.horario}>
          <Text
            numberOfLines={1}
            adjustsFontSizeToFit
            minimumFontScale={0.85}
            // The largest letters with which "19h30" fits the column.
            maxFontSizeMultiplier={1.8}
            style={estilos.hora}
          >
            {horaCurta(evento.hora) || '—'}
          </Text>
          {tempo ? <Text style={estilos.duracao}>{tempo}</Text> : null}
        </View>
        <View style={estilos.corpo}>
          {evento.cancelado ? <SeloCancelado sobreCapa={Boolean(capa)} /> : null}
          <Text style={[estilos.titulo, evento.cancelado && estilos.tituloCancelado]}>
            {evento.titulo}
          </Text>
          {subtitulo ? <Text style={estilos.subtitulo}>{subtitulo}</Text> : null}
          {sirvo ? (
            <Text style={[estilos.sirvo, sirvo.confirmada && estilos.sirvoConfirmado]}>
              {textoDeQuemServe(sirvo.funcao)}
            </Text>
          ) : null}
        </View>
      </Pressable>
      {folha && (
        <FolhaDoEvento
          // A long list uses the card again for another event; the sheet stays with the tapped one.
          key={folha.de.id}
          evento={folha.de.id === evento.id ? evento : folha.de}
          aberta={folha.aberta}
          aoMudar={(aberta) => setFolha({ ...folha, aberta })}
          baseUrl={baseUrl}
        />
      )}
    </>
  );
});

const DEGRADE = {
  ...degradeDaCapa(),
  start: { x: 0, y: 0.5 },
  end: { x: 1, y: 0.5 },
};

type Tinta = { hora: string; duracao: string; titulo: string; subtitulo: string };
type Pilula = { fundo: string; texto: string };

const criarEstilos = (
  cartao: ViewStyle,
  tinta: Tinta,
  sirvo: Pilula,
  sirvoConfirmado: Pilula,
  sombra?: TextStyle,
) =>
  StyleSheet.create({
    cartao: {
      flexDirection: 'row',
      alignItems: 'center',
      paddingVertical: 14,
      paddingLeft: 18,
      paddingRight: 14,
      borderRadius: raios.cartaoApp,
      overflow: 'hidden',
      ...cartao,
    },
    pressionado: { transform: [{ scale: 0.99 }], opacity: 0.92 },
    faixa: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 4 },
    horario: { width: 74, paddingRight: 8 },
    hora: {
      fontFamily: theme.fonts.mono,
      fontSize: 14,
      lineHeight: 20,
      fontVariant: ['tabular-nums'],
      color: tinta.hora,
    },
    duracao: {
      fontFamily: theme.fonts.regular,
      fontSize: 11.5,
      lineHeight: 16,
      color: tinta.duracao,
    },
    corpo: { flex: 1, alignItems: 'flex-start', gap: 2 },
    titulo: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 16.5,
      lineHeight: 20,
      color: tinta.titulo,
      ...sombra,
    },
    tituloCancelado: { textDecorationLine: 'line-through', opacity: 0.7 },
    subtitulo: {
      fontFamily: theme.fonts.regular,
      fontSize: 12.5,
      lineHeight: 18,
      color: tinta.subtitulo,
      ...sombra,
    },
    sirvo: {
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
      color: sirvo.texto,
      backgroundColor: sirvo.fundo,
      ...sombra,
    },
    sirvoConfirmado: { color: sirvoConfirmado.texto, backgroundColor: sirvoConfirmado.fundo },
  });

const porTema = porEsquema(({ cores }) =>
  criarEstilos(
    { borderWidth: 1, borderColor: cores.linha, backgroundColor: cores.superficie },
    {
      hora: cores.texto,
      duracao: cores.textoSecundario,
      titulo: cores.texto,
      subtitulo: cores.textoSecundario,
    },
    superficieDeChip('aguardando', cores),
    superficieDeChip('confirmada', cores),
  ),
);

const BASE_DA_CAPA = DEGRADE.colors[0];
const PILULA_SOBRE_CAPA = { fundo: 'rgba(255, 255, 255, 0.18)', texto: '#ffffff' };

/** Over a cover everything is white, in both schemes. */
const sobreCapa = criarEstilos(
  // Where the others have their border.
  { minHeight: 118, paddingLeft: 19, paddingRight: 15, backgroundColor: BASE_DA_CAPA },
  {
    hora: '#ffffff',
    duracao: 'rgba(255, 255, 255, 0.75)',
    titulo: '#ffffff',
    subtitulo: 'rgba(255, 255, 255, 0.82)',
  },
  PILULA_SOBRE_CAPA,
  PILULA_SOBRE_CAPA,
  // A long line reaches the bare picture at the right, which may be as bright as the letters.
  { textShadowColor: BASE_DA_CAPA, textShadowRadius: 3, textShadowOffset: { width: 0, height: 0 } },
);
