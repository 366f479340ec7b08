/*
 * Checks the target for a bar 300 wide that scrolls by 500: in the first case 320 + 80 + 36 - 300
 * = 136.
 */
import { alvoDaRolagem } from '@/features/ministry-shell/abas/tab-scroll';

test.each([
  [{ x: 320, width: 80 }, 0, 136],
  [{ x: 10, width: 80 }, 0, undefined],
  [{ x: 210, width: 80 }, 200, 174],
  [{ x: 250, width: 60 }, 200, undefined],
  [{ x: 720, width: 80 }, 480, 500],
])('a tab at %j, with %s scrolled away, needs %s', (aba, deslocamento, alvo) => {
  expect(alvoDaRolagem(aba, deslocamento, 300, 500)).toBe(alvo);
});
