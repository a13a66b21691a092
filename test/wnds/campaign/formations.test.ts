/*
 * Checks how heroes are put into seats, from the Formation object that handles refusals up to the
 * two editor windows with taps and drags. One game and one player serve all tests, and before each
 * of them team 0 is set back to two heroes, in seats 0 and 3. Windows number their seats from 1
 * and the team counts from 0, so seat_4 in a window is team()[3].
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { CDHeroBase, CDMainQuest } from '../../../src/data/excel';
import { Hero, HeroTeam } from '../../../src/data/struct';
import { BonePlayer, ScrollView } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/features';
import '../../../src/game/GameInterface';
import { E_BattleFormations, E_HeroConfigId, E_TaskType } from '../../../src/shared/enums';
import { BattleFormationsUtils } from '../../../src/wnds/battle/formation/BattleFormationsUtils';
import { Formation, saveTeam } from '../../../src/wnds/battle/formation/Formation';
import { WndBattleFormations } from '../../../src/wnds/battle/formation/WndBattleFormations';
import { WndBattleFormationsNew } from '../../../src/wnds/campaign/WndBattleFormationsNew';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { servesQuest, weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { signInRich } from '../../support/richPlayer';
import { cellsOf } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role, server, give } = await signInRich(t);
const { SunWuKong, CaoCao, YaDianNa, FanGao } = E_HeroConfigId;
/**
 * Reads the five seats afresh from the role; a seat that was emptied holds -1.
 */
const team = (): (number | undefined)[] => [0, 1, 2, 3, 4].map((seat) => role.heroMgr.getHeroTeam(0)?.getHero(seat));

// The promise is returned, so a test starts only when the team has been set.
beforeEach(() => give(({ heroMgr }) => heroMgr.putHeroTeam(0, HeroTeam.create({ hero: { 0: CaoCao, 3: YaDianNa } }))));

test('a seat that the server refuses goes back alone, and seats that an editor lacks keep their heroes', async () => {
  const formation = new Formation(3, () => {});
  formation.take([SunWuKong, 0]);
  // The answers are kept back so that both changes are under way before either is decided. Each
  // change has to call save at once, or there would be no answers[1] to give.
  const answers: ((ok: boolean) => void)[] = [];
  const save = (): Promise<boolean> => new Promise((answer) => answers.push(answer));
  const both = [formation.change({ 1: CaoCao }, save), formation.change({ 2: FanGao }, save)];
  answers[0](false);
  answers[1](true);
  await Promise.all(both);
  // Seat 1 is refused and goes back to empty, while FanGao, who came in meanwhile, keeps seat 2.
  // Going back to a copy of the whole line-up would have lost him.
  expect(formation.seats).toEqual([SunWuKong, -1, FanGao]);

  // Only seats 0 and 1 are handed over, so YaDianNa in seat 3 must survive the save. The result is
  // awaited after t.run, which moves the game's time on.
  const saved = saveTeam(0, [SunWuKong, -1]);
  await t.run(100);
  expect([await saved, team()]).toEqual([true, [SunWuKong, -1, -1, YaDianNa, 0]]);
});

