// Somebody to look at screens with, and to try the rules on.
import type { HashMap } from '../api/struct/HashMap';
import { E_Timer } from '../api/timer/E_Timer';
import { assign } from '../api/utils/assign';
import { CDChapterAuto, CDHeroBase, CDPlayerLevel, CDVenueLevel, CDWarLevel } from '../data/excel';
import { Hero, Player } from '../data/struct';
import {
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZEventResult,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_BuyItemType,
  E_CardPoolType,
  E_GameFeature,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_PrivilegeType,
  E_ResId,
  E_TalentSkill,
  E_TaskType,
  E_VipType,
  E_WeaponType,
} from '../shared/enums';
import { CEDeviceLevel } from '../shared/excel_extend/device';
import { CEHeroAdvance, CEHeroLevel } from '../shared/excel_extend/hero';
import { CEPlayerExp } from '../shared/excel_extend/player';
import { CEBlockBuildingLevel } from '../shared/excel_extend/street';
import { CEWeaponLevel, CEWeaponTopped } from '../shared/excel_extend/weapon';
import { SDBattleLevel } from '../shared/server_data/SDBattleLevel';

/**
 * Lengths are added to and taken from `now`, so they must be in the same unit as the time that the
 * caller hands in.
 */
const { Day: DAY, Hour: HOUR, Minute: MINUTE } = E_Timer;
/**
 * Short names for the ids that serve as keys below. In the loops of `letMonthsPass`, `hero` and
 * `device` are records of the player instead and hide these two, so no id can be looked up by
 * these names in there.
 */
const hero = E_HeroConfigId;
const device = E_BIZDeviceType;
/**
 * Keys of `property`, of the talents and of `TRAINED`, all of which are kept by attribute id.
 */
const attr = E_PlayerPropertyId;

/**
 * Turns the short table of `samplePlayer` into records: `[20, 6, 2]` becomes level 20, `starLevel`
 * 6 and `subStarLevel` 2. `Object.entries` hands out the ids as strings, so `configId` is made a
 * number again. Other fields of a hero are left to `Player.create`.
 */
const heroes = (levels: Record<number, readonly [level: number, star: number, step: number]>) =>
  Object.fromEntries(
    Object.entries(levels).map(([id, [level, starLevel, subStarLevel]]) => [id, { configId: Number(id), level, starLevel, subStarLevel }]),
  );
/** The reached level of the one device of each type; the levels below it are unlocked as well. */
const devices = (now: number, levels: Partial<Record<E_BIZDeviceType, number>>) =>
  Object.fromEntries(
    Object.entries(levels).map(([type, level]) => {
      // Type 3 gives 301. The result is kept by this id and not by the type, and `letMonthsPass`
      // looks up the device's levels in the tables with it, so it has to be an id that the tables
      // know.
      const id = Number(type) * 100 + 1;
      // Keys are levels and start at 1, hence `i + 1`. Level 4 gives the keys 1 to 4, unlocked
      // five days ago and then one, two and three hours after that. All these times lie in the
      // past as long as a level stays below 121. Level 0 gives an empty log.
      const unlockTime = Object.fromEntries(Array.from({ length: level }, (_, i) => [i + 1, now - 5 * DAY + i * HOUR]));
      // `showLevel` is the highest key of `unlockTime`; whoever changes one must change the other,
      // as `letMonthsPass` does. `subLevel` is 3 whatever the level.
      return [id, { id, showLevel: level, unlockTime, subLevel: 3 }];
    }),
  );

/**
 * Used twice in `samplePlayer`: as the player's level, and to find the row whose `exp` is the base
 * of his experience. Both must come from one number, or level and experience no longer fit
 * together.
 */
const LEVEL = 15;
/**
 * These are levels, while `property` holds points; `pointsFor` translates them. `letMonthsPass`
 * uses only the keys, so an attribute that is added here is also brought to its top there, and one
 * that is missing here is not.
 */
const TRAINED = { [attr.Charm]: 4, [attr.Alert]: 3, [attr.Courage]: 4, [attr.Tenacity]: 4, [attr.Iq]: 2 };
/** A little more than the level of an attribute takes, whatever that is. */
const pointsFor = (dimension: number, level: number): number => (CEPlayerExp.levelNeedAllExp.get(dimension)?.get(level) ?? 0) + 10;

/**
 * A player of level 15 on his tenth day, on a server that is open for three weeks. The fighting hall and the gravity
 * chamber are open, the ability chamber is being built; of the street's shops the equipment store and the barbecue are
 * open, the tattoo store is being built. The week card is valid, the month card has ended.
 */
