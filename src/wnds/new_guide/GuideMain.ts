// The tutorial: while the player has time, it looks which lesson is due, and runs it stage by stage. Between the stages it
// holds back all touches.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { Button } from '../../api/nodes/button/Button';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { lessonTaps } from '../../api/nodes/utils/blockTaps';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { Wnd, WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../api/nodes/wnd/WndNetLoading';
import { ITimer, LONGEST_FRAME_MS } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import { type SGuideLight, SGuideState, type SGuideSub } from '../../data/struct_business/guide';
import type { NodeTouch, SceneNode } from '../../engine';
import {
  E_AsyncEvent,
  E_Guide_Battle,
  E_Guide_Event,
  E_Guide_Hero,
  E_Guide_Main,
  E_Guide_Mansion,
  E_Guide_Monopoly,
  E_Guide_Player,
  E_Guide_Short,
  E_Guide_Short_2,
  E_Guide_Street,
  E_Guide_TrialWeapon,
  E_SyncEvent,
} from '../../shared/enums';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { WndGetReward } from '../com/WndGetReward';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { pages } from '../utils/pages';
import { WndUtils } from '../utils/WndUtils';
import { GuideDialog } from './GuideDialog';
import { GuideLight } from './GuideLight';
import { GuideTip } from './GuideTip';
import { type Lesson, lessonOf, lessonsOf, Stage } from './lessons';
import { guideProgress, subStateOf } from './progress';
import { WndGuideDialog } from './WndGuideDialog';
import { WndGuideLight } from './WndGuideLight';

/** The lessons of each group, by name. The first group has none: its comic is told before the game. */
const STEPS: Partial<Record<E_Guide_Main, Readonly<Record<string, string | number>>>> = {
  [E_Guide_Main.Mansion]: E_Guide_Mansion,
  [E_Guide_Main.Short]: E_Guide_Short,
  [E_Guide_Main.Battle]: E_Guide_Battle,
  [E_Guide_Main.Player]: E_Guide_Player,
  [E_Guide_Main.Hero]: E_Guide_Hero,
  [E_Guide_Main.TrialWeapon]: E_Guide_TrialWeapon,
  [E_Guide_Main.Street]: E_Guide_Street,
  [E_Guide_Main.Event]: E_Guide_Event,
  [E_Guide_Main.Monopoly]: E_Guide_Monopoly,
  [E_Guide_Main.Short_2]: E_Guide_Short_2,
};
/** Here each lesson waits for the one before it. */
const IN_ORDER: readonly E_Guide_Main[] = [E_Guide_Main.Mansion];

/** A lesson that holds back touches for so long without asking for one is broken: it ends, and rests for a while. */
const STUCK_MS = 15_000;
const REST_MS = 60_000;
/** So is one that goes on asking for the same tap: something lies over its button, or what that does is refused each time. */
const VAIN_TAPS = 12;
const VAIN_MS = 10_000;
const DOUBLE_TAP_MS = 600;
const SWEEP_FRAMES = 30;
/** What made a lesson due may bring a reward or a new button, too: these come first. */
const DUE_MS = 200;
/** So long after a lesson could have begun, none follows at once. */
const CALM_MS = 1000;
/** After so many failed reads of the stored progress the player may go on without lessons. */
const PATIENCE = 3;

export class GuideMain {
  /** Lessons run, and screens do their part in them. */
  static GUIDE_ENABLE = false;
  /** Developers can sign in without; it holds for one login. */
  static isWanted = true;
  static guideState = SGuideState.create();
  static lastGuideCompleteMain = E_Guide_Main.None;
  static lastGuideCompleteSub = 0;

  // For developers: a group that runs alone, the lesson that it begins with and further ones that stay undone.
  static forceToGuideType = E_Guide_Main.None;
  static forceToGuideStep: number[] = [];
  static forceToGuideCompleteOthers = false;

  /** Filled by the mansion and the battles: people walk there, so lessons may begin; a finger steers the fighter. */
  static isMansionReady = (): boolean => false;
  static isSteering = (): boolean => false;

  /** Windows through which the screen beneath is touched. */
  static readonly seeThroughWndList: WndOrClass[] = [];

