import type { Component } from '../core/Component';
import type { SceneNode } from '../core/SceneNode';
import { type Stance, WORLD } from '../core/Stance';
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
  for (let i = 0; i < Camera.all.length; i++) {
    const camera = Camera.all[i];
    const root = topOf(camera.node);
    groups = camera.groups;
    batcher.beginPass(camera);
    visit(root.stance, WORLD, groups.includes(root.groupIndex));
    batcher.endPass();
  }
}

const topOf = (node: SceneNode): SceneNode => (node.parent ? topOf(node.parent) : node);

/** Draws a node's components, then its children. `parentSeen`: the parent's render group is one of the camera's. */
function visit(stance: Stance, parent: Stance, parentSeen: boolean): void {
  if (stance.isHidden) return;
  inherit(stance, parent);
  const seen = isSeen(stance, parentSeen);
  const last = seen && stance.components.length > 0 ? paint(stance) : null;
  const { children } = stance;
  if (last?.inLayers) visitLayers(stance, seen);
  // Counting, unlike an iterator, leaves nothing to collect.
  else for (let i = 0; i < children.length; i++) visit(children[i].stance, stance, seen);
  if (last?.drawEnd) last.paint(batcher, stance, true);
}

function inherit(stance: Stance, parent: Stance): void {
  stance.follow(parent);
  stance.worldOpacity = (parent.worldOpacity * stance.opacity) / 255;
}

function isSeen({ groupIndex, lockGroupIndex }: Stance, parentSeen: boolean): boolean {
  return groupIndex === 0 && !lockGroupIndex ? parentSeen : groups.includes(groupIndex);
}

/** Gives the component that has a say in how the children are drawn, if there is one. */
function paint(stance: Stance): RenderComponent | null {
  const { components } = stance;
  const first = components.length > 1 ? (components.find(isAround) as RenderComponent | undefined) : undefined;
  let last = first?.paint(batcher, stance) ? first : null;
  for (let i = 0; i < components.length; i++) {
    const one = components[i];
    if (one === first || !(one instanceof RenderComponent) || !one.isShown) continue;
    if (one.paint(batcher, stance) && (one.drawEnd || one.inLayers)) last ??= one;
  }
  return last;
}

const isAround = (one: Component): boolean => one.isShown && one instanceof RenderComponent && one.drawEnd !== undefined;

// ---- layers ----

// The nodes of the layer that is being drawn, then those of the next one, and whether the camera sees their groups.
const queue: Stance[] = [];
const sights: boolean[] = [];

/**
 * Draws the first children of all nodes of a layer, then the second ones and so on, and these are the next layer. So like
 * parts of the rows of a list follow each other and share their batches.
 */
function visitLayers(top: Stance, seen: boolean): void {
  const start = queue.length;
  enqueue(top, seen);
  for (let from = start, to = queue.length; from < to; from = to, to = queue.length)
    for (let place = 0, isMore = true; isMore; place++) {
      isMore = false;
      for (let i = from; i < to; i++) {
        if (place >= queue[i].children.length) continue;
        isMore = true;
        visitInLayer(queue[i].children[place].stance, queue[i], sights[i]);
      }
    }
  // A length set to 0 would drop the storage that the next frame needs.
  while (queue.length > start) {
    queue.pop();
    sights.pop();
  }
}

function visitInLayer(stance: Stance, parent: Stance, parentSeen: boolean): void {
  if (stance.isHidden) return;
  // What is masked stays between the beginning and the end of its mask.
  if (stance.components.some(isAround)) {
    visit(stance, parent, parentSeen);
    return;
  }
  inherit(stance, parent);
  const seen = isSeen(stance, parentSeen);
  if (seen) paint(stance);
  enqueue(stance, seen);
}

function enqueue(stance: Stance, seen: boolean): void {
  queue.push(stance);
  sights.push(seen);
}
