// How far the boards have come: what the next level needs, the areas with their devices, and the rewards of all levels.
import { Button } from '../../../api/nodes/button/Button';
import { ScrollViewUtils } from '../../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import { type CDDeviceArea, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_MiniWorldMgr, MiniWorldMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_JumpType, E_MGChessboardType, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceArea, CEDeviceLevel } from '../../../shared/excel_extend/device';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { swing } from '../../kit/claims';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { claim } from '../../kit/requests';
import { Tabs } from '../../kit/Tabs';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { jumpFromBoard } from '../goToHall';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { conditionsAbove, showCondition } from './conditions';
import { cellIncome } from './WndMonopolyBlockUpgrade';
import { WndMonopolyDeviceDetail } from './WndMonopolyDeviceDetail';

enum Page {
  levelInfo = 1,
  levelReward = 2,
}

/** The list takes the room of the conditions when there are none. */
const WHOLE_LIST = { y: -58, height: 905 };
/**
 * Place of the present income when the next level's income is hidden, and when both stand side by
 * side.
 */
const ONE_COLUMN_X = 0;
const TWO_COLUMNS_X = -165;

/** Levels of an area: the present one, the highest, and the next. */
export function areaLevels(area: CDDeviceArea): { readonly now: number; readonly most: number; readonly next: number } {
  const now = SDDevice.getDeviceAreaLevel(MyServer.sdPlayer, area.id);
  // The first device of the area stands for all of them. The last key is taken as the highest
  // level, which needs the keys in rising order; an unknown device gives 0.
  const most = CEDeviceLevel.deviceLevelMap.get(area.param[0])?.getKeys().at(-1) ?? 0;
  // The next level stops at the highest: 3 of 5 gives 4, while 5 of 5 gives 5 again.
  return { now, most, next: Math.min(now + 1, most) };
}

/** Those that hold the area back come first. */
export function sortedDevices({ venueId, param }: CDDeviceArea, next: number): { readonly id: number; readonly level: number }[] {
  const venue = MyServer.sdPlayer.business.getVenue(venueId);
  const devices = param.map((id) => ({ id, level: SDDevice.getMaxLevel(venue?.getDevice(id) ?? null) }));
  // False sorts before true, so devices below the next level lead, and ids settle ties: with next
  // at 3, levels 3, 1, 2 for ids 1, 2, 3 give the order 2, 3, 1. The sort works on the fresh array
  // from map and leaves the table's own list alone. Without the venue the table's order stays.
  return venue ? devices.sort((a, b) => Number(a.level >= next) - Number(b.level >= next) || a.id - b.id) : devices;
}

/**
 * Joins two tabs: the level page, with the conditions above a list of halls, their areas and
 * devices, and the page of level rewards. The hall boxes, area rows and device cells are copies of
 * template nodes in the same prefab, so those names must stay in it.
 */
export class WndMonopolyWorldView extends PrefabUIWnd {
  private areaId = 0;
  private tabs: Tabs<Page> | null = null;

  override init(areaId = 0): void {
    // Must be stored before the page is built, as showHalls compares it with the id of each area
    // to find the one to scroll to.
    this.areaId = areaId;
    this.loadUIPrefab('ui/monopoly/monopoly_world_view', (root) => {
      closable(this);
      RedPointUtils.setRedPoint(this.need('btn_2'), [[E_RedPointType.MonopolyWorldLevelReward]]);
      this.tabs = new Tabs(root, [
        { key: Page.levelInfo, button: 'btn_1', page: 'level_page', build: (page) => this.showLevel(page) },
        { key: Page.levelReward, button: 'btn_2', page: 'reward_page', build: showLevelRewards },
      ]);
    });
  }

  showRewards(): void {
    // Does nothing until the prefab has loaded, since the tabs do not exist before that.
    this.tabs?.open(Page.levelReward);
  }

