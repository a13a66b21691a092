/*
 * Plays the score games (barbecue, library, knives, basketball) by tapping nodes of their windows
 * and moving time on with `t`, then checks scores, texts and the names of the requests that were
 * sent. One session from `begin` serves all tests, so the hook before each test resets it and
 * fills up the diamonds. The helpers read the positions of nodes to find the right moment for a
 * tap, and `result` carries a run to its final window. `calls` is a shared array, which a test
 * empties in place when earlier requests should not count.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PrefabUIWnd } from '../../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../../src/api/utils/assign';
import { CDBbqIngredient, CDKnifeThrow } from '../../../../src/data/excel';
import { Drawing, RigidBody, type SceneNode, Vector2 } from '../../../../src/engine';
import { E_ResBuyMethod, E_ResId } from '../../../../src/shared/enums';
import { WndConfirmDialog } from '../../../../src/wnds/com/WndConfirmDialog';
import { ask } from '../../../../src/wnds/kit/requests';
import { Dish, portionOf, recipePortions } from '../../../../src/wnds/street/small_game/barbecue/Dish';
import { E_BarbecueGameStatus, WndBarbecue } from '../../../../src/wnds/street/small_game/barbecue/WndBarbecue';
import { pointsOf } from '../../../../src/wnds/street/small_game/basketball/streak';
import { WndBasketball } from '../../../../src/wnds/street/small_game/basketball/WndBasketball';
import { WndLibrary } from '../../../../src/wnds/street/small_game/library/WndLibrary';
import { Knife } from '../../../../src/wnds/street/small_game/stick_pin/Knife';
import { WndStickPin } from '../../../../src/wnds/street/small_game/stick_pin/WndStickPin';
import { WndSmallGameResult } from '../../../../src/wnds/street/small_game/WndSmallGameResult';
import { MonopolyCommonParam } from '../../../../src/wnds/utils/MonopolyCommonParam';
import { openWindow } from '../../../support/screens';
import { begin } from './begin';

const { t, calls, own, give, sync, open, text, reset } = await begin();
beforeEach(async () => {
  reset();
  // Going on after a lost run costs 20 of these, and the knife test checks that 80 are left.
  give(E_ResId.Diamond, 100);
  await sync();
});

/**
 * `expect.fail()` throws and has the type never, so behind `??` it both stops the test when the
 * window is missing and narrows the type for `open`.
 */
const result = async (): Promise<WndSmallGameResult> => {
  await t.until(() => WndMgr.getWindowsByClass(WndSmallGameResult), 200_000);
  return open(WndMgr.getWindowsByClass(WndSmallGameResult) ?? expect.fail());
};
/** Whether the pointer of the game stands well inside its zone. */
const isRight = (wnd: PrefabUIWnd): boolean => {
  const { arrow, pointer } = wnd as unknown as { arrow?: never; pointer: { arrow: SceneNode; zone: number } };
  // The comparison binds tighter than `??`. The limit is strict: a pointer at 50 with its zone at
  // 40 is 10 away and counts, one at 55 is 15 away and does not.
  return arrow ?? Math.abs(pointer.arrow.angle - pointer.zone) < 15;
};

// The rows show that a dish may lack a whole ingredient, but not a portion of one it has: [1, 1]
// passes without the sauce and [8] without the beef, while [1] fails with one portion of two. The
// order of adding does not matter, and an empty dish has a verdict of its own.
test.each([
  [[1, 1], 'right'],
  [[8], 'right'],
  [[8, 1, 1], 'right'],
  [[1], 'wrong'],
  [[1, 1, 6], 'wrong'],
  [[], 'empty'],
])('beef twice and chili sauce, made of %j: %s', (foods, verdict) => {
  const dish = new Dish();
  for (const food of foods) dish.add(food);
  expect(dish.checkFood(CDBbqIngredient.getData(1) ?? expect.fail())).toBe(verdict);
});

