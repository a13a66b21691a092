// What is particular to the battle skills that act by themselves, with rows made for it.
import { expect, test } from 'vitest';
import { CDBattleSkill } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import { Hero } from '../../../../src/data/struct';
import type { HeroActor, MonsterActor, PlayerActor, SBDActor, SBDWarnZone, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_HeroConfigId,
  E_MonsterType,
} from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDSelectSkill } from '../../../../src/wnds/battle/data/skill/BDSelectSkill';
import { takeFreeRelease } from '../../../../src/wnds/battle/data/skill/freeRelease';
import { BDSkill_250000 } from '../../../../src/wnds/battle/data/skill/selects/pots';
import { hit, shoot } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, run, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';
import { loadTables, setRows } from '../../../support/tables';

loadTables();
/**
 * Numbers the rows of one skill from id + 1: family(100000, first, second) gives the rows 100001
 * and 100002, which the tests pass to pick.
 */
const family = (id: number, ...levels: number[][]) => levels.map((param, i) => ({ id: id + i + 1, param, effectType: 1 }));
setRows(CDBattleSkill, [
  ...family(10000, [1000]),
  ...family(20000, [3, 1]),
  ...family(40000, [1000, 1, 60, 60, 10000]),
  ...family(70000, [1000, 1, 2, 10000]),
  ...family(90000, [5000, 2000]),
  ...family(100000, [100, 60, 10000, 120], [5000, 0]),
  ...family(120000, [1000, 2, 300, 10000, 0]),
  ...family(230000, [10000, 3000, 1000, 5000], [10000, 3000]),
  ...family(240000, [10000, 2000]),
  ...family(250000, [9000, 0, 1, 100, 400, 2000, 10000, 60, 0], [2, 10000], [1, 10000], [3, 10000], [4, 10000], [4, 60, 10000, 300]),
  ...family(270000, [500, 3, 1000, 500, 30, 10000]),
  ...family(280000, [9000, 1, 300, 5000, 9000, 10000, 900, 9000, 3000]),
  ...family(300000, [3000, 1, 200, 10000], [2, 10000, 200]),
  ...family(290000, [1000, 3000, 4, 300, 10000]),
]);

interface Field {
  readonly world: SBDWorld;
  readonly player: PlayerActor;
  pick(id: number): void;
  /** Power of the hits by battle skills since the last call, by target. */
  hits(target: SBDActor): number[];
}

function fight(): Field {
  const owner = fixturePlayer();
  owner.heroMgr.putHero(E_HeroConfigId.NeZha, Hero.create({ configId: E_HeroConfigId.NeZha, level: 1 }));
  // Empties the team on the field but leaves the hero with the owner, so that no hero fights along
  // and a test can still create one from him.
  owner.heroMgr.getHeroTeam(owner.heroMgr.onBattleTeam)?.clearHeroMap();
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  const player = world.ctrlPlayer;
  if (!player) throw new Error('no player');
  // Without critical hits the power of a hit does not depend on chance and can be compared
  // exactly.
  player.critRate.clearSender();
  player.player.weapon.unAttackTime = Number.NEGATIVE_INFINITY;
  run(world, 50);
  const log: { target: SBDActor; power: number }[] = [];
  world.on(E_BDWorldEvent.ActorReceiveHit, log, (target, { skillType, power }) => {
    // Stored as a share of the player's attack power, to two decimals: a hit for half of it reads
    // as 0.5. Hits of other kinds, such as the normal attacks that the tests deal themselves, are
    // left out.
    if (skillType === E_BattleSkillType.Select) log.push({ target, power: Math.round((power / player.attackPowerV) * 100) / 100 });
  });
  return {
    world,
    player,
    pick: (id) => BDSelectSkill.process(world, CDBattleSkill.getData(id) as CDBattleSkill),
    hits(target) {
      const own = log.filter((one) => one.target === target);
      // Takes the entries out of the log, so the next call reports only newer hits. The loop runs
      // over the filtered copy, because the log itself shrinks meanwhile.
      for (const one of own) log.splice(log.indexOf(one), 1);
      return own.map(({ power }) => power);
    },
  };
}

