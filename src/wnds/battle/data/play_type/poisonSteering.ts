// How the opponents of a battle king play: they keep inside the circle, fetch props, chase the weaker and flee the stronger.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { PlayerActor, PropActor, SBDPtPoisonZone, SBDWorld } from '../../../../data/struct_battle';
import { E_ActorDeadType, E_CampMask } from '../../../../shared/enums';
import { BDMove } from '../actors/BDMove';
import { BDPlayer } from '../actors/BDPlayer';
import { BDWeapon } from '../player_weapon/BDWeapon';

/** They feel safe this far inside the circle. */
const MARGIN = 128;
const CENTRE_PULL = 680;
const PROP_PULL = 618;
const PLAYER_PULL = 100;
const MOST_FACTOR = 2;
/** A player whose score is more than so many times one's own is fled. */
const FEARED = 1.1;
const STAND_CHANCE = 0.2;
const NO_STANDING_MS = 5000;
/** In a smaller safe area there is no room for a run to the centre. */
const ESCAPE_RADIUS = 300;

/** The players who are alive, and beside them what each counts for. */
const field: PlayerActor[] = [];
const scores: number[] = [];
/** What acts on the player who is deciding. */
const course = { x: 0, y: 0, pulls: 0, approaches: 0, flights: 0, isDuel: false };

export function updateAi(world: SBDWorld, zone: SBDPtPoisonZone): void {
  for (const player of world.getCampPlayerValues()) {
    if (player.dead.type !== E_ActorDeadType.UnDead) continue;
    field.push(player);
    scores.push(scoreOf(player, zone));
  }
  for (let i = field.length - 1; i >= 0; i--) {
    if (field[i].campIndex === 0 || !BDMove.canMove(field[i])) continue;
    BDWeapon.useAtTimes(field[i], 2000, 10_000);
    if (world.gameTime >= zone.getNextReDirectTime(field[i].uniqId)) decide(i, zone);
  }
  field.length = scores.length = 0;
}

/** Health and kills lower it: the leader is everybody's target. */
function scoreOf(player: PlayerActor, zone: SBDPtPoisonZone): number {
  const kills = 1 + zone.getKillCount(player.uniqId);
  const life = 100 + player.living.hp;
  const power = BDPlayer.getCampPowerCount(player, E_CampMask.All);
  return ((life + 1000) / life) * ((kills + 4) / kills) * (power / (10_000 + power));
}

function decide(index: number, zone: SBDPtPoisonZone): void {
  const actor = field[index];
  const { player, uniqId, x, y } = actor;
  const { gameTime: now, dice } = actor.world;
  player.inAiMove = false;
  if (zone.getNextCheckStandTime(uniqId) <= now && dice.chance(STAND_CHANCE)) {
    zone.putNextCheckStandTime(uniqId, now + NO_STANDING_MS);
    zone.putNextReDirectTime(uniqId, now + dice.random(1000, 3000));
    return;
  }

  const safe = zone.curRadius - MARGIN;
  const beyond = x * x + y * y - safe * safe;
  course.x = course.y = course.pulls = course.approaches = course.flights = 0;
  course.isDuel = false;
  if (safe > 0 && (beyond > 0 || zone.getEscapePoisonTime(uniqId) >= now)) pull(-x, -y, CENTRE_PULL);
  const prop = nearestProp(actor, safe);
  if (prop) pull(prop.x - x, prop.y - y, PROP_PULL);
  for (let other = field.length - 1; other >= 0; other--) if (other !== index) weigh(index, other);
  if (!course.pulls) return;

  const sway = course.approaches > course.flights ? 20 : 60;
  player.inAiMove = true;
  player.touchAngle = MathUtils.atan2Angle(course.y, course.x) + dice.random(-sway, sway);
  if (beyond < 0 && !course.isDuel) zone.putNextReDirectTime(uniqId, now + dice.random(500, 800));
  if (beyond < 0 || safe <= ESCAPE_RADIUS) return;
  const until = now + dice.random(200, 300);
  zone.putEscapePoisonTime(uniqId, until);
  zone.putNextCheckStandTime(uniqId, Math.max(zone.getNextCheckStandTime(uniqId), until));
}

function pull(dx: number, dy: number, weight: number): void {
  const length = Math.sqrt(dx * dx + dy * dy) || 1;
  course.x += (dx / length) * weight;
  course.y += (dy / length) * weight;
  course.pulls++;
}

/** As a squared distance. */
const sightOf = ({ halfViewHeight }: SBDWorld): number => halfViewHeight ** 2 / 2;

/** Among those in the safe area. */
function nearestProp({ x, y, world }: PlayerActor, safe: number): PropActor | null {
  const props = world.getPropValues();
  let nearest: PropActor | null = null;
  let least = sightOf(world);
  for (let i = props.length - 1; i >= 0 && safe >= 0; i--) {
    const prop = props[i];
    const distance = (prop.x - x) ** 2 + (prop.y - y) ** 2;
    if (distance >= least || prop.x ** 2 + prop.y ** 2 > safe * safe) continue;
    nearest = prop;
    least = distance;
  }
  return nearest;
}

function weigh(own: number, other: number): void {
  const dx = field[other].x - field[own].x;
  const dy = field[other].y - field[own].y;
  if (dx * dx + dy * dy > sightOf(field[own].world)) return;
  const ratio = scores[other] === scores[own] ? 1 : scores[other] / scores[own];
  if (ratio > FEARED) {
    pull(dx, dy, -PLAYER_PULL * Math.min(MOST_FACTOR, ratio));
    course.flights++;
    course.isDuel ||= field[other].campIndex === 0 && field.length === 2;
  } else {
    pull(dx, dy, PLAYER_PULL * Math.min(MOST_FACTOR, 1 / ratio));
    course.approaches++;
  }
}
