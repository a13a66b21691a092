/*
 * Plays the games of the halls (the 2048 board, linking, tiles, mining and the upgrades they feed)
 * and checks counters, texts, requests and stored data. One session from `begin` serves all tests:
 * the halls are set up once, and the counters are filled before each test. Tests prepare a state
 * by changing `player` or local storage, call `sync` where the player was changed, and then tap or
 * drag in the windows. `gameOf` reaches the saved game of a hall in either copy of the player's
 * data.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Loader } from '../../../../src/api/io/Loader';
import { PrefabUIWnd } from '../../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../../src/data/MyServer';
import { TaskInfo, type VenueGame } from '../../../../src/data/struct';
import type { SceneNode } from '../../../../src/engine';
import { E_BIZVenueType, E_ItemValueType, E_MsgCode, E_ResId } from '../../../../src/shared/enums';
import { SDConnectGame, State } from '../../../../src/shared/server_data/SDConnectGame';
import { SDGame3Tiles } from '../../../../src/shared/server_data/SDGame3Tiles';
import { SDVenue } from '../../../../src/shared/server_data/SDVenue';
import { WndBuyResDialog } from '../../../../src/wnds/com/WndBuyResDialog';
import { WndGetReward } from '../../../../src/wnds/com/WndGetReward';
import { fromText, toText } from '../../../../src/wnds/street/small_game/gravity_chamber/board2048';
import { G2048Block } from '../../../../src/wnds/street/small_game/gravity_chamber/G2048Block';
import { Game2048 } from '../../../../src/wnds/street/small_game/gravity_chamber/Game2048';
import { WndMining } from '../../../../src/wnds/street/small_game/mining/WndMining';
import { WndMiningComponentUpgrade } from '../../../../src/wnds/street/small_game/mining/WndMiningComponentUpgrade';
import { nextOpenDay } from '../../../../src/wnds/street/small_game/openDays';
import { WndSheep } from '../../../../src/wnds/street/small_game/sheep/WndSheep';
import { LinkBlock } from '../../../../src/wnds/street/small_game/therapy_room/LinkBlock';
import { LinkGame } from '../../../../src/wnds/street/small_game/therapy_room/LinkGame';
import { VenueUIBtn_SmallGame } from '../../../../src/wnds/street/small_game/VenueUIBtn_SmallGame';
import { WndComponentDetail } from '../../../../src/wnds/street/small_game/WndComponentDetail';
import { begin } from './begin';

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const { Step2048, SheepPoint, Pickaxe, ConnectGamePoint, Point2048, SuperCrystal, EnergyStone } = E_ResId;

const { t, player, calls, toasts, own, give, sync, open, text, reset } = await begin();

/** Halls that were opened today, and full counters. */
beforeAll(() => {
  // The first venue serves as a pattern. Cloning it first matters, because `parse` then writes the
  // id and the time of opening, and the halls must not share one object.
  for (const id of [GravityChamber, AbilityChamber, Bathroom, TherapyRoom])
    player.business.venue.put(id, (player.business.getVenue(0) ?? expect.fail()).clone().parse({ id, unlockTime: t.platform.now() }));
});
beforeEach(async () => {
  reset();
  // A round 60 makes the costs in the tests easy to read: 59 after one move, 57 after three tiles.
  for (const id of [Step2048, SheepPoint, Pickaxe, ConnectGamePoint]) give(id, 60);
  await sync();
});

/**
 * Pass `MyServer.sdPlayer` as the second argument to look at the other copy of the same hall.
 */
const gameOf = (hall: number, of = player): VenueGame => of.business.getVenue(hall)?.venueGame ?? expect.fail();

