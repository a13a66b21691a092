import { E_JumpType } from '../../../shared/enums';
import { boardHooks } from '../../monopoly/boardHooks';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { WndBasketball } from './basketball/WndBasketball';
import { WndStickPin } from './stick_pin/WndStickPin';

boardHooks.playForFund = (game) => void (game === 'basketball' ? WndBasketball.open() : WndStickPin.open());
// A game is reached by the button in its hall; the halls' jumps follow the mansion's.
JumpPageUtils.addTarget(E_JumpType.VenueGame, (hall, done) => JumpPageUtils.storePage(E_JumpType.Mansion + hall, 0, done));
