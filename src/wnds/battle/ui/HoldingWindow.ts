import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_BDWorldEvent } from '../../../shared/enums';
import type { HeldWorld } from './HeldWorld';

/** A window behind which the battle stands still. What a subclass does in its own `destroy` comes before the battle goes on. */
export abstract class HoldingWindow extends PrefabUIWnd {
  /** Set by `init`. */
  protected held!: HeldWorld;

  /** For what the fight brings: the step that opens the window may also be the last one, and the result needs no choice behind it. */
  protected closeAtEnd(): void {
    this.held.world.on(E_BDWorldEvent.BossFightComplete, this, () => this.close());
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    this.held.release();
    return super.destroy();
  }
}
