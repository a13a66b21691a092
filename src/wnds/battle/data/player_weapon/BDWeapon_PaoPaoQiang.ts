// Bubbles touch nobody: they burst at the end of their way. The battle skill sends them side by side, again and again.
import {
  type BulletActor,
  type HeroActor,
  type PlayerActor,
  SBDBattleSkill1200000,
  type SBDWarnZone,
  SBDWeaponSkillPaoPaoQiang,
} from '../../../../data/struct_battle';
import {
  E_BattleSkillType,
  E_BattleType,
  E_BDActorEvent,
  E_BDWorldEvent,
  E_BulletType,
  E_CampMask,
  E_NumDepth,
  E_WeaponType,
} from '../../../../shared/enums';
import { BDHero } from '../actors/BDHero';
import { BDMove } from '../actors/BDMove';
import { BDPlayer } from '../actors/BDPlayer';
import { battleSkill } from '../skill/selects/battleSkill';
import { forgetGone, isDue, openZone, setCircle, setRect, shoot, strike, sweep } from '../utils/effects';
import { type Apply, all, half, more, ms, none, or, rate, row, unread, whole } from '../utils/params';
import { fan, flightMs, towards } from '../utils/paths';
import { Bonus } from '../utils/stats';
import { ATTACK_ADD_MP_TAG, BDWeapon } from './BDWeapon';
import { fromStar, isRepeated, resetRelease } from './family';
import { SHOT, shootAhead } from './shots';
import { weapon } from './weapon';

/**
 * Sends out harmless bubbles and does all damage where they end. A common bubble starts as a
 * normal attack and is fitted out by the listeners set in begin; the others come from launch. Both
 * ways lead through burstInTheEnd to burst, which strikes, may leave a puddle and may launch small
 * bubbles that burst in turn. The step fires the turns of the active skill and lets the puddles
 * strike, while the battle skill adds bubbles beside each attack and repeats them later.
 */
const { PaoPaoQiang } = E_WeaponType;
const MUZZLE = 100;
/** How far bubbles fly in the short fights. */
const QUICK_RANGE = 150;
/** How long the views need a burst. */
const BURST_MS = 168;
const BIG_BLOW = { type: E_BattleSkillType.Weapon, id: PaoPaoQiang, canCrit: true };
const BLOW = { ...BIG_BLOW, tag: ATTACK_ADD_MP_TAG };
const PUDDLE = { type: E_BattleSkillType.Weapon, id: PaoPaoQiang, tag: 'by hit zone' };

/**
 * The order counts: burst takes every kind from Small upwards for a small bubble, so the two small
 * kinds must stay last.
 */
enum E_Bubble {
  Common = 1,
  Big,
  Small,
  SmallOfBig,
}

export class BDWeapon_PaoPaoQiang extends weapon('wsPaoPaoQiang', () => SBDWeaponSkillPaoPaoQiang, {
  kinds: {
    1: row({ _0: unread, boomRadius: half, boomPowerRate: rate, bulletMoveSpeed: whole, bulletRadius: whole }),
    // A count or angle of 0 is replaced just like a missing one. The defaults, 2 bubbles 180
    // degrees apart, send one ahead and one behind. The single turn holds until a row of kind 6
    // sets another number.
    2(_, gun, [size = 0, width = 0, height = 0, power = 0, count = 0, angle = 0]) {
      gun.bigRate = rate(size);
      gun.bigRadius = half(Math.max(width, height));
      gun.bigPowerRate = rate(power);
      gun.bigBulletTurnCount = 1;
      gun.bigBulletEachCount = count || 2;
      gun.bigBulletAngle = angle || 180;
    },
    3: ({ critRate }, _, [share = 0]) => void Bonus.amount(critRate, E_NumDepth.Equip, rate(share)),
    4: row({ zoneTime: ms, zoneDuration: ms, zonePowerRate: rate }),
    5: row({ addMpFightMaxCount: whole, addMpNum: whole }),
    6: row({ bigBulletTurnCount: or(1), bigBulletDuration: or(680) }),
    7: row({ smallCount: whole, smallDistance: whole, smallPowerRate: rate, smallRadiusRate: (area) => Math.sqrt(rate(area)) }),
  },
  begin(player, gun) {
    player.on(E_BDActorEvent.NormalAttack_FireBulletType, gun, (answer) => void answer.push(E_BulletType.Weapon_PaoPaoQiang));
    player.on(E_BDActorEvent.NormalAttack_ProcessBullet, gun, (bubble) => {
      const { world, attackDistanceV } = player;
      setRect(world, bubble.bullet.zone, gun.bulletRadius, gun.bulletRadius);
      // At least 1 ms, so that the end always lies after the present game time, even for a flight
      // of no length.
      bubble.bullet.destroyTime = world.gameTime + Math.max(1, flightMs(attackDistanceV, gun.bulletMoveSpeed));
      burstInTheEnd(player, gun, bubble, E_Bubble.Common);
      spread(player, gun, bubble);
    });
    // Decided once, after the star rows have been read: without MP to give, kills are not listened
    // to at all.
    if (gun.addMpNum > 0) player.on(E_BDActorEvent.KillEnemy, gun, (dead) => BDWeapon.isAddMp(dead) && giveMp(player, gun));
  },
  attack: (player, { bulletMoveSpeed }) => shootAhead(player, bulletMoveSpeed, none, PaoPaoQiang),
  release(_, gun) {
    // A release during a running salvo fills the turns up again and does not add to those left.
    gun.unFireCount = gun.bigBulletTurnCount;
    gun.nextFireTime = 0;
  },
  step(player, gun) {
    updateActiveSkill(player, gun);
    updateZone(player, gun);
  },
}) {}

