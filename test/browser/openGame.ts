import { rmSync } from 'node:fs';
import { threadId } from 'node:worker_threads';
import type { Page } from 'playwright-core';
import { build } from 'rolldown';
import type * as engine from '../../src/engine';
import type { Driver, takeOver } from '../../src/engine/testing';
import { AssetServer } from '../../tools/assets/AssetServer';
import { openBrowser } from '../../tools/browser';
import { pageBundle } from '../../tools/bundle';
import { PageServer } from '../../tools/PageServer';

/** What development builds offer on the page. Functions for `page.evaluate` may use it, and nothing from around them. */
declare global {
  var game: typeof engine & { takeOver: typeof takeOver };
  /** Runs the frames of the page, which then has none of its own. */
  var driver: Driver;
}

export interface OpenGame {
  page: Page;
  server: PageServer;
  /** What went wrong on the page. */
  errors: string[];
  close(): Promise<void>;
}

interface Wishes {
  query?: string;
  folders?: string[];
  /** In place of those of this machine. */
  settings?: object;
  /** The page goes on by itself, without a driver. */
  isFree?: boolean;
  likePhones?: boolean;
}

/** Opens the page as `npm start` serves it, in a real browser, and takes over its frames once the first scene is there. */
export async function openGame({ query = '', folders, settings, isFree, likePhones }: Wishes = {}): Promise<OpenGame> {
  const program = `.build/page/test-${process.pid}-${threadId}.js`;
  await build(pageBundle(true, program));
  const server = new PageServer(program, new AssetServer(folders));
  const browser = await openBrowser(likePhones);
  const page = await browser.newPage({ viewport: { width: 375, height: 667 } });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.stack ?? error.message));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  if (settings) await page.route('**/settings.json', (route) => route.fulfill({ json: settings }));
  await page.goto((await server.listen()) + query);
  await page.waitForFunction(() => globalThis.game?.app.scene);
  if (!isFree)
    await page.evaluate(() => {
      globalThis.driver = game.takeOver();
    });
  if (!(await page.evaluate(hasChineseFont))) throw new Error('no Chinese font: install fonts-wqy-microhei');
  const close = async (): Promise<void> => {
    await browser.close();
    server.close();
    for (const file of [program, `${program}.map`]) rmSync(file);
  };
  return { page, server, errors, close };
}

/** Without one, all characters are the same empty box. */
function hasChineseFont(): boolean {
  const pen = document.createElement('canvas').getContext('2d') as CanvasRenderingContext2D;
  const picture = (char: string): string => {
    pen.clearRect(0, 0, 40, 40);
    pen.font = '30px Arial';
    pen.fillText(char, 0, 30);
    return pen.canvas.toDataURL();
  };
  return picture('店') !== picture('铺');
}
