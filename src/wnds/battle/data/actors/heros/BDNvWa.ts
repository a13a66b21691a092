// Sends waves that slow whoever they sweep over. Every so many releases she also puts a cover on the player: it pushes enemies away and
// takes some hits for him.
import { Ease } from '../../../../../api/tween/Ease';
import { assign } from '../../../../../api/utils/assign';
import { type HeroActor, type SBDActor, SBDNvWa, SBDNvWaPush, SBDNvWaWater } from '../../../../../data/struct_battle';
import { E_ActorDeadType, E_BattleConfig, E_BDActorEvent, E_BulletType } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { forgetGone, isDue, openZone, place, setCircle, slowDown, stepAll, strike, sweep } from '../../utils/effects';
import { more, ms, perStep, rate, row, whole } from '../../utils/params';
import { crosswise, directionTo, towards } from '../../utils/paths';
import { search } from '../../utils/search';
import { BDActor } from '../BDActor';
import { BDMove } from '../BDMove';
import { BDPlayer } from '../BDPlayer';
import { openColumn } from './columns';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * Waves run outwards and strike what they cross, and survivors are slowed through drench. Releases
 * are counted, and when enough have been made createCover puts a round zone on the player and
 * pushes away those who stand in it. Each step then moves the waves, lets the cover follow the
 * player or end, and carries the pushes on. The hit listener set in begin only counts what the
 * cover takes; updateCover is what removes it when it is used up.
 */
const CHECK_EVERY_MS = 128;
const CLEAN_EVERY_MS = 1618;
const PUSH_MS = 618;
const WATER = { ...HERO_BLOW, also: drench };

export class BDNvWa extends heroSkill('nvWa', () => SBDNvWa, {
  bullet: E_BulletType.Hero_NvWa_ShuiDan,
  levels: [
    row(
      { waterNum: whole, waterWidth: whole, waterHeight: whole, moveSpeed: perStep, powerRate: rate, moveDistance: whole },
      { slowDownRate: rate },
    ),
    row({ coverCreateWaterCount: whole, coverRadius: whole, coverReceiveHitMxCount: whole, coverLifeTime: ms }),
    more({ waterNum: whole }),
    faster(),
    more({ coverReceiveHitMxCount: whole }),
    row({ powerRate: rate, moveDistance: whole }),
  ],
  begin(hero, skill) {
    // With the hero's id in the key, pushes by two heroes lock and free the same target
    // independently of each other.
    skill.pushKey = `NV_WA_WATER_COVER_PUSH_PREV_${hero.uniqId}`;
    const player = BDPlayer.getCtrlPlayer(hero);
    player?.on(E_BDActorEvent.ProcessHit, hero, (hit) => {
      // With a limit of 3 the third hit is still taken and brings the count to 3. A fourth one in
      // the same step goes through, although updateCover has not yet removed the zone.
      if (!skill.coverZone || skill.coverReceiveHitNum >= skill.coverReceiveHitMxCount || !BDActor.isCanInjury(player)) return;
      skill.coverReceiveHitNum++;
      hit.skip = hit.showDelZero = true;
      hero.dispatch(E_BDActorEvent.NvWa_CoverUpdate, null);
    });
  },
  step(hero, skill) {
    if (isDue(hero.world, skill, 'nextCleanWaterHitTime', CLEAN_EVERY_MS)) forgetGone(hero.world, skill.waterHit);
    stepAll(hero, skill, skill.water, updateWater);
    updateCover(hero, skill);
    sweep(skill.pushTarget, updateMove, skill);
  },
  effect(hero, skill) {
    // While coverCreateWaterCount is 0, releases are not even counted. With 3, the third release
    // makes a cover and createCover sets the count back to 0; if there is no player, the count
    // stays and the next release tries again.
    if (skill.coverCreateWaterCount > 0 && ++skill.releaseWaterCount >= skill.coverCreateWaterCount) createCover(hero, skill);
    for (let i = skill.waterNum - 1; i >= 0; i--) createWater(hero, skill, crosswise(hero, skill.waterNum, i));
  },
  down(_, skill) {
    skill.clearWaterMap(true);
    endCover(skill);
    // Pushes that are cut short must still give up their locks, or the targets could not move
    // afterwards.
    sweep(skill.pushTarget, letGo, skill);
  },
}) {}

function createWater(hero: HeroActor, skill: SBDNvWa, angle: number): void {
  const wave = SBDNvWaWater.create();
  const { x, y } = openColumn(hero, wave, angle, skill.waterWidth, skill.waterHeight, wave.zone);
  wave.startX = x;
  wave.startY = y;
  skill.putWater(wave.uniqId, wave);
  hero.dispatch(E_BDActorEvent.NvWa_Water, wave.zone, angle);
}