test('a dish has its limits', () => {
  const dish = new Dish();
  // `add` answers null when the food was taken and a message when not. The third 1 and the fourth
  // 8 are refused, and `filter(Boolean)` drops the five nulls.
  expect([1, 1, 1, 8, 8, 8, 8].map((food) => dish.add(food)).filter(Boolean)).toEqual(['每种食材最多选择2份', '每种酱料最多选择3份']);
  // Two kinds are on the dish already, so 2 and 3 make four, and 4 would be the fifth.
  expect([2, 3, 4].map((food) => dish.add(food))).toEqual([null, null, '最多选择4种食材']);
  dish.remove(0);
  dish.remove(0);
  // The emptied first slot stays in its place with zeros although other foods are still there, and
  // a new kind fits again.
  expect([dish.slots[0], dish.add(4)]).toEqual([{ food: 0, count: 0 }, null]);
});

test('the barbecue is played for a minute, and ends with its result', async () => {
  const wnd = await open(WndBarbecue.open());
  // The order matters: the food with id n must end up at index n - 1, since ids are turned into
  // nodes that way below. The two sauces therefore come after the crates.
  const crates = [...wnd.need('meat').children, ...wnd.need('other_food').children].map(({ children }) => children[0]);
  const foods = [...crates, wnd.need('bbq_spicy'), wnd.need('bbq_yoghurt')];
  const orders = new Set<string>();
  // The set holds dish names, so a repeated order is baked as well but does not bring the loop
  // nearer to its end.
  while (orders.size < 5) {
    await t.until(() => wnd.gameStatus === E_BarbecueGameStatus.SelectFood);
    const recipe = wnd.useConfig ?? expect.fail();
    orders.add(recipe.dishName);
    // One tap lays one portion, so a count of 2 needs two taps on the same crate.
    for (const { food, count } of recipePortions(recipe)) for (let i = 0; i < count; i++) t.tap(foods[food - 1]);
    t.tap(wnd.need('btn_bake'));
    expect(wnd.gameStatus).toBe(E_BarbecueGameStatus.Cooking);
    // Stopping outside the zone would spoil the dish, and the five points at the end would not
    // come together.
    await t.until(() => isRight(wnd));
    t.tap(wnd.need('btn_bake_over'));
  }
  // What is wrong shows the recipe, and the order stays.
  await t.until(() => wnd.gameStatus === E_BarbecueGameStatus.SelectFood);
  const order = wnd.useConfig ?? expect.fail();
  // Index i stands for id i + 1, so this is the first food of which the order wants no portion.
  t.tap(foods.find((_, i) => !portionOf(order, i + 1)) ?? expect.fail());
  t.tap(wnd.need('btn_bake'));
  await t.run(800);
  // After the mistake the recipe is shown, the order is still the same object, and the dish has
  // been cleared.
  expect([wnd.need('formula').active, wnd.useConfig, wnd.selectFood.checkFood(order)]).toEqual([true, order, 'empty']);

  const border = wnd.need('warn_border');
  await t.until(() => border.active && border.opacity > 200, 60_000);
  expect(text(wnd, 'data_games_time')).toBe('5s');
  const end = await result();
  // Five good dishes give 5 points and the spoilt one adds none. Nothing can be continued here,
  // and the upload is the one request of the whole run.
  expect([text(end, 'score'), end.need('btn_continue').active, end.need('btn_exit').x, calls]).toEqual([
    '5分',
    false,
    0,
    ['MWMiniGameUploadResult'],
  ]);
  t.tap(end.need('btn_exit'));
  expect([wnd.destroyed, MonopolyCommonParam.oldGamePoint]).toEqual([true, 0]);
});

