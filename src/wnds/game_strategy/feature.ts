/*
 * Registers the badge and binds both the strategy page and its jump to the window, passing the
 * jump's tab on.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndGameStrategy } from './WndGameStrategy';

pages.strategy.bring(WndGameStrategy);
pageJump(E_JumpType.GameStrategy, (tab) => WndGameStrategy.open(tab), E_GameFeature.GameStrategy);
