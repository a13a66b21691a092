/*
 * Plays the team page and the pages around it by touch: cards are carried from the list to six
 * seats, chief fighters are held or sent away, quests point at heroes, visitors are recruited and
 * roster chests opened. Before each test the same five heroes take their seats with known levels
 * and the sixth seat is freed. The rest of the player data lives on from test to test, so what a
 * test removes it has to give back. A gesture becomes a request and then a change of the data, so
 * time must run before team or levels are read.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { Hero, TaskInfo } from '../../../src/data/struct';
import { SceneNode, ScrollView, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { IAsync } from '../../../src/api/event/IAsync';
import { CDHeroBase, CDHeroRoster, CDHeroRosterPoint, CDMainQuest } from '../../../src/data/excel';
import { E_AsyncEvent, E_HeroConfigId, E_HeroRating, E_RedPointType, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { SDHeroRecruit } from '../../../src/shared/server_data/SDHeroRecruit';
import { HeroDrag } from '../../../src/wnds/hero/HeroDrag';
import { offeredPoints } from '../../../src/wnds/hero/RosterPage';
import { WndHeroConfirmDialog } from '../../../src/wnds/hero/WndHeroConfirmDialog';
import { WndHeroDownConfirm } from '../../../src/wnds/hero/WndHeroDownConfirm';
import { WndHeroShareMain } from '../../../src/wnds/hero/WndHeroShareMain';
import { WndHeroUpgradeMain } from '../../../src/wnds/hero/WndHeroUpgradeMain';
import { WndRecruitHeroMain } from '../../../src/wnds/hero/WndRecruitHeroMain';
import { ask } from '../../../src/wnds/kit/requests';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { weakNodes } from '../../../src/wnds/new_guide/guideNodes';
import { WndGuideLight } from '../../../src/wnds/new_guide/WndGuideLight';
import { RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { signInRich } from '../../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give } = await signInRich(t);
const { SunWuKong, CaoCao, YaDianNa, ChangE, DaErWen, FanGao, PanGu } = E_HeroConfigId;
/**
 * The hero ids by seat; a free seat is stored as -1 and reads 0 here.
 */
const team = (): number[] => [0, 1, 2, 3, 4, 5].map((seat) => Math.max(MyServer.sdPlayer.heroMgr.startingHero.getHero(seat), 0));
const levels = (...ids: number[]): number[] => ids.map((id) => MyServer.sdPlayer.heroMgr.getHero(id)?.level ?? 0);

async function open(): Promise<WndHeroShareMain> {
  const wnd = WndHeroShareMain.open();
  await t.run(600);
  return wnd;
}
const middle = (node: SceneNode): { x: number; y: number } => node.toWorld({ x: 0, y: 0 });

/** Rests on the first card, if so long, and then goes to a place. */
async function carry(wnd: WndHeroShareMain, to: { x: number; y: number }, restMs = 350, meanwhile = async () => {}): Promise<void> {
  const { x, y } = middle(wnd.need('first_card'));
  t.touch('start', x, y);
  await t.run(restMs);
  // Runs while the finger is down and the card already held, so a test can change the data under a
  // card in the hand.
  await meanwhile();
  // The way is made in three moves with a frame after each, at 10%, 50% and 100%, so that the page
  // sees a path and not one leap.
  for (const share of [0.1, 0.5, 1]) {
    t.touch('move', x + (to.x - x) * share, y + (to.y - y) * share);
    t.step();
  }
  t.touch('end', to.x, to.y);
  await t.run(400);
}

