// The skills that elites and bosses release, each started by hand.
import { afterEach, beforeAll, expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import { CDMonster, CDMonsterSkill, CDMonsterSkillType } from '../../../../src/data/excel';
import type { MonsterActor, PlayerActor, SBDActor, SBDWorld } from '../../../../src/data/struct_battle';
import { FolderFiles } from '../../../../src/engine/assets/FolderFiles';
import { E_BattleSkillType, E_BDActorEvent, E_BDWorldEvent, E_BulletType } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDMonster } from '../../../../src/wnds/battle/data/actors/BDMonster';
import { BDVertigo } from '../../../../src/wnds/battle/data/actors/time_effect/timedStates';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { BDSkill } from '../../../../src/wnds/battle/data/skill/BDSkill';
import { BDMonsterSkill } from '../../../../src/wnds/battle/data/skill/monster/BDMonsterSkill';
import { hit, openZone, setCircle, setRect } from '../../../../src/wnds/battle/data/utils/effects';
import { addPlayer, run, runFrame, startBattle } from '../../../support/battle';
import { setRows } from '../../../support/tables';

/**
 * The numbers of each skill under its type. Their order is what the skill reads, so none may be
 * moved. The tests below give times and distances that fit these values and have to change with
 * them.
 */
const SKILLS: Record<number, number[]> = {
  109: [4, 600, 800, 20_000, 30],
  110: [120, 220, 20_000, 600, 3],
  112: [1, 0, 600, 20_000, 2],
  114: [1000, 120, 700, 900, 20_000],
  115: [1, 0, 600, 20_000, 1, 3000],
  116: [140, 500, 800, 600, 20_000, 2],
  117: [1, 60, 20, 20_000, 420, 500, 300],
  118: [5, 1000, 1, 1000, 5000],
  121: [1, 0, 3, 900, 160, 20_000, 600, 400],
  124: [4, 0, 2, 1000, 20, 20_000, 320, 1],
  126: [120, 900, 5000, 1, 500, 20_000],
  127: [4, 45, 220, 260, 20_000, 2000],
  128: [4, 7000, 0, 2],
  129: [2000, 20_000, 800],
  130: [600, 1, 700, 1, 0, 1, 0, 20_000, 900, 0, 400, 2000],
};

beforeAll(() => {
  new FolderFiles().open();
  const types = Object.keys(SKILLS).map(Number);
  // Type and id are the same number in both skill tables, so a test can name a skill by its type
  // alone.
  setRows(
    CDMonsterSkillType,
    types.map((id) => ({ id, isInitiative: 1 })),
  );
  setRows(CDMonster, [{ id: 1, weight: 1 }]);
  setRows(
    CDMonsterSkill,
    types.map((type) => ({ id: type, type, pa: SKILLS[type] })),
  );
});
afterEach(() => {
  // The list is copied first, so that destroying a world cannot disturb the walk through the map.
  for (const world of [...BDWorld.worldMap.getValues()]) BDWorld.destroy(world);
});

/**
 * What a test works with. The listener keeps writing to the one losses array, so a test may empty
 * it but cannot put another in its place.
 */
interface Field {
  readonly world: SBDWorld;
  readonly player: PlayerActor;
  readonly monster: MonsterActor;
  /** HP that the player has lost, and when. */
  readonly losses: [number, number][];
  release(): void;
}

/** A monster with an attack of 50, that touches nobody by itself, and a player who does nothing. */
function meet(type: number, at = { x: 100, y: 0 }): Field {
  const world = startBattle();
  const player = addPlayer(world, { hp: 1e6 });
  // No movement and a pause of 1e9 between attacks leave the skill as the only thing that this
  // monster does.
  const row = { id: 7, name: '', type: 0, weight: 10, moveSpeed: 0, skill1: type, attack1Speed: 1e9 };
  // It has 1000 HP and an attack of 50. The losses of 100 that the tests expect are twice that
  // attack.
  const monster = BDMonster.create(world, row as CDMonster, 1000, 50);
  if (!monster) throw new Error('no monster');
  BDActor.setWidthHeight(monster, 40, 40);
  Object.assign(monster, at);
  // The pause for contact hits is kept under a key. The test of the raging body looks at the end
  // whether exactly this key is left.
  monster.monster.pauseNearHit.put('test', 1);
  // The listener is added after this frame, so losses starts empty.
  runFrame(world);
  const losses: [number, number][] = [];
  const [skill] = monster.monster.getSkillValues();
  player.on(E_BDActorEvent.ReceiveHit, losses, (_, hp, before) => void losses.push([before - hp, Math.round(world.gameTime)]));
  // Starts the skill directly, without waiting until the monster would choose it, so the test
  // decides the moment and can release again.
  const release = (): void => {
    BDSkill.release(monster, type, 300, '');
    BDMonsterSkill.release(monster, player, skill);
  };
  return { world, player, monster, losses, release };
}

