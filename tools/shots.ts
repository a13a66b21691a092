// `npm run shots [words]`: pictures of the samples whose names hold one of the words (of all, without any) in three sizes: an
// old phone's, a new one's and a desktop's, and on the old phone once more with a player of three months, whose numbers are long.
// They go to .build/shots, with a list of what is wrong in them.
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import type { Browser, Page } from 'playwright-core';
import { rolldown } from 'rolldown';
import { openBrowser } from './browser';
import { missingModules, pageBundle } from './bundle';
import { exportTables } from './exportTables';
import { PageServer } from './PageServer';

const FOLDER = '.build/shots';
const VIEWS = [
  { width: 750, height: 1334 },
  { width: 750, height: 1666 },
  { width: 1000, height: 1334 },
  { width: 750, height: 1334, isLate: true },
];
/** Long enough for layouts to load and windows to pop in. */
const SHOWN_MS = 2000;
/** The frames in which pictures reach the display. */
const LAST_MS = 100;

/** So often time stands still until everything that was asked for is there: on a busy machine files come late. */
const STEP_MS = 100;

/** Pictures on a sheet. */
const SHEET = 8;

interface Game {
  samples: Map<string, unknown>;
  showSample(name: string, isLate: boolean): void;
  notePlaces(): void;
  findProblems(): string[];
  showFrames(on: boolean): void;
  takeOver(): Driver;
  assets: { entries: Map<string, { isDone: boolean }> };
  Texture: { prototype: { letGo(): void } };
}
interface Driver {
  run(ms: number): Promise<void>;
}
interface Shown {
  game: Game & { driver: Driver };
}

type View = (typeof VIEWS)[number];
const fileOf = (name: string, { width, height, isLate }: View): string =>
  `${FOLDER}/${name.replaceAll(/[/ ]/g, '-')}-${isLate ? 'late' : `${width}x${height}`}.png`;

/** A browser that shows samples in one size to one player, one after the other. */
class Photographer {
  private readonly errors: string[] = [];

  private constructor(
    private readonly browser: Browser,
    private readonly page: Page,
    private readonly view: View,
  ) {
    page.on('pageerror', (error) => this.errors.push(String(error)));
    page.on('console', (message) => message.type() === 'error' && this.errors.push(message.text()));
  }

  static async open(view: View): Promise<Photographer> {
    const browser = await openBrowser();
    const page = await browser.newPage({ viewport: { width: view.width, height: view.height } });
    const photographer = new Photographer(browser, page, view);
    await page.goto(`${address}?scene=game&sample=`);
    await page.waitForFunction('window.game?.app.scene');
    await page.evaluate(() => {
      const { game } = window as unknown as Shown;
      game.driver = game.takeOver();
      // What looks for cuts reads the pictures' pixels.
      game.Texture.prototype.letGo = () => {};
    });
    return photographer;
  }

  listSamples(): Promise<string[]> {
    return this.page.evaluate(() => [...(window as unknown as Shown).game.samples.keys()]);
  }

  async shoot(name: string): Promise<void> {
    const problems = await this.page.evaluate(
      async ([sample, isLate, ms, lastMs, stepMs]) => {
        const { game } = window as unknown as Shown;
        const isLoading = (): boolean => [...game.assets.entries.values()].some(({ isDone }) => !isDone);
        game.showSample(sample, isLate);
        game.showFrames(false);
        for (let shown = 0; shown < ms; shown += stepMs) {
          await game.driver.run(stepMs);
          while (isLoading()) await new Promise((done) => setTimeout(done, 5));
        }
        game.notePlaces();
        game.showFrames(true);
        await game.driver.run(lastMs);
        return game.findProblems();
      },
      [name, !!this.view.isLate, SHOWN_MS, LAST_MS, STEP_MS] as const,
    );
    const file = fileOf(name, this.view);
    await this.page.screenshot({ path: file });
    console.log([file, ...problems, ...this.errors.splice(0)].join('\n  '));
  }

  close(): Promise<void> {
    return this.browser.close();
  }
}

const words = process.argv.slice(2);
const program = `${FOLDER}-${process.pid}.js`;
const options = { ...pageBundle(true, program), plugins: [missingModules], shimMissingExports: true };
const bundle = await rolldown(options);
await bundle.write(options.output);
await exportTables();
const server = new PageServer(program);
const address = await server.listen();
mkdirSync(FOLDER, { recursive: true });

const [first] = VIEWS;
const scout = await Photographer.open(first);
const names = [...(await scout.listSamples())].filter((name) => !words.length || words.some((word) => name.includes(word)));
const jobs = VIEWS.map((view) => ({ view, names: [...names] }));
/** Each browser draws in a process of its own; a second one pays from some pictures on. */
const crew = Math.max(VIEWS.length, Math.min(Math.ceil((names.length * VIEWS.length) / 6), Math.floor(availableParallelism() * 0.75)));
await Promise.all(
  Array.from({ length: crew }, async (_, i) => {
    const job = jobs[i % jobs.length];
    const photographer = i ? await Photographer.open(job.view) : scout;
    for (let name = job.names.shift(); name; name = job.names.shift()) await photographer.shoot(name);
    await photographer.close();
  }),
);
await writeSheets();
server.close();
rmSync(program, { force: true });
rmSync(`${program}.map`, { force: true });
process.exit(0);

/** Several pictures side by side, to be looked at in one go. */
async function writeSheets(): Promise<void> {
  const files = names.flatMap((name) => VIEWS.map((view) => fileOf(name, view)));
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: { width: 1520, height: 1400 } });
  for (let i = 0; i * SHEET < files.length; i++) {
    const figures = files.slice(i * SHEET, (i + 1) * SHEET).map(
      (file) => `<figure style="margin:0;width:370px;font:14px sans-serif">${file.slice(FOLDER.length + 1, -4)}<br>
        <img style="width:370px" src="data:image/png;base64,${readFileSync(file, 'base64')}"></figure>`,
    );
    await page.setContent(`<body style="margin:4px;display:flex;flex-wrap:wrap;gap:8px;background:#888">${figures.join('')}`);
    // File names have an end.
    const path = `${FOLDER}/sheet-${words.join('-').replaceAll('/', '-').slice(0, 80)}-${i + 1}.png`;
    await page.screenshot({ path, fullPage: true });
    console.log(path);
  }
  if (!files.length) console.log('no such sample');
  await browser.close();
}
