/*
 * Opens a game page on a temporary asset folder, saves files into that folder while the game runs,
 * and waits in the page for the effect of each save. A new layout or picture must reach the nodes
 * that already exist, while a layout with a wrong value and an added child must end in a fresh
 * start of the game. The steps build on each other, since they share one page and one folder.
 */
import { mkdirSync, mkdtempSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type OpenGame, openGame } from './openGame';

const folder = mkdtempSync(join(tmpdir(), 'assets-'));
const save = (file: string, content: string): void => {
  mkdirSync(dirname(join(folder, file)), { recursive: true });
  writeFileSync(join(folder, file), content);
};
const picture = (color: string, size = 100): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}"><rect width="100%" height="100%" fill="${color}"/></svg>`;
const layout = (icon: string): string => `card 100x100\n  icon ${icon}\n`;

let opened: OpenGame;
beforeAll(async () => {
  save('scenes/hello.ui', 'hello\n  Canvas fill\n    card use=card\n');
  save('prefabs/card.ui', layout('@10,0 sprite:images/icon'));
  save('images/icon.svg', picture('#f00'));
  // The files have to be on disk before this, because the scene named in the query is built from
  // them.
  opened = await openGame({ query: '?scene=hello', folders: [folder] });
  opened.server.assets.watch((files) => {
    // Each saved file is passed on to the server by hand here; the waits in the test depend on
    // this link.
    for (const file of files) opened.server.tell(file);
  });
}, 60_000);
afterAll(() => opened?.close());

test('what is saved changes in the running page, or starts it again', async () => {
  const { page, server, errors } = opened;
  await page.evaluate(() => {
    // The layout leaves y at 0 in both versions. The save below moves x from 10 to 40, so a y of 5
    // afterwards shows that only differing values were applied.
    driver.find('Canvas/card/icon').y = 5;
  });

  save('prefabs/card.ui', layout('@40,0 color=#00ff00 sprite:images/icon'));
  await page.waitForFunction(() => driver.find('Canvas/card/icon').x === 40);
  // What the game's code has set stays.
  expect(await page.evaluate(() => `${driver.find('Canvas/card/icon').color} ${driver.find('Canvas/card/icon').y}`)).toBe('#00ff00 5');

  // Taken before the picture is saved, so that the wait below has an old value to differ from.
  const version = await page.evaluate(() => driver.find('Canvas/card/icon').get(game.Sprite)?.frame?.texture?.version);
  save('images/icon.svg', picture('#00f'));
  await page.waitForFunction((old) => driver.find('Canvas/card/icon').get(game.Sprite)?.frame?.texture?.version !== old, version);

  save('prefabs/card.ui', layout('@40,0 sprite:images/none size=big\n  more'));
  // The driver belonged to the page that was opened first. Its absence together with the child
  // 'more' shows a new start with the new layout.
  await page.waitForFunction(() => !globalThis.driver && globalThis.game?.app.scene?.canvas.child('card')?.child('more'));
  const problem = 'assets/prefabs/card.ui:2: wrong value: size=big';
  // Compared as a set, so the same problem may be reported more than once, but no other may
  // appear.
  expect(new Set(errors)).toEqual(new Set([problem]));
  expect(server.assets.missingPage()).toContain('images/none (texture)');
}, 60_000);
