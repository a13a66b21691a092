/*
 * Checks what the player is shown when something of his grows: level, power, earnings, attributes
 * and VIP level, along with the effects on a node and the memory of what he has seen. The game is
 * started once, while the hook gives every test fresh tables, an empty window stack and a new
 * sample player. Tests either set values on that player before a window opens or send a difference
 * through changePlayer, as an update would. Local storage is used too, for attributes that still
 * have to be shown and for avatars already seen.
 */
import { beforeEach, expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Loader } from '../../../src/api/io/Loader';
import { Ani } from '../../../src/api/nodes/ani/Ani';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import { changePlayer } from '../../../src/data/playerSync';
import type { Player } from '../../../src/data/struct';
import { SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { samplePlayer } from '../../../src/samples/player';
import { E_AsyncEvent, E_BIZVenueType, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { CEPlayerExp, CEPlayerLevel } from '../../../src/shared/excel_extend/player';
import { CEVipLevel } from '../../../src/shared/excel_extend/vip';
import { FightingCapacityEffect } from '../../../src/wnds/com/FightingCapacityEffect';
import { WndFiveAttrIncreased } from '../../../src/wnds/com/WndFiveAttrIncreased';
import { WndPlayerLevelIncrease } from '../../../src/wnds/com/WndPlayerLevelIncrease';
import { WndVipLevelTip } from '../../../src/wnds/com/WndVipLevelTip';
import { CommonEffectUtils } from '../../../src/wnds/utils/CommonEffectUtils';
import { FrameTitleUtils } from '../../../src/wnds/utils/FrameTitleUtils';
import { textOf } from '../../support/screens';
import { loadTables } from '../../support/tables';

const { Courage, Charm } = E_PlayerPropertyId;
const t = await startHeadless({ scene: 'game' });
let player: Player;

beforeEach(() => {
  loadTables();
  t.step();
  WndMgr.clear();
  WndMgr.resetGameRunNode(false);
  // Both names must hold the same object: change() alters player, while the windows of the game
  // look at MyServer.sdPlayer.
  MyServer.sdPlayer = player = samplePlayer(t.clock.now);
});

/** As the server's differences do it. */
function change(alter: (copy: Player) => void): void {
  // The alteration is made on a clone, so the live player stays as he was until the difference
  // between the two is taken. Altering player directly would leave nothing to compare.
  const copy = player.clone();
  alter(copy);
  changePlayer(player, copy.getCompareInfo(player, false));
}

/**
 * Finds the lists by their height in the top layer, y 500, and returns the label texts of each tip
 * as one array. Lists that have been destroyed are left out.
 */
const tips = (): string[][] =>
  WndMgr.topLayer.children
    .filter((list) => list.isValid && list.y === 500)
    .flatMap((list) => list.children.map((tip) => NodeUtils.getComponentBFS(tip, TextLabel).map(({ text }) => text)));

test('a new level names the places that it opens, but none that stands already', async () => {
  player.res.put(E_ResId.Experience, CEPlayerLevel.getLevelNeedExp(7) ?? 0);
  const names = async (): Promise<string[]> => {
    const wnd = WndPlayerLevelIncrease.open(7, [0, 0]);
    await t.run(400);
    const places = wnd.need('unlock_list').children.map((cell) => textOf(cell, 'place_name'));
    wnd.close();
    return places;
  };
  // The sample player owns the FightHall, so the first reading does not name it. Once it is
  // removed from his venues, the same level does.
  const before = await names();
  player.business.removeVenue(E_BIZVenueType.FightHall);
  expect([before.includes('格斗馆'), (await names()).includes('格斗馆')]).toEqual([false, true]);
});

test('power and earnings that change together are shown together, and count to what they are now', async () => {
  // Set before init, so that the first change is one from 1200 to 1100.
  player.playerInfo.power = 1200;
  FightingCapacityEffect.init();
  change((copy) => {
    copy.playerInfo.power = 1100;
    copy.business.putEarnSpeed(E_ResId.Coin, 180.7);
  });
  t.step();
  // The layouts are still on their way when the next change comes.
  change((copy) => void (copy.playerInfo.power = 1000));
  await t.run(50);
  // The second change has taken the place of the first before that was drawn. One tip is left,
  // about to count from 1100 to 1000, and the earnings of the first change do not appear.
  expect(tips()).toEqual([['-100', '战力', '1100']]);
  change((copy) => {
    copy.playerInfo.power = 900;
    copy.business.putEarnSpeed(E_ResId.Coin, 200.9);
  });
  await t.run(100);
  // The numbers start at the old values, 1000 and 180, and run to the new ones. Earnings are cut
  // to whole numbers, 180.7 to 180 and 200.9 to 200, which makes the difference +20.
  expect(tips()).toEqual([
    ['-100', '战力', '1000'],
    ['+20', '180', '/分'],
  ]);
  await t.run(1050);
  // Keeping the texts that begin with a digit drops the signed difference and the words, so just
  // the counted number of each tip remains.
  expect(tips().map((texts) => texts.filter((text) => /^\d/.test(text)))).toEqual([['900'], ['200']]);
  await t.run(600);
  expect(tips()).toEqual([]);
});

test('a dimension: nothing closes while it is revealed; what rose meanwhile follows', async () => {
  for (const [id, level] of [
    [Courage, 3],
    [Charm, 2],
  ])
    player.property.put(id, CEPlayerExp.levelNeedAllExp.get(id)?.get(level) ?? 0);
  // Under these two keys the device holds, for this player, an attribute whose rise still has to
  // be shown and the number of levels it rose by.
  const keys = [`__add_property__${player.playerId}`, `__add_level__${player.playerId}`];
  const stored = (): unknown[] => keys.map((key) => Loader.getLocalStorage(key));
  const done: string[] = [];
  const touch = async (): Promise<void> => {
    t.touch('start', 5, 5);
    t.touch('end', 5, 5);
    await t.run(400);
  };
  const shown = (): number | undefined => WndMgr.getWindowsByClass(WndFiveAttrIncreased)?.propertyId;

  Loader.setLocalStorage(keys[0], `${Charm}`);
  Loader.setLocalStorage(keys[1], '1');
  const wnd = WndFiveAttrIncreased.open(null, Courage, 1, () => done.push('done'));
  await t.run(400);
  await touch();
  // The touch at 400 falls into the reveal and closes nothing. Courage stands at level 3 and rose
  // by 1, so the window goes from 2 to 3.
  expect([shown(), wnd.need('pre_level', TextLabel).text, wnd.need('next_level', TextLabel).text]).toEqual([Courage, '2', '3']);
  expect([wnd.need('add_text', TextLabel).text, wnd.need('increase_reward').active]).toEqual(['+1%', false]);
  expect(wnd.need('device_list').children).toHaveLength(3);
  await t.run(1000);
  await touch();
  // Now the touch counts, and the stored rise of Charm follows. Both keys are emptied by this, and
  // the callback waits, because the row of windows is not finished.
  expect([shown(), stored(), done]).toEqual([Charm, [null, null], []]);
  // Of the attribute that is shown already nothing follows.
  Loader.setLocalStorage(keys[0], `${Charm}`);
  await t.run(1500);
  await touch();
  // The entry names the attribute on show, so it opens nothing and stays on the device. The row
  // ends here, and 'done' is called once for both windows.
  expect([shown(), stored()[0], done]).toEqual([undefined, `${Charm}`, ['done']]);
});

test('a new VIP level waits for the mansion and is shown once', async () => {
  WndVipLevelTip.startCheck();
  const third = CEVipLevel.levelNeedExp.getKeys()[3];
  // The event just makes a note of the new level; the window opens when checkOpen is called. That
  // uses the note up, so the second checkOpen further down finds nothing to show.
  IAsync.dispatch(E_AsyncEvent.PlayerResUpdate, E_ResId.VipExp, 0, third);
  expect(WndMgr.isWindowsInStack(WndVipLevelTip)).toBe(false);
  WndVipLevelTip.checkOpen();
  await t.run(300);
  expect(WndMgr.getWindowsByClass(WndVipLevelTip)?.need('level', TextLabel).text).toBe('大师3');
  WndMgr.clear();
  WndVipLevelTip.checkOpen();
  expect(WndMgr.isWindowsInStack(WndVipLevelTip)).toBe(false);
});

test('level-ups burst one at a time and leave nothing behind; a shaken node comes back to its size', async () => {
  const parent = new SceneNode();
  WndMgr.baseLayer.addChild(parent);
  const bursts = (): number => parent.children.filter((node) => node instanceof Ani).length;
  const seen: number[] = [];
  for (let i = 0; i < 3; i++) {
    CommonEffectUtils.levelUp(parent, 1, 0, 0);
    await t.run(100);
    seen.push(bursts());
  }
  // The calls come at 0, 100 and 200. The second has made no burst of its own by 200, and at 300
  // two are to be seen, so a burst asked for too soon is put off rather than dropped.
  expect(seen).toEqual([1, 1, 2]);
  await t.run(1000);
  // The node starts at 2 and stands at 1 after 400: the shake ends at a scale of 1, not at the one
  // it found.
  parent.scale = 2;
  CommonEffectUtils.shake(parent);
  await t.run(400);
  expect([bursts(), parent.scale]).toEqual([0, 1]);
});

test('what was seen as new stays so at the next login, whatever else lies on the device', () => {
  FrameTitleUtils.init();
  FrameTitleUtils.setAvatarSaveMap(1, 5000);
  FrameTitleUtils.destroy();
  // destroy empties the map in memory, while the entry on the device remains for the next init to
  // read.
  expect(FrameTitleUtils.avatarSaveMap.get(1)).toBe(null);
  FrameTitleUtils.init();
  expect(FrameTitleUtils.avatarSaveMap.get(1)).toBe(5000);
  // This text is not valid JSON. init must get over it without throwing and begin with an empty
  // map, or one bad entry would stop the login.
  Loader.setLocalStorage(`frame_title_seen_${player.playerId}`, '{damaged');
  FrameTitleUtils.init();
  expect(FrameTitleUtils.avatarSaveMap.size()).toBe(0);
});
