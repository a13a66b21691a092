// The season's pass: rewards for its levels, and the tasks that bring experience.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { MathUtils } from '../../api/math/MathUtils';
import type { ItemCells } from '../../api/nodes/list/ItemCells';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { Tween } from '../../api/tween/Tween';
import { type CDPermitLevel, CDPermitQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_PassportMgr, E_TaskMgr, PassportMgr, type TaskInfo, TaskMgr } from '../../data/struct';
import { type SceneNode, Vector2 } from '../../engine';
import { E_ConfirmWndType, E_PassportType, E_RedPointType, E_RewardType, E_ShopId, E_TaskCategory } from '../../shared/enums';
import { CEPermitLevel } from '../../shared/excel_extend/pass';
import { SDTask } from '../../shared/server_data/SDTask';
import { WndConfirmDialog } from '../com/WndConfirmDialog';
import { fill, orHide } from '../kit/fill';
import { follow, onChange } from '../kit/follow';
import { nextLevel, showTrack } from '../kit/passes';
import { ask, claim } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { byState, jump, knownTask, showTask, type Task } from '../kit/tasks';
import { flyIcons } from '../kit/tokens';
import { GameIconUtils } from '../utils/GameIconUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { currentLevel, isReached, progressAt, totalRewards, tracksOf } from './passRewards';
import { showPassTime } from './passTime';
import { WndStoreMain } from './WndStoreMain';
import { WndTokenPurchase } from './WndTokenPurchase';

const EXP_ICON = 'images/uis/passport/icon_txz_exp';
/** The task stays in its place until its experience has left it. */
const REORDER_MS = 300;
const { ID, TYPE, EXP, RECV_FREE_REWARD_LOG, RECV_PAY_REWARD_LOG } = E_PassportMgr;

/**
 * Scratch vectors, overwritten in each frame by showHeroHint(). Their values hold only right after
 * the call to bounds().
 */
const near = new Vector2();
const far = new Vector2();

/**
 * An empty array stands for a task that cannot be shown: flatMap() in showTasks() then drops it
 * without a separate filter.
 */
const taskOf = (task: TaskInfo): Task | [] =>
  knownTask(task, CDPermitQuest.getData(task.taskId), SDTask.getPassportTaskProcess(MyServer.sdPlayer, task.taskId));

export class WndPassportMain extends PrefabUIWnd {
  override fullScreen = true;
  private readonly passport = MyServer.sdPlayer.passportMgr;
  /**
   * The experience on display, which lags behind the player's own while the bar is running. It is
   * written only through shownExp, so that bar, level and text stay in step with it.
   */
  private runningExp = 0;

  override init(page = 1): void {
    // The nodes exist only once the prefab is loaded, so everything that looks them up waits in
    // show().
    this.loadUIPrefab('ui/store/passport_main', () => this.show(page));
  }

  private show(page: number): void {
    this.click('btn_back', () => this.close());
    this.click('btn_store', () => WndStoreMain.open(E_ShopId.PassportShop));
    const pages = [
      { key: 1, button: 'btn_token', page: 'token_page', build: (node: SceneNode) => this.showLevels(node) },
      { key: 2, button: 'btn_task', page: 'task_page', build: (node: SceneNode) => this.showTasks(node) },
    ];
    new Tabs(this, pages, page);
    RedPointUtils.setRedPoint(this.need('btn_token'), [[E_RedPointType.PassportCanReceiveReward]]);
    RedPointUtils.setRedPoint(this.need('btn_task'), [[E_RedPointType.taskCanReceiveReward, { taskType: E_TaskCategory.Passport }]]);
    const top = this.need('top_box');
    // A change of the pass's id sets the bar at once, through showPass(); a change of experience
    // lets it run, through runExp() below.
    follow(top, () => this.showPass(), [PassportMgr, ID]);
    onChange(this.need('exp_progress'), () => this.runExp(), [PassportMgr, EXP]);
  }

