// What hangs over the shops: their work and customers, their level, the task of a hero, a running level-up, and the way in.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { HashMap } from '../../../api/struct/HashMap';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDHeroQuest, CDHeroQuestGroup } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Building, BuildingWorkMgr, E_Building, E_BuildingWorkMgr, GuideMgr, type HeroTask } from '../../../data/struct';
import type { CustomerActor, SBIZVisitBuilding } from '../../../data/struct_business';
import { animate, display, type Motion, type SceneNode, Sprite } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_BIZZIndex, E_GameFeature, E_ResId, E_TaskType } from '../../../shared/enums';
import { CEStreetBuilding } from '../../../shared/excel_extend/street';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { SDTask } from '../../../shared/server_data/SDTask';
import { BUILDING } from '../../accredit/Place';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { follow, onChange } from '../../kit/follow';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { EVENT_Build_Building_Success } from '../../street/WndStreetBuildingBuild';
import { WndStreetBuildingInside } from '../../street/WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from '../../street/WndStreetBuildingUpgrade';
import { WndStreetHeroTask } from '../../street/WndStreetHeroTask';
import { WndStreetUpgradeSuccess } from '../../street/WndStreetUpgradeSuccess';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { FeatureUnLockUtils, isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import { isOpen, recordOf } from '../../utils/shopStage';
import type { BIZStreetLayer } from './BIZStreetLayer';
import { SPOTS, type Spot } from './shopSpots';

/**
 * Hangs signs, buttons and countdowns over the shops and keeps them in step with the player's
 * records. Each piece is loaded through add, which places it, attaches it to a layer and passes it
 * to its own builder; the builder ties a redraw to changes of the record, and to a timer where
 * time alone changes the picture. The pieces don't call each other. A tap goes through the shop's
 * choose, whose ShowBuildingButton event swaps the shop's board for the one shared menu, and
 * HideBuildingButton brings the board back.
 */
const place = (node: SceneNode, [x, y]: Spot): unknown => assign(node, { x, y });

const { Street } = E_BIZVenueType;
const TIP_MS = 5000;
/** Shops whose signs hang so high are at the upper end of the street. */
const TOPMOST = 700;
/**
 * The tip steers by this size: half the width decides whether a plus at the display's edge is
 * still partly in view, and the height is how far the tip is lifted above it.
 */
const PLUS_WIDTH = 80;
const PLUS_HEIGHT = 92;
const MARGIN = 12;
const LEVEL_MS = 1500;
const HOP_MS = 2000;
const TASK_NODE = 'street_hero_task_head_icon';

export class BuildingAccredit {
  static init(id: number, layer: BIZStreetLayer): void {
    // The id must have an entry in SPOTS, or this line throws.
    const { info, level, task, upgrade } = SPOTS[id];
    add(layer, 'building_info', info, 9, (board) => addBuildingInfo(board, id, layer));
    // It stands on the ground, where people pass before and behind it.
    add(layer, 'building_level', level, 0, (plate) => addBuildingLevel(plate, id), E_BIZZIndex.ActorCover);
    add(layer, 'btn_hero_mission', task, 0, (button) => addHeroTaskShow(button, id));
    add(layer, 'count_down_box', upgrade, 0, (box) => addBuildingLevelUpCountDown(box, id, layer));
  }

  static addBuildingOperation(layer: BIZStreetLayer): void {
    add(layer, 'building_menu', [0, 0], 12, showMenu);
  }

  /** Invites the player to station a hero in one of the shops. */
  static selectShow(layer: BIZStreetLayer): void {
    // Chosen once and kept: chooseIdle breaks ties at random, so asking again could name another
    // shop than the one the tip is placed at.
    const idle = chooseIdle();
    if (idle)
      add(layer, 'accredit_pop_tip', SPOTS[idle].tip, 11, (tip) => {
        // Beside the plus that it speaks of, and above it where there is room.
        const [plusX, plus] = SPOTS[idle].info;
        // A plus at 600 puts the tip at 692. One at 750 is too high for that, so a tip 100 high
        // goes below it, to 620.
        tip.y = plus < TOPMOST ? plus + PLUS_HEIGHT : plus - tip.height - 30;
        // The outermost shops stand at the display's edge, or beyond it.
        const [left, right] = [0, display.width].map((x) => tip.parent?.toLocal({ x, y: 0 }).x ?? 0);
        const half = tip.width / 2 + MARGIN;
        // With edges at 0 and 720 and a tip 300 wide, half is 162 and x is held between 162 and
        // 558. A plus at -30 still counts as in view; at -60 it doesn't, and the tip stays with
        // its shop instead of being pulled into the display.
        if (plusX > left - PLUS_WIDTH / 2 && plusX < right + PLUS_WIDTH / 2) tip.x = MathUtils.clamp(tip.x, left + half, right - half);
        showAccreditTip(tip, idle, layer);
      });
  }
}

/**
 * The node is placed and attached before build runs, because a builder may measure against the
 * parent, as the tip does to find the display's edges.
 */
function add(
  layer: BIZStreetLayer,
  name: string,
  spot: Spot,
  z: number,
  build: (node: SceneNode) => unknown,
  level = E_BIZZIndex.OverActor,
): void {
  layer.load(`business/street/${name}`, (node) => {
    place(node, spot);
    layer.layers[level].addChild(node, z);
    build(node);
  });
}

// ---- work and customers ----

function addBuildingInfo(board: SceneNode, id: number, layer: BIZStreetLayer): void {
  const glass = NodeUtils.need(board, 'shalou');
  let turning: Motion | null = null;
  // Draws one of three states: no hero, at work, or time used up. The result says whether the time
  // is used up, which tells refresh if a watch is still needed.
  const showWork = (): boolean => {
    const isWorking = SDStreet.isWorkingHero(MyServer.sdPlayer, id);
    const isFull = isWorking && SDStreet.isWorkingTimeOut(MyServer.sdPlayer, id);
    const look = !isWorking ? 'add' : isFull ? 'complete' : 'normal';
    fill(board, {
      accredit_level: [isUnlocked(E_GameFeature.StreetWork) && isOpen(id), `images/uis/main/JQ_pop_${look}`],
      level: isWorking && [SDStreet.getBuildingProfitConfig(MyServer.sdPlayer, id, false)?.level ?? '', true],
      shalou: isWorking && !isFull,
    });
    NodeUtils.need(board, 'level').x = isFull ? 0 : -5;
    // The turn is relative and endless, so the old one is stopped and the angle reset before
    // another starts. Otherwise the glass would stay tilted wherever the last turn was cut off.
    turning?.stop();
    turning = null;
    glass.angle = 0;
    if (isWorking && !isFull) turning = animate(glass, [{ by: { angle: -180 }, in: 0.2 }, 1], { times: Infinity });
    return isFull;
  };
  // Work runs out by the clock, so it is checked each second instead of being awaited as a change
  // of the record. The watch ends itself before the redraw, which is then done once.
  const watch = (): void => {
    if (SDStreet.isWorkingHero(MyServer.sdPlayer, id) && SDStreet.isWorkingTimeOut(MyServer.sdPlayer, id)) {
      ITimer.clear(board, watch);
      showWork();
    }
  };
  const refresh = (): void => {
    board.active = isOpen(id);
    if (!showWork()) ITimer.loop(E_Timer.Second, board, watch);
  };
  const { WORK_HERO, JOB_TIME, SCHEDULE_TIME } = E_BuildingWorkMgr;
  follow(board, refresh, [BuildingWorkMgr, WORK_HERO, JOB_TIME, SCHEDULE_TIME], [Building, E_Building.UNLOCK_TIME]);
  fill(board, { '': () => layer.shops.get(id)?.choose() });
  // The tapped shop shows the way in instead.
  IAsync.on(E_AsyncEvent.ShowBuildingButton, board, (tapped) => void (board.active = isOpen(id) && !(tapped === id && board.active)));
  // Any hide event brings back the boards of open shops, while the menu sets its own id to 0, so
  // both agree on what the next tap on the same shop does.
  IAsync.on(E_AsyncEvent.HideBuildingButton, board, () => void (board.active = isOpen(id)));
  showCustomers(board, id, layer);
}

/** How many are inside, and how far the first of them is. */
function showCustomers(board: SceneNode, id: number, layer: BIZStreetLayer): void {
  const inside = layer.venueActor.venue.street?.getBuilding(id)?.building.visit;
  const tip = NodeUtils.need(board, 'customer_tip');
  const ring = NodeUtils.need(tip, 'progress', Sprite);
  let tracked: CustomerActor | null = null;
  let uniqId = 0;
  // No real size is -1, so the first pass writes the tip even when nobody is inside.
  let count = -1;
  // Gives null when the remembered actor no longer matches its id or has no visit in the street,
  // which makes show look for another one.
  const visitOf = (actor: CustomerActor | null): SBIZVisitBuilding | null =>
    (actor?.isSame(uniqId) && actor.customer.getVisitVenue(Street)?.street?.visiting) || null;
  const show = (): void => {
    const size = inside?.size() ?? 0;
    // This runs every frame, so the number is written only when it changes.
    if (size !== count) fill(tip, { '': size > 0, num: size });
    count = size;
    if (!size) return;
    // One customer is followed until the stay ends, so the ring doesn't jump between visitors.
    if (!visitOf(tracked)) {
      tracked = inside?.getValues()[0] ?? null;
      uniqId = tracked?.uniqId ?? 0;
    }
    const visit = visitOf(tracked);
    const completeTime = visit?.completeTime ?? 0;
    const visitTime = visit?.visitTime ?? 0;
    // Of a stay that has not begun there is nothing to show.
    const share = completeTime > visitTime ? (completeTime - layer.venueActor.world.gameTime) / (completeTime - visitTime) : 0;
    // For a stay from 1000 to 5000, a game time of 2000 gives 3000 / 4000 = 0.75. At 5000 the
    // share is 0, the customer is forgotten, and the next frame takes the first one inside again.
    ring.fillRange = MathUtils.clamp(share, 0, 1);
    if (share <= 0) tracked = null;
  };
  ITimer.frameLoop(1, board, show);
  show();
}

// ---- the level ----

function addBuildingLevel(plate: SceneNode, id: number): void {
  const write = (): void => fill(plate, { level: `${recordOf(id)?.level ?? 1}级` });
  const show = (): void => {
    plate.active = isOpen(id);
    write();
  };
  show();
  onChange(plate, write, [Building, E_Building.LEVEL]);
  // A change of level rewrites only the text. The plate of a newly built shop appears through this
  // event, 1500 ms later.
  IAsync.on(EVENT_Build_Building_Success, plate, (built) => {
    if (built === id) ITimer.once(LEVEL_MS, plate, show);
  });
}

function addBuildingLevelUpCountDown(holder: SceneNode, id: number, layer: BIZStreetLayer): void {
  const done = NodeUtils.need(holder, 'done');
  animate(
    done,
    [
      { by: { y: 10 }, in: 0.5 },
      { by: { y: -10 }, in: 0.5 },
    ],
    { times: Infinity },
  );
  const tick = (): void => {
    const { levelUpTime: start = 0, level = 1 } = recordOf(id) ?? {};
    // The duration is stored with the level being built, hence level + 1. Without such an entry it
    // is 0, and a level-up that has started shows as done.
    const seconds = CEStreetBuilding.streetBuilding.get(id)?.get(level + 1)?.unlockTime ?? 0;
    // With 60 seconds to wait, 45 seconds after the start leave 15 and a bar of 0.25. Rounding
    // down keeps 0 for the last part of a second and gives -1 just after the end, so a negative
    // value means done.
    const left = Math.floor((start + seconds * E_Timer.Second - ITimer.getServerTime()) / E_Timer.Second);
    holder.active = start > 0;
    const isRunning = seconds > 0 && left >= 0;
    fill(holder, { done: !isRunning, box: isRunning, count_down: `${Math.max(0, left)}秒` });
    NodeUtils.need(holder, 'progress').scaleX = isRunning ? left / seconds : 0;
    if (!holder.active || !isRunning) ITimer.clear(holder, tick);
  };
  const begin = (): void => {
    // The loop is set before the first tick, so that a tick with nothing to count can clear it at
    // once.
    ITimer.loop(E_Timer.Second, holder, tick);
    tick();
    // A countdown that is running closes the open menu. The check reads what tick has just set, so
    // it has to follow it.
    if (holder.active && !done.active) IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
  };
  follow(holder, begin, [Building, E_Building.LEVEL_UP_TIME]);
  fill(done, {
    '': () => {
      // During a lesson the tap counts as a tap on the shop, and the level-up isn't completed from
      // here.
      if (GuideMain.guideState.inGuide) layer.shops.get(id)?.choose();
      else WndStreetBuildingUpgrade.reqBuildingLevelUpComplete(id, () => WndStreetUpgradeSuccess.open(id));
    },
  });
}

// ---- the task of a hero ----

function taskLook(id: number, { taskInfo, taskGroupId, acceptTime }: HeroTask): string {
  const quests = taskInfo.getKeys();
  // An unknown first quest gives an empty look, and the caller then leaves the button's picture as
  // it is. The caller also sees to it that there is at least one quest.
  if (!CDHeroQuest.getData(quests[0])) return '';
  // A quest without data has an infinite target, so it never counts as done.
  const isDone = (quest: number): boolean =>
    SDTask.getHeroTaskProcess(MyServer.sdPlayer, id, quest) >= (CDHeroQuest.getData(quest)?.target ?? Infinity);
  if (acceptTime <= 0) return 'btn_hero_mission';
  const isCustomer = !!CDHeroQuestGroup.getData(taskGroupId)?.isCustomer;
  // For a customer group the first quest decides alone; otherwise all must be done. With the first
  // of two done, the former shows btn_hero_mission2 and the latter btn_hero_mission3.
  return (isCustomer ? isDone(quests[0]) : quests.every(isDone)) ? 'btn_hero_mission2' : 'btn_hero_mission3';
}

function addHeroTaskShow(button: SceneNode, id: number): void {
  const refresh = (): void => {
    const task = recordOf(id)?.heroTask;
    // A task already accepted stays visible even while the feature is locked.
    const isOffered = !!task?.acceptTime || isUnlocked(E_GameFeature.HeroTask);
    button.active = !!task && isOffered && isOpen(id) && task.taskInfo.size() > 0 && task.recvTime <= 0;
    if (!task || !button.active) return;
    const look = taskLook(id, task);
    fill(button, { hero_icon: GameIconUtils.getHeroPicture(task.heroId), ...(look && { '': `images/uis/main/${look}` }) });
  };
  follow(button, refresh, [Building, E_Building.HERO_TASK, E_Building.UNLOCK_TIME], GuideMgr);
  ITimer.loop(HOP_MS, button, () => {
    // A hidden button skips its turn. Two hops take 0.8 seconds, well within the 2 seconds between
    // turns, and end at the height where they began.
    if (button.activeInHierarchy)
      animate(
        button,
        [
          { by: { y: 5 }, in: 0.2 },
          { by: { y: -5 }, in: 0.2 },
        ],
        { times: 2 },
      );
  });
  const told = guideNode(TASK_NODE, button, undefined, id);
  fill(button, {
    '': () => {
      // It hangs before the house, inside the hole of a lesson that is about the house.
      if (GuideLight.listenEventName === 'street_to_enter_build') return;
      WndStreetHeroTask.open(recordOf(id)?.heroTask ?? null, id);
      told();
    },
  });
}

// ---- the way in ----

/** One for all shops: it moves to the one that was tapped, and goes with the next tap. */
function showMenu(menu: SceneNode): void {
  // The shop the menu stands at, or 0 while it is closed.
  let shown = 0;
  const show = (id: number): void => {
    shown = id;
    menu.active = id > 0;
    if (!id) return;
    place(menu, SPOTS[id].info);
    fill(menu, { btn_accredit: FeatureUnLockUtils.getLockStateForAccredit(BUILDING, id) });
  };
  const told = guideNode('to_street_building_inside', menu);
  weakNode(menu, [E_TaskType.BuildingWork]);
  fill(menu, {
    '': () => {
      // The hide event resets shown to 0, so the id is used before that event goes out. The same
      // order holds for the other button.
      WndStreetBuildingInside.open(shown);
      told();
      IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
    },
    btn_accredit: () => {
      pages.accreditExtra.open(shown, BUILDING, 0, 0);
      IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
    },
  });
  // With the menu at shop 3, another tap on 3 closes it, and a tap on 5 moves it there if 5 is
  // open.
  IAsync.on(E_AsyncEvent.ShowBuildingButton, menu, (id) => show(id !== shown && isOpen(id) ? id : 0));
  IAsync.on(E_AsyncEvent.HideBuildingButton, menu, () => show(0));
  show(0);
}

// ---- shops without heroes ----

/** The highest shop in which a hero could still be stationed; 0 when the player needs no hint. */
function chooseIdle(): number {
  if (GuideWeak.inGuide || ButtonActiveUtils.popTipsShowMap.get(Street)) return 0;
  // A negative entry is a free place, and so is an empty list: heroes [12, -1] make a shop idle,
  // [12, 7] don't.
  const idle = SDStreet.getOpenedBuildingList(MyServer.sdPlayer).filter(({ id, accreditMgr }) => {
    const heroes = accreditMgr.getAccreditHeroValues();
    // Shops of a later release have no place here.
    return id in SPOTS && (!heroes.length || heroes.some((hero) => hero < 0));
  });
  // Levels 3, 5 and 5 leave a random choice between the two fives. With no idle shop the maximum
  // is -Infinity, best is empty and the result is 0.
  const top = Math.max(...idle.map(({ level }) => level));
  const best = idle.filter(({ level }) => level === top);
  return best.length ? MathUtils.pick(best).id : 0;
}

const INCOME_ICONS: Partial<Record<number, string>> = { [E_ResId.Book]: '2', [E_ResId.EnergyShards]: '3' };

function showAccreditTip(tip: SceneNode, id: number, layer: BIZStreetLayer): void {
  const { sdPlayer } = MyServer;
  const alone = SDBusiness.getIndependentBuildingIncomePerMin(sdPlayer, id, new HashMap(), true);
  const all = SDBusiness.getIndependentBuildingIncomePerMin(sdPlayer, id);
  // Both incomes are added before rounding down, and filter drops what comes to 0: 2.6 + 0.3 shows
  // 2, while 0.4 + 0.3 gets no row.
  const profit = (resId: number): number => Math.floor((alone.get(resId) ?? 0) + (all.get(resId) ?? 0));
  copies(NodeUtils.need(tip, 'tip_layout'), NodeUtils.need(tip, 'profit_layout'), alone.getKeys().filter(profit), (row, resId) =>
    fill(row, { icon: `images/common/embellish/icon_shouyi${INCOME_ICONS[resId] ?? ''}`, profit: `${profit(resId)}/分` }),
  );
  // chooseIdle reads this mark and returns 0 while it is set, so the hint isn't repeated.
  ButtonActiveUtils.popTipsShowMap.put(Street, 1);
  const hide = (): void => void (tip.active = false);
  ITimer.once(TIP_MS, tip, hide);
  fill(tip, {
    '': () => {
      hide();
      // A lesson may be about another shop.
      if (!GuideMain.guideState.inGuide) layer.shops.get(id)?.choose();
    },
  });
}
