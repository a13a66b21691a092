/*
 * Hooks the accredit windows up as soon as it is loaded: the two bare imports run for their side
 * effects, adding badge rules and lessons, and the windows are entered in the shared pages and
 * jumps.
 */
import './badges';
import './lessons';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndAccreditExtraPage } from './WndAccreditExtraPage';
import { E_AccreditPage, WndAccreditInfoMain } from './WndAccreditInfoMain';
import { WndVenueProfit } from './WndVenueProfit';

pages.accreditExtra.bring(WndAccreditExtraPage);
pages.venueProfit.bring(WndVenueProfit);
pageJump(E_JumpType.VenueAccredit, () => WndAccreditInfoMain.open(E_AccreditPage.Places), E_GameFeature.Accredit);
pageJump(E_JumpType.BuildingAccredit, () => WndAccreditInfoMain.open(E_AccreditPage.Skills), E_GameFeature.Accredit);
