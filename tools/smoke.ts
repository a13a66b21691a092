// Opens the release in dist/ in a real browser: fails when the page reports an error or stays blank, or does not say so when it
// lacks its program or its settings.
import { localSettings } from '../server/localSettings';
import { openBrowser } from './browser';
import { serveRelease } from './serveRelease';

const SECONDS = 20;
/** Art comes later than the program, which says what it misses and goes on without it. */
const MISSING_ART = /missing asset: .* \((?:frame|texture|atlas|skeleton|audio)\)/;

const { address, close } = await serveRelease('dist', localSettings());
const browser = await openBrowser();
const page = await browser.newPage({ viewport: { width: 375, height: 667 } });
const errors: string[] = [];
page.on('pageerror', (error) => errors.push(String(error)));
page.on('console', (message) => message.type() === 'error' && !MISSING_ART.test(message.text()) && errors.push(message.text()));
/** A blank page is one colour, and so compresses to next to nothing. */
const blank = (await page.screenshot()).length;
await page.goto(address);
let size = blank;
for (const end = Date.now() + SECONDS * 1000; size < blank * 2 && !errors.length && Date.now() < end; ) {
  await page.waitForTimeout(100);
  size = (await page.screenshot()).length;
}
for (const file of ['main.js', 'settings.json']) {
  const bare = await browser.newPage();
  await bare.route(`**/${file}`, (route) => route.fulfill({ status: 404 }));
  await bare.goto(address);
  await bare.waitForSelector('text=游戏无法启动', { timeout: SECONDS * 1000 }).catch((error) => errors.push(String(error)));
}
await browser.close();
close();
if (size < blank * 2) errors.push(`the page stayed blank for ${SECONDS} s`);
console.log(errors.join('\n') || 'the release starts');
process.exitCode = errors.length ? 1 : 0;
