import {
  memo,
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react';
import {
  Animated,
  Modal,
  Pressable,
  ScrollView,
  type StyleProp,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { X } from '@/design/icons';
import { RecuoDasLinhas } from '@/design/kit/Cartao';
import { RodapeContext, useRodape } from '@/design/kit/NoRodape';
import { criarPassos, PassosDaFolhaContext } from '@/design/kit/passos-da-folha';
import { AoFecharContext, usePresencaDaFolha } from '@/design/kit/presenca-da-folha';
import { ConteudoQueRola, RolagemContext, useRolagem } from '@/design/list/rolagem';
import { MemberChromeInsetsContext } from '@/design/screen';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { onBackButtonInSheet } from '@/platform/back-button';
import { KeyboardAvoidingView } from '@/platform/keyboard';
import { comecarALerEm } from '@/platform/reader-focus';

type FolhaProps = {
  aberta: boolean;
  /** The member asks to close (false); the sheet stays until `aberta` says so. */
  aoMudar: (aberta: boolean) => void;
  /** Once for each closing, when the sheet has left the screen: the moment to open what follows. */
  aoTerminarDeFechar?: () => void;
  titulo: string;
  subtitulo?: string;
  children?: ReactNode;
  /** Stays in view below the content while that scrolls. From inside: `NoRodape`. */
  rodape?: ReactNode;
  /**
   * The field that is ready for typing once the sheet is open. Not `autoFocus`: while a sheet
   * opens, the phone gives its field a cursor and no keyboard.
   */
  campoInicial?: RefObject<{ focus: () => void } | null>;
  style?: StyleProp<ViewStyle>;
  testID?: string;
  /** Accepted from callers that ask for it; every sheet looks the same. */
  apresentacao?: 'pageSheet';
};

/** The bottom sheet for details, forms and confirmations. */
export function Folha({
  aberta,
  aoMudar,
  aoTerminarDeFechar,
  titulo,
  subtitulo,
  children,
  rodape: dado,
  campoInicial,
  style,
  testID,
}: FolhaProps) {
  const { rodape, porRodape } = useRodape(dado);
  const { visivel, progresso, deslocamento, medir } = usePresencaDaFolha(
    aberta,
    aoTerminarDeFechar,
  );
  const estilos = porTema[useEsquemaDeCor()];
  const janela = useWindowDimensions();
  const margens = useContext(SafeAreaInsetsContext);
  const inferior = margens?.bottom ?? 0;
  const folgaEmbaixo = { paddingBottom: 26 + inferior };
  const cabeca = useRef<Text>(null);
  const { rolagem, propriedades } = useRolagem();
  const [passos] = useState(criarPassos);
  const [aoFechar] = useState(() => new Set<() => void>());

  const pedirParaFechar = () => {
    if (!aberta) return;
    for (const fazer of aoFechar) fazer();
    aoMudar(false);
  };

  const voltar = () => {
    if (!passos.voltar()) pedirParaFechar();
  };
  const aoVoltar = useEffectEvent(voltar);
  useEffect(() => (aberta ? onBackButtonInSheet(() => aoVoltar()) : undefined), [aberta]);

  const aoMostrar = () => {
    if (campoInicial) setTimeout(() => campoInicial.current?.focus(), ESPERA_DO_TECLADO);
    else comecarALerEm(cabeca.current);
  };

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType="none"
      visible={visivel}
      aria-label={titulo}
      onRequestClose={voltar}
      onShow={aoMostrar}
    >
      <View style={[estilos.janela, !aberta && estilos.deSaida]}>
        <Animated.View style={[StyleSheet.absoluteFill, { opacity: progresso }]}>
          <Pressable
            role="button"
            aria-label="Fechar painel"
            style={estilos.veu}
            onPress={pedirParaFechar}
          />
        </Animated.View>
        <KeyboardAvoidingView
          behavior="padding"
          // The room below the footer already covers the system's bar.
          keyboardVerticalOffset={rodape ? -inferior : 0}
          style={[estilos.janela, estilos.acimaDoTeclado, { paddingTop: margens?.top }]}
        >
          <Animated.View
            testID={testID}
            onLayout={medir}
            style={[
              estilos.painel,
              { maxHeight: janela.height * 0.88 },
              { transform: [{ translateY: deslocamento }] },
              style,
            ]}
          >
            <EnquantoAberta aberta={aberta}>
              <View aria-hidden style={estilos.alca} />
              <View style={estilos.cabecalho}>
                <Text
                  ref={cabeca}
                  role="heading"
                  maxFontSizeMultiplier={1.4}
                  style={estilos.titulo}
                >
                  {titulo}
                </Text>
                <BotaoDeFechar
                  onPress={pedirParaFechar}
                  testID={testID ? `${testID}-close` : undefined}
                />
              </View>
              <ScrollView
                {...propriedades}
                ref={(pagina) => rolagem.marcarPagina(pagina)}
                style={estilos.corpo}
                contentContainerStyle={[estilos.conteudo, !rodape && folgaEmbaixo]}
                showsVerticalScrollIndicator={false}
                keyboardShouldPersistTaps="handled"
                keyboardDismissMode="interactive"
              >
                <ConteudoQueRola rolagem={rolagem}>
                  <MemberChromeInsetsContext.Provider value={null}>
                    {/* Scrolls too: with large letters or the keyboard up there is no room to keep it. */}
                    {subtitulo ? <Text style={estilos.subtitulo}>{subtitulo}</Text> : null}
                    <View style={estilos.intervalo} />
                    {/* Whoever opens the sheet may stand in a card. */}
                    <RecuoDasLinhas.Provider value={0}>
                      <PassosDaFolhaContext.Provider value={passos}>
                        <AoFecharContext.Provider value={aoFechar}>
                          <RodapeContext.Provider value={porRodape}>
                            {children}
                          </RodapeContext.Provider>
                        </AoFecharContext.Provider>
                      </PassosDaFolhaContext.Provider>
                    </RecuoDasLinhas.Provider>
                  </MemberChromeInsetsContext.Provider>
                </ConteudoQueRola>
              </ScrollView>
              {rodape ? (
                <View style={[estilos.rodape, folgaEmbaixo]}>
                  {/* It doesn't scroll, and must not move the page under the sheet. */}
                  <RolagemContext.Provider value={null}>{rodape}</RolagemContext.Provider>
                </View>
              ) : null}
            </EnquantoAberta>
          </Animated.View>
        </KeyboardAvoidingView>
      </View>
    </Modal>
  );
}

/**
 * Callers often forget what a sheet showed in the moment they close it. On its way out it keeps
 * the last thing it showed.
 */
const EnquantoAberta = memo(
  ({ children }: { aberta: boolean; children: ReactNode }) => children,
  (_antes, agora) => !agora.aberta,
);

function BotaoDeFechar({ onPress, testID }: { onPress: () => void; testID?: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  return (
    <Pressable
      role="button"
      aria-label="Fechar"
      testID={testID}
      onPress={onPress}
      style={({ pressed }) => [estilos.areaDoFechar, pressed && estilos.pressionado]}
    >
      <View style={estilos.fechar}>
        <X size={18} color={textoSecundario} />
      </View>
    </Pressable>
  );
}

const LADO = 20;
/** From the moment the sheet's window shows until the phone lets it have the keyboard. */
const ESPERA_DO_TECLADO = 100;

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    janela: { flex: 1 },
    deSaida: { pointerEvents: 'none' },
    acimaDoTeclado: { justifyContent: 'flex-end', pointerEvents: 'box-none' },
    veu: {
      flex: 1,
      backgroundColor: esquema === 'dark' ? 'rgba(8, 4, 14, 0.62)' : 'rgba(15, 5, 20, 0.45)',
    },
    painel: {
      flexShrink: 1,
      width: '100%',
      maxWidth: 640,
      alignSelf: 'center',
      paddingTop: 10,
      borderTopLeftRadius: raios.folha,
      borderTopRightRadius: raios.folha,
      backgroundColor: cores.superficie,
    },
    alca: {
      alignSelf: 'center',
      width: 40,
      height: 5,
      borderRadius: raios.pilula,
      backgroundColor: cores.linha,
    },
    cabecalho: {
      flexDirection: 'row',
      alignItems: 'flex-start',
      gap: 12,
      marginTop: 14,
      paddingHorizontal: LADO,
    },
    titulo: {
      flex: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 21,
      lineHeight: 27,
      color: cores.texto,
    },
    // 48 points to touch around the 32 that show.
    areaDoFechar: { margin: -8, padding: 8 },
    pressionado: { opacity: 0.72 },
    fechar: {
      width: 32,
      height: 32,
      borderRadius: 16,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: cores.superficie2,
    },
    subtitulo: {
      marginTop: 4,
      fontFamily: theme.fonts.regular,
      fontSize: 13.5,
      lineHeight: 19,
      color: cores.textoSecundario,
    },
    corpo: { flexGrow: 0, flexShrink: 1 },
    intervalo: { height: 14 },
    conteudo: { paddingHorizontal: LADO },
    rodape: { gap: 10, marginTop: 12, paddingHorizontal: LADO },
  }),
);
