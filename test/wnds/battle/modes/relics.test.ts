/*
 * Plays the automatic and manual fights of one game mode through its real windows, with a
 * signed-in headless player whose role, resources and battle state the tests read directly. A test
 * opens the main window, taps a difficulty's cell, and then checks labels, tips and energy.
 * Instead of waiting for whole rounds, the later tests start a fight and move its start time into
 * the past. That fight has to be running before its start is moved.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../../src/api/event/IAsync';
import { NodeUtils } from '../../../../src/api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../../src/api/timer/E_Timer';
import { ITimer } from '../../../../src/api/timer/ITimer';
import { assign } from '../../../../src/api/utils/assign';
import type { SceneNode } from '../../../../src/engine';
import { E_AsyncEvent, E_ResId, E_VipType } from '../../../../src/shared/enums';
import { SDTimeSpaceRelics } from '../../../../src/shared/server_data/SDTimeSpaceRelics';
import { WndBattleLose } from '../../../../src/wnds/battle/ui/WndBattleLose';
import { WndBattleWin } from '../../../../src/wnds/battle/ui/WndBattleWin';
import { WndGetReward } from '../../../../src/wnds/com/WndGetReward';
import { WndStopAutoFightConfirm } from '../../../../src/wnds/time_space_relics/WndStopAutoFightConfirm';
import { WndTimeSpaceRelics } from '../../../../src/wnds/time_space_relics/WndTimeSpaceRelics';
import { WndTimeSpaceRelicsAutoFight } from '../../../../src/wnds/time_space_relics/WndTimeSpaceRelicsAutoFight';
import { WndTimeSpaceRelicsBattle } from '../../../../src/wnds/time_space_relics/WndTimeSpaceRelicsBattle';
import { WndTimeSpaceRelicsStopAuto } from '../../../../src/wnds/time_space_relics/WndTimeSpaceRelicsStopAuto';
import { modePlayer } from '../../../support/modes';
import { cellsOf, part, textOf } from '../../../support/screens';

const { t, role, give, find, shown, tap, enter, fightUntil, lastTip } = await modePlayer();
const { timeSpaceRelics } = role.battleMgr;
const { Energy, Diamond } = E_ResId;
const levels = (wnd: WndTimeSpaceRelics): SceneNode[] => cellsOf(wnd.need('chapter_box'));
/**
 * The length of a round comes from the game's own rule, so the times below are counted in rounds
 * and not in fixed milliseconds.
 */
const ROUND_MS = SDTimeSpaceRelics.getAFKTime(1, 1);

/**
 * Makes a running fight older without letting the clock run: 2.5 * ROUND_MS leaves two rounds
 * finished and the third half done.
 */
const putBack = (ms: number): Promise<void> =>
  give(() => assign(timeSpaceRelics.getChannelLog(1), { afkStartTime: ITimer.getServerTime() - ms }));

test('a difficulty from the hall to its first reward; a lost one gives energy back', async () => {
  const main = await enter('btn_time_space_relics', WndTimeSpaceRelics);
  const buttons = (): string[] =>
    levels(main)
      .slice(0, 3)
      .map((cell) => textOf(cell, 'btn_text'));
  expect(buttons()).toEqual(['自动战斗', '挑 战', '未开启']);
  // Both amounts are read before the fight, so the checks below compare differences and not
  // absolute stocks.
  const [energy, diamonds] = [role.getRes(Energy), role.getRes(Diamond)];
  await tap(part(levels(main)[1], 'btn'));
  await shown(WndTimeSpaceRelicsBattle);
  const won = await fightUntil(WndBattleWin);
  // Of the two rewards, the first alone carries the mark of a first win.
  expect(cellsOf(won.need('scroll_view_root')).map((cell) => !!NodeUtils.getChildByName(cell, 'first_tag'))).toEqual([true, false]);
  await tap(won.need('main_bg'));
  expect([buttons(), role.getRes(Energy), role.getRes(Diamond)]).toEqual([['自动战斗', '自动战斗', '挑 战'], energy - 10, diamonds + 100]);

  await tap(part(levels(main)[2], 'btn'));
  await shown(WndTimeSpaceRelicsBattle);
  IAsync.dispatch(E_AsyncEvent.BossBattleGiveUp);
  await shown(WndBattleLose);
  // Ten of the eleven energy went on the win before, so the lost fight costs one in the end, and
  // the level stays at 2.
  expect([timeSpaceRelics.level, role.getRes(Energy)]).toEqual([2, energy - 11]);
}, 60_000);

