import './badges';
import './lessons';
import { boardHooks } from '../../monopoly/boardHooks';
import { WndBasketball } from './basketball/WndBasketball';
import { WndStickPin } from './stick_pin/WndStickPin';

boardHooks.playForFund = (game) => void (game === 'basketball' ? WndBasketball.open() : WndStickPin.open());