  private static guideSwallowTouchLayer: SceneNode | null = null;
  private static stage: Stage | null = null;
  /** Counts up with everything that ends a stage. */
  private static stages = 0;
  /** The line of the last stage is still there, but over. */
  private static isTurning = false;
  /** For so long the running lesson has held back all touches. */
  private static heldMs = 0;
  /** Taps on what was lit, by stage, since the player was last free. */
  private static readonly taps = new Map<number, { count: number; time: number; readonly since: number }>();
  private static blockedSince = 0;
  private static isInterrupted = false;
  /** The lesson that could begin in the last frames, and since when. */
  private static readonly due = { lesson: null as Lesson | null, since: 0, frame: 0, time: -CALM_MS };
  private static readonly restingUntil = new Map<Lesson, number>();

  // ---- login ----

  static init(): void {
    GuideMain.GUIDE_ENABLE = GuideMain.isWanted && !MyServer.UnUseServer;
    if (!DEVELOPMENT) GuideMain.forceToGuideType = E_Guide_Main.None;
    GuideMain.endStage();
    GuideMain.guideState.destroy();
    GuideMain.guideState = SGuideState.create();
    GuideMain.restingUntil.clear();
    GuideMain.isInterrupted = false;
    if (!GuideMain.GUIDE_ENABLE) return;
    guideProgress().load();
    GuideMain.testStep();
    ITimer.frameLoop(1, GuideMain, GuideMain.frameLoop);
    GuideMain.frameLoop();
  }

  /** Until the next login. */
  static destroy(): void {
    ITimer.clearAll(GuideMain);
    GuideMain.end();
    GuideMain.exitGuide();
    GuideMain.isWanted = true;
  }

  // ---- every frame ----

  static frameLoop(): void {
    if (MyServer.bOfflineTipWndExist) {
      GuideMain.destroy();
      return;
    }
    GuideMain.checkSwallowEvent();
    GuideMain.endWhatIsStuck();
    if (!guideProgress().isRead || GuideMain.isOtherWindowDue()) return;
    if (GuideMain.isInGuideOrWaitToGuide()) return;
    if (TouchEventCtrl.inTouching && !GuideMain.isSteering()) return;
    if (WndMgr.isWindowsInStack(WndGetReward) || WndMgr.isWindowsInStack(WndNetLoading)) return;
    if (WndUtils.isPaid && !WndUtils.isHaveWndOrNodeInStack() && !GuideMain.isPopupOpen()) GuideMain.startNext();
  }

  /** A window that a new feature has brought ends the lesson; it begins anew when the window is gone. */
  private static isOtherWindowDue(): boolean {
    const isOpen = FeatureUnLockUtils.waitToPopWndList.some((wnd) => WndMgr.isWindowsInStack(wnd));
    if (isOpen && !GuideMain.isInterrupted) GuideMain.exitGuide();
    else if (!isOpen && GuideMain.isInterrupted && GuideMain.isInGuideOrWaitToGuide()) GuideMain.checkToRunNextGuide();
    GuideMain.isInterrupted = isOpen;
    return isOpen;
  }

  private static startNext(): void {
    if (!GuideMain.isMansionReady()) return;
    const { forceToGuideType } = GuideMain;
    let isOver = true;
    for (let group = E_Guide_Main.Comic; group < E_Guide_Main.EnumCount; group++) {
      if (subStateOf(group).complete || (forceToGuideType && forceToGuideType !== group)) continue;
      isOver = false;
      const step = GuideMain.findReady(group);
      if (!step) continue;
      if (GuideMain.hasBeenDue(lessonOf(group, step))) GuideMain.startGuide(group, step);
      return;
    }
    if (isOver) ITimer.clear(GuideMain, GuideMain.frameLoop);
  }

  /** The first lesson that can begin, 0 for none. Marks what is done before it. */
  private static findReady(group: E_Guide_Main): number {
    const sub = subStateOf(group);
    const done = sub.state.size();
    // Most lessons wait for a screen. What they ask of the player is looked up when they could begin, else now and then.
    const isSweep = ITimer.getFrame() % SWEEP_FRAMES === 0;
    let isComplete = true;
    let ready = 0;
    for (const [step, lesson] of lessonsOf(group)) {
      if (sub.getState(step)) continue;
      const isReady = (GuideMain.restingUntil.get(lesson) ?? 0) <= ITimer.getFrameTime() && lesson.ready(MyServer.sdPlayer);
      if ((isReady || isSweep || IN_ORDER.includes(group)) && GuideMain.isPast(lesson, step, sub)) continue;
      isComplete = false;
      if (isReady) ready = step;
      if (isReady || IN_ORDER.includes(group)) break;
    }
    sub.complete = isComplete;
    if (isComplete || sub.state.size() !== done) guideProgress().save();
    return ready;
  }

