// What skills, weapons, props and effects of the map are made of: zones, strikes, shots, and effects that go on by themselves.
import type { HashMap } from '../../../../api/struct/HashMap';
import type { SBDBase } from '../../../../data/RecordBase';
import {
  type ActorFilter,
  type BulletActor,
  type BulletHit,
  type SBDActor,
  SBDArc,
  SBDCircle,
  SBDHealing,
  SBDHit,
  SBDRect,
  SBDWarnZone,
  type SBDWorld,
} from '../../../../data/struct_battle';
import {
  E_BattleConfig,
  type E_BattleSkillType,
  E_BDActorEvent,
  E_BDWorldEvent,
  type E_BulletType,
  E_Camp,
  E_NumDepth,
} from '../../../../shared/enums';
import { BDActor } from '../actors/BDActor';
import { BDBullet } from '../actors/BDBullet';
import { BDMonster } from '../actors/BDMonster';
import { BDMove } from '../actors/BDMove';
import { BDPlayer } from '../actors/BDPlayer';
import { BDWorld } from '../BDWorld';
import { type ActorMap, BDCollision } from './BDCollision';
import { search } from './search';

type Point = { readonly x: number; readonly y: number };
type Effect = SBDBase & { destroy(): void };

// ---- Zones: whoever changes one stamps it, so that its picture follows ----

/** Puts a zone, a new one unless it is given, to its place. Its shape is set next, and it belongs to whoever opens it. */
export function openZone(world: SBDWorld, at: Point, radian = 0, zone = SBDWarnZone.create()): SBDWarnZone {
  zone.createTime = world.gameTime;
  zone.radian = radian;
  place(world, zone, at);
  if (E_BattleConfig.DebugShowWarnZone) world.dispatch(E_BDWorldEvent.AddWarnZone, zone);
  return zone;
}

/** One that only shows the views where something happens: it lasts to the end of this step. */
export function flash(world: SBDWorld, at: Point, radian = 0): SBDWarnZone {
  const zone = openZone(world, at, radian);
  BDWorld.callLater(world, zone, () => zone.destroy());
  return zone;
}

export function place({ gameTime }: SBDWorld, zone: SBDWarnZone, { x, y }: Point): void {
  zone.x = x;
  zone.y = y;
  zone.posUpdate = gameTime;
}

export function turn({ gameTime }: SBDWorld, zone: SBDWarnZone, radian: number): void {
  zone.radian = radian;
  zone.radianUpdate = gameTime;
}

export function setCircle({ gameTime }: SBDWorld, zone: SBDWarnZone, r: number): void {
  zone.circle ??= SBDCircle.create();
  zone.circle.r = r;
  zone.zoneUpdate = gameTime;
}

/** `w` long from the zone's place on along its direction, or around it when `middle`. */
export function setRect({ gameTime }: SBDWorld, zone: SBDWarnZone, w: number, h: number, middle = false): void {
  zone.rect ??= SBDRect.create();
  zone.rect.w = w;
  zone.rect.h = h;
  zone.rect.middle = middle;
  zone.zoneUpdate = gameTime;
}

/** `span` degrees around the zone's direction. */
export function setArc({ gameTime }: SBDWorld, zone: SBDWarnZone, r: number, span: number, minR = 0): void {
  zone.arc ??= SBDArc.create();
  zone.arc.r = r;
  zone.arc.minR = minR;
  zone.arc.angle = span;
  zone.zoneUpdate = gameTime;
}

// ---- Strikes ----

/** What is the same in all strikes of an effect. */
export interface Blow {
  readonly type: E_BattleSkillType;
  /** The source within its type. */
  readonly id: number;
  readonly tag?: string;
  /** Whom it may hit; without it the foes of whoever strikes. */
  readonly filter?: ActorFilter;
  /** It is the price of a skill: whoever pays keeps at least 1 HP. */
  readonly isPayment?: boolean;
  /** May be a critical one, as its sender's normal attacks. */
  readonly canCrit?: boolean;
  /** Kills common monsters and creatures outright. */
  readonly forceKill?: boolean;
  /** What else it does to each one, alive or not. */
  readonly also?: (target: SBDActor, by: SBDActor) => void;
}

export const foesOf = (by: SBDActor): ActorFilter => (by.camp === E_Camp.Monster ? BDMonster.filterMonsterTarget : BDPlayer.filterTarget);

/**
 * Hits everybody in the zone and returns how many those were. `marks` remembers by id when somebody was hit last: he is spared
 * for `again` ms from then on, or for good. Whether strikes share their marks decides what they do together.
 */
