// Paints drawings (SVG). The browser makes a document for each picture that it is given, which takes it longer than most of them do
// to paint: those that come together share one.

export interface Drawing {
  text: string;
  width: number;
  height: number;
  /** Of the finished picture. */
  pixelWidth: number;
  pixelHeight: number;
}

/** In characters: so much is laid out in one go, or a single drawing that is longer. */
const MOST = 16_000;
/** In units: phones refuse larger pictures. */
const HIGHEST = 8192;
/** Keeps neighbours apart. */
const GAP = 2;
/** Where a drawing names its own parts, which others may call the same. */
const NAMES = /(\sid="|url\(#|href="#)/g;

const waiting: { drawing: Drawing; done: (picture: ImageBitmap | null) => void }[] = [];

/** Null for a damaged drawing. */
export function paint(drawing: Drawing): Promise<ImageBitmap | null> {
  if (!waiting.length) setTimeout(paintWaiting);
  return new Promise((done) => waiting.push({ drawing, done }));
}

async function paintWaiting(): Promise<void> {
  let length = 0;
  let height = 0;
  const rest = waiting.findIndex(({ drawing }, i) => {
    length += drawing.text.length;
    height += drawing.height + GAP;
    return i > 0 && (length > MOST || height > HIGHEST);
  });
  const next = waiting.splice(0, rest < 0 ? waiting.length : rest);
  if (waiting.length) setTimeout(paintWaiting);
  const drawings = next.map(({ drawing }) => drawing);
  // One that is damaged spoils the common document, but not the others.
  const pictures = await paintTogether(drawings).catch(() =>
    Promise.all(
      drawings.map((one) =>
        paintTogether([one]).then(
          ([picture]) => picture,
          () => null,
        ),
      ),
    ),
  );
  for (const [i, { done }] of next.entries()) done(pictures[i]);
}

async function paintTogether(drawings: readonly Drawing[]): Promise<ImageBitmap[]> {
  let height = 0;
  const tops: number[] = [];
  let parts = '';
  for (const [i, drawing] of drawings.entries()) {
    const text = drawing.text.slice(drawing.text.indexOf('<svg')).replace(NAMES, `$1${i}-`);
    parts += `<g transform="translate(0 ${height})">${text}</g>`;
    tops.push(height);
    height += drawing.height + GAP;
  }
  const width = Math.max(...drawings.map((one) => one.width));
  const sheet = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${parts}</svg>`;
  const image = new Image();
  image.src = URL.createObjectURL(new Blob([sheet], { type: 'image/svg+xml' }));
  try {
    await image.decode();
    return await Promise.all(drawings.map((one, i) => cut(image, tops[i], one)));
  } finally {
    URL.revokeObjectURL(image.src);
  }
}

async function cut(sheet: HTMLImageElement, top: number, { width, height, pixelWidth, pixelHeight }: Drawing): Promise<ImageBitmap> {
  // Phones before 2023 have canvases on the page alone.
  const canvas = globalThis.OffscreenCanvas ? new OffscreenCanvas(1, 1) : document.createElement('canvas');
  canvas.width = pixelWidth;
  canvas.height = pixelHeight;
  const pen = canvas.getContext('2d') as CanvasRenderingContext2D | null;
  // Phones refuse one while their memory for canvases is used up. An empty picture would stay, a missing one is asked for again.
  if (!pen) throw new Error('no canvas to paint on');
  pen.drawImage(sheet, 0, top, width, height, 0, 0, pixelWidth, pixelHeight);
  // Laying a large drawing out and filling in its pixels take long each: a frame may come between them.
  await new Promise((resolve) => setTimeout(resolve));
  // What `transferToImageBitmap` gives comes out opaque on iPhones.
  const picture = await createImageBitmap(canvas, { premultiplyAlpha: 'premultiply' });
  // Canvases keep their pixels until the browser tidies up.
  canvas.width = canvas.height = 0;
  return picture;
}
