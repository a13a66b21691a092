// How a boss makes his entrance: between the player and the hero who is farthest from him, in an arena that a fence closes as far
// as the map is open.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { MonsterActor, SBDActor, SBDBossBattleMgr, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BDWorldEvent } from '../../../../shared/enums';
import { hooks } from '../slots';
import { BDScreen } from '../utils/BDScreen';
import { forWhile, openZone, setCircle, setRect } from '../utils/effects';
import { BDActor } from './BDActor';

interface Point {
  x: number;
  y: number;
}

/** The field is cleared by the announcement. Until his entrance is over he does nothing, and nothing happens to him. */
export function initBoss(boss: MonsterActor, battle: SBDBossBattleMgr): void {
  const { world, monster } = boss;
  // An index beyond the list ends the call here: the monster stays an ordinary one and no arena
  // opens.
  const info = battle.getBossInfoValues()[battle.nextBossIndex];
  if (!info) return;
  info.createTime = world.gameTime;
  monster.isBoss = true;
  world.monsterMgr.bossMonster = boss;
  const show = (): void => void (monster.bossShowTime = E_BattleConfig.BossBornShowTime);
  const fight = (): void => {
    monster.bossShowTime = 0;
    hooks.bossHasEntered(world);
  };
  forWhile(boss, E_BattleConfig.BossBornShowTime, show, fight);
  world.dispatch(E_BDWorldEvent.BossExist);
  // The order matters: the arena is centred on the boss, so he has to be placed and clamped before
  // it opens.
  Object.assign(boss, placeOf(world));
  BDScreen.clampActorInMapMoveBorder(boss);
  openArena(boss, battle);
}

/**
 * Can be called when no arena is open, and again after it was closed.
 */
export function closeArena(battle: SBDBossBattleMgr): void {
  battle.clearPalingMap(true);
  battle.bossActionZone?.destroy();
  battle.bossActionZone = null;
}

function placeOf(world: SBDWorld): Point {
  const { ctrlPlayer, halfViewHeight, moveBorderWidth, moveBorderHeight } = world;
  const { x = 0, y = 0 } = ctrlPlayer ?? {};
  const hero = ctrlPlayer && farthestFrom(ctrlPlayer, world.getHeroValues());
  // A player at (0, 0) and a hero at (200, 100) put the boss at (100, 50). Without such a hero he
  // stands a quarter of the view height from the player.
  const place = hero ? { x: (x + hero.x) / 2, y: (y + hero.y) / 2 } : { x, y: y + halfViewHeight / 2 };
  // A border above 0 closes that axis, and there he takes the middle of the map. The rows of posts
  // count on this.
  return { x: moveBorderWidth > 0 ? 0 : place.x, y: moveBorderHeight > 0 ? 0 : place.y };
}

/** Of equally far ones the last. */
function farthestFrom(player: SBDActor, heroes: readonly SBDActor[]): SBDActor | null {
  let farthest: SBDActor | null = null;
  // Starting from 0 with a strict comparison passes over heroes who stand exactly on the player.
  // If there are no others, the result is null. Squared distances are enough for comparing.
  let most = 0;
  for (let i = heroes.length - 1; i >= 0; i--) {
    const distance = BDActor.getActorDistanceNotSqrt(player, heroes[i]);
    if (distance <= most) continue;
    most = distance;
    farthest = heroes[i];
  }
  return farthest;
}

function openArena({ world, x, y }: MonsterActor, battle: SBDBossBattleMgr): void {
  const { moveBorderWidth: halfWidth, moveBorderHeight: halfHeight } = world;
  const { BossZoneRadius: reach, BossPalingRadius: r } = E_BattleConfig;
  const zone = openZone(world, { x, y });
  battle.bossActionZone = zone;
  const isOpen = halfWidth === 0 && halfHeight === 0;
  // A closed axis takes its size from the map, an open one from the reach: a half width of 300 and
  // a reach of 400 with open height give 600 by 800.
  if (isOpen) setCircle(world, zone, reach);
  else setRect(world, zone, 2 * (halfWidth || reach), 2 * (halfHeight || reach), true);
  for (const post of isOpen ? ringOfPosts(x, y, reach, r) : rowsOfPosts(world, x, y, reach, r)) {
    const paling = openZone(world, post);
    setCircle(world, paling, r);
    // Kept by uniqId so that closeArena can clear the whole fence.
    battle.putPaling(paling.uniqId, paling);
    world.dispatch(E_BDWorldEvent.BossPaling, paling);
  }
}

/** Posts stand on their foot line, so the lower half of the ring is drawn closer. */
function ringOfPosts(x: number, y: number, reach: number, r: number): Point[] {
  // The circumference divided by the width of a post, and one more so that no gap remains: a reach
  // of 400 and a radius of 40 give 32 posts, about 78.5 apart and 80 wide.
  const count = Math.floor((Math.PI * reach) / r) + 1;
  return Array.from({ length: count }, (_, i) => {
    const degrees = (360 / count) * i;
    // Grows from 0 at the sides to 2 * r at 270 degrees, where the post of that example stands 480
    // below the centre instead of 400.
    const lowered = degrees > 180 ? 2 * r * MathUtils.cosAngle(Math.abs(degrees - 270)) : 0;
    return { x: x + reach * MathUtils.cosAngle(degrees), y: y + reach * MathUtils.sinAngle(degrees) - lowered };
  });
}

/** On the two sides on which the map is open. */
function rowsOfPosts({ moveBorderWidth, moveBorderHeight }: SBDWorld, x: number, y: number, reach: number, r: number): Point[] {
  // The map's own borders already close all four sides.
  if (moveBorderWidth > 0 && moveBorderHeight > 0) return [];
  if (moveBorderWidth > 0) {
    const width = 2 * moveBorderWidth;
    // Neighbours stand about r apart and so overlap by half. With a half width of 300 and r = 40,
    // 16 posts run from -280 to 321.
    const across = inRow(x + r / 2 - moveBorderWidth, width + 1, Math.floor(width / r) + 1);
    return [y - reach - 0.5, y + reach + 0.5 + 2 * r].flatMap((at) => across.map((one) => ({ x: one, y: at })));
  }
  // One r shorter than the map: with a half height of 300 and r = 40, 15 posts run from -300 to
  // 261.
  const height = 2 * moveBorderHeight - r;
  const up = inRow(y - moveBorderHeight, height + 1, Math.floor(height / r) + 1);
  return [x + reach, x - reach].flatMap((at) => up.map((one) => ({ x: at, y: one })));
}

/**
 * Both ends are included: from 0, length 100 and count 5 give 0, 25, 50, 75, 100. The count has to
 * be at least 2, as the step divides by count - 1.
 */
const inRow = (from: number, length: number, count: number): number[] =>
  Array.from({ length: count }, (_, i) => from + (length / (count - 1)) * i);
