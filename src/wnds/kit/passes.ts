// Passes: levels with a free and a paid reward each. Reaching a level opens them, buying the pass opens the paid ones.
import type { SceneNode } from '../../engine';
import { claimState, showClaim } from './claims';
import { type Reward, showRewards } from './rewards';

export interface PassTrack {
  readonly rewards: readonly Reward[];
  readonly isTaken: boolean;
  /** False for the paid track of a pass that was not bought. */
  readonly isOpen: boolean;
  /** Takes the rewards of this level. */
  readonly claim: () => unknown;
  /** What a tap does while the track is not open, instead of telling about the thing. */
  readonly unlock?: () => unknown;
}

/** Fills a row's box with the cells of one track. Those that can be claimed are claimed by a tap, all others tell what they hold. */
export function showTrack(box: SceneNode, isReached: boolean, { rewards, isTaken, isOpen, claim, unlock }: PassTrack): void {
  const state = claimState(isReached && isOpen, isTaken);
  const tap = isOpen ? (state === 'ready' ? claim : null) : unlock;
  showRewards(box, rewards, { tap, dress: (cell) => showClaim(cell, state) });
}

/** The first level that still has something to claim, else the first one that is to be reached next, else -1. */
export function nextLevel<L>(levels: readonly L[], isReached: (level: L) => boolean, tracks: (level: L) => readonly PassTrack[]): number {
  const open = levels.findIndex((level) => isReached(level) && tracks(level).some(({ isOpen, isTaken }) => isOpen && !isTaken));
  return open >= 0 ? open : levels.findIndex((level) => !isReached(level));
}
