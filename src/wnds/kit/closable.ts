import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';

/** The window closes by its "btn_close", when it has one, and by a tap beside its box. */
export function closable(wnd: PrefabUIWnd, box = 'main_box', close: () => unknown = () => wnd.close()): void {
  const button = NodeUtils.getChildByName(wnd, 'btn_close');
  if (button) Button.addDefaultListener(button, close);
  NodeUtils.touchNodesOutside([wnd.need(box)], wnd, close);
}
