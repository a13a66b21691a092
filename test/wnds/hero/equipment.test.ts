/*
 * Puts the equipment of heroes through its rules and its windows: orders, badges, wearing,
 * recasting, quenching and synthesis. Each test first calls own, which replaces all pieces of the
 * one signed-in player, then opens a window, taps its nodes and lets the clock run with t.run.
 * Results are read from the player's own store through store and piece, from the texts collected
 * in toasts, or from the requests that a spy on callApi has seen. Windows and toasts are cleared
 * before each test, but resources and unlocked features stay.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDEquipQuench } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import type { HeroEquip } from '../../../src/data/struct';
import { type SceneNode, setRandomSource, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { E_GameFeature, E_HeroConfigId, E_ResId } from '../../../src/shared/enums';
import { WndConfirmDialog } from '../../../src/wnds/com/WndConfirmDialog';
import { hasBetterEquip } from '../../../src/wnds/hero/equipment/HeroEquipTab';
import { HeroEquipUtils } from '../../../src/wnds/hero/equipment/HeroEquipUtils';
import { slotOrder } from '../../../src/wnds/hero/equipment/synthesisSlots';
import { WndHeroEquipOnOff } from '../../../src/wnds/hero/equipment/WndHeroEquipOnOff';
import { WndHeroEquipRecastConfirm } from '../../../src/wnds/hero/equipment/WndHeroEquipRecastConfirm';
import { E_HeroEquipStrengthenPage, WndHeroEquipStrengthen } from '../../../src/wnds/hero/equipment/WndHeroEquipStrengthen';
import { WndHeroEquipSynthesis } from '../../../src/wnds/hero/equipment/WndHeroEquipSynthesis';
import { ask } from '../../../src/wnds/kit/requests';
import { GameDescUtils } from '../../../src/wnds/utils/GameDescUtils';
import { signInRich } from '../../support/richPlayer';
import { textOf } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role } = await signInRich(t);
const { SunWuKong, CaoCao } = E_HeroConfigId;
const toasts: string[] = [];
// Tips are collected instead of shown, so that a test can compare their texts.
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));

const store = () => MyServer.sdPlayer.heroMgr.heroEquipMgr;
/**
 * Fails with the id when the piece is missing, so that a test does not stumble later over an empty
 * value.
 */
const piece = (id: number): HeroEquip => store().getHeroEquip(id) ?? expect.fail(`no piece ${id}`);

/** The player has these pieces and no others: id → what it is. */
async function own(
  pieces: Record<number, { configId: number; level?: number; quenchLevel?: number; heroId?: number; isLock?: boolean }>,
): Promise<void> {
  await give(({ heroMgr }) => {
    // Level and quench level are 1 unless the piece says otherwise, because its own fields are
    // spread last. Object keys are strings, so the id is turned back into a number.
    const entries = Object.entries(pieces).map(([id, piece]) => [id, { id: Number(id), level: 1, quenchLevel: 1, ...piece }]);
    heroMgr.heroEquipMgr.parse({ heroEquip: Object.fromEntries(entries) }, false);
    // Every part of every hero is emptied before anything is put on, or a hero would still point
    // to pieces of the test before.
    for (const hero of heroMgr.getHeroValues()) for (const part of [1, 2, 3, 4]) hero.putEquip(part, 0);
    // The last digit of a configId is the part: 311 goes on part 1, 102 on part 2. A piece without
    // an owner asks for hero 0, and a hero who is not found is passed over.
    for (const [id, { heroId = 0, configId }] of Object.entries(pieces)) heroMgr.getHero(heroId)?.putEquip(configId % 10, Number(id));
  });
}

beforeEach(() => {
  WndMgr.clear();
  // Empties the same array that the spy on SuspendTip.add writes to; it must not be exchanged for
  // a new one.
  toasts.length = 0;
});

test('every order is total: colour, level, kind and id decide what is left open', async () => {
  await own({
    1: { configId: 101 },
    2: { configId: 101 },
    3: { configId: 311, level: 2 },
    4: { configId: 102, level: 5 },
    5: { configId: 324 },
  });
  // Sorts a copy, so that one order cannot lean on what the one before has left.
  const sorted = (order: (a: HeroEquip, b: HeroEquip) => number): number[] =>
    [...store().getHeroEquipValues()].sort(order).map(({ id }) => id);
  // The first digit of the configId is the colour. Pieces 3 and 5 share colour 3, and level 2 puts
  // 3 first; among the rest level 5 puts 4 first, and 1 and 2, alike in everything, are parted by
  // their id.
  expect(sorted(HeroEquipUtils.cmpQuality)).toEqual([3, 5, 4, 1, 2]);
  expect(sorted(HeroEquipUtils.cmpLevel)).toEqual([4, 3, 5, 1, 2]);
  // Parts go upward: 3, 1 and 2 are for part 1, with the better colour in front, then 4 for part 2
  // and 5 for part 4.
  expect(sorted(HeroEquipUtils.cmpPart)).toEqual([3, 1, 2, 4, 5]);
  // The middle digit is the camp, 0 for none. So 4, 1 and 2 come first, then 311 of camp 1 and 324
  // of camp 2.
  expect(sorted(HeroEquipUtils.cmpCamp)).toEqual([4, 1, 2, 3, 5]);
});

