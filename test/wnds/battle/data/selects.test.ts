/*
 * Checks how picked battle skills change the player, the heroes and the orbs, and how battleSkill
 * turns table rows into the state of a skill. The rows are set here, after the tables have been
 * loaded, so the expected numbers follow from them. fight starts a Tower battle with one hero and
 * gives pick, which goes through BDSelectSkill.process, and join for a hero who comes later. Two
 * tests skip that way and build a skill of their own from the family 990000.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDBattleSkill } from '../../../../src/data/excel';
import { Hero } from '../../../../src/data/struct';
import {
  type HeroActor,
  type PlayerActor,
  SBDBattleSkill20000,
  SBDBattleSkill140000,
  SBDBattleSkill220000,
  SBDLevelupRes,
  type SBDWorld,
} from '../../../../src/data/struct_battle';
import { E_BattleSkillType, E_BattleType, E_BDWorldEvent, E_HeroConfigId, E_NumDepth } from '../../../../src/shared/enums';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDSelectSkill } from '../../../../src/wnds/battle/data/skill/BDSelectSkill';
import { battleSkill } from '../../../../src/wnds/battle/data/skill/selects/battleSkill';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { more, ms, row, whole } from '../../../../src/wnds/battle/data/utils/params';
import { addMonster, run, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';
import { loadTables, setRows } from '../../../support/tables';

loadTables();
/**
 * The level is the position counted from 1: the second list of 130000 becomes the row 130002.
 */
const family = (id: number, ...levels: number[][]) => levels.map((param, i) => ({ id: id + i + 1, param, effectType: 2 }));
setRows(CDBattleSkill, [
  ...family(130000, [5000], [8000]),
  ...family(150000, [2000]),
  ...family(160000, [1000], [2000], [5000]),
  ...family(170000, [3000]),
  ...family(180000, [2500]),
  ...family(190000, [500], [800]),
  ...family(210000, [1000]),
  ...family(220000, [10_000, 7]),
  ...family(990000, [100, 1], [200, 2], [300, 4], [400, 8], [500, 16], [7, 1000]),
]);

function fight(): { world: SBDWorld; player: PlayerActor; hero: HeroActor; join(): HeroActor; pick(id: number): void } {
  const world = startTeamBattle(E_BattleType.Tower, [fixturePlayer()]);
  // By default another hero than the one fight starts with, so a later join brings a second one.
  const join = (id = E_HeroConfigId.CaoCao): HeroActor => BDHero.create(world, Hero.create({ configId: id, level: 1 })) as HeroActor;
  const pick = (id: number): void => BDSelectSkill.process(world, CDBattleSkill.getData(id) as CDBattleSkill);
  // Also the spy that the test of the breakthrough asks for the last message.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const hero = join(E_HeroConfigId.FanGao);
  if (!world.ctrlPlayer) throw new Error('no player');
  run(world, 50);
  return { world, player: world.ctrlPlayer, hero, join, pick };
}

test('a level replaces the one before, for everybody whom it is for, also those who come later', () => {
  const { player, hero, join, pick, world } = fight();
  const before = { hp: player.living.maxHpV, power: player.attackPowerV, crit: player.critRateV };
  pick(130001);
  expect(player.living.maxHpV / before.hp).toBeGreaterThan(1.45);
  pick(130002);
  // Going back to a lower level changes nothing: the rise stays 0.8, giving 1.8, where adding both
  // levels would give 2.3. The list of ids below still has 130002.
  pick(130001);
  expect(player.living.maxHpV / before.hp).toBeLessThan(1.81);
  pick(190001);
  pick(190002);
  // 800 of 10,000 alone; together with the first level it would be 0.13.
  expect(player.critRateV - before.crit).toBeCloseTo(0.08);
  const speed = player.player.weapon.attackSpeedV;
  pick(150001);
  pick(210001);
  expect([player.player.weapon.attackSpeedV - speed, hero.attackSpeedV]).toEqual([expect.closeTo(0.2), 1.1]);
  pick(160003);
  const late = join();
  // Read before the next frame, while the skill has not yet reached the newcomer; 50 ms later his
  // power is 1.5 times this.
  const alone = late.attackPowerV;
  run(world, 50);
  expect([late.attackPowerV / alone, late.attackSpeedV]).toEqual([expect.closeTo(1.5), 1.1]);
  // One id for each family, in the order of their first pick.
  expect(BDSelectSkill.getSkillIdList(world)).toEqual([130002, 190002, 150001, 210001, 160003]);
  expect([world.battleSkill?.passiveCount, world.battleSkill?.activeCount]).toEqual([5, 0]);
});

