// The offer for first purchases. Each of its sections has three gifts, which pay out on several days, and a box for the money
// paid in all.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { type CDFistPayActivity, CDFistPayActivityBase, CDGiftBag, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { FirstPayActivity, ShopMgr } from '../../../data/struct';
import {
  E_FirstChargeTab,
  E_FirstPaySection,
  E_GameFeature,
  E_HeroConfigId,
  E_MutualExclusionWnd,
  E_RedPointType,
} from '../../../shared/enums';
import { CEFistPayActivity } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { countDown, preciseTime } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { exposures } from '../../kit/goods';
import { turn } from '../../kit/motions';
import { onSale } from '../../kit/Poster';
import { buy, claim } from '../../kit/requests';
import { rewardsOf, showRewards } from '../../kit/rewards';
import type { Strip } from '../../kit/Strip';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { discountText } from '../../utils/itemPrices';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { hasPaid, paidText, runningSections, sectionStrip } from './sections';
import { WndCheapLimitStore } from './WndCheapLimitStore';

const { FirstSection, SecondSection } = E_FirstPaySection;
const { FirstRechargePopup } = E_GameFeature;
/** After the first lost battle of a day, each third one brings the offer again. */
const LOSSES_BETWEEN = 3;

/**
 * Asked by the id of the gift, not by that of its goods.
 */
const isBought = ({ id }: CDFistPayActivity): boolean => SDActivity.isActiveOfFirstPayActivity(MyServer.sdPlayer, id);
/**
 * The log is kept by bag, and a gift has one bag for each of its days.
 */
const isTaken = (bagId: number): boolean => MyServer.sdPlayer.activityMgr.firstPayActivity.getRecvLog(bagId) > 0;
/**
 * Days count from 1, as in showDays. A result of 0 means there is nothing to take, which lets
 * showSection use this function directly as a test in find.
 */
const nextDay = (gift: CDFistPayActivity): number => SDActivity.getFirstPayDayToTake(MyServer.sdPlayer, gift);

/**
 * The static half decides when the offer opens by itself, the instance half draws it. startCheck
 * registers isDue and offer; firstToOpen and battleLoseOpen only raise flags, which offer lowers
 * again as it opens the window. In the window, the strip's choice leads to showSection, which
 * draws the gift tabs, the days, the purchase button, the bundle and the box. Changes in the shop
 * or in the activity come in through renew.
 */
export class WndFirstCharge extends PrefabUIWnd {
  /**
   * A request, not a promise: isDue also wants something left to buy.
   */
  private static wantToOpen = false;
  /**
   * Whether a lost battle raised the request. firstToOpen leaves it as it is, so a loss followed
   * by a return home still counts as a loss until offer or startCheck clears it.
   */
  private static openFromLose = false;
  /** Battles lost since the offer was last asked for. */
  private static needTime = 0;

  private strip!: Strip<number>;
  /** The gift that shows, by section. */
  private readonly chosen = new Map<number, CDFistPayActivity>();
  private readonly trackGoods = exposures();

  /** Once a login: from now on the offer takes part in the turns of what opens by itself. */
  static startCheck(): void {
    WndFirstCharge.needTime = 0;
    if (MyServer.UnUseServer) return;
    if (!isUnlocked(FirstRechargePopup)) {
      // While the feature is locked nothing is registered; a check in each frame waits for it
      // instead. awaitUnlock must clear the loop with the same node and function.
      ITimer.frameLoop(1, WndMgr.gameRunNode, WndFirstCharge.awaitUnlock);
      return;
    }
    // Static fields outlive a login, so a request left from an earlier one is dropped before the
    // offer is registered.
    WndFirstCharge.wantToOpen = WndFirstCharge.openFromLose = false;
    onSale(E_MutualExclusionWnd.FirstCharge, WndFirstCharge.isDue, WndFirstCharge.offer);
  }

  private static awaitUnlock(): void {
    // Being unlocked is not enough: the loop goes on until the mansion page is on top as well.
    if (!isUnlocked(FirstRechargePopup) || !pages.mansion.isOnTop()) return;
    // The loop has to stop here, or every further frame would register the offer again. startCheck
    // now finds the feature unlocked and does not start another loop.
    ITimer.clear(WndMgr.gameRunNode, WndFirstCharge.awaitUnlock);
    WndFirstCharge.startCheck();
    // Must follow startCheck, which has just lowered wantToOpen; in the other order the request
    // would be lost.
    WndFirstCharge.firstToOpen();
  }

  /** Whoever comes home sees it until he has bought the first gift; whoever loses, until nothing is left to buy. */
  private static isDue(): boolean {
    const { sdPlayer } = MyServer;
    // After a loss both sections must be bought out to silence the offer; otherwise the first gift
    // is enough. A player who owns only that gift is thus left alone at home but sees the offer
    // after a loss.
    const isDone = WndFirstCharge.openFromLose
      ? [FirstSection, SecondSection].every((section) => SDActivity.isFirstChargeSectionAllBought(sdPlayer, section))
      : SDActivity.isActiveOfFirstPayActivity(sdPlayer, E_FirstChargeTab.SectionOneFirst);
    return WndFirstCharge.wantToOpen && !isDone;
  }

