import type { SceneNode } from '../../engine';
import type { SeenMark } from '../utils/seenMarks';
import { tickBox } from './tickBox';

/** "Skip the animation": a tap on the area turns the tick on or off, and the device remembers it. What comes back tells how it stands. */
export function skipBox(area: SceneNode, tick: SceneNode, mark: SeenMark): () => boolean {
  const skips = (): boolean => mark.text === '1';
  tick.active = skips();
  tickBox(area, tick, () => (mark.text = tick.active ? '1' : '0'));
  return skips;
}