test('each move on the board costs a step and brings something', async () => {
  const key = `map2048__${player.playerId}`;
  const board = [
    [2, 2, 0, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
    [0, 0, 0, 0],
  ];
  // The board has to be in storage before the window opens, since the window starts from what it
  // finds there.
  Loader.setLocalStorage(key, toText(board));
  const wnd = await open(Game2048.open());
  const stored = (): number[][] => fromText(Loader.getLocalStorage(key)) ?? expect.fail();
  const swipe = (dx: number, dy: number): void => t.drag(wnd.need('map_node'), dx, dy, 50);

  // Neither swipe may cost anything: 40 is too short to count, and upwards the two chips in the
  // top row cannot move.
  swipe(-40, 0);
  swipe(0, 100);
  await t.run(300);
  expect([calls, own(Step2048), stored()]).toEqual([[], 60, board]);

  const before = [Point2048, 91002, 91003, 91004].map(own);
  // The longer part decides the direction, so -60 against 30 is a swipe to the left, and 2 + 2
  // become 4 in the corner.
  swipe(-60, 30);
  await t.run(300);
  expect([calls, own(Step2048), stored()[0][0]]).toEqual([['UseVenueGameStep'], 59, 4]);
  // The merged chip and one new chip make two.
  expect(stored().flat().filter(Boolean)).toHaveLength(2);
  // Which of the four grows is left open, so the check is just that something did.
  expect([Point2048, 91002, 91003, 91004].map(own)).not.toEqual(before);
  expect(text(wnd, 'count_text')).toMatch(/^59\//);

  wnd.close();
  // The rows alternate between 2 4 2 4 and 4 2 4 2: the board is full and no two neighbours are
  // equal, so no move is possible.
  const stuck = board.map((_, row) => (row % 2 ? [4, 2, 4, 2] : [2, 4, 2, 4]));
  Loader.setLocalStorage(key, toText(stuck));
  const next = await open(Game2048.open());
  // The stuck board is still shown in full while the message announces the new start.
  expect([toasts, next.need('map_node').children.length]).toEqual([['没有可合成的芯片，重置中...'], 16]);
  await t.run(1600);
  WndMgr.close(WndGetReward);
  // The stored board is gone and two fresh chips lie there. Nothing is stored for them yet.
  expect([Loader.getLocalStorage(key), next.need('map_node').children.length]).toEqual([null, 2]);

  // Without steps a swipe sends no request and offers to buy some instead.
  give(Step2048, 0);
  await sync();
  calls.length = 0;
  t.drag(next.need('map_node'), 100, 0, 50);
  expect([calls, WndMgr.isWindowsInStack(WndBuyResDialog)]).toEqual([[], true]);
});

test('a game that closes at midnight says so, and the board stays as it is', async () => {
  const wnd = await open(Game2048.open());
  // The window is already open when the answer turns to false, as it would at midnight.
  const isOpen = vi.spyOn(SDVenue, 'isGameOpen').mockReturnValue(false);
  for (const dx of [100, -100]) t.drag(wnd.need('map_node'), dx, 0, 50);
  // Restored before the check, so that a failure here does not leave the game closed for the tests
  // that follow.
  isOpen.mockRestore();
  expect([calls, toasts]).toEqual([[], Array(2).fill(expect.stringMatching(/^今天不开放，.*周.再来吧$/))]);
});

test('the button in the hall opens the game as soon as the main quest asks for it', async () => {
  class WndHall extends PrefabUIWnd {
    override init(): void {
      // A small window of the test's own carries the button, which is bound to the hall once the
      // prefab is there.
      this.loadUIPrefab('ui/small_game/hall_buttons', (node) => VenueUIBtn_SmallGame.init(node, GravityChamber));
    }
  }
  const isOpen = vi.spyOn(SDVenue, 'isGameOpen').mockReturnValue(false);
  const closed = (await open(WndHall.open())).need('closed');
  expect(closed.active).toBe(true);
  isOpen.mockRestore();
  player.taskMgr.putMainTask(8430, TaskInfo.create({ taskId: 8430 }));
  await sync();
  // The same node is checked as before, so the button has to react to the changed data without the
  // window being opened again.
  expect(closed.active).toBe(false);
});

test('whoever makes 2048 sees it, and then what the board has brought', async () => {
  Loader.setLocalStorage(`map2048__${player.playerId}`, toText([[1024, 1024, 0, 0], ...Array.from({ length: 3 }, () => [0, 0, 0, 0])]));
  const wnd = await open(Game2048.open());
  const chips = (): number[] => wnd.need('map_node').children.map((chip) => chip.get(G2048Block)?.n ?? 0);
  t.drag(wnd.need('map_node'), -100, 0, 50);
  await t.run(1200);
  // The swipe joins 1024 and 1024, and more than a second later the finished chip is still on
  // show.
  expect([toasts, chips()]).toEqual([['已合成2048，重置中...'], expect.arrayContaining([2048])]);
  // This swipe falls into the pause before the reset and must not cost a step, which the single
  // request below proves.
  t.drag(wnd.need('map_node'), 100, 0, 50);
  await t.run(800);
  expect([calls, WndMgr.isWindowsInStack(WndGetReward), chips().length, chips().includes(2048)]).toEqual([
    ['UseVenueGameStep'],
    true,
    2,
    false,
  ]);
});

/** Links whatever can be linked, and answers what is left on the board. */
function linkOne(wnd: LinkGame): number {
  // Tiles without a block drop out, because `flatMap` makes nothing of an empty array.
  const blocks = wnd.need('game_box').children.flatMap((tile) => tile.get(LinkBlock) ?? []);
  // The rules want the whole field of 10 rows and 8 columns, with null where no block lies, as the
  // links run through such gaps.
  const map: Parameters<typeof SDConnectGame.connect>[0] = Array.from({ length: 10 }, () => Array(8).fill(null));
  for (const { row, col, item } of blocks) map[row][col] = item;
  for (const [i, first] of blocks.entries())
    for (const second of blocks.slice(i + 1))
      if (SDConnectGame.connect(map, first, second)) {
        t.tap(first.node);
        t.tap(second.node);
        // The count was taken before the taps, so two are subtracted. A cleared board gives 0,
        // which ends the loop of the caller.
        return blocks.length - 2;
      }
  return blocks.length;
}

test('the link game is played to its end, and what was linked is handed in once', async () => {
  const wnd = await open(LinkGame.open());
  expect([text(wnd, 'status'), text(wnd, 'count_text')]).toEqual(['未开始', expect.stringMatching(/^剩余次数：60\//)]);
  t.tap(wnd.need('btn_start'));
  // The second tap must not start or pay for another round: one request, and 59 left of 60.
  t.tap(wnd.need('btn_start'));
  await t.run(100);
  t.step(40_000);
  expect([calls, own(ConnectGamePoint), text(wnd, 'status')]).toEqual([['UseVenueGameStep'], 59, '30秒']);

  const [first, other] = wnd.need('game_box').children.flatMap((tile) => tile.get(LinkBlock) ?? []);
  t.tap(first.node);
  expect(first.state).toBe(State.PRESS);
  // Tapping the chosen block again lets go of it, and the other one was never touched.
  t.tap(first.node);
  expect([first.state, other.state]).toEqual([State.IDLE, State.IDLE]);

  for (let i = 0; i < 10 && linkOne(wnd); i++) await t.run(500);
  // This snapshot is taken before the time runs out, to show that the hand-in changes the player's
  // data. Afterwards both copies must agree.
  const before = player.stringify(true);
  await t.until(() => text(wnd, 'status') === '未开始', 120_000);
  await t.run(100);
  expect(calls).toEqual(['UseVenueGameStep', 'RecvVenueGameReward']);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  expect(player.stringify(true)).not.toBe(before);
  expect(MyServer.sdPlayer.stringify(true)).toBe(player.stringify(true));

  // The same round is handed in by a direct request once more, and the server has to refuse it.
  const request = { venueId: TherapyRoom, resIdArr: [E_ResId.Diamond], resNumArr: [2] };
  expect((await settled(MyServer.wsClient?.callApi('business/venue/game/RecvVenueGameReward', request)))?.err?.code).toBe(
    E_MsgCode.AlreadyReceived,
  );
});

test('what was linked counts, too, when the game is left', async () => {
  const wnd = await open(LinkGame.open());
  t.tap(wnd.need('btn_start'));
  await t.run(1000);
  // Something must have been linked before leaving, so that there is a gain to hand in.
  linkOne(wnd);
  t.tap(wnd.need('btn_back'));
  // Without an answer it comes with the next login.
  expect(Loader.getLocalStorage(`UNANSWERED_${player.playerId}`)).toContain('RecvVenueGameReward');
  await t.run(100);
  expect([wnd.destroyed, calls]).toEqual([true, ['UseVenueGameStep', 'RecvVenueGameReward']]);
});

test('what was linked before the page ended comes with the next visit', async () => {
  const wnd = await open(LinkGame.open());
  t.tap(wnd.need('btn_start'));
  await t.run(1000);
  linkOne(wnd);
  // With `handIn` silenced on this one window, closing it leaves the gain behind as if the page
  // had ended. Windows opened later have their own, working method.
  vi.spyOn(wnd as unknown as { handIn(): void }, 'handIn').mockReturnValue();
  wnd.close();
  expect(calls).toEqual(['UseVenueGameStep']);
  // The first visit hands in what was left over. The second proves that it does not happen twice.
  for (let visit = 0; visit < 2; visit++) (await open(LinkGame.open())).close();
  expect(calls).toEqual(['UseVenueGameStep', 'RecvVenueGameReward']);
});

/**
 * Waits for an answer while `t` moves time on, rather than by a plain await. It polls for a truthy
 * value, so it suits answers that are objects, not 0, false or an empty string.
 */
async function settled<T>(promise: Promise<T> | undefined): Promise<T | undefined> {
  let result: T | undefined;
  promise?.then((value) => (result = value));
  await t.until(() => result);
  return result;
}

test('nobody hands in more than there was time for, or what the game does not hold', async () => {
  const call = (name: 'UseVenueGameStep' | 'RecvVenueGameReward', more = {}) =>
    settled(MyServer.wsClient?.callApi(`business/venue/game/${name}`, { venueId: TherapyRoom, ...more } as never));
  await call('UseVenueGameStep');
  // The gain is measured against the time since the start, so these 10 s have to be enough for 4
  // diamonds but not for a million.
  await t.run(10_000);
  // One case each for too many, for a resource that this game does not give, for a negative count
  // and for NaN. The last needs a check of its own, because every comparison of size with NaN is
  // false.
  for (const [id, count] of [
    [E_ResId.Diamond, 1_000_000],
    [SuperCrystal, 1],
    [E_ResId.Diamond, -5],
    [E_ResId.Diamond, Number.NaN],
  ])
    expect((await call('RecvVenueGameReward', { resIdArr: [id], resNumArr: [count] }))?.isSucc, `${id} ${count}`).toBe(false);
  const before = player.getRes(E_ResId.Diamond);
  // A modest gain is still accepted, so the refused requests have not used up the hand-in of this
  // round.
  await call('RecvVenueGameReward', { resIdArr: [E_ResId.Diamond], resNumArr: [4] });
  expect(player.getRes(E_ResId.Diamond)).toBe(before + 4);
});

test('tiles fly side by side, three of a kind pay, and a full tray begins anew', async () => {
  // Without a saved map the window has to ask for a new one, which the first check expects.
  gameOf(Bathroom).clearMapMap(true);
  const wnd = await open(WndSheep.open());
  expect(calls).toEqual(['GenerateGame3TilesMap']);
  const game = gameOf(Bathroom);
  const free = (): number[] => game.getMapKeys().filter((index) => SDGame3Tiles.isCanTake(index, game));
  const nodeOf = (index: number): SceneNode => {
    const { row, col, floor } = SDGame3Tiles.calPosByIndex(index, 5, 5);
    // Odd floors are numbered with 5 to a row and even ones with 4: row 2, column 3 is `odd_1_13`
    // on floor 1 and `odd_0_11` on floor 2.
    return wnd.need(`odd_${floor % 2}_${row * (floor % 2 ? 5 : 4) + col}`);
  };
  const set = (index: number, resId: number): unknown => game.getMap(index)?.putValue(E_ItemValueType.ResId, resId);
  const all = free();
  // The first three free tiles become coins and so form the set that pays. The others take 94002
  // to 94004 in turn.
  for (const [i, index] of all.entries()) set(index, i < 3 ? E_ResId.Coin : 94002 + (i % 3));
  await sync();

  const coins = own(E_ResId.Coin);
  t.tap(nodeOf(all[0]));
  // The board is drawn anew while the finger lies on the next tile.
  t.drag(nodeOf(all[1]), 0, 0, 50);
  await t.run(100);
  // Two tiles are in the air at once, so the second tap did not have to wait for the first to
  // land.
  expect([wnd.need('fly_item_bg').children.length, nodeOf(all[0]).active]).toEqual([2, false]);
  await t.until(() => game.temp.size() === 2);
  await t.run(50);
  // The places in the tray are 96 wide, with their middles at 48 and 144.
  expect(wnd.need('sel_item_bg').children.map(({ x }) => x)).toEqual([48, 144]);
  t.tap(nodeOf(all[2]));
  await t.until(() => own(E_ResId.Coin) > coins);
  // The set has left the tray, and three tiles have cost three points, 60 - 3 = 57.
  expect([game.temp.size(), own(SheepPoint)]).toEqual([0, 57]);

  // Seven that do not go together.
  for (let i = 0; i < 7; i++) {
    const [index] = free();
    // Each tile in the tray gets a kind of its own, so the new one can never complete a set and
    // the tray fills up to seven.
    for (const cell of game.getTempValues()) cell.putValue(E_ItemValueType.ResId, 100 + cell.id);
    set(index, 94002);
    await sync();
    t.tap(nodeOf(index));
    await t.run(1500);
  }
  // The full tray is emptied at once and the board hidden. It comes back after the pause below.
  expect([toasts, game.temp.size(), wnd.need('square_bg').active]).toEqual([['挑战失败，关卡重置中...'], 0, false]);
  await t.run(2000);
  expect(wnd.need('square_bg').active).toBe(true);
});

test('each blow costs a pickaxe, and only open ground can be dug', async () => {
  const wnd = await open(WndMining.open());
  expect([calls, text(wnd, 'current_deep')]).toEqual([['GenerateGameMiningMap'], '1m']);
  const cells = wnd.need('ground').children;
  // This cell is not next to open ground, so the request for the map stays the only one.
  t.tap(cells[20]);
  await t.run(50);
  expect(calls).toHaveLength(1);
  gameOf(AbilityChamber)
    .getMap(2)
    ?.parse({ id: 2, value: { [E_ItemValueType.GridType]: 1, [E_ItemValueType.ResId]: SuperCrystal, [E_ItemValueType.Num]: 7 } });
  await sync();
  const before = own(SuperCrystal);
  t.tap(cells[2]);
  // The second tap on the same cell is ignored, as 59 pickaxes and a single gain of 7 show.
  t.tap(cells[2]);
  await t.run(50);
  expect([calls.at(-1), own(Pickaxe), own(SuperCrystal)]).toEqual(['DigGameMining', 59, before + 7]);
  // The data are ahead of the display: the cell is gone and the crystals are booked, while the
  // label shows the old number until the animation is over.
  expect([text(wnd, 'energy_num'), gameOf(AbilityChamber, MyServer.sdPlayer).getMap(2)]).toEqual([`${before}`, null]);
  await t.run(800);
  expect(text(wnd, 'energy_num')).toBe(`${before + 7}`);
});

test('the machine turns crystals into what components are made of', async () => {
  // One turn costs 10, so 15 are enough for a single turn but not for ten.
  give(SuperCrystal, 15);
  await sync();
  const wnd = await open(WndMiningComponentUpgrade.open());
  t.tap(wnd.need('btn_tenth'));
  expect([toasts, calls]).toEqual([['能源晶石不足，快去挖矿采集吧'], []]);
  t.tap(wnd.need('btn_once'));
  t.tap(wnd.need('btn_once'));
  await t.run(100);
  // Two taps have paid once, 15 - 10 = 5. The 20 stones are held already, though the label still
  // counts up from 0.
  expect([calls, own(SuperCrystal), own(EnergyStone), text(wnd, 'point_box/num')]).toEqual([['AbilityGetRes'], 5, 20, '0']);
  await t.run(1400);
  expect(text(wnd, 'point_box/num')).toBe('20');
});

test('a component asks for points that are held and for materials that are paid', async () => {
  const wnd = await open(WndComponentDetail.open(GravityChamber, 1));
  const tap = async (): Promise<void> => {
    t.tap(wnd.need('btn_upgrade'));
    await t.run(100);
  };
  expect([text(wnd, 'level'), text(wnd, 'btn_word')]).toEqual(['0级', '激 活']);
  // Both are missing at first, and the first message is about the points. Once those are there,
  // the second tap complains about the materials.
  give(Point2048, 0);
  give(91002, 0);
  await sync();
  await tap();
  give(Point2048, 100);
  await sync();
  await tap();
  expect([toasts, calls]).toEqual([['未达到升级条件', '资源不足'], []]);
  give(91002, 12);
  await sync();
  await tap();
  // Of the 12 materials 10 are spent, while the 100 points are merely required and stay.
  expect([calls, own(91002), own(Point2048)]).toEqual([['LevelUpVenueComponent'], 2, 100]);
  expect([text(wnd, 'level'), text(wnd, 'btn_word'), text(wnd, 'add_list/now')]).toEqual(['1级', '升 级', '+400']);
});

// Opening days run from 1 to 7 with Sunday as 7, while today is counted from 0 for Sunday to 6. On
// Saturday, 6, Monday belongs to the next week, but on Sunday, 0, it is simply Monday.
test.each([
  [[1, 3, 5], 2, '周三'],
  [[1, 3, 5], 6, '下周一'],
  [[1, 3, 5], 0, '周一'],
  [[7], 6, '周日'],
])('open on %j, today is %i: %s', (weekdays, today, text) => {
  expect(nextOpenDay(weekdays, today)).toBe(text);
});
