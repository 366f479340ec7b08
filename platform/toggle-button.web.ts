/**
 * Tells the browser whether a button is held down through `aria-pressed`, which ARIA defines for
 * the button role.
 */
export const botaoQueFicaPressionado = (pressionado: boolean) =>
  ({ role: 'button', 'aria-pressed': pressionado }) as const;
