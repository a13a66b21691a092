// A building site: tools at work in a cloud of dust, and the time that is left. It goes by itself when that is over.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { Ani } from '../../../api/nodes/ani/Ani';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { MAX_Z, type SceneNode, TextLabel } from '../../../engine';
import { addAni, addCopy, every, forever, loadPrefab, once, passing, put, swing, to } from './props';

const SMOKE = 'business/smoke';
const FADE_MS = 500;
const CLOCK_TURN_MS = 10_000;
const LINE_MS = 50;

/**
 * The constructor only schedules the load. When the layout arrives, build sets everything moving,
 * and countDown runs each frame until it destroys the node. Progress comes from the server's time,
 * so a site shown halfway through starts with half a bar.
 */
export class UnlockVenueEffectNode extends MyNode {
  /** In ms of the server's clock. */
  constructor(
    private readonly startTime: number,
    private readonly endTime: number,
  ) {
    super();
    this.name = 'site';
    Ani.preload(SMOKE);
    // Its user may still scale it.
    ITimer.callLater(this, () => loadPrefab('business/mansion/unlock_effect', this, (content) => this.build(content)));
  }

  private build(content: SceneNode): void {
    put(this, content);
    if (this.activeInHierarchy) AudioMgr.playEffect('build_music');
    const box = NodeUtils.need(content, 'time_bg');
    box.zIndex = MAX_Z;
    // Undoes the scale of the site, so the time keeps its size: a site at 0.5 doubles the box.
    // This needs the final scale, hence the deferred load.
    box.scale /= this.scale;
    this.countDown(content);
    addAni(content, SMOKE, 130, { zIndex: 10 });
    work(content);
    const lines = [0, 1, 2].map((i) => NodeUtils.need(content, `line_${i}`));
    every(LINE_MS, this, () => fling(MathUtils.pick(lines)));
  }

  private countDown(content: SceneNode): void {
    const bar = NodeUtils.need(content, 'timeout_bar');
    const hand = NodeUtils.need(content, 'clock_move');
    const label = NodeUtils.need(content, 'timeout_label', TextLabel);
    // Equal times would lead to a division by zero below, and count as one second instead.
    const total = this.endTime - this.startTime || 1000;
    let shownSeconds = -1;
    let isFading = false;
    const show = (): void => {
      const left = Math.max(this.endTime - ITimer.getServerTime(), 0);
      const seconds = Math.round(left / 1000);
      // The bar's x serves as half its full width, with the sign turned: at x -60 it is 120 wide
      // when full, and 60 with half the time left.
      bar.width = -2 * bar.x * MathUtils.clamp(left / total, 0, 1);
      // One turn in ten seconds, with the angle shrinking along with the time: 2500 ms left gives
      // 90 degrees.
      hand.angle = (360 * left) / CLOCK_TURN_MS;
      if (seconds !== shownSeconds) label.text = TimerUtils.getTimeDesc(seconds * 1000, 1);
      shownSeconds = seconds;
      // The fade starts half a second before the end, and once only. A site whose time is already
      // over fades at once.
      if (left > FADE_MS || isFading) return;
      isFading = true;
      once(content, to({ opacity: 0 }, FADE_MS / 1000));
      // Also where nobody looks, and nothing fades.
      ITimer.once(FADE_MS, this, () => this.destroy());
    };
    ITimer.frameLoop(1, this, show);
    show();
  }
}

function work(content: SceneNode): void {
  const [hammer, saw, scissors] = ['hammer', 'saw', 'scissors'].map((name) => NodeUtils.need(content, name));
  // Begins in the pose where the swing ends, so the first stroke is like the others.
  hammer.angle = 15;
  forever(hammer, swing({ angle: -15 }, { angle: 15 }, 0.1545));
  forever(saw, swing({ x: 60 }, { x: 0 }, 1 / 6));
  forever(scissors, swing({ x: 60 }, { x: 0 }, 0.5));
  for (const [i, blade] of scissors.children.entries()) forever(blade, swing({ angle: i ? 5 : -5 }, { angle: 0 }, 0.1));
}

function fling(template: SceneNode): void {
  const { random } = MathUtils;
  const line = addCopy(template, { x: random(-128, 128), y: random(-36, 36), zIndex: 20 });
  const [direction, far, spin] = [(random(0, 360) * Math.PI) / 180, random(260, 320), random(270, 520)];
  // A direction of 60 degrees and a distance of 300 give a way of 150 across and about 260 up.
  const way = { x: far * Math.cos(direction), y: far * Math.sin(direction) };
  passing(line, { by: way, to: { opacity: 0, angle: way.x > 0 ? -spin : spin }, in: 0.618 });
}
