// Lessons about customers, wishes and services, each when the player meets it first.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { ITimer } from '../../api/timer/ITimer';
import { CDMainPlot } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { CustomerActor, HeroActor, SBIZActor } from '../../data/struct_business';
import {
  E_AsyncEvent,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZVenueType,
  E_DeviceProjectRewardStatus,
  E_ExtendBuilding,
  E_ExtendState,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Short,
  E_HeroConfigId,
  E_SyncEvent,
  E_TaskType,
} from '../../shared/enums';
import { CEDeviceTrashArea } from '../../shared/excel_extend/device';
import { SDTask } from '../../shared/server_data/SDTask';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { WndDeviceProject } from '../customer/service_item/WndDeviceProject';
import { WndDeviceProjectUnlock } from '../customer/service_item/WndDeviceProjectUnlock';
import { canBuild, guideToBuild, hasDevice, isInHall, toEnter, toExtend } from '../new_guide/aids';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideTip } from '../new_guide/GuideTip';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideFacts } from '../new_guide/lessonHooks';
import { lesson, type Stage } from '../new_guide/lessons';
import { hasDone, hasQuest, isHome, isOnTop, isUnlocked } from '../new_guide/moments';
import { type Act, end, inOrder, LOOK, leave, line, mark, press, show, tip, tips, ZONE } from '../new_guide/stages';
import { PlotActivateUtils } from '../utils/PlotActivateUtils';
import { pages } from '../utils/pages';
import { BIZWorld } from './data/BIZWorld';
import { businessHooks } from './data/businessHooks';
import { sendGuideCustomers } from './guideCustomers';
import { bringIntoView } from './layers/bubbles';

/**
 * Registers the lessons when the module loads; each brings a test for when it is due and a row of
 * stages. A stage lights something or shows a tip and passes on with next, be it by a tap, an
 * event or a condition that it watches; some leave early when what they are about is gone. What a
 * lesson shares with the scenes lies in guideFacts, such as the heap to clean or the number of
 * customers called. Two businessHooks let the business code ask how far the lessons are.
 */
const { FightHall } = E_BIZVenueType;

const isTaught = (step: E_Guide_Short): boolean => GuideMain.isStepDone(E_Guide_Main.Short, step);

// ---- the mansion ----

const TIP_JAR_QUEST = 5;

lesson(E_Guide_Main.Short, E_Guide_Short.UnLockTipJar, {
  passedWith: TIP_JAR_QUEST,
  done: ({ overviewMgr }) => overviewMgr.getExpansionLog(E_ExtendBuilding.Tip) > 0,
  ready: (player) =>
    isHome() &&
    player.taskMgr.getMainTaskKeys().includes(TIP_JAR_QUEST) &&
    SDVenue.getExtendState(player, E_ExtendBuilding.Tip) === E_ExtendState.Ready,
  stages: inOrder([
    line(20001),
    (s) => {
      // The tip and the way to the extension share one stage: toExtend returns an act, which is
      // run here with the same s.
      s.tip(10001);
      toExtend(E_ExtendBuilding.Tip)(s);
    },
    (s) => s.after(2000, () => s.say(20002)),
    leave,
  ]),
});

const CALLED = 4;

/** The player calls customers from the street; the tip changes with each. Whom the quest has counted by then is among them. */
const callCustomers: Act = (s) => {
  const { sdPlayer } = MyServer;
  const [questId = 0] = sdPlayer.taskMgr.getMainTaskKeys();
  // Capped at 3, so that at least one more customer has to come before the stage ends. With 6
  // counted by the quest it starts at 3, and the next one makes 4.
  guideFacts.recruitCustomerCount = Math.min(SDTask.getMainTaskProcess(sdPlayer, questId), CALLED - 1);
  const explainNext = (): void => {
    const { recruitCustomerCount: count } = guideFacts;
    // None called shows 10004; after that 1, 2 and 3 show 10006, 10007 and 10008.
    s.tip(count ? 10005 + count : 10004);
  };
  s.light('walk_zone_visitor', LOOK, undefined, (zone) => {
    IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x: 0, y: zone.y, z: E_BIZVenueType.Mansion });
    explainNext();
    const isClear = (): boolean => !GuideMain.isCovered(zone);
    s.each(() => {
      // The hand points at the visitor who is nearest.
      if (isClear()) ISync.dispatch(E_SyncEvent.GuideRecruitCustomer, false, true);
      else if (GuideMain.guideState.inGuide) {
        // Buttons that reach into the visitors' band open their windows; the lesson waits until he is back.
        GuideTip.close();
        // Customers are still counted while the zone is covered, so the tip is chosen anew from
        // the count at that time.
        s.until(isClear, explainNext);
        GuideLight.close();
      }
    });
  });
  // Heard from the start of the stage, not from when the zone is lit, so nobody who comes in
  // between is missed. The count is raised before it is compared: the step from 3 to 4 ends the
  // stage without another tip.
  IAsync.on(E_AsyncEvent.UpdateCustomerNum, s, () => {
    if (++guideFacts.recruitCustomerCount < CALLED) explainNext();
    else {
      mark('Guide_1_Solicit_Customers');
      s.next();
    }
  });
};

