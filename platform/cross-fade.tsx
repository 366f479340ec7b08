import { Image } from 'expo-image';
import { useLayoutEffect, useState } from 'react';
import { AccessibilityInfo, Animated, Easing, StyleSheet } from 'react-native';
import { captureWindow, releaseCapture } from '@/platform/screen-capture';

/** How long the old look's picture may take to load before the change goes ahead without it. */
const PATIENCE_MS = 400;

/** A picture of the window; null when the app just changes. */
async function takePicture(): Promise<string | null> {
  const lessMotion = await AccessibilityInfo.isReduceMotionEnabled().catch(() => false);
  return lessMotion ? null : captureWindow().catch(() => null);
}

type OldLookProps = {
  path: string;
  duration: number;
  /** Set once the app under the picture has its new look. */
  fading: boolean;
  /** The picture shows, or is gone. */
  onEnd: () => void;
};

/**
 * Changes the look of the whole app without a flash: `crossFade` lays a picture of the old look
 * over it, runs the change and lets the picture fade. `overlay` belongs above everything else.
 */
export function useCrossFade(duration: number) {
  const [picture, setPicture] = useState<OldLookProps | null>(null);

  const crossFade = async (change: () => void) => {
    const path = await takePicture();
    if (!path) return change();
    const show = (fading: boolean) =>
      new Promise<void>((onEnd) => setPicture({ path, duration, fading, onEnd }));
    await show(false);
    change();
    await show(true);
    setPicture(null);
    releaseCapture(path).catch(() => {});
  };

  return { crossFade, overlay: picture && <OldLook {...picture} /> };
}

function OldLook({ path, duration, fading, onEnd }: OldLookProps) {
  const [opacity] = useState(() => new Animated.Value(1));

  useLayoutEffect(() => {
    if (!fading) {
      const patience = setTimeout(onEnd, PATIENCE_MS);
      return () => clearTimeout(patience);
    }
    const animation = Animated.timing(opacity, {
      toValue: 0,
      duration,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animation.start(onEnd);
    return () => animation.stop();
  }, [fading, duration, onEnd, opacity]);

  return (
    <Animated.View aria-hidden style={[StyleSheet.absoluteFill, styles.picture, { opacity }]}>
      <Image
        testID="troca-de-tema-foto"
        source={{ uri: path }}
        contentFit="cover"
        cachePolicy="none"
        loading="eager"
        onLoad={fading ? undefined : onEnd}
        onError={fading ? undefined : onEnd}
        style={StyleSheet.absoluteFill}
      />
    </Animated.View>
  );
}

const styles = StyleSheet.create({ picture: { pointerEvents: 'none' } });
