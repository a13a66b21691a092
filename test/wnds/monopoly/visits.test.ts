// Visits to the board and to the halls' games in the whole running game.
import { beforeEach, expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDDevice, CDDeviceArea, CDMainQuest, CDUnlockFeature } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { TaskInfo } from '../../../src/data/struct';
import type { SceneNode } from '../../../src/engine';
import {
  E_BIZVenueType,
  E_ExtendBuilding,
  E_MiniWorldAction,
  E_PlayerPropertyId,
  E_RedPointType,
  E_ResId,
  E_TaskCategory,
  E_TaskType,
} from '../../../src/shared/enums';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { WndDeviceDetail } from '../../../src/wnds/business/hall/WndDeviceDetail';
import { WndVenue } from '../../../src/wnds/business/hall/WndVenue';
import { MGCustomer } from '../../../src/wnds/monopoly/data/MGCustomer';
import { MonopolyBlock } from '../../../src/wnds/monopoly/MonopolyBlock';
import { MonopolyChess } from '../../../src/wnds/monopoly/MonopolyChess';
import { MonopolyMain } from '../../../src/wnds/monopoly/MonopolyMain';
import { openBoard } from '../../../src/wnds/monopoly/openBoard';
import { WndMonopolyBlockUpgrade } from '../../../src/wnds/monopoly/ui/WndMonopolyBlockUpgrade';
import { WndMonopolyDailyTask } from '../../../src/wnds/monopoly/ui/WndMonopolyDailyTask';
import { WndMonopolyHappyFund } from '../../../src/wnds/monopoly/ui/WndMonopolyHappyFund';
import { WndMonopolyRoadToRich } from '../../../src/wnds/monopoly/ui/WndMonopolyRoadToRich';
import { WndMonopolyUpgradeInfo } from '../../../src/wnds/monopoly/ui/WndMonopolyUpgradeInfo';
import { WndMonopolyWorldView } from '../../../src/wnds/monopoly/ui/WndMonopolyWorldView';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { WndBasketball } from '../../../src/wnds/street/small_game/basketball/WndBasketball';
import { Game2048 } from '../../../src/wnds/street/small_game/gravity_chamber/Game2048';
import { WndStickPin } from '../../../src/wnds/street/small_game/stick_pin/WndStickPin';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { MonopolyCommonParam } from '../../../src/wnds/utils/MonopolyCommonParam';
import { pages } from '../../../src/wnds/utils/pages';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { arrive } from '../../support/arrive';

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;

// Set before `arrive` runs the game. The test that needs the hand asks for it through
// `GuideWeak.checkGuide`.
GuideMain.isWanted = false;
/**
 * The callback fills the role with what the tests take for granted: an open board, all features of
 * the table, dice, moves and diamonds. Venue 0 serves as the model for the halls from 1 to
 * `TherapyRoom`; each gets its own clone, because they are furnished separately later.
 */
const { t, server, player } = await arrive((role, now) => {
  role.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, now);
  for (const feature of CDUnlockFeature.dataMap.getKeys()) role.guideMgr.putFeatureUnlockLog(feature, now);
  role.putProperty(E_PlayerPropertyId.Popularity, 1_000_000);
  for (const id of [E_ResId.Dice, E_ResId.Step2048, E_ResId.Diamond]) role.putRes(id, 100);
  const model = role.business.getVenue(0) ?? expect.fail();
  for (let id = 1; id <= TherapyRoom; id++) role.business.putVenue(id, model.clone().parse({ id, unlockTime: now }));
});

// Game and player are shared by the tests. The run lets leftovers of the last test play out, and
// the return to the mansion gives each the same starting page.
beforeEach(async () => {
  await t.run(3000);
  pages.mansion.returnTo();
});

/**
 * A window can be in the stack before its nodes exist, so this waits for the loaded prefab and
 * then a little longer before anyone taps in it. It fails if the window has gone again in the
 * meantime.
 */
