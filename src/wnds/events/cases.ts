// What the windows about customers' cases have in common.
import { E_Timer } from '../../api/timer/E_Timer';
import { CDEventBase } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Event } from '../../data/struct';
import { E_BIZEventResult } from '../../shared/enums';
import { CEEventGrade, CEEventHouseLevel } from '../../shared/excel_extend/customerEvent';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { type Reward, rewardsOf } from '../kit/rewards';

const { BLevel, ALevel, SLevel } = E_BIZEventResult;

/** Of a house that nobody has raised yet the first level counts. */
export const houseRow = () => CEEventHouseLevel.eventHouseLevel.get(Math.max(MyServer.sdPlayer.eventMgr.level, 1));

export const caseOf = ({ eventId }: Event): CDEventBase | null => CDEventBase.getData(eventId);

/** When a case runs out, or is dealt with. */
export function endOf(event: Event): number {
  const grade = CEEventGrade.eventGrade.get(caseOf(event)?.grade ?? 0);
  if (!event.dealTime) return event.createTime + (grade?.duration ?? E_Timer.Hour);
  if (SDManagePrivilege.isCanFastCompleteEvent(MyServer.sdPlayer)) return event.dealTime;
  return event.dealTime + (grade?.disposeTime ?? 0) - (houseRow()?.eventTimeReduce ?? 0);
}

export function rewardsFor(row: CDEventBase, result: E_BIZEventResult): Reward[] {
  if (result >= SLevel) return rewardsOf(row.rewardS, row.numS);
  if (result === ALevel) return rewardsOf(row.rewardA, row.numA);
  return result === BLevel ? rewardsOf(row.rewardB, row.numB) : rewardsOf(row.rewardC, row.numC);
}
