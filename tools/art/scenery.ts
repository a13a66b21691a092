// Pieces of houses and gardens, flat colours inside dark outlines.

export const INK = '#291405';

/**
 * There is no viewBox, so one unit in the parts is one pixel of the given size. Width stands
 * directly before height because fitted in shopScreens.ts looks for that pair of whole numbers
 * when it scales a finished picture.
 */
export const picture = (width: number, height: number, parts: readonly string[]): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${parts.join('')}</svg>\n`;

/**
 * An empty transform makes the && yield an empty string, so the attribute is left out. A scale in
 * the transform also scales the outline: a line of 5 at scale 0.62 is drawn about 3.1 wide.
 */
export const path = (d: string, fill: string, line = 5, transform = ''): string =>
  `<path d="${d}" fill="${fill}" stroke="${INK}" stroke-width="${line}" stroke-linejoin="round" stroke-linecap="round"${transform && ` transform="${transform}"`}/>`;

/**
 * The outline is centred on the edge, so a box 100 wide with a line of 5 covers 105. To change the
 * line, a caller has to pass round first.
 */
export const box = (x: number, y: number, width: number, height: number, fill: string, round = 0, line = 5): string =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}" stroke="${INK}" stroke-width="${line}"/>`;

export const disc = (x: number, y: number, radius: number, fill: string, line = 5): string =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}" stroke="${INK}" stroke-width="${line}"/>`;

/**
 * Counted across all calls in one run, so two tiled shapes in one picture never share a clip path.
 * The numbers depend on the order of the calls.
 */
let shapes = 0;

/** A shape covered with rows of round tiles, lighter at its upper edge. */
export function tiles(d: string, left: number, right: number, top: number, bottom: number, colour: string): string {
  const id = `t${shapes++}`;
  const [width, height] = [34, 26];
  // One row more than the height needs: from 30 to 112 that is ceil(82 / 26) + 1 = 5 rows, and the
  // clip path cuts off the surplus.
  const rows = Array.from({ length: Math.ceil((bottom - top) / height) + 1 }, (_, row) => {
    // Rows begin one tile before the left edge, and odd rows are moved by half a tile, so the
    // joints alternate. With left 20 they start at -14 and 3.
    const start = left - width + (row % 2) * (width / 2);
    // The three extra tiles make up for the early start: from 20 to 600 there are 21 tiles, 714
    // wide, which ends beyond 600 in either kind of row.
    const count = Math.ceil((right - left) / width) + 3;
    // Each curve ends at the height where it began, so repeated ones join into a chain of arcs
    // that hang half a tile height, 13, below the row.
    return `M${start} ${top + row * height}${`q${width / 2} ${height} ${width} 0`.repeat(count)}`;
  });
  // The outline comes last and outside the clipped group; inside it, the clip would cut away the
  // outer half of the line.
  return `<clipPath id="${id}"><path d="${d}"/></clipPath><path d="${d}" fill="${colour}"/><g clip-path="url(#${id})"><path d="${rows.join('')}" fill="none" stroke="${INK}" stroke-opacity=".35" stroke-width="3.5"/><rect x="${left}" y="${top}" width="${right - left}" height="14" fill="#fff" fill-opacity=".25"/></g><path d="${d}" fill="none" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/>`;
}

/**
 * The point given is not the top: the cord starts 22 above it and the tassel ends 70 below, both
 * times the scale. The cord is drawn first so that the body and the two caps cover its inner ends.
 */
export const lantern = (x: number, y: number, scale: number): string =>
  `<g transform="translate(${x} ${y}) scale(${scale})"><path d="M0-22v16M0 44v26" stroke="${INK}" stroke-width="5"/><ellipse cy="19" rx="30" ry="26" fill="#f0553a" stroke="${INK}" stroke-width="5"/><path d="M-12-4q-10 23 0 46M12-4q10 23 0 46" fill="none" stroke="#ffc07a" stroke-width="4"/>${box(-14, -10, 28, 9, '#f3b545', 3, 4)}${box(-14, 39, 28, 9, '#f3b545', 3, 4)}</g>`;

/**
 * The point given is the foot of the trunk, and the tree grows upwards from it into negative y.
 * The leaves follow the trunk and hide its upper end.
 */
export const tree = (x: number, y: number, scale: number, leaves: string): string =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${path('M-16 0q8-60-2-120h36q-10 60 2 120z', '#9a6238')}${path('M-110-120q-44-40 0-86-10-66 56-70 34-56 92-16 66-4 62 64 44 50-8 100-100 50-202 8z', leaves)}<path d="M-70-190q4-40 40-44M20-250q40-6 50 30M-30-140q30 20 70 4" fill="none" stroke="#fff" stroke-opacity=".35" stroke-width="9" stroke-linecap="round"/></g>`;

/** A stroke without an outline. */
export const stroke = (d: string, colour: string, width: number, opacity = 1): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-opacity="${opacity}" stroke-linecap="round" stroke-linejoin="round"/>`;

/**
 * The opacity acts on the filling alone; a shadow without an edge also needs a line of 0, as in
 * the star stage.
 */
export const oval = (x: number, y: number, rx: number, ry: number, fill: string, line = 4, opacity = 1): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" fill-opacity="${opacity}" stroke="${INK}" stroke-width="${line}"/>`;

/** Light that fades towards its edge. */
export function halo(x: number, y: number, rx: number, ry: number, colour: string, opacity = 0.7): string {
  // Made from colour and opacity, so '#fff3b0' at 0.8 gives hfff3b080. Equal halos in one picture
  // repeat an id, but with the same gradient behind it. The colour must be a hex value, because
  // its first character is dropped.
  const id = `h${colour.slice(1)}${Math.round(100 * opacity)}`;
  return `<radialGradient id="${id}"><stop stop-color="${colour}" stop-opacity="${opacity}"/><stop offset=".45" stop-color="${colour}" stop-opacity="${opacity * 0.45}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient><ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="url(#${id})"/>`;
}

export const repeat = (count: number, draw: (i: number) => string): string => Array.from({ length: count }, (_, i) => draw(i)).join('');

/** From 0 to below the limit, without any order that the eye finds; the same in each run. */
export const scatter = (i: number, limit: number): number => Math.floor((Math.abs(Math.sin(i * 12.9898 + limit) * 43758.5453) % 1) * limit);

/** Pictures by their names in a folder, as files. */
export const filesIn = (folder: string, pictures: Readonly<Record<string, string>>): Record<string, string> =>
  Object.fromEntries(Object.entries(pictures).map(([name, drawn]) => [`${folder}/${name}.svg`, drawn]));

/** A skeleton of one picture, whose bone moves as the tracks of its only action say. */
export const oneBone = (image: string, size: readonly number[], action: string, seconds: number, tracks: object, at = [0, 0]): string =>
  `${JSON.stringify({ size, bones: { root: {} }, slots: [['body', 'root']], skins: { default: { body: { picture: image, at } } }, actions: { [action]: { seconds, root: tracks } } })}\n`;
