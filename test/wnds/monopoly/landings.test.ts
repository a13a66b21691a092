/*
 * Plays the board game in a headless scene against a server in the same process and checks where a
 * roll leads. `stand` puts the server's record into a known state, pushes it and opens the board
 * anew; many tests then force a kind of cell through `E_MiniWorldConfig.Test_Cell_Type`, tap the
 * dice and wait in `settle` until the piece rests. Server, scene and player are shared by the
 * tests, so the forced cell is set back to 0 after use. `player` is the server's record and
 * `MyServer.sdPlayer` the client's copy, and expectations read one or both.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { partOf, totalOf } from '../../../server/fund';
import type { LocalServer } from '../../../server/LocalServer';
import { ISync } from '../../../src/api/event/ISync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { ResCleaner } from '../../../src/api/nodes/utils/ResCleaner';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { Api } from '../../../src/api/system/Api';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { type Player, TaskInfo, TenantPlayer } from '../../../src/data/struct';
import { assets, type SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { Reconnect } from '../../../src/game/Reconnect';
import {
  E_MiniWorldAction as A,
  E_MiniWorldCellType as C,
  E_ExtendBuilding,
  E_GameFeature,
  E_MGChessboardType,
  E_MiniWorldConfig,
  E_ResId,
  E_TaskType,
} from '../../../src/shared/enums';
import { SDMiniWorld } from '../../../src/shared/server_data/SDMiniWorld';
import { MGWorld } from '../../../src/wnds/monopoly/data/MGWorld';
import { MonopolyBlock } from '../../../src/wnds/monopoly/MonopolyBlock';
import { MonopolyChess } from '../../../src/wnds/monopoly/MonopolyChess';
import { MonopolyLayer } from '../../../src/wnds/monopoly/MonopolyLayer';
import { MonopolyMain } from '../../../src/wnds/monopoly/MonopolyMain';
import { MonopolyStreetMain } from '../../../src/wnds/monopoly/MonopolyStreetMain';
import { openBoard } from '../../../src/wnds/monopoly/openBoard';
import { LandingWnd } from '../../../src/wnds/monopoly/ui/LandingWnd';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { NEW_GUIDE_CLICK_EVENT } from '../../../src/wnds/new_guide/guideEvents';
import { MonopolyCommonParam } from '../../../src/wnds/utils/MonopolyCommonParam';
import { DEVELOPED, signIn, startServer } from '../../support/server';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
let server: LocalServer;
/** The server's own record of the player. */
let player: Player;

// The server has to run before the client signs in, and the role is there to be fetched only after
// that. The two logs that open the board go into the server's record alone; `stand` pushes them
// along with the rest.
beforeAll(async () => {
  server = await startServer(t.platform, DEVELOPED);
  MyServer.init();
  await signIn(t);
  player = server.roles.all[0].player;
  player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, 1);
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.MiniWorld, 1);
  MonopolyCommonParam.init();
});

async function stand(worldId: number, pos: number): Promise<void> {
  const board = player.miniWorldMgr;
  board.isInStreet = worldId === E_MGChessboardType.Street_Chessboard;
  // The street leaves the level as it was, so a test that starts in the street and comes out on a
  // normal board does not choose that board itself.
  if (!board.isInStreet) board.level = worldId;
  // Action 0 also wipes what an earlier test left behind, such as a stay in jail, which would
  // otherwise decide what the next tap does.
  assign(board.isInStreet ? board.streetWorld : board.normalWorld, { worldId, pos, action: 0, circle: 1 });
  player.putRes(E_ResId.Dice, 50);
  // Another test raises this static value to 2. At 1 a roll costs one die, which is why tests
  // expect 49 of the 50 dice afterwards.
  MonopolyCommonParam.multiple = 1;
  player.putRes(E_ResId.Coin, 100_000);
  // Everything above changed the server's record only. The push and the short run let the client
  // take it over before the board is built from it.
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(200);
  WndMgr.clear();
  MGWorld.create();
  openBoard();
  // A tap before the piece has come rolls nothing, so no test may go on until its node exists.
  await t.until(() => MonopolyChess.chessNode);
  await t.run(2000);
}

/**
 * Looked up anew on each call, because `stand` clears the windows and a node kept from an earlier
 * board would no longer be the one on screen.
 */
