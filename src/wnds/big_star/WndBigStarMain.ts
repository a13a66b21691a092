// Meetings with stars, one page for each: who cheers, whom the player sends, and what he gets for it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDMeetingStar } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { type MeetingStarJoin, MeetingStarMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_GameFeature, E_GamePlayInfo, E_RedPointType } from '../../shared/enums';
import { CommonConstant } from '../../shared/server_data/SDConstant';
import { WndComPlayInfo } from '../com/WndComPlayInfo';
import { blink } from '../kit/claims';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { showPerson } from '../kit/person';
import { ask, claim } from '../kit/requests';
import { GameItemUtils } from '../utils/GameItemUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { BigStarUtils } from './BigStarUtils';
import { findMeeting, type Meeting, showMeeting, showSeat } from './meetings';
import { WndBigStarSelectHero } from './WndBigStarSelectHero';

/**
 * The order matters: the numbers index STATUS, and drawStatus shows the reward button from Ready
 * upwards.
 */
enum E_State {
  Open,
  Running,
  Ready,
  Received,
}
const STATUS = ['选择满足追星条件的格斗家', '疯狂追星中...', '成功要到了IDOL的签名！', '成功要到了IDOL的签名！'];
const [CHOSEN_SCALE, SCALE] = [0.7, 0.6];

interface Page {
  readonly id: string;
  readonly configId: number;
}

/**
 * The window shows one meeting at a time, picked by meetingId. drawPage renders what depends on
 * the chosen tab, drawStatus what depends on time and on the player's own part. State is not
 * stored but worked out from the join record and the clock at each reading.
 */
export class WndBigStarMain extends PrefabUIWnd {
  override fullScreen = true;
  override wndNeedReload = true;
  private meetingId = '';
  private pages: Page[] = [];
  /** As they were when the player first looked at them, or joined. */
  private readonly infos = new Map<string, Meeting>();
  /** Whom the player has chosen, until the server knows it, too. */
  private readonly chosen = new Map<string, readonly number[]>();

  /** Opens when the server knows of the meeting. */
  static async checkToOpen(id: string, configId: number): Promise<void> {
    const info = await findMeeting(id);
    if (info) WndBigStarMain.open(id, configId, info);
  }

  /** What the player has joined comes before what he could join. */
  static async openFirst(): Promise<void> {
    const joined = BigStarUtils.getInTimeList(MyServer.sdPlayer)[0];
    const meeting = joined ?? BigStarUtils.getInTimeShowList()[0];
    if (!meeting) {
      SuspendTip.add('附近暂时没有大明星');
      return;
    }
    await WndBigStarMain.checkToOpen(meeting.id, meeting.configId);
    // An announced meeting that has dropped out of meetingMap during the lookup is passed over for
    // the next one. The retry depends on that removal, as it would otherwise pick the same meeting
    // again. Joined meetings are not retried.
    if (!joined && !BigStarUtils.meetingMap.get(meeting.id)) await WndBigStarMain.openFirst();
  }

  override init(id: string, configId: number, info: Meeting): void {
    this.meetingId = id;
    this.infos.set(id, info);
    // The opened meeting is added by hand, so it has a tab even if neither list holds it.
    const known = [...BigStarUtils.getInTimeList(MyServer.sdPlayer), ...BigStarUtils.getInTimeShowList(), { id, configId }];
    // A meeting that is both joined and announced would appear twice; the map keeps one page for
    // each id.
    this.pages = [...new Map(known.map((one) => [one.id, { id: one.id, configId: one.configId }])).values()];
    // Ids are compared as strings, so '10' stands before '9'. The tabs thus keep their places
    // whichever list a meeting came from.
    this.pages.sort((a, b) => (a.id < b.id ? -1 : 1));
    this.loadUIPrefab('ui/social_activity/big_star/big_star_main');
  }

  override initPrefabUI(): void {
    this.click('btn_back', () => this.close());
    this.click('btn_more', () => WndComPlayInfo.open(E_GamePlayInfo.MeetingStar));
    // The button also shows after the reward was received, so the state is checked again at the
    // tap.
    this.click('btn_receive', () => this.state === E_State.Ready && claim('meeting_star/MeetingStarRecvReward', { id: this.meetingId }));
    this.drawPage();
    follow(this, this.drawStatus, MeetingStarMgr);
    // Running turns into Ready by the clock alone, without a change in the data, so following the
    // manager would not be enough.
    ITimer.loop(E_Timer.Second, this, this.drawStatus);
  }

  // ---- the meeting that shows ----

  private get info(): Meeting {
    // The cast holds because init and show store the details before meetingId points to them. Keep
    // that order.
    return this.infos.get(this.meetingId) as Meeting;
  }

  private get row(): CDMeetingStar | null {
    return CDMeetingStar.getData(this.info.configId);
  }

  private get join(): MeetingStarJoin | null {
    return MyServer.sdPlayer.meetingStarMgr.getJoinInfo(this.meetingId);
  }

  private get state(): E_State {
    const { join } = this;
    // The checks build on each other: without a join time there is nothing to count down, and a
    // received reward settles the matter whatever the clock says.
    if (!join?.joinTime) return E_State.Open;
    if (join.recvTime > 0) return E_State.Received;
    return this.timeLeft > 0 ? E_State.Running : E_State.Ready;
  }

