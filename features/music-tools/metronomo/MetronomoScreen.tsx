/*
 * Fills a screen with one metronome: the clicks of the bar, the tempo as a large figure, a dial
 * and step buttons, then the choice of bar and an area to tap. useMetronomo owns tempo, bar,
 * accents and beat; the controls show them and call its setters, so they stay in step with each
 * other. The figure can't be typed into, unlike the card's, so a step counts straight from the bpm
 * on show.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { Pause, Play } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Rotulo } from '@/design/kit/Rotulo';
import { Segmentos } from '@/design/kit/Segmentos';
import { Screen, Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { AreaDeToque } from '@/features/music-tools/metronomo/AreaDeToque';
import {
  BPM_MAXIMO,
  BPM_MINIMO,
  nomeDoAndamento,
} from '@/features/music-tools/metronomo/andamento';
import { BotaoDeBpm } from '@/features/music-tools/metronomo/BotaoDeBpm';
import { type Acentos, COMPASSOS } from '@/features/music-tools/metronomo/compasso';
import { Roda } from '@/features/music-tools/metronomo/Roda';
import { TemposDoCompasso } from '@/features/music-tools/metronomo/TemposDoCompasso';
import { useMetronomo } from '@/features/music-tools/metronomo/use-metronomo';
import { useToques } from '@/features/music-tools/metronomo/use-toques';
import { adjustable } from '@/platform/adjustable';

/**
 * The value of an option is the bar itself, not its id, so setCompasso gets what it needs without
 * a lookup. Made once, as COMPASSOS doesn't depend on any render.
 */
const OPCOES = COMPASSOS.map((compasso) => ({ valor: compasso, rotulo: compasso.rotulo }));

type MetronomoScreenProps = {
  /**
   * May be missing, like acentosIniciais; useMetronomo then gets undefined, the same as when the
   * card calls it with no arguments.
   */
  bpmInicial?: number;
  /** A song's, for example. */
  titulo?: string;
  /**
   * Positions counted from 0: [0] accents the first click, [0, 3] the first and the fourth.
   */
  acentosIniciais?: Acentos;
};

