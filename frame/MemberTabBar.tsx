/*
 * Draws the member area's tab bar over the bottom of the screen and opens the tab that is tapped.
 * The access rules choose the tabs, the path tells which one is selected, and a press holds the
 * row still until it ends. Safe area insets widen the padding, so that the tabs keep clear of the
 * screen's edges.
 */
import { router, usePathname } from 'expo-router';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { SEM_ESPERA } from '@/design/sem-espera';
import { raios, theme, useCores } from '@/design/theme';
import { FundoDesfocadoDoChrome } from '@/frame/FundoDesfocadoDoChrome';
import { useMemberTabAccess } from '@/frame/member-tab-access';
import { MEMBER_TABS, type MemberTab, tabOfPath } from '@/frame/tabs';

export function MemberTabBar() {
  const cores = useCores();
  const insets = useSafeAreaInsets();
  const access = useMemberTabAccess();
  // Two tabs depend on access; the others pass whatever it says. The filter keeps the order of
  // `MEMBER_TABS`.
  const visiveis = MEMBER_TABS.filter(
    ({ name }) => (name !== 'ministries' && name !== 'check-in') || access[name],
  );
  // A tab that comes in moves the others away from the finger, and waits until it has lifted.
  const [sobODedo, setSobODedo] = useState<readonly MemberTab[]>();
  // On a path such as /presence `active` matches no tab, so none is shown as selected, yet `deep`
  // is true and each tab still leads back.
  const { active, deep } = tabOfPath(usePathname());

  // With a screen above the tabs, even the selected tab has to react: at /ministries/abc a tap on
  // Ministérios closes what lies above and returns to the list. At /ministries the same tap does
  // nothing, since that tab is already in front.
  function abrir(tab: MemberTab) {
    if (deep) router.dismissTo(tab.destination);
    else if (tab.name !== active) router.navigate(tab.destination);
  }

  return (
    <View
      testID="member-tab-bar"
      role="tablist"
      aria-label="Abas do app"
      style={[
        estilos.barra,
        {
          borderTopColor: cores.linha,
          paddingBottom: Math.max(insets.bottom, 8),
          paddingLeft: Math.max(insets.left, 10),
          paddingRight: Math.max(insets.right, 10),
        },
      ]}
    >
      <FundoDesfocadoDoChrome />
      <View style={estilos.fila}>
        {(sobODedo ?? visiveis).map((tab) => (
          <Aba
            key={tab.name}
            tab={tab}
            selecionada={tab.name === active}
            aoTocar={() => abrir(tab)}
            aoPousar={() => setSobODedo(visiveis)}
            aoLevantar={() => setSobODedo(undefined)}
          />
        ))}
      </View>
    </View>
  );
}

type AbaProps = {
  tab: MemberTab;
  selecionada: boolean;
  aoTocar: () => void;
  /**
   * Fixes the row to the tabs shown at this moment; `aoLevantar` clears that, and the row follows
   * the access again. Both are needed, or a press would leave the row frozen.
   */
  aoPousar: () => void;
  aoLevantar: () => void;
};

function Aba({ tab, selecionada, aoTocar, aoPousar, aoLevantar }: AbaProps) {
  const cores = useCores();
  const Icone = tab.icon;
  return (
    <Pressable
      testID={`member-tab-${tab.name}`}
      role="tab"
      aria-label={tab.label}
      aria-selected={selecionada}
      onPress={aoTocar}
      onPressIn={aoPousar}
      onPressOut={aoLevantar}
      {...SEM_ESPERA}
      style={estilos.aba}
    >
      <View style={[estilos.pilula, selecionada && { backgroundColor: cores.selecao }]}>
        <Icone size={19} color={selecionada ? cores.sobreSelecao : cores.textoSecundario} />
      </View>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.85}
        maxFontSizeMultiplier={1.2}
        style={[
          estilos.rotulo,
          { color: selecionada ? cores.tintaSelecao : cores.textoSecundario },
        ]}
      >
        {tab.label}
      </Text>
    </Pressable>
  );
}

/**
 * Border 1, top padding 8 and a row of at least 52 make 61 above the bottom padding.
 * `alturaDaBarraDeAbas` reserves the room for it by its own numbers, so a taller bar needs a
 * change there too.
 */
const estilos = StyleSheet.create({
  barra: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    zIndex: 10,
    borderTopWidth: 1,
    paddingTop: 8,
  },
  fila: {
    flexDirection: 'row',
    width: '100%',
    maxWidth: 640,
    minHeight: 52,
    alignSelf: 'center',
  },
  aba: {
    flex: 1,
    minHeight: 52,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 2,
    padding: 2,
  },
  pilula: {
    width: 52,
    height: 30,
    borderRadius: raios.pilula,
    alignItems: 'center',
    justifyContent: 'center',
  },
  rotulo: { fontFamily: theme.fonts.semibold, fontSize: 10.5, textAlign: 'center' },
});
