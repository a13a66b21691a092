/** The player's halls: which are open, what an extension needs, and what the heroes there are worth. */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDExtendBuilding, CDGameConfig, CDMainQuest, CDSpecialTraining } from '../../data/excel';
import type { Player, Venue } from '../../data/struct';
import { E_BIZVenueType, E_ExtendBuilding, E_ExtendState, E_PlayerPropertyId, E_TaskType } from '../enums';
import { SDHero } from './SDHero';
import { SDPlayer } from './SDPlayer';
import { SDRes } from './SDRes';
import { SDServer } from './SDServer';

interface Needs {
  readonly resId: number;
  readonly count: number;
  /** An attribute of the player and its level. */
  readonly dimension: readonly number[];
  readonly popularity: number;
}

/** What has to be built for a hall or the street to open. */
export const EXTENSIONS: Partial<Record<number, E_ExtendBuilding>> = {
  [E_BIZVenueType.FightHall]: E_ExtendBuilding.FightingHall,
  [E_BIZVenueType.GravityChamber]: E_ExtendBuilding.GravityChamber,
  [E_BIZVenueType.AbilityChamber]: E_ExtendBuilding.AbilityChamber,
  [E_BIZVenueType.Bathroom]: E_ExtendBuilding.Bathroom,
  [E_BIZVenueType.TherapyRoom]: E_ExtendBuilding.TherapyRoom,
  [E_BIZVenueType.Street]: E_ExtendBuilding.Street,
};

export class SDVenue {
  static isVenueOpen(player: Player | null, venueId: number): boolean {
    return (player?.business.getVenue(venueId)?.unlockTime ?? 0) > 0;
  }

  /** Under construction, or finished and waiting for the player. */
  static isVenueWaitToOpen(player: Player | null, venueId: number): boolean {
    const venue = player?.business.getVenue(venueId);
    return !!venue && venue.buildingTime > 0 && !venue.unlockTime;
  }

  static getOpenedVenueList(player: Player): Venue[] {
    return player.business.getVenueValues().filter(({ unlockTime }) => unlockTime > 0);
  }

  static getOpenedVenueIdList(player: Player): number[] {
    return player.business.getVenueKeys().filter((venueId) => SDVenue.isVenueOpen(player, venueId));
  }

  static getExtendState(player: Player, extendType: number): E_ExtendState {
    const row = CDExtendBuilding.getData(extendType);
    if (!row) return E_ExtendState.None;
    if (SDPlayer.getPlayerLevel(player) < row.needPlayerLevel) return E_ExtendState.NeedLevel;
    const { expendItem: resId, expendNum: count, need5d: dimension, needPopularity: popularity } = row;
    return SDVenue.getNeedState(player, { resId, count, dimension, popularity });
  }

  /** The first of these needs that the player doesn't meet. */
  static getNeedState(player: Player, { resId, count, dimension, popularity }: Needs): E_ExtendState {
    if (SDRes.getResNum(player, resId) < count) return E_ExtendState.NeedRes;
    if (SDPlayer.calculatePlayerLevel(player, dimension[0]) < dimension[1]) return E_ExtendState.Need5d;
    return player.getProperty(E_PlayerPropertyId.Popularity) < popularity ? E_ExtendState.NeedPopularity : E_ExtendState.Ready;
  }

  static isSpecificTrainingDeviceUnlock(player: Player, trainingId: number): boolean {
    const row = CDSpecialTraining.getData(trainingId);
    return !!row && (!row.goodsId || (player.shopMgr.getGoods(row.goodsId)?.buyTime ?? 0) > 0);
  }

  /**
   * The game of a hall can be tried on the day on which the hall opens, and is then open on some days of the week: `time` is for
   * these alone. Whoever comes late to the main quest that asks for one need not wait for such a day.
   */
  static isGameOpen(player: Player, venueId: number, time = ITimer.getServerTime()): boolean {
    const venue = player.business.getVenue(venueId);
    if (!venue || !SDVenue.isVenueOpen(player, venueId)) return false;
    if (ITimer.getServerTime() < TimerUtils.getDayZeroTime(venue.unlockTime) + E_Timer.Day) return true;
    const { questType = 0, param = [] } = CDMainQuest.getData(player.taskMgr.getMainTaskKeys()[0]) ?? {};
    const isAboutGame = questType >= E_TaskType.Venue5GameCount && questType <= E_TaskType.Venue2GameCount;
    if (isAboutGame && param[0] === venueId) return true;
    const row = CDGameConfig.getData(venueId);
    if (!row) return false;
    return SDServer.getServerOpenDays(player) <= row.firstTimeContinueDay || row.startWeekday.includes(TimerUtils.getWeekDay(time) || 7);
  }

  /** Factor on what customers pay there; 0 without any slot for heroes. */
  static venueAddRate(player: Player, venueId: number): number {
    return SDHero.getPlaceAddRate(player, player.business.getVenue(venueId), 1);
  }
}
