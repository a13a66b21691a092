// Where players walk: to their target where a battle fights itself, else where the stick or, without a hand on it, the game wants.
import { MathUtils } from '../../../../api/math/MathUtils';
import { QTBound } from '../../../../api/packages/collision/QuadTree';
import type { PlayerActor, SBDActor, SBDAutoBattleMgr, SBDMapProp, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleMode, E_BattleType, E_GameClientConfig, E_MapPropType } from '../../../../shared/enums';
import { BDCollision } from '../utils/BDCollision';
import { BDTarget } from '../utils/BDTarget';
import { search, widen } from '../utils/search';
import { BDActor } from './BDActor';
import { BDMonster } from './BDMonster';
import { BDMove } from './BDMove';
import { BDPlayer } from './BDPlayer';

const FIND_EVERY_MS = 1000;
/** Distance at which the first blow is about to fall. */
const CLOSE = 200;
/** How far the game turns a player in a step. */
const TURN = 180 / E_BattleConfig.WORLD_FPS;

/** Directions among which a player in a crowd chooses. */
const SECTORS = 20;
const SECTOR = 360 / SECTORS;
const DECIDE_EVERY_MS = 500;
/** From so many monsters in view on a player looks for gaps instead of fights. */
const CROWD = 30;

/** How long a player runs after somebody, and how long he rests in between. */
const RUN_MS = 1618;
const REST_MS = 888;
const TOO_CLOSE_TO_RUN = 168;

const bound = QTBound.create();

export function updateFindMonster(player: PlayerActor): void {
  const { world } = player;
  const { inTouch, inAiMove, touchAngle, disorientation } = player.player;
  if (world.autoBattle) pursue(player, world.autoBattle);
  if (world.battleMode !== E_BattleMode.Boss || !(inTouch || inAiMove) || !BDMove.canMove(player)) return;
  BDMove.setMoveAngle(player, touchAngle + (disorientation.size() > 0 ? 180 : 0));
  BDMove.activeMoveBySpeed(player);
}

/** Lets the game steer the signed-in player where it may and nobody holds the stick. */
export function steerPlayer(world: SBDWorld): void {
  const player = world.ctrlPlayer;
  if (!player || !world.bossBattle?.param.fms.supportAiMove) return;
  const { inTouch, inAiMove, nextAiMoveTime } = player.player;
  if (inTouch || (!inAiMove && world.gameTime < nextAiMoveTime)) return;
  if (world.monsterMgr.inViewCount < CROWD) findAndCloseTarget(player);
  else aiMove(player);
}

function pursue(player: PlayerActor, auto: SBDAutoBattleMgr): void {
  const { world } = player;
  if (world.monster.size() === 0 || !BDMove.canMove(player)) return;
  if (auto.playerTarget && !auto.playerTarget.isSame(auto.playerTargetId)) auto.playerTarget = null;
  auto.findTargetTimeCount += E_GameClientConfig.DT;
  if (!auto.playerTarget || auto.findTargetTimeCount >= FIND_EVERY_MS) {
    auto.findTargetTimeCount = 0;
    // Monsters wait for him wherever they are: with nobody near he goes for those far away.
    const found = (world.monster.size() > 1 && findMonster(player)) || BDTarget.findClosest(player, world.monster.getValues());
    if (found && found !== auto.playerTarget) {
      auto.playerTarget = found as typeof auto.playerTarget;
      auto.playerTargetId = found.uniqId;
      if (auto.attackMonsterTime === 0 && BDActor.getActorDistance(player, found) < CLOSE) auto.attackMonsterTime = world.gameTime;
    }
  }
  if (!auto.playerTarget) return;
  BDMove.turnTo(player, auto.playerTarget);
  if (BDActor.getActorDistance(player, auto.playerTarget) > player.attackDistanceV) BDMove.activeMoveBySpeed(player);
}

function findMonster(player: PlayerActor): SBDActor | null {
  return search((found) => {
    widen(found, 128, 128, 2 * player.world.halfViewHeight + 168, 1, (half) =>
      BDCollision.retrieve(player, bound.setTo(player.x, player.y, half, half), BDMonster.filterMonster, found),
    );
    return BDTarget.findClosest(player, found.getValues());
  });
}

