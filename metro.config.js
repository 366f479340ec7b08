const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Modules run when they are first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

config.resolver.resolveRequest = (context, name, platform) => {
  // The first belongs to the sign-in SDK's own forms, which only browsers have. The other is a
  // megabyte of icons for the router's own tab bar, which this app doesn't use.
  if (platform === 'android' && /^(react-dom|expo-symbols)(\/|$)/.test(name)) {
    return { type: 'empty' };
  }
  // The package has one build for `import` and one for `require`, and the sign-in SDK asks for the
  // second: the app would carry both.
  const isESMImport = context.isESMImport || name === '@tanstack/query-core';
  return context.resolveRequest({ ...context, isESMImport }, name, platform);
};

// Metro keeps transformed files with the build settings written in, and doesn't notice a change.
config.cacheVersion = JSON.stringify([
  require('./app.config.js'),
  ...Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
]);

module.exports = config;
