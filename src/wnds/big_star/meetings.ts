// What the windows of meetings have in common.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDMeetingStar } from '../../data/excel';
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_MsgCode } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { showPerson } from '../kit/person';
import { lookUp } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { BigStarUtils } from './BigStarUtils';

export type Meeting = GameReply<'meeting_star/MeetingStarGetInfo'>['info'];
export type Condition = Meeting['conditionArr'][number];

export enum E_Condition {
  Camp = 1,
  Star = 2,
}
/** The heroes that a meeting needs. */
export const upNumLimit = 3;

/** What the server knows of a meeting. One that it has forgotten makes room for the next. */
export async function findMeeting(id: string): Promise<Meeting | null> {
  const forget = (code: unknown): unknown => code === E_MsgCode.DataNotFound && BigStarUtils.clearMeetingBigStar(id);
  return (await lookUp('meeting_star/MeetingStarGetInfo', { id }, forget))?.info ?? null;
}

export const meets = ({ basicConfig, starLevel }: Hero, { type, value }: Condition): boolean =>
  type === E_Condition.Camp ? basicConfig?.camp === value : starLevel >= value;

/** The star, who has found him, how many cheer, how long it lasts and what it brings. */
export function showMeeting(root: SceneNode, { configId, createTime, discoverer, joinPlayerArr }: Meeting): void {
  const {
    rewardItem = [],
    rewardNum = [],
    rewardType = [],
    playerNum = 0,
    durationTime = 0,
    starId = 0,
  } = CDMeetingStar.getData(configId) ?? {};
  fill(root, {
    drawing: GameIconUtils.getHeroFullSpr(starId),
    call_num: `打CALL人数：${joinPlayerArr.length}/${playerNum}`,
    founder: !!discoverer,
  });
  if (discoverer) showPerson(NodeUtils.need(root, 'founder'), discoverer);
  countDown(NodeUtils.need(root, 'left_time'), createTime + durationTime * E_Timer.Minute, {
    text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms, 1)}`,
    over: '已过期',
  });
  showRewards(NodeUtils.need(root, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType).slice(0, 1), { scale: 0.9 });
}

/** "condition_icon", with "condition_text" for stars. */
export function showCondition(cell: SceneNode, { type, value }: Condition): void {
  const isCamp = type === E_Condition.Camp;
  fill(cell, {
    condition_icon: isCamp ? GameIconUtils.getCampUrl(value) : GameIconUtils.getHeroStarSpr(value),
    'condition_text?': isCamp ? null : [`${value}星以上`, true],
  });
}

/** A seat with its condition, and the head of whoever has it. */
export function showSeat(cell: SceneNode, condition: Condition | undefined, heroId: number, isOpen = true): void {
  if (condition) showCondition(cell, condition);
  fill(cell, { hero_item: heroId > 0, empty: isOpen && !heroId });
  const head = cell.child('hero_item');
  if (heroId && head) GameItemUtils.showHeroHead(head, heroId);
}
