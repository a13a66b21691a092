// Whether entries that come and go are there now: offers, activities, daily hours. Their badges ask the same questions.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDFistPayActivityBase, CDShopCustomer } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type Building, HeroTask, StreetMgr } from '../../data/struct';
import { type SceneNode, TextLabel } from '../../engine';
import {
  E_ActivityId,
  E_BIZVenueType,
  E_CardPoolType,
  E_FundType,
  E_GameFeature,
  E_HeroConfigId,
  E_LoginActivityType,
  E_ServerActivityType,
  E_ShopId,
  E_ShopSubType,
} from '../../shared/enums';
import { CELoginActivityReward } from '../../shared/excel_extend/activity';
import { CESpecialTraining } from '../../shared/excel_extend/device';
import { CEFistPayActivity, CEShopGoods } from '../../shared/excel_extend/shop';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { SDShop } from '../../shared/server_data/SDShop';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { FeatureUnLockUtils, isUnlocked } from './FeatureUnLockUtils';
import { GameIconUtils } from './GameIconUtils';

export interface MatchTime {
  /** 1: a window opens after the time that is left, 2: the open one ends then. */
  readonly textType: 1 | 2;
  /**
   * Counts down to the next change, in ms: to the opening for type 1, to the end for type 2.
   */
  readonly leftTime: number;
}

/**
 * The Record type makes the compiler ask for an entry for each fund, so a new one cannot be
 * forgotten here.
 */
export const FUND_FEATURES: Readonly<Record<E_FundType, E_GameFeature>> = {
  [E_FundType.BreakStone]: E_GameFeature.BreakStoneFund,
  [E_FundType.PowerRes]: E_GameFeature.BatteryFund,
  [E_FundType.Book]: E_GameFeature.BookFund,
  [E_FundType.Exercise]: E_GameFeature.ExerciseFund,
  [E_FundType.Diamond]: E_GameFeature.DiamondFund,
};
/**
 * Unlike the map above, this list is not checked for completeness. A fund missing here is passed
 * over by the two fund questions below.
 */
export const FUNDS = [E_FundType.BreakStone, E_FundType.PowerRes, E_FundType.Book, E_FundType.Exercise, E_FundType.Diamond];

/** From this level on players find the game's guide among other things. */
const EXPERIENCED_LEVEL = 20;

const canShow = (activity: E_ServerActivityType): boolean => SDActivity.isCanShow(MyServer.sdPlayer, activity);

/**
 * Most methods work out their answer from the player's current state at each call and store
 * nothing. Those that take a node keep it up to date by timers or events tied to that node. The
 * static fields are the exception: they are shared by all callers and last until destroy.
 */
export class ButtonActiveUtils {
  // For the length of a login:
  /** The shop whose task the street's button hints at, 0 when none. */
  static showHeroTaskBuilding = 0;
  /** The street was opened by way of that hint. */
  static fromHint = false;
  /** Halls whose income tip has popped up. */
  static readonly popTipsShowMap = new HashMap<E_BIZVenueType, number>();
  /** Features whose window has popped up by itself. */
  static readonly functionPopShow = new HashMap<E_GameFeature, boolean>();

  /**
   * The maps are emptied in place, as they are readonly and others may hold them. Without this the
   * next login would take tips and windows as already shown.
   */
  static destroy(): void {
    ButtonActiveUtils.showHeroTaskBuilding = 0;
    ButtonActiveUtils.fromHint = false;
    ButtonActiveUtils.popTipsShowMap.clear();
    ButtonActiveUtils.functionPopShow.clear();
  }

  // ---- offers ----

  static fundUnlockState(): boolean {
    return FUNDS.some((fund) => isUnlocked(FUND_FEATURES[fund]));
  }

  static fundShowState(): boolean {
    // Both conditions must hold for the same fund. One unlocked fund and a rank in another that is
    // still locked do not count.
    return FUNDS.some((fund) => isUnlocked(FUND_FEATURES[fund]) && SDActivity.getFundRewardRank(MyServer.sdPlayer, fund) > 0);
  }

  static firstChargeState(): boolean {
    const sections = CEFistPayActivity.firstPayActivity.getKeys();
    // The entry stays while at least one section has something left to receive, and goes when all
    // are done or none is configured.
    return (
      isUnlocked(E_GameFeature.FirstRechargePopup) &&
      sections.some((section) => !SDActivity.isFirstChargeAllReceiveInSection(MyServer.sdPlayer, section))
    );
  }

