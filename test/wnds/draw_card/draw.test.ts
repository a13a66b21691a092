/*
 * Plays through the card draws, the party, the wheel and the poster against a test server, and
 * checks both the stock and what the screens say about it. Tests change the player through change,
 * open a window, tap and let game time run until the server's reply has been shown. Player data,
 * the seen marks and the server's switches for delays and refusals are shared by the whole run, so
 * a test sets what it depends on and puts the server's switches back. Small helpers for prizes and
 * rankings are checked directly with made-up values.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AudioMgr } from '../../../src/api/audio/AudioMgr';
import { ISync } from '../../../src/api/event/ISync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDMainQuest } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import {
  E_CardPoolType,
  E_GameFeature,
  E_LuckDrawCount,
  E_MutualExclusionWnd,
  E_ResId,
  E_RewardType,
  E_SyncEvent,
  E_TaskType,
} from '../../../src/shared/enums';
import { WndGetHeroReward } from '../../../src/wnds/com/WndGetHeroReward';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { sortOut } from '../../../src/wnds/draw_card/drawn';
import { drawInfo, entriesOf, featuredOf, poolRow } from '../../../src/wnds/draw_card/pools';
import { WndBuyDrawCoupon } from '../../../src/wnds/draw_card/WndBuyDrawCoupon';
import { WndDrawCardMain } from '../../../src/wnds/draw_card/WndDrawCardMain';
import { WndDrawCardResult } from '../../../src/wnds/draw_card/WndDrawCardResult';
import { WndDrawPartyMain } from '../../../src/wnds/draw_card/WndDrawPartyMain';
import { neededForRank, trimRanking, WndDrawPartyRank } from '../../../src/wnds/draw_card/WndDrawPartyRank';
import { WndDrawSubSelect } from '../../../src/wnds/draw_card/WndDrawSubSelect';
import { WndFeastHeroPost } from '../../../src/wnds/draw_card/WndFeastHeroPost';
import { WndLuckyTurntable } from '../../../src/wnds/draw_card/WndLuckyTurntable';
import { held } from '../../../src/wnds/kit/amounts';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { saleTime } from '../../support/saleTime';
import { openWindow, textOf } from '../../support/screens';
import { DEVELOPED } from '../../support/server';
import { signedIn } from '../../support/signedIn';

const { t, server, change } = await signedIn(DEVELOPED);
const { sdPlayer } = MyServer;

afterEach(() => WndMgr.clear());

/**
 * One weapon is new, the other came again and was turned into 20 pieces. Both count as drawn
 * weapons, so 1004 and 1002 are shown while item 30202 is left out.
 */
const weapons = { weapon: { idArr: [1004] }, res: { idArr: [30202], numArr: [20], weaponIdArr: [1002], weaponPieceNumArr: [20] } };
/**
 * Hero 1001 came twice, 10 pieces each time, which makes 20. With 20 of item 11001 in the reward
 * they are explained by the hero and hidden; with only 5 they stay on the list as an item of their
 * own.
 */
const heroes = (idArr: number[], numArr: number[]) => ({ res: { idArr, numArr, heroIdArr: [1001, 1001], heroPieceNumArr: [10, 10] } });
test.each([
  ['a weapon that came again is shown, its pieces are not', true, weapons, [1004, 1002], []],
  ['weapons as often as they came', true, { res: { weaponIdArr: [1002, 1002], weaponPieceNumArr: [5, 5] } }, [1002, 1002], []],
  ['a hero once', false, heroes([11001, 1025], [20, 500]), [1001], [1025]],
  ['pieces that were drawn as such are items', false, heroes([11002], [5]), [1001], [11002]],
  ['too few to stand for the hero', false, heroes([11001], [5]), [1001], [11001]],
  ['nothing', true, {}, [], []],
])('what a draw brought: %s', (_name, isWeapon, reward, stars, items) => {
  const drawn = sortOut({ reward }, isWeapon);
  expect([drawn.stars, drawn.items.map(({ id }) => id)]).toEqual([stars, items]);
});

