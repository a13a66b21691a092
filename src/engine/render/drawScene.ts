import type { SceneNode } from '../core/SceneNode';
import type { Batcher } from './Batcher';
import { Camera } from './Camera';
import { RenderComponent } from './RenderComponent';

/** Collects what each camera sees of its scene, lowest depth first. */
export function drawScene(batcher: Batcher): void {
  batcher.begin();
  for (const camera of Camera.all) {
    const root = topOf(camera.node);
    batcher.beginPass(camera);
    visit(root, 1, camera.groups.includes(root.groupIndex), camera.groups, batcher);
    batcher.endPass();
  }
}

const topOf = (node: SceneNode): SceneNode => (node.parent ? topOf(node.parent) : node);

/** Draws a node's components, then its children. `isSeen`: the parent's render group is one of the camera's. */
function visit(node: SceneNode, parentOpacity: number, isSeen: boolean, groups: readonly number[], batcher: Batcher): void {
  const opacity = (parentOpacity * node.opacity) / 255;
  if (opacity === 0 || !node.active || !node.isValid || node.scaleX === 0 || node.scaleY === 0) return;
  const { components, children, groupIndex } = node;
  const matrix = node.refreshWorld();
  const seen = groupIndex === 0 && !node.lockGroupIndex ? isSeen : groups.includes(groupIndex);

  const around = seen && components.length > 0 ? drawingAround(node) : null;
  around?.paint(batcher, matrix, opacity);
  if (seen)
    for (const one of components) if (one !== around && one.isShown && one instanceof RenderComponent) one.paint(batcher, matrix, opacity);
  for (const child of children) visit(child, opacity, seen, groups, batcher);
  around?.paint(batcher, matrix, opacity, true);
}

function drawingAround(node: SceneNode): RenderComponent | null {
  for (const one of node.components) if (one instanceof RenderComponent && one.isAround && one.isShown) return one;
  return null;
}
