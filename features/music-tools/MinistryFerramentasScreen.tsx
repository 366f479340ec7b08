/*
 * Stacks the pad, piano and metronome cards on one page and exports that page as a ministry tab.
 */
import { StyleSheet, View } from 'react-native';
import type { MinistryTabEntry } from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { CartaoDoMetronomo } from '@/features/music-tools/metronomo/CartaoDoMetronomo';
import { CartaoDoPad } from '@/features/music-tools/pad/CartaoDoPad';
import { CartaoDoPiano } from '@/features/music-tools/piano/CartaoDoPiano';

/** What a musician needs for a rehearsal, on one page. */
function MinistryFerramentasScreen() {
  return (
    <View style={estilos.pagina}>
      <CartaoDoPad />
      <CartaoDoPiano />
      <CartaoDoMetronomo />
    </View>
  );
}

/**
 * The `id` must match the one `selectMinistryTabs` returns, and without `ready` the tab could be
 * allowed but never become active.
 */
export const ministryTab: MinistryTabEntry = {
  id: 'ferramentas',
  label: MINISTRY_TAB_LABELS.ferramentas,
  ready: true,
  Screen: MinistryFerramentasScreen,
};

const estilos = StyleSheet.create({ pagina: { gap: 12 } });
