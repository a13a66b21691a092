import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';

/** Something to read, all of which stands in its layout. A touch beside it puts it away. */
export abstract class WndPaper extends PrefabUIWnd {
  protected abstract readonly layout: string;

  override init(): void {
    this.loadUIPrefab(this.layout);
  }

  override initPrefabUI(node: SceneNode): void {
    // Its title stands out at the top.
    NodeUtils.touchNodesOutside([node, ...node.children], this);
  }
}
