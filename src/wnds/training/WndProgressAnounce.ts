// The hall is announced, and other customers come to train.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { animate, FillBar } from '../../engine';
import { float } from '../kit/motions';
import { ask } from '../kit/requests';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

export class WndProgressAnounce extends PrefabUIWnd {
  override init(venueId: number): void {
    this.loadUIPrefab('ui/training/progress_announce', () => {
      float(this.need('horn'), 16, 0.3);
      // Whatever comes of it, nobody is kept here.
      const send = async (): Promise<void> => {
        await ask('business/venue/training/VenueRefreshTrainingCustomer', { venueId });
        this.close();
      };
      const bar = this.need('progress_box', FillBar);
      bar.value = 0;
      animate(bar, [{ to: { value: 1 }, in: 1 }, () => void send()]);
    });
  }
}

WndMgr.register(WndProgressAnounce, E_WndPriority.Normal);
