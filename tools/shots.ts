// `npm run shots [words]`: pictures of the samples whose names hold one of the words (of all, without any) in two sizes, in
// .build/shots, and a list of what is wrong in them.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { rolldown } from 'rolldown';
import { openBrowser } from './browser';
import { missingModules, pageBundle } from './bundle';
import { exportTables } from './exportTables';
import { PageServer } from './PageServer';

const FOLDER = '.build/shots';
const SIZES = [
  { width: 750, height: 1334 },
  { width: 750, height: 1666 },
];
/** Long enough for layouts to load and windows to pop in. */
const SHOWN_MS = 2000;
/** The frames in which pictures reach the display. */
const LAST_MS = 100;

/** Pictures on a sheet. */
const SHEET = 8;

interface Game {
  samples: Map<string, unknown>;
  showSample(name: string): void;
  notePlaces(): void;
  findProblems(): string[];
  showFrames(on: boolean): void;
  takeOver(): { run(ms: number): Promise<void> };
}

const words = process.argv.slice(2);
const program = `${FOLDER}-${process.pid}.js`;
const options = { ...pageBundle(true, program), plugins: [missingModules], shimMissingExports: true };
const bundle = await rolldown(options);
await bundle.write(options.output);
await exportTables();
const server = new PageServer(program);
const address = await server.listen();
const browser = await openBrowser();
mkdirSync(FOLDER, { recursive: true });
const files: string[] = [];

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
      async ([sample, ms, lastMs]) => {
        const { game } = window as unknown as { game: Game & { driver: ReturnType<Game['takeOver']> } };
        game.showSample(sample);
        game.showFrames(false);
        await game.driver.run(ms);
        game.notePlaces();
        game.showFrames(true);
        await game.driver.run(lastMs);
        return game.findProblems();
      },
      [name, SHOWN_MS, LAST_MS] as const,
    );
    const file = `${FOLDER}/${name.replaceAll(/[/ ]/g, '-')}-${size.height}.png`;
    await page.screenshot({ path: file });
    console.log([file, ...problems, ...errors.splice(0)].join('\n  '));
    files.push(file);
  }
  await page.close();
}
await writeSheets();
await browser.close();
server.close();
rmSync(program, { force: true });
rmSync(`${program}.map`, { force: true });
process.exit(0);

/** Several pictures side by side, to be looked at in one go. */
async function writeSheets(): Promise<void> {
  const page = await browser.newPage({ viewport: { width: 1520, height: 1400 } });
  for (let i = 0; i * SHEET < files.length; i++) {
    const figures = files.slice(i * SHEET, (i + 1) * SHEET).map(
      (file) => `<figure style="margin:0;width:370px;font:14px sans-serif">${file.slice(FOLDER.length + 1, -4)}<br>
        <img style="width:370px" src="data:image/png;base64,${readFileSync(file, 'base64')}"></figure>`,
    );
    await page.setContent(`<body style="margin:4px;display:flex;flex-wrap:wrap;gap:8px;background:#888">${figures.join('')}`);
    await page.screenshot({ path: `${FOLDER}/sheet-${[...words, i + 1].join('-').replaceAll('/', '-')}.png`, fullPage: true });
    console.log(`${FOLDER}/sheet-${[...words, i + 1].join('-').replaceAll('/', '-')}.png`);
  }
  if (!files.length) console.log('no such sample');
}
