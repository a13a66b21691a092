/*
 * Exercises the badges on buttons in two ways. The first test registers nodes with RedPointUtils
 * and steps a headless game frame by frame, so that it can count how often a condition is asked
 * and when a badge follows it. The second skips the nodes and asks isShow directly, with the
 * player's data and the clock as its only inputs. The registered buttons stay in one static list,
 * so in the first test the number of frames needed grows with the buttons added before.
 */
import { expect, test } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZVenueType, E_GameFeature, E_RedPointType, E_ResId, E_SyncEvent } from '../../../src/shared/enums';
import { CEBlockProfit, CEDayAmountActivityReward } from '../../../src/shared/excel_extend';
import { SDStreet } from '../../../src/shared/server_data/SDStreet';
import { FOLDED_MENU, RedPointUtils } from '../../../src/wnds/utils/RedPointUtils';
import { DAY, fixturePlayer, MINUTE, NOW, setTime } from '../../support/player';
import '../../../src/game/GameInterface';
import '../../../src/features';

test('one badge is looked at in each frame; hidden buttons keep theirs, grey ones lose them', async () => {
  const t = await startHeadless({ scene: 'game' });
  MyServer.sdPlayer = fixturePlayer();
  RedPointUtils.init();
  const wanted = new Set<SceneNode>();
  const looks: SceneNode[] = [];
  // Builds a button whose condition notes each question in looks and answers from wanted, so a
  // test can switch a badge by changing the set and can count the cost in questions.
  const button = (feature?: E_GameFeature | typeof FOLDED_MENU): SceneNode => {
    const node = new SceneNode('button');
    node.width = node.height = 100;
    WndMgr.baseLayer.addChild(node);
    const isWanted = (): boolean => {
      looks.push(node);
      return wanted.has(node);
    };
    RedPointUtils.setRedPoint(node, [[isWanted]], feature);
    return node;
  };
  const [a, b, c, hidden, grey] = Array.from({ length: 5 }, () => button());
  const isLit = (node: SceneNode): boolean | undefined => RedPointUtils.getBadge(node)?.active;
  const after = (frames: number): void => {
    for (let i = 0; i < frames; i++) t.step();
  };
  // A badge exists from registration on, but starts switched off; without offsets it sits at 38,
  // 38 on a button of 100 by 100.
  expect([isLit(a), RedPointUtils.getBadge(a)?.x, RedPointUtils.getBadge(a)?.y]).toEqual([false, 38, 38]);

  for (const node of [a, b, c, hidden, grey]) wanted.add(node);
  hidden.active = false;
  grey.gray = true;
  // Emptied here so that the count below covers just the next three frames.
  looks.length = 0;
  after(3);
  // Three frames give three questions and light a, b and c, so the hidden and the grey button used
  // up no turn.
  expect(looks).toHaveLength(3);
  expect([a, b, c, hidden, grey].map(isLit)).toEqual([true, true, true, false, false]);
  hidden.active = true;
  grey.gray = false;
  a.destroy();
  // With a destroyed, four buttons are left, and four frames give each of them its turn.
  after(4);
  expect([hidden, grey].map(isLit)).toEqual([true, true]);

  // Whoever fights is left alone.
  ISync.on(E_SyncEvent.IsInBossBattle, b, (answer) => void (answer[0] = true));
  wanted.clear();
  // Nothing is wanted any more, yet b stays lit because its conditions are not followed during the
  // fight.
  after(5);
  expect(isLit(b)).toBe(true);
  ISync.offCaller(b);
  after(5);
  expect(isLit(b)).toBe(false);

  const [folded, gated] = [button(FOLDED_MENU), button(E_GameFeature.Guild)];
  wanted.add(folded).add(gated);
  // Six buttons are registered now, so seven frames are more than one full round; a badge that is
  // still off was held back by its feature, not by a missing turn.
  after(7);
  expect([folded, gated].map(isLit)).toEqual([false, false]);
  RedPointUtils.expandShowRed = true;
  MyServer.sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.Guild, NOW);
  after(7);
  expect([folded, gated].map(isLit)).toEqual([true, true]);

  // Registered again it stays one badge, where it is; a bubble that is still loading counts, too.
  const count = RedPointUtils.needLoopList.length;
  // The new offsets of 7 are ignored because c already has a badge: it keeps x at 38, and only the
  // condition is replaced.
  RedPointUtils.setRedPoint(c, [[() => true]], 0, 5, 7, 7);
  const hallDoor = new SceneNode('door');
  WndMgr.baseLayer.addChild(hallDoor);
  const full = { resId: E_ResId.Coin, needNum: 1, venueId: E_BIZVenueType.Bathroom };
  for (let i = 0; i < 2; i++) RedPointUtils.setRedPoint(hallDoor, [[E_RedPointType.reachedRes, full]], 0, 1, 0, 0, true);
  after(3);
  expect([c.children.length, RedPointUtils.getBadge(c)?.x, isLit(c)]).toEqual([1, 38, true]);
  // The door was registered twice but adds one child and one entry; c was in the list before,
  // hence count + 1.
  expect([hallDoor.children.length, isLit(hallDoor), RedPointUtils.needLoopList.length]).toEqual([1, true, count + 1]);
  t.stop();
});

test('a badge says what its button can do: the free gift of a day, the income of a shop whose work is over', () => {
  const player = fixturePlayer();
  MyServer.sdPlayer = player;
  const isLit = (kind: E_RedPointType, param?: unknown): boolean => RedPointUtils.isShow([[kind, param] as never]);
  const today = player.activityMgr.dailyPayAmountActivity;
  // Also between two seasons of payments.
  assign(today, { id: 1, payAmount: 0, endTime: NOW + DAY });
  player.guideMgr.putFeatureUnlockLog(E_GameFeature.AccumulatedRecharge, NOW);
  // A reward already logged for today would keep the badge off from the start.
  today.clearRewardLogMap();
  // The free gift is the reward without a payNum, looked up under the same id 1 that the activity
  // was given above.
  const gift =
    CEDayAmountActivityReward.rewardMap
      .get(1)
      ?.getValues()
      .find(({ payNum }) => !payNum) ?? expect.fail();
  const before = isLit(E_RedPointType.AccumulatedRecharge_DayEach);
  today.putRewardLog(gift.id, NOW);
  expect([before, isLit(E_RedPointType.AccumulatedRecharge_DayEach)]).toEqual([true, false]);

  const [shop] = SDStreet.getOpenedBuildingList(player);
  shop.workMgr.putConfirmCalcIncome(CEBlockProfit.buildLevel.get(shop.id)?.[0].reward[0] ?? 0, 50);
  // With a jobTime of 0 counted from NOW, no work is left to wait for; the badge is still off
  // after a minute and on after a day.
  assign(shop.workMgr, { scheduleTime: NOW, jobTime: 0 });
  const atTimes = [MINUTE, DAY].map((ms) => {
    setTime(NOW + ms);
    return isLit(E_RedPointType.BuildingCanReceiveProfit, shop.id);
  });
  expect(atTimes).toEqual([false, true]);
});