  static cheapLimitStoreState(): boolean {
    const { sdPlayer } = MyServer;
    // An offer counts once its section has opened, as long as its time is not up and its goods are
    // neither bought nor owned. One such offer is enough.
    const isOffered = ({ section, goodsId }: CDFistPayActivityBase): boolean =>
      SDActivity.getFirstPayOpenTime(sdPlayer, section) > 0 &&
      !SDShop.hasBuyGoods(sdPlayer, goodsId) &&
      !SDShop.isOwned(sdPlayer, goodsId) &&
      !SDActivity.isCheapStoreOutTime(sdPlayer, section);
    return isUnlocked(E_GameFeature.FirstRechargePopup) && CDFistPayActivityBase.dataMap.getValues().some(isOffered);
  }

  static permanentGiftState(): boolean {
    // Shown until the whole group of gifts is sold out.
    return !CEShopGoods.isLimitGiftAllSoldOut(MyServer.sdPlayer, E_ShopId.GiftLimitShop, E_ShopSubType.PermanentLimitGift);
  }

  static rechargeState(): boolean {
    const { sdPlayer } = MyServer;
    const { payDayActivity, dailyPayAmountActivity } = sdPlayer.activityMgr;
    // One of the three activities is enough. The later of the two end times is compared with now,
    // so it does not matter which of them is still running.
    const isPaying =
      SDActivity.isValid(sdPlayer, E_ServerActivityType.PayAmount) ||
      Math.max(payDayActivity.endTime, dailyPayAmountActivity.endTime) > ITimer.getServerTime();
    return isPaying && isUnlocked(E_GameFeature.AccumulatedRecharge);
  }

  /** What is left of the showcase's offer, in ms; 0 without one. */
  static getCustomerShopLockStateLeftTime(): number {
    const { sdPlayer } = MyServer;
    const { id, startTime, endTime } = sdPlayer.shopMgr.customerShopMgr;
    const offer = CDShopCustomer.getData(id);
    const now = ITimer.getFrameTime();
    // The first of two exits with 0: no offer, a locked feature or a start still to come. The
    // second is for goods the player already has.
    if (!offer || !isUnlocked(E_GameFeature.CustomerActivity) || now < startTime) return 0;
    if (SDShop.hasBuyGoods(sdPlayer, offer.shopId) || SDShop.isOwned(sdPlayer, offer.shopId)) return 0;
    // Less than 1 ms counts as nothing, and so does an end already past. Callers can therefore
    // test for more than 0 without getting negative values or fractions at the very end.
    return endTime - now < 1 ? 0 : endTime - now;
  }

  /** Notes the end of the showcase's offer, 0 without one. */
  static getCustomerShopState(endTimes: number[], index: number): void {
    const left = ButtonActiveUtils.getCustomerShopLockStateLeftTime();
    // Now plus what is left gives back the moment of the end. A 0 is stored as it is, and so
    // cannot be mistaken for an end at this moment.
    endTimes[index] = left && left + ITimer.getFrameTime();
  }

  /** Shows the entry with its countdown as long as the offer lasts. */
  static getCustomerShopLockState(entry: SceneNode, endTimes: number[], index: number): void {
    const update = (): void => {
      const left = ButtonActiveUtils.getCustomerShopLockStateLeftTime();
      ButtonActiveUtils.getCustomerShopState(endTimes, index);
      entry.active = left > 0;
      // The countdown is not touched once the offer is over, as the entry is hidden then.
      if (left > 0) NodeUtils.need(entry, 'count_down', TextLabel).text = TimerUtils.getTimeDesc(left, 1);
    };
    // A second call for the same entry would otherwise leave two loops running. It also removes
    // whatever other timers hang on that entry.
    ITimer.clearAll(entry);
    ITimer.loop(E_Timer.Second, entry, update);
    // Done once right away, since the loop brings its first update a second later.
    update();
  }

  // ---- activities ----

  static drawPartyState(pool: E_CardPoolType): boolean {
    // Any pool other than FeastHero is treated as the weapon pool.
    return canShow(pool === E_CardPoolType.FeastHero ? E_ServerActivityType.FeastHeroCardPool : E_ServerActivityType.FeastWeaponCardPool);
  }

  static lotteryState(): boolean {
    return canShow(E_ServerActivityType.LuckyFish);
  }

  static RelicGoodsState(): boolean {
    return isUnlocked(E_GameFeature.RelicGoods) && canShow(E_ServerActivityType.Relic);
  }

  static TimeTreasureState(): boolean {
    return isUnlocked(E_GameFeature.TimeTreasure) && canShow(E_ServerActivityType.HeroEquipDraw);
  }

  static weeklyTaskState(): boolean {
    const { sdPlayer } = MyServer;
    // Two conditions: the activity must be on the player's list, and its happy time must not be
    // used up.
    return !!sdPlayer.activityMgr.getActivity(E_ActivityId.SevenDay_NZ) && SDActivity.getNewServerHappyTime(sdPlayer) > 0;
  }

