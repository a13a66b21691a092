// Watches every touch that goes to any node: whether a finger is down, when the player last touched anything, and how many
// gestures there were.
import { hooks, input, type NodeTouch, type SceneNode } from '../../../engine';
import { E_SyncEvent } from '../../../shared/enums';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';

export class TouchEventCtrl {
  /** Counts the beginnings and ends of touches. */
  static touchEventIndexInc = 0;
  /** Frame time of the last touch. */
  static lastTouchEventDispatchTime = 0;
  private static startedOn: SceneNode | null = null;

  static get inTouching(): boolean {
    return input.held > 0;
  }

  static init(): void {
    hooks.touch.add(TouchEventCtrl.watch);
  }

  private static watch(touch: NodeTouch): void {
    TouchEventCtrl.lastTouchEventDispatchTime = ITimer.getFrameTime();
    ISync.dispatch(E_SyncEvent.TouchEvent, touch);
    if (touch.type === 'touch-move') return;
    const node = touch.type === 'touch-start' ? touch.currentTarget : null;
    if (node && node === TouchEventCtrl.startedOn) return;
    TouchEventCtrl.startedOn = node;
    TouchEventCtrl.touchEventIndexInc++;
  }
}
