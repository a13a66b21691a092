import { gameHooks } from '../../game/gameHooks';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_Guide_Main } from '../../shared/enums';
import { Page } from '../utils/Page';
import { GuideMain } from './GuideMain';
import { GuideWeak } from './GuideWeak';

enterSteps.fill('GuideMain.init', GuideMain.init);
enterSteps.fill('GuideWeak.init', GuideWeak.init);
logoutSteps.fill('GuideMain.destroy', GuideMain.destroy);
logoutSteps.fill('GuideWeak.destroy', GuideWeak.destroy);

Page.isWndInTop = (wnd, ignored) => GuideMain.isWndInTop(wnd, ignored);
gameHooks.isGuideOn = () => GuideMain.isWanted;
gameHooks.switchGuideOff = () => {
  GuideMain.isWanted = GuideMain.forceToGuideType !== E_Guide_Main.None;
};
SDK_Brisal.lastGuide = () => {
  const { lastGuideCompleteMain: group, lastGuideCompleteSub: step } = GuideMain;
  return group ? `${E_Guide_Main[group]}_${GuideMain.getGuideSubKey(group, step)}` : '';
};
