/*
 * Opens the info panel of an item beside a stand-alone cell and checks where it lies, when it
 * closes and what it says about items, titles and equipment. Every test begins with a new player,
 * a new cell and freshly loaded tables, because some of them write into table rows to set up a
 * case. The helper open closes the panel from before and hands back the box inside the new one,
 * and texts then reads its labels by the name of their node.
 */
import { beforeEach, expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { assign } from '../../../src/api/utils/assign';
import { CDEquipBasic, CDGetWay, CDItemType, CDTitleUnlock } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { samplePlayer } from '../../../src/samples/player';
import { E_GetWayType, E_ResId, E_RewardType } from '../../../src/shared/enums';
import { ItemInfo } from '../../../src/wnds/com/ItemInfo';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { loadTables } from '../../support/tables';

const t = await startHeadless({ scene: 'game' });
let anchor: SceneNode;

beforeEach(() => {
  loadTables();
  t.step();
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  anchor = new SceneNode();
  // Half of this size is the 40 that the expected places below reckon with.
  anchor.width = anchor.height = 80;
  WndMgr.baseLayer.addChild(anchor);
});

const infos = (): SceneNode[] => WndMgr.topLayer.children.filter((node) => node instanceof ItemInfo && node.isValid);

/**
 * Takes what ItemInfo.add takes except the cell, which it fills in itself. The old panel has to go
 * first, since the new one is read as the first in the layer.
 */
async function open(...about: Parameters<typeof ItemInfo.add> extends [unknown, ...infer R] ? R : never): Promise<SceneNode> {
  ItemInfo.destroyItem();
  ItemInfo.add(anchor, ...about);
  await t.run(50);
  return infos()[0].children[0];
}

/**
 * Gives the texts in the order in which the search meets the labels, and an empty list when no
 * label has that name.
 */
const texts = (root: SceneNode, name: string): string[] =>
  NodeUtils.getComponentBFS(root, TextLabel, [], true)
    .filter((label) => label.node.name === name)
    .map((label) => label.text);

test('it lies beside its cell on the screen, and below it near the upper edge', async () => {
  // The y of the panel is its upper edge. Below the cell at 600, whose lower edge is 560, it
  // starts at 550, and otherwise it ends at the cell's upper edge. Near the sides it is moved
  // inwards: 300 wide, at 340 it would have its middle at 230 and reach to 380, just as far as the
  // cell.
  const cases: [x: number, y: number, place: (width: number, height: number) => [number, number]][] = [
    [340, 600, (width) => [340 - (width / 2 - 40), 550]],
    [-340, 0, (width, height) => [-340 + (width / 2 - 40), 40 + height]],
    [0, -600, (_, height) => [0, -560 + height]],
  ];
  for (const [x, y, place] of cases) {
    assign(anchor, { x, y });
    const info = await open(0, false, '说明');
    expect([info.x, info.y]).toEqual(place(info.width, info.height));
  }
});

test('it closes with a touch outside, with its cell, and when all are closed', async () => {
  const info = await open(0, false, '说明');
  t.tap(info);
  expect(infos()).toHaveLength(1);
  // The start of a touch is enough, it need not end.
  t.touch('start', 2, 2);
  expect(infos()).toHaveLength(0);
  await open(0, false, '说明');
  anchor.destroy();
  t.step();
  expect(infos()).toHaveLength(0);
});

test('ways to get an item: those that are open now, each a button that leads there', async () => {
  const { ad, useItem, chest1, activityPurchase, storeGift, newServerBuy } = E_GetWayType;
  const item = CDItemType.getData(E_ResId.Coin) as CDItemType;
  const ways = async (getWay: number[]): Promise<string[]> => {
    item.getWay = getWay;
    return texts(await open(E_ResId.Coin), 'jump_name');
  };
  const name = (way: E_GetWayType): string | undefined => CDGetWay.getData(way)?.text;
  expect(await ways([ad])).toEqual([]);
  expect(await ways([chest1, useItem])).toEqual([]);
  // Both ways depend on having something to open or use, so one of each turns the empty list into
  // two names, in the order of getWay.
  for (const id of [E_ResId.Chest1, E_ResId.OneHourCoins]) MyServer.sdPlayer.putRes(id, 1);
  expect(await ways([chest1, useItem])).toEqual([name(chest1), name(useItem)]);
  // The same way leads to different places by the age of the account: 100 days further back it is
  // storeGift, and for one created now newServerBuy.
  MyServer.sdPlayer.playerInfo.createTime -= 100 * E_Timer.Day;
  expect(await ways([activityPurchase])).toEqual([name(storeGift)]);
  MyServer.sdPlayer.playerInfo.createTime = t.clock.now;
  expect(await ways([activityPurchase])).toEqual([name(newServerBuy)]);

  const went: number[] = [];
  const { skipWindow } = CDGetWay.getData(newServerBuy) as CDGetWay;
  // Stands in for the real page, so the jump can be seen without opening a window.
  JumpPageUtils.addTarget(skipWindow, (_param, done) => {
    went.push(skipWindow);
    done(true);
  });
  t.tap(NodeUtils.need(infos()[0], 'jump_box/btn_jump'));
  expect([went, infos().length]).toEqual([[skipWindow], 0]);
});

test('how long a title lasts; what a piece of equipment is like, and what one may be like', async () => {
  const title = CDTitleUnlock.getData(3) as CDTitleUnlock;
  const lasts = async (minutes: number): Promise<string[]> => {
    title.continueTime = minutes;
    return texts(await open(3, false, null, E_RewardType.Title), 'left_time');
  };
  // The minutes are shown in days: 14 × 1440 gives 14, 720 gives 0.5, and 0 means for good. The
  // calls are awaited one by one because they change the same row.
  expect([await lasts(0), await lasts(14 * 1440), await lasts(720)]).toEqual([['永久'], ['14天'], ['0.5天']]);

  const row = CDEquipBasic.getData(522) as CDEquipBasic;
  // Two words and one skill to be drawn must show as two placeholders and one.
  assign(row, { wordsNum: 2, skillNum: 1 });
  const preview = await open(522, false, null, E_RewardType.HeroEquipment);
  expect([texts(preview, 'attr_text'), texts(preview, 'passive_text')]).toEqual([['随机词条', '随机词条'], ['随机技能']]);
  // With the same type, 3 names a piece that exists, so its own words and its set are shown
  // instead of placeholders.
  const owned = await open(3, false, null, E_RewardType.HeroEquipment);
  expect([texts(owned, 'word').length, texts(owned, 'passive_text'), texts(owned, 'title_text')]).toEqual([2, [], ['铁血套装']]);
});
