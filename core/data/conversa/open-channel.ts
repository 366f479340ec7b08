/** Holds one channel at a time. `por` returns the release, which leaves a channel alone that came since. */
function umCanal() {
  let atual: { ministerioId: string; canal: string } | undefined;
  return {
    por(ministerioId: string, canal: string): () => void {
      const este = { ministerioId, canal };
      atual = este;
      return () => {
        if (atual === este) atual = undefined;
      };
    },
    tem: (ministerioId: string, canal: string): boolean =>
      atual?.ministerioId === ministerioId && atual.canal === canal,
  };
}

/** The channel that the member is looking at. */
export const { por: abrirCanal, tem: estaAberto } = umCanal();

/** The one that lies on top of all screens, also while another app is in front of this one. */
export const { por: porEmCima, tem: estaEmCima } = umCanal();

export const canalValido = (canal: string | undefined): boolean =>
  canal !== undefined && /^(geral|(escala|culto):[\w-]+)$/.test(canal);
