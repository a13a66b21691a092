/*
 * Plays two small effects on scene nodes: a burst that is loaded asynchronously and throttled by
 * one time shared between callers, and a short bounce in scale.
 */
import { Ani } from '../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../api/nodes/ani/E_AniPlayType';
import { ITimer } from '../../api/timer/ITimer';
import { animate, type SceneNode } from '../../engine';

const FRAME_MS = 100;
/** Between two bursts, however many things level up. */
const BURST_PAUSE = 150;

/** Little celebrations. */
export class CommonEffectUtils {
  private static lastBurst = -Infinity;

  static levelUp(parent: SceneNode, scale: number, x: number, y: number): void {
    const show = (burst: Ani | null): void => {
      const now = ITimer.getFrameTime();
      // Checked when the load calls back, not when the burst is asked for: bursts that arrive 40
      // and 90 ms after a shown one are dropped, one after 150 ms is shown.
      if (!burst || now - CommonEffectUtils.lastBurst < BURST_PAUSE) return;
      CommonEffectUtils.lastBurst = now;
      burst.scale = scale;
      parent.addChild(burst.pos(x, y), 1);
    };
    Ani.createAsync('com/level_up', 'level_up', show, parent, E_AniPlayType.Once, FRAME_MS);
  }

  /** A number has gone up. */
  static shake(node: SceneNode): void {
    animate(node, [
      { to: { scale: 1.5 }, in: 0.2, ease: 'expoOut' },
      { to: { scale: 1 }, in: 0.1, ease: 'expoIn' },
    ]);
  }
}
