import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak, isInSight } from '../../new_guide/GuideWeak';
import { addHandLight } from '../../new_guide/hand';

export interface HandOptions {
  readonly scale?: number;
  readonly x?: number;
  readonly y?: number;
  /** Beside the node instead of on it. */
  readonly outside?: boolean;
}

/** Points at the node from above whenever that is wanted and neither a lesson nor a window over it has the player's attention. Told so, it stops for good. */
export function pointWhile(node: SceneNode, isWanted: () => boolean | null, options: HandOptions = {}): void {
  const { scale = 0.6, x = 0, y = 0, outside = false } = options;
  let hand: SceneNode | null = null;
  const look = (): void => {
    const wanted = isWanted();
    const shows = !!wanted && !GuideMain.isInGuideOrWaitToGuide() && !GuideWeak.inGuide && isInSight(node);
    if (shows && !hand?.isValid) hand = addHandLight(node, x, y, 270, scale, outside);
    if (!shows) hand?.destroy();
    if (wanted === null) ITimer.clear(node, look);
  };
  ITimer.frameLoop(1, node, look);
}
