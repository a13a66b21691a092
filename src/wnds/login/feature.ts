import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { GameMain } from '../../game/GameMain';
import { gameHooks } from '../../game/gameHooks';
import { loadSwitches } from '../setting/switches';
import { WndLogin } from './WndLogin';

gameHooks.loadSettings = loadSwitches;
gameHooks.reLogin = GameMain.reLogin;
gameHooks.changeServer = () => {
  GameMain.reselectServer = true;
  GameMain.reLogin();
};
gameHooks.isAtLogin = () => WndMgr.isWindowsInStack(WndLogin);
