/** A chosen button, as the phone's screen reader says it and as the browser's does. */
export const selecionado = (valor: boolean) => ({ 'aria-selected': valor, 'aria-pressed': valor });
