/*
 * In the browser the app's version comes from package.json, while the system's version and the
 * build number stay undefined.
 */
import { version } from '@/package.json';

export const osVersion: string | undefined = undefined;
export const appVersion: string | undefined = version;
export const buildNumber: number | undefined = undefined;
