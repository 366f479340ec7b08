/** The browser's back button leaves the page, and no page may keep it from that. */
export const onBackButton = (_answer: () => void) => () => {};
export const leaveApp = (): void => {};
