import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';

/** A device in large. */
export class WndDeviceImg extends PrefabUIWnd {
  override init(path: string): void {
    this.loadUIPrefab('ui/business/device_img_dialog', () => {
      closable(this);
      fill(this, { dev_img: path });
    });
  }
}

WndMgr.register(WndDeviceImg, E_WndPriority.Normal);
