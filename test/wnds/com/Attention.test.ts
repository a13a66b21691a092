/*
 * Checks the two kinds of short messages that Attention shows: news for the whole game, which
 * share three lanes and queue when these are full, and lines that belong to one screen. All tests
 * use one stage whose clock runs on, so a test that leaves news behind lets it run out or the next
 * one starts with initAttention.
 */
import { beforeEach, expect, test } from 'vitest';
import { MyNode } from '../../../src/api/nodes/MyNode';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { Attention } from '../../../src/wnds/com/Attention';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';

const BACKGROUND = 'images/uis/main/bg_attention';

let t: Awaited<ReturnType<typeof startHeadless>>;
const texts = (): string =>
  t
    .drawn()
    .map(({ text }) => text ?? '')
    .join('');

beforeEach(async () => {
  // Started by the first test and kept for the others.
  t ??= await startHeadless({ scene: 'game' });
  t.step();
});

test('news take the first free of three lanes, others wait', async () => {
  Attention.initAttention();
  for (const text of ['甲', '', '乙', '丙', '丁']) Attention.addAttention(text);
  await t.run(1500);
  const { posMap, attentionArr } = Attention;
  // The empty text takes no lane. The first news goes to 317, the next to 247 and 177, and the
  // fourth waits until 317 is free, between 5.9 and 6.2 seconds after the start.
  expect([[...posMap.getKeys()], [...posMap.getValues()], attentionArr]).toEqual([[177, 247, 317], ['丙', '乙', '甲'], ['丁']]);
  expect(texts()).toMatch(/甲.*乙.*丙/);
  await t.run(4400);
  expect(attentionArr).toEqual(['丁']);
  await t.run(300);
  expect([attentionArr.length, posMap.get(317)]).toEqual([0, '丁']);
  await t.run(6200);
  expect([posMap.size(), WndMgr.topLayer.children.length]).toEqual([0, 0]);
});

test('news wait while a draw shows what it has brought', async () => {
  Attention.initAttention();
  const reveal = new MyNode();
  WndMgr.baseLayer.addChild(reveal);
  WndUtils.nodeList.push(reveal);
  Attention.addAttention('恭喜');
  await t.run(1500);
  expect(texts()).not.toContain('恭喜');
  // Destroying the node is enough to let the news through, without taking it out of nodeList.
  reveal.destroy();
  await t.run(1500);
  expect(texts()).toContain('恭喜');
  await t.run(6500);
});

test('lines of a screen stand below each other, pass while the screen is covered, and end with it', async () => {
  const screen = new MyNode();
  screen.width = 750;
  WndMgr.baseLayer.addChild(screen);
  for (const text of ['晴', '雨']) Attention.init(screen, text, BACKGROUND);
  await t.run(1500);
  expect(screen.children.map(({ y, height }) => [y, height])).toEqual([
    [300, 68],
    [212, 68],
  ]);
  // Hiding the screen does not stop the clock of its lines: after 5.5 seconds in all they are
  // gone, and the next line starts at 300 again.
  screen.visible = false;
  await t.run(4000);
  expect([screen.children.length, Attention.attentionList.length]).toEqual([0, 0]);

  // It is still covered.
  Attention.init(screen, '云', BACKGROUND);
  await t.run(100);
  Attention.init(screen, '雪', BACKGROUND);
  await t.run(100);
  expect(screen.children.map(({ y }) => y)).toEqual([300, 212]);
  screen.destroy();
  await t.run(100);
  expect(Attention.attentionList).toEqual([]);
});

test('news take a lane beside the line of a screen', async () => {
  Attention.initAttention();
  const screen = new MyNode();
  screen.width = 750;
  WndMgr.baseLayer.addChild(screen);
  Attention.init(screen, '晴', BACKGROUND);
  await t.run(100);
  Attention.addAttention('恭喜');
  await t.run(100);
  // On an empty stage it would get 317. The screen's line stands at 300 and is 68 high, too near
  // to 317 and to 247, so 177 is the first that fits.
  expect([...Attention.posMap.getKeys()]).toEqual([177]);
});
