/*
 * Plays the upgrade pages of heroes, weapons and the formation without a screen: it taps and
 * touches buttons, lets time run, and compares what the labels and stars show with what the player
 * data hold. The tests share one signed-in player, whose data are not reset between them, so a
 * test first sets the levels and resources it depends on. Labels may run ahead of the data while a
 * request is under way, which is why many checks look at both, before and after the answer. Delays
 * and refusals of the server are shared as well and have to be taken back after use.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDChiefPower, CDHeroAdvance, CDItemType } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import type { HeroEquip } from '../../../src/data/struct';
import { RichText, type SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_BIZVenueType, E_HeroConfigId, E_ResId, E_WeaponType } from '../../../src/shared/enums';
import { CEPlayerLevel } from '../../../src/shared/excel_extend/player';
import { SDVenueGame } from '../../../src/shared/server_data/SDVenueGame';
import { E_AccreditPage, WndAccreditInfoMain } from '../../../src/wnds/accredit/WndAccreditInfoMain';
import { WndPlayerLevelLess } from '../../../src/wnds/com/WndPlayerLevelLess';
import { WndHeroEquipStrengthen } from '../../../src/wnds/hero/equipment/WndHeroEquipStrengthen';
import { battleSkillText } from '../../../src/wnds/hero/heroSkills';
import { choosePieces, usablePieces } from '../../../src/wnds/hero/pieceChoice';
import { listedResonances, resonanceOf } from '../../../src/wnds/hero/resonances';
import { WndHeroShareUpgrade } from '../../../src/wnds/hero/WndHeroShareUpgrade';
import { WndHeroUpgradeChoosePiece } from '../../../src/wnds/hero/WndHeroUpgradeChoosePiece';
import { WndHeroUpgradeInterface } from '../../../src/wnds/hero/WndHeroUpgradeInterface';
import { WndHeroUpgradeMain } from '../../../src/wnds/hero/WndHeroUpgradeMain';
import { WndHeroUpgradeSuccess } from '../../../src/wnds/hero/WndHeroUpgradeSuccess';
import { WndWeaponUpgradeInterface } from '../../../src/wnds/hero/WndWeaponUpgradeInterface';
import { E_PlayerPage, WndPlayerMain } from '../../../src/wnds/player/WndPlayerMain';
import { WndComponentDetail } from '../../../src/wnds/street/small_game/WndComponentDetail';
import { signInRich } from '../../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role, server } = await signInRich(t);
const equip = (): readonly HeroEquip[] => role.heroMgr.heroEquipMgr.getHeroEquipValues();
const { SunWuKong, CaoCao, PanGu, YaDianNa } = E_HeroConfigId;
const { PoDao, BingShuangZhiJian } = E_WeaponType;
/**
 * The pieces of a hero have an id that lies 10,000 above his own.
 */
const piece = (heroId: number): number => heroId + 10_000;
/**
 * The plain label wins over the rich one, even when its text is empty; a node with neither reads
 * as an empty string.
 */
const textOf = (node: SceneNode): string => node.get(TextLabel)?.text ?? node.get(RichText)?.text ?? '';
/**
 * Star and small star of CaoCao as the player data have them, not as the page shows them; a
 * missing hero reads [0, 0].
 */
const place = (): number[] => {
  const { starLevel = 0, subStarLevel = 0 } = MyServer.sdPlayer.heroMgr.getHero(CaoCao) ?? {};
  return [starLevel, subStarLevel];
};

/** Which stars of the trail show, and the buttons that there are. */
const track = (wnd: WndHeroUpgradeInterface | WndWeaponUpgradeInterface): unknown => ({
  shown: [0, 1, 2, 3, 4, 5].filter((i) => wnd.need(`star_${i}`).active),
  lit: [0, 1, 2, 3, 4, 5].filter((i) => wnd.need(`star_${i}`).active && wnd.need(`star_${i}/unlock`).active),
  buttons: ['button_rise', 'button_upgrade'].filter((name) => wnd.need(name).active),
});

