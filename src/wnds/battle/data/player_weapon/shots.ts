// What the weapons that shoot have in common.
import type { BulletHit, PlayerActor } from '../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BDWorldEvent, E_WeaponType } from '../../../../shared/enums';
import { BDNormalAttack } from '../actors/BDNormalAttack';
import { BDPlayer } from '../actors/BDPlayer';
import { NORMAL_ATTACK_SKILL_ID } from '../skill/BDSkill';
import { BDWeapon } from './BDWeapon';

/** Passes through everybody. */
export const ALL_TARGETS = 999;
/** Bullets count for all weapons together. */
export const SHOT = { type: E_BattleSkillType.Weapon, id: E_WeaponType.PoDao };

type Attack = [skillId: number, releaseIndex?: number, unused?: null, weaponId?: number];

/** Sends one bullet where the player looks. `told` is what his listeners hear of the attack. */
export function shootAhead(player: PlayerActor, speed: number, touch: BulletHit, ...told: Attack): void {
  const { weapon } = player.player;
  const attack = BDNormalAttack.create(player, {
    type: weapon.attackType,
    subType: weapon.attackSubType,
    hitCount: ALL_TARGETS,
    power: BDWeapon.getPower(player) * weapon.powerRateV,
    bulletSpeed: speed,
    filter: BDPlayer.filterTarget,
    bulletHit: touch,
  });
  weapon.putNormalAttack(attack.uniqId, attack);
  player.dispatch(E_BDActorEvent.StartReleaseSkill, ...told);
  player.world.dispatch(E_BDWorldEvent.ActorStartReleaseSkill, player, NORMAL_ATTACK_SKILL_ID, 1);
}
