/*
 * Takes one poster through the conditions that must keep it shut, one after the other, and then
 * shows that it opens once none of them holds. The poster is offered a single time at the start;
 * each turn plays one round of the check between competing windows and notes whether the poster
 * came up. Marks, windows and flags carry over from step to step, so the order of the steps is
 * part of the test.
 */
import { expect, test, vi } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { E_WndPriority } from '../../../src/api/nodes/wnd/E_WndPriority';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { ITimer } from '../../../src/api/timer/ITimer';
import { MyServer } from '../../../src/data/MyServer';
import { Activity } from '../../../src/data/struct';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_GameFeature, E_JumpType, E_MutualExclusionWnd, E_ServerActivityType, E_SyncEvent } from '../../../src/shared/enums';
import { SDFeature } from '../../../src/shared/server_data/SDFeature';
import { offerPoster, Poster } from '../../../src/wnds/kit/Poster';
import { pages } from '../../../src/wnds/utils/pages';
import { SeenMark, seenMarks } from '../../../src/wnds/utils/seenMarks';

const kind = E_MutualExclusionWnd.FeastHero;
const activity = E_ServerActivityType.FeastHeroCardPool;
/**
 * One object in three roles: the terms of the offer, the field of the window, and the caller under
 * which the listener is registered and later removed.
 */
const info = { kind, activity, jump: E_JumpType.FeastHero, path: 'ui/com/confirm', mark: new SeenMark('poster_test_') };
class WndPost extends Poster {
  protected override readonly info = info;
  override initPrefabUI(): void {}
}
class WndHome extends Wnd {}
WndMgr.register(WndPost, E_WndPriority.Normal);
WndMgr.register(WndHome, E_WndPriority.Normal);

test('a poster opens once a day, at home, with the way to its activity in sight, and not right after another offer', async () => {
  const t = await startHeadless({ scene: 'game' });
  t.step();
  const now = ITimer.getServerTime();
  const { sdPlayer } = MyServer;
  sdPlayer.guideMgr.putFeatureUnlockLog(E_GameFeature.AllActivity, 1);
  sdPlayer.activityMgr.putActivityInfo(
    activity,
    Activity.create({ type: activity, startTime: now - 1, showTime: now + 9999, endTime: now + 9999 }),
  );
  pages.mansion.bring(WndHome);
  let isButtonVisible = false;
  // The listener replies by writing into the array that it is handed, and reads the variable anew
  // at each dispatch, so the steps below can flip it.
  ISync.on(E_SyncEvent.MansionActivityBtnVisible, info, (answer) => {
    answer[0] = isButtonVisible;
  });
  // Closes the poster again after looking, so that a window left open cannot count for the next
  // turn.
  const turn = (): boolean => {
    ISync.dispatch(E_SyncEvent.MutualExclusionWnd_LoopCheck, kind);
    const isOpen = WndMgr.isWindowsInStack(WndPost);
    WndMgr.close(WndPost);
    return isOpen;
  };
  offerPoster(WndPost, info);
  isButtonVisible = true;
  // The button is in sight here, but WndHome is not open yet.
  const away = turn();
  WndHome.open();
  info.mark.restToday();
  const resting = turn();
  info.mark.text = '';
  isButtonVisible = false;
  const hidden = turn();
  isButtonVisible = true;
  seenMarks.sale.value = now + 9999;
  const early = turn();
  seenMarks.sale.text = '';
  // The distance of 0 stands for a player who is just before the quest in question; the spy is
  // restored so that the next step has its own reason.
  const newcomer = vi.spyOn(SDFeature, 'getQuestDistance').mockReturnValue(0);
  const soon = turn();
  newcomer.mockRestore();
  t.touch('start', 1, 1);
  t.touch('end', 1, 1);
  const busy = turn();
  // The same state as in the turn before, except that the touch is now 2000 ms old.
  await t.run(2000);
  expect([away, resting, hidden, early, soon, busy, turn()]).toEqual([false, false, false, false, false, false, true]);
  // Coming home again, or signing in again, changes nothing.
  offerPoster(WndPost, info);
  // The sale mark is out of the way, so it cannot be the reason why the poster stays shut.
  seenMarks.sale.text = '';
  expect(turn()).toBe(false);
  ISync.offCaller(info);
});
