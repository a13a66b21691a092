/*
 * Checks the path of a normal attack: a timed action begins, the attack record strikes or fires
 * during it, and a bullet then carries the hit to its targets. BDSkill holds the one action an
 * actor is doing, while the attack records lie in the player's weapon and are stepped separately.
 * The tests therefore release both together and, through the helper fight, move the records and
 * the world in turn. The last two tests send bullets directly, without an attack behind them.
 */
import { expect, test, vi } from 'vitest';
import { type PlayerActor, type SBDActor, SBDNormalAttack } from '../../../../src/data/struct_battle';
import { E_BDActorEvent, E_BulletType, E_NormalAttackFireSubType, E_NormalAttackType, E_NumDepth } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDBullet } from '../../../../src/wnds/battle/data/actors/BDBullet';
import { BDMove } from '../../../../src/wnds/battle/data/actors/BDMove';
import { BDNormalAttack } from '../../../../src/wnds/battle/data/actors/BDNormalAttack';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { BDSkill, NORMAL_ATTACK_SKILL_ID } from '../../../../src/wnds/battle/data/skill/BDSkill';
import { base } from '../../../../src/wnds/battle/data/utils/stats';
import { addMonster, addPlayer, run, runFrame, startBattle } from '../../../support/battle';

const { Rod, Sword, Fist, Fire, Chant } = E_NormalAttackType;

test('actions end with their time, unless somebody holds them; what was cut short has a negative number', () => {
  const monster = addMonster(startBattle());
  const { releaseSkill, world } = monster;
  const log: unknown[] = [];
  monster.on(E_BDActorEvent.StopReleaseSkill, log, (cutShort, skillId) => void log.push(cutShort, skillId));
  // Returns the running number of the action, which starts at 1.
  expect(BDSkill.release(monster, 7, 300)).toBe(1);
  releaseSkill.putSpecial('held', 1);
  // Twice the length of the action has passed, but the held entry keeps it going. Once that is
  // gone, the next frame ends it and reports false, for not cut short.
  run(world, 600);
  expect([releaseSkill.doing, releaseSkill.actionCD]).toEqual([true, 300]);
  releaseSkill.removeSpecial('held');
  runFrame(world);
  expect([releaseSkill.doing, releaseSkill.lastReleaseSkillId, log]).toEqual([false, 7, [false, 7]]);

  BDSkill.release(monster, 8, 300);
  run(world, 100);
  // Replaced without a word, and for the time that the former one had.
  BDSkill.release(monster, 9, 5000);
  expect([releaseSkill.lastReleaseSkillId, releaseSkill.passTime, log.length]).toEqual([8, 0, 2]);
  run(world, 100);
  BDSkill.stopRelease(monster);
  // The actions of this test were numbered 1 to 3. Cutting the third short turns its number into
  // -3, and the next release continues with 4.
  expect([releaseSkill.releaseIndex, log.slice(2)]).toEqual([-3, [true, 9]]);
  expect(BDSkill.release(monster, 9, 300)).toBe(4);
});

test('the names of attacks', () => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const named = (text: string) => {
    const type = BDNormalAttack.getType(text);
    return [type, BDNormalAttack.getSubType(type, text)];
  };
  // Spaces around a name do not matter. An unknown name falls back to Fist and is the only one to
  // log an error.
  expect([' 挥剑 ', '持枪', '射击', '?'].map(named)).toEqual([
    [Sword, 0],
    [Rod, 0],
    [Fire, E_NormalAttackFireSubType.Gun],
    [Fist, 0],
  ]);
  expect(error).toHaveBeenCalledTimes(1);
});

/** Somebody of reach 100 in the middle of a battle, and a monster right of him. */
function duel(distance = 80): { hero: PlayerActor; monster: SBDActor; attack(type: E_NormalAttackType, count?: number): void } {
  const world = startBattle();
  const monster = addMonster(world, { x: distance, size: 20 });
  const hero = addPlayer(world, { size: 20 });
  base(hero.attackDistance, 100);
  run(world, 50);
  const attack = (type: E_NormalAttackType, hitCount = 1): void => {
    const [filter, bulletHit] = [BDPlayer.filterTarget, BDBullet.processBulletMultipleTarget];
    // The target stands inside the reach of 100 by default; the tests of bullets place it at 200.
    const made = BDNormalAttack.create(hero, { target: monster, type, hitCount, power: 10, filter, bulletHit });
    // Both steps are needed: fight updates the attacks that lie in this map, and the released
    // action gives the attack its time, so that stopping the action also stops the blow.
    hero.player.weapon.putNormalAttack(made.uniqId, made);
    BDSkill.release(hero, NORMAL_ATTACK_SKILL_ID, 400, '', made);
  };
  return { hero, monster, attack };
}
/** His own system is not part of these tests. */
function fight(hero: PlayerActor, ms: number): void {
  // Frames last 16.67 ms, so the sum may end a fraction short of the target. The 1 ms of tolerance
  // prevents an extra frame: 100 ms are six.
  for (const end = hero.world.gameTime + ms; hero.world.gameTime < end - 1; ) {
    BDNormalAttack.update(hero, hero.player.weapon.normalAttack);
    runFrame(hero.world);
  }
}

