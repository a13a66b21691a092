import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndPlayerExercise } from './cultivation/WndPlayerExercise';
import { WndStreetBuildingBuild } from './WndStreetBuildingBuild';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';
import { WndStreetSavingsBox } from './WndStreetSavingsBox';

pages.streetInside.bring(WndStreetBuildingInside);
pages.streetBuild.bring(WndStreetBuildingBuild);
pageJump(E_JumpType.PlayerE, () => WndPlayerExercise.open());
pageJump(E_JumpType.StreetWork, () => WndStreetSavingsBox.open(), E_GameFeature.StreetWork);