function updateActiveSkill(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang): void {
  // The count is asked first, so the timer is left alone while no turns are waiting. Each turn
  // takes the player's angle anew, so turning between two turns turns the next one too.
  if (gun.unFireCount === 0 || !isDue(player.world, gun, 'nextFireTime', gun.bigBulletDuration)) return;
  gun.unFireCount--;
  for (let i = 0; i < gun.bigBulletEachCount; i++)
    createBullet(player, gun, player.move.angle + i * gun.bigBulletAngle, MUZZLE, E_Bubble.Big);
}

/**
 * The time given is the oldest one allowed, not an age: at 5000 with a zoneTime of 3000, a puddle
 * made at 1999 is too old and one made at 2000 is not.
 */
const isOlder = ({ createTime }: SBDWarnZone, time: number): boolean => createTime < time;

/** However many puddles somebody stands in, he suffers as from one. */
function updateZone(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang): void {
  const { world } = player;
  sweep(gun.showZone, isOlder, world.gameTime - BURST_MS);
  sweep(gun.zone, isOlder, world.gameTime - gun.zoneTime);
  // Looks five times per zoneDuration, every 100 ms for 500, so that newcomers are noticed soon.
  // All puddles share zoneTarget; with a record for each, overlapping puddles would strike
  // separately.
  if (gun.zone.size() === 0 || !isDue(world, gun, 'nextZoneCheckTime', gun.zoneDuration / 5)) return;
  for (const puddle of gun.zone.getValues()) {
    strike(player, puddle, player.attackPowerV * gun.zonePowerRate, PUDDLE, gun.zoneTarget, gun.zoneDuration);
  }
  forgetGone(world, gun.zoneTarget);
}

/** Every so many kills a hero gains MP. */
function giveMp(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang): void {
  const heroes = BDPlayer.getCampActorList(player, [], true, E_CampMask.Hero);
  // Without heroes the kill is not counted. With a maximum of 10 the first nine kills return here,
  // and the tenth clears the count and pays one hero picked by the dice.
  if (heroes.length === 0 || ++gun.addMpFightCount < gun.addMpFightMaxCount) return;
  gun.addMpFightCount = 0;
  BDHero.addMp(player.world.dice.pick(heroes) as HeroActor, gun.addMpNum);
}

function createBullet(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang, angle: number, muzzle: number, kind = E_Bubble.Common): void {
  const isQuick = player.world.bossBattle?.param.playType === E_BattleType.Quick;
  const side = gun.bulletRadius * (kind === E_Bubble.Big ? gun.bigRate : 1);
  launch(player, gun, kind, towards(player, angle, muzzle), angle, side, isQuick ? QUICK_RANGE : player.attackDistanceV);
}

function launch(
  player: PlayerActor,
  gun: SBDWeaponSkillPaoPaoQiang,
  kind: E_Bubble,
  at: { x: number; y: number },
  angle: number,
  side: number,
  distance: number,
): void {
  const { bulletMoveSpeed: speed } = gun;
  const picture = kind === E_Bubble.Big ? E_BulletType.Weapon_PaoPaoQiang_Big : E_BulletType.Weapon_PaoPaoQiang;
  const shot = { ...SHOT, kind: picture, power: 0, angle, speed, at, life: flightMs(distance, speed), touch: null };
  burstInTheEnd(player, gun, shoot(player, { ...shot, size: [side, side] }), kind);
}

