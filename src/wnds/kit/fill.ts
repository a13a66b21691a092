/**
 * Fills a cell, a page or a window from one list of names:
 *
 *     fill(cell, { name: quest.name, icon: GameIconUtils.getItemQualityBg(3), bar: done / target, btn_go: [!isDone, () => go()], 'tag?': tag });
 *
 * It may be called again for what has changed, and for cells that showed something else.
 */
import { Loader } from '../../api/io/Loader';
import { Button, type OnButton } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { FillBar, RichText, type SceneNode, TextLabel } from '../../engine';

/**
 * The text of a label, the share of a bar or the path of a picture; whether the node shows; what a click does instead of what
 * it did before; null hides the node. Of a list each entry counts.
 */
export type Look = string | number | boolean | null | undefined | NonNullable<OnButton> | readonly Look[];

/** For what some things have and others don't: null hides the node, anything else brings it back. */
export const orHide = (look: string | number | null | undefined): Look => (look == null ? null : [look, true]);

/** Names with a "?" behind them may be missing in the layout; an empty one is the root itself. */
export function fill(root: SceneNode, looks: Readonly<Record<string, Look>>): void {
  for (const name in looks) {
    const isOptional = name.endsWith('?');
    const node = !name ? root : isOptional ? NodeUtils.getChildByName(root, name.slice(0, -1)) : NodeUtils.need(root, name);
    if (node) apply(node, looks[name]);
  }
}

/** All of it would shrink under the finger. */
const isScreen = ({ width, height }: SceneNode): boolean => width >= WndMgr.designWidth && height >= WndMgr.designHeight;

function apply(node: SceneNode, look: Look): void {
  if (look === undefined) return;
  if (look === null || typeof look === 'boolean') node.active = !!look;
  else if (typeof look === 'function') Button.setDefaultListener(node, look, isScreen(node) ? 'none' : 'scale');
  else if (typeof look === 'object') for (const part of look) apply(node, part);
  else {
    const text = node.get(TextLabel) ?? node.get(RichText);
    const bar = text || typeof look === 'string' ? null : node.get(FillBar);
    if (text) text.text = `${look}`;
    else if (bar) bar.value = Number(look);
    else Loader.loadDynamicSprite(node, `${look}`);
  }
}
