// What lies over a run: dust and speed lines while the team dashes, a flash where it hits monsters.

import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { animate } from '../../../engine';

const DASH_FRAME_MS = 62.5;
/** On either side of the screen. */
const BANDS = 4;
const LINE_MS = 100;
const SMALLEST = 0.3;
const [INNER_X, SPREAD] = [200, 168];
/** Kept free for the header. */
const TOP = 168;

/** Animates "moving_bg" whenever it shows. */
export function initMoving(moving: SceneNode): void {
  const frames = NodeUtils.need(moving, 'dash_bg').children;
  const nextLines = speedLines(NodeUtils.need(moving, 'speedline'));
  let [shown, waited] = [0, 0];
  const showFrame = (): void => {
    for (let i = 0; i < frames.length; i++) frames[i].active = i === shown;
  };
  showFrame();
  ITimer.frameLoop(1, moving, () => {
    if (!moving.active) return;
    nextLines();
    waited += ITimer.frameDt;
    if (waited < DASH_FRAME_MS) return;
    waited = 0;
    shown = (shown + 1) % frames.length;
    showFrame();
  });
}

/** What comes back gives a line to each lane that is due. A line is gone before the next one of its lane comes, so a node serves a lane. */
function speedLines(template: SceneNode): () => void {
  const half = (template.height / 2) * SMALLEST;
  const lowest = half - WndMgr.sh / 2;
  const bandHeight = (WndMgr.sh / 2 - TOP - half - lowest) / BANDS;
  const lanes = Array.from({ length: 2 * BANDS }, (_, i) => {
    const line = NodeUtils.instantiate(template);
    template.parent?.addChild(line);
    return { line, band: i % BANDS, side: i < BANDS ? -1 : 1, hideTime: 0, nextTime: 0 };
  });
  const fraction = (): number => MathUtils.random(0, 999) / 1000;
  return () => {
    const now = ITimer.getFrameTime();
    for (const lane of lanes) {
      const { line } = lane;
      if (now >= lane.nextTime) {
        lane.hideTime = now + LINE_MS;
        lane.nextTime = lane.hideTime + MathUtils.random(0, 68);
        line.x = lane.side * (INNER_X + MathUtils.random(0, SPREAD));
        line.y = lowest + (lane.band + fraction()) * bandHeight;
        line.scale = SMALLEST + (1 - SMALLEST) * fraction();
      }
      line.active = now < lane.hideTime;
    }
  };
}

export function showBam(bam: SceneNode): void {
  bam.active = true;
  animate(bam, [{ set: { scale: 0.5 } }, { to: { scale: 1 }, in: 0.2, ease: 'expoOut' }, 0.2, () => void (bam.active = false)]);
}
