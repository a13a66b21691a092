/*
 * Pins what worn equipment adds to a hero, and the odds of synthesis. wear puts chosen pieces on
 * SunWuKong, and all then reads the sum of main properties, random attributes and suit bonuses as
 * a plain object. Single pieces are checked first, so the sums of the later tests can be taken
 * apart into known numbers.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { HeroEquip, Player } from '../../../src/data/struct';
import { E_AttrAddType, E_HeroAttrType, E_HeroConfigId, E_HeroEquipPart } from '../../../src/shared/enums';
import { SDHeroEquip } from '../../../src/shared/server_data/SDHeroEquip';
import { fixturePlayer } from '../../support/player';

const { Weapon, Ornament, Coat, Pants } = E_HeroEquipPart;
const { Attack, AttackRate, CritDamage, Hp, DamageReductionValue } = E_HeroAttrType;
const hero = E_HeroConfigId.SunWuKong;

let player: Player;
/** Puts on the pieces of the fighters' suit: 1 the weapon to 4 the pants, each at the level of its number. */
function wear(...parts: E_HeroEquipPart[]): void {
  const owner = player.heroMgr.getHero(hero);
  // Takes off what is worn first, so successive calls replace each other and a test can go from
  // one piece to four.
  owner?.clearEquipMap();
  for (const part of parts) owner?.putEquip(part, part);
}
/**
 * An object ignores the order of the keys; comparisons made with entries directly do check it.
 */
const all = (type: E_AttrAddType) => Object.fromEntries(entries(SDHeroEquip.getAttrByHeroAllEquip(player, hero, type)));
const entries = (map: { getKeys(): number[]; getValues(): number[] }) => map.getKeys().map((key, i) => [key, map.getValues()[i]]);

beforeEach(() => {
  player = fixturePlayer();
});

test('a piece adds its main property, raised by its level, and its random attributes', () => {
  const of = (piece: number, type: E_AttrAddType) => entries(SDHeroEquip.getAttrBySingleEquip(player, piece, type));
  // 60 is the main property at level 1 and 10 the random attribute. Each level above the first
  // raises only the main property, by 5%: the ornament at level 2 has 90 * 1.05 = 94.5.
  expect(of(Weapon, E_AttrAddType.Hero)).toEqual([[Attack, 60 + 10]]);
  expect(of(Ornament, E_AttrAddType.Hero)).toEqual([
    [Attack, 20],
    [CritDamage, 90 * 1.05],
  ]);
  expect(of(Ornament, E_AttrAddType.Player)).toEqual([]);
  expect(of(99, E_AttrAddType.Hero)).toEqual([]);
});

test('the bonuses of a suit add up with the pieces worn', () => {
  const random = 10 + 20 + 30 + 40;
  wear(Weapon);
  expect(all(E_AttrAddType.Hero)).toEqual({ [Attack]: 70 });
  wear(Weapon, Ornament, Coat);
  // The random attack of the pants, 40, is missing, and the suit gives 200: 60 + 60 + 200 = 320.
  expect(all(E_AttrAddType.Hero)).toEqual({ [Attack]: 60 + random - 40 + 200, [CritDamage]: 90 * 1.05, [Hp]: 600 * 1.1 });
  wear(Weapon, Ornament, Coat, Pants);
  // The fourth piece brings the bonus of 1000 on the attack rate, besides its own random 40 and
  // its main property at level 4, 90 * 1.15.
  expect(all(E_AttrAddType.Hero)).toEqual({
    [Attack]: 60 + random + 200,
    [AttackRate]: 1000,
    [CritDamage]: 90 * 1.05,
    [Hp]: 600 * 1.1,
    [DamageReductionValue]: 90 * 1.15,
  });

  const coat = player.heroMgr.heroEquipMgr.getHeroEquip(Coat) as HeroEquip;
  expect(SDHeroEquip.getSuitHeroWearCount(player, coat)).toBe(4);
  // A heroId of 0 marks a piece that nobody wears, so there is no suit to count.
  coat.heroId = 0;
  expect(SDHeroEquip.getSuitHeroWearCount(player, coat)).toBe(0);
  expect(SDHeroEquip.getAttrByHeroAllEquip(player, E_HeroConfigId.LvBu, E_AttrAddType.Hero).size()).toBe(0);
});

test('a piece that no table knows is named and adds nothing', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  wear(Weapon, Coat);
  // Changed after it was put on: the slot still points to the piece, but its configuration is
  // gone. The weapon must go on counting.
  (player.heroMgr.heroEquipMgr.getHeroEquip(Coat) as HeroEquip).configId = 9;
  expect(all(E_AttrAddType.Hero)).toEqual({ [Attack]: 70 });
  expect(warn.mock.calls).toEqual([['getAttrByHeroEquip-英雄装备配置未找到:9']]);
});

test('failures add to the odds of a synthesis', () => {
  player.heroMgr.heroEquipMgr.putSynthesisRateAdd(3, 500);
  // In ten-thousandths. Only colour 3 has an addition stored here: 6000 + 500 = 6500. A colour
  // without a configuration gives 0.
  expect([2, 3, 9].map((color) => SDHeroEquip.getHeroEquipSynthesisSuccessRate(player, color))).toEqual([8000, 6500, 0]);
});
