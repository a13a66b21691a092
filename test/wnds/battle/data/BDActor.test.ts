/*
 * Checks how actors in a battle take hits and healing, die, move and get their size. Each test
 * starts its own world and changes actors through BDActor, BDMove or bonuses on their stats. What
 * happens right away is compared with what comes only at the end of a step, which is why the calls
 * to run and runFrame stand exactly where they do.
 */
import { expect, test, vi } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { type SBDActor, SBDHealing, SBDHit } from '../../../../src/data/struct_battle';
import { art } from '../../../../src/engine';
import { E_ActorDeadType, E_BattleType, E_BDActorEvent, E_BDHPType, E_BDWorldEvent, E_NumDepth } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMove } from '../../../../src/wnds/battle/data/actors/BDMove';
import { Bonus } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, runFrame, startBattle } from '../../../support/battle';

type HitFields = Partial<Pick<SBDHit, 'crit' | 'forceKill' | 'isPayment' | 'power' | 'sender' | 'showDelZero' | 'skip'>>;

/**
 * Sends one hit with only the fields that matter to a test; they are assigned last and so win over
 * deadSkill. The result tells whether the hit took any HP.
 */
function strike(target: SBDActor, fields: HitFields): boolean {
  return BDActor.receiveHit(target, Object.assign(SBDHit.create(), { deadSkill: true }, fields));
}

// Columns are the name, the HP at the start, the hit, a change to the target, and the HP left. A
// protecting share of 2 would swallow all of a power of 100, yet 20 gets through, so the share
// ends at 0.8. Protection of 10 against a power of 5 still leaves 1. Against a boss forceKill is
// ignored and the plain power of 20 counts. A payment of 53 from 50 HP stops at 1.
test.each<[string, number, HitFields, (target: SBDActor) => void, number]>([
  ['fractions are dropped', 500, { power: 7.9 }, () => {}, 493],
  ['the share that protects has a cap', 500, { power: 100 }, (a) => Bonus.amount(a.injuryFreeRate, E_NumDepth.Equip, 2), 480],
  ['protection leaves a power of 1', 500, { power: 5 }, (a) => Bonus.amount(a.injuryFreeNum, E_NumDepth.Equip, 10), 499],
  ['a power of 1 is not weakened', 500, { power: 1 }, (a) => Bonus.amount(a.injuryFreeNum, E_NumDepth.Equip, 10), 499],
  ['some count hits', 5, { power: 900 }, (a) => a.living && (a.living.hpType = E_BDHPType.BeHitTime), 4],
  ['an execution kills', 500, { power: 20, forceKill: true }, () => {}, 0],
  ['but no boss', 500, { power: 20, forceKill: true }, (a) => a.monster && (a.monster.isBoss = true), 480],
  ['immunity to magic does not help', 500, { power: 20 }, (a) => a.putImmuneMagicDamage('test', 1), 480],
  ['immunity to blows does', 500, { power: 20 }, (a) => a.putImmunePhysicalDamage('test', 1), 500],
  ['a price is never deadly', 50, { power: 53, isPayment: true }, () => {}, 1],
])('hits: %s', (_, hp, fields, prepare, left) => {
  const target = addMonster(startBattle(), { hp });
  prepare(target);
  expect([strike(target, fields), target.living.hp]).toEqual([left !== hp, left]);
});

