import { expect, test } from 'vitest';
import { assign } from '../../../../src/api/utils/assign';
import type { HeroActor, PlayerActor, SBDActor, SBDWorld } from '../../../../src/data/struct_battle';
import {
  E_BattleConfig,
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDHeroSkillReleaseType,
  E_BDWorldEvent,
  E_HeroConfigId,
} from '../../../../src/shared/enums';
import { BDActor } from '../../../../src/wnds/battle/data/actors/BDActor';
import { BDHero } from '../../../../src/wnds/battle/data/actors/BDHero';
import { BDPlayer } from '../../../../src/wnds/battle/data/actors/BDPlayer';
import { findNormalAttackTarget } from '../../../../src/wnds/battle/data/actors/fighters';
import { BDSkill } from '../../../../src/wnds/battle/data/skill/BDSkill';
import { hit } from '../../../../src/wnds/battle/data/utils/effects';
import { onHpLoss } from '../../../../src/wnds/battle/data/utils/heroes';
import { towards } from '../../../../src/wnds/battle/data/utils/paths';
import { addMonster, ownerOf, run, runFrame, startTeamBattle } from '../../../support/battle';

const { SunWuKong, CaoCao, FanGao, NeZha, ChangE } = E_HeroConfigId;
const BLOW = { type: E_BattleSkillType.Monster, id: 101 };
const lost = ({ living }: SBDActor): number => (living ? living.maxHpV - living.hp : 0);

function fight(heroes: readonly E_HeroConfigId[], starLevel = 5): { world: SBDWorld; player: PlayerActor; heroes: readonly HeroActor[] } {
  const world = startTeamBattle(E_BattleType.Quick, [ownerOf(heroes, starLevel)]);
  if (!world.ctrlPlayer) throw new Error('no player');
  return { world, player: world.ctrlPlayer, heroes: world.getHeroValues() };
}

test('heroes stand around their player, and lend him strength', () => {
  const { player, heroes, world } = fight([SunWuKong, CaoCao, FanGao, ChangE]);
  const places = heroes.map(({ x, y }) => [Math.round(x / 100), Math.round(y / 100)].map((one) => one + 0));
  expect(places).toEqual([
    [-1, 0],
    [0, 1],
    [1, 0],
    [0, -1],
  ]);
  const alone = fight([]).player;
  expect([player.living.maxHpV > alone.living.maxHpV, player.attackPowerV > alone.attackPowerV]).toEqual([true, true]);
  expect([BDHero.getHeroByConfigId(player, FanGao), BDHero.getHeroByConfigId(player, NeZha)]).toEqual([heroes[2], null]);
  expect(BDHero.create(world, null)).toBeNull();
});

test('a hero walks back when his player is too far away, a little later when he fights, and until he is close', () => {
  const { world, player, heroes } = fight([SunWuKong]);
  const [hero] = heroes;
  const limit = hero.hero.followDistanceV;
  const monster = addMonster(world, { x: hero.x - 60, y: hero.y, hp: 1e9 });
  run(world, 100);
  const stray = (share: number): boolean => {
    player.x = hero.x + limit * share;
    player.y = hero.y;
    runFrame(world);
    return hero.hero.followPlayer;
  };
  expect([hero.hero.attackTarget === monster, stray(1.05), stray(1.13), hero.hero.attackTargetId]).toEqual([true, false, true, 0]);
  let last = 0;
  while (hero.hero.followPlayer && world.gameTime < 20_000) {
    last = BDActor.getActorDistance(hero) / limit;
    runFrame(world);
  }
  // Where he fought there are enemies, and none around his player: he stops as soon as he is back within the limit.
  expect(last).toBeCloseTo(1, 1);
  BDActor.destroy(monster);
  stray(1.2);
  while (hero.hero.followPlayer && world.gameTime < 20_000) {
    last = BDActor.getActorDistance(hero) / limit;
    runFrame(world);
  }
  expect(last).toBeCloseTo(0.4, 1);
});

