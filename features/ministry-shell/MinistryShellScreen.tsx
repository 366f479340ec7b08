/*
 * Draws one ministry, from its header down to the screen of the open tab. The provider turns the
 * props into shell state, and `Conteudo` reads it from two contexts. The header is drawn in
 * whatever state the shell is, since it also tells of loading and failure, while the bar and the
 * tab wait for `ready`. A tap goes from the bar to `shell.setActiveTab` and comes back as
 * `activeTabId`, which the bar takes at once and the tab's screen through `useNoProximoQuadro`.
 */
import { memo, useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { noSelo } from '@/core/domain/contagem';
import { Vazio } from '@/design/kit/Vazio';
import { TabSkeleton } from '@/design/motion';
import { Screen } from '@/design/screen';
import { useNoProximoQuadro } from '@/design/um-quadro-depois';
import { MinistryTabBar } from '@/features/ministry-shell/abas/MinistryTabBar';
import { MinistryTabPanel } from '@/features/ministry-shell/abas/MinistryTabPanel';
import { MinistryShellHeader } from '@/features/ministry-shell/cabecalho/MinistryShellHeader';
import {
  type MinistryTabEntry,
  type MinistryTabScreenProps,
  MinistryTabsContext,
  type ReadyMinistryTabEntry,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { useDepoisDaTransicao } from '@/features/ministry-shell/depois-da-transicao';
import {
  type MinistryShellProps,
  MinistryShellProvider,
} from '@/features/ministry-shell/MinistryShellProvider';
import { resolveActiveMinistryTab, rotuloDaAba } from '@/features/ministry-shell/tab-choice';

/** The heights of what shows while a tab's screen loads. */
export const ALTURAS_DO_ESQUELETO = [48, 112, 112] as const;

/** A ministry with all its tabs, from the address that opened it. */
export function MinistryShellScreen(props: MinistryShellProps) {
  // `Conteudo` is a component of its own because it reads the contexts, which exist only below the
  // provider.
  return (
    <MinistryShellProvider {...props}>
      <Conteudo entries={props.entries} />
    </MinistryShellProvider>
  );
}

function Conteudo({ entries }: { entries: readonly MinistryTabEntry[] }) {
  const shell = useMinistryShell();
  const { state } = shell;
  const { activeTabId, tabCounts, highlightedScaleId } = useContext(MinistryTabsContext);
  // While this is false the skeleton holds the place of the tab's screen, which isn't mounted yet.
  // The header and the bar don't wait for it.
  const chegou = useDepoisDaTransicao();
  // The bar answers the finger first.
  const mostradaId = useNoProximoQuadro(activeTabId);
  const { allowedTabs, activeTab } = resolveActiveMinistryTab(
    entries,
    shell.allowedTabIds,
    activeTabId,
  );
  // `mostradaId` can lag behind the choice, be null or name a tab that is no longer allowed. Where
  // it finds nothing, the tab resolved from the current choice is shown instead.
  const mostrada = allowedTabs.find(({ id }) => id === mostradaId) ?? activeTab;

  // The key of `TelaDaAba` joins the ministry and the tab, so a change of either mounts the screen
  // anew: its local state goes, and the panel's entrance plays again.
  return (
    <Screen>
      <MinistryShellHeader
        state={state}
        slug={shell.slug}
        apiBaseUrl={shell.api?.baseUrl}
        onRetry={shell.retry}
      />
      {state.status === 'ready' ? (
        <View style={estilos.corpo}>
          {allowedTabs.length > 0 ? (
            <MinistryTabBar
              tabs={allowedTabs.map(({ id, label, ready }) => ({
                id,
                label: comContador(
                  id === 'escala' ? rotuloDaAba(id, state.ministry) : label,
                  tabCounts[id],
                ),
                disabled: !ready,
              }))}
              activeId={activeTabId}
              accessibilityLabel={`Seções de ${state.ministry.nome}`}
              onSelect={shell.setActiveTab}
            />
          ) : null}
          {!chegou ? (
            <TabSkeleton heights={ALTURAS_DO_ESQUELETO} label="Carregando a seção" />
          ) : mostrada?.ready ? (
            <TelaDaAba
              key={`${state.ministry.id}:${mostrada.id}`}
              aba={mostrada}
              ministry={state.ministry}
              permissions={state.permissions}
              highlightedScaleId={highlightedScaleId}
            />
          ) : (
            <NeutralMinistryEmptyState />
          )}
        </View>
      ) : null}
    </Screen>
  );
}

/**
 * What the tab's screen gets, plus the entry that holds the screen itself, narrowed to a ready
 * one. `memo` compares these props by identity, so an entry, ministry or permissions object
 * rebuilt on each render would draw the screen again with the bar.
 */
type TelaDaAbaProps = MinistryTabScreenProps & { aba: ReadyMinistryTabEntry };

/** Not drawn anew with the bar above it. */
const TelaDaAba = memo(function TelaDaAba({ aba, ...daTela }: TelaDaAbaProps) {
  return (
    <MinistryTabPanel>
      <aba.Screen {...daTela} />
    </MinistryTabPanel>
  );
});

/**
 * A tab without a count arrives as undefined and becomes 0, which leaves the label bare. With 3,
 * "Avisos" becomes "Avisos (…)", the number written by `noSelo`.
 */
const comContador = (rotulo: string, contador = 0): string =>
  contador > 0 ? `${rotulo} (${noSelo(contador)})` : rotulo;

/**
 * Stands in both where no tab is allowed and where the tab to show isn't ready.
 */
function NeutralMinistryEmptyState() {
  return (
    <Vazio titulo="Conteúdo em preparação">
      As seções deste ministério estão sendo liberadas aos poucos no aplicativo. Enquanto isso, você
      já pode consultar os dados principais pela área de membros na web.
    </Vazio>
  );
}

const estilos = StyleSheet.create({ corpo: { gap: 10 } });
