import type { HashMap } from '../src/api/struct/HashMap';
import { E_Timer } from '../src/api/timer/E_Timer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import {
  CDExpendNum,
  CDGeneralCount,
  CDHeroBase,
  CDMainQuest,
  CDManagePrivilege,
  CDPlayerBase,
  CDPlayerProperty,
  CDPlayerWeapon,
} from '../src/data/excel';
import { ExpendItemGroup, GeneralCount, Player } from '../src/data/struct';
import { E_BIZCustomerType, E_BIZVenueType, E_HeroConfigId, E_ResId } from '../src/shared/enums';
import { newWorld } from './world';

/** What everybody starts with besides full counters. */
const PURSE = { [E_ResId.Coin]: 1000, [E_ResId.Diamond]: 300, [E_ResId.Book]: 100, [E_ResId.DrawCoupon]: 10 };
const FIRST_CUSTOMERS = [E_BIZCustomerType.XiaoHongMao, E_BIZCustomerType.ChouXiaoYa];
/** Green, for each part. */
const FIRST_EQUIP = 100;
const FIRST_HERO = E_HeroConfigId.CaoCao;
/** Seats of the battle formation that are open. */
const SEATS = [0, 1, 2, 3];

const keyed = <T>(ids: readonly number[], value: (id: number) => T): Record<number, T> =>
  Object.fromEntries(ids.map((id) => [id, value(id)]));

/** Somebody who has just opened his school: the hall stands, the first quest waits. */
export function newPlayer(playerId: string, nickname: string, server: { readonly id: string; readonly name: string }, now: number): Player {
  const [firstQuest] = CDMainQuest.dataMap.getKeys();
  const [firstWeapon] = CDPlayerWeapon.dataMap.getKeys();
  const player = Player.create({
    playerId,
    userId: playerId,
    uid: playerId,
    playerBaseConfigId: CDPlayerBase.dataMap.getKeys()[0],
    playerInfo: {
      nickname,
      createTime: now,
      level: 1,
      headIcon: 1,
      avatarFrame: 1,
      title: 1,
      playerSkin: 1,
      mansionSkin: 1,
      serverId: server.id,
      serverName: server.name,
      serverOpenTime: TimerUtils.getDayZeroTime(now),
    },
    settingsMgt: {
      avatarUnlock: { 1: now },
      avatarFrameUnlock: { 1: now },
      titleUnlock: { 1: now },
      playerSkinUnlock: { 1: now },
      mansionSkinUnlock: { 1: now },
    },
    res: PURSE,
    envMgr: newWorld(now),
    chapter: { chapterId: 1, bossLevel: 1, autoFightId: 1, lastAfkRecvRewardTime: now },
    battleMgr: { challengeMgr: { level: 1 }, energyChallenge: { level: 1 } },
    heroMgr: {
      hero: keyed([FIRST_HERO], (configId) => ({ configId, level: 1, starLevel: CDHeroBase.getData(configId)?.startLevel })),
      heroTeam: { 0: { hero: { 0: FIRST_HERO } } },
      heroEquipMgr: { heroEquip: keyed([1, 2, 3, 4], (id) => ({ id, configId: FIRST_EQUIP + id, level: 1, quenchLevel: 1 })) },
      battleTeamSiteStatus: keyed(SEATS, () => 1),
    },
    weaponMgr: firstWeapon ? { useWeaponId: firstWeapon, weapon: { [firstWeapon]: { id: firstWeapon, level: 1, topped: 1 } } } : {},
    business: {
      level: 1,
      venue: { [E_BIZVenueType.Mansion]: { id: E_BIZVenueType.Mansion, unlockTime: now } },
      customerMgr: { typeInfo: keyed(FIRST_CUSTOMERS, (id) => ({ id })) },
    },
    taskMgr: firstQuest ? { mainTask: { [firstQuest]: { taskId: firstQuest } } } : {},
  });
  addFromTables(player, now);
  return player;
}

/** What everybody has for each row of a table: at first, and at each login for the rows that have come since. */
export function addFromTables(player: Player, now: number): void {
  const nextUpdateTime = TimerUtils.getDayZeroTime(now) + E_Timer.Day;
  const { property, generalCountMgr, expendItemMgr, overviewMgr } = player;
  const missing = (table: { dataMap: HashMap<number, unknown> }, there: HashMap<number, unknown>): number[] =>
    table.dataMap.getKeys().filter((id) => !there.getKeys().includes(id));

  for (const id of missing(CDPlayerProperty, property)) player.putProperty(id, CDPlayerProperty.getData(id)?.defaultValue ?? 0);
  for (const id of missing(CDGeneralCount, generalCountMgr.generalCount)) {
    generalCountMgr.putGeneralCount(id, GeneralCount.create({ updateTime: now, buyCountNextUpdateTime: nextUpdateTime }));
    player.putRes(id, Math.max(player.getRes(id), CDGeneralCount.getData(id)?.maxLimit ?? 0));
  }
  for (const id of missing(CDExpendNum, expendItemMgr.expendItemMap))
    expendItemMgr.putExpendItemMap(id, ExpendItemGroup.create({ expendItem: { [id]: { nextUpdateTime } } }));
  for (const id of missing(CDManagePrivilege, overviewMgr.managerPrivilege)) overviewMgr.putManagerPrivilege(id, 1);
}
