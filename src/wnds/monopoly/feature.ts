/*
 * Plugs the board into the game as a side effect of being imported, for it exports nothing. Steps
 * for home, entering and logout are filled in by name; the battle window, the page and the jump
 * target are handed over in the same way. MGWorld's steps are passed as bare functions, which
 * works because they name their class and not `this`.
 */
import './badges';
import './lessons';
import { MyServer } from '../../data/MyServer';
import { enterSteps, homeSteps, logoutSteps } from '../../game/loginSteps';
import { E_ExtendBuilding, E_GameFeature, E_JumpType } from '../../shared/enums';
import { battleWindows } from '../battle/data/slots';
import { type Jump, JumpPageUtils } from '../utils/JumpPageUtils';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { pages } from '../utils/pages';
import { MGCustomer } from './data/MGCustomer';
import { MGWorld } from './data/MGWorld';
import { MonopolyMain } from './MonopolyMain';
import { openBoard } from './openBoard';
import { WndMonopolyBattle } from './ui/WndMonopolyBattle';

homeSteps.fill('MGWorld.create', MGWorld.create);
enterSteps.fill('MonopolyCommonParam.init', MonopolyCommonParam.init);
enterSteps.fill('MGCustomer.init', MGCustomer.init);
logoutSteps.fill('MGWorld.destroy', MGWorld.destroy);
battleWindows.WndMonopolyBattle = WndMonopolyBattle;
pages.board.bring(MonopolyMain);
// A function and not a value, so that each call reads the state of the page at that moment.
MGCustomer.isBoardOpen = () => pages.board.isOpen;

/** A board that is still to be built is found in the overview. */
const toBoard: Jump = (_param, done) => {
  if (MyServer.sdPlayer.overviewMgr.getExpansionLog(E_ExtendBuilding.MiniWorld)) openBoard(() => done(true));
  else {
    pages.venueOverview.open(0, E_ExtendBuilding.MiniWorld);
    done(true);
  }
};
JumpPageUtils.addTarget(E_JumpType.Monopoly, toBoard, E_GameFeature.MiniWorld);
