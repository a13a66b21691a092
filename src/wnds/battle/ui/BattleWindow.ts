// What all windows with a battle in them have in common: the scene, the joystick, what lies over it, the music, and an orderly end.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import type { MusicName } from '../../../api/audio/sounds';
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { clearOfNotch } from '../../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { Wnd } from '../../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import type { BattleRecordParam } from '../../../data/struct';
import { Prefab, type SceneNode } from '../../../engine';
import { E_BattleMode, E_BattleWndZIndex, E_BattleZIndex, E_BDWorldEvent, E_SyncEvent } from '../../../shared/enums';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { BattleLayer } from '../layers/BattleLayer';
import { BattleTouchLayer } from '../layers/BattleTouchLayer';
import { BattleUIUtils } from './BattleUIUtils';
import { hudParts } from './hud';
import { loadHeroReleaseSkillAuto } from './hud/autoRelease';

const LOADING = 'wait_boss_battle_ui_loaded';

export interface BattleOptions {
  readonly mode?: E_BattleMode;
  /** Below "prefabs/". */
  readonly hud?: string;
  readonly music?: MusicName;
  /** Opens the curtain, when the battle can be seen. */
  readonly lift?: (() => void) | undefined;
}

export class BattleWindow extends Wnd {
  override fullScreen = true;
  override wndAutoMask = false;
  battleLayer!: BattleLayer;
  /** What lies over the battle, once it has loaded. */
  prefabUINode: SceneNode | null = null;
  private param: BattleRecordParam | null = null;

  /** The window keeps the parameters from now on. `listen` may register on the world before anything happens in it. */
  protected begin(param: BattleRecordParam, options: BattleOptions, listen?: () => void): void {
    const { mode = E_BattleMode.Boss, hud = 'ui/battle/battle_ui', music = 'BGM_battle', lift } = options;
    WndMgr.fillScreen(this);
    this.param = param;
    this.battleLayer = new BattleLayer(mode, param);
    this.addChild(this.battleLayer, E_BattleWndZIndex.BattleLayer);
    const { world, layers } = this.battleLayer;
    if (mode === E_BattleMode.Boss && !param.fms.inFormationDefenseMode) {
      layers[E_BattleZIndex.Ctrl].addChild(new BattleTouchLayer(this.battleLayer), 1);
    }
    listen?.();
    loadHeroReleaseSkillAuto(this.battleLayer);
    BattleUIUtils.ask2Skip(this.battleLayer);
    world.putPauseGame(LOADING, world.gameTime);
    this.loadHud(`prefabs/${hud}`);
    AudioMgr.pushMusic(this.name, music);
    if (mode === E_BattleMode.Boss) ISync.on(E_SyncEvent.IsInBossBattle, this, (answer) => void (answer[0] = true));
    if (lift) this.whenReady(lift);
  }

  private loadHud(path: string): void {
    const { battleLayer } = this;
    const { world } = battleLayer;
    Loader.loadRes(path, 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      ITimer.frameOnce(1, this, () => world.removePauseGame(LOADING));
      if (!(prefab instanceof Prefab)) {
        ApiUtils.logError(`can not load ui prefab:${path}`);
        return;
      }
      const hud = NodeUtils.instantiate(prefab);
      this.prefabUINode = hud;
      this.addChild(hud, E_BattleWndZIndex.UI);
      clearOfNotch(hud);
      NodeUtils.updateAlignment(hud);
      BIZUiLayerUtils.loadCleanButton(this, hud);
      world.on(E_BDWorldEvent.GetBattleUINode, hud, (answer) => void (answer[0] = hud));
      for (const part of hudParts) part(battleLayer, hud);
      this.hudLoaded(hud);
    });
  }

  /** For what only one kind of battles shows. */
  protected hudLoaded(_hud: SceneNode): void {}

  /** With its ground and everything over it. */
  private whenReady(done: () => void): void {
    const look = (): void => {
      if (!this.prefabUINode || !this.battleLayer.activeInHierarchy) return;
      ITimer.clear(this, look);
      done();
    };
    ITimer.frameLoop(1, this, look);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    AudioMgr.popMusic(this.name);
    const done = super.destroy();
    this.param?.destroy();
    return done;
  }
}
