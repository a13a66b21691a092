/*
 * Checks states that an actor suffers for a time: frost, vertigo, sleep, bleeding and slowing.
 * Frost keeps an end time per sender, under the sender's `uniqId`, and holds until the latest has
 * passed, while the kind of target decides at the moment of adding whether a state is taken at
 * all. Each test builds its own world, adds states, and reads the outcome from end times, world
 * events or `BDBuff.isHaveDebuff`.
 */
import { expect, test } from 'vitest';
import { E_BDWorldEvent, E_MonsterType, E_NumDepth } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDBlood } from '../../../../src/wnds/battle/data/actors/time_effect/BDBlood';
import { BDBuff } from '../../../../src/wnds/battle/data/actors/time_effect/BDBuff';
import { BDFrost, BDSleep, BDVertigo, E_TimedMode } from '../../../../src/wnds/battle/data/actors/time_effect/timedStates';
import { Bonus } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, startBattle } from '../../../support/battle';

test('a state lasts until the last of its senders has run out', () => {
  const world = startBattle();
  const [a, b, target] = [addMonster(world), addMonster(world), addMonster(world)];
  const log: [string, number][] = [];
  world.on(E_BDWorldEvent.FrostExist, log, () => void log.push(['frozen', world.gameTime]));
  world.on(E_BDWorldEvent.FrostDisappear, log, () => void log.push(['free', Math.ceil(world.gameTime)]));
  BDFrost.add(a, target, 500);
  BDFrost.add(b, target, 800);
  // A shorter frost from the same sender does not cut the first one: the end time of `a` stays
  // 500.
  BDFrost.add(a, target, 200);
  expect([target.frost.getEndTime(a.uniqId), BDActor.canReleaseSkill(target)]).toEqual([500, false]);
  run(world, 2000);
  expect(log).toEqual([
    ['frozen', 0],
    ['free', 800],
  ]);
  BDFrost.add(a, target, 3000);
  // The number is a point of game time, not a span. The world stands at about 2000, so `Replace`
  // brings the end forward from 3000 to 2100, which the default mode would not do.
  BDFrost.add(a, target, 2100, E_TimedMode.Replace);
  // The only sender's renewal is told again.
  expect([target.frost.getEndTime(a.uniqId), log.length]).toEqual([2100, 4]);
});

test('players, elites and bosses only suffer what they do to themselves', () => {
  const world = startBattle();
  const [sender, player, elite] = [addMonster(world), addPlayer(world), addMonster(world, {}, { type: E_MonsterType.Elite })];
  for (const target of [player, elite]) BDVertigo.add(sender, target, 500);
  // The same player who shrugged off the foreign vertigo does fall asleep by his own hand.
  BDSleep.add(player, player, 500);
  expect([player, elite].map((one) => one.vertigo.endTime.size())).toEqual([0, 0]);
  expect(BDActor.canReleaseSkill(player)).toBe(false);
});

// The steps shift the start of the bleeding, and ticks are measured from that start, so the result
// must not depend on when it began.
test.each([0, 1, 2])('bleeding ticks at its interval, its last moment included, begun after %i steps', (steps) => {
  const world = startBattle();
  const [sender, target] = [addPlayer(world), addMonster(world)];
  for (let i = 0; i < steps; i++) run(world, 10);
  const ticks: number[] = [];
  const start = world.gameTime;
  const tick = (): void => void ticks.push(Math.round(world.gameTime - start));
  // The second call extends the first instead of adding another bleeding: one item, four ticks
  // rather than six, and the tick at 2000 still falls although it is also the end.
  BDBlood.add(sender, target, start + 1000, 500, tick);
  BDBlood.add(sender, target, start + 2000, 500, tick);
  expect([target.bleed.item.size(), BDBuff.isHaveDebuff(target)]).toEqual([1, true]);
  run(world, 3000);
  expect([ticks, target.bleed.item.size()]).toEqual([[500, 1000, 1500, 2000], 0]);
});

test('only a timed slow is a debuff of the speed', () => {
  const monster = addMonster(startBattle());
  BDActor.setConfigBaseMoveSpeed(monster, 100);
  const bonus = Bonus.share(monster.move.speed, E_NumDepth.TimeSkillBuff, 0.5);
  expect(BDBuff.isHaveDebuff(monster)).toBe(false);
  // The bonus stays the same object at the same depth; its sign alone turns it into a debuff.
  bonus.set(-0.5);
  expect(BDBuff.isHaveDebuff(monster)).toBe(true);
});
