// What is particular to the weapons that shoot, and to the battle skills that belong to them.
import { expect, test } from 'vitest';
import { CDBattleSkill, CDWeaponSkill } from '../../../../src/data/excel';
import { Weapon } from '../../../../src/data/struct';
import type { MonsterActor, PlayerActor, SBDActor, SBDWarnZone, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDWorldEvent,
  E_BulletType,
  E_HeroConfigId,
  E_MonsterType,
  E_WeaponType,
} from '../../../../src/shared/enums';
import { BDSelectSkill } from '../../../../src/wnds/battle/data/skill/BDSelectSkill';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, ownerOf, run, runFrame, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';
import { loadChangedTables, setRows } from '../../../support/tables';

const { HeiJingQuanBi, PaoPaoQiang, HeiDongMoDaoShu, BingShuangZhiJian, MoYinQin } = E_WeaponType;
/**
 * Ids count up from the base, so the second list of `family(1100000, …)` is skill 1100002, which
 * is how the tests pick it.
 */
const family = (id: number, ...levels: number[][]) => levels.map((param, i) => ({ id: id + i + 1, param, effectType: 1 }));
/** By kind, each with the star of its number, the first two at once. */
const stars = (weaponId: number, ...kinds: number[][]) =>
  kinds.map((param, i) => ({ id: weaponId * 10 + i + 1, weaponId, star: Math.max(1, i), param }));
// With seven kinds `stars` hands out 1, 1, 2, 3, 4, 5 and 6. The last kind of HeiDongMoDaoShu
// therefore needs star 6, and the test of the revival asks for just that.
loadChangedTables(() => {
  setRows(CDBattleSkill, [
    ...family(1100000, [1, 100], [4400, 3, 1, 100], [0], [0, 9], [0, 9]),
    ...family(1200000, [2, 30], [0, 9], [2100], [0, 9], [100, 1, 9]),
    ...family(1400000, [5000], [500, 1, 250], [0], [500, 9], [0, 9]),
    ...family(1500000, [0]),
  ]);
  // These two rows are written out because `stars` would give the second kind star 1 instead of 2.
  setRows(CDWeaponSkill, [
    { id: HeiJingQuanBi * 10 + 1, weaponId: HeiJingQuanBi, star: 1, param: [60, 50, 10000, 600] },
    { id: HeiJingQuanBi * 10 + 2, weaponId: HeiJingQuanBi, star: 2, param: [100, 45, 4, 20000, 0] },
    ...stars(PaoPaoQiang, [1, 200, 10000, 500, 30], [20000, 300, 200, 20000, 0, 0]),
    ...stars(HeiDongMoDaoShu, [200, 1, 1500, 60, 500, 5000, 60], [100, 1, 150, 2000, 10000], [0], [0], [0], [0], [1000, 1, 0]),
    ...stars(BingShuangZhiJian, [500, 1000, 300, 10000, 250], [2000, 500, 20000]),
    ...stars(MoYinQin, [4, 10000, 400], [600, 600, 20000, 60]),
  ]);
});

/**
 * Starts a tower battle with one weapon and records what it does. `hits` and `bullets` go on
 * filling as the world runs; empty them through `length = 0`, since the listeners hold these very
 * arrays.
 */
function fight(id: E_WeaponType, topped = 1) {
  const owner = fixturePlayer();
  // Without heroes in the team, the recorded hits and bullets come from the player's side through
  // his weapon alone.
  owner.heroMgr.getHeroTeam(owner.heroMgr.onBattleTeam)?.clearHeroMap();
  owner.weaponMgr.putWeapon(id, Weapon.create({ id, level: 1, topped }));
  owner.weaponMgr.useWeaponId = id;
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  const player = world.ctrlPlayer;
  if (!player) throw new Error('no player');
  // Critical hits would change the power at random; without them it is a fixed multiple of the
  // attack.
  player.critRate.clearSender();
  const hits: [SBDActor, number][] = [];
  world.on(E_BDWorldEvent.ActorReceiveHit, hits, (target, { power }) => {
    if (target.player) return;
    // Power is kept as a multiple of the player's attack with one decimal, so 1 means a hit of
    // plain strength.
    hits.push([target, Math.round((power / player.attackPowerV) * 10) / 10]);
  });
  const bullets: [E_BulletType, number][] = [];
  world.on(E_BDWorldEvent.ActorCreate, bullets, ({ bullet, move }) => {
    // Angles are brought into one turn, so -45 is recorded as 315.
    if (bullet) bullets.push([bullet.bulletType, Math.round(((move.angle % 360) + 360) % 360)]);
  });
  return {
    world,
    player,
    hits,
    bullets,
    // Applies a battle skill directly, as if it had been chosen in the battle.
    pick: (skill: number): void => BDSelectSkill.process(world, CDBattleSkill.getData(skill) as CDBattleSkill),
    release(): void {
      player.player.weapon.mp = player.player.weapon.config.mp;
      player.player.weapon.wantToRelease = true;
    },
  };
}

