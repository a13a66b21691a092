import { Skeleton } from '../../api/nodes/ani/Skeleton';
import { Button, type OnButton } from '../../api/nodes/button/Button';
import type { SceneNode } from '../../engine';

interface FigureOptions {
  action?: string;
  speed?: number;
  scale?: number;
  tap?: OnButton;
}

/** What each slot waits for. */
const awaited = new WeakMap<SceneNode, object>();

/** Puts a figure on bones into the slot, in place of what stands there. Of several only the last one arrives; null empties it. */
export function showFigure(slot: SceneNode, url: string | null, { action = 'Stand', speed = 1, scale = 1, tap }: FigureOptions = {}): void {
  const wish = {};
  awaited.set(slot, wish);
  slot.clearChildren();
  if (!url) return;
  const arrive = (figure: Skeleton | null): void => {
    if (!figure || awaited.get(slot) !== wish) return;
    slot.addChild(figure);
    figure.scale = scale;
    figure.play(action, true, speed);
    if (tap) Button.addDefaultListener(figure, tap, 'none');
  };
  Skeleton.createAsync(url, arrive, slot);
}
