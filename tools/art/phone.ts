// The player's phone: he holds it up in his hall in the evening, and whoever writes stands in the light at its top.
import { disc, halo, INK, path, picture, repeat, scatter, stroke } from './scenery';
import { gradient, PAINTS, shape, svg } from './svg';

/** Behind the phone everything is out of focus: no outlines, and lamps grow to discs. */
function evening(): string {
  // The origin is where the cord meets the bag: the cord goes 400 up from it, the body 330 down.
  // With the positions used below, the cord passes the upper edge of the picture, as in 300 - 400
  // * 1.15 = -160, so its end stays out of sight.
  const bag = (x: number, y: number, size: number): string =>
    `<g transform="translate(${x} ${y}) scale(${size})" fill="#3b2350" opacity=".6"><path d="M-5-400H5V0H-5z"/><rect x="-62" width="124" height="330" rx="46"/></g>`;
  const lamp = (i: number): string => {
    // The first argument of scatter is shifted by 40 and by 7, so that place, height and size of
    // one lamp come from different numbers. 330 and 16 are added to keep lamps off the top and
    // from shrinking to nothing.
    const [x, y, r] = [scatter(i, 1000), 330 + scatter(i + 40, 620), 16 + scatter(i + 7, 38)];
    // Colours repeat after 4 lamps and opacities after 3, so a pair of both comes back only after
    // 12. Lamp 5 gets the second colour and 0.16 + 2 * 0.08 = 0.32.
    const colour = ['#ffd27a', '#ff9a6a', '#ffe9b0', '#8fd8e8'][i % 4];
    return `<circle cx="${x}" cy="${y}" r="${r}" fill="${colour}" fill-opacity="${0.16 + (i % 3) * 0.08}"/>`;
  };
  // Painted from back to front: the wall with its glow, the round window, the lamps, then the
  // floor, and last the bags in front of all. The bars of the window share its centre (500, 620)
  // and are 940 long, twice its radius of 470, so they end just at its rim. Whoever moves the
  // window must move the bars and the halo too.
  return picture(1000, 1666, [
    `<defs>${gradient('a', '#2f2a5e', '#c8607a')}${gradient('f', '#8a4a5a', '#4a2548')}</defs><rect width="1000" height="1666" fill="url(#a)"/>`,
    halo(500, 620, 620, 620, '#ffb070', 0.75),
    '<circle cx="500" cy="620" r="470" fill="#ffd9a0" opacity=".22"/><path d="M30 620h940M500 150v940" stroke="#3b2350" stroke-width="26" opacity=".35"/>',
    repeat(44, lamp),
    `<path d="M0 1250h1000v416H0z" fill="url(#f)"/>${halo(500, 1330, 560, 130, '#ffb070', 0.5)}`,
    bag(76, 300, 1.15) + bag(930, 240, 1.3),
  ]);
}

/** Stretched between its corners; the screen shows through. */
const frame = picture(240, 240, [
  `<defs>${gradient('a', '#59628a', '#252a45')}</defs>`,
  '<path fill-rule="evenodd" d="M64 4h112q60 0 60 60v112q0 60-60 60H64q-60 0-60-60V64Q4 4 64 4zM64 26q-38 0-38 38v112q0 38 38 38h112q38 0 38-38V64q0-38-38-38z" fill="url(#a)"/>',
  `<rect x="4" y="4" width="232" height="232" rx="60" fill="none" stroke="${INK}" stroke-width="7"/><rect x="26" y="26" width="188" height="188" rx="38" fill="none" stroke="${INK}" stroke-width="5"/><rect x="11" y="11" width="218" height="218" rx="53" fill="none" stroke="#a9b4dc" stroke-opacity=".7" stroke-width="4"/>`,
]);

/**
 * Arm, fingers and thumb are separate pictures that have to look like one hand, so they share
 * these three: the fill, the shadow on it and the outline.
 */
const [SKIN, SHADE, EDGE] = ['#fccfa6', '#eda877', '#6b3018'];
/** Palm and wrist; the phone hides most of them. */
const arm = picture(560, 260, [
  `<path d="M50 0q4 120 74 190v70h340V0z" fill="${SKIN}" stroke="${EDGE}" stroke-width="7"/><path d="M80 120h440v26q-220 22-424 0z" fill="${SHADE}" opacity=".7"/>`,
]);
/**
 * The sides run down to y = 94 in a picture only 78 high. The lower outline is cut off with them,
 * so the cloth ends there without a line across it.
 */
