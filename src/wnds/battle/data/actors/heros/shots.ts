// What heroes who shoot have in common beside the shots: volleys, explosions where a shot hits, and hits that weaken.
import type { HashMap } from '../../../../../api/struct/HashMap';
import type { BulletActor, HeroActor, SBDActor, SBDWarnZone } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent } from '../../../../../shared/enums';
import { BDSkill } from '../../skill/BDSkill';
import { openZone, setRect } from '../../utils/effects';
import { towards } from '../../utils/paths';

/** One shot after another; the action stays open until the last one. */
interface Volley {
  readonly releaseTime: number;
  /** Shots fired. */
  fireNum: number;
  /** Ms since the last one. */
  unFireTime: number;
}

/** When the action begins. Its end, however it comes, wants `closeVolley`. */
export function openVolley(hero: SBDActor, volley: Volley): void {
  volley.fireNum = 0;
  volley.unFireTime = Number.POSITIVE_INFINITY;
  hero.releaseSkill.putSpecial(hero.uniqId, hero.world.gameTime);
}

export function closeVolley(hero: SBDActor, volley: Volley): void {
  volley.fireNum = 0;
  hero.releaseSkill.removeSpecial(hero.uniqId);
}

/** True in the step after the last shot: then the action is over. */
export function stepVolley<V extends Volley>(
  hero: HeroActor,
  volley: V,
  count: number,
  every: number,
  fire: (hero: HeroActor, volley: V) => void,
): boolean {
  if (volley.releaseTime === 0) return false;
  if (volley.fireNum >= count) {
    BDSkill.stopRelease(hero);
    return true;
  }
  if (volley.unFireTime >= every) {
    volley.unFireTime = 0;
    volley.fireNum++;
    fire(hero, volley);
  }
  volley.unFireTime += E_BattleConfig.WORLD_DT;
  return false;
}

/** An area along the flight of a shot, which is in its middle. */
export function openBlast(shot: BulletActor, width: number, height: number): SBDWarnZone {
  const { world, move } = shot;
  const zone = openZone(world, towards(shot, move.angle, -width / 2), move.radian);
  setRect(world, zone, width, height);
  return zone;
}

/** Of all shots that share `struck`, the first one that reaches somebody has its full power, the others a part of it. */
export function weakenRepeats(shot: BulletActor, struck: HashMap<number, SBDActor>, part: number): void {
  shot.on(E_BDActorEvent.BulletHitTargetBefore, shot, ({ bullet }, target) => {
    bullet.powerRate = struck.put(target.uniqId, target) ? part : 1;
  });
}
