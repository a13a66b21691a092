/*
 * Lists a customer's skills with icon and text, without marking which are still locked, and fits
 * the panel to the list.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { customerSkills } from './closeness';

/** For the hint below the skills. */
const HINT_ROOM = 64;
/**
 * Given as the favorability in place of the customer's own, so the texts don't follow the player's
 * progress.
 */
const MAX_FAVOR = 19_000;

export class WndCustomerSkillPreview extends PrefabUIWnd {
  override init(customerId: number): void {
    this.loadUIPrefab('ui/customer/customer_skill_preview', () => {
      closable(this);
      copies(this.need('skill_list'), this.need('skill'), customerSkills(customerId, MAX_FAVOR), (row, { icon, text }) =>
        fill(row, { icon, text: `<color=#512811>${text}</color>` }),
      );
      fitPanel(this.need('main_box'), this.need('skill_list'), HINT_ROOM);
    });
  }
}
