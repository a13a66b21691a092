// Calls war machines that hover around her and shoot at whoever comes near. At last they fly at the enemies and explode.
import { type HeroActor, SBDBezierMove, SBDWuZeTian, SBDWuZeTianMachine } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BDActorEvent, E_BDWorldEvent, E_BulletType, E_CampMask, E_NumDepth } from '../../../../../shared/enums';
import { BDBezierMove } from '../../utils/BDBezierMove';
import { type ActorMap, BDCollision } from '../../utils/BDCollision';
import { BDTarget } from '../../utils/BDTarget';
import { CampBonus } from '../../utils/CampBonus';
import { openZone, place, setCircle, shoot, stepAll, strike } from '../../utils/effects';
import { half, more, ms, or, rate, row, whole } from '../../utils/params';
import { directionTo, scatter, towards } from '../../utils/paths';
import { search } from '../../utils/search';
import { Bonus } from '../../utils/stats';
import { BDPlayer } from '../BDPlayer';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

/**
 * The index of a place runs from 0 to 3 and gives the signs of the offsets in createMachine:
 * (+,+), (-,+), (+,-), (-,-).
 */
const PLACES = 4;
const HEIGHT = 68;
/** Part of the way to its place that a machine makes in a step. */
const DRIFT = 0.036;
const MUZZLE = 20;
const BOOM_SPEED = 200;

/**
 * One scratch point for all machines. flyOn has it filled and reads it within the same call, so
 * its content must not be relied on later.
 */
const spot = { x: 0, y: 0, z: 0 };

/**
 * A machine lives in two phases, told apart by flyToBoom: guard lets it hover and fire, flyOn
 * carries it to its explosion. createMachine and updateMachine both report a changed number of
 * machines, on which the bonus from sharpenSide depends.
 */
export class BDWuZeTian extends heroSkill('wuZeTian', () => SBDWuZeTian, {
  bullet: E_BulletType.Hero_WuZeTian_Zidan,
  levels: [
    row(
      { machineCount: whole, machineOffsetX: whole, attackRange: half, attackSpeed: ms, powerRate: rate, lifeDuration: ms },
      { moveSpeed: whole },
    ),
    (hero, _, [share = 0]) => Bonus.share(hero.attackPower, E_NumDepth.FixedSkillBuff, rate(share)),
    sharpenSide,
    more({ machineCount: whole }),
    faster(E_NumDepth.Config),
    row({ boomRadius: half, boomRate: rate, boomMoveSpeed: or(BOOM_SPEED) }),
  ],
  step: updateMachine,
  effect: createMachine,
  // Every life counts as over then.
  down: updateMachine,
}) {}

/** Critical rate for every so many machines; she has it twice. */
function sharpenSide(hero: HeroActor, skill: SBDWuZeTian, [each = 0, share = 0]: readonly number[]): void {
  const bonus = new CampBonus(hero, {
    of: (actor) => actor.critRate,
    who: E_CampMask.Player | E_CampMask.Hero,
    depth: E_NumDepth.TimeSkillBuff,
    // Only full groups count. With 5 machines, one group for every 2 and a share of 3% there are 2
    // groups: 6% for the others and 12% for her. If each is 0 the value is 0, which avoids
    // dividing by it.
    value: (actor) => each && (actor === hero ? 2 : 1) * rate(share) * Math.floor(skill.machine.size() / each),
  });
  // The value is worked out anew on this event, so whatever changes the number of machines has to
  // send it.
  hero.on(E_BDActorEvent.WuZeTian_MachineNumUpdate, skill, () => bonus.refresh());
}

/** Each takes the place that the fewest have, of equal ones the first. */
function createMachine(hero: HeroActor, skill: SBDWuZeTian): void {
  const { world, x, y } = hero;
  // How many machines stand at each of the four places now; the loop below keeps the counts up to
  // date for the machines it adds.
  const taken = Array.from({ length: PLACES }, (_, i) => skill.getMachineValues().filter(({ posIndex }) => posIndex === i).length);
  // Used for both axes, so the straight distance from her is machineOffsetX itself: 100 gives
  // about 70.7 each way.
  const offset = skill.machineOffsetX / Math.SQRT2;
  for (let i = 0; i < skill.machineCount; i++) {
    const machine = SBDWuZeTianMachine.create();
    skill.putMachine(machine.uniqId, machine);
    machine.posZ = HEIGHT;
    machine.destroyTime = world.gameTime + skill.lifeDuration;
    // indexOf finds the first of the lowest counts. With [1, 0, 1, 0] the next machine goes to
    // place 1, and the one after it to place 3.
    machine.posIndex = taken.indexOf(Math.min(...taken));
    taken[machine.posIndex]++;
    machine.dx = machine.posIndex % 2 === 0 ? offset : -offset;
    machine.dy = machine.posIndex < 2 ? offset : -offset;
    openZone(world, { x: x + machine.dx, y: y + machine.dy }, 0, machine.zone);
    setCircle(world, machine.zone, skill.attackRange);
    hero.dispatch(E_BDActorEvent.WuZeTian_MachineCreate, machine);
  }
  // Sent once after the loop, so that listeners count all the new machines.
  hero.dispatch(E_BDActorEvent.WuZeTian_MachineNumUpdate);
}

function updateMachine(hero: HeroActor, skill: SBDWuZeTian): void {
  // stepAll takes out the machines that are over, so comparing the sizes shows whether the event
  // is needed.
  const before = skill.machine.size();
  stepAll(hero, skill, skill.machine, stepMachine);
  if (skill.machine.size() !== before) hero.dispatch(E_BDActorEvent.WuZeTian_MachineNumUpdate);
}

