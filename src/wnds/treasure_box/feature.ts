/*
 * Loads the chest badges and registers the jump to the chest window, bound to its feature.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { WndTreasureBoxMain } from './WndTreasureBoxMain';

// A positive id keeps that chest chosen even if the player has none. With 0 the window picks for
// itself.
pageJump(E_JumpType.Chest, (chestId) => WndTreasureBoxMain.open(chestId, chestId > 0), E_GameFeature.TreasureChest);
