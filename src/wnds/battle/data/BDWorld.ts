// Runs battles: makes a world, takes it on in steps of one length whatever the frames' length, and takes it down.
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { DPNum } from '../../../api/struct/DPNum';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { Timer } from '../../../api/timer/Timer';
import { ArrayUtils } from '../../../api/utils/ArrayUtils';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { RvoSimulator } from '../../../data/rvo/RvoSimulator';
import { BattleRecordChapterBuff, type BattleRecordParam, type Player } from '../../../data/struct';
import { type SBDActor, SBDAutoBattleMgr, SBDWorld } from '../../../data/struct_battle';
import {
  E_ActorDeadType,
  E_BattleConfig,
  E_BattleMode,
  E_BattleType,
  E_BDWorldEvent,
  E_MapPropType,
  E_SyncEvent,
} from '../../../shared/enums';
import { CEBossReward, CEChapterAuto, CESmallBossChapter } from '../../../shared/excel_extend/chapter';
import { BDActor } from './actors/BDActor';
import { BDMonster } from './actors/BDMonster';
import { BDMonsterGenerator } from './actors/BDMonsterGenerator';
import { BDPlayer } from './actors/BDPlayer';
import { createPlayerAndHero, initBossBattle, initPicks, initTalentSkill, WAIT_HERO_PICK, WAIT_TALENT_PICK } from './bossSetUp';
import { BDLevelupRes } from './levelup/BDLevelupRes';
import { BDMapProp } from './map/BDMapProp';
import { BDPlayType_LightFormation } from './play_type/BDPlayType_LightFormation';
import { BDPlayType_PoisonZone } from './play_type/BDPlayType_PoisonZone';
import { BDTalentSkill } from './skill/BDTalentSkill';
import { BDBattleCoverMode } from './utils/BDBattleCoverMode';
import { BDCollision } from './utils/BDCollision';
import { BDScreen } from './utils/BDScreen';
import { stepOn } from './utils/worldTime';
import { addStandAlone, cleanStandAlone, defer, dropDeferred, updateCallLater, updateStandAlone } from './worldCalls';
import { _setViewScale, clampViewInBorder, followPlayer, startViewScale, updateViewScale } from './worldView';

/** What a frame is worth, however long it takes. */
const FRAME_MS = 1000 / 60;
/** Sums of frames may miss a step by a rounding error. */
const NEARLY = 1e-6;
/** The map that stands in for a missing one. */
const DEFAULT_MAP = 1001;
/** Actors in view from which on the collision tree is not rebuilt in every step, and monsters for still fewer rebuilds. */
const CROWD = 68;
const BIG_CROWD = 128;
const HUGE_CROWD = 168;
/** A battle that plays on by itself in development gets its orbs from magnets. */
const MAGNET_EVERY_MS = 20_000;
const MAGNETS_MS = 50;

export enum E_BattleResult {
  None,
  Won,
  Lost,
}

export class BDWorld {
  static readonly worldMap = new HashMap<number, SBDWorld>();
  /** Clocks of the worlds, for their views. They fire after the steps of a frame, and stand still with their world. */
  static readonly worldTimerMap = new HashMap<number, Timer>();
  private static readonly stepTimerMap = new HashMap<number, Timer>();
  /** Opponents of the next battle, by side; the battle takes them out. */
  static readonly otherPlayerMap = new HashMap<number, Player>();
  /** The one that ran last. */
  static runningWorld: SBDWorld | null = null;
  static bossWorld: SBDWorld | null = null;
  static autoWorld: SBDWorld | null = null;
  /** In the middle of a frame: it cannot be taken down before the end. */
  private static busy: SBDWorld | null = null;

  static get inRunningWorldCount(): number {
    return BDWorld.worldMap.size();
  }

