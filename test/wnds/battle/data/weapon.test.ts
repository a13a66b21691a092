/*
 * Checks the weapon PoDao in a tower battle: strokes at enemies in front fill `mp`, and a release
 * spends it to send blades ahead for a while. `fight` gives the owner the weapon with a chosen
 * star before the world starts. The tests then steer it through `mp` and `wantToRelease`, let time
 * run, and read the outcome from world events and the weapon's own counters.
 */
import { expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import type { PlayerActor, SBDActor, SBDWarnZone, SBDWorld } from '../../../../src/data/struct_battle';
import { E_BattleType, E_BDWorldEvent, E_WeaponType } from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { addMonster, run, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

function fight(star = 1): { world: SBDWorld; player: PlayerActor } {
  const owner = fixturePlayer();
  const { weaponMgr } = owner;
  weaponMgr.useWeaponId = E_WeaponType.PoDao;
  assign(weaponMgr.getWeapon(E_WeaponType.PoDao), { topped: star });
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  if (!world.ctrlPlayer) throw new Error('no player');
  return { world, player: world.ctrlPlayer };
}

test('the blade strikes whoever is in front, each time for energy; full of it, it sends blades ahead for a while', () => {
  const { world, player } = fight();
  const { weapon } = player.player;
  // One stands within the reach of a stroke, one behind the player and one too far ahead; the HP
  // lets them outlast the test.
  const [near, behind, far] = [100, -100, 250].map((x) => addMonster(world, { x, hp: 1e9, size: 40 }));
  const blades: SBDWarnZone[] = [];
  world.on(E_BDWorldEvent.Weapon_1000, blades, (blade) => void blades.push(blade));
  const hits = new Map<SBDActor, number>();
  world.on(E_BDWorldEvent.ActorReceiveHit, hits, (target) => void hits.set(target, (hits.get(target) ?? 0) + 1));
  const count = (): number[] => [near, behind, far].map((one) => hits.get(one) ?? 0);
  run(world, 4300);
  // Four strokes fit into 4300, each worth one hit and one point of energy.
  expect([count(), weapon.mp]).toEqual([[4, 0, 0], 4]);
  weapon.wantToRelease = true;
  run(world, 50);
  // A wish without enough energy is dropped, not kept until the energy is there.
  expect([weapon.wantToRelease, weapon.releaseActiveSkillCount]).toEqual([false, 0]);

  weapon.mp = weapon.config.mp;
  weapon.wantToRelease = true;
  run(world, 50);
  expect([weapon.mp, weapon.releaseActiveSkillCount]).toEqual([0, 1]);
  const before = count();
  run(world, 12_000);
  // The far monster is beyond the strokes, so its 8 hits match the 8 blades; the near one also
  // takes strokes meanwhile.
  expect([blades.length, count().map((one, i) => one - before[i])]).toEqual([8, [20, 0, 8]]);
  expect(player.player.weapon.wsPoDao?.killZone.size()).toBe(0);
});

test('a weapon without a star releases its skill once; a player who lies down does nothing, and a later wish waits for him', () => {
  const { world, player } = fight(0);
  const { weapon } = player.player;
  const release = (): number => {
    weapon.mp = weapon.config.mp;
    weapon.wantToRelease = true;
    run(world, 50);
    return weapon.releaseActiveSkillCount;
  };
  // While he is frozen the wish is kept, unlike one that lacks energy.
  player.frost.putEndTime(1, world.gameTime + 500);
  expect([release(), weapon.wantToRelease]).toEqual([0, true]);
  run(world, 600);
  // The elements are evaluated in order: the first reads 1 for the wish that waited, then
  // `release` tries again, and both the count and the full energy stay as they are.
  expect([weapon.releaseActiveSkillCount, release(), weapon.mp]).toEqual([1, 1, weapon.config.mp]);
  const monster = addMonster(world, { x: 50, hp: 1e9 });
  // He dies before a frame has run with the monster present, so any damage to it would come from a
  // dead player.
  BDActor.dead(player);
  run(world, 2000);
  expect(lost(monster)).toBe(0);
});
