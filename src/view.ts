import { assets, Prefab, type SceneNode } from './engine';

/** Shows one prefab alone, before there is any code for its window. */
export function viewPrefab(path: string, canvas: SceneNode): void {
  canvas.clearChildren();
  assets.load(`prefabs/${path}`, 'prefab', (error, prefab) => {
    if (prefab instanceof Prefab) canvas.addChild(prefab.create());
    else console.error(error?.message);
  });
}
