const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Modules run when they are first used, not when the app starts.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The package has one build for `import` and another for `require`; the sign-in SDK asks for the
// second, and the app would carry both.
config.resolver.resolveRequest = (context, name, platform) =>
  context.resolveRequest(
    name === '@tanstack/query-core' ? { ...context, isESMImport: true } : context,
    name,
    platform,
  );

// Metro keeps transformed files with the build settings written in, and doesn't notice a change.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env)
    .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
    .sort(),
);

module.exports = config;
