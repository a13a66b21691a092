// Starts the program on its page.
import { app, assets, PressButton, platform, type SceneNode, TextLabel } from './engine';
import { takeOver } from './engine/testing';
import { viewPrefab } from './view';

await app.start(platform, { scene: 'hello', design: { width: 750, height: 1334 } });

const stop = app.frameEnd.add(() => {
  if (!app.scene) return;
  stop();
  const prefab = DEVELOPMENT && new URLSearchParams(platform.page.query).get('view');
  if (prefab) viewPrefab(prefab, app.scene.canvas);
  else countClicks(app.scene.canvas.child('btn'));
});

function countClicks(button: SceneNode | null): void {
  const label = button?.child('text')?.get(TextLabel);
  let clicks = 0;
  button?.get(PressButton)?.clicks.push(() => {
    if (label) label.text = `点了 ${++clicks} 次`;
  });
}

// For the console, the browser tests and the development server.
if (DEVELOPMENT) Object.assign(globalThis, { game: { app, assets, takeOver } });
