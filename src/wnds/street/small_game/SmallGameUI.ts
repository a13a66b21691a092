// What lies over a game against the clock: a bar of stars that fills with the score, and the time that is left.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { animate, Color, type SceneNode } from '../../../engine';
import { E_SmallGameType, E_SyncEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { leaveByButton } from './leaveGame';
import { WndSmallGameResult } from './WndSmallGameResult';

/**
 * Sent without arguments when a game ends by the clock or by the leave button, but not when
 * passFailGameOver is called directly.
 */
export const EVENT_SmallGame_Timeout = 'EVENT_SmallGame_Timeout';

/**
 * Adds the event to the shared list of typed events, with an empty list of arguments.
 */
declare module '../../../api/event/events' {
  interface GameEvents {
    [EVENT_SmallGame_Timeout]: [];
  }
}

const RED = new Color(240, 60, 50);
/**
 * From this many seconds down the label turns red and jumps.
 */
const LAST_SECONDS = 3;

export class SmallGameUI {
  gameType = E_SmallGameType.None;
  readonly uiNode: SceneNode;
  /** On the client's clock; 0 before the start. */
  gameStartTime = 0;
  /**
   * The full time in milliseconds, counted from gameStartTime.
   */
  gamePlayTime = 0;
  /** Holds the clock at the full time. */
  pauseTime = false;
  gameScore = 0;
  /**
   * Whole seconds left, as last shown; 999 until the clock has first ticked. It can fall below 0,
   * while the label stops at 0.
   */
  timeoutLeftSecond = 999;
  /**
   * Measured before the first showScore(), which overwrites the width of the bar.
   */
  private readonly fullWidth: number;
  private readonly stars: readonly SceneNode[];
  private readonly label: SceneNode;
  private readonly labelColor: Color;
  private shownSecond = 0;
  /**
   * Keeps a late timeout or a press of the leave button from ending the game twice.
   */
  private isOver = false;

  /** The game ends with its result window. */
  constructor(
    root: SceneNode,
    wnd: PrefabUIWnd,
    readonly SCORE_LIST: readonly number[],
  ) {
    this.uiNode = NodeUtils.need(root, 'small_game_ui');
    this.fullWidth = this.need('star_bar').width;
    this.stars = SCORE_LIST.map((score, i) => this.addStar(score, i));
    this.label = this.need('count_down_label');
    this.labelColor = this.label.color;
    ISync.on(E_SyncEvent.WndCloseComplete, wnd, (closed) => {
      if (closed instanceof WndSmallGameResult) wnd.close();
    });
    // Leaving counts as running out of time. The other callback moves the start later by the given
    // milliseconds, which gives the player that time back.
    leaveByButton(
      wnd,
      () => this.timeoutGameOver(),
      (ms) => (this.gameStartTime += ms),
    );
    // Behind what sets the clock back.
    ITimer.frameLoop(1, this.label, this.tick);
    // Draws the empty bar and the dark stars before any score comes in.
    this.showScore();
  }

  private need(name: string): SceneNode {
    return NodeUtils.need(this.uiNode, name);
  }

  /**
   * The share of the last score in the list, which therefore has to be the highest: with [10, 20,
   * 40] a score of 10 gives 0.25.
   */
  private part(score: number): number {
    return MathUtils.clamp(score / (this.SCORE_LIST.at(-1) ?? 1));
  }

  /** The template has a dark star and a lit one, a number on each. */
  private addStar(score: number, i: number): SceneNode {
    const template = this.need('star_item');
    const star = NodeUtils.instantiate(template);
    star.active = true;
    // Counted from the middle of the bar: at a width of 400 a share of 0.25 puts the star at -100.
    star.x = this.need('star_bar_bg').width * (this.part(score) - 0.5);
    // The index keeps the stars in the order of the list, behind the first two children.
    template.parent?.addChild(star, 2 + i);
    for (const look of star.children) fill(look, { label: `${score}` });
    return star;
  }

  private showScore(): void {
    this.need('star_bar').width = this.fullWidth * this.part(this.gameScore);
    for (const [i, { children }] of this.stars.entries()) {
      // Reaching the score exactly is enough to light its star.
      const isLit = this.gameScore >= this.SCORE_LIST[i];
      children[0].active = !isLit;
      children[1].active = isLit;
    }
  }

  /**
   * Scores have to come in this way; setting gameScore alone leaves the bar and stars as they
   * were.
   */
  addScore(count: number): void {
    this.gameScore += count;
    this.showScore();
  }

  /**
   * Starts the clock, or starts it again with a new full time. Until then tick() does nothing.
   */
  setTimeout(ms: number): void {
    this.gameStartTime = ITimer.getClientTime();
    this.gamePlayTime = ms;
  }

  /** For games that show the time themselves. */
  hideTimeShow(): void {
    this.need('data_games_bg').active = false;
  }

  /**
   * A field and not a method, so that ITimer.clear gets the very function that was given to
   * frameLoop.
   */
  private readonly tick = (): void => {
    const { label } = this;
    if (!this.gameStartTime || !label.active) return;
    const now = ITimer.getClientTime();
    // The start moves along with now, so after the pause the whole time runs again, not just the
    // rest.
    if (this.pauseTime) this.gameStartTime = now;
    // Rounded up, so 0 shows only when the time is used up: 60000 ms with 57200 gone leaves 2.8 s,
    // shown as 3.
    const left = Math.ceil((this.gamePlayTime - (now - this.gameStartTime)) / 1000);
    // Runs each frame but goes on only when the second changes, so the jump below plays once a
    // second.
    if (left === this.shownSecond) return;
    this.shownSecond = this.timeoutLeftSecond = left;
    fill(label, { '': `${Math.max(left, 0)}s` });
    if (left <= 0) this.timeoutGameOver();
    else if (left > LAST_SECONDS) label.color = this.labelColor;
    else {
      label.color = RED;
      animate(label, [{ set: { scale: 3 } }, { to: { scale: 1 }, in: 0.8, ease: 'expoOut' }]);
    }
  };

  timeoutGameOver(): void {
    if (this.isOver) return;
    IAsync.dispatch(EVENT_SmallGame_Timeout);
    this.passFailGameOver();
  }

  /** Ends the game, whether there is time left or not. */
  passFailGameOver(): void {
    // Set before the result window opens, so that timeoutGameOver() does nothing from here on.
    this.isOver = true;
    ITimer.clear(this.label, this.tick);
    WndSmallGameResult.open(this.gameScore, null, false, true, this.SCORE_LIST);
  }
}
