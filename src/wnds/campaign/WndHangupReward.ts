// What the idle battle has earned since the last time, how fast it earns, and what the month card adds to it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { Chapter, type GameReward, VipMgr } from '../../data/struct';
import { E_GameFeature, E_JumpType, E_RedPointType, E_SubscribeId, E_TaskType, E_VipPrivilegeType, E_VipType } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { SDBattleLevel } from '../../shared/server_data/SDBattleLevel';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { SDReward } from '../../shared/server_data/SDReward';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { resIcon } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { platformOffers } from '../utils/platformOffers';
import { RedPointUtils } from '../utils/RedPointUtils';
import { showHangUpTime } from './hangUpTime';
import { WndHangupQuick } from './WndHangupQuick';

/** Without the month card's tip, and with what the card has added. */
const HEIGHT = 1060;
const TIP_HEIGHT = 50;
/** Of the list: with all the lines that it has room for, and for each line. */
const LIST_HEIGHT = 340;
const LINE_HEIGHT = 118;
const LIST_MARGINS = 22;
const IN_LINE = 5;
const USUAL_SMALL_LEVELS = 10;

const big = StringUtils.getBigNumberShow;

/**
 * Three parts are kept up to date separately: rates and list with the chapter, the month card's
 * section with `VipMgr`. The list and the card's section both change the height of the frame, so
 * each ends in `fitFrame`.
 */
export class WndHangupReward extends PrefabUIWnd {
  /** As the server counts it. */
  private gr!: GameReward;

  override init(earned: GameReward): void {
    // The window keeps a copy of its own, which `destroy` gives up again; the caller's object is
    // not touched.
    this.gr = earned.clone();
    this.loadUIPrefab('ui/reward/hangup_reward');
  }

  override initPrefabUI(): void {
    closable(this);
    follow(this.need('hangup_profit_box'), () => this.showRates(), Chapter.TOTAL_EVENT_ID);
    follow(this.need('scroll_view_root'), () => this.initView(), Chapter.TOTAL_EVENT_ID);
    follow(this.need('privilege_add'), () => this.initPrivilegeAdd(), VipMgr.TOTAL_EVENT_ID);
    showHangUpTime(this.need('time_bg'));
    this.initQuick();
    this.initWeakGuide();
  }

  // ---- how fast ----

  private showRates(): void {
    const player = MyServer.sdPlayer;
    const { chapterId, bossLevel, autoFightIndex } = player.chapter;
    // Stands in for the length of the boss level when the table does not know it.
    const last = CEChapterAuto.getBossLevelLastSmallLevel(chapterId, bossLevel)?.smallLevel ?? USUAL_SMALL_LEVELS;
    // The rates are those of the small level that is being fought, one past the index: index 3
    // reads level 4. After the last one there is no next, so with 10 levels an index of 10 still
    // reads level 10.
    const stage = CEChapterAuto.getConfig(chapterId, bossLevel, Math.min(autoFightIndex + 1, last));
    // What heroes' skills add, by resource. It goes into the rates per minute below, not into
    // those per hour.
    const more = SDHero.getJobSkillForAFKAddRes(player);
    fill(this, {
      label_title: `当前关卡收益效率(${chapterId}-${bossLevel})`,
      max_time_text: `最大挂机时间：${TimerUtils.getTimeDesc(SDManagePrivilege.getMaxAfkTime(player), 5)}`,
    });
    const show = (box: string, ids: readonly number[], rate: (i: number) => string): void => {
      // Goes by the cells in the prefab, not by the ids, so cells left over are hidden. The first
      // one stays even without an id, with no icon and a rate of 0, so the row is never blank.
      for (const [i, cell] of this.need(box).children.entries())
        fill(cell, { '': i === 0 || !!ids[i], icon: ids[i] ? [true, resIcon(ids[i])] : false, num: rate(i) });
    };
    // Without a stage the lists are empty, and both rows fall back to that single cell.
    const { dropItem = [], dropNum = [], dropHourItem = [], dropHourNum = [] } = stage ?? {};
    show('add_info_1', dropItem, (i) => `${big((dropNum[i] ?? 0) + (more.get(dropItem[i]) ?? 0))}/m`);
    show('add_info_2', dropHourItem, (i) => `${big(dropHourNum[i] ?? 0)}/h`);
  }

  // ---- how much ----

