/*
 * Shows the filters in a full-screen modal with a main page and a page for each filter that needs
 * choices. All changes go to a copy, and the applied filters stay as they are until the button in
 * the footer hands the copy over. The outer component owns the copy and the page, and sets both
 * back when the sheet opens; the inner one draws the bar, the page and the count. A single
 * function goes back, first to the main page and from there out of the sheet.
 */
import { type ReactNode, type RefObject, useContext, useEffect, useRef, useState } from 'react';
import { Animated, Modal, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Check, ChevronLeft, X } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { ConteudoQueRola, useRolagem } from '@/design/list/rolagem';
import { useEntrada, useReduceMotion } from '@/design/motion';
import { textos } from '@/design/textos';
import { movimento, porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { EscolhasDoTipo } from '@/features/schedules/equipe/EscolhasDoTipo';
import { EscolhasEmLista } from '@/features/schedules/equipe/EscolhasEmLista';
import { FiltrosPrincipais } from '@/features/schedules/equipe/FiltrosPrincipais';
import {
  contarFiltros,
  FILTROS_VAZIOS,
  type FiltrosDasEscalas,
  type OpcoesDosFiltros,
} from '@/features/schedules/equipe/filtros-das-escalas';
import {
  type PaginaDosFiltros,
  quantasEscalas,
} from '@/features/schedules/equipe/filtros-em-palavras';
import { CLOSE_ON_DRAG, KeyboardAvoidingView } from '@/platform/keyboard';
import { ownDialogOpened } from '@/platform/own-dialogs';
import { comecarALerEm } from '@/platform/reader-focus';

type FolhaDeFiltrosProps = {
  aberta: boolean;
  /** Closes without applying. */
  aoFechar: () => void;
  /** Those that are applied. */
  filtros: FiltrosDasEscalas;
  /**
   * Gets the copy as it stands. The sheet doesn't close itself here; that is left to the caller.
   */
  aoAplicar: (filtros: FiltrosDasEscalas) => void;
  /** Called only while the sheet is open, for they come from all schedules. */
  opcoes: () => OpcoesDosFiltros;
  /** How many schedules the screen would show. */
  contar: (filtros: FiltrosDasEscalas) => number;
  ministerio: string;
};

/** Lets the member put filters together on a copy, which the screen gets with "Aplicar". */
export function FolhaDeFiltros({ aberta, aoFechar, filtros, ...resto }: FolhaDeFiltrosProps) {
  const semMovimento = useReduceMotion();
  const { fundo } = useCores();
  // Made here because the modal moves the reader to the title when it appears, and each page does
  // so when it changes.
  const cabeca = useRef<Text>(null);
  const [copia, setCopia] = useState(filtros);
  const [pagina, setPagina] = useState<PaginaDosFiltros>('principal');
  // The props of the last render, kept to notice a change while drawing.
  const [antes, setAntes] = useState({ aberta, filtros });
  // Setting state during render makes React start over before it shows anything, so an opening
  // sheet never flashes the old copy. An effect would run too late for that.
  if (antes.aberta !== aberta || antes.filtros !== filtros) {
    // Has to be set on every difference; otherwise the condition would stay true and React would
    // render without end.
    setAntes({ aberta, filtros });
    // Ticks left behind by closing without applying are dropped at the next opening. On closing
    // nothing is reset, so the content doesn't change while it fades out. New applied filters
    // during an open sheet would replace the copy too.
    if (aberta) {
      setCopia(filtros);
      setPagina('principal');
    }
  }
  // What ownDialogOpened returns serves as the cleanup, which React runs when the sheet closes or
  // is unmounted.
  useEffect(() => (aberta ? ownDialogOpened() : undefined), [aberta]);

  // Used by the button in the bar and by the system's back action alike. From 'pessoas' the first
  // call leads to the main page, the second closes the sheet without applying.
  const voltar = () => {
    if (pagina === 'principal') aoFechar();
    else setPagina('principal');
  };
  return (
    <Modal
      statusBarTranslucent
      navigationBarTranslucent
      backdropColor={fundo}
      animationType={semMovimento ? 'none' : 'fade'}
      visible={aberta}
      aria-label={TITULOS.principal}
      onRequestClose={voltar}
      onShow={() => comecarALerEm(cabeca.current)}
    >
      <Conteudo
        {...resto}
        cabeca={cabeca}
        copia={copia}
        aoMudar={setCopia}
        pagina={pagina}
        aoIr={setPagina}
        aoVoltar={voltar}
      />
    </Modal>
  );
}

/**
 * One title per page; the main one also names the modal itself.
 */
const TITULOS: Readonly<Record<PaginaDosFiltros, string>> = {
  principal: 'Filtrar escalas',
  pessoas: 'Pessoas',
  musicas: 'Músicas',
  funcoes: 'Funções',
  tipo: 'Tipo',
};

type ConteudoProps = Pick<FolhaDeFiltrosProps, 'aoAplicar' | 'opcoes' | 'contar' | 'ministerio'> & {
  cabeca: RefObject<Text | null>;
  copia: FiltrosDasEscalas;
  /**
   * Takes a complete set of filters, as the state setter behind it replaces the copy instead of
   * merging.
   */
  aoMudar: (copia: FiltrosDasEscalas) => void;
  pagina: PaginaDosFiltros;
  aoIr: (pagina: PaginaDosFiltros) => void;
  aoVoltar: () => void;
};

/**
 * A component of its own, so that the options are worked out when the modal draws its content and
 * not on each render of a closed sheet.
 */
function Conteudo({
  aoAplicar,
  opcoes: lerOpcoes,
  contar,
  ministerio,
  cabeca,
  copia,
  aoMudar,
  pagina,
  aoIr,
  aoVoltar,
}: ConteudoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto, sobrePrimaria } = useCores();
  const margens = useContext(SafeAreaInsetsContext);
  // Without a provider of safe areas the context is null, and the margin counts as 0.
  const inferior = margens?.bottom ?? 0;
  const opcoes = lerOpcoes();
  // Counted from the copy, so the footer tells what applying would show before it is done. The
  // same words go into the button's label.
  const quantas = quantasEscalas(contar(copia), copia, opcoes);
  const naPrincipal = pagina === 'principal';
  // Switches "Limpar" off when there is nothing to clear. Clearing affects the copy only, so it
  // too waits for "Aplicar".
  const nadaLigado = contarFiltros(copia) === 0;
  // A cross on the main page, where the button closes; an arrow elsewhere, where it leads back.
  const Voltar = naPrincipal ? X : ChevronLeft;

  // The footer's padding includes the bottom margin: with 34 it is 12 + 34 = 46, and the
  // keyboard's offset takes the same 34 off again. Once 'principal' and 'tipo' are ruled out,
  // pagina can only name a list filter, so it serves both as the key to read from the copy and as
  // the one to write.
  return (
    <KeyboardAvoidingView
      behavior="padding"
      // The room below the footer already covers the system's bar.
      keyboardVerticalOffset={-inferior}
      style={[estilos.janela, { paddingTop: 6 + (margens?.top ?? 0) }]}
    >
      <View style={estilos.barra}>
        <BotaoRedondo
          rotulo={naPrincipal ? 'Fechar sem aplicar' : 'Voltar aos filtros'}
          onPress={aoVoltar}
        >
          <Voltar size={22} color={texto} />
        </BotaoRedondo>
        <Text ref={cabeca} role="heading" maxFontSizeMultiplier={1.4} style={estilos.titulo}>
          {TITULOS[pagina]}
        </Text>
        <Pressable
          role="button"
          aria-label="Limpar todos os filtros"
          aria-disabled={nadaLigado}
          disabled={nadaLigado}
          onPress={() => aoMudar(FILTROS_VAZIOS)}
          style={({ pressed }) => [estilos.limpar, pressed && estilos.pressionado]}
        >
          <Text
            maxFontSizeMultiplier={1.4}
            style={[estilos.textoDeLimpar, nadaLigado && estilos.apagado]}
          >
            Limpar
          </Text>
        </Pressable>
      </View>
      <Pagina key={pagina} cabeca={cabeca}>
        {pagina === 'principal' ? (
          <FiltrosPrincipais
            copia={copia}
            aoMudar={aoMudar}
            aoIr={aoIr}
            opcoes={opcoes}
            ministerio={ministerio}
          />
        ) : pagina === 'tipo' ? (
          <EscolhasDoTipo
            tipo={copia.tipo}
            aoEscolher={(tipo) => aoMudar({ ...copia, tipo })}
            ministerio={ministerio}
          />
        ) : (
          <EscolhasEmLista
            filtro={pagina}
            opcoes={opcoes}
            marcadas={copia[pagina]}
            aoMudar={(marcadas) => aoMudar({ ...copia, [pagina]: marcadas })}
          />
        )}
      </Pagina>
      <View style={[estilos.rodape, { paddingBottom: 12 + inferior }]}>
        <View accessible aria-live="polite">
          <Text style={estilos.quantas}>{quantas}</Text>
        </View>
        <BotaoLargo accessibilityLabel={`Aplicar: ${quantas}`} onPress={() => aoAplicar(copia)}>
          <Check size={18} color={sobrePrimaria} />
          Aplicar
        </BotaoLargo>
      </View>
    </KeyboardAvoidingView>
  );
}

