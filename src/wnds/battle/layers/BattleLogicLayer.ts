// The scene of a battle. It owns the world, takes it on by a step for each frame, and then brings everything that is seen up to date.

import { ISync } from '../../../api/event/ISync';
import { LabelUtils } from '../../../api/nodes/label/LabelUtils';
import { MyNode } from '../../../api/nodes/MyNode';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../../api/struct/HashMap';
import { Api } from '../../../api/system/Api';
import { ITimer } from '../../../api/timer/ITimer';
import type { Timer } from '../../../api/timer/Timer';
import { MyServer } from '../../../data/MyServer';
import type { BattleRecordParam } from '../../../data/struct';
import type { SBDActor, SBDWorld } from '../../../data/struct_battle';
import { SceneNode } from '../../../engine';
import { WeChatUtils } from '../../../sdk/wechat/WeChatUtils';
import { E_BattleConfig, E_BattleMode, E_BattleType, E_BattleZIndex, E_BDWorldEvent, E_SyncEvent } from '../../../shared/enums';
import { ActorShowConfig } from '../data/ActorShowConfig';
import { BDWorld } from '../data/BDWorld';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import { BDParamUtils } from '../data/utils/BDParamUtils';
import { ActorShow } from './ActorShow';
import { selectSkillCheck } from './beforeFight';
import { keepInSight, updateShowMap } from './showPass';
import { WarningZone } from './WarningZone';

const { None, EnumCount, Ctrl, Warn, UI, AttackWarn } = E_BattleZIndex;
/** They keep the size of the screen and stay where they are. */
const SCREEN_LAYERS: readonly number[] = [Ctrl, Warn, UI];
/** World time may differ by this without anything having happened. */
const NOTHING_MS = 1;
/** After a touch of the stick the game waits before it steers again. */
const AI_WAIT_MS = 1618;

/** What lies under the actors and follows the view. */
export interface Ground extends SceneNode {
  update(world: SBDWorld): void;
}

export class BattleLogicLayer extends MyNode {
  readonly world: SBDWorld;
  /** Delays and loops that stand still with the battle. */
  readonly worldTimer: Timer;
  /** By E_BattleZIndex. */
  readonly layers: SceneNode[] = [];
  /** The one view of each actor, by his `uniqId`. */
  readonly actorShowMap = new HashMap<number, ActorShow>();
  /** Effects, by their own. */
  readonly notActorShowMap = new HashMap<number, ActorShow>();
  /** The rings under elite monsters, by the `uniqId` of the actor. */
  readonly actorCircleMap = new HashMap<number, SceneNode>();
  /** What the effects of this scene do only once. */
  readonly justInitOnceMap = new HashMap<string | number, boolean>();
  battleMap: Ground | null = null;
  private readonly warnZone: WarningZone;
  private readonly worldId: number;

  constructor(battleMode: E_BattleMode, param: BattleRecordParam) {
    super();
    for (let z = None; z < EnumCount; z++) this.addLayer(z);
    this.warnZone = new WarningZone(this.layers[AttackWarn]);
    BDParamUtils.init(battleMode, param);
    const world = BDWorld.create(battleMode, param);
    this.world = world;
    this.worldId = world.uniqId;
    this.worldTimer = BDWorld.worldTimerMap.get(world.uniqId) as Timer;
    if (param.playType !== E_BattleType.BgHangup) {
      // Glyphs are prepared while the battle stands.
      const isBusy = (): boolean => !world.stopRunLogic && world.pauseGame.size() === 0;
      LabelUtils.updateH5WxGameLabelByPreGenerateStop(`${this.worldId}`, isBusy);
    }
    world.on(E_BDWorldEvent.AddWarnZone, this, (zone) => {
      zone.posUpdate = zone.radianUpdate = zone.zoneUpdate = world.gameTime;
      this.warnZone.addZone(zone);
    });
    ITimer.frameLoop(1, this, this.frameUpdate);
  }

  private addLayer(z: E_BattleZIndex): void {
    const layer = new SceneNode(E_BattleZIndex[z]);
    if (z === Warn || z === UI) WndMgr.fillScreen(layer);
    this.layers[z] = layer;
    this.addChild(layer, z);
  }

  // ---- every frame ----