beforeEach(async () => {
  WndMgr.clear();
  // Whoever ticked the box is not asked again that day. Without emptying these marks, a tick in
  // one test would silence the question in the next.
  seenMarks.replaceHero.text = seenMarks.takeDownHero.text = '';
  await give(({ heroMgr }) => {
    // PanGu and DaErWen have no seat, and the -1 keeps the sixth one free.
    const seats = [SunWuKong, YaDianNa, CaoCao, FanGao, ChangE, -1];
    for (const [seat, id] of seats.entries()) heroMgr.startingHero.putHero(seat, id);
    // Levels fall with the seat: 20, 19, 18, 17, 16. So SunWuKong is the highest and ChangE the
    // lowest, which the tests of quests and of the held button build on.
    for (const [i, id] of [SunWuKong, YaDianNa, CaoCao, FanGao, ChangE].entries()) assign(heroMgr.getHero(id), { level: 20 - i });
  });
});

test('a card that was held goes up to a free seat; one that was not scrolls the list', async () => {
  const wnd = await open();
  // Without a rest the same movement counts as scrolling, and the seat stays empty.
  await carry(wnd, middle(wnd.need('showing_hero_node_6')), 0);
  expect(team()[5]).toBe(0);
  await carry(wnd, middle(wnd.need('showing_hero_node_6')));
  expect(team()).toEqual([SunWuKong, YaDianNa, CaoCao, FanGao, ChangE, PanGu]);
  // The sixth begins at the bottom, and all others with him.
  expect(levels(PanGu, DaErWen)).toEqual([1, 1]);
  expect(MyServer.sdPlayer.heroMgr.startingHero.isActive).toBe(true);
  // After the drop the list must be free to scroll again.
  expect(NodeUtils.getComponentBFS(wnd, ScrollView)[0].vertical).toBe(true);
});

test.each([
  ['asks whether he shall leave', false, WndHeroDownConfirm],
  ['opens his page in a lesson, which has lit him', true, WndHeroUpgradeMain],
])('a long press on a chief fighter %s', async (_what, inGuide, opened) => {
  const wnd = await open();
  const { x, y } = middle(wnd.need('showing_hero_node_1'));
  // The flag is set by hand in place of a real lesson, and taken back before the check, so that a
  // failure there does not leave later tests inside a lesson.
  assign(GuideMain.guideState, { inGuide });
  t.touch('start', x, y);
  await t.run(600);
  t.touch('end', x, y);
  await t.run(100);
  assign(GuideMain.guideState, { inGuide: false });
  // Filtering both windows proves two things at once: the expected one is open and the other is
  // not.
  expect([WndHeroDownConfirm, WndHeroUpgradeMain].filter((one) => WndMgr.isWindowsInStack(one))).toEqual([opened]);
});

test('the last card of the list stays in the hand, whatever changes meanwhile', async () => {
  const all = [...MyServer.sdPlayer.heroMgr.getHeroKeys()];
  await give(({ heroMgr }) => {
    // Six heroes stay, and five of them have seats, so PanGu is the one hero left to carry.
    for (const id of all) if (![SunWuKong, YaDianNa, CaoCao, FanGao, ChangE, PanGu].includes(id)) heroMgr.removeHero(id);
  });
  const wnd = await open();
  // A level for SunWuKong changes the data behind the page while the card is held; the card must
  // still arrive at its seat.
  await carry(wnd, middle(wnd.need('showing_hero_node_6')), 350, () =>
    give(({ heroMgr }) => assign(heroMgr.getHero(SunWuKong), { level: 30 })),
  );
  expect(team()[5]).toBe(PanGu);
  await give(({ heroMgr }) => {
    // Later tests want the removed heroes too. They come back new, at level 1 and star 1, and
    // those who stayed are not overwritten.
    for (const id of all) if (!heroMgr.getHero(id)) heroMgr.putHero(id, Hero.create({ configId: id, level: 1, starLevel: 1 }));
  });
});