async function startRounds(): Promise<WndTimeSpaceRelics> {
  // Four rounds at 10 energy each fit into 45, which leaves the 5 that the tests expect.
  await give(() => role.putRes(Energy, 45));
  WndTimeSpaceRelics.open();
  const main = await shown(WndTimeSpaceRelics);
  await tap(part(levels(main)[0], 'btn'));
  await tap((await shown(WndTimeSpaceRelicsAutoFight)).need('btn_start'));
  return main;
}

async function askToStop(main: WndTimeSpaceRelics): Promise<WndStopAutoFightConfirm> {
  // While a fight runs, its cell is tapped on doing_layout. The first stop window stays open
  // beneath the question that is returned.
  await tap(part(levels(main)[0], 'doing_layout'));
  await tap((await shown(WndTimeSpaceRelicsStopAuto)).need('btn_start'));
  return shown(WndStopAutoFightConfirm);
}

test('an automatic fight blocks the others, and a stop pays back the rounds that were not fought', async () => {
  const main = await startRounds();
  await putBack(2.5 * ROUND_MS);
  expect([role.getRes(Energy), textOf(levels(main)[0], 'doing_num')]).toEqual([5, '自动战斗中(2/4)']);
  await tap(part(levels(main)[1], 'btn'));
  expect(lastTip()).toBe('其他难度的挂机战斗正在进行中！');
  await tap(part(levels(main)[2], 'btn'));
  expect(lastTip()).toBe('请等待战斗完成后再挑战新关卡！');
  await tap((await askToStop(main)).need('btn_confirm'));
  // The broken-off third round counts as not fought: 5 + 2 * 10 = 25. The two finished rounds
  // still bring up their reward.
  expect([role.getRes(Energy), find(WndTimeSpaceRelicsStopAuto), !!find(WndGetReward)]).toEqual([25, null, true]);
  expect(textOf(levels(main)[0], 'btn_text')).toBe('自动战斗');
});

test('when it runs out under the question both windows close, and its rewards wait', async () => {
  const main = await startRounds();
  await askToStop(main);
  // Half a second is left when both windows are already open, so the fight ends beneath them
  // during the 2100 ms that follow.
  await putBack(4 * ROUND_MS - 500);
  await t.run(2100);
  expect([find(WndTimeSpaceRelicsStopAuto), find(WndStopAutoFightConfirm), textOf(levels(main)[0], 'done_num')]).toEqual([
    null,
    null,
    '(4/4)',
  ]);
  await tap(part(levels(main)[0], 'btn'));
  // Energy stays at 5, because all four rounds were fought and nothing is paid back.
  expect([!!find(WndGetReward), role.getRes(Energy), textOf(levels(main)[0], 'btn_text')]).toEqual([true, 5, '自动战斗']);
});

test('the lifetime card ends the wait and takes the tip away', async () => {
  const main = await startRounds();
  // The height is read before the card arrives, since the layout moves down by 50 once the tip is
  // gone.
  const y = main.prefabUINode?.y ?? 0;
  const vipType = E_VipType.LifetimeVip;
  // The start of the fight is left alone here, so the card by itself turns the button into one
  // that hands out the reward.
  await give(() => role.vipMgr.parse({ vip: { [vipType]: { vipType, endTime: ITimer.getServerTime() + E_Timer.Month } } }, false));
  expect([textOf(levels(main)[0], 'btn_text'), main.need('skip_tip_layer').active, main.prefabUINode?.y]).toEqual([
    '领取奖励',
    false,
    y - 50,
  ]);
});
