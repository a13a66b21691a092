/*
 * Checks what weapons add to the player's properties, what they have cost, how pieces and stars
 * are converted, and which weapons are shown. Each test gets its own player from beforeEach, with
 * his PoDao kept in poDao, since some tests change that weapon or what the player owns.
 */
import { beforeEach, expect, test } from 'vitest';
import type { HashMap } from '../../../src/api/struct/HashMap';
import { assign } from '../../../src/api/utils/assign';
import { CDConstant } from '../../../src/data/excel';
import type { Player, Weapon } from '../../../src/data/struct';
import { E_ConstantParam, E_PlayerPropertyId, E_ResId, E_WeaponType } from '../../../src/shared/enums';
import { SDWeapon } from '../../../src/shared/server_data/SDWeapon';
import { DAY, fixturePlayer, NOW } from '../../support/player';

const { PoDao, HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, EnumCount } = E_WeaponType;
const { Attack, Health, CriticalHitValue } = E_PlayerPropertyId;

let player: Player;
let poDao: Weapon;
beforeEach(() => {
  player = fixturePlayer();
  poDao = player.weaponMgr.getWeapon(PoDao) as Weapon;
});
/**
 * A property missing from the map reads as 0.
 */
const amounts = (map: HashMap<number, number>, ids: readonly number[]) => ids.map((id) => map.get(id) ?? 0);

test('levels, star steps and resonances of a weapon add up', () => {
  const added = (weapon: number) => amounts(SDWeapon.getWeaponAddProperty(player, weapon), [Attack, Health, CriticalHitValue]);
  // 12 levels of 3 and 30; star 1 with 5 steps of 10 and star 2 with 2 steps of 20; resonance levels 1 and 2 of 20 each.
  expect(added(PoDao)).toEqual([12 * 3 + 5 * 10 + 2 * 20 + 60, 12 * 30 + 600, 5 * 20 + 2 * 40]);
  expect(added(HeiJingQuanBi)).toEqual([6 + 20, 60, 20]);
  expect(added(PaoPaoQiang)).toEqual([0, 0, 0]);
  expect(SDWeapon.getWeaponAddProperty(null, PoDao).size()).toBe(0);
  // The trial of a weapon sets levels and stars beyond the tables.
  assign(poDao, { level: 2000, topped: 60, subTopped: 10 });
  // The level is cut to 60: 60 * 30 + 600 makes 2400, not the 60,600 of level 2000.
  expect(added(PoDao)[1]).toBe(60 * 30 + 600);
});

test('a resonance counts once for the player, though he has both of its weapons', () => {
  // Counted for both weapons, the attack would be 120 instead of 60.
  expect([Attack, Health, CriticalHitValue].map((id) => SDWeapon.getWeaponResonanceAddNum(player, id))).toEqual([60, 600, 0]);
  player.weaponMgr.removeResonance(1, true);
  expect(SDWeapon.getWeaponResonanceAddNum(player, Attack)).toBe(0);
});

test('pieces, resources spent and stars', () => {
  expect([SDWeapon.getWeaponPieceId(HeiJingQuanBi), SDWeapon.getWeaponId(30201)]).toEqual([30201, HeiJingQuanBi]);
  expect([1, 2, 5].map((kind) => SDWeapon.getWeaponPieceCount(kind))).toEqual([50, 100, 50]);
  // Without its constant the count falls back to 0 instead of failing.
  CDConstant.dataMap.remove(E_ConstantParam.WeaponDebrisChange2);
  expect(SDWeapon.getWeaponPieceCount(2)).toBe(0);

  // Reaching level n costs n * n * 10, and level 1 is free: level 3 has cost 40 + 90 = 130.
  const spent = (level: number) => Array.from({ length: level - 1 }, (_, i) => (i + 2) ** 2 * 10).reduce((a, b) => a + b, 0);
  expect(SDWeapon.getUseResTotalNum(player).get(E_ResId.EnergyShards)).toBe(spent(12) + spent(10));

  // 99 lies beyond the last star and is cut to it, while 0 is raised to 1. An unknown weapon gives
  // 0.
  const top = SDWeapon.starToRightStar(PoDao, 99);
  expect([0, 1, top + 1].map((star) => SDWeapon.starToRightStar(PoDao, star))).toEqual([1, 1, top]);
  expect([top < 99, SDWeapon.starToRightStar(99, 3)]).toEqual([true, 0]);
});

test('one weapon stays hidden until the eleventh day of the server, unless the player has it', () => {
  const shown = () => [BingShuangZhiJian, PaoPaoQiang, HeiDongMoDaoShu, EnumCount].map((id) => SDWeapon.isShowWeapon(player, id));
  // Nine days after the opening is the tenth day, as the first day counts; ten days after it the
  // weapon appears.
  player.playerInfo.serverOpenTime = NOW - 9 * DAY;
  expect(shown()).toEqual([true, true, false, false]);
  player.playerInfo.serverOpenTime = NOW - 10 * DAY;
  expect(shown()).toEqual([true, true, true, false]);
  player.playerInfo.serverOpenTime = NOW;
  // What counts is that something is stored under this id, so the PoDao object serves as well.
  // EnumCount is no weapon and stays hidden throughout.
  player.weaponMgr.putWeapon(HeiDongMoDaoShu, poDao);
  expect(shown()).toEqual([true, true, true, false]);
});
