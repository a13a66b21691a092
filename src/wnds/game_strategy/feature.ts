import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { WndGameStrategy } from './WndGameStrategy';

pageJump(E_JumpType.GameStrategy, (tab) => WndGameStrategy.open(tab), E_GameFeature.GameStrategy);
