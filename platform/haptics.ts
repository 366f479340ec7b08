/** What the app uses of the phone's vibration; a browser vibrates where it can. */
export type Haptics = { lightImpact?: () => Promise<void> };

export async function loadHaptics(): Promise<Haptics> {
  const { impactAsync, ImpactFeedbackStyle } = await import('expo-haptics');
  return { lightImpact: () => impactAsync(ImpactFeedbackStyle.Light) };
}
