/** Takes the keyboard's focus along, unless something in the same dialog already has it. */
export function comecarALerEm(elemento: unknown): void {
  if (!(elemento instanceof HTMLElement)) return;
  if (elemento.closest('[aria-modal="true"]')?.contains(document.activeElement)) return;
  elemento.tabIndex = -1;
  elemento.style.outline = 'none';
  elemento.focus();
}
