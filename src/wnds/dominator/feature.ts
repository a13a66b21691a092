/*
 * Runs for its side effects: importing it loads the dominator lessons, enters the battle, main,
 * result and skill windows in the shared tables, and ties the dominator jump to the main window
 * under its game feature.
 */
import './lessons';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { battleWindows } from '../battle/data/slots';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndDominatorBattle } from './WndDominatorBattle';
import { WndDominatorMain } from './WndDominatorMain';
import { WndDominatorResult } from './WndDominatorResult';
import { WndDominatorSelectSkill } from './WndDominatorSelectSkill';

battleWindows.WndDominatorBattle = WndDominatorBattle;
pages.dominator.bring(WndDominatorMain);
pages.dominatorResult.bring(WndDominatorResult);
pages.dominatorSkills.bring(WndDominatorSelectSkill);
pageJump(E_JumpType.Dominator, () => WndDominatorMain.open(), E_GameFeature.DominatorChallenge);
