// The fists send shots that pass through everybody. Their skill is a row of big ones, each a little further round; the battle skill
// adds shots in all directions.
import { type PlayerActor, SBDBattleSkill1100000, SBDWeaponSkillHeiJingQuanBi, type SBDWorld } from '../../../../data/struct_battle';
import { E_BDActorEvent, E_BulletType, E_NumDepth, E_WeaponType } from '../../../../shared/enums';
import { CEWeaponSkill } from '../../../../shared/excel_extend/weapon';
import { BDBullet } from '../actors/BDBullet';
import { NORMAL_ATTACK_SKILL_ID } from '../skill/BDSkill';
import { battleSkill } from '../skill/selects/battleSkill';
import { heal, isDue, setRect, shoot } from '../utils/effects';
import { type Apply, all, more, ms, rate, row, unread, whole } from '../utils/params';
import { flightMs, towards } from '../utils/paths';
import { Bonus } from '../utils/stats';
import { BDWeapon } from './BDWeapon';
import { fromStar, isRepeated, moreRepeats, resetRelease, sharpen } from './family';
import { ALL_TARGETS, SHOT, shootAhead } from './shots';
import { weapon } from './weapon';

const { HeiJingQuanBi } = E_WeaponType;
const MUZZLE = 100;
/** The star that improves the skill; the first one has it as it begins there. */
const SKILL_STAR = 2;

const readShot = row<SBDWeaponSkillHeiJingQuanBi>({ bulletWidth: whole, bulletHeight: whole, _2: unread, bulletMoveSpeed: whole });
const readSkill = row<SBDWeaponSkillHeiJingQuanBi>(
  { fireDuration: ms, fireAngle: whole, fireMaxCount: whole },
  { firePowerRate: rate, fireMoveSpeed: whole },
);
/**
 * Serves two kinds, 5 and 7. Each lengthens the weapon's attack distance, and the flight of the
 * shots is worked out from the player's distance.
 */
const reachOut = ({ player }: PlayerActor, _: unknown, [share = 0]: readonly number[]): void =>
  void Bonus.share(player.weapon.attackDistance, E_NumDepth.Equip, rate(share));

/**
 * Ordinary shots are sent by shootAhead and shaped by the two listeners of begin. The big ones are
 * only counted out in release, and step sends them one by one. Both take their size from sizeOf,
 * so the battle skill widens them alike.
 */
export class BDWeapon_HeiJingQuanBi extends weapon('wsHeiJingQuanBi', () => SBDWeaponSkillHeiJingQuanBi, {
  kinds: {
    1(player, fists, param) {
      readShot(player, fists, param);
      // The third parameter, which readShot leaves unread, is handed to sharpen here.
      sharpen(player, fists, param.slice(2));
      const [skill] = CEWeaponSkill.skills.get(HeiJingQuanBi)?.get(SKILL_STAR) ?? [];
      // The skill's numbers are borrowed from the row of star 2, so that the skill works before
      // that star is reached. If there is no such row they stay as they are.
      if (skill) readSkill(player, fists, skill.param);
    },
    2: readSkill,
    3: sharpen,
    4: row({ healFightMaxCount: whole, healRate: rate }),
    5: reachOut,
    6: more({ fireMaxCount: whole }),
    7: reachOut,
  },
  begin(player, fists) {
    player.on(E_BDActorEvent.NormalAttack_FireBulletType, fists, (answer) => {
      answer.push(E_BulletType.Weapon_HeiJingQuanBi);
      player.dispatch(E_BDActorEvent.Weapon_1001_Fire);
    });
    player.on(E_BDActorEvent.NormalAttack_ProcessBullet, fists, (shot) => {
      const { world, attackDistanceV } = player;
      setRect(world, shot.bullet.zone, ...sizeOf(world, fists));
      // A shot lives as long as it needs to cross the attack distance, and at least 1 ms beyond
      // the present.
      shot.bullet.destroyTime = world.gameTime + Math.max(1, flightMs(attackDistanceV, fists.bulletMoveSpeed));
      // Something without living does not use up the shot's count; the shot goes on waiting for a
      // target that has it.
      if (fists.healRate > 0) shot.on(E_BDActorEvent.BulletHitTargetAfter, fists, (_, { living }) => !!living && countHit(player, fists));
    });
  },
  isBusy: ({ unFireCount }) => unFireCount > 0,
  attack(player, { bulletMoveSpeed }) {
    shootAhead(player, bulletMoveSpeed, BDBullet.processBulletMultipleTarget, NORMAL_ATTACK_SKILL_ID, 1, null, HeiJingQuanBi);
    resetRelease(player.world, BDSkill_1100000.of(player.world));
  },
  release(player, fists) {
    // At least one shot is fired, even with a count of 0.
    fists.unFireCount = Math.max(1, fists.fireMaxCount);
    fists.nextFireTime = 0;
    // The direction is taken once, so the row does not follow a player who turns while it is
    // fired.
    fists.nextFireAngle = player.move.angle;
  },
  step: updateActiveSkill,
}) {}