test('hits on the player lose power, orbs are worth more, heroes gain MP at an interval', () => {
  const { world, player, hero, pick } = fight();
  // Removes the player's own damage reduction, so that the skill alone lowers the hits.
  player.injuryFreeRate.clearSender();
  const monster = addMonster(world, { x: 900 });
  const loss = (power: number): number => {
    const before = player.living.hp;
    hit(monster, player, power, { type: E_BattleSkillType.Monster, id: 1 });
    return before - player.living.hp;
  };
  pick(170001);
  // Rounded up after taking off 30 percent: 70.7 becomes 71 and 2.1 becomes 3.
  expect([loss(101), loss(3)]).toEqual([71, 3]);
  pick(180001);
  const orb = SBDLevelupRes.create();
  orb.exp = 10;
  world.dispatch(E_BDWorldEvent.ProcessGetLevelUpRes, orb);
  // A quarter of 10 is 2.5, rounded down.
  expect(orb.skillChangeValue).toBe(2);
  pick(220001);
  run(world, 50);
  // The first 7 MP come at once, the next only after the full 10,000 ms: still 7 at 9950 ms, 14 at
  // 10,050 ms.
  expect(hero.hero.mp).toBe(7);
  run(world, 9900);
  expect(hero.hero.mp).toBe(7);
  run(world, 100);
  expect(hero.hero.mp).toBe(14);
});

test('a family climbs all rows on its way; a breakthrough that stands alone comes on top of them', () => {
  const { world, pick } = fight();
  const log: string[] = [];
  // Each part reads the rows in its own way: every adds up over the levels climbed, reached takes
  // only the level arrived at, and top works on the finished sum. The values 1, 2, 4, 8 and 16
  // show by their sum which levels were counted.
  const tried = battleSkill(990000, () => SBDBattleSkill220000, {
    every: more({ _0: null, addMp: whole }),
    levels: { 2: () => void log.push('second') },
    reached: row({ addDuration: ms }),
    top: (_, skill, [factor]) => assign(skill, { addMp: skill.addMp * factor }),
    announce: (_, skill) => void log.push(`at ${skill.skillLevel}`),
  });
  const init = (level: number): number[] => {
    tried.init(world, CDBattleSkill.getData(990000 + level) as CDBattleSkill);
    const { addMp = 0, addDuration = 0, config } = tried.of(world) ?? {};
    return [addMp, addDuration, (config?.id ?? 0) % 10];
  };
  // Level 4 gives 1 + 2 + 4 + 8 = 15, a step back to 2 changes nothing, and level 5 adds only its
  // own 16.
  expect([init(4), init(2), init(5)]).toEqual([
    [15, 400, 4],
    [15, 400, 4],
    [31, 500, 5],
  ]);
  expect(log).toEqual(['second', 'at 4', 'at 5']);
  // The breakthrough multiplies 31 by 7 but leaves the duration and the row at level 5.
  expect(init(6)).toEqual([31 * 7, 500, 5]);
  // Once the skill is gone, the breakthrough by itself first climbs the five rows again and comes
  // to the same result.
  world.battleSkill?.removeSkill(990000, true);
  expect(init(6)).toEqual([31 * 7, 500, 5]);

  tried.init(world, CDBattleSkill.getData(130001) as CDBattleSkill);
  expect(console.error).toHaveBeenLastCalledWith('battle skill belong id error with id = 130000.');
  // Building a skill with battleSkill does not make its family known to BDSelectSkill.
  pick(990001);
  expect(console.error).toHaveBeenLastCalledWith('unknown battle skill family = 990000.');
});

test('who listens to the size of a skill only after its pick hears of it all the same', () => {
  const { world } = fight();
  const sized = battleSkill(990000, () => SBDBattleSkill140000, { reached: row({ moveSpeedRatio: whole }) });
  sized.init(world, CDBattleSkill.getData(990001) as CDBattleSkill);
  const heard: number[] = [];
  // Added after init has set the size, and still the receiver must get 100, exactly once.
  sized.of(world)?.moveSpeedRatio.addReceiver(E_NumDepth.Final, (size) => void heard.push(size), null, 0, false);
  run(world, 20);
  expect(heard).toEqual([100]);
});

test('an earned release needs no MP, and is spent by the question', () => {
  const { world, hero } = fight();
  const earned = SBDBattleSkill20000.create();
  world.battleSkill?.putSkill(20000, earned);
  addMonster(world, { x: hero.x + 60, y: hero.y, hp: 1e9 });
  run(world, 1000);
  // A release still going on would get in the way of the check.
  hero.releaseSkill.doing = false;
  earned.putReleaseAdd(hero.uniqId, 1);
  // The check is no mere query: it uses up the one earned release and marks it as free of MP, so
  // asking again gives false. The moment of use is kept in use20000AddTime.
  expect([BDHero.defCheckReleaseSkill(hero), hero.hero.releaseNoCostMp]).toEqual([true, true]);
  expect([BDHero.defCheckReleaseSkill(hero), hero.hero.use20000AddTime]).toEqual([false, world.gameTime]);
});
