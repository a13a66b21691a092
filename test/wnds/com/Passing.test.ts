/*
 * Checks how three kinds of passing messages share the screen: gains of power, hints about quests
 * and news. The tests trigger them with gain, hint and Attention.addAttention, put something in
 * their way, and use watch to record which kinds are seen and in what order. Time passes through
 * t.run alone, and the set-up before each test clears the windows and starts the gains and the
 * news afresh.
 */
import { beforeEach, expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../src/api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../../src/api/nodes/wnd/WndNetLoading';
import { CDGuideTip } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../../src/data/struct';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { samplePlayer } from '../../../src/samples/player';
import { E_AsyncEvent, E_SyncEvent } from '../../../src/shared/enums';
import { Attention } from '../../../src/wnds/com/Attention';
import { FightingCapacityEffect } from '../../../src/wnds/com/FightingCapacityEffect';
import { Passing } from '../../../src/wnds/com/Passing';
import { E_QuestFromType, QuestHintBoard } from '../../../src/wnds/com/QuestHintBoard';
import { WndActivateTalentSkill } from '../../../src/wnds/com/WndActivateTalentSkill';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { GuideTip } from '../../../src/wnds/new_guide/GuideTip';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import '../../../src/wnds/com/feature';
import { loadTables } from '../../support/tables';

/**
 * A piece of text by which each kind is recognised among everything that is drawn.
 */
const [GAIN, HINT, NEWS] = ['战力', '任务有进展了！', '恭喜'];
class Dialog extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/kit/dialog');
  }
}
WndMgr.register(Dialog, E_WndPriority.Normal);

const t = await startHeadless({ scene: 'game' });

beforeEach(() => {
  loadTables();
  t.step();
  WndMgr.clear();
  WndMgr.resetGameRunNode(false);
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  FightingCapacityEffect.init();
  Attention.initAttention();
});

/**
 * The power changes before the event goes out, so that a listener finds the new value.
 */
function gain(): void {
  MyServer.sdPlayer.playerInfo.power += 100;
  IAsync.dispatch(PlayerInfo.EVENT_ID, 0, E_PlayerInfo.POWER);
}
const hint = (questId: number): void => QuestHintBoard.add(0, questId, E_QuestFromType.Achievement);

/** What is seen while the time passes, each change of it. */
async function watch(ms: number, each = (): void => {}): Promise<string[]> {
  const seen: string[] = [];
  // Looks every 100 ms and calls each at 0, 500, 1000 and so on. Moments with nothing on the
  // screen are skipped, so the same kind before and after a gap is one entry. Two kinds at once
  // give an entry joined with "and", which is how an overlap shows up in the tests.
  for (let passed = 0; passed < ms; passed += 100) {
    if (passed % 500 === 0) each();
    await t.run(100);
    const texts = t.drawn().map(({ text }) => text ?? '');
    const now = [GAIN, HINT, NEWS].filter((one) => texts.some((text) => text.includes(one))).join(' and ');
    if (now && now !== seen.at(-1)) seen.push(now);
  }
  return seen;
}

test('nothing lies on anything else, and a steady stream keeps nobody waiting', async () => {
  hint(101);
  const seen = await watch(15_000, () => {
    gain();
    Attention.addAttention('恭喜');
  });
  // Gains and news arrive twice a second, yet they take turns after the hint, and neither holds
  // the other up.
  expect(seen.slice(0, 5)).toEqual([HINT, GAIN, NEWS, GAIN, NEWS]);
  hint(102);
  expect(await watch(5000, gain)).toContain(HINT);
  const rest = await watch(60_000);
  // Any overlap would add a joined entry to the set, so exactly the three plain ones may be left.
  expect([...new Set([...seen, ...rest])].sort()).toEqual([GAIN, HINT, NEWS].sort());
});

