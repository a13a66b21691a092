// The step that every node made from a prefab or copied from a node passes through. It walks the tree and changes nothing.
import { NodeUtils } from '../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../engine';

export class NodePrevProcess {
  static init(): void {
    NodeUtils.addInstantiateProcessCallback(NodePrevProcess.defaultPrevProcess);
  }

  static defaultPrevProcess(node: SceneNode): void {
    for (const child of node.children) NodePrevProcess.defaultPrevProcess(child);
  }
}
