// Calls thunder clouds that go to the enemies by themselves and strike whoever is under them. They go on while he is down.
import { RvoSimulator } from '../../../../../data/rvo/RvoSimulator';
import { type HeroActor, type SBDActor, SBDSuoEr, SBDSuoErCloud } from '../../../../../data/struct_battle';
import { E_BattleConfig, E_BattleSkillConfig, E_BDActorEvent } from '../../../../../shared/enums';
import { BDCollision } from '../../utils/BDCollision';
import { BDTarget } from '../../utils/BDTarget';
import { hit, hitAll, openZone, place, setRect, stepAll } from '../../utils/effects';
import { all, enlarge, ms, none, or, rate, row, whole } from '../../utils/params';
import { scatter, towards } from '../../utils/paths';
import { search, widen } from '../../utils/search';
import { stepOn } from '../../utils/worldTime';
import { BDPlayer } from '../BDPlayer';
import { faster, HERO_BLOW, heroSkill } from './heroSkill';

const { WORLD_DT } = E_BattleConfig;
const STAYS_MS = E_BattleSkillConfig.SuoEr_Cloud_Free_Delay;
/** Of the time between two strikes. */
const STORM_AFTER = 0.618;
/**
 * Holds just while the present target is still valid: lookForTarget goes by this wait only then,
 * and without a target it searches at each call.
 */
const SEARCH_EVERY_MS = 1618;
const WIDER = 100;
const WIDEST = 618;

/**
 * Casting goes to createCloud and each step to stepClouds. The skill object holds what the clouds
 * share: one movement simulator, one count of strikes and the time of the next storm, so a strike
 * by one cloud brings the storm nearer for them all.
 */
export class BDSuoEr extends heroSkill('suoEr', () => SBDSuoEr, {
  levels: [
    all(
      row(
        { createRadius: whole, cloudNum: whole, cloudWidth: whole, cloudHeight: whole, followMoveSpeed: whole, hitInterval: ms },
        { lightningNum: whole, powerRate: rate, sameTargetRate: or(3000, rate) },
      ),
      (_, skill) => {
        // The skill has one simulator for its clouds, so that they can make way for each other. It
        // has to exist before createCloud runs, otherwise a cloud gets no agent and drift leaves
        // it where it was opened.
        skill.cloudRvo = new RvoSimulator();
        // WORLD_DT is in milliseconds and the simulator counts in seconds, so speeds given to the
        // agents are distances per second.
        skill.cloudRvo.setTimeStep(WORLD_DT / 1000);
        // Reads followMoveSpeed, which the row above fills, so the two must stay in this order.
        // The speed is copied at this moment; a later change of the field does not reach the
        // simulator by itself.
        skill.cloudRvo.setAgentDefaults(360, 7, 25, 5, 100, skill.followMoveSpeed);
      },
    ),
    none,
    row({ extendLightningIndex: whole, extendPowerRate: rate, extendLightningCount: whole }),
    enlarge('cloudWidth', 'cloudHeight'),
    faster(),
    row({ extendLightningIndex: whole, extendPowerRate: rate }),
  ],
  begin(hero, skill) {
    // The same function as for the living step, so strike timers, drifting and a storm that is
    // already due carry on in the same way.
    hero.hero.deadUpdate = () => stepClouds(hero, skill);
  },
  step: stepClouds,
  effect: createCloud,
}) {}

