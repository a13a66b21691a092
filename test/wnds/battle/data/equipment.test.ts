import { expect, test, vi } from 'vitest';
import { Hero } from '../../../../src/data/struct';
import type { HeroActor, PlayerActor } from '../../../../src/data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_HeroConfigId,
  E_PlayerPropertyId,
  E_WeaponType,
} from '../../../../src/shared/enums';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDHeroEquip } from '../../../../src/wnds/battle/data/actors/BDHeroEquip';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { addMonster, run, startTeamBattle } from '../../../support/battle';
import { fixturePlayer } from '../../../support/player';

const BLOW = { type: E_BattleSkillType.Hero, id: 101 };

function fight(): { hero: HeroActor; player: PlayerActor; wear(type: number, ...param: number[]): void; kill(count: number): void } {
  const owner = fixturePlayer();
  const owned = Hero.create({ configId: E_HeroConfigId.NeZha, level: 1 });
  owner.heroMgr.putHero(owned.configId, owned);
  const world = startTeamBattle(E_BattleType.Tower, [owner]);
  const player = world.ctrlPlayer;
  const hero = BDHero.create(world, owned);
  if (!player || !hero) throw new Error('no hero');
  const kill = (count: number): void => {
    for (let i = 0; i < count; i++) hit(hero, addMonster(world, { x: 2000, hp: 1 }), 10, BLOW);
    run(world, 1500);
  };
  return { hero, player, wear: (type, ...param) => BDHeroEquip.activeSkill(hero, type, param, player, owner), kill };
}

test('amounts for the player share one cap, and some want a certain weapon', () => {
  const { player, wear } = fight();
  const before = player.attackPowerV;
  const grown = (): number => Math.round(player.attackPowerV - before);
  wear(1, E_PlayerPropertyId.Attack, 30, 0, 60);
  wear(1, E_PlayerPropertyId.Attack, 50, 0, 60);
  expect(grown()).toBe(60);
  wear(1, E_PlayerPropertyId.Attack, 50, 0, 60);
  wear(1, E_PlayerPropertyId.Attack, 50);
  wear(2, E_WeaponType.MoYinQin, 5000);
  expect(grown()).toBe(60);
  const distance = player.attackDistanceV;
  wear(3, E_WeaponType.PoDao, 5000, 0, 1000);
  expect(player.attackDistanceV).toBeCloseTo(distance * 1.1);
});

test('kills stack attack up to a cap, and heal the player with a pause', () => {
  const { hero, player, wear, kill } = fight();
  const before = hero.attackPowerV;
  wear(8, 2, 1000, 0, 1500);
  wear(8, 2, 1000, 0, 1500);
  wear(8, 2, 1000);
  wear(9, 2, 100, 4000);
  kill(1);
  expect(hero.attackPowerV).toBe(before);
  player.living.hp = 1000;
  kill(1);
  expect([hero.attackPowerV / before, player.living.hp]).toEqual([expect.closeTo(1.15), 1000 + Math.floor(player.living.maxHpV / 100)]);
  kill(4);
  expect([hero.attackPowerV / before, player.living.hp]).toEqual([expect.closeTo(1.15), 1000 + Math.floor(player.living.maxHpV / 100)]);
});

test('the special skill weakens enemies nearby for a while and gives MP, pain makes strong', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const { hero, wear } = fight();
  const { world } = hero;
  const [near, far] = [150, 600].map((x) => addMonster(world, { x: hero.x + x, y: hero.y, hp: 1e9 }));
  run(world, 50);
  wear(11, 400, 1000, 3000);
  wear(12, 400, 2000, 2000);
  wear(13, 5, 10_000);
  wear(14, 1000, 2000);
  wear(99);
  expect(warn).toHaveBeenCalledExactlyOnceWith('未实现的装备被动技能：99.');
  const speeds = (): number[] => [near, far].map((one) => Math.round(one.attackSpeedV * 100) / 100);
  const release = (): void => hero.dispatch(E_BDActorEvent.StartReleaseSkill, 101);
  release();
  release();
  expect([speeds(), hero.hero.mp]).toEqual([[0.8, 1], 5]);
  run(world, 2100);
  expect(speeds()).toEqual([1, 1]);
  expect(hero.hero.maxMpV).toBe(50);
  wear(5, 2000);
  expect(hero.hero.maxMpV).toBe(40);
  // However often a piece has this skill, a special one takes an attack.
  for (let i = 0; i < 3; i++) wear(5, 3600);
  expect(hero.hero.maxMpV).toBe(10);
  const before = hero.attackPowerV;
  hit(near, hero, (hero.living?.maxHpV ?? 0) * 0.2, { ...BLOW, type: E_BattleSkillType.Monster });
  expect(hero.attackPowerV / before).toBeCloseTo(1.2);
});