// Filling starts in the middle, at half the count rounded down, and goes on to the left and right
// in turn: with five slots 2, then 1, 3, 0, 4.
test.each([
  [3, [1, 0, 2]],
  [4, [2, 1, 3, 0]],
  [5, [2, 1, 3, 0, 4]],
])('%i slots fill in the order %j', (count, order) => expect(slotOrder(count)).toEqual(order));

/**
 * The time 0 stands for a feature that is not unlocked; any later time opens it.
 */
const openRelics = (time: number) => give(({ guideMgr }) => void guideMgr.putFeatureUnlockLog(E_GameFeature.TimeSpaceRelics, time));

test('no badge calls for equipment before its tab is there', async () => {
  await own({ 1: { configId: 102 } });
  // The piece stays the same in both halves, so only the unlocking can change the answer. It is
  // left at 1, and the badge cases of the next test count on that.
  await openRelics(0);
  expect(HeroEquipUtils.isHeroHaveBattleEquip(CaoCao)).toBe(false);
  await openRelics(1);
  expect(HeroEquipUtils.isHeroHaveBattleEquip(CaoCao)).toBe(true);
});

// The two columns are the badge and the page. They differ in the first row: a higher level of the
// same colour is worth a hint on the page but no badge. Another camp or another wearer rules a
// piece out for both.
test.each([
  ['a higher level of the same colour', { configId: 201, level: 5 }, false, true],
  ['a better colour', { configId: 311 }, true, true],
  ['a better colour of another camp', { configId: 321 }, false, false],
  ['a better colour that somebody wears', { configId: 311, heroId: SunWuKong }, false, false],
  ['a part that is empty', { configId: 102 }, true, true],
])('%s', async (_name, free, isBetterForBadge, isBetterForPage) => {
  // Piece 1 is worn on part 1 and piece 2 is on offer. In the last row piece 2 is for part 2,
  // where nothing is worn.
  await own({ 1: { configId: 201, level: 2, heroId: CaoCao }, 2: free });
  const hero = MyServer.sdPlayer.heroMgr.getHero(CaoCao) ?? expect.fail();
  expect([HeroEquipUtils.isHeroHaveBattleEquip(CaoCao), hasBetterEquip(hero)]).toEqual([isBetterForBadge, isBetterForPage]);
});

test('taps are remembered on the device; what cannot be read counts as none', async () => {
  await own({ 7: { configId: 101 } });
  const { equipmentClickTime: times, loadEquipmentClickTime: load } = HeroEquipUtils;
  const key = GameDescUtils.getLocalStorageKey('equipmentClickTime_');
  times.put(7, 123);
  // No piece has the id 99, so saving must leave it out: only 7 and its time are in the stored
  // text, as two lists side by side.
  times.put(99, 1);
  HeroEquipUtils.saveEquipmentClickTime();
  expect(Loader.getLocalStorage(key)).toBe('[[7],[123]]');
  // Writes the text past the saving code, loads it and returns the ids that were understood.
  const read = (text: string): number[] => {
    Loader.setLocalStorage(key, text);
    load();
    return [...times.getKeys()];
  };
  // The good text comes first on purpose: the 7 that it loads must be gone again after the next
  // one, so loading replaces what was there even when the text is useless.
  expect(['[[7],[123]]', '[[7]]', '{"a', '[[],[]]', '[["x"],[1]]'].map(read).map(String)).toEqual(['7', '', '', '', '']);
});

