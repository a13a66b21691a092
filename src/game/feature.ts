/*
 * Registers this module's share of the login and logout steps as soon as it is loaded; nothing
 * runs until `run()` is called on the lists. The order of the calls here has no effect, since
 * `loginSteps` fixes it by name. Filling a name a second time throws.
 */
import { IAsync } from '../api/event/IAsync';
import { Loader } from '../api/io/Loader';
import { TouchEventCtrl } from '../api/nodes/button/TouchEventCtrl';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { ITimer } from '../api/timer/ITimer';
import { MyServer } from '../data/MyServer';
import { SDKMain } from '../sdk/SDKMain';
import { E_AsyncEvent } from '../shared/enums';
import { SDBattleLevel } from '../shared/server_data/SDBattleLevel';
import { markSoughtCustomers } from '../wnds/business/mansion/soughtCustomers';
import { WndGetReward } from '../wnds/com/WndGetReward';
import { WndLoginLoading } from '../wnds/login/WndLoginLoading';
import { DataUpdateCtrl } from './DataUpdateCtrl';
import { enterSteps, logoutSteps } from './loginSteps';
import { MyQuickDebug } from './MyQuickDebug';
import { openFirstScreen } from './openFirstScreen';

enterSteps.fill('WndMgr.clear', () => WndMgr.clear(null, false, [WndLoginLoading]));
enterSteps.fill('WndMgr.resetGameRunNode', () => WndMgr.resetGameRunNode(true));
enterSteps.fill('Login', () => IAsync.dispatch(E_AsyncEvent.Login));
// The step does not wait for the answers: the steps behind it run first, and a reward window can
// open only afterwards.
enterSteps.fill('MyServer.deliverKept', () => {
  for (const answer of MyServer.deliverKept()) answer.then(WndGetReward.openIfNetRewardNotEmpty);
});
if (DEVELOPMENT) enterSteps.fill('MyQuickDebug.initTestBusiness', MyQuickDebug.initTestBusiness);
enterSteps.fill('DataUpdateCtrl.init', DataUpdateCtrl.init);
// Wrapped in a function because `sdPlayer` has to be read when the step runs: signing in, or the
// debug step before it, puts the player there.
enterSteps.fill('SDBattleLevel.resetChapterFightIndex', () => SDBattleLevel.resetChapterFightIndex(MyServer.sdPlayer));
enterSteps.fill('SDTask.getFindCustomerList', markSoughtCustomers);
enterSteps.fill('openFirstScreen', openFirstScreen);
enterSteps.fill('clearAutoBattleMarks', () => {
  for (const result of ['Lose', 'Win']) Loader.clearLocalStorage(`__Is_Show_Auto_Battle_${result}__`);
});
enterSteps.fill('SDKMain.enterGame', SDKMain.enterGame);
enterSteps.fill('TouchEventCtrl.restartIdleClock', () => {
  TouchEventCtrl.lastTouchEventDispatchTime = ITimer.getFrameTime();
});

logoutSteps.fill('DataUpdateCtrl.stop', DataUpdateCtrl.stop);
// A function, so that both conditions are asked afresh at each call; `UnUseServer` can change with
// each sign-in.
DataUpdateCtrl.isHeldBack = () => MyServer.UnUseServer || SDKMain.isCheckingOrder();