lesson(E_Guide_Main.Short, E_Guide_Short.RecruitCustomer, {
  passedWith: 19,
  ready: (player) =>
    isHome() && isUnlocked(E_GameFeature.Visitor) && hasQuest(player, E_TaskType.RecruitCustomer, E_TaskType.ClickRecruitCustomer),
  stages: inOrder([
    callCustomers,
    // The last one may come by himself, while the player is elsewhere.
    (s) => s.until(isHome, () => s.after(500, s.next)),
    show('mansion_energy_num', 10009, LOOK),
    line(10301),
    line(10302),
    line(10303),
    (s) => {
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'start_recruit_customer', ITimer.getClientTime());
      s.after(1000, s.next);
    },
    (s) => {
      mark('Guide_1_Enter_Building_3');
      end(s);
    },
  ]),
});
// -1 means that the lesson is not running; 0 is a real count, with nobody called yet.
businessHooks.getGuideRecruitCount = () => {
  const { inGuide, main, sub } = GuideMain.guideState;
  return inGuide && main === E_Guide_Main.Short && sub === E_Guide_Short.RecruitCustomer ? guideFacts.recruitCustomerCount : -1;
};

// ---- the fighting hall ----

lesson(E_Guide_Main.Short, E_Guide_Short.UnLockQuanJiShaDai, {
  done: () => hasDevice(FightHall, E_BIZDeviceType.Sandbag),
  ready(player) {
    // This test also acts: with the hall open it sends the guide's customers, wherever the player
    // is. It has to stay ahead of the return, which may say no long before the lesson can begin.
    if (SDVenue.isVenueOpen(player, FightHall)) sendGuideCustomers(() => isTaught(E_Guide_Short.UnLockQuanJiShaDai));
    return (isHome() || isInHall(FightHall)) && canBuild(E_BIZDeviceType.Sandbag);
  },
  stages: inOrder([
    line(10401),
    toEnter(FightHall),
    (s) => {
      // Set up before guideToBuild begins, so that the click is marked on the way there.
      ISync.on(NEW_GUIDE_CLICK_EVENT, s, (name) => void (name === 'to_level_up_device' && mark('Guide_1_Decoration_3')));
      guideToBuild(E_BIZDeviceType.Sandbag)(s);
    },
    // It is to be read before it can be tapped away.
    (s) => {
      mark('Guide_1_Unlock_Pile');
      s.succeed().tip(10005);
      // The same tip twice: the first has no next to call, the second, 1600 ms later, goes on when
      // it is answered.
      s.after(1600, () => s.tip(10005, s.next));
    },
    leave,
  ]),
});

lesson(E_Guide_Main.Short, E_Guide_Short.CleanVenueTrash, {
  done: ({ business }) => business.trashCleanLog.size() > 0,
  ready({ business }) {
    // Leaves before the fact is written, so outside the hall guideCleanTrashConfig keeps its last
    // value.
    if (!isInHall(FightHall)) return false;
    const heaps = CEDeviceTrashArea.venueTrash.get(FightHall)?.getValues() ?? [];
    // The first heap not yet cleaned. The heaps compare this object with their own area by
    // identity, which turns on the target to be lit and decides whose tap counts.
    guideFacts.guideCleanTrashConfig = heaps.find(({ id }) => !business.getTrashCleanLog(id)) ?? null;
    return !!guideFacts.guideCleanTrashConfig;
  },
  stages: inOrder([
    (s) => {
      // No hand from the guide, because the heap shows its own when ShowCleanTrash reaches it.
      s.light('show_clean_venue_trash', { hideHand: true, hideBorder: true }, undefined, () => {
        // Any device of the area would do, since the heap looks for the id in its whole list; the
        // first is at hand.
        IAsync.dispatch(E_AsyncEvent.ShowCleanTrash, guideFacts.guideCleanTrashConfig?.deviceIdArr[0] ?? 0);
        s.tip(900001, null, { posType: 1, dy: 100 });
      });
      s.clicked('show_clean_venue_trash');
    },
    (s) => s.light('clean_venue_trash').told('clean_venue_trash', s.next),
    end,
  ]),
});

