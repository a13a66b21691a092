// A returning player: what greets him, and which marks promise something that isn't there.
import { expect, test } from 'vitest';
import { ISync } from '../src/api/event/ISync';
import { WndMgr } from '../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../src/api/timer/E_Timer';
import { assign } from '../src/api/utils/assign';
import { MyServer } from '../src/data/MyServer';
import { samplePlayer } from '../src/samples/player';
import { E_GameFeature, E_MutualExclusionWnd, E_RedPointType, E_ResId, E_ServerActivityType, E_SyncEvent } from '../src/shared/enums';
import { hubEntries } from '../src/wnds/activity/entries';
import { WndOfflineReward } from '../src/wnds/business/news/WndOfflineReward';
import { BgHangupBattleLayer } from '../src/wnds/campaign/BgHangupBattleLayer';
import { mainEntries } from '../src/wnds/hud/entries/main';
import { GuideMain } from '../src/wnds/new_guide/GuideMain';
import { pages } from '../src/wnds/utils/pages';
import { RedPointUtils } from '../src/wnds/utils/RedPointUtils';
import { holds, type RedPointCondition } from '../src/wnds/utils/red_point/rules';
import { seenMarks } from '../src/wnds/utils/seenMarks';
import { WndUtils } from '../src/wnds/utils/WndUtils';
import { arrive } from './support/arrive';
import { Pupil } from './support/Pupil';

GuideMain.isWanted = false;
const { t } = await arrive((role, now) => {
  const { playerId } = role;
  // `playerId` comes after the spread and so wins: the role takes over all that the sample has but
  // stays the player who is signing in.
  role.parse({ ...samplePlayer(now).stringify(false), playerId }, false);
  role.guideMgr.putFeatureUnlockLog(E_GameFeature.Exploration, now);
  // He has been away for eight hours and is marked as offline, which gives the offline reward that
  // is expected first below something to count.
  assign(role.playerInfo, { loginTime: now - E_Timer.Day, logoutTime: now - 8 * E_Timer.Hour, online: false });
});

test('the morning begins with what he has earned; after two windows it is his turn', async () => {
  const pupil = new Pupil(t);
  const greeted: string[] = [];
  let turns = 0;
  // Counts a single kind of the loop check, so `turns` grows by one whenever the turn comes to
  // `FirstCharge` and by nothing for the others. It serves as a pulse: while it grows, the turns
  // are being handed on.
  ISync.on(
    E_SyncEvent.MutualExclusionWnd_LoopCheck,
    WndMgr.gameRunNode,
    (kind) => void (turns += Number(kind === E_MutualExclusionWnd.FirstCharge)),
  );
  // Runs again and again during play, so a name is added only if it differs from the last one. A
  // window that stays open counts once; A, A, B, A is noted as A, B, A.
  const note = (): void => {
    for (const wnd of WndUtils.existWndList) if (greeted.at(-1) !== wnd.constructor.name) greeted.push(wnd.constructor.name);
  };
  // He closes what comes, and looks on for a while.
  let home = t.clock.now;
  // `home` is moved up to the present as long as something covers the mansion. The wait thus ends
  // only after more than 20 s in a row with the mansion on top, and not before at least one window
  // has greeted him.
  await pupil.playUntil(() => {
    note();
    if (!pages.mansion.isOnTop()) home = t.clock.now;
    return greeted.length > 0 && t.clock.now - home > 20_000;
  }, 120_000);
  expect(greeted[0]).toBe(WndOfflineReward.name);
  expect(greeted.length).toBeLessThanOrEqual(2);
  // Behind it all his heroes fight on.
  expect(BgHangupBattleLayer.instance?.battleLayer.world.gameTime).toBeGreaterThan(0);
  // His own touches let the others have their turns again, even where they never end.
  const before = turns;
  // Twelve short touches near the corner, half a second apart. `before` was read just ahead of
  // them, so only turns that come during these touches count.
  for (let taps = 0; taps < 12; taps++) {
    for (const phase of ['start', 'end'] as const) t.touch(phase, 5, 5);
    await pupil.wait(500);
  }
  expect(turns).toBeGreaterThan(before);
});

