// The pass over the views after each frame in which the battle went on: hides what is out of view, places and sorts the rest, plays
// their animations by world time, and gives figures their action and direction.

import { RADIAN_TO_ANGLE } from '../../../api/math/MathUtils';
import type { Skeleton } from '../../../api/nodes/ani/Skeleton';
import type { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDActor, SBDWorld } from '../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BattleType, E_SummonedConfigId } from '../../../shared/enums';
import { BDMove } from '../data/actors/BDMove';
import { BDPlayer } from '../data/actors/BDPlayer';
import type { ActorShow } from './ActorShow';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { playDefDeadAni } from './vanish';

/** How far beyond the view something is still drawn. */
const MARGIN_X = 128;
const MARGIN_Y = 168;
const FLASH_MS = 75;
/** A figure that has just turned keeps its side for so long. */
const HERO_TURN_MS = 360;
const TURN_MS = 500;

const { MaxZIndex, PosZAddYRatio } = E_BattleConfig;

/** The depth of an actor whose foot line is at this height: whoever stands lower is nearer. */
export const getZIndexInCover = (world: SBDWorld, y: number): number => MaxZIndex - (y - world.viewCenterY);

/** `lastTime` is the world time before this frame. */
export function updateShowMap(layer: BattleLogicLayer, shows: HashMap<number, ActorShow>, lastTime: number): void {
  const { world } = layer;
  if (!world) return;
  // The quick fight runs through still pictures.
  const isStill = world.stopRunLogic && world.bossBattle?.param.playType === E_BattleType.Quick;
  // From the end: views may end meanwhile.
  for (let i = shows.size() - 1; i >= 0; i--) {
    const show = shows.getValues()[i];
    const { actor, showNode } = show;
    if (actor && !actor.isSame(shows.getKeys()[i])) continue;
    if (actor && !isStill && !actor.inScreenView && !hasFallen(actor)) {
      showNode.opacity = 0;
      moveCircle(layer, actor, false);
      continue;
    }
    const hasBegun = play(show, world);
    if (show.destroyed) continue;
    const isSeen = (hasBegun || isStill) && place(show, world);
    showNode.opacity = isSeen || isStill ? 255 : 0;
    if (actor) moveCircle(layer, actor, isSeen);
    if (!isSeen) continue;
    flash(show);
    if (actor) updateActorShow(layer, show, actor, lastTime);
  }
}

/** A boss is large enough to hide whoever stands in the midst of him: there the player is seen before him. */
export function keepInSight(layer: BattleLogicLayer): void {
  const { ctrlPlayer: player, monsterMgr } = layer.world;
  const boss = monsterMgr.bossMonster;
  if (!player || !boss || Math.abs(boss.x - player.x) >= boss.halfWidth || Math.abs(boss.y - player.y) >= boss.halfHeight) return;
  const own = layer.getActorShow(player)?.showNode;
  const his = layer.getActorShow(boss)?.showNode;
  if (own && his) own.zIndex = Math.max(own.zIndex, his.zIndex + 1);
}

/** Searches pass over the fallen, the eye does not. */
const hasFallen = ({ dead, bullet }: SBDActor): boolean =>
  !bullet && dead.type >= E_ActorDeadType.PlayDeadAni && dead.type < E_ActorDeadType.CanRemove;

/** Lets the frame's world time pass; false while the view still waits. */
function play(show: ActorShow, { frameShowDt }: SBDWorld): boolean {
  const { actor, showConfig, sysNode } = show;
  const before = Math.max(show.age, showConfig.delay);
  show.age += frameShowDt;
  const passed = show.age - before;
  if (sysNode && passed > 0 && !actor?.hero?.deadTime) {
    const action = actor?.releaseSkill;
    // An action's animation fills the time that the action takes.
    show.unplayed = action?.doing && action.actionCD > 0 ? (passed * action.actionPlayTime) / action.actionCD : passed;
    show.advance();
  }
  return show.age >= showConfig.delay;
}

/** False when it is out of view. */
function place(show: ActorShow, world: SBDWorld): boolean {
  const { actor, showNode, sysNode, showConfig } = show;
  if (show.isStuck) return true;
  const isFollowing = show.catchUp();
  const at = actor ?? showNode;
  const z = actor ? (actor.dead.type < E_ActorDeadType.Death ? actor.z : 0) : show.posZ;
  const lift = z * PosZAddYRatio;
  const dx = at.x - world.viewCenterX;
  const dy = at.y - world.viewCenterY;
  const isInView = Math.abs(dx) < world.halfViewWidth + MARGIN_X && Math.abs(dy + lift) < world.halfViewHeight + MARGIN_Y;
  if (!isInView || (actor && actor.canNotShow.size() > 0)) return false;

  let scale = 1;
  for (const factor of show.scaleList) scale *= factor;
  showNode.scale = scale;
  const half = (actor ? actor.halfHeight : (sysNode?.height ?? 0) / 2) * scale;
  // Figures on bones stand on their feet.
  const down = actor && show.skeleton ? half : 0;
  if (actor) showNode.x = at.x;
  if (actor || isFollowing) showNode.y = at.y + lift - down;
  showNode.zIndex = MaxZIndex - dy + show.zIndexOffset + (showConfig.humanoid ? half : 0);
  return true;
}