export function strike(
  by: SBDActor,
  zone: SBDWarnZone,
  power: number,
  blow: Blow,
  marks: HashMap<number, number> | null = null,
  again = Number.POSITIVE_INFINITY,
): number {
  const found = BDCollision.retrieveZone(by, zone, blow.filter ?? foesOf(by), BDCollision.getActorMap());
  const struck = hitAll(by, found, power, blow, marks, again);
  BDCollision.recoverActorMap(found);
  return struck;
}

/** The same for those that were found in some other way. */
export function hitAll(
  by: SBDActor,
  found: ActorMap,
  power: number,
  blow: Blow,
  marks: HashMap<number, number> | null = null,
  again = Number.POSITIVE_INFINITY,
): number {
  const { gameTime } = by.world;
  let struck = 0;
  for (const target of found.getValues()) {
    const last = marks?.get(target.uniqId);
    if (last && gameTime - last < again) continue;
    marks?.put(target.uniqId, gameTime);
    hit(by, target, power, blow);
    struck++;
  }
  return struck;
}

/** Hits one target, wherever it is. */
export function hit(
  by: SBDActor,
  target: SBDActor,
  power: number,
  { type, id, tag = '', isPayment = false, canCrit = false, forceKill = false, also }: Blow,
): void {
  const blow = SBDHit.create();
  blow.sender = by;
  blow.crit = canCrit && by.world.dice.chance(by.critRateV);
  blow.power = blow.crit ? power * by.critPowerRateV : power;
  blow.skillType = type;
  blow.skillId = id;
  blow.paramTag = tag;
  blow.isPayment = isPayment;
  blow.forceKill = forceKill;
  BDActor.receiveHit(target, blow);
  also?.(target, by);
}

export function heal(by: SBDActor, target: SBDActor, amount: number): void {
  const healing = SBDHealing.create();
  healing.sender = by;
  healing.num = amount;
  BDActor.receiveHealing(target, healing);
}

// ---- Shots ----

export interface Shot extends Blow {
  readonly kind: E_BulletType;
  readonly power: number;
  /** In degrees. */
  readonly angle: number;
  /** A second. */
  readonly speed: number;
  /** Ms, see `flightMs`; without it the bullet flies until it has left the view. */
  readonly life?: number;
  /** How many targets it passes through. */
  readonly targets?: number;
  readonly at?: Point;
  /** Whom it flies after, and for how many ms. */
  readonly follow?: SBDActor | null;
  readonly followMs?: number;
  /** A bullet with a size of its own is drawn to fit; all others are as large as their picture. */
  readonly size?: readonly [length: number, width: number];
  /** How it finds and hits its targets, if not by touching them. */
  readonly touch?: BulletHit | null;
}

export function shoot(by: SBDActor, shot: Shot): BulletActor {
  const { touch = BDBullet.processBulletMultipleTarget, follow, followMs, size, life, also } = shot;
  const actor = BDBullet.create(by, null, shot.power, shot.filter ?? foesOf(by), touch);
  const { bullet, world } = actor;
  bullet.bulletType = shot.kind;
  bullet.belongSkillType = shot.type;
  bullet.belongSkillId = shot.id;
  bullet.hitParamTag = shot.tag ?? '';
  bullet.attackMaxCount = shot.targets ?? 1;
  if (life !== undefined) bullet.destroyTime = Math.max(1, world.gameTime + life);
  if (follow) {
    bullet.followActor = follow;
    bullet.followActorId = follow.uniqId;
    bullet.followTime = followMs ?? Number.POSITIVE_INFINITY;
  }
  if (shot.at) {
    actor.x = shot.at.x;
    actor.y = shot.at.y;
  }
  if (size) setRect(world, bullet.zone, ...size);
  if (also) actor.on(E_BDActorEvent.BulletHitTargetAfter, actor, (_, target) => void also(target, by));
  BDActor.setConfigBaseMoveSpeed(actor, shot.speed);
  BDMove.setMoveAngle(actor, shot.angle);
  BDActor.addActor(actor);
  return actor;
}

// ---- Effects that go on by themselves ----

/** Takes each effect one step on, the youngest first, and ends those whose step returns true. */
export function sweep<T extends Effect, P>(effects: HashMap<number, T>, step: (effect: T, param: P) => unknown, param: P): void {
  for (let i = effects.size() - 1; i >= 0; i--) {
    const effect = effects.getValues()[i];
    if (step(effect, param) !== true) continue;
    effects.removeAtIndex(i);
    effect.destroy();
  }
}

/** The same for the effects of a skill. One of them may be the death of its owner, which ends them all. */
export function stepAll<A, S, T extends Effect>(
  by: A,
  skill: S,
  effects: HashMap<number, T>,
  step: (by: A, skill: S, effect: T) => unknown,
): void {
  const all = effects.getValues();
  for (let i = all.length - 1; i >= 0; i--) {
    const effect: T | undefined = all[i];
    if (!effect || step(by, skill, effect) !== true || all[i] !== effect) continue;
    effects.removeAtIndex(i);
    effect.destroy();
  }
}

