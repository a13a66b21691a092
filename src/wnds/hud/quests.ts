// The main quest with the business book, and the wish that the player is fulfilling.
import { ISync } from '../../api/event/ISync';
import { MathUtils } from '../../api/math/MathUtils';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDMainPlot, CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { animate, Passing, type SceneNode } from '../../engine';
import { E_ActivateType, E_GameFeature, E_RedPointType, E_TaskCategory, E_TaskType, E_WeaponType } from '../../shared/enums';
import { CEPlotQuest } from '../../shared/excel_extend/plot';
import { CEMainQuest } from '../../shared/excel_extend/task';
import { SDTask } from '../../shared/server_data/SDTask';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { GuideMain } from '../new_guide/GuideMain';
import { GuideWeak, isInSight } from '../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../new_guide/guideEvents';
import { guideNode, weakNode } from '../new_guide/guideNodes';
import { addHandLight } from '../new_guide/hand';
import { WISHERS, WndWishTask } from '../plot/WndWishTask';
import { WndBusinessBook } from '../task/WndBusinessBook';
import { FeatureUnLockUtils, isUnlocked } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { PlotActivateUtils } from '../utils/PlotActivateUtils';
import { RedPointUtils } from '../utils/RedPointUtils';

/**
 * Keeps two HUD panels up to date, the main quest with its book box and the wish, and answers taps
 * on them. Changes are found by looking: timers read the player's data every 100 ms, or each frame
 * for the book's light and the idle hand. The last reading of the main quest lives in one record
 * that the drawing, the sparks and the tap share, so a tap acts on the quest that was drawn last.
 * The timers hang on nodes of the HUD that is passed in.
 */
const { MainQuest, BusinessBook } = E_GameFeature;
const MAIN_NODE = 'guide_goto_click_main_task';
const WISH_NODE = 'guide_goto_click_wish_task';
const ALL_DONE = '主线任务已全部完成';
/** Beginners are reminded sooner: so many quests, and ms without a touch. */
const BEGINNERS = 10;
const IDLE_MS = [15_000, 30_000];
const LOOK_MS = 100;
const SPARK_MS = 100;

export function initMainTaskInfo(hud: SceneNode): void {
  const panel = NodeUtils.need(hud, 'main_task_info');
  showBook(panel);
  FeatureUnLockUtils.lockFeatureBtnInMain(panel, MainQuest, true);
  guideNode(MAIN_NODE, panel);
  RedPointUtils.setRedPoint(panel, [[E_RedPointType.taskCanReceiveReward, { taskType: E_TaskCategory.Main }]], MainQuest);

  const [doing, done, star] = ['doing_bg', 'done_bg', 'star'].map((name) => NodeUtils.need(panel, name));
  // The star is only a pattern: it stays hidden, and each copy made for the sparks has to be
  // switched on by itself.
  star.active = false;
  const sparks = new Passing(
    () => assign(NodeUtils.instantiate(star), { active: true }),
    () => [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, 0.1],
  );
  // Without a main quest the first reading has the id -1, which differs from this 0, so the panel
  // is drawn even then.
  const quest = { id: 0, progress: 0, isDone: false, text: '' };
  const show = (): void => {
    // readQuest reports a change just once and then remembers it, so it isn't asked while the
    // panel is hidden. The first look after the panel is back finds the change.
    if (!panel.activeInHierarchy || !readQuest(quest)) return;
    fill(panel, { doing_bg: !quest.isDone, done_bg: quest.isDone });
    fill(quest.isDone ? done : doing, { text: quest.text });
  };
  ITimer.loop(LOOK_MS, panel, show);
  show();
  ITimer.loop(SPARK_MS, panel, () => {
    if (!quest.isDone || !panel.activeInHierarchy) return;
    const spark = sparks.show(panel, 0, 10);
    spark.x = done.x + anywhere(done.width);
    spark.y = done.y + anywhere(done.height);
  });
  remindIdle(hud, panel);
  fill(panel, {
    '': async () => {
      if (!isUnlocked(MainQuest)) {
        SuspendTip.add('暂未解锁');
        return;
      }
      // A finished quest is claimed under the id of the last look, and the tap ends there; an
      // unfinished one goes on to the guide below.
      if (quest.isDone) {
        const reply = await claim('task/RecvTaskReward', { taskCategory: E_TaskCategory.Main, taskId: quest.id });
        // The guide also hears of a claim that brought no reply: it gets false then.
        if (GuideMain.GUIDE_ENABLE) ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, MAIN_NODE, !!reply);
        return;
      }
      const advice = GuideWeak.getMainTask() ? GuideWeak.checkGuide() : ALL_DONE;
      if (advice) SuspendTip.add(advice);
    },
  });
}

/** Tells whether there is anything new to show. */
function readQuest(shown: { id: number; progress: number; isDone: boolean; text: string }): boolean {
  const { sdPlayer } = MyServer;
  const id = sdPlayer.taskMgr.getMainTaskKeys()[0] ?? -1;
  const row = CDMainQuest.getData(id);
  // Progress is capped at the target: 7 of 5 reads as (5/5), and going on to 8 is no change.
  // Without a row it is 0, and isDone below stays false.
  const progress = row ? Math.min(SDTask.getMainTaskProcess(sdPlayer, id), row.target) : 0;
  if (id === shown.id && progress === shown.progress) return false;
  const text = row ? `${row.questTitle} (${progress}/${row.target})` : ALL_DONE;
  assign(shown, { id, progress, text, isDone: !!row && progress >= row.target });
  return true;
}

