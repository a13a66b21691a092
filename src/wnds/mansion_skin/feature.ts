/*
 * Loads the badge rules and hands the mansion's windows and offers to the shared registries.
 */
import './badges';
import { offerSources } from '../utils/offerSources';
import { pages } from '../utils/pages';
import { MansionSkinUtils } from './MansionSkinUtils';
import { WndMansionSkinSale } from './WndMansionSkinSale';
import { WndMansionSkinUnlockTip } from './WndMansionSkinUnlockTip';

pages.mansionSkin.bring(WndMansionSkinUnlockTip);
pages.mansionSkinSale.bring(WndMansionSkinSale);
// Wrapped in a function so that the list is worked out at each call, as seasons and sales change.
offerSources.getMansionSkins = () => MansionSkinUtils.MANSION_SKIN_ACTIVITY_LIST;
offerSources.offerMansionSkin = WndMansionSkinSale.checkToOpen;