test('a piece is put on in the place of another, and taken off', async () => {
  await own({ 1: { configId: 201, heroId: CaoCao }, 2: { configId: 311 } });
  const wnd = WndHeroEquipOnOff.open(CaoCao, 2);
  await t.run(300);
  // The window is opened for the free piece 2. It shows the worn piece beside it for comparison
  // and offers no taking off.
  expect([wnd.need('worn_equip_panel').active, wnd.need('hero_equip_panel/btn_take_off').active]).toEqual([true, false]);
  t.tap(wnd.need('hero_equip_panel/btn_wear'));
  await t.run(100);
  // The link is kept on both sides and both must change: the piece names its hero, and the hero's
  // part 1 names the piece.
  expect([piece(1).heroId, piece(2).heroId, MyServer.sdPlayer.heroMgr.getHero(CaoCao)?.getEquip(1)]).toEqual([0, CaoCao, 2]);
  const again = WndHeroEquipOnOff.open(CaoCao, 2);
  await t.run(300);
  t.tap(again.need('hero_equip_panel/btn_take_off'));
  await t.run(100);
  expect([piece(2).heroId, WndMgr.getWindowsByClass(WndHeroEquipOnOff)]).toEqual([0, null]);
  // A piece that does not exist: the window closes again by itself and leaves one tip.
  WndHeroEquipOnOff.open(CaoCao, 999);
  await t.run(300);
  expect([toasts, WndMgr.getWindowsByClass(WndHeroEquipOnOff)]).toEqual([['找不到装备数据！'], null]);
});

test('locked attributes survive a recast, whose result waits for the player', async () => {
  await own({ 1: { configId: 511 }, 2: { configId: 101 } });
  await give((one) => one.putRes(E_ResId.MeteoricIron, 1000));
  // Attribute and value as one text, so that whole sets can be compared.
  const values = (): string[] =>
    piece(1)
      .getRandomAttrValues()
      .map(({ attrId, attrValue }) => `${attrId}:${attrValue}`);
  const before = values();
  expect(before).toHaveLength(4);
  const wnd = WndHeroEquipStrengthen.open(1, [1, 2], E_HeroEquipStrengthenPage.Recast);
  await t.run(300);
  // The lock of each visible row, looked up anew at every call.
  const locks = (): SceneNode[] => wnd.need('random_item/list').children.flatMap((row) => (row.active ? (row.child('lock_bg') ?? []) : []));
  // A trembling pair locks, too.
  for (let i = 0; i < 2; i++) {
    // Two taps 180 apart on the second row. Counted singly they would lock and unlock again, and
    // the attribute would not survive the recast.
    t.tap(locks()[1]);
    await t.run(180);
  }
  t.tap(wnd.need('btn_action'));
  await t.run(300);
  // The piece still has its old values; the new ones are kept aside, and noConfirmEquipId names
  // the piece that waits for a decision.
  expect([values(), store().noConfirmEquipId]).toEqual([before, 1]);
  const choice = WndMgr.getWindowsByClass(WndHeroEquipRecastConfirm) ?? expect.fail();
  // The better ones are chosen; to give them up takes a second word.
  const [better, other] = ['new_attribute', 'old_attribute'].sort((_, name) => (choice.need(`${name}/select_flag`).active ? 1 : -1));
  // The sort has put the side with the select flag first, so this one is the worse set, which the
  // window did not choose.
  t.tap(choice.need(other));
  t.tap(choice.need('btn_confirm'));
  await t.run(600);
  const question = WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail();
  // The old set was the better one here. Confirming the worse one has only opened a question, and
  // the recast still waits.
  expect([better, store().noConfirmEquipId]).toEqual(['old_attribute', 1]);
  t.tap(question.need('btn_confirm'));
  await t.run(200);
  // Now the new set is in place: the locked second attribute is unchanged, the set as a whole is
  // not, and nothing waits any more.
  expect([values()[1], values().join() === before.join(), store().noConfirmEquipId]).toEqual([before[1], false, 0]);
  // 1000 less 20 for one recast; the tapping and the questions have cost nothing.
  expect(role.getRes(E_ResId.MeteoricIron)).toBe(980);
  // The next piece has locks of its own, and nothing lies behind the last one.
  for (let i = 0; i < 2; i++) t.tap(wnd.need('btn_next'));
  // The first tap went on to piece 2, the second found no further one.
  expect(toasts.at(-1)).toBe('已到达最后一个装备！');
});

test('where nothing can be quenched any more the chance is said to be 0', async () => {
  const top = CDEquipQuench.dataMap.getKeys().at(-1);
  const texts: string[] = [];
  // The lowest level and the highest, after which no further record exists.
  for (const quenchLevel of [1, top]) {
    await own({ 1: { configId: 511, quenchLevel } });
    const wnd = WndHeroEquipStrengthen.open(1, [1], E_HeroEquipStrengthenPage.Quench);
    await t.run(300);
    texts.push(textOf(wnd, 'success_rate'));
    wnd.close();
  }
  // The rate belongs to the level that is to be reached, so level 1 shows the record of level 2.
  // It is kept in hundredths of a percent: 5_000 would read 50%.
  expect(texts).toEqual([`成功率：${(CDEquipQuench.getData(2)?.successRate ?? 0) / 100}%`, '成功率：0%']);
});