  /** The seed decides everything that is left to chance in this battle. */
  static create(battleMode: E_BattleMode, param: BattleRecordParam, seed = MathUtils.random(1, 1 << 30)): SBDWorld {
    const world = SBDWorld.create();
    const { fms } = param;
    world.dice.roll(seed);
    BDWorld.worldMap.put(world.uniqId, world);
    BDWorld.worldTimerMap.put(world.uniqId, new Timer(() => world.gameTime));
    BDWorld.stepTimerMap.put(world.uniqId, new Timer(() => world.gameTime));
    _setViewScale(world, fms.inFormationDefenseMode ? E_BattleConfig.HeroHoldTheLineDistance_9_Scale : 1);
    world.battleMode = battleMode;
    world.createFrameTime = ITimer.getFrameTime();
    world.runSpeed = (E_BattleConfig.DebugBattleBug && E_BattleConfig.DebugBattleBugSpeed) || E_BattleConfig.DebugDefWorldRunSpeed || 1;
    world.heroMgr.heroHoldTheLine = !!E_BattleConfig.HeroHoldTheLine && fms.heroHoldTheLine && !fms.inFormationDefenseMode;
    world.useRvo = true;
    // Registered first: whoever else hears of the end finds it recorded.
    world.on(E_BDWorldEvent.BossFightComplete, world, recordEnd);

    if (battleMode === E_BattleMode.Boss) {
      if (fms.setBossWorld) BDWorld.bossWorld = world;
      initBossBattle(world, param);
      initPicks(world);
      const clearField = (): void => BDMonster.listenDeadBySpecialLogic(world);
      world.on(E_BDWorldEvent.BossExist, world, clearField);
      world.on(E_BDWorldEvent.CleanExistMonster, world, clearField);
    } else {
      BDWorld.autoWorld = world;
      world.autoBattle = SBDAutoBattleMgr.create();
      world.autoBattle.param = param;
      // Without a cover the camera follows from the start.
      world.autoBattle.autoCover.maskDestroyTime = E_BattleConfig.AutoBattleCoverMode ? 0 : 1;
    }
    world.monsterMgr.monsterRvo = BDWorld.createCrowd();
    ISync.dispatch(E_SyncEvent.NewCreateBDWorld, world);
    return world;
  }

  /** Brings the players and their heroes in, once the scene listens. */
  static createAfterComplete(world: SBDWorld): void {
    createPlayerAndHero(world);
    initTalentSkill(world);
  }

  /** Simulates how crowds give way to each other. */
  static createCrowd(): RvoSimulator {
    const crowd = new RvoSimulator();
    crowd.setTimeStep(E_BattleConfig.WORLD_DT / 1000);
    crowd.setAgentDefaults(256, 6, 60, 5, 50, 500);
    return crowd;
  }

  /** A frame: as many steps as it is worth at the battle's speed. */
  static update(world: SBDWorld, dt: number): void {
    world.lastFrameShowDt = world.frameShowDt;
    world.lastFrameShowDtSecond = world.frameShowDtSecond;
    world.frameShowDt = world.frameShowDtSecond = 0;
    if (dt < 0 || world.runSpeed <= 0 || world.wantToDestroy || !isUnpaused(world)) return;
    BDWorld.runningWorld = world;
    if (!isPrepared(world)) return;

    BDWorld.busy = world;
    try {
      BDWorld.runFrame(world);
    } finally {
      BDWorld.busy = null;
      if (world.wantToDestroy) BDWorld._doDestroy(world);
    }
  }

  /** Takes the world down; from inside one of its steps, at the end of the frame. */
  static destroy(world: SBDWorld): void {
    if (world.wantToDestroy) return;
    world.wantToDestroy = true;
    if (BDWorld.busy !== world) BDWorld._doDestroy(world);
  }

  /** Without a duration at once, else over so many ms of world time. */
  static setViewScale(world: SBDWorld, scale: number, duration = 0): void {
    startViewScale(world, scale, duration);
  }

  /** Runs a function at the end of the step, after all actors. */
  static callLater<A = undefined, B = undefined>(world: SBDWorld, caller: object, func: (a: A, b: B) => unknown, a?: A, b?: B): void {
    defer(world, caller, func, a, b);
  }

