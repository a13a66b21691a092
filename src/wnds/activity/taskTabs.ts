// Windows with tasks behind tabs, as several activities have them.

import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { fill } from '../kit/fill';
import type { Source } from '../kit/follow';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { byState, type Task } from '../kit/tasks';
import { RedPointUtils } from '../utils/RedPointUtils';
import type { RedPointCondition } from '../utils/red_point/rules';

export interface TaskPage {
  readonly label: string;
  readonly badge: RedPointCondition;
  tasks(): Task[];
}

/** The layout holds "tab_1" and "page_1" and so on; those that are not needed stay hidden. */
export function showTaskTabs(
  wnd: PrefabUIWnd,
  pages: readonly TaskPage[],
  on: readonly Source[],
  draw: (cell: SceneNode, task: Task) => unknown,
): void {
  const tabs = pages.map(({ label, badge, tasks }, i) => {
    const button = `tab_${i + 1}`;
    fill(wnd.need(button), { '': true, text: label });
    RedPointUtils.setRedPoint(wnd.need(button), [badge]);
    const build = (page: SceneNode): unknown =>
      rows(page, 'scroll_view_root', 'task_row', () => tasks().sort(byState), draw, { on, cellDy: 10, panel: 'main_box' });
    return { key: i, button, page: `page_${i + 1}`, build };
  });
  if (tabs.length) new Tabs(wnd, tabs);
}