  /** Another season may begin while the player looks on. */
  private showPass(): void {
    // 0 means that the pass has no hero; null is then handed on instead of a picture's name.
    const heroId = this.heroId;
    fill(this, { deco_person: orHide(heroId ? GameIconUtils.getHeroDrawingSpr(heroId) : null) });
    showRewards(this.need('pop_token/reward_list'), totalRewards(), { scale: 0.66 });
    showPassTime(this.need('left_time'));
    // Goes through the setter, which draws the bar, the level and the text as well.
    this.shownExp = this.passport.exp;
  }

  // ---- experience ----

  get shownExp(): number {
    return this.runningExp;
  }

  /** Each value on the way to a new one is shown as if it were the player's. */
  set shownExp(exp: number) {
    this.runningExp = exp;
    // The tween passes through fractions, so 120.4 is shown as 120.
    const { level, share, text } = progressAt(Math.floor(exp));
    fill(this, { exp_progress: share, exp_level: level, exp_text: text });
  }

  private runExp(): void {
    const { exp } = this.passport;
    // Ten milliseconds for each point, within limits: 30 points take 300 ms, 5 points 100 ms and
    // 500 points 1000 ms. It starts from what is shown, so a gain that comes while the bar is
    // running goes on from there.
    const ms = MathUtils.clamp((exp - this.shownExp) * 10, 100, 1000);
    Tween.to<WndPassportMain>(this, { shownExp: exp }, ms, null, null, 250, true);
  }

  // ---- levels ----

  /** The first hero whom the pass gives to those who bought it. */
  private get heroRow(): CDPermitLevel | null {
    return CEPermitLevel.getHeroRewardConfig(this.passport.id);
  }

  private get heroId(): number {
    const row = this.heroRow;
    // The two lists run in parallel: if the hero type is second in supperRewardType, the hero's id
    // is second in supperReward. Without a hero indexOf() gives -1, which reads undefined and ends
    // as 0.
    return row?.supperReward[row.supperRewardType.indexOf(E_RewardType.Hero)] ?? 0;
  }

  private showLevels(page: SceneNode): void {
    const unlock = this.need('btn_unlock');
    const buyPass = (): unknown => WndTokenPurchase.open();
    fill(unlock, { '': buyPass });
    // The button goes as soon as the pass is bought, also when that happens in the window opened
    // from here.
    follow(unlock, () => (unlock.active = this.passport.type !== E_PassportType.Advance), [PassportMgr, TYPE]);

    // Read once and shared by the list, the scroll target and the hint, whose indexes must all
    // mean the same rows.
    const levels = CEPermitLevel.getShowValues(this.passport.id);
    // All that changes a row's look: experience decides what is reached, the type whether the paid
    // track is open, and the two logs what was taken.
    const on = [[PassportMgr, EXP, TYPE, RECV_FREE_REWARD_LOG, RECV_PAY_REWARD_LOG]] as const;
    const draw = (cell: SceneNode, row: CDPermitLevel): void => showLevel(cell, row, buyPass);
    const list = rows(page, 'scroll_view_root', 'level_item', () => levels, draw, { on, panel: 'list_bg' });
    const view = NodeUtils.need(page, 'scroll_view_root');
    const target = nextLevel(levels, isReached, (row) => tracksOf(row));
    // A negative target means that there is no such level, and the list stays where it is.
    if (target >= 0) ScrollViewUtils.scrollItemInVisible(view, target, 600, 1000, true);
    this.showHeroHint(view, list, levels);
  }

