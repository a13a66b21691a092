// Lessons about the games of the halls.
import { E_Guide_Short } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';
import { explain } from '../../new_guide/stages';
import { Game2048 } from './gravity_chamber/Game2048';
import { WndMining } from './mining/WndMining';
import { WndSheep } from './sheep/WndSheep';
import { LinkGame } from './therapy_room/LinkGame';

explain(E_Guide_Short.VenueSmallGame_Gravity, () => GuideMain.isWndInTop(Game2048), 203001, 203002);
explain(E_Guide_Short.VenueSmallGame_Ability, () => GuideMain.isWndInTop(WndMining), 204001, 204002);
explain(E_Guide_Short.VenueSmallGame_Bathroom, () => GuideMain.isWndInTop(WndSheep), 205001, 205002);
explain(E_Guide_Short.VenueSmallGame_Therapy, () => GuideMain.isWndInTop(LinkGame), 206001, 206002);
