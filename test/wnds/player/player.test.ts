/*
 * Tests the player's windows for talents, weapons and looks, together with the rules behind them.
 * All tests share one signed-in player: most change the player first, then open a window, tap
 * nodes found by path and compare texts with the player's data. Only windows are cleared in
 * between, so resources, weapons and looks from one test are still there in the next, and the
 * order of the tests matters.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest, CDPlayerSkin, CDPlayerWeapon, CDShopGoods } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Weapon } from '../../../src/data/struct';
import { TextLabel } from '../../../src/engine';
import {
  E_MansionSkinType,
  E_MutualExclusionWnd,
  E_ResId,
  E_RewardType,
  E_SkinGetWay,
  E_SyncEvent,
  E_TaskType,
  E_WeaponType,
} from '../../../src/shared/enums';
import { CETalentLevel } from '../../../src/shared/excel_extend/talent';
import { SDActivity } from '../../../src/shared/server_data/SDActivity';
import { SDRes } from '../../../src/shared/server_data/SDRes';
import { SDTalent } from '../../../src/shared/server_data/SDTalent';
import { WndActivateTalentSkill } from '../../../src/wnds/com/WndActivateTalentSkill';
import { WndResetWeapon } from '../../../src/wnds/com/WndResetWeapon';
import { MansionSkinUtils } from '../../../src/wnds/mansion_skin/MansionSkinUtils';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { newPlayerSkins } from '../../../src/wnds/player/skin/newSkins';
import { PlayerSkinUtils } from '../../../src/wnds/player/skin/PlayerSkinUtils';
import { skinAction } from '../../../src/wnds/player/skin/skinActions';
import { WndPlayerSkinReplace } from '../../../src/wnds/player/skin/WndPlayerSkinReplace';
import { WndPlayerSkinUnlock } from '../../../src/wnds/player/skin/WndPlayerSkinUnlock';
import { E_PlayerPage, WndPlayerMain } from '../../../src/wnds/player/WndPlayerMain';
import { sortWeaponList } from '../../../src/wnds/player/weapons';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { openWindow } from '../../support/screens';
import { signedIn } from '../../support/signedIn';

const { t, player, change } = await signedIn();
GameParamUtils.initData();

// The short run after clearing lets the closing finish before the next test opens its own windows.
beforeEach(async () => {
  WndMgr.clear();
  await t.run(50);
});

test('practice raises the talents in turn with each tap, lights the lamps, then activates the skill', async () => {
  await change((one) => one.putRes(E_ResId.BreakthroughKey, 100));
  const wnd = WndPlayerMain.open(E_PlayerPage.Practice);
  await t.run(600);
  // Counts the lamps whose 'on' node is active, so it tells what is drawn and not what the
  // player's data says.
  const lit = (): number => wnd.need('skill_level_light').children.filter((lamp) => lamp.child('on')?.active).length;
  const levels = (): string[] => [1, 2, 3, 4, 5].map((i) => wnd.need(`player_attr_wheel/attr_${i}/attr_level`, TextLabel).text);
  // Two taps with no time between them: both must count, which the levels show by rising for two
  // talents. The wait afterwards gives the window time to show the result.
  const practise = async (): Promise<void> => {
    t.tap(wnd.need('btn_level_up'));
    t.tap(wnd.need('btn_level_up'));
    await t.run(1100);
  };
  expect([lit(), levels()]).toEqual([0, ['Lv.0', 'Lv.0', 'Lv.0', 'Lv.0', 'Lv.0']]);
  await practise();
  expect([levels(), wnd.need('attr_1/select_light').active]).toEqual([['Lv.1', 'Lv.1', 'Lv.0', 'Lv.0', 'Lv.0'], true]);
  expect(wnd.need('pop_tips/title', TextLabel).text).toBe(CETalentLevel.talentLevel.get(CETalentLevel.talentIdArr[1])?.get(1)?.name);
  // Two taps and 13 advances make 15 steps, three full rounds over five talents. That is why three
  // lamps and level 3 are expected, and why the button now offers to activate.
  await change((one) => {
    for (let i = 0; i < 13; i++) SDTalent.advance(one);
  });
  expect([lit(), player.talentMgr.level, wnd.need('level_up_word', TextLabel).text]).toEqual([3, 3, '激 活']);
  await practise();
  // The same button does something else now: the skill is activated, the lamps go out and a window
  // presents it.
  expect([player.talentMgr.activeProcessId, lit(), WndMgr.isWindowsInStack(WndActivateTalentSkill)]).toEqual([1, 0, true]);
  await t.run(800);
  t.tap(openWindow(WndActivateTalentSkill).need('close_tip'));
  expect(WndMgr.isWindowsInStack(WndActivateTalentSkill)).toBe(false);
});

test('a weapon that has levels can be taken back to its first', async () => {
  // The weapon in use is raised, because that is the one the page shows when it opens. At level 1
  // there would be nothing to take back, and the button is hidden again at the end.
  await change(({ weaponMgr }) => assign(weaponMgr.getWeapon(weaponMgr.useWeaponId), { level: 5 }));
  const wnd = WndPlayerMain.open(E_PlayerPage.Weapons);
  await t.run(600);
  t.tap(wnd.need('btn_reset'));
  await t.run(400);
  t.tap(openWindow(WndResetWeapon).need('btn_confirm'));
  await t.run(400);
  expect([wnd.need('weapon_level', TextLabel).text, wnd.need('btn_reset').active]).toEqual(['Lv.1', false]);
});

// The weapon in use has level 1 and another has level 8. Without a quest the page would open on
// the one in use; the expected Lv.8 shows that the quest changes the choice.
test('a quest for one high level shows the weapon that is nearest to it', async () => {
  const { PaoPaoQiang, PoDao } = E_WeaponType;
  await change(({ weaponMgr }) => {
    for (const [id, level] of [
      [PoDao, 1],
      [PaoPaoQiang, 8],
    ])
      weaponMgr.putWeapon(id, Weapon.create({ id, level, topped: 1 }));
    weaponMgr.useWeaponId = PoDao;
  });
  // The weak guide is set up by hand with a bare quest, as just the type of the quest matters
  // here. This must happen before the window opens, since the choice is read from its first view.
  assign(GuideWeak, { inGuide: true, taskConfig: assign(new CDMainQuest(), { questType: E_TaskType.WeaponMaxLevel }) });
  const wnd = WndPlayerMain.open(E_PlayerPage.Weapons);
  await t.run(600);
  expect(wnd.need('weapon_level', TextLabel).text).toBe('Lv.8');
  // GuideWeak is shared by the whole file, so the quest must not stay behind to steer the windows
  // of later tests.
  GuideWeak.giveUp();
});

test('the skills of a weapon are drawn once, however often income arrives', async () => {
  const wnd = WndPlayerMain.open(E_PlayerPage.Weapons);
  await t.run(600);
  // Both are taken after the window has settled, so its first drawing isn't counted. A second
  // drawing would show as calls of createCells, and one that subscribes again as a higher number
  // of listeners.
  const listeners = IAsync.dispatcher.listenerCount;
  const made = vi.spyOn(ScrollViewUtils, 'createCells');
  await change((one) => one.putRes(E_ResId.EnergyShards, 777));
  expect([made.mock.calls.length, IAsync.dispatcher.listenerCount]).toEqual([0, listeners]);
  // Proves that the income did reach the window. Without it, a page that ignores changes
  // altogether would pass the check above.
  expect(wnd.need('weapon_show/cost_1/num', TextLabel).text).toMatch(/^777\//);
  made.mockRestore();
});

test('the weapon in use comes first, then those that the player has, then the best', () => {
  const { weaponMgr } = MyServer.sdPlayer;
  // Sorted by rising score, the filter keeps the first and the last id: index 0 and the end of the
  // list.
  const [worst, best] = [...CDPlayerWeapon.dataMap.getValues()]
    .sort((a, b) => a.score - b.score)
    .map(({ id }) => id)
    .filter((_, i, all) => !i || i === all.length - 1);
  const used = E_WeaponType.HeiJingQuanBi;
  weaponMgr.putWeapon(used, Weapon.create({ id: used, level: 1, topped: 1 }));
  weaponMgr.useWeaponId = used;
  // The input is exactly the reverse of the result, so a comparison that does nothing fails. The
  // worst stands before the best, which a sort by score alone would not give.
  expect([best, worst, used].sort(sortWeaponList)).toEqual([used, worst, best]);
});

test('what can be done with a look depends on who has it, wears it and sells it', () => {
  const one = MyServer.sdPlayer;
  // Builds a look that isn't in the table. The id 77 is a default that a test may override, and
  // fields left out keep what the constructor gives them.
  const skin = (values: Partial<CDPlayerSkin>): CDPlayerSkin => Object.assign(new CDPlayerSkin(), { id: 77 }, values);
  const [goodsId] = CDShopGoods.dataMap.getKeys();
  // Just windowParam varies between the two calls: 5 leads to btn_vip and 9 to btn_vip_later.
  const vip = (windowParam: number) => skinAction(one, skin({ getWay: 3, windowParam }));
  // The look with id 1 counts as worn here. A later test puts on another one, so this one has to
  // run before it. The last case has no seller and no owner, and null means that no action is
  // offered.
  expect([skinAction(one, skin({ id: 1 })), skinAction(one, skin({ goodsId })), skinAction(one, skin({}))]).toEqual([
    'in_use',
    'btn_buy',
    null,
  ]);
  expect([vip(5), vip(9)]).toEqual(['btn_vip', 'btn_vip_later']);
});

test('the server has looks of both kinds on sale, those for a feast around it', () => {
  const { DragonBoat, MidAutumn } = E_MansionSkinType;
  const time = vi.spyOn(ITimer, 'getServerTime');
  const runs = vi.spyOn(SDActivity, 'isValid').mockReturnValue(true);
  // Sets the clock to the 15th of a month and then reads the list, which must be worked out anew
  // at each reading. Date.UTC counts months from 0, so 6 becomes 5, which is June.
  const inMonth = (month: number): number[] => {
    time.mockReturnValue(Date.UTC(2024, month - 1, 15));
    return MansionSkinUtils.MANSION_SKIN_ACTIVITY_LIST;
  };
  // With activities mocked as running, the date alone decides: June and September have one look
  // each, December has none.
  expect([PlayerSkinUtils.PLAYER_SKIN_ACTIVITY_LIST, inMonth(6), inMonth(9), inMonth(12)]).toEqual([[2], [DragonBoat], [MidAutumn], []]);
  // The server time would otherwise stand still for the tests below.
  for (const mock of [time, runs]) mock.mockRestore();
});

test('a tap on a look chooses it, and it can be put on', async () => {
  const [, skin] = CDPlayerSkin.dataMap.getValues();
  // The player must own the look first; for one that he lacks there would be no btn_use to tap.
  await change((one) => SDRes.addComRes(one, E_RewardType.PlayerSkin, skin.id, 1));
  const wnd = WndPlayerSkinReplace.open();
  await t.run(600);
  t.tap(wnd.need('type_list/content').children[1].children[0]);
  await t.run(400);
  // Choosing shows the look in place and must not open the window that presents new ones.
  expect([wnd.need('skin_name', TextLabel).text, WndMgr.isWindowsInStack(WndPlayerSkinUnlock)]).toEqual([skin.name, false]);
  t.tap(wnd.need('btn_use'));
  await t.run(400);
  expect([player.playerInfo.playerSkin, wnd.need('actions/in_use').active]).toEqual([skin.id, true]);
});

test('a look that comes with a level of the association is presented, too', async () => {
  WndMgr.resetGameRunNode(true);
  // Checking starts before the level rises, so the look arrives as something new and not as part
  // of what was there at the start.
  newPlayerSkins.startCheck();
  const [look] = CDPlayerSkin.dataMap.getValues().filter(({ getWay }) => getWay === E_SkinGetWay.Vip);
  // For a look of this kind windowParam holds the level it asks for, so the level is set to
  // exactly that.
  await change(({ vipMgr }) => assign(vipMgr, { vipLevel: look.windowParam }));
  ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, E_MutualExclusionWnd.PlayerSkinUnlock);
  await t.run(400);
  expect(WndMgr.getWindowsByClass(WndPlayerSkinUnlock)?.need('skin_name', TextLabel).text).toBe(look.name);
  WndMgr.clear();
});

test('new looks are presented one in each turn, and stay for a moment', async () => {
  // Windows of this kind wait for their turn. The event stands for that turn, and nothing is
  // presented until it comes.
  const turn = (): void => ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, E_MutualExclusionWnd.PlayerSkinUnlock);
  WndMgr.resetGameRunNode(true);
  newPlayerSkins.startCheck();
  for (const id of [2, 2, 3]) newPlayerSkins.checkToOpen(id);
  // A second start must neither drop nor double what is already queued.
  newPlayerSkins.startCheck();
  const shown: string[] = [];
  for (let i = 0; i < 3; i++) {
    turn();
    await t.run(400);
    const wnd = WndMgr.getWindowsByClass(WndPlayerSkinUnlock);
    // Three turns are given, but the repeated 2 is queued once, so the last turn opens nothing and
    // is skipped.
    if (!wnd) continue;
    shown.push(wnd.need('skin_name', TextLabel).text);
    // About 400 ms after the turn a tap is still ignored, so that a hasty finger doesn't dismiss
    // the look unseen. After another 400 the same tap closes it.
    t.tap(wnd.need('close_tip'));
    await t.run(400);
    expect(wnd.destroyed).toBe(false);
    t.tap(wnd.need('close_tip'));
    await t.run(50);
    expect(wnd.destroyed).toBe(true);
  }
  expect(shown).toEqual(['冠军战袍', '夏日泳装']);
});