test('feasts that only show their results have no mark for what is left of their coupons', () => {
  const { sdPlayer } = MyServer;
  const { FeastHeroCardPool, FeastWeaponCardPool, HeroEquipDraw, LuckyFish } = E_ServerActivityType;
  const { reachedRes } = E_RedPointType;
  const feasts = [FeastHeroCardPool, FeastWeaponCardPool, HeroEquipDraw];
  // The coupons stay in his hands through both halves of the test, so a mark that goes out does so
  // because of the times alone.
  for (let coupon = 913; coupon <= 915; coupon++) sdPlayer.putRes(coupon, 50);
  // Looks only at the reasons of kind `reachedRes`, so an entry that is lit for something else
  // does not count. The result follows the order of `hubEntries()`, and `toEqual` compares it with
  // `feasts` in order: moving entries of the hub can fail this test.
  const lit = (): number[] =>
    hubEntries().flatMap(({ activity, badge }) =>
      activity && feasts.includes(activity) && RedPointUtils.isShow(badge.filter(([kind]) => kind === reachedRes)) ? activity : [],
    );
  const isLotteryNew = (): boolean => holds(sdPlayer, E_RedPointType.LotteryOpenShow, null);
  const now = t.platform.now();
  // `showTime` stays a day ahead whatever `endTime` is. With an end an hour ago the feasts are
  // therefore over but still on show, which is the state that the second half is about.
  const set = (endTime: number): void => {
    for (const type of [...feasts, LuckyFish])
      assign(sdPlayer.activityMgr.getActivityInfo(type), { startTime: now - E_Timer.Day, endTime, showTime: now + E_Timer.Day });
  };
  set(now + E_Timer.Hour);
  expect([lit(), isLotteryNew()]).toEqual([feasts, true]);
  set(now - E_Timer.Hour);
  expect([lit(), isLotteryNew()]).toEqual([[], false]);
});

test('精彩活动 glows for nothing that its list does not offer', () => {
  const { sdPlayer } = MyServer;
  const { activityMgr } = sdPlayer;
  const now = t.platform.now();
  for (const id of [E_ResId.HeroEquipCoupon, E_ResId.LuckyWheelCoupon]) sdPlayer.putRes(id, 50);
  seenMarks.newPoem.value = 1;
  const isLit = (one: RedPointCondition): boolean => RedPointUtils.isShow([one]);
  const glow = mainEntries.find(({ node }) => node === 'activity')?.badge ?? [];
  const found: unknown[] = [];
  // Ends and last showings relative to now, one pair for each state of a season: still running,
  // over but on show for another hour, and gone from the list since an hour ago.
  for (const [end, shown] of [
    [E_Timer.Hour, E_Timer.Day],
    [-E_Timer.Hour, E_Timer.Hour],
    [-E_Timer.Day, -E_Timer.Hour],
  ]) {
    const times = { startTime: now - 5 * E_Timer.Day, endTime: now + end, showTime: now + shown };
    for (const season of activityMgr.getActivityInfoValues()) assign(season, times);
    // This activity is set by itself, next to the loop over the seasons, and gets only a new end.
    activityMgr.payDayActivity.endTime = now + end;
    // Gathers the lit reasons of those entries that are shown at this time. A hidden entry may
    // well have a lit reason, but it cannot account for the glow.
    const offered = hubEntries().flatMap(({ isShown, badge }) => (isShown() ? badge.filter(isLit) : []));
    const lit = glow.filter(isLit);
    // Compares the kinds of the reasons and leaves their parameters aside. What is left over is
    // noted with the offset of the end in milliseconds and the name of the kind, so a failure
    // tells in which of the three states it glowed for nothing.
    for (const [kind] of lit) if (!offered.some(([one]) => one === kind)) found.push([end, E_RedPointType[kind as number]]);
  }
  expect(found).toEqual([]);
});
