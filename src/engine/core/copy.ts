import type { EventLink } from './links';
import type { SceneNode } from './SceneNode';
import { type SettingKind, settingsOf } from './settings';

type Settings = Record<string, unknown>;

/** Gives `copy` and all below it the components of `from`. Both lie in trees of the same shape, below `top` and `copyTop`. */
export function copyComponents(from: SceneNode, copy: SceneNode, top: SceneNode, copyTop: SceneNode): void {
  let at = 0;
  for (const child of from.children) if (child.isValid) copyComponents(child, copy.children[at++] as SceneNode, top, copyTop);
  const inner = (node: SceneNode): SceneNode => twin(node, top, copyTop) ?? node;
  for (const component of from.components) {
    if (!component.isValid) continue;
    const type = component.constructor as new () => typeof component;
    const values: Settings = {};
    for (const [key, kind] of Object.entries(settingsOf(type)))
      values[key] = copyValue((component as unknown as Settings)[key], kind, inner);
    copy.add(type, values).enabled = component.enabled;
  }
  // Some components bring an anchor of their own, which code may have changed since.
  copy.anchorX = from.anchorX;
  copy.anchorY = from.anchorY;
}

function copyValue(value: unknown, kind: SettingKind, inner: (node: SceneNode) => SceneNode): unknown {
  if (value === null || value === undefined) return value;
  if (kind === 'node') return inner(value as SceneNode);
  if (kind === 'point') return Object.assign(Object.create(Object.getPrototypeOf(value)), value);
  if (kind === 'numbers' || kind === 'texts') return [...(value as unknown[])];
  if (kind !== 'links') return value;
  return (value as EventLink[]).map((link) => (typeof link === 'function' ? link : { ...link, target: link.target && inner(link.target) }));
}

/** The node of the copy that stands where `node` stands in the original; null for nodes outside. */
function twin(node: SceneNode, top: SceneNode, copyTop: SceneNode): SceneNode | null {
  if (node === top) return copyTop;
  const above = node.parent && twin(node.parent, top, copyTop);
  const at = node.parent?.children.filter((one) => one.isValid).indexOf(node) ?? -1;
  return above?.children[at] ?? null;
}