const sleeve = picture(420, 78, [
  `<defs>${gradient('s', '#ffa04a', '#d9601c')}</defs>`,
  `<path d="M34 24q176-30 358 0l24 70H10z" fill="url(#s)" stroke="${INK}" stroke-width="7" stroke-linejoin="round"/><path d="M32 44q180-30 362 0" fill="none" stroke="#fff3d6" stroke-width="14"/>`,
]);
/** They come round the phone's left edge. */
const fingers = picture(90, 330, [
  repeat(4, (i) => {
    // The fingers start at 5, 85, 165 and 245 and are 72 high, which leaves 8 between them and
    // ends the last at 317 of 330. The list needs as many lengths as repeat makes fingers; one too
    // few would write NaN into the paths.
    const [y, length] = [5 + 80 * i, [64, 74, 72, 62][i]];
    // Shadow and gleam are measured from the length, so they follow the tip of a longer or shorter
    // finger. For the second, 74 long, the tip is at x = 79, the shadow under it ends at 64 and
    // the gleam begins at 58.
    return `<rect x="5" y="${y}" width="${length}" height="72" rx="32" fill="${SKIN}" stroke="${EDGE}" stroke-width="6"/><path d="M14 ${y + 58}q22 10 ${length - 24}-2" fill="none" stroke="${SHADE}" stroke-width="8" stroke-linecap="round"/><path d="M${length - 16} ${y + 20}q10 14 2 28" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".8"/>`;
  }),
]);
/** Its ball lies over the phone's lower corner and runs on into the palm, without an edge between them. */
const THUMB = 'M85 482C160 462 250 370 246 250 244 170 224 120 212 66 204 4 150 6 150 66 150 140 158 200 164 262 166 330 150 404 96 414';
/**
 * The same curve is used twice. The first time it is closed across the palm and filled without a
 * stroke; the second time it stays open and is only stroked. Hence the outline follows the thumb
 * but draws nothing where the skin has to run on. The shadow lies between the two, so the outline
 * covers its edge.
 */
const thumb = picture(270, 490, [
  `<path d="${THUMB}L10 440V482z" fill="${SKIN}"/><path d="M232 250q6 120-130 212" fill="none" stroke="${SHADE}" stroke-width="16" stroke-linecap="round"/>`,
  `<path d="${THUMB}q-40 6-66 2" fill="none" stroke="${EDGE}" stroke-width="7" stroke-linecap="round"/>`,
  `<path d="M160 62q0-36 22-38 20 2 24 34-2 22-24 24-20-2-22-20z" fill="#ffeedd" stroke="${EDGE}" stroke-opacity=".55" stroke-width="4"/><path d="M174 168q22 6 42-6" fill="none" stroke="${EDGE}" stroke-opacity=".5" stroke-width="5" stroke-linecap="round"/>`,
]);

/** Who writes stands at its left. */
const stage = picture(640, 236, [
  `<defs>${gradient('a', '#6a55c8', '#f08a7a')}<radialGradient id="l"><stop stop-color="#fff6c8"/><stop offset=".5" stop-color="#ffd98a" stop-opacity=".65"/><stop offset="1" stop-color="#ffb070" stop-opacity="0"/></radialGradient></defs>`,
  '<rect width="640" height="236" fill="url(#a)"/>',
  `<g fill="#fff" opacity=".16" transform="translate(140 130)">${repeat(14, (i) => `<path d="M0 0l-44-700h88z" transform="rotate(${(i * 180) / 7})"/>`)}</g>`,
  // Roofs of the street.
  '<path d="M250 236v-48l14-4 4-20h70l4 20 14 4v20h30v-40l16-6 36-24 36 24 16 6v40h24v-26l12-4 6-16h58l6 16 12 4v60z" fill="#4a3390" opacity=".45"/>',
  '<circle cx="140" cy="130" r="170" fill="url(#l)"/>',
  repeat(
    12,
    (i) =>
      `<path d="M0-8q2 6 8 8-6 2-8 8-2-6-8-8 6-2 8-8z" transform="translate(${290 + scatter(i, 330)} ${14 + scatter(i + 9, 90)})" fill="#fff" opacity=".6"/>`,
  ),
]);

/**
 * The dark disc sits 4 lower than the light one and shows beneath it as a shadow. The white ring
 * has radius 39, so that it leaves a gap of 2 to the outline, which reaches inwards to 42.5.
 */
const face = picture(100, 100, [
  `<defs>${gradient('a', '#fff6da', '#ffd08a')}</defs><circle cx="50" cy="53" r="45" fill="${INK}" opacity=".3"/><circle cx="50" cy="49" r="45" fill="url(#a)" stroke="${INK}" stroke-width="5"/><circle cx="50" cy="49" r="39" fill="none" stroke="#fff" stroke-width="3" opacity=".8"/>`,
]);
/**
 * Two strokes on one circle: the pale one is 11 wide, the orange one over it 6, so 2.5 of glow
 * remains on either side. Neither is filled, and what lies beneath shows through the middle.
 */
