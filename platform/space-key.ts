type Tecla = { key: string; preventDefault: () => void };

/**
 * Lets the space bar press a radio button or check box. The browser's pressable knows it only for
 * buttons; the phone does it by itself.
 */
export const comEspaco = (_pressionar: () => void): { onKeyDown?: (tecla: Tecla) => void } => ({});
