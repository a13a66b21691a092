// What begins and ends with each login. The order stands here; features fill the steps in their `feature.ts`.
import { steps } from './Steps';

/** When everything is loaded, behind the loading screen. */
export const enterSteps = steps(
  'WndBattleUINew.nextInitAutoForward',
  'WndMgr.clear',
  'WndMgr.resetGameRunNode',
  'Login',
  'MyServer.deliverKept',
  'RedPointUtils.init',
  'QuestFinishUtils.init',
  'GameParamUtils.init',
  'MyQuickDebug.initTestBusiness',
  // In its scenes the editor takes over: it stops the steps.
  'WndEditor.open',
  'MyGameDate.init',
  'MyGameMood.init',
  'Weather.init',
  'MyGameTime.init',
  'DataUpdateCtrl.init',
  'SDBattleLevel.resetChapterFightIndex',
  'SDTask.getFindCustomerList',
  'GuideMain.init',
  'GuideWeak.init',
  'FriendUIUtils.reset',
  'openFirstScreen',
  'clearAutoBattleMarks',
  'FightingCapacityEffect.init',
  'GameBuryingUtils.init',
  'PlotActivateUtils.init',
  'BigStarUtils.init',
  'MessageUtils.init',
  'WndStreetDaily.startCheck',
  'WndOfflineReward.startCheck',
  'WndFirstCharge.startCheck',
  'WndCustomerUnlockTips.startCheck',
  'WndVipLevelTip.startCheck',
  'RedPointUtils.rankRewardRedPointCheck',
  'MonopolyCommonParam.init',
  'FrameTitleUtils.init',
  'LimitGiftNodeUtils.init',
  'MGCustomer.init',
  'ChallengeTopUtils.init',
  'WndUtils.init',
  'ShowArenaUtils.init',
  'ShowBattleKingUtils.init',
  'ShowTimeExtremeUtils.init',
  'SDKMain.enterGame',
  'GameParamUtils.initData',
  'Attention.initAttention',
  'FeatureUnLockUtils.init',
  'HeroEquipUtils.loadEquipmentClickTime',
  'BgHangupBattleLayer.listen',
  'GuildBase.init',
  'GuildPlayerMove.init',
  'SDWechatSubscribe.reqWxStatus',
  'WndChatMain.listen',
  'SDK_UMeng.loadingEnd',
  'TouchEventCtrl.restartIdleClock',
);

/** From the loading screen or the intro comic to the screen that players land on. */
export const homeSteps = steps('BIZWorld.create', 'MGWorld.create', 'WndMansion.open');

/** Behind that screen, from the moment on when it can be seen: what nobody looks at yet. */
export const backgroundSteps = steps('BgHangupBattleLayer.begin', 'WndLoginLoading.loadAhead');

/** Ends whatever lasts one login; the login may never have got so far. */
export const logoutSteps = steps(
  'GuideMain.destroy',
  'GuideWeak.destroy',
  'BIZWorld.destroy',
  'MGWorld.destroy',
  'FeatureUnLockUtils.destroy',
  'DataUpdateCtrl.stop',
  'PlotActivateUtils.destroy',
  'QuestFinishUtils.destroy',
  'ButtonActiveUtils.destroy',
  'SDChat.destroy',
  'FrameTitleUtils.destroy',
  'BigStarUtils.destroy',
  'MessageUtils.destroy',
  'BgHangupBattleLayer.destroy',
  'GuildBase.destroy',
);

/** For developers: steps that no feature fills. */
export const emptySteps = (): string[] =>
  [enterSteps, homeSteps, backgroundSteps, logoutSteps].flatMap((row): readonly string[] => row.empty);