export const samplePlayer = (now: number): Player =>
  Player.create({
    playerId: 'player-1',
    playerInfo: {
      nickname: '馆长',
      serverId: 's1',
      serverName: '一服',
      serverOpenTime: now - 20 * DAY,
      createTime: now - 9 * DAY,
      lastLoginTime: now - DAY,
      loginTime: now - 30 * MINUTE,
      online: true,
      todayGameTime: 15 * MINUTE,
      gameTime: 20 * HOUR,
      level: LEVEL,
      loginDays: 10,
      consecutiveLoginDays: 4,
      setNameCount: 1,
      avatarFrame: 2,
      title: 2,
      playerSkin: 2,
      mansionSkin: 1,
    },
    playerBaseConfigId: 1,
    chapter: {
      chapterId: 2,
      bossLevel: 2,
      autoFightId: 1,
      lastAfkRecvRewardTime: now - 2 * HOUR,
      lastAfkRecvRewardLevel: '2-1-1',
      passLog: Object.fromEntries(['1-1-1', '1-2-1', '1-3-1', '1-4-1', '1-5-1', '2-1-1'].map((level, i) => [level, now - (8 - i) * DAY])),
      recvProcessRewardLog: { '1-1': now - 7 * DAY },
    },
    property: {
      ...Object.fromEntries(Object.entries(TRAINED).map(([id, level]) => [id, pointsFor(Number(id), level)])),
      [attr.Popularity]: 900,
      [attr.Reputation]: 120,
      [attr.Satisfaction]: 50,
    },
    res: {
      [E_ResId.VipExp]: 130,
      [E_ResId.Diamond]: 2000,
      [E_ResId.Coin]: 50_000,
      [E_ResId.Book]: 3000,
      [E_ResId.EnergyShards]: 400,
      [E_ResId.Vitality]: 80,
      [E_ResId.Energy]: 60,
      [E_ResId.Experience]: (CDPlayerLevel.getData(LEVEL)?.exp ?? 0) + 50,
      [E_ResId.BusinessBadge]: 4,
      [E_ResId.Dice]: 12,
      [E_ResId.CommonCampPiece]: 7,
      [E_ResId.CampPiece1]: 3,
      [hero.SunWuKong + 10_000]: 12,
      [hero.CaoCao + 10_000]: 30,
      [E_ResId.DeviceProjectLevelUp]: 20,
    },
    heroMgr: {
      hero: heroes({
        [hero.SunWuKong]: [20, 6, 2],
        [hero.CaoCao]: [15, 5, 3],
        [hero.YaDianNa]: [18, 5, 0],
        [hero.ChangE]: [10, 5, 1],
        [hero.DaErWen]: [5, 5, 0],
        [hero.FanGao]: [12, 7, 0],
        [hero.PanGu]: [1, 5, 0],
      }),
      unRecruitHero: { [hero.HouYi]: { heroId: hero.HouYi } },
      startingHero: { hero: { 0: hero.SunWuKong, 1: hero.YaDianNa, 2: -1, 3: hero.FanGao }, isActive: true, level: 3 },
      heroTeam: {
        0: { teamId: 0, hero: { 0: hero.SunWuKong, 1: hero.CaoCao, 2: -1, 3: hero.YaDianNa } },
        1: { teamId: 1, hero: { 0: hero.ChangE, 1: 0 } },
      },
      battleTeamSiteStatus: { 0: 1, 1: 1, 2: 1, 3: 1, 4: 1 },
      heroEquipMgr: {
        heroEquip: Object.fromEntries(
          [311, 312, 313, 314, 321].map((configId, i) => [
            i + 1,
            {
              id: i + 1,
              configId,
              level: i + 1,
              quenchLevel: 1,
              heroId: i < 4 ? hero.SunWuKong : 0,
              randomAttr: { 1: { attrType: 2, attrId: 201, attrValue: 10 * (i + 1) } },
            },
          ]),
        ),
      },
    },
    weaponMgr: {
      weapon: {
        [E_WeaponType.PoDao]: { id: E_WeaponType.PoDao, level: 12, topped: 2, subTopped: 1 },
        [E_WeaponType.BingShuangZhiJian]: { id: E_WeaponType.BingShuangZhiJian, level: 10, topped: 1 },
        [E_WeaponType.HeiJingQuanBi]: { id: E_WeaponType.HeiJingQuanBi, level: 1, topped: 1 },
      },
      resonance: { 1: { id: 1, level: 2 } },
      useWeaponId: E_WeaponType.PoDao,
    },
    talentMgr: { level: 6, talent: { [attr.Attack]: 6, [attr.Health]: 4 }, activeProcessId: 3, talentSkill: { [E_TalentSkill.SDBF]: 1 } },
    business: {
      level: 3,
      prosperous: 800,
      tips: 120,
      offlineIncomeTime: HOUR,
      deviceProject: { 1000: 3, 1001: 1 },
      earnSpeed: { [E_ResId.Coin]: 150, [E_ResId.Book]: 20, [E_ResId.EnergyShards]: 4 },
      maxEarnSpeed: { [E_ResId.Coin]: 160, [E_ResId.Book]: 20, [E_ResId.EnergyShards]: 4 },
      venue: {
        [E_BIZVenueType.Mansion]: { id: E_BIZVenueType.Mansion, buildingTime: now - 9 * DAY, unlockTime: now - 9 * DAY },
        [E_BIZVenueType.FightHall]: {
          id: E_BIZVenueType.FightHall,
          buildingTime: now - 9 * DAY,
          unlockTime: now - 9 * DAY,
          device: devices(now, {
            [device.Floor]: 2,
            [device.Wall]: 1,
            [device.BoxingRing]: 4,
            [device.WoodenDummy]: 3,
            [device.WelcomeDesk]: 2,
            [device.Sandbag]: 2,
            [device.WelcomeMat]: 1,
            [device.MeditationMat]: 3,
            [device.Barbell]: 1,
            [device.Sofa]: 1,
          }),
          accreditMgr: {
            accreditTime: now - 3 * HOUR,
            accreditHero: { 0: hero.CaoCao, 1: -1 },
            accreditInfo: { [hero.CaoCao]: { heroId: hero.CaoCao, accreditTime: now - 3 * HOUR, lastRecvTime: now - HOUR } },
          },
        },
        [E_BIZVenueType.GravityChamber]: {
          id: E_BIZVenueType.GravityChamber,
          buildingTime: now - 3 * DAY,
          unlockTime: now - 3 * DAY + HOUR,
          device: devices(now, { [device.ControlTable]: 1, [device.EnergyCabin]: 1, [device.SimulatorCabin]: 2, [device.WindArea]: 1 }),
          venueGame: { component: { 1: 3, 2: 1 }, level: 1 },
        },
        [E_BIZVenueType.AbilityChamber]: { id: E_BIZVenueType.AbilityChamber, buildingTime: now - HOUR },
        [E_BIZVenueType.Street]: { id: E_BIZVenueType.Street, buildingTime: now - 6 * DAY, unlockTime: now - 6 * DAY },
      },
      customerMgr: {
        typeInfo: {
          [E_BIZCustomerType.Niumowang]: { id: E_BIZCustomerType.Niumowang, favorability: 300 },
          1003: { id: 1003, favorability: 70 },
          1005: { id: 1005 },
        },
      },
      streetMgr: {
        building: {
          [E_BIZStreetBuilding.EquipmentStore]: {
            id: E_BIZStreetBuilding.EquipmentStore,
            level: 3,
            buildingTime: now - 6 * DAY,
            unlockTime: now - 6 * DAY,
            visitorCount: 90,
            accreditMgr: {
              accreditTime: now - 2 * HOUR,
              accreditHero: { 0: hero.ChangE },
              accreditInfo: { [hero.ChangE]: { heroId: hero.ChangE, accreditTime: now - 2 * HOUR, lastRecvTime: now - 2 * HOUR } },
            },
            workMgr: { scheduleTime: now - HOUR, workHero: { 0: hero.DaErWen, 1: -1 } },
            heroTask: {
              heroId: hero.DaErWen,
              taskGroupId: 1,
              acceptTime: now - HOUR,
              taskInfo: { 1: { taskId: 1, valueMap: { 1005: 1 } } },
            },
          },
          [E_BIZStreetBuilding.Barbecue]: {
            id: E_BIZStreetBuilding.Barbecue,
            level: 1,
            buildingTime: now - 4 * DAY,
            unlockTime: now - 4 * DAY,
            visitorCount: 10,
            accreditMgr: { accreditHero: { 0: -1 } },
          },
          [E_BIZStreetBuilding.TattooStore]: { id: E_BIZStreetBuilding.TattooStore, level: 1, buildingTime: now - MINUTE },
        },
      },
    },
    eventMgr: {
      level: 2,
      experience: 25,
      index: 2,
      event: {
        1: { eventId: 1001, index: 1, customerId: 1005, createTime: now - HOUR },
        2: {
          eventId: 1002,
          index: 2,
          customerId: 1001,
          createTime: now - 2 * HOUR,
          dealTime: now - 10 * MINUTE,
          deployNormalHero: { [hero.PanGu]: hero.PanGu },
          dealResultLevel: E_BIZEventResult.CLevel,
        },
      },
    },
    battleMgr: { challengeMgr: { level: 2 }, timeSpaceRelics: { level: 1 } },
    generalCountMgr: {
      generalCount: {
        [E_ResId.Vitality]: { updateTime: now - MINUTE, buyCountByAd: 1 },
        [E_ResId.Energy]: { updateTime: now - 2 * MINUTE, buyCountByDiamond: 2 },
      },
    },
    expendItemMgr: {
      expendItemMap: Object.fromEntries(
        Object.values(E_BuyItemType)
          .filter((type) => typeof type === 'number' && type < E_BuyItemType.EnumCount)
          .map((type) => [type, { expendItem: { [type]: { nextUpdateTime: now + 12 * HOUR } } }]),
      ),
    },
    taskMgr: {
      taskHistoryStatistics: { 0: { count: { [E_TaskType.RecruitCustomer]: 230, [E_TaskType.AdCount]: 3 } } },
      mainTask: { 132: { taskId: 132 } },
      businessBookLevel: 1,
      dailyEndTime: now + 12 * HOUR,
      dailyTask: { 1: { taskId: 100 }, 2: { taskId: 101 }, 3: { taskId: 102, value: 1 }, 4: { taskId: 200, value: 12 } },
    },
    overviewMgr: {
      managerPrivilege: {
        [E_PrivilegeType.Promotion]: 1,
        [E_PrivilegeType.TipLimit]: 2,
        [E_PrivilegeType.OfflineEarningsDurationLimit]: 3,
        [E_PrivilegeType.AFKBattleTimeDurationLimit]: 2,
      },
    },
    vipMgr: {
      vipLevel: 2,
      vip: {
        [E_VipType.WeekVip]: { vipType: E_VipType.WeekVip, endTime: now + 2 * DAY },
        [E_VipType.MonthVip]: { vipType: E_VipType.MonthVip, endTime: now - DAY },
      },
    },
    luckDrawMgr: {
      luckDrawInfo: {
        [E_CardPoolType.Normal]: { cardPoolType: E_CardPoolType.Normal, cardPoolId: 101, totalDrawCount: 25, startTime: now - 9 * DAY },
        [E_CardPoolType.NormalWeapon]: { cardPoolType: E_CardPoolType.NormalWeapon, cardPoolId: 501, startTime: now - 9 * DAY },
      },
    },
    guideMgr: { featureUnlockLog: { [E_GameFeature.FirstRechargePopup]: now - 8 * DAY } },
    settingsMgt: {
      avatarFrameUnlock: { 2: now - 2 * DAY },
      titleUnlock: { 2: now - 2 * DAY },
      playerSkinUnlock: { 2: now - 5 * DAY },
      mansionSkinUnlock: { 101: now - 5 * DAY },
    },
    miniWorldMgr: { level: 1, normalWorld: { worldId: 1, pos: 1 } },
    envMgr: { feelingId: 101, dateId: 10001, weatherId: 1001 },
  });