function showBook(panel: SceneNode): void {
  const [box, book, light] = ['btn_box', 'business_book', 'out_light'].map((name) => NodeUtils.need(panel, name));
  // Read once at the start, so that a book which is already unlocked when the HUD is built isn't
  // marked as new.
  let wasOpen = isUnlocked(BusinessBook);
  let isNew = false;
  fill(box, {
    '': () => {
      if (!isUnlocked(BusinessBook)) {
        SuspendTip.add('功能暂未解锁');
        return;
      }
      WndBusinessBook.open();
      isNew = false;
      GuideWeak.giveUp();
    },
  });
  weakNode(box, [E_TaskType.BusinessBookTask], { angle: 270, outside: true });
  const task = [E_RedPointType.taskCanReceiveReward, { taskType: E_TaskCategory.BusinessBook }] as const;
  RedPointUtils.setRedPoint(book, [task, [() => isNew]], BusinessBook, 1, 30, 30);
  animate(light, [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
  ITimer.frameLoop(1, box, () => {
    // Both flags are set in the frame that finds the book unlocked. wasOpen then stays true, so
    // once a tap has cleared isNew the mark doesn't come back.
    if (!wasOpen && isUnlocked(BusinessBook)) wasOpen = isNew = true;
    // The light has no condition of its own: it follows the badge, be it there for a reward or for
    // a newly unlocked book.
    light.active = !!RedPointUtils.getBadge(book)?.active;
  });
}

/**
 * An offset from the middle of something of that size: 101 gives the bounds -51 and 50.
 */
const anywhere = (size: number): number => MathUtils.random(Math.floor(-size / 2), Math.floor(size / 2));

/** Whoever does nothing for a while is shown where to go on. */
function remindIdle(hud: SceneNode, panel: SceneNode): void {
  let hand: SceneNode | null = null;
  const isIdle = (): boolean => {
    const place = CEMainQuest.sortTaskMap.get(MyServer.sdPlayer.taskMgr.getMainTaskKeys()[0] ?? 0);
    // The comparison picks the index: places up to 10 wait 15 s, from 11 on 30 s. A quest without
    // a place also picks 15 s, but the next line never counts it as idle.
    const patience = IDLE_MS[Number(!!place && place > BEGINNERS)];
    return !!place && ITimer.getFrameTime() - TouchEventCtrl.lastTouchEventDispatchTime > patience;
  };
  ITimer.frameLoop(1, panel, () => {
    const isWanted = !GuideWeak.inGuide && !GuideMain.isInGuideOrWaitToGuide() && isIdle() && isInSight(hud);
    // Goes on only when the wish for a hand and its presence differ; otherwise a hand would be
    // made anew in each frame.
    if (isWanted === !!hand) return;
    hand?.destroy();
    hand = isWanted ? addHandLight(panel, 0, 0, 270, 0.5, true, -6) : null;
    if (hand) hand.zIndex = 99;
  });
}

export function initWishTaskInfo(hud: SceneNode): void {
  const panel = NodeUtils.getChildByName(hud, 'wish_task_info');
  if (!panel) return;
  let shown = 0;
  const show = (): void => {
    const { plotTaskId } = PlotActivateUtils;
    const plot = CDMainPlot.getData(plotTaskId);
    // This has to come before the check below: a panel that was switched off would otherwise fail
    // that check at each look and never show again.
    panel.active = plotTaskId > 0;
    if (!plot || !panel.activeInHierarchy) return;
    // The picture is set only when the plot changes, while the text below is written at each look.
    // The id is remembered after the checks above, so a plot that came while the panel was hidden
    // still gets its picture.
    if (plotTaskId !== shown)
      fill(panel, { customer_head: plot.hero ? GameIconUtils.getHeroIcon(plot.hero) : GameIconUtils.getCustomerHeadUrl(plot.customer) });
    shown = plotTaskId;
    const done = SDTask.plotTaskFinishNum(MyServer.sdPlayer, plotTaskId);
    // With 2 of 3 tasks finished this is " (2/3)"; a plot that isn't in the map counts 0 tasks.
    // Plots of the kind ClickCustomerProject show their text without it.
    const count = ` (${done}/${CEPlotQuest.plotTask.get(plotTaskId)?.size() ?? 0})`;
    fill(panel, { doing_desc: plot.questText + (plot.produceType === E_ActivateType.ClickCustomerProject ? '' : count) });
  };
  ITimer.loop(LOOK_MS, panel, show);
  show();
  const report = guideNode(WISH_NODE, panel);
  fill(panel, {
    '': () => {
      // The plot is read afresh on a tap, since it may have ended after the last look.
      if (PlotActivateUtils.plotTaskId <= 0) return;
      report();
      WndWishTask.open(PlotActivateUtils.plotTaskId);
    },
  });
  const look = { angle: 180, outside: true, handScale: 0.8 };
  weakNode(panel, [E_TaskType.PlotTask], look);
  weakNode(panel, [E_TaskType.UnlockWeapon], { ...look, param: E_WeaponType.HeiJingQuanBi });
  for (const param of WISHERS) weakNode(panel, [E_TaskType.UnlockCustomer], { ...look, param });
}
