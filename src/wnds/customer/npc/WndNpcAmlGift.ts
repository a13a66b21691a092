/*
 * Offers a purchase tied to the special guest, with the attribute it adds and its price. The
 * content is filled once the prefab has loaded, from the guest's row and the goods' row. The buy
 * button leads to the store page and closes the window only if that jump reports success.
 * `checkPrompt` is shared with `WndNpcAml`: both call it while being destroyed, before they let go
 * of the actor.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDNpc, CDShopGoods } from '../../../data/excel';
import type { NpcActor } from '../../../data/struct_business';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_BIZNpcType, E_JumpType, E_SpecialGoodsId, E_VipType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';

const { WelfarePrivilege } = E_JumpType;

export class WndNpcAmlGift extends PrefabUIWnd {
  private actor: NpcActor | null = null;

  override init(actor: NpcActor | null = null): void {
    this.actor = actor;
    this.loadUIPrefab('ui/activity/npc_aml_gift', () => {
      // The defaults cover a missing row as well as missing columns, so index 0 can be read below
      // and the text becomes "+0/分".
      const { addPlayerProType = [0], addPlayerProValue = [0] } = CDNpc.getData(E_BIZNpcType.ShanYaoAiMeiLi) ?? {};
      const goods = CDShopGoods.getData(E_SpecialGoodsId.AML);
      fill(this, {
        btn_close: () => this.close(),
        attr_icon: GameIconUtils.getPlayerAttrUrl(addPlayerProType[0]),
        attr_num: `+${addPlayerProValue[0]}/分`,
        btn_buy: () => JumpPageUtils.storePage(WelfarePrivilege, E_VipType.LifetimeVip, (ok) => ok && this.close()),
      });
      // Without a goods row the attribute and the buttons still work; just the price and the
      // tracking are left out.
      if (!goods) return;
      GameItemUtils.showPrice(this.need('price'), this.need('original_price'), goods);
      SDK_Brisal.trackGoods(goods.id);
    });
  }

  override destroy(): boolean {
    checkPrompt(this.actor);
    this.actor = null;
    return super.destroy();
  }
}

/** Her call for the player stays only while he has all the vitality that he can hold. */
export function checkPrompt(actor: NpcActor | null): void {
  // Nothing is decided here: a flag is raised on the guest for its own code to act on. An actor,
  // npc or `aml` that is absent ends it quietly.
  const aml = actor?.npc?.aml;
  if (aml) aml.checkShow = true;
}
