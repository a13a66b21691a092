// Value gifts. In some the player chooses one thing himself.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { CDFreeSelect, CDGiftBag, type CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { SDK_UMeng } from '../../../sdk/SDK_UMeng';
import { E_FreeGoodsId, E_RedPointType, E_RewardType, E_ShopId } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { isSoldOut } from '../../kit/goods';
import { buy } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { discountText, showPrice } from '../../utils/itemPrices';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import type { WndPrivilegeActivity } from './WndPrivilegeActivity';

/**
 * Horizontal place of select_word once a choice is drawn; without one the word goes back to 0.
 */
const BESIDE_CHOICE = 46;

/**
 * A function and not a stored list, so that both the rows and `update` ask again for the player as
 * he stands at that moment.
 */
const gifts = (): CDShopGoods[] => CEShopGoods.getGiftShopList(MyServer.sdPlayer, E_ShopId.GiftShop);

/** `emptied` comes when the last gift was bought. */
export function showGifts(wnd: WndPrivilegeActivity, page: SceneNode, emptied: () => unknown): void {
  /** The entry that was chosen, by goods. */
  const choices = new Map<number, number>();
  // `draw` names `list` before `rows` has returned it. That works because `list` is read inside
  // the redraw callback, which runs after a pick and not during the first drawing.
  const list = rows(page, 'scroll_view_root', 'gift_item', gifts, draw, { cellDy: 12, panel: 'gift_main' });
  function draw(cell: SceneNode, goods: CDShopGoods): void {
    wnd.expose(goods.id);
    showGift(cell, goods, choices, () => list.show());
  }
  const update = (): void => {
    // Fetched once per change, so that the rows drawn and the test for an empty shop speak of the
    // same goods. `emptied` is held back while the page is not active.
    const left = gifts();
    list.show(left);
    if (!left.length && page.active) emptied();
  };
  onChange(page, update, [ShopMgr, E_ShopMgr.GOODS]);
}

function showGift(cell: SceneNode, goods: CDShopGoods, choices: Map<number, number>, redraw: () => unknown): void {
  const packId = goods.rewardItem;
  // A pack to choose from has its row in CDFreeSelect, a fixed one in CDGiftBag. A choice pack
  // without such a row falls back to CDGiftBag and is then treated as fixed; with no row in either
  // table the cell is left as it was.
  const free = goods.itemType === E_RewardType.SelectGiftPackage ? CDFreeSelect.getData(packId) : null;
  const pack = free ?? CDGiftBag.getData(packId);
  if (!pack) return;
  // The choice is read once per drawing, and btn_buy keeps that value. So `choose` has to redraw
  // after storing an index, or the button would still pay with the old one. Index 0 is a real
  // choice, which is why the tests compare with undefined.
  const choice = choices.get(goods.id);
  const choose = (): void =>
    pages.giftSelect.open(packId, (index) => {
      choices.set(goods.id, index);
      redraw();
    });
  fill(cell, {
    gift_name: pack.giftName,
    gift_pic: GameIconUtils.getGiftSpr(packId),
    gift_bg: GameIconUtils.getGiftBg(pack.giftQuality),
    select_box: [!!free, choose],
    select_word: choice === undefined ? '请选择' : '点击可改',
    tag_off: !free && goods.showRebate > 0,
    discount: discountText(goods),
    btn_buy: () => pay(goods, !!free, choice),
  });
  // The word has the box to itself until there is a choice to show.
  NodeUtils.need(cell, 'select_word').x = choice === undefined ? 0 : BESIDE_CHOICE;
  // The three select arrays run side by side: choice 2 shows selectType[2], selectItem[2] and
  // selectNum[2] as one reward. Without a choice an empty list is passed. A tap on the reward
  // opens the choice again.
  if (free)
    showRewards(
      NodeUtils.need(cell, 'select_list'),
      choice === undefined ? [] : [[free.selectType[choice], free.selectItem[choice], free.selectNum[choice]]],
      { tap: choose },
    );
  // Above the box for the choice, or in the middle where there is none.
  const content = NodeUtils.need(cell, 'content_list');
  content.y = free ? 36 : -14;
  showRewards(content, rewardsOf(pack.rewardItem, pack.rewardNum, pack.itemType));
  const button = NodeUtils.need(cell, 'btn_buy');
  showPrice(NodeUtils.need(button, 'price'), NodeUtils.need(cell, 'original_price'), goods, isSoldOut(goods));
  // The cell may be drawn again, so the badge of an earlier drawing goes first; the free privilege
  // gift then gets a new one.
  RedPointUtils.getBadge(button)?.destroy();
  if (goods.id === E_FreeGoodsId.GiftPrivilegeFree) RedPointUtils.setRedPoint(button, [[E_RedPointType.CanReceiveFreeGift, goods.id]]);
}

/**
 * Sold out is tested before the missing choice, so nobody is asked to choose from goods he can't
 * buy. For a fixed gift `param` stays undefined and is passed on like that.
 */
function pay(goods: CDShopGoods, isFreeChoice: boolean, param?: number): void {
  if (isSoldOut(goods)) SuspendTip.add('已售罄');
  else if (isFreeChoice && param === undefined) SuspendTip.add('请选择一个礼包');
  else
    buy(goods, { param }, () => {
      if (SDK_UMeng.inUse) SDK_UMeng.buryingPay('Great_value_Pack', `gift_${goods.rewardItem}`);
    });
}
