// What a customer can do once he is as close as can be.
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { customerSkills } from './closeness';

const MAX_FAVOR = 19_000;

export class WndCustomerSkillPreview extends PrefabUIWnd {
  override init(customerId: number): void {
    this.loadUIPrefab('ui/customer/customer_skill_preview', () => {
      closable(this);
      copies(this.need('skill_list'), this.need('skill'), customerSkills(customerId, MAX_FAVOR), (row, { icon, text }) =>
        fill(row, { icon, text: `<color=#512811>${text}</color>` }),
      );
    });
  }
}

WndMgr.register(WndCustomerSkillPreview, E_WndPriority.Normal);
