/*
 * Base for windows that put a yes-or-no question and report a number to a callback. A subclass
 * hands the callback to ask first, then wires the layout with showButtons. Both answer and destroy
 * empty the field before calling, so a callback runs at most once.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { restBox } from '../kit/restBox';
import type { SeenMark } from '../utils/seenMarks';

export type Answered = ((answer: number) => unknown) | null;

/** Asks before the starting team loses something. Yes is 1; whoever closes it in another way has said no. */
export abstract class TeamQuestion extends PrefabUIWnd {
  protected abstract readonly no: number;
  private callback: Answered = null;

  protected ask(callback: Answered): void {
    this.callback = callback;
  }

  protected showButtons(mark: SeenMark): void {
    this.click('btn_confirm', () => this.answer(1));
    this.click('btn_cancel', () => this.close());
    restBox(this.need('check_layout'), mark, this.need('btn_confirm'));
  }

  protected answer(answer: number): void {
    const { callback } = this;
    this.callback = null;
    this.close();
    callback?.(answer);
  }

  override destroy(): boolean {
    const { callback } = this;
    // Already null after an answer, so `no` goes out only if none was given.
    this.callback = null;
    const done = super.destroy();
    callback?.(this.no);
    return done;
  }
}