/**
 * Takes the last key, not the largest, so the levels of a table must come in rising order: 1, 2, 3
 * gives 3. A missing or empty map gives 1, which keeps a hero or device without rows at a usable
 * level.
 */
const top = (levels: HashMap<number, unknown> | null | undefined): number => levels?.getKeys().at(-1) ?? 1;

/** Three months later: he has won all stages, everything that he has is at its top, and his numbers are as long as they get. */
export function letMonthsPass(player: Player, now: number): void {
  // These are parts of the player himself, so all that follows changes him in place and nothing is
  // returned. The tables must be loaded before, as the top levels are read from them.
  // `samplePlayer` sets no `pvpMgr`; it has to come from `Player.create`.
  const { playerInfo, chapter, heroMgr, weaponMgr, business, pvpMgr } = player;
  const start = now - 90 * DAY;
  // Also picks the row for the experience further down, so that level and experience belong
  // together.
  const level = top(CDPlayerLevel.dataMap);
  // `loginDays` repeats the 90 days of `start`: he has come every day. Change both together.
  assign(playerInfo, { nickname: '星河第一拳师', createTime: start, serverOpenTime: start, level, loginDays: 90 });
  // The chapter itself is walked through all stages. After the loop it stands on the last row, and
  // that is the stage he has reached, so the order of the rows counts.
  for (const row of CDChapterAuto.dataMap.getValues()) {
    assign(chapter, { chapterId: row.chapterId, bossLevel: row.level, autoFightId: row.smallLevel });
    // The key is made from the chapter as it stands now, so the three fields must be set first;
    // otherwise each stage would be logged under the one before it. `samplePlayer` writes such
    // keys by hand, like `2-1-1`.
    chapter.putPassLog(SDBattleLevel.levelToStr(chapter), start);
  }
  // Coins get twelve digits, more than 32 bits hold, so code that shows them must not use bitwise
  // operators. Experience is exactly the `exp` of the top level, without the 50 that
  // `samplePlayer` adds, and 0 if there is no such row.
  for (const [id, amount] of [
    [E_ResId.Coin, 888_888_888_888],
    [E_ResId.Book, 888_888_888],
    [E_ResId.EnergyShards, 88_888_888],
    [E_ResId.Diamond, 88_888],
    [E_ResId.Experience, CDPlayerLevel.getData(level)?.exp ?? 0],
  ])
    player.putRes(id, amount);
  // Each attribute has its own top level, and gets the points for that level plus 10. One without
  // a table ends with 10 points: `top` gives 1, and `pointsFor` finds no need and adds 10 to 0.
  for (const id of Object.keys(TRAINED).map(Number)) player.putProperty(id, pointsFor(id, top(CEPlayerExp.levelNeedAllExp.get(id))));
  // Popularity is not in `TRAINED`, so the loop above does not reach it.
  player.putProperty(attr.Popularity, 28_888);

  // Must come before the next loop, which gives the new heroes their levels. Heroes that wait to
  // be recruited are left out, so that this state can still be seen: in the sample, `HouYi` keeps
  // waiting.
  for (const configId of CDHeroBase.dataMap.getKeys())
    if (!heroMgr.getHero(configId) && !heroMgr.getUnRecruitHero(configId)) heroMgr.putHero(configId, Hero.create({ configId }));
  // All heroes share one highest level, but each has its own highest star. `subStarLevel` goes
  // back to 0, or steps from the sample, such as the 2 of `SunWuKong`, would be left over on top
  // of the last star.
  for (const hero of heroMgr.getHeroValues())
    assign(hero, { level: CEHeroLevel.getHeroMaxLevel(), starLevel: top(CEHeroAdvance.heroAdvance.get(hero.configId)), subStarLevel: 0 });
  // Unlike heroes, weapons are not added: only those he holds are raised, three in the sample.
  // `subTopped` is cleared for the same reason as the steps of the heroes.
  for (const weapon of weaponMgr.getWeaponValues())
    assign(weapon, {
      level: top(CEWeaponLevel.weaponLevel.get(weapon.id)),
      topped: top(CEWeaponTopped.weaponTopped.get(weapon.id)),
      subTopped: 0,
    });
  pvpMgr.rankLevel = top(CDWarLevel.dataMap);

  business.level = top(CDVenueLevel.dataMap);
  // Raises the devices that are there and builds none. In the sample only the fighting hall and
  // the gravity chamber are given devices.
  for (const hall of business.getVenueValues())
    for (const device of hall.getDeviceValues()) {
      // Set before the next two lines, which both read it.
      device.showLevel = top(CEDeviceLevel.deviceLevelMap.get(device.id));
      // Fills the log for every level up to and including the new one, as `devices` does, but with
      // one time for all. With a top level of 4 it writes 1, 2, 3 and 4.
      for (let reached = 1; reached <= device.showLevel; reached++) device.putUnlockTime(reached, start);
      // The number of sub-levels belongs to the level just reached, so it is read from that row;
      // without a row it is 0.
      device.subLevel = CEDeviceLevel.deviceLevelMap.get(device.id)?.get(device.showLevel)?.subLevelNum ?? 0;
    }
  // Only the level changes, also for a shop that is still being built: the tattoo store of the
  // sample has no `unlockTime` and gets none here.
  for (const shop of business.streetMgr.getBuildingValues()) shop.level = top(CEBlockBuildingLevel.buildLevel.get(shop.id));
}
