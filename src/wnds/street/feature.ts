/*
 * Runs for its effects when it is loaded: it hooks the street's windows and its game into the
 * shared registries of pages and jumps, so that other code can reach them by key, and the bare
 * import of the lessons registers those as well.
 */
import './badges';
import './lessons';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../data/MyServer';
import { E_BIZVenueType, E_GameFeature, E_JumpType } from '../../shared/enums';
import { SDVenue } from '../../shared/server_data/SDVenue';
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
JumpPageUtils.addTarget(E_JumpType.PlayerE, (_param, done) => {
  const isOpen = SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.Street);
  if (isOpen) WndPlayerExercise.open();
  else SuspendTip.add('街区未解锁');
  // The caller hears of both outcomes: false when the street is still locked and only a tip was
  // shown.
  done(isOpen);
});
pageJump(E_JumpType.StreetWork, () => WndStreetSavingsBox.open(), E_GameFeature.StreetWork);
