const { version } = require('./package.json');
// Android takes only a higher number for an update: 1.2.3 gives 1002003, and 1.3 gives 1003000.
const [major, minor = 0, patch = 0] = version.split('.').map(Number);
const versionCode = (major * 1000 + minor) * 1000 + patch;
const appVariant = process.env.EXPO_PUBLIC_BUILD_VARIANT === 'play' ? 'play' : 'sideload';
const googleServicesFile = process.env.GOOGLE_SERVICES_FILE;
// Android refuses plain http; a build that is pointed at a local church needs it.
const usesCleartextTraffic = /^http:/.test(process.env.EXPO_PUBLIC_API_BASE_URL ?? '');

// These come with the phone's app itself, so its first picture waits for no font. The names and files
// are those of design/fonts.ts. Each is a family of its own, whose one weight counts as the normal one.
const fonts = Object.entries({
  'DMSans-Regular': 'dm-sans/400Regular/DMSans_400Regular',
  'DMSans-Medium': 'dm-sans/500Medium/DMSans_500Medium',
  'DMSans-SemiBold': 'dm-sans/600SemiBold/DMSans_600SemiBold',
  'DMSans-Bold': 'dm-sans/700Bold/DMSans_700Bold',
  'Outfit-Light': 'outfit/300Light/Outfit_300Light',
  'Outfit-SemiBold': 'outfit/600SemiBold/Outfit_600SemiBold',
  'DMMono-Medium': 'dm-mono/500Medium/DMMono_500Medium',
}).map(([fontFamily, file]) => ({
  fontFamily,
  fontDefinitions: [{ path: `@expo-google-fonts/${file}.ttf`, weight: 400 }],
}));

const androidPackage = 'br.org.orvu.membros';

/** @type {import('expo/config').ExpoConfig} */
const config = {
  name: 'ORVU',
  slug: 'orvu',
  version,
  scheme: 'orvu',
  orientation: 'portrait',
  userInterfaceStyle: 'automatic',
  icon: './assets/marca/icone.png',
  platforms: ['android', 'web'],
  android: {
    package: androidPackage,
    versionCode,
    adaptiveIcon: {
      foregroundImage: './assets/marca/icone-adaptavel.png',
      monochromeImage: './assets/marca/icone-monocromatico.png',
      backgroundImage: './assets/marca/icone-fundo.png',
      backgroundColor: '#243f66',
    },
    permissions: ['android.permission.VIBRATE', 'android.permission.POST_NOTIFICATIONS'],
    // The native template asks for it, for a developer's tool.
    blockedPermissions: ['android.permission.SYSTEM_ALERT_WINDOW'],
    ...(googleServicesFile ? { googleServicesFile } : {}),
  },
  web: {
    bundler: 'metro',
    output: 'single',
    lang: 'pt-BR',
    favicon: './assets/marca/favicon.png',
  },
  plugins: [
    ['expo-router', { root: './routes', sitemap: false }],
    [
      'expo-splash-screen',
      {
        image: './assets/marca/abertura.png',
        imageWidth: 150,
        backgroundColor: '#eef1f6',
        dark: { image: './assets/marca/abertura-escura.png', backgroundColor: '#0e1116' },
      },
    ],
    ['expo-font', { android: { fonts } }],
    'expo-secure-store',
    'expo-system-ui',
    ['expo-image-picker', { microphonePermission: false, photosPermission: false }],
    [
      'expo-notifications',
      { icon: './assets/marca/notificacao.png', color: '#a95095', defaultChannel: 'default' },
    ],
    ['@react-native-community/datetimepicker', {}],
    // The app's own sounds need none of the libraries that the build would download.
    ['react-native-audio-api', { disableFFmpeg: true, disableStaticExternalLibs: true }],
    './plugins/android-build.js',
    // `selecao` of the two palettes in design/theme.ts.
    ['./plugins/android-accent.js', { light: '#1c79b8', dark: '#3b99d8' }],
    ...(usesCleartextTraffic
      ? [['expo-build-properties', { android: { usesCleartextTraffic } }]]
      : []),
  ],
  experiments: { reactCompiler: true, typedRoutes: false },
  // What the app knows of its own installation. A browser is told nothing of `android`.
  extra: { appVariant, androidPackage, versionCode },
};

module.exports = config;