/** In bursts, towards the nearest enemy. */
function findAndCloseTarget(actor: PlayerActor): void {
  const { world, player, x, y } = actor;
  const { gameTime } = world;
  if (gameTime < player.nextAiMoveTime) return;
  const wasMoving = player.inAiMove;
  player.inAiMove = false;
  const reach = actor.attackDistanceV;
  search((found) => {
    const range = widen(found, Math.max(100, reach / 2), 64, 2 * world.halfViewHeight, 1, (r) =>
      BDCollision.retrieveCircle(actor, x, y, r, BDPlayer.filterLivingTarget, found),
    );
    const [target] = found.getValues();
    if (target && range > reach) {
      const wanted = MathUtils.atan2Angle(target.y - y, target.x - x);
      player.touchAngle = wasMoving ? MathUtils.getFollowAngle(player.touchAngle, wanted, TURN) : wanted;
      if (!wasMoving) player.aiMoveStartTime = gameTime;
      player.inAiMove = !wasMoving;
    }
    if (player.inAiMove) return;
    if (target && gameTime - player.aiMoveStartTime < RUN_MS && range > TOO_CLOSE_TO_RUN) player.inAiMove = true;
    else {
      player.aiMoveStartTime = 0;
      player.nextAiMoveTime = gameTime + REST_MS;
      // He strikes where he looks, and behind the main screen nobody turns him.
      if (target && world.bossBattle?.param.playType === E_BattleType.BgHangup) BDMove.turnTo(actor, target);
    }
  });
}

/** Into the sector with the least danger and the most to pick up. */
function aiMove(actor: PlayerActor): void {
  const { world, player } = actor;
  if (world.gameTime >= player.nextAiMoveTime) {
    player.nextAiMoveTime = world.gameTime + DECIDE_EVERY_MS;
    player.aiMoveAngleIdx = safestSector(dangers(actor));
    player.inAiMove = true;
  }
  player.touchAngle = MathUtils.getFollowAngle(player.touchAngle, player.aiMoveAngleIdx * SECTOR, TURN);
}

/** By sector, from the direction of 0 degrees on. */
function dangers(actor: PlayerActor): number[] {
  const { world, x, y } = actor;
  const scores = new Array<number>(SECTORS).fill(0);
  const add = (one: SBDActor, score: number): void => {
    scores[Math.trunc(MathUtils.atan2Angle(one.y - y, one.x - x) / SECTOR) % SECTORS] += Math.trunc(score);
  };
  search((found) => {
    widen(found, 256, 32, Math.floor(world.halfViewWidth) + 1, Math.min(37, world.monster.size()), (r) =>
      BDCollision.retrieveCircle(actor, x, y, r, BDPlayer.filterLivingTarget, found),
    );
    for (const one of found.getValues()) {
      if (one.monster && one.living) add(one, one.attackPowerV * one.living.hp * (one.monster.isBoss ? 3 : 1));
    }
    const worth = 0.05 * actor.attackPowerV * actor.living.hp;
    for (const one of world.getPropValues()) if (one.prop.config) add(one, -worth * attraction(actor, one.prop, found.size()));
  });
  return scores;
}

function attraction({ living }: PlayerActor, { config: { skillType } }: SBDMapProp, enemies: number): number {
  if (skillType === E_MapPropType.JiTui && living.hp < 0.68 * living.maxHpV) return 3;
  if (skillType === E_MapPropType.Boom && enemies > 64) return enemies > 128 ? 3 : 2;
  return skillType >= E_MapPropType.SupplyBoxA && skillType < E_MapPropType.Turntable ? 1.618 : 1;
}

/** Danger reaches into four sectors on either side, halved with each. Of the safest ones the farthest from the worst is taken. */
export function safestSector(scores: readonly number[]): number {
  const spread = [...scores];
  for (const [at, score] of scores.entries()) {
    for (let away = 1, part = score; away <= 4 && part > 0; away++) {
      part = Math.floor(part / 2);
      spread[(at + away) % SECTORS] += part;
      spread[(at - away + SECTORS) % SECTORS] += part;
    }
  }
  const worst = spread.indexOf(Math.max(...spread));
  const least = Math.min(...spread);
  const fromWorst = (at: number): number => Math.min(Math.abs(at - worst), SECTORS - Math.abs(at - worst));
  let best = -1;
  for (const [at, score] of spread.entries()) {
    if (score === least && (best < 0 || fromWorst(at) > fromWorst(best))) best = at;
  }
  return best;
}
