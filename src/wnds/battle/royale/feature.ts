/*
 * Importing this module hooks both royale modes into the game: their login steps, pages, jump
 * targets and battle windows. It exports nothing; its effect is the entries it leaves in shared
 * tables. The badge rules are added in the same way by the first import.
 */
import './badges';
import { enterSteps } from '../../../game/loginSteps';
import { E_BattleType, E_GameFeature, E_JumpType } from '../../../shared/enums';
import { pageJump } from '../../kit/pageJump';
import { pages } from '../../utils/pages';
import { ShowBattleKingUtils } from '../battle_king/ShowBattleKingUtils';
import { WndBattleKingBattle } from '../battle_king/WndBattleKingBattle';
import { WndBattleKingMain } from '../battle_king/WndBattleKingMain';
import { battleWindows } from '../data/slots';
import { ShowTimeExtremeUtils } from '../time_extreme/ShowTimeExtremeUtils';
import { WndTimeExtremeBattle } from '../time_extreme/WndTimeExtremeBattle';
import { WndTimeExtremeMain } from '../time_extreme/WndTimeExtremeMain';
import { battleReports } from '../ui/BattleFightBossResult';

enterSteps.fill('ShowBattleKingUtils.init', () => ShowBattleKingUtils.init());
pages.battleKing.bring(WndBattleKingMain);
pageJump(E_JumpType.BattleKing, () => WndBattleKingMain.open(), E_GameFeature.BattleKing);
battleWindows.WndBattleKingBattle = WndBattleKingBattle;

enterSteps.fill('ShowTimeExtremeUtils.init', () => ShowTimeExtremeUtils.init());
pages.timeExtreme.bring(WndTimeExtremeMain);
pageJump(E_JumpType.BattleTimeExtreme, () => WndTimeExtremeMain.open(), E_GameFeature.TimeExtreme);
battleWindows.WndTimeExtremeBattle = WndTimeExtremeBattle;
// A function that returns a function: the room is left when the inner one is called, not when the
// report is looked up.
battleReports[E_BattleType.TimeExtreme] = () => () => ShowTimeExtremeUtils.exitRoom();
