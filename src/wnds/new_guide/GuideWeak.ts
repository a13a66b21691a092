// A hand that points at what to tap next for the first open main quest, on whatever screen the player is. It holds nothing
// back, and is gone as soon as he does something else.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Event_Button_Touch } from '../../api/nodes/button/Button';
import { Event_ScrollView_In_Player_Scrolling } from '../../api/nodes/list/playerScrolling';
import { isTappingOn } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../api/nodes/wnd/WndNetLoading';
import { Api } from '../../api/system/Api';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDDevice, CDDeviceLevel, CDDeviceProject, CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TaskInfo } from '../../data/struct';
import type { SGuideLight } from '../../data/struct_business/guide';
import { type NodeTouch, PressButton, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_BIZVenueType, type E_ClientWeakGuide, E_SyncEvent, E_TaskType, E_WeakGuideFromType } from '../../shared/enums';
import { SDTask } from '../../shared/server_data/SDTask';
import { WndTrans } from '../com/WndTrans';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { plotPeople } from '../utils/PlotActivateUtils';
import { pages } from '../utils/pages';
import { GuideLight } from './GuideLight';
import { GuideMain } from './GuideMain';
import { servesQuest, type WeakNode, weakNodes } from './guideNodes';
import { adviceFor, nextStep } from './missing';
import { WndGuideDialog } from './WndGuideDialog';
import { WndGuideLight } from './WndGuideLight';

const PASS_MS = 200;
/** Beside a thing the fingertip still lies on it, by so much. */
export const TOUCH = 14;
const T = E_TaskType;

/** The hall whose game a quest asks for. */
const GAME_HALLS: Partial<Record<E_TaskType, E_BIZVenueType>> = {
  [T.Venue2GameCount]: E_BIZVenueType.GravityChamber,
  [T.Venue3GameCount]: E_BIZVenueType.AbilityChamber,
  [T.Venue4GameCount]: E_BIZVenueType.Bathroom,
  [T.Venue5GameCount]: E_BIZVenueType.TherapyRoom,
};

/** A touch on a button: the hand stays for the one it points at. */
const PHASES: readonly string[] = ['start', 'move', 'click'];

export class GuideWeak {
  /** Without it the main quests are shown instead. */
  static enable = true;
  static inGuide = false;
  static guideFromType = E_WeakGuideFromType.MainTask;
  /** The quest that is explained, and what it is about. */
  static taskConfig: CDMainQuest | null = null;
  static taskInfo: TaskInfo | null = null;
  static deviceConfig: CDDevice | null = null;
  static deviceProjectConfig: CDDeviceProject | null = null;
  static smallGameGotoVenueType = 0;
  /** Counts up with every start: screens turn to the place once for each. */
  static guideIndex = 0;
  /** Windows that may close without ending it, and that cover nothing. Their features add them. */
  static readonly ignoreWndList: WndOrClass[] = [];
  private static guideGiveUpIndex = 0;
  /** What was brought into view since the last start; the player may look elsewhere afterwards. */
  private static revealed: SceneNode | null = null;
  private static lastQuestId = 0;

  static init(): void {
    GuideWeak.destroy();
    IAsync.on(E_AsyncEvent.WndOpenComplete, GuideWeak, GuideWeak.reDispatchGuideEvent);
    ISync.on(E_SyncEvent.WndCloseComplete, GuideWeak, GuideWeak.onClose);
    IAsync.on(Event_Button_Touch, GuideWeak, (phase, node, touch) => GuideWeak.checkClickOtherButton(phase, node, touch));
    // The second tap of a hasty pair may miss all buttons of the window that the first has opened, and a curtain has none.
    IAsync.on(E_AsyncEvent.MouseDown, GuideWeak, () => isTappingOn() || WndMgr.isWindowsInStack(WndTrans) || GuideWeak.giveUp());
    IAsync.on(Event_ScrollView_In_Player_Scrolling, GuideWeak, GuideWeak.giveUp);
  }

  static destroy(): void {
    Api.offAll(GuideWeak);
    GuideWeak.giveUp();
  }

  /** The one that is being explained now; `taskConfig` outlives that. */
  static get quest(): CDMainQuest | null {
    return GuideWeak.inGuide ? GuideWeak.taskConfig : null;
  }

  // ---- beginning ----

  static getMainTask(): TaskInfo | null {
    return MyServer.sdPlayer.taskMgr.getMainTaskValues()[0] ?? null;
  }

