// A battle on the screen: one view for each actor, the effects of all families, the ground, and what announces itself across the screen.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { isDev } from '../../../api/net/settings';
import { EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo } from '../../../api/nodes/other/LightningNode';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import { type BattleRecordParam, Chapter } from '../../../data/struct';
import type { SBDActor, SBDWorld } from '../../../data/struct_battle';
import { stopMotions } from '../../../engine';
import {
  E_ActorDeadType,
  E_AsyncEvent,
  E_BattleConfig,
  E_BattleMode,
  E_BattleSkillSelType,
  E_BattleType,
  E_BattleZIndex,
  E_BDWorldEvent,
} from '../../../shared/enums';
import { BDRecord } from '../data/BDRecord';
import { BDWorld } from '../data/BDWorld';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { views } from '../show';
import { createMonsterCircle } from '../show/ShowMonster';
import { WndBattleSelectSkill } from '../ui/WndBattleSelectSkill';
import { cleanPoolAndReset, initAniPool } from './aniPool';
import { BattleLogicLayer, type Ground } from './BattleLogicLayer';
import { BattleMap } from './BattleMap';
import { BattleMapPvp_1, BattleMapPvp_2 } from './BattleMapPvp';
import { LevelupResLayer } from './LevelupResLayer';
import { ShowActorUtils } from './ShowActorUtils';
import { openSelectSkillWnd } from './skillPicks';
import { startTrials } from './trials';

/**
 * The name under which a ground is found again in the map layer, so that it is not built twice.
 */
const MAP = 'bd_battle_map';
/** Holds the world. */
const COMPLETE = 'fight_boss_complete';
const CIRCLE_FADE_S = 0.2;

export class BattleLayer extends BattleLogicLayer {
  /**
   * The base constructor has made the world, its layers and the frame loop. The actor listeners go
   * on before `createAfterComplete`, so that whatever actors come from then on get a view.
   */
  constructor(battleMode: E_BattleMode, param: BattleRecordParam) {
    super(battleMode, param);
    const { world } = this;
    this.listenToActors();
    BDWorld.createAfterComplete(world);
    BDAudioUtils.init(world);
    for (const view of views) view(this);
    initAniPool(this);
    if (battleMode === E_BattleMode.Boss) this.initBossBattleListener(param);
    // Put off until the constructor is through, which leaves room to hand over an existing ground
    // first. Until then `battleMap` is null and the frame update passes over it.
    ITimer.callLater(this, this.initBgMap);
  }

  // ---- actors ----

  private listenToActors(): void {
    const { world } = this;
    /** Those who are shown in another figure. */
    const changed = new HashMap<number, SBDActor>();
    world.on(E_BDWorldEvent.ActorCreate, this, (actor) => {
      this.bind(actor);
      createMonsterCircle(this, actor);
    });
    // Destroying the view also ends a replacement whose art is still loading. `changed` has to
    // forget the id as well, or it would hold on to an actor that is gone.
    world.on(E_BDWorldEvent.ActorDestroy, this, ({ uniqId }) => {
      this.actorShowMap.remove(uniqId)?.destroy();
      this.actorCircleMap.remove(uniqId)?.destroy();
      changed.remove(uniqId);
    });
    world.on(E_BDWorldEvent.ActorDeadTypeUpdate, this, this.fadeCircle);
    world.on(E_BDWorldEvent.ActorMagicallyChange, this, (actor) => {
      const isChanged = !!actor.living?.magicallyChange.size();
      // Only the step from no change to some, or back, needs new art. A second change on top of
      // the first, size 1 to 2, finds the actor in `changed` already and keeps the picture.
      if (isChanged === !!changed.get(actor.uniqId)) return;
      if (isChanged) changed.put(actor.uniqId, actor);
      else changed.remove(actor.uniqId);
      this.bind(actor);
    });
  }

  /**
   * Follows the dying of an actor with his ring: it fades with the death animation and is back at
   * full opacity when he returns to `UnDead`. Other kinds of death leave it as it is.
   */
  private fadeCircle(actor: SBDActor): void {
    const { uniqId, dead } = actor;
    const circle = this.actorCircleMap.get(uniqId);
    if (!circle?.isValid) return;
    if (dead.type === E_ActorDeadType.UnDead) {
      // A fade still under way would go on pulling the opacity down after it was set to 255.
      stopMotions(circle);
      circle.opacity = 255;
      actor.needShowCircle = true;
    } else if (dead.type === E_ActorDeadType.PlayDeadAni) {
      stopMotions(circle);
      const hide = (): void => {
        // The fade ends later than this call. By then the object may no longer stand for the same
        // actor, so the id taken at the start is compared first.
        if (actor.isSame(uniqId)) actor.needShowCircle = false;
      };
      ShowActorUtils.animate(this, circle, [{ to: { opacity: 0 }, in: CIRCLE_FADE_S }, hide]);
    }
  }

