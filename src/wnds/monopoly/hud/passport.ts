// The way to the passport: how far the next tier is, and what waits at the end.

import { Button } from '../../../api/nodes/button/Button';
import { Label } from '../../../api/nodes/label/Label';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { MiniWorldLimitActivity } from '../../../data/struct';
import type { SMGChessboard } from '../../../data/struct_monopoly';
import { animate, type SceneNode, stopMotions } from '../../../engine';
import { E_GameFeature, E_RedPointType } from '../../../shared/enums';
import { CEMiniWorldLimitAct } from '../../../shared/excel_extend/board';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { flyInto, swarm } from '../flights';
import { activityOf, explainedCycle, isCycleOver, tiersOf } from '../ui/cycle';
import { WndMonopolyPassport } from '../ui/WndMonopolyPassport';
import { WndMonopolyRoadToRich } from '../ui/WndMonopolyRoadToRich';
import { hasAttention, isIdle } from './idle';

const { MiniWorldLimitTask } = E_GameFeature;
const POINT = 'images/uis/monopoly/main_ui/icon_jifen';
const POINTS = 5;
/** Longer than the tutorial takes to begin: it comes first. */
const LOOK_MS = 1500;

/**
 * Without tiers the entrance is hidden and nothing below is set up, so the code after the early
 * return can rely on at least one tier.
 */
export function initPassportEntrance(entrance: SceneNode, board: SMGChessboard): void {
  const tiers = tiersOf();
  entrance.active = tiers.length > 0;
  if (!tiers.length) return;
  FeatureUnLockUtils.lockFeatureBtnInMain(entrance, MiniWorldLimitTask, true);
  const open = (): unknown => WndMonopolyPassport.open();
  Button.addDefaultListener(entrance, open);
  RedPointUtils.setRedPoint(entrance, [[E_RedPointType.MonopolyPassportReward, null, MiniWorldLimitTask]]);

  const pop = NodeUtils.need(entrance, 'pop_reward');
  // The prize shown is the advance reward of the last tier; a tap on it opens the same window as
  // the entrance.
  const { advanceReward, advanceRewardNum, advanceRewardType } = tiers[tiers.length - 1];
  showRewards(NodeUtils.need(pop, 'reward_list'), rewardsOf(advanceReward, advanceRewardNum, advanceRewardType), { scale: 0.7, tap: open });
  offerPrize(pop, board);
  showProgress(entrance, board);
}

/** The button that explains the cycle. Each new one does so by itself, as soon as nothing else goes on. */
export function initRoadToRich(button: SceneNode, board: SMGChessboard): void {
  button.active = tiersOf().length > 0;
  if (!button.active) return;
  FeatureUnLockUtils.lockFeatureBtnInMain(button, MiniWorldLimitTask, true);
  const open = (): void => {
    // Noted before the window opens, also when the player taps the button himself, so the loop
    // below does not explain the same cycle again.
    explainedCycle.value = activityOf().activityId;
    WndMonopolyRoadToRich.open(MonopolyCommonParam.multiple);
  };
  Button.addDefaultListener(button, open);
  // This loop is not cleared after it has opened the window: a new activityId that appears while
  // the board stays open is explained as well.
  ITimer.loop(LOOK_MS, button, () => {
    if (explainedCycle.value === activityOf().activityId || isCycleOver() || !button.active) return;
    const { canInit, canStartGuide, isShowingBlockUpgrade, isLevelingUp, inAutoMode } = MonopolyCommonParam;
    const isBusy = !canInit || !canStartGuide || isShowingBlockUpgrade || isLevelingUp || inAutoMode;
    if (!isBusy && isIdle(board) && hasAttention(button)) open();
  });
}

/** Once the player has the board before him; when it is about to rise there is no time for it. */
function offerPrize(pop: SceneNode, { id }: SMGChessboard): void {
  // Starts invisible and tiny, the same values to which the animation below returns.
  assign(pop, { opacity: 0, scale: 0.1 });
  const { sdPlayer } = MyServer;
  // Nothing is left to offer when there is no next tier and all rewards have been received.
  const isDone = !CEMiniWorldLimitAct.getNextConfig(sdPlayer) && CEMiniWorldLimitAct.isAllRewardReceived(sdPlayer);
  if (isDone || MonopolyCommonParam.getChessboardUnlockState(id) === 2) return;
  const look = (): void => {
    if (!pages.board.isOnTop()) return;
    // Cleared before the animation starts, so the prize pops up once for each board that is set
    // up: 0.3 s to grow, 2 s to stay, 0.3 s to shrink.
    ITimer.clear(pop, look);
    animate(pop, [{ to: { opacity: 255, scale: 1 }, in: 0.3 }, 2, { to: { opacity: 0, scale: 0.1 }, in: 0.3 }]);
  };
  ITimer.loop(200, pop, look);
}

/** Gains come flying before the bar grows; a new tier is just there. */
function showProgress(entrance: SceneNode, board: SMGChessboard): void {
  const bar = NodeUtils.need(entrance, 'progress');
  const icon = NodeUtils.need(entrance, 'icon_point');
  // What the last call of show saw. Both start at 0 and serve to tell a gain within a tier from a
  // first display or another tier.
  let lastSpan = 0;
  let lastPoints = 0;
  const show = (): void => {
    const { sdPlayer } = MyServer;
    const points = sdPlayer.miniWorldMgr.limitActivity.activityIntegral;
    const next = CEMiniWorldLimitAct.getNextConfig(sdPlayer);
    const base = CEMiniWorldLimitAct.getConfig(sdPlayer)?.point ?? 0;
    const span = next ? next.point - base : 0;
    // With a base of 100, the next tier at 250 and 160 points, the span is 150 and the share 60 /
    // 150 = 0.4. Past the last tier the span is 0 and the bar is full. The clamp keeps the bar
    // within its frame.
    const share = span > 0 ? Math.min(Math.max((points - base) / span, 0), 1) : 1;
    const text = next ? `${Math.min(points, next.point)}/${next.point}` : '已全部达成';
    // On the first call lastSpan is 0 and differs from a real span, so points held already do not
    // fly in. From 160 to 190 points with the same span the gain is 30.
    const gain = next && span === lastSpan ? points - lastPoints : 0;
    lastSpan = span;
    lastPoints = points;
    fill(entrance, { done_bg: !next, progress_num: text });
    stopMotions(bar);
    // Set anew on each call, after the old motion is stopped, so it does not depend on whether
    // that motion reached its end.
    board.isInLimitAct = gain > 0;
    if (gain <= 0) {
      bar.scaleX = share;
      return;
    }
    // The points fly in a layer two levels above the entrance, or in the entrance itself when that
    // is missing.
    const hud = entrance.parent?.parent ?? entrance;
    swarm(POINTS, 0.6, POINT, (flight) => flyInto(hud, icon, { x: 0, y: 0 }, flight));
    const label = new Label(`+${gain}`, 0xffffff, 32, 3, 0x000000, 0);
    icon.addChild(label.pos(0, icon.height / 2), 9);
    animate(label, [{ by: { y: 10 }, in: 0.9, ease: 'expoOut' }, () => label.destroy()]);
    const end = (): void => {
      board.isInLimitAct = false;
    };
    // The bar waits as long as the 0.6 given to the swarm, then grows; the flag falls at the end,
    // about 1.2 s after the gain.
    animate(bar, [0.6, { to: { scaleX: share }, in: 0.618 }, end]);
  };
  follow(entrance, show, MiniWorldLimitActivity);
}
