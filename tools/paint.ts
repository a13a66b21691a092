/*
 * Turns drawings into WebP files through a browser and keeps them on disk, named by the md5 of the
 * drawing. Only drawings without such a file are painted: several pages take batches from one
 * shared list and hand back base64 text. The result is then read from disk for old and new
 * pictures alike. The name depends on the drawing alone, so a change to paintOnPage shows only
 * once the folder is emptied.
 */
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs';
import { openBrowser } from './browser';

const MADE = '.build/painted';
const PAGES = 3;
/** Drawings that a page gets in one go. */
const SOME = 40;

/** The mini-game platform cannot read drawings (SVG): they become pictures, one pixel for each unit. Each is painted only once. */
export async function paint(drawings: readonly [file: string, content: Uint8Array][]): Promise<Map<string, Uint8Array>> {
  mkdirSync(MADE, { recursive: true });
  const made = new Map(drawings.map(([file, content]) => [file, `${MADE}/${createHash('md5').update(content).digest('hex')}.webp`]));
  const pictureOf = (file: string): string => made.get(file) as string;
  const missing = drawings.filter(([file]) => !existsSync(pictureOf(file)));
  if (missing.length) {
    console.log(`painting ${missing.length} drawings`);
    const browser = await openBrowser();
    const work = async (): Promise<void> => {
      const page = await browser.newPage();
      // Taking and removing happen in one step with no await between, so no two pages get the same
      // drawing. With 95 missing, the batches are 40, 40 and 15.
      for (let some = missing.splice(0, SOME); some.length; some = missing.splice(0, SOME)) {
        const texts = some.map(([, content]) => Buffer.from(content).toString());
        for (const [i, picture] of (await page.evaluate(paintOnPage, texts)).entries()) {
          const file = pictureOf(some[i][0]);
          // A build that is stopped leaves no half picture.
          writeFileSync(`${file}.part`, Buffer.from(picture, 'base64'));
          renameSync(`${file}.part`, file);
        }
      }
    };
    try {
      await Promise.all(Array.from({ length: PAGES }, work));
    } finally {
      await browser.close();
    }
  }
  return new Map(drawings.map(([file]) => [file, readFileSync(pictureOf(file))]));
}

/**
 * Runs inside the page, so it may use only its argument and what browsers provide, nothing else
 * from this module.
 */
async function paintOnPage(drawings: string[]): Promise<string[]> {
  const pictures: string[] = [];
  for (const drawing of drawings) {
    const image = new Image();
    image.src = URL.createObjectURL(new Blob([drawing], { type: 'image/svg+xml' }));
    await image.decode();
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width: image.width, height: image.height }).getContext('2d')?.drawImage(image, 0, 0);
    pictures.push(canvas.toDataURL('image/webp', 0.85).replace(/^.*,/, ''));
    URL.revokeObjectURL(image.src);
  }
  return pictures;
}