// The checks ask the window manager for windows by class, so one left open by an earlier test
// would be found in place of the new one. The player data stay as they are.
beforeEach(() => WndMgr.clear());

// At [6, 3] one rise gives [6, 4]; there the small stars are complete and the other button takes
// over, which leads to [7, 0].
test('steps lead from small star to small star, and once to the next star', async () => {
  await give((role) => {
    for (const id of [piece(CaoCao), piece(SunWuKong), E_ResId.CommonCampPiece]) role.putRes(id, 200);
    assign(role.heroMgr.getHero(CaoCao), { starLevel: 6, subStarLevel: 3 });
  });
  const wnd = WndHeroUpgradeInterface.open(CaoCao);
  await t.run(300);
  expect(track(wnd)).toEqual({ shown: [0, 1, 2, 3], lit: [0, 1, 2], buttons: ['button_rise'] });
  expect(textOf(wnd.need('rise_label'))).toContain('>1</c>');
  // Two taps without time between them must make one step: the place becomes [6, 4], and no more
  // than 20 of his own pieces are gone at the end.
  t.tap(wnd.need('button_rise'));
  t.tap(wnd.need('button_rise'));
  // Another button has come under the finger of a hasty player.
  await t.run(180);
  t.tap(wnd.need('button_upgrade'));
  // With the 180 ms before, this makes two seconds, so the window of pieces is shown to stay away
  // for good and not just to come late.
  await t.run(1820);
  expect(WndMgr.isWindowsInStack(WndHeroUpgradeChoosePiece)).toBe(false);
  expect([place(), track(wnd)]).toEqual([[6, 4], { shown: [0, 1, 2, 3, 4], lit: [0, 1, 2, 3], buttons: ['button_upgrade'] }]);
  expect([wnd.need('upgrade_box').x, wnd.need('unlock_ready').active]).toEqual([0, true]);

  // Pieces of the camp pay for the new star: three of the camp itself, then those of the other hero, his own last.
  t.tap(wnd.need('button_upgrade'));
  await t.run(400);
  t.tap((WndMgr.getWindowsByClass(WndHeroUpgradeChoosePiece) ?? expect.fail()).need('btn_confirm'));
  await t.run(2000);
  expect([place(), track(wnd)]).toEqual([[7, 0], { shown: [0], lit: [], buttons: ['button_rise'] }]);
  expect(wnd.need('rise_star_box').x).toBe(0);
  // The small star took 200 - 180 = 20 of his own pieces. The new star took 200 - 143 = 57 of
  // SunWuKong's, which with the three of the camp make 60, so his own were not touched again.
  expect([E_ResId.CampPiece1, piece(SunWuKong), piece(CaoCao)].map((id) => MyServer.sdPlayer.getRes(id))).toEqual([0, 143, 180]);
  expect(WndMgr.getWindowsByClass(WndHeroUpgradeSuccess)).toBeTruthy();
});