async function shown<W extends PrefabUIWnd>(kind: new () => W): Promise<W> {
  await t.until(() => WndMgr.getWindowsByClass(kind)?.prefabUINodeLoaded, 30_000);
  await t.run(600);
  return WndMgr.getWindowsByClass(kind) ?? expect.fail();
}

/**
 * Searches the current board on each call, as every visit may bring another one.
 */
const hud = (name: string): SceneNode => NodeUtils.need(MonopolyChess.chessboard?.uiNode ?? expect.fail(), name);

/**
 * Tests write straight into the server's record; the client knows nothing of it until this push.
 */
async function sync(): Promise<void> {
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(200);
}

/**
 * Level and `worldId` must name the same board, and `isInStreet` must be false for the normal
 * world to count. The record is synced first, because the board is opened from the client's copy.
 */
async function visit(level: number): Promise<void> {
  assign(player.miniWorldMgr, { level, isInStreet: false });
  assign(player.miniWorldMgr.normalWorld, { worldId: level, pos: 1, action: E_MiniWorldAction.None });
  await sync();
  openBoard();
  await t.run(4000);
}

/** From the board to its hall, where all devices come. */
async function furnish(hall: E_BIZVenueType): Promise<CDDevice[]> {
  await visit(hall);
  // The hall has to be open before the devices are added, so that the client sees them arrive
  // there.
  t.tap(hud('btn_go'));
  await t.run(4000);
  const devices = CDDevice.dataMap.getValues().filter(({ venueId }) => venueId === hall);
  // Builds the map by id that the venue's record takes; a device with id 12 becomes `12: { id: 12,
  // unlockTime: { 1: now } }`.
  const device = Object.fromEntries(devices.map(({ id }) => [id, { id, unlockTime: { 1: t.platform.now() } }]));
  player.business.getVenue(hall)?.parse({ id: hall, unlockTime: 1, device });
  await sync();
  return devices;
}

test('a new cycle explains itself once, and customers stroll about the board', async () => {
  await visit(2);
  // Nobody has asked for this window; the first visit in the cycle must bring it by itself.
  (await shown(WndMonopolyRoadToRich)).close();
  // Joins the rounded positions into one string, so two moments can be compared by value; one
  // customer that has moved is enough to make them differ.
  const places = (): string => `${MGCustomer.cusMgr.getCustomerValues().map(({ posX }) => Math.round(posX))}`;
  const before = places();
  await t.run(8000);
  expect(places()).not.toBe(before);
  expect(NodeUtils.getChildByName(MonopolyChess.chessboard?.node, 'Shibboleth')).toBeDefined();
  const listeners = (): number | undefined => MonopolyChess.chessboard?.useEvent().listenerCount;
  const first = listeners();
  t.tap(hud('btn_back'));
  await visit(2);
  // The second visit falls into the same cycle, so the explanation must stay away.
  expect(WndMgr.isWindowsInStack(WndMonopolyRoadToRich)).toBe(false);
  // An equal count shows that leaving the board took its listeners along; otherwise they would add
  // up with each visit.
  expect(listeners()).toBe(first);
});

test('the board also rises when the last device from the hall brings no star', async () => {
  // Unlike the next test, this one does not report the devices to `MonopolyCommonParam`, so there
  // are no raised cells to announce.
  await furnish(AbilityChamber);
  await t.run(3000);
  // Full furnishing alone does not raise the level; that happens on the way back to the board.
  expect(player.miniWorldMgr.level).toBe(AbilityChamber);
  pages.board.returnTo();
  (await shown(WndMonopolyUpgradeInfo)).close();
  // `Bathroom` is the level after `AbilityChamber`.
  expect(player.miniWorldMgr.level).toBe(Bathroom);
});