/** Lets the weapon attack once, and no more for a while. */
function attackOnce(world: SBDWorld, { player }: PlayerActor): void {
  // A huge time since the last attack makes the next one due at once, and the hugely negative one
  // below holds back any further attack. Tests also set -1e6 themselves to silence common attacks.
  player.weapon.unAttackTime = 1e6;
  run(world, 20);
  player.weapon.unAttackTime = -1e6;
}

/**
 * The HP is so large that ordinary hits cannot kill the monster within a test.
 */
const strong = (world: SBDWorld, x: number, type = E_MonsterType.Normal): MonsterActor => addMonster(world, { x, hp: 1e12 }, { type });

test('the fists: big shots turn from the direction of the release; common ones are repeated and grow', () => {
  const { world, player, bullets, pick, release } = fight(HeiJingQuanBi);
  player.player.weapon.unAttackTime = -1e6;
  release();
  run(world, 40);
  // The player turns while the big shots are still leaving. They go on in steps of 45 from the
  // angle 0 of the release, not from 90.
  player.move.angle = 90;
  run(world, 600);
  const big = E_BulletType.Weapon_HeiJingQuanBi_Big;
  expect(bullets).toEqual([0, 315, 270, 225].map((angle) => [big, angle]));
  // From here on an attack fires two shots instead of one, and they are larger.
  pick(1100002);
  run(world, 200);
  bullets.length = 0;
  attackOnce(world, player);
  run(world, 150);
  // The sizes are read while shots are still in flight, because a spent one may no longer be among
  // the actors.
  const sizes = world.actor
    .getValues()
    .flatMap(({ bullet }) => (bullet?.bulletType === E_BulletType.Weapon_HeiJingQuanBi ? [bullet.zone.rect?.w] : []));
  run(world, 1000);
  expect([bullets.length, sizes[0]]).toEqual([2, expect.closeTo(72)]);
});

test('bubbles fly past enemies and burst at the end of their way, side by side with the battle skill', () => {
  const { world, player, bullets, hits, pick, release } = fight(PaoPaoQiang);
  // One enemy stands right in the way and the other near the end of it. Just the second may be
  // hurt.
  const [near, end] = [strong(world, 15), strong(world, player.attackDistanceV + 60)];
  attackOnce(world, player);
  run(world, 1000);
  expect([hits.map(([target, power]) => [target.x, power]), player.player.weapon.mp]).toEqual([[[end.x, 1]], 1]);
  expect(near.living.hp).toBe(1e12);
  pick(1200003);
  bullets.length = 0;
  attackOnce(world, player);
  run(world, 900);
  // The skill adds a bubble 30 to either side of the straight one.
  expect(bullets.map(([, angle]) => angle).sort((a, b) => a - b)).toEqual([0, 30, 330]);
  pick(1200005);
  run(world, 200);
  bullets.length = 0;
  attackOnce(world, player);
  run(world, 900);
  // Both skills act together. The six angles are the former 0, 30 and 330 plus the same three
  // turned by 30, which gives 30, 60 and 0.
  expect(bullets.map(([, angle]) => angle).sort((a, b) => a - b)).toEqual([0, 0, 30, 30, 60, 330]);
  bullets.length = 0;
  release();
  run(world, 50);
  // The release sends its two bubbles in opposite directions.
  expect(bullets.map(([, angle]) => angle)).toEqual([0, 180]);
});

test('a hole holds and pulls common monsters, elites only stay, bosses only suffer; who is taken out can walk, but still suffers', () => {
  const { world, player, hits } = fight(HeiDongMoDaoShu);
  player.player.weapon.unAttackTime = -1e6;
  const [common, elite, boss] = [strong(world, 100), strong(world, 130, E_MonsterType.Elite), strong(world, 110, E_MonsterType.Boss)];
  boss.monster.isBoss = true;
  run(world, 20);
  attackOnce(world, player);
  run(world, 100);
  // `canNotMove` gains an entry while the hole holds an actor, so 0 for the boss means that he
  // remains free to walk.
  expect([common, elite, boss].map(({ move }) => move.canNotMove.size())).toEqual([1, 1, 0]);
  expect([hits.some(([target]) => target === boss), boss.x]).toEqual([true, 110]);
  const before = hits.length;
  // Taking him out by hand ends the hold within 100, but the hole goes on hurting whom it has
  // caught, as the hits after `before` show.
  common.x = 900;
  run(world, 100);
  expect(common.move.canNotMove.size()).toBe(0);
  run(world, 600);
  expect(hits.slice(before).map(([target]) => target)).toContain(common);
  // The elite was held all this time but not drawn in, so he has not left his place.
  expect(elite.x).toBe(130);
  run(world, 1500);
  expect(elite.move.canNotMove.size()).toBe(0);
});

