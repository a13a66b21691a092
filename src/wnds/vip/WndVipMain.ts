// The player's rank in the fighters' association: what it grants, and how to rise.
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDConstant, CDVipLevel, type CDVipLevelPrivilege } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, E_VipMgr, PlayerInfo, VipMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_ConstantParam, E_RedPointType, E_ResId } from '../../shared/enums';
import { CEVipLevel, CEVipLevelPrivilege } from '../../shared/excel_extend/vip';
import { SDRes } from '../../shared/server_data/SDRes';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { follow } from '../kit/follow';
import { growOver, lowerSheet } from '../kit/growStage';
import { showPrivileges } from '../kit/privileges';
import { ask, buy } from '../kit/requests';
import { rewardsIn, showRewards } from '../kit/rewards';
import { Strip } from '../kit/Strip';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { WndVipDailyReward } from './WndVipDailyReward';

/**
 * Read anew on each call, as are the two helpers below, so redraws and badge checks see the
 * current player data.
 */
const vipExp = (): number => SDRes.getResNum(MyServer.sdPlayer, E_ResId.VipExp);
const reachedLevel = (): number => CEVipLevel.getLevelByExp(vipExp())?.level ?? 0;
const isPackageTaken = (level: number): boolean => MyServer.sdPlayer.vipMgr.getRecvVipPackage(level) > 0;
const outlined = (text: string): string => `<outline color=#291405 width=2><color=#ffffea>${text}</color>`;

