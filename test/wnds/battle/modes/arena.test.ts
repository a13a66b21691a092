/*
 * Plays the arena through its windows and a test server: the ranking, a duel with its reward and
 * record, tickets, the choice of rivals, reward bands and the change of the week. The helpers from
 * modePlayer open and tap windows, call the server and change the player through give, and the
 * tests then compare labels on the screen with the state of role. That one role and server serve
 * all the tests, so a test sets the counts and resources it relies on.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../../src/api/event/IAsync';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../../src/api/timer/E_Timer';
import { assign } from '../../../../src/api/utils/assign';
import { MyServer } from '../../../../src/data/MyServer';
import type { Player } from '../../../../src/data/struct';
import { E_AsyncEvent, E_BuyItemType, E_HeroConfigId, E_RedPointType, E_ResId } from '../../../../src/shared/enums';
import { SDExpendItem } from '../../../../src/shared/server_data/SDExpendItem';
import { SDPlayer } from '../../../../src/shared/server_data/SDPlayer';
import { ShowArenaUtils } from '../../../../src/wnds/battle/arena/ShowArenaUtils';
import { WndArenaBattle } from '../../../../src/wnds/battle/arena/WndArenaBattle';
import { WndArenaMain } from '../../../../src/wnds/battle/arena/WndArenaMain';
import { WndArenaRecord } from '../../../../src/wnds/battle/arena/WndArenaRecord';
import { WndArenaResult } from '../../../../src/wnds/battle/arena/WndArenaResult';
import { WndArenaRewardInfo } from '../../../../src/wnds/battle/arena/WndArenaRewardInfo';
import { WndArenaVS } from '../../../../src/wnds/battle/arena/WndArenaVS';
import { WndShowRankLevel } from '../../../../src/wnds/battle/arena/WndShowRankLevel';
import { RedPointUtils } from '../../../../src/wnds/utils/RedPointUtils';
import { modePlayer } from '../../../support/modes';
import { cellsOf, part, textOf } from '../../../support/screens';

const { t, role, server, give, find, shown, tap, backTo, call, enter, fightUntil, lastTip } = await modePlayer();
const { SunWuKong, CaoCao, YaDianNa } = E_HeroConfigId;

/**
 * Goes from the main window to the choice of rivals and takes the third one. It doesn't wait for
 * the battle, because one caller expects the challenge to be turned down.
 */
async function challenge(main: WndArenaMain): Promise<void> {
  await tap(main.need('btn_tiaozhan'));
  const choice = await shown(WndArenaVS);
  await tap(part(choice.need('opponent_list').children[2], 'btn_vs'));
}

test('without ranks the window closes, with those of an earlier visit it shows them', async () => {
  server.trouble.refusals.set('pvp/PVPGetRank', 1);
  WndArenaMain.open();
  await t.run(1500);
  expect([find(WndArenaMain), lastTip()]).toEqual([null, '竞技场信息载入失败']);
  // Stands for the list of an earlier visit. The entry has no player, so a general title takes the
  // place of the name, and as the first rank has its own spot, a list of one leaves view_bg
  // without cells.
  ShowArenaUtils.rankList = [{ rank: 1, score: 77 }];
  WndArenaMain.open();
  const main = await shown(WndArenaMain);
  expect([textOf(main, 'rank_1/player_name'), textOf(main, 'rank_1/points/num'), cellsOf(main.need('view_bg'))]).toEqual([
    '馆长',
    '77',
    [],
  ]);
});

test('a ranking that is refused once is asked for again', async () => {
  ShowArenaUtils.init();
  server.trouble.refusals.set('pvp/PVPGetRank', 1);
  WndArenaMain.open();
  await t.run(100);
  // The server gives in only after the window has opened and been refused, so a number can appear
  // only if the window asks once more by itself.
  server.trouble.refusals.clear();
  expect(textOf(await shown(WndArenaMain), 'rank_1/points/num')).not.toBe('');
});

