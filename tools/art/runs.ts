// The run through an elite stage, and the automatic battle.
import { BATTLE_SIGNS } from './battleScreens';
import { PAINTS, type PaintName, shape, svg } from './svg';

/**
 * Draws the effects of a quick run and of the automatic battle, and returns them by path. Small
 * functions build the pictures that come in several frames, sizes or colours, and runPictures
 * calls them and adds the single ones. Its keys are full paths without an extension, since not all
 * lie in the same folder.
 */
const RUN = 'images/uis/battle/quick_fight';

/**
 * Fills with #a whatever the paint is, so the callers name that paint first in their list for svg.
 */
const painted = (paint: PaintName, d: string, width = 4): string => shape('url(#a)', PAINTS[paint][2], d, width);

/** The outline of a burst around the middle of a picture. */
function burst(x: number, y: number, radius: number): string {
  const points = Array.from({ length: 24 }, (_, i) => {
    // Odd points lie halfway in; even ones are tips at 1, .9 and .8 of the radius in turn, which
    // makes twelve uneven spikes.
    const reach = radius * (i % 2 ? 0.5 : 1 - (i % 6) * 0.05);
    const turn = (i * Math.PI) / 12;
    // Wider than high by 1.2: radius 142 around x 180 reaches 350, within the 360 of the picture.
    return `${Math.round(x + 1.2 * reach * Math.cos(turn))} ${Math.round(y + reach * Math.sin(turn))}`;
  });
  return `M${points.join('L')}z`;
}

/** Bows of air before the team, further out from frame to frame. */
function dash(frame: number): string {
  const bow = (i: number): string => {
    // In frame 2 the outer bow has half = 90 + 50 + 32 = 172 and top = 90 − 30 − 20 = 40. It would
    // fade to nothing at frame 4.
    const [half, top] = [90 + 50 * i + 16 * frame, 90 - 30 * i - 10 * frame];
    const d = `M${210 - half} ${380 - 20 * i}Q${210 - half * 0.8} ${top} 210 ${top}Q${210 + half * 0.8} ${top} ${210 + half} ${380 - 20 * i}`;
    return `<path d="${d}" fill="none" stroke="#fff6d8" stroke-opacity="${(0.7 - 0.3 * i - 0.1 * frame).toFixed(1)}" stroke-width="${12 - 4 * i}" stroke-linecap="round"/>`;
  };
  return svg(420, 420, [], bow(0) + bow(1));
}

const sword = (transform: string): string =>
  svg(64, 64, ['silver'], `<g transform="${transform}">${painted('silver', BATTLE_SIGNS.sword)}</g>`);

/**
 * The opacity is on the group, so that fill and outline fade as one.
 */
const dome = (paint: PaintName): string =>
  svg(560, 460, [paint], `<g opacity=".35">${painted(paint, 'M10 300a270 290 0 0 1 540 0a270 150 0 0 1-540 0z', 10)}</g>`);

/** With so many heaps of coins on it. */
function chest(heaps: number): string {
  // From 1 to 3 heaps, the middle one first. They also grow, to 19, 22 and 25 high, and the chest
  // painted after them covers their feet.
  const coins = [37, 22, 52]
    .slice(0, heaps)
    .map((x) => shape('url(#b)', PAINTS.gold[2], `M${x - 13} 34a13 ${16 + 3 * heaps} 0 0 1 26 0z`, 3));
  return svg(
    74,
    74,
    ['brown', 'gold'],
    coins.join('') + painted('brown', 'M7 32h60l-4 36H11z') + shape('url(#b)', PAINTS.gold[2], 'M31 40h12v14H31z', 3),
  );
}

/** Four frames side by side. */
function fire(): string {
  // Every second flame is lower but moved down by 4, so its foot stays in place: 64 * .68 + 4 is
  // about 48, like 64 * .75.
  const frame = (i: number): string =>
    `<g transform="translate(${48 * i} ${i % 2 ? 4 : 0}) scale(.75 ${i % 2 ? 0.68 : 0.75})">${painted('orange', BATTLE_SIGNS.flame)}</g>`;
  return svg(192, 48, ['orange'], [0, 1, 2, 3].map(frame).join(''));
}

export function runPictures(): Record<string, string> {
  return {
    ...Object.fromEntries([0, 1, 2].map((i) => [`${RUN}/dash_${i + 1}`, dash(i)])),
    ...Object.fromEntries([1, 2, 3].map((i) => [`images/uis/battle/auto_fight/guaji_0${i}`, chest(i)])),
    'plist/ui/tip_fire': fire(),
    [`${RUN}/speedline`]: svg(12, 360, [], '<path d="M6 0l5 180-5 180-5-180z" fill="#fff" fill-opacity=".8"/>'),
    [`${RUN}/bam`]: svg(
      360,
      300,
      ['orange', 'cream'],
      painted('orange', burst(180, 150, 142), 6) + shape('url(#b)', PAINTS.gold[1], burst(180, 150, 84)),
    ),
    [`${RUN}/halo`]: svg(100, 100, ['gold'], '<circle cx="50" cy="50" r="46" fill="url(#a)" fill-opacity=".55"/>'),
    [`${RUN}/clock`]: svg(64, 64, ['cream'], painted('cream', 'M32 5a27 27 0 1 0 .1 0zM32 32V14M32 32l11 7', 5)),
    [`${RUN}/sword_1`]: sword('scale(1)'),
    [`${RUN}/sword_2`]: sword('matrix(-1 0 0 1 64 0)'),
    [`${RUN}/bg_qiangdi`]: svg(
      1000,
      380,
      ['red'],
      `${shape('#87200f', '#3a0c05', 'M-9 50L1009 8v322L-9 372z', 8)}<path d="M0 76l1000-42v270L0 346z" fill="#e4553d"/>`,
    ),
    'images/battle/com/auto_battle_mask_bg': svg(
      560,
      380,
      [],
      '<ellipse cx="280" cy="190" rx="268" ry="182" fill="#3f9fe8" fill-opacity=".15"/>',
    ),
    'images/battle/com/auto_battle_mask_blue': dome('blue'),
    'images/battle/com/auto_battle_mask_red': dome('red'),
  };
}