export class WndVipMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  /**
   * -1 means that no level was wished for; 0 is a real wish.
   */
  private jumpLevel = -1;

  override init(level = -1): void {
    // Stored before loading, since showLevels reads it when it picks the first level.
    this.jumpLevel = level;
    this.loadUIPrefab('ui/vip/vip_main');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    follow(this.need('top_box'), () => this.showProgress(), E_AsyncEvent.PlayerResUpdate);
    const gift = this.need('daily_gift');
    follow(gift, () => this.showDailyGift(), [VipMgr, E_VipMgr.RECV_TODAY_EXP], [PlayerInfo, E_PlayerInfo.LOGIN_DAYS]);
    // The reward window opens only after the request has returned a truthy answer.
    fill(gift, { '': async () => (await ask('vip/RecvVipLevelDailyExp', {})) && WndVipDailyReward.open() });
    RedPointUtils.setRedPoint(gift, [[E_RedPointType.VipDailyGift]]);
    this.showLevels();
  }

  // ---- progress ----

  private showProgress(): void {
    const exp = vipExp();
    const current = CEVipLevel.getLevelByExp(exp);
    const next = CEVipLevel.getNextLevelByExp(exp);
    // The bar runs to the next level's total; at the top it falls back to the current level's, and
    // to 1 if neither row exists. With 150 points and a next level at 200 it shows 150/200, three
    // quarters full.
    const goal = (next ?? current)?.exp ?? 1;
    const missing = next ? next.exp - exp : 0;
    // Rounded up so that the sum suffices: 25 missing points at 10 per yuan make 3. A missing or
    // zero rate counts as 1, which avoids dividing by zero.
    const yuan = Math.ceil(missing / (CDConstant.getData(E_ConstantParam.MoneyChangeVipPoint)?.param || 1));
    // Built even at the top level, where next is absent, but then missing is 0 and the other text
    // is shown.
    const hint = `再充值<color=#fff073>${yuan}</c>元，即可升级为<color=#fff073>${next?.text}</color>`;
    fill(this, {
      vip_level: current?.level ?? 0,
      vip_desc: current?.text ?? '',
      vip_progress: Math.min(exp / goal, 1),
      progress_num: `${exp}/${goal}`,
      recharge_hint: outlined(missing > 0 ? hint : '已达到最高等级'),
    });
  }

  private showDailyGift(): void {
    const canTake = !TimerUtils.isSameDay(MyServer.sdPlayer.vipMgr.recvTodayExp);
    const icon = this.need('gift_icon');
    fill(this, { gift_icon: canTake, gift_received: !canTake, gift_state: canTake ? '领取经验' : '已领取' });
    // Timers of the icon are cleared on every redraw, before a new blink may start, so the order
    // matters.
    ITimer.clearAll(icon);
    if (canTake) GameItemUtils.showBlinkStar(this.need('gift_star'), icon);
  }

  // ---- levels ----

  /** The wished one, else the lowest whose package waits, else the next one. */
  getPrivilegeShowLevel(): number {
    const current = reachedLevel();
    const next = CEVipLevel.getNextLevelByExp(vipExp())?.level ?? current;
    if (this.jumpLevel >= 0) return this.jumpLevel;
    // Takes the first match in the order of the table's keys. With level 3 reached and only
    // package 1 taken, this gives 2; with all three taken, the result is the next level, or the
    // current one at the top.
    const waiting = CDVipLevel.dataMap.getKeys().find((level) => level > 0 && level <= current && !isPackageTaken(level));
    return waiting ?? next;
  }

  private showLevels(): void {
    const page = this.need('level_page');
    const list = this.need('privilege_list');
    const lower = this.need('lower_box');
    // Measured before the calls below arrange the sheet. It is what the sheet holds besides the
    // list, so show can work out the list's room from the sheet's height: 900 and 600 leave 300,
    // and a sheet of 1100 then gives the list 800.
    const besideList = lower.height - list.height;
    lowerSheet(lower);
    growOver(this.need('figure'), lower);
    fitPanel(page, list);
    const show = (level: number): void => {
      showPrivileges(list, CEVipLevelPrivilege.getShowPrivilegeList(level).sort(WndVipMain.sortList), lower.height - besideList);
      ScrollViewUtils.find(list)?.scrollTo(0, 0);
      showPackage(page, level);
    };
    const strip = new Strip<number>(this.need('type_list'), {
      draw: (cell, level, isChosen) => {
        fill(cell, { level_word: CDVipLevel.getData(level)?.text ?? '', clicked: isChosen });
        // Passed as a function, so the badge can be worked out again after a package is taken,
        // without drawing the cell anew.
        const waits = (): boolean => level > 0 && level <= reachedLevel() && !isPackageTaken(level);
        RedPointUtils.setRedPoint(cell, [[waits]]);
      },
      above: 18,
      chosen: show,
    });
    // The one above the reached level is listed, too.
    const wished = this.getPrivilegeShowLevel();
    // Taking one off the wished level keeps it within the list: with 2 reached and 5 wished, the
    // list is asked for with 4, and 5 is the one above.
    strip.show(CEVipLevelPrivilege.getShowLevel(Math.max(reachedLevel(), wished - 1)), wished);
    // Redraws only the package of the chosen level, so the privilege list keeps its scroll
    // position. The test is against null because level 0 would fail a plain truth test.
    follow(
      page,
      () => strip.item !== null && showPackage(page, strip.item),
      [VipMgr, E_VipMgr.RECV_VIP_PACKAGE],
      E_AsyncEvent.PlayerResUpdate,
    );
  }

  /** New ones first. */
  static sortList(a: CDVipLevelPrivilege, b: CDVipLevelPrivilege): number {
    // Equal newness falls back to ascending id: with 7 new and 3 and 5 not, the order is 7, 3, 5.
    return Number(b.isNew > 0) - Number(a.isNew > 0) || a.id - b.id;
  }
}

function showPackage(page: SceneNode, level: number): void {
  const row = CDVipLevel.getData(level);
  // An unknown level leaves the page as it was.
  if (!row) return;
  const isReached = level <= reachedLevel();
  const button = NodeUtils.need(page, 'btn_receive');
  fill(page, {
    package_title: row.goodsId > 0 ? `${row.text}专享礼包` : '',
    no_package: !row.goodsId,
    btn_receive: [row.goodsId > 0, () => isReached && !isPackageTaken(level) && buy(row.goodsId)],
    receive_word: isPackageTaken(level) ? '已领取' : isReached ? '领 取' : '未达成',
  });
  button.gray = !isReached || isPackageTaken(level);
  showRewards(NodeUtils.need(page, 'reward_list'), rewardsIn(row), { scale: 0.85 });
}
