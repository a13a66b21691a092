/*
 * Drives the gift windows, the layer of gift buttons and the shortage prompts on a signed-in
 * client. A test puts gift packages into the client's shop data or lets the server grant them,
 * raises the events that ask for a window, steps the clock with t.run and then looks at which
 * windows are in the stack. A gift that can't open at once waits in line, and turn() gives it its
 * chance. Player, server and marks are shared by the whole file, so the hooks and the tests put
 * back what the next test relies on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../src/api/nodes/wnd/SuspendTip';
import type { WndClass } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { ITimer } from '../../../src/api/timer/ITimer';
import { StringUtils } from '../../../src/api/utils/StringUtils';
import { CDItemType, CDPlayerProperty, CDPushGoods } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Goods, TimeGiftPackage } from '../../../src/data/struct';
import { SceneNode, TextLabel } from '../../../src/engine';
import { E_AsyncEvent, E_GameFeature, E_MutualExclusionWnd, E_PushGoodsOperateType, E_ResId, E_SyncEvent } from '../../../src/shared/enums';
import { CEPlayerLevel } from '../../../src/shared/excel_extend/player';
import { CEStreetBuilding } from '../../../src/shared/excel_extend/street';
import { SDRes } from '../../../src/shared/server_data/SDRes';
import { WndFirstCharge } from '../../../src/wnds/activity/first_charge/WndFirstCharge';
import { LimitGiftLayerB } from '../../../src/wnds/activity/gifts/LimitGiftLayerB';
import { LimitGiftNodeUtils } from '../../../src/wnds/activity/gifts/LimitGiftNodeUtils';
import { WndLimitGiftPermanent } from '../../../src/wnds/activity/gifts/WndLimitGiftPermanent';
import { WndLimitGiftRes } from '../../../src/wnds/activity/gifts/WndLimitGiftRes';
import { QuickForwardUIUtils } from '../../../src/wnds/campaign/QuickForwardUIUtils';
import { WndResLessTip } from '../../../src/wnds/com/WndResLessTip';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { seenMarks } from '../../../src/wnds/utils/seenMarks';
import { WndUtils } from '../../../src/wnds/utils/WndUtils';
import { saleTime } from '../../support/saleTime';
import { DEVELOPED } from '../../support/server';
import { signedIn } from '../../support/signedIn';

/**
 * Signing in happens once for the file. Here player is the server's record, while
 * MyServer.sdPlayer is the client's copy, so a change to one reaches the other only through a
 * request or has to be made twice.
 */
const { t, server, player } = await signedIn(DEVELOPED);

const { ResNotEnough, HeroStartUp, PassChapter, PlayerLevelUp } = E_PushGoodsOperateType;
/**
 * Takes the first row of that kind. The cast hides a missing row, which would then fail where the
 * result is destructured.
 */
const giftOf = (kind: E_PushGoodsOperateType): CDPushGoods =>
  CDPushGoods.dataMap.getValues().find(({ operateType }) => operateType === kind) as CDPushGoods;

/**
 * Replaces all gift packages of the client with one for each kind given. A package is filed under
 * the type of its gift, and its pushLog maps the gift's id to the server time at which the offer
 * ends, here one hour ahead.
 */
function grant(...kinds: readonly E_PushGoodsOperateType[]): void {
  const { shopMgr } = MyServer.sdPlayer;
  shopMgr.clearTimeGiftPackageMap();
  for (const kind of kinds) {
    const { id, type } = giftOf(kind);
    shopMgr.putTimeGiftPackage(type, TimeGiftPackage.create({ type, id: type, pushLog: { [id]: ITimer.getServerTime() + E_Timer.Hour } }));
  }
}
const isOpen = (wnd: WndClass): boolean => WndMgr.isWindowsInStack(wnd);
/**
 * Stands in for the regular check that lets waiting windows of one kind open. The 300 ms give the
 * window time to get into the stack before anyone looks.
 */
async function turn(kind: E_MutualExclusionWnd): Promise<void> {
  ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, kind);
  await t.run(300);
}

beforeEach(() => {
  saleTime();
  LimitGiftNodeUtils.init();
});
afterEach(async () => {
  WndMgr.clear();
  // Set back here as well, because a test that fails during a lesson would otherwise leave the
  // guide running for the next one.
  GuideMain.guideState.inGuide = false;
  // Listeners registered under gameRunNode would outlive their test, and with init running again
  // before the next one an event could be answered twice.
  IAsync.offCaller(WndMgr.gameRunNode);
  ISync.offCaller(WndMgr.gameRunNode);
  await t.run(100);
});

