// Pays HP for areas of lightning, which he spreads around himself. What they kill gives him HP back.
import { type HeroActor, type SBDActor, SBDZhouSi, SBDZhouSiZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BDWorldEvent } from '../../../../../shared/enums';
import { heal, hit, isDue, openZone, place, setCircle, stepAll, strike } from '../../utils/effects';
import { onHpLoss, payerOf, priceOf } from '../../utils/heroes';
import { half, ms, none, perStep, raise, rate, row, whole } from '../../utils/params';
import { apart, directionTo, towards } from '../../utils/paths';
import { search, searchView } from '../../utils/search';
import { BDPlayer } from '../BDPlayer';
import { HERO_BLOW, healthier, heroSkill } from './heroSkill';

/** Known by this, a kill counts as that of an area. */
const LIGHTNING = { ...HERO_BLOW, tag: 'ZONE_KILL_MONSTER_TAG_ZhouSi_Zone' };
/**
 * Marks the loss as a payment. It is dealt by himself, which is also how onHpLoss in begin tells
 * it from losses caused by others.
 */
const PRICE = { ...HERO_BLOW, isPayment: true };
const CHECK_EVERY_MS = 200;
const HIT_EVERY_MS = 1000;

/**
 * Areas come from two sources, the cast and HP lost to others, and both go through createZone.
 * From then on updateZone moves them, lets them strike and ends them; his going down clears them
 * all.
 */
export class BDZhouSi extends heroSkill('zhouSi', () => SBDZhouSi, {
  levels: [
    row({ costHpRate: rate, createRadius: half, zoneRadius: half, powerRate: rate, coverHpRate: rate, duration: ms }),
    none,
    raise('zoneRadius'),
    row({ findMonsterSpeed: perStep }),
    healthier,
    row({ unCostHpRate: rate, unCostZoneCount: whole }),
  ],
  begin,
  step: (hero, skill) => stepAll(hero, skill, skill.zone, updateZone),
  effect(hero, skill) {
    // The area comes first and does not depend on the payment: without a payer, or with a price of
    // 0, it costs nothing.
    createZone(hero, skill);
    const payer = payerOf(hero);
    const price = payer && priceOf(payer, skill.costHpRate);
    if (price) hit(hero, payer, price, PRICE);
  },
  down: (_, skill) => skill.clearZoneMap(true),
}) {}

function begin(hero: HeroActor, skill: SBDZhouSi): void {
  const payer = payerOf(hero);
  if (!payer) return;
  // The rates here and below are tested once, when begin runs, so a rate that is filled in later
  // adds no listener.
  if (skill.coverHpRate > 0) {
    hero.world.on(E_BDWorldEvent.KillEnemy, hero, ({ monster, dead }) => {
      if (monster && dead.causeHitParamTag === LIGHTNING.tag) heal(hero, payer, payer.living.maxHpV * skill.coverHpRate);
    });
  }
  if (skill.unCostHpRate <= 0 || skill.unCostZoneCount <= 0) return;
  onHpLoss(hero, (hp, { sender }) => {
    // His own payments do not count, otherwise each cast would help to pay for free areas. Losses
    // while he is down do not count either.
    if (sender === hero || hero.hero.deadTime > 0) return;
    skill.unCostHp += hp;
    const enough = payer.living.maxHpV * skill.unCostHpRate;
    if (skill.unCostHp < enough) return;
    // What is over the threshold is kept: with 100 needed, 80 saved and a loss of 50, 30 remain.
    // One loss brings one batch at most; after a loss of 250 the other 150 wait for the next loss.
    skill.unCostHp -= enough;
    for (let i = 0; i < skill.unCostZoneCount; i++) createZone(hero, skill);
  });
}

function createZone(hero: HeroActor, skill: SBDZhouSi): void {
  const { world } = hero;
  // Collected before the new area is put into the map, so it is not asked to keep away from
  // itself. Areas without a zone are left out.
  const others = skill.getZoneValues().flatMap(({ zone }) => zone ?? []);
  const area = SBDZhouSiZone.create();
  skill.putZone(area.uniqId, area);
  area.destroyTime = world.gameTime + skill.duration;
  // Between half and the whole of the radius from him: with 300 somewhere from 150 to 300.
  area.zone = openZone(world, apart(hero, others, skill.createRadius * (0.5 + 0.5 * world.dice.fraction())));
  setCircle(world, area.zone, skill.zoneRadius);
  hero.dispatch(E_BDActorEvent.ZhouSiZone, area.zone);
}

function updateZone(hero: HeroActor, skill: SBDZhouSi, area: SBDZhouSiZone): boolean {
  const { world } = hero;
  if (!area.zone || area.destroyTime < world.gameTime) return true;
  // Moves before it strikes, so the strike falls on the new place.
  if (skill.findMonsterSpeed > 0) chase(hero, skill, area);
  if (isDue(world, area, 'nextCheckTime', CHECK_EVERY_MS)) {
    // Looks for victims every 200 ms so that newcomers are noticed soon, while area.target and
    // HIT_EVERY_MS are handed over to space the hits on the same one.
    strike(hero, area.zone, hero.attackPowerV * skill.powerRate, LIGHTNING, area.target, HIT_EVERY_MS);
  }
  return false;
}

/** Goes after a monster, and looks only now and then where it is. */
function chase(hero: HeroActor, { findMonsterSpeed, zoneRadius }: SBDZhouSi, area: SBDZhouSiZone): void {
  const { world } = hero;
  const { zone } = area;
  if (!zone) return;
  // The monster is held together with its id. If it is gone, another one in view is drawn at
  // random.
  if (!area.followActor?.isSame(area.followActorId)) {
    area.followActor = search((found): SBDActor | null => {
      const near = searchView(hero, BDPlayer.filterLivingTarget, found, zoneRadius / 2).getValues();
      return near.length > 0 ? world.dice.pick(near) : null;
    });
    area.followActorId = area.followActor?.uniqId ?? 0;
  }
  if (world.gameTime >= area.nextDirTime) {
    const { followActor } = area;
    // The direction then holds for 500 to 768 ms, so the area flies straight on and can miss a
    // monster that turns. Without a monster no time is set, and it looks again in the next step.
    if (followActor) area.nextDirTime = world.gameTime + world.dice.random(500, 768);
    // Measured from the origin, the point is itself the movement for one step, findMonsterSpeed
    // long.
    const way = followActor ? towards({ x: 0, y: 0 }, directionTo(zone, followActor), findMonsterSpeed) : { x: 0, y: 0 };
    area.dx = way.x;
    area.dy = way.y;
  }
  if (area.dx || area.dy) place(world, zone, { x: zone.x + area.dx, y: zone.y + area.dy });
}