const dice = () => NodeUtils.need(WndMgr.baseLayer, 'btn_dice');
/** Closes what the stops open, until the piece rests. */
async function settle(): Promise<void> {
  // A landing window can be closed only once its nodes are loaded, so each check tries again, also
  // for a second window after the first. Prison counts as rest because the piece stays there with
  // that action. The last condition keeps an idle piece from passing as settled before the roll
  // has led anywhere, provided the test has set `lastActionType` to `A.None` before its tap.
  await t.until(() => {
    const wnd = WndMgr.getWindowsByClass(LandingWnd);
    if (wnd?.prefabUINodeLoaded) wnd.close();
    const { chess } = MonopolyChess;
    return chess && !chess.isInWnd && !chess.move && [A.None, A.Prison].includes(chess.action) && MonopolyBlock.lastActionType;
  }, 30_000);
}

// Each row names the board, the forced kind of cell and the action it must cause; board 0 is the
// street. `grows` tells whether coins are won or lost, and is left out for the shield and the
// jail, where coins are not compared.
test.each([
  { board: 1, kind: C.Park, action: A.GetRes, grows: true },
  { board: 1, kind: C.DeviceArea, action: A.GetRes, grows: true },
  { board: 1, kind: C.Start, action: A.GetRes, grows: true },
  { board: 1, kind: C.Defense, action: A.GetShield },
  { board: 2, kind: C.Tax, action: A.LoseRes, grows: false },
  { board: 2, kind: C.HappyFund, action: A.LoseRes, grows: false },
  { board: 1, kind: C.Imprison, action: A.Prison },
  { board: 0, kind: C.BlockBuilding, action: A.GetRes, grows: true },
  { board: 0, kind: C.MassiveCoins, action: A.GetRes, grows: true },
])('a roll that leads to a cell of kind $kind on board $board', async ({ board, kind, action, grows }) => {
  await stand(board, 2);
  MonopolyBlock.lastActionType = A.None;
  E_MiniWorldConfig.Test_Cell_Type = kind;
  t.tap(dice());
  await settle();
  // The setting is global and would steer the rolls of later tests too.
  E_MiniWorldConfig.Test_Cell_Type = 0;
  const { sdPlayer } = MyServer;
  expect([MonopolyBlock.lastActionType, MonopolyBlock.lastActionBlockConfig?.cellType]).toEqual([action, kind]);
  expect(sdPlayer.getRes(E_ResId.Dice)).toBe(49);
  // Measured against the 100,000 coins from `stand`: 100,500 would give 1 and 99,000 would give
  // -1. An unchanged sum gives 0 and fails in both directions.
  if (grows !== undefined) expect(Math.sign(sdPlayer.getRes(E_ResId.Coin) - 100_000)).toBe(grows ? 1 : -1);
  // Compares the whole records, so anything that client and server count differently shows up,
  // even when the coins agree.
  expect(sdPlayer.stringify(true)).toBe(player.stringify(true));
});

test('a trembling pair on the number of dice rolls none', async () => {
  await stand(1, 2);
  const multiple = NodeUtils.need(WndMgr.baseLayer, 'btn_multiple');
  const { x, y } = multiple.toWorld({ x: multiple.width / 2, y: 0 });
  // Two complete taps, 10 to the left and 20 to the right of the button's middle, 180 apart, as
  // from an unsteady finger.
  for (const dx of [-10, 20]) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, x + dx, y);
    await t.run(180);
  }
  // Leaves time for a roll to show in the server's dice. The number must have gone from 1 to 2,
  // with all 50 dice still there.
  await t.run(500);
  expect([MonopolyCommonParam.multiple, player.getRes(E_ResId.Dice)]).toEqual([2, 50]);
});

test('lessons hear of the tap that rolls, and of none before the board is ready again', async () => {
  await stand(1, 2);
  const told: string[] = [];
  // `told` is both the list of names and the owner under which the listener is registered, so
  // `Api.offAll(told)` can remove it again.
  ISync.on(NEW_GUIDE_CLICK_EVENT, told, (name) => void told.push(name));
  // The second tap comes 400 after the first, while that roll is still under way, so only one name
  // may arrive.
  for (const _ of [1, 2]) {
    t.tap(dice());
    await t.run(400);
  }
  Api.offAll(told);
  expect(told).toEqual(['monopoly_play_dice']);
  // Lets the roll finish, so that the next test does not begin with a moving piece.
  await settle();
});

test('nobody rolls before the piece has come', async () => {
  await stand(1, 2);
  WndMgr.clear();
  // `stand` has already loaded the piece once. The loaded resources go first, so that opening the
  // board has to read it again and the read can be held back.
  ResCleaner.clean();
  const read = assets.source.read.bind(assets.source);
  const late: (() => void)[] = [];
  // Holds back only the read whose path ends in `monopoly/chess` and passes on the others, so the
  // board and its button come without the piece.
  assets.source.read = (...args) => void (/monopoly\/chess$/.test(args[0]) ? late.push(() => read(...args)) : read(...args));
  openBoard();
  await t.run(2000);
  // Later reads go the normal way again, while the one for the piece still waits in `late`.
  assets.source.read = read;
  t.tap(dice());
  await t.run(400);
  // Exactly one read was held back, and the tap made without a piece has cost none of the 50 dice.
  expect([late.length, MyServer.sdPlayer.getRes(E_ResId.Dice)]).toEqual([1, 50]);
  // Now the piece may load; the wait leaves a complete board behind.
  late[0]();
  await t.until(() => MonopolyChess.chessNode);
});