test('a tap raises a chief fighter by a level, a long press by many at once, as far as the player has come', async () => {
  // The highest hero level that the player's experience allows. Starting at max - 9 leaves nine
  // levels, room for two taps and a long press before the limit.
  const max = CEPlayerLevel.getConfig(MyServer.sdPlayer.getRes(E_ResId.Experience))?.heroLevelMax ?? 0;
  await give((role) => {
    for (const id of [E_ResId.Book, E_ResId.Coin, E_ResId.MeteoricIron]) role.putRes(id, 10_000_000);
    assign(role.heroMgr.getHero(SunWuKong), { level: max - 9 });
  });
  const level = (): number => MyServer.sdPlayer.heroMgr.getHero(SunWuKong)?.level ?? 0;
  const wnd = WndHeroUpgradeMain.open(SunWuKong, [SunWuKong], 0);
  await t.run(300);
  const button = wnd.need('btn_level_up');
  t.tap(button);
  // On a slow line the next tap comes before the answer.
  t.tap(button);
  // The label counts both taps at once, from max - 9 to max - 7, while the data still hold the old
  // level until the answer is there.
  expect([level(), Number(textOf(wnd.need('level_label')))]).toEqual([max - 9, max - 7]);
  await t.run(100);
  expect(level()).toBe(max - 7);
  // The spy lets calls through and starts after the two taps, so that just the requests of the
  // long press are counted.
  const call = vi.spyOn(MyServer.wsClient ?? expect.fail(), 'callApi');
  const { x, y } = button.toWorld({ x: 0, y: 0 });
  t.touch('start', x, y);
  await t.run(350);
  // A finger that trembles by 8 units must not end the hold.
  t.touch('move', x + 8, y);
  await t.run(350);
  // While the finger is down the label alone climbs; the data wait at max - 7 until the release
  // sends the request.
  expect([level(), Number(textOf(wnd.need('level_label'))) > max - 7]).toEqual([max - 7, true]);
  t.touch('end', x, y);
  await t.run(100);
  // The server may tell of new ranks meanwhile, and the client asks for them.
  const raises = call.mock.calls.filter(([name]) => name === 'hero/HeroLevelUp');
  // Above max - 6 means at least two levels gained since max - 7, and they have to come from a
  // single request.
  expect([level() > max - 6, raises.length]).toEqual([true, 1]);
  call.mockRestore();
  // At the limit itself a tap raises nothing and opens the window about the player's level
  // instead.
  await give((role) => assign(role.heroMgr.getHero(SunWuKong), { level: max }));
  t.tap(button);
  await t.run(100);
  expect(WndMgr.getWindowsByClass(WndPlayerLevelLess)).toBeTruthy();
});

test('quick taps on one chief fighter and then on another all count', async () => {
  const heroes = [...MyServer.sdPlayer.heroMgr.startingHero.getHeroValues()].slice(0, 2);
  const levels = (): (number | undefined)[] => heroes.map((id) => MyServer.sdPlayer.heroMgr.getHero(id)?.level);
  await give((role) => {
    for (const id of [E_ResId.Book, E_ResId.Coin, E_ResId.MeteoricIron]) role.putRes(id, 10_000_000);
    for (const id of heroes) assign(role.heroMgr.getHero(id), { level: 21 });
  });
  const wnd = WndHeroUpgradeMain.open(heroes[0], heroes, 0);
  await t.run(500);
  // No time passes between these taps, so the page turns to the second hero while three wishes for
  // the first are still open. None may be lost or go to the wrong hero: 21 + 3 = 24 and 21 + 1 =
  // 22.
  for (const name of ['btn_level_up', 'btn_level_up', 'btn_level_up', 'info_box/button_switch_next', 'btn_level_up']) t.tap(wnd.need(name));
  expect(levels()).toEqual([21, 21]);
  await t.run(200);
  expect(levels()).toEqual([24, 22]);
});

test('what was wished for on a page that has closed shows on the next one, and goes with a refusal', async () => {
  await give((role) => assign(role.heroMgr.getHero(SunWuKong), { level: 21 }));
  // The answer takes longer than the 100 ms until the page closes and the 500 ms after the next
  // one opens, so the second page starts with the first request unanswered.
  server.trouble.delayMs = 1500;
  const seen: string[] = [];
  for (const refusal of [0, 1]) {
    // With 0 the server grants the levels, with 1 it refuses them.
    server.trouble.refusals.set('hero/HeroLevelUp', refusal);
    for (const taps of [1, 2]) {
      const wnd = WndHeroUpgradeMain.open(SunWuKong, [SunWuKong], 0);
      await t.run(500);
      for (let i = 0; i < taps; i++) t.tap(wnd.need('btn_level_up'));
      seen.push(textOf(wnd.need('level_label')));
      await t.run(taps > 1 ? 5000 : 100);
      if (taps > 1) seen.push(textOf(wnd.need('level_label')));
      wnd.close();
    }
  }
  // Above it another one comes and goes before the answer.
  const wnd = WndHeroUpgradeMain.open(SunWuKong, [SunWuKong], 0);
  await t.run(500);
  t.tap(wnd.need('btn_level_up'));
  // The upper page opens and closes while the request of the lower one waits; the refusal must
  // still reach the lower label and set it back.
  const above = WndHeroUpgradeMain.open(CaoCao, [], 0, true);
  await t.run(500);
  above.close();
  await t.run(3000);
  seen.push(textOf(wnd.need('level_label')));
  // The server is shared, so a delay or refusal left here would spoil the tests that follow.
  assign(server.trouble, { delayMs: 0 }).refusals.clear();
  // Granted round: 21 + 1 shows 22, the next page adds two for 24, and 24 stays. Refused round:
  // 25, then 27, then back to 24. The last 24 is the lower page after its own refusal.
  expect(seen).toEqual(['22', '24', '24', '25', '27', '24', '24']);
});

