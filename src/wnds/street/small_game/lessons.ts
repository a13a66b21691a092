// Lessons about the games of the halls.
import { E_Guide_Short } from '../../../shared/enums';
import { isOnTop } from '../../new_guide/moments';
import { explain } from '../../new_guide/stages';
import { Game2048 } from './gravity_chamber/Game2048';
import { WndMining } from './mining/WndMining';
import { WndSheep } from './sheep/WndSheep';
import { LinkGame } from './therapy_room/LinkGame';

// Registers four lessons on import, each with a test for its game's window and two numbers. The
// arrow functions matter: called directly, isOnTop would be answered once, while this module
// loads.
explain(E_Guide_Short.VenueSmallGame_Gravity, () => isOnTop(Game2048), 203001, 203002);
explain(E_Guide_Short.VenueSmallGame_Ability, () => isOnTop(WndMining), 204001, 204002);
explain(E_Guide_Short.VenueSmallGame_Bathroom, () => isOnTop(WndSheep), 205001, 205002);
explain(E_Guide_Short.VenueSmallGame_Therapy, () => isOnTop(LinkGame), 206001, 206002);