/** The oldest cloud that there is begins anew; only without any there are new ones. */
function createCloud(hero: HeroActor, skill: SBDSuoEr): void {
  const { world } = hero;
  // Takes the first value of the map as the oldest, which rests on clouds being put in as they are
  // made.
  const [oldest] = skill.getCloudValues();
  if (oldest) {
    // Adds to what is left instead of replacing it: with 2 strikes left and a lightningNum of 5
    // the cloud has 7. The other clouds get nothing from this cast.
    oldest.releaseNum += skill.lightningNum;
    // The waiting time starts over, so a cloud that had used up its strikes and was about to go
    // stays for the new ones.
    oldest.releaseCompleteTime = 0;
    oldest.clearAttackTargetMap();
    hero.dispatch(E_BDActorEvent.SuoEr_Thunder_Num, oldest);
    return;
  }
  for (let i = 0; i < skill.cloudNum; i++) {
    const cloud = SBDSuoErCloud.create();
    // A random direction at a third of the radius: with a createRadiusV of 300 the clouds begin
    // 100 away from him.
    const at = towards(hero, world.dice.random(0, 360), skill.createRadiusV / 3);
    cloud.belongHero = hero;
    cloud.releaseNum = skill.lightningNum;
    openZone(world, at, 0, cloud.zone);
    setRect(world, cloud.zone, skill.cloudWidthV, skill.cloudHeightV, true);
    // Each at its own place: agents on the same one never part.
    cloud.agent = skill.cloudRvo?.addAgent(at.x, at.y) ?? null;
    // Replaces the default radius by one that fits the cloud: a width of 200 gives 160. It is set
    // once here, so an agent keeps it if the width changes later.
    if (cloud.agent) cloud.agent.radius = 0.8 * skill.cloudWidthV;
    skill.putCloud(cloud.uniqId, cloud);
    hero.dispatch(E_BDActorEvent.SuoEr_Cloud, cloud.zone);
  }
}

function stepClouds(hero: HeroActor, skill: SBDSuoEr): void {
  // One simulation step for all clouds together, before they are updated. drift then copies the
  // new positions into the zones and sets the velocities wanted for the next step, so a new goal
  // takes effect one step later.
  if (skill.cloud.size() > 0) skill.cloudRvo?.doStep();
  stepAll(hero, skill, skill.cloud, updateCloud);
  // An extendReleaseTime of 0 means that no storm is waiting.
  if (skill.extendReleaseTime > 0 && hero.world.gameTime >= skill.extendReleaseTime) updateReleaseExtend(hero, skill);
}

/**
 * True means that the cloud is over. While it has strikes left it strikes and drifts; after that
 * it does neither and just counts its waiting time up to STAYS_MS. The comparison is strict: if
 * the limit were 1000 and a step 50, the cloud would still be there at 1000 and go at 1050.
 */
function updateCloud(hero: HeroActor, skill: SBDSuoEr, cloud: SBDSuoErCloud): boolean {
  if (cloud.releaseCompleteTime > STAYS_MS) return true;
  if (cloud.releaseNum > 0) {
    thunder(hero, skill, cloud);
    drift(hero, cloud);
  } else cloud.releaseCompleteTime += WORLD_DT;
  return false;
}

/** One of those under it, as soon as there is one. */
function thunder(hero: HeroActor, skill: SBDSuoEr, cloud: SBDSuoErCloud): void {
  const { world } = hero;
  // The timer stops once the interval is full and is set back only by a strike. A cloud with
  // nobody under it therefore stays ready and strikes the first one it finds without another wait.
  if (cloud.unReleaseTime < skill.hitIntervalV) {
    cloud.unReleaseTime = stepOn(cloud.unReleaseTime);
    return;
  }
  const target = search((found): SBDActor | null => {
    const under = BDCollision.retrieveZone(hero, cloud.zone, BDPlayer.filterLivingTarget, found).getValues();
    return under.length > 0 ? world.dice.pick(under) : null;
  });
  // Nobody under it costs nothing: neither the timer nor the number of strikes left has been
  // touched yet.
  if (!target) return;
  cloud.unReleaseTime = 0;
  cloud.releaseNum--;
  skill.releaseCount++;
  hero.dispatch(E_BDActorEvent.SuoEr_Thunder_Num, cloud);
  const { extendLightningIndex } = skill;
  // releaseCount runs on over all clouds and casts: with an index of 5 the 5th, 10th and 15th
  // strikes bring a storm. The test for more than 0 switches this off and keeps the remainder from
  // being taken by zero.
  if (extendLightningIndex > 0 && skill.releaseCount % extendLightningIndex === 0) {
    // With an interval of 1000 ms the storm comes 618 ms after this strike, so it falls between
    // two ordinary ones.
    skill.extendReleaseTime = world.gameTime + STORM_AFTER * skill.hitIntervalV;
  }
  hero.dispatch(E_BDActorEvent.SuoEr_Lightning, cloud.zone, target);
  // The cloud notes whom it has struck, and a truthy answer from the note lowers or raises the
  // power by sameTargetRate. With 100 attack power, a powerRateV of 1.5 and a part of 0.5 the hit
  // is 75. A new cast empties the notes of the oldest cloud.
  const part = cloud.putAttackTarget(target.uniqId, true) ? skill.sameTargetRate : 1;
  hit(hero, target, hero.attackPowerV * skill.powerRateV * part, HERO_BLOW);
}

