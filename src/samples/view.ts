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
  if (!samples.has(name)) listSamples();
  WndMgr.clear();
  SuspendTip.clearAll();
  openSample(name, isLate);
}

/** In place of the game. */
function listSamples(): void {
  const links = [...samples.keys()].map((name) => `<a href="?sample=${encodeURIComponent(name)}">${name}</a>`);
  document.body.innerHTML = `<pre style="height: 100%; margin: 0; overflow: auto; background: white">${links.join('\n')}</pre>`;
}
