/*
 * Draws one channel as a pressable row: icon, name and date, time of the last message, the
 * ministries of a joint service, and a summary with the unread badge. All pieces are worked out
 * before the drawing, because the same strings feed the visible texts and the spoken label. An
 * empty piece disappears from both.
 */
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { Canal } from '@/core/data/conversa/conversations';
import { contagem } from '@/core/domain/contagem';
import { CANAL_GERAL } from '@/core/rotas';
import { fundoDeMatiz, textoSobreMatiz } from '@/design/colors';
import { Calendar, MessageCircle } from '@/design/icons';
import { estilosDaLinha, LETRAS_GRANDES } from '@/design/kit/linha-de-lista';
import { SeloDeNaoLidas } from '@/design/kit/SeloDeNaoLidas';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { dataDaEscala, quandoNaLista } from '@/features/communication/conversa/dias';
import {
  naoLidasDaLinha,
  resumoDaUltima,
  rotulosDaVista,
  ultimaDaLinha,
} from '@/features/communication/conversa/linhas';

type LinhaDoCanalProps = {
  canal: Canal;
  /** The first row of its card. */
  primeira: boolean;
  /** The ministry's. */
  cor: string;
  /**
   * Without it a joint service isn't marked as one, since the label is made from this name and the
   * ministries in `conjunta`.
   */
  ministerioNome?: string;
  onPress: () => void;
};

/** One conversation of a ministry; of a service that others serve too, both its sides. */
export function LinhaDoCanal({ canal, primeira, cor, ministerioNome, onPress }: LinhaDoCanalProps) {
  const esquema = useEsquemaDeCor();
  const estilos = porTema[esquema];
  const linha = estilosDaLinha[esquema];
  const cores = useCores();
  // Above `LETRAS_GRANDES` the top line may wrap. In a single line only the name shrinks, so large
  // letters in the date and the time would leave little of it.
  const { fontScale } = useWindowDimensions();
  const geral = canal.canal === CANAL_GERAL;
  const nome = geral ? 'Geral' : canal.titulo;
  // The general channel has no service behind it: the empty string keeps the date out of the row
  // and out of the label.
  const data = geral ? '' : dataDaEscala(canal.data);
  // May be missing in a channel without messages; the time is then left out, while
  // `resumoDaUltima` still gets the value and decides on the words.
  const ultima = ultimaDaLinha(canal);
  const naoLidas = naoLidasDaLinha(canal);
  const resumo = resumoDaUltima(ultima);
  const conjunta =
    canal.conjunta && ministerioNome
      ? rotulosDaVista(ministerioNome, canal.conjunta.ministerios).conjunta
      : '';
  // Flag and words in one: false for 0 unread, which leaves out the badge and the stronger styles
  // and drops from the label; otherwise the text that is spoken.
  const novas = naoLidas > 0 && contagem(naoLidas, 'mensagem nova', 'mensagens novas');
  const tinta = textoSobreMatiz(cor, 0.8, cores);
  // The capital letter matters: JSX takes a lower-case tag for a built-in element and not for this
  // variable.
  const Icone = geral ? MessageCircle : Calendar;

  // The label names the unread count before the summary, so it's heard before a long message. The
  // time of the last message is only seen, not spoken.
  return (
    <Pressable
      role="button"
      aria-label={[nome, data, conjunta, novas, resumo].filter(Boolean).join(', ')}
      onPress={onPress}
      style={({ pressed }) => [
        linha.linha,
        !primeira && linha.separada,
        pressed && linha.pressionada,
      ]}
    >
      <View style={[estilos.icone, { backgroundColor: fundoDeMatiz(cor) }]}>
        <Icone size={20} color={tinta} />
      </View>
      <View style={linha.textos}>
        <View style={[estilos.emCima, fontScale > LETRAS_GRANDES && estilos.emVarias]}>
          <Text numberOfLines={1} style={[linha.titulo, estilos.nome, novas && estilos.comNovas]}>
            {nome}
          </Text>
          {data ? (
            <Text numberOfLines={1} style={estilos.data}>
              {`· ${data}`}
            </Text>
          ) : null}
          {ultima ? (
            <Text style={[estilos.quando, novas && { color: textoSobreMatiz(cor, 0.6, cores) }]}>
              {quandoNaLista(ultima.criadaEm)}
            </Text>
          ) : null}
        </View>
        {conjunta ? (
          <Text numberOfLines={1} style={estilos.conjunta}>
            {conjunta}
          </Text>
        ) : null}
        <View style={estilos.embaixo}>
          <Text numberOfLines={1} style={[estilos.resumo, novas && estilos.resumoNovo]}>
            {resumo}
          </Text>
          {novas ? <SeloDeNaoLidas quantas={naoLidas} cor={cor} /> : null}
        </View>
      </View>
    </Pressable>
  );
}

/**
 * In the top line `marginLeft: 'auto'` pushes the time to the right edge, with or without a date
 * before it.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    icone: {
      width: 42,
      height: 42,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.cartao,
    },
    emCima: { flexDirection: 'row', alignItems: 'baseline', columnGap: 5 },
    emVarias: { flexWrap: 'wrap' },
    nome: { flexShrink: 1 },
    comNovas: { fontFamily: theme.fonts.bold },
    // Services of one name differ by it.
    data: {
      flexShrink: 0,
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 21,
      color: cores.textoSecundario,
    },
    quando: {
      flexShrink: 0,
      marginLeft: 'auto',
      paddingLeft: 3,
      fontFamily: theme.fonts.medium,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    conjunta: {
      fontFamily: theme.fonts.medium,
      fontSize: 12.5,
      lineHeight: 17,
      color: cores.tintaSelecao,
    },
    embaixo: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 24 },
    resumo: {
      flex: 1,
      fontFamily: theme.fonts.regular,
      fontSize: 14,
      lineHeight: 20,
      color: cores.textoSecundario,
    },
    resumoNovo: { color: cores.texto },
  }),
);
