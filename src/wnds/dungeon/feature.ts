/*
 * Hooks the invasion and tower windows into the rest of the program when it is loaded. The two
 * bare imports run for their effects, adding badge rules and lessons; the rest fills a window
 * slot, two pages and two jumps.
 */
import './badges';
import './lessons';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { autoBattleWindow } from '../battle/data/slots';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndBattleInvasion } from './WndBattleInvasion';
import { WndDungeonInvasion } from './WndDungeonInvasion';
import { WndDungeonUniverse } from './WndDungeonUniverse';

// lessons.ts finds the battle window through this slot, without importing the class itself.
autoBattleWindow.WndBattleInvasion = WndBattleInvasion;
pages.invasion.bring(WndDungeonInvasion);
pages.tower.bring(WndDungeonUniverse);
pageJump(E_JumpType.MonsterInvade, () => WndDungeonInvasion.open(), E_GameFeature.MonsterInvade);
pageJump(E_JumpType.Tower, () => WndDungeonUniverse.open(), E_GameFeature.TowerBattle);