function updateActiveSkill(player: PlayerActor, fists: SBDWeaponSkillHeiJingQuanBi): void {
  // The count is asked first, so the timer is left alone while no row is running.
  if (fists.unFireCount === 0 || !isDue(player.world, fists, 'nextFireTime', fists.fireDuration)) return;
  const { firePowerRate, fireMoveSpeed, bulletMoveSpeed, nextFireAngle } = fists;
  // A speed of 0 falls back to that of the ordinary shots.
  const big = { kind: E_BulletType.Weapon_HeiJingQuanBi_Big, speed: fireMoveSpeed || bulletMoveSpeed };
  createBullet(player, fists, { ...big, angle: nextFireAngle, power: BDWeapon.getPower(player) * firePowerRate });
  fists.unFireCount--;
  // Facing 90 with an angle of 15, three shots go to 90, 75 and 60.
  fists.nextFireAngle -= fists.fireAngle;
}

function sizeOf(world: SBDWorld, { bulletWidth, bulletHeight }: SBDWeaponSkillHeiJingQuanBi): [number, number] {
  // The rate enlarges the area, hence the root for each side. A rate of 0.44 gives a factor of
  // 1.2: 100 by 50 becomes 120 by 60, and the area grows from 5000 to 7200.
  const factor = Math.sqrt(1 + (BDSkill_1100000.of(world)?.extendRate ?? 0));
  return [bulletWidth * factor, bulletHeight * factor];
}

type Punch = { kind: E_BulletType; speed: number; angle: number; power: number; life?: number };

function createBullet(player: PlayerActor, fists: SBDWeaponSkillHeiJingQuanBi, punch: Punch): void {
  const at = towards(player, punch.angle, MUZZLE);
  // The order of the spreads matters: what the punch names replaces the defaults of SHOT. A punch
  // without a life keeps the default one.
  shoot(player, { ...SHOT, ...punch, at, targets: ALL_TARGETS, size: sizeOf(player.world, fists) });
}

/** Each shot counts once, with the first one whom it hurts. */
function countHit(player: PlayerActor, fists: SBDWeaponSkillHeiJingQuanBi): true {
  fists.healFightCount++;
  // With a maximum of 5 the fifth counted shot heals a share of full health, and the count starts
  // again from 0.
  if (fists.healFightCount >= fists.healFightMaxCount) {
    fists.healFightCount = 0;
    heal(player, player, player.living.maxHpV * fists.healRate);
  }
  return true;
}

const widen: Apply<SBDBattleSkill1100000, PlayerActor> = all(more({ extendRate: rate }), fromStar(HeiJingQuanBi, 1, moreRepeats));

export class BDSkill_1100000 extends battleSkill(1100000, () => SBDBattleSkill1100000, {
  levels: {
    1: moreRepeats,
    2: widen,
    3: sharpen,
    4: widen,
    5: all(more({ addBulletCount: whole }), fromStar(HeiJingQuanBi, 1, more({ extendRate: rate }))),
  },
  step(player, skill) {
    const { world, attackDistanceV } = player;
    const { wsHeiJingQuanBi: fists, powerRateV } = player.player.weapon;
    // Without the fists nothing is sent, and the repeat timer is not even asked.
    if (!fists || !isRepeated(world, skill)) return;
    const { bulletMoveSpeed: speed } = fists;
    // The life is worked out as for ordinary shots, so these reach equally far.
    const shot = { kind: E_BulletType.Weapon_HeiJingQuanBi, speed, life: flightMs(attackDistanceV, speed) };
    createBullet(player, fists, { ...shot, angle: world.dice.fraction() * 360, power: BDWeapon.getPower(player) * powerRateV });
  },
}) {}
