import { frameSteps } from '../core/frame';
import { platform } from '../platform/platform';
import { Batcher } from './Batcher';
import { type DrawItem, drawList } from './drawList';
import { drawScene } from './drawScene';
import { GlScreen } from './GlScreen';

// The last step of a frame: all cameras draw, and where there is a display, it shows the result.

const batcher = new Batcher(DEVELOPMENT);
let screen: GlScreen | null = null;

frameSteps.draw = () => {
  drawScene(batcher);
  const { canvas } = platform.surface;
  if (canvas && canvas !== screen?.canvas) screen = new GlScreen(canvas);
  if (canvas) screen?.show(batcher);
};

/** What the last frame showed, in drawing order; only development builds know it. */
export function drawnItems(): DrawItem[] {
  return drawList(batcher);
}

/** Of the last frame, for the statistics. */
export function drawnCounts(): { calls: number; triangles: number } {
  return { calls: batcher.batchCount, triangles: batcher.indexCount / 3 };
}
