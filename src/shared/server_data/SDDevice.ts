/** The devices of the halls, the themes that they form together, and the services that customers get there. */
import { CDDevice, CDDeviceArea, type CDDeviceLevel, CDDeviceProject } from '../../data/excel';
import type { Device, Player, Venue } from '../../data/struct';
import { E_ExtendState, E_PlayerPropertyId, E_ResId } from '../enums';
import { CEDevice, CEDeviceLevel, CEDeviceProjectLevel, CEDeviceSuit } from '../excel_extend/device';
import { CEPlayerLevel } from '../excel_extend/player';
import { SDBusiness } from './SDBusiness';
import { SDPlayer } from './SDPlayer';
import { SDRes } from './SDRes';
import { SDVenue } from './SDVenue';

export class SDDevice {
  /** 0 for a device that the player doesn't have, and for one that a hall only shows. */
  static getMaxLevel(device: Device | null): number {
    return device?.getUnlockTimeKeys().findLast((level) => device.getUnlockTime(level) > 0) ?? 0;
  }

  static getCurrentDeviceLevel(player: Player, deviceId: number): CDDeviceLevel | null {
    return CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(levelOf(player, deviceId)) ?? null;
  }

  /** Of equal devices the last one in the table. */
  static getMaxLevelDevice(player: Player | null, deviceType: number): Device | null {
    const rows = CEDevice.deviceTypeMap.get(deviceType);
    if (!player || !rows || !SDVenue.isVenueOpen(player, rows[0].venueId)) return null;
    let best: Device | null = null;
    for (let i = rows.length - 1; i >= 0; i--) {
      const device = owned(player, rows[i]);
      if (device && (!best || SDDevice.getMaxLevel(device) > SDDevice.getMaxLevel(best))) best = device;
    }
    return best;
  }

  static getIsAllDeviceUnLuck(player: Player, venueIds: readonly number[]): boolean {
    return venueIds.every((venueId) => CEDevice.deviceMap.get(venueId)?.every((row) => SDDevice.getMaxLevel(owned(player, row)) > 0));
  }

  static isUnlockByType(player: Player, deviceType: number): boolean {
    return !!CEDevice.deviceTypeMap.get(deviceType)?.some((row) => SDDevice.getMaxLevel(owned(player, row)) > 0);
  }

  /** Whether no other device of its type stands higher. */
  static isTypeMaxLevel(player: Player, device: Device): boolean {
    const best = SDDevice.getMaxLevelDevice(player, CDDevice.getData(device.id)?.deviceType ?? 0);
    return !!best && SDDevice.getMaxLevel(device) >= SDDevice.getMaxLevel(best);
  }

  /** The level of the weakest device of an area. */
  static getDeviceAreaLevel(player: Player, areaId: number): number {
    const devices = CDDeviceArea.getData(areaId)?.param ?? [];
    return devices.length ? Math.min(...devices.map((deviceId) => levelOf(player, deviceId))) : 0;
  }

  /** Levels are unlocked one after another, each when the one below it is complete. */
  static getDeviceUnlockState(player: Player, device: CDDevice | number, level: number): E_ExtendState {
    const row = typeof device === 'number' ? CDDevice.getData(device) : device;
    const levels = row && CEDeviceLevel.deviceLevelMap.get(row.id);
    const next = levels?.get(level);
    const had = row && owned(player, row);
    const isNext = SDDevice.getMaxLevel(had) === level - 1 && (had?.subLevel ?? 0) >= (levels?.get(level - 1)?.subLevelNum ?? 0);
    if (!row || !next || !isNext || !SDVenue.isVenueOpen(player, row.venueId)) return E_ExtendState.None;
    const { deviceMax = 0 } = CEPlayerLevel.getConfig(player.getRes(E_ResId.Experience)) ?? {};
    if (level === 1 && SDDevice.getAllVenueUnlockDeviceCount(player) >= deviceMax) return E_ExtendState.NeedLevel;
    const { unlockCoin: count, unlock5d: dimension, unlockPop: popularity } = next;
    return SDVenue.getNeedState(player, { resId: E_ResId.Coin, count, dimension, popularity });
  }

