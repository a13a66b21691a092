import { Rect } from '../core/Rect';
import { platform } from '../platform/platform';
import { display } from '../render/Display';
import { assets } from './AssetStore';
import { Texture } from './Texture';

/** Longest side of a sheet, in pixels. */
const MAX_SIDE = 4096;

/**
 * Draws single pictures onto one sheet, so that whatever shows them shares its batches, and tells where each lies in it. Null
 * when they don't fit, or the device refuses the sheet.
 */
export function packPictures(pictures: readonly Texture[]): { sheet: Texture; places: Map<Texture, Rect> } | null {
  const density = Math.max(...pictures.map(({ width, pixelWidth }) => pixelWidth / width));
  // In pixels, with one more on all sides.
  const boxes = pictures.map((picture) => {
    const width = Math.round(picture.width * density) + 2;
    return { picture, x: 0, y: 0, width, height: Math.round(picture.height * density) + 2 };
  });
  const area = boxes.reduce((sum, { width, height }) => sum + width * height, 0);
  const sheetWidth = Math.ceil(Math.max(Math.sqrt(area) * 1.1, ...boxes.map(({ width }) => width)));
  let [x, y, rowHeight] = [0, 0, 0];
  for (const box of boxes.sort((a, b) => b.height - a.height)) {
    if (x + box.width > sheetWidth) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    [box.x, box.y] = [x, y];
    x += box.width;
    rowHeight = Math.max(rowHeight, box.height);
  }
  const sheetHeight = y + rowHeight;
  if (!boxes.length || Math.max(sheetWidth, sheetHeight) > MAX_SIDE) return null;

  const sheet = new Texture();
  const fill = (): void => {
    const pen = platform.surface.sheet(sheetWidth, sheetHeight);
    if (pen)
      for (const { picture, x, y, width, height } of boxes)
        draw(pen, picture.image as CanvasImageSource, x + 1, y + 1, width - 2, height - 2);
    sheet.setPicture(sheetWidth / density, sheetHeight / density, pen?.canvas ?? null, sheetWidth, sheetHeight);
  };
  fill();
  if (!sheet.image && platform.surface.canvas) return null;
  // The single pictures may be lost, too.
  const refill = async (): Promise<void> => {
    await Promise.all(pictures.map((one) => assets.readAgain(one)));
    if (sheet.isValid) fill();
  };
  sheet.onFree.push(display.onRestart.add(refill));
  const place = ({ picture, x, y }: (typeof boxes)[number]): Rect =>
    new Rect((x + 1) / density, (y + 1) / density, picture.width, picture.height);
  return { sheet, places: new Map(boxes.map((box) => [box.picture, place(box)])) };
}

/** Repeats the edge around the picture: tiles that touch then show no line between them. */
function draw(pen: CanvasRenderingContext2D, image: CanvasImageSource, x: number, y: number, width: number, height: number): void {
  for (const [shiftX, shiftY] of [
    [-1, 0],
    [1, 0],
    [0, -1],
    [0, 1],
  ])
    pen.drawImage(image, x + shiftX, y + shiftY, width, height);
  pen.clearRect(x, y, width, height);
  pen.drawImage(image, x, y, width, height);
}