test.each(['circle', 'rect'])('every charge ends, inside the arena, whose form is a %s', (form) => {
  const { world, player, monster, release } = meet(109);
  if (!world.bossBattle) throw new Error('no boss battle');
  const zone = openZone(world, { x: 0, y: 0 });
  // Corners of the rectangle lie about 570 from the centre, the edge of the circle 450. The limits
  // of 600 and 480 below leave a little room beyond each.
  if (form === 'circle') setCircle(world, zone, 450);
  else setRect(world, zone, 700, 900, true);
  world.bossBattle.bossActionZone = zone;
  let farthest = 0;
  for (let i = 0; i < 60; i++) {
    // A full turn is about 6.28, so angles up to 7 reach all directions. They come from the dice
    // of the world, like the rest of its chance.
    const angle = world.dice.fraction() * 7;
    assign(player, { x: 400 * Math.cos(angle), y: 400 * Math.sin(angle) });
    release();
    // The zone of the skill is there as long as the charge lasts. Twelve seconds bound the wait,
    // and a charge that is still running then fails at the expectation after the loop.
    for (let time = 0; time < 12_000 && monster.monster.getSkillValues()[0].info109?.zone; time += 200) {
      run(world, 200);
      farthest = Math.max(farthest, Math.hypot(monster.x, monster.y));
    }
    expect(monster.monster.getSkillValues()[0].info109?.zone).toBe(null);
  }
  expect(farthest).toBeLessThan(form === 'circle' ? 480 : 600);
  // Sixty charges have changed speed and special movement; anything not given back would have
  // added up here.
  expect([monster.move.speedV, monster.move.inSpecialMove.size()]).toEqual([0, 0]);
});

test.each([112, 115])('a bullet of %i rebounds at an edge out of view, also without its monster, and its zone goes with it', (type) => {
  const { world, player, monster, release } = meet(type, { x: 0, y: 0 });
  const arena = openZone(world, { x: 0, y: 0 });
  setCircle(world, arena, 600);
  assign(world.bossBattle, { bossActionZone: arena });
  // Puts the player to the right of the monster, so that the bullet flies to the right.
  player.x = 10;
  release();
  const [shot] = world.getActorValues().filter(({ bullet }) => bullet);
  // The id is kept because the object alone does not tell whether the bullet still lives.
  const { uniqId } = shot;
  // Out of its way.
  player.y = 200;
  // From here on the bullet has to fly, rebound and end without the monster that shot it.
  BDActor.destroy(monster);
  run(world, 900);
  // Beyond half the view and its own width it can no longer be seen, and it still has to exist.
  expect([shot.isSame(uniqId), shot.x > world.halfViewWidth + shot.width]).toEqual([true, true]);
  run(world, 1000);
  // Rounding to hundreds means that it is within about 50 of the centre. It now flies left, and
  // its zone has the same x.
  expect([Math.round(shot.x / 100), shot.move.dx < 0, shot.bullet?.zone.x]).toEqual([0, true, shot.x]);
  run(world, 3000);
  expect(shot.isSame(uniqId)).toBe(false);
});

test('who flies cannot be hurt and begins nothing else; he dives onto the player without a jump', () => {
  const { world, player, monster, losses, release } = meet(130, { x: 300, y: 0 });
  let longestStep = 0;
  release();
  for (let i = 0; i < 180; i++) {
    const { x } = monster;
    runFrame(world);
    // He comes from 300 towards the player at 0, so a step to the left counts as positive. A jump
    // onto the player would show here as one large step.
    longestStep = Math.max(longestStep, x - monster.x);
  }
  // Still in the air after 180 frames: he cannot be hurt, the skill is under way, and one hit has
  // landed. The second comes with his landing.
  expect([BDActor.isCanInjury(monster), monster.releaseSkill.doing, losses.length]).toEqual([false, true, 1]);
  run(world, 300);
  expect([BDActor.isCanInjury(monster), monster.releaseSkill.doing, losses.length]).toEqual([true, false, 2]);
  expect([monster.x, monster.z, longestStep < 10]).toEqual([player.x, 0, true]);
});