  static getVenueUnlockLevelDeviceCount(venue: Venue, level: number): number {
    return venue.getDeviceValues().filter((device) => SDDevice.getMaxLevel(device) >= level).length;
  }

  static getAllVenueUnlockDeviceCount(player: Player): number {
    return player.business.getVenueValues().reduce((sum, venue) => sum + SDDevice.getVenueUnlockLevelDeviceCount(venue, 1), 0);
  }

  /** The highest theme that is complete: every device that has this level has reached it. */
  static getCurrentSuitLevel(venue: Venue): number {
    const levels = CEDeviceSuit.deviceSuitMap.get(venue.id)?.getKeys() ?? [];
    const isComplete = (level: number): boolean => {
      const all = CEDeviceLevel.venueLevelMap.get(venue.id)?.get(level)?.size() ?? 0;
      return all > 0 && SDDevice.getVenueUnlockLevelDeviceCount(venue, level) >= all;
    };
    return levels.findLast(isComplete) ?? 0;
  }

  /** The theme in which all devices that have it are shown; 0 when they are mixed. */
  static getCurrentSuitShowLevel(venue: Venue): number {
    const devices = venue.getDeviceValues();
    const shown = Math.max(0, ...devices.map(({ showLevel }) => showLevel));
    const isShown = ({ id, showLevel }: Device): boolean => showLevel === shown || !CEDeviceLevel.deviceLevelMap.get(id)?.get(shown);
    return devices.every(isShown) ? shown : 0;
  }

  /** The service that a book is about; 0 for any other item. */
  static getDeviceProjectId(bookId: number): number {
    return CDDeviceProject.getData(bookId - SDBusiness.getDeviceProjectBookId(0))?.projectId ?? 0;
  }

  static isDeviceProjectHaveBook(player: Player, projectId: number): boolean {
    return SDRes.getResNum(player, SDBusiness.getDeviceProjectBookId(projectId)) > 0;
  }

  static isDeviceProjectCanUnlock(player: Player, projectId: number): boolean {
    const row = CDDeviceProject.getData(projectId);
    if (!row || player.business.getDeviceProject(projectId) > 0 || !SDDevice.isDeviceProjectHaveBook(player, projectId)) return false;
    return (
      player.getProperty(E_PlayerPropertyId.Popularity) >= row.unlockPopNum &&
      row.unlockDeviceId.every((deviceId, i) => levelOf(player, deviceId) >= (row.unlockDeviceLevel[i] || 1))
    );
  }

  /** What the step to the next star needs stands in the row of the star that is reached. */
  static isDeviceProjectCanLevelup(player: Player, projectId: number): boolean {
    const level = player.business.getDeviceProject(projectId);
    const levels = CEDeviceProjectLevel.levelMap.get(projectId);
    const needs = levels?.get(level);
    const row = CDDeviceProject.getData(projectId);
    if (!level || !needs || !levels?.get(level + 1) || !row) return false;
    return (
      player.getProperty(E_PlayerPropertyId.Popularity) >= needs.needPop &&
      SDPlayer.getPlayerLevel(player) >= needs.needPlayerLevel &&
      SDDevice.getMaxLevel(SDDevice.getMaxLevelDevice(player, row.deviceType)) >= needs.needDeviceLevel &&
      needs.expendItem.every((resId, i) => SDRes.getResNum(player, resId) >= needs.expendNum[i])
    );
  }
}

const owned = ({ business }: Player, { venueId, id }: CDDevice): Device | null => business.getVenue(venueId)?.getDevice(id) ?? null;

function levelOf(player: Player, deviceId: number): number {
  const row = CDDevice.getData(deviceId);
  return row ? SDDevice.getMaxLevel(owned(player, row)) : 0;
}
