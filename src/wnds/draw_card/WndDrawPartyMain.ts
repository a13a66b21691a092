// A feast: draws from its own pool, with a ranking, tasks, gifts and a store for the points.

import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDItemType, CDPlayerWeapon } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_LuckDrawInfo, LuckDrawInfo } from '../../data/struct';
import { E_AsyncEvent, E_CardPoolType, E_LuckDrawCount, E_RedPointType, E_ResId, E_ShopId } from '../../shared/enums';
import { WndComPlayInfo } from '../com/WndComPlayInfo';
import { held } from '../kit/amounts';
import { fill, orHide } from '../kit/fill';
import { follow } from '../kit/follow';
import { float } from '../kit/motions';
import { lookUp } from '../kit/requests';
import { countSeason } from '../kit/season';
import { skipBox } from '../kit/skipBox';
import { flyIcons } from '../kit/tokens';
import { WndStoreMain } from '../store/WndStoreMain';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { DrawCardBase } from './DrawCardBase';
import { showDrawCost } from './drawCost';
import { partyOf } from './parties';
import { drawInfo, featuredOf, poolRow } from './pools';
import { WndDrawPartyGift } from './WndDrawPartyGift';
import { WndDrawPartyRank } from './WndDrawPartyRank';
import { WndDrawPartyReward } from './WndDrawPartyReward';
import { WndDrawPartyRewardInfo } from './WndDrawPartyRewardInfo';
import { WndDrawPartyTask } from './WndDrawPartyTask';
import { WndDrawPointStore } from './WndDrawPointStore';

const { FeastHero, FeastWeapon } = E_CardPoolType;
/**
 * Shared by the heroes and the weapon, so that both kinds of feast move alike.
 */
const RISE = 50;
const RISE_SECONDS = 1.5;

/**
 * Everything shown follows from the pool given to init: partyOf names the activity, the art and
 * the rules, poolRow the price item and the pity limit. The fixed parts are filled first; the
 * buttons, the followed values and the rank are set up only while the activity has an end time.
 */
