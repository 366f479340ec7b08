/**
 * Lets the arrow keys move a focusable element one step up or down; other keys keep their usual
 * effect.
 */
const DIRECTIONS = { ArrowUp: 1, ArrowRight: 1, ArrowDown: -1, ArrowLeft: -1 } as const;

const isArrow = (key: string): key is keyof typeof DIRECTIONS => key in DIRECTIONS;

export const adjustable = ({ onStep }: { onStep: (direction: 1 | -1) => void }) => ({
  tabIndex: 0 as const,
  onKeyDown: (event: { key: string; preventDefault: () => void }) => {
    if (!isArrow(event.key)) return;
    // Otherwise the arrow would scroll the page too.
    event.preventDefault();
    onStep(DIRECTIONS[event.key]);
  },
});
