// The board rises by itself once all that it needs is there; a tab tells when only one thing is missing.

import { IAsync } from '../../../api/event/IAsync';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SMGChessboard } from '../../../data/struct_monopoly';
import { animate, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_MGChessboardType } from '../../../shared/enums';
import { fitted } from '../../kit/growStage';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { boardHooks } from '../boardHooks';
import { MonopolyMain } from '../MonopolyMain';
import { catchUp, travelTo } from '../openBoard';
import { WndMonopolyReadyLevelUp } from '../ui/WndMonopolyReadyLevelUp';
import { E_Rain } from '../ui/WndMonopolyTrans';
import { WndMonopolyUpgradeInfo } from '../ui/WndMonopolyUpgradeInfo';
import { isIdle } from './idle';

/** From the display's right edge. */
const TAB = { out: -70, in: 130 };
const WAIT_MS = 200;

export function initReadyLevelUpTip(root: SceneNode, board: SMGChessboard): void {
  const tab = NodeUtils.need(root, 'level_tips');
  tab.active = false;
  Button.addDefaultListener(tab, () => WndMonopolyReadyLevelUp.open(board.id));

  const rise = new Rise(root, board);
  // Highest state acted on so far: at 1 the tab shows, above 1 Rise has been asked.
  let state = 0;
  fitted(tab, () => {
    // In other states the tab is hidden or sliding out, so a new width must not put it back.
    if (state === 1) tab.x = WndMgr.sw / 2 + TAB.out;
  });
  const check = (): void => {
    const now = MonopolyCommonParam.getChessboardUnlockState(board.id);
    // Polling keeps reading the same state, and a fall from 1 to 0 is ignored too. So the tab
    // slides in once, and the star listener below is not added again on every tick.
    if (now <= state) return;
    if (now === 1) {
      tab.active = true;
      tab.x = WndMgr.sw / 2 + TAB.in;
      animate(tab, [{ to: { x: WndMgr.sw / 2 + TAB.out }, in: 0.5, ease: 'expoOut' }]);
    } else {
      // Here state still holds the old value: a jump from 0 straight to 2 has no tab to slide out.
      if (state) animate(tab, [{ to: { x: WndMgr.sw / 2 + TAB.in }, in: 0.5, ease: 'expoIn' }, () => hide(tab)]);
      rise.ask();
      // After a refusal.
      IAsync.on(E_AsyncEvent.UpdateBlockStar, root, () => rise.ask());
    }
    state = now;
  };
  const watch = (): void => {
    // Must come before check, since Rise.ask returns at once while the flag is set.
    MonopolyCommonParam.isLevelingUp = false;
    // As the callback of a window this can run after the board has gone.
    if (!root.isValid || board.id >= E_MGChessboardType.TherapyRoom_Chessboard) return;
    check();
    ITimer.loop(WAIT_MS, root, check);
  };
  // The flag is still set when the last rise succeeded. The new level is then shown first, and
  // watching starts when that window calls back.
  if (MonopolyCommonParam.isLevelingUp) WndMonopolyUpgradeInfo.open(board.id, watch);
  else watch();
}

const hide = (node: SceneNode): void => {
  node.active = false;
};

/** One request at a time, after the first throw, and none while the piece or a window is busy or new devices wait for their stars. */
class Rise {
  private isWaiting = false;

  constructor(
    private readonly root: SceneNode,
    private readonly board: SMGChessboard,
  ) {}

  /**
   * The loop starts before the direct try, because a try that goes through clears it. The other
   * way round the loop would outlive the request and send a second one.
   */
  ask(): void {
    if (this.isWaiting || MonopolyCommonParam.isLevelingUp) return;
    this.isWaiting = true;
    ITimer.loop(WAIT_MS, this.root, this.tryNow);
    this.tryNow();
  }

  /**
   * An arrow field keeps this bound and hands loop and clear the very same function.
   */
  private readonly tryNow = (): void => {
    const { isShowingBlockUpgrade, canStartGuide } = MonopolyCommonParam;
    const { level, isRolledDice } = MyServer.sdPlayer.miniWorldMgr;
    // At level 1 the first throw is awaited; from level 2 on isRolledDice no longer matters.
    const isBusy = isShowingBlockUpgrade || !canStartGuide || (level < 2 && !isRolledDice);
    if (isBusy || !isIdle(this.board) || GuideMain.isCovered(this.root)) return;
    ITimer.clear(this.root, this.tryNow);
    void this.doChessboardLevelUp();
  };

  private async doChessboardLevelUp(): Promise<void> {
    MonopolyCommonParam.isLevelingUp = true;
    const reply = await ask('mini_world/MWLevelUp', {});
    this.isWaiting = false;
    // After success the flag stays set and blocks further asks until watch clears it. After a
    // refusal it falls, and the next star event may ask again.
    MonopolyCommonParam.isLevelingUp = !!reply;
    if (!reply && this.root.isValid) catchUp(this.board);
    if (reply && this.root.isValid) boardHooks.celebrateLevel(() => travelTo(() => MonopolyMain.open(), E_Rain.LevelUp, null));
  }
}
