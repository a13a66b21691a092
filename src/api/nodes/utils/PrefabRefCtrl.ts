import type { Prefab } from '../../../engine';

export class PrefabRefCtrl {
  /** Keeps a layout for good, whatever is cleaned up. */
  static addDoNotReleasePrefab(prefab: Prefab): void {
    prefab.retain();
  }
}
