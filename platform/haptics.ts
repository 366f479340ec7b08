/** What the app uses of the phone's vibration; a browser vibrates where it can. */
export type Haptics = {
  lightImpact?: () => Promise<void>;
  /** The tick of a choice that changed. */
  selection?: () => Promise<void>;
};

export async function loadHaptics(): Promise<Haptics> {
  const { impactAsync, ImpactFeedbackStyle, selectionAsync } = await import('expo-haptics');
  return { lightImpact: () => impactAsync(ImpactFeedbackStyle.Light), selection: selectionAsync };
}
