/*
 * Builds the relic activity's full-screen window with four tabs: tasks, the pass and two lists of
 * goods. `init` stores the wanted tab and loads the prefab; `initPrefabUI` then reads the period's
 * row, prepares the goods for the last two tabs and hands the builders to Tabs. The two goods
 * pages share `listGoods`, which draws them again when the shop's goods change.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_RedPointType, E_ServerActivityType } from '../../../shared/enums';
import { CEShopGoods } from '../../../shared/excel_extend/shop';
import { SDShop } from '../../../shared/server_data/SDShop';
import { showGoods, stockOrder } from '../../kit/goods';
import { rows } from '../../kit/rows';
import { countSeason } from '../../kit/season';
import { Tabs } from '../../kit/Tabs';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { RelicPassport } from './RelicPassport';
import { RelicTask } from './RelicTask';
import { periodRow } from './relics';

/**
 * Pairs of button and badge type; tab_4 has no badge.
 */
const BADGES = [
  ['tab_1', [E_RedPointType.RelicGoodsTaskReward]],
  ['tab_2', [E_RedPointType.RelicGoodsPassportReward]],
  ['tab_3', [E_RedPointType.RelicGoodsFreeGift]],
] as const;

export class WndRelicGoodsMain extends PrefabUIWnd {
  override fullScreen = true;

  private tab = 1;

  override init(tab = 1): void {
    // Has to be stored before loading, since `initPrefabUI` opens the tab by this number. It must
    // be one of the keys 1 to 4 given there.
    this.tab = tab;
    this.loadUIPrefab('ui/relic_goods/relic_goods_main');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    countSeason(this, E_ServerActivityType.Relic, {
      text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms, 6)}`,
      over: '活动已结束',
    });
    const { everyDayGoodsId, everyDayGoodsPack, relicShop } = periodRow();
    // The day's single goods come first and the pack last. An id without a row in the table
    // becomes an empty list, which `flatMap` drops, so no gap reaches `listGoods`.
    const ofDay = [...everyDayGoodsId, everyDayGoodsPack].flatMap((id) => CDShopGoods.getData(id) ?? []);
    const ofShop = CEShopGoods.shopGoods.get(relicShop)?.getValues() ?? [];
    const tabs = [
      { key: 1, button: 'tab_1', page: 'page_1', build: RelicTask.initUI },
      { key: 2, button: 'tab_2', page: 'page_2', build: RelicPassport.init },
      { key: 3, button: 'tab_3', page: 'page_3', build: (page: SceneNode) => listGoods(page, ofDay) },
      { key: 4, button: 'tab_4', page: 'page_4', build: (page: SceneNode) => listGoods(page, ofShop) },
    ];
    new Tabs(this, tabs, this.tab);
    for (const [button, badge] of BADGES) RedPointUtils.setRedPoint(this.need(button), [badge]);
    // Opening the window sets the rest mark for today, unless it is already set.
    if (!seenMarks.relicGoods.isResting) seenMarks.relicGoods.restToday();
  }
}

/**
 * The goods are fixed when the window is built, but which of them are shown is decided at each
 * redraw. `filter` returns a new array, so the sorting does not touch the list that was passed in.
 */
function listGoods(page: SceneNode, goods: readonly CDShopGoods[]): void {
  const on = [[ShopMgr, E_ShopMgr.GOODS]] as const;
  // Made once per page, so every redraw sorts with the same comparator.
  const order = stockOrder();
  rows(
    page,
    'scroll_view_root',
    'goods_item',
    () => goods.filter((one) => !SDShop.isSoldOtherwise(MyServer.sdPlayer, one)).sort(order),
    (cell, one) => showGoods(cell, one),
    { on, cellDy: 10, panel: 'main_box' },
  );
}
