// Ways to look at a single thing in a development build.

import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { assets, Prefab, type SceneNode } from '../engine';
import { samples } from './all';
import { openSample } from './world';
import '../wnds/editor/devTools';

export { showFrames } from '../engine/render/screen';
export { takeOver } from '../engine/testing';
export { findProblems, notePlaces } from './inspect';
export { samples };

/** Shows one prefab alone, before there is any code for its window. */
export function viewPrefab(path: string, canvas: SceneNode): void {
  canvas.clearChildren();
  assets.load(`prefabs/${path}`, 'prefab', (error, prefab) => {
    if (prefab instanceof Prefab) canvas.addChild(prefab.create());
    else console.error(error?.message);
  });
}

/** Shows one sample in place of what is open, with a player of ten days or of three months. */
export function showSample(name: string, isLate = false): void {
  WndMgr.clear();
  SuspendTip.clearAll();
  openSample(name, isLate);
}
