// The basketball park at night: town and fence behind the court, the basket, and the board with the score.
import { box, disc, halo, path, picture, repeat, scatter, stroke } from './scenery';
import { PAINTS, shape, svg, word } from './svg';

/**
 * A house takes its front from `i % 4` and its roof block from `(i + 1) % 4`, so the block never
 * has the colour of the wall below it. Both remainders count on four entries here.
 */
const WALLS = ['#3d2f66', '#4a3677', '#352a5c', '#54407f'];

/** A house with windows, some of them lit. */
function house(i: number): string {
  // Houses stand 108 apart but are 112 wide, so neighbours overlap by 4 and no sky shows between
  // them. House 0 starts at -30 and house 7 ends at 838, which covers the 750 of the picture.
  const [x, width, top] = [i * 108 - 30, 112, 560 + scatter(i, 260)];
  // Three columns by six rows: window 17 falls in column 2, row 5, at `x + 74`, `top + 290`.
  const windows = repeat(18, (j) => {
    // This picks one of the four opacities, so it has to be a whole number from 0 to 3; 0 also
    // means a dark window. Steps of 31 keep the seeds of two houses apart, as a house uses only
    // 18: house 0 has 0 to 17, house 1 has 31 to 48.
    const glow = scatter(i * 31 + j, 4);
    return `<rect x="${x + 18 + (j % 3) * 28}" y="${top + 30 + Math.floor(j / 3) * 52}" width="19" height="28" rx="4" fill="${glow ? '#ffd77a' : '#241c48'}" fill-opacity="${[0.7, 0.95, 0.55, 0.25][glow]}"/>`;
  });
  // Houses 0, 3 and 6 get a pole with a red light, the others a square block. The roof comes
  // before the wall in the string, so the wall hides its foot.
  const roof =
    i % 3
      ? path(`M${x + 24} ${top}v-34h34v34`, WALLS[(i + 1) % 4])
      : stroke(`M${x + 56} ${top}v-64`, '#291405', 7) + disc(x + 56, top - 66, 8, '#ff6a4a', 4);
  return roof + box(x, top, width, 900, WALLS[i % 4], 6, 6) + windows;
}

/**
 * `x` is the middle of the mast. The lamp box reaches down to 512 and is painted after the pole,
 * which starts at 500, so the joint stays hidden.
 */
const mast = (x: number): string =>
  `${halo(x, 470, 190, 170, '#fff3b0', 0.55)}${path(`M${x - 9} 1340V500h18v840z`, '#6f6a8f')}${box(x - 74, 428, 148, 84, '#4a4570', 14, 7)}${repeat(6, (i) => disc(x - 44 + (i % 3) * 44, 452 + Math.floor(i / 3) * 36, 14, '#fffbe0', 4))}`;

/** Wire in diamonds between posts. */
const fence = (): string => {
  // Each wire runs 500 sideways, so the row starts well left of the picture, at -620, to fill the
  // left edge at every height. The clip cuts off what sticks out.
  const wire = repeat(40, (i) => `M${i * 50 - 620} 1350l500-500M${i * 50 - 620} 850l500 500`);
  return `<clipPath id="f"><path d="M0 880h750v470H0z"/></clipPath><g clip-path="url(#f)">${stroke(wire, '#1d1638', 9, 0.55)}${stroke(wire, '#c9c4e6', 4, 0.9)}</g>${repeat(4, (i) => path(`M${i * 240 + 6} 1350V862h18v488z`, '#8d86b5'))}${path('M-10 866h770v20H-10z', '#a9a2cf')}`;
};

/**
 * The outline is divided by `size` because the scaling multiplies it again: at 1.3 it is about 4.6
 * before and 6 after.
 */
const bush = (x: number, size: number): string =>
  path('M-90 0q-30-50 16-70 0-46 46-42 26-36 60 0 48-8 46 42 44 20 12 70z', '#2f6a58', 6 / size, `translate(${x} 1350) scale(${size})`);

/**
 * The order of the list is the order of painting, from the sky to the fence, which must stay last
 * to stand before the bushes.
 */
