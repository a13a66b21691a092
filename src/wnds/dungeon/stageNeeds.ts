/*
 * Draws what a tower stage demands of its heroes into a box of the scene. The camp and star lists
 * of the stage become one row of cells copied from the child "need", and the returned flag tells
 * the caller whether there was any demand.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { CDExerciseBasic } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { copies } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

export const showStars = (node: SceneNode, star: number): void =>
  fill(node, { icon: GameIconUtils.getHeroStarSpr(star), num: `${star}星` });

/** Whom a stage wants: each condition once, the camps, then the stars. False when it takes anybody. */
export function showNeeds(box: SceneNode, { needCamp, needStar }: CDExerciseBasic): boolean {
  // Zeros are empty slots and repeats count once: [2, 2, 0] becomes [2].
  const [camps, stars] = [needCamp, needStar].map((list) => [...new Set(list)].filter((value) => value > 0));
  // The kind that a need does not have is 0, which hides that half of its cell.
  const needs = [...camps.map((camp) => ({ camp, star: 0 })), ...stars.map((star) => ({ camp: 0, star }))];
  fill(box, { condition: orHide(needs.length ? null : '无') });
  copies(box, NodeUtils.need(box, 'need'), needs, (cell, { camp, star }, i) => {
    fill(cell, { gap: i > 0, camp: orHide(camp ? GameIconUtils.getCampUrl(camp) : null), star: star > 0 });
    if (star) showStars(NodeUtils.need(cell, 'star'), star);
  });
  return needs.length > 0;
}
