/** A page counts as near its end when less than this much content remains below, in points. */
export const PERTO_DO_FIM = 1600;

export type PertoDoFim = {
  /** `fn` runs every time the page is near its end, until the returned operation is called. */
  assinar: (fn: () => void) => () => void;
};

/**
 * Watches how much of a page remains below its visible part. It lives outside the drawing state,
 * so that scrolling redraws nothing. Whoever loads more keeps its own mark that it has asked:
 * while the page stays near its end, every measure calls again.
 */
export function criarVigiaDoFim() {
  const assinantes = new Set<() => void>();
  const medidas = { altura: 0, conteudo: 0, deslocamento: 0 };

  const conferir = () => {
    const { altura, conteudo, deslocamento } = medidas;
    if (altura === 0 || conteudo - (deslocamento + altura) >= PERTO_DO_FIM) return;
    for (const fn of [...assinantes]) fn();
  };

  const pertoDoFim: PertoDoFim = {
    assinar(fn) {
      assinantes.add(fn);
      requestAnimationFrame(conferir);
      return () => assinantes.delete(fn);
    },
  };

  return {
    pertoDoFim,
    medir(novas: Partial<typeof medidas>) {
      Object.assign(medidas, novas);
      conferir();
    },
  };
}
