import { expect, test } from 'vitest';
import { HashMap } from '../../../../src/api/struct/HashMap';
import { assign } from '../../../../src/api/utils/assign';
import { CDSummoned } from '../../../../src/data/excel';
import { type SBDActor, SBDCircle, SBDSummoned, SBDWarnZone } from '../../../../src/data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BulletType, E_NumDepth, E_SummonedConfigId } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { BDTriggerCondition } from '../../../../src/wnds/battle/data/buff/BDTriggerCondition';
import { BDTriggerTarget } from '../../../../src/wnds/battle/data/buff/BDTriggerTarget';
import { CampBonus } from '../../../../src/wnds/battle/data/utils/CampBonus';
import { forWhile, hit, place, runBeside, setCircle, setRect, shoot, strike, sweep } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, addPlayer, run, runFrame, startBattle } from '../../../support/battle';

const BLOW = { type: E_BattleSkillType.Hero, id: 100 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

test('a zone strikes everybody in it, again only after a while or never', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const [near, far] = [addMonster(world, { x: 50 }), addMonster(world, { x: 300 })];
  runFrame(world);
  const zone = SBDWarnZone.create();
  setCircle(world, zone, 100);
  const marks = new HashMap<number, number>();
  expect([strike(player, zone, 10, BLOW, marks), strike(player, zone, 10, BLOW, marks), strike(player, zone, 10, BLOW)]).toEqual([1, 0, 1]);
  run(world, 500);
  expect([strike(player, zone, 10, BLOW, marks, 600), strike(player, zone, 10, BLOW, marks, 400)]).toEqual([0, 1]);
  place(world, zone, far);
  // A monster strikes the player's side.
  expect([strike(player, zone, 7, BLOW), strike(near, zone, 7, BLOW)]).toEqual([1, 0]);
  expect([lost(near), lost(far), lost(player)]).toEqual([30, 7, 0]);
  zone.circle = null;
  setRect(world, zone, 400, 20, true);
  place(world, zone, player);
  expect([strike(near, zone, 7, BLOW), lost(player)]).toEqual([1, 7]);
});

test('shots find their targets and tell what they did', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const monsters = [100, 200, 300].map((x) => addMonster(world, { x }));
  const struck: SBDActor[] = [];
  const shot = { ...BLOW, kind: E_BulletType.MonsterLine, power: 10, speed: 600, size: [20, 20] as const, targets: 2 };
  shoot(player, { ...shot, angle: 0, also: (target) => void struck.push(target) });
  const late = shoot(player, { ...shot, angle: 180, life: 200 });
  const { uniqId } = late;
  const chasing = shoot(player, { ...shot, angle: 90, targets: 1, follow: monsters[2], at: { x: 300, y: -200 } });
  expect([chasing.x, chasing.y]).toEqual([300, -200]);
  run(world, 150);
  expect(late.isSame(uniqId)).toBe(true);
  run(world, 1000);
  expect([monsters.map(lost), struck, late.isSame(uniqId)]).toEqual([[10, 10, 10], monsters.slice(0, 2), false]);
});

test('effects that go on by themselves end when they are done, with the world, or with whoever replaces them', () => {
  const world = startBattle();
  const circles = [1, 2, 3].map(() => SBDCircle.create());
  const ids = circles.map(({ uniqId }) => uniqId);
  const isThere = (): boolean[] => circles.map((circle, i) => circle.isSame(ids[i]));
  for (const circle of circles) runBeside(world, circle, (one) => ++one.r === 3 && one === circles[0]);
  run(world, 40);
  circles[1].destroy();
  run(world, 40);
  expect([isThere(), circles[2].r]).toEqual([[false, false, true], 6]);
  BDWorld.destroy(world);
  expect(isThere()).toEqual([false, false, false]);

  const effects = new HashMap<number, SBDCircle>();
  for (const r of [1, 2, 3]) effects.put(r, assign(SBDCircle.create(), { r }));
  sweep(effects, (circle, most) => --circle.r < most, 1);
  expect(effects.getKeys()).toEqual([2, 3]);
});

test('what an actor has for a while ends with the time, and not on whoever uses its record next', () => {
  const world = startBattle();
  const [stays, goes] = [addMonster(world), addMonster(world)];
  const log: string[] = [];
  const name = (actor: SBDActor): string => (actor === stays ? 'stays' : 'goes');
  for (const actor of [stays, goes]) {
    forWhile(
      actor,
      300,
      (one) => void log.push(`${name(one)} on`),
      (one) => void log.push(`${name(one)} off`),
    );
  }
  run(world, 200);
  BDActor.destroy(goes);
  addMonster(world);
  run(world, 80);
  expect(log).toEqual(['stays on', 'goes on']);
  run(world, 50);
  expect(log.slice(2)).toEqual(['stays off']);
});

test('a bonus for a side reaches those who are there and those who come, and goes with its source', () => {
  const world = startBattle();
  const player = addPlayer(world, { hp: 100 });
  const foe = addPlayer(world, {}, 1);
  let share = 0.5;
  const kind = { of: (actor: SBDActor) => actor.attackPower, depth: E_NumDepth.FixedSkillBuff, value: () => share };
  const source = addPlayer(world);
  const bonus = new CampBonus(source, kind);
  const unit = addMonster(world) as SBDActor;
  const summoned = assign(SBDSummoned.create(), {
    config: Object.assign(new CDSummoned(), { id: E_SummonedConfigId.GeDouTu }),
    belongActor: source,
  });
  assign(unit, { monster: null, summoned, camp: player.camp });
  runFrame(world);
  const powers = (): number[] => [source, unit, foe].map((actor) => actor.attackPowerV);
  expect(powers()).toEqual([0.5, 0.5, 0]);
  share = 2;
  bonus.refresh();
  expect(powers()).toEqual([2, 2, 0]);
  BDActor.destroy(source);
  expect(unit.attackPowerV).toBe(0);
});

test('triggers count blows, skills and kills', () => {
  const world = startBattle();
  const player = addPlayer(world);
  const log: unknown[] = [];
  const strikePlayer = (power: number): void => hit(addMonster(world), player, power, BLOW);
  BDTriggerCondition.delHp(player, 0.1, true, () => void log.push('hurt'));
  strikePlayer(60);
  strikePlayer(60);
  strikePlayer(60);
  expect(log).toEqual(['hurt']);
  BDTriggerCondition.releaseSkill(player, () => void log.push('skill'));
  for (const skill of [1, 100]) player.dispatch(E_BDActorEvent.StartReleaseSkill, skill);
  BDTriggerCondition.killEnemy(player, 2, 0, 1000, (isReset) => void log.push('kill', isReset));
  const kill = (times: number): void => {
    for (let i = 0; i < times; i++) hit(player, addMonster(world, { hp: 1 }), 5, BLOW);
    run(world, 2000);
  };
  kill(5);
  kill(1);
  expect(log).toEqual(['hurt', 'skill', 'kill', false]);
  kill(1);
  expect(log.slice(4)).toEqual(['kill', false]);
});

test('an aura affects each one once in its time', () => {
  const world = startBattle();
  const [player, monster] = [addPlayer(world), addMonster(world)];
  const log: unknown[] = [];
  const pull = BDTriggerTarget.justOnceInDuration(
    player,
    500,
    (found) => void found.put(monster.uniqId, monster),
    (target, on) => void log.push(target === monster && on),
  );
  pull();
  pull();
  run(world, 400);
  pull();
  expect(log).toEqual([true]);
  run(world, 200);
  pull();
  expect(log).toEqual([true, false, true]);
});
