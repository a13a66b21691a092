// Starts the program on its page.
import { loadSettings } from './api/net/settings';
import * as engine from './engine';
import './game/GameInterface';

const { app, platform, PressButton, TextLabel } = engine;
/** Development builds can be opened at any scene, with one prefab alone, or with one sample. */
const wish = new URLSearchParams(DEVELOPMENT ? platform.page.query : '');
const view = DEVELOPMENT ? await import('./view') : null;

// For the console, the browser tests and the development server.
if (view) Object.assign(globalThis, { game: { ...engine, ...view } });

const sample = wish.get('sample');
await loadSettings();
await app.start(platform, { scene: wish.get('scene') ?? (sample ? 'game' : 'hello'), design: { width: 750, height: 1334 } });

const stop = app.frameEnd.add(() => {
  if (!app.scene) return;
  stop();
  const prefab = wish.get('view');
  if (prefab) view?.viewPrefab(prefab, app.scene.canvas);
  else if (sample) view?.showSample(sample);
  else countClicks(app.scene.canvas.child('btn'));
});

function countClicks(button: engine.SceneNode | null): void {
  const label = button?.child('text')?.get(TextLabel);
  let clicks = 0;
  button?.get(PressButton)?.clicks.push(() => {
    if (label) label.text = `点了 ${++clicks} 次`;
  });
}