/** A metronome for the music stand. It goes on under other screens, and stops when this one closes. */
export function MetronomoScreen({ bpmInicial, titulo, acentosIniciais }: MetronomoScreenProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const textos = useTextos();
  const cores = useCores();
  // Unlike on the card, no focus effect calls parar here, which lets the beat go on under other
  // screens. Adding one would end that.
  const metronomo = useMetronomo(bpmInicial, acentosIniciais);
  const { bpm, compasso, tocando, setBpm } = metronomo;
  // The taps themselves matter here too, for the note in the area: a single tap gives no interval,
  // so the note speaks of a mean only from two on.
  const { toques, aoEncostar } = useToques(setBpm);

  // Serves the buttons and the steps of a screen reader on the figure alike. The sign comes with
  // quanto: at 120, -1 sets 119.
  const somar = (quanto: number) => setBpm(bpm + quanto);
  // A name reaches up to its limit but doesn't include it: 119 is Moderato, 120 already Allegro.
  const andamento = nomeDoAndamento(bpm);
  const Icone = tocando ? Pause : Play;
  // While it beats, the style tocando gives the button cores.texto as its background, and text and
  // icon need a colour that stands out on that. Change this value and that style together.
  const corDoBotao = tocando ? cores.superficie : cores.sobrePrimaria;
  return (
    <Screen>
      <LinkDeVoltar rotulo="Voltar" />
      <View>
        <Title>Metrônomo</Title>
        {titulo ? (
          <Text numberOfLines={1} style={textos.subtitulo}>
            {titulo}
          </Text>
        ) : null}
      </View>
      <Cartao style={estilos.cartao}>
        <TemposDoCompasso
          testID="metronomo-tempo"
          compasso={compasso}
          batida={metronomo.batida}
          acentos={metronomo.acentos}
          aoAlternar={metronomo.alternarAcento}
          aoTirarTodos={metronomo.tirarAcentos}
        />
        <View
          role="slider"
          aria-label={`${bpm} batidas por minuto, ${andamento}`}
          aria-valuemin={BPM_MINIMO}
          aria-valuemax={BPM_MAXIMO}
          aria-valuenow={bpm}
          {...adjustable({ more: 'Mais 1 BPM', less: 'Menos 1 BPM', onStep: somar })}
          style={estilos.mostrador}
        >
          <Text maxFontSizeMultiplier={1.3} style={estilos.bpm}>
            {bpm}
          </Text>
          <Text style={estilos.andamento}>{`BPM · ${andamento}`}</Text>
        </View>
        <View style={estilos.linha}>
          <BotaoDeBpm sentido={-1} bpm={bpm} aoSomar={somar} tamanho={56} aparencia="suave" />
          <Roda bpm={bpm} aoMudar={setBpm} />
          <BotaoDeBpm sentido={1} bpm={bpm} aoSomar={somar} tamanho={56} aparencia="suave" />
        </View>
        <BotaoLargo
          testID="metronomo-tocar"
          accessibilityLabel={tocando ? 'Parar o metrônomo' : 'Começar o metrônomo'}
          onPress={metronomo.alternar}
          style={[estilos.tocar, tocando && estilos.tocando]}
          estiloDoTexto={{ color: corDoBotao }}
        >
          <Icone size={20} color={corDoBotao} fill={corDoBotao} />
          {tocando ? 'Parar' : 'Começar'}
        </BotaoLargo>
      </Cartao>
      <Rotulo>Compasso</Rotulo>
      <Segmentos
        rotulo="Compasso"
        opcoes={OPCOES}
        valor={compasso}
        aoMudar={metronomo.setCompasso}
      />
      {compasso.colcheia ? (
        <Text style={textos.textoSecundario}>
          Em 6/8 o BPM conta a semínima pontuada: são 3 cliques por tempo.
        </Text>
      ) : null}
      <Rotulo>Tap BPM</Rotulo>
      <AreaDeToque
        testID="metronomo-tap"
        aoEncostar={aoEncostar}
        style={estilos.toque}
        estiloTocada={estilos.tocado}
      >
        <Text style={estilos.tituloDoToque}>Toque no ritmo</Text>
        <Text style={[textos.textoSecundario, estilos.notaDoToque]}>
          {toques.length < 2
            ? 'Bata junto com a música; o BPM aparece a partir do 2º toque.'
            : `Média dos últimos ${toques.length} toques.`}
        </Text>
      </AreaDeToque>
    </Screen>
  );
}

/**
 * With tabular-nums each digit of the figure is equally wide, so it doesn't jitter while the dial
 * turns. The tap area is tinted with the primary colour at 0.08, and tocado raises that to 0.2.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    cartao: { padding: 16, gap: 16 },
    linha: { flexDirection: 'row', alignItems: 'center', gap: 10 },
    mostrador: { alignItems: 'center' },
    bpm: {
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 84,
      lineHeight: 92,
      fontVariant: ['tabular-nums'],
      color: cores.texto,
    },
    andamento: {
      fontFamily: theme.fonts.medium,
      fontSize: 15,
      lineHeight: 21,
      color: cores.textoSecundario,
    },
    tocar: { minHeight: 60 },
    tocando: { backgroundColor: cores.texto },
    toque: {
      minHeight: 120,
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
      padding: 16,
      borderRadius: raios.cartaoApp,
      borderWidth: 1.5,
      borderStyle: 'dashed',
      borderColor: cores.primaria,
      backgroundColor: corComOpacidade(cores.primaria, 0.08),
    },
    tocado: { backgroundColor: corComOpacidade(cores.primaria, 0.2) },
    tituloDoToque: {
      fontFamily: theme.fonts.semibold,
      fontSize: 18,
      lineHeight: 24,
      color: cores.texto,
    },
    notaDoToque: { textAlign: 'center' },
  }),
);
