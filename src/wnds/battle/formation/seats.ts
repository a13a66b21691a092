// Seats of formations.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * The hero id last drawn on each node. A node met for the first time has no entry, and undefined
 * differs from 0, so an empty seat also gets its figure set once.
 */
const standing = new WeakMap<SceneNode, number>();

/** `lock`: what a closed seat says. */
export function showSeat(node: SceneNode, heroId: number, lock: string | null): void {
  const { sdPlayer } = MyServer;
  const isTaken = heroId > 0;
  // A figure that stays goes on with its motion.
  if (standing.get(node) !== heroId) showFigure(NodeUtils.need(node, 'hero'), isTaken ? GameIconUtils.getHeroSkeletonUrl(heroId) : null);
  standing.set(node, heroId);
  // A hero outranks the lock: id 7 turns on `quality` and `level` whatever `lock` is. Id 0 with
  // null turns on `plus` alone, and with a text `lock` and `lock_text`.
  fill(node, {
    quality: isTaken && [true, GameIconUtils.getHeroQuality(sdPlayer, heroId, 1)],
    level: isTaken && [true, `Lv.${sdPlayer.heroMgr.getHero(heroId)?.level ?? 1}`],
    plus: !isTaken && lock === null,
    lock: !isTaken && lock !== null,
    lock_text: !isTaken && lock !== null && [true, lock],
  });
}
