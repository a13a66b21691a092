// The release's program, which also tells when its login screen can be seen.
import { app, type SceneNode } from '../../src/engine';
import '../../src/main';

const shows = (node: SceneNode, name: string): boolean =>
  node.active && node.isValid && (node.name === name || node.children.some((child) => shows(child, name)));

const stop = app.frameEnd.add(() => {
  if (!app.scene || !shows(app.scene.root, 'btn_game')) return;
  stop();
  Object.assign(globalThis, { shownAt: performance.now() });
});
