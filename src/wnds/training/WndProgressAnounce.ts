// The hall is announced, and other customers come to train.
import { Ani } from '../../api/nodes/ani/Ani';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { animate, FillBar } from '../../engine';
import { ask } from '../kit/requests';

const FRAME_MS = 120;

export class WndProgressAnounce extends PrefabUIWnd {
  override init(venueId: number): void {
    this.loadUIPrefab('ui/training/progress_announce', () => {
      const horn = this.need('horn');
      // Nothing waits for this picture: the bar and the request go on without it, and a missing
      // one is skipped.
      Ani.createAsync('ui/xuanchuan', 'xuanchuan', (ani) => ani && horn.addChild(ani), horn, undefined, FRAME_MS);
      // Whatever comes of it, nobody is kept here.
      const send = async (): Promise<void> => {
        await ask('business/venue/training/VenueRefreshTrainingCustomer', { venueId });
        this.close();
      };
      const bar = this.need('progress_box', FillBar);
      bar.value = 0;
      // The request leaves when the bar is full, one second after the start, and not when the
      // window opens.
      animate(bar, [{ to: { value: 1 }, in: 1 }, () => void send()]);
      // Moves by the width of the bar in the same second, so the horn keeps pace with its end.
      animate(horn, [{ by: { x: bar.node.width }, in: 1 }]);
    });
  }
}