test('listeners are asked before anything is taken, and their answers count at once', () => {
  const world = startBattle();
  const [player, target] = [addPlayer(world), addMonster(world)];
  const log: string[] = [];
  // Makes a listener that notes its name and checks who is hit and by whom. The one called sender
  // also doubles the power on the hit itself, so whoever comes later sees the new value.
  const hear = (name: string) => (receiver: SBDActor, hit: SBDHit) => {
    log.push(name);
    if (name === 'sender') hit.power *= 2;
    expect([receiver.uniqId, hit.sender?.uniqId]).toEqual([target.uniqId, player.uniqId]);
  };
  target.on(E_BDActorEvent.CheckCrit, log, hear('crit?'));
  world.on(E_BDWorldEvent.CheckForceKill, log, hear('kill?'));
  target.on(E_BDActorEvent.ProcessHit, log, () => void log.push('receiver'));
  player.on(E_BDActorEvent.ProcessToHit, log, hear('sender'));
  world.on(E_BDWorldEvent.ProcessActorHit, log, hear('world'));
  target.on(E_BDActorEvent.ReceiveHit, log, (hit, hp, before) => void log.push(`${hit.power}: ${before} to ${hp}`));
  strike(target, { sender: player, power: 10 });
  // The power of 10 is doubled before HP are touched, so ReceiveHit reports 20 and a fall from
  // 1000 to 980.
  expect(log).toEqual(['crit?', 'kill?', 'receiver', 'sender', 'world', '20: 1000 to 980']);
});

test('a hit that a shield takes may still show a zero; what it carries is announced all the same', () => {
  const world = startBattle();
  const target = addMonster(world);
  const log: unknown[] = [];
  world.on(E_BDWorldEvent.ActorReceiveHit, log, (_, hit) => void log.push(hit.power));
  world.on(E_BDWorldEvent.Crit, log, () => void log.push('crit'));
  // With skip the hit takes nothing and strike returns false, but showDelZero still has it
  // announced, with its power set to 0 and before the critical hit.
  expect(strike(target, { power: 30, skip: true, showDelZero: true, crit: true })).toBe(false);
  expect([log, target.living.hp]).toEqual([[0, 'crit'], 1000]);
});

test('HP follow their maximum, and who has fallen stays down', () => {
  const target = addMonster(startBattle(), { hp: 100 });
  const { living } = target;
  strike(target, { power: 20 });
  // Moves the maximum through the bonus, as the base is 100. NaN comes back if the maximum isn't
  // the one asked for, so a wrong maximum can't pass unnoticed.
  const hpAt = (maximum: number): number => {
    more.set(maximum - 100);
    return living.maxHpV === (maximum || 0) ? living.hp : Number.NaN;
  };
  const more = Bonus.amount(living.maxHp, E_NumDepth.Equip, 0);
  // After the hit 80 of 100 HP are left, and this share of 0.8 is kept: 120 of 150, then 160 of
  // 200. A maximum of 0 leaves 1 HP, so a change of the maximum alone doesn't kill.
  expect([hpAt(150), hpAt(200), hpAt(0)]).toEqual([120, 160, 1]);
  strike(target, { power: 20 });
  expect([living.hp, hpAt(500)]).toEqual([0, 0]);
});

test('a killer is rewarded when the dying is over, and only if he is still the same', () => {
  const world = startBattle();
  const [player, first, second] = [addPlayer(world), addMonster(world), addMonster(world, {}, { id: 7 })];
  const log: unknown[] = [];
  // Kept beforehand, because once the dying is over the object no longer answers to this id.
  const id = first.uniqId;
  player.on(E_BDActorEvent.KillEnemy, log, (dead) => void log.push(dead.uniqId));
  first.on(E_BDActorEvent.Dead, log, () => void log.push('dying'));
  strike(first, { sender: player, power: 5000 });
  // After 500 ms the death animation still plays, so only Dead has been heard. KillEnemy follows
  // within the next 200 ms, when the monster leaves the world.
  run(world, 500);
  expect([log, first.dead.type]).toEqual([['dying'], E_ActorDeadType.PlayDeadAni]);
  run(world, 200);
  expect(log).toEqual(['dying', id]);
  expect([world.getMonster(id), first.isSame(id), world.monsterMgr.killMonsterCount]).toEqual([null, false, 1]);

  strike(second, { sender: player, power: 5000 });
  // The killer leaves while his victim is still dying. He gets no KillEnemy, yet the kill counts
  // for the monster with id 7.
  world.removeActor(player.uniqId);
  run(world, 1000);
  expect([log.length, world.monsterMgr.getKillMonster(7)]).toEqual([2, 1]);
});