function burstInTheEnd(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang, bubble: BulletActor, kind: E_Bubble): void {
  // The kind is handed on here because the picture cannot tell it: common and small bubbles share
  // one bullet type.
  bubble.on(E_BDActorEvent.Dead, gun, () => burst(player, gun, bubble, kind));
}

function burst(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang, bubble: BulletActor, kind: E_Bubble): void {
  const { world } = player;
  const isBig = kind === E_Bubble.Big || kind === E_Bubble.SmallOfBig;
  const isSmall = kind >= E_Bubble.Small;
  const { extendRate = 0, powerRate = 0 } = BDSkill_1200000.of(world) ?? {};
  // The rates are shares of area, hence the roots. A radius of 100 with extendRate 0.44 becomes
  // 120, and a small bubble with smallRadiusRate 0.5 reaches 60. The skill is read at the burst,
  // so a level gained during the flight counts.
  const radius = (isBig ? gun.bigRadius : gun.boomRadius) * (isSmall ? gun.smallRadiusRate : 1) * Math.sqrt(1 + extendRate);
  const share = (isBig ? gun.bigPowerRate : gun.boomPowerRate) * (isSmall ? gun.smallPowerRate : 1);
  const zone = openZone(world, bubble);
  setCircle(world, zone, radius);
  gun.putShowZone(zone.uniqId, zone);
  strike(player, zone, player.attackPowerV * share * (1 + powerRate), isBig ? BIG_BLOW : BLOW);
  world.dispatch(E_BDWorldEvent.Weapon_1002_Boom, zone, kind);
  // Small bubbles leave no puddle and launch nothing. Without this return each burst would launch
  // further bubbles without end.
  if (isSmall) return;
  if (gun.zonePowerRate > 0) {
    // The puddle needs a zone of its own, as the one for the burst is swept away after BURST_MS.
    const puddle = openZone(world, bubble);
    setCircle(world, puddle, radius);
    gun.putZone(puddle.uniqId, puddle);
    world.dispatch(E_BDWorldEvent.Weapon_1002_HitZone, puddle);
  }
  const part = isBig ? E_Bubble.SmallOfBig : E_Bubble.Small;
  const side = (bubble.bullet.zone.rect?.w ?? 0) * gun.smallRadiusRate;
  for (let i = 0; i < gun.smallCount; i++) launch(player, gun, part, bubble, world.dice.random(0, 360), side, gun.smallDistance);
}

// ---- The battle skill ----

const moreSides: Apply<SBDBattleSkill1200000, PlayerActor> = all(more({ sideCount: whole }), row({ _0: unread, sideAngle: whole }));

export class BDSkill_1200000 extends battleSkill(1200000, () => SBDBattleSkill1200000, {
  levels: {
    1: moreSides,
    2: all(more({ powerRate: rate }), fromStar(PaoPaoQiang, 1, moreSides)),
    3: more({ extendRate: rate }),
    4: all(more({ extendRate: rate }), fromStar(PaoPaoQiang, 1, moreSides)),
    5: all(row({ addBulletDuration: ms, addBulletCount: whole }), fromStar(PaoPaoQiang, 2, more({ powerRate: rate }))),
  },
  step(player, skill) {
    const gun = player.player.weapon.wsPaoPaoQiang;
    // With addBulletCount 2 and addBulletDuration 200, an attack at 1000 is repeated at the first
    // step after 1200 and once more over 200 ms later. Then it rests until the next attack resets
    // the count.
    if (!gun || !isRepeated(player.world, skill)) return;
    for (let i = skill.sideCount; i >= 0; i--) createBullet(player, gun, skill.firstAngle + skill.sideAngle * i, 0);
  },
}) {}

/** Others fly beside a bubble that is about to start; all of them together go where it was to go. */
function spread(player: PlayerActor, gun: SBDWeaponSkillPaoPaoQiang, bubble: BulletActor): void {
  const skill = BDSkill_1200000.of(player.world);
  if (!skill) return;
  resetRelease(player.world, skill);
  // The bubble of the attack itself takes the middle place, so sideCount 2 gives three bubbles and
  // not four. With sideCount 1 it takes the first of two places.
  const middle = Math.floor(skill.sideCount / 2);
  for (const [i, angle] of fan(bubble.move.angle, skill.sideCount + 1, skill.sideAngle).entries()) {
    if (i === middle) BDMove.setMoveAngle(bubble, angle);
    else createBullet(player, gun, angle, 0);
  }
  skill.firstAngle = bubble.move.angle;
}
