// Gifts that can be bought so often a day, a week, a month, or once and for all. The store and the welfare screen sell them.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_ShopId, E_ShopSubType } from '../../shared/enums';
import { CEShopGoods } from '../../shared/excel_extend/shop';
import { copies } from '../kit/copies';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { byStock, showGoods } from '../kit/goods';

const clock = (ms: number): string => TimerUtils.getTimeDesc(ms, 1);
const days = (ms: number): string => (ms < E_Timer.Day ? clock(ms) : `${Math.ceil(ms / E_Timer.Day)}日`);

/** Sections, when they are filled up again, and how that is told. */
const SECTIONS: readonly { readonly type: E_ShopSubType; readonly title: string; next?(): number; text?(ms: number): string }[] = [
  {
    type: E_ShopSubType.DailyLimitGift,
    title: '每日限购',
    next: () => TimerUtils.getDayZeroTime(ITimer.getServerTime()) + E_Timer.Day,
    text: clock,
  },
  { type: E_ShopSubType.WeeklyLimitGift, title: '每周限购', next: () => TimerUtils.getNextWeekTime(), text: days },
  { type: E_ShopSubType.MonthlyLimitGift, title: '每月限购', next: () => TimerUtils.getNextMonthTime(), text: days },
  { type: E_ShopSubType.PermanentLimitGift, title: '永久限购' },
];

/** The page holds "sections", and the templates "gift_section" and "gift_item". `shown` hears of the goods. */
export function showLimitedGifts(page: SceneNode, shown?: (goodsId: number) => unknown): void {
  const draw = (): void => {
    const player = MyServer.sdPlayer;
    const gifts = SECTIONS.map((section) => {
      const of = (free: boolean) => CEShopGoods.getLimitGiftShop(player, E_ShopId.GiftLimitShop, section.type, free);
      return { ...section, goods: [...of(true), ...of(false)].sort(byStock) };
    });
    copies(
      NodeUtils.need(page, 'sections'),
      NodeUtils.need(page, 'gift_section'),
      gifts.filter(({ goods }) => goods.length),
      showSection,
    );
  };
  const showSection = (box: SceneNode, { title, goods, next, text }: (typeof SECTIONS)[number] & { goods: CDShopGoods[] }): void => {
    fill(box, { section_title: title, refresh_box: !!next });
    if (next) countDown(NodeUtils.need(box, 'refresh_time'), next(), { text, done: draw });
    copies(NodeUtils.need(box, 'gift_list'), NodeUtils.need(page, 'gift_item'), goods, (cell, one) => showGoods(cell, one));
    for (const { id } of goods) shown?.(id);
  };
  follow(page, draw, [ShopMgr, E_ShopMgr.GOODS]);
}
