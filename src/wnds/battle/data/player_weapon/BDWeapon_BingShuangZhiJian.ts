// A sword spins around the player, who hides behind it; a bigger one takes its place for a while. Ice flies off with each turn.
import {
  type BulletActor,
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill1400000,
  SBDWeaponSkillBingShuangZhiJian,
} from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleConfig,
  E_BattleSkillType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_NumDepth,
  E_WeaponType,
} from '../../../../shared/enums';
import { BDFrost } from '../actors/time_effect/timedStates';
import { battleSkill } from '../skill/selects/battleSkill';
import { flash, isDue, openZone, place, setCircle, setRect, shoot, strike, turn } from '../utils/effects';
import { type Apply, all, enlarge, half, more, ms, rate, row, unread, whole } from '../utils/params';
import { inSectors, towards } from '../utils/paths';
import { Bonus } from '../utils/stats';
import { ATTACK_ADD_MP_TAG, BDWeapon } from './BDWeapon';
import { fromStar } from './family';
import { SHOT } from './shots';
import { weapon } from './weapon';

const { BingShuangZhiJian } = E_WeaponType;
const BIG_BLOW = { type: E_BattleSkillType.Weapon, id: BingShuangZhiJian };
/**
 * The tag makes BDWeapon take these blows for ordinary attacks, so they bring energy. The big
 * sword strikes without it and therefore does not refill the skill that called it.
 */
const BLOW = { ...BIG_BLOW, tag: ATTACK_ADD_MP_TAG };
const HIDE_KEY = 'BDWeapon_BingShuangZhiJian_WeaponHideHeroKey';
const MUZZLE = 100;

/**
 * An attack and a release both go through createZone, so there is one sword at a time, and step
 * moves it, strikes with it and ends it. The numbers in kinds are written onto the sword state,
 * which the functions below read.
 */
export class BDWeapon_BingShuangZhiJian extends weapon('wsBingShuangZhiJian', () => SBDWeaponSkillBingShuangZhiJian, {
  kinds: {
    1: row({ continueTime: ms, oneTime: ms, radius: half, powerRate: rate, hitCd: ms }),
    2: row({ bigContinueTime: ms, bigRadius: half, bigPowerRate: rate }),
    3: ({ attackPower }, _, [share = 0]) => void Bonus.share(attackPower, E_NumDepth.Equip, rate(share)),
    4: row({ bulletCount: whole, bulletPowerRate: rate, bulletMoveSpeed: whole }),
    5: enlarge('radius'),
    6: all(enlarge('bigRadius'), more({ _0: unread, bigContinueTime: ms })),
    7: row({ bulletBoomRadius: whole, bulletBoomPowerRate: rate, iceTime: ms }),
  },
  // Only the big sword keeps the weapon busy; the small one may be replaced by the next attack
  // while it still spins.
  isBusy: ({ zone, isBig }) => !!zone && isBig,
  attack(player, sword) {
    createZone(player, sword, false);
    player.dispatch(E_BDActorEvent.StartReleaseSkill, BingShuangZhiJian);
  },
  release: (player, sword) => createZone(player, sword, true),
  step(player, sword) {
    // This comes before the hiding, because it may end the sword: then the key is taken away in
    // the same step and the player shows again at once.
    updateZone(player, sword);
    if (sword.zone) player.putCanNotShow(HIDE_KEY, player.world.gameTime);
    else player.removeCanNotShow(HIDE_KEY);
  },
}) {}

/** In the place of the one that spins. */
function createZone(player: PlayerActor, sword: SBDWeaponSkillBingShuangZhiJian, isBig: boolean): void {
  const { world } = player;
  // The battle skill widens only the small sword. With a radius of 100 and a rate of 0.2 the side
  // is 120; without the skill the factor is 1.
  const side = isBig ? sword.bigRadius : sword.radius * (1 + (BDSkill_1400000.of(world)?.radiusRate ?? 0));
  sword.zone?.destroy();
  sword.zone = openZone(world, player, player.move.radian);
  sword.isBig = isBig;
  // The first ice waits for one full turn.
  sword.nextFireTime = world.gameTime + sword.oneTime;
  // The target record goes to strike together with hitCd. Emptied here, it carries nothing over
  // from the sword before.
  sword.target.clear();
  setRect(world, sword.zone, side, side);
  world.dispatch(E_BDWorldEvent.Weapon_1004_Zone, sword.zone, isBig);
}

