import { DMMono_500Medium } from '@expo-google-fonts/dm-mono/500Medium';
import { DMSans_400Regular } from '@expo-google-fonts/dm-sans/400Regular';
import { DMSans_500Medium } from '@expo-google-fonts/dm-sans/500Medium';
import { DMSans_600SemiBold } from '@expo-google-fonts/dm-sans/600SemiBold';
import { DMSans_700Bold } from '@expo-google-fonts/dm-sans/700Bold';
import { Outfit_300Light } from '@expo-google-fonts/outfit/300Light';
import { Outfit_600SemiBold } from '@expo-google-fonts/outfit/600SemiBold';
import type { FonteDoTema } from '@/design/theme';

/** Every font of the theme with its file, as the font loader wants them. */
export const FONT_FILES: Readonly<Record<FonteDoTema, number>> = {
  'DMSans-Regular': DMSans_400Regular,
  'DMSans-Medium': DMSans_500Medium,
  'DMSans-SemiBold': DMSans_600SemiBold,
  'DMSans-Bold': DMSans_700Bold,
  'Outfit-Light': Outfit_300Light,
  'Outfit-SemiBold': Outfit_600SemiBold,
  'DMMono-Medium': DMMono_500Medium,
};