const beginLesson = (): void => void (GuideMain.guideState.inGuide = true);
const NOW = 'at once';
const LATER = 'in its turn';
const LEVEL = 'after the new level';
// Each row gives the kind of gift, whether it comes unasked, what to prepare, and the one moment
// at which the window has to show. The unasked chapter gift expects no opening at any of the
// looks.
test.each([
  ['a hero gift with a free screen', HeroStartUp, true, null, LATER],
  ['a hero gift during a lesson', HeroStartUp, true, beginLesson, LATER],
  ['a level gift', PlayerLevelUp, true, null, LEVEL],
  ['a chapter gift', PassChapter, true, null, ''],
  ['a chapter gift that was asked for', PassChapter, false, null, NOW],
] as const)('%s opens: %s', async (_name, kind, isUnasked, prepare, when) => {
  // All four kinds are granted in every row, so the result depends on the kind that is dispatched
  // and not on what is available.
  grant(ResNotEnough, HeroStartUp, PassChapter, PlayerLevelUp);
  prepare?.();
  await t.run(200);
  IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, giftOf(kind).id, isUnasked);
  // The second request must not lead to a second opening: the expected list holds one entry at
  // most.
  IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, giftOf(kind).id, isUnasked);
  await t.run(300);
  const seen = [isOpen(WndLimitGiftPermanent) && NOW];
  WndMgr.clear();
  // The lesson ends here, so a gift it held back can take its turn in the loop.
  GuideMain.guideState.inGuide = false;
  // The first turn opens a gift that waits, the second shows that it has left the line. For a hero
  // gift seen becomes false, LATER, false, false, and the filter leaves just LATER.
  for (let i = 0; i < 2; i++) {
    seenMarks.sale.text = '';
    await turn(E_MutualExclusionWnd.LimitGift);
    seen.push(isOpen(WndLimitGiftPermanent) && LATER);
    WndMgr.clear();
  }
  seenMarks.sale.text = '';
  // A level gift is held apart from the others, so both turns above pass without it. This call
  // puts it in line for the next turn.
  LimitGiftNodeUtils.offerLevelGifts();
  await turn(E_MutualExclusionWnd.LimitGift);
  seen.push(isOpen(WndLimitGiftPermanent) && LEVEL);
  expect(seen.filter(Boolean)).toEqual(when ? [when] : []);
});

test('a gift for a shortage opens at once, or in its turn when something else is open', async () => {
  grant(ResNotEnough);
  const { id } = giftOf(ResNotEnough);
  // Asks as the game does when nobody tapped for the gift, and tells whether the window came up
  // without a turn.
  const ask = async (): Promise<boolean> => {
    IAsync.dispatch(E_AsyncEvent.OpenLimitGiftWnd, id, true);
    await t.run(300);
    return isOpen(WndLimitGiftRes);
  };
  const seen = [await ask()];
  WndMgr.clear();
  seenMarks.sale.text = '';
  const card = new SceneNode('card');
  // A node in this list counts as something open, which is why the second request has to wait.
  WndUtils.nodeList.push(card);
  seen.push(await ask());
  card.destroy();
  // Nothing asks again after the card is gone: the gift that opens now is the one that was kept
  // from the second request.
  await turn(E_MutualExclusionWnd.LimitGift);
  expect([...seen, isOpen(WndLimitGiftRes)]).toEqual([true, false, true]);
});

test('the gift for a passed chapter waits on the campaign page until nobody is busy there', async () => {
  grant(PassChapter);
  MyServer.sdPlayer.chapter.chapterId = 9;
  // Can be called repeatedly, as the campaign page does; a check that is refused must not use up
  // the gift.
  const check = async (): Promise<boolean> => {
    QuickForwardUIUtils.checkToOpenChapterGift();
    await t.run(300);
    return isOpen(WndLimitGiftPermanent);
  };
  // Four checks in a row: refused during the lesson, refused while the sale rests for today,
  // opened when neither holds, and refused again because the gift has been shown.
  GuideMain.guideState.inGuide = true;
  const seen = [await check()];
  GuideMain.guideState.inGuide = false;
  seenMarks.sale.restToday();
  seen.push(await check());
  seenMarks.sale.text = '';
  seen.push(await check());
  WndMgr.clear();
  seenMarks.sale.text = '';
  expect([...seen, await check()]).toEqual([false, false, true, false]);
});

