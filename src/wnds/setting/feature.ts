import './badges';
import { gameHooks } from '../../game/gameHooks';
import { pages } from '../utils/pages';
import { WndSettingMain } from './WndSettingMain';

pages.settings.bring(WndSettingMain);
gameHooks.loadSettings = WndSettingMain.loadConfig;
