// Refills a resource that comes back with time, as often a day as it may be bought.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { TextLabel } from '../../engine';
import { E_AsyncEvent, E_ResId, E_WeChatShareType } from '../../shared/enums';
import { SDGeneralCount } from '../../shared/server_data/SDGeneralCount';
import { SDRes } from '../../shared/server_data/SDRes';
import { follow, NEW_DAY } from '../kit/follow';
import { deliberate } from '../kit/unhurried';
import { GameItemUtils } from '../utils/GameItemUtils';
import { oneAtATime } from '../utils/oneAtATime';
import { type BuyWay, buyWays, useBuyWay } from './buyWays';

/**
 * Lists the ways to refill one resource and redraws them whenever something they depend on
 * changes. The resource and share type are stored before the prefab is loaded, because everything
 * drawn later reads them. Events and finished purchases all lead to the same update, which builds
 * the rows from scratch, so no row has to be kept in step.
 */
export class WndBuyResDialog extends PrefabUIWnd {
  private resId = 0;
  private shareType = E_WeChatShareType.ResLess;
  /** Each purchase draws the buttons anew. */
  private readonly forDiamonds = deliberate();

  override init(resId: number, shareType = E_WeChatShareType.None): void {
    this.resId = resId;
    this.shareType = shareType || E_WeChatShareType.ResLess;
    this.loadUIPrefab('ui/com/buy_res');
  }

  override initPrefabUI(): void {
    // It mostly comes by a refusal, while the finger goes on tapping.
    blockFirstTaps(this);
    this.click('btn_close', () => this.close());
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    this.need('title', TextLabel).text = `补充${CDItemType.getData(this.resId)?.name ?? ''}`;
    follow(this, () => this.update(), NEW_DAY);
    // Diamonds count as well as the resource itself; changes of anything else leave the rows
    // alone.
    IAsync.on(E_AsyncEvent.PlayerResUpdate, this, (id) => {
      if (id === this.resId || id === E_ResId.Diamond) this.update();
    });
  }

  private update(): void {
    // A purchase may be answered after the player has left.
    if (this.destroyed) return;
    const player = MyServer.sdPlayer;
    GameItemUtils.showRes(this.need('reward_item'), this.resId, null);
    // Without a maximum the amount stands alone: 30 instead of 30/100.
    const cap = SDGeneralCount.getCountRecoverConfig(player, this.resId)?.maxValue;
    this.need('own_num', TextLabel).text = `当前：${SDRes.getResNum(player, this.resId)}${cap ? `/${cap}` : ''}`;
    const list = this.need('way_list');
    // The template for the rows is looked up after this, so it has to lie outside this list.
    list.clearChildren();
    for (const way of buyWays(this.resId)) this.addWay(way);
    NodeUtils.updateLayout(list);
    // Needs the list's new height, hence after its layout: rows of 240 in all make a box of 570.
    this.need('main_box').height = list.height + 330;
    NodeUtils.updateAlignment(this.prefabUINode);
  }

  private addWay(way: BuyWay): void {
    const row = NodeUtils.instantiate(this.need('way_item'));
    row.active = true;
    this.need('way_list').addChild(row);
    Loader.loadDynamicSprite(NodeUtils.need(row, 'icon'), way.icon);
    NodeUtils.need(row, 'amount', TextLabel).text = `+${way.amount}`;
    NodeUtils.need(row, 'left_num', TextLabel).text = `今日剩余${way.left}次`;
    // A way without a price shows its own word in place of the number, and no price icon.
    NodeUtils.need(row, 'btn_word', TextLabel).text = way.price ? `${way.price}` : way.button;
    NodeUtils.need(row, 'price_icon').active = way.price > 0;
    const button = NodeUtils.need(row, 'btn_buy');
    button.gray = way.left === 0;
    const use = (): Promise<void> => useBuyWay(this, this.resId, way, () => this.update(), this.shareType);
    // A used-up way stays visible but grey, and gets no listener. Paid rows share the one guard of
    // the window, which outlasts each redraw; free ones get a new guard with each row.
    if (way.left > 0) Button.addDefaultListener(button, way.price ? this.forDiamonds(use) : oneAtATime(use));
  }
}