test('a shortage without a way out is only told, the next one has the same turn, and hasty taps tell of none twice', async () => {
  // The window for shortages belongs to a feature that has to be unlocked first.
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.PopResLessWnd, 1);
  // Both rows have no way to get the item and no message. Only the first is given one below, so
  // the second proves that a shortage without text stays silent.
  const [item, silent] = CDItemType.dataMap.getValues().filter(({ getWay, lackMsg }) => !getWay.length && !lackMsg);
  item.lackMsg = '没有了';
  const property = CDPlayerProperty.dataMap.getValues().find(({ getWay }) => getWay.length);
  // The spy still calls the real method, so it only records the tips.
  const told = vi.spyOn(SuspendTip, 'add');
  IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, silent.id, 0);
  IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, item.id, 0);
  // The third argument names a player property, with 0 in place of the item. This property can be
  // obtained somewhere, so it leads to a window and not to a tip.
  for (let taps = 0; taps < 3; taps++) IAsync.dispatch(E_AsyncEvent.ServerResNotEnough, 0, property?.id ?? 0);
  await t.run(100);
  await turn(E_MutualExclusionWnd.LimitGift_NoRes);
  expect([told.mock.calls, isOpen(WndResLessTip)]).toEqual([[['没有了']], true]);
  WndMgr.close(WndResLessTip);
  // Three taps may leave only one entry in line. If each had queued its own, this turn would open
  // the window again.
  await turn(E_MutualExclusionWnd.LimitGift_NoRes);
  expect(isOpen(WndResLessTip)).toBe(false);
});

test('a gift at several prices begins with the lowest that is left', async () => {
  grant(PlayerLevelUp);
  const { goodsId } = giftOf(PlayerLevelUp);
  const wnd = WndLimitGiftPermanent.open();
  await t.run(500);
  // Looks the label up anew each time, so it reads whatever page the window shows at that moment.
  const price = (): string => NodeUtils.need(wnd.need('price_row'), 'price_word', TextLabel).text;
  const seen = [price()];
  // Picks the third visible button. With fewer than three the tap lands on the window itself, and
  // the comparison of prices fails instead of the lookup.
  t.tap(wnd.need('page_prefab/button_list').children.filter(({ active }) => active)[2] ?? wnd);
  await t.run(200);
  seen.push(price());
  const { shopMgr } = MyServer.sdPlayer;
  // Records the purchases on the client only, and announces them together once all are in.
  const buy = (...ids: readonly number[]): void => {
    for (const id of ids) shopMgr.putGoods(id, Goods.create({ id, buyTime: 1, buyGoodsCount: 1 }));
    shopMgr.dispatchTotalUpdate();
  };
  // The page chosen by the tap costs ￥68, but after the ￥6 one is bought the window goes to ￥30,
  // the lowest price still left.
  buy(goodsId[0]);
  await t.run(200);
  seen.push(price());
  // With nothing left to buy the window closes by itself.
  buy(...goodsId);
  await t.run(800);
  expect([...seen, isOpen(WndLimitGiftPermanent)]).toEqual(['￥6', '￥68', '￥30', false]);
  for (const id of goodsId) shopMgr.removeGoods(id);
});

test('hours of income in a gift show what they are worth now', async () => {
  GameParamUtils.initData();
  // The data arrives later than the call returns, and the window needs it to work out the amounts.
  await t.until(() => GameParamUtils.rewardItem);
  grant(ResNotEnough);
  const wnd = WndLimitGiftRes.open(giftOf(ResNotEnough).id);
  await t.run(500);
  const counts = NodeUtils.getComponentBFS(wnd.need('reward_list'), TextLabel, [], true).map(({ text }) => text);
  // The worth of such an item depends on the player's progress, so the expected text is computed
  // from it. The gift holds two of them.
  const hours = SDRes.transTimeResToNumByItem(MyServer.sdPlayer, E_ResId.EightHourCoins);
  expect(counts).toContain(StringUtils.getBigNumberShow(2 * hours));
});

test('the layer of buttons: one for each kind that has a gift, gone when that has ended', async () => {
  // Builds a button with its own countdown label, the shape in which the layer expects its nodes;
  // init finds them by name.
  const add = (parent: SceneNode, name: string): SceneNode => {
    const [button, label] = [new SceneNode(name), new SceneNode('count_down')];
    label.add(TextLabel);
    button.addChild(label);
    parent.addChild(button);
    return button;
  };
  const root = add(WndMgr.gameRunNode, 'hud');
  const layer = add(root, 'limit_gift_layer_b');
  const kinds = ['chapter', 'player', 'hero', 'weapon'].map((kind) => add(layer, `btn_limit_gift_${kind}`));
  const main = add(root, 'btn_limit_gift_b');
  add(layer, 'btn_gkcc');
  grant(HeroStartUp, PassChapter);
  const { id, type } = giftOf(HeroStartUp);
  // Cuts the hero gift down to three seconds while the chapter gift keeps its hour.
  MyServer.sdPlayer.shopMgr.getTimeGiftPackage(type)?.putPushLog(id, ITimer.getServerTime() + 3000);
  LimitGiftLayerB.init(root);
  const look = (): unknown[] => [...kinds.map(({ active }) => active), NodeUtils.need(main, 'count_down', TextLabel).text];
  const before = look();
  // Five seconds are enough for the hero gift to run out. Its button goes, and the main button,
  // which had counted down to the nearest end at 00:00:03, moves on to the chapter gift with a
  // little over 59 minutes.
  await t.run(5000);
  expect([before, look()]).toEqual([
    [true, false, true, false, '00:00:03'],
    [true, false, false, false, expect.stringMatching(/^00:59/)],
  ]);
  root.destroy();
});

