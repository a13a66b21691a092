// A whole screen for a host window: the player's stage as a battle that fights itself, with his team and the ways on over it.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { MyImage } from '../../api/nodes/MyImage';
import { MyNode } from '../../api/nodes/MyNode';
import { clearOfNotch } from '../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { MyServer } from '../../data/MyServer';
import { BattleRecordParam } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { animate, Prefab, stopMotions } from '../../engine';
import { E_AsyncEvent, E_BattleConfig, E_BattleMode, E_BattleType, E_BattleZIndex, E_BDWorldEvent, E_SyncEvent } from '../../shared/enums';
import { BDMonsterGenerator } from '../battle/data/actors/BDMonsterGenerator';
import { teamKey } from '../battle/formation/Formation';
import { BattleLayer } from '../battle/layers/BattleLayer';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { WndBattle } from '../battle/ui/WndBattle';
import { initAutoBattleHud } from './autoBattleHud';
import { GOTO_BOSS } from './header';

const LAYOUT = 'prefabs/ui/battle/auto_battle_ui';
const TIMEOUT = 'EVENT_AUTO_FIGHT_TIMEOUT';
const MASK = 'images/battle/com/auto_battle_mask_';
/** The cover sorts among the actors like somebody who stands so far below its middle. */
const MASK_FOOT = 226;

/**
 * Adds the timeout to the typed events, so that IAsync.on takes its name with a handler without
 * arguments.
 */
declare module '../../api/event/events' {
  interface GameEvents {
    [TIMEOUT]: [];
  }
}

export enum E_MaskType {
  None,
  Blue,
  /** It blinks. */
  Red,
}

/**
 * Owns one BattleLayer at a time. initBattle replaces it, while the HUD and param outlive the
 * single battles.
 */
export class AutoBattleLayer extends MyNode {
  wndUILoaded = false;
  battleLayer!: BattleLayer;
  /**
   * Read by the mask's loop in each frame, so a new value shows with the next one and needs no
   * call.
   */
  showMaskType = E_BattleConfig.AutoBattleCoverMode ? E_MaskType.Blue : E_MaskType.None;
  private readonly param = BattleRecordParam.create({ playType: E_BattleType.Auto });
  /** With whom and what the battle was built. */
  private outfit = '';
  private heldForBoss: HeldWorld | null = null;

  constructor() {
    super();
    WndMgr.fillScreen(this);
    this.initBattle();
    // Without the cover mode a timeout counts as a defeat, just like the player's death. In cover
    // mode nobody listens for it here.
    if (!E_BattleConfig.AutoBattleCoverMode) IAsync.on(TIMEOUT, this, this.fall);
    ISync.on(E_SyncEvent.WndCloseComplete, this, (wnd) => void (wnd instanceof WndBattle && this.heldForBoss?.release()));
    Loader.loadRes(LAYOUT, 'prefab', (_error, prefab) => {
      // The layer may be gone by the time the prefab arrives.
      if (!this.isValid) return;
      if (prefab instanceof Prefab) this.initUI(NodeUtils.instantiate(prefab));
      else ApiUtils.logError(`can not load ui prefab:${LAYOUT}`);
    });
  }

  private initUI(hud: SceneNode): void {
    // Above the battle, which is added at 1: a battle built later still comes to lie beneath the
    // HUD.
    this.addChild(hud, 2);
    clearOfNotch(hud);
    NodeUtils.updateAlignment(hud);
    // The world is looked up when the callback runs, not now, because the battle may have been
    // replaced since.
    initAutoBattleHud(hud, () => {
      this.heldForBoss = new HeldWorld(this.battleLayer.world, GOTO_BOSS);
    });
    this.wndUILoaded = true;
  }

  // ---- the battle ----

  /** In place of the one that runs. */
  private initBattle(): void {
    // On the first call there is no battle yet, in spite of the field's type.
    this.battleLayer?.destroy();
    // Noted at the moment of building, so that cleared can tell whether team or weapon have
    // changed since.
    this.outfit = outfitKey();
    const layer = new BattleLayer(E_BattleMode.AutoFind, this.param);
    this.battleLayer = layer;
    this.addChild(layer, 1);
    this.initMask(layer);
    // Both come in the middle of a step.
    layer.world.on(E_BDWorldEvent.AutoFindMonsterClean, layer, () => ITimer.callLater(this, this.cleared));
    layer.world.on(E_BDWorldEvent.PlayerDead, layer, () => ITimer.callLater(this, this.fall));
  }

  /**
   * A changed team or weapon comes first and gets a new battle, even while the layer is hidden.
   * Otherwise a hidden layer only sends AutoBattleUpdate, and a visible one gets its next crowd in
   * the same world.
   */
  private cleared(): void {
    const { autoBattle } = this.battleLayer.world;
    AudioMgr.stopAllEffects();
    if (this.outfit !== outfitKey()) this.initBattle();
    else if (!this.activeInHierarchy) IAsync.dispatch(E_AsyncEvent.AutoBattleUpdate);
    else if (autoBattle) {
      if (E_BattleConfig.AutoBattleCoverMode) autoBattle.autoCover.maskDestroyTime = 0;
      BDMonsterGenerator.nextCrowd(autoBattle);
    }
  }

  /**
   * Reports a defeat. Only a visible layer starts anew; a hidden one keeps its battle and sends
   * AutoBattleUpdate.
   */
  private fall(): void {
    IAsync.dispatch(E_AsyncEvent.AutoBattleFinish, false);
    if (this.activeInHierarchy) this.initBattle();
    else IAsync.dispatch(E_AsyncEvent.AutoBattleUpdate);
  }

  /**
   * Both pictures are children of the battle's own layers, so each new battle needs its own pair.
   */
  private initMask({ world, layers }: BattleLayer): void {
    const floor = new MyImage(`${MASK}bg`);
    const mask = new MyImage(`${MASK}blue`).pos(2, 64);
    layers[E_BattleZIndex.UnderEffect].addChild(floor);
    layers[E_BattleZIndex.ActorCover].addChild(mask);
    // Null equals no type, so the first pass with a player draws the mask even if the type is
    // None.
    let shown: E_MaskType | null = null;
    ITimer.frameLoop(1, mask, () => {
      if (!world.ctrlPlayer) return;
      if (shown !== this.showMaskType) showMask(mask, this.showMaskType);
      shown = this.showMaskType;
      floor.active = shown !== E_MaskType.None;
      // The mask follows the player's height. At its y of 64 and a player's y of 0 this is
      // MaxZIndex - (64 - 226 - 0), which is MaxZIndex + 162; at a player's y of 100 it is
      // MaxZIndex + 262.
      mask.zIndex = E_BattleConfig.MaxZIndex - (mask.y - MASK_FOOT - world.ctrlPlayer.y);
    });
  }

  override destroy(): boolean {
    const done = super.destroy();
    // After the battle that was built with it, and only if super.destroy reports that it did its
    // work.
    if (done) this.param.destroy();
    return done;
  }
}

const outfitKey = (): string => `${teamKey()};${MyServer.sdPlayer.weaponMgr.useWeaponId}`;

function showMask(mask: MyImage, type: E_MaskType): void {
  // The red blinking has no end of its own and would go on changing the opacity set below.
  stopMotions(mask);
  mask.opacity = type === E_MaskType.None ? 0 : 255;
  mask.setSkin(MASK + (type === E_MaskType.Red ? 'red' : 'blue'));
  const blink = [
    { to: { opacity: 80 }, in: 0.15 },
    { to: { opacity: 255 }, in: 0.15 },
  ];
  if (type === E_MaskType.Red) animate(mask, blink, { times: Infinity });
}
