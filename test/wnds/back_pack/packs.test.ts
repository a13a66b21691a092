/*
 * Opens the windows for item packs on a signed-in client and works their buttons by touch,
 * comparing the count shown with what the player holds afterwards. The last test needs no window:
 * it checks that the icon paths built from the item and skill tables exist among the assets.
 */
import { expect, test } from 'vitest';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDItemType, CDWeaponSkill } from '../../../src/data/excel';
import { assets, type SceneNode, ScrollView, TextLabel } from '../../../src/engine';
import { E_ItemType, E_ResId, E_RewardType } from '../../../src/shared/enums';
import { WndItemRandomInfo } from '../../../src/wnds/back_pack/WndItemRandomInfo';
import { WndItemShowInfo } from '../../../src/wnds/back_pack/WndItemShowInfo';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { GameIconUtils } from '../../../src/wnds/utils/GameIconUtils';
import { signedIn } from '../../support/signedIn';

const { t, player } = await signedIn();

const packOf = (type: E_ItemType): number => CDItemType.dataMap.getValues().find((row) => row.type === type)?.id ?? 0;
const count = (wnd: PrefabUIWnd): string => wnd.need('num', TextLabel).text;
/**
 * Presses a button for ms in all, with small moves on the way that must not break off the hold.
 */
async function hold(button: SceneNode, ms: number): Promise<void> {
  const { x, y } = button.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  // Nobody's finger rests quite still.
  t.touch('move', x + 8, y);
  await t.run(ms / 2);
  t.touch('move', x, y - 8);
  await t.run(ms / 2);
  t.touch('end', x, y);
}

test('a held button counts slowly, then fast, and stops at the limit with one word', async () => {
  // With 100 in hand a hold of 1250 ms reaches 6 without a tip. With 2 the count stops at 2, and
  // the rest of the hold adds one tip, not one per step.
  for (const [limit, after, tips] of [
    [100, '6', 0],
    [2, '2', 1],
  ] as const) {
    SuspendTip.clearAll();
    const wnd = WndItemShowInfo.open(packOf(E_ItemType.SelectGiftPackage), limit, E_RewardType.Res, true);
    await t.run(400);
    await hold(wnd.need('btn_jia'), 1250);
    await t.run(200);
    expect([count(wnd), SuspendTip.allTips.length]).toEqual([after, tips]);
    wnd.close();
  }
});

test('the chosen entry is what the player gets, once, and the window closes', async () => {
  const pack = packOf(E_ItemType.SelectGiftPackage);
  player.putRes(pack, 3);
  const before = player.getRes(E_ResId.OneHourBook);
  const wnd = WndItemShowInfo.open(pack, 3, E_RewardType.Res, true);
  await t.run(400);
  // One step down takes the count from 1 to 0, and using the pack is then refused with a message.
  t.tap(wnd.need('btn_jian'));
  t.tap(wnd.need('btn'));
  expect(SuspendTip.allTips.at(-1)?.html).toBe('使用个数不能为0');
  t.tap(wnd.need('scroll_view_root', ScrollView).content?.children[1] as SceneNode);
  await t.run(50);
  expect(wnd.need('content_bg/item_name', TextLabel).text).toBe('1小时格斗书');
  // Raises the count to 1 again. The second tap on btn must not use another pack: the player goes
  // from 3 packs to 2 and gains 3 books, the content of one.
  t.tap(wnd.need('btn_jia'));
  t.tap(wnd.need('btn'));
  t.tap(wnd.need('btn'));
  await t.run(400);
  expect([player.getRes(pack), player.getRes(E_ResId.OneHourBook) - before, wnd.destroyed]).toEqual([2, 3, true]);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  WndMgr.close(WndGetReward);
});

test('a random pack shows its last group first; without any held nothing can be used', async () => {
  // Holding 0 packs, the count and the progress bar both stay at zero.
  const wnd = WndItemRandomInfo.open(packOf(E_ItemType.GiftPackage), 0, E_RewardType.Res, true);
  await t.run(400);
  expect([wnd.need('content_bg/item_name', TextLabel).text, count(wnd), wnd.need('progress').width]).toEqual(['招募信标', '0', 0]);
  wnd.close();
});

test('every item and every skill of a weapon has its picture', () => {
  const pictures = CDItemType.dataMap.getKeys().map((id) => GameIconUtils.getResIcon(E_RewardType.Res, id));
  pictures.push(...CDWeaponSkill.dataMap.getValues().map(({ star }) => GameIconUtils.getWeaponQuality(star, 'skill')));
  // Compares the list of missing paths with an empty one, so a failure names them.
  expect(pictures.filter((path) => !assets.source?.kindOf(path))).toEqual([]);
});
