// The idle battle: a fight of the campaign that goes on by itself, unseen behind all screens or in the campaign's window. There is
// at most one, and none beside another battle. When it ends, the next one takes over where everybody stands.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { MyNode } from '../../api/nodes/MyNode';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Api } from '../../api/system/Api';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { MyServer } from '../../data/MyServer';
import { BattleRecordParam, type Chapter } from '../../data/struct';
import type { SBDActor, SBDWorld } from '../../data/struct_battle';
import type { SceneNode } from '../../engine';
import {
  E_AsyncEvent,
  E_BattleConfig,
  E_BattleMode,
  E_BattleType,
  E_BattleZIndex,
  E_BDWorldEvent,
  E_GameFeature,
  E_SyncEvent,
} from '../../shared/enums';
import { CEChapterAuto, CEOutboardChapter } from '../../shared/excel_extend/chapter';
import { BDMove } from '../battle/data/actors/BDMove';
import { BDWorld } from '../battle/data/BDWorld';
import { BDScreen } from '../battle/data/utils/BDScreen';
import { BattleLayer } from '../battle/layers/BattleLayer';
import type { Ground } from '../battle/layers/BattleLogicLayer';
import { BattleTouchLayer } from '../battle/layers/BattleTouchLayer';
import { NO_PICKS } from '../battle/modes/launch';
import { BattleFightBossResult } from '../battle/ui/BattleFightBossResult';
import { BattleUIUtils } from '../battle/ui/BattleUIUtils';
import { trackStage } from '../battle/ui/stageName';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { E_StageKind } from './QuickForwardUIUtils';

/**
 * The x of the hidden battle. It stays in the node tree and goes on running there.
 */
const FAR_AWAY = -999_999;
const MAP = 'bd_battle_map';
const WEAPON_FRAMES = 10;
/**
 * Turns frames into milliseconds at 60 frames a second: 600 frames are 10,000 ms.
 */
const FRAME_MS = 1000 / 60;

/**
 * Position of an actor and its horizontal direction, from which put also derives the way it faces.
 */
interface Place {
  readonly x: number;
  readonly y: number;
  readonly dx: number;
}
/** What one battle leaves to the next. */
interface CarryOver {
  readonly player: Place;
  /**
   * By the id in the hero's config, since the next world has other actor objects for the same
   * heroes.
   */
  readonly heroes: ReadonlyMap<number, Place>;
  readonly view: Pick<SBDWorld, 'viewSale' | 'viewCenterX' | 'viewCenterY'>;
  /**
   * Already taken out of the old layer: whoever holds this must put it into a new one or destroy
   * it.
   */
  readonly map: Ground | null;
}

/** Owns what listens from one login to the next. */
const login = {};

/**
 * An instance fights one battle. When that ends, toNextBattle destroys it and startRun builds a
 * successor for the level the player has reached by then. The static instance is set in the
 * constructor and cleared in destroy, so it can be null at any time between battles.
 */
export class BgHangupBattleLayer extends MyNode {
  static instance: BgHangupBattleLayer | null = null;
  /** The frame from which on it gives way to other battles; 0 before the login. */
  private static enteredAt = 0;

  readonly battleLayer: BattleLayer;
  private readonly battleParam: BattleRecordParam;
  /**
   * Lets end do its work once, however often the world reports the end.
   */
  private gameOver = false;

  private constructor(chapterId: number, bossLevel: number) {
    super();
    // Set before the battle is built, so that whatever hears of the new world already finds its
    // owner here.
    BgHangupBattleLayer.instance = this;
    // The playType marks the world as the idle one: the listener in listen destroys the instance
    // for a world of any other type.
    this.battleParam = Object.assign(BattleRecordParam.create(), NO_PICKS, { chapterId, bossLevel, playType: E_BattleType.BgHangup });
    this.battleLayer = new BattleLayer(E_BattleMode.Boss, this.battleParam);
    this.addChild(this.battleLayer, 1);
    const { world, worldTimer, layers } = this.battleLayer;
    layers[E_BattleZIndex.Ctrl].addChild(new BattleTouchLayer(this.battleLayer), 1);
    world.on(E_BDWorldEvent.BossFightComplete, this, (won) => this.end(won));
    BattleUIUtils.listenPlayerDead(this.battleLayer);
    BattleUIUtils.ask2Skip(this.battleLayer);
    ITimer.frameLoop(WEAPON_FRAMES, this, this.releaseWeapon, null, worldTimer);
  }

  // ---- from login to login ----

