// What all weapons of the players have in common: their numbers, the energy that their blows bring, and the active skill that
// takes it. A weapon without a star is on trial: it releases the skill once in a battle.

import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { CDPlayerWeapon } from '../../../../data/excel';
import type { PlayerActor, SBDActor, SBDHit, SBDPlayerWeapon } from '../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BDWorldEvent, E_NumDepth } from '../../../../shared/enums';
import { attackerOf } from '../actors/attackerOf';
import { BDActor } from '../actors/BDActor';
import { BDNormalAttack } from '../actors/BDNormalAttack';
import { BDWorld } from '../BDWorld';
import { members } from '../slots';
import { BDAudioUtils } from '../utils/BDAudioUtils';
import { base } from '../utils/stats';
import { stepOn } from '../utils/worldTime';

/** From this star on the active skill belongs to the weapon. */
export const WEAPON_RELEASE_ACTIVE_SKILL_MIN_STAR_LEVEL = 1;
export const DEF_ADD_MP = 1;
/** Marks what an ordinary attack hits beside the normal way. */
export const ATTACK_ADD_MP_TAG = '_WEAPON_MP_ADD_';

const isOrdinary = (skillType: number, tag: string): boolean => skillType === E_BattleSkillType.NormalAttack || tag === ATTACK_ADD_MP_TAG;

export class BDWeapon {
  /** Of a player whose own attributes stand. */
  static init(player: PlayerActor): void {
    const { weapon } = player.player;
    const { weaponMgr } = BDWorld.getSDPlayer(player);
    const used = CDPlayerWeapon.getData(weaponMgr.useWeaponId);
    weapon.config = used ?? CDPlayerWeapon.dataMap.getValues()[0];
    weapon.starLevel = used ? (weaponMgr.getWeapon(used.id)?.topped ?? 0) : WEAPON_RELEASE_ACTIVE_SKILL_MIN_STAR_LEVEL;
    weapon.haveActiveSkill = weapon.config.mp > 0;
    base(weapon.attackDistance, weapon.config.attackDistance);
    base(weapon.attackCD, weapon.config.attackSpeed);
    base(weapon.attackSpeed, 1);
    for (const name of ['attackDistance', 'attackCD', 'attackSpeed'] as const) follow(player, name);
    members.weapons[weapon.config.id]?.init(player);
    weapon.releaseActiveSkill = members.weapons[weapon.config.id]?.releaseActiveSkill ?? null;

    player.world.on(E_BDWorldEvent.ActorReceiveHit, player, (_target, hit) => {
      const isOwn = hit.power > 0 && !!hit.sender && attackerOf(hit.sender) === player;
      if (isOwn && BDWeapon.isNormalAttack(hit)) setMp(player, weapon.mp + DEF_ADD_MP);
    });
  }

  static update(player: PlayerActor): void {
    const { weapon } = player.player;
    weapon.unAttackTime = stepOn(weapon.unAttackTime);
    BDNormalAttack.update(player, weapon.normalAttack);
    members.weapons[weapon.config.id]?.update(player);
    if (weapon.wantToRelease) serve(player, weapon);
  }

  /** For players whom nobody steers: they try the active skill every so many ms. */
  static useAtTimes({ player, world: { gameTime, dice } }: PlayerActor, least: number, most: number): void {
    if (gameTime < player.nextAiReleaseWeaponSkillTime) return;
    player.weapon.wantToRelease = true;
    player.nextAiReleaseWeaponSkillTime = gameTime + dice.random(least, most);
  }

  /** What all attacks of a weapon start from. */
  static getPower(player: PlayerActor): number {
    return player.attackPowerV;
  }

  /** Whether an ordinary attack killed the actor. */
  static isAddMp({ dead }: SBDActor): boolean {
    return isOrdinary(dead.causeSkillType, dead.causeHitParamTag);
  }

  static isNormalAttack({ skillType, paramTag }: SBDHit): boolean {
    return isOrdinary(skillType, paramTag);
  }
}

/** The player's number starts from that of the weapon. */
function follow(player: PlayerActor, name: 'attackDistance' | 'attackCD' | 'attackSpeed'): void {
  const own = player[name];
  const { weapon } = player.player;
  own.addSender(E_NumDepth.Config, () => weapon[name].getV(E_NumDepth.Final), player);
  weapon[name].addReceiver(E_NumDepth.Final, () => own.setRefresh(E_NumDepth.Config), player, 0, false);
}

function setMp({ player: { weapon }, world }: PlayerActor, mp: number): void {
  const now = Math.min(mp, weapon.config.mp);
  if (now === weapon.mp) return;
  weapon.mp = now;
  world.dispatch(E_BDWorldEvent.ActiveSkillMpUpdate);
}

/** A wish without the energy for it is dropped; one with it waits until the player can act. */
function serve(player: PlayerActor, weapon: SBDPlayerWeapon): void {
  const refusal = refuse(weapon);
  if (!refusal && !BDActor.canReleaseSkill(player)) return;
  weapon.wantToRelease = false;
  if (refusal) {
    if (player === player.world.ctrlPlayer && BDAudioUtils.canPlayInBattle(player.world)) SuspendTip.add(refusal);
    return;
  }
  if (!weapon.releaseActiveSkill?.(player)) return;
  setMp(player, 0);
  weapon.releaseActiveSkillCount++;
  weapon.dispatch(E_BDActorEvent.WeaponReleaseActiveSkillCount);
}

function refuse({ mp, config, starLevel, releaseActiveSkillCount }: SBDPlayerWeapon): string | null {
  if (mp < config.mp) return '武器能量不足，还不能释放技能！';
  const isTrialOver = starLevel < WEAPON_RELEASE_ACTIVE_SKILL_MIN_STAR_LEVEL && releaseActiveSkillCount > 0;
  return isTrialOver ? '试用机会已用完，获得该武器后可继续释放技能！' : null;
}
