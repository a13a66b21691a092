/*
 * Shows a window with two tabs, one for active tasks and one for gifts, both drawn for the same
 * card pool. The wanted tab is stored before the prefab is loaded, because the tabs are built
 * later, in initPrefabUI, and read the field there. A caller that names no tab gets the tasks.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../../engine';
import { E_CardPoolType, E_RedPointType } from '../../../shared/enums';
import { showActiveTasks, showPoolGifts } from '../../draw_card/poolTasks';
import { closable } from '../../kit/closable';
import { Tabs } from '../../kit/Tabs';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { WndTimeTreasureMain } from './WndTimeTreasureMain';

const POOL = E_CardPoolType.HeroEquip;

enum E_TabType {
  activeTask = 1,
  treasureGift = 2,
}

/** Where the maps for the hunts come from: tasks, and goods. */
export class WndTimeTreasureReward extends PrefabUIWnd {
  private tab = E_TabType.activeTask;

  override init(tab = E_TabType.activeTask): void {
    this.tab = tab;
    this.loadUIPrefab('ui/time_treasure/time_treasure_reward');
  }

  override initPrefabUI(): void {
    closable(this);
    // Given only to the task page: it closes this window, then the main treasure window and the
    // activities page, so that none of the three stays open.
    const left = (): void => {
      this.close();
      WndMgr.close(WndTimeTreasureMain);
      pages.activities.close();
    };
    const tabs = [
      { key: E_TabType.activeTask, button: 'tab_1', page: 'page_1', build: (page: SceneNode) => showActiveTasks(page, POOL, left) },
      { key: E_TabType.treasureGift, button: 'tab_2', page: 'page_2', build: (page: SceneNode) => showPoolGifts(page, POOL) },
    ];
    new Tabs(this, tabs, this.tab);
    // The badge belongs to the tasks, so it sits on the first tab's button.
    RedPointUtils.setRedPoint(this.need('tab_1'), [[E_RedPointType.TimeTreasureTaskReward]]);
  }
}