function updateWater(hero: HeroActor, skill: SBDNvWa, wave: SBDNvWaWater): boolean {
  const { world } = hero;
  const { zone, dx, dy, startX, startY } = wave;
  // The distance is the sum of both offsets and is tested before the move. Along an axis, with a
  // distance of 600 and 8 per step, a wave at 600 still moves to 608 and ends in the next step.
  if (Math.abs(startX - zone.x) + Math.abs(startY - zone.y) > skill.moveDistance) return true;
  place(world, zone, { x: zone.x + dx * skill.moveSpeed, y: zone.y + dy * skill.moveSpeed });
  if (isDue(world, wave, 'nextCheckTime', CHECK_EVERY_MS)) strike(hero, zone, hero.attackPowerV * skill.powerRate, WATER, wave.target);
  return false;
}

/** Who survives a wave is slow for good, and no slower after a second one. */
function drench(target: SBDActor, { hero }: SBDActor): void {
  // WATER is one constant for all heroes, so the skill has to be found through the sender of the
  // blow.
  const skill = hero?.nvWa;
  if (!skill || target.dead.type !== E_ActorDeadType.UnDead || skill.getWaterHit(target.uniqId)) return;
  skill.putWaterHit(target.uniqId, target);
  slowDown(skill, target, skill.slowDownRate);
}

function createCover(hero: HeroActor, skill: SBDNvWa): void {
  const { world } = hero;
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!player) return;
  // Closes a cover that still stands, so that its zone is not left behind. It also sets
  // coverCreateTime to 0, so the new time must be written afterwards.
  endCover(skill);
  skill.releaseWaterCount = skill.coverReceiveHitNum = 0;
  skill.coverCreateTime = world.gameTime;
  skill.coverZone = openZone(world, player);
  setCircle(world, skill.coverZone, skill.coverRadius);
  hero.dispatch(E_BDActorEvent.NvWa_CoverUpdate, skill.coverZone);
  search((found) => {
    BDCollision.retrieveCircle(hero, player.x, player.y, skill.coverRadius, BDPlayer.filterTarget, found);
    // Pushing happens only at this moment; those who walk into the cover later are not moved.
    for (const target of found.getValues()) if (target.monster || target.hero) pushAway(player, skill, target);
  });
}

function updateCover(hero: HeroActor, skill: SBDNvWa): void {
  const { world } = hero;
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!skill.coverZone || !player) return;
  const isUsedUp = skill.coverReceiveHitNum >= skill.coverReceiveHitMxCount;
  // A cover made at 1000 with a life of 5000 still stands at 6000 and ends in the first step after
  // that.
  if (isUsedUp || skill.coverCreateTime + skill.coverLifeTime < world.gameTime) endCover(skill);
  else place(world, skill.coverZone, player);
}

function endCover(skill: SBDNvWa): void {
  skill.coverZone?.destroy();
  skill.coverZone = null;
  skill.coverCreateTime = 0;
}

function pushAway(player: SBDActor, skill: SBDNvWa, target: SBDActor): void {
  const { world, x, y, move } = target;
  // The way is counted from the target's own place, straight away from the player: with a radius
  // of 150, a target 40 away ends up 190 away.
  const goal = towards(target, directionTo(player, target), skill.coverRadius);
  const push = SBDNvWaPush.create();
  assign(push, { sx: x, sy: y, tx: goal.x, ty: goal.y, actor: target, actorId: target.uniqId });
  skill.putPushTarget(push.uniqId, push);
  move.putCanNotMove(skill.pushKey, world.gameTime);
  move.putInSpecialMove(skill.pushKey, world.gameTime);
}

function updateMove(push: SBDNvWaPush, skill: SBDNvWa): boolean {
  const { actor, actorId, sx, sy, tx, ty } = push;
  // The actor is compared with the id noted at the start, so a push never drags on an object that
  // has come to stand for somebody else.
  if (push.pushTime >= PUSH_MS || !actor?.isSame(actorId)) return letGo(push, skill);
  push.pushTime += E_BattleConfig.WORLD_DT;
  const share = Ease.quadOut(push.pushTime / PUSH_MS);
  // BDMove takes a difference, while the path is absolute. After 309 of 618 ms the share is 0.75:
  // on the way from x 100 to 300 the target belongs at 250, so from 240 it is moved by 10.
  BDMove.move(actor, sx + (tx - sx) * share - actor.x, sy + (ty - sy) * share - actor.y);
  return false;
}

/**
 * Serves both as the end of a push and as the callback for the sweep in down; the true tells sweep
 * that the entry is done.
 */
function letGo({ actor, actorId }: SBDNvWaPush, { pushKey }: SBDNvWa): true {
  if (actor?.isSame(actorId)) {
    actor.move.removeCanNotMove(pushKey);
    actor.move.removeInSpecialMove(pushKey);
  }
  return true;
}
