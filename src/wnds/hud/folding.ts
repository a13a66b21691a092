// Parts of the controls that fold: groups beside the left column, the menu at the right, and the column itself, which goes on in
// a second one when it has no more room.
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { GuideMgr } from '../../data/struct';
import { Align, animate, Layout, type NodeTouch, type SceneNode, stopMotions } from '../../engine';
import { E_GameFeature, E_RedPointType, E_SyncEvent } from '../../shared/enums';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { GuideWeak } from '../new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../new_guide/guideNodes';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { isUnlocked } from '../utils/FeatureUnLockUtils';
import { pages } from '../utils/pages';
import { FOLDED_MENU, RedPointUtils } from '../utils/RedPointUtils';
import { WndUnlockFeature } from '../utils/WndUnlockFeature';
import { WndUtils } from '../utils/WndUtils';

const F = E_GameFeature;
const FOLD_S = 0.2;
const APPEAR_S = 0.5;
/** What has just come into a group is to be seen for so long. */
const SHOWN_MS = 4000;
const CHAT_GAP = 20;
const LOOK_MS = 200;

/**
 * A button that unfolds a group beside it; it is there once one of these features is open. A touch elsewhere folds the group
 * again. What comes back unfolds it for a while, and brings the button first.
 */
export function initHideShowLayer(toggle: SceneNode, group: SceneNode, features: readonly E_GameFeature[]): () => void {
  let isUnfolded = false;
  follow(toggle, () => void (toggle.active = features.some(isUnlocked)), GuideMgr.TOTAL_EVENT_ID);
  group.scaleX = group.opacity = 0;
  group.active = false;
  const place = (): void => {
    if (group.parent) group.y = NodeUtils.coverNodePos(toggle, group.parent).y;
  };
  ITimer.frameLoop(1, group, () => {
    if (group.scaleX > 0) place();
  });
  const fold = (): void => set(false);
  const set = (on: boolean): void => {
    isUnfolded = on;
    ITimer.clear(group, fold);
    place();
    stopMotions(group);
    group.active = true;
    const end = on ? { scaleX: 1, opacity: 255 } : { scaleX: 0, opacity: 0 };
    animate(group, [{ to: end, in: FOLD_S * Math.abs(Number(on) - group.scaleX) }, () => (group.active = on)]);
  };
  fill(toggle, { '': () => set(!isUnfolded) });
  ISync.on(E_SyncEvent.TouchEvent, group, (touch) => {
    const { type, target } = touch as NodeTouch;
    const isElsewhere = type === 'touch-start' && !NodeUtils.isChildOf(target, group) && !NodeUtils.isChildOf(target, toggle);
    if (isUnfolded && isElsewhere && !WndMgr.isWindowsInStack(WndUnlockFeature)) set(false);
  });
  return () => {
    if (!toggle.active) {
      toggle.active = true;
      animate(toggle, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: APPEAR_S }]);
    }
    NodeUtils.updateLayout(group);
    set(true);
    ITimer.once(SHOWN_MS, group, fold);
  };
}

function firstIn({ children }: SceneNode): SceneNode | null {
  let first: SceneNode | null = null;
  for (const child of children) if (child.isValid && child.active && child.zIndex < (first?.zIndex ?? Infinity)) first = child;
  return first;
}

/** The column grows upwards to the chat. Its first buttons give way to the others, and come back when there is room again. */
export function adjustMansionLeft12(hud: SceneNode): void {
  const [column, second, chat] = ['left', 'left_2', 'chat_bg'].map((name) => NodeUtils.need(hud, name));
  const gap = column.get(Layout)?.gapY ?? 0;
  for (const [i, button] of column.children.entries()) button.zIndex = 1 + i;
  const flow = (): void => {
    if (!column.activeInHierarchy || WndUtils.nodeList.length) return;
    // Without buttons there is no strip behind them.
    column.opacity = firstIn(column) ? 255 : 0;
    const room = chat.y - chat.height / 2 - CHAT_GAP - column.y;
    for (let moved = true; moved; ) {
      const hasRoom = column.height < room;
      const button = firstIn(hasRoom ? second : column);
      moved = !!button && (!hasRoom || column.height + button.height + gap < room);
      if (moved && button) (hasRoom ? column : second).addChild(button);
      if (moved) NodeUtils.updateLayout(column);
    }
    const top = (second.parent?.height ?? 0) / 2 - (column.y + column.height);
    const align = second.get(Align);
    if (!align || Math.abs((align.top ?? 0) - top) < 1) return;
    align.top = top;
    align.apply();
  };
  ITimer.callLater(second, flow);
  ITimer.frameLoop(1, second, flow);
}

const MENU: Readonly<Record<string, E_GameFeature>> = {
  mail: F.Mail,
  backpack: F.BackPack,
  message: F.Sms,
  sign: F.Sign,
  friend: F.Friend,
};

/** Some entries at the upper right show only while the menu is unfolded; the arrow has their badge until then. */
export function initMansionRightTop(hud: SceneNode): void {
  const menu = NodeUtils.need(hud, 'right_top');
  const [fold, arrow] = ['expend_node', 'btn_expand'].map((name) => NodeUtils.need(menu, name));
  let isUnfolded = false;
  const set = (on: boolean): void => {
    isUnfolded = on;
    RedPointUtils.expandShowRed = !on;
    arrow.angle = on ? 180 : 0;
    fill(menu, { unfolded: on });
    for (const [name, feature] of Object.entries(MENU)) fill(menu, { [name]: isUnlocked(feature) });
  };
  const isFoldable = (): boolean =>
    isUnlocked(F.Rank) || isUnlocked(F.OnlineRewards) || (isUnlocked(F.FunctionPreview) && ButtonActiveUtils.functionPreviewState());
  const appear = (): void => {
    fold.active ||= isFoldable();
    menu.active ||= isUnlocked(F.BackPack);
    if (fold.active && menu.active) ITimer.clear(hud, appear);
  };
  fold.active = menu.active = false;
  ITimer.frameLoop(1, hud, appear);
  appear();
  set(!fold.active);
  const toggle = (): void => set(!isUnfolded);
  fill(menu, { click_node: toggle, setting: [false, () => pages.settings.open()] });
  const { mailCanReceiveReward, messageNotRead, DailySignCanReceiveReward } = E_RedPointType;
  const badge = [
    [mailCanReceiveReward, null, F.Mail],
    [messageNotRead, null, F.Sms],
    [DailySignCanReceiveReward, null, F.Sign],
  ] as const;
  RedPointUtils.setRedPoint(fold, badge, FOLDED_MENU, 1, 25, 12);
  // The hand finds nothing that is folded away.
  const entries = NodeUtils.need(menu, 'unfolded');
  ITimer.loop(LOOK_MS, menu, () => {
    const quest = !isUnfolded && menu.activeInHierarchy ? GuideWeak.quest : null;
    if (quest && [...weakNodes].some((one) => one.node.active && one.node.parent === entries && servesQuest(one, quest))) set(true);
  });
}