  /** Begins a battle unless there is one, in the parent or out of sight. */
  static startRun(parent: SceneNode | null = null): void {
    // Before the checks: even if no battle can begin now, comeBack will try again after the next
    // world is gone.
    BgHangupBattleLayer.listen();
    if (BgHangupBattleLayer.instance || !isUnlocked(E_GameFeature.Exploration)) return;
    const { chapter } = MyServer.sdPlayer;
    // With a boss next at level 5 this is 4. At level 1 there is nothing behind him, and it stays
    // 1.
    const level = idleLevel(chapter);
    // A level without waves gets no instance, so callers have to reckon with null after startRun.
    if (!CEOutboardChapter.chapters.get(chapter.chapterId)?.get(level)?.size()) {
      ApiUtils.logError(`no monsters for the idle battle in ${chapter.chapterId}-${level}`);
      return;
    }
    const next = new BgHangupBattleLayer(chapter.chapterId, level);
    // The successor of a hidden battle is handed gameRunNode as its parent and must be hidden,
    // too.
    if (parent && parent !== WndMgr.gameRunNode) next.showInWnd(parent);
    else next.hideToBg();
  }

  /** Behind the home screen. The battle is as far as if it had run since the player entered. */
  static begin(): void {
    // Leaves a running battle alone and starts none while another world is open. In that case
    // there is no instance, and no time is added below.
    BgHangupBattleLayer.comeBack();
    const world = BgHangupBattleLayer.instance?.battleLayer.world;
    if (world) world.unUseTime += (ITimer.getFrame() - BgHangupBattleLayer.enteredAt) * FRAME_MS;
  }

  static listen(): void {
    // The frame number also serves as the mark that the listeners are in place, so they are added
    // once for each login.
    if (BgHangupBattleLayer.enteredAt) return;
    BgHangupBattleLayer.enteredAt = ITimer.getFrame();
    ISync.on(E_SyncEvent.NewCreateBDWorld, login, (world) => {
      if ((world as SBDWorld).bossBattle?.param.playType !== E_BattleType.BgHangup) BgHangupBattleLayer.instance?.destroy();
    });
    // The next battle may open in this very frame.
    ISync.on(E_SyncEvent.NewDestroyBDWorld, login, () => ITimer.frameOnce(1, login, BgHangupBattleLayer.comeBack));
  }

  private static comeBack(): void {
    // The worldMap holds battles of every kind, so the idle one waits until the last of them is
    // gone.
    if (BDWorld.worldMap.size() > 0 || BgHangupBattleLayer.instance) return;
    BgHangupBattleLayer.startRun();
    ISync.dispatch(E_SyncEvent.NewBgHangupWorld);
  }

  /** With the login. */
  static stopRun(): void {
    // Before the battle is destroyed: its end would otherwise call comeBack, which would start
    // another one after the run was stopped.
    Api.offAll(login);
    // Lets listen work again at the next login.
    BgHangupBattleLayer.enteredAt = 0;
    BgHangupBattleLayer.instance?.destroy();
  }

  // ---- where it is seen ----

  showInWnd(parent: SceneNode): void {
    this.moveTo(parent, 255, 0);
  }

  /**
   * The opacity of 0 is more than looks: releaseWeapon takes it as the sign that nobody is
   * watching.
   */
  hideToBg(): void {
    this.moveTo(WndMgr.gameRunNode, 0, FAR_AWAY);
  }

  private moveTo(parent: SceneNode, opacity: number, x: number): void {
    // Within the same parent only opacity and x change, and the battle isn't taken out of the
    // tree.
    if (this.parent !== parent) {
      this.removeFromParent();
      parent.addChild(this, 0);
    }
    this.opacity = opacity;
    this.x = x;
  }

  /** Before the player's eyes he releases it himself. */
  private releaseWeapon(): void {
    const weapon = this.battleLayer.world.ctrlPlayer?.player.weapon;
    const needed = weapon?.config?.mp ?? 0;
    // A weapon without a config, or one that costs nothing, is never released here. At a cost of
    // 100 it waits at 99 and goes off at 100.
    if (weapon && this.opacity === 0 && needed > 0 && weapon.mp >= needed) weapon.wantToRelease = true;
  }

  // ---- from one battle to the next ----