  /** For the first main quest; asked again, it begins anew. Where no hand leads on, this returns what the player should know instead. */
  static checkGuide(): string {
    if (!GuideWeak.enable) {
      pages.mainTask.open();
      return '';
    }
    GuideWeak.taskInfo = GuideWeak.getMainTask();
    const quest = CDMainQuest.getData(GuideWeak.taskInfo?.taskId);
    const step = quest && nextStep(quest);
    const advice = step ? adviceFor(step) : '';
    GuideWeak.taskConfig = step;
    if (step && !advice && GuideWeak.initTypeParam(step)) GuideWeak.enterGuideState(E_WeakGuideFromType.MainTask);
    else {
      if (!advice)
        console.warn(`弱引导：${!GuideWeak.taskInfo ? '找不到主线任务数据！' : step ? '找不到任务需求参数！' : '找不到主线任务配置！'}`);
      GuideWeak.giveUp();
    }
    return advice;
  }

  /** A feature leads the player to something of its own. */
  static startClientGuide(kind: E_ClientWeakGuide, params: readonly number[] = [0, 0, 0, 0]): void {
    if ((GuideMain.GUIDE_ENABLE && GuideMain.isInGuideOrWaitToGuide()) || GuideWeak.inGuide) return;
    GuideWeak.lastQuestId ||= CDMainQuest.dataMap.getKeys().at(-1) ?? 0;
    const questId = GuideWeak.lastQuestId + 1000 + kind;
    const quest = CDMainQuest.getData(questId) ?? assign(new CDMainQuest(), { questId, questType: -kind });
    quest.param = [...params];
    CDMainQuest.dataMap.put(questId, quest);
    GuideWeak.taskConfig = quest;
    GuideWeak.enterGuideState(E_WeakGuideFromType.Client);
  }

  /** What the quest is about; false when that does not exist. */
  private static initTypeParam({ questType, param }: CDMainQuest): boolean {
    const isHall = (venue: number): boolean => venue >= E_BIZVenueType.FightHall && venue < E_BIZVenueType.AutoInc;
    switch (questType) {
      case T.UnlockDevice:
        GuideWeak.deviceConfig = CDDevice.getData(CDDeviceLevel.getData(param[0])?.deviceId);
        return !!GuideWeak.deviceConfig;
      case T.ScheduleTraining:
        GuideWeak.deviceConfig = CDDevice.getData(param[0]);
        return !!GuideWeak.deviceConfig;
      case T.UnlockDeviceProject:
      case T.DeviceProjectLevel:
        GuideWeak.deviceProjectConfig = CDDeviceProject.getData(param[0]);
        return !!GuideWeak.deviceProjectConfig;
      case T.ServiceXCustomerCount:
        // He may have lost his patience and gone.
        plotPeople.recall();
        return true;
      case T.VenueGameLevel:
      case T.VenueGameLevelCount:
        GuideWeak.smallGameGotoVenueType = param[0] ?? 0;
        return questType === T.VenueGameLevelCount || isHall(param[0]);
      default:
        GuideWeak.smallGameGotoVenueType = GAME_HALLS[questType as E_TaskType] ?? GuideWeak.smallGameGotoVenueType;
        return true;
    }
  }

  private static enterGuideState(from: E_WeakGuideFromType): void {
    GuideWeak.guideFromType = from;
    GuideWeak.inGuide = true;
    GuideWeak.guideIndex++;
    GuideWeak.revealed = null;
    ITimer.loop(PASS_MS, GuideWeak, GuideWeak.loopDispatchEvent);
    GuideWeak.loopDispatchEvent();
  }

  // ---- pointing ----

  /** Screens and quests change: the hand looks for its place again and again. */
  private static loopDispatchEvent(): void {
    const { taskConfig: quest } = GuideWeak;
    if (MyServer.bOfflineTipWndExist || isFulfilled(quest)) GuideWeak.giveUp();
    if (!GuideWeak.inGuide || !quest || GuideMain.isLeading()) return;
    const serving = [...weakNodes].filter((entry) => servesQuest(entry, quest));
    const here = serving.filter(({ node }) => isOnTopScreen(node));
    // Where the quest goes on beneath this screen alone, the hand leads back first.
    const isBeneath = serving.length > 0 && !here.length;
    const places = isBeneath ? [...weakNodes].filter(({ questTypes }) => !questTypes.length) : here;
    const found = places.findLast(({ node }) => isInSight(node));
    if (found) GuideWeak.pointAt(found);
    else closeLight();
    // A control of this screen may be out of sight just now: a fight goes on, or it lies outside the view.
    const shown = found ?? here.at(-1);
    if (!shown || GuideWeak.revealed === shown.node) return;
    GuideWeak.revealed = shown.node;
    shown.reveal?.();
  }

