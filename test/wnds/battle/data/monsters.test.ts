/*
 * Plays small battles with monsters, a player and heroes, and checks how monsters touch, chase,
 * queue for skills, get cleared away and leave props. The tests build their own worlds, place
 * actors by hand and let time pass with run, in milliseconds, or one frame at a time with
 * runFrame. Results are read from positions, from world events collected in arrays and from the
 * battle's managers. A listener has to be registered, and a position or switch set, before the
 * time in which its effect should show.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import type { CDMonster } from '../../../../src/data/excel';
import { type HeroActor, type MonsterActor, type SBDActor, SBDMonsterSkill } from '../../../../src/data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleSkillType,
  E_BattleType,
  E_BDWorldEvent,
  E_MapPropType,
  E_MonsterType,
  E_NumDepth,
} from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { Bonus, base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, runFrame, startBattle, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const BLOW = { type: E_BattleSkillType.Hero, id: 100 };
/**
 * Health missing from the maximum; an actor without a living part counts as unhurt.
 */
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);
const { Normal, Elite } = E_MonsterType;

test('a touch hurts once a second, and only who can be hurt takes it from those beside him', () => {
  const world = startTeamBattle(E_BattleType.Dominator, [fixturePlayer()]);
  const player = world.ctrlPlayer as SBDActor;
  const [hero, ...others] = [...world.getHeroValues()];
  for (const one of others) BDActor.destroy(one);
  run(world, 1000);
  // The other heroes are destroyed and this one is dead until he is reborn further down, so the
  // player is the one target left.
  BDHero.dead(hero as HeroActor);
  const monster = addMonster(world, { x: player.x, y: player.y, hp: 1e9 });
  base(monster.attackPower, 100);
  // The huge health keeps the monster alive throughout, so touches cannot stop because it died.
  monster.living.hp = 1e9;
  assign(hero, { x: player.x, y: player.y });
  const touches: number[] = [];
  world.on(E_BDWorldEvent.MonsterCloseToPlayer, touches, () => void touches.push(world.gameTime));
  run(world, 1900);
  expect(touches).toHaveLength(2);
  // A precision of -2 lets the gap be off by less than 50 ms, which leaves room for touches
  // falling on frames.
  expect(touches[1] - touches[0]).toBeCloseTo(1000, -2);
  // Slowed down it takes longer, but however much, it goes on.
  const slow = Bonus.amount(monster.attackSpeed, E_NumDepth.TimeSkillBuff, -5);
  run(world, 4100);
  slow.end();
  // splice takes out the touches after the first two while counting them: one in 4.1 seconds of
  // slowness. The array is back at two entries, which the last check of this test relies on.
  expect(touches.splice(2)).toHaveLength(1);
  // While nobody can hurt the player, a hero who stands there is not safe.
  BDHero.reborn(hero as HeroActor);
  player.putImmunePhysicalDamage('test', 1);
  // The hero is put back on the monster before each frame, so walking cannot end the contact.
  for (let i = 0; i < 65; i++) {
    assign(hero, { x: monster.x, y: monster.y });
    runFrame(world);
  }
  expect([touches.length, lost(hero) > 0]).toEqual([2, true]);
});

test('monsters run after the nearest of the player’s side, in view through the crowd, and stop where they touch him', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const monsters = [200, 250, 900].map((x) => addMonster(world, { x }));
  for (const monster of monsters) BDActor.setConfigBaseMoveSpeed(monster, 120);
  run(world, 1000);
  // At 120 units a second the far monster gets from 900 to 780, which is 78 tens. The near two
  // would be at 80 and 130 but may push each other about, so a precision of -1 lets them be off by
  // less than 5 tens.
  expect(monsters.map(({ x }) => Math.round(x / 10))).toEqual([expect.closeTo(8, -1), expect.closeTo(13, -1), 78]);
  run(world, 9000);
  // 0.618 * 40 is 24.72, so the first monster must end within 27.72 of the origin. The others may
  // be held off by the crowd and have to be within 130.
  const reach = 0.618 * 40;
  expect(Math.hypot(monsters[0].x, monsters[0].y)).toBeLessThan(reach + 3);
  expect(monsters.every((one) => BDActor.getActorDistance(one, player) < 130)).toBe(true);
});

test('whoever was left far behind jumps ahead of the player, where the map is open', () => {
  // Starts a new battle for each case, so that one jump cannot influence the next, and gives the
  // monster's place after a single frame.
  const jump = (borders: object, x: number): number[] => {
    const world = startBattle();
    world.bossBattle?.param.fms.parse({ monsterBlinkMove: true });
    const player = addPlayer(world);
    // The borders have to be in place before that frame; an empty object leaves them as
    // startBattle made them.
    Object.assign(world, borders);
    player.move.angle = 90;
    const monster = addMonster(world, { x });
    runFrame(world);
    return [monster.x, monster.y];
  };
  // The limit lies between 849 and 900: the nearer monster stays exactly where it was.
  expect(jump({}, 849)).toEqual([849, 0]);
  const [x, y] = jump({}, 900);
  expect([Math.abs(x) < 185, y > 850 && y < 1220]).toEqual([true, true]);
  // Closed to the sides: below, as long as the player does not go up.
  expect(jump({ moveBorderWidth: 1000 }, 900)[1]).toBeLessThan(-600);
  expect(jump({ moveBorderWidth: 1000, moveBorderHeight: 1000 }, 900)).toEqual([900, 0]);
});

