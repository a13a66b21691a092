// The actions of actors: normal attacks and skills, one at a time. An action lasts as long as its animation, but no longer than
// its logic asks for.
import type { HeroActor, SBDActor, SBDNormalAttack } from '../../../../data/struct_battle';
import { E_ActorShowType, E_BattleConfig, E_BDActorEvent, E_BDWorldEvent } from '../../../../shared/enums';
import { ActorShowConfig } from '../ActorShowConfig';

/** Of every normal attack, in actions and hits. */
export const NORMAL_ATTACK_SKILL_ID = 1;

export class BDSkill {
  /** Starts an action, in place of a running one. Returns its number. */
  static release(actor: SBDActor, skillId: number, logicMs: number, actionName = '', normalAttack: SBDNormalAttack | null = null): number {
    const { releaseSkill, world, hero } = actor;
    if (releaseSkill.doing && releaseSkill.skillId) releaseSkill.lastReleaseSkillId = releaseSkill.skillId;
    releaseSkill.doing = true;
    releaseSkill.releaseIndex = Math.abs(releaseSkill.releaseIndex) + 1;
    releaseSkill.skillId = skillId;
    releaseSkill.senderActorId = actor.uniqId;
    releaseSkill.actionName = actionName;
    releaseSkill.normalAttack = normalAttack;
    releaseSkill.normalAttackId = normalAttack?.uniqId ?? 0;
    releaseSkill.actionLogicDuration = logicMs;
    releaseSkill.idleTime = releaseSkill.passTime = 0;
    countSeries(actor, !!normalAttack);
    findPlayTime(actor);

    const { releaseIndex } = releaseSkill;
    if (hero && skillId > E_BattleConfig.HeroSpecialSkillStartId) {
      hero.skillReleaseCount++;
      world.dispatch(E_BDWorldEvent.HeroReleaseMpSkill, actor as HeroActor, skillId);
    }
    actor.dispatch(E_BDActorEvent.StartReleaseSkill, skillId, releaseIndex);
    world.dispatch(E_BDWorldEvent.ActorStartReleaseSkill, actor, skillId, releaseIndex);
    return releaseIndex;
  }

  /** Ends the action, if there is one. `clearSpecial` also frees it from those that hold it. */
  static stopRelease(actor: SBDActor, clearSpecial = false): void {
    const { releaseSkill } = actor;
    const { normalAttack, normalAttackId } = releaseSkill;
    const cutShort = releaseSkill.passTime < releaseSkill.actionCD;
    // A blow that was still to come does not.
    if (cutShort && normalAttack?.isSame(normalAttackId)) normalAttack.removeByStop = true;
    actor.dispatch(E_BDActorEvent.StopReleaseSkill, cutShort, releaseSkill.skillId);
    if (releaseSkill.doing && releaseSkill.skillId) releaseSkill.lastReleaseSkillId = releaseSkill.skillId;
    if (cutShort && releaseSkill.releaseIndex > 0) {
      releaseSkill.releaseIndex = -releaseSkill.releaseIndex;
      if (releaseSkill.naMaxCount > 0) BDSkill.stopContinueNormalAttack(actor);
    }
    releaseSkill.doing = false;
    releaseSkill.actionName = '';
    releaseSkill.normalAttack = null;
    releaseSkill.skillId = releaseSkill.passTime = 0;
    releaseSkill.actionCD = releaseSkill.actionPlayTime = releaseSkill.actionLogicDuration = 0;
    if (clearSpecial) releaseSkill.clearSpecialMap();
  }

  static calculateActionCD(actor: SBDActor): void {
    const { releaseSkill } = actor;
    const { DefActionPlayTime } = E_BattleConfig;
    if (!releaseSkill.doing) return;
    findPlayTime(actor);
    if (releaseSkill.actionPlayTime === 0) {
      if (releaseSkill.passTime <= 3 * DefActionPlayTime) return;
      releaseSkill.actionPlayTime = DefActionPlayTime;
    }
    const { actionPlayTime, actionLogicDuration } = releaseSkill;
    // An action without a length would never end.
    releaseSkill.actionCD = Math.min(actionPlayTime, actionLogicDuration > 0 ? actionLogicDuration : DefActionPlayTime);
  }

  static getSkillActionName({ move, world }: SBDActor): string {
    return move.activeTime >= world.gameTime ? 'Skill2' : 'Skill1';
  }

  static stopContinueNormalAttack({ releaseSkill }: SBDActor): void {
    releaseSkill.naIndex = 0;
    releaseSkill.clearNaTargetMap();
  }
}

/** A series of normal attacks ends with its last shot and with any other action. */
function countSeries(actor: SBDActor, isNormalAttack: boolean): void {
  const { releaseSkill } = actor;
  if (releaseSkill.naMaxCount <= 0) return;
  if (isNormalAttack) releaseSkill.naIndex++;
  if (!isNormalAttack || releaseSkill.naIndex >= releaseSkill.naMaxCount) BDSkill.stopContinueNormalAttack(actor);
}

/** Unknown as long as somebody holds the action: it is no common one. */
function findPlayTime(actor: SBDActor): void {
  const { releaseSkill, showConfig } = actor;
  const { DefActionPlayTime, ShowActorAction } = E_BattleConfig;
  if (!showConfig.type) ActorShowConfig.loadConfig(actor);
  if (showConfig.type === E_ActorShowType.Image) {
    releaseSkill.actionLogicDuration ||= DefActionPlayTime;
    releaseSkill.actionPlayTime = releaseSkill.actionLogicDuration;
  } else if (!ShowActorAction) releaseSkill.actionPlayTime = DefActionPlayTime;
  if (releaseSkill.actionPlayTime || releaseSkill.special.size()) return;
  const action = releaseSkill.actionName || BDSkill.getSkillActionName(actor);
  releaseSkill.actionPlayTime = ActorShowConfig.getActionMs(showConfig, action) || DefActionPlayTime;
}
