/**
 * A button that stays pressed, as the phone's screen reader says it. A `role` of the button's own
 * would hide this one.
 */
export const botaoQueFicaPressionado = (pressionado: boolean) =>
  ({ role: undefined, accessibilityRole: 'togglebutton', 'aria-checked': pressionado }) as const;
