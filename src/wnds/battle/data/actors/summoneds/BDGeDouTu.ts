// A fighting rabbit. Its mistress may have taught it to explode shortly after it has fallen.
import { SBDGeDouTu, type SummonedActor } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleSkillConfig, E_BattleSkillType, E_BDWorldEvent } from '../../../../../shared/enums';
import { NORMAL_ATTACK_SKILL_ID } from '../../skill/BDSkill';
import { openZone, setCircle, strike } from '../../utils/effects';

const BLOW = { type: E_BattleSkillType.NormalAttack, id: NORMAL_ATTACK_SKILL_ID };
const BOOM_AFTER_MS = E_BattleSkillConfig.ChangE_GeDouTu_BoomDelay;

export class BDGeDouTu {
  static create({ summoned }: SummonedActor): void {
    summoned.geDouTu = SBDGeDouTu.create();
    // Read once, at creation: update looks at this copy, so a later change of deadBoom does not
    // reach a rabbit that already exists.
    summoned.geDouTu.canBoom = !!summoned.belongActor.hero?.changE?.deadBoom;
    summoned.updateFunc = BDGeDouTu.update;
  }

  /**
   * Works in two phases while the death animation state lasts: the first step opens the zone and
   * notes the time, a later one strikes and closes it.
   */
  static update(rabbit: SummonedActor): void {
    const { world, dead, summoned } = rabbit;
    const { geDouTu, belongActor } = summoned;
    const changE = belongActor.hero?.changE;
    if (!geDouTu?.canBoom || !changE || dead.type !== E_ActorDeadType.PlayDeadAni) return;
    // Zero means that the fall has not been noted yet.
    if (geDouTu.deadTime === 0) {
      geDouTu.deadTime = world.gameTime;
      geDouTu.boomZone = openZone(world, rabbit);
      setCircle(world, geDouTu.boomZone, changE.boomRadiusV);
      world.dispatch(E_BDWorldEvent.GeDouTu_Boom, geDouTu.boomZone);
    } else if (geDouTu.boomZone && world.gameTime - geDouTu.deadTime >= BOOM_AFTER_MS) {
      // Power is taken at the blow, not at the fall: a rate of 2 and an attack of 50 give 100.
      strike(rabbit, geDouTu.boomZone, changE.boomPowerRateV * belongActor.attackPowerV, BLOW);
      geDouTu.boomZone.destroy();
      // With deadTime set and no zone left, neither branch runs again, so the blow falls once.
      geDouTu.boomZone = null;
    }
  }
}
