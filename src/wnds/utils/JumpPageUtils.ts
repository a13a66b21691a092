// Leads the player to other screens. Tables name them by number; the features that own them say how to get there.
import type { E_JumpType } from '../../shared/enums';
import { SuspendTip } from '../com/SuspendTip';

/** Calls back with whether the player got there. */
export type Jump = (param: number, done: (ok: boolean) => void) => unknown;

export class JumpPageUtils {
  private static readonly targets = new Map<E_JumpType, Jump>();

  /** Called by features when the program loads. */
  static addTarget(type: E_JumpType, jump: Jump): void {
    JumpPageUtils.targets.set(type, jump);
  }

  static storePage(type: E_JumpType, param: number | null = 0, done: ((ok: boolean) => unknown) | null = null): void {
    const jump = JumpPageUtils.targets.get(type);
    if (jump) {
      jump(param ?? 0, (ok) => done?.(ok));
      return;
    }
    SuspendTip.add('功能暂未解锁');
    done?.(false);
  }
}
