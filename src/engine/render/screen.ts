import { report } from '../core/errors';
import { frameSteps } from '../core/frame';
import { platform } from '../platform/platform';
import { Batcher } from './Batcher';
import { Camera } from './Camera';
import { type DrawItem, drawList } from './drawList';
import { drawScene } from './drawScene';
import { GlScreen } from './GlScreen';

// The last step of a frame: all cameras draw, and where there is a display, it shows the result.

/** In seconds. A browser gives back what it takes away after one or two, or, if that happens twice within two minutes, never. */
const PATIENCE = 10;
/** No frame counts for more: the first one after a time in the background is as long as that was. */
const LONGEST = 0.1;

const batcher = new Batcher(DEVELOPMENT);
/** The canvas that is drawn on, and how. */
let shown: HTMLCanvasElement | null = null;
let screen: GlScreen | null = null;
let isSeen = true;
/** Until there is something to see, the words of the page stay. Each frame costs, also an empty one. */
let isEmpty = true;
let patience = PATIENCE;

const hasTarget = ({ target }: Camera): boolean => !!target;

frameSteps.draw = (dt) => {
  drawScene(batcher);
  isEmpty &&= !batcher.batchCount;
  if (isEmpty) return;
  // A canvas that can be drawn on is black at once.
  const { canvas } = platform.surface;
  if (canvas !== shown) screen = canvas && openScreen(canvas);
  shown = canvas;
  // What is drawn into a texture may be looked at later.
  const isLost = (isSeen || Camera.all.some(hasTarget)) && screen?.show(batcher) === false;
  if (!isLost) patience = PATIENCE;
  else if (patience > 0) wait(dt);
};

function wait(seconds: number): void {
  patience -= Math.min(seconds, LONGEST);
  if (patience <= 0) platform.surface.refuse('游戏画面停止了。请重新打开游戏，或两分钟后重试。');
}

/** Tells the player when the device cannot show the game. */
function openScreen(canvas: HTMLCanvasElement): GlScreen | null {
  try {
    return new GlScreen(canvas);
  } catch (error) {
    report(error);
    platform.surface.refuse(
      '此设备无法显示游戏画面（需要 WebGL 2）。如果刚才还能显示，请两分钟后重试；否则请更新浏览器和系统，或在浏览器设置中开启硬件加速。',
    );
    return null;
  }
}

/** Frames that nobody looks at need not reach the display: on a machine without a graphics card that is most of the work. */
export function showFrames(on: boolean): void {
  isSeen = on;
}

/** What the last frame showed, in drawing order; only development builds know it. */
export function drawnItems(): DrawItem[] {
  return drawList(batcher);
}

/** Of the last frame, for the statistics. */
export function drawnCounts(): { calls: number; triangles: number } {
  return { calls: batcher.batchCount, triangles: batcher.indexCount / 3 };
}