function flash(show: ActorShow): void {
  const { lastHitFlashWhiteTime, ani, showNode } = show;
  const isWhite = lastHitFlashWhiteTime > 0 && lastHitFlashWhiteTime > ITimer.getFrameTime() - FLASH_MS;
  if (!isWhite) show.lastHitFlashWhiteTime = 0;
  (ani?.sysImage.node ?? showNode).flashingWhite = isWhite;
}

/** The ring under an elite is seen with him, and only then. */
function moveCircle({ actorCircleMap }: BattleLogicLayer, actor: SBDActor, isSeen: boolean): void {
  const circle = actor.needShowCircle ? actorCircleMap.get(actor.uniqId) : null;
  if (!circle) return;
  circle.active = isSeen;
  circle.x = actor.x;
  circle.y = actor.y - actor.halfHeight;
}

function updateActorShow(layer: BattleLogicLayer, show: ActorShow, actor: SBDActor, lastTime: number): void {
  if (!show.sysNode) return;
  rotate(show, actor);
  if (E_BattleConfig.ShowActorAction) act(show, actor, lastTime);
  if ((actor.monster || actor.summoned) && actor.dead.type === E_ActorDeadType.PlayDeadAni && !show.isVanishing)
    playDefDeadAni(layer, show, actor);
  if (actor.releaseSkill.special.size() === 0) updateDirection(show, show.sysNode, actor, lastTime);
}

// ---- figures ----

function rotate({ showNode, sysNode }: ActorShow, { move, bullet }: SBDActor): void {
  if (!move.rotateFollow) return;
  if (!bullet?.lockZoneRadian) {
    showNode.angle = move.angle + (bullet?.zone.showRadian ?? 0) * RADIAN_TO_ANGLE;
    return;
  }
  showNode.angle = bullet.zone.radian * RADIAN_TO_ANGLE;
  if (!bullet.lockZoneScaleX && sysNode) sysNode.scaleX = Math.abs(sysNode.scaleX) * (move.dx < 0 ? -1 : 1);
}

/** Frame animations have one action only. */
function act({ skeleton }: ActorShow, actor: SBDActor, lastTime: number): void {
  if (!skeleton) return;
  const moves = actor.move.activeTime > lastTime;
  if (actor.player) actAsPlayer(skeleton, actor, moves);
  else actAsHelper(skeleton, actor, moves);
}

/** From its beginning in the first step of a release, also when the same action is still playing. */
function strike(figure: Skeleton, { releaseSkill, world }: SBDActor, usual: string): void {
  figure.play(releaseSkill.actionName || usual, false, 1, releaseSkill.passTime < world.frameShowDt);
}

function actAsPlayer(figure: Skeleton, actor: SBDActor, moves: boolean): void {
  const { living, dead, releaseSkill } = actor;
  if (living?.magicallyChange.size()) figure.play('Run', true);
  else if (dead.type !== E_ActorDeadType.UnDead) figure.play('dead', false);
  else if (moves || !releaseSkill.doing) figure.play(moves ? 'Run' : 'Idle', true);
  else strike(figure, actor, 'skill_01');
}

/** Heroes and summoned units. */
function actAsHelper(figure: Skeleton, actor: SBDActor, moves: boolean): void {
  const { dead, releaseSkill, summoned } = actor;
  const isSpecial = releaseSkill.skillId >= E_BattleConfig.HeroSpecialSkillStartId;
  if (dead.type !== E_ActorDeadType.UnDead) figure.play('Stand', false);
  else if (!releaseSkill.doing) figure.play(moves ? 'Run' : 'Stand', true);
  else if (moves) figure.play(isSpecial ? 'Skill2' : 'Attack2', false);
  else if (isSpecial) strike(figure, actor, 'Skill1');
  else strike(figure, actor, summoned?.config.id === E_SummonedConfigId.GeDouTu ? 'Run' : 'Attack1');
}

/** Turns the art to whom the actor fights, walks to or runs along. Art is drawn looking to the right. */
function updateDirection(show: ActorShow, art: { scaleX: number }, actor: SBDActor, lastTime: number): void {
  const { move, world, player } = actor;
  const hasChanged = move.activeTime > lastTime || move.radianUpdateTime > lastTime;
  if (show.hasTurned && (!hasChanged || (!player && isResting(actor)))) return;
  show.hasTurned = true;
  const side = player ? (move.dx > 0 ? 1 : -1) : sideOf(actor);
  if (side) art.scaleX = Math.abs(art.scaleX) * Math.sign(side);
  if (side !== null && !player) move.forceDoneTime = world.gameTime;
}

const isResting = ({ move, hero }: SBDActor): boolean =>
  move.forceDoneTime >= move.forceUpdateTime && move.radianUpdateTime - move.forceDoneTime < (hero ? HERO_TURN_MS : TURN_MS);

/** Above 0 for the right, 0 for as before; null for who cannot turn. */
function sideOf(actor: SBDActor): number | null {
  const { move, world, monster, hero, summoned, x } = actor;
  const ahead = 5 * Math.abs(move.dx) > Math.abs(move.dy) ? move.dx : 0;
  if (monster) return (monster.target ?? world.ctrlPlayer ?? actor).x > x ? 1 : -1;
  if (hero) {
    if (!BDMove.canMove(actor)) return null;
    const towards = hero.attackTarget ?? (hero.followPlayer ? BDPlayer.getCtrlPlayer(actor) : null);
    return towards ? towards.x - x : ahead;
  }
  if (!summoned || summoned.canNotMove || summoned.canNotAttack) return null;
  const towards = summoned.followActor ? summoned.belongActor : summoned.attackTarget;
  return towards ? towards.x - x : ahead;
}
