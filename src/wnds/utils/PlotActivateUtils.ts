// Story plots: customers and heroes with a wish. Each begins with a dialogue once the main line has come so far, gives the
// player some tasks, and ends with thanks and a reward.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { WndMgr, type WndOrClass } from '../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { CDMainPlot, CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SBIZActor } from '../../data/struct_business/actor';
import {
  E_ActivateType,
  E_BIZVenueType,
  E_HeroConfigId,
  E_MutualExclusionWnd,
  E_PlotState,
  E_SyncEvent,
  E_TaskType,
} from '../../shared/enums';
import { SDFeature } from '../../shared/server_data/SDFeature';
import { SDTask } from '../../shared/server_data/SDTask';
import { WndGetReward } from '../com/WndGetReward';
import { claim } from '../kit/requests';
import { GuideMain } from '../new_guide/GuideMain';
import { Attempts } from './Attempts';
import { MirroredText, readLists } from './MirroredText';
import { pages } from './pages';
import { isFighting } from './RedPointUtils';
import { WndUtils } from './WndUtils';

/** The hero's bubble has done its work. */
export const PLOT_FINISH_DIALOGUE_HERO = 'plot_finish_dialogue_hero';
declare module '../../api/event/events' {
  interface GameEvents {
    [PLOT_FINISH_DIALOGUE_HERO]: [];
  }
}

/** People who bring plots into the halls; the business fills it in. Asked again for somebody who is there, it does nothing. */
export const plotPeople = {
  /** Stands and waits to be tapped; a temporary one only shows that he came. */
  stand(_customerId: number, _venue: E_BIZVenueType, _plotId: number, _temporary = false): void {},
  /** Walks into the mansion under a bubble. */
  walkIn(_customerId: number, _plotId: number): void {},
  /** Goes home, or is gone at once. */
  leave(_plotId: number, _atOnce: boolean): void {},
  /** The customer of a plot that is over comes back when the main line asks for him. */
  recall(): void {},
};

const SOON_MS = 200;
const LATER_MS = 1000;
const { PopUpDialogue, ClickDialogue, ClickDialogueReward, ClickCustomerProject } = E_ActivateType;
const { Activate, StartPlot, FinishTask, FinishPlot } = E_PlotState;

/** Plots with a dialogue that is open or on its way. */
const plotOpenMap = new Set<number>();
/** Dialogues that have found no free moment are told when their turn comes. */
const waitToOpenList: (readonly [plot: CDMainPlot, isStart: boolean])[] = [];
/** Plots that the server is told of; null once it knows. */
const reports = new Map<number, Attempts | null>();

export class PlotActivateUtils {
  /** Kept on the device and on the server. */
  static readonly plotStateMap = new HashMap<number, E_PlotState>();
  /** The plot whose tasks the player sees, 0 for none. */
  static plotTaskId = 0;
  /** Set when the player taps the bubble of a hero: the next plot of a hero begins. */
  static clickActive = false;
  /** Customers under a bubble whom the player has tapped. */
  static readonly clickActiveCustomer = new Set<number>();
  /** Windows over which nobody begins to talk; their features add them. */
  static readonly undisturbedWndList: WndOrClass[] = [];

  private static checkPlotList: CDMainPlot[] = [];
  private static next = 0;
  private static stored: MirroredText | null = null;

  static init(): void {
    PlotActivateUtils.destroy();
    PlotActivateUtils.stored ??= new MirroredText('plot_activate_', { name: '剧情数据', write, merge, answered: PlotActivateUtils.begin });
    PlotActivateUtils.stored.load();
    if (MyServer.UnUseServer) return;
    ISync.on(E_SyncEvent.MutualExclusionWnd_LoopCheck, WndMgr.gameRunNode, (turn) => {
      const next = turn === E_MutualExclusionWnd.PlotDialogue ? waitToOpenList.shift() : undefined;
      if (next) openPlotDialogue(...next);
    });
    ISync.on(E_SyncEvent.ClickPlotCustomer, WndMgr.gameRunNode, (actor) => {
      const plot = CDMainPlot.getData((actor as Partial<SBIZActor>).plotCustomer?.startPlotId);
      if (plot && !plotOpenMap.has(plot.startPlotId)) later(plot, SOON_MS, () => openPlotDialogue(plot, true));
    });
  }

  /** Once the server has told what it knows, or that it can't: else plots of another device would begin anew. */
  private static begin(): void {
    const { taskMgr } = MyServer.sdPlayer;
    if (PlotActivateUtils.checkPlotList.length) return;
    for (const id of taskMgr.getPlotKeys()) {
      // Whatever is stored: the game may have ended before the last state was.
      if (taskMgr.getPlotRewardLog(id) > 0) PlotActivateUtils.plotStateMap.put(id, FinishPlot);
      else if (!PlotActivateUtils.plotStateMap.get(id) && taskMgr.getPlot(id) > 0) PlotActivateUtils.plotStateMap.put(id, StartPlot);
    }
    PlotActivateUtils.checkFinishPlotUnReceiveReward();
    countLostTalk();
    PlotActivateUtils.checkPlotList = CDMainPlot.dataMap.getValues().filter((plot) => taskMgr.getPlotRewardLog(plot.startPlotId) <= 0);
    plotPeople.recall();
    ITimer.frameLoop(1, WndMgr.gameRunNode, PlotActivateUtils.look);
  }

