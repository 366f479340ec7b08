/** A button that stays pressed, as the phone's screen reader says it. */
export const botaoQueFicaPressionado = (pressionado: boolean) =>
  ({ accessibilityRole: 'togglebutton', 'aria-checked': pressionado }) as const;
