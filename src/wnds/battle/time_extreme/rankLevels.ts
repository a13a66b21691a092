// How a score of the online royale is shown: as a big level with stars.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../engine';
import { CERunStarLevel } from '../../../shared/excel_extend/battleMode';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';

/** Levels beyond the last picture share it. */
const BADGES = 3;

export const rankLevelName = (score: number): string => CERunStarLevel.getConfig(score)?.name || '神秘段位';

/** There the stars are counted, not drawn. */
export const isTopLevel = (bigLevel: number): boolean => bigLevel === CERunStarLevel.starNameMap.getKeys().at(-1);

/** Copies of "star_1" in the box. */
export function showStars(box: SceneNode, count: number): void {
  copies(box, NodeUtils.need(box, 'star_1'), Array.from({ length: count }), () => {});
}

export function initShowRankLevelAndStarLevel(node: SceneNode, score: number): void {
  const level = CERunStarLevel.getRankLevel(score);
  const stars = CERunStarLevel.getStartLevel(score) + 1;
  const isTop = isTopLevel(level);
  fill(node, { icon: `images/uis/time_extreme/level_${Math.min(level, BADGES)}`, red_star: isTop, red_word: `x${stars}` });
  showStars(NodeUtils.need(node, 'stars'), isTop ? 0 : stars);
}

export function initScoreZoneWordShow(label: SceneNode, score: number): void {
  const { minV, maxV } = CERunStarLevel.getScoreZone(score);
  fill(label, { '': `${score}（${minV}~${maxV}）` });
}
