// The campaign and the screens around it.
import { MyServer } from '../../data/MyServer';
import { GameReward } from '../../data/struct';
import { sample } from '../../samples';
import { E_BattleFormations, E_ResId, E_SyncEvent } from '../../shared/enums';
import { CEChapterAuto } from '../../shared/excel_extend/chapter';
import { BgHangupBattleLayer } from './BgHangupBattleLayer';
import { WndBattleEntrance } from './WndBattleEntrance';
import { WndBattleFormations } from './WndBattleFormations';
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
sample('campaign/boss', () => {
  const stage = CEChapterAuto.getConfig(1, 5, 1);
  if (stage) WndBattleWanted.open(stage, () => {});
});
sample('campaign/star map', () => WndChapterSelect.open());
sample('campaign/new planet', () => WndChapterSelect.open(true));
sample('campaign/first rewards', () => WndChapterRewardPrevious.open());
sample('campaign/rewards', () => WndChapterReward.open());
sample('campaign/idle reward', () => {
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
