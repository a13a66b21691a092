/*
 * Makes `WndHome` the window behind the login step, the mansion page and the uncovering hook.
 */
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { gameHooks } from '../../game/gameHooks';
import { homeSteps } from '../../game/loginSteps';
import { pages } from '../utils/pages';
import { WndHome } from './WndHome';

homeSteps.fill('WndMansion.open', () => WndHome.open());
pages.mansion.bring(WndHome);
gameHooks.uncoverHome = (cover) => {
  const home = WndMgr.getWindowsByClass(WndHome);
  // Without a home window `cover` is not kept.
  if (home) home.openSuccessCloseCb = cover;
};
