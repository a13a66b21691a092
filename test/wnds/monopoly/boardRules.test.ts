/*
 * Checks the rules behind the board's windows, largely by handing chosen data to the functions
 * they use and comparing what comes back. The raid is the exception: its window really opens and
 * gets a prepared answer from the server. The player is new for each test, but the configuration,
 * page state and spies are shared, so a test that changes them puts them back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { type CDDeviceArea, CDMiniWorldLimitAct, CDMiniWorldQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Device, GameReward, TaskInfo } from '../../../src/data/struct';
import { SMGChess } from '../../../src/data/struct_monopoly';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { answerWith } from '../../../src/samples/server';
import { E_BIZVenueType, E_MiniWorldAction, E_MiniWorldCellType, E_MiniWorldConfig, E_ResId } from '../../../src/shared/enums';
import { CEMiniWorldBoard } from '../../../src/shared/excel_extend/board';
import { businessHooks } from '../../../src/wnds/business/data/businessHooks';
import { E_MGWalkZone, MGCustomer, walkAbleMap } from '../../../src/wnds/monopoly/data/MGCustomer';
import { shorten } from '../../../src/wnds/monopoly/data/wander';
import { getDiceUploadParam } from '../../../src/wnds/monopoly/hud/diceLayer';
import { starTier } from '../../../src/wnds/monopoly/MonopolyItemUtils';
import { HuntDeck, TREASURES } from '../../../src/wnds/monopoly/ui/hunt';
import { WndMonopolyBattle } from '../../../src/wnds/monopoly/ui/WndMonopolyBattle';
import { WndMonopolyBattleMain } from '../../../src/wnds/monopoly/ui/WndMonopolyBattleMain';
import { dailyTasks } from '../../../src/wnds/monopoly/ui/WndMonopolyDailyTask';
import { logText } from '../../../src/wnds/monopoly/ui/WndMonopolyLog';
import { tierToShow } from '../../../src/wnds/monopoly/ui/WndMonopolyPassport';
import { eventText } from '../../../src/wnds/monopoly/ui/WndMonopolyRandomEvent';
import { sortedDevices } from '../../../src/wnds/monopoly/ui/WndMonopolyWorldView';
import { pages } from '../../../src/wnds/utils/pages';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
t.step();
loadTables();
/**
 * Keeps warnings out of the output and records them, which the test of the texts relies on.
 */
const warned = vi.spyOn(console, 'warn').mockImplementation(() => {});

beforeEach(() => {
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  WndMgr.clear();
});

test('only the kind that the server has chosen is found three times in a hunt', () => {
  const lengths = new Set<number>();
  for (let hunt = 0; hunt < 1000; hunt++) {
    // The remainder gives each of the three kinds its turn as the winner.
    const winner = TREASURES[hunt % 3];
    const deck = new HuntDeck(winner);
    let cards = 0;
    for (; !deck.isOver; cards++) deck.draw();
    lengths.add(cards);
    expect(TREASURES.filter((kind) => deck.count(kind) > 2)).toEqual([winner]);
    const rest = deck.rest();
    // Drawn and remaining cards together are the whole deck, 3, 4 and 5 of the kinds. Whoever
    // wins, the deck has to keep this make-up, or the cards shown at the end would give away the
    // choice.
    expect(TREASURES.map((kind) => deck.count(kind) + rest.filter((one) => one === kind).length)).toEqual([3, 4, 5]);
  }
  // Three winning cards in a row end a hunt after 3 draws. The longest one first draws two of each
  // other kind, 2 + 2 + 3 = 7. A thousand hunts are enough for each length in between to turn up.
  expect([...lengths].sort()).toEqual([3, 4, 5, 6, 7]);
});

// The answer names the opponent separately, so the list beside it may be empty, may hold the
// opponent twice or may leave the opponent out. The roulette has to end on `p0` in all three
// cases.
test.each([
  { name: 'alone', others: [] },
  { name: 'listed twice', others: ['p0', 'p0'] },
  { name: 'among others', others: ['p1', 'p2', 'p3'] },
])('the roulette of a raid finds an opponent who is $name', async ({ others }) => {
  const opponent = { playerId: 'p0' };
  const otherPlayer = others.map((playerId) => ({ playerId, nickname: playerId, avatar: 1, avatarFrame: 1, title: 1 }));
  answerWith({ 'mini_world/MWPVPChallenge': { hasDefend: true, opponent, otherPlayer } });
  // Replaces the battle window, so the call that would open it marks the end of the roulette and
  // its arguments can be read.
  const fight = vi.spyOn(WndMonopolyBattle, 'open').mockReturnThis();
  WndMonopolyBattleMain.open(SMGChess.create());
  await t.until(() => fight.mock.calls.length, 20_000);
  expect(fight.mock.calls[0].slice(0, 2)).toMatchObject([opponent, true]);
  fight.mockRestore();
});

test('walkers take no detours, and their clock is slow while nobody looks', () => {
  const { Z1, Z2, Z4, T14, T23, T34 } = E_MGWalkZone;
  // Z4 is left out, since T14 and T34 can follow each other directly. The other stops are needed
  // and keep their order.
  expect(shorten(walkAbleMap, [Z1, T14, Z4, T34, T23, Z2])).toEqual([Z1, T14, T34, T23, Z2]);

  const { cusMgr } = MGCustomer;
  // Measures how far the walkers' clock gets in 300 frames, which are 5000 ms at 60 frames a
  // second.
  const passed = (): number => {
    const start = cusMgr.runTime;
    for (let frame = 0; frame < 300; frame++) {
      t.step();
      MGCustomer.step();
    }
    return Math.round(cusMgr.runTime - start);
  };
  // With the board closed the clock runs at a third of its speed, 5000 / 3 = 1667. An open board
  // gives the full time, and a battle that holds it stops the clock even then.
  expect(passed()).toBe(1667);
  const isOpen = vi.spyOn(pages.board, 'isOpen', 'get').mockReturnValue(true);
  expect(passed()).toBe(5000);
  const isHeld = vi.spyOn(businessHooks, 'isHeldByBattle').mockReturnValue(true);
  expect(passed()).toBe(0);
  isOpen.mockRestore();
  isHeld.mockRestore();
});