  private showLevel(page: SceneNode): void {
    const { sdPlayer } = MyServer;
    const { level } = sdPlayer.miniWorldMgr;
    const left = SDMiniWorld.getLevelLeftDeviceNum(sdPlayer, level + 1);
    const all = CEDevice.deviceMap.get(level)?.length ?? 0;
    // With 5 of 20 devices left this reads 75%. Rounding down keeps 1 left of 200 at 99%, so a
    // missing device is not hidden behind a full 100%. When nothing is left, or the level has no
    // devices listed, it reads 100%.
    fill(page, { level_num: level, finish_rate: `${Math.floor(left > 0 && all ? 100 * (1 - left / all) : 100)}%` });
    guideNode('show_monopoly_level', NodeUtils.need(page, 'level_list'));

    const box = NodeUtils.need(page, 'upgrade_condition_box');
    const needs = conditionsAbove(level);
    box.active = !!needs;
    const view = NodeUtils.need(page, 'scroll_view_root');
    if (needs) {
      // What is missing leads to where it can be had; the hand points at the first of it.
      const toDevices = (): void => {
        // Read before the jump, so that the state at the tap decides whether the guide is checked
        // afterwards.
        const { inGuide } = GuideWeak;
        // If the jump does not take place, the window stays open.
        if (!jumpFromBoard(() => JumpPageUtils.jumpToVenueAndOpenDeviceLevelUp(level))) return;
        this.close();
        // The hand goes on in the hall.
        if (inGuide) GuideWeak.checkGuide();
      };
      const ways = [
        ['cond_list_venue', needs.venue, () => JumpPageUtils.storePage(E_JumpType.VenueOverview)],
        ['cond_list_pop', needs.popularity, toDevices],
        ['cond_list_device', needs.devices, toDevices],
      ] as const;
      // The order of the list decides: with the venue open but popularity and devices missing, the
      // hand goes to popularity. The loop below finds that row by identity, so both must use the
      // same array.
      const next = ways.find(([, { isMet }]) => !isMet);
      for (const way of ways) {
        const [name, need, go] = way;
        const row = NodeUtils.need(box, name);
        showCondition(row, need);
        // A condition that is met gets no tap handler.
        if (!need.isMet) fill(row, { '': go });
        if (way === next) weakNode(row, [E_TaskType.MWUnLuckBoard], { angle: 180, outside: true });
      }
      guideNode('show_monopoly_upgrade_condition', box);
    } else {
      Object.assign(view, WHOLE_LIST);
      // The position and height were written straight onto the node, so its alignment has to be
      // worked out again.
      NodeUtils.updateAlignment(view);
    }
    // Having no needs counts as ready, just like having met all three.
    this.showHalls(view, level, !needs || Object.values(needs).every(({ isMet }) => isMet));
  }

  /** The highest hall comes first; the next one only when the board is about to rise. */
  private showHalls(view: SceneNode, level: number, isNextReady: boolean): void {
    const { sdPlayer } = MyServer;
    const halls = CEDeviceArea.areaMap.getKeys().filter((hall) => (hall > level ? isNextReady : SDVenue.isVenueOpen(sdPlayer, hall)));
    // If no scroll view is found, the boxes go straight into the given node.
    const content = ScrollViewUtils.find(view)?.content ?? view;
    const template = this.need('venue_box');
    // The filter made a new array, so reversing it in place does not disturb the map's keys.
    // Highest first relies on these keys rising.
    for (const hall of halls.reverse()) {
      const box = NodeUtils.instantiate(template);
      box.active = true;
      content.addChild(box);
      fill(box, { venue_title: `棋盘格子-${CDVenue.getData(hall)?.name ?? ''}` });
      for (const [i, area] of (CEDeviceArea.areaMap.get(hall)?.getValues() ?? []).entries()) {
        const strip = this.showArea(box, area);
        // Shared by both weak guides and by the jump to the wanted area, so all of them bring the
        // same strip into view.
        const reveal = (): void => ScrollViewUtils.scrollChildInVisible(view, strip, 600, 1000, true);
        // The guide for the upgrade points at the first area of the present level's hall.
        if (hall === level && !i) guideNode('show_monopoly_upgrade_venue', strip);
        weakNode(strip, [E_TaskType.MWDeviceAreaStart], { param: area.id, isWithoutHand: true, reveal });
        // Takes the first device cell that showArea has just filled in, or the strip itself when
        // there is none to point at.
        const [device = strip] = ScrollViewUtils.find(strip)?.content?.children ?? [];
        weakNode(device, [E_TaskType.UnLuckDeviceArea], { param: area.id, angle: 180, outside: true, reveal });
        // The scroll waits two frames instead of running while boxes are still being added.
        if (area.id === this.areaId) ITimer.frameOnce(2, box, reveal);
      }
    }
    // Comes after the last box, so that the visible part is worked out with the whole list in
    // place.
    ScrollViewUtils.updateVisible(view);
  }

