// Where heroes belong: around their player, on fixed places around him that they hold, or on places of the map that they defend.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { HeroActor, PlayerActor, SBDWorld } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BattleMode, E_CampMask, HERO_HAVE_HP } from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';
import { teamOf } from '../bossSetUp';
import { BDBattleCoverMode } from '../utils/BDBattleCoverMode';
import { BDScreen } from '../utils/BDScreen';
import { towards } from '../utils/paths';
import { search, widen } from '../utils/search';
import { BDActor } from './BDActor';
import { BDHero } from './BDHero';
import { BDMove } from './BDMove';
import { BDPlayer } from './BDPlayer';
import { aimAt, closeIn, enoughTargets, findNormalAttackTarget, giveWay, lookAround, shouldGoBack } from './fighters';

type Point = { readonly x: number; readonly y: number };

/** Places to hold, in the order in which heroes come. */
const BATTLE_HERO_HOLD_THE_LINE_POS_ANGLE = [150, 30, 270, 90, 210, 330, 0, 120, 240];
/** Or sectors: their middle, and how far they reach to either side. */
const RINGS = [150, 30, 270];
const RING_REACH = 43.2;
const RING_BONUS = 36;

/** Shares of the limit within which heroes stop going back. */
const WITHIN_FREE = 0.382;
const WITHIN_LINE = 0.3;
const BOSS_BONUS = 88;
const SPLASH_DISTANCE = 88;
const AHEAD = 90;

/** Heroes break their line when a boss is there. */
const holdsTheLine = ({ heroMgr, bossBattle }: SBDWorld): boolean => heroMgr.heroHoldTheLine && !bossBattle?.bossExist;
const isRing = (): boolean => E_BattleConfig.HeroHoldTheLineInRing > 0;

const CENTRE = { x: 0, y: 0 };

// ---- Where they start ----

/** `seat`: the number of heroes who came before. */
export function setHeroPos(hero: HeroActor, seat: number): void {
  const { world } = hero;
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!player) return;
  const order = BDPlayer.getCampActorList(hero, [], true, E_CampMask.Hero).length - 1;
  const { dice, bossBattle } = world;
  Object.assign(hero, towards(player, 180 - 90 * order + dice.random(-15, 15), 100 + dice.random(-10, 10)));
  if (!bossBattle) {
    if (world.autoBattle) BDBattleCoverMode.clampPosInOrOutOfMoveZone(hero);
    return;
  }
  BDScreen.clampActorInMapMoveBorder(hero);
  if (bossBattle.param.fms.inFormationDefenseMode) {
    hero.hero.formationPos = formationSeat(hero, seat);
    Object.assign(hero, hero.hero.formationPos);
  } else if (world.heroMgr.heroHoldTheLine) {
    hero.hero.formationPos = towards(
      CENTRE,
      BATTLE_HERO_HOLD_THE_LINE_POS_ANGLE[order % BATTLE_HERO_HOLD_THE_LINE_POS_ANGLE.length],
      E_BattleConfig.HeroHoldTheLineDistance,
    );
    if (isRing()) setRing(hero, seat);
  }
}

/** The signed-in player's heroes sit as in their team. */
function formationSeat(hero: HeroActor, seat: number): Point {
  const { HeroHoldTheLineDistance_9_HeroCount: seats, HeroHoldTheLineDistance_9_Near, HeroHoldTheLineDistance_9_Far } = E_BattleConfig;
  if (seat >= seats) console.warn(`战斗出现 > ${seats} 个的英雄，未分配位置${seat + 1}！`);
  const inTeam = hero.campIndex === 0 ? teamOf(BDWorld.getSDPlayer(hero), null).lastIndexOf(hero.hero.config.id) : -1;
  const at = (inTeam < 0 ? seat : inTeam) % seats;
  return towards(
    CENTRE,
    BDHero.BATTLE_HERO_FORMATION_POS_RADIAN_NINE[at],
    at < 4 ? HeroHoldTheLineDistance_9_Near : HeroHoldTheLineDistance_9_Far,
  );
}

