// Keeps the memory that pictures take within bounds: unused ones go when there are too many, the oldest first, or all of them
// when a large screen closes.
import { E_GameClientConfig } from '../../../shared/enums';
import { ITimer } from '../../timer/ITimer';
import { Ani } from '../ani/Ani';
import { Skeleton } from '../ani/Skeleton';
import { DynamicSprite } from './DynamicSprite';
import { megabytes } from './SharedAssets';

const CHECK_EVERY_MS = 3000;
/** What was used within this time stays at first; each round takes a step towards now. */
const KEEP_MS = 36_000;
const STEP_MS = 6000;
const ROUNDS = 5;
/** Enough is released at this part of the limit. */
const RELIEVED = 0.68;

let isWanted = false;
let isForced = false;
let lastCheck = -Infinity;

/** Pixels of all pictures that are kept for nodes. */
export function calculateUseImageSize(): number {
  return Skeleton.allSkeletonImageSize + Ani.allAniImageSize + DynamicSprite.allDynamicImageSize;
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
  for (let round = 0; !isAll && round < ROUNDS; round++) {
    cleanImageRes(now - KEEP_MS + round * STEP_MS);
    if (calculateUseImageSize() < RELIEVED * ResImageSizeRedLine) break;
  }
  if (!isAll || LogResMemorySize) console.log(`${isAll ? `${now}: ` : ''}game image size = ${megabytes(calculateUseImageSize())}.`);
}
