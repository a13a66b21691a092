// How many of a gift are to be sent: a slider with a button at either end.
import { IAsync } from '../../api/event/IAsync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { type SceneNode, Slider } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { fill } from '../kit/fill';

/** A resting finger repeats its step, and hurries after a while. */
const SLOW_MS = 300;
const FAST_MS = 100;
const HURRY_MS = 1000;

export class GiftCount {
  count = 0;
  /**
   * How many of the gift the player owned at the last reset. It is the upper end for `count` and
   * the scale of the slider.
   */
  private held = 0;
  private readonly slider: Slider;

  constructor(
    readonly box: SceneNode,
    private readonly gift: number,
    private readonly changed: (count: number) => unknown,
  ) {
    this.slider = NodeUtils.need(box, 'slider', Slider);
    // Rounds down: with 7 held, a slider at 0.5 gives 3. The slider is not set again here, as
    // writing back 3/7 would pull the handle away from the finger.
    this.slider.changes = [() => this.set(Math.floor(this.held * this.slider.value), false)];
    this.bind('btn_add', 1);
    this.bind('btn_sub', -1);
    fill(box, { btn_max: () => this.held > 0 && this.set(this.held) });
    // Sending gifts or receiving more of them changes the upper end, so the choice starts afresh
    // at 1, or at 0 if none are left. Updates of other resources are ignored.
    IAsync.on(E_AsyncEvent.PlayerResUpdate, box, (id) => id === gift && this.reset());
    this.reset();
  }

  private reset(): void {
    this.held = SDRes.getResNum(MyServer.sdPlayer, this.gift);
    this.set(Math.min(this.held, 1));
  }

  private set(count: number, moveSlider = true): void {
    this.count = count;
    // With a count of 0 the division is skipped, since nothing held would make it 0/0, which is
    // NaN.
    if (moveSlider) this.slider.value = count ? count / this.held : 0;
    fill(this.box, { count, count_bar: this.slider.value });
    this.changed(count);
  }

  /** False at the end, which the player is told. */
  private step(by: number): boolean {
    const next = this.count + by;
    const refusal = next > this.held ? '资源不足' : next < 0 ? '使用个数已达最小值' : '';
    if (refusal) SuspendTip.add(refusal);
    else this.set(next);
    return !refusal;
  }

  private bind(name: string, by: number): void {
    const button = NodeUtils.need(this.box, name);
    let steps = 0;
    let isDown = false;
    const repeat = (heldMs: number): void => {
      if (!isDown) return;
      // Counted even if the step is refused, so that letting go afterwards does not count as a
      // tap.
      steps++;
      // `heldMs` is the time since the press at which this call was due. Steps come at 300, 600
      // and 900 ms, then at 1100, 1200 and so on.
      const next = heldMs + SLOW_MS <= HURRY_MS ? heldMs + SLOW_MS : Math.max(heldMs, HURRY_MS) + FAST_MS;
      if (this.step(by)) ITimer.once(next - heldMs, button, repeat, [next]);
    };
    const end = (): void => {
      isDown = false;
      ITimer.clear(button, repeat);
    };
    const press = (): void => {
      isDown = true;
      steps = 0;
      ITimer.once(SLOW_MS, button, repeat, [SLOW_MS]);
    };
    // A tap shorter than 300 ms leaves `steps` at 0, so the click makes the one step. After a long
    // press the click does nothing more. `end` must not reset `steps`, or that click would add a
    // step.
    Button.setDefaultListener(button, () => steps || this.step(by), 'scale', press, undefined, end, end);
  }
}
