/*
 * Importing this module plugs the relics into the game: it loads the badge rules for their side
 * effect, then registers the battle window, the page and the jump to it.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { battleWindows } from '../battle/data/slots';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndTimeSpaceRelics } from './WndTimeSpaceRelics';
import { WndTimeSpaceRelicsBattle } from './WndTimeSpaceRelicsBattle';

battleWindows.WndTimeSpaceRelicsBattle = WndTimeSpaceRelicsBattle;
pages.relics.bring(WndTimeSpaceRelics);
pageJump(E_JumpType.TimeSpaceRelics, () => WndTimeSpaceRelics.open(), E_GameFeature.TimeSpaceRelics);
