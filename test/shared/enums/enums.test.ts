/*
 * Pins down the numbers behind the shared enumerations, because a member inserted or moved would
 * silently shift those after it. Some values are compared with literals, while other checks cover
 * whole enumerations: shared numbers, the width and order of ranges, and upper bounds. The numeric
 * enumerations are picked out of the module's exports at run time, so a new one comes under the
 * check for shared numbers by itself.
 */
import { expect, test } from 'vitest';
import * as enums from '../../../src/shared/enums';

const {
  E_BattleConfig,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BIZActorEvent,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_BulletType,
  E_Command,
  E_ConstantParam,
  E_GamePlayInfo,
  E_Guide_Short,
  E_HeroConfigId,
  E_JumpType,
  E_MapPropType,
  E_MiniWorldEvent,
  E_PlayerPropertyId,
  E_RedPointType,
  E_ResId,
  E_SDKEvent,
  E_ServerActivityType,
  E_SpecialItemTypeForLog,
  E_SyncEvent,
  E_TaskType,
  E_VipPrivilegeType,
} = enums;

/** Every numeric enumeration: unlike sets of settings, these also lead from a number back to its name. */
const numeric = Object.entries(enums as Record<string, unknown>).flatMap(([name, of]) =>
  typeof of === 'object' && of && Object.keys(of).some((key) => /^\d+$/.test(key)) ? [{ name, of }] : [],
);
/**
 * A numeric enumeration also holds its names as values, for the way back from number to name; the
 * filter drops these strings.
 */
const numbers = (of: object): number[] => Object.values(of).filter((value) => typeof value === 'number');

test('stored data and peers find the numbers that they rely on', () => {
  // Literals on purpose: comparing members with each other would not notice a shift of them all.
  // Names that differ just in case, such as weaponDraw and WeaponDraw, are separate members.
  const relied: [number, number][] = [
    [E_ResId.Coin, 1025],
    [E_ResId.CampPiece3, 1021],
    [E_ResId.Chest5, 1051],
    [E_ResId.LuckyWheelPoint, 1115],
    [E_ResId.TwentyFourHourBattery, 2027],
    [E_PlayerPropertyId.HealRate, 1005],
    [E_VipPrivilegeType.AutoRecruitCustomer, 28],
    [E_ConstantParam.MeetingStar, 4001],
    [E_GamePlayInfo.weaponDraw, 3],
    [E_GamePlayInfo.WeaponDraw, 21],
    [E_Command.PaySuccess, 13],
    [E_SDKEvent.AD_CB_Reward, 48],
    [E_SyncEvent.MsgSecCheck, 41],
    [E_HeroConfigId.DaJi, 1034],
    [E_BulletType.SelectSkill_PotBoomBullet, 40],
    [E_MapPropType.ShadowMist, 10001],
    [E_BDActorEvent.ShowResLoaded, 10021],
    [E_BDActorEvent.EnumCount, 10080],
    [E_BIZCustomerType.Huaxiong, 1070],
    [E_BIZDeviceType.PhototherapyEquipment, 56],
    [E_BIZVenueType.Street, 50],
    [E_BIZWorldEvent.DeviceUseShowUpdate, 66],
    [E_BIZActorEvent.PlotCustomerLeave, 1029],
    [E_MiniWorldEvent.OutWnd, 10012],
    [E_Guide_Short.CleanVenueTrash, 26],
    [E_ServerActivityType.LimitTimeTask, 20],
  ];
  for (const [value, expected] of relied) expect(value).toBe(expected);
});

test('a number stands for one member, save where real kinds share theirs', () => {
  const sharing = numeric.filter(({ of }) => new Set(numbers(of)).size < numbers(of).length).map(({ name }) => name);
  expect(sharing.sort()).toEqual(['E_MapPropType', 'E_SpecialItemTypeForLog']);
  // Where members share a number, the way back leads to the one declared last, so reordering them
  // would change these names.
  expect([2, 3, 4].map((value) => E_SpecialItemTypeForLog[value])).toEqual(['Customer', 'Title', 'AvatarFrame']);
});

test('ranges that code walks or compares hold what they should', () => {
  const between = (of: object, low: number, high: number) => numbers(of).filter((value) => value >= low && value <= high).length;
  expect(between(E_TaskType, E_TaskType.Venue5GameCount, E_TaskType.VenueGameLevel)).toBe(6);
  expect(between(E_ServerActivityType, E_ServerActivityType.MaxPower, E_ServerActivityType.Prosperous)).toBe(8);
  expect([E_RedPointType.WeChatGameZoneDaily, E_RedPointType.WeChatGameZoneSignIn]).toEqual([
    E_RedPointType.WeChatGameZoneNewGift + 1,
    E_RedPointType.WeChatGameZoneNewGift + 2,
  ]);
  // The range is open at the top: a member numbered from GuildMain upwards must be a guild page,
  // so other pages need lower numbers.
  const guildPages = Object.entries(E_JumpType).filter(([, value]) => typeof value === 'number' && value >= E_JumpType.GuildMain);
  expect(guildPages.every(([name]) => name.startsWith('Guild'))).toBe(true);
  expect(Math.max(...numbers(E_TaskType), ...numbers(E_JumpType))).toBeLessThan(1 << 16);
  // World events stay below the first number of actor events, so the two cannot be confused.
  expect(Math.max(...numbers(E_BDWorldEvent))).toBeLessThan(E_BDActorEvent.None);
});

test('lists beside an enumeration fit it', () => {
  expect(enums.AD_POINT_DESC).toHaveLength(enums.E_PlayAdType.EnumCount);
  // Shortening the returned array must not shorten what the next caller gets.
  enums.getAllHeroEquipQuality().pop();
  expect(enums.getAllHeroEquipQuality()).toEqual([1, 2, 3, 4, 5]);
  // 600 steps come to 10,000, so one is about 16.67; the comparison leaves room for rounding.
  expect(600 * E_BattleConfig.WORLD_DT).toBeCloseTo(10_000);
});
