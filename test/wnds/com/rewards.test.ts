/*
 * Follows rewards from a reply of the server to the window that names them, to the entrance of the
 * heroes and to the pages reached from there. The hook gives every test a new sample player and
 * then runs GameParamUtils.initData, which notes the heroes he owns; that note later decides who
 * is marked as new. WndGetReward windows may lie above each other, and the entrance of a hero
 * waits until they are gone. Layouts and animations need time, so taps come after a run that lets
 * them settle.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { Skeleton } from '../../../src/api/nodes/ani/Skeleton';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { MyServer } from '../../../src/data/MyServer';
import { GameReward } from '../../../src/data/struct';
import { type SceneNode, Sprite, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { samplePlayer } from '../../../src/samples/player';
import { E_AsyncEvent, E_HeroConfigId, E_JumpType, E_ResId } from '../../../src/shared/enums';
import { WndConfirmTip } from '../../../src/wnds/com/WndConfirmTip';
import { WndGetHeroReward } from '../../../src/wnds/com/WndGetHeroReward';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { loadTables } from '../../support/tables';

const { SunWuKong, GuanYu, LvBu } = E_HeroConfigId;
const t = await startHeadless({ scene: 'game' });

beforeEach(async () => {
  loadTables();
  t.step();
  WndMgr.clear();
  MyServer.sdPlayer = samplePlayer(t.clock.now);
  GameParamUtils.initData();
  await t.run(50);
});

/**
 * The topmost window comes first: of two, the one opened last is at index 0, which open()[0]
 * further down relies on.
 */
const open = (): WndGetReward[] => {
  const found: WndGetReward[] = [];
  WndMgr.foreachWindows((wnd) => void (wnd instanceof WndGetReward && found.push(wnd)));
  return found;
};
const names = (wnd: WndGetReward): string[] =>
  NodeUtils.getComponentBFS(wnd, TextLabel, [], true)
    .filter((label) => label.node.name === 'reward_name')
    .map((label) => label.text);

test('replies that give something are shown, one above the other; the window keeps what it was given', async () => {
  // Four ways of giving nothing: no reply at all, a failure, a success without a reward, and a
  // reward whose lists are empty. None of them may open a window.
  const nothing = [
    null,
    { isSucc: false },
    { isSucc: true, res: {} },
    { isSucc: true, res: { reward: { res: { idArr: [], numArr: [] } } } },
  ];
  for (const reply of nothing) WndGetReward.openIfNetRewardNotEmpty(reply);
  expect(open()).toHaveLength(0);
  WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res: { reward: { hero: { idArr: [LvBu], starArr: [5] } } } });
  const bag = GameReward.create({ res: { [E_ResId.Coin]: 5, [E_ResId.Diamond]: 1 } });
  WndGetReward.open(bag);
  // The bag is destroyed while the window is still loading. The names are there 500 later all the
  // same, so the window does not depend on the object it was given.
  bag.destroy();
  await t.run(500);
  expect(open().map(names)).toEqual([['钻石', '金币'], ['吕布']]);

  const closed = vi.fn();
  IAsync.on(E_AsyncEvent.CloseGetReward, WndMgr.gameRunNode, closed);
  t.touch('start', 5, 5);
  t.touch('end', 5, 5);
  // One touch closes the upper window alone. The entrance of the hero does not begin yet, because
  // his reward window is still open.
  expect([open().length, closed.mock.calls.length, WndMgr.isWindowsInStack(WndGetHeroReward)]).toEqual([1, 1, false]);
  await t.run(500);
  // There is no 'end' here: the window closes as soon as the finger comes down.
  t.touch('start', 5, 5);
  expect([open().length, WndMgr.isWindowsInStack(WndGetHeroReward)]).toEqual([0, true]);
});

