/*
 * Types the lookup of a browser for the tests; undefined means that none was found.
 */
import type { LaunchOptions } from '@playwright/test';

export function chromium(): Pick<LaunchOptions, 'executablePath' | 'env'> | undefined;
