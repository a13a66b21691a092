// The blade swings at whoever is close. Its active skill lets every swing send a blade ahead for a while.
import { type PlayerActor, type SBDWarnZone, SBDWeaponSkillPoDao } from '../../../../data/struct_battle';
import { E_BattleSkillType, E_BDActorEvent, E_BDWorldEvent, E_NormalAttackType, E_WeaponType } from '../../../../shared/enums';
import { BDBullet } from '../actors/BDBullet';
import { BDNormalAttack } from '../actors/BDNormalAttack';
import { BDPlayer } from '../actors/BDPlayer';
import { BDSkill, NORMAL_ATTACK_SKILL_ID } from '../skill/BDSkill';
import { openZone, setRect, strike, sweep } from '../utils/effects';
import { more, ms, rate, row, whole } from '../utils/params';
import { BDWeapon } from './BDWeapon';
import { sharpen } from './family';
import { weapon } from './weapon';

/** How long the views need a blade. */
const BLADE_MS = 300;
const BLOW = { type: E_BattleSkillType.Weapon, id: E_WeaponType.PoDao };

/**
 * Being a blow, it gets the attack type Knife and no gun subtype. Kind 4 adds to the killTime that
 * kind 2 sets, so kind 2 has to come first.
 */
export class BDWeapon_PoDao extends weapon('wsPoDao', () => SBDWeaponSkillPoDao, {
  blow: E_NormalAttackType.Knife,
  kinds: {
    1: (player, blade, [angle, power]) => {
      blade.fightAngle = angle;
      // The power stands second in this row, but sharpen reads the first entry, so it is handed
      // over alone.
      sharpen(player, blade, [power]);
    },
    2: row({ killTime: ms, width: whole, height: whole, powerRate: rate }),
    3: sharpen,
    4: more({ killTime: ms }),
  },
  attack: swing,
  release: sharpenSwings,
  step: ({ world }, { killZone }) => sweep(killZone, hasFaded, world.gameTime),
}) {}

/**
 * A blade made at 1000 is still there at 1299 and gone from 1300 on.
 */
const hasFaded = ({ createTime }: SBDWarnZone, now: number): boolean => now - createTime >= BLADE_MS;

function swing(player: PlayerActor, { fightAngle }: SBDWeaponSkillPoDao): void {
  const { weapon } = player.player;
  const attack = BDNormalAttack.create(player, {
    type: weapon.attackType,
    power: BDWeapon.getPower(player) * weapon.powerRateV,
    filter: BDPlayer.filterTarget,
    bulletHit: BDBullet.processBulletMultipleTarget,
    skillId: NORMAL_ATTACK_SKILL_ID,
  });
  if (attack.zone.arc) attack.zone.arc.angle = fightAngle;
  weapon.putNormalAttack(attack.uniqId, attack);
  // The action lasts at most 1 ms less than the interval, 499 for 500, so it does not run into the
  // next swing. This call also raises StartReleaseSkill, on which the blades of the active skill
  // depend.
  BDSkill.release(player, NORMAL_ATTACK_SKILL_ID, player.attackCDV - 1, '', attack);
}

function sharpenSwings(player: PlayerActor, blade: SBDWeaponSkillPoDao): void {
  const endTime = player.world.gameTime + blade.killTime;
  // Takes away the listener of an earlier release, so that a second one renews the time and does
  // not send two blades per swing. Released at 2000 with killTime 5000, a swing at 6999 still
  // sends one, a swing at 7000 does not.
  player.off(E_BDActorEvent.StartReleaseSkill, blade);
  player.on(E_BDActorEvent.StartReleaseSkill, blade, () => {
    if (player.world.gameTime >= endTime) return true;
    sendBlade(player, blade);
    return false;
  });
}

/**
 * The blade strikes once, when it is sent. Its zone stays in killZone only until the step sweeps
 * it.
 */
function sendBlade(player: PlayerActor, { width, height, powerRate, killZone }: SBDWeaponSkillPoDao): void {
  const { world, move } = player;
  const zone = openZone(world, player, move.radian);
  setRect(world, zone, width, height);
  killZone.put(zone.uniqId, zone);
  world.dispatch(E_BDWorldEvent.Weapon_1000, zone);
  strike(player, zone, BDWeapon.getPower(player) * powerRate, BLOW);
}