  static destroy(): void {
    ITimer.clear(WndMgr.gameRunNode, PlotActivateUtils.look);
    PlotActivateUtils.plotStateMap.clear();
    PlotActivateUtils.plotTaskId = 0;
    PlotActivateUtils.clickActive = false;
    PlotActivateUtils.checkPlotList = [];
    waitToOpenList.length = 0;
    for (const set of [plotOpenMap, reports, PlotActivateUtils.clickActiveCustomer]) set.clear();
  }

  // ---- what each plot waits for ----

  /** One plot in each frame. */
  private static look(): void {
    const { checkPlotList } = PlotActivateUtils;
    const plot = checkPlotList[PlotActivateUtils.next++ % checkPlotList.length];
    if (plot && !plotOpenMap.has(plot.startPlotId)) PlotActivateUtils.activatePlot(plot);
  }

  static activatePlot(plot: CDMainPlot): void {
    const { startPlotId: id, produceType, customer } = plot;
    const state = PlotActivateUtils.plotStateMap.get(id);
    if (!state) {
      if (isDue(plot)) invite(plot);
    } else if (!MyServer.sdPlayer.taskMgr.getPlot(id)) report(plot);
    else if (state === FinishPlot) PlotActivateUtils.checkPlotList = PlotActivateUtils.checkPlotList.filter((one) => one !== plot);
    else if (state === FinishTask) {
      PlotActivateUtils.plotTaskId ||= id;
      later(plot, LATER_MS, () => openPlotDialogue(plot, false));
    } else if (state === StartPlot) {
      PlotActivateUtils.plotTaskId ||= id;
      if (SDTask.plotTaskFinishState(MyServer.sdPlayer, id)) later(plot, 0, () => openPlotDialogue(plot, false));
    }
    // The opening dialogue was broken off: whoever has come by himself does not tell it again.
    else if (produceType === ClickCustomerProject || (produceType === ClickDialogue && customer)) setPlotState(plot, StartPlot);
    else later(plot, LATER_MS, () => openPlotDialogue(plot, true));
  }

  static save(): void {
    PlotActivateUtils.stored?.save();
  }

  /** Plots that ended without their reward: it is taken now, or the tasks go on. */
  static checkFinishPlotUnReceiveReward(): void {
    const { sdPlayer } = MyServer;
    for (const plotId of sdPlayer.taskMgr.getPlotKeys()) {
      const isOwed = PlotActivateUtils.plotStateMap.get(plotId) === FinishPlot && sdPlayer.taskMgr.getPlotRewardLog(plotId) <= 0;
      if (!isOwed) continue;
      if (SDTask.plotTaskFinishState(sdPlayer, plotId)) claim('task/RecvPlotReward', { plotId });
      else PlotActivateUtils.plotStateMap.put(plotId, StartPlot);
    }
  }

  /** LiBai waits for the player with a plot only while that is due and was not begun. */
  static isActivateStartPlotLiBai(): boolean {
    const plot = CDMainPlot.dataMap
      .getValues()
      .find(({ produceType, customer, hero }) => produceType === ClickDialogue && !customer && hero === E_HeroConfigId.LiBai);
    return !plot || !!PlotActivateUtils.plotStateMap.get(plot.startPlotId) || !isDue(plot);
  }
}

/** The main line has passed its quest, or is at its end. */
const isDue = ({ produceCriteria }: CDMainPlot): boolean => (SDFeature.getQuestDistance(MyServer.sdPlayer, produceCriteria) ?? -1) < 0;

function later(plot: CDMainPlot, ms: number, run: () => void): void {
  plotOpenMap.add(plot.startPlotId);
  ITimer.once(ms, WndMgr.gameRunNode, run);
}

function setPlotState({ startPlotId }: CDMainPlot, state: E_PlotState): void {
  PlotActivateUtils.plotStateMap.put(startPlotId, state);
  PlotActivateUtils.save();
}

/** Brings the plot's customer, or begins at once. */
function invite(plot: CDMainPlot): void {
  const { startPlotId: id, produceType, customer, produceVenue } = plot;
  const { clickActiveCustomer } = PlotActivateUtils;
  let isWanted = produceType === PopUpDialogue;
  if (produceType === ClickCustomerProject) plotPeople.stand(customer, produceVenue, id);
  else if (produceType === ClickDialogue && customer) plotPeople.stand(customer, E_BIZVenueType.Mansion, id);
  else if (produceType === ClickDialogue) {
    isWanted = PlotActivateUtils.clickActive;
    PlotActivateUtils.clickActive = false;
  } else if (produceType === ClickDialogueReward) {
    isWanted = clickActiveCustomer.delete(customer);
    if (!isWanted) plotPeople.walkIn(customer, id);
  }
  if (isWanted) later(plot, SOON_MS, () => openPlotDialogue(plot, true));
}

