// Sends dragons at his enemies. At the edge of the view they turn back to the next one.
import { MathUtils } from '../../../../../api/math/MathUtils';
import { type HeroActor, SBDGuanYu, SBDGuanYuDragon, type SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BDActorEvent } from '../../../../../shared/enums';
import { BDScreen } from '../../utils/BDScreen';
import { place, stepAll, turn } from '../../utils/effects';
import { aimOf } from '../../utils/heroes';
import { enlarge, more, ms, perStep, radians, raise, rate, row, whole } from '../../utils/params';
import { directionTo } from '../../utils/paths';
import { search, searchView } from '../../utils/search';
import { BDPlayer } from '../BDPlayer';
import { launch, touch } from './flying';
import { faster, heroSkill } from './heroSkill';

/**
 * Dragons start in a ring around the aim and fly straight on, by the step width stored in dx and
 * dy. When one is out of view and still moving away, head points it at somebody new; the same
 * function gives it its first direction. Only the duration or a lost zone ends a dragon, not the
 * edge of the view or a hit.
 */
const HIT_EVERY_MS = 1000;

export class BDGuanYu extends heroSkill('guanYu', () => SBDGuanYu, {
  facesTarget: true,
  levels: [
    row({ dragonCount: whole, powerRate: rate, duration: ms, moveSpeed: perStep, dragonRadius: whole }),
    faster(),
    enlarge('dragonRadius'),
    raise('powerRate'),
    more({ duration: ms }),
    more({ dragonCount: whole }),
  ],
  step: (hero, skill) => stepAll(hero, skill, skill.dragon, fly),
  effect(hero, skill) {
    for (let i = 0; i < skill.dragonCount; i++) {
      const dragon = launch(hero, skill.dragon, SBDGuanYuDragon, skill.dragonRadius, i);
      dragon.destroyTime = hero.world.gameTime + skill.duration;
      // With 4 dragons the angles are 0, 90, 180 and 270 degrees from his aim.
      head(hero, skill, dragon, dragon.zone, aimOf(hero) + (360 / skill.dragonCount) * i);
      hero.dispatch(E_BDActorEvent.GuanYuDragon, dragon.zone);
    }
  },
  down: (_, skill) => skill.clearDragonMap(true),
}) {}

function head({ world }: HeroActor, { moveSpeed }: SBDGuanYu, dragon: SBDGuanYuDragon, zone: SBDWarnZone, angle: number): void {
  // moveSpeed was turned into a length per step when the row was read, so fly can add dx and dy as
  // they are. The zone is turned along with them, to keep its shape in line with the flight.
  dragon.dx = MathUtils.cosAngle(angle) * moveSpeed;
  dragon.dy = MathUtils.sinAngle(angle) * moveSpeed;
  turn(world, zone, radians(angle));
}

function fly(hero: HeroActor, skill: SBDGuanYu, dragon: SBDGuanYuDragon): boolean {
  const { world } = hero;
  const { zone, dx, dy } = dragon;
  if (!zone || world.gameTime >= dragon.destroyTime) return true;
  place(world, zone, { x: zone.x + dx, y: zone.y + dy });
  // The sign tells whether the flight leads away from the middle of the view. A dragon 300 to the
  // right of it gives 1500 with a dx of 5 and -1500 with a dx of -5. Without this test a dragon on
  // its way back would choose a new target on each step until it is in view again.
  const isLeaving = (zone.x - world.viewCenterX) * dx + (zone.y - world.viewCenterY) * dy > 0;
  if (isLeaving && !BDScreen.isXYInView(world, zone.x, zone.y, 0, 0)) head(hero, skill, dragon, zone, directionTo(zone, nextOf(hero)));
  touch(hero, dragon, hero.attackPowerV * skill.powerRate, HIT_EVERY_MS);
  return false;
}

/** Somebody in view; without an enemy he himself. */
function nextOf(hero: HeroActor): { readonly x: number; readonly y: number } {
  return search((found) => {
    // Searched anew at each turn, so the choice is among those in view at that moment.
    const enemies = searchView(hero, BDPlayer.filterLivingTarget, found).getValues();
    return enemies.length > 0 ? hero.world.dice.pick(enemies) : hero;
  });
}