test('who takes a seat is asked about once a day, and inherits the level', async () => {
  const wnd = await open();
  const seat = middle(wnd.need('showing_hero_node_1'));
  await carry(wnd, seat);
  const question = WndMgr.getWindowsByClass(WndHeroConfirmDialog) ?? expect.fail();
  // Closed without an answer: the hero is free again, and the tick counts for nothing.
  t.tap(question.need('check_layout'));
  question.close();
  await t.run(100);
  expect(team()[0]).toBe(SunWuKong);
  // To want no more questions is no yes to this one.
  await carry(wnd, seat);
  // Tick and refusal together: the hero keeps his seat, and the tick is not remembered, since the
  // next carry asks again.
  for (const name of ['check_layout', 'btn_cancel']) t.tap((WndMgr.getWindowsByClass(WndHeroConfirmDialog) ?? expect.fail()).need(name));
  await t.run(100);
  await carry(wnd, seat);
  const again = WndMgr.getWindowsByClass(WndHeroConfirmDialog) ?? expect.fail();
  t.tap(again.need('check_layout'));
  t.tap(again.need('btn_confirm'));
  await t.run(100);
  // The newcomer takes over level 20 with the seat, and SunWuKong falls to 1.
  expect([team()[0], ...levels(PanGu, SunWuKong)]).toEqual([PanGu, 20, 1]);
  // SunWuKong is now the first card, and going back to his seat he is not asked about, because the
  // tick came with a yes.
  await carry(wnd, seat);
  expect([team()[0], WndMgr.getWindowsByClass(WndHeroConfirmDialog)]).toEqual([SunWuKong, null]);
});

// 52.9 beside and 110.4 above still hit the seat, while 53 or 110.5 already miss it.
test.each([
  [52.9, 110.4, 4],
  [53, 0, -1],
  [0, 110.5, -1],
])('%f beside and %f above the middle of a seat', async (dx, dy, site) => {
  const root = new SceneNode();
  // The seats stand 200 apart, so the fifth is at x = 800 and the offsets count from its middle,
  // far from its neighbours.
  const seats = [0, 1, 2, 3, 4].map((i) => assign(new SceneNode(), { x: i * 200 }));
  for (const seat of seats) root.addChild(seat);
  WndMgr.baseLayer.addChild(root);
  const drag = new HeroDrag(root, seats, new SceneNode());
  drag.moveHeroId = PanGu;
  // ChangE sits in that seat, so a hit would otherwise open the question instead of placing PanGu.
  seenMarks.replaceHero.restToday();
  drag.compareMovingPos(root, { x: 800 + dx, y: dy });
  await t.run(100);
  // A miss gives -1 because PanGu is nowhere in the team. Hit or miss, the hero in the hand is let
  // go and reads 0.
  expect([team().indexOf(PanGu), drag.moveHeroId]).toEqual([site, 0]);
  root.destroy();
});

test('who leaves the team gives back what his levels have cost', async () => {
  const wnd = await open();
  const coins = MyServer.sdPlayer.getRes(E_ResId.Coin);
  const { x, y } = middle(wnd.need('showing_hero_node_2'));
  t.touch('start', x, y);
  await t.run(400);
  t.touch('end', x, y);
  await t.run(300);
  t.tap((WndMgr.getWindowsByClass(WndHeroDownConfirm) ?? expect.fail()).need('btn_confirm'));
  await t.run(200);
  expect([team()[1], ...levels(YaDianNa)]).toEqual([0, 1]);
  expect(MyServer.sdPlayer.getRes(E_ResId.Coin)).toBeGreaterThan(coins);
  // Nothing to give back: nobody is asked.
  const answers: number[] = [];
  WndHeroDownConfirm.open(PanGu, (answer) => answers.push(answer));
  // No time has passed since the opening, so the callback must have got its 1 at once.
  expect(answers).toEqual([1]);
});