/** The view goes along, and the lesson is in no hurry meanwhile. */
function follow(actor: SBIZActor | null): void {
  // Held even without an actor; the view just stays where it is then.
  GuideMain.keepHolding();
  if (actor) IAsync.dispatch(E_AsyncEvent.VenueInMiddle, { x: actor.x, y: actor.y, z: FightHall });
}

// ---- the duckling's wish ----

const PROJECT = 1000;

/**
 * The wish runs while the current plot task is the one that starts a main plot of this customer.
 */
const isWishRunning = (): boolean =>
  CDMainPlot.dataMap
    .getValues()
    .some(({ startPlotId, customer }) => customer === E_BIZCustomerType.ChouXiaoYa && PlotActivateUtils.plotTaskId === startPlotId);

lesson(E_Guide_Main.Short, E_Guide_Short.UglyDucklingWish, {
  done: ({ business }) => business.getDeviceProject(PROJECT) > 0,
  ready: () => (isHome() || isInHall(FightHall)) && isWishRunning() && isUnlocked(E_GameFeature.DeviceProject),
  stages: inOrder([
    tip(600001),
    press('guide_goto_click_wish_task'),
    show('wish_task_device_project_condition', 600002, ZONE),
    press('wish_task_to_open_device_project', { tip: 600003 }),
    press('to_unlock_device_project', { param: PROJECT }),
    (s) => s.light('unlock_device_project').told('unlock_device_project', s.next),
    (s) =>
      s.succeed().until(
        () => isOnTop(WndDeviceProject) || isOnTop(WndDeviceProjectUnlock),
        () => s.tip(600004, s.next),
      ),
    leave,
  ]),
});

/**
 * Looked up anew at each call, because he may leave during the lesson. Null if the world, the hall
 * or he himself is not there.
 */
const wishCustomer = (): CustomerActor | null =>
  BIZWorld.world?.venue.get(FightHall)?.venue.customer.get(guideFacts.plotGenerateCustomerUniqId) ?? null;

const wishOrder = () => wishCustomer()?.customer.deviceProject;

/** He is done, and pays whenever the player takes it. */
function waitToPay(): boolean {
  // Asking has an effect: each call that finds him ready to pay sets his waiting time back to 0.
  // The stages below ask again and again, and that holds him. Without an order, or in another
  // state, it answers false and changes nothing.
  const order = wishOrder();
  if (order?.rewardStatus !== E_DeviceProjectRewardStatus.RewardDoing) return false;
  order.waitTime = 0;
  return true;
}

function showWishCustomer(): void {
  const customer = wishCustomer();
  if (customer) bringIntoView(customer);
}

lesson(E_Guide_Main.Short, E_Guide_Short.UglyDucklingDeviceProject, {
  done: (player) => hasDone(player, E_TaskType.ServiceXCustomerCount, E_BIZCustomerType.ChouXiaoYa),
  // Compared with false on purpose: without a customer or an order the value is undefined, and a
  // plain negation would start the lesson with nobody there.
  ready: () => isInHall(FightHall) && wishCustomer()?.customer.deviceProject?.processComplete === false,
  stages: inOrder([
    (s) => {
      showWishCustomer();
      // His id picks him out from among other customers who could be lit under the same name.
      s.light('click_device_project_customer', {}, guideFacts.plotGenerateCustomerUniqId).clicked('click_device_project_customer');
    },
    show('device_project_arrange_item', 610002),
    press('device_project_arrange', { tip: 610003 }),
    press('select_device_project', { param: PROJECT, tip: 610003 }),
    (s) => {
      s.light('sel_device_project_device');
      ISync.on(E_SyncEvent.SelectDevice_HandClick, s, () => {
        s.next();
        return true;
      });
    },
    // He walks to the device and uses it first. The player is free meanwhile; whoever leaves the hall goes on without him.
    (s) => {
      s.succeed().when(() => !wishOrder() || !pages.venue.isOpen, s.leave);
      // waitToPay comes first, so his waiting time is reset even while the player is not in the
      // hall and the second test fails.
      s.until(() => waitToPay() && isInHall(FightHall), s.next);
    },
    (s) => {
      showWishCustomer();
      // What is lit is the reward, but the click that counts is the one on the customer.
      s.light('get_device_project_reward', {}, guideFacts.plotGenerateCustomerUniqId, () => s.tip(610004)).clicked(
        'click_device_project_customer',
      );
      // Leaves when there is nothing to collect any more, and by asking keeps his waiting time at
      // 0 until then.
      s.when(() => !waitToPay(), s.leave);
    },
    leave,
  ]),
});