  private static offer(): void {
    // Lost battles ask for it as long as it has not come without them.
    if (!WndFirstCharge.openFromLose) ButtonActiveUtils.functionPopShow.put(FirstRechargePopup, true);
    // Both flags fall before the window opens, so one request brings one opening and isDue is
    // false until the next.
    WndFirstCharge.wantToOpen = WndFirstCharge.openFromLose = false;
    WndFirstCharge.open();
  }

  static firstToOpen(): void {
    WndFirstCharge.wantToOpen = true;
  }

  /** A chapter's battle was lost. */
  static battleLoseOpen(): void {
    // The first loss of a day finds no mark, sets it and raises the request. The next two bring
    // needTime to 1 and 2 and return; the third reaches 3, raises the request and starts again
    // from 0. Without a new login in between, the requests come at losses 1, 4 and 7. A new login
    // resets the count but not the mark, so three more losses are needed then.
    if (seenMarks.firstChargeLoss.isResting) {
      if (++WndFirstCharge.needTime < LOSSES_BETWEEN) return;
    } else seenMarks.firstChargeLoss.restToday();
    WndFirstCharge.needTime = 0;
    WndFirstCharge.wantToOpen = WndFirstCharge.openFromLose = true;
  }

  override init(): void {
    this.loadUIPrefab('ui/activity/first_charge');
  }

  override initPrefabUI(): void {
    closable(this);
    this.strip = sectionStrip(
      this.need('type_list'),
      'section_icon',
      (section) => (section === SecondSection ? '成 长' : '首 充'),
      () => this.showSection(),
      (cell, section) => RedPointUtils.setRedPoint(cell, [[E_RedPointType.FirstChargeSectionRewardCanReceive, section]]),
    );
    // No done callback is given: at the end the text goes empty, and the window stays until renew
    // finds no section running.
    countDown(this.need('left_time'), GameParamUtils.getFirstChargeCountDown(), {
      text: (ms) => `${preciseTime(ms)}后消失`,
      over: '',
      everyMs: 1,
    });
    // Both lights turn from the start; initSpecialBox later only shows or hides them.
    for (const name of ['one', 'three']) turn(this.need(`${name}_light`));
    this.click('preview', () => pages.weapon.open(0, E_HeroConfigId.GuanYu));
    this.click('btn_cheap', () => {
      this.close();
      WndCheapLimitStore.open();
    });
    const sections = runningSections();
    // With nothing running the first section is shown all the same. At opening the second section
    // is preferred as soon as it runs; later redraws pass no wish.
    this.show(sections.length ? sections : [FirstSection], sections.includes(SecondSection) ? SecondSection : FirstSection);
    onChange(this, () => this.renew(), ShopMgr.TOTAL_EVENT_ID, FirstPayActivity.TOTAL_EVENT_ID);
  }

  /**
   * Runs after every change in the shop or the activity. showSection is called outright, so that
   * days, prices and the box follow the change even when the chosen section stays the same.
   */
  private renew(): void {
    const sections = runningSections();
    if (!sections.length) this.close();
    else {
      this.show(sections);
      this.showSection();
    }
  }

  private show(sections: number[], wish?: number): void {
    fill(this, { type_list: sections.length > 1 });
    this.strip.show(sections, wish);
  }

  private showSection(): void {
    const section = this.strip.item ?? FirstSection;
    const rows = CEFistPayActivity.firstPayActivity.get(section)?.getValues() ?? [];
    // Gifts without a goods row cannot be priced or bought, so they get no tab. A section left
    // without gifts closes the window.
    const gifts = rows.filter(({ goodsId }) => CDShopGoods.getData(goodsId));
    if (!gifts.length) {
      this.close();
      return;
    }
    // The player's own choice comes first, then a gift with a day to take, then one not yet
    // bought, then the first. If A is bought and emptied, B has a day waiting and C is unbought, B
    // is shown. The result is stored, so claiming that day does not make the view jump to another
    // gift.
    const gift = this.chosen.get(section) ?? gifts.find(nextDay) ?? gifts.find((one) => !isBought(one)) ?? gifts[0];
    this.chosen.set(section, gift);
    fill(this, {
      spr_box: section === FirstSection,
      spr_box_advance: section !== FirstSection,
      btn_cheap: ButtonActiveUtils.cheapLimitStoreState(),
    });
    copies(this.need('gift_tabs'), this.need('gift_tab'), gifts, (tab, one) => {
      // The choice is written to the map before the redraw, because showSection reads it from
      // there.
      const choose = (): void => {
        this.chosen.set(section, one);
        this.showSection();
      };
      fill(tab, { clicked: one === gift, text: `${CDShopGoods.getData(one.goodsId)?.buyPrice[0]}元礼包`, '': choose });
      RedPointUtils.setRedPoint(tab, [[E_RedPointType.FirstChargeRewardCanReceive, one.id]]);
    });
    this.showDays(gift);
    this.initPurchaseLayout(section, gift);
    const base = CDFistPayActivityBase.getData(section);
    // The bundle disappears with the first purchase in the section. ask uses the same test to
    // decide whether its warning is still needed.
    fill(this, { bundle: !!base && !SDActivity.isActiveOfFirstPayInSection(MyServer.sdPlayer, section), special_box: !!base });
    if (base) {
      this.showBundle(base);
      this.initSpecialBox(base);
    } else if (DEVELOPMENT) console.error(`FistPayActivityBase can not find:${section}.`);
  }

