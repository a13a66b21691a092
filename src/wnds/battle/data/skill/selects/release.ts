// What the battle skills that act by themselves have in common.
import type { PlayerActor, SBDActor } from '../../../../../data/struct_battle';
import { E_BattleSkillType } from '../../../../../shared/enums';
import { BDActor } from '../../actors/BDActor';
import { BDPlayer } from '../../actors/BDPlayer';
import type { Blow } from '../../utils/effects';
import { search, searchView } from '../../utils/search';
import { stepOn } from '../../utils/worldTime';

export const blowOf = (family: number): Blow => ({ type: E_BattleSkillType.Select, id: family });

/** The nearest first. */
export const enemiesInView = (by: SBDActor): SBDActor[] =>
  search((found) => {
    const distance = (actor: SBDActor): number => BDActor.getActorDistanceNotSqrt(actor, by);
    return [...searchView(by, BDPlayer.filterTarget, found).getValues()].sort((a, b) => distance(a) - distance(b));
  });

interface Waiting {
  readonly releaseCD: number;
  unReleaseTime: number;
}

/** Waits one more step; whoever then releases sets the time back. */
export function waitOn(skill: Waiting): boolean {
  if (skill.unReleaseTime < skill.releaseCD) skill.unReleaseTime = stepOn(skill.unReleaseTime);
  return skill.unReleaseTime >= skill.releaseCD;
}

export const isTransformed = ({ living }: SBDActor): boolean => !!living && living.magicallyChange.size() > 0;

/** Whether the skill is released in this step. A transformed player puts it off. */
export function isReleased(player: PlayerActor, skill: Waiting): boolean {
  if (!waitOn(skill) || isTransformed(player)) return false;
  skill.unReleaseTime = 0;
  return true;
}

interface Batches {
  readonly lastCreateTime: number;
  readonly createDuration: number;
}

/** Whether the next batch is due, the first one at once. A transformed player puts it off. */
export const isBatchDue = (player: PlayerActor, { lastCreateTime, createDuration }: Batches): boolean =>
  (lastCreateTime === 0 || lastCreateTime + createDuration <= player.world.gameTime) && !isTransformed(player);
