// Coins, level and shields of the board's HUD, and its daily tasks.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { Button } from '../../../api/nodes/button/Button';
import { Label } from '../../../api/nodes/label/Label';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { E_MiniWorldMgr, MiniWorldMgr } from '../../../data/struct';
import { animate, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_GameFeature, E_RedPointType, E_ResId, E_TaskType } from '../../../shared/enums';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { SDRes } from '../../../shared/server_data/SDRes';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { FeatureUnLockUtils } from '../../utils/FeatureUnLockUtils';
import { resIcon } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { flyInto, swarm } from '../flights';
import { MonopolyChess } from '../MonopolyChess';
import { WndMonopolyDailyTask } from '../ui/WndMonopolyDailyTask';
import { WndMonopolyLog } from '../ui/WndMonopolyLog';
import { WndMonopolyWorldView } from '../ui/WndMonopolyWorldView';
import { isIdle } from './idle';

/** After the last gain the number has caught up within this time. */
const CATCH_UP_MS = 680;
const POP_MS = 1000;

export function initTopBox(box: SceneNode): void {
  showCoins(NodeUtils.need(box, 'coin_layout/num'));

  const level = NodeUtils.need(box, 'top_pic');
  // The level lesson in lessons.ts presses this name, so the two must change together.
  const report = guideNode('enter_monopoly_levelup', level);
  Button.addDefaultListener(level, () => {
    WndMonopolyWorldView.open();
    report();
  });
  RedPointUtils.setRedPoint(level, [[E_RedPointType.MonopolyWorldLevelReward]]);
  weakNode(level, [E_TaskType.MWUnLuckBoard, E_TaskType.UnLuckDeviceArea, E_TaskType.MWDeviceAreaStart], { angle: 180, outside: true });
  follow(level, () => fill(level, { level: `Lv.${MyServer.sdPlayer.miniWorldMgr.level}` }), [MiniWorldMgr, E_MiniWorldMgr.LEVEL]);

  showShields(box);
  Button.addDefaultListener(NodeUtils.need(box, 'btn_record'), () => void WndMonopolyLog.reqToOpen());
}

/** While the piece is on its way, only coins that land count: the number tells nothing before the board does. */
function showCoins(label: SceneNode): void {
  const held = (): number => SDRes.getResNum(MyServer.sdPlayer, E_ResId.Coin);
  // The number runs from shown towards goal, and goal may lag behind what the player really holds.
  let goal = held();
  // Below any real amount, so the first count writes the label even for a player with 0 coins.
  let shown = -1;
  let lastGain = 0;
  const count = (): void => {
    // Time left for catching up, counted from the last gain; a new gain starts the 680 ms again.
    const left = CATCH_UP_MS - (ITimer.getFrameTime() - lastGain);
    const { chessboard } = MonopolyChess;
    // Once the catch-up is over and no piece is moving, goal jumps to the true amount. This also
    // brings in spending and gains that had no effect of their own. On the way goal stays put.
    if (left <= 0 && (!chessboard || isIdle(chessboard))) goal = held();
    // Each frame covers its part of the remaining way in the remaining time. With 100 shown, a
    // goal of 168, 680 ms left and a frame of 16 ms, the step is 16 * 68 / 680 = 1.6. When no time
    // is left the number lands on goal exactly.
    const next = left > 0 ? Math.min(shown + (ITimer.frameDt * (goal - shown)) / left, goal) : goal;
    if (next === shown) return;
    shown = next;
    fill(label, { '': StringUtils.getBigNumberCompleteShow(Math.floor(shown)) });
  };
  const gain = (amount: number, isFirst: boolean): void => {
    // The first gain of a frame stands at the label's own x, later ones are shifted by chance so
    // that they do not cover each other.
    if (amount > 0) addGain(label, amount, isFirst ? 0 : MathUtils.random(0, 128));
    lastGain = ITimer.getFrameTime();
    // The cap keeps goal from passing the real amount: with goal 1000 and 1500 held, two gains of
    // 300 lead to 1300 and then 1500.
    goal = Math.min(goal + amount, held());
    // If the gain is already in the number, it steps back to have something to count: 1500 shown
    // with a goal of 1500 and a gain of 300 becomes 1200.
    shown = Math.max(0, Math.min(shown, goal - amount));
  };
  let frame = 0;
  IAsync.on(E_AsyncEvent.UpdateGoldMinEffectInMonopoly, label, (amount) => {
    // Decided when the event arrives, because gain itself runs later.
    const isFirst = frame !== ITimer.getFrame();
    frame = ITimer.getFrame();
    ITimer.callLater(label, gain, [amount, isFirst]);
  });
  // Fills the label at once instead of a frame later.
  count();
  ITimer.frameLoop(1, label, count);
}

function addGain(label: SceneNode, amount: number, shift: number): void {
  const text = new Label(`+${amount}`, 0xffffff, 26, 3, 0x000000, 0);
  // A sibling of the number, not its child, so it is placed by the label's own position.
  label.parent?.addChild(text.pos(label.x + shift, label.y + label.height / 2), 9);
  animate(text, [{ by: { y: 10 }, in: 0.618, ease: 'expoOut' }, () => text.destroy()]);
}

function showShields(box: SceneNode): void {
  const layout = NodeUtils.need(box, 'shield_layout');
  const pop = NodeUtils.need(box, 'shield_pop');
  pop.active = false;
  const hide = (): void => {
    pop.active = false;
  };
  const explain = (): void => {
    pop.active = true;
    // Nothing else here closes the bubble after a tap.
    ITimer.once(POP_MS, pop, hide);
  };
  const show = (): void => {
    const { sdPlayer } = MyServer;
    const most = SDMiniWorld.getMaxShieldCount(sdPlayer);
    const held = SDMiniWorld.getShieldCount(sdPlayer);
    for (const [i, slot] of layout.children.entries()) {
      // With room for 3 shields and 1 held, three slots show, the first is marked as owned and
      // explains itself on a tap, and the other two get no listener. As show runs again on each
      // change, a shield that is lost also loses its tap.
      slot.active = i < most;
      fill(slot, { own_state: i < held });
      Button.setDefaultListener(slot, i < held ? explain : null, 'none');
    }
  };
  guideNode('monopoly_show_shield', layout);
  follow(layout, show, [MiniWorldMgr, E_MiniWorldMgr.LEVEL, E_MiniWorldMgr.SHIELD_COUNT]);
}

/** Dice that were won there come flying. */
export function initLeftBtnLayer(layer: SceneNode, dice: SceneNode): void {
  const button = NodeUtils.need(layer, 'btn_daily_task');
  FeatureUnLockUtils.lockFeatureBtnInMain(button, E_GameFeature.MiniWorldDailyTask, true);
  RedPointUtils.setRedPoint(button, [[E_RedPointType.MonopolyDailyTaskReward], [E_RedPointType.MonopolyDailyProgressReward]]);
  const icon = resIcon(E_ResId.Dice);
  const closed = (isDiceWon: boolean): void => {
    // The window can close after the layer has been destroyed.
    if (isDiceWon && layer.isValid) swarm(5, 0.8, icon, (flight) => flyInto(layer, dice, { x: 0, y: 0 }, flight));
  };
  Button.addDefaultListener(button, () => WndMonopolyDailyTask.open(closed));
}