test('the local player dies at the end of the step, unless somebody heals him in it; others at once', () => {
  const world = startBattle(E_BattleType.Arena);
  const [player, other] = [addPlayer(world), addPlayer(world, { x: 99 }, 1)];
  const dead: number[] = [];
  world.on(E_BDWorldEvent.PlayerDead, dead, (one) => void dead.push(one.campIndex));
  world.on(E_BDWorldEvent.BossFightComplete, dead, () => {});
  strike(player, { power: 5000 });
  // Undoes the death within the same step, so the end of the step finds a living player and no
  // PlayerDead is sent.
  player.living.hp = 10;
  player.dead.type = E_ActorDeadType.UnDead;
  runFrame(world);
  expect(dead).toEqual([]);
  strike(player, { power: 5000 });
  expect(dead).toEqual([]);
  // The other player has camp 1 and is reported without waiting for the frame; the local one, camp
  // 0, follows only after runFrame.
  strike(other, { power: 5000 });
  expect(dead).toEqual([1]);
  runFrame(world);
  expect(dead).toEqual([1, 0]);
});

test('healing grows by its rates, ends at the maximum and does not raise the dying', () => {
  const world = startBattle();
  const player = addPlayer(world);
  // Needs a new SBDHealing for each call, since receiveHealing destroys the one it is given.
  const heal = (num: number): number => {
    const healing = assign(SBDHealing.create(), { num });
    BDActor.receiveHealing(player, healing);
    expect(healing.destroyed).toBe(true);
    return player.living.hp;
  };
  Bonus.amount(world.chapterBuff.healHpRate, E_NumDepth.Config, 0.2);
  Bonus.amount(player.living.healRate, E_NumDepth.Equip, 0.5);
  player.living.hp = 1;
  // The two rates multiply: 100 * 1.2 * 1.5 = 180, which on top of 1 HP makes 181. The second
  // healing would go far beyond the maximum and ends at 1000.
  expect([heal(100), heal(10_000)]).toEqual([181, 1000]);
  strike(player, { power: 5000 });
  expect(heal(100)).toBe(0);
});

test('speeds that are slowed below zero crawl on, and a slow shows until it ends', () => {
  const world = startBattle();
  const monster = addMonster(world);
  const log: string[] = [];
  world.on(E_BDWorldEvent.SlowDownExist, log, () => void log.push('slow'));
  world.on(E_BDWorldEvent.SlowDownDisappear, log, () => void log.push('over'));
  BDActor.setConfigBaseMoveSpeed(monster, 60);
  BDMove.setMoveAngle(monster, 0);
  BDMove.activeMoveBySpeed(monster);
  expect(monster.x).toBeCloseTo(1);
  // A share of -2 would push the speed below zero; it is held at 0.1 instead, so the monster never
  // walks backwards.
  const slow = Bonus.share(monster.move.speed, E_NumDepth.TimeSkillBuff, -2);
  run(world, 50);
  expect([monster.move.speedV, monster.move.speedFinal]).toEqual([expect.closeTo(0.1), expect.closeTo(0.1)]);
  // Ending the bonus brings back the full 60. Each of the two events is heard once, not once per
  // frame.
  slow.end();
  run(world, 50);
  expect([monster.move.speedFinal, log]).toEqual([60, ['slow', 'over']]);
});

test('sizes and lengths come from the art manifest, and the views hear of an actor at the end of the step', () => {
  // The manifest alone supplies size and frame count here, as the loader returns no picture.
  art.open({ 'plist/monster/5': { size: [100, 50], frames: { dead: 20 } } }, () => null);
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const world = startBattle();
  const seen: unknown[] = [];
  world.on(E_BDWorldEvent.ActorCreate, seen, (actor) => void seen.push(actor.width, actor.height));
  // A scale of 20_000 doubles the art, so 10_000 is its natural size: 100 by 50 becomes 200 by
  // 100. The size of 0 leaves the measure to the manifest.
  addMonster(world, { size: 0 }, { id: 5, scale: 20_000 });
  // ActorCreate is held back until the frame runs, so nothing has been heard yet.
  expect(seen).toEqual([]);
  runFrame(world);
  expect([seen, warn.mock.calls]).toEqual([[200, 100], []]);
});
