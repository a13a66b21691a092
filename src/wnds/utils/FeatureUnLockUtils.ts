// Features that are still shut: their buttons are grey or hidden and open before the player's eyes, and windows that wait for a
// feature open then, too.
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { FlashLightUtils } from '../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { Wnd, type WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import { animate, Color, Prefab, type SceneNode, TextLabel } from '../../engine';
import { E_GameFeature, E_GameFeatureUnlockType } from '../../shared/enums';
import { CEUnlockFeature } from '../../shared/excel_extend/common';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDServer } from '../../shared/server_data/SDServer';
import { GuideMain } from '../new_guide/GuideMain';
import { NEW_GUIDE_FIND_NODE_EVENT } from '../new_guide/guideEvents';
import { FeatureReports } from './FeatureReports';
import { flyIcon } from './flyIcon';
import { pages } from './pages';
import { seenMarks } from './seenMarks';
import { WndUnlockFeature } from './WndUnlockFeature';
import { WndUtils } from './WndUtils';

export interface UnlockStatus {
  readonly type: 'day' | 'main_quest';
  /** Days or main quests that are left. */
  readonly num: number;
}
type AfterUnlock = WndClass | (() => unknown) | null;

const OVERLAY = 'lock_feature_node';
const LOCKED = new Color(127, 127, 127);
const POLL_MS = 100;
const FLIGHT_MS = 618;

const { MainQuest, Training, DeviceProject, Manager, StreetWork, HeroTask, MiniWorldLimitTask, PlayerSkin } = E_GameFeature;
/** Where a feature's button stands, if not in the mansion. */
const HOSTS: Partial<Record<E_GameFeature, readonly (keyof typeof pages)[]>> = {
  [MainQuest]: ['mansion', 'venue'],
  [Training]: ['venue'],
  [DeviceProject]: ['venue'],
  [Manager]: ['street'],
  [StreetWork]: ['street'],
  [HeroTask]: ['street'],
  [MiniWorldLimitTask]: ['board'],
  [PlayerSkin]: ['playerMain'],
};
/** Round buttons whose lock sits better a little lower. */
const SHIFTED: readonly E_GameFeature[] = [E_GameFeature.Sms, E_GameFeature.CustomerCollection, E_GameFeature.OtherGymFeature];

/** Whether the player has the feature. */
export const isUnlocked = (feature: E_GameFeature): boolean => FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, feature);

export class FeatureUnLockUtils {
  /** Windows that open as soon as nothing else is going on, the last one first. */
  static readonly waitToPopWndList: WndClass[] = [];
  /** Windows that do not cover the screen beneath them. */
  static readonly ignoredWndList: WndOrClass[] = [];

  static init(): void {
    if (!MyServer.UnUseServer) FeatureReports.start();
  }

  static destroy(): void {
    FeatureReports.stop();
    ITimer.clearAll(FeatureUnLockUtils);
    FeatureUnLockUtils.waitToPopWndList.length = 0;
  }

  /** Asked by every badge and button: one look into the player's log. */
  static isFeatureUnlock(player: Player | null, feature: E_GameFeature): boolean {
    return MyServer.UnUseServer || (player?.guideMgr.getFeatureUnlockLog(feature) ?? 0) > 0;
  }

  // ---- locked buttons ----