test('a cut hurts whoever is there when it lands', () => {
  const { world, player, losses, release } = meet(110);
  release();
  run(world, 200);
  // Away from 200 to 400 ms, the player escapes what lands in that time. Those who stand there at
  // the landing count, not those who stood there at the release.
  player.x = -1000;
  run(world, 200);
  player.x = 0;
  run(world, 1500);
  expect(losses.map(([power]) => power)).toEqual([100, 100]);
});

test('a dash runs along its path and hurts once; a leap lands on the player', () => {
  const dash = meet(114, { x: 300, y: 0 });
  dash.release();
  run(dash.world, 950);
  // After 950 ms the dash is still being prepared: the monster has not moved and nobody is hurt.
  expect([dash.monster.x, dash.losses, dash.monster.releaseSkill.doing]).toEqual([300, [], true]);
  run(dash.world, 900);
  // Minus 8 times 50 is about -400, so from 300 it ran some 700, right through the player at 0,
  // and hurt him once only.
  expect([Math.round(dash.monster.x / 50), dash.losses.length, dash.monster.storageDash]).toEqual([-8, 1, null]);

  const leap = meet(116, { x: 300, y: 0 });
  leap.release();
  run(leap.world, 1800);
  // In the air and already nearer, but a leap hurts nobody before it lands.
  expect([leap.monster.x < 300, leap.monster.z > 0, leap.losses]).toEqual([true, true, []]);
  run(leap.world, 200);
  expect([leap.monster.x, leap.monster.z, leap.losses.length]).toEqual([0, 0, 1]);
  run(leap.world, 1600);
  // He stands on the player by now, and his second leap is seen all the same.
  expect(leap.monster.z).toBeGreaterThan(50);
  run(leap.world, 900);
  // One loss for each of the two leaps, and the skill ends after the second.
  expect([leap.losses.length, leap.monster.releaseSkill.doing]).toEqual([2, false]);
});

test('a boomerang comes back, and its monster waits for it', () => {
  const { world, monster, losses, release } = meet(117, { x: 200, y: 0 });
  release();
  run(world, 1900);
  // Both hits are done, yet the monster is still busy. It is free only by 2300 ms.
  expect([losses.length, monster.releaseSkill.doing]).toEqual([2, true]);
  run(world, 400);
  expect(monster.releaseSkill.doing).toBe(false);
});

test('whoever is stunned while calling others begins anew the next time', () => {
  const { world, player, monster, release } = meet(118);
  // The caller itself is among the monsters, so it is taken off.
  const count = (): number => world.getMonsterValues().length - 1;
  release();
  run(world, 1500);
  expect([count(), monster.releaseSkill.doing]).toEqual([2, true]);
  // The stun lasts 100 ms, but it breaks the calling off for good: two seconds later there are
  // still two.
  BDVertigo.add(player, monster, world.gameTime + 100);
  run(world, 2000);
  expect(count()).toBe(2);
  release();
  run(world, 4500);
  // The second release brings the full five instead of the three that were left, which makes 2 + 5
  // = 7.
  expect([count(), monster.releaseSkill.doing]).toEqual([7, false]);
  // Index 1 is the first one called. It has a tenth of the caller's 1000 HP and half of its attack
  // of 50.
  expect([world.getMonsterValues()[1].living.maxHpV, world.getMonsterValues()[1].attackPowerV]).toEqual([100, 25]);
});

test('each missile goes off where it ends, also when its monster has gone', () => {
  const { world, monster, losses, release } = meet(121, { x: 300, y: 0 });
  release();
  run(world, 3900);
  expect(losses.map(([power]) => power)).toEqual([100, 100, 100, 100]);
  // Emptied in place, because the listener holds this very array.
  losses.length = 0;
  release();
  run(world, 300);
  // At 300 ms one missile is on its way. It still goes off, and without the monster no others
  // follow.
  BDActor.destroy(monster);
  run(world, 1000);
  expect(losses.map(([power]) => power)).toEqual([100]);
});

