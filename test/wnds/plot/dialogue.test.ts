/*
 * Drives the plot dialogue window in a headless engine and checks what follows it: the wish window
 * after the opening dialogue, the reward request after the closing one. The replacement for the
 * server client records each request and answers with a failure, so the test judges what the
 * client asks for, not what a server grants. The cases share one player and the lists ends and
 * asked, so each builds on what the earlier ones left and their order matters.
 */
import { expect, test } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { RichText, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_PlotState } from '../../../src/shared/enums';
import { CEPlotTalk } from '../../../src/shared/excel_extend/plot';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { WndPlotDialogue } from '../../../src/wnds/plot/WndPlotDialogue';
import { WndWishTask } from '../../../src/wnds/plot/WndWishTask';
import { PlotActivateUtils } from '../../../src/wnds/utils/PlotActivateUtils';
import { fixturePlayer } from '../../support/player';
import { openWindow } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
/**
 * Kept here and put back after fixturePlayer(), so that the engine's own clock is the one in use
 * whatever the fixture does to it.
 */
const { now } = t.platform;
MyServer.sdPlayer = fixturePlayer();
t.platform.now = now;
const asked: unknown[] = [];
MyServer.wsClient = {
  callApi: async (name: string, request: object) => {
    asked.push([name, request]);
    return { isSucc: false, err: {} };
  },
} as unknown as typeof MyServer.wsClient;

test('a dialogue goes on at each tap, the first line only after a while, and leads to the wish or to the reward', async () => {
  const ends: string[] = [];
  GuideMain.GUIDE_ENABLE = false;
  // The wish is about a stage that he has passed: there is nothing left to be told of.
  const { chapter } = MyServer.sdPlayer;
  WndPlotDialogue.open(10, true, () => {});
  // The loop has no bound of its own: it ends because each round waits long enough for its tap to
  // count.
  while (WndMgr.isWindowsInStack(WndPlotDialogue)) {
    await t.run(700);
    t.tap(openWindow(WndPlotDialogue).need('dialog_bg'));
  }
  await t.run(300);
  expect(WndMgr.isWindowsInStack(WndWishTask)).toBe(false);
  // With the log emptied the stage counts as not passed, so the same dialogue now has a wish to
  // lead to.
  chapter.clearPassLogMap(true);

  const wnd = WndPlotDialogue.open(10, true, () => ends.push('opened'));
  await t.run(300);
  const shown = (): string[] => [wnd.need('speaker_name', TextLabel).text, wnd.need('speak_word', RichText).text];
  const tap = (): void => t.tap(wnd.need('dialog_bg'));
  const first = shown();
  // This tap comes 300 ms after opening and changes nothing; the next one, at 700 ms, moves the
  // dialogue on.
  tap();
  expect(shown()).toEqual(first);
  await t.run(400);
  tap();
  expect(shown()).toEqual(['馆长', '别怕，我去和他们讲讲道理。']);
  // No time passes between these taps: only the first line makes the player wait.
  tap();
  expect([shown()[0], ends]).toEqual(['小红帽', []]);
  tap();
  await t.run(300);
  expect([ends, wnd.destroyed, WndMgr.isWindowsInStack(WndWishTask), asked]).toEqual([['opened'], true, true, []]);
  // Finishing the plot in the state map is enough to take the wish window away, without a call to
  // close it.
  PlotActivateUtils.plotStateMap.put(10, E_PlotState.FinishPlot);
  await t.run(300);
  expect(WndMgr.isWindowsInStack(WndWishTask)).toBe(false);

  // Whoever is no customer and no hero looks like the owner.
  const [line] = CEPlotTalk.talkMap.get(10)?.getValues() ?? [];
  // The row belongs to the shared table, so its values are kept and written back below.
  const before = { talkerType: line.talkerType, name: line.name };
  assign(line, { talkerType: 7, name: '' });
  const strange = WndPlotDialogue.open(10, true, () => {});
  await t.run(300);
  const face = strange.need('speaker_icon');
  expect([strange.need('speaker_name', TextLabel).text, face.x > 0, face.opacity]).toEqual(['馆主', true, 255]);
  strange.close();
  assign(line, before);

  // The closing dialogue claims its plot's reward.
  WndPlotDialogue.open(11, false, () => ends.push('closed'));
  await t.run(800);
  t.tap(openWindow(WndPlotDialogue).need('dialog_bg'));
  await t.run(50);
  // Dialogue 11 closes plot 10, so the request names 10. It is the only request of the whole test,
  // which shows that the opening dialogue claims nothing.
  expect([ends, asked]).toEqual([['opened', 'closed'], [['task/RecvPlotReward', { plotId: 10 }]]]);
});