test('the editor of the campaign seats heroes, opens seats and keeps what was refused out', async () => {
  const wnd = WndBattleFormationsNew.open();
  await t.until(() => wnd.prefabUINodeLoaded, 3000);
  await t.run(400);
  t.tap(wnd.need('seat_1/move_click'));
  await t.run(200);
  expect(team()[0]).toBe(-1);
  // Tapping the sixth seat opens it, which shows as status 1 at index 5.
  t.tap(wnd.need('seat_6/move_click'));
  await t.run(200);
  expect(role.heroMgr.getBattleTeamSiteStatus(5)).toBe(1);
  // While this refusal is set, the tap that would take YaDianNa out must change neither the team
  // nor the figure on the seat.
  server.trouble.refusals.set('hero/SaveHeroTeam', 1);
  t.tap(wnd.need('seat_4/move_click'));
  await t.run(200);
  expect([team()[3], wnd.need('seat_4/hero').children.length]).toEqual([YaDianNa, 1]);
  // The drag that follows has to be saved, so the refusal must be gone by then.
  server.trouble.refusals.clear();

  // A hero who is held comes along to another seat.
  const [from, to] = ['seat_4/move_click', 'seat_1/move_click'].map((name) => wnd.need(name).toWorld({ x: 0, y: 0 }));
  t.touch('start', from.x, from.y);
  // Holding for 400 ms picks the hero up; the carried figure is then the last child of main_box.
  await t.run(400);
  const carried = NodeUtils.need(wnd.need('main_box').children.at(-1) ?? wnd, 'hero');
  expect(carried.children[0].get(BonePlayer)?.data).toBeTruthy();
  t.touch('move', to.x, to.y);
  t.touch('end', to.x, to.y);
  await t.run(200);
  expect([team()[0], team()[3]]).toEqual([YaDianNa, -1]);

  // While a lesson runs a slow tap on a card is a tap.
  const card = wnd.need('scroll_view_root', ScrollView).content?.children.find(({ active }) => active) ?? expect.fail();
  const { x, y } = card.toWorld({ x: 0, y: 0 });
  GuideMain.guideState.inGuide = true;
  t.touch('start', x, y);
  // 500 ms is longer than the hold that picked up a hero above, yet with inGuide set it counts as
  // a tap. The first card is that of YaDianNa, now in seat 0, so the tap empties this seat.
  await t.run(500);
  t.touch('end', x, y);
  await t.run(400);
  GuideMain.guideState.inGuide = false;
  expect(team()[0]).toBe(-1);
  t.tap(card);
  await t.run(200);
  wnd.close();
});

test('however many heroes there are, a quest for one more points at the first who is free, in view', async () => {
  await give(({ heroMgr }) => {
    for (const configId of CDHeroBase.dataMap.getKeys())
      if (!heroMgr.getHero(configId)) heroMgr.putHero(configId, Hero.create({ configId, level: 1, starLevel: 1 }));
  });
  const quest = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.OnBattleTeamHeroCount) ?? expect.fail();
  GuideWeak.taskConfig = quest;
  GuideWeak.inGuide = true;
  const wnd = WndBattleFormationsNew.open();
  await t.run(1000);
  GuideWeak.giveUp();
  const leading = [...weakNodes].filter((entry) => entry.node.activeInHierarchy && servesQuest(entry, quest));
  const [free] = cellsOf(wnd.need('scroll_view_root')).filter((card) => !NodeUtils.need(card, 'battle_in').active);
  // Exactly one hint may be active, and it has to sit on the first card without the battle_in
  // mark.
  expect([leading.length, leading[0]?.node.parent === free]).toEqual([1, true]);
  wnd.close();
});

test('a mode without a line-up begins with the first heroes of the team', async () => {
  role.battleMgr.timeSpaceRelics.clearHeroMap();
  await t.run(50);
  BattleFormationsUtils.setDefFormations(E_BattleFormations.MonsterInvasion);
  await t.run(100);
  // The team has a gap between seats 0 and 3; the default line-up closes it, puts the two heroes
  // first and fills the other four of its six seats with -1.
  expect(role.battleMgr.monsterInvade.getHeroValues()).toEqual([CaoCao, YaDianNa, -1, -1, -1, -1]);
});

test('further taps of a hasty player move nobody, also where the cards have changed places', async () => {
  // Counts heroes only: undefined, 0 and -1 all fail the comparison.
  const count = (): number => team().filter((id) => Number(id) > 0).length;
  const counts: number[] = [];
  for (const open of [() => WndBattleFormationsNew.open(), () => WndBattleFormations.open()]) {
    const wnd = open();
    await t.run(900);
    // Looked up in each window, since the hero seated in the first pass is no longer free in the
    // second.
    const card = cellsOf(wnd.need('scroll_view_root')).find((cell) => !NodeUtils.need(cell, 'battle_in').active) ?? expect.fail();
    for (const ms of [300, 300, 500]) {
      t.tap(card);
      await t.run(ms);
    }
    counts.push(count());
    wnd.close();
  }
  // The team is not reset between the windows: two heroes become three in the first and four in
  // the second, one for each burst of three taps.
  expect(counts).toEqual([3, 4]);
});
