/*
 * Holds back the phone's answer about reduced motion, so that a block already waiting can be
 * looked at both before and after it.
 */
import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, StyleSheet, Text } from 'react-native';
import { FadeIn } from '@/design/motion';

test('a block that waits to fade in shows at once when less motion is wanted', async () => {
  const perguntar = jest.spyOn(AccessibilityInfo, 'isReduceMotionEnabled');
  let responder = (_reduzido: boolean) => {};
  perguntar.mockReturnValue(
    new Promise((resolve) => {
      responder = resolve;
    }),
  );
  // A minute's wait outlasts the test, so only the answer can bring the opacity to 1.
  render(
    <FadeIn delay={60_000}>
      <Text>bloco</Text>
    </FadeIn>,
  );
  const bloco = () => screen.getByText('bloco').parent?.parent;
  expect(StyleSheet.flatten(bloco()?.props.style).opacity).toBe(0);
  await act(async () => responder(true));
  expect(StyleSheet.flatten(bloco()?.props.style).opacity).toBe(1);
});