const stepMachine = (hero: HeroActor, skill: SBDWuZeTian, machine: SBDWuZeTianMachine): boolean =>
  machine.flyToBoom ? flyOn(hero, skill, machine) : guard(hero, skill, machine);

/** Whether it is over. */
function guard(hero: HeroActor, skill: SBDWuZeTian, machine: SBDWuZeTianMachine): boolean {
  const { world, x, y } = hero;
  const { zone, dx, dy } = machine;
  // Covers a fixed part of what remains: from 100 away it moves 3.6, then about 3.5 of the
  // remaining 96.4. The machine thus trails softly behind her when she walks.
  place(world, zone, { x: zone.x + (x + dx - zone.x) * DRIFT, y: zone.y + (y + dy - zone.y) * DRIFT });
  // Her death ends the guard just as the end of its lifetime does. Without a boomRadius the
  // machine simply goes; with one it takes off and stays in the map, and flyOn takes over at the
  // next step.
  if (hero.hero.deadTime > 0 || world.gameTime > machine.destroyTime) {
    if (skill.boomRadius <= 0) return true;
    takeOff(hero, skill, machine);
  } else if (world.gameTime >= machine.nextFireTime) search((found) => fire(hero, skill, machine, found));
  return false;
}

function findNear(hero: HeroActor, { x, y }: { x: number; y: number }, r: number, found: ActorMap): ActorMap {
  return BDCollision.retrieveCircle(hero, x, y, r, BDPlayer.filterLivingTarget, found);
}

function fire(hero: HeroActor, skill: SBDWuZeTian, machine: SBDWuZeTianMachine, found: ActorMap): void {
  const { zone, posZ } = machine;
  if (findNear(hero, zone, skill.attackRange, found).size() === 0) return;
  // The wait starts as soon as anybody is near, even if none of them can be chosen below. With
  // nobody near it is not set, so the machine fires at the first to come.
  machine.nextFireTime = hero.world.gameTime + skill.attackSpeed;
  const target = BDTarget.findCanInjuryClosest(zone, found.getValues());
  if (!target) return;
  // The shot starts where the machine hovers, not at its point on the ground. With a ratio of 0.5
  // a height of 68 adds 34, and MUZZLE another 20. The angle is taken from this same point, so the
  // shot still heads for the target.
  const at = { x: zone.x, y: zone.y + posZ * E_BattleConfig.PosZAddYRatio + MUZZLE };
  const power = hero.attackPowerV * skill.powerRate;
  const shot = { kind: E_BulletType.Hero_WuZeTian_Machine, speed: skill.moveSpeed, targets: 999 };
  shoot(hero, { ...HERO_BLOW, ...shot, at, power, angle: directionTo(at, target) });
}

/** Towards somebody, if there is anybody near. */
function takeOff(hero: HeroActor, { attackRange, boomRadius, boomMoveSpeed }: SBDWuZeTian, machine: SBDWuZeTianMachine): void {
  const { world } = hero;
  const { zone, posZ } = machine;
  const target = search((found) => {
    // Somebody within attackRange is the condition, but the choice is made from a wider circle: a
    // range of 200 lets it pick up to about 283 away.
    const hasTarget = findNear(hero, zone, attackRange, found).size() > 0;
    return hasTarget ? world.dice.pick(findNear(hero, zone, Math.SQRT2 * attackRange, found).getValues()) : null;
  });
  // The goal lies boomRadius away in the direction of the target, not on the target: with a radius
  // of 120 and a target at 300 it explodes at 120. Without a target the place is random.
  const goal = target ? towards(zone, directionTo(zone, target), boomRadius) : scatter(world, zone, boomRadius);
  machine.boomZone = openZone(world, goal);
  setCircle(world, machine.boomZone, boomRadius);
  machine.boomMove = SBDBezierMove.create();
  machine.boomMove.srcPos = { x: zone.x, y: zone.y, z: posZ };
  machine.boomMove.dstPos = { ...goal, z: 0 };
  machine.boomMove.moveSpeed = boomMoveSpeed;
  // Start, end and speed have to be set before this call. The path runs from the hovering height
  // down to 0.
  BDBezierMove.init(machine.boomMove);
  machine.flyToBoom = true;
}

/** Whether it has exploded. */
function flyOn(hero: HeroActor, { boomRate }: SBDWuZeTian, machine: SBDWuZeTianMachine): boolean {
  const { world } = hero;
  const { boomMove, boomZone, zone } = machine;
  // Without a path or a place there is nothing to fly to, and the machine ends without an
  // explosion.
  if (!boomMove || !boomZone) return true;
  BDBezierMove.update(boomMove, E_BattleConfig.WORLD_DT, spot);
  // If she is dead it does not finish its flight but explodes at once. The damage still falls on
  // boomZone, the place chosen at take-off, wherever the machine is by then.
  if (!boomMove.arrive && hero.hero.deadTime === 0) {
    place(world, zone, spot);
    machine.posZ = spot.z;
    return false;
  }
  hero.dispatch(E_BDActorEvent.WuZeTian_MachineBoom, machine);
  world.dispatch(E_BDWorldEvent.WuZeTian_MachineBoom, machine);
  strike(hero, boomZone, hero.attackPowerV * boomRate, HERO_BLOW);
  return true;
}
