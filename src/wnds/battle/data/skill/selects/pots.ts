// Pots that pull common enemies together and burst. In the end small fires leave them, which burst at whoever they touch.
import { RADIAN_TO_ANGLE } from '../../../../../api/math/MathUtils';
import { CDBattleSkill } from '../../../../../data/excel';
import {
  type PlayerActor,
  type SBDActor,
  SBDBattleSkill250000,
  SBDBattleSkill250000Pot,
  type SBDWarnZone,
} from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent, E_BDWorldEvent, E_BulletType, SELECT_SKILL_PREV } from '../../../../../shared/enums';
import { BDPlayer } from '../../actors/BDPlayer';
import { isCommon } from '../../actors/hits';
import { BDScreen } from '../../utils/BDScreen';
import { hit, isDue, openZone, setCircle, shoot, stepAll, strike, watchZone } from '../../utils/effects';
import { half, ms, or, perStep, rate, row, unread, whole } from '../../utils/params';
import { inSectors, towards } from '../../utils/paths';
import { battleSkill } from './battleSkill';
import { blowOf, isBatchDue } from './release';

/**
 * Serves as the family's id, as the base for finding its first level's data, and as part of the
 * key under which pots hold enemies.
 */
const FAMILY = 250000;
const BLOW = blowOf(FAMILY);
const PULL_CHECK_MS = 200;
const BURST_MS = 68;
/**
 * Added to the random part of the stopping distance, so that no enemy is dragged right onto the
 * centre.
 */
const MIN_RANGE = 3;
/** Of the development drawing. */
const GREEN = 0x00ff00;

const range = or(150, half);
/**
 * The first parameter of these levels is the factor, which enlarge reads itself; the entry _0 just
 * keeps the others in their places.
 */
const renew = row<SBDBattleSkill250000>({ _0: unread, powerRate: rate, pullRange: range });

/** The pots' area grows to a multiple of what it was at first. */
function enlarge(player: PlayerActor, skill: SBDBattleSkill250000, param: readonly number[]): void {
  // Skips the first three parameters of level 1, whose order must match the row for level 1 below.
  // Starting from these numbers each time keeps the factors of several levels from multiplying.
  const [, , , pot = 0, pull = 0] = CDBattleSkill.getData(FAMILY + 1)?.param ?? [];
  // The factor is meant for the area, so the radius takes its root: 4 doubles the radius, 2.25
  // makes it one and a half times as large. A missing or zero factor leaves the size of level 1.
  const factor = Math.sqrt(param[0] || 1);
  skill.potRadius = half(pot) * factor;
  skill.pullRadius = half(pull) * factor;
  renew(player, skill, param);
}

export class BDSkill_250000 extends battleSkill(FAMILY, () => SBDBattleSkill250000, {
  levels: {
    1: row(
      { createDuration: ms, createRadius: half, potNum: whole, potRadius: half, pullRadius: half },
      { pullTime: ms, powerRate: rate, pullSpeed: perStep, pullRange: range },
    ),
    2: enlarge,
    3: row({ potNum: whole, powerRate: rate, pullRange: range }),
    4: enlarge,
    5: enlarge,
  },
  top: row({ smallFireCount: whole, smallFireBoomRadius: whole, smallFirePowerRate: rate, smallFireMoveSpeed: whole }),
  // Pots and bursts under way are stepped first, so they run on while the next batch has to wait.
  step(player, skill) {
    const { world } = player;
    stepAll(player, skill, skill.pot, updatePot);
    stepAll(player, skill, skill.boom, updateBoomZone);
    if (!isBatchDue(player, skill)) return;
    skill.lastCreateTime = world.gameTime || 1;
    for (let i = skill.potNum - 1; i >= 0; i--) drop(player, skill, i);
  },
}) {}

/** Each pot of a batch lies in its own sector around the player. */
function drop(player: PlayerActor, skill: SBDBattleSkill250000, i: number): void {
  const { world } = player;
  const { gameTime, dice } = world;
  const { potNum, potRadius, createRadius, pullRadius } = skill;
  const pot = SBDBattleSkill250000Pot.create();
  pot.createTime = gameTime;
  // Their searches fall into different steps.
  pot.nextCheckTime = gameTime + i * (E_BattleConfig.WORLD_DT + 1);
  const sector = 360 / potNum;
  // The least distance gives the ring room for the pots side by side: 4 pots of radius 50 need 200
  // / π, about 63.7, which with the 1 and rounding up makes 65.
  const distance = dice.random(Math.ceil(1 + (potNum * potRadius) / Math.PI), createRadius);
  const margin = Math.floor(((2 * potRadius) / (Math.PI * distance)) * RADIAN_TO_ANGLE);
  // The margin keeps a pot off the end of its sector. With 3 pots and a margin of 20, pot 1 gets
  // an angle from 120 to 220. The inner limit of 0 covers margins wider than the sector.
  const angle = sector * i + dice.random(0, Math.max(0, Math.floor(sector - margin)));
  const { potZone, pullZone } = pot;
  openZone(world, towards(player, angle, distance), angle / RADIAN_TO_ANGLE, potZone);
  // Must come before the pull zone is opened at the pot's place, or the two would have different
  // centres near the border.
  BDScreen.clampZoneInMapMoveBorder(world, potZone);
  setCircle(world, potZone, potRadius);
  pullZone.color = GREEN;
  setCircle(world, openZone(world, potZone, 0, pullZone), pullRadius);
  skill.putPot(pot.uniqId, pot);
  world.dispatch(E_BDWorldEvent.Skill_250000_PotZone, potZone);
  world.dispatch(E_BDWorldEvent.Skill_250000_PullZone, pullZone);
}

