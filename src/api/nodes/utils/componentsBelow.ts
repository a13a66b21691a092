import type { Component, SceneNode, Type } from '../../../engine';

/** All components of a type from a node down, also the hidden ones. */
export function componentsBelow<T extends Component>(node: SceneNode | undefined, type: Type<T>, list: T[] = []): T[] {
  if (!node?.isValid) return list;
  for (const one of node.components) if (one instanceof type) list.push(one);
  for (const child of node.children) componentsBelow(child, type, list);
  return list;
}
