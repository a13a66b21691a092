// Starts the program on its page.
import * as engine from './engine';
import { takeOver } from './engine/testing';
import { viewPrefab } from './view';

const { app, platform, PressButton, TextLabel } = engine;
/** Development builds can be opened at any scene, or with one prefab alone. */
const wish = new URLSearchParams(DEVELOPMENT ? platform.page.query : '');

// For the console, the browser tests and the development server.
if (DEVELOPMENT) Object.assign(globalThis, { game: { ...engine, takeOver } });

await app.start(platform, { scene: wish.get('scene') ?? 'hello', design: { width: 750, height: 1334 } });

const stop = app.frameEnd.add(() => {
  if (!app.scene) return;
  stop();
  const prefab = wish.get('view');
  if (prefab) viewPrefab(prefab, app.scene.canvas);
  else countClicks(app.scene.canvas.child('btn'));
});

function countClicks(button: engine.SceneNode | null): void {
  const label = button?.child('text')?.get(TextLabel);
  let clicks = 0;
  button?.get(PressButton)?.clicks.push(() => {
    if (label) label.text = `点了 ${++clicks} 次`;
  });
}
