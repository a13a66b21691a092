// A special guest offers something. What comes of it is the caller's business.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../../data/MyServer';
import type { SBIZNpcDialog } from '../../../data/struct_business';
import { E_BIZNpcType, E_BuyItemType, E_ResBuyMethod } from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { fill } from '../../kit/fill';
import { resIcon } from '../../utils/GameIconUtils';

/**
 * Which purchase stands behind a guest's offer. A guest who is not listed here gets no price on
 * the dialog.
 */
const ACTIONS: Readonly<Record<number, E_BuyItemType>> = {
  [E_BIZNpcType.JianMeiXiaoLiZi]: E_BuyItemType.NpcXLZ,
  [E_BIZNpcType.ShanYaoAiMeiLi]: E_BuyItemType.NpcAML,
};

/**
 * Shows the offer and passes the player's answer to the info's callback: 1 for the confirm button,
 * 0 for a touch outside the main box.
 */
export class WndNpcAdDialog extends PrefabUIWnd {
  /**
   * Held from `init` to `destroy`, which also destroys it, so a caller must not reuse an info
   * after handing it over.
   */
  private info: SBIZNpcDialog | null = null;

  /** The offer belongs to the window from now on. */
  override init(info: SBIZNpcDialog, npcId = 0): void {
    this.info = info;
    this.loadUIPrefab('ui/business/npc_ad_dialog', () => {
      const { title, desc, icon, resUrl, resNum } = info;
      const action = ACTIONS[npcId];
      const price = action ? SDExpendItem.check(MyServer.sdPlayer, action, E_ResBuyMethod.OtherRes) : null;
      // A price is drawn only if the purchase check names a resource to pay with. In the other
      // cases both price nodes are given null.
      const isPriced = !!price?.resId;
      fill(this, {
        title,
        desc,
        icon,
        res_num: resNum,
        res_icon: resUrl || null,
        price_icon: isPriced ? [resIcon(price.resId ?? 0), true] : null,
        price_num: isPriced ? [`${price.resNum}`, true] : null,
        btn_confirm: () => this.answer(1),
      });
      NodeUtils.touchNodesOutside([this.need('main_box')], this, () => this.answer(0));
    });
  }

  /**
   * The callback comes before the close, since closing leads to `destroy`, which drops the info
   * that holds the callback. An info without a callback just closes the window.
   */
  private answer(accepted: number): void {
    this.info?.callBack?.(accepted);
    this.close();
  }

  /**
   * The info is released and forgotten here, so a second call finds null and does not destroy it
   * twice.
   */
  override destroy(): boolean {
    this.info?.destroy();
    this.info = null;
    return super.destroy();
  }
}