test('who has no coin is told that the tax is waived, and goes on', async () => {
  await stand(2, 2);
  // Must come after `stand`, which fills the purse with 100,000 coins.
  player.putRes(E_ResId.Coin, 0);
  const told = vi.spyOn(SuspendTip, 'add');
  MonopolyBlock.lastActionType = A.None;
  E_MiniWorldConfig.Test_Cell_Type = C.Tax;
  t.tap(dice());
  await settle();
  E_MiniWorldConfig.Test_Cell_Type = 0;
  // Takes the last tip, since others may have come during the roll.
  expect([player.getRes(E_ResId.Coin), told.mock.calls.at(-1)?.[0]]).toEqual([0, '身上没有金币，这次免了']);
});

test('whoever has moved in last pays the rent, though his head is not there yet', async () => {
  await stand(1, 1);
  const { normalWorld } = player.miniWorldMgr;
  const [cell] = normalWorld.getTenantPlayerKeys();
  // Reads the tenant that the board layer shows, not the one in the server's record, so the two
  // can be compared.
  const shown = (): string | undefined => MonopolyLayer.tenantMap.get(cell)?.nickname;
  expect(shown()).toBe(normalWorld.getTenantPlayer(cell)?.nickname);
  // Each pass removes the tenant and pushes the record; a new one moves in only if there is a
  // name. The board must follow both steps.
  for (const nickname of ['', '新邻居']) {
    normalWorld.removeTenantPlayer(cell, true);
    if (nickname) normalWorld.putTenantPlayer(cell, TenantPlayer.create({ playerId: '7', nickname }));
    server.sessionOf(player.playerId)?.pushPlayer();
    await t.run(200);
  }
  expect(shown()).toBe('新邻居');
});

test('the first place in the fund wins back several times what the player pays into it', () => {
  const total = (): number => totalOf(server, 0, player);
  const before = total();
  // The reward is computed from the growth of the total that these 1000 cause, and must exceed
  // 3000, more than three times the payment.
  partOf(player, 0).lost += 1000;
  expect(SDMiniWorld.getMiniGameRankReward(total() - before, 1)).toBeGreaterThan(3000);
  // With an income of a million a minute, 10e6 equals ten minutes, and the first place must bring
  // more than that.
  const income = vi.spyOn(SDMiniWorld, 'getMinutesOfIncome').mockImplementation((_, minutes) => 1e6 * minutes);
  expect(SDMiniWorld.getMiniGameRankReward(total(), 1)).toBeGreaterThan(10e6);
  income.mockRestore();
});

test('raids, hunts and events are played to their end, wherever they lead', async () => {
  const seen = new Set<A>();
  for (let i = 0; i < 12; i++) {
    await stand(1, 2);
    MonopolyBlock.lastActionType = A.None;
    // Six rounds of each kind, in turn. `stand` resets the record each time, so a round does not
    // depend on how the one before ended.
    E_MiniWorldConfig.Test_Cell_Type = i % 2 ? C.RandomEvent : C.KickTheGuild;
    t.tap(dice());
    await settle();
    seen.add(MonopolyBlock.lastActionType);
    const { pos } = MyServer.sdPlayer.miniWorldMgr.normalWorld;
    // Wherever the event has led, the piece must stand on the cell that the client's record names.
    expect(MonopolyChess.chess?.standBlock?.cellNum).toBe(pos);
  }
  E_MiniWorldConfig.Test_Cell_Type = 0;
  // Only the raid has to turn up within the twelve rounds; which other actions are seen is left
  // open.
  expect([...seen]).toEqual(expect.arrayContaining([A.PVP]));
});

/** What the hand of a quest for a higher board points at, while nothing but the piece holds the board back. */
function wayToRise(): SceneNode | null | undefined {
  const state = vi.spyOn(MonopolyCommonParam, 'getChessboardUnlockState').mockReturnValue(2);
  const { taskMgr } = MyServer.sdPlayer;
  const { questId = 0 } = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.MWUnLuckBoard) ?? {};
  // Changes the client's copy only. The quest becomes its sole main quest, so no other can claim
  // the hand.
  taskMgr.clearMainTaskMap();
  taskMgr.putMainTask(questId, TaskInfo.create({ taskId: questId }));
  GuideWeak.checkGuide();
  // The node has to be read while the hand is up, before `giveUp` ends it.
  const node = GuideMain.guideState.light?.node;
  GuideWeak.giveUp();
  state.mockRestore();
  return node;
}