test('a hero who goes down is out of the fight until his time is over and his player stands; then he is at his side', () => {
  const { world, player, heroes } = fight([SunWuKong, CaoCao]);
  const [hero, other] = heroes;
  const monster = addMonster(world, { x: 500 });
  const heard: string[] = [];
  hero.on(E_BDActorEvent.HeroDead, heard, () => void heard.push('down'));
  hero.on(E_BDActorEvent.Reborn, heard, () => void heard.push('back'));
  const losses: number[] = [];
  onHpLoss(hero, (hp) => void losses.push(hp));
  hit(monster, hero, 1e9, BLOW);
  hit(monster, hero, 1e9, BLOW);
  const id = hero.uniqId;
  expect(losses).toEqual([hero.living?.maxHpV]);
  player.x = 1000;
  run(world, 9900);
  expect([heard, hero.living?.hp, BDPlayer.getCampActorList(player, [], true, 2), world.getActor(id) === hero]).toEqual([
    ['down'],
    0,
    [other],
    true,
  ]);
  run(world, 200);
  expect([heard.length, lost(hero), Math.round(BDActor.getActorDistance(hero)) < 100]).toEqual([2, 0, true]);
  BDHero.dead(hero);
  world.dispatch(E_BDWorldEvent.BattlePlayerReborn);
  expect(heard).toEqual(['down', 'back', 'down', 'back']);
});

test('targets: the nearest, unless the present one is hardly farther; a series goes round', () => {
  const { world, heroes } = fight([FanGao]);
  const [hero] = heroes;
  const [a, b, c] = [100, 110, 300].map((x) => addMonster(world, { x: hero.x + x, y: hero.y }));
  const all = [a, b, c];
  expect([
    findNormalAttackTarget(hero, null, all),
    findNormalAttackTarget(hero, b, all),
    findNormalAttackTarget(hero, c, all),
    findNormalAttackTarget(hero, b, [a]),
  ]).toEqual([a, b, a, a]);
  hero.releaseSkill.naMaxCount = 5;
  const series: SBDActor[] = [];
  for (let i = 1; i <= 5; i++) {
    const target = findNormalAttackTarget(hero, null, all);
    if (!target) break;
    hero.releaseSkill.putNaTarget(target.uniqId, i);
    series.push(target);
  }
  expect(series.map((one) => all.indexOf(one as (typeof all)[0]))).toEqual([0, 1, 2, 0, 1]);
});

test('blows bring MP; a full hero makes his effect at half of the action, and pays for it then', () => {
  const { world, heroes } = fight([NeZha], 10);
  const [hero] = heroes;
  const skill = hero.hero.neZha;
  const monster = addMonster(world, { x: hero.x - 60, y: hero.y, hp: 1e9 });
  const columns: number[] = [];
  hero.on(E_BDActorEvent.NeZha_Burn, columns, (_zone, angle) => void columns.push(angle));
  run(world, 2000);
  expect([hero.hero.mp > 0, skill?.tornadoNum]).toEqual([true, 4]);
  BDHero.setMp(hero, 1e9);
  expect(hero.hero.mp).toBe(hero.hero.maxMpV);
  while (!skill?.releaseTime) runFrame(world);
  run(world, 100);
  // Cut short before the effect.
  BDSkill.stopRelease(hero);
  expect([columns, hero.hero.mp]).toEqual([[], hero.hero.maxMpV]);
  run(world, 800);
  expect([columns, hero.hero.mp]).toEqual([[270, 90, 0, 180], 0]);
  const before = lost(monster);
  run(world, 600);
  expect([skill.tornado.size(), lost(monster) > before]).toEqual([4, true]);
  BDHero.dead(hero);
  expect(skill.tornado.size()).toBe(0);
});

test('by hand a hero waits for a tap, which counts for a moment and once', () => {
  const { world, heroes } = fight([SunWuKong]);
  const [hero] = heroes;
  run(world, 1000);
  expect(BDHero.isCanReleaseSkill(hero)).toBe(true);
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Click;
  const tapped = (ago: number): boolean[] => {
    hero.hero.clickReleaseSkillTime = world.gameTime - ago;
    return [BDHero.isCanReleaseSkill(hero), BDHero.isCanReleaseSkill(hero)];
  };
  expect([tapped(300), tapped(400)]).toEqual([
    [true, false],
    [false, false],
  ]);
});