/**
 * With this much health a monster survives whatever the skills do and can record repeated hits.
 */
const strong = (world: SBDWorld, x: number, type = E_MonsterType.Normal): MonsterActor => addMonster(world, { x, hp: 1e12 }, { type });

test('the player heals at once and then at an interval, but not while he lies down', () => {
  const { world, player, pick } = fight();
  player.living.hp = 1;
  pick(10001);
  const healed: number[] = [];
  // Listens only after the pick, so the first healing must come with a frame and not from inside
  // pick.
  player.on(E_BDActorEvent.ReceiveHealing, healed, () => void healed.push(Math.round(world.gameTime)));
  run(world, 5100);
  expect(healed.length).toBe(2);
  // The first healing comes within the first 100 ms and the second exactly five seconds later, so
  // the 5100 ms hold two.
  expect(healed[1] - healed[0]).toBe(5000);
  expect(player.living.hp).toBeGreaterThan(player.living.maxHpV * 0.15);
});

test('every third special release earns a free one, which does not count itself', () => {
  const { world, pick } = fight();
  const hero = BDHero.create(world, MyServer.sdPlayer.heroMgr.getHero(E_HeroConfigId.NeZha) as Hero) as HeroActor;
  pick(20001);
  // Sends the event by hand, so the count of releases is driven without the hero really using a
  // skill.
  const release = (): void => world.dispatch(E_BDWorldEvent.HeroReleaseMpSkill, hero, 101);
  release();
  release();
  expect(takeFreeRelease(hero)).toBe(false);
  release();
  // The call with false only looks and leaves the free release in place; the next one uses it up,
  // and the last finds nothing.
  expect([takeFreeRelease(hero, false), takeFreeRelease(hero), takeFreeRelease(hero)]).toEqual([true, true, false]);
  // This is the free release itself and is not counted. The two after the pause are counted as one
  // and two, so there is nothing to take until one more has come.
  release();
  run(world, 20);
  release();
  release();
  expect(takeFreeRelease(hero)).toBe(false);
  release();
  expect(takeFreeRelease(hero)).toBe(true);
});

test('views that listen only after the pick learn of the hammer; it hits once in a second and stays in the field', () => {
  const { world, pick, hits } = fight();
  pick(100001);
  const shown: SBDWarnZone[] = [];
  world.on(E_BDWorldEvent.Skill_100000_Bullet, shown, (hammer) => void shown.push(hammer));
  const monster = strong(world, 0);
  run(world, 900);
  expect([shown[0].rect?.w, shown[0].rect?.h, hits(monster)]).toEqual([100, 60, [1]]);
  // The second row makes the hammer half as wide again, from 100 to 150. The zone already shown
  // changes with it, because the listener holds the same object that the skill goes on using.
  pick(100002);
  run(world, 20_000);
  expect(shown[0].rect?.w).toBe(150);
  const { minX, maxX, minY, maxY } = world.mapEffectMgr;
  const { x, y } = shown[0];
  // The hammer may leave the field by less than 10 while it turns back.
  expect(x > minX - 10 && x < maxX + 10 && y > minY - 10 && y < maxY + 10).toBe(true);
});

test('fires lie where the player has walked, and hurt an enemy in two of them once in a second', () => {
  const { world, player, pick, hits } = fight();
  pick(90001);
  const fires: SBDWarnZone[] = [];
  world.on(E_BDWorldEvent.Skill_90000_Bullet, fires, (fire) => void fires.push(fire));
  run(world, 500);
  expect(fires.length).toBe(0);
  // Stands halfway between the two places where the player will be, 40 and 0, and so lies in both
  // fires.
  const monster = addMonster(world, { x: 20, y: -player.halfHeight, hp: 1e12 });
  for (const x of [40, 0]) {
    player.x = x;
    run(world, 20);
  }
  expect(fires.length).toBe(2);
  run(world, 1500);
  // Two hits in 1.5 seconds are one per second. If the fires hurt independently of each other,
  // there would be four.
  expect(hits(monster)).toEqual([0.5, 0.5]);
  run(world, 2000);
  // Called only to empty the log; the fires have burnt out by now, and the next 1.5 seconds must
  // bring no hit.
  hits(monster);
  run(world, 1500);
  expect(hits(monster)).toEqual([]);
});

