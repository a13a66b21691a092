import { Rect } from '../core/Rect';
import { platform } from '../platform/platform';
import { Texture } from './Texture';

/** Longest side of a sheet, in pixels. */
const MAX_SIDE = 4096;
/** Round each picture, for its repeated edge. */
const RIM = 1;

/**
 * Draws single pictures onto one sheet, so that whatever shows them shares its batches, and gives their places. Null when they
 * don't fit.
 */
export function packPictures(pictures: readonly Texture[]): { sheet: Texture; places: Map<Texture, Rect> } | null {
  const places = new Map<Texture, Rect>();
  const area = pictures.reduce((sum, { width, height }) => sum + (width + 2 * RIM) * (height + 2 * RIM), 0);
  const sideLimit = Math.max(Math.sqrt(area) * 1.1, ...pictures.map(({ width }) => width + 2 * RIM));
  let [x, y, rowHeight, sheetWidth] = [0, 0, 0, 0];
  for (const picture of [...pictures].sort((a, b) => b.height - a.height)) {
    const [width, height] = [Math.ceil(picture.width) + 2 * RIM, Math.ceil(picture.height) + 2 * RIM];
    if (x + width > sideLimit) {
      x = 0;
      y += rowHeight;
      rowHeight = 0;
    }
    places.set(picture, new Rect(x + RIM, y + RIM, picture.width, picture.height));
    x += width;
    rowHeight = Math.max(rowHeight, height);
    sheetWidth = Math.max(sheetWidth, x);
  }
  const [width, height, density] = [sheetWidth, y + rowHeight, Texture.density];
  if (!places.size || Math.max(width, height) * density > MAX_SIDE) return null;
  const sheet = new Texture();
  const [pixelWidth, pixelHeight] = [Math.ceil(width * density), Math.ceil(height * density)];
  const pen = platform.surface.sheet(pixelWidth, pixelHeight);
  pen?.scale(density, density);
  if (pen) for (const [{ image }, place] of places) draw(pen, image as CanvasImageSource, place);
  sheet.setPicture(pixelWidth / density, pixelHeight / density, pen?.canvas ?? null, pixelWidth, pixelHeight);
  return { sheet, places };
}

/** Repeats the edge around the picture: tiles that touch then show no line between them. */
function draw(pen: CanvasRenderingContext2D, image: CanvasImageSource, { x, y, width, height }: Rect): void {
  for (const [shiftX, shiftY] of [
    [-RIM, 0],
    [RIM, 0],
    [0, -RIM],
    [0, RIM],
  ])
    pen.drawImage(image, x + shiftX, y + shiftY, width, height);
  pen.clearRect(x, y, width, height);
  pen.drawImage(image, x, y, width, height);
}