test('in a formation the heroes keep the seats of their team, and step out only so far', () => {
  const { world, heroes } = fight([SunWuKong]);
  const { bossBattle } = world;
  if (!bossBattle) throw new Error('no battle');
  bossBattle.param.fms.inFormationDefenseMode = true;
  const far = ownerOf([ChangE, CaoCao]).heroMgr.getHero(CaoCao);
  const hero = BDHero.create(world, far);
  const home = hero?.hero.formationPos;
  expect([hero?.x, hero?.y]).toEqual([home?.x, home?.y]);
  const monster = addMonster(world, { x: (home?.x ?? 0) + 150, y: home?.y ?? 0, hp: 1e9 });
  const away = (): number => Math.round(Math.hypot((hero?.x ?? 0) - (home?.x ?? 0), (hero?.y ?? 0) - (home?.y ?? 0)));
  run(world, 1000);
  // Until it is within his reach of 90.
  expect([away(), heroes[0].hero.stopAgentMove]).toEqual([61, true]);
  monster.x += 300;
  run(world, 1000);
  expect(away()).toBe(E_BattleConfig.HeroHoldTheLineFollow_9);
});

test('in a ring around the player each hero keeps to his sector, and walks with him', () => {
  const { world, player } = fight([SunWuKong]);
  world.heroMgr.heroHoldTheLine = true;
  E_BattleConfig.HeroHoldTheLineInRing = 1;
  // The second sector reaches from 346.8 to 73.2 degrees.
  const hero = BDHero.create(world, ownerOf([CaoCao]).heroMgr.getHero(CaoCao));
  if (!hero) throw new Error('no hero');
  const placeFor = (degrees: number): number => {
    Object.assign(hero, towards(player, degrees, 90));
    runFrame(world);
    const { x, y } = hero.hero.formationPos ?? player;
    return Math.round((Math.atan2(y, x) * 180) / Math.PI + 360) % 360;
  };
  expect([placeFor(200), placeFor(350), placeFor(30)]).toEqual([73, 350, 29]);
  player.x += 400;
  run(world, 4000);
  expect(BDActor.getActorDistance(hero)).toBeLessThan(2 * E_BattleConfig.HeroHoldTheLineDistance);
  E_BattleConfig.HeroHoldTheLineInRing = 0;
});

test('two teams fight until one player has fallen, and the same way each time', () => {
  const duel = (): unknown[] => {
    const world = startTeamBattle(E_BattleType.Arena, [ownerOf([SunWuKong, FanGao]), ownerOf([CaoCao, ChangE])]);
    while (!world.battleCompleteState && world.gameTime < 300_000) run(world, 1000);
    return [world.gameTime, world.battleCompleteState, ...world.getCampPlayerValues().map(({ living }) => living.hp)];
  };
  const [time, state, ...hp] = duel();
  expect([state !== 0, hp.filter((one) => one === 0).length]).toEqual([true, 1]);
  expect(duel()).toEqual([time, state, ...hp]);
});

test('a tap on a hero who is ready is never lost, whatever he is just doing', () => {
  const { world, player, heroes } = fight([CaoCao], 10);
  const [hero] = heroes;
  world.heroMgr.skillReleaseType = E_BDHeroSkillReleaseType.Click;
  addMonster(world, { x: hero.x + 60, y: hero.y, hp: 1e12 });
  let releases = 0;
  world.on(E_BDWorldEvent.HeroReleaseMpSkill, world, () => void releases++);
  for (let i = 0; i < 20; i++) {
    // Each time at another moment of his blows.
    run(world, 1500 + 67 * i);
    BDHero.setMp(hero, 1e9);
    hero.hero.clickReleaseSkillTime = world.gameTime;
    run(world, 400);
  }
  expect(releases).toBe(20);
  run(world, 1000);
  // On the way back to his player he sees nobody, until he is asked to.
  assign(player, { x: hero.x, y: hero.y + 500 });
  run(world, 50);
  BDHero.setMp(hero, 1e9);
  expect([hero.hero.followPlayer, hero.hero.attackTarget]).toEqual([true, null]);
  hero.hero.clickReleaseSkillTime = world.gameTime;
  run(world, 300);
  expect(releases).toBe(21);
});
