/*
 * Shows the chest windows with made-up data. The two samples of the main window write counts and
 * points straight into the player before opening it, and the one for the opening passes a ready
 * reply.
 */
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_ResId } from '../../shared/enums';
import { WndGetRewardChest } from './WndGetRewardChest';
import { WndTreasureBoxMain } from './WndTreasureBoxMain';

function collect(): void {
  const player = MyServer.sdPlayer;
  // Gives 12, 0, 3, 1 and 0 pieces from Chest1 on, so there are both held and missing kinds.
  for (const [i, count] of [12, 0, 3, 1, 0].entries()) player.putRes(E_ResId.Chest1 + i, count);
  player.luckDrawMgr.chestIntegral = 130;
}

sample('chests/all', () => {
  collect();
  WndTreasureBoxMain.open();
});
sample('chests/none of the last', () => {
  collect();
  // Follows collect, which would otherwise set the points back to 130.
  MyServer.sdPlayer.luckDrawMgr.chestIntegral = 40;
  // Collect leaves no Chest5, so the jump is what keeps it chosen.
  WndTreasureBoxMain.open(E_ResId.Chest5, true);
});
sample('chests/opening', () => WndGetRewardChest.open({ reward: { res: { idArr: [E_ResId.Diamond], numArr: [50] } } }, E_ResId.Chest3));
