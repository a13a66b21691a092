// `npm run shots [words]`: pictures of the samples whose names hold one of the words (of all, without any) in two sizes, in
// .build/shots, and a list of what is wrong in them.
import { mkdirSync, rmSync } from 'node:fs';
import { rolldown } from 'rolldown';
import { openBrowser } from './browser';
import { pageBundle } from './bundle';
import { exportTables } from './exportTables';
import { PageServer } from './PageServer';

const FOLDER = '.build/shots';
const SIZES = [
  { width: 750, height: 1334 },
  { width: 750, height: 1666 },
];
/** Long enough for layouts to load and windows to pop in. */
const SHOWN_MS = 1500;

interface Game {
  samples: Map<string, unknown>;
  showSample(name: string): void;
  findProblems(): string[];
  takeOver(): { run(ms: number): Promise<void> };
}

const words = process.argv.slice(2);
const program = `${FOLDER}-${process.pid}.js`;
const options = pageBundle(true, program);
const bundle = await rolldown(options);
await bundle.write(options.output);
await exportTables();
const server = new PageServer(program);
const address = await server.listen();
const browser = await openBrowser();
mkdirSync(FOLDER, { recursive: true });
let count = 0;

for (const size of SIZES) {
  const page = await browser.newPage({ viewport: size });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => message.type() === 'error' && errors.push(message.text()));
  await page.goto(`${address}?scene=game&sample=`);
  await page.waitForFunction('window.game?.app.scene');
  const names = await page.evaluate(() => {
    const { game } = window as unknown as { game: Game & { driver: ReturnType<Game['takeOver']> } };
    game.driver = game.takeOver();
    return [...game.samples.keys()];
  });
  for (const name of names.filter((one) => !words.length || words.some((word) => one.includes(word)))) {
    const problems = await page.evaluate(
      async ([sample, ms]) => {
        const { game } = window as unknown as { game: Game & { driver: ReturnType<Game['takeOver']> } };
        game.showSample(sample);
        await game.driver.run(ms);
        return game.findProblems();
      },
      [name, SHOWN_MS] as const,
    );
    const file = `${FOLDER}/${name.replaceAll(/[/ ]/g, '-')}-${size.height}.png`;
    await page.screenshot({ path: file });
    console.log([file, ...problems, ...errors.splice(0)].join('\n  '));
    count++;
  }
  await page.close();
}
await browser.close();
server.close();
rmSync(program, { force: true });
rmSync(`${program}.map`, { force: true });
if (!count) console.log('no such sample');
process.exit(0);