  /** Reminds of the hero as long as his level is out of view and he was not taken. */
  private showHeroHint(view: SceneNode, list: ItemCells<CDPermitLevel>, levels: readonly CDPermitLevel[]): void {
    const hint = this.need('pop_character');
    const row = this.heroRow;
    // indexOf() compares objects, so the hero's row is found only if it is the same object as in
    // "levels"; otherwise there is no hint.
    const index = row ? levels.indexOf(row) : -1;
    // Hidden before the early return, so that a pass without a hero row never shows it.
    hint.active = false;
    if (!row || index < 0) return;
    fill(hint, { hero: GameIconUtils.getHeroIcon(this.heroId), level: `${row.level}级` });
    fill(hint, { '': () => ScrollViewUtils.scrollItemInVisible(view, index, 600, 1000, true) });
    const scroll = list.cells.scrollView;
    // Checked in every frame, since scrolling, switching the tab and taking the hero can each
    // change the answer. The loop is tied to the scroll view.
    ITimer.frameLoop(1, view, () => {
      list.cells.bounds(index, near, far);
      const { y } = scroll.scrolled;
      // Seen if any part of the cell is in view. Scrolled to 1000 with a height of 600, a cell
      // from 900 to 1020 is seen, and one from 1600 to 1720 is not, as it only touches the edge.
      const isSeen = far.y > y && near.y < y + (scroll.view?.height ?? 0);
      // The hint is looked up in the window and not in the page, so it must be hidden here when
      // the page is not active. A log value above 0 means that the hero was taken.
      hint.active = view.activeInHierarchy && !isSeen && this.passport.getRecvPayRewardLog(row.id) <= 0;
    });
  }

  // ---- tasks ----

  private showTasks(page: SceneNode): void {
    const { taskMgr } = MyServer.sdPlayer;
    // Built anew at each call. flatMap() returns a fresh array, so sorting it leaves the player's
    // data untouched.
    const tasks = (): Task[] => taskMgr.getPassportTaskValues().flatMap(taskOf).sort(byState);
    const list = rows(page, 'scroll_view_root', 'task_item', tasks, (cell, task) => this.showPassTask(cell, task), {
      cellDy: 12,
      panel: 'list_bg',
    });
    // The tasks are read when the timer fires and not when the change arrives, so further changes
    // within the delay are included.
    onChange(page, () => ITimer.once(REORDER_MS, page, () => list.show(tasks())), [TaskMgr, E_TaskMgr.PASSPORT_TASK]);
  }

  private showPassTask(cell: SceneNode, task: Task): void {
    const quest = CDPermitQuest.getData(task.id);
    if (!quest) return;
    const { questName, questTxt, rewardExp, skipWindow, param } = quest;
    fill(cell, { task_title: questName, task_desc: questTxt, exp_num: `x${rewardExp}` });
    const take = async (): Promise<void> => {
      // The window may be closed while the answer is on its way. The reward is his all the same,
      // but there are no nodes left for the icons to fly between.
      if (!(await claim('task/RecvTaskReward', { taskCategory: E_TaskCategory.Passport, taskId: task.id })) || this.destroyed) return;
      AudioMgr.playEffect('collect_tokens');
      flyIcons(NodeUtils.need(cell, 'exp_icon'), this.need('top_box/exp_icon'), EXP_ICON);
    };
    // Going to the task's place hands over a callback that closes this window.
    showTask(cell, task, { claim: take, go: () => jump(skipWindow, param, () => this.close()) });
  }
}

/**
 * Draws one row, and is run again whenever experience, pass type or a reward log changes. The
 * values below are therefore those of this drawing, except for isNext().
 */
function showLevel(cell: SceneNode, row: CDPermitLevel, buyPass: () => unknown): void {
  const { level, buyExpPrice } = row;
  const canReach = isReached(row);
  // A function, as it is asked twice: for the button now, and again when the dialog is answered.
  // At level 7 only row 8 offers the purchase. The request names no level, so without the second
  // check he might pay for another one than the dialog spoke of.
  const isNext = (): boolean => level === currentLevel() + 1;
  // The player may have reached it since he was asked.
  const buyLevel = (answer: 0 | 1): unknown => answer && isNext() && ask('passport/BuyPassportLevel', {});
  const confirm = (): unknown =>
    WndConfirmDialog.open('购买通行证等级', `消耗${buyExpPrice}钻石解锁本级奖励？`, buyLevel, E_ConfirmWndType.PurchasePassLevel);
  fill(cell, { level, level_progress: canReach, unlocked: canReach, btn_buy: [isNext(), confirm] });
  // The free track comes first and the paid one second; the two lists below depend on that order.
  // buyPass goes along so that the tracks can offer the purchase.
  const [free, paid] = tracksOf(row, buyPass);
  showTrack(NodeUtils.need(cell, 'normal_list'), canReach, free);
  showTrack(NodeUtils.need(cell, 'super_list'), canReach, paid);
}
