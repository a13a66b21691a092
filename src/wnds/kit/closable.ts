import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { Blocker, type SceneNode } from '../../engine';

/** The window closes by its "btn_close", when it has one, and by a tap beside its box. */
export function closable(wnd: PrefabUIWnd, box = 'main_box', close: () => unknown = () => wnd.close()): void {
  const button = NodeUtils.getChildByName(wnd, 'btn_close');
  if (button) Button.addDefaultListener(button, close);
  NodeUtils.touchNodesOutside([wnd.need(box)], wnd, close);
}

/** For windows that go on by a tap anywhere: on this node, which covers the picture, and beside that. */
export function tapAnywhere(wnd: PrefabUIWnd, node: SceneNode, goOn: () => unknown): void {
  // Where a node reaches beyond the picture, only a blocker hears of taps.
  node.add(Blocker);
  Button.addDefaultListener(node, () => wnd.isUnseen || goOn(), 'none');
  NodeUtils.touchNodesOutside([node], wnd, goOn);
}