test('devices from the hall raise their cells and then the board; the last board can be played', async () => {
  const devices = await furnish(Bathroom);
  // Reports the devices as newly unlocked, which makes the board raise their cells on return.
  for (const { id } of devices) MonopolyCommonParam.addUnlockDeviceMap(id);
  // The hall has its own windows for a complete set.
  await t.run(3000);
  pages.board.returnTo();

  const raised = await shown(WndMonopolyBlockUpgrade);
  const areas = CDDeviceArea.dataMap.getValues().filter(({ venueId }) => venueId === Bathroom);
  // Each device area of this hall must stand at level 1; mapping the same list keeps both sides
  // equally long.
  expect(areas.map(({ id }) => MonopolyCommonParam.deviceAreaLevelMap.get(id))).toEqual(areas.map(() => 1));
  // While the window about the cells is open the board is still the old one. Closing it brings the
  // news of the next level.
  expect(player.miniWorldMgr.level).toBe(Bathroom);
  raised.close();
  const news = await shown(WndMonopolyUpgradeInfo);
  await t.run(2000);
  news.close();
  await t.run(500);
  expect(MonopolyChess.chessboard?.id).toBe(TherapyRoom);
  t.tap(hud('btn_dice'));
  await t.until(() => MonopolyBlock.lastActionType !== E_MiniWorldAction.None, 10_000);
});

test('rolling by itself rests under other windows; a chest shows its rewards until the next tap', async () => {
  await visit(2);
  t.tap(hud('btn_daily_task'));
  const tasks = await shown(WndMonopolyDailyTask);
  const dice = player.getRes(E_ResId.Dice);
  // Switched on while the task window covers the board, so rolls must wait until it closes.
  MonopolyCommonParam.inAutoMode = true;
  const isListedAfter = async (name: string): Promise<boolean> => {
    t.tap(tasks.need(name));
    await t.run(500);
    return tasks.need('scroll_view_root/reward_layout').active;
  };
  const chest = 'scroll_view_root/treasure';
  // The awaits run from left to right: the chest shows its rewards, hides them, shows them again,
  // and then a tap elsewhere hides them.
  const seen = [await isListedAfter(chest), await isListedAfter(chest), await isListedAfter(chest), await isListedAfter('cd')];
  expect([seen, player.getRes(E_ResId.Dice)]).toEqual([[true, false, true, false], dice]);
  tasks.close();
  await t.run(500);
  // With the window gone the first roll follows by itself and costs one die.
  expect(player.getRes(E_ResId.Dice)).toBe(dice - 1);
  // Opening the board this way must keep the automatic mode, which its sign in the HUD shows.
  openBoard(null, true);
  await t.run(3000);
  expect(hud('auto_mode').active).toBe(true);
  t.tap(hud('btn_back'));
  await t.run(500);
  // Leaving the board ends the mode; left on, it would spend dice in the tests that follow.
  expect(MonopolyCommonParam.inAutoMode).toBe(false);
});

test('the fund has a badge while a game is free, and two taps start one game', async () => {
  await visit(2);
  const hasBadge = (): boolean => RedPointUtils.isShow([[E_RedPointType.MonopolyHappyFundHaveFreeTimes]]);
  expect(hasBadge()).toBe(true);
  t.tap(NodeUtils.need(WndMgr.getWindowsByClass(MonopolyMain) ?? expect.fail(), 'fund_treasure'));
  const fund = await shown(WndMonopolyHappyFund);
  const diamonds = player.getRes(E_ResId.Diamond);
  // Both taps come before the game has had time to open.
  t.tap(fund.need('btn_play'));
  t.tap(fund.need('btn_play'));
  // The fund may start either of these two games.
  await t.until(() => WndMgr.isWindowsInStack(WndBasketball) || WndMgr.isWindowsInStack(WndStickPin));
  await t.run(500);
  // The free game is used up, so badge and label are gone, while unchanged diamonds show that the
  // second tap bought nothing.
  expect([hasBadge(), player.getRes(E_ResId.Diamond), fund.need('btn_play/free').active]).toEqual([false, diamonds, false]);
});

