import { usePathname } from 'expo-router';
import { type ReactElement, type ReactNode, useEffect, useMemo, useState } from 'react';
import { Keyboard } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MemberChromeInsetsContext } from '@/design/screen';
import { BarraDoPad, espacoDaBarraDoPad } from '@/features/music-tools/BarraDoPad';
import { useDoPad } from '@/features/music-tools/pad-state';
import { alturaDaBarraDeAbas } from '@/frame/chrome-sizes';
import { MemberTabBar } from '@/frame/MemberTabBar';

/** The piano needs the whole screen; at the metronome one rehearses, and the pad goes on. */
const SEM_BARRAS = '/ministries/piano';
const SEM_ABAS = '/ministries/metronomo';

function useAlturaDasAbas(semAbas: boolean): number {
  const safeBottom = useSafeAreaInsets().bottom;
  return semAbas ? safeBottom : alturaDaBarraDeAbas(safeBottom);
}

/** What stands above every stacked screen: Android draws even a full-screen one below it. */
export function MemberBars() {
  const caminho = usePathname();
  const semAbas = caminho === SEM_ABAS;
  const base = useAlturaDasAbas(semAbas);
  if (useTecladoAberto() || caminho === SEM_BARRAS) return null;
  return (
    <>
      <BarraDoPad base={base} />
      {semAbas ? null : <MemberTabBar />}
    </>
  );
}

type RoomForBarsProps = { semAbas?: boolean; children: ReactNode };

/** Has the screens inside leave the bars their room. */
export function RoomForBars({ semAbas = false, children }: RoomForBarsProps) {
  const bottomPadding = useAlturaDasAbas(semAbas) + espacoDaBarraDoPad(useDoPad('tocando'));
  const chrome = useMemo(() => ({ topPadding: 0, bottomPadding }), [bottomPadding]);
  return <MemberChromeInsetsContext value={chrome}>{children}</MemberChromeInsetsContext>;
}

type Tela = { route: { name: string }; children: ReactElement };

/** For the member area's stack: one of its pages has no tab bar. */
export const roomForBars = ({ route, children }: Tela): ReactElement =>
  route.name === SEM_ABAS.slice(1) ? <RoomForBars semAbas>{children}</RoomForBars> : children;

function useTecladoAberto(): boolean {
  const [aberto, setAberto] = useState(false);
  useEffect(() => {
    const mostrou = Keyboard.addListener('keyboardDidShow', () => setAberto(true));
    const escondeu = Keyboard.addListener('keyboardDidHide', () => setAberto(false));
    return () => {
      mostrou.remove();
      escondeu.remove();
    };
  }, []);
  return aberto;
}
