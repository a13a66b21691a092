// Destroys short-lived pooled objects some frames after they were handed out, so that temporary vectors and the like need
// no release.
import { ApiUtils } from '../utils/ApiUtils';
import { ITimer } from './ITimer';

interface Recoverable {
  destroy?(): unknown;
  /** Frame of its destruction; below 0 when that was called off while the object still stands in the list. */
  recoverFrame?: number;
}

export class AutoRecover {
  private static readonly waiting: Recoverable[] = [];
  private static started = false;

  /** Usable for the rest of this frame and `frames` + 1 more. Adding again starts the count anew. */
  static add(obj: Recoverable | null | undefined, frames = 1): void {
    if (!obj) return;
    if (!obj.destroy) {
      ApiUtils.logError('auto recover must have destroy method.');
      return;
    }
    if (!AutoRecover.started) ITimer.frameLoop(1, AutoRecover, AutoRecover.recover);
    AutoRecover.started = true;
    if (!obj.recoverFrame) AutoRecover.waiting.push(obj);
    obj.recoverFrame = ITimer.getFrame() + frames + 2;
  }

  /** False when the object does not wait for its destruction. */
  static remove(obj: Recoverable | null | undefined): boolean {
    if (!obj?.recoverFrame || obj.recoverFrame < 0) return false;
    obj.recoverFrame = -obj.recoverFrame;
    return true;
  }

  /** The pass of each frame. */
  static recover(): void {
    const { waiting } = AutoRecover;
    const now = ITimer.getFrame();
    let kept = 0;
    for (let i = 0; i < waiting.length; i++) {
      const obj = waiting[i];
      const due = obj.recoverFrame ?? 0;
      if (due > now) {
        waiting[kept++] = obj;
        continue;
      }
      obj.recoverFrame = 0;
      if (due > 0) obj.destroy?.();
    }
    waiting.length = kept;
  }
}
