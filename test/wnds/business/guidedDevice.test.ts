/*
 * Checks how the weak guide scrolls the list of devices to the one a quest names. It signs in with
 * a single main quest, enters the hall, opens the list and then disturbs the scrolling twice: a
 * stop must be overcome, a turn of the wheel must be respected.
 */
import { expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import type { ScrollView } from '../../../src/engine';
import { input } from '../../../src/engine/input/Input';
import { E_AsyncEvent, E_BIZVenueType } from '../../../src/shared/enums';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { arrive } from '../../support/arrive';

const SANDBAG_QUEST = 7;

test('a tap that stops the list of devices does not keep the one that the quest names out of sight', async () => {
  GuideMain.isWanted = false;
  const { t } = await arrive(({ taskMgr }) => {
    // The other main quests go first, so that the guide has one device to point at.
    taskMgr.clearMainTaskMap();
    taskMgr.parse({ mainTask: { [SANDBAG_QUEST]: { taskId: SANDBAG_QUEST } } }, false);
  });
  await t.until(() => pages.mansion.isOnTop(), 30_000);
  await t.run(3000);
  JumpPageUtils.enterVenue?.(E_BIZVenueType.FightHall, () => {});
  await t.until(() => pages.venue.isOnTop(), 20_000);
  await t.run(1500);
  const list = ScrollViewUtils.find(NodeUtils.need(WndMgr.baseLayer, 'device_unlock_box/scroll_view_root')) as ScrollView;
  IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true);
  GuideWeak.checkGuide();
  await t.run(200);
  const { y } = list.scrolled;
  // Jumping to the place it has already reached stops the list in mid-scroll, as a tap does.
  list.jumpTo(0, y);
  await t.run(2000);
  // More than 100 further on means that the guide took up the scrolling again.
  expect(list.scrolled.y).toBeGreaterThan(y + 100);

  // Whoever turns the wheel meanwhile looks elsewhere, and is not taken back.
  list.jumpTo(0, 0);
  GuideWeak.checkGuide();
  await t.run(400);
  const place = list.node.toWorld({ x: 0, y: 0 });
  for (let i = 0; i < 10; i++) {
    input.mouse('wheel', place.x, place.y, 0, -1);
    await t.run(150);
  }
  await t.run(300);
  // Read after the last wheel movement has settled. Two quiet seconds later the place must be
  // exactly the same.
  const away = list.scrolled.y;
  await t.run(2000);
  expect(list.scrolled.y).toBe(away);
});