test('pieces that nobody needs pay first', async () => {
  await give((role) => {
    for (const id of [CaoCao, SunWuKong, PanGu]) role.putRes(piece(id), 10);
    role.putRes(E_ResId.CampPiece1, 4);
    // With star 10 PanGu has no more use for his pieces, so they come before those of SunWuKong,
    // who can still rise.
    assign(role.heroMgr.getHero(PanGu), { starLevel: 10, subStarLevel: 0 });
  });
  const pieces = usablePieces(CaoCao, CDHeroAdvance.index.expendCamp);
  expect(pieces).toEqual([E_ResId.CampPiece1, piece(PanGu), piece(SunWuKong), piece(CaoCao)]);
  // Of 20 wanted, the camp gives its 4 and PanGu his 10, which leaves 6 for SunWuKong; CaoCao's
  // own pieces are not needed and do not appear.
  expect([...choosePieces(pieces, 20)]).toEqual([
    [E_ResId.CampPiece1, 4],
    [piece(PanGu), 10],
    [piece(SunWuKong), 6],
  ]);
});

test('a weapon at its last star has no step, and says so', async () => {
  await give((role) => {
    role.putRes(PoDao + 29_200, 100);
    assign(role.weaponMgr.getWeapon(PoDao), { topped: 2, subTopped: 4 });
  });
  const wnd = WndWeaponUpgradeInterface.open(PoDao);
  await t.run(300);
  expect([track(wnd), wnd.need('full_star_box').active]).toEqual([
    { shown: [0, 1, 2, 3, 4], lit: [0, 1, 2, 3], buttons: ['button_upgrade'] },
    false,
  ]);
  // Unlike on the page of a hero, this tap leads straight to the step, with no window for choosing
  // pieces in between.
  t.tap(wnd.need('button_upgrade'));
  await t.run(300);
  expect([track(wnd), wnd.need('full_star_box').active]).toEqual([{ shown: [0], lit: [], buttons: [] }, true]);
});

test('a resonance wants the star of its level and the weapon level of the next', async () => {
  const state = (level: number, topped: number): number | undefined => {
    // Both weapons are set directly in the player data, without a request, since the state is
    // worked out from them on the spot.
    for (const id of [PoDao, BingShuangZhiJian]) assign(MyServer.sdPlayer.weaponMgr.getWeapon(id), { level, topped });
    return resonanceOf(1)?.state;
  };
  // The second level is reached: the third one wants weapons of level 15.
  expect([state(14, 1), state(15, 1), listedResonances()]).toEqual([3, 2, [1, 2, 3]]);
});

// From 1000 up a parameter is read in hundredths of a per cent, so 1500 / 100 gives 15%; 999 is
// still a plain number.
test.each([
  [999, '999'],
  [1000, '10%'],
  [1500, '15%'],
])('a parameter of %i reads %s', (param, text) => {
  // The placeholder stands there twice, and just its first place is filled.
  expect(battleSkillText({ skillDescription: '提高s1，再提高s1', param: [param] } as never)).toBe(`提高${text}，再提高s1`);
});

