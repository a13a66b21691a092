// Where heroes and weapons are called.
import { ISync } from '../../api/event/ISync';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_LuckDrawInfo, E_LuckDrawMgr, GameReward, LuckDrawInfo, LuckDrawMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { SDKMain } from '../../sdk/SDKMain';
import {
  E_AsyncEvent,
  E_CardPoolType,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Short_2,
  E_LuckDrawCount,
  E_RedPointType,
  E_ResId,
  E_ShopId,
  E_TaskType,
} from '../../shared/enums';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { SDReward } from '../../shared/server_data/SDReward';
import { WndGetReward } from '../com/WndGetReward';
import { held } from '../kit/amounts';
import { countToNext, nextMorning } from '../kit/countDown';
import { fill, orHide } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { turn } from '../kit/motions';
import { skipBox } from '../kit/skipBox';
import { flyIcons } from '../kit/tokens';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { WndStoreMain } from '../store/WndStoreMain';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { DrawCardBase } from './DrawCardBase';
import { showDrawCost } from './drawCost';
import { showPieceChangeTip } from './pieceTip';
import { drawInfo, featuredOf, isLimited, isPoolThere, poolRow } from './pools';
import { showView, viewOf } from './poolViews';
import { WndBuyDrawCoupon } from './WndBuyDrawCoupon';
import { WndDrawPartyRewardInfo } from './WndDrawPartyRewardInfo';
import { WndDrawPointStore } from './WndDrawPointStore';
import { WndDrawSubSelect } from './WndDrawSubSelect';

const { Normal, Special, Special2, NormalWeapon } = E_CardPoolType;
const POOLS = [Normal, Special, Special2, NormalWeapon];
const TEN = 10;
/** For a quest that wants more than one hero, whoever has the coupons draws ten at once. */
const wantsTen = (): boolean => (GuideWeak.quest?.target ?? 0) > 1 && held(E_ResId.DrawCoupon) >= TEN;
/** The integral counts once the coupons have arrived. */
const FLIGHT_MS = 800;
const ICON_SCALE = 0.8;

const promise = (count: number, grade: string, prize: string): string =>
  `再招募<color=#ffe066>${count}</color>次必出<color=#ffe066>${grade}</color>${prize}`;

/**
 * One pool is current at a time. choose changes it and showPool rebuilds what depends on the pool,
 * while showCounts refreshes just the numbers. A draw runs from the button through draw, which may
 * buy coupons first, to reqForDraw, whose callback sends the points and coupons flying when the
 * player has seen the result.
 */
