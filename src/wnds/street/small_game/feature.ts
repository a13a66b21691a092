/*
 * Connects the small games to the rest when loaded: the bare imports run their modules, then the
 * board's hook and the list of undisturbed windows are filled.
 */
import './badges';
import './lessons';
import { boardHooks } from '../../monopoly/boardHooks';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import { WndBarbecue } from './barbecue/WndBarbecue';
import { WndBasketball } from './basketball/WndBasketball';
import { WndLibrary } from './library/WndLibrary';
import { WndStickPin } from './stick_pin/WndStickPin';

// Every name but 'basketball' opens WndStickPin.
boardHooks.playForFund = (game) => void (game === 'basketball' ? WndBasketball.open() : WndStickPin.open());
// Their clocks run on.
PlotActivateUtils.undisturbedWndList.push(WndBarbecue, WndBasketball, WndLibrary, WndStickPin);
