// Starts the program on its device.
import './older';
import { loadSettings } from './api/net/settings';
import * as engine from './engine';
import { app, assets, platform, report } from './engine';
import './game/GameInterface';
import { GameMain } from './game/GameMain';
import { gameHooks } from './game/gameHooks';
import { emptySteps } from './game/loginSteps';
import './wnds/login/feature';

/** Three quarters of the program and the small files in one: the login screen does without. */
gameHooks.loadFeatures = () => Promise.all([import('./features'), assets.source.gather?.()]);

// Not while the module itself still runs: a stack trace that it stands in, such as the browser's tools take of each request, has
// the whole program parsed a second time.
queueMicrotask(() =>
  start().catch((error: Error) => {
    report(error);
    platform.surface.refuse('游戏无法启动，请检查网络后重试。');
  }),
);

async function start(): Promise<void> {
  /** Development builds can be opened at any scene, with one prefab alone, or with one sample. */
  const wish = DEVELOPMENT ? new URLSearchParams(platform.page.query) : null;
  const view = DEVELOPMENT ? await import('./samples/view') : null;
  if (DEVELOPMENT) await gameHooks.loadFeatures();

  // For the console, the browser tests and the development server.
  if (DEVELOPMENT) Object.assign(globalThis, { game: { ...engine, ...view } });
  if (DEVELOPMENT && emptySteps().length) console.log(`steps that no feature fills: ${emptySteps().join(', ')}`);

  const prefab = wish?.get('view');
  const sample = wish?.get('sample');
  GameMain.hasLogin = prefab == null && sample == null;
  await loadSettings();
  await app.start(platform, { scene: wish?.get('scene') ?? (prefab ? 'hello' : 'game'), design: { width: 750, height: 1334 } });

  const stop = app.frameEnd.add(() => {
    if (!app.scene) return;
    stop();
    if (prefab) view?.viewPrefab(prefab, app.scene.canvas);
    else if (sample) view?.showSample(sample, wish?.has('late'));
  });
}
