/*
 * Connects the guides with the rest of the game by filling slots, hooks and lists that other
 * modules own. The bare imports at the top are there for what they do on loading; ./curator
 * registers its lesson that way. Entering the game clears the remembered facts and starts
 * GuideMain, with GuideWeak in a step of its own, while logging out and reconnecting stop both.
 * The remaining assignments answer questions from outside, such as which window is on top or which
 * lesson was completed last.
 */
import './curator';
import './mansion';
import './modes';
import './trialWeapon';
import { IAsync } from '../../../api/event/IAsync';
import { Page } from '../../../api/nodes/wnd/Page';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../../api/nodes/wnd/WndNetLoading';
import { gameHooks } from '../../../game/gameHooks';
import { enterSteps, logoutSteps } from '../../../game/loginSteps';
import { reconnectHooks } from '../../../game/Reconnect';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_Guide_Main } from '../../../shared/enums';
import { WndBattleWin } from '../../battle/ui/WndBattleWin';
import { WndBattleUINew } from '../../campaign/quick_fight/WndBattleUINew';
import { WndQuickFightWin } from '../../campaign/quick_fight/WndQuickFightWin';
import { WndBgHangupBattle } from '../../campaign/WndBgHangupBattle';
import { WndPlayerLevelIncrease } from '../../com/WndPlayerLevelIncrease';
import { WndTrans } from '../../com/WndTrans';
import { WndDeviceProject } from '../../customer/service_item/WndDeviceProject';
import { WndDeviceProjectSelect } from '../../customer/service_item/WndDeviceProjectSelect';
import { WndPhotoResult } from '../../customer/WndPhotoResult';
import { WndEventsSelectHero } from '../../events/WndEventsSelectHero';
import { WndHeroEquipOnOff } from '../../hero/equipment/WndHeroEquipOnOff';
import { MonopolyMain } from '../../monopoly/MonopolyMain';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import { pages } from '../../utils/pages';
import { GuideMain } from '../GuideMain';
import { GuideWeak } from '../GuideWeak';
import { forgetFacts, guideFacts } from '../lessonHooks';
import { WndGuideLight } from '../WndGuideLight';
import { WndGuideTrailWeapon } from '../WndGuideTrailWeapon';

enterSteps.fill('GuideMain.init', () => {
  // Must come before the listener and GuideMain.init: what was noted in an earlier session would
  // otherwise still be there when the lessons are first checked.
  forgetFacts();
  // Keeps the customer's id for the lessons; the figure, which comes first, isn't needed.
  IAsync.on(
    E_AsyncEvent.PlotWishCustomerToNewActor,
    WndMgr.gameRunNode,
    (_figure, customer) => void (guideFacts.plotGenerateCustomerUniqId = customer),
  );
  GuideMain.init();
});
pages.newWeapon.bring(WndGuideTrailWeapon);
GuideWeak.ignoreWndList.push(WndNetLoading, WndGuideLight, WndTrans, WndPlayerLevelIncrease, WndEventsSelectHero, WndHeroEquipOnOff);
GuideWeak.ignoreWndList.push(WndBgHangupBattle, WndBattleUINew, MonopolyMain);
GuideMain.seeThroughWndList.push(WndDeviceProjectSelect);
PlotActivateUtils.undisturbedWndList.push(WndPhotoResult, WndQuickFightWin, WndBattleWin, WndDeviceProject);
enterSteps.fill('GuideWeak.init', GuideWeak.init);
logoutSteps.fill('GuideMain.destroy', GuideMain.destroy);
logoutSteps.fill('GuideWeak.destroy', GuideWeak.destroy);
reconnectHooks.stopGuides = () => {
  GuideMain.destroy();
  GuideWeak.destroy();
};

Page.isWndInTop = (wnd, ignored) => GuideMain.isWndInTop(wnd, ignored);
gameHooks.switchGuideOff = () => {
  // A forced group keeps the guides wanted even when they are switched off; with E_Guide_Main.None
  // the flag becomes false.
  GuideMain.isWanted = GuideMain.forceToGuideType !== E_Guide_Main.None;
};
SDK_Brisal.lastGuide = () => {
  const { lastGuideCompleteMain: group, lastGuideCompleteSub: step } = GuideMain;
  // Before any group is completed the answer is an empty string. Otherwise the group's enum name
  // and the key of the step are joined with an underscore.
  return group ? `${E_Guide_Main[group]}_${GuideMain.getGuideSubKey(group, step)}` : '';
};