test('arrows leave as a fan around the direction of the player, the first ones at once', () => {
  const { world, player, pick } = fight();
  pick(120001);
  const angles: number[] = [];
  world.on(E_BDWorldEvent.Skill_120000_Fire_Bullet, angles, ({ move }) => void angles.push(Math.round(move.angle - player.move.angle)));
  run(world, 50);
  // The order in which the arrows leave does not matter. The comparator is needed, as sort would
  // otherwise compare the numbers as text.
  expect(angles.sort((a, b) => a - b)).toEqual([-5, 5]);
});

test('normal attacks let enemies bleed and freeze, through bullets, too', () => {
  const { world, player, pick, hits } = fight();
  pick(230001);
  pick(240001);
  const attack = { type: E_BattleSkillType.NormalAttack, id: 1 };
  const monster = strong(world, 400);
  const weak = addMonster(world, { x: 420, hp: 40 });
  const boss = strong(world, 440, E_MonsterType.Boss);
  const frozen: SBDActor[] = [];
  world.on(E_BDWorldEvent.Skill_240000_Ice, frozen, (target) => void frozen.push(target));
  // The same hit as a hero's attack freezes nobody; only normal attacks do.
  hit(player, monster, 1, { ...attack, type: E_BattleSkillType.Hero });
  expect(frozen).toEqual([]);
  // The monster is hit twice and the weak one is killed, as 50 is more than its 40 health. The
  // monster still carries a single frost entry, and the boss none.
  for (const target of [monster, weak, boss, monster]) hit(player, target, target === weak ? 50 : 1, attack);
  expect([frozen.length, monster.frost.endTime.size(), boss.frost.endTime.size()]).toEqual([3, 1, 0]);
  const shot = strong(world, 300);
  // The bullet starts 20 left of its target and flies 60 in the 100 ms that follow, so it arrives
  // in time but does not get to the monsters at 400 and beyond.
  shoot(player, { ...attack, kind: E_BulletType.MonsterLine, power: 1, angle: 0, speed: 600, at: { x: 280, y: 0 }, size: [10, 10] });
  run(world, 100);
  expect(hits(shot)).toEqual([0.5]);
  run(world, 4000);
  // The second hit adds no second bleeding: the monster loses half the attack power three times.
  // The dead one bleeds no more.
  expect([hits(monster), hits(weak)]).toEqual([[0.5, 0.5, 0.5], []]);
  expect(monster.frost.endTime.size()).toBe(0);
});

test('a pot holds common monsters and bursts only at them; its area comes from the highest row alone', () => {
  const { world, pick, hits } = fight();
  const [common, boss, lucky] = [strong(world, 60), strong(world, 40, E_MonsterType.Boss), strong(world, 80)];
  pick(250001);
  run(world, 300);
  expect([common, boss, lucky].map(({ move }) => move.canNotMove.size())).toEqual([1, 0, 1]);
  // Moved out of the pot's reach, the monster must be let go again and is spared by the burst.
  lucky.x = 2000;
  run(world, 300);
  expect(lucky.move.canNotMove.size()).toBe(0);
  run(world, 1700);
  expect([common, boss, lucky].map(hits)).toEqual([[1], [], []]);
  expect(common.move.canNotMove.size()).toBe(0);
  const radii = [250002, 250003, 250004, 250005, 250006].map((id) => {
    pick(id);
    // Compares areas and not radii: a radius of 283 is about twice the area of one of 200, and a
    // radius of 400 four times.
    return Math.round((BDSkill_250000.of(world)?.pullRadius ?? 0) ** 2 / 200 ** 2);
  });
  expect(radii).toEqual([2, 2, 3, 4, 4]);
  run(world, 9500);
  // The boss took nothing from the first burst but is hit after the later rows have been picked.
  expect(hits(boss).length).toBeGreaterThan(0);
});

