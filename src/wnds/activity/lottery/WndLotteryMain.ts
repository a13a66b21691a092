// The lucky fish: each pack brings a line of a poem, and some lines win when the lottery ends.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { type CDLuckyFishBasic, CDLuckyFishCycle, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_ShopMgr, ShopMgr } from '../../../data/struct';
import { E_GamePlayInfo, E_RedPointType, E_RewardType, E_ServerActivityType } from '../../../shared/enums';
import { CELuckyFishBasic } from '../../../shared/excel_extend/activity';
import { WndComPlayInfo } from '../../com/WndComPlayInfo';
import { countDown } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { contentsOf, isSoldOut } from '../../kit/goods';
import { float, turn } from '../../kit/motions';
import { buy } from '../../kit/requests';
import { showRewards } from '../../kit/rewards';
import { closeWithSeason } from '../../kit/season';
import { Tabs } from '../../kit/Tabs';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { seenMarks } from '../../utils/seenMarks';
import { WndLotteryPoem } from './WndLotteryPoem';

/**
 * One level is in view at a time: the tabs set it, showLevel draws it, and pay buys its goods.
 */
export class WndLotteryMain extends PrefabUIWnd {
  private readonly fish = MyServer.sdPlayer.activityMgr.luckyFishActivity;
  /**
   * Null until a tab has been chosen; showLevel and pay do nothing until then.
   */
  private level: CDLuckyFishBasic | null = null;

  override init(): void {
    this.loadUIPrefab('ui/activity/lottery_main');
  }

  override initPrefabUI(): void {
    fill(this, {
      btn_close: () => this.close(),
      btn_info: () => WndComPlayInfo.open(E_GamePlayInfo.Lottery),
      btn_poem: () => WndLotteryPoem.open(),
      btn_pay: () => this.pay(),
    });
    closeWithSeason(this, E_ServerActivityType.LuckyFish);
    countDown(this.need('open_time'), this.fish.endTime, { text: (ms) => TimerUtils.getTimeDesc(ms) });
    float(this.need('pop_reward'), -15, 2);
    float(this.need('pop_extra'), 10, 2);
    turn(this.need('poem_light'));
    this.showExtra();
    RedPointUtils.setRedPoint(this.need('btn_poem'), [[E_RedPointType.LotteryGetNewPoem]]);
    // Levels are grouped by the id of the running lottery. An id without levels leaves the window
    // without tabs.
    const levels = CELuckyFishBasic.levelMap.get(this.fish.id);
    const tabs = (levels?.getValues() ?? []).map(({ level, goodsId }) => {
      // The layout has to hold a button for every level in the table, named after it: level 2
      // needs `tab_2`.
      fill(this.need(`tab_${level}`), {
        text: `${CDShopGoods.getData(goodsId)?.buyPrice[0] ?? 0}元`,
        tag: `images/uis/lottery/tag_${level}`,
      });
      return { key: level, button: `tab_${level}` };
    });
    new Tabs(this, tabs, 1, (level) => {
      // Must be set before showLevel, which reads the field and takes no argument.
      this.level = levels?.get(level) ?? null;
      this.showLevel();
    });
    // A purchase changes the count that is left and perhaps sells the pack out, so the level in
    // view is drawn again.
    onChange(this.need('main_box'), () => this.showLevel(), [ShopMgr, E_ShopMgr.GOODS]);
    seenMarks.lottery.restToday();
  }

  /** Only one player wins this. */
  private showExtra(): void {
    const { rewardType = [], rewardItem = [] } = CDLuckyFishCycle.getData(this.fish.id) ?? {};
    // Just the first reward counts, and whatever is not an avatar frame is shown as a title. That
    // includes a lottery without a row, whose lists default to empty.
    const isFrame = rewardType[0] === E_RewardType.AvatarFrame;
    fill(this, {
      extra_head: isFrame,
      extra_frame: GameIconUtils.getPlayerHeadFrame(rewardItem[0]),
      extra_title: !isFrame && [GameIconUtils.getPlayerTitle(rewardItem[0]), true],
      extra_word: isFrame ? '专属头像框' : '专属称号',
    });
  }

  private showLevel(): void {
    const { level } = this;
    const goods = CDShopGoods.getData(level?.goodsId);
    // Without a level or its goods, what was drawn before stays.
    if (!level || !goods) return;
    const { stock, id, buyPrice } = goods;
    const isGone = isSoldOut(goods);
    // What is left is the stock less the player's own purchases: 5 in stock and 2 bought leave 3.
    // No record counts as none bought, and the lower bound of 0 keeps the number from turning
    // negative.
    fill(this, {
      reward_icon: GameIconUtils.getResIcon(level.rewardType[0], level.rewardItem[0]),
      reward_num: `x${level.rewardNum[0]}`,
      num_tip: `锦鲤名额：${level.prizeNum}名`,
      left_num: `${Math.max(stock - (MyServer.sdPlayer.shopMgr.getGoods(id)?.buyGoodsCount ?? 0), 0)}次`,
      price: isGone ? '已售罄' : `充点小钱 ￥${buyPrice[0]}`,
    });
    // Set either way on each drawing, so that moving from a sold-out level to one still on sale
    // brings the colour back.
    this.need('btn_pay').gray = isGone;
    showRewards(NodeUtils.need(this.need('main_box'), 'content_list'), contentsOf(goods), { scale: 0.9 });
  }

  private pay(): void {
    if (this.level)
      buy(this.level.goodsId, {}, () => {
        // Marked in the callback handed to buy, not on the tap itself.
        seenMarks.newPoem.value = 1;
      });
  }
}