// ---- LiBai serves by himself ----

const HOLD = 'nextStep_LiBaiDeviceProject';
/**
 * The pause goes by its name, so it is taken back under the same one. Without a world nothing
 * happens.
 */
const hold = (on: boolean): void => {
  const { world } = BIZWorld;
  if (on) world?.putPause(HOLD, 1);
  else world?.removePause(HOLD);
};
const hideHud = (hide: boolean): void => IAsync.dispatch(E_AsyncEvent.GuideHideVenueUI, hide);

const liBai = (): HeroActor | null => BIZWorld.world?.venue.get(FightHall)?.venue.configHero.get(E_HeroConfigId.LiBai) ?? null;

/** A tip over the standing hall. */
const holdAndTip =
  (id: number, then: (s: Stage) => unknown): Act =>
  (s) => {
    // The world stands until the tip is answered. It is released before then is called, so
    // whatever follows finds it running.
    hold(true);
    s.tip(id, () => {
      hold(false);
      GuideTip.close();
      then(s);
    });
  };

/** The view follows him to his order; another hero may take it, or the customer may go. */
const goToOrder: Act = (s) => {
  // Ends the pause that the stage before has put on. The HUD stays hidden from here until the
  // lesson's end.
  hold(false);
  hideHud(true);
  // Both the order object and its id are remembered, and a change of either means that it is no
  // longer the order the lesson began with.
  const project = liBai()?.hero.deviceProject;
  const order = project?.uniqId;
  s.each(() => {
    follow(liBai());
    const isHis = !!project && liBai()?.hero.deviceProject === project && project.uniqId === order && project.moveToProjectStatus < 2;
    // With heroProcessId 0 he is still on his way and the view follows; above 0 the work has begun
    // and the next stage comes. If he had no order to begin with, the first look already leaves.
    if (isHis && project.heroProcessId > 0) s.next();
    else if (!isHis) s.leave();
  });
};

lesson(E_Guide_Main.Short, E_Guide_Short.LiBaiDeviceProject, {
  // Due between two moments: he has been given an order, but its process has not begun.
  ready: () => isInHall(FightHall) && !!liBai()?.hero.deviceProject && !liBai()?.hero.deviceProject?.heroProcessId,
  stages: inOrder([
    (s) => {
      s.tip(630001, s.next);
      const hero = liBai();
      // Without him the tip stays up and the world is not paused; goToOrder then finds no order
      // and leaves the lesson.
      if (!hero) return;
      hold(true);
      bringIntoView(hero);
    },
    goToOrder,
    (s) => {
      const project = liBai()?.hero.deviceProject;
      s.light('hero_process_project', { hideHand: true, hideBorder: true }, liBai()?.uniqId, () => holdAndTip(630002, GuideLight.close)(s));
      // Answering the tip just closes the light. What moves the lesson on is the finished order,
      // or that there was none when the stage began.
      s.each(() => {
        follow(liBai());
        if (!project || project.processComplete) s.next();
      });
    },
    (s) => {
      s.succeed();
      holdAndTip(630003, () => s.after(1618, s.next))(s);
    },
    ...tips(630004, 630005),
    leave,
  ]),
  // Takes back the pause and the hidden HUD together, since goToOrder can leave before the later
  // stages are reached.
  end() {
    hold(false);
    hideHud(false);
  },
});
// Until the lesson is taught he serves only while the player is in the hall, where the lesson can
// start. With the guide switched off he is free at once.
businessHooks.mayLiBaiServe = () => !GuideMain.GUIDE_ENABLE || isTaught(E_Guide_Short.LiBaiDeviceProject) || isInHall(FightHall);
