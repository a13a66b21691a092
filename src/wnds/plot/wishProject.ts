// The wish for a service: what the hall lacks before it can be offered.
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDDevice, CDDeviceProject, CDDeviceType, type CDMainPlot, type CDPlotQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color, type SceneNode } from '../../engine';
import { E_GameFeature, E_JumpType, E_PlayerPropertyId } from '../../shared/enums';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { GuideLight } from '../new_guide/GuideLight';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode } from '../new_guide/guideNodes';
import { addHandLight } from '../new_guide/hand';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';

const CONDITIONS = 'wish_task_device_project_condition';
const PROJECT = 'wish_task_to_open_device_project';
const MET = new Color(254, 252, 246);
const UNMET = new Color(241, 91, 90);

/**
 * One thing the hall must have, as an amount held against an amount needed; for a device both are
 * levels.
 */
interface Condition {
  /** The device, 0 for the popularity. */
  readonly deviceId: number;
  readonly held: number;
  readonly needed: number;
}
const isMet = ({ held, needed }: Condition): boolean => held >= needed;

function levelOf(deviceId: number): number {
  // A device without table data asks for venue 0, and a missing venue or device reaches
  // getMaxLevel as null.
  const venue = MyServer.sdPlayer.business.getVenue(CDDevice.getData(deviceId)?.venueId ?? 0);
  return SDDevice.getMaxLevel(venue?.getDevice(deviceId) ?? null);
}

/** Unmet ones first. */
function conditionsOf({ unlockPopNum, unlockDeviceId, unlockDeviceLevel }: CDDeviceProject): Condition[] {
  const popularity = { deviceId: 0, held: MyServer.sdPlayer.getProperty(E_PlayerPropertyId.Popularity), needed: unlockPopNum };
  // A device without a level of its own takes the first one in the list, and 1 if there is none:
  // levels [3] for two devices ask for 3 of both, an empty list asks for 1.
  const devices = unlockDeviceId.map((deviceId, i) => ({
    deviceId,
    held: levelOf(deviceId),
    needed: unlockDeviceLevel[i] || unlockDeviceLevel[0] || 1,
  }));
  // A needed popularity of 0 is no condition and gets no cell.
  const all = unlockPopNum > 0 ? [popularity, ...devices] : devices;
  // False counts as 0 and so comes before true; ties go by id, which puts the popularity ahead of
  // devices. With popularity unmet, device 7 met and device 9 unmet the order is 0, 9, 7. The sort
  // works in place, on an array built here and not on table data.
  return all.sort((a, b) => Number(isMet(a)) - Number(isMet(b)) || a.deviceId - b.deviceId);
}

/**
 * Two parts work together: the item on top leads to where the task is done, the cells below lead
 * to the devices still lacking. The guide hand goes to one or the other.
 */
export function showProject(wnd: PrefabUIWnd, page: SceneNode, plot: CDMainPlot, task: CDPlotQuest): void {
  const item = NodeUtils.need(page, 'task_item');
  // Keeps the function that reports the item as used; the tap handler calls it when the guide is
  // listening for PROJECT.
  const used = guideNode(PROJECT, item);
  guideNode(CONDITIONS, page);
  const open = (): void => {
    // While the main guide is waiting for the conditions, a tap on the item is ignored.
    if (GuideMain.isInGuideOrWaitToGuide() && GuideLight.listenEventName === CONDITIONS) return;
    // Read before the jump and put back in its callback, so the weak guide goes on with the same
    // quest whatever happens to taskConfig on the way.
    const quest = GuideWeak.taskConfig;
    JumpPageUtils.storePage(task.skip, task.windowParam, (ok) => {
      if (ok) wnd.close();
      if (!quest) return;
      GuideWeak.taskConfig = quest;
      GuideWeak.deviceProjectConfig = CDDeviceProject.getData(task.param[0]);
      GuideWeak.inGuide = true;
    });
    if (GuideLight.listenEventName === PROJECT) used();
  };
  fill(item, { desc: task.questText, '': open });

  const project = CDDeviceProject.getData(SDDevice.getDeviceProjectId(plot.produceRewardItem));
  const conditions = project ? conditionsOf(project) : [];
  // The first device still lacking. The popularity is passed over because its id is 0; -1 means
  // that no device is lacking.
  const first = conditions.findIndex((one) => one.deviceId > 0 && !isMet(one));
  // Hands show during a weak guide. Otherwise they need the main guide to be idle and the hiding
  // feature to be still locked.
  const hasHands = GuideWeak.inGuide || (!GuideMain.isInGuideOrWaitToGuide() && !isUnlocked(E_GameFeature.HideDeviceProjectHandGuide));
  const list = NodeUtils.need(page, 'scroll_view_root');
  // Remembered so that drawing the cell again does not add a second hand.
  let hand: SceneNode | null = null;
  const draw = (cell: SceneNode, condition: Condition, index: number): void => {
    showCondition(cell, condition);
    fill(cell, { '': () => !isMet(condition) && getIt(wnd, condition) });
    if (!hasHands || index !== first || hand) return;
    // The fourth argument depends on the half of the list the cell is in: with five conditions,
    // indexes 0 to 2 get 180, and 3 and 4 get 0.1.
    hand = addHandLight(cell, 0, 0, index < conditions.length / 2 ? 180 : 0.1, 0.5, true, 0, 0, list);
  };
  // The conditions are worked out once per call, so the index in first stays right for these rows.
  rows(page, 'scroll_view_root', 'item_show', () => conditions, draw, { vertical: false, cellDx: 15, autoInMiddle: true });
  if (!hasHands) return;
  // With no device lacking, the hand points at the task item itself, even if the popularity is
  // still too low.
  if (first < 0) addHandLight(item, 0, 0, 270, 0.5, true);
  else if (GuideWeak.inGuide) ScrollViewUtils.scrollItemInVisible(list, first);
}

function showCondition(cell: SceneNode, condition: Condition): void {
  const { deviceId, held, needed } = condition;
  const device = CDDevice.getData(deviceId);
  const picture = CDDeviceType.getData(device?.deviceType)?.imgName ?? '';
  // Id 0 shows attr and plain numbers, such as 50/100; a device shows its icon and levels, such as
  // Lv.2/Lv.3.
  fill(cell, {
    attr: !deviceId,
    icon: device ? [GameIconUtils.getDeviceIconUrl(device.venueId, needed, picture), true] : null,
    reached: isMet(condition),
    need_num: deviceId ? `Lv.${held}/Lv.${needed}` : `${held}/${needed}`,
  });
  NodeUtils.need(cell, 'need_num').color = isMet(condition) ? MET : UNMET;
}

/**
 * The running weak guide is given up before the jump, and the window closes only if the jump
 * reports success.
 */
function getIt(wnd: PrefabUIWnd, { deviceId }: Condition): void {
  GuideWeak.giveUp();
  JumpPageUtils.storePage(E_JumpType.DeviceUnlock, deviceId, (ok) => ok && wnd.close());
}
