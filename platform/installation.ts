import Constants from 'expo-constants';

/** What the build wrote down about itself: `extra` in app.config.js. */
export const buildExtra: unknown = Constants.expoConfig?.extra;