  /**
   * Does nothing for an open feature, unless the player left the game before he saw its button arrive. `afterUnlock`: a window to
   * open when there is time, or a call.
   */
  static lockFeatureBtnInMain(
    button: SceneNode | null,
    feature: E_GameFeature,
    hideWhileLocked = false,
    afterUnlock: AfterUnlock = null,
    extraCondition: (() => boolean) | null = null,
  ): void {
    const isNews = hideWhileLocked && !!afterUnlock;
    if (!button?.isValid || (isUnlocked(feature) && !(isNews && arrivals().includes(feature)))) return;
    let isShut = true;
    if (hideWhileLocked) button.active = false;
    const [x, y] = SHIFTED.includes(feature) ? [5, -7] : [0, 0];
    loadOverlay(button, (overlay) => {
      if (!isShut) return;
      showNeed(overlay, feature);
      FeatureUnLockUtils.lock(button, overlay, x, y);
    });

    let isOpen = false;
    const poll = (): void => {
      if (!isOpen && isUnlocked(feature)) {
        isOpen = true;
        if (isNews) setArrivals([...without(feature), feature]);
      }
      if (!isOpen || !WndUtils.mayOpen || extraCondition?.() === false || !isHostOnTop(feature)) return;
      isShut = false;
      if (isNews) setArrivals(without(feature));
      ITimer.clear(button, poll);
      FeatureUnLockUtils.unlock(button, feature, hideWhileLocked);
      if (hideWhileLocked) appear(button, !afterUnlock || isWndClass(afterUnlock));
      if (isWndClass(afterUnlock)) FeatureUnLockUtils.openWhenFree(afterUnlock);
      else afterUnlock?.();
    };
    ITimer.loop(POLL_MS, button, poll);
  }

  /** Greys the button and puts the lock on it; a new one when none is given. */
  static lock(button: SceneNode, overlay: SceneNode | null = null, x = 0, y = 0): void {
    if (!overlay) {
      loadOverlay(button, (made) => FeatureUnLockUtils.lock(button, made, x, y));
      return;
    }
    overlay.name = OVERLAY;
    overlay.x = x;
    overlay.y = y;
    button.addChild(overlay);
    button.color = LOCKED;
  }

  /** The lock rattles and bursts; `instant`: it is just gone. */
  static unlock(button: SceneNode, feature: E_GameFeature, instant: boolean): void {
    button.color = Color.WHITE;
    const overlay = button.child(OVERLAY);
    const end = (): void => {
      overlay?.destroy();
      if (feature === E_GameFeature.WeaponFeature) ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, 'unlock_player_btn_complete');
    };
    if (instant || !overlay) {
      end();
      return;
    }
    animate(overlay, [
      { to: { angle: 26 }, in: 0.1 },
      { to: { angle: -26 }, in: 0.2 },
      { to: { angle: 26 }, in: 0.2 },
      { to: { angle: -26 }, in: 0.2 },
      { to: { angle: 0 }, in: 0.1 },
      { to: { scale: 3, opacity: 0 }, in: 0.2 },
      end,
    ]);
  }

  // ---- windows that wait for a feature ----

  private static openWhenFree(wndClass: WndClass): void {
    FeatureUnLockUtils.waitToPopWndList.push(wndClass);
    ITimer.frameLoop(1, FeatureUnLockUtils, FeatureUnLockUtils.checkToPopWnd);
  }

  static checkToPopWnd(): void {
    const { waitToPopWndList } = FeatureUnLockUtils;
    if (!waitToPopWndList.length) ITimer.clear(FeatureUnLockUtils, FeatureUnLockUtils.checkToPopWnd);
    else if (!GuideMain.isInGuideOrWaitToGuide() && WndUtils.mayOpen) {
      const wnd = WndMgr.push(waitToPopWndList.pop() as WndClass);
      if (!WndUtils.existWndList.includes(wnd)) WndUtils.existWndList.push(wnd);
    }
  }

  /**
   * Shows the button's picture as a new feature, then lets it fly to the button or to `flyTarget`. `progress` hears 0 when it
   * takes off and 1 when it has landed. Returns how long that takes, or `durationMs`, which changes nothing else.
   */
  static addFlyIconTo(
    layer: SceneNode,
    button: SceneNode,
    caption: string | null,
    durationMs: number,
    progress: (phase: 0 | 1) => void,
    flyTarget: SceneNode = button,
  ): number {
    WndUnlockFeature.open(button, caption, (icon) => flyIcon(layer, icon, flyTarget, FLIGHT_MS, progress));
    return durationMs || FLIGHT_MS;
  }

  // ---- what is still missing ----

  static getUnlockStatus(player: Player, feature: E_GameFeature): UnlockStatus | null {
    const row = CDUnlockFeature.getData(feature);
    if (!row) return null;
    const days = SDFeature.getParameter(row, E_GameFeatureUnlockType.ServerOpenTime) - SDServer.getServerOpenDays(player);
    if (days > 0) return { type: 'day', num: days };
    const quest = SDFeature.getParameter(row, E_GameFeatureUnlockType.MainTask);
    return quest > 0 ? { type: 'main_quest', num: questsLeft(player, quest) } : null;
  }

  /** Empty when there is nothing to tell. */
  static getUnlockTipString(player: Player, feature: E_GameFeature): string {
    const { type, num = 0 } = FeatureUnLockUtils.getUnlockStatus(player, feature) ?? {};
    if (num <= 0) return '';
    return type === 'day' ? `${num}天后开启` : questText(num);
  }

  static showUnlockTipToast(player: Player, feature: E_GameFeature, kind = E_GameFeatureUnlockType.MainTask): void {
    const quest = CDUnlockFeature.getData(feature)?.parameters ?? 0;
    SuspendTip.add(kind === E_GameFeatureUnlockType.MainTask ? questText(questsLeft(player, quest)) : '功能暂未解锁');
  }

  /** The next big thing: the first one whose reward the player has not taken. */
  static getShowFunctionPreview({ guideMgr }: Player): CDUnlockFeature | null {
    const rows = CEUnlockFeature.featurePreview.getValues();
    return rows.find(({ id }) => guideMgr.getFeatureUnlockRewardLog(id) <= 0) ?? null;
  }

  /** Whether the second hero of a hall (kind 1) or those of a shop (2) can be stationed. */
  static getLockStateForAccredit(_kind: 1 | 2, _id: number): boolean {
    return isUnlocked(E_GameFeature.Accredit);
  }

  static toReport(feature: E_GameFeature): void {
    FeatureReports.send(feature);
  }
}