export class WndDrawPartyMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  private pool = FeastHero;

  override init(pool: E_CardPoolType): void {
    this.pool = pool;
    // Shared state outside the window: it names this pool for as long as the window lives, and
    // destroy sets it back to 0.
    JumpPageUtils.curCardPoolType = pool;
    this.loadUIPrefab('ui/draw_card/draw_party_main');
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Cleared only when the base class has really destroyed the window; a call that returns false
    // leaves the pool in place.
    if (done) JumpPageUtils.curCardPoolType = 0;
    return done;
  }

  override initPrefabUI(): void {
    const { pool } = this;
    const { activity, art } = partyOf(pool);
    const { expendItem } = poolRow(pool);
    // Filled before the check of the end time below, so the back button works even when the feast
    // isn't running.
    fill(this, {
      btn_back: () => this.close(),
      bg: `images/uis/draw_party/bg_${art}`,
      title: `images/uis/draw_party/title_${art}`,
      tip_spr: `images/uis/draw_party/pic_${art}1`,
      draw_point_tip: `${CDItemType.getData(expendItem)?.name ?? ''}会在活动结束后清空，请尽快使用`,
    });
    // Missing activity info counts as an end time of 0, the same as a feast that isn't running.
    const endTime = MyServer.sdPlayer.activityMgr.getActivityInfo(activity)?.endTime ?? 0;
    this.need('left_time_box').active = endTime > 0;
    // Without an end time the window stops at its background, title and tip: no countdown, no
    // buttons for drawing, and no request for the rank.
    if (endTime <= 0) return;
    countSeason(this, activity, { text: (ms) => `剩余时间：${TimerUtils.getTimeDesc(ms)}`, over: '活动已到期' });
    if (pool === FeastWeapon) this.showWeapon();
    else this.showHeroes();
    this.bindButtons();
    // Draws left until the pity limit: with a pityNum of 60 and 45 draws made, 15 is shown. It is
    // worked out anew when the count of draws changes.
    follow(this.need('tips_layout'), () => fill(this, { count: poolRow(pool).pityNum - drawInfo(pool).drawCardCount }), [
      LuckDrawInfo,
      E_LuckDrawInfo.DRAW_CARD_COUNT,
    ]);
    follow(this.need('res_bar'), () => this.showPurse(), E_AsyncEvent.PlayerResUpdate);
    // Not awaited: the rest of the window is ready while the rank is still on its way.
    this.showRank();
  }

  private showHeroes(): void {
    const box = this.need('hero_show');
    const featured = featuredOf(this.pool);
    fill(this, { hero_show: true, weapon_show: false, hero: true, weapon: false });
    // The layout decides how many slots there are. With three slots and two featured heroes the
    // third gets the id 0 and is hidden; heroes beyond the last slot aren't shown.
    for (const [i, slot] of box.children.entries()) {
      const heroId = featured[i]?.rewardId ?? 0;
      slot.active = heroId > 0;
      if (!heroId) continue;
      const look = (): void => pages.hero.open(heroId, [], 0, true);
      fill(slot, {
        '': [GameIconUtils.getDrawPartyHeroSpr(heroId), look],
        name_spr: [GameIconUtils.getDrawPartyHeroSpr(heroId, 'name'), look],
        'score?': orHide(GameIconUtils.getHeroScoreSpr(heroId)),
      });
      // The last slot gets an offset of 0.2, so it doesn't move in step with the others.
      float(slot, RISE, RISE_SECONDS, i === box.children.length - 1 ? 0.2 : 0);
    }
  }

  private showWeapon(): void {
    // Only the first featured entry counts here. If there is none, the id is 0 and the name falls
    // back to an empty text.
    const weaponId = featuredOf(this.pool)[0]?.rewardId ?? 0;
    const look = (): void => pages.weapon.open(weaponId, 0);
    fill(this, {
      hero_show: false,
      weapon_show: true,
      hero: false,
      weapon: [CDPlayerWeapon.getData(weaponId)?.name ?? '', true],
      pic_weapon: [GameIconUtils.getWeaponShowSpr(weaponId), look],
      name_weapon: [CDPlayerWeapon.getData(weaponId)?.name ?? '', look],
      'weapon_show/score': orHide(GameIconUtils.getWeaponScoreSpr(weaponId)),
    });
    float(this.need('pic_weapon'), RISE, RISE_SECONDS);
  }

  private bindButtons(): void {
    const { pool } = this;
    const { DrawPointStoreCanExchange, DrawPartyActiveTask, DrawPartyActivityTask } = E_RedPointType;
    // Rank and reward go through reqToOpen because they need an answer from the server before they
    // can open; the others open at once with what is known here.
    fill(this, {
      btn_rank: () => WndDrawPartyRank.reqToOpen(pool),
      btn_reward: () => WndDrawPartyReward.reqToOpen(pool),
      btn_info: () => WndDrawPartyRewardInfo.open(pool),
      btn_task: () => WndDrawPartyTask.open(pool),
      btn_gift: () => WndDrawPartyGift.open(pool),
      btn_what: () => WndComPlayInfo.open(partyOf(pool).rules),
      btn_add: () => WndStoreMain.open(E_ShopId.CashShop),
      draw_point: () => WndDrawPointStore.open(pool),
    });
    for (const name of ['btn_task', 'btn_gift']) GameItemUtils.showBtnLightOut(this.need(name));
    // Joins the two marks that WndDrawPartyTask puts on its tabs one by one, so this button stands
    // for both.
    RedPointUtils.setRedPoint(this.need('btn_task'), [
      [DrawPartyActiveTask, pool],
      [DrawPartyActivityTask, pool],
    ]);
    const points = this.need('draw_point');
    RedPointUtils.setRedPoint(points, [[DrawPointStoreCanExchange, pool]]);
    // Registered with the points node as its owner, which is also where the icons fly to; they
    // start at from_node.
    IAsync.on(E_AsyncEvent.FlyDrawPoint, points, () => flyIcons(this.need('from_node'), points, resIcon(E_ResId.FeastDrawPoint)));

    // Gives back a function that is asked on each tap, so ticking the box counts for the very next
    // draw.
    const skips = skipBox(this.need('skip_bg'), this.need('one_key_flag'), seenMarks.skipPartyDraw);
    for (const button of this.need('draw_btn_bar').children) {
      // The size comes from the button's name: btn_1 is a single draw, and any other number, such
      // as btn_10, is sent as TenDraw. Renaming these nodes in the layout changes what they do.
      const size = countOf(button.name) === 1 ? E_LuckDrawCount.OneDraw : E_LuckDrawCount.TenDraw;
      fill(button, { '': () => DrawCardBase.reqDraw(pool, size, skips()) });
    }
  }

  private showPurse(): void {
    const { expendItem } = poolRow(this.pool);
    fill(this, {
      diamond: StringUtils.getBigNumberShow(held(E_ResId.Diamond)),
      coupon_icon: resIcon(expendItem),
      coupon_num: StringUtils.getBigNumberShow(held(expendItem)),
      'draw_point/num': StringUtils.getBigNumberShow(held(E_ResId.FeastDrawPoint)),
    });
    // The costs are drawn again with every change of the purse, for the count in the button's
    // name: btn_10 asks for the price of 10.
    for (const button of this.need('draw_btn_bar').children) showDrawCost(button, expendItem, countOf(button.name));
  }

  private async showRank(): Promise<void> {
    // Stands until the answer is there, and stays if none comes.
    fill(this, { rank_text: '——' });
    // Only the player's own place is used here, so the request asks for the list to be left out.
    const reply = await lookUp('rank/GetRankList', { type: partyOf(this.pool).activity, hideRankList: true });
    // The window can be closed during the wait, and its nodes must not be filled after that.
    if (!reply || this.destroyed) return;
    // A missing entry counts as 0, and 0 means not listed.
    const rank = reply.myRank?.rank ?? 0;
    fill(this, { rank_text: rank > 0 ? `排名:${rank}` : '未上榜' });
  }
}

/** "btn_10" draws ten times. */
export const countOf = (name: string): number => Number(name.split('_')[1]);
