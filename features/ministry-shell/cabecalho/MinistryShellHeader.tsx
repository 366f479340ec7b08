/*
 * Draws the top of a ministry: a cover with the name when the ministry is ready, otherwise a back
 * button over a notice. The shell's state goes through `buildMinistryHeaderStateModel`, and the
 * status of that model picks the branch. The back button is worked out once for both, from the
 * address, the remembered origin and the navigation stack. The component also tidies up the
 * remembered origins when the ministry is left or the person has no right to be here.
 */
import { router, useLocalSearchParams } from 'expo-router';
import { useNavigationState } from 'expo-router/react-navigation';
import { useEffect } from 'react';
import {
  ActivityIndicator,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { FaixaDaMarca } from '@/design/brand';
import { corComOpacidade, misturarCores } from '@/design/colors';
import { ChevronLeft } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Imagem, useImagem } from '@/design/kit/Imagem';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { Card, Copy } from '@/design/screen';
import { raios, theme, tipografia, useCores } from '@/design/theme';
import {
  buildMinistryHeaderStateModel,
  computeHeaderMinHeight,
  type MinistryHeaderModel,
  type MinistryHeaderState,
} from '@/features/ministry-shell/cabecalho/header-model';
import {
  clearMinistryOrigins,
  forgetMinistryOrigin,
  getMinistryOrigin,
  type MinistryBackAction,
  parseMinistryOriginParam,
  resolveMinistryBackAction,
} from '@/features/ministry-shell/cabecalho/origin';
import { VeuDaCapa } from '@/features/ministry-shell/cabecalho/VeuDaCapa';
import type { MinistryShellState } from '@/features/ministry-shell/context';

type MinistryShellHeaderProps = {
  state: MinistryShellState;
  slug: string | null;
  apiBaseUrl?: string;
  onRetry: () => void;
};

/** The top of the ministry screen: the ministry's name over its cover, or why it can't be shown. */
export function MinistryShellHeader({
  state,
  slug,
  apiBaseUrl,
  onRetry,
}: MinistryShellHeaderProps) {
  // Just these two reasons close the list of ministries as a way back. Any other refusal concerns
  // this ministry, so the list stays reachable.
  const semDireito =
    state.status === 'forbidden' &&
    (state.reason === 'unauthenticated' || state.reason === 'not_internal');
  // Forgets all origins, not just this one, as none should outlive the person's access.
  useEffect(() => {
    if (semDireito) clearMinistryOrigins();
  }, [semDireito]);
  // The effect does nothing but return its cleanup, which runs with the old slug when the slug
  // changes or the screen goes.
  useEffect(() => () => forgetMinistryOrigin(slug), [slug]);

  const voltar = useVoltar(slug, !semDireito);
  const topo = buildMinistryHeaderStateModel(state, apiBaseUrl);
  // Past this line `topo` is narrowed to the states that `Aviso` accepts.
  if (topo.status === 'ready') return <Capa header={topo.header} voltar={voltar} />;
  return (
    <View style={estilos.coluna}>
      <BotaoDeVoltar acao={voltar} />
      <Aviso topo={topo} onRetry={onRetry} />
    </View>
  );
}

/**
 * Decides where the back button leads and what it says.
 */
function useVoltar(slug: string | null, canAccessMinistriesList: boolean): MinistryBackAction {
  const { de, origem, from } = useLocalSearchParams();
  // A parameter given twice arrives as an array, hence `flat`. The first non-empty one wins, in
  // the order de, origem, from: with no `de` and an `origem` of ['', 'x'] it is 'x'.
  const param = [de, origem, from].flat().find(Boolean);
  // An origin in the address goes before the remembered one, which serves when the parameter is
  // missing or can't be parsed.
  return resolveMinistryBackAction({
    canGoBack: useNavigationState(({ index }) => index > 0),
    origin: parseMinistryOriginParam(param) ?? getMinistryOrigin(slug),
    canAccessMinistriesList,
  });
}

/**
 * Asks the router again at the press, since the answer behind `mode` dates from the last render.
 * Where going back isn't possible, the route is replaced, so the ministry isn't left behind in the
 * stack.
 */
function voltarPor({ mode, targetRoute }: MinistryBackAction) {
  if (mode === 'back' && router.canGoBack()) router.back();
  else router.replace(targetRoute);
}

type BotaoDeVoltarProps = {
  acao: MinistryBackAction;
  cor?: string;
  style?: StyleProp<ViewStyle>;
};

/**
 * Without `cor` the button takes the secondary text colour, which suits the plain page. Over a
 * cover or the brand's band, `Capa` passes a colour that can be read there.
 */
function BotaoDeVoltar({ acao, cor, style }: BotaoDeVoltarProps) {
  const { textoSecundario } = useCores();
  const tinta = cor ?? textoSecundario;
  return (
    <Pressable
      role="button"
      aria-label={acao.accessibilityLabel}
      onPress={() => voltarPor(acao)}
      style={({ pressed }) => [estilos.voltar, style, pressed && estilos.pressionado]}
    >
      <ChevronLeft size={18} color={tinta} />
      <Text style={[estilos.rotuloDeVoltar, { color: tinta }]}>{acao.label}</Text>
    </Pressable>
  );
}

/**
 * The ready state is excluded, as it has a header in place of a message.
 */
type AvisoProps = { topo: Exclude<MinistryHeaderState, { status: 'ready' }>; onRetry: () => void };

