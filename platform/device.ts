import Constants from 'expo-constants';
import { Platform } from 'react-native';

/** The release as people know it, such as "14". */
export const osVersion: string | undefined =
  Platform.OS === 'android' ? Platform.constants.Release : undefined;

export const appVersion: string | undefined = Constants.expoConfig?.version;

export const buildNumber: number | undefined = Constants.expoConfig?.android?.versionCode;
