/*
 * Takes a gift code from the input box and claims it, either by the button or by the enter key,
 * which share one handler. The box's text also decides how the button looks. After a successful
 * claim the box is emptied for the next code; after a failed one the text stays.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { Color, EditBox, TextLabel } from '../../engine';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';

const BRIGHT = new Color(255, 255, 234);
const DARK = new Color(90, 47, 47);

export class WndGiftCode extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/setting/gift_code');
  }

  override initPrefabUI(): void {
    closable(this);
    const box = this.need('code_box', EditBox);
    const redeem = async (): Promise<void> => {
      if (!box.text) SuspendTip.add('请输入兑换码');
      else if (await claim('settings/UseGiftCode', { code: box.text })) box.text = '';
    };
    this.click('btn_confirm', redeem);
    box.onEnter(redeem);
    box.events.push(() => this.showButton(box.text !== ''));
    // Draws the look for an empty box, before anything has been typed.
    this.showButton(false);
  }

  /**
   * Changes only the look: the button's handler stays in place, so redeem() itself has to answer
   * an empty box with a tip.
   */
  private showButton(isReady: boolean): void {
    fill(this, { btn_confirm: `images/common/btn/${isReady ? 'yellow' : 'gray'}` });
    const label = this.need('btn_text', TextLabel);
    label.node.color = isReady ? BRIGHT : DARK;
    label.outline = isReady ? { width: 2, color: DARK } : null;
  }
}
