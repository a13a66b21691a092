// Notes fly off all around and may put enemies to sleep. The active skill sends waves.
import { type PlayerActor, type SBDActor, SBDBattleSkill1500000, SBDWeaponSkillMoYinQin } from '../../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleSkillType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_NumDepth,
  E_WeaponType,
} from '../../../../shared/enums';
import { BDPlayer } from '../actors/BDPlayer';
import { BDSleep } from '../actors/time_effect/timedStates';
import { battleSkill } from '../skill/selects/battleSkill';
import { BDCollision } from '../utils/BDCollision';
import { openZone, setArc, shoot, strike } from '../utils/effects';
import { type Apply, all, half, more, ms, perStep, raise, rate, row, whole } from '../utils/params';
import { inSectors, towards } from '../utils/paths';
import { search } from '../utils/search';
import { Bonus } from '../utils/stats';
import { ATTACK_ADD_MP_TAG, BDWeapon } from './BDWeapon';
import { fromStar, quicken } from './family';
import { SHOT } from './shots';
import { weapon } from './weapon';

/**
 * Sends a ring of notes with each attack, and opens rings for the active skill that widen over the
 * following steps. The star rows fill the harp's state first; attacks then read it, together with
 * the battle skill's values once that skill is there. A release only opens the first ring. Growth,
 * blows and further rings follow in the step, which is steered by waveZone, waveCurrentSpeed and
 * unReleaseWaveCount, so these belong together and createWave sets them anew for each ring.
 */
const { MoYinQin } = E_WeaponType;
const WAVE = { type: E_BattleSkillType.Weapon, id: MoYinQin };
const MUZZLE = 16.8;
/** By how much a wave grows faster from step to step. */
const WAVE_GAIN = 0.2;
const VIEW_EDGE = 36;

export class BDWeapon_MoYinQin extends weapon('wsMoYinQin', () => SBDWeaponSkillMoYinQin, {
  kinds: {
    1: row({ bulletCount: whole, bulletPowerRate: rate, bulletMoveSpeed: whole }),
    2: all(row({ waveSpeed: perStep, waveMaxRadius: half, wavePowerRate: rate, waveWidth: whole }), (_, harp) => {
      // A row of kind 2 brings a single wave. A row of kind 6 sets the number itself and so must
      // be read after it.
      harp.releaseWaveMaxCount = 1;
    }),
    3: ({ critRate }, _, [share = 0]) => void Bonus.amount(critRate, E_NumDepth.Equip, rate(share)),
    4: row({ sleepRate: rate, sleepTime: ms }),
    5: raise('sleepTime'),
    6: row({ releaseWaveMaxCount: whole }),
    7: row({ forceSleepBulletCount: whole, forceSleepRadius: half, forceSleepTime: ms }),
  },
  // The event goes out directly and not through BDSkill.release, so playing starts no action and
  // does not replace a running one.
  attack(player, harp) {
    playNotes(player, harp);
    forceSleep(player, harp);
    player.dispatch(E_BDActorEvent.StartReleaseSkill, MoYinQin);
  },
  release(player, harp) {
    harp.unReleaseWaveCount = harp.releaseWaveMaxCount;
    createWave(player, harp);
  },
  step: updateWave,
}) {}

/** One somewhere in each sector; with the battle skill evenly from where the player looks. */
function playNotes(player: PlayerActor, harp: SBDWeaponSkillMoYinQin): void {
  const { world, critRateV, critPowerRateV, move } = player;
  const skill = BDSkill_1500000.of(world);
  const { powerRate = 0, bulletCount = 0, attackNum = 0 } = skill ?? {};
  const power = BDWeapon.getPower(player) * harp.bulletPowerRate * (1 + powerRate);
  const { sleepRate, sleepTime, bulletMoveSpeed: speed } = harp;
  const targets = attackNum + player.player.weapon.config.hitBulletNum;
  // The dice are rolled only for a target not yet dead and only once sleepTime is set. The sleep
  // counts from the game time at which this runs, not from the shot.
  const lullOne = (target: SBDActor): void => {
    const sleeps = sleepTime > 0 && target.dead.type === E_ActorDeadType.UnDead && world.dice.chance(sleepRate);
    if (sleeps) BDSleep.add(player, target, world.gameTime + sleepTime);
  };
  const shot = { ...SHOT, tag: ATTACK_ADD_MP_TAG, kind: E_BulletType.Weapon_MoYinQin, power, speed, targets, also: lullOne };
  const play = (sector: number): void => {
    const angle = skill ? move.angle + sector : sector;
    const { bullet } = shoot(player, { ...shot, angle, at: towards(player, angle, MUZZLE) });
    bullet.critRate = critRateV;
    bullet.critPowerRate = critPowerRateV;
  };
  inSectors(world, harp.bulletCount + bulletCount, play, skill ? 0 : 1);
}

