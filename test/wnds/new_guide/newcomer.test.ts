// `QUEST=8210 npm run check test/wnds/new_guide/newcomer.test.ts` sets another goal. 8430 is the last: he never leaves the game behind it.
import { expect, test } from 'vitest';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { MyServer } from '../../../src/data/MyServer';
import { type SceneNode, TextLabel } from '../../../src/engine';
import { E_Guide_Main, E_Guide_Short, E_HeroConfigId } from '../../../src/shared/enums';
import { SDFeature } from '../../../src/shared/server_data/SDFeature';
import { BgHangupBattleLayer } from '../../../src/wnds/campaign/BgHangupBattleLayer';
import { GuideLight } from '../../../src/wnds/new_guide/GuideLight';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { WndSettingMain } from '../../../src/wnds/setting/WndSettingMain';
import { Game2048 } from '../../../src/wnds/street/small_game/gravity_chamber/Game2048';
import { arrive } from '../../support/arrive';
import { Pupil } from '../../support/Pupil';

/** By then he has met each kind of place, and six heroes lead. The first game of a hall comes next. */
const GOAL = Number(process.env.QUEST ?? 8430);
/** Offers begin after this quest. */
const FIRST_SALES = 25;
/** He never waits longer for something to do. */
const PATIENCE_MS = 120_000;
/** One quest may hold two boss fights. */
const QUEST_MS = 600_000;
const FIRST_LESSONS = [
  'UnLockFightingHall',
  'UnLockBoxingRing',
  'NiuMoWang',
  'UnLockYBT',
  'UnLockQuanJiShaDai',
  'CleanVenueTrash',
  'RecruitCustomer',
  'RecvMainTaskRewardForBusinessRank',
  'BusinessRankOpen',
  'BusinessRankLevelUp',
  'ToAutoFight',
  'BgHangupBattle',
  'WatchAutoFight',
  'GetPassChapterReward',
  'RecruitHero',
  'RecruitHeroDialog',
  'StartingOne',
  'UglyDucklingWish',
  'UglyDucklingDeviceProject',
  'BgHangupBattleOnHeroLiBai',
  'AccreditVenue',
  'BuildEquipStore',
  'HeroTask',
  'AccreditStreetBuilding',
];

/** Texts with a sum of money that can be seen. */
const pricesIn = (node: SceneNode): string[] =>
  node.active ? [node.get(TextLabel)?.text ?? '', ...node.children.flatMap(pricesIn)].filter((text) => /[￥¥]\d/.test(text)) : [];

test('a new player who only does as he is shown comes through the first lessons, stories and quests', { timeout: 900_000 }, async () => {
  const { t, server, player } = await arrive();
  const pupil = new Pupil(t);
  pupil.isAmbitious = true;
  // Once he strays: a window that he opens while he should call visitors stays his for as long as he likes.
  const { guideState } = GuideMain;
  const isCalling = (): boolean => guideState.main === E_Guide_Main.Short && guideState.sub === E_Guide_Short.RecruitCustomer;
  // His line is slow during the first lessons, and he taps again before the answer.
  await pupil.playUntil(() => guideState.inGuide, QUEST_MS);
  server.trouble.delayMs = 2000;
  await pupil.playUntil(() => isCalling() && guideState.light?.fromWeakGuide, QUEST_MS);
  server.trouble.delayMs = 0;
  const settings = WndSettingMain.open();
  await pupil.wait(1000);
  GuideWeak.giveUp();
  await pupil.wait(20_000);
  for (const phase of ['start', 'end'] as const) t.touch(phase, 10, 10);
  await pupil.wait(1000);
  expect([settings.destroyed, isCalling(), guideState.inGuide]).toEqual([true, true, true]);

  const questsLeft = (): number => SDFeature.getQuestDistance(MyServer.sdPlayer, GOAL) ?? 0;
  // Nothing is sold to him yet.
  const withPrices = new Set<string>();
  const notePrices = (): void => {
    if ((SDFeature.getQuestDistance(MyServer.sdPlayer, FIRST_SALES) ?? 0) < 0) return;
    WndMgr.foreachWindows((wnd) => {
      if (pricesIn(wnd).length) withPrices.add(wnd.constructor.name);
      return false;
    });
  };
  ITimer.loop(400, withPrices, notePrices);
  // Who is said to have joined the battle is there.
  let hasJoined = false;
  const { LiBai } = E_HeroConfigId;
  const noteJoining = (): void => {
    if (GuideMain.guideState.tip?.tipWord.includes('李白加入战斗'))
      hasJoined ||= !!BgHangupBattleLayer.instance?.battleLayer.world.getHeroValues().some(({ hero }) => hero.config.id === LiBai);
  };
  ITimer.loop(400, withPrices, noteJoining);
  let [scene, since, longest] = ['', 0, 0];
  const noteWaiting = (): void => {
    const { main, sub, third } = GuideMain.guideState;
    let now = `${[main, sub, third, questsLeft()]}`;
    WndMgr.foreachWindows((wnd) => void (now += wnd.constructor.name));
    if (now !== scene) [scene, since] = [now, ITimer.getFrameTime()];
    longest = Math.max(longest, ITimer.getFrameTime() - since);
  };
  ITimer.loop(400, withPrices, noteWaiting);

  // The duckling wants to pay while he looks away, and still does afterwards.
  const isPaying = (): boolean => GuideLight.listenEventName === 'get_device_project_reward' && !!guideState.light?.showInView;
  let hasLookedAway = false;
  for (let left = questsLeft(); left > 0; left = questsLeft()) {
    await pupil.playUntil(() => questsLeft() < left || (!hasLookedAway && isPaying()), QUEST_MS);
    if (hasLookedAway || !isPaying()) continue;
    hasLookedAway = true;
    await pupil.wait(20_000);
    expect(isPaying()).toBe(true);
  }
  if (GOAL === 8430) await pupil.playUntil(() => WndMgr.isWindowsInStack(Game2048), QUEST_MS);

  ITimer.clearAll(withPrices);
  expect([...withPrices]).toEqual([]);
  expect([...pupil.covered]).toEqual([]);
  // No lesson holds him back.
  expect(pupil.trail.filter((move) => move.includes('稍等'))).toEqual([]);
  expect(longest).toBeLessThan(PATIENCE_MS);
  expect(FIRST_LESSONS.filter((name) => !pupil.taught.has(name))).toEqual([]);
  // The blocked way, the duckling, and LiBai, who has joined for it.
  expect(player.taskMgr.getPlotRewardLogKeys()).toEqual([10, 20, 30]);
  expect([!!player.heroMgr.getHero(LiBai), hasJoined, hasLookedAway]).toEqual([true, true, true]);
});