test('the price of a draw, and coupons that are bought before it', async () => {
  const wnd = WndDrawCardMain.open();
  await t.run(600);
  // A price is read as its text and its colour: enough green in it means the player can pay, too
  // little marks a price he cannot afford.
  const prices = (): string[] =>
    ['btn_one', 'btn_ten'].map(
      (name) => `${textOf(wnd.need(name), 'consume_num')} ${NodeUtils.need(wnd.need(name), 'consume_num').color.g > 200}`,
    );
  // Nine coupons with a free draw show that the free one changes the single button alone and does
  // not count towards the ten.
  const cases: [coupons: number, free: number][] = [
    [10, 0],
    [9, 1],
    [0, 1],
    [0, 0],
  ];
  const seen: string[][] = [];
  for (const [coupons, free] of cases) {
    // The window stays open throughout, so the prices must follow the changed data by themselves.
    await change((one) => {
      one.putRes(E_ResId.DrawCoupon, coupons);
      const info = one.luckDrawMgr.getLuckDrawInfo(E_CardPoolType.Normal);
      if (info) info.freeDrawCount = free;
    });
    seen.push(prices());
  }
  expect(seen).toEqual([
    ['x1 true', 'x10 true'],
    ['免 费 true', 'x10 false'],
    ['免 费 true', 'x10 false'],
    ['x1 false', 'x10 false'],
  ]);

  await change((one) => {
    one.putRes(E_ResId.DrawCoupon, 3);
    // Three coupons are there and ten are needed, so seven have to be bought. The diamonds cover
    // exactly these seven and one more, which is why 1 diamond and 0 coupons are left after the
    // draw.
    one.putRes(E_ResId.Diamond, 7 * poolRow(E_CardPoolType.Normal).expendDiamond + 1);
  });
  seenMarks.skipDraw.text = '1';
  const played = vi.spyOn(AudioMgr, 'playEffect');
  // Who wants to be asked no more, and then says no, has agreed to nothing.
  for (const names of [['check_layout', 'btn_cancel'], ['btn_buy']]) {
    t.tap(wnd.need('btn_ten'));
    await t.run(500);
    for (const name of names) t.tap(openWindow(WndBuyDrawCoupon).need(name));
  }
  await t.run(800);
  expect([held(E_ResId.Diamond), held(E_ResId.DrawCoupon), drawInfo(E_CardPoolType.Normal).totalDrawCount]).toEqual([1, 0, 10]);
  // Ten draws earn ten points, kept both as the integral and as an item.
  expect([sdPlayer.luckDrawMgr.heroDrawIntegral, held(E_ResId.NormalHeroLuckDrawPoint)]).toEqual([10, 10]);

  const reveal = openWindow(WndDrawCardResult);
  // With the mark for skipping set, the chest must not be heard.
  expect(played).not.toHaveBeenCalledWith('open_chest');
  played.mockRestore();
  // What was drawn is left to the server, so the single reveal may or may not be up. It is passed
  // only when it is there.
  if (reveal.need('get_weapon_show').active) t.tap(reveal.need('btn_pass'));
  await t.run(500);
  expect(textOf(reveal, 'point_num')).toBe('+10');
  // The integral is already 10 in the data, yet the screen behind keeps 0/100 while the result is
  // open. It moves to 10/100 after the result has closed.
  expect(textOf(wnd, 'select_num')).toBe('0/100');
  t.tap(reveal.need('result_box'));
  await t.run(1000);
  expect([WndMgr.isWindowsInStack(WndDrawCardResult), textOf(wnd, 'select_num')]).toEqual([false, '10/100']);
});

test.each([
  ['as many as the quest wants', 10, 'btn_ten'],
  ['too few', 9, 'btn_one'],
])('whoever is to draw ten heroes and has coupons, %s, sees the hand at one button', async (_, coupons, button) => {
  await change((one) => one.putRes(E_ResId.DrawCoupon, coupons));
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.DrawCardCount, target: 10 });
  // The guide is shared state, so it is put into the quest by hand and has to be given up at the
  // end, or the next test would still run inside it.
  assign(GuideWeak, { inGuide: true, taskConfig: quest });
  const wnd = WndDrawCardMain.open();
  await t.run(400);
  // The registry of nodes is not tied to one window, so entries from elsewhere are filtered out
  // before counting the buttons that serve the quest.
  const serving = [...weakNodes].filter((entry) => NodeUtils.isChildOf(entry.node, wnd) && servesQuest(entry, quest));
  expect(serving.map(({ node }) => node.name)).toEqual([button]);
  GuideWeak.giveUp();
});

test('a draw that is refused leaves everything as it was; nobody gets into a pool that is not there', async () => {
  await change((one) => one.luckDrawMgr.removeLuckDrawInfo(E_CardPoolType.Special2));
  const wnd = WndDrawCardMain.open(E_CardPoolType.Special2);
  await t.run(400);
  // The pool was asked for but is gone: its tab is hidden and the first one is selected instead.
  expect([wnd.need('btn_7').active, wnd.need('btn_1/clicked').active]).toEqual([false, true]);
  // One call of this API will be refused. The map is cleared afterwards so that later draws are
  // answered as usual.
  server.trouble.refusals.set('luck_draw/LuckDrawCard', 1);
  wnd.reqForDraw(E_LuckDrawCount.OneDraw);
  await t.run(400);
  server.trouble.refusals.clear();
  expect(WndMgr.isWindowsInStack(WndDrawCardResult)).toBe(false);
});