  private static hasBeenDue(lesson: Lesson | null): boolean {
    const { due } = GuideMain;
    if (due.lesson !== lesson || due.frame < ITimer.getFrame() - 1) due.since = ITimer.getFrameTime();
    due.lesson = lesson;
    due.frame = ITimer.getFrame();
    due.time = ITimer.getFrameTime();
    return ITimer.getFrameTime() - due.since >= DUE_MS;
  }

  private static isPast(lesson: Lesson, step: number, sub: SGuideSub): boolean {
    if (lesson.passedWith && GuideMain.skipWithMainTaskPass(lesson.passedWith, sub, step)) return true;
    if (!lesson.done?.(MyServer.sdPlayer)) return false;
    sub.putState(step, 1);
    return true;
  }

  /** Without any main quest lessons are not skipped: a list that is missing must not end them all. */
  static skipWithMainTaskPass(questId: number, sub: SGuideSub, step: number): boolean {
    const distance = SDFeature.getQuestDistance(MyServer.sdPlayer, questId);
    if (distance === null || distance >= 0) return false;
    sub.putState(step, 1);
    return true;
  }

  // ---- a lesson ----

  static startGuide(group: E_Guide_Main, step: number): void {
    assign(GuideMain.guideState, { main: group, sub: step, third: 0, inGuide: true });
    GuideMain.nextStep();
  }

  /** Does nothing while no lesson runs: screens call it whenever something guided has happened. */
  static nextStep(): void {
    const { guideState } = GuideMain;
    if (!GuideMain.isInGuideOrWaitToGuide()) return;
    GuideMain.endStage();
    guideState.third++;
    guideState.inGuide = true;
    guideState.loopWait = null;
    const run = lessonOf(guideState.main, guideState.sub)?.stages[guideState.third];
    if (!run) {
      console.error(`未接入引导步骤${guideState.main}-${guideState.sub}-${guideState.third}`);
      GuideMain.checkToRunNextGuide();
      return;
    }
    // Records come again from their pool; their numbers don't.
    const [dialog, tip] = [guideState.dialog?.uniqId, guideState.tip?.uniqId];
    const stage = new Stage();
    GuideMain.stage = stage;
    ISync.on(E_SyncEvent.TouchEvent, stage, (touch) => GuideMain.noteTap(touch as NodeTouch));
    GuideMain.heldMs = 0;
    // The list of devices would lie over what is lit in a hall.
    IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
    GuideLight.forget();
    GuideMain.isTurning = true;
    try {
      run(stage);
    } finally {
      GuideMain.isTurning = false;
    }
    // What the last stage showed goes, unless this one has something new in its place.
    if (guideState.dialog?.uniqId === dialog) GuideDialog.close();
    if (guideState.tip?.uniqId === tip) GuideTip.close();
    if (!guideState.light) WndMgr.close(WndGuideLight);
  }

  private static endStage(): void {
    GuideMain.stages++;
    GuideMain.stage?.end();
    GuideMain.stage = null;
  }

  /** Marks the running lesson as done; it may still have something to show. */
  static subSuccess(): void {
    const { main, sub } = GuideMain.guideState;
    subStateOf(main).putState(sub, 1);
    GuideMain.lastGuideCompleteMain = main;
    GuideMain.lastGuideCompleteSub = sub;
    ISync.dispatch(E_SyncEvent.GuideNewComplete);
    guideProgress().save();
  }

  /** Ends the running lesson. One that is not done rests for a while before it comes again. */
  static checkToRunNextGuide(): void {
    const { main, sub } = GuideMain.guideState;
    const lesson = lessonOf(main, sub);
    if (lesson && !GuideMain.isStepDone(main, sub)) GuideMain.restingUntil.set(lesson, ITimer.getFrameTime() + REST_MS);
    GuideMain.end();
    GuideMain.closeViews();
  }

  private static end(): void {
    const { guideState } = GuideMain;
    const isRunning = GuideMain.isInGuideOrWaitToGuide();
    guideState.inGuide = false;
    guideState.loopWait = null;
    GuideMain.endStage();
    // Screens read these, and must not follow a lesson that has ended.
    for (const aid of [guideState.overview, guideState.enterVenue]) aid?.destroy();
    assign(guideState, { overview: null, enterVenue: null, toBuildDevice: null, toBuildDeviceGuide: false });
    if (isRunning) lessonOf(guideState.main, guideState.sub)?.end?.();
  }

