/*
 * Checks how a battle world advances, pauses, ends and is used again. The tests start a world with
 * startBattle, move it on by frames and read its fields or the events it sent. The map of worlds,
 * the world pool, the timers and the battle settings outlive a single test, so the hook after each
 * test destroys the worlds that are still in the map. The cover test and the one that listens on
 * ISync undo their global changes themselves.
 */
import { afterEach, expect, onTestFinished, test } from 'vitest';
import { ISync } from '../../../../src/api/event/ISync';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { Timer } from '../../../../src/api/timer/Timer';
import { assign } from '../../../../src/api/utils/assign';
import { SBDWorld } from '../../../../src/data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BattleMode, E_BattleType, E_BDWorldEvent, E_SyncEvent } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { BDBattleCoverMode } from '../../../../src/wnds/battle/data/utils/BDBattleCoverMode';
import { cellCount } from '../../../../src/wnds/battle/data/utils/cells';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, runFrame, startBattle } from '../../../support/battle';

afterEach(() => {
  // The spread copies the list first, since destroy takes worlds out of worldMap while the loop
  // runs.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

test('an empty world runs by frames, whatever their length, and keeps whole milliseconds', () => {
  const world = startBattle(E_BattleType.Auto, E_BattleMode.AutoFind);
  BDWorld.update(world, 500);
  expect([world.frameIndex, world.frameShowDt]).toEqual([1, world.gameTime]);
  // With the update above this makes 600 frames. At 60 frames a second they last exactly 10,000
  // ms, although a single frame is 16.67 ms long and the calls passed 500 and 3.
  for (let i = 1; i < 600; i++) BDWorld.update(world, 3);
  expect([world.frameIndex, world.gameTime]).toEqual([600, 10_000]);
  // At this speed one runFrame moves the world by two frames, from 600 to 602.
  world.playSpeed = 1;
  runFrame(world);
  expect(world.frameIndex).toBe(602);
  // A negative time runs no frame: the index stays and frameShowDt is no longer positive, while
  // lastFrameShowDt keeps a positive length.
  BDWorld.update(world, -1);
  expect([world.frameIndex, world.frameShowDt > 0, world.lastFrameShowDt > 0]).toEqual([602, false, true]);
});

test('a world waits for its picks and for every key, whatever number it holds', () => {
  const world = startBattle();
  const { bossBattle } = world;
  if (!bossBattle) throw new Error('no boss battle');
  const hasRun = (): boolean => {
    const before = world.frameIndex;
    runFrame(world);
    return world.frameIndex > before;
  };
  bossBattle.talentSkillSelectDone = false;
  expect(hasRun()).toBe(false);
  bossBattle.talentSkillSelectDone = true;
  // The key alone pauses the world. Its number is 0 here, so a check for a truthy value would let
  // the world run.
  world.putPauseGame('guide', 0);
  expect([world.getPauseGame('guide'), hasRun()]).toEqual([0, false]);
  world.removePauseGame('guide');
  // Left over by a pick that is done.
  world.putPauseGame('wait_talent_skill_select_three_skill', 1);
  // The elements are evaluated from left to right, so the size is read after the frame that
  // dropped the key.
  expect([hasRun(), world.pauseGame.size()]).toEqual([true, 0]);
});

test('functions beside the actors run on their own until they are done; deferred calls end the step', () => {
  const world = startBattle();
  const log: string[] = [];
  // Gives a function that logs its name and returns true on its last step, which is the sign to
  // take it off the world.
  const countdown = (name: string, steps: number) => () => {
    log.push(name);
    return --steps === 0;
  };
  BDWorld.putAloneFunc(world, log, countdown('a', 2), null);
  BDWorld.putAloneFunc(world, log, countdown('b', 3), null);
  const again = (): void => {
    log.push('later');
    // Stops asking for another call once the log holds eight entries. A call that is put off from
    // inside a deferred call waits for the next step, as the order of the log shows.
    if (log.length < 8) BDWorld.callLater(world, log, again);
  };
  BDWorld.callLater(world, log, again);
  run(world, 2000);
  // Step one logs a, b, later. In step two a finishes, in step three b does, and the eighth entry
  // ends the chain, so the rest of the two seconds adds nothing.
  expect(log.join(' ')).toBe('a b later a b later b later');
  expect(world.standAloneFunc.size()).toBe(0);
});

test('a listener may end the battle from inside a step: the step ends on whole records, and nothing is left', () => {
  const timers = Timer.active.size;
  const world = startBattle(E_BattleType.Quick);
  const heard: unknown[] = [];
  const id = world.uniqId;
  ISync.on(E_SyncEvent.NewDestroyBDWorld, heard, () => heard.push('gone'));
  // The listener destroys the world and goes on reading it. The destruction has to wait until the
  // step is over: the id still fits, completeTime is still a number, and 'gone' comes last.
  world.on(E_BDWorldEvent.BossFightComplete, heard, (won) => {
    BDWorld.destroy(world);
    heard.push(won, world.isSame(id), world.bossBattle?.completeTime);
  });
  const monster = addMonster(world);
  runFrame(world);
  expect(heard).toEqual([]);
  monster.dead.type = E_ActorDeadType.PlayDeadAni;
  runFrame(world);
  expect(heard).toEqual([true, true, expect.any(Number), 'gone']);
  expect([world.isSame(id), BDWorld.worldMap.size(), BDWorld.runningWorld, Timer.active.size]).toEqual([false, 0, null, timers]);
  // ISync does not belong to the world, so destroying the world does not take this listener away.
  ISync.offCaller(heard);
});

test.each([
  ['the player falls, even with all others', [true, true], false],
  ['the others fall', [false, true], true],
  ['one of each side stands', [false, false], null],
] as const)('side against side: %s', (_, [isPlayerDown, isOtherDown], result) => {
  // The first player decides: if he is down the battle is lost, even when the other side has
  // fallen too. The result may come only once, although the world runs on for several frames.
  const world = startBattle(E_BattleType.Arena);
  const ends: boolean[] = [];
  world.on(E_BDWorldEvent.BossFightComplete, ends, (won) => void ends.push(won));
  const players = [addPlayer(world), addPlayer(world, { x: 200 }, 1)];
  if (isPlayerDown) players[0].dead.type = E_ActorDeadType.Death;
  if (isOtherDown) players[1].dead.type = E_ActorDeadType.Death;
  run(world, 100);
  expect(ends).toEqual(result === null ? [] : [result]);
});

test('the view follows the player, keeps to the map and changes its scale with the world', () => {
  const world = startBattle();
  const player = addPlayer(world, { x: 200 });
  world.viewBorderWidth = 500;
  // The border lies 500 from the middle, and half the screen width must fit inside it. At 750 the
  // centre stops at 500 - 375 = 125, at 900 at 50, and at 1100 the view is wider than the map and
  // stays at 0.
  for (const [width, x] of [
    [750, 125],
    [900, 50],
    [1100, 0],
    [750, 125],
  ]) {
    // The player turns his phone.
    WndMgr.sw = width;
    runFrame(world);
    expect(world.viewCenterX).toBe(x);
  }
  player.x = -900;
  // A border of 0 means no limit, so the view follows the player all the way.
  world.viewBorderWidth = 0;
  runFrame(world);
  expect(world.viewCenterX).toBe(-900);
  const start = world.gameTime;
  // Goes from 1 to 2 in 800 ms of game time. Halfway, after 400 ms, the scale is 1.5; at the end
  // the duration is set back to 0.
  BDWorld.setViewScale(world, 2, 800);
  run(world, 400);
  expect([world.gameTime - start, world.viewSale]).toEqual([expect.closeTo(400, 1), expect.closeTo(1.5, 2)]);
  run(world, 500);
  expect([world.viewSale, world.viewScaleDuration]).toEqual([2, 0]);
});

test('loops over cells of the map end whatever view they are given', () => {
  // Both ends count, so -2 to 2 gives 5 cells. An endless upper end is cut at 256, and a start
  // that is not finite gives no cells at all.
  expect([cellCount(-2, 2), cellCount(0, Infinity), cellCount(-Infinity, Infinity), cellCount(Number.NaN, 1)]).toEqual([5, 256, 0, 0]);
});

test('worlds come from a pool and start as new', () => {
  const world = startBattle();
  addMonster(world);
  run(world, 100);
  BDWorld.destroy(world);
  // The same object comes back from the pool, so whatever destroy or create failed to reset would
  // show up in the next battle.
  const next = SBDWorld.create();
  expect(next).toBe(world);
  expect([next.gameTime, next.actor.size(), next.monster.size(), next.monsterMgr.monsterRvo]).toEqual([0, 0, 0, null]);
  next.destroy();
});

test('the power of a side is not that of the battle before', () => {
  const powers = [100, 7].map((attack) => {
    const world = startBattle();
    const player = addPlayer(world);
    base(player.attackPower, attack);
    // A sum kept from the first battle would give 100 again in the second round.
    const power = BDPlayer.getCampPowerCount(player);
    BDWorld.destroy(world);
    return power;
  });
  expect(powers).toEqual([100, 7]);
});

test('who goes because another is removed is removed with him', () => {
  const world = startBattle();
  // The follower is made first, so a single pass in order of creation would already be beyond him
  // when the leader's removal marks him. One frame still has to remove both.
  const [follower, leader] = [addMonster(world), addMonster(world)];
  world.on(E_BDWorldEvent.ActorDestroy, world, (actor) => {
    if (actor === leader) BDActor.dead(follower, E_ActorDeadType.CanRemove);
  });
  BDActor.dead(leader, E_ActorDeadType.CanRemove);
  runFrame(world);
  expect(world.monster.size()).toBe(0);
});

test('a cover keeps the sides apart, the player safe and the camera still, until it goes; it can be raised again', () => {
  E_BattleConfig.AutoBattleCoverMode = 1;
  // Runs even when an expectation fails, so the setting does not leak into other tests.
  onTestFinished(() => {
    E_BattleConfig.AutoBattleCoverMode = 0;
  });
  const world = startBattle(E_BattleType.Auto, E_BattleMode.AutoFind);
  const [player, monster] = [addPlayer(world, { x: 900 }), addMonster(world, { y: 30 })];
  BDBattleCoverMode.setActorSuper(player);
  // While the cover stands, the player is brought back from 900 to 240 and the monster is pushed
  // from 30 to 220.
  run(world, 1000);
  expect([player.x, monster.y, world.viewCenterX, BDActor.isCanInjury(player)]).toEqual([240, 220, 0, false]);
  // After 5.1 seconds in all the cover is gone: the player may stay at 900, the camera goes to him
  // and he can be hurt.
  run(world, 4100);
  player.x = 900;
  runFrame(world);
  expect([world.viewCenterX > 800, BDActor.isCanInjury(player)]).toEqual([true, true]);
  assign(world.autoBattle?.autoCover, { maskDestroyTime: 0 });
  runFrame(world);
  expect([player.x, BDActor.isCanInjury(player)]).toEqual([240, false]);
});