test('the street leads back to the hall, and only one board is open', async () => {
  await stand(0, 19);
  expect([WndMgr.isWindowsInStack(MonopolyStreetMain), wayToRise()]).toEqual([true, dice()]);
  t.tap(dice());
  await t.until(() => WndMgr.isWindowsInStack(MonopolyMain), 20_000);
  // The hall's window can already be in the stack while the street's is still going away, hence
  // the extra time before checking that the street is gone.
  await t.run(4000);
  expect([WndMgr.isWindowsInStack(MonopolyStreetMain), MonopolyChess.chessboard?.id]).toEqual([false, 1]);
});

test('the jail lets nobody out before the dice lie still, and everybody in the end', async () => {
  await stand(1, 2);
  MonopolyBlock.lastActionType = A.None;
  E_MiniWorldConfig.Test_Cell_Type = C.Imprison;
  t.tap(dice());
  await settle();
  E_MiniWorldConfig.Test_Cell_Type = 0;
  // Spied on only after the piece is in jail, so the roll that led there is not counted.
  const call = vi.spyOn(MyServer.wsClient as NonNullable<typeof MyServer.wsClient>, 'callApi');
  const button = NodeUtils.need(WndMgr.baseLayer, 'btn_jail_dice');
  await t.until(() => MonopolyChess.chess?.canJailDice);
  expect(wayToRise()).toBe(button);
  // At most three throws, fewer if an earlier one sets the piece free. Each is tapped twice, yet
  // after the second throw the count must be 2, not 4.
  for (let throws = 1; throws <= 3 && MonopolyChess.chess?.inJail; throws++) {
    t.tap(button);
    t.tap(button);
    await t.run(6000);
    expect(call).toHaveBeenCalledTimes(throws);
  }
  // Both sides must agree that the jail is over: the piece on the board and the action in the
  // server's record.
  expect([MonopolyChess.chess?.inJail, MonopolyChess.chess?.action, player.miniWorldMgr.normalWorld.action]).toEqual([
    false,
    A.None,
    A.None,
  ]);
});

test('after a lost answer the piece walks as the server has moved it', async () => {
  Reconnect.init();
  await stand(1, 2);
  MonopolyBlock.lastActionType = A.None;
  E_MiniWorldConfig.Test_Cell_Type = C.Park;
  // The server carries out the next request, but its answer does not arrive. The die is therefore
  // spent, 50 to 49, and the client has to find out by itself where the piece belongs.
  server.trouble.lostAnswers = 1;
  t.tap(dice());
  await settle();
  E_MiniWorldConfig.Test_Cell_Type = 0;
  expect([player.getRes(E_ResId.Dice), MonopolyChess.chess?.standBlock?.cellNum]).toEqual([49, player.miniWorldMgr.normalWorld.pos]);
});

test('a raid that was interrupted comes back with the next roll, and then the dice work again', async () => {
  const { refusals } = server.trouble;
  await stand(1, 2);
  // Set after `stand`, which clears the action, and pushed at once: to the client it looks like a
  // raid left unfinished.
  player.miniWorldMgr.normalWorld.action = A.PVP;
  server.sessionOf(player.playerId)?.pushPlayer();
  await t.run(200);
  // The first challenge is refused, so reopening the board cannot resume the raid, and the piece
  // must become free without a landing window.
  refusals.set('mini_world/MWPVPChallenge', 1);
  WndMgr.clear();
  openBoard();
  await t.until(() => MonopolyChess.chess && !MonopolyChess.chess.action && !WndMgr.getWindowsByClass(LandingWnd), 20_000);
  await t.run(2000);
  refusals.clear();
  t.tap(dice());
  await t.until(() => WndMgr.getWindowsByClass(LandingWnd), 20_000);
  // Ends the raid by hand on the server. `lastActionType` is set too, because `settle` does not
  // return without one.
  player.miniWorldMgr.normalWorld.action = A.None;
  MonopolyBlock.lastActionType = A.PVP;
  await t.run(5000);
  await settle();
  // Cleared again, so that the next `settle` waits for the new roll instead of accepting the raid.
  MonopolyBlock.lastActionType = A.None;
  t.tap(dice());
  await settle();
  // Two taps but only one die spent: the first brought the raid back for nothing, the second was a
  // real roll.
  expect(player.getRes(E_ResId.Dice)).toBe(49);
});
