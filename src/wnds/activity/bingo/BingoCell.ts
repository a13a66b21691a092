/*
 * Draws one cell of the board as a balloon, a burst or an open reward, and keeps just enough state
 * to tell these apart. The owner calls show() after each change of the record: no reward closes
 * the cell, a new one makes it burst, and one already open is redrawn without a burst. The mark
 * for a doubled hit comes by another path, an event that carries the number of the cell, so it
 * doesn't depend on the state.
 */
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { Reward } from '../../../data/struct';
import { animate, Color, type SceneNode } from '../../../engine';
import { fill } from '../../kit/fill';
import { GameItemUtils } from '../../utils/GameItemUtils';

/** A hit that was doubled, by its cell. */
export const Event_Multiple_Reward = 'WndGameBingo_Event_Multiple_Reward';

declare module '../../../api/event/events' {
  interface GameEvents {
    [Event_Multiple_Reward]: [cell: number];
  }
}

const BURSTS = [new Color(255, 120, 90), new Color(90, 170, 255), new Color(120, 210, 90)];
const STEP = 0.15;
const RISE = 68;

/** A balloon, until it is hit: then it bursts and shows what was behind it. */
export class BingoCell {
  /**
   * Goes from 'closed' over 'bursting' to 'open', or straight to 'open' when the burst is skipped;
   * close() leads back from anywhere.
   */
  private state: 'closed' | 'bursting' | 'open' = 'closed';

  constructor(
    private readonly node: SceneNode,
    number: number,
    private readonly colour: number,
  ) {
    const mark = NodeUtils.need(node, 'multiple_word');
    IAsync.on(Event_Multiple_Reward, node, (cell) => {
      // Every cell hears the event, so each one has to pick out its own number.
      if (cell !== number) return;
      mark.active = true;
      animate(mark, [
        { set: { y: 0 } },
        { to: { y: RISE }, in: 0.3 },
        0.3,
        () => {
          mark.active = false;
        },
      ]);
    });
  }

  /**
   * While the state is 'bursting' and skip is false, no branch applies: a second update during the
   * animation must not start it again.
   */
  show(reward: Reward | null, skip: boolean): void {
    if (!reward) this.close();
    else if (skip || this.state === 'open') this.open(reward);
    else if (this.state === 'closed') this.burst(reward);
  }

  private close(): void {
    this.state = 'closed';
    // Colours count from 0 and the images from 1, so colour 2 takes balloon_3 here and the third
    // entry of BURSTS in burst().
    fill(this.node, { reward: false, ballon: `images/uis/bingo/balloon_${this.colour + 1}`, ani: false });
    NodeUtils.need(this.node, 'ballon').active = true;
  }

  private open({ id, type, num, rate }: Reward): void {
    this.state = 'open';
    const { node } = this;
    fill(node, { ballon: false, ani: false, reward: true, small_multiple_word: rate > 1, num_word: StringUtils.getBigNumberShow(num) });
    // A switch shared by all users of GameItemUtils, so it is set right before the call it is
    // meant for.
    GameItemUtils.showRewardTypeItemHideQuality = true;
    GameItemUtils.showWithoutNumber(GameItemUtils.setRewardItemDef(NodeUtils.need(node, 'item')), id, num, type);
  }

  private burst(reward: Reward): void {
    // Set before the animation starts, because show() may be called again before pop() runs.
    this.state = 'bursting';
    const { node } = this;
    const [effect, shown] = ['ani', 'reward'].map((name) => NodeUtils.need(node, name));
    const pop = (): void => {
      // The board may have been emptied while the balloon was swelling; opening it now would show
      // a reward of the former round.
      if (this.state === 'closed') return;
      effect.color = BURSTS[this.colour];
      this.open(reward);
      // open() has just switched 'ani' off, so the effect can be turned on only after it.
      effect.active = true;
      animate(effect, [
        { set: { scale: 0.6, opacity: 255 } },
        { to: { scale: 1.3, opacity: 0 }, in: 2 * STEP },
        () => {
          effect.active = false;
        },
      ]);
      animate(shown, [{ set: { opacity: 0 } }, { to: { opacity: 255 }, in: 2 * STEP }]);
    };
    // pop() sits between swelling and settling, so the balloon gives way to the reward while the
    // node is at its largest, 1.1.
    animate(node, [{ to: { scale: 0.9 }, in: STEP }, { to: { scale: 1.1 }, in: STEP }, pop, { to: { scale: 1 }, in: STEP }]);
  }
}