test('whoever goes on from a reward leaves it behind, and has before him what he went to', async () => {
  const bag = GameReward.create({ res: { [E_ResId.DrawCoupon]: 1 }, hero: { [LvBu]: 5 } });
  const tap = async (part: string): Promise<void> => {
    WndGetReward.open(bag);
    await t.run(1000);
    const cells = open()[0].need('scroll_view_root/view/content');
    const parts = cells.children.map((slot) => NodeUtils.getChildByName(slot, part));
    // A slot can hold the part without showing it, so the first one that is active in the
    // hierarchy is tapped. expect.fail never returns, which turns a missing part into a failed
    // test instead of a tap on nothing.
    t.tap(parts.find((one) => one?.activeInHierarchy) ?? expect.fail(part));
    await t.run(300);
  };
  await tap('hero_item');
  // The entrance is in the stack already, but the page of the hero lies on top of it.
  expect([open().length, pages.hero.isOnTop(), WndMgr.isWindowsInStack(WndGetHeroReward)]).toEqual([0, true, true]);
  // His entrance waits until the player has seen his page.
  await t.run(5000);
  pages.hero.close();
  await t.run(1000);
  const entrance = WndMgr.getWindowsByClass(WndGetHeroReward) ?? expect.fail();
  // The 5000 under the page did not use up the entrance. It is running 1000 after the page has
  // closed and is over 2000 later.
  expect(entrance.need('get_hero_show').active).toBe(true);
  await t.run(2000);
  expect(entrance.need('get_hero_show').active).toBe(false);

  WndMgr.clear();
  await tap('reward_item');
  expect(open()).toHaveLength(1);
  // The target reports success at once through done(true), and that is what makes the reward
  // window go.
  JumpPageUtils.addTarget(E_JumpType.StoreDiamond, (_param, done) => done(true));
  const ways = NodeUtils.need(WndMgr.topLayer.children.at(-1) ?? expect.fail(), 'jump_box').children;
  t.tap(ways.find(({ name, active }) => name === 'get_way' && active)?.child('btn_jump') ?? expect.fail());
  await t.run(300);
  expect(open()).toHaveLength(0);
});

test('before taking: only resources are named, all is handed over', async () => {
  const taken = vi.fn();
  const wnd = WndConfirmTip.open('收取', '都在这里', GameReward.create({ hero: { [LvBu]: 5 } }), taken);
  await t.run(400);
  // The reward holds one hero and no resource, so the list stays empty. He appears in the reward
  // window that follows the confirmation.
  expect(wnd.need('reward_list').children).toHaveLength(0);
  t.tap(wnd.need('btn_confirm'));
  await t.run(400);
  expect([taken.mock.calls.length, wnd.destroyed, open().map(names)]).toEqual([1, true, [['吕布']]]);
});

test('heroes enter one by one, then stand together: new ones are marked, others have become pieces', async () => {
  // The reward is in the player's record by now.
  MyServer.sdPlayer.heroMgr.hero.put(GuanYu, MyServer.sdPlayer.heroMgr.hero.getValues()[0].clone());
  const done = vi.fn();
  // The first id lies 10,000 above that of SunWuKong; it is shown under his name and ends as
  // pieces.
  const wnd = WndGetHeroReward.open([SunWuKong + 10_000, GuanYu, LvBu], [5, 6, 7], done);
  await t.run(400);
  expect([wnd.need('get_hero_show/name', TextLabel).text, wnd.need('have_hero_result').active]).toEqual(['孙悟空', false]);
  t.tap(wnd.need('get_hero_show'));
  // A tap goes straight on to the next hero without waiting for the entrance to finish.
  expect(wnd.need('get_hero_show/name', TextLabel).text).toBe('关羽');
  await t.run(6000);

  const card = (node: SceneNode): unknown[] => [
    NodeUtils.need(node, 'name', TextLabel).text,
    NodeUtils.need(node, 'mark_new').active,
    NodeUtils.need(node, 'piece_box').active && NodeUtils.need(node, 'piece_num', TextLabel).text,
    NodeUtils.need(node, 'hero_star_list').children.filter((star) => star.active).length,
  ];
  // Star values 5, 6 and 7 light 5, 1 and 2 stars: past five the count begins again.
  expect(wnd.need('hero_list').children.map(card)).toEqual([
    ['孙悟空', false, 'x50', 5],
    ['关羽', true, false, 1],
    ['吕布', true, false, 2],
  ]);
  expect(wnd.need('bg').get(Sprite)?.frame?.path).toMatch('bg_limit');
  t.tap(wnd.need('have_hero_result'));
  // Closing the list calls back once with true and brings the note of owned heroes up to date, so
  // GuanYu will not be new a second time.
  expect([done.mock.calls, GameParamUtils.ownHeroIdArr.includes(GuanYu)]).toEqual([[[true]], true]);
});

test('without its figure a hero makes way for the list all the same', async () => {
  // The figure is answered with null, as if it could not be loaded. The entrance must not wait for
  // it, or the list would never come.
  const create = vi.spyOn(Skeleton, 'createAsync').mockImplementation((_path, done) => done(null));
  const wnd = WndGetHeroReward.open([LvBu]);
  await t.run(3000);
  expect([wnd.need('have_hero_result').active, wnd.need('bg').get(Sprite)?.frame?.path]).toEqual([true, 'images/uis/draw_card/ck_bg']);
  create.mockRestore();
});