test('stars, devices and tiers are shown where the player has to go on', () => {
  expect([0, 1, 3, 4, 9, 20].map(starTier)).toEqual([1, 1, 1, 2, 3, 3]);

  const { sdPlayer } = MyServer;
  const venueId = E_BIZVenueType.FightHall;
  const venue = sdPlayer.business.getVenue(venueId);
  const param = [1, 2, 3];
  // Device 1 gets two of the three entries in `param`, device 2 none and device 3 all of them. The
  // expected order 2, 1, 3 therefore puts the least complete device first.
  for (const [id, unlockTime] of [{ 1: 1, 2: 1 }, {}, { 1: 1, 2: 1, 3: 1 }].entries())
    venue?.putDevice(id + 1, Device.create({ id: id + 1, unlockTime }));
  expect(sortedDevices({ venueId, param } as unknown as CDDeviceArea, 1).map(({ id }) => id)).toEqual([2, 1, 3]);

  const tiers = CDMiniWorldLimitAct.dataMap.getValues();
  const { limitActivity } = sdPlayer.miniWorldMgr;
  // The points reach exactly the third tier, and the rewards of the first two are taken. Index 2
  // is then the first with something to collect; once that is taken too, the view moves on to
  // index 3.
  limitActivity.activityIntegral = tiers[2].point;
  for (const { id } of tiers.slice(0, 2)) limitActivity.putPassportFreeRewardLog(id, true);
  expect(tierToShow(tiers)).toBe(2);
  limitActivity.putPassportFreeRewardLog(tiers[2].id, true);
  expect(tierToShow(tiers)).toBe(3);
});

test('a daily task opens when those before it are done, taken or not', () => {
  const { dailyTask } = MyServer.sdPlayer.miniWorldMgr;
  const [first, second, third] = [10, 20, 30].map((id) => CDMiniWorldQuest.getData(id) as CDMiniWorldQuest);
  // Writes all three tasks on each call, with the value at its target or at 0, so one call leaves
  // nothing behind for the next.
  const locks = (...done: CDMiniWorldQuest[]): boolean[] => {
    for (const [i, { questId: taskId, target }] of [first, second, third].entries())
      dailyTask.putDailyTask(i + 1, TaskInfo.create({ taskId, value: done.some((one) => one.questId === taskId) ? target : 0 }));
    return dailyTasks().map(({ isLocked }) => isLocked);
  };
  // With only the second task done, the second and third both stay locked, because the first is
  // still open. Nothing here marks a reward as taken, so being done is enough to unlock the next.
  expect([locks(), locks(first), locks(second), locks(first, second)]).toEqual([
    [false, true, true],
    [false, false, true],
    [false, true, true],
    [false, false, false],
  ]);
});

test('texts of events and of what others did', () => {
  const bag = GameReward.create({ res: { [E_ResId.Coin]: 12 } });
  // Each `&&` becomes the icon and amount with the colour tag opened, while the closing tag comes
  // from the text itself. The `\1` demands that both places are filled alike.
  expect(eventText('捡到 &&</color>，&&</color>！', bag)).toMatch(/^捡到 (<img src=\d+\/><color=#e9653c>12)<\/color>，\1<\/color>！$/);
  expect(eventText('什么都没有', null)).toBe('什么都没有');

  const text = (action: number, actionParam = 0): string => logText({ action, actionParam, resNumArr: [5] });
  expect(text(E_MiniWorldAction.PVP, 1)).toContain('成功');
  expect(text(E_MiniWorldAction.PVP)).toContain('打跑了');
  // Earlier tests may have warned as well, so the count starts anew for the unknown action 99,
  // which has to give an empty text and one warning.
  warned.mockClear();
  expect([text(99), warned.mock.calls.length]).toEqual(['', 1]);
});

test('a test roll leads on to the next cell of its kind', () => {
  const board = 2;
  const cells = CEMiniWorldBoard.cellTypeMap.get(board)?.get(E_MiniWorldCellType.Start)?.getKeys();
  const count = CEMiniWorldBoard.bord.get(board)?.size() ?? 0;
  // Just the fields that the function reads are supplied, and the cast to `never` lets this
  // partial board through.
  const steps = (cellNum: number) => getDiceUploadParam(3, { id: board, curChess: { standBlock: { cellNum } } } as never);
  E_MiniWorldConfig.Test_Cell_Type = E_MiniWorldCellType.Start;
  expect(cells).toEqual([1]);
  // The only start cell is 1. From two cells before the end the way is one to the last but one,
  // one to the last and one to the start, so 3. Standing on it already, the roll leads a whole
  // round on and not 0 steps.
  expect([steps(count - 2), steps(1)]).toEqual([
    { multiple: 3, testDiceNumArr: [3] },
    { multiple: 3, testDiceNumArr: [count] },
  ]);
  // At 0 no test roll is asked for, and `testDiceNumArr` is absent altogether. This also puts the
  // shared configuration back.
  E_MiniWorldConfig.Test_Cell_Type = 0;
  expect(steps(1)).toEqual({ multiple: 3 });
});