  /** Until the heroes are back. */
  private get timeLeft(): number {
    // With a handleTime of 120, joined 30 minutes ago, 90 minutes are left. A missing row counts
    // as 0 minutes, which makes a joined meeting Ready at once.
    return (this.join?.joinTime ?? 0) + (this.row?.handleTime ?? 0) * E_Timer.Minute - ITimer.getServerTime();
  }

  private async show({ id, configId }: Page): Promise<void> {
    if (id === this.meetingId) return;
    // Details are fetched on the first visit only; later visits to the tab use the stored ones.
    const info = this.infos.get(id) ?? (await findMeeting(id));
    if (DEVELOPMENT && !info) console.log('获取信息失败', id, configId);
    // The window may have been closed during the lookup, and its nodes must not be touched then.
    if (!info || this.destroyed) return;
    this.infos.set(id, info);
    this.meetingId = id;
    this.drawPage();
    this.drawStatus();
  }

  /** The player finds himself among those who cheer. */
  private async send(id: string, heroIdArr: number[]): Promise<void> {
    // Set before the request, so the seats fill without waiting for the answer. If the request
    // fails, the choice remains and the picker opens with it next time.
    this.chosen.set(id, heroIdArr);
    this.drawStatus();
    if (!(await ask('meeting_star/MeetingStarJoin', { id, heroIdArr }))) return;
    const info = await findMeeting(id);
    if (!info || this.destroyed) return;
    // Stored even when the player has moved to another tab meanwhile; only the drawing is left out
    // then.
    this.infos.set(id, info);
    if (id === this.meetingId) this.drawPage();
  }

  private drawPage(): void {
    showMeeting(this, this.info);
    this.list('scroll_view_root', 'player_item', this.info.joinPlayerArr, (cell, player) => showPerson(cell, player), {
      cellDy: 8,
      paddingTop: 4,
    });
    copies(this.need('tab_list'), this.need('tab_item'), this.pages, (tab, page) => this.drawTab(tab, page));
  }

  private drawTab(tab: SceneNode, { id, configId }: Page): void {
    const isChosen = id === this.meetingId;
    GameItemUtils.showHeroHead(NodeUtils.need(tab, 'hero_item'), CDMeetingStar.getData(configId)?.starId ?? 0, true);
    NodeUtils.need(tab, 'hero_item').scale = isChosen ? CHOSEN_SCALE : SCALE;
    fill(tab, { tab_outline: isChosen, '': () => this.show({ id, configId }) });
    const badges = [E_RedPointType.MeetingStarCanSend, E_RedPointType.MeetingStarCanReceive] as const;
    RedPointUtils.setRedPoint(
      tab,
      badges.map((kind) => [kind, id]),
      E_GameFeature.MeetingStar,
    );
  }

  // ---- the player's part ----

  private get heroes(): readonly number[] {
    // The join record wins over the local choice, even when its list is empty. The local one only
    // bridges the time until there is a record.
    return this.join?.getHeroValues() ?? this.chosen.get(this.meetingId) ?? [];
  }

  private get duration(): string {
    const { state, row } = this;
    // Here handleTime is shown in hours: 90 minutes become 1.5.
    if (state === E_State.Open) return `${StringUtils.toFixedWithoutEndZero((row?.handleTime ?? 0) / 60)}小时`;
    return state === E_State.Running ? `还需${TimerUtils.getTimeDesc(this.timeLeft, 1)}` : '';
  }

  /**
   * An arrow function, because it is handed to follow and to the timer and needs its `this` there.
   */
  private readonly drawStatus = (): void => {
    const { state, info, heroes } = this;
    const limit = CommonConstant.MeetingStarJoinLimit;
    fill(this, {
      left_count: `今日剩余次数：${limit - MyServer.sdPlayer.meetingStarMgr.joinCount}/${limit}`,
      status_text: STATUS[state],
      duration: [this.duration, true],
      dispatch_tip: state === E_State.Open,
      running_mark: state === E_State.Running,
      complete_mark: state === E_State.Ready,
      btn_receive: state >= E_State.Ready,
      'btn_receive/text': state === E_State.Received ? '奖励已领取' : '领取奖励',
    });
    this.need('btn_receive').gray = state === E_State.Received;
    const outline = this.need('reward_outline');
    // This runs every second, so blink is called only when the outline is not yet in the wanted
    // state.
    if (outline.active !== (state === E_State.Ready)) blink(outline, state === E_State.Ready);
    copies(this.need('seat_list'), this.need('seat_item'), info.conditionArr, (cell, condition, seat) => {
      // Seats and conditions share their index. Once the reward is received, the seats are drawn
      // empty although the join record may still name heroes.
      showSeat(cell, condition, state === E_State.Received ? 0 : (heroes[seat] ?? 0), state === E_State.Open);
      fill(cell, { '': () => this.choose() });
    });
  };

  private choose(): void {
    const { state, meetingId: id, info } = this;
    if (state === E_State.Received) return;
    if (state !== E_State.Open) {
      SuspendTip.add('已派遣格斗家');
      return;
    }
    // The id is taken now, so the heroes go to the meeting they were chosen for even if another
    // tab shows by then.
    WndBigStarSelectHero.open(this.heroes, info.conditionArr, (heroIdArr) => void this.send(id, heroIdArr));
  }
}
