// Frees all assets that nothing in the scene refers to. It looks at every component, so it is for rare moments, such as after
// leaving a large scene.
import { Asset, app, assets, type Component, platform, SceneNode, SpriteFrame } from '../../../engine';
import { ITimer } from '../../timer/ITimer';

export class ResCleaner {
  /** What the last clean-up found in use. */
  private static used = new Set<Asset>();

  static clean(): void {
    const used = new Set<Asset>();
    for (const node of app.scene?.root.children ?? []) visitNode(node, used);
    for (const asset of used) asset.retain();
    assets.releaseUnused();
    for (const asset of used) asset.drop(false);
    ResCleaner.used = used;
    ITimer.once(100, ResCleaner, () => platform.miniGame?.triggerGC?.());
  }

  static printUseCount(): void {
    for (const { name, isValid, refs } of ResCleaner.used) console.log(name, isValid ? refs : 0);
  }
}

function visitNode(node: SceneNode, used: Set<Asset>): void {
  if (!node.isValid) return;
  for (const component of node.components) visitComponent(component, used);
  for (const child of node.children) visitNode(child, used);
}

/** Looks into the lists and plain records that a component has, no deeper. */
function visitComponent(component: Component, used: Set<Asset>): void {
  for (const value of Object.values(component)) {
    const isRecord = value && Object.getPrototypeOf(value) === Object.prototype;
    for (const one of Array.isArray(value) || isRecord ? Object.values(value) : [value]) {
      if (one instanceof Asset) visitAsset(one, used);
      // Nodes without a parent wait for their next use.
      else if (one instanceof SceneNode && !one.parent && Array.isArray(value)) visitNode(one, used);
    }
  }
}

/** Frames that were made at run time are not to be freed, but their textures are. */
function visitAsset(asset: Asset, used: Set<Asset>): void {
  if (asset.id) used.add(asset);
  else if (asset instanceof SpriteFrame && asset.texture) used.add(asset.texture);
}