export class WndDrawCardMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  private curCardPoolType = Normal;
  private view: SceneNode | null = null;
  /**
   * Set from request to reply, so that a second click cannot send another draw.
   */
  private isDrawing = false;
  /**
   * The integral on the screen, which may lag behind the player's data until the coupons have
   * landed.
   */
  private shownIntegral = 0;
  /**
   * Answers no until initPrefabUI puts in the function that skipBox returns.
   */
  private skips = (): boolean => false;

  /** The tutorial makes its ten draws in the normal pool. */
  override init(pool: E_CardPoolType = Normal): void {
    // While the normal draw lesson is undone, whatever pool was asked for is ignored; afterwards a
    // pool that isn't there falls back to Normal.
    const isTaught = GuideMain.GUIDE_ENABLE && !GuideMain.isStepDone(E_Guide_Main.Short_2, E_Guide_Short_2.DrawCardInNormal);
    this.curCardPoolType = isTaught || !isPoolThere(pool) ? Normal : pool;
    this.loadUIPrefab('ui/draw_card/draw_card_main');
  }

  override initPrefabUI(): void {
    this.skips = skipBox(this.need('skip_bg'), this.need('skip_tick'), seenMarks.skipDraw);
    const left = guideNode('leave_draw_card', this.need('btn_back'));
    this.click('btn_back', () => {
      this.close();
      left();
    });
    this.showSideButtons();
    this.showIntegralBox();
    for (const pool of POOLS) this.showPoolButton(pool);
    this.bindDraw('btn_one', 'recruit_once', E_LuckDrawCount.OneDraw);
    this.bindDraw('btn_ten', 'recruit_tenth', E_LuckDrawCount.TenDraw);
    const changes = [E_AsyncEvent.PlayerResUpdate, [LuckDrawMgr, E_LuckDrawMgr.LUCK_DRAW_INFO]] as const;
    // Draws and purchases change only the numbers, so only they are redrawn here; a new end time,
    // below, rebuilds the whole pool.
    follow(this.need('stage'), () => this.showCounts(), ...changes);
    // Others are drawn from the next pool.
    onChange(this, () => this.showPool(), [LuckDrawInfo, E_LuckDrawInfo.END_TIME]);
    this.showPool();
  }

  private showSideButtons(): void {
    fill(this, {
      btn_info: () => WndDrawPartyRewardInfo.open(this.curCardPoolType),
      points_box: () => WndDrawPointStore.open(this.curCardPoolType),
      btn_school: [isUnlocked(E_GameFeature.CampGroup), () => pages.heroAdvice.open()],
      btn_gift: [!GameParamUtils.isAuditingVersion && isUnlocked(E_GameFeature.Shop), () => WndStoreMain.open(E_ShopId.StoreLimit)],
    });
    turn(this.need('gift_light'));
    const school = this.need('btn_school');
    // The feature can unlock while the window is open. The check runs each frame and stops once
    // the button is there.
    const look = (): void => {
      school.active = isUnlocked(E_GameFeature.CampGroup);
      if (school.active) ITimer.clear(this, look);
    };
    ITimer.frameLoop(1, this, look);
    if (this.curCardPoolType === Normal)
      RedPointUtils.setRedPoint(this.need('points_box'), [[E_RedPointType.DrawPointStoreCanExchange, Normal]]);
  }

  // ---- the pool that is shown ----

  private choose(pool: E_CardPoolType): void {
    if (pool === this.curCardPoolType) return;
    if (pool === NormalWeapon && !isUnlocked(E_GameFeature.RecruitmentWeapon)) {
      SuspendTip.add('功能暂未解锁');
      return;
    }
    this.curCardPoolType = pool;
    this.showPool();
  }

  private showPool(): void {
    const pool = this.curCardPoolType;
    const isWeapon = pool === NormalWeapon;
    fill(this, {
      bg: `images/uis/draw_card/${isLimited(pool) ? 'bg_limit' : 'ck_bg'}`,
      gift_icon: `images/uis/main/limit_gift/a_${isWeapon ? E_ResId.DrawWeapon : E_ResId.DrawCoupon}`,
      points_box: !isWeapon,
      sub_select: pool === Normal && !GameParamUtils.isAuditingVersion,
    });
    for (const one of POOLS) fill(this.need(`btn_${one}`), { clicked: one === pool });
    this.view?.destroy();
    const template = this.need(viewOf(pool));
    // A copy is shown and the layout's template left alone, so the same pool can be built again
    // later.
    this.view = NodeUtils.instantiate(template);
    this.view.active = true;
    template.parent?.addChild(this.view);
    showView(this.view, pool);
    const { expendItem } = poolRow(pool);
    const { reachedRes, DrawCardFreeCount } = E_RedPointType;
    // Both buttons outlive the pool's view, so their red points have to be set anew for this
    // pool's coupon and free draws.
    RedPointUtils.setRedPoint(this.need('btn_ten'), [[reachedRes, { resId: expendItem, needNum: TEN }]]);
    RedPointUtils.setRedPoint(this.need('btn_one'), [[DrawCardFreeCount, pool]]);
    this.showCounts();
  }

  /** Everything that draws and purchases change. */
  private showCounts(): void {
    const pool = this.curCardPoolType;
    const { expendItem, pointResId, pityNum, bigUpPityNum, dayFreeCount } = poolRow(pool);
    // The promises count down from the pool's limits: with pityNum 10 and drawCardCount 3, the
    // text names 7 more draws. Weapons have no line for the big prize. The countdown to the next
    // free draw shows only when the pool grants daily ones and none is left.
    const { drawCardCount, bigDrawCardCount, freeDrawCount } = drawInfo(pool);
    const isWeapon = pool === NormalWeapon;
    fill(this, {
      diamond_num: StringUtils.getBigNumberShow(held(E_ResId.Diamond)),
      coupon_icon: resIcon(expendItem),
      coupon_num: StringUtils.getBigNumberShow(held(expendItem)),
      point_icon: orHide(pointResId ? resIcon(pointResId) : null),
      point_num: held(pointResId),
      tip_big: orHide(isWeapon ? null : promise(bigUpPityNum - bigDrawCardCount, 'SS', '格斗家')),
      tip: isWeapon ? promise(pityNum - drawCardCount, 'S级及以上', '武器') : promise(pityNum - drawCardCount, 'S', '以上格斗家'),
      free_time: dayFreeCount > 0 && freeDrawCount <= 0,
    });
    const isFree = freeDrawCount > 0;
    showDrawCost(this.need('btn_ten'), expendItem, TEN);
    // The last argument is true for a free draw even with no coupon held; otherwise it takes at
    // least one.
    showDrawCost(this.need('btn_one'), expendItem, 1, isFree ? '免 费' : 'x1', isFree || held(expendItem) > 0);
    countToNext(this.need('free_time'), nextMorning, (ms) => `下次免费：${TimerUtils.getTimeDesc(ms, 1)}`);
  }

  private showPoolButton(pool: E_CardPoolType): void {
    const button = this.need(`btn_${pool}`);
    Button.addDefaultListener(button, () => this.choose(pool));
    const { reachedRes, DrawCardFreeCount, DrawCardSubSelectReach } = E_RedPointType;
    const heroId = isLimited(pool) ? (featuredOf(pool)[0]?.rewardId ?? 0) : 0;
    if (isLimited(pool)) {
      // A limited pool may be absent, and then its button is hidden.
      button.active = isPoolThere(pool);
      fill(button, { head: GameIconUtils.getHeroIcon(heroId), score: orHide(GameIconUtils.getHeroScoreSpr(heroId)) });
    } else if (pool === Normal) {
      const canDraw = [reachedRes, { resId: E_ResId.DrawCoupon, needNum: TEN }] as const;
      RedPointUtils.setRedPoint(button, [canDraw, [DrawCardSubSelectReach], [DrawCardFreeCount, Normal]]);
      const heroQuests = [E_TaskType.DrawCardCount, E_TaskType.TenDrawCardCount];
      // The hint belongs on this button only while another pool is open; once Normal is shown, the
      // draw buttons take over through bindDraw.
      weakNode(button, heroQuests, { test: () => this.curCardPoolType !== Normal });
    } else {
      if (!isUnlocked(E_GameFeature.RecruitmentWeapon)) FeatureUnLockUtils.lock(button);
      const canDraw = [reachedRes, { resId: E_ResId.DrawWeapon, needNum: TEN }] as const;
      RedPointUtils.setRedPoint(button, [canDraw, [DrawCardFreeCount, NormalWeapon]], E_GameFeature.RecruitmentWeapon);
      weakNode(button, [E_TaskType.DrawWeapon, E_TaskType.DrawWeaponByTen], { test: () => this.curCardPoolType !== NormalWeapon });
    }
  }

  // ---- the hero of one's choice ----

  private showIntegralBox(): void {
    turn(this.need('select_light'));
    this.click('sub_select', () => WndDrawSubSelect.open());
    RedPointUtils.setRedPoint(this.need('sub_select'), [[E_RedPointType.DrawCardSubSelectReach]]);
    this.showIntegral();
    // What draws add waits for its coupons to arrive; what a hero has cost goes at once.
    const { luckDrawMgr } = MyServer.sdPlayer;
    // With 80 shown, a rise to 90 is left for flyItem to show, while a drop to 30 is drawn
    // immediately.
    const showLoss = (): unknown => luckDrawMgr.heroDrawIntegral < this.shownIntegral && this.showIntegral();
    onChange(this.need('sub_select'), showLoss, [LuckDrawMgr, E_LuckDrawMgr.HERO_DRAW_INTEGRAL]);
  }

  private showIntegral(): void {
    const { heroDrawIntegral } = MyServer.sdPlayer.luckDrawMgr;
    const needed = CommonConstant.HeroDrawIntegralExchange;
    this.shownIntegral = heroDrawIntegral;
    // The bar stops at full while the number goes on: 120 with 100 needed gives a bar of 1 and the
    // text 120/100.
    fill(this, { select_progress: Math.min(heroDrawIntegral / needed, 1), select_num: `${heroDrawIntegral}/${needed}` });
    const area = this.need('star_area');
    // Blinking left from an earlier call would pile up with the new one, or go on after the
    // integral has dropped below what is needed.
    ITimer.clearAll(area);
    if (heroDrawIntegral >= needed) GameItemUtils.showBlinkStar(this.need('star'), area, 700);
  }

  // ---- drawing ----

  private bindDraw(name: string, lesson: string, size: E_LuckDrawCount): void {
    // Lessons draw from the normal pool.
    const clicked = guideNode(lesson, this.need(name), () => this.choose(Normal));
    const isTen = size === E_LuckDrawCount.TenDraw;
    // Lets a quest hint rest on this button, but only while the pool that the quest needs is the
    // current one.
    const serve = (questType: E_TaskType, pool: E_CardPoolType, isWanted = (): boolean => true): void =>
      weakNode(this.need(name), [questType], { test: () => this.curCardPoolType === pool && isWanted() });
    // This quest fits both buttons, and the comparison picks exactly one: a target of 10 with 12
    // coupons points to ten draws, with 4 coupons to single ones.
    serve(E_TaskType.DrawCardCount, Normal, () => wantsTen() === isTen);
    serve(isTen ? E_TaskType.DrawWeaponByTen : E_TaskType.DrawWeapon, NormalWeapon);
    if (isTen) serve(E_TaskType.TenDrawCardCount, Normal);
    this.click(name, () => {
      // Read before clicked(), which may move the lesson on and so change the name that is
      // awaited.
      const isGuided = GuideLight.listenEventName === lesson;
      clicked();
      this.draw(size, isGuided);
    });
  }

  /** Coupons that are missing are bought first. */
  private draw(size: E_LuckDrawCount, fromGuide: boolean): void {
    const pool = this.curCardPoolType;
    const { expendItem, drawGoods } = poolRow(pool);
    const isOne = size === E_LuckDrawCount.OneDraw;
    // A function, since coupons may change while the buying window is open: it is asked again at
    // the yes. Ten draws with 7 held lack 3.
    const lack = (): number => (isOne ? 1 : TEN) - held(expendItem);
    const missing = lack();
    // Only the single draw can be free, and a free one goes through with no coupon.
    if (missing <= 0 || (isOne && drawInfo(pool).freeDrawCount > 0)) {
      this.reqForDraw(size, fromGuide);
      return;
    }
    const buy = (): void => {
      const request = { goodsId: drawGoods, currencyType: CDShopGoods.getData(drawGoods)?.currencyType[0] ?? 0, buyCount: missing };
      SDKMain.pay(request, (reply) => {
        // The reply can come after the window is closed. Then the goods are shown as a reward,
        // since there is no screen left to draw on. Otherwise the pool of the purchase is passed
        // on, as the player may have switched meanwhile.
        if (this.destroyed) WndGetReward.openIfNetRewardNotEmpty(reply);
        else if (reply.isSucc) this.reqForDraw(size, fromGuide, pool);
      });
    };
    // If 3 were missing when the price was shown and 2 are at the yes, draw starts over with the
    // new number; with the same 3 it buys.
    if (seenMarks.buyDrawCoupon.isResting) buy();
    // Some may have come or gone since the player was told the price.
    else WndBuyDrawCoupon.open(pool, size, () => (lack() === missing ? buy() : this.draw(size, fromGuide)));
  }

  async reqForDraw(size: E_LuckDrawCount, fromGuide = false, pool = this.curCardPoolType): Promise<void> {
    if (this.isDrawing) return;
    this.isDrawing = true;
    // Works in two steps: reqDraw hands over the reply at once, and the inner function runs later,
    // when the player has seen all. By then the window may be gone, and nothing more is shown.
    const result = await DrawCardBase.reqDraw(pool, size, this.skips(), (drawn) => (again = [], isWeapon = false) => {
      if (this.destroyed) return;
      const reward = GameReward.create();
      SDReward.loadFromNet(reward, drawn);
      showPieceChangeTip(this, again, isWeapon, reward);
      reward.destroy();
      this.flyPoint();
      if (pool === Normal) this.flyItem();
    });
    // Also reached after a refusal, which comes back as null, so the player can try again.
    this.isDrawing = false;
    // Only a draw begun from the lesson reports back, with false for a refusal, and only while the
    // guide is still running.
    if (!fromGuide || !GuideMain.GUIDE_ENABLE || !GuideMain.guideState.inGuide) return;
    const lesson = size === E_LuckDrawCount.OneDraw ? 'recruit_once_result' : 'recruit_tenth_result';
    ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, lesson, !!result);
  }

  flyPoint(): void {
    const { pointResId } = poolRow(this.curCardPoolType);
    if (pointResId) flyIcons(this.need('from_node'), this.need('points_box'), resIcon(pointResId), ICON_SCALE);
  }

  flyItem(): void {
    const box = this.need('sub_select');
    flyIcons(this.need('from_node'), box, resIcon(poolRow(Normal).expendItem), ICON_SCALE);
    // Shows the gain at the end of the flight; until then showLoss has left the old number
    // standing.
    ITimer.once(FLIGHT_MS, box, () => this.showIntegral());
  }
}