const town = (): string =>
  picture(750, 1666, [
    '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#171540"/><stop offset=".55" stop-color="#4c2f74"/><stop offset="1" stop-color="#b0587a"/></linearGradient><rect width="750" height="1666" fill="url(#a)"/>',
    repeat(50, (i) => `<circle cx="${scatter(i, 750)}" cy="${scatter(i, 620)}" r="${1.5 + (i % 3)}" fill="#fff" fill-opacity=".75"/>`),
    `${halo(610, 330, 150, 150, '#fff3c0', 0.6)}${disc(610, 330, 62, '#fff3c8', 0)}<circle cx="588" cy="312" r="11" fill="#e8d49a"/><circle cx="628" cy="350" r="15" fill="#e8d49a"/>`,
    repeat(8, house),
    mast(132) + mast(618),
    [60, 250, 470, 690].map((x, i) => bush(x, 1.1 + 0.2 * (i % 2))).join(''),
    fence(),
  ]);

const floor = (): string =>
  picture(750, 332, [
    '<linearGradient id="a" x2="0" y2="1"><stop stop-color="#f08a4e"/><stop offset="1" stop-color="#b8492c"/></linearGradient><rect width="750" height="332" fill="url(#a)"/>',
    '<path d="M226 16h298l90 316H136z" fill="#3f7fc8"/>',
    stroke('M226 20L136 332M524 20l90 312M226 128q149 96 298 0M375 20v20', '#fff6e0', 11),
    '<path d="M0 40h750" stroke="#fff" stroke-opacity=".18" stroke-width="18"/>',
    path('M-10 0h770v20H-10z', '#fff6e0', 6),
  ]);

/** The board is seen from the side of the court, whole; the ring stands out from it. */
const rim = (): string =>
  picture(190, 170, [
    path('M4 8h14v114H4z', '#8d86b5', 4),
    path('M17 6L62 20v84L17 122z', '#fffaf0', 5),
    `<path d="M24 17l31 10v69l-31 12z" fill="none" stroke="#e4553d" stroke-width="5" stroke-linejoin="round"/><path d="M31 54l17 2v28l-17 6z" fill="none" stroke="#e4553d" stroke-width="5" stroke-linejoin="round"/>`,
    path('M17 102h20v16H17z', '#b53a1c', 4),
    stroke('M25 115a79 14 0 0 1 158 0', '#291405', 14) + stroke('M25 115a79 14 0 0 1 158 0', '#d0491f', 7),
  ]);

/**
 * The dark panel is left blank: only the heading is drawn here, no digits.
 */
const score = svg(
  360,
  270,
  ['orange', 'dark'],
  `<path d="M70 0v46M290 0v46" stroke="#291405" stroke-width="11"/><rect x="6" y="38" width="348" height="226" rx="30" fill="url(#a)" stroke="#291405" stroke-width="8"/><rect x="30" y="92" width="300" height="148" rx="18" fill="#1c1836" stroke="#291405" stroke-width="7"/><path d="M44 108h272" stroke="#fff" stroke-opacity=".14" stroke-width="10" stroke-linecap="round"/>${word('得 分', 180, 80, 32, '#fff6e0', PAINTS.orange[2], 8)}${[34, 66, 294, 326].map((x) => `<circle cx="${x}" cy="66" r="9" fill="#fffbe0" stroke="#291405" stroke-width="4"/>`).join('')}`,
);

const ball = svg(
  90,
  90,
  ['orange'],
  `<circle cx="45" cy="45" r="41" fill="url(#a)" stroke="#291405" stroke-width="7"/>${shape('none', '#291405', 'M45 5v80M5 45h80M16 17q24 28 0 56M74 17q-24 28 0 56', 5)}<path d="M24 20q8-8 18-9" stroke="#fff" stroke-opacity=".75" stroke-width="6" fill="none" stroke-linecap="round"/>`,
);

/**
 * `rim_front` is the near half of the ring whose far half is in `rim`. Both arcs run from x 25 to
 * 183, at y 30 here and at y 115 there, so the two halves meet when this picture lies 85 below the
 * top of `rim` at the same scale.
 */
export const courtPictures = (): Record<string, string> =>
  Object.fromEntries(
    Object.entries({
      bg: town(),
      floor: floor(),
      rim: rim(),
      rim_front: picture(190, 60, [stroke('M25 30a79 14 0 0 0 158 0', '#291405', 13) + stroke('M25 30a79 14 0 0 0 158 0', '#ff6f35', 7)]),
      score,
      ball,
    }).map(([name, drawn]) => [`images/small_game/basketball/${name}`, drawn]),
  );