function updateZone(player: PlayerActor, sword: SBDWeaponSkillBingShuangZhiJian): void {
  const { world } = player;
  const { zone, isBig } = sword;
  if (!zone) return;
  const skill = BDSkill_1400000.of(world);
  // The end is worked out anew in each step, so time gained by the battle skill also lengthens a
  // sword that already spins. 3000 ms and 500 more end it 3500 ms after it was created.
  if (world.gameTime >= zone.createTime + (isBig ? sword.bigContinueTime : sword.continueTime) + (skill?.time ?? 0)) {
    zone.destroy();
    sword.zone = null;
    world.dispatch(E_BDWorldEvent.Weapon_1004_Finish, zone, player);
    return;
  }
  place(world, zone, player);
  // One turn takes oneTime: if that is 20 world steps, each step turns the sword by a twentieth of
  // a circle. The lower bound keeps a oneTime of 0 from dividing by zero and allows at most one
  // full turn a step.
  turn(world, zone, zone.radian - (2 * Math.PI * E_BattleConfig.WORLD_DT) / Math.max(sword.oneTime, E_BattleConfig.WORLD_DT));
  // The factors multiply: a power of 100, a rate of 1.5 and a skill rate of 0.2 give 180.
  const power = BDWeapon.getPower(player) * (isBig ? sword.bigPowerRate : sword.powerRate) * (1 + (skill?.powerRate ?? 0));
  strike(player, zone, power, isBig ? BIG_BLOW : BLOW, sword.target, sword.hitCd);
  // Without a bullet count no ice flies. The count is tested first, so the timer is asked only
  // when there is something to throw.
  if (sword.bulletCount > 0 && isDue(world, sword, 'nextFireTime', sword.oneTime)) {
    inSectors(world, sword.bulletCount, (angle) => throwIce(player, sword, angle));
  }
}

function throwIce(player: PlayerActor, sword: SBDWeaponSkillBingShuangZhiJian, angle: number): void {
  const power = BDWeapon.getPower(player) * sword.bulletPowerRate;
  const shot = { ...SHOT, kind: E_BulletType.Weapon_HeiDongMoDaoShu, power, angle, speed: sword.bulletMoveSpeed };
  const ice = shoot(player, { ...shot, at: towards(player, angle, MUZZLE) });
  // The burst belongs to ice that can freeze: while iceTime is 0 a piece does no more than its own
  // hit.
  if (sword.iceTime > 0) ice.on(E_BDActorEvent.BulletHitTargetAfter, sword, () => burst(player, sword, ice));
}

/** Freezes whoever survives it. */
function burst(
  player: PlayerActor,
  { bulletBoomRadius, bulletBoomPowerRate, iceTime }: SBDWeaponSkillBingShuangZhiJian,
  ice: BulletActor,
): void {
  const { world } = player;
  const zone = flash(world, ice);
  setCircle(world, zone, bulletBoomRadius);
  const freeze = (target: SBDActor): void => {
    // Whoever the burst has killed is left out, so no frost is put on the dead.
    if (target.dead.type === E_ActorDeadType.UnDead) BDFrost.add(ice, target, world.gameTime + iceTime);
  };
  strike(player, zone, BDWeapon.getPower(player) * bulletBoomPowerRate, { ...BIG_BLOW, also: freeze });
  world.dispatch(E_BDWorldEvent.Weapon_1004_BoomIce, zone);
}

/**
 * This time is what updateZone adds to the life of either sword, small or big.
 */
const lengthen: Apply<SBDBattleSkill1400000, PlayerActor> = all(more({ time: ms }), fromStar(BingShuangZhiJian, 1, more({ time: ms })));

/**
 * It has no step of its own. It only gathers numbers, which createZone and updateZone look up by
 * the world and take as 0 when the skill is absent.
 */
export class BDSkill_1400000 extends battleSkill(1400000, () => SBDBattleSkill1400000, {
  levels: {
    1: more({ radiusRate: rate }),
    2: lengthen,
    3: more({ radiusRate: rate }),
    4: lengthen,
    5: all(more({ radiusRate: rate }), fromStar(BingShuangZhiJian, 1, more({ powerRate: rate }))),
  },
}) {}
