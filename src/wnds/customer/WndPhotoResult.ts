// The photo that the player has taken in a hall. It counts for the tasks about photos.
import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { HashMap } from '../../api/struct/HashMap';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { ask } from '../kit/requests';

export class WndPhotoResult extends PrefabUIWnd {
  /** The capture, and who was using which device in it. */
  override init(capture: SceneNode, info: HashMap<number, number[]> | null = null): void {
    this.loadUIPrefab('ui/photo/wnd_photo_result', () => {
      const frame = this.need('photo');
      frame.addChild(capture);
      capture.x = capture.y = 0;
      capture.scale = frame.width / WndMgr.designWidth;
      // The last device first.
      const photos = (info?.getKeys() ?? []).map((deviceId) => ({ deviceId, customerIdArr: info?.get(deviceId) ?? [] })).reverse();
      if (photos.length) void ask('task/PhotoTaskByClient', { photos });
      else SuspendTip.add('需要拍摄顾客在使用设施的照片噢！');
      this.click('btn_ok', () => {
        this.close();
        IAsync.dispatch(E_AsyncEvent.PhotoComplete);
      });
    });
  }
}