test('who gets a turn while he cannot use it queues again', () => {
  const world = startBattle();
  addPlayer(world);
  const monster = addMonster(world);
  const skill = { skillConfig: { id: 7 }, typeConfig: { isInitiative: 0 } };
  monster.monster.putSkill(7, Object.assign(SBDMonsterSkill.create(), skill as Partial<SBDMonsterSkill>));
  const { releaseList } = world.monsterMgr;
  // Gives up after ten frames, so a monster that does not queue fails the test instead of hanging
  // it.
  const queues = (): boolean => {
    for (let i = 0; i < 10 && releaseList.length === 0; i++) runFrame(world);
    return releaseList.length === 1;
  };
  expect(queues()).toBe(true);
  // From 5000 away the skill is of no use, and within 100 ms the list is empty again. Back at 0
  // the monster must be able to enter it anew; a mark left from the lost turn would keep it out.
  monster.x = 5000;
  run(world, 100);
  expect(releaseList.length).toBe(0);
  monster.x = 0;
  expect(queues()).toBe(true);
});

test('too many common monsters are thinned out, the oldest first; a boss clears the field without reward', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const types = [Elite, ...Array<number>(20).fill(Normal)];
  const monsters = types.map((type) => addMonster(world, { x: 100 }, { type }));
  // A monster not yet dying yields nothing and a dying one its index, so the result shows who goes
  // in order of creation.
  const dying = (): number[] => monsters.flatMap(({ dead }, i) => (dead.type === E_ActorDeadType.UnDead ? [] : i));
  runFrame(world);
  BDMonster.deadLongCreateByLogic(world, 16);
  // 21 monsters against a limit of 16 are five too many. The first call takes three and the second
  // the other two. The elite at index 0 is the oldest, but is spared.
  expect(dying()).toEqual([1, 2, 3]);
  BDMonster.deadLongCreateByLogic(world, 16);
  expect(dying()).toEqual([1, 2, 3, 4, 5]);

  const kills: unknown[] = [];
  world.on(E_BDWorldEvent.KillEnemy, kills, (dead) => void kills.push(dead));
  const boss = addMonster(world);
  boss.monster.isBoss = true;
  world.monsterMgr.bossMonster = boss;
  assign(world.bossBattle, { bossExist: true, bossExistTime: world.gameTime });
  world.dispatch(E_BDWorldEvent.BossExist);
  run(world, 1500);
  // All 21 are reported, even the five thinned out before the listener was added: KillEnemy comes
  // some time after a monster is marked as dying.
  expect([world.getMonsterValues(), kills.length]).toEqual([[boss], monsters.length]);
  hit(player, addMonster(world, { hp: 1 }), 5, BLOW);
  expect(world.monsterMgr.deadMonsterCount).toBe(monsters.length + 1);
});

test('heroes are credited with what they and their creatures kill; monsters leave props, side by side', () => {
  const world = startTeamBattle(E_BattleType.Chapter, [fixturePlayer()]);
  const owner = BDHero.create(world, fixturePlayer().heroMgr.getHero(1001)) as HeroActor;
  const drops = { dropProp: [E_MapPropType.JiTui, E_MapPropType.Magnet], dropOdds: [10_000, 10_000] } as Partial<CDMonster>;
  const monster = addMonster(world, { x: 500, hp: 1 }, drops) as MonsterActor;
  hit(owner, monster, 5, BLOW);
  expect(owner.hero.killEnemyCount).toBe(1);
  run(world, 1500);
  const props = world.getPropValues();
  expect(props.map(({ prop }) => prop.config.id).sort()).toEqual([E_MapPropType.JiTui, E_MapPropType.Magnet]);
  // Divides the ground into squares of 100, counted from where the monster stood: a prop at 620,
  // 30 gives "1 0". Two different squares mean that the props do not lie in a heap.
  const cells = props.map(({ x, y }) => `${Math.floor((x - 500) / 100)} ${Math.floor(y / 100)}`);
  expect(new Set(cells).size).toBe(2);
});

test('a talent keeps the legs for which there is no room', () => {
  const world = startTeamBattle(E_BattleType.Chapter, [fixturePlayer()]);
  // expect.fail() throws, so the talent cannot be null from here on.
  const talents = assign(world.bossBattle?.getTalentSkill(0) ?? expect.fail(), { toDropMonsterNum: 2, leftDropCount: 9 });
  const player = world.ctrlPlayer ?? expect.fail();
  for (let i = 0; i < 8; i++) hit(player, addMonster(world, { x: 900, y: i * 90, hp: 1 }), 5, BLOW);
  run(world, 1500);
  const legs = world.getPropValues().filter(({ prop }) => prop.config.id === E_MapPropType.JiTui);
  // Of the nine legs five lie on the ground and four are still owed, so none got lost.
  expect([legs.length, talents.leftDropCount]).toEqual([5, 4]);
});