  private static pointAt({ node, angle = 0, outside, handScale, hasHandLight, isWithoutHand = false }: WeakNode): void {
    const light = handAt(node);
    light.handShowAngle = angle;
    light.hideHand = isWithoutHand;
    if (outside !== undefined) light.handOutOfZone = outside;
    if (handScale) light.handScale = handScale;
    if (hasHandLight !== undefined) light.hideHandLight = !hasHandLight;
  }

  /** For screens that choose the node themselves. With `force` it is lit even while nothing is explained. */
  static addClickNode(node: SceneNode, needActive = true, notInStrongGuide = true, force = false): SGuideLight | null {
    if (!force && !GuideWeak.isCanGuide(node, needActive, notInStrongGuide)) return null;
    return isInSight(node) ? handAt(node) : null;
  }

  static isCanGuide(node: SceneNode | null, needActive = true, notInStrongGuide = true): boolean {
    if (!GuideWeak.inGuide || !node || (needActive && !node.activeInHierarchy)) return false;
    return !notInStrongGuide || !GuideMain.isLeading();
  }

  // ---- ending ----

  /** The player has used a node; if the hand pointed at it, it has done its work. */
  static mayBeComplete(node: SceneNode): void {
    if (GuideMain.guideState.light?.node === node) GuideWeak.giveUp();
  }

  static giveUp(): void {
    GuideWeak.inGuide = false;
    GuideWeak.guideFromType = E_WeakGuideFromType.MainTask;
    JumpPageUtils.jumpGuideState = false;
    GuideWeak.guideGiveUpIndex++;
    ITimer.clear(GuideWeak, GuideWeak.loopDispatchEvent);
    closeLight();
  }

  /** A new window may lead on, and the main quest may be another one by now. */
  private static reDispatchGuideEvent(wnd: object): void {
    if (!GuideWeak.inGuide || [WndNetLoading, WndGuideLight, WndGuideDialog].some((one) => wnd instanceof one)) return;
    const { guideGiveUpIndex } = GuideWeak;
    ITimer.callLater(GuideWeak, () => {
      if (guideGiveUpIndex === GuideWeak.guideGiveUpIndex && GuideWeak.guideFromType === E_WeakGuideFromType.MainTask)
        GuideWeak.checkGuide();
    });
  }

  private static onClose(wnd: object): void {
    if (isActive() && !GuideWeak.ignoreWndList.some((one) => typeof one === 'function' && wnd instanceof one)) GuideWeak.giveUp();
  }

  private static checkClickOtherButton(phase: string, touched: SceneNode, touch: NodeTouch | null): void {
    const lit = GuideMain.guideState.light?.node;
    // A tap that is held back is no decision against it, nor is one of a finger that taps on where it has just pointed.
    if (touch?.mayTap === false || isTappingOn()) return;
    if (!isActive() || !PHASES.includes(phase) || !lit?.isValid || NodeUtils.isChildOf(touched, lit)) return;
    // A place without a button of its own is used by touching whatever lies there, or the button that it is a part of.
    if (!lit.get(PressButton) && (NodeUtils.isChildOf(lit, touched) || (touch && lit.holds(touch)))) return;
    GuideWeak.giveUp();
  }
}

/** A tap at its fingertip hits. */
function handAt(node: SceneNode): SGuideLight {
  const light = GuideLight.setWeakGuideNode(node);
  light.lightAddWidth = light.lightAddHeight = -2 * TOUCH;
  return light;
}

const isActive = (): boolean => GuideWeak.inGuide || JumpPageUtils.jumpGuideState;

/** Going on would only cost the player something. */
const isFulfilled = (quest: CDMainQuest | null): boolean =>
  !!quest && quest.questType > 0 && SDTask.getMainTaskProcess(MyServer.sdPlayer, quest.questId) >= quest.target;

/** Not hidden, and no other window lies over it. */
export const isInSight = (node: SceneNode): boolean => node.activeInHierarchy && isOnTopScreen(node);

function isOnTopScreen(node: SceneNode): boolean {
  const wnd = WndMgr.getNodeWnd(node);
  return !wnd || WndMgr.isInTop(wnd, null, GuideWeak.ignoreWndList);
}

function closeLight(): void {
  if (GuideMain.guideState.light?.fromWeakGuide) GuideLight.close();
}
