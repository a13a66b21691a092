/** Views of the board's tables. */
import { CDMiniWorldBoard, CDMiniWorldEvent, CDMiniWorldLimitAct, CDMiniWorldLimitActBasic } from '../../data/excel';
import type { Player } from '../../data/struct';
import { extension, rowBy } from './grouping';
import { beside } from './levels';

const cells = rowBy(CDMiniWorldBoard, ['worldId', 'cellNum']);

export class CEMiniWorldBoard extends extension({
  /** Board → cell number. */
  bord: cells,
  /** Board → kind → cell number. */
  cellTypeMap: rowBy(CDMiniWorldBoard, ['worldId', 'cellType', 'cellNum'], {
    where: (row) => cells.made.get(row.worldId)?.get(row.cellNum) === row,
  }),
}) {
  static getCell(boardId: number, cellNum: number): CDMiniWorldBoard | null {
    return CEMiniWorldBoard.bord.get(boardId)?.get(cellNum) ?? null;
  }
}

export class CEMiniWorldEvent extends extension({
  eventTypeMap: rowBy(CDMiniWorldEvent, ['eventType', 'id']),
}) {}

export class CEMiniWorldLimitActBasic extends extension({
  goodsMap: rowBy(CDMiniWorldLimitActBasic, ['goodsId']),
}) {}

/** The tiers of the running cycle, as the player has claimed them. */
export class CEMiniWorldLimitAct extends extension({
  /** Cycle → tier. */
  cycleMap: rowBy(CDMiniWorldLimitAct, ['cycle', 'id']),
}) {
  /** The last tier of which anything was claimed. */
  static getConfig({ miniWorldMgr: { limitActivity } }: Player): CDMiniWorldLimitAct | null {
    const tiers = CEMiniWorldLimitAct.cycleMap.get(limitActivity.activityId)?.getValues() ?? [];
    return tiers.findLast(({ id }) => limitActivity.getPassportFreeRewardLog(id) || limitActivity.getPassportAdvanceRewardLog(id)) ?? null;
  }

  /** The tier behind it, the first one when nothing was claimed. */
  static getNextConfig(player: Player): CDMiniWorldLimitAct | null {
    const tiers = CEMiniWorldLimitAct.cycleMap.get(player.miniWorldMgr.limitActivity.activityId);
    const claimed = CEMiniWorldLimitAct.getConfig(player);
    return claimed ? beside(tiers, claimed.id, 1) : (tiers?.getValues()[0] ?? null);
  }

  static isAllRewardReceived({ miniWorldMgr: { limitActivity } }: Player): boolean {
    const tiers = CEMiniWorldLimitAct.cycleMap.get(limitActivity.activityId)?.getKeys() ?? [];
    return tiers.every((id) => limitActivity.getPassportFreeRewardLog(id) && limitActivity.getPassportAdvanceRewardLog(id));
  }
}