  static sevenDayLoginState(): boolean {
    const login = MyServer.sdPlayer.activityMgr.getLoginActivity(E_LoginActivityType.SevenDay);
    const days = CELoginActivityReward.rewardMap.get(E_LoginActivityType.SevenDay)?.getKeys() ?? [];
    // All configured days are checked, not just those reached. The entry goes when the last reward
    // has been taken, and is absent without a record of the logins.
    return !!login && days.some((day) => login.getRecvRewardLog(day) <= 0);
  }

  static functionPreviewState(): boolean {
    return !!FeatureUnLockUtils.getShowFunctionPreview(MyServer.sdPlayer);
  }

  /** The online royale finds opponents twice a day. */
  static getPVPChickenActiveTime(): MatchTime {
    const now = ITimer.getServerTime();
    // The windows are given as offsets from midnight, so the day's start is added to each.
    const today = TimerUtils.getDayZeroTime(now);
    const windows = CommonConstant.PVPChickenActiveTime;
    // Relies on the windows standing in order of time, as the first match wins. With windows of 12
    // to 13 and 20 to 21 o'clock, 12:30 gives type 2 with 30 minutes, and 14:00 gives type 1 with
    // 6 hours. At 13:00 sharp the first one counts as closed.
    for (const { startTime, endTime } of windows) {
      if (now < today + startTime) return { textType: 1, leftTime: today + startTime - now };
      if (now < today + endTime) return { textType: 2, leftTime: today + endTime - now };
    }
    // After the last window the countdown runs to the first of tomorrow: in the same example 22:00
    // gives 24 + 12 - 22 = 14 hours. The list must not be empty.
    return { textType: 1, leftTime: today + E_Timer.Day + windows[0].startTime - now };
  }

  // ---- business ----

  /** Whether a hall has anything to train on. */
  static specialTrainingState(venueType: E_BIZVenueType): boolean {
    const venue = MyServer.sdPlayer.business.getVenue(venueType);
    const devices = CESpecialTraining.venueTrainingDevice.get(venueType)?.getKeys() ?? [];
    // The player must have at least one of the hall's training devices. A hall he lacks has no
    // device, and so gives false.
    return isUnlocked(E_GameFeature.Training) && devices.some((deviceId) => venue?.getDevice(deviceId));
  }

  /** Mode 1 shows the guide's button to beginners until it has once been hidden, any other to the experienced. */
  static gameStrategyBtnState(button: SceneNode, mode: number): void {
    const forBeginners = mode === 1;
    const update = (): void => {
      const isExperienced = SDPlayer.getPlayerLevel(MyServer.sdPlayer) >= EXPERIENCED_LEVEL;
      button.active = forBeginners ? isUnlocked(E_GameFeature.GameStrategy) && !isExperienced : isExperienced;
      // Ends the loop at the first lasting state: for beginners when the button is hidden, for the
      // experienced when it appears. Reaching level 20 brings both about.
      if (button.active !== forBeginners) ITimer.clear(button, update);
    };
    ITimer.frameLoop(1, button, update);
    // Must follow the start of the loop. The update may end it at once, which would have no effect
    // if the loop were started afterwards.
    update();
  }

  /** Hints at a hero who asks for something in one of the street's shops. */
  static getHeroTaskHintInStreetBtn(hint: SceneNode): void {
    const update = (): void => {
      const { streetMgr } = MyServer.sdPlayer.business;
      const asking = streetMgr.getBuildingValues().filter(isAsking);
      // The shop chosen before is kept while its hero still asks, so the hint does not jump about
      // with each event.
      const [building = null] = asking.filter(({ id }) => id === ButtonActiveUtils.showHeroTaskBuilding);
      // Otherwise one of the asking shops is drawn at random. If none asks, the shared field goes
      // back to 0, the hero's id is 0 and the hint is hidden.
      const chosen = building ?? MathUtils.getRandomList(asking, 1)?.[0];
      ButtonActiveUtils.showHeroTaskBuilding = chosen?.id ?? 0;
      const heroId = chosen?.heroTask.heroId ?? 0;
      // Ids below StartId get no hint, and neither does anyone while the street is closed.
      hint.active = heroId >= E_HeroConfigId.StartId && SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.Street);
      if (hint.active) Loader.loadDynamicSprite(NodeUtils.need(hint, 'icon'), GameIconUtils.getHeroIcon(heroId));
    };
    // Both are needed: changes to the street bring or remove shops, and changes to a task start or
    // settle a request.
    for (const event of [StreetMgr.TOTAL_EVENT_ID, HeroTask.TOTAL_EVENT_ID]) IAsync.on(event, hint, update);
    update();
  }
}

/**
 * A task that has been set and whose reward is not yet taken. The constant may stand below the
 * class because it is read when an update runs, after the module has loaded.
 */
const isAsking = ({ heroTask }: Building): boolean => heroTask.taskGroupId > 0 && heroTask.recvTime <= 0;
