// The tasks of a wish. A tap leads to where one is done.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDDevice, CDDeviceType, type CDPlotQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Player } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_BIZVenueType, E_Guide_Battle, E_Guide_Main, E_HeroConfigId, E_JumpType, E_SyncEvent, E_TaskType } from '../../shared/enums';
import { CEDeviceLevel } from '../../shared/excel_extend/device';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { addHandLight } from '../new_guide/hand';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';

const ROW = 70;
const T = E_TaskType;

/**
 * The uncapped progress is compared here, so going past the target still counts as done.
 */
const isDone = ({ id, target }: CDPlotQuest): boolean => SDTask.getPlotTaskProcess(MyServer.sdPlayer, id) / target >= 1;

export function showWishTasks(wnd: PrefabUIWnd, list: SceneNode, tasks: readonly CDPlotQuest[]): void {
  const template = NodeUtils.need(list, 'task_item');
  // The template stays hidden and serves as the source of the rows, so each copy has to be
  // switched on by itself.
  template.active = false;
  // The first task still open gets the hand. When all are done this is undefined, no row matches
  // it and no hand appears.
  const pointed = tasks.find((task) => !isDone(task));
  for (const [i, task] of tasks.entries()) {
    const row = NodeUtils.instantiate(template);
    row.active = true;
    // Rows are set downwards from the template: the third one, i = 2, stands 140 below it.
    row.y = template.y - i * ROW;
    list.addChild(row);
    // The texts and marks are drawn through follow, tied to Player; the tap handler below needs
    // setting just once.
    follow(row, () => showTask(row, task), Player);
    fill(row, { '': () => goTo(wnd, task) });
    if (task !== pointed) continue;
    // The hand is shifted by where the progress text stands and how wide it is: x = 100 and width
    // = 60 give 28 - 100 - 60 = -132.
    const { x, width } = NodeUtils.need(row, 'progress');
    addHandLight(row, 0, 0, 180, 0.5, true, 28 - x - width, 15);
  }
}

function showTask(row: SceneNode, task: CDPlotQuest): void {
  const { id, target, questText } = task;
  // Capped for display, so 12 of 10 reads (10/10).
  const progress = Math.min(SDTask.getPlotTaskProcess(MyServer.sdPlayer, id), target);
  const big = StringUtils.getBigNumberShow;
  fill(row, { desc: questText, progress: `(${big(progress)}/${big(target)})`, mark_yes: isDone(task), mark_no: !isDone(task) });
}

function goTo(wnd: PrefabUIWnd, { questType, param, skip }: CDPlotQuest): void {
  // Kinds of task without a case below keep these values: the jump from the table, with 0 as its
  // argument.
  let [target, about]: [E_JumpType, number] = [skip, 0];
  switch (questType) {
    case T.VenueAccreditHero:
      // This page is opened directly. The wish window stays open and the weak guide is left alone.
      pages.accreditExtra.open(E_BIZVenueType.Mansion, 1, E_HeroConfigId.FanGao, 0);
      return;
    case T.PassBossLevel:
      // The window closes in either case, but the battle is entered only once the guide step
      // ToAutoFight is done.
      wnd.close();
      if (GuideMain.isStepDone(E_Guide_Main.Battle, E_Guide_Battle.ToAutoFight)) JumpPageUtils.enterBattle?.(() => {});
      return;
    case T.PhotoDevice:
      // The device id is also left in JumpPageUtils.photoDevice, besides being the argument of the
      // jump.
      about = JumpPageUtils.photoDevice = param[1];
      break;
    case T.ScheduleTraining:
      // The target itself may change here, if the player lacks the device.
      [target, about] = trainingPlace(target, param[0]);
      break;
    case T.HeroLevel:
    case T.MWDeviceAreaStart:
    case T.UnlockDevice:
    case T.DeviceProjectLevel:
      about = param[0];
  }
  // The old guide is dropped and the flag set before storePage is called, so the jump starts with
  // both in place.
  GuideWeak.giveUp();
  JumpPageUtils.jumpNeedGuide = true;
  // The callback takes no result, so the window closes whatever the jump reports. Recruiting tasks
  // then send their event, after the close.
  JumpPageUtils.storePage(target, about, () => {
    wnd.close();
    if (questType === T.RecruitCustomer || questType === T.ClickRecruitCustomer)
      ISync.dispatch(E_SyncEvent.GuideRecruitCustomer, false, true);
  });
}

/** To the device, or to where it can be had. */
function trainingPlace(target: E_JumpType, deviceId: number): [E_JumpType, number] {
  // Having table data is not enough: the player's venue must hold the device too. Otherwise a tip
  // asks him to unlock it first, and the jump goes to the entry for its level 1, or to 0 if the
  // map has none.
  const device = CDDevice.getData(deviceId);
  if (device && MyServer.sdPlayer.business.getVenue(device.venueId)?.getDevice(deviceId)) return [target, deviceId];
  SuspendTip.add(`请先解锁${CDDeviceType.getData(device?.deviceType)?.name ?? ''}`);
  return [E_JumpType.CharityChamberDevice, CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(1)?.id ?? 0];
}