test('the first lost battle of a day and each third one after it bring the offer for first purchases', async () => {
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.FirstRechargePopup, 1);
  WndFirstCharge.startCheck();
  const offered: number[] = [];
  // Eight losses cover the first offer and two full rounds of three: 1, 4 and 7. The eighth shows
  // that the offer doesn't stay on.
  for (let loss = 1; loss <= 8; loss++) {
    WndFirstCharge.battleLoseOpen();
    seenMarks.sale.text = '';
    await turn(E_MutualExclusionWnd.FirstCharge);
    if (isOpen(WndFirstCharge)) offered.push(loss);
    WndMgr.clear();
  }
  expect(offered).toEqual([1, 4, 7]);
});

test('the server offers a gift when the player has reached its level, once', async () => {
  const { id, operateParam, showTime, type } = giftOf(PlayerLevelUp);
  // Reads the client's copy, and gives 0 as long as no offer has arrived.
  const end = (): number => MyServer.sdPlayer.shopMgr.getTimeGiftPackage(type)?.getPushLog(id) ?? 0;
  // Sets the experience on the server, then sends a request so that the server's changes reach the
  // client. Returns the minutes the offer has left, or 0 without one.
  const rise = async (level: number): Promise<number> => {
    player.putRes(E_ResId.Experience, CEPlayerLevel.getLevelNeedExp(level) ?? 0);
    MyServer.wsClient?.callApi('mail/AsyncMail', {});
    await t.run(600);
    return end() && Math.round((end() - ITimer.getServerTime()) / E_Timer.Minute);
  };
  // Removed on both sides, since a package left on either would pass for an offer already made.
  player.shopMgr.removeTimeGiftPackage(type);
  MyServer.sdPlayer.shopMgr.removeTimeGiftPackage(type);
  // One level short brings nothing, the level itself brings the offer. The entries are evaluated
  // in order, so the waiting list is read after both rises.
  expect([await rise(operateParam - 1), await rise(operateParam), LimitGiftNodeUtils.waitPlayerLevelUpGiftIdList]).toEqual([
    0,
    showTime,
    [id],
  ]);
  const first = end();
  // Falling below the level and reaching it again must not renew the offer: its end stays the
  // same.
  await rise(operateParam - 1);
  await rise(operateParam);
  expect(end()).toBe(first);
});

test('what the player lacks is offered to him', async () => {
  // Without coins the unlock is bound to fail, and that failure is what makes the server offer the
  // gift.
  player.putRes(E_ResId.Coin, 0);
  const [buildingId] = CEStreetBuilding.streetBuilding.getKeys();
  MyServer.wsClient?.callApi('business/building/BuildingUnlock', { buildingId });
  await t.run(900);
  const offered = WndMgr.getWindowsByClass(WndLimitGiftRes);
  expect(offered?.need('title_word').get(TextLabel)?.text).toBe(giftOf(ResNotEnough).text);
});

test('what helps with a shortage comes right after the tap, and alone: the gift for it waits', async () => {
  WndUtils.init();
  await t.run(300);
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.PopResLessWnd, 1);
  // The server must be free to offer the gift again, although an earlier test may already have
  // received it.
  player.shopMgr.clearTimeGiftPackageMap();
  player.putRes(E_ResId.Coin, 0);
  // The slow answer makes the order visible: the help has to be open at 350 ms, before the second,
  // longer wait.
  server.trouble.delayMs = 100;
  MyServer.wsClient?.callApi('business/building/BuildingUnlock', { buildingId: CEStreetBuilding.streetBuilding.getKeys()[0] });
  await t.run(350);
  const soon = isOpen(WndResLessTip);
  await t.run(1000);
  // The server is shared, so the delay must not last beyond this test.
  server.trouble.delayMs = 0;
  expect([soon, isOpen(WndResLessTip), isOpen(WndLimitGiftRes), LimitGiftNodeUtils.waitToOpenGiftIdList]).toEqual([
    true,
    true,
    false,
    [giftOf(ResNotEnough).id],
  ]);
});