function setRing({ hero }: HeroActor, seat: number): void {
  if (seat >= RINGS.length) console.warn(`战斗出现多于${RINGS.length}个的英雄，未分配位置${seat + 1}！`);
  const middle = RINGS[seat % RINGS.length];
  hero.formationMinAngle = (middle - RING_REACH + 360) % 360;
  hero.formationMaxAngle = hero.formationMinAngle + 2 * RING_REACH;
}

// ---- Going back ----

/** Whoever goes back forgets his target. */
export function updateFollow(hero: HeroActor): void {
  const { world } = hero;
  const self = hero.hero;
  const { followPlayer, followFormation } = self;
  self.followPlayer = self.followFormation = false;
  const isInCover = E_BattleConfig.AutoBattleCoverMode > 0 && world.battleMode === E_BattleMode.AutoFind;
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!player || isInCover || !BDMove.canMove(hero)) return;
  if (holdsTheLine(world)) self.followFormation = holdPlace(hero, player, followFormation);
  else if (world.bossBattle?.param.fms.inFormationDefenseMode) defendPlace(hero);
  else self.followPlayer = stayNear(hero, player, followPlayer);
  if (self.followPlayer || self.followFormation) aimAt(self, null);
}

function stayNear(hero: HeroActor, player: PlayerActor, wasGoing: boolean): boolean {
  const self = hero.hero;
  const hasReturned = self.splashMove;
  self.splashMove = false;
  if (HERO_HAVE_HP && hasReturned && BDActor.getActorDistance(hero, player) > 0.6 * self.followDistanceV) {
    // On the far side: he keeps the direction from which he would have come.
    return jump(hero, towards(player, MathUtils.atan2Angle(player.y - hero.y, player.x - hero.x), SPLASH_DISTANCE));
  }
  const isLoose = hero.world.bossBattle?.bossExist && self.followDistanceV < 300;
  return goBack(hero, player, wasGoing, self.followDistanceV + (isLoose ? BOSS_BONUS : 0), WITHIN_FREE);
}

function holdPlace(hero: HeroActor, player: PlayerActor, wasGoing: boolean): boolean {
  const self = hero.hero;
  const limit = E_BattleConfig.HeroHoldTheLineFollow + (isRing() ? turnInRing(hero, player) : 0);
  const place = placeInLine(hero, player);
  const hasReturned = self.splashMove;
  self.splashMove = false;
  if (HERO_HAVE_HP && hasReturned && BDActor.getActorDistance(hero, place) > limit) return jump(hero, place);
  return goBack(hero, place, wasGoing, limit, WITHIN_LINE);
}

/** One step back to a place, when it is time for it. On the way a hero stops for enemies whom only he can reach. */
function goBack(hero: HeroActor, place: Point, wasGoing: boolean, limit: number, within: number): boolean {
  const { agent } = hero.hero;
  const distance = BDActor.getActorDistance(hero, place);
  if (!shouldGoBack(hero.hero, wasGoing, distance, limit, within)) return false;
  if (distance <= limit && !seesEnemies(hero, place) && seesEnemies(hero, hero)) return false;
  if (agent) BDMove.moveByAgent(hero, agent, place, !wasGoing);
  return true;
}

const seesEnemies = (hero: HeroActor, at: Point): boolean =>
  search((found) => lookAround(hero, at, hero.attackDistanceV, found, true).size() > 0);

/** He is there, and goes nowhere. */
function jump(hero: HeroActor, { x, y }: Point): false {
  hero.x = x;
  hero.y = y;
  hero.hero.agent?.position.setTo(x, y);
  return false;
}

/** Moves his place along his sector, to his target if he has one; inside of it he may stray farther. */
function turnInRing(hero: HeroActor, player: PlayerActor): number {
  const { formationMinAngle: min, formationMaxAngle: max, attackTarget } = hero.hero;
  const angleOf = ({ x, y }: Point): number => {
    const angle = MathUtils.atan2Angle(y - player.y, x - player.x);
    return max > 360 && angle < min ? angle + 360 : angle;
  };
  const own = angleOf(hero);
  const isInside = own > min && own < max;
  const angle = MathUtils.clamp(isInside && attackTarget ? angleOf(attackTarget) : own, min, max);
  hero.hero.formationPos = towards(CENTRE, angle, E_BattleConfig.HeroHoldTheLineDistance);
  return isInside ? RING_BONUS : 0;
}

