/** The look of what the browser draws itself: date fields, scroll bars, lists of choices. */
export function setSystemScheme(scheme: 'light' | 'dark'): void {
  document.documentElement.style.colorScheme = scheme;
}
