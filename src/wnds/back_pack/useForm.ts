// "How many": buttons that count one by one or run while they are held, the most, a slider, and the button that uses them.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { type SceneNode, Slider } from '../../engine';
import { fill } from '../kit/fill';
import { HOLD_MS, onPress } from '../kit/hold';
import { oneAtATime } from '../utils/oneAtATime';

/** A held button steps slowly at first, then fast. */
const SLOW_MS = 300;
const FAST_MS = 100;
const FAST_AFTER = 1000;

/** The box holds "use_num" with the controls, and "btn". */
export function useForm(box: SceneNode, limit: number, use: (useNum: number) => Promise<unknown>): void {
  let useNum = Math.min(1, limit);
  const [bar, bubble] = ['progress', 'pop_box'].map((name) => NodeUtils.need(box, name));
  const slider = NodeUtils.need(box, 'slider_box', Slider);
  const { width } = bar;
  const show = (share: number): void => {
    bar.width = width * share;
    bubble.x = bar.width;
    fill(box, { num: useNum });
  };
  const set = (to: number): void => {
    useNum = to;
    slider.value = limit ? useNum / limit : 0;
    show(slider.value);
  };
  slider.changes.push(() => {
    useNum = Math.floor(limit * slider.value);
    show(slider.value);
  });
  const step = (by: 1 | -1): boolean => {
    const isAtEnd = by > 0 ? useNum >= limit : useNum <= 0;
    if (isAtEnd) SuspendTip.add(by > 0 ? '使用个数已达最大值' : '使用个数已达最小值');
    else set(useNum + by);
    return !isAtEnd;
  };
  repeat(NodeUtils.need(box, 'btn_jia'), () => step(1));
  repeat(NodeUtils.need(box, 'btn_jian'), () => step(-1));
  const confirm = async (): Promise<unknown> => (useNum > 0 ? use(useNum) : SuspendTip.add('使用个数不能为0'));
  fill(box, { btn_max: () => set(limit), btn: oneAtATime(confirm) });
  set(useNum);
}

/** Until a step says that it was the last one. */
function repeat(button: SceneNode, step: () => boolean): void {
  let since = 0;
  let due = 0;
  const run = (): void => {
    if (ITimer.getFrameTime() - since < due) return;
    due = due + SLOW_MS <= FAST_AFTER ? due + SLOW_MS : Math.max(due, FAST_AFTER) + FAST_MS;
    if (!step()) ITimer.clear(button, run);
  };
  const held = (): void => {
    since = ITimer.getFrameTime() - HOLD_MS;
    due = HOLD_MS;
    ITimer.frameLoop(1, button, run);
    run();
  };
  onPress(button, { click: step, held, released: () => ITimer.clear(button, run), slip: Infinity });
}