// The hand points to the list for a seat to fill, to ChangE at level 16 as the lowest for raising
// levels, and to SunWuKong at level 20 as the nearest to one high level.
test.each([
  ['fills the team', E_TaskType.StartTeamHeroCount, 'scroll_view_root'],
  ['raises levels', E_TaskType.HeroLevelUpCount, 'showing_hero_node_5'],
  ['wants one high level', E_TaskType.HeroMaxLevel, 'showing_hero_node_1'],
])('the hand of a quest that %s finds its hero', async (_name, questType, place) => {
  // A made-up quest with just a type is enough here; the player's own tasks are not asked.
  assign(GuideWeak, { inGuide: true, taskConfig: Object.assign(new CDMainQuest(), { questType, param: [] }) });
  const wnd = await open();
  const offered = [...weakNodes].filter(
    ({ node, questTypes, test }) => node.activeInHierarchy && questTypes.includes(questType) && test?.(),
  );
  // The list with one true demands that exactly one node is offered and that it lies in the right
  // place.
  expect([GuideWeak.inGuide, offered.map(({ node }) => NodeUtils.isChildOf(node, wnd.need(place)))]).toEqual([true, [true]]);
  GuideWeak.giveUp();
});

test.each([
  ['about levels', E_TaskType.HeroLevelUpCount, 'showing_hero_node_1', 0],
  ['for six chief fighters', E_TaskType.StartTeamHeroCount, 'scroll_view_root', 1],
])('a quest %s shows how a card is carried where no seat is taken, and leads on from there', async (_name, type, place, hands) => {
  const wnd = await open();
  await give(({ heroMgr, taskMgr }) => {
    // The keys are the seat numbers 0 to 5, so the whole team is emptied.
    for (const seat of team().keys()) heroMgr.startingHero.putHero(seat, -1);
    // A target above 1 keeps the quest open after the first hero has sat down, so there is
    // something to lead on to.
    const quest = CDMainQuest.dataMap.getValues().find(({ questType, target }) => questType === type && target > 1) ?? expect.fail();
    taskMgr.clearMainTaskMap();
    taskMgr.putMainTask(quest.questId, TaskInfo.create({ taskId: quest.questId }));
  });
  const lit = (): SceneNode | null => GuideMain.guideState.light?.node ?? null;
  GuideWeak.checkGuide();
  await t.run(300);
  const layer = WndMgr.getWindowsByClass(WndGuideLight) ?? expect.fail();
  const shown = layer.children.length;
  // A tap would lead to a page where nothing can be done.
  t.tap(lit() ?? expect.fail());
  await t.run(300);
  expect([WndMgr.isWindowsInStack(WndHeroUpgradeMain), GuideWeak.inGuide]).toEqual([false, true]);
  // The first hero takes seat 1. The quest about levels then points at him there, while the one
  // for six fighters goes back to the list for the next.
  await carry(wnd, middle(wnd.need('showing_hero_node_1')));
  expect([team()[0] > 0, NodeUtils.isChildOf(lit(), wnd.need(place))]).toEqual([true, true]);
  // One hand was there at the first count. For the quest about levels none is left, so the layer
  // has one child fewer (0 - 1 = -1); for the team one still shows and the count is the same.
  expect(layer.children.length - shown).toBe(hands - 1);
  GuideWeak.giveUp();
});

test('a held button counts levels up, whatever is earned meanwhile, and asks for them once', async () => {
  await give((one) => [E_ResId.Coin, E_ResId.Book].map((id) => one.putRes(id, 10_000_000)));
  const wnd = WndHeroUpgradeMain.open(ChangE, [ChangE], 0);
  await t.run(600);
  const { x, y } = middle(wnd.need('btn_level_up'));
  const shown = (): number => Number(wnd.need('level_label', TextLabel).text);
  // A finger that has slid off before is no hold.
  t.touch('start', x, y);
  // The finger leaves the button before the hold begins, so 600 ms more of pressing must not count
  // a level.
  t.touch('move', x, y + 200);
  await t.run(600);
  t.touch('end', x, y + 200);
  await t.run(200);
  expect([shown(), ...levels(ChangE)]).toEqual([16, 16]);
  t.touch('start', x, y);
  await t.run(420);
  const before = shown();
  MyServer.sdPlayer.putRes(E_ResId.Diamond, 1);
  // An unrelated resource is announced by hand. The page may refresh, but its label must keep the
  // wished levels and not fall back to the 16 of the data.
  IAsync.dispatch(E_AsyncEvent.PlayerResUpdate, E_ResId.Diamond, 0, 1);
  t.step();
  const wished = shown();
  // More than 17 means that the hold has counted at least two levels, while the data still stand
  // at 16.
  expect([before > 17, wished >= before, ...levels(ChangE)]).toEqual([true, true, 16]);
  t.touch('end', x, y);
  await t.run(200);
  expect([shown(), ...levels(ChangE)]).toEqual([wished, wished]);
});