function placeInLine({ hero, world, halfWidth, halfHeight }: HeroActor, player: PlayerActor): Point {
  const { moveBorderWidth: width, moveBorderHeight: height } = world;
  const { x, y } = hero.formationPos ?? CENTRE;
  const place = { x: player.x + x, y: player.y + y };
  if (width > 0) place.x = MathUtils.clamp(place.x, -width + halfWidth + 0.5, width - halfWidth - 0.5);
  if (height > 0) place.y = MathUtils.clamp(place.y, -height + halfHeight + 68, height - halfHeight);
  return place;
}

/** Steps out towards a target that is out of reach, but not farther from his place than allowed. */
function defendPlace(hero: HeroActor): void {
  const self = hero.hero;
  const { formationPos: home, attackTarget: target } = self;
  self.stopAgentMove = true;
  // Without a target he swings ahead, up the screen.
  if (!target) BDMove.setMoveAngle(hero, AHEAD);
  if (!home || !target || BDActor.getActorDistance(hero, target) <= hero.attackDistanceV) return;
  const leash = E_BattleConfig.HeroHoldTheLineFollow_9;
  const goal = leash > 0 ? towards(home, MathUtils.atan2Angle(target.y - home.y, target.x - home.x), leash) : home;
  if (BDActor.getActorDistance(hero, goal) < hero.move.speedFinal * E_BattleConfig.WORLD_DT_SECOND) {
    hero.x = goal.x;
    hero.y = goal.y;
  } else {
    BDMove.turnTo(hero, goal);
    BDMove.activeMoveBySpeed(hero);
  }
}

// ---- Fighting ----

export function findAttackTarget(hero: HeroActor): void {
  const { world } = hero;
  const self = hero.hero;
  const player = BDPlayer.getCtrlPlayer(hero);
  const edge = Math.max(hero.halfWidth, hero.halfHeight);
  const reach = hero.attackDistanceV;
  self.findTargetTime = world.gameTime;
  search((found) => {
    widen(found, edge + 128, 128, BDActor.getReach(hero), enoughTargets(hero), (half) => lookAround(hero, hero, half, found));
    if (found.size() === 0 && player) {
      if (holdsTheLine(world)) lookAround(hero, placeInLine(hero, player), E_BattleConfig.HeroHoldTheLineFollow + reach, found);
      else {
        lookAround(hero, hero, reach + self.followDistanceV - BDActor.getActorDistance(hero, player) + 30, found);
        if (found.size() === 0) lookAround(hero, player, 0.618 * self.followDistanceV, found);
      }
    }
    if (found.size() > 0) aimAt(self, findNormalAttackTarget(hero, self.attackTarget, found.getValues()));
  });
}

/** Only who can be struck from here. */
export function aimInReach(hero: HeroActor): void {
  search((found) => {
    lookAround(hero, hero, BDActor.getReach(hero), found);
    if (found.size() > 0) aimAt(hero.hero, findNormalAttackTarget(hero, null, found.getValues()));
  });
}

/** Walks up to the target, or lets the crowd pass. */
export function approachTarget(hero: HeroActor): void {
  const { world, move } = hero;
  const { agent, attackTarget, stopAgentMove, followPlayer, followFormation } = hero.hero;
  hero.hero.attackTargetInDistance = !!attackTarget && BDActor.inAttackDistance(hero, attackTarget);
  const recently = world.gameTime - 1;
  if (!agent || stopAgentMove || move.activeTime >= recently || !BDMove.canMove(hero)) return;
  const staysInRing = isRing() && holdsTheLine(world);
  if (attackTarget && !followPlayer && !followFormation && !staysInRing) closeIn(hero, agent, attackTarget);
  if (move.activeTime < recently) giveWay(hero, agent);
}
