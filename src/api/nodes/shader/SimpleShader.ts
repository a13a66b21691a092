// The grey and the white look. Both are flags of a node that hold for all below it too; once a frame, what was changed gets the
// materials for it.
import {
  BonePlayer,
  type Component,
  Drawing,
  hooks,
  Material,
  PressButton,
  type RenderComponent,
  RichText,
  type SceneNode,
  Sprite,
  TextLabel,
} from '../../../engine';

enum Look {
  Gray = 1,
  White = 2,
}

const KINDS = [
  [Sprite, 'sprite'],
  [TextLabel, 'label'],
  [RichText, 'label'],
  [BonePlayer, 'skeleton'],
  [Drawing, 'graphics'],
] as const;

/** Nodes with a new flag, until they can be seen. */
const changed = new Set<SceneNode>();
/** The looks that nodes have. */
const looks = new WeakMap<SceneNode, number>();

export class SimpleShader {
  static init(): void {
    hooks.look.add((node) => changed.add(node));
  }

  static update(): void {
    for (const node of changed) {
      if (!node.isValid) changed.delete(node);
      else if (node.activeInHierarchy && !isBelowChanged(node)) settle(node, node.parent ? lookOf(node.parent) : 0);
    }
  }

  /** Draws all parts of the node itself in the plain way again. */
  static recoverMaterial(node: SceneNode): void {
    for (const one of node.components) if (kindOf(one)) (one as RenderComponent).material = materialFor(one, 0);
  }
}

/** The first part of the node that materials are made for. */
export function drawingOf(node: SceneNode | null | undefined): RenderComponent | null {
  const found = node?.isValid ? node.components.find(kindOf) : null;
  return (found as RenderComponent | undefined) ?? null;
}

const lookOf = (node: SceneNode): number => looks.get(node) ?? 0;
const kindOf = (one: Component) => KINDS.find(([type]) => one instanceof type)?.[1];

function materialFor(one: Component, look: number): Material {
  const effect = look & Look.White ? 'flash_white-' : look & Look.Gray ? 'gray-' : '';
  return Material.named(`2d-${effect}${kindOf(one) ?? 'sprite'}`);
}

function isBelowChanged(node: SceneNode): boolean {
  for (let above = node.parent; above; above = above.parent) if (changed.has(above)) return true;
  return false;
}

/** Gives the node and all below it their looks. */
function settle(node: SceneNode, inherited: number): void {
  changed.delete(node);
  let look = inherited | (node.gray ? Look.Gray : 0) | (node.flashingWhite ? Look.White : 0);
  if (node.keepUnGray) look &= ~Look.Gray;
  if (look !== lookOf(node)) {
    looks.set(node, look);
    wear(node, look);
  }
  for (const child of node.children) settle(child, look);
}

/** Buttons that change their picture have one for being switched off, which is their grey. */
function wear(node: SceneNode, look: number): void {
  const drawing = drawingOf(node);
  const button = node.get(PressButton);
  const above = node.parent?.get(PressButton);
  const isButtonPicture = drawing instanceof Sprite && above?.transition === 'sprite' && above.target === node;
  if (drawing) drawing.material = materialFor(drawing, isButtonPicture ? look & ~Look.Gray : look);
  else if (button?.transition === 'sprite') button.interactable = !(look & Look.Gray);
}
