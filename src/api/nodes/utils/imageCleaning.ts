// Keeps the memory that pictures take within bounds: when there are too many, unused ones go, the oldest first, and all of them with
// those of layouts as soon as a large screen closes. Until then everything stays for the next time.
import { assets, Texture } from '../../../engine';
import { E_GameClientConfig } from '../../../shared/enums';
import { ITimer } from '../../timer/ITimer';
import { Ani } from '../ani/Ani';
import { Skeleton } from '../ani/Skeleton';
import { DynamicSprite } from './DynamicSprite';
import { ResCleaner } from './ResCleaner';
import { megabytes, pixelsOf } from './SharedAssets';

const CHECK_EVERY_MS = 3000;
/** What was used within this time stays at first; each round takes a step towards now. */
const KEEP_MS = 36_000;
const STEP_MS = 6000;
const ROUNDS = 5;
/** Enough is released at this part of the limit. */
const RELIEVED = 0.68;

let isWanted = false;
let isForced = false;
let isCrowded = false;
let lastCheck = -Infinity;
/** What was in use when layouts went the last time. */
let pixelsLeft = 0;

/** Pixels of all pictures that are kept for nodes. */
export function calculateUseImageSize(): number {
  return Skeleton.allSkeletonImageSize + Ani.allAniImageSize + DynamicSprite.allDynamicImageSize;
}

/** Those of layouts, too. */
function countAllPixels(): number {
  let sum = 0;
  for (const asset of assets.all()) if (asset instanceof Texture) sum += pixelsOf(asset);
  return sum;
}

/** Lets go of what no node uses and none has used since that time; 0 for any time. */
export function cleanImageRes(limit: number): void {
  Skeleton.clearUnUseSkeleton(limit);
  Ani.cleanUnUseAni(limit);
}

/** Asks for a clean-up: at the next opportunity if there are too many pictures, or with `force` in this frame and of everything. */
export function wantToCleanImageRes(force = false): void {
  if (force) isForced = true;
  else isWanted = true;
}

/** For large screens that close. Where much is in use, cleaning up after each of them would bring little. */
export function cleanAfterScreen(): void {
  DynamicSprite.cleanInvalidUseSpriteFrame();
  isCrowded ||= countAllPixels() >= Math.max(E_GameClientConfig.ResImageSizeRedLine, 2 * pixelsLeft);
  isForced ||= isCrowded;
}

/** Each frame. */
export function garbageCollectionTextureRes(): void {
  if (!isForced && !isWanted) return;
  const now = ITimer.getFrameTime();
  // The clock may have been put back since.
  if (!isForced && now >= lastCheck && now < lastCheck + CHECK_EVERY_MS) return;
  const isAll = isForced;
  isWanted = isForced = false;
  lastCheck = now;
  const { ResImageSizeRedLine, LogResMemorySize } = E_GameClientConfig;
  if (!isAll && calculateUseImageSize() < ResImageSizeRedLine) return;
  DynamicSprite.cleanUnUseDynamicSprite();
  if (isAll) cleanImageRes(0);
  if (isCrowded) {
    isCrowded = false;
    ResCleaner.clean();
    pixelsLeft = countAllPixels();
  }
  for (let round = 0; !isAll && round < ROUNDS; round++) {
    cleanImageRes(now - KEEP_MS + round * STEP_MS);
    if (calculateUseImageSize() < RELIEVED * ResImageSizeRedLine) break;
  }
  if (!isAll || LogResMemorySize) console.log(`${isAll ? `${now}: ` : ''}game image size = ${megabytes(calculateUseImageSize())}.`);
}
