// What other members do while the player looks at it.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { SceneNode } from '../../engine';
import type { E_RedPointType } from '../../shared/enums';
import { RedPointUtils } from '../utils/RedPointUtils';

/** Loads anew, as long as the node is there, when the server has lit the badge once more: it tells of each application and red packet. */
export function onNews(node: SceneNode, badge: E_RedPointType, load: () => unknown): void {
  const toldAt = (): number => RedPointUtils.guildRedMap.get(badge) ?? 0;
  let known = toldAt();
  ITimer.loop(E_Timer.Second, node, () => {
    if (toldAt() > known) load();
    known = toldAt();
  });
}
