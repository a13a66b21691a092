/*
 * Follows a plot of the main story through PlotActivateUtils, from the finished quest to the
 * reward. The first test plays it in a headless game: dialogue, a break and a new start, the task,
 * the thanks and the final dialogue. The state is read from plotStateMap, and the texts and calls
 * caught by keepTexts show what was sent to the server. The second test opens no windows and
 * checks how the states from device, server and reward log are merged when init runs.
 */
import { expect, test, vi } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDMainPlot } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { TaskInfo } from '../../../src/data/struct';
import { platform } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { E_ActivateType, E_PlotState } from '../../../src/shared/enums';
import { WndPlotDialogue } from '../../../src/wnds/plot/WndPlotDialogue';
import { WndWishComplete } from '../../../src/wnds/plot/WndWishComplete';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { PlotActivateUtils } from '../../../src/wnds/utils/PlotActivateUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import { keepTexts } from '../../support/storage';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

class Home extends Wnd {
  override fullScreen = true;
}
class Popup extends Wnd {}

test('a plot begins when its quest is done and nothing else is on, is told again when broken off, and ends with thanks', async () => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  const player = samplePlayer(platform.now());
  const { taskMgr } = player;
  MyServer.sdPlayer = player;
  const plots = CDMainPlot.dataMap.getValues();
  const plot = plots.find(({ produceType }) => produceType === E_ActivateType.PopUpDialogue) ?? plots[0];
  const id = plot.startPlotId;
  // The other plots are marked as paid, so only the chosen one can begin.
  for (const { startPlotId } of plots) if (startPlotId !== id) taskMgr.putPlotRewardLog(startPlotId, 1);
  const { texts, calls } = keepTexts();
  const shown = (): string[] => [WndPlotDialogue, WndWishComplete].filter((one) => WndMgr.isWindowsInStack(one)).map(({ name }) => name);
  const state = (): unknown => PlotActivateUtils.plotStateMap.get(id);
  // Enters the game as after a restart: windows and running timers go first, then both utilities
  // are set up again, and home opens last. The second call uses it to break off a dialogue.
  const enter = (): Wnd => {
    WndMgr.clear();
    WndMgr.resetGameRunNode(true);
    WndUtils.init();
    PlotActivateUtils.init();
    return Home.open();
  };
  pages.mansion.bring(Home);

  // The sample's quest lies behind the one that the plot waits for.
  const [current] = taskMgr.getMainTaskKeys();
  // Leaves the player with a single main quest, so its id alone tells how far he has come.
  const stand = (taskId: number): void => {
    taskMgr.clearMainTaskMap();
    taskMgr.putMainTask(taskId, TaskInfo.create({ taskId }));
  };
  // The quest that the plot waits for is still the current one and therefore not done, so nothing
  // begins.
  stand(plot.produceCriteria);
  enter();
  await t.run(2000);
  expect([state(), shown()]).toEqual([null, []]);
  // Now the quest lies behind him, and only the popup holds the plot back.
  stand(current);
  const popup = Popup.open();
  WndUtils.existWndList.push(popup);
  await t.run(2000);
  expect([state(), shown()]).toEqual([null, []]);
  popup.close();
  await t.run(4000);
  expect([state(), shown(), calls]).toEqual([E_PlotState.Activate, ['WndPlotDialogue'], ['task/OpenPlot', 'task/StatisticsTaskByClient']]);
  // Enters the plot in the player's data by hand, so that the next start finds it as one already
  // begun.
  taskMgr.putPlot(id, 1);
  // Stored as two parallel lists, the ids under 0 and the states under 1; equal positions belong
  // together.
  expect(JSON.parse(texts[GameDescUtils.getLocalStorageKey('plot_activate_')])).toEqual({ 0: [id], 1: [E_PlotState.Activate] });

  // Taps the dialogue away line by line. The limit of 12 taps makes a dialogue that never ends
  // fail the next check instead of hanging the test.
  const read = async (): Promise<void> => {
    for (let i = 0; i < 12 && shown().includes('WndPlotDialogue'); i++) {
      t.tap(WndMgr.getWindowsByClass(WndPlotDialogue) as Wnd);
      await t.run(700);
    }
  };
  enter();
  await t.run(4000);
  expect(shown()).toEqual(['WndPlotDialogue']);
  await read();
  // His task is done already.
  await t.run(4000);
  // While the thanks are still open, plotTaskId holds the plot's id; it returns to 0 at the end.
  expect([state(), PlotActivateUtils.plotTaskId, shown()]).toEqual([E_PlotState.FinishTask, id, ['WndWishComplete']]);
  // A full touch at the edge dismisses the thanks, which leads to the closing dialogue.
  for (const phase of ['start', 'end'] as const) t.touch(phase, 20, 20);
  await t.run(700);
  expect(shown()).toEqual(['WndPlotDialogue']);
  await read();
  expect([state(), PlotActivateUtils.plotTaskId, calls.at(-1)]).toEqual([E_PlotState.FinishPlot, 0, 'task/RecvPlotReward']);
  t.stop();
});

test('a plot that went on at another device goes on from there, and one that was paid is over', async () => {
  const { StartPlot, FinishTask, FinishPlot } = E_PlotState;
  MyServer.sdPlayer = samplePlayer(platform.now());
  const { taskMgr } = MyServer.sdPlayer;
  const ids = CDMainPlot.dataMap.getKeys().slice(0, 4);
  for (const id of ids) taskMgr.putPlot(id, 1);
  // The last two plots have their reward logged, the first two do not.
  for (const id of ids.slice(2)) taskMgr.putPlotRewardLog(id, 1);
  const key = GameDescUtils.getLocalStorageKey('plot_activate_');
  const stored = (...states: E_PlotState[]): string => JSON.stringify({ 0: ids, 1: states });
  // Device and server disagree on each plot. The first is further on the server and the second on
  // the device, and both become FinishTask. The fourth is FinishTask here and StartPlot there, but
  // its logged reward makes it FinishPlot.
  Loader.setLocalStorage(key, stored(StartPlot, FinishTask, StartPlot, FinishTask));
  keepTexts({ [key]: stored(FinishTask, StartPlot, FinishPlot, StartPlot) });
  PlotActivateUtils.init();
  // The states are polled because init returns before the text from the server has been merged.
  await vi.waitFor(() =>
    expect(ids.map((id) => PlotActivateUtils.plotStateMap.get(id))).toEqual([FinishTask, FinishTask, FinishPlot, FinishPlot]),
  );
});