/** True in one step of every so many ms, for searches that keep no time of their own. */
export const isBeat = ({ frameIndex }: SBDWorld, every: number): boolean => frameIndex % Math.round(every / E_BattleConfig.WORLD_DT) === 0;

/** Whether the time in this field has come; if so, it is set to the next one. */
export function isDue<K extends string>({ gameTime }: SBDWorld, effect: Record<K, number>, time: K, every: number): boolean {
  if (gameTime < effect[time]) return false;
  effect[time] = gameTime + every;
  return true;
}

/** Drops the marks of actors that have gone. There is no hurry: their ids don't come back. */
export function forgetGone(world: SBDWorld, marks: HashMap<number, unknown>): void {
  for (let i = marks.size() - 1; i >= 0; i--) if (!world.getActor(marks.getKeys()[i])) marks.removeAtIndex(i);
}

/** Steps an effect that outlives its maker until `step` returns true. It ends early with whoever else destroys it, and with the world. */
export function runBeside<T extends Effect>(world: SBDWorld, effect: T, step: (effect: T, world: SBDWorld) => unknown): void {
  const { uniqId } = effect;
  const end = (): void => {
    if (effect.isSame(uniqId)) effect.destroy();
  };
  world.on(E_BDActorEvent.Destroy, effect, end);
  const goOn = (): boolean => {
    if (effect.isSame(uniqId) && step(effect, world) !== true) return false;
    end();
    return true;
  };
  BDWorld.putAloneFunc(world, effect, goOn, null);
}

/**
 * Looks who is in a zone, and tells who has come and who has left since the last time; `inside` remembers them. Without a zone all
 * leave. Nothing is taken back from those who have gone for good.
 */
export function watchZone(
  by: SBDActor,
  zone: SBDWarnZone | null,
  filter: ActorFilter,
  inside: HashMap<number, SBDActor>,
  enter: (actor: SBDActor) => void,
  leave: (actor: SBDActor) => void,
): void {
  search((found) => {
    if (zone) BDCollision.retrieveZone(by, zone, filter, found);
    tellChanges(found, inside, enter, leave);
  });
}

/** The same for those that were found in some other way. */
export function tellChanges(
  found: ActorMap,
  inside: HashMap<number, SBDActor>,
  enter: (actor: SBDActor) => void,
  leave: (actor: SBDActor) => void,
): void {
  for (let i = inside.size() - 1; i >= 0; i--) {
    const id = inside.getKeys()[i];
    const actor = inside.getValues()[i];
    if (found.get(id)) continue;
    inside.removeAtIndex(i);
    if (actor.isSame(id)) leave(actor);
  }
  for (const actor of found.getValues()) {
    if (inside.get(actor.uniqId)) continue;
    inside.put(actor.uniqId, actor);
    enter(actor);
  }
}

/**
 * Takes a share of an actor's speed until a time. The same source slows it once: doing it again only moves the end, which stands in
 * `ends`. Call `endSlows` every step.
 */
export function slow(
  by: SBDBase,
  target: SBDActor,
  share: number,
  ends: HashMap<number, number>,
  endTime = Number.POSITIVE_INFINITY,
): void {
  if (!ends.get(target.uniqId)) slowDown(by, target, share);
  ends.put(target.uniqId, endTime);
}

/** Until `letRun` by the same source, or for good. */
export function slowDown(by: SBDBase, { move: { speed } }: SBDActor, share: number): void {
  speed.addSender(E_NumDepth.TimeSkillBuff, () => -share * speed.getV(E_NumDepth.TimeSkillBuff - 1), by);
}

export function letRun(by: SBDBase, { move: { speed } }: SBDActor): void {
  speed.removeSender(by, null, E_NumDepth.TimeSkillBuff);
}

export function endSlows(by: SBDBase, world: SBDWorld, ends: HashMap<number, number>, now = world.gameTime): void {
  for (let i = ends.size() - 1; i >= 0; i--) {
    if (ends.getValues()[i] > now) continue;
    const target = world.getActor(ends.getKeys()[i]);
    if (target) letRun(by, target);
    ends.removeAtIndex(i);
  }
}

/** Changes an actor for so many ms of world time; nothing is taken back from one that has gone. */
export function forWhile(actor: SBDActor, ms: number, on: (actor: SBDActor) => void, off: (actor: SBDActor) => void): void {
  const { uniqId, world } = actor;
  const endTime = world.gameTime + ms;
  on(actor);
  const wait = ({ gameTime }: SBDWorld): boolean => {
    if (gameTime < endTime && actor.isSame(uniqId)) return false;
    if (actor.isSame(uniqId)) off(actor);
    return true;
  };
  BDWorld.putAloneFunc(world, actor, wait, null);
}
