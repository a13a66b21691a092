/*
 * Shows one window with two tabs, the day's tasks and the achievements; the page number given on
 * opening picks the tab that is shown first. The prefab has to load before show can run, since the
 * tabs and the red points hang on nodes of it. Entering a tab and opening the window also write to
 * the shared seenMarks, which the red point rules for daily tasks read back.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_RedPointType, E_TaskCategory } from '../../shared/enums';
import { closable } from '../kit/closable';
import { follow, NEW_DAY } from '../kit/follow';
import { Tabs } from '../kit/Tabs';
import { RedPointUtils } from '../utils/RedPointUtils';
import { seenMarks } from '../utils/seenMarks';
import { showAchievements } from './achievements';
import { showDailyTasks } from './dailyTasks';

const { taskCanReceiveReward, DailyLoginTip } = E_RedPointType;

export class WndMixTask extends PrefabUIWnd {
  override wndNeedReload = true;

  override init(page = 1): void {
    this.loadUIPrefab('ui/task/mix_task', () => this.show(page));
  }

  private show(start: number): void {
    const pages = [
      { key: 1, button: 'toggle_daily', page: 'daily', build: showDailyTasks },
      { key: 2, button: 'toggle_achievement', page: 'achievement', build: showAchievements },
    ];
    // The callback is given the key of the tab entered, so only the achievements are marked as
    // visited.
    new Tabs(this, pages, start, (page) => page === 2 && seenMarks.achievement.visit());
    RedPointUtils.setRedPoint(this.need('toggle_daily'), [
      [taskCanReceiveReward, { taskType: E_TaskCategory.Daily }],
      [DailyLoginTip, 'Daily_Show_Red_'],
    ]);
    RedPointUtils.setRedPoint(this.need('toggle_achievement'), [[taskCanReceiveReward, { taskType: E_TaskCategory.Achievement }]]);
    // While this mark rests, the DailyLoginTip rule gives no red point. NEW_DAY runs it again for
    // a window that stays open past the change of day.
    follow(this, () => seenMarks.dailyTask.restToday(), NEW_DAY);
    closable(this);
  }
}
