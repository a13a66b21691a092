// All activities that run, each with the time it has left.
import { IAsync } from '../../api/event/IAsync';
import { Skeleton } from '../../api/nodes/ani/Skeleton';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { ActivityMgr, E_ActivityMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { partyOf } from '../draw_card/parties';
import { drawInfo } from '../draw_card/pools';
import { countDown } from '../kit/countDown';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { lookUp } from '../kit/requests';
import { MansionSkinUtils } from '../mansion_skin/MansionSkinUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { type HubEntry, hubEntries, skinEntries } from './entries';

/**
 * Position of the badge, the same for every entry of the hub.
 */
const BADGE = { x: 327, y: 86 };

export class WndActivityEntrance extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/activity/activity_entrance');
  }

  override initPrefabUI(): void {
    const content = this.need('main_box/content');
    this.click('btn_back', () => this.close());
    // Copies of a template stand at its place.
    for (const [i, child] of content.children.entries()) child.zIndex = i + 1;
    // The order numbers given above must be in place by now, because showSkins reads its
    // template's zIndex and gives it to the copies.
    for (const entry of hubEntries()) this.showEntry(NodeUtils.need(content, entry.node), entry);
    for (const kind of skinEntries) showSkins(NodeUtils.need(content, kind.node), kind);
  }

  /**
   * Keeps one button of the prefab up to date: draw runs on every change and handles visibility
   * and time, while prepare does the work needed once per season.
   */
  private showEntry(button: SceneNode, entry: HubEntry): void {
    const { activity, isShown, on = [], open, badge, feature, pool, endTime } = entry;
    // Starts as null and not 0, since 0 is the number of an entry without a season. So the first
    // visible drawing prepares the button, a second with the same number does not, and going from
    // season 3 to 4 prepares it again.
    let shownSeason: number | null = null;
    // Whatever appears works, also what begins while the hub is open.
    const prepare = (isOver: boolean): void => {
      fill(button, { '': () => open(isOver) });
      RedPointUtils.setRedPoint(button, badge, feature ?? 0, 9, BADGE.x, BADGE.y);
      if (pool) showParty(button, pool);
    };
    const draw = (): void => {
      const season = activity && MyServer.sdPlayer.activityMgr.getActivityInfo(activity);
      // An entry tied to an activity needs its data as well as isShown; one without an activity
      // depends on isShown alone.
      button.active = (!activity || !!season) && isShown();
      if (!button.active) return;
      // The entry's own end time wins over that of the season.
      const end = endTime?.() ?? season?.endTime ?? 0;
      if (endTime || season) initLeftTimeBox(button, end);
      const { seq = 0 } = season ?? {};
      if (seq !== shownSeason) prepare(end < ITimer.getServerTime());
      shownSeason = seq;
    };
    follow(button, draw, [ActivityMgr, E_ActivityMgr.ACTIVITY_INFO], ...on);
    if (!pool) return;
    // The event tells which pool was drawn from, and the other entries with a pool ignore it.
    IAsync.on(E_AsyncEvent.RefreshRank, button, (drawn) => {
      if (drawn === pool) showRank(button, pool);
    });
  }
}

const initLeftTimeBox = (button: SceneNode, endTime: number): void =>
  countDown(NodeUtils.need(button, 'left_time'), endTime, { text: (ms) => TimerUtils.getTimeDesc(ms), over: '活动已结束' });

type Party = NonNullable<HubEntry['pool']>;

/** The party's picture, and the player's place in it. */
function showParty(button: SceneNode, pool: Party): void {
  // The dash stands until the answer about the rank arrives.
  fill(button, { '': GameIconUtils.getDrawPartyEntranceSpr(drawInfo(pool).cardPoolId), rank: '-' });
  showRank(button, pool);
}

async function showRank(button: SceneNode, pool: Party): Promise<void> {
  const reply = await lookUp('rank/GetRankList', { type: partyOf(pool).activity, hideRankList: true });
  // The hub may be gone when the answer comes. With no answer, the text already there stays.
  if (!reply || !button.isValid) return;
  // No rank counts as 0: rank 3 is shown as 3名, while 0 gives the text for unranked.
  const rank = reply.myRank?.rank ?? 0;
  fill(button, { rank: rank > 0 ? `${rank}名` : '未上榜' });
}

/**
 * Makes one button for each skin on offer from a template that itself stays hidden. The map from
 * id to button lets a refresh reuse what exists.
 */
function showSkins(template: SceneNode, { activity, ids, open, look, figure }: (typeof skinEntries)[number]): void {
  const { parent: list, zIndex } = template;
  const buttons = new Map<number, SceneNode>();
  template.active = false;
  const refresh = (): void => {
    const offered = ids();
    // Buttons of skins no longer offered go first. Deleting the current entry while walking
    // through a Map is allowed.
    for (const [id, button] of buttons)
      if (!offered.includes(id)) {
        button.destroy();
        buttons.delete(id);
      }
    const season = MyServer.sdPlayer.activityMgr.getActivityInfo(activity);
    for (const id of offered) {
      const button = buttons.get(id) ?? add(id);
      // Without a running season the skins stay, only their time box is hidden.
      fill(button, { left_time_box: !!season });
      if (season) initLeftTimeBox(button, season.endTime);
    }
  };
  const add = (id: number): SceneNode => {
    const button = NodeUtils.instantiate(template);
    list?.addChild(button, zIndex);
    buttons.set(id, button);
    // The copy comes from a hidden template, so it has to be switched on here along with getting
    // its tap.
    fill(button, { ...look(id), '': [true, () => open(id)] });
    const url = figure(id);
    if (url) showPose(NodeUtils.need(button, 'skeleton_pos'), url);
    return button;
  };
  // Two sources can change the offer, the skins and the activity data, and both lead to the same
  // refresh.
  MansionSkinUtils.setUpdateCall(template, refresh);
  follow(template, refresh, [ActivityMgr, E_ActivityMgr.ACTIVITY_INFO]);
}

function showPose(slot: SceneNode, url: string): void {
  Skeleton.createAsync(
    url,
    (figure) => {
      // Loading can end without a figure; the button then simply has none.
      if (!figure) return;
      slot.addChild(figure);
      figure.play('Idle', true);
    },
    slot,
  );
}
