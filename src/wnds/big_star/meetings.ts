// What the windows of meetings have in common.
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';

export type Meeting = GameReply<'meeting_star/MeetingStarGetInfo'>['info'];
export type Condition = Meeting['conditionArr'][number];

export enum E_Condition {
  Camp = 1,
  Star = 2,
}
export const SEATS = 3;

export const meets = ({ basicConfig, starLevel }: Hero, { type, value }: Condition): boolean =>
  type === E_Condition.Camp ? basicConfig?.camp === value : starLevel >= value;

/** "condition_icon", with "condition_text" for stars. */
export function showCondition(cell: SceneNode, { type, value }: Condition): void {
  const isCamp = type === E_Condition.Camp;
  fill(cell, {
    condition_icon: isCamp ? GameIconUtils.getCampUrl(value) : GameIconUtils.getHeroStarSpr(value),
    'condition_text?': isCamp ? null : [`${value}星以上`, true],
  });
}

/** A seat with its condition, and the head of whoever has it. */
export function showSeat(cell: SceneNode, condition: Condition | undefined, heroId: number): void {
  if (condition) showCondition(cell, condition);
  fill(cell, { hero_item: heroId > 0, empty: !heroId });
  const head = cell.child('hero_item');
  if (heroId && head) GameItemUtils.showHeroHead(head, heroId);
}