/** The server opens the plot as well, and counts the talk once. */
function report({ startPlotId: plotId, customer }: CDMainPlot): void {
  if (!reports.has(plotId)) reports.set(plotId, new Attempts());
  reports.get(plotId)?.make(async () => {
    const reply = await MyServer.deliver('task/OpenPlot', { plotId });
    if (!reply.isSucc) return false;
    reports.set(plotId, null);
    if (PlotActivateUtils.plotStateMap.get(plotId) === FinishPlot) PlotActivateUtils.checkFinishPlotUnReceiveReward();
    countTalk(customer);
    return true;
  });
}

const countTalk = (customer: number): unknown =>
  MyServer.report('task/StatisticsTaskByClient', { taskType: E_TaskType.CustomerChat, value: 1, params: [customer] });

/** The game may have ended between the two reports. */
function countLostTalk(): void {
  const { sdPlayer } = MyServer;
  const { taskMgr } = sdPlayer;
  for (const id of taskMgr.getMainTaskKeys()) {
    const { questType, param = [], target = 0 } = CDMainQuest.getData(id) ?? {};
    if (questType !== E_TaskType.CustomerChat || SDTask.getMainTaskProcess(sdPlayer, id) >= target) continue;
    const plots = CDMainPlot.dataMap.getValues().filter(({ customer }) => param.includes(customer));
    if (plots.some(({ startPlotId }) => taskMgr.getPlot(startPlotId) > 0)) countTalk(param[0]);
  }
}

function checkWndCanOpen(isStart: boolean): boolean {
  if (GuideMain.isInGuideOrWaitToGuide() || !WndUtils.mayOpen || isFighting()) return false;
  if ([WndGetReward, ...PlotActivateUtils.undisturbedWndList].some((wnd) => WndMgr.isWindowsInStack(wnd))) return false;
  return !isStart || pages.mansion.isOnTop();
}

function openPlotDialogue(plot: CDMainPlot, isStart: boolean): void {
  const { startPlotId: id, produceType } = plot;
  // Whoever is tapped in his hall talks there.
  if (!checkWndCanOpen(isStart && produceType !== ClickCustomerProject)) {
    waitToOpenList.push([plot, isStart]);
    return;
  }
  if (isStart) {
    if (!PlotActivateUtils.plotStateMap.get(id)) {
      setPlotState(plot, Activate);
      report(plot);
    }
    pages.plotDialogue.open(id, true, () => start(plot));
  } else {
    setPlotState(plot, FinishTask);
    pages.wishComplete.open(id, (endPlotId) => {
      // A closing dialogue takes the reward itself.
      if (endPlotId) pages.plotDialogue.open(endPlotId, false, () => finish(plot));
      else {
        claim('task/RecvPlotReward', { plotId: id });
        finish(plot);
      }
    });
  }
}

/** The opening dialogue was read to its end; some plots are nothing else. */
function start(plot: CDMainPlot): void {
  const { startPlotId: id, produceType, customer } = plot;
  plotOpenMap.delete(id);
  if (customer) plotPeople.leave(id, produceType === ClickDialogue);
  if (produceType === ClickDialogue) IAsync.dispatch(PLOT_FINISH_DIALOGUE_HERO);
  if (produceType === ClickDialogueReward) finish(plot);
  else {
    setPlotState(plot, StartPlot);
    PlotActivateUtils.plotTaskId = id;
  }
}

function finish(plot: CDMainPlot): void {
  const { startPlotId: id, produceType, customer, produceVenue } = plot;
  plotOpenMap.delete(id);
  if (PlotActivateUtils.plotTaskId === id) PlotActivateUtils.plotTaskId = 0;
  setPlotState(plot, FinishPlot);
  if (produceType === ClickCustomerProject) plotPeople.stand(customer, produceVenue, id, true);
}

// ---- the stored form: the plots, and the state of each ----

function write(): string {
  const { plotStateMap } = PlotActivateUtils;
  return plotStateMap.size() ? JSON.stringify({ 0: plotStateMap.getKeys(), 1: plotStateMap.getValues() }) : '';
}

/** A plot may have gone on at another device: its later state counts. */
function merge(text: string): void {
  const { plotStateMap } = PlotActivateUtils;
  const [plots, states] = readLists(text);
  for (const [i, plot] of plots.entries()) {
    const state = Number(states[i]);
    if (state > (plotStateMap.get(Number(plot)) ?? 0)) plotStateMap.put(Number(plot), state);
  }
}