test('what opens by itself hides all of it, a fight and a dialog all but gains; it comes later, and in full', async () => {
  const reveal = Wnd.open();
  WndUtils.existWndList.push(reveal);
  hint(101);
  Attention.addAttention('恭喜');
  expect(await watch(1000, gain)).toEqual([]);
  reveal.close();
  Wnd.open();
  const dialog = WndConfirmDialog.open('提示', '好吗？');
  await t.run(400);
  // The two gains of 100, at 0 and 500 ms, were held back by the window before and now appear as
  // one sum.
  expect(t.drawn().map(({ text }) => text)).toContain('+200');
  const [title, tip] = [dialog.need('title_bg'), NodeUtils.need(WndMgr.topLayer, 'fp_tip')];
  // Measures the upper (1) or lower (-1) edge in world coordinates, as the two nodes hang in
  // different layers.
  const edgeOf = (node: SceneNode, side: 1 | -1): number => node.toWorld({ x: 0, y: (side * node.height) / 2 }).y;
  // Below it stand the prizes, or what the dialog asks.
  expect(edgeOf(tip, -1)).toBeGreaterThanOrEqual(edgeOf(title, 1));
  // With the dialog moved up, the tip has to change to the other side of the title.
  dialog.need('main_box').y += 200;
  await t.run(100);
  expect(edgeOf(tip, 1)).toBeLessThanOrEqual(edgeOf(title, -1));
  expect(await watch(3000)).toEqual([GAIN]);
  dialog.close();
  const fight = Wnd.open();
  // Any window that answers this question with true counts as a fight, so an empty one will do.
  ISync.on(E_SyncEvent.IsInBossBattle, fight, (answer) => void (answer[0] = true));
  expect(await watch(1000)).toEqual([]);
  fight.close();
  // The gain has had its turn over the dialog, so just the two that waited are left.
  expect(await watch(6000)).toEqual([HINT, NEWS]);
  SuspendTip.add('升级成功', 1000);
  await t.run(200);
  expect(await watch(800)).toEqual([]);
  // The news had already begun when the tip covered it, and it is shown again afterwards.
  expect(await watch(6000)).toEqual([NEWS]);
});

test.each([false, true])('gains leave a new skill its words, also while the server takes its time: %s', async (isSlow) => {
  Wnd.open();
  const wnd = WndActivateTalentSkill.open(3);
  if (isSlow) WndNetLoading.addShow('slow');
  await t.run(2000);
  gain();
  await t.run(300);
  const [title, plate] = [wnd.need('title_shiyong'), NodeUtils.need(WndMgr.topLayer, 'fp_tip/bg')];
  const [bottom, top] = [plate.toWorld({ x: 0, y: -plate.height / 2 }).y, title.toWorld({ x: 0, y: title.height / 2 }).y];
  // Compares the lower edge of the plate with the upper edge of the title, so they may not even
  // touch.
  expect(bottom).toBeGreaterThan(top);
  WndNetLoading.removeShow('slow');
});

test('all wait until arriving customers have crossed the screen, or are gone with it', async () => {
  gain();
  expect(await watch(500)).toEqual([GAIN]);
  // The banner is not put on any screen: that it exists is what makes the others wait.
  const banner = new MyNode();
  Passing.letThrough(banner);
  hint(101);
  Attention.addAttention('恭喜');
  // Gives the gain that is showing time to go. It comes again at the end, ahead of the two that
  // were added later.
  await t.run(100);
  expect(await watch(3000)).toEqual([]);
  banner.destroy();
  expect(await watch(12_000)).toEqual([GAIN, HINT, NEWS]);
});

test('what passes leaves the words of a lesson alone, and comes afterwards', async () => {
  Attention.addAttention('恭喜');
  expect(await watch(2000)).toEqual([NEWS]);
  GuideTip.open(CDGuideTip.dataMap.getKeys()[0]);
  await t.run(200);
  gain();
  hint(101);
  expect(await watch(1000)).toEqual([]);
  GuideTip.close();
  // Compared as sets, since the order is free here, while a joined entry would still fail.
  expect(new Set(await watch(12_000))).toEqual(new Set([GAIN, HINT, NEWS]));
});

test('the words of a lesson leave a dialog its title', async () => {
  Wnd.open();
  const dialog = Dialog.open();
  await t.run(500);
  const title = dialog.need('title_bg');
  const { y } = NodeUtils.coverNodePos(title, WndMgr.baseLayer);
  const [tipId] = CDGuideTip.dataMap.getKeys();
  GuideTip.open(tipId);
  await t.run(100);
  const words = NodeUtils.need(WndMgr.baseLayer, 'guide_tip');
  // The first opening shows where the words stand by themselves. The shift would then put them
  // exactly on the title, so they have to move away by more than half of both heights together.
  GuideTip.open(tipId, 0, 0, y - words.y);
  await t.run(100);
  expect(Math.abs(words.y - y)).toBeGreaterThan((words.height + title.height) / 2);
  GuideTip.close();
});

test('what a login has still to tell ends with it', async () => {
  // One more than there are lanes, so that one is still waiting when the logout comes.
  for (let i = 0; i < 4; i++) Attention.addAttention('恭喜');
  expect(await watch(2000)).toEqual([NEWS]);
  const reveal = Wnd.open();
  WndUtils.existWndList.push(reveal);
  gain();
  const banner = new MyNode();
  Passing.letThrough(banner);
  await t.run(200);
  reveal.close();
  // No time passes between closing the window and the logout, so the gain that was held back has
  // had no chance to appear before.
  IAsync.dispatch(E_AsyncEvent.Logout);
  expect(banner.isValid).toBe(false);
  expect(await watch(8000)).toEqual([]);
});