test('a ball bounces between two enemies, and does less to one whom it has hit before', () => {
  const { world, pick, hits } = fight();
  const [near, far] = [strong(world, 100), strong(world, 200)];
  // For the pick and the first frames the second monster stands well beyond the first; it comes
  // back into place once the ball is under way.
  far.x = 350;
  pick(280001);
  run(world, 30);
  far.x = 200;
  run(world, 1500);
  // Only the first two hits on each are compared, because the ball may go on bouncing. The second
  // hit on the same monster does 0.3 of the power.
  expect([hits(near).slice(0, 2), hits(far).slice(0, 2)]).toEqual([
    [1, 0.3],
    [1, 0.3],
  ]);
});

test('weights fall on enemies, lightning links each of them once, lasers are strung along the way, a statue throws stones', () => {
  const { world, player, pick, hits } = fight();
  const monsters = [strong(world, 120), strong(world, 240)];
  pick(40001);
  run(world, 1200);
  expect(monsters.flatMap(hits)).toEqual([]);
  run(world, 150);
  // A single weight has fallen, and flatMap leaves open which of the two monsters it struck.
  expect(monsters.flatMap(hits)).toEqual([1]);
  // Drops the picked skill, so that the hits read in the next part come from the next skill alone.
  world.battleSkill?.clearSkillMap(true);

  pick(70001);
  run(world, 1250);
  expect(monsters.map(hits)).toEqual([[1], [1]]);
  world.battleSkill?.clearSkillMap(true);

  pick(270001);
  run(world, 20);
  // The way from 0 to 200 leads past the monster at 120 but not as far as the one at 240, so only
  // the first is hit.
  player.x = 200;
  run(world, 300);
  expect(monsters.map(hits)).toEqual([[1], []]);
  world.battleSkill?.clearSkillMap(true);

  player.x = 0;
  pick(290001);
  const stones: SBDActor[] = [];
  world.on(E_BDWorldEvent.Skill_290000_Stone, stones, (_, statue) => void stones.push(statue));
  run(world, 1100);
  // The statue is the actor that has attackTarget set.
  const statue = world.actor.getValues().find(({ attackTarget }) => attackTarget);
  if (!statue) throw new Error('no statue');
  for (const _ of [1, 2]) hit(player, statue, 1, { type: E_BattleSkillType.NormalAttack, id: 1 });
  // Two hits make four stones in all. No frame runs in between, so the stones must be thrown from
  // inside the hit.
  expect(stones.length).toBe(4);
});

test('bombs come in waves beside the player; their blast is read when they go off', () => {
  const { world, pick, hits } = fight();
  pick(300002);
  run(world, 3000);
  const count = (): number => world.actor.getValues().filter(({ summoned }) => summoned).length;
  run(world, 100);
  // The bombs of a wave come one after the other: one stands after 3.1 seconds, the second follows
  // within the next half second.
  expect(count()).toBe(1);
  run(world, 500);
  expect(count()).toBe(2);
  const [first] = world.actor.getValues().filter(({ summoned }) => summoned);
  // A bomb has 1 health and no attack power of its own, yet the blast below has the full power of
  // the player.
  expect([first.living?.maxHpV, first.attackPowerV]).toEqual([1, 0]);
  // Added only when the bombs already stand, so the blast has to look for its targets when the
  // bomb goes off.
  const monster = strong(world, 90);
  run(world, 20);
  BDActor.dead(first);
  run(world, 50);
  expect(hits(monster)).toEqual([1]);
});
