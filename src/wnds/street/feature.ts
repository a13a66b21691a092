import './badges';
import './lessons';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { WndPlayerExercise } from './cultivation/WndPlayerExercise';
import { jumpToGame } from './small_game/VenueUIBtn_SmallGame';
import { WndStreetBuildingBuild } from './WndStreetBuildingBuild';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';
import { WndStreetSavingsBox } from './WndStreetSavingsBox';

pages.streetInside.bring(WndStreetBuildingInside);
pages.streetBuild.bring(WndStreetBuildingBuild);
JumpPageUtils.addTarget(E_JumpType.VenueGame, jumpToGame);
pageJump(E_JumpType.PlayerE, () => WndPlayerExercise.open());
pageJump(E_JumpType.StreetWork, () => WndStreetSavingsBox.open(), E_GameFeature.StreetWork);