  frameUpdate(): void {
    const { world, worldId } = this;
    // Whoever has lost his login goes on with a saved battle after the next one.
    if (MyServer.bOfflineTipWndExist && world.bossBattle?.param.fms.haveGameRecord) return;
    const lastTime = world.gameTime;
    BDAudioUtils.reset(world);
    BDWorld.update(world, ITimer.frameDt);
    // A battle may end in the middle of its step, and the scene with it.
    if (!this.isValid || !world.isSame(worldId)) return;
    if (world.bossBattle) selectSkillCheck(world);
    if (!this.isValid || (lastTime > 0 && world.gameTime <= lastTime + NOTHING_MS)) return;
    if (this.activeInHierarchy) this.updateActorShow(lastTime);
    this.moveLayers();
  }

  /** `lastTime` is the world time before this frame. */
  private updateActorShow(lastTime: number): void {
    const { world, actorShowMap, notActorShowMap } = this;
    updateShowMap(this, actorShowMap, lastTime);
    keepInSight(this);
    for (let i = notActorShowMap.size() - 1; i >= 0; i--) {
      const show = notActorShowMap.getValues()[i];
      // What stuck to an actor went with his picture.
      if (!show.showNode.isValid) show.destroy();
      if (show.destroyed) notActorShowMap.removeAtIndex(i);
    }
    updateShowMap(this, notActorShowMap, lastTime);
    this.warnZone.update();
    this.battleMap?.update(world);
    ISync.dispatch(E_SyncEvent.UpdateActorZIndexDone);
  }

  /** Brings the centre of the view to the middle of the screen. */
  private moveLayers(): void {
    const { world, layers } = this;
    const { viewCenterX, viewCenterY, viewSale } = world;
    const follows = world.battleMode === E_BattleMode.Boss || E_BattleConfig.AutoBattleCoverMode <= 0;
    for (let z = None + 1; follows && z < EnumCount; z++) {
      if (SCREEN_LAYERS.includes(z)) continue;
      layers[z].x = -viewCenterX;
      layers[z].y = -viewCenterY;
    }
    if (this.scale === viewSale) return;
    this.scale = viewSale;
    for (const z of SCREEN_LAYERS) layers[z].scale = 1 / viewSale;
  }

  /** The clock of motions: seconds of world time in this frame, however long it was. */
  readonly worldSeconds = (): number => this.world.frameShowDtSecond;

  // ---- views ----

  /** Also when an actor is to look otherwise than before: until the new art is there he keeps the old one. */
  bind(actor: SBDActor): void {
    ActorShowConfig.loadConfig(actor);
    const { actorShowMap } = this;
    const show = new ActorShow(this, actor.showConfig, actor);
    const old = actorShowMap.get(actor.uniqId);
    if (old) old.replaceBy(show, () => actorShowMap.put(actor.uniqId, show));
    else actorShowMap.put(actor.uniqId, show);
    show.showActor();
  }

  addNotActorShow(show: ActorShow): void {
    this.notActorShowMap.put(show.uniqId, show);
  }

  getActorShow(actor: SBDActor | null): ActorShow | null {
    return actor && this.actorShowMap.get(actor.uniqId);
  }

  // ---- the player's hands ----

  /** Each frame from the joystick: its direction in degrees, and whether it is held. */
  onPlayerCtrlMove(angle: number, inTouch: boolean): void {
    const { ctrlPlayer, gameTime } = this.world;
    if (!ctrlPlayer) return;
    ctrlPlayer.player.inTouch = inTouch;
    if (!inTouch) return;
    const { player } = ctrlPlayer;
    player.touchAngle = angle;
    player.inAiMove = false;
    player.aiMoveAngleIdx = -1;
    player.nextAiMoveTime = gameTime + AI_WAIT_MS;
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    for (const shows of [this.actorShowMap, this.notActorShowMap]) {
      for (const show of [...shows.getValues()]) show.destroy();
      shows.clear();
    }
    LabelUtils.updateH5WxGameLabelByPreGenerateStop(`${this.worldId}`);
    if (this.world.isSame(this.worldId)) BDWorld.destroy(this.world);
    Api.offAll(this);
    WeChatUtils.triggerGC();
    return super.destroy();
  }
}
