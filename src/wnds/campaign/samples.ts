// The campaign and the screens around it.

import { IAsync } from '../../api/event/IAsync';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import type { CDSmallBossChapter } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { GameReward } from '../../data/struct';
import { sample } from '../../samples';
import { E_BattleFormations, E_ResId, E_SyncEvent } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { WndBattleFormations } from '../battle/formation/WndBattleFormations';
import { AutoBattleLayer } from './AutoBattleLayer';
import { BgHangupBattleLayer } from './BgHangupBattleLayer';
import { TO_FIGHT_QUICK_BOSS } from './QuickForwardUICom';
import { WndBattleUINew } from './quick_fight/WndBattleUINew';
import { WndQuickFight } from './quick_fight/WndQuickFight';
import { WndQuickFightBossInfo } from './quick_fight/WndQuickFightBossInfo';
import { WndQuickFightLose } from './quick_fight/WndQuickFightLose';
import { WndQuickFightWin } from './quick_fight/WndQuickFightWin';
import { stepsOfStage } from './steps';
import { WndBattleEntrance } from './WndBattleEntrance';
import { WndBattleFormationsNew } from './WndBattleFormationsNew';
import { WndBattleWanted } from './WndBattleWanted';
import { WndBgHangupBattle } from './WndBgHangupBattle';
import { WndChapterReward } from './WndChapterReward';
import { WndChapterRewardPrevious } from './WndChapterRewardPrevious';
import { WndChapterSelect } from './WndChapterSelect';
import { WndHangupQuick } from './WndHangupQuick';
import { WndHangupReward } from './WndHangupReward';
import { WndHeroRecommend } from './WndHeroRecommend';

/** Outside the game its battle ends with the window. */
sample('campaign/idle battle', () => {
  WndBgHangupBattle.open().on(E_SyncEvent.NodeDestroy, BgHangupBattleLayer.stopRun);
});
/**
 * The list is read when a sample runs, not when this module loads, so the stage is that of the
 * player's record at that time. An empty list would give undefined, in spite of the type.
 */
const lastStop = (): CDSmallBossChapter => stepsOfStage().slice(-1)[0];

/**
 * Puts the player at a stop of the stage, opens the battle window and hands it to `then`. The
 * callback given to `open` uses `wnd`, so with a `then` it must not run before `open` has
 * returned: the constant has no value until that moment.
 */
function runFrom(miniBossFightIndex: number, then?: (wnd: WndBattleUINew) => unknown): void {
  const { chapter } = MyServer.sdPlayer;
  // Written before the window opens, because `currentStop` finds the stop whose `goIndex` equals
  // this number. One that matches no stop, as 1 may, falls back to the first.
  chapter.miniBossFightIndex = miniBossFightIndex;
  const wnd: WndBattleUINew = WndBattleUINew.open(null, () => then?.(wnd));
}
sample('campaign/run', () => runFrom(1));
// With the `goIndex` of the last stop in the record, `currentStop` gives that last stop, and a
// progress bar over the same steps is full.
sample('campaign/run at its end', () => {
  MyServer.sdPlayer.chapter.miniBossFightIndex = lastStop().goIndex;
  WndQuickFight.open();
});
sample('campaign/run into monsters', () =>
  runFrom(1, (wnd) => {
    // The loop that `initMoving` sets up skips its work while its node is inactive, so the node
    // has to be on for the dash to be seen.
    wnd.need('moving_bg').active = true;
    // Index 2 is the third stop, so the stage needs at least three. Without a battle layer nothing
    // runs.
    wnd.battleLayer?.runTo(stepsOfStage()[2], () => {});
  }),
);
// The event goes out from the callback of `open`, not before the window has been asked for.
sample('campaign/run against the clock', () => runFrom(lastStop().goIndex, () => IAsync.dispatch(TO_FIGHT_QUICK_BOSS, false)));
sample('campaign/run to its mini boss', () => WndQuickFightBossInfo.open(lastStop()));
sample('campaign/run won', () => {
  const reward = GameReward.create({ res: { [E_ResId.Coin]: 1000, [E_ResId.Experience]: 20 } });
  WndQuickFightWin.open(lastStop(), reward);
  // The sample made the reward and ends it itself, right after `open` returns. Whatever the window
  // needs from it must be taken by then.
  reward.destroy();
});
sample('campaign/run lost', () => WndQuickFightLose.open());

/**
 * A bare window around the layer, which lets the sample open it by itself.
 */
class WndAutoBattle extends Wnd {
  override fullScreen = true;

  override init(): void {
    this.addChild(new AutoBattleLayer());
  }
}
sample('campaign/automatic battle', () => {
  // Set before `open`, so the layer made in `init` finds the flag already there.
  MyServer.sdPlayer.chapter.autoFightPass = true;
  WndAutoBattle.open();
});
sample('campaign/boss', () => {
  // Chapter, level and fight, in the order that `stepsOfStage` uses. Without such a stage no
  // window opens.
  const stage = CEChapterAuto.getConfig(1, 5, 1);
  if (stage) WndBattleWanted.open(stage, () => {});
});
sample('campaign/star map', () => WndChapterSelect.open());
sample('campaign/new planet', () => WndChapterSelect.open(true));
sample('campaign/first rewards', () => WndChapterRewardPrevious.open());
sample('campaign/rewards', () => WndChapterReward.open());
sample('campaign/idle reward', () => {
  // These 1200 coins go to the player's record, apart from the 1000 in the reward that is handed
  // to the window.
  MyServer.sdPlayer.vipMgr.putAfkIncome(E_ResId.Coin, 1200);
  const earned = GameReward.create({ res: { [E_ResId.Coin]: 1000 } });
  WndHangupReward.open(earned);
  earned.destroy();
});
sample('campaign/quick reward', () => WndHangupQuick.open());
sample('campaign/team', () => WndBattleFormationsNew.open());
sample('campaign/teams', () => WndBattleFormations.open());
sample('campaign/lineup', () => WndBattleFormations.open(E_BattleFormations.MonsterInvasion));
sample('campaign/modes', () => WndBattleEntrance.open());
sample('campaign/advice', () => WndHeroRecommend.open());
