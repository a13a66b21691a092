/*
 * Hands the dialogue and the wish-complete window to their entries in pages.
 */
import { pages } from '../utils/pages';
import { WndPlotDialogue } from './WndPlotDialogue';
import { WndWishComplete } from './WndWishComplete';

pages.plotDialogue.bring(WndPlotDialogue);
pages.wishComplete.bring(WndWishComplete);