test('a blow strikes once after its wind-up, and not at all when it is cut short', () => {
  const { hero, monster, attack } = duel();
  const hits: number[] = [];
  const start = hero.world.gameTime;
  monster.on(E_BDActorEvent.ReceiveHit, hits, (hit) => void hits.push(hit.power, Math.round(hero.world.gameTime - start)));
  hero.on(E_BDActorEvent.NormalAttackHitTarget, hits, () => void hits.push(-1));
  attack(Sword);
  fight(hero, 600);
  // The precision of -2 allows a difference of less than 50 ms. The -1 stands last, so the
  // attacker hears of the hit only after the target has received it.
  expect(hits).toEqual([10, expect.closeTo(200, -2), -1]);
  attack(Sword);
  fight(hero, 100);
  BDSkill.stopRelease(hero);
  // Stopping the action does not remove the attack at once; a later update finds it cut short and
  // takes it out without a hit.
  expect(hero.player.weapon.normalAttack.size()).toBe(1);
  fight(hero, 300);
  expect([hits.length, hero.player.weapon.normalAttack.size()]).toEqual([3, 0]);
  expect(SBDNormalAttack.POOL.length).toBeGreaterThan(0);
});

test('a shot sends a bullet of the kind that a listener wants, a chant a fan that closes in on its target', () => {
  const { hero, monster, attack } = duel(200);
  const bullets: SBDActor[] = [];
  // The listener answers by filling the array it is given, and the bullet is then made with that
  // kind.
  hero.on(E_BDActorEvent.NormalAttack_FireBulletType, bullets, (answer) => void answer.push(E_BulletType.Hero_HouYi));
  hero.on(E_BDActorEvent.NormalAttack_ProcessBullet, bullets, (bullet) => void bullets.push(bullet));
  const log: string[] = [];
  monster.on(E_BDActorEvent.ReceiveHit, log, (hit) => void log.push(`${hit.power}`));
  attack(Fire);
  fight(hero, 100);
  expect(bullets.map((one) => [one.bullet?.bulletType, one.move.speedV, Math.round(one.move.angle)])).toEqual([
    [E_BulletType.Hero_HouYi, 500, 0],
  ]);
  // Empties the array in place, as the listener above goes on pushing into this same one.
  bullets.length = 0;
  attack(Chant, 3);
  // Rounding to steps of 20 hides the small turn: -57 becomes -60. Adding 0 turns -0 into 0, which
  // toEqual would otherwise tell apart.
  fight(hero, 100);
  // They have begun to turn towards the target.
  expect(bullets.map((one) => Math.round(one.move.angle / 20) * 20 + 0)).toEqual([-60, 0, 60]);
  for (const one of bullets) BDActor.setWidthHeight(one, 20, 20);
  fight(hero, 2000);
  // At least three, because the single shot fired before may land in the same time.
  expect(log.length).toBeGreaterThanOrEqual(3);
});

test('shots fly past those of a rival to the rival himself', () => {
  const world = startBattle();
  const [player, rival] = [0, 1].map((side) => addPlayer(world, { x: 400 * side, size: 40 }, side));
  // The shots start 400 apart and fly towards each other on one line, so they meet halfway. In one
  // second each covers 600, enough to reach the other player.
  for (const [by, angle] of [[player, 0] as const, [rival, 180] as const]) {
    const shot = BDBullet.create(by, null, 100, BDPlayer.filterTarget, BDBullet.processBulletMultipleTarget);
    BDActor.setWidthHeight(shot, 30, 30);
    BDActor.setConfigBaseMoveSpeed(shot, 600);
    BDMove.setMoveAngle(shot, angle);
    BDActor.addActor(shot);
  }
  run(world, 1000);
  expect([player, rival].map(({ living }) => living.maxHpV - living.hp)).toEqual([100, 100]);
});

test('bullets hit each target once, ask before each hit, and end with the last one or out of view', () => {
  const world = startBattle();
  const player = addPlayer(world, { x: -100 });
  const monsters = [0, 30, 60, 90].map((x) => addMonster(world, { x, size: 20 }));
  const shoot = (targets: number): SBDActor => {
    const shot = BDBullet.create(player, null, 100, BDPlayer.filterTarget, BDBullet.processBulletMultipleTarget);
    shot.bullet.attackMaxCount = targets;
    BDActor.setWidthHeight(shot, 10, 10);
    BDActor.setConfigBaseMoveSpeed(shot, 600);
    BDMove.setMoveAngle(shot, 0);
    BDActor.addActor(shot);
    return shot;
  };
  const lost = (): number[] => monsters.map(({ living }) => living.maxHpV - living.hp);
  const shot = shoot(3);
  shot.on(E_BDActorEvent.BulletHitTargetBefore, shot, ({ bullet }, target) => {
    // A rate of 0 leaves the power as it is, so the losses are 100, 50 and 100. It is set before
    // each hit, or the half of the second monster would stay for the third.
    bullet.powerRate = target === monsters[1] ? 0.5 : 0;
  });
  run(world, 1000);
  expect(lost()).toEqual([100, 50, 100, 0]);
  // A limit of 0 still lets the bullet hit one target, after which it is gone.
  const id = shoot(0).uniqId;
  run(world, 1000);
  expect([lost()[0], world.getActor(id)]).toEqual([200, null]);
  const last = shoot(99);
  // Lifted away from the monsters, it can end only by leaving the view. Until then the world holds
  // six actors: the player, four monsters and the shot.
  last.y = 300;
  run(world, 200);
  expect(world.actor.size()).toBe(6);
  run(world, 1500);
  expect(world.actor.size()).toBe(5);
  // The speed given to the shots must not end up on the player who fired them.
  expect(player.move.speed.getV(E_NumDepth.Final)).toBe(0);
});