type PaginaProps = { cabeca: RefObject<Text | null>; children: ReactNode };

/** Another `key` fades in the next page, at its top, and a screen reader goes on from its title. */
function Pagina({ cabeca, children }: PaginaProps) {
  // Runs once per mount, as the ref keeps its identity; it is the new key that brings the reader
  // back to the title. What comecarALerEm returns is the effect's cleanup.
  useEffect(() => comecarALerEm(cabeca.current), [cabeca]);
  const estilos = porTema[useEsquemaDeCor()];
  // Both halves belong together: the props go to the scroll view and rolagem to the content inside
  // it.
  const { rolagem, propriedades } = useRolagem();
  const entrada = useEntrada({ altura: 0, duracao: movimento.padrao, espera: 0 });
  return (
    <Animated.View style={[estilos.pagina, entrada]}>
      <ScrollView
        {...propriedades}
        contentContainerStyle={estilos.conteudo}
        keyboardShouldPersistTaps="handled"
        keyboardDismissMode={CLOSE_ON_DRAG}
      >
        <ConteudoQueRola rolagem={rolagem}>{children}</ConteudoQueRola>
      </ScrollView>
    </Animated.View>
  );
}

/**
 * Content and footer share the width limit of 640 and are centred, so their edges line up on a
 * wide screen.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    janela: { flex: 1, backgroundColor: cores.fundo },
    barra: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 8,
      paddingBottom: 6,
    },
    titulo: {
      flex: 1,
      fontFamily: theme.fonts.displaySemiBold,
      fontSize: 19,
      lineHeight: 25,
      textAlign: 'center',
      color: cores.texto,
    },
    limpar: { minHeight: 44, minWidth: 44, justifyContent: 'center', paddingHorizontal: 8 },
    textoDeLimpar: {
      fontFamily: theme.fonts.semibold,
      fontSize: 15,
      lineHeight: 21,
      color: cores.tintaSelecao,
    },
    apagado: { color: cores.textoSecundario },
    pressionado: { opacity: 0.72 },
    pagina: { flex: 1 },
    conteudo: {
      width: '100%',
      maxWidth: 640,
      alignSelf: 'center',
      gap: 14,
      paddingTop: 10,
      paddingBottom: 20,
      paddingHorizontal: 16,
    },
    rodape: {
      width: '100%',
      maxWidth: 640,
      alignSelf: 'center',
      gap: 10,
      paddingTop: 12,
      paddingHorizontal: 16,
    },
    quantas: { ...textos[esquema].textoSecundario, textAlign: 'center' },
  }),
);