  private showDays(gift: CDFistPayActivity): void {
    const next = nextDay(gift);
    copies(this.need('day_list'), this.need('day_row'), gift.giftIdArr, (row, bagId, i) => {
      // Days are the 1-based places of the bags. With three bags, the first taken and day 2 next,
      // row 1 is marked as received, row 2 has the button and row 3 has neither. The claim sends
      // this day with the gift's id, not the bag's id.
      const day = i + 1;
      // The empty defaults let a day without a bag row appear with no rewards instead of throwing.
      const { rewardItem = [], rewardNum = [], itemType = [] } = CDGiftBag.getData(bagId) ?? {};
      fill(row, {
        day: `第${StringUtils.numberToChinese(day)}天`,
        received: isTaken(bagId),
        btn_receive: [day === next, () => claim('activity/RecvFirstPayReward', { giftId: gift.id, day })],
      });
      showRewards(NodeUtils.need(row, 'reward_list'), rewardsOf(rewardItem, rewardNum, itemType), { scale: 0.66 });
    });
  }

  private initPurchaseLayout(section: number, gift: CDFistPayActivity): void {
    const goods = CDShopGoods.getData(gift.goodsId);
    const bought = isBought(gift);
    const pay = (): void => buy(gift.goodsId);
    // The test is made at the press, not when the button was drawn. Once the section counts a
    // purchase there is no bundle left to lose, so payment starts at once; before that, only the
    // answer 1 leads to it.
    const ask = (): void => {
      if (SDActivity.isActiveOfFirstPayInSection(MyServer.sdPlayer, section)) pay();
      else WndConfirmDialog.open('提示', '单独购买任意礼包后，打包优惠将消失', (answer) => answer === 1 && pay());
    };
    // A bought gift keeps its button visible, with a handler that does nothing.
    fill(this, { btn_normal: bought ? () => {} : ask, 'btn_normal/text': bought ? '已购买' : `￥${goods?.buyPrice[0]}`, stop: bought });
    // Set in both directions, since the same button serves whichever gift is chosen next.
    this.need('btn_normal').gray = bought;
    this.trackGoods(gift.goodsId);
  }

  private showBundle({ fastGoodsId }: CDFistPayActivityBase): void {
    const goods = CDShopGoods.getData(fastGoodsId);
    if (!goods) return;
    fill(this, {
      btn_advanced: () => buy(goods),
      'btn_advanced/text': `￥${goods.buyPrice[0]}`,
      bundle_tip: `单独购买任意礼包后，${discountText(goods)}优惠将消失`,
    });
    this.trackGoods(fastGoodsId);
  }

  /** The box for the money paid in all. */
  private initSpecialBox(base: CDFistPayActivityBase): void {
    const { section, needPrice } = base;
    const { activityMgr, shopMgr } = MyServer.sdPlayer;
    const isFirst = section === FirstSection;
    // What counts is everything the player has ever paid, not the purchases of this section. With
    // 100 needed, a total of 60.5 shows as 60/100 and a total of 120 as 100/100. The light depends
    // on this alone, not on whether the reward was taken.
    const isReached = shopMgr.totalPay >= needPrice;
    const word = (text: string | number): string => `<color=#ffe066>${text}</color>`;
    fill(this, {
      special_box: [
        activityMgr.firstPayActivity.getPayTotalRewardRecvLog(section) <= 0,
        () => hasPaid(base) && claim('activity/RecvFirstPaySectionReward', { section }),
      ],
      special_text: `限时累充${word(needPrice)}元\n赠送${word(isFirst ? '专属头像框' : '专属称号')}`,
      one: isFirst,
      three: !isFirst,
      one_light: isReached,
      three_light: isReached,
      total: paidText(base),
    });
    // The badge goes on the picture that is visible for this section.
    RedPointUtils.setRedPoint(
      this.need(isFirst ? 'one' : 'three'),
      [[E_RedPointType.FirstChargeCanReceiveExtra, section]],
      FirstRechargePopup,
    );
  }
}