function Aviso({ topo, onRetry }: AvisoProps) {
  const cores = useCores();
  const secundario = { color: cores.textoSecundario };
  // Loading is announced politely; an error interrupts the screen reader and offers the retry. The
  // remaining states have a title and an eyebrow but no button, since trying again is offered for
  // errors alone.
  switch (topo.status) {
    case 'loading':
      return (
        <View accessible aria-live="polite" style={estilos.carregando}>
          <ActivityIndicator color={cores.primaria} aria-label="Carregando ministério" />
          <Copy style={secundario}>{topo.message}</Copy>
        </View>
      );
    case 'error':
      return (
        <Card>
          <View accessible role="alert" aria-live="assertive">
            <Copy style={{ color: misturarCores(cores.alerta, 0.85, cores.texto) }}>
              {topo.message}
            </Copy>
          </View>
          <BotaoLargo secundaria onPress={onRetry}>
            {topo.retryLabel}
          </BotaoLargo>
        </Card>
      );
    default:
      return (
        <View accessible aria-live="polite">
          <Vazio titulo={topo.title}>
            <Rotulo>{topo.eyebrow}</Rotulo>
            <Copy style={[estilos.explicacao, secundario]}>{topo.message}</Copy>
          </Vazio>
        </View>
      );
  }
}

/**
 * Has two looks: the picture under a veil with white text, or the brand's band with a small dot
 * beside the name. `capa` chooses between them throughout, so the band also serves when there is
 * no picture to show.
 */
function Capa({ header, voltar }: { header: MinistryHeaderModel; voltar: MinistryBackAction }) {
  const cores = useCores();
  const { fontScale, width } = useWindowDimensions();
  const capa = useImagem(header.coverUrl);
  // One dark shade of the ministry's colour for the ground, the veil and the shadow of the name,
  // so that they blend.
  const escura = misturarCores(header.color, 0.3, '#000000');
  // The distance from the content to the window's edge. A phone 390 wide gives 16; a window of
  // 1000 gives 16 + (1000 - 640) / 2 = 196. It is used as a negative margin and again as padding,
  // so the background reaches the edges while the text stays in its column.
  const lado = RECUO_DA_TELA + Math.max(0, (width - LARGURA_DA_TELA) / 2);

  // Over a picture the back button floats, at 10 from the top and at least 44 high, so the name
  // needs room above it. The padding is 64 and grows with the font to 86 at a scale of 1.35, where
  // it stops.
  return (
    <View style={[estilos.cabecalho, { marginHorizontal: -lado }]}>
      {/* What shows above when the page is pulled down. */}
      <View aria-hidden style={[estilos.acima, { backgroundColor: cores.faixaMeio }]} />
      <View
        style={[
          estilos.capa,
          { paddingHorizontal: lado },
          capa && {
            minHeight: computeHeaderMinHeight(fontScale, true),
            paddingTop: Math.max(64, Math.round(64 * Math.min(fontScale, 1.35))),
            backgroundColor: escura,
          },
        ]}
      >
        {capa ? (
          <>
            <Imagem {...capa} testID="ministry-cover" style={StyleSheet.absoluteFill} />
            <VeuDaCapa cor={escura} />
          </>
        ) : (
          <FaixaDaMarca trecho="cabecalho" />
        )}
        <BotaoDeVoltar
          acao={voltar}
          cor={capa ? '#ffffff' : corComOpacidade(cores.sobreFaixa, 0.82)}
          style={capa && estilos.voltarSobreCapa}
        />
        <View style={estilos.titulo}>
          {capa ? null : (
            <View aria-hidden style={[estilos.marca, { backgroundColor: cores.marcaSobreFaixa }]} />
          )}
          <Text
            role="heading"
            maxFontSizeMultiplier={1.3}
            style={[
              estilos.nome,
              capa
                ? [estilos.nomeSobreCapa, { textShadowColor: escura }]
                : { color: cores.sobreFaixa },
            ]}
          >
            {header.name}
          </Text>
        </View>
      </View>
    </View>
  );
}

/** What `Screen` leaves around its content, which this header takes back. */
const RECUO_DA_TELA = 16;
/**
 * The width beyond which the content is centred with room at its sides. It must match the layout
 * of `Screen`, or the cover falls short of the edges or runs past them.
 */
const LARGURA_DA_TELA = 640;

/**
 * `acima` begins 1000 above the header and is 1001 high; the one point of overlap keeps a gap from
 * showing between the two. `cabecalho` takes back the space at the top as `lado` does at the
 * sides.
 */
const estilos = StyleSheet.create({
  coluna: { gap: 14 },
  voltar: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    minHeight: 44,
    // The arrow stands in its box with room around it.
    marginLeft: -5,
  },
  voltarSobreCapa: {
    position: 'absolute',
    top: 10,
    left: 14,
    marginLeft: 0,
    paddingLeft: 8,
    paddingRight: 14,
    borderRadius: raios.pilula,
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  pressionado: { opacity: 0.72 },
  rotuloDeVoltar: { fontFamily: theme.fonts.medium, fontSize: 14, lineHeight: 20 },
  carregando: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  explicacao: { textAlign: 'center' },
  cabecalho: { marginTop: -RECUO_DA_TELA },
  acima: {
    position: 'absolute',
    top: -1000,
    left: 0,
    right: 0,
    height: 1001,
    pointerEvents: 'none',
  },
  capa: { justifyContent: 'flex-end', paddingTop: 6, paddingBottom: 18, overflow: 'hidden' },
  titulo: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 4 },
  marca: { width: 9, height: 9, borderRadius: 4.5 },
  nome: {
    flexShrink: 1,
    fontFamily: theme.fonts.displayLight,
    fontSize: tipografia.tamanhos.tituloDeMinisterio,
    lineHeight: 34,
  },
  nomeSobreCapa: {
    fontSize: 36,
    lineHeight: 42,
    color: '#ffffff',
    // A long name reaches where the picture is bare, and perhaps as bright.
    textShadowRadius: 6,
    textShadowOffset: { width: 0, height: 0 },
  },
});