const ring = picture(112, 112, [
  '<circle cx="56" cy="55" r="50" fill="none" stroke="#fff3b0" stroke-width="11" opacity=".7"/><circle cx="56" cy="55" r="50" fill="none" stroke="#ff7a3c" stroke-width="6"/>',
]);

/**
 * The body of the closed letter, from (14, 28) to (98, 84). The open one below keeps the same
 * sides and the same bottom, so the picture does not jump when one replaces the other.
 */
const SHEET = 'M14 28h84v56H14z';
/**
 * The list of paints gives the gradients their names by position: cream is a, red is b. Reordering
 * it would swap the colours of paper and seal. The seal's arc ends 0.1 beside its start, because
 * SVG leaves out an arc whose two ends coincide.
 */
const unread = svg(
  112,
  96,
  ['cream', 'red'],
  `${shape('url(#a)', PAINTS.cream[2], SHEET, 5)}${shape('#fff8e6', PAINTS.cream[2], 'M14 28h84L56 62z', 5)}${shape('url(#b)', PAINTS.red[2], 'M56 44a13 13 0 1 0 .1 0z', 4)}`,
);
/**
 * The order makes the letter stick out of its envelope: first the raised back, then the sheet with
 * its tick, and last the front, which covers the sheet's lower corners. The tick is stroked twice,
 * 13 wide in dark and 7 wide in light, which leaves an outline of 3 around it.
 */
const read = svg(
  112,
  96,
  ['cream', 'green'],
  `${shape('#d9b98a', PAINTS.cream[2], 'M14 40L56 8l42 32v44H14z', 5)}${shape('#fffdf3', PAINTS.cream[2], 'M26 22h60v46H26z', 4)}<path d="M42 40l11 12 20-24" fill="none" stroke="${PAINTS.green[2]}" stroke-width="13" stroke-linecap="round" stroke-linejoin="round"/><path d="M42 40l11 12 20-24" fill="none" stroke="#6fd04e" stroke-width="7" stroke-linecap="round" stroke-linejoin="round"/>${shape('url(#a)', PAINTS.cream[2], 'M14 44l42 28 42-28v40H14z', 5)}`,
);

/** Before anybody is chosen: two bubbles talk to each other. */
const talk = picture(460, 360, [
  `<defs>${gradient('a', '#ffffff', '#ffe9c0')}${gradient('b', '#d9f7b2', '#8fd06a')}</defs>`,
  halo(230, 180, 230, 180, '#fff3c0', 0.9),
  path('M60 40h220q36 0 36 36v70q0 36-36 36H140l-54 44 8-44H60q-36 0-36-36V76q0-36 36-36z', 'url(#a)', 7),
  path('M236 166h150q34 0 34 34v58q0 34-34 34h-4l10 42-56-42H236q-34 0-34-34v-58q0-34 34-34z', 'url(#b)', 7),
  disc(100, 100, 9, INK, 0) + disc(200, 100, 9, INK, 0) + stroke('M124 126q26 24 52 0', INK, 8),
  `<path d="M311 262q-48-28-38-54 14-22 38 2 24-24 38-2 10 26-38 54z" fill="#ff6f8f" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/>`,
  stroke('M60 62q6-8 20-8h60', '#fff', 8),
  ...[
    [30, 280, 1.5],
    [400, 80, 2],
    [350, 30, 1.2],
  ].map(
    ([x, y, size]) =>
      `<path d="M0-12q3 9 12 12-9 3-12 12-3-9-12-12 9-3 12-12z" transform="translate(${x} ${y}) scale(${size})" fill="#fff"/>`,
  ),
]);

/**
 * The path is not closed, so its right side from (32, 30) up to (32, 4) is filled but has no
 * stroke. There it can join a bubble of the same fill without a seam.
 */
const tail = (fill: string): string =>
  picture(34, 34, [`<path d="M32 4Q20 20 3 22q14 10 29 8" fill="${fill}" stroke="#e2c291" stroke-width="3" stroke-linejoin="round"/>`]);

/**
 * The keys are the file names, so renaming one moves its picture. The evening and the tail are
 * drawn anew on a call; the others were drawn once when the module was loaded.
 */
export const phonePictures = (): Record<string, string> =>
  Object.fromEntries(
    Object.entries({
      evening: evening(),
      frame,
      arm,
      sleeve,
      fingers,
      thumb,
      stage,
      face,
      ring,
      unread,
      read,
      talk,
      tail: tail('#fffaf0'),
    }).map(([name, drawn]) => [`images/uis/message/${name}`, drawn]),
  );
