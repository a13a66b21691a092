/*
 * Wires the arena into the rest of the game when imported: its login step, its battle window, its
 * page and the jump that opens it under the PVP feature.
 */
import './badges';
import { enterSteps } from '../../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../../shared/enums';
import { pageJump } from '../../kit/pageJump';
import { pages } from '../../utils/pages';
import { battleWindows } from '../data/slots';
import { ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaBattle } from './WndArenaBattle';
import { WndArenaMain } from './WndArenaMain';

enterSteps.fill('ShowArenaUtils.init', ShowArenaUtils.init);
battleWindows.WndArenaBattle = WndArenaBattle;
pages.arena.bring(WndArenaMain);
pageJump(E_JumpType.Arena, () => WndArenaMain.open(), E_GameFeature.PVP);
