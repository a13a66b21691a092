// What the screens after a won and a lost battle have in common. The battle stands still behind them.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_BattleType } from '../../../shared/enums';
import { WndTrans } from '../../com/WndTrans';
import { HeldWorld } from './HeldWorld';

/** How far the information moves up where there is no table of damage. */
const RAISED = 200;

export abstract class ResultWindow extends PrefabUIWnd {
  protected held!: HeldWorld;
  /** The battle's own screen goes on from here. */
  protected isOwnMode = false;
  private closed: (() => unknown) | null = null;

  protected hold(world: SBDWorld, key: string, isOwnMode: boolean, closed: (() => unknown) | null): void {
    this.held = new HeldWorld(world, key);
    this.isOwnMode = isOwnMode;
    this.closed = closed;
    // The battle is seen behind it: it is no full screen, and as large as one.
    this.width = WndMgr.sw;
    this.height = WndMgr.sh;
    AudioMgr.stopAllEffects();
    NodeUtils.wantToCleanImageRes(true);
  }

  protected get playType(): E_BattleType | undefined {
    return this.held.world.bossBattle?.param.playType;
  }

  /** Leaves the screen and goes on from there. */
  protected leave(then?: () => unknown): void {
    const end = (): void => {
      this.close();
      then?.();
    };
    if (this.isOwnMode) end();
    else if (this.playType !== E_BattleType.Tower) this.leaveFor(end);
    else {
      WndTrans.open((lift) => {
        end();
        lift();
      }, '宇宙试炼场');
    }
  }

  /** To the screen from which the battle began, or home. */
  protected abstract leaveFor(end: () => void): void;

  protected raiseInfo(): void {
    if (this.isOwnMode) this.need('info_bg').y += RAISED;
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    const { closed } = this;
    this.closed = null;
    this.held.release();
    closed?.();
    return super.destroy();
  }
}