test('a hole holds the hero of a rival for a moment only', () => {
  const owner = fixturePlayer();
  owner.weaponMgr.putWeapon(HeiDongMoDaoShu, Weapon.create({ id: HeiDongMoDaoShu, level: 1, topped: 1 }));
  owner.weaponMgr.useWeaponId = HeiDongMoDaoShu;
  const world = startTeamBattle(E_BattleType.Arena, [owner, ownerOf([E_HeroConfigId.CaoCao])]);
  const [rival] = world.getCampHero(1)?.getCampHeroValues() ?? [];
  let [held, frames] = [0, 0];
  // Counts the frames in which the rival is held. The loop also stops when the battle is decided,
  // so the share is taken of the frames that really ran.
  for (; frames < 600 && !world.battleCompleteState; frames++) {
    runFrame(world);
    if (rival.move.canNotMove.size()) held++;
  }
  expect(held / frames).toBeGreaterThan(0);
  // The hold must wear off between holes, or the rival would be stuck for most of the fight.
  expect(held / frames).toBeLessThan(0.4);
});

test('big holes kill common monsters outright; with its last star the book brings its owner back once', () => {
  const { world, player, release } = fight(HeiDongMoDaoShu, 6);
  player.player.weapon.unAttackTime = -1e6;
  const ring = [0, 90, 180, 270].map((angle) => addMonster(world, { x: 130 * Math.cos(angle), y: 130 * Math.sin(angle), hp: 1e12 }));
  release();
  run(world, 200);
  // With 1e12 HP no common damage could bring a monster to 0 within 200, so a dead one was killed
  // outright.
  expect(ring.some(({ living }) => living.hp === 0)).toBe(true);
  const killer = strong(world, 900);
  const kill = (): void => hit(killer, player, 1e15, { type: E_BattleSkillType.Monster, id: 1 });
  // The first deadly hit uses up the revival and restores full HP. The second, at the same moment,
  // does nothing, because he is protected for a short while; after 1100 more the third one kills
  // him.
  kill();
  expect(player.living.hp).toBe(player.living.maxHpV);
  kill();
  expect(player.living.hp).toBe(player.living.maxHpV);
  run(world, 1100);
  kill();
  expect(player.living.hp).toBe(0);
});

test('one sword at a time: the big one replaces the common one and keeps it away; the battle skill lengthens both', () => {
  const { world, player, hits, pick, release } = fight(BingShuangZhiJian);
  player.player.weapon.unAttackTime = -1e6;
  const swords: [number, boolean][] = [];
  // Notes the length of each new sword and whether it is the big one; the final expectation reads
  // the whole sequence from it.
  world.on(E_BDWorldEvent.Weapon_1004_Zone, swords, (sword, isBig) => void swords.push([sword.rect?.w ?? 0, isBig]));
  let ends = 0;
  world.on(E_BDWorldEvent.Weapon_1004_Finish, swords, () => void ends++);
  const monster = strong(world, 60);
  attackOnce(world, player);
  run(world, 450);
  // The player is hidden for as long as the sword is out, and shown again once it has finished.
  expect([hits.length > 0 && hits.length <= 2, hits[0][0] === monster, player.canNotShow.size()]).toEqual([true, true, 1]);
  run(world, 100);
  expect([ends, player.canNotShow.size()]).toEqual([1, 0]);
  pick(1400002);
  pick(1400004);
  attackOnce(world, player);
  run(world, 1500);
  // The first sword was gone after about 570, but the second is still there after 1520, so the
  // count of ends has not moved.
  expect(ends).toBe(1);
  release();
  run(world, 20);
  // A common attack is due all the time now, yet the list below has no fourth sword: the big one
  // keeps it away.
  player.player.weapon.unAttackTime = 1e6;
  run(world, 2900);
  expect(swords).toEqual([
    [150, false],
    [225, false],
    [250, true],
  ]);
});

test('notes fly into each quarter, with the battle skill evenly; a wave hits everybody in its reach once', () => {
  const { world, player, bullets, hits, pick, release } = fight(MoYinQin);
  player.player.weapon.unAttackTime = -1e6;
  attackOnce(world, player);
  run(world, 20);
  // Dividing by 90 gives the quarter, for instance 3 for an angle of 315. Within a quarter the
  // angle is left open.
  const quarters = bullets.map(([, angle]) => Math.floor((angle % 360) / 90));
  expect(quarters.sort()).toEqual([0, 1, 2, 3]);
  pick(1500001);
  bullets.length = 0;
  attackOnce(world, player);
  run(world, 20);
  expect(bullets.map(([, angle]) => angle).sort((a, b) => a - b)).toEqual([0, 90, 180, 270]);
  // The notes must have run out before the hits are emptied, or they would be counted with those
  // of the wave.
  run(world, 3000);
  hits.length = 0;
  const rings: SBDWarnZone[] = [];
  world.on(E_BDWorldEvent.Weapon_1005_WaveRing, rings, (ring) => void rings.push(ring));
  // Two stand within the reach of the wave on opposite sides, and the third at 340 is beyond it.
  const monsters = [strong(world, 150), strong(world, -200), strong(world, 340)];
  release();
  run(world, 3000);
  // The ring passes over a monster for more than a moment, yet it may be hit just once.
  expect([rings.length, monsters.map((one) => hits.filter(([target]) => target === one).length)]).toEqual([1, [1, 1, 0]]);
  expect(player.player.weapon.wsMoYinQin?.waveZone).toBe(null);
});
