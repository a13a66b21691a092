import { BrowserPlatform } from './BrowserPlatform';
import { HeadlessPlatform } from './HeadlessPlatform';
import type { Platform } from './types';

/** The device that the program runs on. Module code may ask it before the program starts. */
export let platform: Platform = typeof document === 'undefined' ? new HeadlessPlatform() : new BrowserPlatform();

export function usePlatform(other: Platform): void {
  platform = other;
}