test('books find their places while there is time, which stands still while the player is asked whether he leaves, or looks at another app', async () => {
  const wnd = await open(WndLibrary.open());
  const seconds = (): number => parseInt(text(wnd, 'count_down_label'), 10);
  const before = seconds();
  t.tap(wnd.need('btn_back'));
  await t.run(10_000);
  t.tap((WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail()).need('btn_cancel'));
  // One single step of 70 s is what a page gets that was hidden meanwhile, unlike `run`, which is
  // used for ordinary play.
  t.step(70_000);
  expect(Math.abs(wnd.need('arrow').angle)).toBeLessThan(90);
  await t.run(100);
  // About 80 s have gone by since the clock was first read, 10 under the dialog and 70 in one
  // step, yet less than 2 may be missing.
  expect(before - seconds()).toBeLessThan(2);
  await t.run(3000);
  expect(before - seconds()).toBeGreaterThan(2);
  for (let i = 0; i < 3; i++) {
    await t.until(() => isRight(wnd));
    t.tap(wnd.need('btn_stop'));
    // The second tap comes in the same moment and must not count as another try, or the three
    // rounds would not give exactly 3 points.
    t.tap(wnd.need('btn_stop'));
    await t.run(600);
  }
  const stars = wnd.need('star_bar').width;
  // Three of 24 on a bar 420 wide make 52.5.
  expect(stars).toBeCloseTo((420 * 3) / 24);
  const end = await result();
  // Only what was begun at the fund counts for it.
  expect([text(end, 'score'), text(end, 'rank_num')]).toEqual(['3分', '未上榜']);
});

/** Throws where no knife sticks, or where one does. */
async function throwKnife(wnd: WndStickPin, isFree: boolean): Promise<void> {
  const field = wnd.need('field');
  // The list is read anew on each call, because knives are added and destroyed during the run.
  const knives = (): SceneNode[] =>
    field.children.flatMap(({ children }) => children.filter((one) => one.get(Knife))).filter((one) => one.isValid);
  /** How far the nearest one is from the lowest place of the ball. */
  const gap = (): number =>
    Math.min(
      180,
      ...knives().map((one) => {
        const { x, y } = field.toLocal(one.toWorld(new Vector2()));
        // The angle is measured at the point (0, 100) of the field, from straight down: a knife at
        // (0, 50) gives 0, one at (50, 50) gives 45. The sign is dropped, so both sides count
        // alike.
        return Math.abs((Math.atan2(x, 100 - y) * 180) / Math.PI);
      }),
    );
  // The ball turns on while the knife flies, hence the wide margin of 20 degrees for a miss and
  // the narrow one of 4 for a touch.
  await t.until(() => (isFree ? gap() > 20 : gap() < 4));
  t.tap(wnd.need('click_node'));
  await t.run(100);
}

