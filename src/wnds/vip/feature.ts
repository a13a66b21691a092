/*
 * Links the VIP jump to its window, passing the level on.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { WndVipMain } from './WndVipMain';

pageJump(E_JumpType.VIP, (level) => WndVipMain.open(level), E_GameFeature.VIP);
