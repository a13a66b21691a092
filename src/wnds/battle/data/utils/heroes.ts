// What heroes' special skills have in common beside zones and shots: whose HP counts, how they shoot, and the creatures that they call.
import { assign } from '../../../../api/utils/assign';
import { CDSummoned } from '../../../../data/excel';
import type { HeroActor, SBDActor, SBDHit, SBDLiving, SummonedActor } from '../../../../data/struct_battle';
import {
  E_BDActorEvent,
  E_BDWorldEvent,
  type E_BulletType,
  E_NumDepth,
  type E_SummonedConfigId,
  HERO_HAVE_HP,
} from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { BDSummoned } from '../actors/BDSummoned';
import { directionTo, towards } from './paths';
import { base } from './stats';

/** Above the middle of a figure, of half its height. */
const SHOULDER = 0.18;

type Payer = SBDActor & { readonly living: SBDLiving };

/** Whose HP a hero's skill reads and takes: his own, or his player's where heroes have none. */
export function payerOf(hero: SBDActor): Payer | null {
  const payer = HERO_HAVE_HP ? hero : BDPlayer.getCtrlPlayer(hero);
  return payer?.living ? (payer as Payer) : null;
}

/** What he can pay of a share of his HP: he keeps one. */
export const priceOf = ({ living }: Payer, share: number): number =>
  Math.max(0, Math.min(Math.floor(living.maxHpV * share), living.hp - 1));

/** Hears of all HP that the payer loses. */
export function onHpLoss(hero: SBDActor, lose: (hp: number, hit: SBDHit) => void): void {
  if (HERO_HAVE_HP) hero.on(E_BDActorEvent.ReceiveHit, hero, (hit, hp, before) => void (before > hp && lose(before - hp, hit)));
  else {
    hero.world.on(E_BDWorldEvent.PlayerLossHP, hero, (hp, before, hit, player) => {
      if (player.campIndex === hero.campIndex && before > hp) lose(before - hp, hit);
    });
  }
}

/** Those who are being visited; a visit may begin within another one. */
const visited: SBDActor[] = [];

/** Visits those on an actor's side who stand, by the bits of E_CampMask. Made for every step: it makes no list. */
export function visitCamp<P>(actor: SBDActor, mask: number, visit: (one: SBDActor, param: P) => void, param: P): void {
  const from = visited.length;
  const to = BDPlayer.getCampActorList(actor, visited, true, mask).length;
  for (let i = from; i < to; i++) visit(visited[i], param);
  while (visited.length > from) visited.pop();
}

/** Towards his target, or where he looks, in degrees. */
export const aimOf = (hero: HeroActor): number => (hero.hero.attackTarget ? directionTo(hero, hero.hero.attackTarget) : hero.move.angle);

/** What an actor's normal attacks send. */
export function shootWith(actor: SBDActor, kind: E_BulletType): void {
  const name = (answer: number[]): void => void answer.push(kind);
  actor.on(E_BDActorEvent.NormalAttack_FireBulletType, actor, name);
  actor.on(E_BDActorEvent.NormalAttack_ChantBulletType, actor, name);
}

/** His shots leave at the height of his shoulder. */
export function shootFromShoulder(hero: HeroActor): void {
  hero.on(E_BDActorEvent.StartReleaseSkill, hero, () => {
    const { normalAttack } = hero.releaseSkill;
    if (normalAttack) normalAttack.fireBulletDy = SHOULDER * hero.halfHeight;
  });
}

interface Place {
  readonly distance: number;
  /** How far the distance may be off. */
  readonly spread?: number;
}
interface Creatures extends Place {
  readonly hp: number;
  /** Without it they never strike. */
  readonly power?: number;
}

/** Calls creatures to places around their owner. Their HP and power stay as they are given, whole and never below 1. */
export function summon(
  owner: SBDActor,
  id: E_SummonedConfigId,
  count: number,
  { hp, power, distance, spread = 0 }: Creatures,
): SummonedActor[] {
  const { world } = owner;
  const made: SummonedActor[] = [];
  for (let i = 0; i < count; i++) {
    const unit = BDSummoned.create(world, owner, id);
    if (!unit) break;
    base(unit.living.maxHp, Math.max(1, Math.floor(hp)));
    if (power !== undefined) base(unit.attackPower, Math.max(1, Math.floor(power)));
    Object.assign(unit, towards(owner, world.dice.random(0, 359), distance + world.dice.random(-spread, spread)));
    made.push(unit);
  }
  return made;
}

/** The same with shares of their hero's HP and of his power without timed bonuses. */
export function summonByShare(
  hero: HeroActor,
  id: E_SummonedConfigId,
  count: number,
  hpShare: number,
  powerShare: number,
  place: Place,
): SummonedActor[] {
  const hp = (payerOf(hero)?.living.maxHpV ?? 0) * hpShare;
  return summon(hero, id, count, { ...place, hp, power: hero.attackPower.getV(E_NumDepth.FixedSkillBuff) * powerShare });
}

/** For creatures without a row of their own, before each batch: they move and reach as their hero does now. */
export function setRowByHero(hero: HeroActor, id: E_SummonedConfigId, own: Partial<CDSummoned>): void {
  const row = CDSummoned.getData(id) ?? assign(new CDSummoned(), { id });
  const now = E_NumDepth.FixedSkillBuff;
  const followDistance = hero.hero.followDistance.getV(now);
  Object.assign(row, { followDistance, moveSpeed: hero.move.speed.getV(now), attackDistance: hero.attackDistance.getV(now) }, own);
  CDSummoned.dataMap.put(id, row);
}