  /** The clock for whatever acts on the battle: it fires at the end of each step, and its frames are steps. */
  static stepTimer(world: SBDWorld): Timer | undefined {
    return BDWorld.stepTimerMap.get(world.uniqId) ?? undefined;
  }

  /** Runs a function in every step until it returns true. */
  static putAloneFunc<P>(world: SBDWorld, caller: object, func: (world: SBDWorld, param: P) => unknown, param: P): void {
    addStandAlone(world, caller, func, param);
  }

  /** Ends the battle, once. */
  static complete(world: SBDWorld, won: boolean): void {
    if (world.battleCompleteState === E_BattleResult.None) world.dispatch(E_BDWorldEvent.BossFightComplete, won);
  }

  /** Shows an effect of the map among the bonuses of the battle, under its id in their table. */
  static addMapEffectBuffShow(world: SBDWorld, id: number): void {
    const param = world.bossBattle?.param;
    if (!param || param.getChapterBuff(id)) return;
    const buff = BattleRecordChapterBuff.create();
    buff.buffType = id;
    param.putChapterBuff(id, buff);
  }

  /** State of the player on whose side an actor fights. */
  static getSDPlayer(actor: SBDActor | null): Player {
    return (actor && BDPlayer.getCtrlPlayer(actor)?.player.sdPlayer) ?? MyServer.sdPlayer;
  }

  static getSelfHeroIdList(world: SBDWorld): number[] {
    return world.getHeroValues().map((hero) => hero.hero.config.id);
  }

  static getMapId(world: SBDWorld): number {
    const param = world.bossBattle?.param;
    if (E_BattleConfig.DebugMapId) return E_BattleConfig.DebugMapId;
    if (param?.battleMapId) return param.battleMapId;
    const reward = param && CEBossReward.chapters.get(param.chapterId)?.get(param.bossLevel);
    return reward?.mapId || mapOfProgress(world) || DEFAULT_MAP;
  }

  private static runFrame(world: SBDWorld): void {
    const startTime = world.gameTime;
    world.unUseTime += FRAME_MS * world.runSpeed * (1 + world.playSpeed);
    // What the player has done since the last frame counts from the first step on.
    DPNum.settle();
    while (world.unUseTime > E_BattleConfig.WORLD_DT - NEARLY) {
      BDWorld.step(world);
      if (world.wantToDestroy) return;
      // A pick or the end holds the battle in the step that brought it.
      if (world.pauseGame.size() > 0) world.unUseTime = 0;
    }
    // A frame without a step does the crowd's work of the next one.
    const isIdle = E_BattleConfig.USE_CAMERA && world.gameTime === startTime && !world.stopRunLogic;
    if (isIdle && world.asyncStepFrameIndex <= world.frameIndex) {
      BDWorld.updateAsyncStep(world);
      world.asyncStepFrameIndex = world.frameIndex + 1;
    }
    world.frameShowDt = world.gameTime - startTime;
    world.frameShowDtSecond = world.frameShowDt / 1000;
    if (world.frameShowDt > 0) BDWorld.worldTimerMap.get(world.uniqId)?.update(world.gameTime);
  }

  /** All that decides the battle happens here, so that it takes the same course however many steps a frame has. */
  private static step(world: SBDWorld): void {
    const { bossBattle } = world;
    world.frameIndex++;
    world.lastGameTime = world.gameTime;
    world.unUseTime -= E_BattleConfig.WORLD_DT;
    world.gameTime = stepOn(world.gameTime);
    if (bossBattle && !bossBattle.bossExist) {
      bossBattle.passTime = stepOn(bossBattle.passTime);
      if (!bossBattle.delayGenerateMonster) bossBattle.playTime += E_BattleConfig.WORLD_DT;
    }
    if (!world.stopRunLogic) BDWorld.act(world);
    updateStandAlone(world);
    updateCallLater(world);
    BDTalentSkill.update(world);
    if (E_BattleConfig.DebugBattleBug && world.gameTime % MAGNET_EVERY_MS < MAGNETS_MS) dropMagnet(world);
    if (!world.wantToDestroy) BDWorld.endStep(world);
  }

