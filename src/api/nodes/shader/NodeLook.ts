// A look that a flag of a node asks for and that holds for all below the node too. Once a frame each changed branch is settled
// from its top.
import type { SceneNode } from '../../../engine';

export class NodeLook {
  /** Nodes with a new flag, until they can be seen. */
  private readonly updateNodeList = new Set<SceneNode>();
  /** The nodes whose flag was on when they were noted last. */
  private readonly asked = new WeakSet<SceneNode>();
  /** A node that was never settled is missing: it may be a copy, which has the material of its original. */
  private readonly shown = new WeakMap<SceneNode, boolean>();

  constructor(
    private readonly flag: 'gray' | 'flashingWhite',
    private readonly wear: (node: SceneNode, on: boolean) => void,
    private readonly keepsOut?: 'keepUnGray',
  ) {}

  /** One of the node's flags was set. */
  readonly note = (node: SceneNode): void => {
    const isOn = node[this.flag];
    if (isOn === this.asked.has(node)) return;
    if (isOn) this.asked.add(node);
    else this.asked.delete(node);
    this.updateNodeList.add(node);
  };

  isShownBy(node: SceneNode | null): boolean {
    return !!node && !!this.shown.get(node);
  }

  update(): void {
    const { updateNodeList } = this;
    if (updateNodeList.size === 0) return;
    for (const node of updateNodeList) {
      if (!node.isValid) updateNodeList.delete(node);
      else if (node.activeInHierarchy && !this.isBelowChanged(node)) this.settle(node, this.isShownBy(node.parent));
    }
  }

  /** Gives the node and all below it their looks. */
  settle(node: SceneNode, inherited: boolean): void {
    this.updateNodeList.delete(node);
    const isOn = (inherited || node[this.flag]) && !(this.keepsOut && node[this.keepsOut]);
    if (isOn !== this.shown.get(node)) {
      this.shown.set(node, isOn);
      this.wear(node, isOn);
    }
    for (let i = 0; i < node.children.length; i++) this.settle(node.children[i], isOn);
  }

  private isBelowChanged(node: SceneNode): boolean {
    for (let above = node.parent; above; above = above.parent) if (this.updateNodeList.has(above)) return true;
    return false;
  }
}