test("the quest for a hall's game leads there, and a move fulfils it", async () => {
  const quest = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.Venue2GameCount) ?? expect.fail();
  JumpPageUtils.storePage(quest.skip, quest.param[0]);
  await t.run(4000);
  expect(JumpPageUtils.curVenue).toBe(GravityChamber);
  t.tap(NodeUtils.need(WndMgr.getWindowsByClass(WndVenue) ?? expect.fail(), 'game'));
  const { x, y } = (await shown(Game2048)).need('map_node').toWorld({ x: 200, y: -200 });
  // Swipes right, then left. A swipe towards an edge where the tiles already lie moves nothing, so
  // the opposite one makes up for it.
  for (const dx of [100, -100]) {
    t.touch('start', x, y);
    t.touch('move', x + dx, y);
    t.touch('end', x + dx, y);
    await t.run(300);
  }
  // Read from the client's copy, so the move has been counted there as well.
  const done = SDTask.getHistoryTaskProcess(MyServer.sdPlayer, quest.questType, quest.param, E_TaskCategory.Main);
  expect(done).toBeGreaterThanOrEqual(quest.target);
});

// The second column is the page that lies under the board, the third the player's experience. With
// 0 the purchase hits the limit, with 1e6 it goes through.
test.each([
  ['another hall', AbilityChamber, 1e6],
  ['the same hall', FightHall, 0],
  ['the street', Street, 1e6],
])(
  'from a board over %s the hand leads to what its own hall lacks, also at the limit; the way out leads back',
  async (_what, below, experience) => {
    const quest = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.MWUnLuckBoard) ?? expect.fail();
    const hallOfBoard = player.business.getVenue(FightHall) ?? expect.fail();
    player.taskMgr.clearMainTaskMap(true);
    player.taskMgr.putMainTask(quest.questId, TaskInfo.create({ taskId: quest.questId }));
    player.putRes(E_ResId.Experience, experience);
    // Coins in plenty, so that the experience alone decides whether the device can be bought.
    player.putRes(E_ResId.Coin, 1e9);
    if (below === Street) pages.street.open();
    else WndVenue.tranToOpen(below);
    await t.run(3000);
    // The sync inside `visit` also brings the client the quest, experience and coins set above.
    await visit(FightHall);
    GuideWeak.checkGuide();
    const way: string[] = [];
    const before = hallOfBoard.getDeviceKeys().length;
    for (let i = 0; i < 3; i++) {
      // Later steps get more time, since a tap may lead from the board into the hall and its
      // windows.
      await t.run(i ? 4000 : 1000);
      // On failure the message lists the nodes already tapped, which tells where the hand was
      // lost.
      const node = GuideMain.guideState.light?.node ?? expect.fail(`no hand after ${way}`);
      way.push(node.name);
      t.tap(node);
    }
    await t.run(1000);
    // The tap buys it, or tells what is in the way.
    const detail = WndMgr.getWindowsByClass(WndDeviceDetail);
    // The way is the same in all rows. Experience 1e6 ends with one more device and no limit box,
    // 0 with no new device and the box showing.
    expect([...way, hallOfBoard.getDeviceKeys().length - before, !!detail?.need('limit_box').active]).toEqual([
      'top_pic',
      'cond_list_device',
      'btn_unlock',
      experience ? 1 : 0,
      !experience,
    ]);
    detail?.close();
    GuideWeak.giveUp();
    const hall = WndMgr.getWindowsByClass(WndVenue) ?? expect.fail();
    // The hall must be the one that belongs to the board, whatever page lay below, and the world
    // view must not stay in the stack.
    expect([hall.openVenueType, WndMgr.isWindowsInStack(WndMonopolyWorldView)]).toEqual([FightHall, false]);
    t.tap(NodeUtils.need(hall, 'back'));
    await t.run(1000);
    // The way out ends on the board again, not on the page beneath it.
    expect([hall.destroyed, pages.board.isOnTop()]).toEqual([true, true]);
  },
);
