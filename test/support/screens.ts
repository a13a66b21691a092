// What tests read off the screens.
import { ScrollViewUtils } from '../../src/api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import type { Wnd } from '../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { type SceneNode, TextLabel } from '../../src/engine';

/** The upper-most window of the class, which must be open. */
export function openWindow<W extends Wnd>(type: abstract new (...args: never[]) => W): W {
  const wnd = WndMgr.getWindowsByClass(type);
  if (!wnd) throw new Error(`no ${type.name} is open`);
  return wnd;
}

/** The cells of a list that can be seen, from the top and the left. */
export const cellsOf = (view: SceneNode): SceneNode[] =>
  (ScrollViewUtils.find(view)?.content?.children ?? []).filter(({ active }) => active).sort((a, b) => b.y - a.y || a.x - b.x);

export const part = (root: SceneNode, name: string): SceneNode => NodeUtils.need(root, name);

export const textOf = (root: SceneNode, name: string): string => NodeUtils.need(root, name, TextLabel).text;