/**
 * The key contains the pot's id, so when two pots hold the same enemy, each lifts just its own
 * hold.
 */
const keyOf = ({ uniqId }: SBDBattleSkill250000Pot): string => `${SELECT_SKILL_PREV}${FAMILY}_${uniqId}`;
const isHeld = (candidate: SBDActor, by: SBDActor | null): boolean => isCommon(candidate) && BDPlayer.filterLivingTarget(candidate, by);

function updatePot(player: PlayerActor, skill: SBDBattleSkill250000, pot: SBDBattleSkill250000Pot): boolean {
  const { world } = player;
  const { pullZone, target } = pot;
  if (pot.createTime + skill.pullTime <= world.gameTime) {
    burst(player, skill, pot);
    return true;
  }
  if (isDue(world, pot, 'nextCheckTime', PULL_CHECK_MS)) {
    const hold = (actor: SBDActor): void => {
      // Each enemy gets its own stopping distance, so they don't all halt on one ring. It is
      // stored squared to compare without a root: with a fraction of 0.5 and a pullRange of 75,
      // 40.5 becomes 1640.25.
      pot.putTargetRange(actor.uniqId, (MIN_RANGE + world.dice.fraction() * skill.pullRange) ** 2);
      actor.move.putCanNotMove(keyOf(pot), world.gameTime);
      world.dispatch(E_BDWorldEvent.Skill_250000_PullTarget, actor);
    };
    watchZone(player, pullZone, isHeld, target, hold, (actor) => void actor.move.removeCanNotMove(keyOf(pot)));
  }
  // The pull works in each step, also between two searches, on those whom the last search found.
  for (let i = target.size() - 1; i >= 0; i--) {
    const id = target.getKeys()[i];
    const actor = target.getValues()[i];
    const dx = pullZone.x - actor.x;
    const dy = pullZone.y - actor.y;
    const left = dx * dx + dy * dy;
    // An actor no longer known by the stored id is left alone. Those near enough stop here too,
    // which also keeps a distance of 0 out of the division below.
    if (!actor.isSame(id) || left < pot.getTargetRange(id)) continue;
    // Scales the way to the centre to one step's length: with dx 30, dy 40 and a pullSpeed of 5
    // the share is 0.1, so the enemy moves by 3 and 4.
    const share = skill.pullSpeed / Math.sqrt(left);
    actor.x += dx * share;
    actor.y += dy * share;
  }
  return false;
}

/** Only those whom the pot holds suffer. */
function burst(player: PlayerActor, skill: SBDBattleSkill250000, pot: SBDBattleSkill250000Pot): void {
  const { world } = player;
  const power = skill.powerRate * BDPlayer.getCampPowerCount(player);
  // Lifts the hold before the hit. Without that, an enemy who survives would stay fixed by a pot
  // that is gone.
  const release = (actor: SBDActor): void => {
    actor.move.removeCanNotMove(keyOf(pot));
    hit(player, actor, power, BLOW);
  };
  watchZone(player, null, isHeld, pot.target, release, release);
  world.dispatch(E_BDWorldEvent.Skill_250000_PotBoom, pot);
  const { smallFireCount, smallFirePowerRate, smallFireMoveSpeed: speed } = skill;
  const fire = { ...BLOW, kind: E_BulletType.SelectSkill_PotBoomBullet, power: smallFirePowerRate * player.attackPowerV, speed };
  inSectors(world, smallFireCount, (angle) => {
    const actor = shoot(player, { ...fire, angle, at: pot.potZone });
    actor.bullet.noPowerSelf = true;
    // The burst belongs to the skill and not to the fire, so it can still strike after the fire
    // has ended.
    actor.on(E_BDActorEvent.BulletHitTargetBefore, skill, () => boomTarget(skill, actor));
  });
}

/**
 * Just opens the zone and hands it to the skill; the harm follows in updateBoomZone once BURST_MS
 * has passed.
 */
function boomTarget(skill: SBDBattleSkill250000, fire: SBDActor): void {
  const { world } = fire;
  const zone = openZone(world, fire, fire.move.radian);
  setCircle(world, zone, skill.smallFireBoomRadius);
  skill.putBoom(zone.uniqId, zone);
  world.dispatch(E_BDWorldEvent.Skill_250000_SmallFireBoom, zone);
}

/**
 * Strikes a single time and then reports the zone as finished, so it needs no memory of who was
 * hit.
 */
function updateBoomZone(player: PlayerActor, { smallFirePowerRate }: SBDBattleSkill250000, zone: SBDWarnZone): boolean {
  if (player.world.gameTime - zone.createTime < BURST_MS) return false;
  strike(player, zone, smallFirePowerRate * BDPlayer.getCampPowerCount(player), BLOW);
  return true;
}
