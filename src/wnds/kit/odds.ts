// What a draw can give, and how likely.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDHeroBase, type CDLuckyDraw, CDPlayerWeapon } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_RewardType } from '../../shared/enums';
import { GameItemUtils } from '../utils/GameItemUtils';
import { copies } from './copies';
import { fill } from './fill';

/** 110 → 1.1% */
export const rateText = (probability: number): string => `${StringUtils.toFixedWithoutEndZero(probability / 100)}%`;

const { Hero, Weapon } = E_RewardType;
const isFighter = ({ rewardType }: CDLuckyDraw): boolean => rewardType === Hero || rewardType === Weapon;

function scoreOf({ rewardType, rewardId }: CDLuckyDraw): number {
  if (rewardType === Hero) return CDHeroBase.getData(rewardId)?.score ?? 0;
  return (rewardType === Weapon && CDPlayerWeapon.getData(rewardId)?.score) || 0;
}

/** Those that can be drawn at all: heroes and weapons first, the best of them first. */
export const listedOdds = (rows: readonly CDLuckyDraw[]): CDLuckyDraw[] =>
  rows
    .filter((row) => row.shopProbability > 0)
    .sort((a, b) => Number(isFighter(b)) - Number(isFighter(a)) || scoreOf(b) - scoreOf(a) || a.id - b.id);

/** Fills the list with a copy of the template ("item_all", "rate", "name") for each prize. `dress` may write more, or a name. */
export function showOdds(
  list: SceneNode,
  template: SceneNode,
  rows: readonly CDLuckyDraw[],
  dress: (cell: SceneNode, row: CDLuckyDraw, index: number) => unknown = () => {},
): void {
  copies(list, template, rows, (cell, row, i) => {
    const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'item_all'));
    GameItemUtils.showAllForRewardType(item, row.rewardId, row.rewardNum, row.rewardType, false, true, row.rewardStar);
    const name = isFighter(row) ? GameItemUtils.showAllForRewardTypeItemName : null;
    fill(cell, { rate: rateText(row.shopProbability), 'name?': [name, name !== null] });
    dress(cell, row, i);
  });
}