/** Every so many attacks all who are near fall asleep. */
function forceSleep(player: PlayerActor, harp: SBDWeaponSkillMoYinQin): void {
  const { forceSleepBulletCount, forceSleepRadius, forceSleepTime } = harp;
  if (forceSleepBulletCount <= 0 || forceSleepRadius <= 0 || forceSleepTime <= 0) return;
  // Counts attacks, not notes: with 5, the first four return here, and the fifth sets the count
  // back to 0 and brings sleep without any dice.
  if (++harp.releaseBulletCount < forceSleepBulletCount) return;
  harp.releaseBulletCount = 0;
  search((found) => {
    BDCollision.retrieveCircle(player, player.x, player.y, forceSleepRadius, BDPlayer.filterTarget, found);
    for (const target of found.getValues()) BDSleep.add(player, target, player.world.gameTime + forceSleepTime);
  });
  player.dispatch(E_BDActorEvent.Weapon_1005_Sleep, forceSleepRadius);
}

/**
 * With releaseWaveMaxCount 3 the count falls to 2 for the first ring, then to 1 and 0 for the next
 * two. A release during a running wave drops its ring and starts over.
 */
function createWave(player: PlayerActor, harp: SBDWeaponSkillMoYinQin): void {
  const { world } = player;
  harp.unReleaseWaveCount--;
  harp.waveCurrentSpeed = harp.waveSpeed;
  harp.waveTarget.clear();
  harp.waveZone?.destroy();
  harp.waveZone = openZone(world, player);
  setArc(world, harp.waveZone, harp.waveWidth, 360);
  world.dispatch(E_BDWorldEvent.Weapon_1005_WaveRing, harp.waveZone);
}

/** The next wave starts when the one before has left the view. */
function updateWave(player: PlayerActor, harp: SBDWeaponSkillMoYinQin): void {
  const { world } = player;
  const { waveZone: ring, waveWidth } = harp;
  if (!ring?.arc) return;
  // With waveSpeed 5 and waveWidth 40 the ring goes from 40 to 45, 50.2 and 55.6, as the speed
  // rises after its use. Starting at its own width keeps the inner radius from falling below 0: it
  // is 5 after the first step.
  const radius = ring.arc.r + harp.waveCurrentSpeed;
  harp.waveCurrentSpeed += WAVE_GAIN;
  setArc(world, ring, radius, 360, radius - waveWidth);
  if (radius <= harp.waveMaxRadius) {
    strike(player, ring, BDWeapon.getPower(player) * harp.wavePowerRate, WAVE, harp.waveTarget);
    return;
  }
  // Past waveMaxRadius the ring grows on without striking until it has passed the farthest corner
  // of the view. With a half view of 360 by 640 and the ring in the middle, the reaches are 396
  // and 676, and the ring goes beyond a radius of about 783.
  const reachX = world.halfViewWidth + Math.abs(ring.x - world.viewCenterX) + VIEW_EDGE;
  const reachY = world.halfViewHeight + Math.abs(ring.y - world.viewCenterY) + VIEW_EDGE;
  if (radius ** 2 <= reachX ** 2 + reachY ** 2) return;
  if (harp.unReleaseWaveCount > 0) {
    createWave(player, harp);
    return;
  }
  ring.destroy();
  harp.waveZone = null;
}

/**
 * A row [2, 3, 1] gives 2 notes, and 1 more if the weapon has star 3. A row that ends before the
 * star gives no extra, since no number is >= undefined.
 */
const moreNotes: Apply<SBDBattleSkill1500000, PlayerActor> = all(
  more({ bulletCount: whole }),
  fromStar(MoYinQin, 1, more({ bulletCount: whole })),
);

export class BDSkill_1500000 extends battleSkill(1500000, () => SBDBattleSkill1500000, {
  levels: {
    1: more({ powerRate: rate }),
    2: moreNotes,
    3: more({ powerRate: rate }),
    4: moreNotes,
    5: all(quicken, fromStar(MoYinQin, 1, row<SBDBattleSkill1500000>({ attackNum: whole }))),
  },
}) {}
