/** The board mode: whether it is open, what its cells pay, and what the next board needs. */
import { type CDDevice, CDMiniWorldBasic, CDMiniWorldFunny, CDMiniWorldLimitActBasic } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZConfig, E_ExtendBuilding, E_MGChessboardType, E_PlayerPropertyId, E_ResId } from '../enums';
import { CEMiniWorldBoard } from '../excel_extend/board';
import { CEDevice } from '../excel_extend/device';
import { SDBusiness } from './SDBusiness';
import { MiniWorldConstant } from './SDConstant';
import { SDShop } from './SDShop';
import { SDVenue } from './SDVenue';

const LEAST_INCOME = 10;

/** Throws for a double until the bail is due, and its price in minutes of income. */
export const JAIL = { throws: 3, bailMinutes: 5 } as const;

/** What a board level asks for, each part met or not. */
export interface BoardNeeds {
  /** The hall of the new board is open. */
  readonly venue: boolean;
  readonly popularity: boolean;
  /** All devices of the hall before it are there. */
  readonly devices: boolean;
}

export class SDMiniWorld {
  static isOpen({ overviewMgr }: Player): boolean {
    return overviewMgr.getExpansionLog(E_ExtendBuilding.MiniWorld) > 0;
  }

  static getShieldCount({ miniWorldMgr }: Player): number {
    return miniWorldMgr.shieldCount;
  }

  static getMaxShieldCount({ miniWorldMgr }: Player): number {
    return CDMiniWorldBasic.getData(miniWorldMgr.level)?.maxDef ?? 0;
  }

  /** Whether the paid track of the running cycle was bought. */
  static isActivityPassport(player: Player): boolean {
    const { activityId, endTime } = player.miniWorldMgr.limitActivity;
    return SDShop.hasBuyGoods(player, CDMiniWorldLimitActBasic.getData(activityId)?.goodsId ?? 0, endTime);
  }

  /** So many minutes of the player's income. A business that earns next to nothing still counts for something. */
  static getMinutesOfIncome(player: Player, minutes: number, resId: number = E_ResId.Coin): number {
    const income = SDBusiness.getIncomePerMin(player).get(resId) ?? 0;
    return Math.ceil(Math.max(income, LEAST_INCOME) * minutes);
  }

  /** What a stop on the cell of an area pays when the area has this level: a minute of all income, and more of what its devices earn. */
  static getDeviceCellIncomeByExactLevel(player: Player, resId: number, level: number, _cell: null, areaId: number): number {
    const earned = level > 0 ? (SDBusiness.getDeviceAreaIncomeByExactLevel(player, areaId, level).get(resId) ?? 0) : 0;
    return SDMiniWorld.getMinutesOfIncome(player, 1, resId) + earned * MiniWorldConstant.DeviceIncomeMin;
  }

  /** Devices of a hall that the player doesn't have yet. */
  static getLeftDevices({ business }: Player, venueId: number): CDDevice[] {
    const venue = business.getVenue(venueId);
    return (CEDevice.deviceMap.get(venueId) ?? []).filter(({ id }) => !venue?.getDevice(id));
  }

  static getLeftDeviceNumForCurVenue(player: Player, venueId: number): number {
    return SDMiniWorld.getLeftDevices(player, venueId).length;
  }

  /** Devices that a board level still waits for. */
  static getLevelLeftDeviceNum(player: Player, level: number): number {
    return SDMiniWorld.getLeftDeviceNumForCurVenue(player, level - 1);
  }

  /** Null above the last board. */
  static getNeeds(player: Player, level: number): BoardNeeds | null {
    const row = CDMiniWorldBasic.getData(level);
    if (!row || level > E_MGChessboardType.TherapyRoom_Chessboard) return null;
    return {
      venue: SDVenue.isVenueOpen(player, level),
      popularity: player.getProperty(E_PlayerPropertyId.Popularity) >= row.needPopularity,
      devices: SDMiniWorld.getLevelLeftDeviceNum(player, level) <= 0,
    };
  }

  /** The cells to which so many steps lead, one after the other. The halls' boards go round, the street ends on its last cell. */
  static getPath(boardId: number, from: number, steps: number): number[] {
    const size = CEMiniWorldBoard.bord.get(boardId)?.size() ?? 0;
    const isStreet = boardId === E_MGChessboardType.Street_Chessboard;
    const count = isStreet && steps > 0 ? Math.min(steps, size - from) : Math.abs(steps);
    return Array.from({ length: size && count }, (_, i) => ((from - 1 + Math.sign(steps) * (i + 1) + size) % size) + 1);
  }

  /** What a place wins of the fund. */
  static getMiniGameRankReward(total: number, place: number): number {
    const band = place > 0 ? CDMiniWorldFunny.dataMap.getValues().find(({ rank }) => rank >= place) : null;
    return Math.floor((total * (band?.rewardNum[0] ?? 0)) / E_BIZConfig.PERCENT_BASE);
  }
}
