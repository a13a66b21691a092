import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { HeldWorld } from './HeldWorld';

/** A window behind which the battle stands still. What a subclass does in its own `destroy` comes before the battle goes on. */
export abstract class HoldingWindow extends PrefabUIWnd {
  /** Set by `init`. */
  protected held!: HeldWorld;

  override destroy(): boolean {
    if (this.destroyed) return false;
    this.held.release();
    return super.destroy();
  }
}
