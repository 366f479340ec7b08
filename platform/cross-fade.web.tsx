import { useLayoutEffect, useState } from 'react';

const wantsLessMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches;

/** The browser blends the old and the new look of a page by itself, at its own pace. */
export function useCrossFade(_duration: number) {
  const [drawn, setDrawn] = useState<{ tell: () => void }>();
  useLayoutEffect(() => drawn?.tell(), [drawn]);

  const crossFade = async (change: () => void) => {
    if (!document.startViewTransition || wantsLessMotion()) return change();
    const transition = document.startViewTransition(
      () =>
        new Promise<void>((tell) => {
          change();
          setDrawn({ tell });
        }),
    );
    // Without a blend, as while the window is hidden, the new look stands all the same.
    await Promise.allSettled([transition.ready, transition.finished]);
  };

  return { crossFade, overlay: null };
}
