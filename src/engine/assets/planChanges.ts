// For development: layouts that are saved while the game runs change the nodes that were built from them.
import { SceneNode } from '../core/SceneNode';
import { Asset } from './Asset';
import type { NodePlan } from './PrefabPlan';

type Settings = Readonly<Record<string, unknown>>;

/** Whether two plans differ in settings alone; other changes cannot be made in a finished tree. */
export function hasSameShape(a: NodePlan, b: NodePlan): boolean {
  return (
    a.name === b.name &&
    a.components.length === b.components.length &&
    a.children.length === b.children.length &&
    a.components.every(({ type, nodes, links }, i) => {
      const other = b.components[i];
      return type === other.type && isSame([nodes, links], [other.nodes, other.links]);
    }) &&
    a.children.every((child, i) => hasSameShape(child, b.children[i]))
  );
}

/** Gives a tree that was built from one plan the settings in which another of the same shape differs. What code has set stays. */
export function applyChanges(node: SceneNode, before: NodePlan, now: NodePlan): void {
  change(node, before.settings, now.settings, () => new SceneNode());
  now.components.forEach(({ type, settings }, i) => {
    const component = node.get(type);
    if (component) change(component, before.components[i].settings, settings, () => new type());
  });
  now.children.forEach((child, i) => {
    const twin = node.child(child.name);
    if (twin) applyChanges(twin, before.children[i], child);
  });
}

function change(target: object, before: Settings, now: Settings, fresh: () => object): void {
  for (const key of new Set([...Object.keys(before), ...Object.keys(now)]))
    if (!isSame(before[key], now[key])) Object.assign(target, { [key]: key in now ? now[key] : (fresh() as Settings)[key] });
}

export function isSame(a: unknown, b: unknown): boolean {
  return a === b || (!(a instanceof Asset || b instanceof Asset) && JSON.stringify(a) === JSON.stringify(b));
}
