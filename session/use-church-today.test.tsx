/*
 * Checks that a mounted `useChurchToday` moves to the next date by its timer alone.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useChurchToday } from '@/session/use-church-today';

jest.mock('@/platform/app-activity', () => ({
  appActivity: () => 'active',
  onAppActivity: () => () => {},
}));

test('midnight at the church passes with the app open', () => {
  // Ten seconds before midnight at UTC-3; the one 15-second tick lands at 03:00:05Z.
  jest.useFakeTimers({ now: new Date('2026-03-13T02:59:50Z') });
  const { result } = renderHook(useChurchToday);
  expect(result.current).toBe('2026-03-12');
  act(() => jest.advanceTimersByTime(15_000));
  expect(result.current).toBe('2026-03-13');
});
