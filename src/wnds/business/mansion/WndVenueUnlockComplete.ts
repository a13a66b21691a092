// A hall has opened, or the board has a new level.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_AsyncEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { celebrate } from '../common/celebration';

/**
 * Shows the window for a hall or a board level that is done, and passes control on when it goes.
 * init keeps the follow-up and starts loading the prefab; picture, celebration and sound wait
 * until it is there. destroy runs the follow-up.
 */
export enum E_UnlockFrom {
  Hall = 1,
  Board = 2,
}

export class WndVenueUnlockComplete extends PrefabUIWnd {
  override wndAutoMask = false;
  private cb: (() => unknown) | null = null;

  /** Without anything else to follow, customers come. */
  override init(cb: (() => unknown) | null = null, fromType = E_UnlockFrom.Hall): void {
    this.cb = cb ?? (() => IAsync.dispatch(E_AsyncEvent.PlayCustomerComeAni));
    this.loadUIPrefab('ui/business/wnd_venue_unlock_complete', () => {
      fill(this, { pic_open: `images/uis/business/unlock_venue/${fromType === E_UnlockFrom.Hall ? 'pic_open_2' : 'pic_level_up'}` });
      celebrate(this);
      AudioMgr.playEffect('build_complete');
    });
  }

  override destroy(): boolean {
    const { cb } = this;
    // Cleared before the call, so a second destroy, even one from within the callback, finds
    // nothing to run.
    this.cb = null;
    cb?.();
    return super.destroy();
  }
}
