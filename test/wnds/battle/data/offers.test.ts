/*
 * Draws from the offer functions and checks which skills, heroes or food can turn up in a given
 * state of the battle. The tests start the same campaign battle, change what it knows, such as
 * skill levels, family counts, the hero index or earlier picks, then draw and reduce the offers to
 * plain ids. A skill's id is the base of its family plus its level, so 30_003 is level 3 of family
 * 30_000. As draws vary, what may or may not come is often judged over many of them.
 */
import { expect, test, vi } from 'vitest';
import { HashMap } from '../../../../src/api/struct/HashMap';
import { assign } from '../../../../src/api/utils/assign';
import { BattleRecordParam } from '../../../../src/data/struct';
import type { SBDBattleSelectSkill, SBDBattleSkill, SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleConfig, E_BattleSkillSelType, E_BattleType, E_HeroConfigId } from '../../../../src/shared/enums';
import { CEBattleSkill } from '../../../../src/shared/excel_extend/battle';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { getBattleSelectList, getDominatorSkillList, getTurntableList } from '../../../../src/wnds/battle/data/skill/skillOffers';
import { startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const { LevelUp, FirstPay, Dominator } = E_BattleSkillSelType;
const { BattleSkillNormalLevel, BattleSkillTypeMaxCount } = E_BattleConfig;
const [FIST, WEIGHT] = [30_000, 40_000];

/** A campaign battle of a player whose team is SunWuKong, CaoCao and YaDianNa. */
function battle(): { world: SBDWorld; skills: SBDBattleSkill } {
  // The silent stub stays in place after this function returns, so errors logged during later
  // draws do not show either.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const world = startTeamBattle(E_BattleType.Chapter, [fixturePlayer()], BattleRecordParam.create({ chapterId: 1, bossLevel: 5 }));
  return { world, skills: world.battleSkill as SBDBattleSkill };
}

/**
 * Gives the id of the skill or else of the hero, 0 for a chicken leg and -1 for an offer that has
 * none of these.
 */
const ids = (offers: readonly SBDBattleSelectSkill[]): number[] =>
  offers.map(({ skill, hero, chickenLeg }) => skill?.id ?? hero?.id ?? (chickenLeg ? 0 : -1));
const families = (offers: readonly SBDBattleSelectSkill[]): Set<number> => new Set(ids(offers).map((id) => CEBattleSkill.getBelongId(id)));

/** Everything that can turn up in so many offers. */
function seen(world: SBDWorld, origin = LevelUp): Set<number> {
  const all = new Set<number>();
  // Sixty draws give whatever is allowed ample chance to turn up; what is still absent afterwards
  // is taken as not on offer.
  for (let i = 0; i < 60; i++) for (const id of ids(getBattleSelectList(world, origin))) all.add(id);
  return all;
}

test('offers are three different skills, each family at its next level', () => {
  const { world, skills } = battle();
  const offers = getBattleSelectList(world, LevelUp);
  expect([offers.length, families(offers).size, ids(offers).every((id) => CEBattleSkill.getLevel(id) === 1)]).toEqual([3, 3, true]);
  expect(skills.turnIndex).toBe(1);
  // With level 2 known, the family comes as 30_003 and no longer as 30_001.
  skills.putLevel(FIST, 2);
  expect([seen(world).has(FIST + 3), seen(world).has(FIST + 1)]).toEqual([true, false]);
  // Set by hand, as if the places for active families were all taken: FIST is known and may still
  // rise, while WEIGHT would be new and stays out.
  skills.activeCount = BattleSkillTypeMaxCount;
  const known = seen(world);
  expect([known.has(FIST + 3), known.has(WEIGHT + 1)]).toEqual([true, false]);
});

test('a breakthrough needs its two families, and comes once', () => {
  const { world, skills } = battle();
  // One above the normal levels: 30_000 + 5 + 1 = 30_006.
  const top = FIST + BattleSkillNormalLevel + 1;
  skills.putLevel(FIST, BattleSkillNormalLevel);
  expect(seen(world).has(top)).toBe(false);
  // This is the partner family. FIST at its highest normal level was not enough alone.
  skills.putLevel(160_000, BattleSkillNormalLevel);
  expect(seen(world).has(top)).toBe(true);
  // Both families still qualify; the one recorded time is what shuts the breakthrough out.
  skills.putTime(top, 1);
  expect(seen(world).has(top)).toBe(false);
});

test('every other level-up may bring a hero who is not there; a first pick has heroes alone', () => {
  const { world } = battle();
  const { SunWuKong, CaoCao, YaDianNa } = E_HeroConfigId;
  const levelup = world.bossBattle?.levelupRes;
  const heroes = (origin = LevelUp): number[] => getBattleSelectList(world, origin).flatMap(({ hero }) => hero?.id ?? []);
  expect(heroes()).toEqual([]);
  // At the starting index no hero was offered; at 1 one may come.
  if (levelup) levelup.skillSelectIndex = 1;
  const [first] = heroes();
  expect(heroes()).not.toContain(first);
  BDHero.create(world, fixturePlayer().heroMgr.getHero(first));
  expect(heroes()).toEqual([]);
  if (levelup) levelup.skillSelectIndex = 9;
  for (let i = 0; i < 5; i++) expect(heroes()).not.toContain(first);
  const others = [SunWuKong, CaoCao, YaDianNa].filter((id) => id !== first);
  // Two heroes are left for three picks, so one of them comes twice and the set holds just the
  // two.
  const picks = heroes(FirstPay);
  expect([picks.length, new Set(picks)]).toEqual([3, new Set(others)]);
});

test('where nothing is left there is something to eat', () => {
  const { world, skills } = battle();
  // The counts are full although no family has a level, so nothing new may enter and nothing known
  // can rise.
  assign(skills, { activeCount: BattleSkillTypeMaxCount, passiveCount: BattleSkillTypeMaxCount });
  expect(ids(getBattleSelectList(world, Dominator))).toEqual([0, 0, 0]);
  const slots: number[] = [];
  // The call fills slots, and array entries are evaluated from left to right, so the length is
  // read after the spin.
  expect([ids(getTurntableList(world, slots, 2)), slots.length]).toEqual([Array(16).fill(0), 2]);
});

test('the wheel has sixteen slots and its prizes where it says; special skills are always among them', () => {
  const { world, skills } = battle();
  for (const family of [FIST, WEIGHT, 130_000, 160_000]) skills.putLevel(family, BattleSkillNormalLevel);
  skills.putLevel(50_000, 3);
  const slots: number[] = [];
  const wheel = getTurntableList(world, slots, 2);
  // slots holds positions on the wheel, not offers, and has to be looked up there.
  const prizes = ids(slots.map((slot) => wheel[slot]));
  expect([wheel.length, new Set(slots).size, new Set(prizes)]).toEqual([16, 2, new Set([FIST + 6, WEIGHT + 6])]);
  // 130_000 and 160_000 have no offers of their own here. Family 50_000, known at level 3, brings
  // both levels above it, 4 and 5.
  expect(new Set(ids(wheel))).toEqual(new Set([FIST + 6, WEIGHT + 6, 50_004, 50_005]));

  // With five different offers one of them stands there once more, and no more often a prize than another.
  skills.putLevel(50_000, 2);
  // Five offers three times each fill 15 of 16 slots, and the last slot gives one of them its
  // fourth. Over fifty spins each of the five must have been that one.
  const doubled = Array.from({ length: 50 }, () => {
    const all = ids(getTurntableList(world, slots, 2));
    return all.find((id) => all.filter((one) => one === id).length === 4);
  });
  expect(new Set(doubled).size).toBe(5);
});

test('picks before a dominator battle are dealt from all first levels, each as often as it can still rise', () => {
  const { world } = battle();
  const picked = new HashMap<number, number>();
  // A thousand picks are more than can be dealt, so by default the count is limited by the levels
  // left and not by the picks.
  const count = (id: number, picks = 1000): number => getDominatorSkillList(world, 5, picks, picked).filter((one) => one === id).length;
  expect(count(FIST + 1)).toBe(5);
  picked.put(FIST + 1, 5);
  picked.put(WEIGHT + 1, 2);
  // WEIGHT, picked twice, is dealt 5 - 2 = 3 more times; FIST, picked five times, still comes
  // once. Earlier picks count towards the total: 5 + 2 = 7 are made, so a total of ten leaves
  // three and a total of seven leaves none.
  expect([count(FIST + 1), count(WEIGHT + 1), getDominatorSkillList(world, 5, 10, picked).length, count(FIST + 1, 7)]).toEqual([
    1, 3, 3, 0,
  ]);
});
