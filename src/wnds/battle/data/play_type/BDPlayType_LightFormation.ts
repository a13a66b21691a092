// Circles of light around the player. He has to stand in each for a while before time is up; then the boss comes.
import { IAsync } from '../../../../api/event/IAsync';
import { E_Timer } from '../../../../api/timer/E_Timer';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { type SBDBossBattleMgr, SBDPtLightFormation, SBDPtLightFormationCircle, type SBDWorld } from '../../../../data/struct_battle';
import { E_AsyncEvent, E_BattleConfig, E_BDWorldEvent } from '../../../../shared/enums';
import { BDActor } from '../actors/BDActor';
import { BDWorld } from '../BDWorld';
import { hooks } from '../slots';
import { BDScreen } from '../utils/BDScreen';
import { openZone, place, setCircle } from '../utils/effects';
import { towards } from '../utils/paths';

/** Directions among which the circles are spread, at least. */
const FEWEST_DIRECTIONS = 5;
const FARTHEST = 1600;
const MARGIN = 60;
/** Of the first circle that a player ever sees. */
const NEAR = 200;
/** How long the boss still takes. */
const BOSS_WAIT_MS = 2000;

/**
 * create lays out the circles and replaces a formation that is still there; update then runs step
 * by step until allDoneProcess is set. Time in the circles is counted by fill, and complete hands
 * over to the boss.
 */
export class BDPlayType_LightFormation {
  /** Parameters: number of circles, their radius, ms to stand in each, and for all of them. */
  static create(world: SBDWorld, param: readonly number[]): void {
    const { playType, gameTime, dice } = world;
    if (playType.lightFormation) {
      world.dispatch(E_BDWorldEvent.LightFormationInfo_Destroy, playType.lightFormation.uniqId);
      playType.lightFormation.destroy();
    }
    // A parameter of 0 counts as missing, here and for the others: 3 circles of radius 100, 20
    // seconds each, 2 minutes in all.
    const count = param[0] || 3;
    const radius = param[1] || 100;
    const formation = SBDPtLightFormation.create();
    playType.lightFormation = formation;
    formation.startTime = gameTime;
    formation.endTime = gameTime + (param[3] || 2 * E_Timer.Minute);

    const directions = Array.from({ length: Math.max(count, FEWEST_DIRECTIONS) }, (_, i) => i);
    const apart = 360 / directions.length;
    // At this distance the arc between neighbouring directions is three radii long. With radius
    // 100 and 5 directions, 72 degrees apart, that is 300 / 1.257, about 239, so circles 200 wide
    // don't overlap before they are clamped.
    const nearest = (3 * radius) / ((apart * Math.PI) / 180);
    const farthest = Math.max(world.moveBorderWidth, world.moveBorderHeight, FARTHEST);
    const isLesson = hooks.teachesLightFormation();
    // Only count places are shuffled, and the loop takes its directions from the end of the array.
    // Both belong together; no direction is used twice.
    SortUtils.shuffle(directions, dice, count);
    for (let i = 0; i < count; i++) {
      const circle = SBDPtLightFormationCircle.create();
      formation.putCircle(circle.uniqId, circle);
      circle.maxTime = param[2] || 20 * E_Timer.Second;
      // Drawn even if the lesson ignores it, so the dice advance equally in both cases.
      const drawn = dice.random(nearest, farthest);
      const taught = i === 0 ? NEAR : farthest;
      const centre = { x: world.viewCenterX, y: world.viewCenterY };
      openZone(world, towards(centre, directions[directions.length - 1 - i] * apart, isLesson ? taught : drawn), 0, circle.zone);
      setCircle(world, circle.zone, radius);
      BDScreen.clampZoneInMapMoveBorder(world, circle.zone, MARGIN);
      // The clamp may have shifted the zone, so it is placed once more, at its own new position.
      place(world, circle.zone, circle.zone);
    }
    world.dispatch(E_BDWorldEvent.LightFormationInfo_Show);
  }

  static update(world: SBDWorld): void {
    const formation = world.playType.lightFormation;
    if (!formation || formation.allDoneProcess) return;
    // Behind the boss's fence no circle can be reached.
    const isOver = formation.completeCount >= formation.circle.size() || world.bossBattle?.bossExist;
    // Tested before the time: a last circle filled just before the end still counts, though it is
    // noticed only one step later.
    if (isOver) complete(world, formation);
    else if (world.gameTime < formation.endTime) fill(world, formation);
    else if (!world.battleCompleteState) {
      IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
      BDWorld.complete(world, false);
    }
  }
}

/** All in which the player stands. */
function fill(world: SBDWorld, formation: SBDPtLightFormation): void {
  formation.standInCircle = false;
  const circles = formation.getCircleValues();
  for (let i = circles.length - 1; i >= 0; i--) {
    const circle = circles[i];
    const { zone } = circle;
    const isInside = world.ctrlPlayer && BDActor.getActorDistance(world.ctrlPlayer, zone) <= (zone.circle?.r ?? 0);
    // Time in a circle adds up over several visits, as leaving only pauses it. A finished circle
    // no longer sets standInCircle.
    if (circle.complete || !isInside) continue;
    formation.standInCircle = true;
    circle.standTime += E_BattleConfig.WORLD_DT;
    if (circle.standTime >= circle.maxTime) {
      circle.complete = true;
      formation.completeCount++;
      world.dispatch(E_BDWorldEvent.LightFormationInfo_UpdateComplete, circle.uniqId);
    }
    world.dispatch(E_BDWorldEvent.LightFormationInfo_Update, circle.uniqId);
  }
}

function complete(world: SBDWorld, formation: SBDPtLightFormation): void {
  // If the boss is there already, the formation just ends and he isn't called again.
  if (world.bossBattle && !world.bossBattle.bossExist) callBoss(world, world.bossBattle);
  formation.allDoneProcess = true;
  world.dispatch(E_BDWorldEvent.LightFormationInfo_Destroy, formation.uniqId);
}

function callBoss(world: SBDWorld, battle: SBDBossBattleMgr): void {
  const boss = battle.getBossInfoValues()[battle.nextBossIndex];
  if (!boss) return;
  battle.generateIndex = 0;
  battle.monsterIndex = boss.monsterIndex;
  // Moves the clock of the battle to shortly before the boss. With a delay of 60000 and 5000
  // skipped it becomes 53000, so 2000 ms remain.
  battle.playTime = boss.delay - battle.noMonsterSkipTime - BOSS_WAIT_MS;
  // The clock is set in any case, but the warning goes out once per boss.
  if (boss.warnDone) return;
  boss.warnDone = true;
  world.dispatch(E_BDWorldEvent.BigBossComing, true);
}
