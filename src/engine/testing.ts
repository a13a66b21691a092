// Drives the program frame by frame: under Node without any display, or on the page of a browser test.

import { app } from './App';
import { FolderFiles } from './assets/FolderFiles';
import { nodeAt } from './assets/Prefab';
import { collectErrors, throwCollected } from './core/errors';
import type { SceneNode } from './core/SceneNode';
import { Vector2 } from './core/Vector2';
import { input } from './input/Input';
import { HeadlessPlatform } from './platform/HeadlessPlatform';
import { ManualClock } from './platform/ManualClock';
import { platform, usePlatform } from './platform/platform';
import { settle } from './platform/settle';
import type { DrawItem } from './render/drawList';
import { drawnItems } from './render/screen';

const FRAME_MS = 1000 / 60;

export interface HeadlessOptions {
  scene: string;
  design?: { width: number; height: number };
  /** The canvas; as large as the design when left out. */
  screen?: { width: number; height: number };
  /** With false, art that does not exist is missing. */
  placeholders?: boolean;
  /** Where files lie; the project's own assets when left out. */
  folders?: readonly string[];
}

export class Driver {
  constructor(readonly clock: ManualClock) {}

  /** Moves the clock and runs one frame. Throws the first error that a callback threw since the last one. */
  step(ms = FRAME_MS): void {
    this.clock.advance(ms);
    app.step(ms);
  }

  /** Runs frames for so long and lets promises settle between them. */
  async run(ms: number): Promise<void> {
    const end = this.clock.now + ms;
    while (end - this.clock.now > 0.001) {
      this.step(Math.min(FRAME_MS, end - this.clock.now));
      await settle();
    }
  }

  async until(test: () => unknown, maxMs = 10_000): Promise<void> {
    const end = this.clock.now + maxMs;
    while (!test()) {
      if (this.clock.now >= end) throw new Error(`still waiting after ${maxMs} ms: ${test}`);
      await this.run(FRAME_MS);
    }
  }

  /** The node at a path of names below the scene's root. */
  find(path: string): SceneNode {
    const node = app.scene && nodeAt(app.scene.root, path);
    if (!node) throw new Error(`no node at ${path}`);
    return node;
  }

  /** A finger at a place of the world. */
  touch(type: 'start' | 'move' | 'end', x: number, y: number, id = 0): void {
    input[type](id, x, y);
    throwCollected();
  }

  /** Presses and lifts a finger in the middle of the node. What lies in front of it takes the touch. */
  tap(node: SceneNode): void {
    const { x, y } = middle(node);
    this.touch('start', x, y);
    this.touch('end', x, y);
  }

  /** Moves a finger from the middle of the node, a bit in each frame. */
  drag(node: SceneNode, dx: number, dy: number, ms = 200): void {
    const { x, y } = middle(node);
    const steps = Math.max(1, Math.round(ms / FRAME_MS));
    this.touch('start', x, y);
    for (let i = 1; i <= steps; i++) {
      this.step();
      this.touch('move', x + (dx * i) / steps, y + (dy * i) / steps);
    }
    this.touch('end', x + dx, y + dy);
  }

  /** What the last frame showed, in drawing order. */
  drawn(): DrawItem[] {
    return drawnItems();
  }

  stop(): void {
    app.stop();
    collectErrors(false);
  }
}

function middle(node: SceneNode): Vector2 {
  const { width, height, anchorX, anchorY } = node;
  return node.toWorld(new Vector2((0.5 - anchorX) * width, (0.5 - anchorY) * height));
}

/** Starts the program without a display and runs it until its first scene is there. */
export async function startHeadless(options: HeadlessOptions): Promise<Driver & { platform: HeadlessPlatform }> {
  const { scene, design, screen = design, placeholders = true, folders } = options;
  const device = platform instanceof HeadlessPlatform ? platform : new HeadlessPlatform();
  if (screen) device.surface.resize(screen.width, screen.height);
  // A test that failed may have left its program running.
  app.stop();
  collectErrors(true);
  const files = new FolderFiles(folders).open();
  files.placeholders = placeholders;
  await app.start(device, { scene, design, files });
  const driver = Object.assign(new Driver(device.clock), { platform: device });
  await driver.until(() => app.scene);
  return driver;
}

/** Takes over the frames and the clock of the running page. */
export function takeOver(): Driver {
  const clock = new ManualClock(platform.now());
  app.halt();
  usePlatform(Object.create(platform, { now: { value: () => Math.round(clock.now) } }));
  return new Driver(clock);
}
