import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { Component, registerComponent, type SceneNode } from '../../../engine';

/** Keeps the end piece of a stretched warning as long as the warning is thick. */
export class ShowWarnRectComponent extends Component {
  private right: SceneNode | null = null;

  override start(): void {
    this.right = NodeUtils.getChildByName(this.node, 'right');
  }

  override update(): void {
    if (this.right?.parent) this.right.width = this.right.parent.height;
  }
}

registerComponent('ShowWarnRectComponent', ShowWarnRectComponent);