/** Features whose buttons still have to arrive. */
const arrivals = (): number[] => seenMarks.arrivals.text.split(',').map(Number);
const without = (feature: E_GameFeature): number[] => arrivals().filter((one) => one && one !== feature);
function setArrivals(features: readonly number[]): void {
  seenMarks.arrivals.text = features.join();
}

const questText = (count: number): string => `再通过${count}个主线任务解锁`;
const questsLeft = (player: Player, questId: number): number => (SDFeature.getQuestDistance(player, questId) ?? -1) + 1;

const isWndClass = (given: AfterUnlock): given is WndClass => given?.prototype instanceof Wnd;

const isHostOnTop = (feature: E_GameFeature): boolean =>
  (HOSTS[feature] ?? ['mansion']).some((name) => pages[name].isOnTop(FeatureUnLockUtils.ignoredWndList));

function loadOverlay(button: SceneNode, done: (overlay: SceneNode) => void): void {
  Loader.loadRes('prefabs/ui/com/lock_feature', 'prefab', (_error, prefab) => {
    if (prefab instanceof Prefab && button.isValid) done(NodeUtils.instantiate(prefab));
  });
}

/** Popularity is the only condition that the lock itself names. */
function showNeed(overlay: SceneNode, feature: E_GameFeature): void {
  const row = CDUnlockFeature.getData(feature);
  const isPopularity = row?.unlockConditionType === E_GameFeatureUnlockType.Popularity;
  NodeUtils.need(overlay, 'bg_lock_btn').active = isPopularity;
  if (isPopularity) NodeUtils.need(overlay, 'value', TextLabel).text = String(row.parameters);
}

function appear(button: SceneNode, withLight: boolean): void {
  button.active = true;
  if (!withLight || !button.activeInHierarchy) return;
  const shine = (): void => FlashLightUtils.show(button, null, 45, 0.2, 1000, 2, 200);
  animate(button, [{ set: { opacity: 0 } }, { to: { opacity: 255 }, in: 1 }, shine]);
}