test('a duel from the hall to its reward, its new rank and its record', async () => {
  const main = await enter('btn_pvp', WndArenaMain);
  const { rank } = role.pvpMgr;
  // Seats without a hero hold no positive id, so they are filtered out before comparing.
  expect(ShowArenaUtils.battleHeroList.filter((id) => id > 0)).toEqual([SunWuKong, CaoCao, YaDianNa]);
  expect([textOf(main, 'cost_tick_label'), textOf(main, 'my_score/rank_index')]).toEqual(['免费(5/5)', `${rank}`]);

  // Who stands higher is stronger, up to the player's own place; his power is that of the heroes who fight here.
  const ladder = (ShowArenaUtils.rankList ?? []).map(({ player }) => player?.power ?? 0);
  expect(ladder).toEqual(ladder.toSorted((a, b) => b - a));
  // A ladder with one power throughout would count as sorted too, so more than half of the powers
  // have to differ. Ranks start at 1 and the list at 0, hence rank - 1.
  expect([new Set(ladder).size > ladder.length / 2, ladder[rank - 1]]).toEqual([
    true,
    SDPlayer.getLineupPower(role, ShowArenaUtils.battleHeroList),
  ]);

  // Asks the server directly, without a window, and keeps just the powers of the rivals it offers.
  const offers = async () =>
    (await call('pvp/PVPGetOpponents', { buyMethod: 0 }))?.opponentArr.map(({ player }) => player?.power ?? 0) ?? [];
  const powers = await offers();
  const own = role.playerInfo.power;
  // The offer has to hold somebody stronger and somebody weaker, and nobody at half the player's
  // power or less. With a power of 1000 the weakest must be above 500.
  expect([powers.some((one) => one > own), powers.some((one) => one < own), Math.min(...powers) > own / 2]).toEqual([true, true, true]);
  await challenge(main);
  // Whom he chose is whom he meets.
  const { world } = (await shown(WndArenaBattle)).battleLayer;
  const rival = world.getCampPlayer(1)?.player.sdPlayer as Player;
  // The power of the rival in the battle is worked out from his own team and looked up among the
  // powers that were offered before.
  expect(powers).toContain(SDPlayer.getBattleTotalPower(rival, rival.heroMgr.onBattleTeam, false));
  expect(world.getCampHeroValues().map(({ campHero }) => campHero.size())).toEqual([3, 3]);
  const result = await fightUntil(WndArenaResult);
  // The ring stays where it is, whoever runs about in it.
  expect([world.viewCenterX, world.viewCenterY]).toEqual([0, 0]);
  // The score was 1000 before the duel, so whatever is above that was won in it. The same gain is
  // expected in the result here and in the record later.
  const gain = role.pvpMgr.score - 1000;
  expect([result.need('title_win').active, textOf(result, 'my_side/score_win')]).toEqual([true, `积分+${gain}`]);
  expect(MyServer.sdPlayer.getRes(E_ResId.ArenaCoin)).toBe(20);

  await tap(result.need('main_bg'));
  // A smaller number is a better rank.
  expect(role.pvpMgr.rank).toBeLessThan(rank);
  expect([find(WndArenaBattle), textOf(main, 'cost_tick_label'), textOf(main, 'my_score/rank_index')]).toEqual([
    null,
    '免费(4/5)',
    `${role.pvpMgr.rank}`,
  ]);
  // Has to be checked before the record is opened, since opening it puts the red point out.
  expect(RedPointUtils.isShow([[E_RedPointType.PVPHasNewLog]])).toBe(true);
  await tap(main.need('btn_record'));
  const [entry] = cellsOf((await shown(WndArenaRecord)).need('scroll_view_root'));
  expect([textOf(entry, 'score_win'), textOf(entry, 'time_win/time')]).toEqual([`+${gain}`, '刚刚']);
  expect(RedPointUtils.isShow([[E_RedPointType.PVPHasNewLog]])).toBe(false);
}, 60_000);

