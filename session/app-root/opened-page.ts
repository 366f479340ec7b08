// The phone opens at the home tab; only a page has an address to come back to.

export function noteOpenedPage(): void {}

export function useOpenedPage(_childrenKnown: boolean): void {}
