import type { AssetSource } from './assets/AssetStore';
import { assets } from './assets/AssetStore';
import { Prefab } from './assets/Prefab';
import { WebFiles } from './assets/WebFiles';
import { report, throwCollected } from './core/errors';
import { frameSteps } from './core/frame';
import { SceneNode } from './core/SceneNode';
import { Signal } from './core/Signal';
import { removeDead, sortMarked } from './core/tree';
import { runUpdates } from './core/updates';
import { input } from './input/Input';
import { platform, usePlatform } from './platform/platform';
import type { Platform } from './platform/types';
import { Camera } from './render/Camera';
import { display } from './render/Display';
import { showStatistics } from './statistics';
import { Align } from './ui/Align';
import { Typeface } from './ui/Typeface';

export interface Scene {
  readonly name: string;
  /** As large as the visible area, its origin at the lower left. */
  readonly root: SceneNode;
  /** The stage: its origin lies in the middle of the screen. */
  readonly canvas: SceneNode;
}

export interface StartOptions {
  /** The first scene. */
  scene: string;
  /** The size that the screens were drawn for. */
  design?: { width: number; height: number };
  /** Where assets come from; the files beside the page when left out. */
  files?: AssetSource;
}

/** A display tick so much too early still counts as due. */
const EARLY_MS = 2;

/** Everything that happens in a frame, in this order. Whoever owns a step fills it in `frameSteps`. */
const FRAME: readonly ((dt: number) => void)[] = [
  () => input.endHidden(),
  (dt) => frameSteps.answers(dt),
  (dt) => frameSteps.motions(dt),
  (dt) => frameSteps.clips(dt),
  (dt) => frameSteps.frames(dt),
  (dt) => frameSteps.bones(dt),
  (dt) => frameSteps.scrolls(dt),
  (dt) => frameSteps.physics(dt),
  runUpdates,
  removeDead,
  () => app.fitScene(),
  ...arranging(),
  // Once more for what the first pass resized.
  ...arranging(),
  (dt) => frameSteps.scrollRequests(dt),
  (dt) => frameSteps.draw(dt),
];

function arranging(): ((dt: number) => void)[] {
  return [sortMarked, (dt) => frameSteps.text(dt), (dt) => frameSteps.layout(dt), (dt) => frameSteps.align(dt)];
}

/** The running program: its frames and its scene. */
export class App {
  /** Frames per second at most. The game counts frames, so this is one of its rules. */
  frameRate = 60;
  readonly frameEnd = new Signal<[dt: number]>();
  scene: Scene | null = null;
  private stopTicks = (): void => {};
  private isHidden = false;
  /** Of the frame that runs. As a variable, it would become an object for each step of the frame. */
  private seconds: number | null = null;
  /** The tick of the last frame, and when the next one is due. */
  private last: number | null = null;
  private due = 0;

  async start(device: Platform, { scene, design, files }: StartOptions): Promise<void> {
    usePlatform(device);
    const { surface, page } = device;
    if (design) display.design = design;
    display.setDesign(display.design.width, display.design.height);
    const refit = (): void => display.resize(surface.pixelWidth, surface.pixelHeight);
    refit();
    surface.onResize(refit);
    surface.onPointer(input.take);
    page.onVisibility((state) => this.hide(state === 'hidden'));
    assets.source = files ?? (await openWebFiles());
    // The device's fonts are slow at their first use: better now than in a frame.
    for (const char of 'a中') Typeface.of('Arial').width(char, 1);
    this.openScene(scene);
    this.stopTicks = device.ticks((ms) => this.tick(ms));
  }

  stop(): void {
    this.halt();
    this.closeScene();
  }

  /** No frames but those that `step` runs. */
  halt(): void {
    this.stopTicks();
    this.stopTicks = () => {};
  }

  /** Loads a scene and, when it is there, puts it in the place of the running one. */
  openScene(name: string): void {
    assets.load(`scenes/${name}`, 'prefab', (error, prefab) => {
      if (prefab instanceof Prefab) this.enter(name, prefab.create());
      else report(error);
    });
  }

  /** Begins the whole program anew. */
  restart(): void {
    platform.restart();
  }

  showStatistics(on: boolean): void {
    showStatistics(on);
  }

  /** Runs one frame. */
  step(dtMs: number): void {
    this.seconds = dtMs / 1000;
    for (const run of FRAME) {
      try {
        run(this.seconds as number);
      } catch (error) {
        report(error);
      }
    }
    this.frameEnd.emit(this.seconds as number);
    throwCollected();
  }

  /** Each frame: the scene is as large as the visible area. */
  fitScene(): void {
    if (!this.scene) return;
    this.scene.root.width = display.width;
    this.scene.root.height = display.height;
  }

  private tick(now: number): void {
    if (this.isHidden || now < this.due - EARLY_MS) return;
    const length = 1000 / this.frameRate;
    const dt = now - (this.last ?? now - length);
    this.due = Math.max(this.due + length, now);
    this.last = now;
    this.step(dt);
  }

  private hide(on: boolean): void {
    this.isHidden = on;
    platform.surface.sound.pause(on);
    if (on) input.endAll();
  }

  private enter(name: string, root: SceneNode): void {
    this.closeScene();
    root.anchorX = root.anchorY = 0;
    const canvas = root.child('Canvas') ?? new SceneNode('Canvas');
    if (!canvas.parent) {
      root.addChild(canvas);
      canvas.add(Align, { left: 0, right: 0, top: 0, bottom: 0 });
    }
    this.scene = { name, root, canvas };
    this.fitScene();
    // Code that runs when the scene loads finds the stage in its place.
    canvas.get(Align)?.apply();
    input.root = root;
    root.setRoot(true);
    if (!Camera.all.length) canvas.add(Camera);
  }

  private closeScene(): void {
    this.scene?.root.destroy();
    this.scene = null;
    input.root = null;
  }
}

async function openWebFiles(): Promise<AssetSource> {
  const files = new WebFiles();
  await files.open();
  return files;
}

export const app = new App();