test('the visitor of the day joins a curator who is far enough, once', async () => {
  await give(({ heroMgr }) => {
    // Without these heroes the visitor can be somebody the player does not have yet.
    for (const { id, score } of CDHeroBase.dataMap.getValues()) if (score === E_HeroRating.ARank) heroMgr.removeHero(id);
  });
  const visit = SDHeroRecruit.getVisit(MyServer.sdPlayer) ?? expect.fail();
  const { heroId, dimension } = visit;
  await give((one) => one.putProperty(dimension, 0));
  const wnd = WndRecruitHeroMain.open(visit);
  await t.run(400);
  // Below the needed property the button is hidden, and a request sent past the page is refused as
  // well.
  expect([wnd.need('btn_recruit').active, await request({ heroId })]).toEqual([false, false]);
  await give((one) => one.putProperty(dimension, 100_000));
  // Enough property does not open the way to a hero who is not the visitor.
  expect(await request({ heroId: PanGu })).toBe(false);
  t.tap(wnd.need('btn_recruit'));
  await t.run(400);
  // The hero has joined and the window has closed itself; a second request for him is refused.
  expect([!!MyServer.sdPlayer.heroMgr.getHero(heroId), wnd.destroyed, await request({ heroId })]).toEqual([true, true, false]);
});

/**
 * The request goes out without the page. Its reply is awaited after time has run, so that the
 * answer can arrive; a refusal gives false.
 */
async function request(whom: { heroId: number }): Promise<boolean> {
  const reply = ask('hero/RecruitHero', whom);
  await t.run(100);
  return !!(await reply);
}

test.each([
  [null, 5, false],
  [[5, 0], 5, true],
  [[7, 5], 6, true],
  [[7, 7], 7, false],
] as const)('a hero with star and claims %j offers the points of star %i', (hero, star, canClaim) => {
  // Points begin at star 5 and are claimed star by star: at star 7 with 5 claimed, star 6 is next.
  // With 7 claimed nothing is left, and the 7 stays on show.
  expect(offeredPoints(hero && { starLevel: hero[0], receivedIntegralLevel: hero[1] })).toEqual({ star, canClaim });
});

test('whoever has every hero at his last star can open every chest of the roster, and is called to no other', async () => {
  // What one hero can yield in all: the points of the rows from star 5 up, since lower stars offer
  // none.
  const points = CDHeroRosterPoint.dataMap.getValues().reduce((sum, row) => sum + (row.heroStar < 5 ? 0 : row.starPoint), 0);
  const heroOf = (configId: number) => ({ configId, level: 1, starLevel: 10, receivedIntegralLevel: 10, receivedIntegral: points });
  const hero = Object.fromEntries(CDHeroBase.dataMap.getKeys().map((id) => [id, heroOf(id)]));
  // This replaces the heroes of the player altogether, and with them the count of opened chests,
  // which starts from nothing again.
  await give((role) => role.parse({ ...role.stringify(false), heroMgr: { hero } }, false));
  const isCalled = (): boolean => RedPointUtils.isShow([[E_RedPointType.heroRosterCanReceiveChest]]);
  for (const chest of CDHeroRoster.dataMap.getKeys()) {
    // The chest stands in the pair just to name itself when the check fails.
    expect([chest, isCalled()]).toEqual([chest, true]);
    // The request names no chest: each one opens the next in order, so as many are needed as the
    // roster has rows.
    ask('hero/RecvIntegralReward', {});
    await t.run(100);
  }
  expect([isCalled(), MyServer.sdPlayer.heroMgr.integralLevel]).toEqual([false, CDHeroRoster.dataMap.size()]);
});