  private static endStep(world: SBDWorld): void {
    BDWorld.cleanDeadActor(world);
    cleanStandAlone(world);
    updateViewScale(world);
    followPlayer(world);
    if (world.bossBattle && !world.stopRunLogic) {
      BDWorld.checkBossFightComplete(world);
      clampViewInBorder(world);
    }
    BDWorld.stepTimer(world)?.update(world.gameTime);
    DPNum.settle();
  }

  /** What a still picture leaves out. */
  private static act(world: SBDWorld): void {
    grantBudgets(world);
    if (!E_BattleConfig.USE_CAMERA || world.asyncStepFrameIndex < world.frameIndex) {
      BDWorld.updateAsyncStep(world);
      world.asyncStepFrameIndex = world.frameIndex;
    }
    if (world.bossBattle) {
      BDLevelupRes.update(world);
      world.dispatch(E_BDWorldEvent.SelectSkillUpdate, world);
    }
    BDMonster.processBullet(world);
    BDMonster.processCloseHit(world);
    BDMapProp.update(world);
    BDPlayType_PoisonZone.update(world);
    // From the newest to the oldest; who is made meanwhile acts from the next step on.
    const actors = world.actor.getValues();
    for (let i = actors.length - 1; i >= 0; i--) {
      if (actors[i].dead.type !== E_ActorDeadType.CanRemove) BDActor.update(actors[i]);
    }
  }

  private static updateAsyncStep(world: SBDWorld): void {
    const { monsterMgr } = world;
    BDScreen.calculateScreenMoveZone(world);
    BDWorld.updateMonsterReleaseSkillCount(world);
    BDMonsterGenerator.generate(world);
    BDBattleCoverMode.update(world);
    if (world.frameIndex % rebuildEvery(world) === 0) monsterMgr.inViewCount = BDCollision.generateCollision(world);
    if (world.useRvo) monsterMgr.monsterRvo?.doStep();
    for (const camp of world.getCampHeroValues()) camp.heroRvo?.doStep();
    BDPlayer.updateAiMove(world);
    BDPlayType_LightFormation.update(world);
  }

  /** Lets the monsters that have waited longest release a skill. Their turn lasts into the next step, which this one may run ahead of. */
  private static updateMonsterReleaseSkillCount(world: SBDWorld): void {
    const { releaseList } = world.monsterMgr;
    const turns = Math.min(releaseList.length, Math.max(2, Math.ceil(releaseList.length / 10)));
    for (let i = 0; i < turns; i++) {
      const { monster } = releaseList[i];
      monster.releaseSkillTime = stepOn(world.gameTime);
      // Who cannot use his turn queues again.
      monster.putReleaseTime = 1;
    }
    ArrayUtils.del(releaseList, 0, turns);
  }

  /** Each leaves the list as it goes, and may take others with it. */
  private static cleanDeadActor(world: SBDWorld): void {
    const dead = world.deadActor.getValues();
    while (dead.length > 0) BDActor.destroy(dead[dead.length - 1]);
  }

  private static checkBossFightComplete(world: SBDWorld): void {
    const { bossBattle, monster, ctrlPlayer } = world;
    if (!bossBattle || world.battleCompleteState !== E_BattleResult.None) return;
    const { playType, fms } = bossBattle.param;
    switch (playType) {
      case E_BattleType.Gif:
        return;
      case E_BattleType.Quick:
        if (monster.size() === 0 || (monster.size() === 1 && isFallen(monster.getValues()[0]))) BDWorld.complete(world, true);
        return;
      case E_BattleType.Arena:
      case E_BattleType.MonopolyBattle:
      case E_BattleType.BattleKing:
        if (ctrlPlayer && isFallen(ctrlPlayer)) BDWorld.complete(world, false);
        else if (world.getCampPlayerValues().every((player) => player.campIndex === 0 || isFallen(player))) BDWorld.complete(world, true);
        return;
      default:
        if (fms.checkClearMonster && bossBattle.monsterIndex < 0 && monster.size() === 0) BDWorld.complete(world, true);
    }
  }