  private showArea(box: SceneNode, area: CDDeviceArea): SceneNode {
    const { now, most, next } = areaLevels(area);
    // At the top level the next level's income and the arrow disappear, and the present income
    // moves to the middle.
    const isTop = now >= most;
    const row = NodeUtils.instantiate(this.need('board_area'));
    row.active = true;
    box.addChild(row);
    fill(row, {
      area_name: area.name,
      tag_lock: now <= 0,
      tag_level: now > 0,
      now_level: isTop ? '已满级' : `${now}级`,
      next_level: [!isTop, `${next}级`],
      level_arrow: !isTop,
      'profit_list/text': `${now > 0 ? `${now}级` : '当前'}停留收益`,
      'profit_list/num': cellIncome(area.id, now),
      next_profit_list: !isTop,
      'next_profit_list/text': `${next}级停留收益`,
      'next_profit_list/num': cellIncome(area.id, next),
    });
    NodeUtils.need(row, 'profit_list').x = isTop ? ONE_COLUMN_X : TWO_COLUMNS_X;

    const strip = NodeUtils.need(row, 'device_strip');
    const draw = (cell: SceneNode, { id, level }: { id: number; level: number }): void => {
      // A device that has reached the next level opens its details at its own level, the others at
      // the level they still need. One at level 0 borrows the icon of the next level.
      const isReached = level >= next;
      fill(cell, {
        '': () => WndMonopolyDeviceDetail.open(id, isReached ? level : next, isReached),
        frame: `images/uis/monopoly/world_view/frame_${Number(level > 0)}`,
        cur_level: level > 0 ? `${level}级` : '未解锁',
        up: isReached,
        icon: MonopolyItemUtils.getDeviceIcon(id, level || next),
      });
    };
    ScrollViewUtils.showItems(strip, this.need('device_item'), sortedDevices(area, next), draw, {
      vertical: false,
      paddingLeft: 10,
      cellDx: 10,
      dynamicReplace: false,
    });
    return strip;
  }
}

function showLevelRewards(page: SceneNode): void {
  // The enum's value serves as the number of the last board: a value of 3 would give the levels 1,
  // 2 and 3.
  const levels = Array.from({ length: E_MGChessboardType.TherapyRoom_Chessboard }, (_, i) => i + 1);
  const draw = (cell: SceneNode, level: number): void => {
    const board = MyServer.sdPlayer.miniWorldMgr;
    // The lock is settled when the cell is drawn, whereas the taken state is read again on each
    // run of show.
    const isLocked = level > board.level;
    fill(cell, { banner: GameIconUtils.getChessboardBanner(level), level_name: `${level}级`, lock_mask: isLocked, icon_lock: isLocked });
    const show = (): void => {
      const isTaken = board.getRecvLevelRewardLog(level) > 0;
      const stars = NodeUtils.need(cell, 'stars');
      fill(cell, { complete: isTaken, treasure: !isTaken });
      // Show can run again when the reward log changes, so the timers of the earlier stars are
      // ended before new ones may start.
      ITimer.clearAll(stars);
      swing(NodeUtils.need(cell, 'treasure'), !isTaken && !isLocked);
      if (!isTaken && !isLocked) GameItemUtils.showBlinkStar(NodeUtils.need(page, 'star'), stars);
    };
    // The answer is not used here; the cell follows the reward log and changes with it.
    Button.addDefaultListener(NodeUtils.need(cell, 'btn'), () => void claim('mini_world/MWRecvLevelReward', { level }));
    follow(cell, show, [MiniWorldMgr, E_MiniWorldMgr.RECV_LEVEL_REWARD_LOG]);
  };
  ScrollViewUtils.showItems(NodeUtils.need(page, 'reward_list'), NodeUtils.need(page, 'reward_item'), levels, draw, {
    paddingTop: 10,
    cellDy: 15,
    dynamicReplace: false,
  });
}