test('guaranteed prizes come after so many draws without one', async () => {
  const pool = E_CardPoolType.FeastHero;
  const { pityNum, expendItem } = poolRow(pool);
  await change((one) => {
    one.putRes(expendItem, pityNum);
    // The counter stands one short of the limit, so the very next draw has to be the guaranteed
    // one.
    const info = one.luckDrawMgr.getLuckDrawInfo(pool);
    if (info) info.drawCardCount = pityNum - 1;
  });
  const reply = await new Promise<number>((done) => {
    // The API is called without a window to get at the raw prize id. A reply without a prize
    // becomes 0, which is no featured id, so the check below fails.
    MyServer.wsClient
      ?.callApi('luck_draw/LuckDrawCard', { cardPoolType: pool, drawCountType: 1 })
      .then(({ res }) => done(res?.drawResult?.[0] ?? 0));
    // The reply needs game time to arrive, so time has to run while the promise is still open.
    t.run(300);
  });
  expect([featuredOf(pool).some(({ id }) => id === reply), drawInfo(pool).drawCardCount]).toEqual([true, 0]);
});

const entries = (...list: [rank: number, score: number][]) => list.map(([rank, score]) => ({ rank, score }));
test('the ranking of a party: places that count, the podium, and what is missing to be on the list', async () => {
  const ranks = (...list: number[]): number[] =>
    trimRanking(entries(...list.map((rank): [number, number] => [rank, 1]))).map(({ rank }) => rank);
  // Behind the first place, 101, 150 and 200 drop out, whereas 120 stays when it heads the list.
  // An empty list stays empty.
  expect([ranks(1, 101, 150, 200), ranks(120, 2, 3, 4, 5), ranks()]).toEqual([[1], [120, 2, 3, 4, 5], []]);
  // The last listed score is 40 and the player has 15, so 25 are missing. While the list of two
  // still has room, or is empty, a single point is enough.
  expect([neededForRank(entries([1, 50], [2, 40]), 2, 15), neededForRank(entries([1, 50]), 2, 15), neededForRank([], 0, 0)]).toEqual([
    25, 1, 1,
  ]);

  // The board has an entry for three places, but with these scores only the first is taken and the
  // other two are shown as vacant. A rank of 0 stands for a player who is not on the list.
  const board = entries([1, 1500], [2, 90], [3, 1200]);
  const wnd = WndDrawPartyRank.open(E_CardPoolType.FeastHero, board, { rank: 0, score: 0 });
  await t.run(400);
  expect([1, 2, 3].map((place) => textOf(wnd.need(`rank_${place}`), 'num'))).toEqual(['1500', '虚位以待', '虚位以待']);
  expect([textOf(wnd.need('board_me'), 'rank_place'), wnd.need('reach_tip_list').active]).toEqual(['未上榜', true]);
});

test('a party counts down to the sure prize with each draw', async () => {
  await change((one) => one.putRes(E_ResId.FeastHeroCoupon, 10));
  const wnd = WndDrawPartyMain.open(E_CardPoolType.FeastHero);
  await t.run(600);
  const { pityNum } = poolRow(E_CardPoolType.FeastHero);
  expect(textOf(wnd, 'count')).toBe(`${pityNum - drawInfo(E_CardPoolType.FeastHero).drawCardCount}`);
  t.tap(wnd.need('btn_10'));
  await t.run(600);
  // The expected count is worked out again from the data, not as ten less than before, because a
  // big prize among the ten sets the counter back.
  expect([textOf(wnd, 'count'), held(E_ResId.FeastHeroCoupon)]).toEqual([
    `${pityNum - drawInfo(E_CardPoolType.FeastHero).drawCardCount}`,
    0,
  ]);
});

test('the wheel turns once for ten prizes and stops at the first; without the animation they come at once', async () => {
  await change((one) => one.putRes(E_ResId.LuckyWheelCoupon, 21));
  seenMarks.skipTurntable.text = '0';
  const wnd = WndLuckyTurntable.open();
  await t.run(500);
  t.tap(wnd.need('btn_10'));
  // Taps during the turn, this one and the one four seconds later, must cost nothing: 21 coupons
  // less 10 leaves 11.
  t.tap(wnd.need('btn_1'));
  await t.run(4000);
  t.tap(wnd.need('btn_1'));
  await t.run(300);
  expect([WndMgr.isWindowsInStack(WndGetReward), held(E_ResId.LuckyWheelCoupon)]).toEqual([false, 11]);
  await t.run(1200);
  // The wheel has to stop on a multiple of 45 degrees. As 1800 is 40 times 45, adding it leaves
  // the remainder alone, but keeps a backward turn of up to 1800 degrees from giving a negative
  // one or -0.
  expect([WndMgr.isWindowsInStack(WndGetReward), (wnd.need('wheel').angle + 1800) % 45]).toEqual([true, 0]);
  WndMgr.close(WndGetReward);
  await t.run(300);
  // This tap switches the animation off, so the next ten prizes appear within half a second and
  // bring the coupons from 11 to 1.
  t.tap(wnd.need('skip_bg'));
  await t.run(300);
  t.tap(wnd.need('btn_10'));
  await t.run(500);
  expect([WndMgr.isWindowsInStack(WndGetReward), held(E_ResId.LuckyWheelCoupon)]).toEqual([true, 1]);
});

