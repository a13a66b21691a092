// How close a customer and the player are, and what the customer can do for him at that.

import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { CDConstant, CDCustomer, type CDCustomerLevel, CDCustomerSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_TaskType } from '../../shared/enums';
import { CECustomerLevel } from '../../shared/excel_extend/customer';
import { fill } from '../kit/fill';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

/** Quests that are done with gifts. */
export const CUSTOMER_TASKS = [
  E_TaskType.AnyCustomerFavorLevel,
  E_TaskType.CustomerFavorLevel,
  E_TaskType.SendCustomerGiftCount,
  E_TaskType.CustomerLevelUpCount,
  E_TaskType.AnyCustomerFavorAdd,
];

export interface Closeness {
  readonly row: CDCustomerLevel;
  readonly next: CDCustomerLevel | null;
  /** Of the way to the next level. */
  readonly share: number;
  readonly text: string;
}

export const favorOf = (customerId: number): number => MyServer.sdPlayer.business.customerMgr.getTypeInfo(customerId)?.favorability ?? 0;
export const levelAt = (customerId: number, favor = favorOf(customerId)): number =>
  CECustomerLevel.getCustomerLevel(customerId, favor)?.level ?? 0;

export function closenessAt(customerId: number, favor = favorOf(customerId)): Closeness | null {
  const row = CECustomerLevel.getCustomerLevel(customerId, favor);
  if (!row) return null;
  const next = CECustomerLevel.getNext(row);
  if (!next) return { row, next, share: 1, text: '已满级' };
  const [gained, span] = [favor - row.exp, next.exp - row.exp];
  return { row, next, share: MathUtils.clamp(gained / span), text: `${Math.floor(gained)}/${span}` };
}

export function showCloseness(box: SceneNode, customerId: number, favor?: number): void {
  const now = closenessAt(customerId, favor);
  if (now) fill(box, { favor_name: now.row.qualityDesc, favor_bar: now.share, favor_num: now.text });
}

/** Constants that name the levels of the second skill and of those behind it. */
const UNLOCKS = [211, 212];

export interface CustomerSkill {
  readonly icon: string;
  readonly text: string;
  /** Empty for a skill that he has. */
  readonly lockedUntil: string;
}

export function customerSkills(customerId: number, favor = favorOf(customerId)): CustomerSkill[] {
  const customer = CDCustomer.getData(customerId);
  if (!customer) return [];
  return GameDescUtils.getCustomerSkillDesc(customer, favor).map(([kind, text], i) => {
    const needed = i ? (CDConstant.getData(UNLOCKS[Math.min(i, 2) - 1])?.param ?? 0) : 0;
    const isLocked = levelAt(customerId, favor) < needed;
    const level = CECustomerLevel.qualityLevelMap.get(customer.starLevel)?.get(needed);
    const icon = GameIconUtils.getSkillTypeIcon(CDCustomerSkill.getData(kind)?.skillIcon ?? '');
    return { icon, text, lockedUntil: isLocked ? (level?.qualityDesc ?? `${needed}级`) : '' };
  });
}

/** A skill that he does not have yet stands behind a lock, with what it waits for; `gained` marks one that he has. */
export const showSkill = (row: SceneNode, { icon, text, lockedUntil }: CustomerSkill, gained = ''): void =>
  fill(row, {
    icon: lockedUntil ? 'images/common/icon/lock' : icon,
    text: lockedUntil
      ? `<color=#84664a>${text}</color>\n<color=#ec3b3b>(${lockedUntil}解锁)</color>`
      : `<color=#512811>${text}</color>${gained}`,
  });

/** Name, grade and tags of a customer. */
export function showCustomer(box: SceneNode, customer: CDCustomer): void {
  fill(box, {
    'name?': customer.name,
    'grade?': GameDescUtils.getCustomerLevelDesc(customer.starLevel),
    'grade_bg?': GameIconUtils.getCustomerQualitySpr(customer.starLevel, 4),
  });
  const tags = NodeUtils.getChildByName(box, 'tag_list');
  for (const [i, tag] of tags?.children.entries() ?? []) {
    const label = customer.label[i];
    fill(tag, { '': label ? [GameIconUtils.getCustomerTag(label), true] : null });
  }
}
