/*
 * Shows the tasks of a feast on two tabs, each of which builds its page through a function from
 * poolTasks. The pool given to init runs through both pages and their red points. The pages differ
 * in how they let the player go: one closes just this window, the other also the feast behind it.
 */
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SceneNode } from '../../engine';
import { E_CardPoolType, E_RedPointType } from '../../shared/enums';
import { Tabs } from '../kit/Tabs';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { showActiveTasks, showActivityTasks } from './poolTasks';
import { WndDrawPartyMain } from './WndDrawPartyMain';

const ACTIVITY = 1;
const ACTIVE = 2;

/** Tasks of a feast. */
export class WndDrawPartyTask extends PrefabUIWnd {
  private pool = E_CardPoolType.FeastHero;

  override init(pool: E_CardPoolType): void {
    this.pool = pool;
    this.loadUIPrefab('ui/draw_card/draw_party_task');
  }

  override initPrefabUI(): void {
    const { pool } = this;
    // Clears the way for a task that leads elsewhere: this window, the feast's main window and the
    // activities page all go, so none of them covers the goal.
    const left = (): void => {
      this.close();
      WndMgr.close(WndDrawPartyMain);
      pages.activities.close();
    };
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    const tabs = [
      { key: ACTIVITY, button: 'tab_1', page: 'page_1', build: (page: SceneNode) => showActivityTasks(page, pool, () => this.close()) },
      { key: ACTIVE, button: 'tab_2', page: 'page_2', build: (page: SceneNode) => showActiveTasks(page, pool, left) },
    ];
    new Tabs(this, tabs, ACTIVE);
    RedPointUtils.setRedPoint(this.need('tab_1'), [[E_RedPointType.DrawPartyActivityTask, pool]]);
    RedPointUtils.setRedPoint(this.need('tab_2'), [[E_RedPointType.DrawPartyActiveTask, pool]]);
  }
}
