// The cells that bring points in the running cycle of the limited activity.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDMiniWorldCellType, type CDMiniWorldLimitAct, CDMiniWorldLimitActBasic } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { MiniWorldLimitActivity } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_MiniWorldCellType } from '../../../shared/enums';
import { CEMiniWorldLimitAct } from '../../../shared/excel_extend/board';
import { fill } from '../../kit/fill';
import { SeenMark } from '../../utils/seenMarks';
import { MonopolyItemUtils } from '../MonopolyItemUtils';

/** Kinds that stand on every board need no picture. */
const PLAIN: readonly number[] = [E_MiniWorldCellType.DeviceArea, E_MiniWorldCellType.BlockBuilding];
const SLOTS = 3;

/** The last cycle that the player was told of. */
export const explainedCycle = new SeenMark('monopoly_road_to_rich_');

export const activityOf = (): MiniWorldLimitActivity => MyServer.sdPlayer.miniWorldMgr.limitActivity;
export const isCycleOver = (): boolean => activityOf().endTime <= ITimer.getServerTime();
export const tiersOf = (): CDMiniWorldLimitAct[] => CEMiniWorldLimitAct.cycleMap.get(activityOf().activityId)?.getValues() ?? [];

/** One picture for four kinds and more, else a slot for each. Labels beside them tell the points, where there are any. */
export function showCycleCells(root: SceneNode): void {
  const { type = [], point = 0 } = CDMiniWorldLimitActBasic.getData(activityOf().activityId) ?? {};
  const isMany = type.length > SLOTS;
  fill(root, { four_blocks: isMany, three_blocks: !isMany, 'add_all?': [isMany, `+${point}`] });
  for (let i = 1; i <= SLOTS; i++) {
    const slot = NodeUtils.need(root, `block_${i}`);
    const kind = type[i - 1];
    const isThere = !isMany && kind !== undefined;
    fill(root, { [`block_${i}`]: isThere, [`add_point_${i}?`]: isThere, [`add_point_${i}/add?`]: `+${point}` });
    if (!isThere) continue;
    const isPlain = PLAIN.includes(kind);
    fill(slot, { normal: isPlain, special: !isPlain });
    if (!isPlain)
      fill(slot, {
        'special/name': CDMiniWorldCellType.getData(kind)?.cellType,
        'special/icon': MonopolyItemUtils.getBlockIcon(null, kind),
      });
  }
}

/** Counts down to the cycle's end, also when that moves. `hidesDays`: leaves out "0天". */
export function showCycleTime(label: SceneNode, hidesDays: boolean): void {
  const show = (): void => {
    const left = activityOf().endTime - ITimer.getServerTime();
    if (left >= 0) fill(label, { '': TimerUtils.getTimeDesc(left, hidesDays ? 6 : 0) });
  };
  fill(label, { '': '已结束' });
  ITimer.loop(E_Timer.Second, label, show);
  show();
}
