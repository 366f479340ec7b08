type CanalAberto = { ministerioId: string; canal: string };

/** The channel that the member is looking at, the only one there can be. */
let aberto: CanalAberto | undefined;

export const canalValido = (canal: string | undefined): boolean =>
  canal !== undefined && /^(geral|(escala|culto):[\w-]+)$/.test(canal);

/** Returns the release, which leaves a channel alone that was opened since. */
export function abrirCanal(ministerioId: string, canal: string): () => void {
  const este = { ministerioId, canal };
  aberto = este;
  return () => {
    if (aberto === este) aberto = undefined;
  };
}

export const estaAberto = (ministerioId: string, canal: string): boolean =>
  aberto?.ministerioId === ministerioId && aberto.canal === canal;
