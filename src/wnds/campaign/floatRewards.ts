// What a stage has brought rises from the player's head, one after the other.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import type { SceneNode } from '../../engine';
import { animate, Prefab } from '../../engine';
import { E_BattleZIndex } from '../../shared/enums';
import type { BattleLayer } from '../battle/layers/BattleLayer';
import { fill } from '../kit/fill';
import type { Reward } from '../kit/rewards';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * Staggers the rewards by timer, loads the layout for each, then places, fills and animates a node
 * that destroys itself at the end.
 */
const LAYOUT = 'prefabs/ui/battle/quick_fight_add_res';
const APART_MS = 228;
const HEAD = 68;
const [ABOVE_ALL, MIDDLE] = [999, 61.8];

/** `battle` tells where the player is at that moment; without one they rise from the middle. */
export function floatRewards(wnd: SceneNode, rewards: readonly Reward[], battle?: () => BattleLayer | null): void {
  for (const [i, reward] of rewards.entries()) {
    // Three rewards start at 0, 228 and 456 ms.
    ITimer.once(i * APART_MS, wnd, () => {
      Loader.loadRes(LAYOUT, 'prefab', (_error, prefab) => {
        // Loading takes time, so the window may be gone by now. `battle` is asked only here, to
        // get the player's place at the start of the rise.
        if (wnd.isValid && prefab instanceof Prefab) rise(wnd, prefab, reward, battle?.());
      });
    });
  }
}

function rise(wnd: SceneNode, prefab: Prefab, [kind, id, count]: Reward, layer?: BattleLayer | null): void {
  const float = NodeUtils.instantiate(prefab);
  const player = layer?.world.ctrlPlayer;
  const cover = layer?.layers[E_BattleZIndex.ActorCover];
  // The player's place is converted from the cover layer into the window's coordinates. If the
  // player or that layer is missing, the middle serves.
  const place = player && cover ? NodeUtils.coverNodePos(cover, wnd, { x: player.x, y: player.y + HEAD }) : { x: 0, y: MIDDLE };
  float.x = place.x;
  float.y = place.y;
  wnd.addChild(float, ABOVE_ALL);
  fill(float, { icon: GameIconUtils.getResIcon(kind, id), count: `+${StringUtils.getBigNumberShow(count)}` });
  animate(float, [{ by: { y: 168 }, in: 0.68 }]);
  // Runs beside the rise: 0.38 s of waiting and 0.3 s of fading end together with its 0.68 s, and
  // then the node goes.
  animate(float, [0.38, { to: { opacity: 0 }, in: 0.3 }, () => float.destroy()]);
}
