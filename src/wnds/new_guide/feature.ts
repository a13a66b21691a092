/*
 * Ties the tutorial to the rest of the game. The scripts are imported only for what they do on
 * loading; the statements below then fill steps and hooks that other modules call later. Both
 * guides start with the enter steps and stop on logout or through the reconnect hook.
 */
import './scripts/battle';
import './scripts/board';
import './scripts/business';
import './scripts/growth';
import './scripts/hero';
import './scripts/mansion';
import './scripts/modes';
import './scripts/trialWeapon';
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { gameHooks } from '../../game/gameHooks';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { reconnectHooks } from '../../game/Reconnect';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_Guide_Main } from '../../shared/enums';
import { Page } from '../utils/Page';
import { pages } from '../utils/pages';
import { GuideMain } from './GuideMain';
import { GuideWeak } from './GuideWeak';
import { forgetFacts, guideFacts } from './lessonHooks';
import { WndGuideTrailWeapon } from './WndGuideTrailWeapon';

enterSteps.fill('GuideMain.init', () => {
  // Comes before the listener and the guide's start, so that it can't wipe a customer noted for
  // this session.
  forgetFacts();
  IAsync.on(E_AsyncEvent.PlotWishCustomerToNewActor, WndMgr.gameRunNode, (_figure, customer) => void (guideFacts.wishCustomer = customer));
  GuideMain.init();
});
pages.newWeapon.bring(WndGuideTrailWeapon);
enterSteps.fill('GuideWeak.init', GuideWeak.init);
logoutSteps.fill('GuideMain.destroy', GuideMain.destroy);
logoutSteps.fill('GuideWeak.destroy', GuideWeak.destroy);
reconnectHooks.stopGuides = () => {
  GuideMain.destroy();
  GuideWeak.destroy();
};

Page.isWndInTop = (wnd, ignored) => GuideMain.isWndInTop(wnd, ignored);
gameHooks.isGuideOn = () => GuideMain.isWanted;
gameHooks.switchGuideOff = () => {
  // A forced guide type wins: with one set, this leaves the guide wanted.
  GuideMain.isWanted = GuideMain.forceToGuideType !== E_Guide_Main.None;
};
SDK_Brisal.lastGuide = () => {
  const { lastGuideCompleteMain: group, lastGuideCompleteSub: step } = GuideMain;
  // Without a completed group the answer is empty; otherwise the group's enum name and the step's
  // key, joined by an underscore.
  return group ? `${E_Guide_Main[group]}_${GuideMain.getGuideSubKey(group, step)}` : '';
};
