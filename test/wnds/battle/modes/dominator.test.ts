/*
 * Covers the dominator mode from the setting of the team through the choice of skills and the
 * battle to its reward, then sweeping, refusal by the server and the offer to resume a battle.
 * Windows are driven by taps, while role holds tickets, crystals and level for comparison. The
 * world of a battle exists already while the skills are being chosen, and its time stands still
 * until the choice is confirmed.
 */
import { expect, test } from 'vitest';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../../src/api/utils/assign';
import { CDEnergyBoss } from '../../../../src/data/excel';
import { MyServer } from '../../../../src/data/MyServer';
import type { SceneNode } from '../../../../src/engine';
import { E_BattleFormations, E_BattleType, E_HeroConfigId, E_ResId } from '../../../../src/shared/enums';
import { SDDominator } from '../../../../src/shared/server_data/SDDominator';
import { BDRecord } from '../../../../src/wnds/battle/data/BDRecord';
import { BDWorld } from '../../../../src/wnds/battle/data/BDWorld';
import { launchParam, offerSavedBattle } from '../../../../src/wnds/battle/modes/launch';
import { WndConfirmDialog } from '../../../../src/wnds/com/WndConfirmDialog';
import { WndTrans } from '../../../../src/wnds/com/WndTrans';
import { WndDominatorBattle } from '../../../../src/wnds/dominator/WndDominatorBattle';
import { WndDominatorMain } from '../../../../src/wnds/dominator/WndDominatorMain';
import { WndDominatorResult } from '../../../../src/wnds/dominator/WndDominatorResult';
import { WndDominatorSelectSkill } from '../../../../src/wnds/dominator/WndDominatorSelectSkill';
import { WndDominatorSetHero } from '../../../../src/wnds/dominator/WndDominatorSetHero';
import { modePlayer } from '../../../support/modes';
import { cellsOf, part, textOf } from '../../../support/screens';

const { t, role, server, give, find, shown, tap, backTo, enter, fightUntil, lastTip } = await modePlayer();
const { SunWuKong, CaoCao, YaDianNa, FanGao } = E_HeroConfigId;
const { DominatorTest, EnergyCrystals } = E_ResId;

// The marks are ten-thousandths of the health: 0.29 stays below 3000 and pays nothing, 0.3 just
// reaches it, and 0.65 has passed 6000 but not 10000, which pays 2.
test.each([
  [0.29, 0],
  [0.3, 1],
  [0.65, 2],
  [1, 3],
])('with %d of his health gone the last mark that was reached pays', (share, count) => {
  expect(SDDominator.getReward({ attHp: [3000, 6000, 10000], rewardNum: [1, 2, 3] } as unknown as CDEnergyBoss, share)).toBe(count);
});

test('empty seats are no heroes, a fourth is refused, and those behind a gap move up', async () => {
  WndDominatorSetHero.open([CaoCao, -1, YaDianNa], E_BattleFormations.Dominator);
  const wnd = await shown(WndDominatorSetHero);
  const [caoCao, , fanGao, sunWuKong] = cellsOf(wnd.need('hero_box'));
  // The second tap of a hasty player doesn't let him go.
  t.tap(fanGao);
  await tap(fanGao);
  // CaoCao, YaDianNa and FanGao fill the three seats by now, so this tap is turned down and
  // changes nothing.
  await tap(sunWuKong);
  expect(lastTip()).toBe('最多上阵3个格斗家');
  // Letting CaoCao go frees a seat for the next tap. YaDianNa had moved up into the gap before
  // FanGao joined, so the team is saved as YaDianNa, FanGao, SunWuKong.
  await tap(caoCao);
  await tap(sunWuKong);
  await tap(wnd.need('btn_save'));
  expect([lastTip(), role.battleMgr.energyChallenge.getHeroValues().slice(0, 3)]).toEqual([
    '队伍设置成功！',
    [YaDianNa, FanGao, SunWuKong],
  ]);
});

