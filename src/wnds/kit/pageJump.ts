import type { E_GameFeature, E_JumpType } from '../../shared/enums';
import { JumpPageUtils } from '../utils/JumpPageUtils';

/** For `feature.ts`: a way from anywhere to a window, which is open to whoever has the feature. */
export function pageJump(type: E_JumpType, open: (param: number) => unknown, feature: E_GameFeature | 0 = 0): void {
  const jump = (param: number, done: (ok: boolean) => void): void => {
    open(param);
    done(true);
  };
  JumpPageUtils.addTarget(type, jump, feature);
}
