import { gameHooks } from '../../game/gameHooks';
import { WndSettingMain } from './WndSettingMain';

gameHooks.loadSettings = WndSettingMain.loadConfig;
