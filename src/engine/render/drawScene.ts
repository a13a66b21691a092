import type { Component } from '../core/Component';
import type { Matrix } from '../core/Matrix';
import type { SceneNode } from '../core/SceneNode';
import type { Batcher } from './Batcher';
import { Camera } from './Camera';
import { RenderComponent } from './RenderComponent';

let batcher: Batcher;
/** The render groups of the camera that draws now. */
let groups: readonly number[];

/** Collects what each camera sees of its scene, lowest depth first. */
export function drawScene(into: Batcher): void {
  batcher = into;
  batcher.begin();
  for (const camera of Camera.all) {
    const root = topOf(camera.node);
    groups = camera.groups;
    batcher.beginPass(camera);
    visit(root, 1, groups.includes(root.groupIndex));
    batcher.endPass();
  }
}

const topOf = (node: SceneNode): SceneNode => (node.parent ? topOf(node.parent) : node);

/** Draws a node's components, then its children. `parentSeen`: the parent's render group is one of the camera's. */
function visit(node: SceneNode, parentOpacity: number, parentSeen: boolean): void {
  if (isHidden(node)) return;
  const opacity = (parentOpacity * node.opacity) / 255;
  const seen = isSeen(node, parentSeen);
  const matrix = node.refreshWorld();
  const last = seen && node.components.length > 0 ? paint(node, matrix, opacity) : null;
  const { children } = node;
  if (last?.inLayers) visitLayers(node, opacity, seen);
  // Counting, unlike an iterator, leaves nothing to collect.
  else for (let i = 0; i < children.length; i++) visit(children[i], opacity, seen);
  if (last?.drawEnd) last.paint(batcher, matrix, opacity, true);
}

function isHidden(node: SceneNode): boolean {
  return !node.active || node.opacity === 0 || node.scaleX === 0 || node.scaleY === 0 || !node.isValid;
}

function isSeen({ groupIndex, lockGroupIndex }: SceneNode, parentSeen: boolean): boolean {
  return groupIndex === 0 && !lockGroupIndex ? parentSeen : groups.includes(groupIndex);
}

/** Gives the component that has a say in how the children are drawn, if there is one. */
function paint({ components }: SceneNode, matrix: Matrix, opacity: number): RenderComponent | null {
  const first = components.length > 1 ? components.find(isAround) : undefined;
  let last = first && (first as RenderComponent).paint(batcher, matrix, opacity) ? (first as RenderComponent) : null;
  for (const one of components) {
    if (one === first || !one.isShown || !(one instanceof RenderComponent)) continue;
    if (one.paint(batcher, matrix, opacity) && (one.drawEnd || one.inLayers)) last ??= one;
  }
  return last;
}

const isAround = (one: Component): boolean => one.isShown && one instanceof RenderComponent && one.drawEnd !== undefined;

// ---- layers ----

// The nodes of the layer that is being drawn, then those of the next one, each with its opacity.
const queue: SceneNode[] = [];
const opacities: number[] = [];
const sights: boolean[] = [];

/**
 * Draws the first children of all nodes of a layer, then the second ones and so on, and these are the next layer. So like
 * parts of the rows of a list follow each other and share their batches.
 */
function visitLayers(top: SceneNode, opacity: number, seen: boolean): void {
  const start = queue.length;
  enqueue(top, opacity, seen);
  for (let from = start, to = queue.length; from < to; from = to, to = queue.length)
    for (let place = 0, isMore = true; isMore; place++) {
      isMore = false;
      for (let i = from; i < to; i++) {
        if (place >= queue[i].children.length) continue;
        isMore = true;
        visitInLayer(queue[i].children[place], opacities[i], sights[i]);
      }
    }
  queue.length = opacities.length = sights.length = start;
}

function visitInLayer(node: SceneNode, parentOpacity: number, parentSeen: boolean): void {
  if (isHidden(node)) return;
  // What is masked stays between the beginning and the end of its mask.
  if (node.components.some(isAround)) {
    visit(node, parentOpacity, parentSeen);
    return;
  }
  const opacity = (parentOpacity * node.opacity) / 255;
  const seen = isSeen(node, parentSeen);
  const matrix = node.refreshWorld();
  if (seen) paint(node, matrix, opacity);
  enqueue(node, opacity, seen);
}

function enqueue(node: SceneNode, opacity: number, seen: boolean): void {
  queue.push(node);
  opacities.push(opacity);
  sights.push(seen);
}
