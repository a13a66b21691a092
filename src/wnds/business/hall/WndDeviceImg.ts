/*
 * Loads a dialog with one device picture, taken from the given path, and makes it closable once
 * loaded.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';

/** A device in large. */
export class WndDeviceImg extends PrefabUIWnd {
  override init(path: string): void {
    this.loadUIPrefab('ui/business/device_img_dialog', () => {
      closable(this);
      fill(this, { dev_img: path });
    });
  }
}
