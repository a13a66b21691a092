import { expect, test } from 'vitest';
import { BattleRecordParam, type Player } from '../../../../src/data/struct';
import type { PlayerActor, SBDActor, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleConfig,
  E_BattleMode,
  E_BattleSkillSelType,
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_CampMask,
  E_TalentSkill,
  E_WeaponType,
} from '../../../../src/shared/enums';
import { CommonConstant } from '../../../../src/shared/server_data/SDConstant';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { safestSector } from '../../../../src/wnds/battle/data/actors/playerMove';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, addPlayer, run, startBattle, startTeamBattle } from '../../../support/battle';
import { playerAt } from '../../../support/fights';
import { fixturePlayer } from '../../../support/player';

const BLOW = { type: E_BattleSkillType.Monster, id: 101 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

function fight(playType = E_BattleType.Tower, ...players: Player[]): { world: SBDWorld; player: PlayerActor } {
  const world = startTeamBattle(playType, players.length ? players : [fixturePlayer()]);
  if (!world.ctrlPlayer) throw new Error('no player');
  return { world, player: world.ctrlPlayer };
}

test('a player has the numbers of his record and his weapon; in a duel he has more HP, and both walk up to each other', () => {
  const { player } = fight();
  const numbers = [player.living.hp, player.attackCDV, player.attackDistanceV, player.move.speedV, player.width];
  expect(numbers.map(Math.round)).toEqual([7520, 1000, 120, 270, 0]);
  const duel = fight(E_BattleType.Arena, fixturePlayer(), fixturePlayer());
  const opponent = duel.world.getCampPlayer(1);
  expect([duel.player.y, opponent?.y, opponent?.living.hp]).toEqual([-260, 260, 7520 * CommonConstant.versusHpRate]);
  run(duel.world, 3000);
  expect([duel.player, opponent].map((one) => Math.round((one?.y ?? 0) / 10) * 10)).toEqual([-50, 50]);
  expect(duel.player.width).toBeGreaterThan(20);
  // Each side has a sum of its own, for a frame.
  const powers = [duel.player, opponent as PlayerActor].map((one) => BDPlayer.getCampPowerCount(one, E_CampMask.Player));
  duel.player.attackPower.clearSender();
  expect(BDPlayer.getCampPowerCount(duel.player, E_CampMask.Player)).toBe(powers[0]);
  run(duel.world, 20);
  expect([BDPlayer.getCampPowerCount(duel.player, E_CampMask.Player), powers[1] > 0]).toEqual([0, true]);
});

test('talents: a shield that takes whole hits until it is used up, and comes back; healing at each level-up pick', () => {
  const owner = fixturePlayer();
  owner.talentMgr.putTalentSkill(E_TalentSkill.SSHZ, 1);
  owner.talentMgr.putTalentSkill(E_TalentSkill.SY, 1);
  const { world, player } = fight(E_BattleType.Tower, owner);
  const shield = world.bossBattle?.getTalentSkill(0);
  if (!shield) throw new Error('no talents');
  const monster = addMonster(world, { x: 900 });
  run(world, 50);
  const hits = shield.shieldDef;
  for (let i = 0; i < hits + 1; i++) hit(monster, player, 100, BLOW);
  expect([hits > 0, lost(player) > 0, lost(player) <= 100]).toEqual([true, true, true]);
  run(world, 50);
  expect(shield.shieldOpen).toBe(false);
  run(world, shield.shieldConfigTime);
  expect(shield.shieldDef).toBe(hits);
  shield.shieldDef = 0;
  hit(monster, player, 2000, BLOW);
  const before = player.living.hp;
  world.dispatch(E_BDWorldEvent.SelectSkillProcess, null, E_BattleSkillSelType.Talent);
  expect(player.living.hp).toBe(before);
  world.dispatch(E_BDWorldEvent.SelectSkillProcess, null, E_BattleSkillSelType.LevelUp);
  expect(player.living.hp).toBeGreaterThan(before);
});

test('in an auto battle a player runs to the nearest monster and stays with it', () => {
  const world = startBattle(E_BattleType.Auto, E_BattleMode.AutoFind);
  const owner = fixturePlayer();
  const player = BDPlayer.create(world, 1, 0, owner);
  if (!player) throw new Error('no player');
  const [far, near] = [addMonster(world, { x: -400, hp: 1e9 }), addMonster(world, { y: 300, hp: 1e9 })];
  run(world, 3000);
  expect([world.autoBattle?.playerTarget === near, Math.round(player.y / 20) * 20, lost(near) > 0, lost(far)]).toEqual([
    true,
    180,
    true,
    0,
  ]);
  expect(BDPlayer.create(world, 999, 1, owner)).toBeNull();
});

test('the game steers a player whose stick nobody holds: towards enemies, but not through a crowd', () => {
  const { world, player } = fight(E_BattleType.BgHangup);
  addMonster(world, { x: 0, y: -300, hp: 1e9 });
  run(world, 1500);
  expect(player.y).toBe(0);
  run(world, 1500);
  expect([player.y < -100, Math.round(player.player.touchAngle)]).toEqual([true, 270]);
  player.player.inTouch = true;
  player.player.touchAngle = 90;
  run(world, 3000);
  expect([player.player.touchAngle, player.y > 300]).toEqual([90, true]);

  const crowd = fight(E_BattleType.BgHangup);
  for (let i = 0; i < 40; i++) addMonster(crowd.world, { x: 150 + (i % 8) * 15, y: -60 + (i >> 3) * 30, hp: 1e9 });
  run(crowd.world, 4000);
  expect(crowd.player.x).toBeLessThan(-200);
});

test('behind the main screen his strikes meet, and whoever walks away does not get rid of the monsters', () => {
  const owner = playerAt(3);
  owner.weaponMgr.useWeaponId = E_WeaponType.HeiJingQuanBi;
  const world = startTeamBattle(E_BattleType.BgHangup, [owner], BattleRecordParam.create({ chapterId: 1, bossLevel: 3 }));
  const { ctrlPlayer: player } = world;
  if (!player) throw new Error('no player');
  let [strikes, met] = [0, 0];
  player.on(E_BDActorEvent.Weapon_1001_Fire, world, () => void strikes++);
  player.on(E_BDActorEvent.NormalAttack_ProcessBullet, world, (shot) => {
    let isFirst = true;
    shot.on(E_BDActorEvent.BulletHitTargetAfter, world, () => {
      if (isFirst) met++;
      isFirst = false;
    });
  });
  run(world, 30_000);
  expect(met / strikes).toBeGreaterThan(0.7);

  Object.assign(player.player, { inTouch: true, touchAngle: 20 });
  run(world, 15_000);
  const distances = world.getMonsterValues().map((monster) => BDActor.getActorDistance(player, monster));
  expect(Math.max(...distances)).toBeLessThan(1500);
});

test.each<[name: string, scores: Record<number, number>, sector: number]>([
  ['away from the only danger', { 3: 1000 }, 13],
  ['to what lies about', { 3: 1000, 9: -5 }, 9],
  ['of equals the farthest from the worst', { 0: 1e12, 8: -9, 10: -9 }, 10],
  ['past danger that reaches over', { 0: 1e12, 10: 40 }, 5],
])('%s', (_name, scores, sector) => {
  expect(safestSector(Array.from({ length: 20 }, (_, i) => scores[i] ?? 0))).toBe(sector);
});

test('a side against others: friends, foes and bullets', () => {
  const world = startBattle();
  const player = addPlayer(world);
  expect([BDPlayer.filterTarget(player, null), BDPlayer.filterCamp(player, null)]).toEqual([false, true]);
  const opponent = addPlayer(world, {}, 1);
  expect([opponent, player].map((one) => [BDPlayer.filterTarget(one, player), BDPlayer.filterCamp(one, player)])).toEqual([
    [true, false],
    [false, true],
  ]);
});

test.each(['DebugHeroBornAuto', 'DebugBattleBug', 'DebugHeroAllStar'] as const)('%s brings the heroes from the start', (name) => {
  const heroes = (): number => fight().world.getHeroValues().length;
  expect(heroes()).toBe(0);
  E_BattleConfig[name] = 1;
  expect(heroes()).toBeGreaterThan(0);
  E_BattleConfig[name] = 0;
});