  /** Takes away what the lesson shows. */
  static exitGuide(): void {
    GuideMain.endStage();
    GuideMain.closeViews();
    if (GuideMain.guideSwallowTouchLayer) GuideMain.guideSwallowTouchLayer.active = false;
  }

  private static closeViews(): void {
    GuideDialog.close();
    GuideTip.close();
    if (!GuideMain.guideState.light?.fromWeakGuide) GuideLight.close();
  }

  static clearLoopWait(): void {
    GuideMain.guideState.loopWait = null;
  }

  /** For work that is put off: it is dropped when the stage has ended meanwhile. */
  static markStep(): number {
    return GuideMain.stages;
  }

  static isMarkStepSame(mark: number): boolean {
    return mark === GuideMain.stages;
  }

  static isInGuideOrWaitToGuide(): boolean {
    return GuideMain.guideState.inGuide || !!GuideMain.guideState.loopWait;
  }

  /** No lesson runs, and none is about to. */
  static isCalm(): boolean {
    return !GuideMain.isInGuideOrWaitToGuide() && ITimer.getFrameTime() - GuideMain.due.time >= CALM_MS;
  }

  /** A lesson shows the player where to go on. One that waits for something elsewhere may need him to ask for the way. */
  static isLeading(): boolean {
    const { inGuide, loopWait, light } = GuideMain.guideState;
    return inGuide || (!!loopWait && !!light && !light.fromWeakGuide);
  }

  static isStepDone(group: E_Guide_Main, step: number): boolean {
    return (GuideMain.guideState.getSubState(group)?.getState(step) ?? 0) > 0;
  }

  // ---- touches ----

  /** Holds back all touches while a lesson is in charge and nothing on the screen asks for one. */
  static checkSwallowEvent(): void {
    const { inGuide, light } = GuideMain.guideState;
    const isAsking =
      WndMgr.isWindowsInStack(WndGuideDialog) ||
      isWithinReach(light) ||
      GuideTip.isAsking ||
      GuideTip.isCovered ||
      WndUtils.existWndList.length > 0;
    const isLoading = !guideProgress().isRead && guideProgress().failures < PATIENCE;
    GuideMain.hold(GuideMain.GUIDE_ENABLE && (isLoading || (inGuide && !isAsking && !GuideMain.isPopupOpen())));
  }

  private static endWhatIsStuck(): void {
    const { inGuide } = GuideMain.guideState;
    const isHeld = inGuide && !!GuideMain.guideSwallowTouchLayer?.active;
    GuideMain.heldMs = isHeld ? GuideMain.heldMs + Math.min(ITimer.frameDt, LONGEST_FRAME_MS) : 0;
    if (!inGuide) GuideMain.taps.clear();
    if (GuideMain.heldMs >= STUCK_MS) GuideMain.breakOff();
  }

  private static noteTap(touch: NodeTouch): void {
    const { inGuide, light, third } = GuideMain.guideState;
    // A finger that steers, or carries a card, is none.
    if (!touch.isClick || !inGuide || !light?.node || !lessonTaps.isAskedFor(touch)) return;
    if (GuideMain.isCovered(light.node) || WndMgr.isWindowsInStack(WndNetLoading)) return;
    const { time } = touch;
    const taps = GuideMain.taps.get(third) ?? { count: 0, time: 0, since: time };
    GuideMain.taps.set(third, taps);
    // Each window that it goes through tells of it.
    if (time !== taps.time) taps.count++;
    taps.time = time;
    if (taps.count >= VAIN_TAPS && time - taps.since >= VAIN_MS) GuideMain.breakOff();
  }

  private static breakOff(): void {
    const { main, sub, third } = GuideMain.guideState;
    console.error(`lesson ${main}-${sub} is stuck in stage ${third}, waiting for ${GuideLight.listenEventName}`);
    GuideMain.checkToRunNextGuide();
  }

  /** Something goes on that the lesson only watches. */
  static keepHolding(): void {
    GuideMain.heldMs = 0;
  }

  private static hold(on: boolean): void {
    if (on && !GuideMain.guideSwallowTouchLayer?.isValid) {
      const blocker = WndMgr.makeBlocker('guide_blocker');
      blocker.active = false;
      Button.addDefaultListener(blocker, GuideMain.askForPatience, 'none');
      WndMgr.baseLayer.addChild(blocker, WndMgr.getZOrderIndex(E_WndPriority.PlayerGuide, 10));
      GuideMain.guideSwallowTouchLayer = blocker;
    }
    const layer = GuideMain.guideSwallowTouchLayer;
    if (!layer || layer.active === on) return;
    layer.active = on;
    GuideMain.blockedSince = ITimer.getFrameTime();
  }