  /** Only what is won where the player stands brings him on. */
  private end(won: boolean): void {
    if (this.gameOver) return;
    this.gameOver = true;
    const { chapterId, bossLevel } = this.battleParam;
    const { chapter } = MyServer.sdPlayer;
    const lastWave = CEOutboardChapter.chapters.get(chapterId)?.get(bossLevel)?.getValues().at(-1);
    if (lastWave) trackStage(lastWave.id, chapterId, bossLevel, won);
    // With the player at 3-5, a battle in 3-5 or 4-1 counts and one in 3-4 doesn't. The level
    // fought again before a boss is therefore no frontier.
    const isFrontier = chapterId > chapter.chapterId || (chapterId === chapter.chapterId && bossLevel >= chapter.bossLevel);
    // The check for a boss is needed besides: at level 1 idleLevel can't step back, so that battle
    // is at the frontier although a boss is next.
    if (won && isFrontier && !isBossNext(chapter)) {
      const answer = (ok: boolean, reply: object | null): void => {
        // The answer may come when this battle has already given way to another; then it must not
        // start a third.
        if (BgHangupBattleLayer.instance !== this) return;
        if (ok) {
          IAsync.dispatch(E_AsyncEvent.BgHangupBattleGetReward, reply, chapterId, bossLevel);
          IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, true);
        }
        // Also after a failed request. The player's chapter decides what is fought next, so
        // without progress it is the same level again.
        this.toNextBattle();
      };
      BattleFightBossResult.reqFightBossResult(this.battleLayer.world, answer, true, false);
      // Battles end in the middle of a step.
    } else ITimer.callLater(this, this.toNextBattle);
    // A victory at the frontier is reported only with the server's answer above.
    if (!won && isFrontier) IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, false);
    IAsync.dispatch(E_AsyncEvent.BgHangupBattleResult, won);
  }

  /**
   * The order matters: parent and places are read before destroy, and the instance must be gone
   * before startRun, which does nothing while there is one.
   */
  private toNextBattle(): void {
    const { parent } = this;
    const left = this.battleLayer.activeInHierarchy ? this.saveWorldStatus() : null;
    this.destroy();
    BgHangupBattleLayer.startRun(parent);
    ISync.dispatch(E_SyncEvent.NewBgHangupWorld);
    const next = BgHangupBattleLayer.instance;
    if (left && next) next.loadWorldStatus(left);
    else left?.map?.destroy();
  }

  private saveWorldStatus(): CarryOver | null {
    const { world, layers } = this.battleLayer;
    const { ctrlPlayer, viewSale, viewCenterX, viewCenterY } = world;
    // Before the map is detached, so without a player it still goes down with its layer.
    if (!ctrlPlayer) return null;
    const heroes = new Map(world.getHeroValues().map((hero) => [hero.hero.config.id, placeOf(hero)]));
    const map = layers[E_BattleZIndex.Map].child(MAP) as Ground | null;
    // Out of the layer in time, or it would be destroyed together with the old battle.
    map?.removeFromParent();
    ISync.dispatch(E_SyncEvent.SaveBattleMap);
    return { player: placeOf(ctrlPlayer), heroes, view: { viewSale, viewCenterX, viewCenterY }, map };
  }

  private loadWorldStatus({ player, heroes, view, map }: CarryOver): void {
    const { battleLayer } = this;
    const { world, layers } = battleLayer;
    const { ctrlPlayer } = world;
    if (!ctrlPlayer) return;
    // Taken before the player is moved, or it would be zero. If he left off at x 500 and now
    // starts at 200, shiftX is 300.
    const [shiftX, shiftY] = [player.x - ctrlPlayer.x, player.y - ctrlPlayer.y];
    put(ctrlPlayer, player);
    for (const hero of world.getHeroValues()) {
      const place = heroes.get(hero.hero.config.id);
      if (place) {
        put(hero, place);
        hero.move.forceUpdateTime = E_BattleConfig.WORLD_DT;
      } else {
        // A hero who wasn't in the last battle keeps his distance to the player: from x 150 a
        // shift of 300 brings him to 450. That may lie beyond the border, hence the clamping.
        hero.x += shiftX;
        hero.y += shiftY;
        BDScreen.clampActorInMapMoveBorder(hero);
      }
    }
    // Scale and centre are carried over as well, so that the view goes on where the last battle
    // left it.
    BDWorld.setViewScale(world, view.viewSale);
    world.viewCenterX = view.viewCenterX;
    world.viewCenterY = view.viewCenterY;
    // It may have been destroyed since it was saved; then the new battle keeps the map of its own.
    if (map?.isValid) {
      layers[E_BattleZIndex.Map].addChild(map);
      battleLayer.battleMap = map;
    }
    ISync.dispatch(E_SyncEvent.LoadBattleMap, battleLayer);
    // Everybody stands at his place before the frame is drawn.
    if (battleLayer.activeInHierarchy) battleLayer.frameUpdate();
  }

  override destroy(): boolean {
    // Several paths lead here, such as a new world, the logout and the next battle, so a second
    // call must do nothing.
    if (this.destroyed) return false;
    // Before super.destroy, so that what listens to the end of the world finds no dying instance.
    // A successor's entry is left alone.
    if (BgHangupBattleLayer.instance === this) BgHangupBattleLayer.instance = null;
    const done = super.destroy();
    this.battleParam.destroy();
    return done;
  }
}

/**
 * A stage without a config counts as a boss, so the idle battle doesn't advance past what the
 * tables don't know.
 */
const isBossNext = ({ chapterId, bossLevel }: Chapter): boolean =>
  (CEChapterAuto.getBossLevelLastSmallLevel(chapterId, bossLevel)?.gotoBossType ?? E_StageKind.Boss) === E_StageKind.Boss;

/** Bosses are left to the player: before one, the level behind him is fought again. */
const idleLevel = (chapter: Chapter): number => (isBossNext(chapter) ? Math.max(chapter.bossLevel - 1, 1) : chapter.bossLevel);

const placeOf = ({ x, y, move }: SBDActor): Place => ({ x, y, dx: move.dx });

function put(actor: SBDActor, { x, y, dx }: Place): void {
  actor.x = x;
  actor.y = y;
  // A dx of 3 gives the angle 0, while 0 and -3 give 180. The saved dx is written afterwards, so
  // it is what stays.
  BDMove.setMoveAngle(actor, dx > 0 ? 0 : 180);
  actor.move.dx = dx;
}