  private initView(): void {
    const player = MyServer.sdPlayer;
    // The list shows what the time up to now is worth by the client's own count, while the button
    // goes by `gr`, which was handed over on opening.
    const reward = SDBattleLevel.calcAfkReward(player, SDBattleLevel.getAllowRecvAfkTime(player));
    const hasAny = SDReward.getRewardShowCount(this.gr) > 0;
    // Five to a line and at least one line, so an empty list keeps its frame. 7 kinds need 2 lines
    // and 22 + 2 * 118 = 258; 11 kinds need 3, which would be 376 and is held at 340.
    const lines = Math.max(1, Math.ceil(reward.size() / IN_LINE));
    this.need('list_bg').height = Math.min(LIST_HEIGHT, LIST_MARGINS + lines * LINE_HEIGHT);
    // Has to follow the new height of the list, which it reads.
    this.fitFrame();
    showRewards(this.need('scroll_view_root'), rewardsOf(reward.getKeys(), reward.getValues()), { scale: 0.9, grid: true });
    const button = this.need('btn_receive');
    fill(button, { '': [`images/common/btn/${hasAny ? 'yellow' : 'gray'}`, () => this.doGetReward(hasAny)] });
  }

  private async doGetReward(hasAny: boolean): Promise<void> {
    if (!hasAny) SuspendTip.add('没有可领取奖励');
    // Where the platform offers to tell the player when the store is full again, that takes the tap.
    else if (!platformOffers.subscription(E_SubscribeId.AfkIncomeFull) && (await claim('battle/RecvBattleAfkReward', {}))) this.close();
  }

  private initWeakGuide(): void {
    // With nothing to fetch the quest cannot be done here, so a guide that waits for it is let go
    // instead of pointing at a grey button.
    if (SDReward.getRewardShowCount(this.gr) > 0) weakNode(this.need('btn_receive'), [E_TaskType.AfkRewardCount]);
    else if (GuideWeak.quest?.questType === E_TaskType.AfkRewardCount) GuideWeak.giveUp();
  }

  private initQuick(): void {
    const button = this.click('btn_quick', () => WndHangupQuick.open());
    RedPointUtils.setRedPoint(
      button,
      [[E_RedPointType.QuickHangupCanShare], [E_RedPointType.QuickHangupCanWatchAd]],
      E_GameFeature.HangupQuick,
    );
    weakNode(button, [E_TaskType.FastAutoBattle], { angle: 90 });
  }

  // ---- the month card ----

  private initPrivilegeAdd(): void {
    const player = MyServer.sdPlayer;
    const { vipMgr } = player;
    const ids = vipMgr.getAfkIncomeKeys();
    // Shown in whole hours from one hour on, otherwise in whole minutes, both rounded down: 90
    // minutes read 1小时, 59 and a half read 59分钟.
    const { afkTime } = vipMgr;
    // Two separate questions: whether the month card is valid decides on the tip, whether the
    // income privilege is held decides on the mark and on what the button does.
    const isMonth = SDManagePrivilege.vipIsValid(player, E_VipType.MonthVip);
    const isActive = SDManagePrivilege.hasPrivilege(player, E_VipPrivilegeType.AFKIncome);
    fill(this, {
      vip_valid_tip: isMonth,
      valid_mark: isActive,
      tip_text: `月卡+${SDManagePrivilege.getAddAfkIncomeRate(player) / 100}%`,
      privilege_add: ids.length > 0 && !GameParamUtils.isAuditingVersion,
      count_text: `已累计${afkTime >= E_Timer.Hour ? `${Math.floor(afkTime / E_Timer.Hour)}小时` : `${Math.floor(afkTime / E_Timer.Minute)}分钟`}`,
      btn_text: isActive ? '领 取' : '激活特权领取',
      // With the privilege the button claims what has gathered; without it, it leads to the page
      // where the privilege is to be had.
      btn_activate: () => {
        if (isActive) claim('vip/RecvVipAfkIncome', {});
        else JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, -E_VipType.MonthVip);
      },
    });
    copies(this.need('show_list'), this.need('reward_add'), ids, (cell, id) =>
      fill(cell, { icon: resIcon(id), num: big(vipMgr.getAfkIncome(id) ?? 0) }),
    );
    // Comes after `fill`, because the frame depends on whether the tip and the section are now
    // shown.
    this.fitFrame();
  }

  private fitFrame(): void {
    const [frame, list, tip, section] = ['main_box', 'list_bg', 'vip_valid_tip', 'privilege_add'].map((name) => this.need(name));
    // Takes the full list out of the usual height and puts the real one in. One line (140) without
    // tip and with a hidden section of 200 gives 1060 - 340 + 140 - 200 = 660; a full list with
    // both shown gives 1110.
    frame.height = HEIGHT - LIST_HEIGHT + list.height + (tip.active ? TIP_HEIGHT : 0) - (section.active ? 0 : section.height);
    NodeUtils.updateAlignment(frame);
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // The copy made in `init` ends with the window; the check above keeps it from being destroyed
    // twice.
    this.gr.destroy();
    return super.destroy();
  }
}
