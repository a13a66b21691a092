import type { Atlas } from '../../../engine';
import { pixelsOf, SharedAssets } from '../utils/SharedAssets';

const PATIENCE_MS = DEVELOPMENT ? 22_000 : 30_000;

/** The atlases of all frame animations, by full path. */
export const atlases = new SharedAssets<Atlas>('atlas', ({ texture }) => pixelsOf(texture), PATIENCE_MS);

/** Groups are named with and without their common folder. */
export const atlasPath = (group: string): string => (group.startsWith('plist/') ? group : `plist/${group}`);
