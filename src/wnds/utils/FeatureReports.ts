// Some features hang on what only the client knows: it tells the server when their time has come.
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { E_GameFeature, E_GameFeatureUnlockType, E_Guide_Main, E_Guide_Short_2, E_HeroConfigId, E_PlotState } from '../../shared/enums';
import { CEUnlockFeature } from '../../shared/excel_extend/common';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDServer } from '../../shared/server_data/SDServer';
import { GuideMain } from '../new_guide/GuideMain';
import { Attempts } from './Attempts';
import { PlotActivateUtils } from './PlotActivateUtils';
import { pages } from './pages';

/** Features that open by days come one after the other. */
const PAUSE_MS = 3 * E_Timer.Minute;

/**
 * One poll per frame works through two features with conditions of their own and a list of those
 * that open by days. They share one `attempts`, so a report for one also decides when the next one
 * may go out.
 */
export class FeatureReports {
  /** Features that open by days and are still shut, those that open first in front. */
  private static waiting: CDUnlockFeature[] = [];
  /**
   * Server time that must have passed before the next feature of the list is reported; 0 lets the
   * first go at once.
   */
  private static nextTime = 0;
  private static attempts = new Attempts();

  static start(): void {
    // Has to come before the list is read, since `sendNextOfDays` stops at the first row whose day
    // has not come.
    CEUnlockFeature.sortCustomerAndDayList();
    FeatureReports.waiting = CEUnlockFeature.unlockByCustomerAndDayList.filter(({ id }) => isShut(id));
    FeatureReports.nextTime = 0;
    FeatureReports.attempts = new Attempts();
    ITimer.frameLoop(1, WndMgr.gameRunNode, FeatureReports.check);
  }

  static stop(): void {
    ITimer.clear(WndMgr.gameRunNode, FeatureReports.check);
  }

  /** Until nothing is left for this login. */
  private static check(): void {
    if (ProtoRpcTracker.isNetReqDoing() || !FeatureReports.attempts.isDue) return;
    const { Accredit, Exploration } = E_GameFeature;
    // At most one report per frame, in this order. The loop ends only when the list is empty and
    // both features are open; while one is shut but not yet due, it goes on polling.
    if (isShut(Accredit) && isAccreditDue()) FeatureReports.send(Accredit);
    else if (isShut(Exploration) && isExplorationDue()) FeatureReports.send(Exploration);
    else if (FeatureReports.waiting.length) FeatureReports.sendNextOfDays();
    else if (!isShut(Accredit) && !isShut(Exploration)) FeatureReports.stop();
  }

  private static sendNextOfDays(): void {
    const now = ITimer.getServerTime();
    if (now <= FeatureReports.nextTime || GuideMain.isInGuideOrWaitToGuide() || !pages.mansion.isOnTop()) return;
    const isOpen = ({ id }: CDUnlockFeature): boolean => !isShut(id);
    // Rows may have opened since the last pass. The list is copied only if one has, not in each
    // frame.
    if (FeatureReports.waiting.some(isOpen)) FeatureReports.waiting = FeatureReports.waiting.filter((row) => !isOpen(row));
    const today = SDServer.getServerOpenDays(MyServer.sdPlayer);
    for (const row of FeatureReports.waiting) {
      // Ends the search, since rows further back open no earlier: with day 3 today and rows for
      // days 2 and 5, the second is not tried. An unfinished quest below only skips its own row.
      if (SDFeature.getParameter(row, E_GameFeatureUnlockType.ServerOpenTime) > today) return;
      const quest = SDFeature.getParameter(row, E_GameFeatureUnlockType.MainTask);
      if (quest > 0 && questDistance(quest) > 0) continue;
      // Set before the outcome is known, so the pause also follows a report that fails.
      FeatureReports.nextTime = now + PAUSE_MS;
      FeatureReports.send(row.id);
      return;
    }
  }

  static send(featureId: E_GameFeature): void {
    FeatureReports.attempts.make(async () => {
      await MyServer.deliver('guide/UnlockFeature', { featureId });
      // Success is read from the player's log after the request, not from the reply.
      return !isShut(featureId);
    });
  }
}

/** The log itself: without a server everything counts as open. */
const isShut = (feature: number): boolean => MyServer.sdPlayer.guideMgr.getFeatureUnlockLog(feature) <= 0;
/** Behind the end of the main line every quest is done. */
const questDistance = (quest: number): number => SDFeature.getQuestDistance(MyServer.sdPlayer, quest) ?? -1;

function isAccreditDue(): boolean {
  const row = CDUnlockFeature.getData(E_GameFeature.Accredit);
  // Stricter than the list: the quest must lie behind the player, so distance 0 is still too early
  // here but enough there.
  return !!row && !!MyServer.sdPlayer.heroMgr.getHero(E_HeroConfigId.LiBai) && questDistance(row.parameters) < 0;
}

function isExplorationDue(): boolean {
  const plot = CDUnlockFeature.getData(E_GameFeature.Exploration)?.parameters ?? 0;
  if ((PlotActivateUtils.plotStateMap.get(plot) ?? 0) < E_PlotState.StartPlot) return false;
  // With the guide switched off its step could never be done, so the plot state alone decides.
  return !GuideMain.GUIDE_ENABLE || GuideMain.isStepDone(E_Guide_Main.Short_2, E_Guide_Short_2.BusinessRankOpen);
}
