/*
 * Makes up file content from a path, a kind and an optional manifest entry: SVG text for pictures,
 * JSON for atlases and skeletons, WAV bytes for sound. The results refer to each other by path: an
 * atlas names a picture with the sheet suffix, and asking for that path draws the numbered cells
 * that the atlas cuts. Both must be made with the same size, so `artPath` leads a sheet back to
 * its atlas's entry. Nothing is kept between calls.
 */
import type { Art } from './Art';
import type { Kind } from './FileIndex';

/**
 * Used when the manifest declares no actions; each then lasts 800 ms.
 */
const ACTIONS = ['Stand', 'Idle', 'Run', 'Walk', 'Attack1', 'Attack2', 'Skill1', 'Skill2', 'skill_01', 'dead'];
/** Cells of a placeholder atlas: nine with a number and a blank one. */
const CELLS = { columns: 5, rows: 2, blank: 9 };
const SHEET = '.sheet';

/**
 * The content of a file that stands in for art that nobody has drawn yet, so that every screen can be opened from the first
 * day. Null for the kinds whose content code depends on.
 */
export function placeholder(path: string, kind: Kind, art: Art | null): string | Uint8Array | null {
  // Without an entry everything is 100x100, which keeps a sheet and its atlas in step too.
  const [width, height] = art?.size ?? [100, 100];
  switch (kind) {
    case 'any':
    case 'frame':
    case 'texture':
      return path.endsWith(SHEET) ? sheet(path.slice(0, -SHEET.length), width, height) : picture(path, width, height);
    case 'atlas':
      return JSON.stringify(atlas(path, width, height, art?.frames ?? {}));
    case 'skeleton':
      return JSON.stringify(skeleton(path, width, height, art?.actionsMs ?? {}));
    case 'audio':
      return silence();
    default:
      return null;
  }
}

/** The manifest entry of the atlas that a placeholder sheet belongs to is the one that counts. */
export function artPath(path: string): string {
  return path.endsWith(SHEET) ? path.slice(0, -SHEET.length) : path;
}

/**
 * Hashes the folder alone, so files side by side share a colour. For "a/b" it goes from 7 to 314
 * to 61, the hue; a path without a folder stays at 7.
 */
function colorOf(path: string): string {
  let hash = 7;
  for (const letter of path.slice(0, path.lastIndexOf('/') + 1)) hash = (hash * 31 + letter.charCodeAt(0)) % 360;
  return `hsl(${hash} 45% 62%)`;
}

/**
 * The stroke is 2 wide and centred on the edge, so an inset of 1 keeps it inside the box and out
 * of the next cell of a sheet.
 */
function box(path: string, x: number, y: number, width: number, height: number): string {
  const look = `fill="${colorOf(path)}" stroke="#0007" stroke-width="2"`;
  return `<rect x="${x + 1}" y="${y + 1}" width="${Math.max(width - 2, 1)}" height="${Math.max(height - 2, 1)}" rx="4" ${look}/>`;
}

function lines(texts: string[], width: number, height: number): string {
  // The font must fit the longest text across and all rows down. Three rows of at most 7 letters
  // in 100x100 give min(22, 20.7, 25), so 20.7.
  const longest = Math.max(...texts.map((text) => text.length));
  const size = Math.min(22, (width * 1.45) / longest, height / (texts.length + 1));
  const rows = texts.map((text, i) => {
    const y = height / 2 + (i - (texts.length - 1) / 2) * size * 1.15;
    // `&` is replaced first; otherwise the one in `&lt;` would be escaped again.
    return `<text x="${width / 2}" y="${y.toFixed(1)}">${text.replace(/&/g, '&amp;').replace(/</g, '&lt;')}</text>`;
  });
  return `<g font-family="sans-serif" font-size="${size.toFixed(1)}" text-anchor="middle" dominant-baseline="central">${rows.join('')}</g>`;
}

/**
 * Width and height have to be in the tag: there is no viewBox from which `pictureHeader` could
 * take them.
 */
