/*
 * Lays a backdrop over the whole area of its parent: a blur under a veil in the background colour,
 * or one solid fill where `ehAndroidSemBlur` finds an Android too old to blur. Both forms let
 * touches through. The parent has to place it before its own content, since later siblings are
 * drawn on top.
 */
import { BlurView } from 'expo-blur';
import type { ComponentProps } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { useCores, useEsquemaDeCor } from '@/design/theme';

/** Android draws a real blur from API level 31 on; below it the chrome is plain. */
export function ehAndroidSemBlur(): boolean {
  // iOS gives its version as a string, so the type test keeps it out of the comparison. On
  // Android, level 30 gets the solid fill and level 31 the blur.
  return typeof Platform.Version === 'number' && Platform.Version < 31;
}

type Props = { blurTarget?: ComponentProps<typeof BlurView>['blurTarget'] };

export function FundoDesfocadoDoChrome({ blurTarget }: Props) {
  const cores = useCores();
  const esquema = useEsquemaDeCor();
  if (ehAndroidSemBlur()) {
    return (
      <View
        testID="chrome-solid-fallback"
        style={[StyleSheet.absoluteFill, estilos.semToque, { backgroundColor: cores.fundo }]}
      />
    );
  }
  // Without a `blurTarget` the method is 'none', so the veil covers more, 0.9 in place of 0.78,
  // and less of the page shows through behind the labels.
  return (
    <View style={[StyleSheet.absoluteFill, estilos.semToque]}>
      <BlurView
        testID="chrome-blur-view"
        style={StyleSheet.absoluteFill}
        intensity={70}
        tint={esquema === 'dark' ? 'systemChromeMaterialDark' : 'systemChromeMaterialLight'}
        blurTarget={blurTarget}
        blurMethod={blurTarget ? 'dimezisBlurViewSdk31Plus' : 'none'}
      />
      <View
        style={[
          StyleSheet.absoluteFill,
          { backgroundColor: corComOpacidade(cores.fundo, blurTarget ? 0.78 : 0.9) },
        ]}
      />
    </View>
  );
}

const estilos = StyleSheet.create({ semToque: { pointerEvents: 'none' } });