test('streams of bullets keep their rhythm and turn to the player the short way', () => {
  const { world, player, release } = meet(124, { x: 0, y: 0 });
  const fired: [number, number][] = [];
  world.on(E_BDWorldEvent.ActorCreate, fired, ({ bullet, move }) => {
    // The remainder keeps the sign in JavaScript, so a turn is added to bring the angle to 0 up to
    // 360: -10 becomes 350.
    if (bullet?.bulletType === E_BulletType.Monster_Skill_124) fired.push([world.gameTime, Math.round(((move.angle % 360) + 360) % 360)]);
  });
  // 0.1745 is 10 degrees in radians. The player stands at -10 degrees and, once y is turned round,
  // at +10. The short way between them is 20 degrees through 0, the long one 340.
  assign(player, { x: 600 * Math.cos(-0.1745), y: 600 * Math.sin(-0.1745) });
  release();
  run(world, 500);
  player.y = -player.y;
  run(world, 2000);
  // Compares each bullet with the one four before it, since four are fired at a time, and counts
  // in steps of 10 ms. The first four have no such partner and are left out below, where 82 to 85
  // means 820 to 850 ms.
  const gaps = fired.map(([time], i) => Math.round((time - fired[Math.max(0, i - 4)][0]) / 10));
  expect(fired.map(([, angle]) => angle)).toEqual([350, 350, 350, 350, 10, 10, 10, 10]);
  expect(gaps.slice(4).every((gap) => gap >= 82 && gap <= 85)).toBe(true);
});

test('a trap lets everybody go with the death of its monster', () => {
  const { world, player, monster, losses, release } = meet(126);
  release();
  run(world, 850);
  expect([player.move.canNotMove.size(), losses.length]).toEqual([0, 0]);
  run(world, 700);
  expect([player.move.canNotMove.size(), losses.length]).toEqual([1, 2]);
  // No frame runs after this, so the death itself has to let the player go.
  BDActor.dead(monster);
  expect(player.move.canNotMove.size()).toBe(0);
});

test('wheels of a later release join those that run, and all end together', () => {
  const { world, monster, release } = meet(127);
  const count = (): number | undefined => monster.monster.getSkillValues()[0].info127?.bullet.size();
  release();
  run(world, 1500);
  release();
  run(world, 1000);
  // Four from each release. The first ones still run 2500 ms after their start; at 3600, which is
  // 2100 after the second release, all eight are gone.
  expect(count()).toBe(8);
  run(world, 1100);
  expect(count()).toBe(0);
});

test('only enough fallen copies of the present set end the immunity, and the others fall, too', () => {
  const { world, player, monster, release } = meet(128);
  const loss = (target: SBDActor, power: number): number => {
    const before = target.living?.hp ?? 0;
    hit(player, target, power, { type: E_BattleSkillType.Hero, id: 1 });
    return before - (target.living?.hp ?? 0);
  };
  release();
  run(world, 50);
  const copies = world.actor.getValues().filter(({ attackTarget }) => attackTarget);
  // The entries are worked out in order: the monster loses nothing, then the first copy falls. A
  // blow of 20,000 takes just the 15,000 HP that the copy had.
  expect([copies.length, loss(monster, 5), loss(copies[0], 20_000)]).toEqual([4, 0, 15_000]);
  run(world, 50);
  // One fallen copy is not enough; the second one ends the immunity.
  expect(loss(monster, 5)).toBe(0);
  loss(copies[1], 20_000);
  run(world, 50);
  expect(loss(monster, 5)).toBe(5);
  // Some copies still live when the monster can be hurt again. They are gone three seconds later,
  // although nobody has hit them.
  expect(copies.every(({ living }) => living?.hp === 0 || living === null)).toBe(false);
  run(world, 3000);
  expect(world.actor.getValues().filter(({ attackTarget }) => attackTarget).length).toBe(0);
});

test('a raging body hurts at its rhythm, spares bullets, and gives the contact hits back', () => {
  const { world, monster, losses, release } = meet(129, { x: 10, y: 0 });
  release();
  run(world, 1900);
  expect(losses.length).toBe(3);
  run(world, 1000);
  // No loss is added in the last second, and the skill has taken back its own pause without
  // touching the one of the test.
  expect([losses.length, monster.monster.pauseNearHit.getKeys()]).toEqual([3, ['test']]);
});