  private static _doDestroy(world: SBDWorld): void {
    BDWorld.worldMap.remove(world.uniqId);
    BDWorld.worldTimerMap.remove(world.uniqId)?.destroy();
    BDWorld.stepTimerMap.remove(world.uniqId)?.destroy();
    dropDeferred(world);
    if (BDWorld.runningWorld === world) BDWorld.runningWorld = null;
    if (BDWorld.bossWorld === world) BDWorld.bossWorld = null;
    if (BDWorld.autoWorld === world) BDWorld.autoWorld = null;
    world.tree.clear();
    world.destroy();
    ISync.dispatch(E_SyncEvent.NewDestroyBDWorld);
  }
}

function recordEnd(this: SBDWorld, won: boolean): void {
  if (this.battleCompleteState !== E_BattleResult.None) return;
  this.battleCompleteState = won ? E_BattleResult.Won : E_BattleResult.Lost;
  if (this.bossBattle) this.bossBattle.completeTime = this.gameTime;
}

/** Of the costly things only so many are done in a step. */
function grantBudgets(world: SBDWorld): void {
  const { bossBattle, autoBattle, monsterMgr } = world;
  if ((bossBattle ?? autoBattle)?.param.fms.monsterBlinkMove) monsterMgr.blinkMoveCount = 5;
  world.updateSlowDownCount = 20;
  monsterMgr.monsterFindTargetCount = 10;
}

function dropMagnet(world: SBDWorld): void {
  const { ctrlPlayer } = world;
  if (ctrlPlayer) assign(BDMapProp.create(world, E_MapPropType.Magnet), { x: ctrlPlayer.x, y: ctrlPlayer.y });
}

/** A pick that is over may have left its key behind. */
function isUnpaused(world: SBDWorld): boolean {
  const { pauseGame, bossBattle } = world;
  if (pauseGame.size() > 0 && bossBattle?.firstPayHeroSelectDone) world.removePauseGame(WAIT_HERO_PICK);
  if (pauseGame.size() > 0 && bossBattle?.talentSkillSelectDone) world.removePauseGame(WAIT_TALENT_PICK);
  return pauseGame.size() === 0;
}

/** Whether all that comes before the fight is done. */
function isPrepared({ bossBattle }: SBDWorld): boolean {
  if (!bossBattle) return true;
  const { skipDialogDone, dominatorSkillSelectDone, showChapterBuffDone, firstPayHeroSelectDone, talentSkillSelectDone } = bossBattle;
  return skipDialogDone && dominatorSkillSelectDone && showChapterBuffDone && firstPayHeroSelectDone && talentSkillSelectDone;
}

/** The fuller the field, the more seldom the collision tree is rebuilt. */
function rebuildEvery(world: SBDWorld): number {
  const { inViewCount } = world.monsterMgr;
  let heroes = 0;
  for (const camp of world.getCampHeroValues()) heroes += camp.campHero.size();
  if (inViewCount + heroes < CROWD) return 1;
  if (inViewCount < BIG_CROWD) return 2;
  return inViewCount < HUGE_CROWD ? 3 : 4;
}

export const isFallen = ({ dead }: SBDActor): boolean => dead.type !== E_ActorDeadType.UnDead;

/** The map on which the player's campaign stands. */
function mapOfProgress(world: SBDWorld): number {
  const { chapterId, bossLevel, autoFightId } = BDWorld.getSDPlayer(world.ctrlPlayer).chapter;
  if (world.bossBattle?.param.playType === E_BattleType.BgHangup) {
    return CEChapterAuto.chapters.get(chapterId)?.get(bossLevel)?.getValues()[0]?.mapId ?? 0;
  }
  const level = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  return (level && CESmallBossChapter.chapter.get(level.id)?.getValues()[0]?.mapId) ?? 0;
}
