// Looses a volley of arrows at as many enemies as he can find. Where one ends, it bursts into flying fire.
import { type BulletActor, type HeroActor, SBDHouYi, SBDHouYiIdxInfo } from '../../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { type Shot, shoot, sweep } from '../../utils/effects';
import { shootFromShoulder } from '../../utils/heroes';
import { ms, or, rate, row, whole } from '../../utils/params';
import { directionTo, flightMs, inSectors, towards } from '../../utils/paths';
import { search, widen } from '../../utils/search';
import { BDHero } from '../BDHero';
import { BDPlayer } from '../BDPlayer';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';
import { weakenRepeats } from './shots';

/**
 * Each release gets a volley record that holds its bullets and the targets they struck. Arrows and
 * the fires that come from them both go through send, which enters them in that record and gives
 * them the same target list, so a repeated hit is weaker across the whole volley and not just for
 * one bullet. Beside that runs the free time: canStart opens it, isFree reports it and step closes
 * it.
 */
const FIRST_SEARCH = 168;
const WIDER = 128;

export class BDHouYi extends heroSkill('houYi', () => SBDHouYi, {
  bullet: E_BulletType.Hero_HouYi_Arrow,
  levels: [
    row(
      { arrowCount: whole, powerRate: rate, fireCount: whole, firePowerRate: rate, moveSpeed: whole, fireMoveDistance: whole },
      { notFirstTimePowerRate: or(2000, rate) },
    ),
    row({ unCostMpDuration: ms, unCostMpCD: ms }),
    faster(),
    row({ arrowCount: whole }),
    (_, skill, [sooner = 0]) => {
      skill.unCostMpCD -= sooner;
    },
    row({ arrowCount: whole }),
  ],
  begin(hero, skill) {
    // The sum tested in canStart is then 0 for this cooldown, so the first free time need not wait
    // for a full one.
    skill.lastUnCostMpTime = -skill.unCostMpCD;
    shootFromShoulder(hero);
  },
  /** In a free time as soon as he is idle. */
  canStart(hero, skill) {
    const { gameTime } = hero.world;
    // A start time above 0 means that a free time is running. Being idle is then enough, and the
    // usual check is passed over.
    if (skill.unCostMpStartTime > 0) {
      hero.hero.releaseNoCostMp = false;
      return BDHero.isIdle(hero, true);
    }
    if (!BDHero.defCheckReleaseSkill(hero)) return false;
    // Tested after the usual check, so the release that opens a free time has met the normal
    // conditions itself.
    if (skill.lastUnCostMpTime + skill.unCostMpCD < gameTime) skill.unCostMpStartTime = gameTime;
    return true;
  },
  isFree: (_, { unCostMpStartTime }) => unCostMpStartTime > 0,
  step({ world }, skill) {
    const { unCostMpStartTime, unCostMpDuration } = skill;
    if (unCostMpStartTime === 0 || unCostMpStartTime + unCostMpDuration > world.gameTime) return;
    // The cooldown runs from the start of the free time, not from its end: begun at 20000 with a
    // cooldown of 15000, the next may open after 35000.
    skill.lastUnCostMpTime = unCostMpStartTime;
    skill.unCostMpStartTime = 0;
  },
  effect: createArrow,
}) {}

/** One arrow for each enemy near enough; what is left flies anywhere. */
function createArrow(hero: HeroActor, skill: SBDHouYi): void {
  const { world, x, y, releaseSkill } = hero;
  const { arrowCount } = skill;
  // Old volleys whose bullets have all left the world are dropped. This has to come before the new
  // one is stored: it has no bullets yet, and every() is true for an empty list.
  sweep(skill.idxInfo, ({ bullet }) => bullet.getKeys().every((id) => !world.getActor(id)), null);
  const volley = SBDHouYiIdxInfo.create();
  volley.createTime = world.gameTime;
  skill.putIdxInfo(Math.abs(releaseSkill.releaseIndex), volley);
  search((found) => {
    const look = (r: number): unknown => BDCollision.retrieveCircle(hero, x, y, r, BDPlayer.filterTarget, found);
    // The circle grows from 168 by 128 at a time, so 296 comes next, until there are enough
    // enemies or half the view height is reached.
    widen(found, FIRST_SEARCH, WIDER, world.halfViewHeight, arrowCount, look);
    for (let i = 0; i < arrowCount; i++) {
      const target = found.size() > 0 ? world.dice.pick(found.getValues()) : null;
      // A chosen enemy is taken out, so the next arrow gets another one. Once found is empty, the
      // remaining arrows fly at random angles.
      if (target) found.remove(target.uniqId);
      createBullet(hero, skill, volley, target ? directionTo(hero, target) : world.dice.random(0, 360));
    }
  });
}

function createBullet(hero: HeroActor, skill: SBDHouYi, volley: SBDHouYiIdxInfo, angle: number): void {
  const power = hero.attackPowerV * skill.powerRate;
  const arrow = send(hero, skill, volley, { kind: E_BulletType.Hero_HouYi, power, angle, at: towards(hero, angle, hero.halfWidth) });
  // The fires start where the arrow is when it dies, and burst reads the hero's attack power at
  // that time.
  arrow.on(E_BDActorEvent.Dead, hero, () => burst(hero, skill, volley, arrow));
  hero.dispatch(E_BDActorEvent.HouYiFire, arrow);
}

/**
 * Only arrows get a listener for their death, so a fire does not burst again. Its life is the time
 * it needs for fireMoveDistance.
 */
function burst(hero: HeroActor, skill: SBDHouYi, volley: SBDHouYiIdxInfo, { x, y }: BulletActor): void {
  const power = hero.attackPowerV * skill.firePowerRate;
  const fire = {
    kind: E_BulletType.Hero_HouYiFire,
    power,
    at: { x, y },
    targets: 999,
    life: flightMs(skill.fireMoveDistance, skill.moveSpeed),
  };
  inSectors(hero.world, skill.fireCount, (angle) => send(hero, skill, volley, { ...fire, angle }), 0.5);
}

function send(
  hero: HeroActor,
  { moveSpeed, notFirstTimePowerRate }: SBDHouYi,
  volley: SBDHouYiIdxInfo,
  shot: Omit<Shot, 'type' | 'id' | 'speed'>,
): BulletActor {
  const bullet = shoot(hero, { ...HERO_BLOW, ...shot, speed: moveSpeed });
  volley.putBullet(bullet.uniqId, bullet);
  weakenRepeats(bullet, volley.target, notFirstTimePowerRate);
  return bullet;
}
