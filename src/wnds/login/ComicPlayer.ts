// Moves a comic on, beat by beat, for code that reads from top to bottom. A tap ends the beat that runs, and lets the rest of
// its scene pass without waiting. It goes no further when its window ends.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { animate, characters, type MotionStep, type SceneNode, stopMotions, TextLabel } from '../../engine';

/** Raised on the synchronous bus by a tap that counts. */
const SKIP_ONCE = 'WndStoryboard_skip_once';
const TAP_GAP_MS = 618;
const LETTER_MS = 50;

declare module '../../api/event/events' {
  interface GameEvents {
    WndStoryboard_skip_once: [];
  }
}

type Place = 'x' | 'y' | 'angle' | 'scale' | 'opacity';

export class ComicPlayer {
  /** The player wants to see the end of this scene. */
  private isFast = false;
  private lastTap = Number.NEGATIVE_INFINITY;

  constructor(private readonly owner: SceneNode) {}

  tap(): void {
    const now = ITimer.getFrameTime();
    if (now - this.lastTap < TAP_GAP_MS) return;
    this.lastTap = now;
    this.isFast = true;
    ISync.dispatch(SKIP_ONCE);
  }

  begin(scene: SceneNode): void {
    this.isFast = false;
    scene.active = true;
  }

  /** Lasts so long or until a tap. `finish` brings about how things stand afterwards, also when `start` never came. */
  beat(ms: number, start?: () => unknown, finish?: () => unknown): Promise<void> {
    const over = new Promise<void>((resolve) => {
      const end = (): void => {
        ITimer.clear(this.owner, end);
        ISync.off(SKIP_ONCE, this.owner, end);
        finish?.();
        resolve();
      };
      if (!this.isFast) start?.();
      if (this.isFast || ms <= 0) {
        end();
        return;
      }
      ITimer.once(ms, this.owner, end);
      ISync.on(SKIP_ONCE, this.owner, end);
    });
    // The tap that ends a beat may also be the one that skips the comic.
    return over.then(() => (this.owner.isValid ? undefined : new Promise(() => {})));
  }

  /** A beat in which a node moves to where it belongs. */
  move(ms: number, node: SceneNode, steps: readonly MotionStep<Place>[], end: { [P in Place]?: number }): Promise<void> {
    return this.beat(
      ms,
      () => animate(node, steps),
      () => {
        stopMotions(node);
        Object.assign(node, end);
      },
    );
  }

  /** From beyond the left edge of the screen, or with a side of 1 from beyond the right one. */
  slideIn(ms: number, scene: SceneNode, side: -1 | 1 = -1, ease: 'linear' | 'expoOut' = 'expoOut'): Promise<void> {
    const { x } = scene;
    const outside = (side * (WndMgr.sw + scene.width)) / 2;
    return this.move(ms, scene, [{ set: { x: outside } }, { to: { x }, in: 0.3, ease }], { x });
  }

  /** Writes the node's text letter by letter, in so many seconds if that is faster than usual. */
  type(node: SceneNode, seconds = 0): Promise<void> {
    node.active = true;
    const label = node.get(TextLabel) ?? NodeUtils.getComponentBFS(node, TextLabel)[0];
    if (!label) return Promise.resolve();
    const { text } = label;
    const letters = characters(text);
    const step = Math.min(LETTER_MS, (1000 * seconds) / letters.length || LETTER_MS);
    let shown = 0;
    const write = (): void => {
      label.text = letters.slice(0, ++shown).join('');
    };
    return this.beat(
      step * letters.length,
      () => {
        label.text = '';
        ITimer.loop(step, label, write);
      },
      () => {
        ITimer.clear(label, write);
        label.text = text;
      },
    );
  }
}
