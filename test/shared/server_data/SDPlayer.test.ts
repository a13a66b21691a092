/*
 * Pins the player's attributes from their single sources up to the total power. The first table
 * fixes what each source gives; the next test expects the totals that these make together, with
 * rates applied and values turned into shares. Income, power and prosperity follow, and then the
 * behaviour with gaps in the tables. Every test starts from a fresh player, so what one changes on
 * him does not reach the next.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { HashMap } from '../../../src/api/struct/HashMap';
import { CDConstant, CDHeroBase } from '../../../src/data/excel';
import { NpcInfo, type Player, Vip } from '../../../src/data/struct';
import {
  E_BIZNpcType,
  E_ConstantParam,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_ResId,
  E_TalentSkill,
  E_VipType,
} from '../../../src/shared/enums';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDPlayer } from '../../../src/shared/server_data/SDPlayer';
import { plain } from '../../support/maps';
import { fixturePlayer, NOW, steadyIncomes } from '../../support/player';

const id = E_PlayerPropertyId;
const hero = E_HeroConfigId;

let player: Player;
beforeEach(() => {
  player = fixturePlayer();
  // Must follow the creation of the player, since it works on that object.
  steadyIncomes(player);
});

// The methods are handed over as bare functions and called without their class, so they must not
// rely on this. The products show the origin of a number: 15 * 5, for example, is level 15 with 5
// attack for each level.
test.each<[source: (player: Player) => HashMap<number, number>, Record<number, number>]>([
  [SDPlayer.getAttrByDefault, { [id.Attack]: 50, [id.Health]: 1000, [id.CriticalDamage]: 15000, [id.MovementSpeed]: 260 }],
  [SDPlayer.getAttrByPlayerLevel, { [id.Attack]: 15 * 5, [id.Health]: 15 * 100 }],
  [
    SDPlayer.getAttrByPlayer5D,
    { 0: 0, [id.Attack]: 30, [id.Health]: 300, [id.CriticalDamage]: 100, [id.DamageReductionValue]: 120, [id.CriticalHitValue]: 40 },
  ],
  [SDPlayer.getAttrByTalentLevel, { [id.Attack]: 6 * 10, [id.Health]: 4 * 200 }],
  [SDPlayer.getAttrByTalentSkill, { [id.MovementSpeed]: 10 }],
  [SDPlayer.getAttrByUseWeapon, { [id.Attack]: 20, [id.Health]: 200, [id.AttackRange]: 120, [id.AttackSpeed]: 1000 }],
  // All three weapons, though one is in use; the resonance of two of them once.
  [SDPlayer.getAttrByWeaponLevel, { [id.Attack]: 12 * 3 + 10 * 9 + 6, [id.Health]: 12 * 30 + 10 * 90 + 60 }],
  [SDPlayer.getAttrByWeaponTopper, { [id.Attack]: 5 * 10 + 2 * 20 + 30 + 20, [id.CriticalHitValue]: 5 * 20 + 2 * 40 + 2 * 20 }],
  [SDPlayer.getAttrByWeaponResonance, { [id.Attack]: 60, [id.Health]: 600 }],
  [SDPlayer.getAttrByChiefPower, { [id.Attack]: 60, [id.Health]: 600, [id.CriticalDamage]: 75, [id.CriticalHitValue]: 30 }],
  [SDPlayer.getAttrByHeroLevel, { [id.Attack]: 15 + 20 + (10 + 15) + (15 + 18) }],
  [SDPlayer.getAttrByVenueGame, { [id.Attack]: 5, [id.DamageReductionValue]: 60 }],
  [SDPlayer.getAttrByAvatarFrame, { [id.Health]: 200 }],
  [SDPlayer.getAttrByTitle, { [id.CoinPerMin]: 50 }],
  [SDPlayer.getAttrByPlayerSKin, { [id.Attack]: 100, [id.Health]: 1000 }],
  [SDPlayer.getAttrByMansionSkin, { [id.CoinPerMin]: 100 }],
  [SDPlayer.getBizAttrByCustomer, { [id.CoinPerMin]: 15 }],
  [SDPlayer.getAttrByNpc, {}],
  [SDPlayer.getAttrByVIP, {}],
])('source %# of the attributes', (source, expected) => {
  // The whole map is compared: an unexpected entry fails even if its value is 0, which is why the
  // third row lists its key 0.
  expect(plain(source(player))).toEqual(expected);
});

test('the sources add up, rates are applied, and values become shares', () => {
  const all = (noHeroBiz = false) => plain(SDPlayer.getPlayerAttr(player, true, noHeroBiz));
  // Sums of the table above: attack is 50 + 75 + 30 + 60 + 20 + 132 + 140 + 60 + 60 + 93 + 5 + 100
  // = 825. Critical hit values are 40 + 220 + 30 = 290, which become the chance 290 / (10000 +
  // 290); reduction values 120 + 60 = 180 go the same way.
  expect(all()).toMatchObject({
    [id.Attack]: 825,
    [id.Health]: 7520,
    [id.CriticalDamage]: 15175,
    [id.CriticalChance]: 290 / 10290,
    [id.DamageReduction]: 180 / 10180,
    [id.CoinPerMin]: 165 + 959,
  });
  // The last flag leaves out the 959 of the starting heroes, so title, mansion skin and customers
  // remain: 50 + 100 + 15.
  expect(all(true)?.[id.CoinPerMin]).toBe(165);

  player.talentMgr.putTalentSkill(E_TalentSkill.SMZQ, 2);
  // 1000 is 10% in ten-thousandths. It is applied to the finished sum and rounded down: 8272.
  expect(all()).toMatchObject({ [id.Health]: Math.floor(7520 * 1.1), [id.HealthPercentage]: 1000 });

  player.putProperty(id.Attack, 7);
  // With false nothing is computed: the stored properties are returned, and the ids 201 to 212
  // appear with 0 where nothing is stored.
  expect(plain(SDPlayer.getPlayerAttr(player, false))).toEqual({
    ...Object.fromEntries(Array.from({ length: 12 }, (_, i) => [201 + i, 0])),
    [id.Attack]: 7,
  });
});

test('what has ended or is not in force adds nothing', () => {
  // Unlocked eight days ago, although this frame lasts one day. The 200 health below are the same
  // as before, so the ended frame adds nothing.
  player.settingsMgt.putAvatarFrameUnlock(5, NOW - 8 * 86_400_000);
  // An unlock time of 0 counts as not owned, though the key exists.
  player.settingsMgt.putPlayerSkinUnlock(2, 0);
  player.heroMgr.startingHero.isActive = false;
  player.weaponMgr.useWeaponId = 0;
  expect(plain(SDPlayer.getAttrByAvatarFrame(player))).toEqual({ [id.Health]: 200 });
  for (const source of [SDPlayer.getAttrByPlayerSKin, SDPlayer.getAttrByChiefPower, SDPlayer.getAttrByUseWeapon])
    expect(source(player).size()).toBe(0);

  // The offer of one character becomes good with the card that it asks for.
  player.business.npcMgr.putNpcInfo(E_BIZNpcType.ShanYaoAiMeiLi, NpcInfo.create());
  expect(SDPlayer.getAttrByNpc(player).size()).toBe(0);
  // One card switches on two sources: the offer of the character with 100 coins a minute, and the
  // VIP source with 200 attack.
  player.vipMgr.putVip(E_VipType.LifetimeVip, Vip.create({ vipType: E_VipType.LifetimeVip }));
  expect([plain(SDPlayer.getAttrByNpc(player)), plain(SDPlayer.getAttrByVIP(player))]).toEqual([
    { [id.CoinPerMin]: 100 },
    { [id.Attack]: 200 },
  ]);
});

test('income of the starting heroes and of the customers, in whole amounts', () => {
  const income = SDPlayer.getBizIncomeByHero(player);
  expect(plain(income)).toEqual({ [E_ResId.Coin]: 959, [E_ResId.Book]: 191, [E_ResId.EnergyShards]: 95 });
  // The map passed in is reused: its amounts are overwritten, not added to, and the same object
  // comes back. Whoever still needs the hero income must read it before this call.
  expect(SDPlayer.getBizIncomeByCustomer(player, income)).toBe(income);
  expect(plain(income)).toEqual({ [E_ResId.Coin]: 15, [E_ResId.Book]: 0, [E_ResId.EnergyShards]: 0 });
  // Each of the two incomes is rounded down by itself before they are added.
  expect(SDPlayer.getPlayerBizAttr(player).get(id.CoinPerMin)).toBe(959 + 15);
});

test('power of the player and of his heroes', () => {
  // 8250 + 7520 = 15770. Critical damage counts only above the normal hit, 15175 / 10000 - 1 =
  // 0.5175, and the reduction enters as 180 / 10000, not as the share 180 / 10180. The result is
  // about 16169.
  const attack = 825 * 10 + 7520;
  const power = SDPlayer.getPlayerAttrPower(player);
  expect(power).toBeCloseTo(attack * (0.5 * (290 / 10290) * 0.5175 + 180 / 10000 + 1), 6);
  // Rounds each hero down before adding, as the expected totals do; rounding only the sum could
  // differ by some points.
  const ofHeroes = (...ids: number[]) => ids.reduce((sum, one) => sum + Math.floor(SDHero.calculateHeroPower(player, one)), 0);

  const [first, second] = [hero.FanGao, hero.SunWuKong];
  // A count of 0 gives 0, without even the player's own power. With 2 the strongest two count, and
  // a count above the number of heroes takes all.
  expect([0, 2].map((count) => SDPlayer.getBattleMaxHeroPower(player, count))).toEqual([0, Math.floor(ofHeroes(first, second) + power)]);
  expect(SDPlayer.getBattleMaxHeroPower(player, 99)).toBe(Math.floor(ofHeroes(...player.heroMgr.getHeroKeys()) + power));
  // Here only heroes of team 0 count and the player's own power stays out.
  expect([0, 1, 9].map((count) => SDPlayer.getBattleMaxHeroPowerInTeam(player, count, 0))).toEqual([
    0,
    ofHeroes(hero.SunWuKong),
    ofHeroes(hero.SunWuKong, hero.CaoCao, hero.YaDianNa),
  ]);
  // Empty places, marked -1 or 0, and a hero who is not owned are skipped.
  expect(SDPlayer.getBattleHerosPower(player, [-1, hero.ChangE, 0, hero.LvBu])).toBe(ofHeroes(hero.ChangE));
  expect(SDPlayer.getBattleTotalPower(player, 1)).toBe(Math.floor(power) + ofHeroes(hero.ChangE));
  // An opponent's record holds his attributes; a reduction of 1 must not make him invincible.
  player.putProperty(id.Attack, 100);
  // Only the stored attack counts, 100 * 10, since nothing else is stored and team 7 adds no hero.
  expect(SDPlayer.getBattleTotalPower(player, 7, false)).toBe(1000);
  player.putProperty(id.DamageReduction, 1);
  expect(SDPlayer.getBattleTotalPower(player, 7, false)).toBeGreaterThan(1_000_000);
  expect(SDPlayer.getBattleTotalPower(player, 7, false)).toBeLessThan(Number.POSITIVE_INFINITY);
});

test('prosperity counts open halls by their square', () => {
  // Two open halls give 2 * 2 * 100 = 400, where a linear count would give 200. The whole sum is
  // 9684.
  expect(SDPlayer.getProsperous(player)).toBe(900 * 10 + 2 ** 2 * 100 + (3 + 1) * 20 + 3 * 10 + 174);
});

test('gaps in the tables are named and add nothing', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  player.talentMgr.putTalentSkill(E_TalentSkill.BLSH, 99);
  CDConstant.dataMap.remove(E_ConstantParam.CriticalHitConst);
  // Without the constant no share can be computed; the entry is then absent, which get reports as
  // null, and not NaN.
  expect(SDPlayer.getPlayerAttr(player).get(id.CriticalChance)).toBeNull();
  // The hero rows are damaged only after getPlayerAttr has run, so each of their messages appears
  // once. CaoCao keeps a row without numbers, YaDianNa loses hers: two different messages.
  const row = CDHeroBase.getData(hero.CaoCao) as CDHeroBase;
  row.playerProNum = [];
  CDHeroBase.dataMap.remove(hero.YaDianNa);
  // The 10 + 15 of CaoCao and the 15 + 18 of YaDianNa are gone; 15 + 20 of the others remain.
  expect(plain(SDPlayer.getAttrByHeroLevel(player))).toEqual({ [id.Attack]: 35 });
  expect(log.mock.calls.flat()).toEqual([
    'error talentSkill，skillId = 5, level = 99',
    'error hero playerPro config error = 1002',
    'error hero，heroId = 1003',
  ]);
});