test('a recast that waits keeps its own locks when it is taken up from another piece', async () => {
  await own({ 1: { configId: 511 }, 2: { configId: 511 } });
  await give((one) => one.putRes(E_ResId.MeteoricIron, 1000));
  // The second attribute is locked in the request below, which goes out without the window; that
  // window therefore cannot know of the lock.
  const [, slot] = piece(1).getRandomAttrKeys();
  ask('hero/equip/HeroEquipRecast', { equipId: 1, lockArr: [slot] });
  const wnd = WndHeroEquipStrengthen.open(2, [1, 2], E_HeroEquipStrengthenPage.Recast);
  await t.run(300);
  // Piece 2 is on the screen, but the recast of piece 1 still waits, so the button takes up that
  // one and makes no new one.
  t.tap(wnd.need('btn_action'));
  await t.run(300);
  const choice = WndMgr.getWindowsByClass(WndHeroEquipRecastConfirm) ?? expect.fail();
  // Watches from here on and still passes the calls through, so earlier requests do not count.
  const call = vi.spyOn(MyServer.wsClient ?? expect.fail(), 'callApi');
  // Better ones are drawn away only after a second word.
  expect(choice.need('new_attribute/select_flag').active).toBe(true);
  t.tap(choice.need('btn_retry'));
  await t.run(600);
  // Asking alone must send nothing, since another recast would throw the better set away.
  expect(call).not.toHaveBeenCalled();
  t.tap((WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail()).need('btn_confirm'));
  await t.run(100);
  // The request has to name piece 1 with its locked slot, not piece 2, from which the window was
  // opened.
  expect(call.mock.lastCall?.slice(0, 2)).toEqual(['hero/equip/HeroEquipRecast', { equipId: 1, lockArr: expect.arrayContaining([slot]) }]);
  call.mockRestore();
  t.tap(choice.need('btn_confirm'));
  await t.run(200);
});

test('quenched pieces are used up last, and a failure destroys those that are worth least', async () => {
  await own({
    1: { configId: 201, quenchLevel: 3 },
    2: { configId: 201, quenchLevel: 1, level: 5 },
    3: { configId: 201, quenchLevel: 1 },
    4: { configId: 201, quenchLevel: 1 },
    5: { configId: 201, quenchLevel: 1 },
  });
  const wnd = WndHeroEquipSynthesis.open();
  await t.run(300);
  // Four of the five are needed. Piece 1 is quenched to 3 and is left out, although nothing else
  // sets it apart from 3, 4 and 5.
  wnd.fillUp();
  // A draw this close to 1 makes the synthesis fail. The source is given back right after it,
  // because later tests share it.
  setRandomSource(() => 0.9999);
  t.tap(wnd.need('btn_synthesis'));
  await t.run(200);
  setRandomSource(null);
  // A failure takes two of the four. Piece 2 survives for its level 5, and one of 3, 4 and 5 is
  // left with it.
  expect(store().getHeroEquipKeys()).toEqual([1, 2, expect.any(Number)]);
  wnd.close();
});

