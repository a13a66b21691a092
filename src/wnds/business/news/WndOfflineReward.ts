// What the business has earned while the player was away. It is asked for when he comes home and after each reconnection, and
// waits for its turn among the windows that open by themselves.
import { ISync } from '../../../api/event/ISync';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { GameReward, VipMgr } from '../../../data/struct';
import {
  E_MutualExclusionWnd,
  E_PlayAdType,
  E_ResBuyMethod,
  E_ResId,
  E_ShopId,
  E_SyncEvent,
  E_VipPrivilegeType,
  E_VipType,
  E_WeChatShareType,
} from '../../../shared/enums';
import { CEVipPrivilege } from '../../../shared/excel_extend/vip';
import { SDAd } from '../../../shared/server_data/SDAd';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { SDReward } from '../../../shared/server_data/SDReward';
import { WndPrivilegeActivity } from '../../activity/privilege/WndPrivilegeActivity';
import { closable } from '../../kit/closable';
import { earnExtra, extraWay } from '../../kit/extras';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { maySell } from '../../kit/Poster';
import { claim } from '../../kit/requests';
import { resIcon } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';

const SLOTS = { coin: E_ResId.Coin, book: E_ResId.Book, battery: E_ResId.EnergyShards };
/** The pause before a failed search is repeated doubles from the first to the second. */
const [RETRY_MS, LONGEST_RETRY_MS] = [618, 30_000];
const big = StringUtils.getBigNumberShow;

export class WndOfflineReward extends PrefabUIWnd {
  /** Found, and waiting for its turn. */
  private static offlineReward: GameReward | null = null;
  /** The server has told of this login's income, or that there is none. */
  private static isKnown = false;
  /** The search that was begun last, while it is on its way. The answers of earlier ones are out of date. */
  private static search: object | null = null;
  /** Searches that have failed in a row. */
  private static failures = 0;
  private gr: GameReward | null = null;

  /** Once per login. */
  static startCheck(): void {
    if (MyServer.UnUseServer) return;
    WndOfflineReward.search = null;
    WndOfflineReward.isKnown = false;
    WndOfflineReward.failures = 0;
    WndOfflineReward.destroyOfflineReward();
    ISync.on(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndMgr.gameRunNode, (turn) => {
      if (turn === E_MutualExclusionWnd.OfflineReward && pages.mansion.isOnTop()) WndOfflineReward.takeTurn();
    });
  }

  /** It comes before all others, but a failing server holds nobody back. */
  private static takeTurn(): void {
    const { offlineReward, search, failures } = WndOfflineReward;
    if ((search || !WndOfflineReward.isKnown) && !failures) WndUtils.checkMutualExclusionWndPauseCount++;
    if (search || !offlineReward) return;
    WndOfflineReward.open(offlineReward);
    WndOfflineReward.destroyOfflineReward();
  }

  /** With `force` beside a search that is on its way: its connection may be gone. */
  static async reqOfflineReward(force = false): Promise<void> {
    const { wsClient } = MyServer;
    if (!wsClient || WndMgr.isWindowsInStack(WndOfflineReward) || (WndOfflineReward.search && !force)) return;
    const login = WndMgr.gameRunNode;
    const search = {};
    if (force) WndOfflineReward.failures = 0;
    ITimer.clear(login, searchAgain);
    WndOfflineReward.search = search;
    const reply = await wsClient.callApi('business/SearchOfflineIncome', {});
    if (search !== WndOfflineReward.search) return;
    WndOfflineReward.search = null;
    if (login !== WndMgr.gameRunNode) return;
    if (!reply.isSucc) {
      ITimer.once(Math.min(RETRY_MS * 2 ** WndOfflineReward.failures++, LONGEST_RETRY_MS), login, searchAgain);
      return;
    }
    WndOfflineReward.failures = 0;
    WndOfflineReward.isKnown = true;
    WndOfflineReward.destroyOfflineReward();
    const found = GameReward.create();
    SDReward.loadFromNet(found, reply.res);
    if (SDReward.isEmpty(found) || WndMgr.isWindowsInStack(WndOfflineReward)) {
      found.destroy();
      return;
    }
    WndOfflineReward.offlineReward = found;
    WndUtils.payNext();
  }

  static destroyOfflineReward(): void {
    WndOfflineReward.offlineReward?.destroy();
    WndOfflineReward.offlineReward = null;
  }

  override init(reward: GameReward): void {
    this.gr = reward.clone();
    this.loadUIPrefab('ui/business/offline_reward');
    WndUtils.existWndList.push(this);
  }

  override initPrefabUI(): void {
    closable(this, 'main_box', () => this.leave());
    follow(this, () => this.showTime(), VipMgr);
    const way = extraWay();
    for (const [name, resId] of Object.entries(SLOTS)) {
      const amount = this.gr?.getRes(resId) ?? 0;
      fill(this.need(name), {
        '': amount > 0,
        icon: resIcon(resId),
        num: big(amount),
        more: !!way,
        more_num: big(Math.floor(SDAd.getOfflineIncome(amount))),
      });
    }
    const method = way === 'share' ? E_ResBuyMethod.Share : E_ResBuyMethod.AD;
    const earnMore = (): void => earnExtra(this, E_PlayAdType.OfflineReward, E_WeChatShareType.OfflineReward, () => this.take(method));
    const rate = (SDAd.getOfflineIncome(100) - SDAd.getOfflineIncome(0) - 100).toFixed(0);
    fill(this, {
      btn_receive: () => this.take(E_ResBuyMethod.Free),
      btn_more: [!!way, earnMore],
      'btn_more/text': way === 'share' ? '分 享' : '获取更多',
      add_rate: `+${rate}%`,
    });
  }

  private showTime(): void {
    const { sdPlayer } = MyServer;
    const { LifetimeVip } = E_VipType;
    const most = SDManagePrivilege.getMaxOfflineIncomeTime(sdPlayer);
    const [privilege] = CEVipPrivilege.privilegeType.get(LifetimeVip)?.get(E_VipPrivilegeType.OfflineIncome)?.getValues() ?? [];
    fill(this, {
      away_time: TimerUtils.getTimeDesc(sdPlayer.business.offlineIncomeTime, 6),
      progress: SDBusiness.getOfflineIncomeTime(sdPlayer) / (most || 1),
      max_time: `离线收益上限：${+(most / E_Timer.Hour).toFixed(1)}小时`,
      privilege_box: maySell(),
      privilege_text: privilege && `离线收益永久+${privilege.param[0] / 100}%`,
      btn_open: [
        !SDManagePrivilege.vipIsValid(sdPlayer, LifetimeVip),
        () => {
          // It would lie under this window. The income stays with the server until it is taken.
          this.close();
          WndPrivilegeActivity.open(E_ShopId.PrivilegeShop, LifetimeVip);
          searchAgain();
        },
      ],
    });
  }

  private async take(buyMethod: E_ResBuyMethod): Promise<void> {
    // It can be had in one way only.
    if (await claim('business/RecvOfflineIncome', { buyMethod }, 'offline income')) this.close();
    // What was found meanwhile is out of date: it is taken, or has grown while he was away once more.
    searchAgain();
  }

  /** Whoever closes it has his income, too: it would not be offered again today, and count towards tomorrow's limit. */
  private leave(): void {
    this.close();
    void this.take(E_ResBuyMethod.Free);
  }

  override destroy(): boolean {
    this.gr?.destroy();
    this.gr = null;
    return super.destroy();
  }
}

const searchAgain = (): void => void WndOfflineReward.reqOfflineReward();

WndMgr.register(WndOfflineReward, E_WndPriority.ImportantTip);