test('after the free duels a ticket pays, and who gives up loses points', async () => {
  // All five free duels are marked as used, so the label changes from the free count to the price
  // of one ticket.
  await give(() => assign(SDExpendItem.getExpendItem(role, E_BuyItemType.PVPChallenge), { buyCountByFree: 5 }));
  WndArenaMain.open();
  const main = await shown(WndArenaMain);
  expect(textOf(main, 'cost_tick_label')).toBe('x1');
  // Without a ticket the same taps must end in a tip instead of a battle.
  await give(() => role.putRes(E_ResId.PVPChallenge, 0));
  await challenge(main);
  expect([lastTip(), role.pvpMgr.opponentId]).toEqual(['竞技场门票不足！', '']);
  await backTo(main);

  await give(() => role.putRes(E_ResId.PVPChallenge, 1));
  const { score } = role.pvpMgr;
  await challenge(main);
  await shown(WndArenaBattle);
  // Sends the event of giving up directly, in place of the taps that would lead to it.
  IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
  expect((await shown(WndArenaResult)).need('title_fail').active).toBe(true);
  expect([role.getRes(E_ResId.PVPChallenge), role.pvpMgr.score < score]).toEqual([0, true]);
  // Giving up has settled the duel, so a victory reported afterwards is refused and the call gives
  // null.
  expect(await call('pvp/PVPChallengeResult', { isWin: true })).toBeNull();
}, 30_000);

test('a hasty second tap on the last free choice of rivals pays nothing', async () => {
  // With four used, one free refresh is left, and the next would cost diamonds.
  await give(() => assign(SDExpendItem.getExpendItem(role, E_BuyItemType.RefreshPVPOpponent), { buyCountByFree: 4 }));
  WndArenaVS.open();
  const wnd = await shown(WndArenaVS);
  const diamonds = role.getRes(E_ResId.Diamond);
  // Answers take 400 while a tap follows every 180, so the second and third tap fall into the time
  // before the first answer is back.
  server.trouble.delayMs = 400;
  for (let i = 0; i < 6; i++) {
    t.tap(wnd.need('btn_refresh'));
    await t.run(180);
  }
  server.trouble.delayMs = 0;
  // Answers that are still on their way have to arrive before the diamonds are counted.
  await t.run(500);
  // The price of 10 is on show, so the free refresh is used up, yet none of the six taps has paid
  // it.
  expect([textOf(wnd, 'refresh_price/res_num'), role.getRes(E_ResId.Diamond)]).toEqual(['x10', diamonds]);
  wnd.close();
});

test('bands are named by their last ranks, and the own panel belongs to the own division', async () => {
  WndArenaRewardInfo.open();
  const wnd = await shown(WndArenaRewardInfo);
  const bands = cellsOf(wnd.need('scroll_view_bg/scroll_view_root'));
  // A band with a medal yields true and one without yields its label. The list holds only where a
  // band ends, so its beginning is one past the end of the band before: after 10 comes 11-50.
  expect(bands.slice(2, 5).map((cell) => part(cell, 'medal').active || textOf(cell, 'index_num'))).toEqual([true, '4-10', '11-50']);
  await tap(wnd.need('btn_season'));
  expect(textOf(wnd, 'timeout_label')).toBe('下周一0点');
  await tap(cellsOf(wnd.need('tab_btn_root'))[1]);
  // The second tab is another division than the player's, so his own panel is hidden there.
  expect(wnd.need('myself_info').active).toBe(false);
});

test('a new week pays by mail and lets the best rise, which the next visit announces once', async () => {
  // Counts mails by how their title begins, so that other mail arriving in the same week doesn't
  // matter.
  const mails = (): number => role.mailMgr.getMailValues().filter(({ title }) => title.startsWith('竞技场')).length;
  const before = mails();
  await give(() => assign(role.pvpMgr, { score: 5000 }));
  await give(() => assign(role.playerInfo, { loginTime: 0 }));
  t.step(7 * E_Timer.Day);
  await call('player/ScheduledUpdate', {});
  // The score of 5000 lifts him to level 2, then the score goes back to 1000, and exactly two
  // mails have come.
  expect([role.pvpMgr.rankLevel, role.pvpMgr.score, mails() - before]).toEqual([2, 1000, 2]);
  // The hub tells his place among the new ones.
  expect(role.pvpMgr.rank).toBeGreaterThan(1);
  for (const isNew of [true, false]) {
    WndArenaMain.open();
    await shown(WndArenaMain);
    expect(!!find(WndShowRankLevel)).toBe(isNew);
    // The windows are cleared so that the second round is a visit of its own, in which the new
    // level must not be announced again.
    WndMgr.clear();
  }
});