/** Everybody under the oldest cloud. */
function updateReleaseExtend(hero: HeroActor, skill: SBDSuoEr): void {
  const { world } = hero;
  const [oldest] = skill.getCloudValues();
  // Cleared before the check for a cloud, so a storm that finds none is dropped instead of being
  // tried again in the next step.
  skill.extendReleaseTime = 0;
  if (!oldest) return;
  const { zone } = oldest;
  // These are events for random points in the cloud and do no damage. The damage comes from the
  // single hitAll below, so extendLightningCount does not change it.
  for (let i = 0; i < skill.extendLightningCount; i++) {
    hero.dispatch(E_BDActorEvent.SuoEr_Lightning, zone, scatter(world, zone, skill.cloudWidthV / 2, skill.cloudHeightV / 2));
  }
  search((found) => {
    BDCollision.retrieveZone(hero, zone, BDPlayer.filterLivingTarget, found);
    hitAll(hero, found, hero.attackPowerV * skill.extendPowerRate, HERO_BLOW);
  });
}

/** To its target, or back to the player when it is out of his view. */
function drift(hero: HeroActor, cloud: SBDSuoErCloud): void {
  const { world, halfWidth, halfHeight } = hero;
  const { zone, agent } = cloud;
  const player = BDPlayer.getCtrlPlayer(hero);
  if (!agent || !player) return;
  // The zone takes over the agent's position first, since the distances and the wanted velocity
  // below are measured from it.
  place(world, zone, agent.position);
  const dx = Math.abs(zone.x - player.x);
  const dy = Math.abs(zone.y - player.y);
  // Following starts at the edge of the view and ends only when the cloud is nearly upon the
  // player; in between the flag stays as it was, so a cloud at the edge does not waver. With a
  // half view of 400 and a halfWidth of 30 it turns back at 430 and is released below 30, if the
  // height fits too.
  if (dx >= world.halfViewWidth + halfWidth || dy >= world.halfViewHeight + halfHeight) cloud.inFollow = true;
  else if (dx < halfWidth && dy < halfHeight) cloud.inFollow = false;
  if (!cloud.inFollow) lookForTarget(hero, cloud);
  const goal = cloud.inFollow ? player : cloud.target;
  // The whole distance serves as the wanted velocity, so it shrinks as the cloud comes closer.
  // Without a goal the last one stays set.
  if (goal) agent.prefVelocity.setTo(goal.x - zone.x, goal.y - zone.y);
}

function lookForTarget(hero: HeroActor, cloud: SBDSuoErCloud): void {
  const { gameTime } = hero.world;
  const { zone } = cloud;
  // The target is checked against the id noted when it was chosen. If they no longer match it is
  // dropped, and the search below runs at once instead of waiting for findTargetTime.
  if (!cloud.target?.isSame(cloud.targetId)) cloud.target = null;
  if (cloud.target && gameTime < cloud.findTargetTime) return;
  cloud.findTargetTime = gameTime + SEARCH_EVERY_MS;
  search((found) => {
    const look = (r: number): unknown => BDCollision.retrieveCircle(hero, zone.x, zone.y, r, BDPlayer.filterLivingTarget, found);
    widen(found, zone.rect?.w ?? 0, WIDER, WIDEST, 1, look);
    // If nobody suitable is found, a target that is still valid is kept.
    cloud.target = BDTarget.findCanInjuryClosest(zone, found.getValues()) ?? cloud.target;
  });
  cloud.targetId = cloud.target?.uniqId ?? 0;
}
