/*
 * Draws the pad's card: its present key with the button, the keys to choose from, and the volume.
 * The card holds no state of its own. Touches go to the functions of `pad.ts`, these change the
 * app's one pad state, and `useDoPad` brings the new values back. Each part subscribes to just the
 * fields it shows, so a change of volume doesn't redraw the keys.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { triggerSelectionHaptic } from '@/design/haptic';
import { AudioLines, Pause, Play } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Cartao } from '@/design/kit/Cartao';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useEsquemaDeCor } from '@/design/theme';
import { CabecalhoDaFerramenta } from '@/features/music-tools/CabecalhoDaFerramenta';
import { alternarPad, escolherTomDoPad, mudarVolumeDoPad } from '@/features/music-tools/pad';
import { Volume } from '@/features/music-tools/pad/Volume';
import { nomeDoPad, TONS_DO_PAD, useDoPad } from '@/features/music-tools/pad-state';
import { comEspaco } from '@/platform/space-key';

export function CartaoDoPad() {
  const { estilos } = porTema[useEsquemaDeCor()];
  const { ajudaDoCampo } = useTextos();
  return (
    <Cartao style={estilos.cartao}>
      <CabecalhoDaFerramenta
        icone={AudioLines}
        titulo="Pad"
        subtitulo="Um fundo contínuo para achar e segurar o tom"
      />
      <Mostrador />
      <Tons />
      <VolumeDoPad />
      <Text style={ajudaDoCampo}>
        Continua tocando com a tela bloqueada. Trocar de tom faz a passagem sem corte.
      </Text>
    </Cartao>
  );
}

/**
 * A screen reader gets the three texts as one image with one sentence, such as "Pad em G, parado".
 * Only `tocando` is read, so a pad that is paused shows as stopped too.
 */
function Mostrador() {
  const { estilos, sobrePrimaria } = porTema[useEsquemaDeCor()];
  const tocando = useDoPad('tocando');
  // During a pause this is the key that the button would start, which may differ from the one
  // waiting in `pausado`.
  const nome = nomeDoPad(useDoPad('tom'));
  const Icone = tocando ? Pause : Play;
  return (
    <View style={estilos.painel}>
      <View
        accessible
        role="img"
        aria-label={`Pad em ${nome}, ${tocando ? 'tocando' : 'parado'}`}
        style={estilos.textos}
      >
        <Text maxFontSizeMultiplier={1.3} style={estilos.estado}>
          {tocando ? 'TOCANDO' : 'PARADO'}
        </Text>
        <Text maxFontSizeMultiplier={1.3} style={estilos.nome}>
          {nome}
        </Text>
        <Text style={estilos.serve}>{`Serve para ${nome} e ${nome}m`}</Text>
      </View>
      <BotaoRedondo
        testID="ferramentas-pad-tocar"
        rotulo={tocando ? 'Parar o pad' : `Tocar o pad em ${nome}`}
        tamanho={64}
        aparencia="primaria"
        onPress={alternarPad}
      >
        <Icone size={26} color={sobrePrimaria} fill={sobrePrimaria} />
      </BotaoRedondo>
    </View>
  );
}

function Tons() {
  const { estilos } = porTema[useEsquemaDeCor()];
  const atual = useDoPad('tom');
  return (
    <View role="radiogroup" aria-label="Tom do pad" style={estilos.tons}>
      {TONS_DO_PAD.map((nome, tom) => {
        // The index is the semitone from C, so `tom` 7 marks G. Nothing is wrapped here as it is
        // in `nomeDoPad`: a `tom` outside 0 to 11 would leave every button unmarked.
        const escolhido = tom === atual;
        // Shared by touch and the space key, so that both do the same. While the pad plays, it
        // goes on in the new key; while it is silent, the key is only remembered. Either way
        // `seguindo` is cleared, even if the same key is chosen again, and the pad no longer
        // follows a schedule.
        const escolher = () => {
          triggerSelectionHaptic();
          escolherTomDoPad(tom);
        };
        return (
          <Pressable
            key={nome}
            role="radio"
            testID={`ferramentas-pad-tom-${nome}`}
            aria-label={`Tom ${nome}`}
            aria-checked={escolhido}
            onPress={escolher}
            {...comEspaco(escolher)}
            style={({ pressed }) => [
              estilos.tom,
              escolhido && estilos.escolhido,
              pressed && estilos.pressionado,
            ]}
          >
            <Text
              maxFontSizeMultiplier={1.4}
              style={[estilos.textoDoTom, escolhido && estilos.textoDoEscolhido]}
            >
              {nome}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Reads the volume in a component of its own, so that a new value redraws this and not the whole
 * card. `mudarVolumeDoPad` keeps what comes back within 0 to 1.
 */
function VolumeDoPad() {
  return <Volume valor={useDoPad('volume')} aoMudar={mudarVolumeDoPad} />;
}

/**
 * The styles are made per colour scheme, outside the components, which pick theirs by the present
 * scheme. The basis of 22.9% puts four keys in a row: they take 91.6%, and the other 8.4% must
 * hold three gaps of 8, which it does from a width of about 286. A fifth never fits, and
 * `flexGrow` shares out what is left.
 */
const porTema = porEsquema(({ cores }) => ({
  sobrePrimaria: cores.sobrePrimaria,
  estilos: StyleSheet.create({
    cartao: { padding: 16, gap: 14 },
    painel: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      padding: 14,
      borderRadius: raios.cartao,
      backgroundColor: cores.superficie2,
    },
    textos: { flex: 1 },
    estado: {
      fontFamily: theme.fonts.semibold,
      fontSize: 11,
      lineHeight: 15,
      letterSpacing: 1.3,
      color: cores.textoSecundario,
    },
    nome: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 44,
      lineHeight: 52,
      color: cores.texto,
    },
    serve: {
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    tons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
    tom: {
      flexGrow: 1,
      flexBasis: '22.9%',
      minHeight: 52,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: raios.cartao,
      borderWidth: 1,
      borderColor: cores.linha,
      backgroundColor: cores.superficie2,
    },
    escolhido: { borderColor: cores.selecao, backgroundColor: cores.selecao },
    pressionado: { opacity: 0.75 },
    textoDoTom: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 18,
      lineHeight: 24,
      color: cores.texto,
    },
    textoDoEscolhido: { color: cores.sobreSelecao },
  }),
}));
