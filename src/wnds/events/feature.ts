/*
 * Loads the badge rules for their side effect, then registers the event window as page and jump
 * target.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndEventMain } from './WndEventsMain';

pages.events.bring(WndEventMain);
pageJump(E_JumpType.Events, () => WndEventMain.open(), E_GameFeature.Event);