test('four pieces become one, or some of them are lost', async () => {
  await own({
    1: { configId: 201 },
    2: { configId: 201, isLock: true },
    3: { configId: 201 },
    4: { configId: 201 },
    5: { configId: 201 },
    6: { configId: 202 },
  });
  const wnd = WndHeroEquipSynthesis.open();
  await t.run(300);
  // The pieces that are offered now; slots that are not in use are inactive and are skipped.
  const cells = (): SceneNode[] => NodeUtils.need(wnd, 'equip_list/content').children.flatMap((slot) => (slot.active ? slot.children : []));
  t.tap(cells()[0]);
  await t.run(100);
  // Piece 1 has gone into the synthesis, and 202 no longer fits beside it, which leaves 2, 3, 4
  // and 5.
  expect(cells()).toHaveLength(4);
  // The locked one asks first, and stays out when the player says no.
  t.tap(cells()[0]);
  await t.run(500);
  t.tap((WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail()).need('btn_cancel'));
  await t.run(300);
  // Fills the three places that are left and has to pass over the locked piece 2, which the player
  // has just refused.
  wnd.fillUp();
  await t.run(100);
  expect(wnd.need('btn_synthesis').gray).toBe(false);

  // A failure, as the server tells it.
  const call = vi.spyOn(MyServer.wsClient ?? expect.fail(), 'callApi').mockResolvedValue({ isSucc: true, res: {} } as never);
  // The answer is made up, so the pieces stay in the store whatever the window says, and the same
  // four can be used again below.
  t.tap(wnd.need('btn_synthesis'));
  await t.run(100);
  // Piece 1 was put in by hand; the others follow as fillUp took them, from the highest id down.
  expect(call.mock.lastCall?.slice(0, 2)).toEqual(['hero/equip/HeroEquipSynthesis', { idArr: [1, 5, 4, 3] }]);
  expect([wnd.need('failed_tip').active, wnd.need('lost_word').get(TextLabel)?.text]).toEqual([true, '2']);
  call.mockRestore();

  // What earlier failures have added makes it certain this time.
  await give(({ heroMgr: { heroEquipMgr } }) => {
    // Added to the chance for colour 3, the colour that comes out of four pieces of colour 2.
    // 10_000 is 100%, so no draw can fail.
    heroEquipMgr.putSynthesisRateAdd(3, 10_000);
    // Piece 3 is among the four that are about to be used up.
    heroEquipMgr.noConfirmEquipId = 3;
  });
  t.tap(wnd.need('btn_synthesis'));
  await t.run(200);
  // A recast that waited for the player has gone with its piece.
  expect([store().getHeroEquipKeys(), store().noConfirmEquipId]).toEqual([[2, 6, 7], 0]);
  // One colour up and the same part: 201 has become a piece of colour 3 for part 1. The success
  // has also set the added chance back to 0.
  expect([piece(7).basicConfig?.color, piece(7).basicConfig?.part, store().getSynthesisRateAdd(3)]).toEqual([3, 1, 0]);
  expect([wnd.need('empty_state').active, cells()]).toMatchObject([true, { length: 3 }]);
});

test('a hasty pair locks, quenches or recasts once, and whoever taps on quenches on', async () => {
  await own({ 1: { configId: 511 } });
  await give((one) => {
    // Enough of everything, so that a request which stays out cannot be blamed on the price.
    for (const { expendItem } of CDEquipQuench.dataMap.getValues()) for (const id of expendItem) one.putRes(id, 1e6);
    one.putRes(E_ResId.MeteoricIron, 1e6);
  });
  const call = vi.spyOn(MyServer.wsClient ?? expect.fail(), 'callApi');
  // Taps once for each pause given, letting that pause pass after the tap, and returns how many
  // requests went out. Clearing the spy first makes the numbers independent of each other.
  const tap = async (button: SceneNode, ...pauses: number[]): Promise<number> => {
    call.mockClear();
    for (const pause of pauses) {
      t.tap(button);
      await t.run(pause);
    }
    return call.mock.calls.length;
  };
  const detail = WndHeroEquipOnOff.open(0, 1);
  await t.run(600);
  // A second request would have unlocked the piece again, so both the single call and the lock are
  // checked.
  expect([await tap(NodeUtils.need(detail.need('hero_equip_panel'), 'lock_layer'), 180, 600), piece(1).isLock]).toEqual([1, true]);
  detail.close();

  const wnd = WndHeroEquipStrengthen.open(1, [1], E_HeroEquipStrengthenPage.Quench);
  await t.run(600);
  const quench = wnd.need('btn_action');
  // Pairs 120 and 200 apart count as one tap, while three taps 300 apart are three quenches: the
  // limit lies between 200 and 300, and a player who keeps tapping is not held up.
  expect([await tap(quench, 120, 600), await tap(quench, 200, 600), await tap(quench, 300, 300, 600)]).toEqual([1, 1, 3]);

  ask('hero/equip/HeroEquipRecast', { equipId: 1, lockArr: [] });
  await t.run(300);
  // Neither set is better.
  await give(({ heroMgr: { heroEquipMgr: all } }) => {
    // Gives the waiting set the values that the piece has now. With nothing to lose, drawing again
    // must not ask.
    for (const key of all.getNoConfirmRandomAttrKeys())
      all.getNoConfirmRandomAttr(key)?.parse(all.getHeroEquip(1)?.getRandomAttr(key)?.stringify(false) ?? {}, false);
  });
  const choice = WndHeroEquipRecastConfirm.open();
  await t.run(600);
  // The hasty pair sends one request, and no question has opened.
  expect([await tap(choice.need('btn_retry'), 150, 600), WndMgr.isWindowsInStack(WndConfirmDialog)]).toEqual([1, false]);
});