test('a battle from the hall through the choice of skills to its reward, which can be swept from then on', async () => {
  await give(() => role.putRes(DominatorTest, 2));
  const main = await enter('btn_big_challenge', WndDominatorMain);
  // Looks the cell up anew at each use, so that it is right even after the list has been
  // refreshed.
  const first = (): SceneNode => cellsOf(main.need('chapter_box'))[0];
  expect([textOf(main, 'left_count'), part(first(), 'btn_sweep').active]).toEqual(['2/3', false]);
  await tap(part(first(), 'btn_challenge'));
  const choice = await shown(WndDominatorSelectSkill);
  const { world } = (await shown(WndDominatorBattle)).battleLayer;
  const cards = choice.need('skill_list').children;
  const names = (): string[] => cards.map((card) => textOf(card, 'name'));
  await tap(cards[4]);
  await tap(choice.need('btn_start'));
  // One skill of three isn't enough to start, and the battle behind the choice hasn't begun to
  // count its time.
  expect([lastTip(), world.gameTime]).toEqual(['请选择3个技能', 0]);
  const before = names();
  await tap(choice.need('btn_refresh'));
  // A refresh keeps the card that is already chosen, at its place and still marked, while the
  // others as a whole change.
  expect([names().length, names()[4], part(cards[4], 'selected').active]).toEqual([9, before[4], true]);
  expect(names()).not.toEqual(before);
  // The card at index 4 is still chosen, so with these three there are four tapped cards for three
  // places, and the count has to stop at 3.
  for (const card of cards.slice(0, 3)) {
    t.tap(card);
    // A hasty player lets none of them go.
    await tap(card);
  }
  expect(textOf(choice, 'select_tip')).toBe('选择3个技能进入战斗（3/3）');
  await tap(choice.need('btn_start'));
  // The levels add up to 3, one for each chosen skill.
  expect(world.battleSkill?.level.getValues().reduce((sum, level) => sum + level)).toBe(3);

  const result = await fightUntil(WndDominatorResult);
  expect(result.need('boxes').children.filter((box) => box.active && part(box, 'reached').active)).toHaveLength(4);
  // The battle has paid 100 crystals and cost one of the two tickets, and the next level is open.
  expect([role.getRes(EnergyCrystals), role.getRes(DominatorTest), role.battleMgr.energyChallenge.level]).toEqual([100, 1, 2]);
  await tap(result.need('close_tip'));
  // The closing battle and the transition would still lie over the main window, so the next tap
  // waits for both to go.
  await t.until(() => !find(WndDominatorBattle) && !find(WndTrans), 3000);
  await tap(part(first(), 'btn_sweep'));
  // Sweeping pays the same 100 again, without a battle, and uses the last ticket.
  expect([role.getRes(EnergyCrystals), role.getRes(DominatorTest)]).toEqual([200, 0]);
  await backTo(main);
  await tap(part(first(), 'btn_challenge'));
  // Without tickets not even the transition into the battle may begin.
  expect([lastTip(), find(WndTrans)]).toEqual(['挑战次数不足！', null]);
}, 60_000);

test('a battle that is refused closes and is over; one that was left is offered as long as it can count', async () => {
  const { id, chapterId, bossLevel } = CDEnergyBoss.dataMap.getValues()[0];
  const { world } = WndDominatorBattle.open(launchParam([CaoCao], { battleConfigId: id, chapterId, bossLevel })).battleLayer;
  // Marks the choice of skills as done, so this battle can run without anyone tapping cards.
  assign(world.bossBattle, { dominatorSkillSelectDone: true });
  await t.run(1500);
  // Tells whether the player is offered the saved battle. The caller decides whether it can still
  // count.
  const offer = (canCount: boolean): boolean =>
    offerSavedBattle(
      E_BattleType.Dominator,
      () => canCount,
      () => {},
    );
  BDRecord.writeBossBattleRecord(world);
  // After the offer that can't count, the last one is false as well: the record isn't kept for
  // later.
  expect([offer(true), offer(false), offer(true)]).toEqual([true, false, false]);
  WndMgr.close(WndConfirmDialog);
  // Written once more, so that the end of the battle has a record to clear away.
  BDRecord.writeBossBattleRecord(world);
  // Nobody is there to fight while the player is told that he has signed in elsewhere.
  const { gameTime } = world;
  MyServer.bOfflineTipWndExist = true;
  await t.run(1000);
  MyServer.bOfflineTipWndExist = false;
  // The time is the same after 1000 of waiting, so the world stood still while the notice was up.
  expect(world.gameTime).toBe(gameTime);
  // The server refuses the result of a won battle. The battle window has to close all the same,
  // and no result may be shown.
  server.trouble.refusals.set('battle/energy_challenge/EnergyPassChallengeLevel', 1);
  BDWorld.complete(world, true);
  await t.run(1500);
  expect([find(WndDominatorBattle), find(WndDominatorResult)]).toEqual([null, null]);
  // The record written before the end is gone, so a finished battle isn't offered again even
  // though its result was refused.
  expect(offer(true)).toBe(false);
});