  // ---- the battle ----

  private initBossBattleListener({ fms, unCareTalentSelectSkill }: BattleRecordParam): void {
    // The flags in `fms` choose which parts of a boss battle take effect. Listeners have to be on
    // before the saved record is read, since reading it may raise the same events.
    const { world } = this;
    BDRecord.init(world);
    if (fms.levelUpRes) this.layers[E_BattleZIndex.LevelupRes].addChild(new LevelupResLayer(this), 1);
    if (fms.selectSkillWnd)
      world.on(E_BDWorldEvent.SelectSkill, this, () => void openSelectSkillWnd(world, E_BattleSkillSelType.LevelUp, 1));
    if (fms.checkClearMonster) world.on(E_BDWorldEvent.BossFightComplete, this, (won) => fightBossComplete(world, won));
    IAsync.on(E_AsyncEvent.BossBattleGiveUp, this, () => BDWorld.complete(world, false));
    world.on(E_BDWorldEvent.FormationDefenseSelectSkill, this, (picks) => {
      // Looks once a frame until no key holds the world, then opens the window with the picks of
      // its own event. It takes itself off the timer first, so one event opens one window.
      const look = (): void => {
        if (world.pauseGame.size() > 0) return;
        ITimer.clear(this, look);
        WndBattleSelectSkill.open(world, E_BattleSkillSelType.FormationDefense, picks);
      };
      if (E_BattleConfig.HeroHoldTheLineDistance_9_OpenSkillSel) ITimer.frameLoop(1, this, look);
    });
    // The views listen by now: what a saved battle repeats is seen, too.
    if (!unCareTalentSelectSkill) BDRecord.readBossBattleRecord(world);
    startTrials(world);
  }

  /** The scene shows with its ground. A battle may take over that of the one before. */
  private initBgMap(): void {
    const layer = this.layers[E_BattleZIndex.Map];
    const taken = layer.child(MAP);
    if (taken) {
      this.battleMap = taken as Ground;
      return;
    }
    // Set before the ground is made, so that a `loaded` that comes at once still leaves the scene
    // showing. While inactive, `frameUpdate` goes on stepping the world but leaves out the views.
    this.active = false;
    this.battleMap = createGround(this, () => {
      this.active = true;
    });
    this.battleMap.name = MAP;
    layer.addChild(this.battleMap);
  }

  /**
   * The base class destroys the views, and those of monsters may give their animations back to the
   * pool. The pool is therefore emptied only afterwards. A second call does nothing and returns
   * false.
   */
  override destroy(): boolean {
    if (this.destroyed) return false;
    AudioMgr.stopAllEffects();
    ISync.dispatch(EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo);
    const done = super.destroy();
    cleanPoolAndReset();
    return done;
  }
}

/** For good. */
function fightBossComplete(world: SBDWorld, won: boolean): void {
  const { gameTime, bossBattle } = world;
  if (isDev()) console.log(`战斗结束，时长${Math.floor(gameTime)}:${bossBattle?.completeTime === gameTime}`);
  // The key doubles as the mark that the end was dealt with: a repeated event stops here, and a
  // defeat is dispatched only once.
  if (world.getPauseGameKeys().includes(COMPLETE)) return;
  world.putPauseGame(COMPLETE, gameTime);
  if (!won) IAsync.dispatch(Chapter.TOTAL_EVENT_ID);
}

/**
 * Arena and monopoly battles get a PvP ground, picked by whether the player's `rankLevel` is 1.
 * Anything else, a world without `bossBattle` included, gets the ordinary map.
 */
function createGround(layer: BattleLogicLayer, loaded: () => void): Ground {
  const playType = layer.world.bossBattle?.param.playType;
  if (playType !== E_BattleType.Arena && playType !== E_BattleType.MonopolyBattle) return new BattleMap(layer.world, layer, loaded);
  return MyServer.sdPlayer.pvpMgr.rankLevel === 1 ? new BattleMapPvp_2(loaded) : new BattleMapPvp_1(loaded);
}
