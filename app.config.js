const { version } = require('./package.json');
const variant = process.env.EXPO_PUBLIC_BUILD_VARIANT === 'play' ? 'play' : 'sideload';
const googleServicesFile = process.env.GOOGLE_SERVICES_FILE;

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
    package: 'br.org.orvu.membros',
    versionCode: 1,
    adaptiveIcon: {
      foregroundImage: './assets/marca/icone-adaptavel.png',
      monochromeImage: './assets/marca/icone-monocromatico.png',
      backgroundImage: './assets/marca/icone-fundo.png',
      backgroundColor: '#243f66',
    },
    permissions: ['android.permission.VIBRATE', 'android.permission.POST_NOTIFICATIONS'],
    ...(googleServicesFile ? { googleServicesFile } : {}),
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/marca/favicon.png' },
  plugins: [
    ['expo-router', { root: './routes' }],
    [
      'expo-splash-screen',
      {
        image: './assets/marca/abertura.png',
        imageWidth: 150,
        backgroundColor: '#eef1f6',
        dark: { image: './assets/marca/abertura-escura.png', backgroundColor: '#0e1116' },
      },
    ],
    'expo-font',
    'expo-secure-store',
    'expo-system-ui',
    ['expo-image-picker', { microphonePermission: false, photosPermission: false }],
    [
      'expo-notifications',
      { icon: './assets/marca/notificacao.png', color: '#a95095', defaultChannel: 'default' },
    ],
    ['@react-native-community/datetimepicker', {}],
  ],
  experiments: { reactCompiler: true, typedRoutes: false },
  extra: { variant },
};

module.exports = config;
