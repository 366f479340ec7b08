const moduleNameMapper = {
  '^@/(.*)$': '<rootDir>/$1',
  '^lucide-react-native/icons/(.*)$':
    '<rootDir>/node_modules/lucide-react-native/dist/cjs/icons/$1.js',
};

/** @type {import('jest').Config} */
module.exports = {
  // The first run on a machine compiles everything, and the tests wait for it.
  testTimeout: 30_000,
  projects: [
    {
      // Rules, data and the local church: plain Node.js with its own `fetch`.
      displayName: 'node',
      testEnvironment: 'node',
      testMatch: ['**/*.test.ts'],
      moduleFileExtensions: ['web.ts', 'ts', 'tsx', 'js', 'json'],
      transform: {
        '\\.[jt]sx?$': ['babel-jest', { caller: { name: 'metro', platform: 'web' } }],
        '\\.wav$': '<rootDir>/scripts/lib/file-name.js',
      },
      transformIgnorePatterns: [
        'node_modules/(?!expo/virtual/|web-audio-api/|@audio/|audio-|automation-events/|digital-filter/|fourier-transform/|pcm-convert/|periodic-function/|window-function/)',
      ],
      moduleNameMapper,
    },
    {
      // Components and hooks, as the phone runs them.
      displayName: 'android',
      preset: 'jest-expo/android',
      testMatch: ['**/*.test.tsx'],
      setupFilesAfterEnv: ['<rootDir>/scripts/lib/patience.js'],
      moduleNameMapper,
    },
  ],
};
