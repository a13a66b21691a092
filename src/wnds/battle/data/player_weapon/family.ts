// What the battle skills that belong to the weapons have in common. Their rows ask for stars of the weapon, and some repeat each attack.
import type { PlayerActor, SBDWorld } from '../../../../data/struct_battle';
import type { E_WeaponType } from '../../../../shared/enums';
import { BDWorld } from '../BDWorld';
import { type Apply, all, more, ms, rate, row, whole } from '../utils/params';
import { base, replace } from '../utils/stats';

/** All attacks of the weapon gain power. */
export const sharpen = ({ player }: PlayerActor, _: unknown, [share = 0]: readonly number[]): void =>
  base(player.weapon.powerRate, rate(share));

/** From then on the weapon attacks after so many ms. */
export const quicken = ({ attackCD }: PlayerActor, _: unknown, [interval = 0]: readonly number[]): void =>
  replace(attackCD, () => interval);

/** What a row brings behind the star at this place, for a weapon that has it. */
export const fromStar =
  <S>(weapon: E_WeaponType, at: number, use: Apply<S, PlayerActor>): Apply<S, PlayerActor> =>
  (player, skill, param) => {
    const star = BDWorld.getSDPlayer(player).weaponMgr.getWeapon(weapon)?.topped ?? 0;
    if (star >= param[at]) use(player, skill, param.slice(at + 1));
  };

interface Repeats {
  addBulletCount: number;
  addBulletDuration: number;
  lastBulletTime: number;
  releaseBulletCount: number;
}

export const moreRepeats: Apply<Repeats, unknown> = all(more({ addBulletCount: whole }), row({ _0: null, addBulletDuration: ms }));

/** After an attack, which is now to be repeated. */
export function resetRelease({ gameTime }: SBDWorld, skill: Repeats | null): void {
  if (!skill) return;
  skill.releaseBulletCount = 0;
  skill.lastBulletTime = gameTime;
}

export function isRepeated({ gameTime }: SBDWorld, skill: Repeats): boolean {
  if (skill.releaseBulletCount >= skill.addBulletCount || gameTime - skill.lastBulletTime <= skill.addBulletDuration) return false;
  skill.releaseBulletCount++;
  skill.lastBulletTime = gameTime;
  return true;
}