function svg(width: number, height: number, content: string): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${content}</svg>`;
}

function picture(path: string, width: number, height: number): string {
  const label = width < 40 || height < 40 ? '' : lines([...path.split('/').slice(-2), `${width}×${height}`], width, height);
  return svg(width, height, box(path, 0, 0, width, height) + label);
}

function sheet(path: string, width: number, height: number): string {
  let cells = '';
  // Cells run row by row: cell 7 is at column 2 of row 1. The blank one still gets its box, but no
  // label.
  for (let cell = 0; cell < CELLS.columns * CELLS.rows; cell++) {
    const x = (cell % CELLS.columns) * width;
    const y = Math.floor(cell / CELLS.columns) * height;
    const label = cell === CELLS.blank ? '' : lines([path.slice(path.lastIndexOf('/') + 1), String(cell)], width, height);
    cells += `${box(path, x, y, width, height)}<g transform="translate(${x} ${y})">${label}</g>`;
  }
  return svg(width * CELLS.columns, height * CELLS.rows, cells);
}

/**
 * For "fx/fire" with frames {"*": 4} the picture is "fire.sheet" and the run is "fire". The folder
 * is left out because the atlas reader puts it in front again.
 */
function atlas(path: string, width: number, height: number, frames: Record<string, number>): object {
  const name = path.slice(path.lastIndexOf('/') + 1);
  const runs = Object.entries(frames).map(([run, count]) => [run === '*' ? name : run, count]);
  return { picture: `${name}${SHEET}`, stand: { cell: [width, height], columns: CELLS.columns, runs: Object.fromEntries(runs) } };
}

/** A labelled box that moves in a way that tells the action. Every bone can be asked for. */
function skeleton(path: string, width: number, height: number, actionsMs: Record<string, number>): object {
  const lengths = Object.keys(actionsMs).length ? actionsMs : Object.fromEntries(ACTIONS.map((name) => [name, 800]));
  const actions = Object.entries(lengths).map(([name, ms]) => {
    const end = ms / 1000;
    // Three keys that end where they began, so an action can repeat without a jump: 800 ms gives
    // 0, 0.4 and 0.8 seconds.
    const there = (rest: number, most: number): number[][] => [
      [0, rest],
      [end / 2, most],
      [end, rest],
    ];
    // Falls over within 60 % of the time and stays down, unlike the others, which return to rest.
    if (/dead|die/i.test(name))
      return [
        name,
        {
          seconds: end,
          root: {
            angle: [
              [0, 0],
              [end * 0.6, 90],
              [end, 90],
            ],
          },
        },
      ];
    if (/run|walk|zoulu/i.test(name)) return [name, { seconds: end, root: { y: there(0, 12), angle: there(-3, 3) } }];
    if (/attack|skill/i.test(name)) return [name, { seconds: end, root: { x: there(0, 30), angle: there(0, -12) } }];
    // Whatever matched no pattern, such as Stand or Idle, breathes: it grows by 3 % and shrinks
    // back.
    return [name, { seconds: end, root: { scaleY: there(1, 1.03) } }];
  });
  return {
    size: [width, height],
    anyBone: true,
    bones: { root: {}, body: { parent: 'root', at: [0, height / 2] } },
    slots: [['body', 'body']],
    skins: { default: { body: { picture: path, at: [0, 0] } } },
    actions: Object.fromEntries(actions),
  };
}

/** Half a second of nothing: 8-bit samples, 8000 a second, whose middle is 128. */
function silence(): Uint8Array {
  const samples = 4000;
  // All is filled with the middle value first; the writes below then cover the 44 bytes of the
  // header completely.
  const bytes = new Uint8Array(44 + samples).fill(128);
  const view = new DataView(bytes.buffer);
  const text = (at: number, value: string): void => {
    for (let i = 0; i < value.length; i++) bytes[at + i] = value.charCodeAt(i);
  };
  text(0, 'RIFF');
  // A RIFF size leaves out its own 8 bytes of name and size: 4044 - 8 = 4036.
  view.setUint32(4, 36 + samples, true);
  text(8, 'WAVEfmt ');
  view.setUint32(16, 16, true);
  // Uncompressed samples, then one channel. With one byte a sample, the bytes per second below
  // equal the sample rate.
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, 8000, true);
  view.setUint32(28, 8000, true);
  view.setUint16(32, 1, true);
  view.setUint16(34, 8, true);
  text(36, 'data');
  view.setUint32(40, samples, true);
  return bytes;
}