test('leafing goes round, and another detail above leaves this one alone', async () => {
  const wnd = WndHeroUpgradeMain.open(SunWuKong, [SunWuKong, YaDianNa], 0);
  await t.run(300);
  // Going back from index 0 leads to the last hero of the list, here YaDianNa.
  t.tap(wnd.need('info_box/button_switch_previous'));
  const name = (one: WndHeroUpgradeMain): string => textOf(one.need('hero_name_label'));
  // The fourth argument makes a page for looking only: no buttons to upgrade or leaf, level 200
  // and the sixth skill unlocked.
  const above = WndHeroUpgradeMain.open(CaoCao, [], 0, true);
  await t.run(300);
  expect([name(wnd), name(above)]).toEqual(['雅典娜', '曹操']);
  expect(['tab_2', 'button_upgrade', 'info_box/button_switch_next'].map((one) => above.need(one).active)).toEqual([false, false, false]);
  expect([textOf(above.need('level_label')), above.need('skill_6/lock_mask').active]).toEqual(['200', false]);
});

test('the formation shows no second cost where there is one alone', async () => {
  const { level } = MyServer.sdPlayer.heroMgr.startingHero;
  const row = CDChiefPower.getData(level + 1) ?? expect.fail();
  const { expendId } = row;
  // The window takes its costs from this shared table row, so the row itself is cut to one cost.
  // It must be whole again afterwards, because the formation is raised once more further down.
  row.expendId = expendId.slice(0, 1);
  const wnd = WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr);
  await t.run(300);
  const shown = ['resource_icon_1', 'resource_resume_1', 'resource_icon_2', 'resource_resume_2'].map((name) => wnd.need(name).active);
  expect(shown).toEqual([true, true, false, false]);
  row.expendId = expendId;
  wnd.close();
});

/**
 * A sum over all records spares the tests from knowing which one the page has selected.
 */
const levelsOf = (records: readonly { readonly level: number }[]): number => records.reduce((sum, { level }) => sum + level, 0);

test.each<[string, () => PrefabUIWnd, button: string, level: () => number]>([
  ['a weapon', () => WndPlayerMain.open(E_PlayerPage.Weapons), 'weapon_box/btn_level_up', () => levelsOf(role.weaponMgr.getWeaponValues())],
  ['a piece of equipment', () => WndHeroEquipStrengthen.open(equip()[0].id), 'btn_action', () => levelsOf(equip())],
  ['the formation', () => WndHeroShareUpgrade.open(MyServer.sdPlayer.heroMgr), 'button_upgrade', () => role.heroMgr.startingHero.level],
  [
    'a hero at work',
    () => WndAccreditInfoMain.open(E_AccreditPage.Skills),
    'btn_upgrade',
    () => role.heroMgr.getHeroValues().reduce((sum, { workLevel }) => sum + workLevel, 0),
  ],
  [
    'a part of a hall',
    () => WndComponentDetail.open(E_BIZVenueType.GravityChamber, 1),
    'btn_upgrade',
    () => SDVenueGame.getComponentLevel(role, E_BIZVenueType.GravityChamber, 1),
  ],
])('quick taps on %s all count, however late the answers come', async (_what, open, button, level) => {
  await give(({ heroMgr }) => {
    // Experience is left out because it decides the player's level, and with it how far heroes may
    // rise.
    for (const id of CDItemType.dataMap.getKeys()) if (id !== E_ResId.Experience) role.putRes(id, 10_000_000);
    for (const [seat, id] of heroMgr.getHeroKeys().slice(0, 6).entries()) heroMgr.startingHero.putHero(seat, id);
  });
  const wnd = open();
  await t.run(900);
  const before = level();
  // Taps come 300 ms apart and answers take 600, so later taps fall while earlier ones are still
  // unanswered. The delay starts after the window is open, to leave its opening alone.
  server.trouble.delayMs = 600;
  for (let taps = 0; taps < 4; taps++) {
    t.tap(wnd.need(button));
    await t.run(300);
  }
  server.trouble.delayMs = 0;
  await t.run(1000);
  // Exactly four: a lost tap would give less, one counted twice would give more.
  expect(level() - before).toBe(4);
});
