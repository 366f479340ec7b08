/*
 * Lets the member switch between the three ways of seeing the schedules, from a button that opens
 * a menu below itself. One state holds both whether the menu is open and where it stands. A press
 * opens it at a fallback place, the measured place follows, and a choice closes it before the
 * caller hears of it. The mode itself is kept by the caller and comes back in as a prop.
 */
import { useEffect, useRef, useState } from 'react';
import { Modal, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { CalendarDays, Check, LayoutList, ListTree } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { selecionado } from '@/design/kit/selecionado';
import { useReduceMotion } from '@/design/motion';
import { porEsquema, raios, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import type { ModoDasEscalas } from '@/features/schedules/equipe/modo-das-escalas';
import { ownDialogOpened } from '@/platform/own-dialogs';
import { comecarALerEm } from '@/platform/reader-focus';

/**
 * `satisfies` makes a mode without an entry here a compile error, and still keeps the exact type
 * of each entry.
 */
const MODOS = {
  linha: { rotulo: 'Linha do tempo', Icone: ListTree },
  lista: { rotulo: 'Lista', Icone: LayoutList },
  calendario: { rotulo: 'Calendário', Icone: CalendarDays },
} satisfies Record<ModoDasEscalas, object>;

/**
 * The order of the rows in the menu. The compiler doesn't compare it with MODOS, so a new mode has
 * to be added to both.
 */
const EM_ORDEM = ['linha', 'lista', 'calendario'] as const;

type BotaoDoModoProps = { modo: ModoDasEscalas; aoTrocar: (modo: ModoDasEscalas) => void };

/** Shows how the schedules are seen and opens the menu of the other ways. */
export function BotaoDoModo({ modo, aoTrocar }: BotaoDoModoProps) {
  const { texto } = useCores();
  const janela = useWindowDimensions();
  const botao = useRef<View>(null);
  const [menu, setMenu] = useState<Lugar>();
  const { rotulo, Icone } = MODOS[modo];

  const abrir = () => {
    // The measure arrives in a callback, so the menu opens without waiting for it.
    setMenu(SEM_MEDIDA);
    // The last two values are the button's place on the page; the first two, relative to its
    // parent, are of no use to a menu in its own window.
    botao.current?.measure((_x, _y, largura, altura, x, y) => {
      // Without a real width the place can't be worked out, and the menu stays at SEM_MEDIDA.
      if (largura === 0) return;
      // Under the button, and whole also on a narrow screen.
      const right = Math.min(janela.width - (x + largura), janela.width - LARGURA - MARGEM);
      // On a window 360 wide, a button from 40 to 84 would give 276 and push the menu out on the
      // left; the limit 360 - 236 - 12 makes it 112, so the menu begins at 12. Where the window is
      // too narrow even for that, the right margin of 12 wins.
      setMenu({ top: y + altura + 6, right: Math.max(MARGEM, right) });
    });
  };
  const escolher = (escolhido: ModoDasEscalas) => {
    setMenu(undefined);
    // Choosing the current mode just closes the menu.
    if (escolhido !== modo) aoTrocar(escolhido);
  };
  return (
    <>
      <BotaoRedondo
        ref={botao}
        aparencia="contorno"
        rotulo={`Modo de ver: ${rotulo}`}
        accessibilityHint="Troca entre linha do tempo, lista e calendário"
        onPress={abrir}
      >
        <Icone size={20} color={texto} />
      </BotaoRedondo>
      <Menu lugar={menu} modo={modo} aoEscolher={escolher} aoFechar={() => setMenu(undefined)} />
    </>
  );
}

type Lugar = { top: number; right: number };

/**
 * Serves both the sum in `abrir` and the drawn width, which must agree for the menu to stay on the
 * screen.
 */
const LARGURA = 236;
const MARGEM = 12;
const SEM_MEDIDA: Lugar = { top: 120, right: 16 };

type MenuProps = {
  /** Missing while the menu is closed. */
  lugar: Lugar | undefined;
  modo: ModoDasEscalas;
  aoEscolher: (modo: ModoDasEscalas) => void;
  aoFechar: () => void;
};

function Menu({ lugar, modo, aoEscolher, aoFechar }: MenuProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const cores = useCores();
  const semMovimento = useReduceMotion();
  const aberto = lugar !== undefined;
  // It depends on `aberto` and not on `lugar`, so the step from the fallback to the measured place
  // doesn't announce a second dialog. A function returned here runs when the menu closes or
  // unmounts.
  useEffect(() => (aberto ? ownDialogOpened() : undefined), [aberto]);
  const itemAtual = useRef<View>(null);
  // On its way out it stays where it was.
  const [ultimo, setUltimo] = useState(SEM_MEDIDA);
  // Setting state while rendering makes React render again before it shows anything. The
  // comparison ends the loop, and `undefined` on closing leaves the last place untouched.
  if (lugar && lugar !== ultimo) setUltimo(lugar);

  return (
    <Modal
      transparent
      statusBarTranslucent
      navigationBarTranslucent
      animationType={semMovimento ? 'none' : 'fade'}
      visible={aberto}
      onRequestClose={aoFechar}
      onShow={() => comecarALerEm(itemAtual.current)}
    >
      <Pressable
        role="button"
        aria-label="Fechar menu"
        style={StyleSheet.absoluteFill}
        onPress={aoFechar}
      />
      <View style={estilos.janela}>
        {/* Gives way where the button stands so low that the menu would leave the screen. */}
        <View style={[estilos.acima, { height: ultimo.top }]} />
        <View role="menu" style={[estilos.menu, { marginRight: ultimo.right }]}>
          {EM_ORDEM.map((opcao) => {
            const { rotulo, Icone } = MODOS[opcao];
            const atual = opcao === modo;
            const cor = atual ? cores.tintaSelecao : cores.texto;
            // Weight and tick mark the current row too, so it doesn't depend on color alone.
            return (
              <Pressable
                key={opcao}
                ref={atual ? itemAtual : undefined}
                role="menuitem"
                aria-label={rotulo}
                {...selecionado(atual)}
                onPress={() => aoEscolher(opcao)}
                style={({ pressed }) => [
                  estilos.item,
                  atual && estilos.atual,
                  pressed && estilos.pressionado,
                ]}
              >
                <Icone size={19} color={cor} />
                <Text style={[estilos.rotulo, atual && estilos.rotuloDoAtual]}>{rotulo}</Text>
                {atual ? <Check size={18} color={cor} /> : null}
              </Pressable>
            );
          })}
        </View>
      </View>
    </Modal>
  );
}

/**
 * `acima` is an empty spacer that pushes the menu down to its place and shrinks when room is
 * short. On a window 640 high, three rows of 48 with borders take 146 and the bottom margin 60, so
 * a top of 500 shrinks to 434. `janela` and `acima` let touches through to the layer behind that
 * closes the menu.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    janela: { flex: 1, alignItems: 'flex-end', pointerEvents: 'box-none' },
    acima: { flexShrink: 1, pointerEvents: 'none' },
    menu: {
      width: LARGURA,
      marginBottom: 60,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.cartaoApp,
      backgroundColor: cores.superficie,
      overflow: 'hidden',
      boxShadow: '0px 8px 24px rgba(10, 12, 24, 0.22)',
    },
    item: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 48,
      paddingVertical: 10,
      paddingHorizontal: 16,
    },
    atual: { backgroundColor: cores.selecaoSuave },
    pressionado: { opacity: 0.75 },
    rotulo: {
      flex: 1,
      fontFamily: theme.fonts.medium,
      fontSize: 15,
      lineHeight: 21,
      color: cores.texto,
    },
    rotuloDoAtual: { fontFamily: theme.fonts.semibold, color: cores.tintaSelecao },
  }),
);