test('a look that came again from the wheel tells what it became', async () => {
  // The skin is looked up in the pool, so the test does not depend on a fixed id. A result without
  // any reward has to give 0.
  const skin = entriesOf(E_CardPoolType.LuckyWheel).find(({ rewardType }) => rewardType === E_RewardType.PlayerSkin)?.rewardId ?? 0;
  expect([WndLuckyTurntable.isRepeatSkin({ reward: { res: { playerSkinIdArr: [skin] } } }), WndLuckyTurntable.isRepeatSkin({})]).toEqual([
    skin,
    0,
  ]);
});

test('a hero of choice takes his integral off the recruiting screen at once', async () => {
  await change(({ luckDrawMgr }) => (luckDrawMgr.heroDrawIntegral = 120));
  const wnd = WndDrawCardMain.open();
  await t.run(400);
  const before = textOf(wnd, 'select_num');
  const choice = WndDrawSubSelect.open();
  await t.run(400);
  // Taking a hero costs 100 of the integral, so 120/100 becomes 20/100 on the screen that was open
  // underneath.
  t.tap(NodeUtils.need(choice.need('camp_list').children[0], 'btn_take'));
  await t.run(400);
  expect([before, textOf(wnd, 'select_num')]).toEqual(['120/100', '20/100']);
  // Nothing tells who it is before he steps on the stage.
  expect([WndGetReward, WndGetHeroReward].map((one) => WndMgr.isWindowsInStack(one))).toEqual([false, true]);
});

test('a poster waits for the button of the activities, and comes once a day', async () => {
  await change((one) => one.guideMgr.putFeatureUnlockLog(E_GameFeature.AllActivity, 1));
  saleTime();
  // One round of the check: the seen mark is emptied, the poster is offered its turn, and it is
  // closed again so that the next round starts without it.
  const turn = async (): Promise<boolean> => {
    seenMarks.sale.text = '';
    ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, E_MutualExclusionWnd.FeastHero);
    await t.run(300);
    const isThere = WndMgr.isWindowsInStack(WndFeastHeroPost);
    WndMgr.close(WndFeastHeroPost);
    return isThere;
  };
  WndFeastHeroPost.startCheck();
  WndFeastHeroPost.startCheck();
  const seen = [await turn()];
  // Listeners reply by writing into the array they are handed. Until this one says that the button
  // is visible, the poster does not come.
  ISync.on(E_SyncEvent.MansionActivityBtnVisible, WndMgr.gameRunNode, (answer) => void (answer[0] = true));
  seen.push(await turn(), await turn());
  // Starting the check again does not bring the poster back: of the four rounds, only the first
  // after the button's answer shows it.
  WndFeastHeroPost.startCheck();
  expect([...seen, await turn()]).toEqual([false, true, false, false]);
});

test('coupons are not bought a second time when they have come since the player was asked', async () => {
  await change((one) => {
    one.putRes(E_ResId.Diamond, 5000);
    one.putRes(E_ResId.DrawCoupon, 3);
  });
  const before = held(E_ResId.Diamond);
  const wnd = WndDrawCardMain.open();
  await t.run(600);
  // The first purchase is sent after 500 ms and answered 1200 ms later, at about 1700. The second
  // question opens at about 600, when the coupons are still missing, and is agreed to at about
  // 1900, when they have come.
  server.trouble.delayMs = 1200;
  for (const wait of [500, 1300]) {
    t.tap(wnd.need('btn_ten'));
    await t.run(wait);
    t.tap(openWindow(WndBuyDrawCoupon).need('btn_buy'));
    await t.run(100);
  }
  await t.run(4000);
  server.trouble.delayMs = 0;
  const price = 7 * poolRow(E_CardPoolType.Normal).expendDiamond;
  // Seven coupons are paid for once, although the player said yes twice.
  expect([before - held(E_ResId.Diamond), held(E_ResId.DrawCoupon)]).toEqual([price, 0]);
});