test('knives: a level is cleared, a touch ends the run, and a paid one goes on', async () => {
  void ask('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.Free, isReborn: false });
  // The start request above is preparation, so it is taken out of the list that is compared at the
  // end.
  calls.length = 0;
  const wnd = await open(WndStickPin.open());
  const { knife, point } = CDKnifeThrow.getData(1) ?? expect.fail();
  for (let i = 0; i < knife; i++) await throwKnife(wnd, true);
  expect(wnd.score).toBe(knife * point);
  await t.until(() => text(wnd, 'level') === '第2关');

  await throwKnife(wnd, true);
  const first = wnd.score;
  await throwKnife(wnd, false);
  // The other thumb was still playing.
  await t.until(() => WndMgr.getWindowsByClass(WndSmallGameResult)?.prefabUINodeLoaded);
  t.tap(openWindow(WndSmallGameResult).need('btn_continue'));
  let end = await result();
  // The early tap on the button has changed nothing: the result is still there with its score, the
  // price of 20 and a rank.
  expect([wnd.score, text(end, 'score'), text(end, 'need_num'), text(end, 'rank_num')]).toEqual([
    first,
    `${first}分`,
    '20',
    expect.stringMatching(/^\d+$/),
  ]);
  t.tap(end.need('btn_continue'));
  t.tap(end.need('btn_continue'));
  await t.run(300);
  // Two taps pay once, 100 - 20 = 80, and the run resumes on the level and with the score it had.
  expect([own(E_ResId.Diamond), end.destroyed, text(wnd, 'level'), wnd.score]).toEqual([80, true, '第2关', first]);
  expect(calls).toEqual(['MWMiniGameUploadResult', 'MWMiniGameStart']);

  await throwKnife(wnd, true);
  await throwKnife(wnd, false);
  end = await result();
  // The resumed run counts on from the earlier score, which is kept in `oldGamePoint` until the
  // player exits.
  expect([text(end, 'score'), MonopolyCommonParam.oldGamePoint]).toEqual([`${first + 1}分`, first]);
  t.tap(end.need('btn_exit'));
  expect([wnd.destroyed, MonopolyCommonParam.oldGamePoint]).toEqual([true, 0]);
});

test('who leaves while a ball shatters has no new level beneath the result', async () => {
  const wnd = await open(WndStickPin.open());
  for (let i = 0; i < (CDKnifeThrow.getData(1)?.knife ?? 0); i++) await throwKnife(wnd, true);
  t.tap(wnd.need('btn_back'));
  // The last knife has hit but the next level is not there yet, so the change of level falls into
  // the time of the dialog.
  await t.run(450);
  t.tap((WndMgr.getWindowsByClass(WndConfirmDialog) ?? expect.fail()).need('btn_confirm'));
  const end = await result();
  await t.run(1000);
  expect([text(wnd, 'level'), end.destroyed]).toEqual(['第1关', false]);
});

test('the last level leaves nothing to continue', async () => {
  const wnd = await open(WndStickPin.open());
  // The number of levels serves as the number of the last one, which holds while they are numbered
  // from 1 without gaps.
  wnd.loadLevel(CDKnifeThrow.dataMap.size());
  wnd.gameOver(true);
  expect((await result()).need('btn_continue').active).toBe(false);
});

// The points do not simply rise with the streak: 4 in a row gives 3, 5 gives 1 and 6 gives 4. Each
// row has to be kept for itself.
test.each([
  [0, false, 1],
  [1, true, 4],
  [2, false, 2],
  [3, true, 4],
  [4, false, 3],
  [5, false, 1],
  [6, false, 4],
  [99, false, 6],
])('a basket after %i in a row, clean: %s, is worth %i', (streak, isClean, points) => {
  expect(pointsOf(streak, isClean)).toBe(points);
});

/** Keeps the ball up until a throw would carry it into the ring from above. */
async function play(wnd: WndBasketball, isDone: () => boolean): Promise<void> {
  const ball = wnd.need('basketball');
  // `velocity` is fetched once and read in every frame, so it relies on the body changing this
  // object in place.
  const { velocity } = wnd.need('basketball', RigidBody);
  for (let frame = 0; frame < 12_000 && !isDone(); frame++) {
    // The rim is looked up in each frame, since the one in play can change after a basket.
    const { rim } = wnd as unknown as { rim: SceneNode };
    const ringX = rim.x + Math.sign(rim.scaleX) * 9;
    const seconds = Math.abs(ball.x - ringX) / 300;
    // The flight is foretold with 300 a second sideways and 800 upwards, slowed by 1800 a second:
    // after 0.8 s the ball is 640 - 576 = 64 above its start.
    const height = ball.y + 800 * seconds - 900 * seconds ** 2;
    const isTowards = (ringX - ball.x) * rim.scaleX < 0;
    // The upward speed is used up after 800 / 1800, about 0.44 s, so beyond 0.78 s the ball is
    // surely coming down.
    const isGood = isTowards && seconds > 0.78 && Math.abs(height - (rim.y - 10)) < 25;
    if (isGood || (velocity.y <= 0 && ball.y < rim.y - 60)) t.tap(wnd.need('touch'));
    // Another tap would change the path, so the whole flight and a little more passes without one.
    if (isGood) await t.run(seconds * 1000 + 150);
    else await t.run(1000 / 60);
  }
}

test('basketball: time runs from the first basket on, and the run ends when it is over', async () => {
  const wnd = await open(WndBasketball.open());
  await t.run(15_000);
  expect([wnd.isGameOver, text(wnd, 'word')]).toEqual([false, '11s']);
  await play(wnd, () => wnd.shootInScore > 0);
  const once = wnd.shootInScore;
  expect(once).toBeGreaterThan(0);
  await t.run(700);
  await play(wnd, () => wnd.shootInScore > once);
  const score = wnd.shootInScore;
  expect(score).toBeGreaterThan(once);

  // Only a run that the server knows can go on after its end.
  void ask('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.OtherRes, isReborn: false });
  await t.run(100);
  calls.length = 0;
  const end = await result();
  expect([text(end, 'score'), calls]).toEqual([`${score}分`, ['MWMiniGameUploadResult']]);
  t.tap(end.need('btn_continue'));
  await t.run(15_000);
  // After going on, 15 s without a basket do not end the run either, and the score is kept.
  expect([wnd.isGameOver, wnd.isReborn, wnd.shootInScore]).toEqual([false, true, score]);
});

test('however fast the player taps, the ball stays in sight', async () => {
  const wnd = await open(WndBasketball.open());
  for (let i = 0; i < 30; i++) {
    t.tap(wnd.need('touch'));
    await t.run(100);
    expect(wnd.need('basketball').y).toBeLessThan(WndMgr.sh / 2);
  }
});

test('the net is drawn anew only while it swings', async () => {
  const wnd = await open(WndBasketball.open());
  await t.run(8000);
  const stroke = vi.spyOn(wnd.need('net', Drawing), 'stroke');
  await t.run(1000);
  // A second has some sixty frames, so fewer than 3 strokes mean that a net at rest is left alone.
  expect(stroke.mock.calls.length).toBeLessThan(3);
  await play(wnd, () => wnd.shootInScore > 0);
  await t.run(1000);
  // The spy counts from its creation, so this sum includes the quiet second, which adds 2 at most.
  expect(stroke.mock.calls.length).toBeGreaterThan(10);
});

test('at 15 frames a second a ball falls through the ring between two of them, and counts', async () => {
  const wnd = await open(WndBasketball.open());
  // Three heights make the ball meet the ring at different moments between two frames, which are
  // 66.7 ms apart.
  const scores = [120, 150, 180].map((height) => {
    const { rim } = wnd as unknown as { rim: SceneNode };
    wnd.shoot();
    // This takes away the push that `shoot` gave, so the ball drops straight down from where it is
    // put.
    wnd.need('basketball', RigidBody).velocity.set(0, 0);
    assign(wnd.need('basketball'), { x: rim.x + 9 * rim.scaleX, y: rim.y + height });
    for (let frame = 0; frame < 25; frame++) t.step(1000 / 15);
    return wnd.shootInScore;
  });
  // These are running totals: each drop adds 4, as the clean baskets in the table do.
  expect(scores).toEqual([4, 8, 12]);
});

test('a ball that rises through the ring does not count', async () => {
  const wnd = await open(WndBasketball.open());
  const ball = wnd.need('basketball');
  const rim = wnd.need('rim_left');
  const body = wnd.need('basketball', RigidBody);
  assign(ball, { x: rim.x + 9, y: rim.y - 130 });
  body.velocity.set(0, 900);
  await t.run(1500);
  expect(wnd.shootInScore).toBe(0);
  assign(ball, { x: 0, y: rim.y + 150 });
  await t.run(50);
  wnd.shoot();
  // The counterpart: at the same x, but falling from above, the ball does count. The 0 before was
  // thus due to its direction and not to a miss.
  assign(ball, { x: rim.x + 9, y: rim.y + 150 });
  body.velocity.set(0, 0);
  await t.run(800);
  expect(wnd.shootInScore).toBe(4);
});
