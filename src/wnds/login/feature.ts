/*
 * Plugs the login windows into gameHooks and the background steps, so that other code can reach
 * them without importing them.
 */
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { GameMain } from '../../game/GameMain';
import { gameHooks } from '../../game/gameHooks';
import { backgroundSteps } from '../../game/loginSteps';
import { loadSwitches } from '../setting/switches';
import { WndLogin } from './WndLogin';
import { WndLoginLoading } from './WndLoginLoading';

gameHooks.loadSettings = loadSwitches;
gameHooks.reLogin = GameMain.reLogin;
gameHooks.changeServer = () => {
  // The flag is set first, so that it already stands when reLogin runs.
  GameMain.reselectServer = true;
  GameMain.reLogin();
};
gameHooks.isAtLogin = () => WndMgr.isWindowsInStack(WndLogin);
backgroundSteps.fill('WndLoginLoading.loadAhead', WndLoginLoading.loadAhead);
