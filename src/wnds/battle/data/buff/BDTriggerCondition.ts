import { ITimer } from '../../../../api/timer/ITimer';
import type { SBDActor } from '../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent } from '../../../../shared/enums';

/** Makes something happen when an actor has done or suffered enough. It ends with the actor, or when the callback returns true. */
export class BDTriggerCondition {
  /** Each time that hits of so much power have come together, or of such a share of its maximum HP. */
  static delHp(actor: SBDActor, threshold: number, isShare: boolean, callback: () => unknown): void {
    let power = 0;
    actor.on(E_BDActorEvent.ReceiveHit, actor, (hit) => {
      if (hit.power <= 0) return false;
      power += hit.power;
      if (power < threshold * (isShare ? (actor.living?.maxHpV ?? 0) : 1)) return false;
      power = 0;
      return callback() === true;
    });
  }

  /** Each time a hero starts its special skill. */
  static releaseSkill(actor: SBDActor, callback: () => unknown): void {
    actor.on(
      E_BDActorEvent.StartReleaseSkill,
      actor,
      (skillId) => skillId >= E_BattleConfig.HeroSpecialSkillStartId && callback() === true,
    );
  }

  /**
   * At every so many kills. Those during the cool-down (ms of world time) don't count. With a reset delay (ms of real time) the
   * callback comes again with true, to take back what it gave.
   */
  static killEnemy(actor: SBDActor, count: number, resetDelay: number, coolDown: number, callback: (isReset: boolean) => unknown): void {
    let kills = 0;
    let readyTime = 0;
    const reset = (): unknown => callback(true);
    actor.on(E_BDActorEvent.KillEnemy, actor, () => {
      const { gameTime } = actor.world;
      if (gameTime < readyTime || ++kills < count) return false;
      kills = 0;
      if (callback(false) === true) return true;
      if (coolDown > 0) readyTime = gameTime + coolDown;
      if (resetDelay > 0) ITimer.once(resetDelay, actor, reset);
      return false;
    });
  }
}