  /** Whoever taps twice doesn't mean it. */
  private static askForPatience(): void {
    if (ITimer.getFrameTime() - GuideMain.blockedSince >= DOUBLE_TAP_MS) SuspendTip.add('稍等，马上就好');
  }

  /** Questions, rewards and shortages come first: the tutorial lies above them and steps aside. */
  static isPopupOpen(): boolean {
    hasPopup = false;
    WndMgr.foreachWindows(notePopup);
    return hasPopup;
  }

  /** The next screen is behind a curtain still, or its layout on the way: nothing can be said about it yet. */
  static isScreenComing(): boolean {
    isComing = false;
    WndMgr.foreachWindows(noteComing);
    return isComing;
  }

  /** The node's window lies under another one. */
  static isCovered(node: SceneNode): boolean {
    const wnd = WndMgr.getNodeWnd(node);
    return GuideMain.isPopupOpen() || (!!wnd && !WndMgr.isInTop(wnd, null, coversNothing(true), GuideMain.seeThroughWndList));
  }

  /** Whether the player has this window before him. The hand of the weak guide covers nothing, the light of a lesson does. */
  static isWndInTop(wndClass: WndClass | WndOrClass, ignoreList: readonly WndOrClass[] | null = null, strict = false): boolean {
    const isQuiet = GuideMain.isTurning || (!strict && !!GuideMain.guideState.light?.fromWeakGuide);
    if (!WndMgr.isInTop(wndClass, null, coversNothing(isQuiet), ignoreList)) return false;
    return wndClass !== pages.mansion.wnd || !WndUtils.isHaveWndOrNodeInStack();
  }

  // ---- names and tests ----

  /** How reports call a lesson. */
  static getGuideSubKey(group: E_Guide_Main, step: number): string {
    if (group === E_Guide_Main.Comic) return 'Comic';
    const name = STEPS[group]?.[step];
    if (name === undefined) console.error(`未接入引导名获取：${group}`);
    return name === undefined ? `guide_sub_${step}` : String(name);
  }

  /** Sets the forced group back to the lesson that developers want to see. */
  static testStep(): void {
    const { forceToGuideType: forced, forceToGuideStep, forceToGuideCompleteOthers } = GuideMain;
    if (!forced) return;
    const sub = subStateOf(forced);
    sub.complete = false;
    sub.clearStateMap();
    for (let step = 1; step < forceToGuideStep[0]; step++) if (!forceToGuideStep.includes(step)) sub.putState(step, 1);
    if (!forceToGuideCompleteOthers) return;
    for (let group = E_Guide_Main.Comic; group < E_Guide_Main.EnumCount; group++) if (group !== forced) subStateOf(group).complete = true;
  }
}

/** A hole over something hidden or beside the screen asks for nothing: such a lesson is stuck. */
function isWithinReach(light: SGuideLight | null): boolean {
  if (!light?.node?.isValid) return false;
  if (GuideMain.isCovered(light.node)) return true;
  // Until it has arrived nothing else holds touches back: its window may still be loading.
  if (!light.showInView && !light.fromWeakGuide) return false;
  const { posX, posY, lightWidth, lightHeight } = light;
  return light.node.activeInHierarchy && 2 * Math.abs(posX) < WndMgr.sw + lightWidth && 2 * Math.abs(posY) < WndMgr.sh + lightHeight;
}

let hasPopup = false;

function notePopup(wnd: Wnd, priority: E_WndPriority): boolean {
  hasPopup = wnd.visible && !(wnd instanceof WndNetLoading) && (priority === E_WndPriority.ImportantTip || wnd instanceof WndGetReward);
  return hasPopup;
}

let isComing = false;

function noteComing(wnd: Wnd, priority: E_WndPriority): boolean {
  isComing = wnd instanceof PrefabUIWnd && (wnd.isLoading || (priority === E_WndPriority.TransWnd && wnd.prefabUINodeLoaded));
  return isComing;
}

const quietWnds: WndOrClass[] = [];
const quietWndsAndGuide: WndOrClass[] = [];

/** Windows that never cover another one. Screens ask in every frame, so there is one list for each case. */
function coversNothing(withGuide: boolean): readonly WndOrClass[] {
  if (!quietWnds.length) {
    quietWnds.push(WndNetLoading);
    quietWndsAndGuide.push(WndNetLoading, WndGuideLight, WndGuideDialog);
  }
  return withGuide ? quietWndsAndGuide : quietWnds;
}
