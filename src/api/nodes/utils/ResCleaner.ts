// Frees all assets that nothing in the scene refers to. It looks at every component, so it is for rare moments, such as after
// leaving a large scene.
import { Asset, app, assets, type Component, platform, SceneNode, SpriteFrame } from '../../../engine';
import { ITimer } from '../../timer/ITimer';

/** The names of assets by their ids. */
type UseMap = Map<Asset['id'], string>;

export class ResCleaner {
  /** What the last clean-up found in use. */
  static readonly useMap: UseMap = new Map();

  static clean(): void {
    const { useMap } = ResCleaner;
    useMap.clear();
    for (const node of app.scene?.root.children ?? []) ResCleaner.visitNode(node, useMap);
    const used = [...useMap.keys()].flatMap((id) => assets.byId(id) ?? []);
    for (const asset of used) asset.retain();
    assets.releaseUnused();
    for (const asset of used) asset.drop(false);
    ITimer.once(100, ResCleaner, () => platform.miniGame?.triggerGC?.());
  }

  static printUseCount(): void {
    for (const [id, name] of ResCleaner.useMap) console.log(name, assets.byId(id)?.refs ?? 0);
  }

  static visitNode(node: SceneNode, map: UseMap): void {
    if (!node.isValid) return;
    for (const component of node.components) ResCleaner.visitComponent(component, map);
    for (const child of node.children) ResCleaner.visitNode(child, map);
  }

  /** Looks into the lists and plain records that a component has, no deeper. */
  static visitComponent(component: Component, map: UseMap): void {
    for (const value of Object.values(component)) {
      const isRecord = value && Object.getPrototypeOf(value) === Object.prototype;
      if (Array.isArray(value)) ResCleaner.visitNodePool(value, map);
      for (const one of Array.isArray(value) || isRecord ? Object.values(value) : [value])
        if (one instanceof Asset) ResCleaner.visitAsset(one, map);
    }
  }

  /** Nodes of a list that have no parent wait for their next use. */
  static visitNodePool(pool: readonly unknown[], map: UseMap): void {
    for (const one of pool) if (one instanceof SceneNode && !one.parent) ResCleaner.visitNode(one, map);
  }

  /** Frames that were made at run time are not to be freed, but their textures are. */
  static visitAsset(asset: Asset, map: UseMap): void {
    if (asset.id) map.set(asset.id, asset.name);
    else if (asset instanceof SpriteFrame && asset.texture) ResCleaner.visitAsset(asset.texture, map);
  }
}
