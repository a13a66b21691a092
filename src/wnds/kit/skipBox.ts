import { Button } from '../../api/nodes/button/Button';
import type { SceneNode } from '../../engine';
import type { SeenMark } from '../utils/seenMarks';
import { notTwice } from './unhurried';

/** "Skip the animation": a tap on the area turns the tick on or off, and the device remembers it. What comes back tells how it stands. */
export function skipBox(area: SceneNode, tick: SceneNode, mark: SeenMark): () => boolean {
  const skips = (): boolean => mark.text === '1';
  tick.active = skips();
  const isMeant = notTwice();
  Button.addDefaultListener(area, () => {
    if (!isMeant(tick)) return;
    mark.text = skips() ? '0' : '1';
    tick.active = skips();
  });
  return skips;
}
