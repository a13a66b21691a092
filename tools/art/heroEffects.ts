// What the special skills and attacks of heroes look like. Everything looks to the right, and begins there where it says so.
import { E_SummonedConfigId } from '../../src/shared/enums';
import {
  arcBlade,
  atlasOfRuns,
  BLOOD,
  bolt,
  burst,
  DUST,
  eased,
  FIRE,
  type Frame,
  faded,
  fades,
  flame,
  flat,
  GOLD,
  glow,
  ICE,
  LIFE,
  line,
  moved,
  n,
  PINK,
  picture,
  ring,
  rising,
  round,
  SLOW,
  smoke,
  soldier,
  spot,
  spread,
  star,
  strip,
  sweep,
} from './brushes';
import { atlasFiles, type Strip } from './monsters';
import { INK } from './scenery';

/**
 * Width and height alike for both summoned creatures, the bomber and the hen; heroEffectFiles
 * passes it to picture for each.
 */
const SUMMONED = 60;
/**
 * A full circle in radians. Angles given to at and arcBlade are in radians, while moved takes
 * degrees, so an angle is multiplied by 180 / Math.PI before it goes there.
 */
const TURN = 2 * Math.PI;
/**
 * One sine swing for each whole turn: 0 at turn 0, 1 at 0.25, -1 at 0.75 and back to 0 at 1.
 * Because it ends where it began, a strip that moves by it can repeat without a jump. That holds
 * for wave(turn * 2) as well, but not for a multiple that isn't whole.
 */
const wave = (turn: number): number => Math.sin(TURN * turn);
/**
 * The leading space is part of the result, so that it can follow a tag name or another attribute
 * directly, as in <g${edge(3)}>. On a group it sets the outline for each child that has no stroke
 * of its own.
 */
const edge = (width = 4): string => ` stroke="${INK}" stroke-width="${width}" stroke-linejoin="round"`;
/**
 * From an angle and a distance to a point around the middle. As y grows downwards in SVG, growing
 * angles go clockwise: at(Math.PI / 2, 10) lies 10 below the middle. The result is a pair, so
 * callers can spread it into the first two arguments of moved or spot.
 */
const at = (angle: number, r: number): [x: number, y: number] => [r * Math.cos(angle), r * Math.sin(angle)];

/**
 * The stems and the beam are one filled shape with a line over it, and the two heads come last to
 * cover the lower ends of the stems. The size scales the width of the line too, so a note at 0.22
 * has a stem of less than one unit.
 */
const note = (colour: string, size: number): string =>
  `<g transform="scale(${size})">${flat('M-6 10V-14l16-4V6', 'none')}${line('M-6 10V-14L10-18V6', colour, 4)}${spot(-10, 11, 5.5, colour)}${spot(6, 7, 5.5, colour)}</g>`;
/**
 * The two halves meet in the notch at 0 -20 and in the tip at 0 34. The white stroke is painted
 * last, as a shine on the left half.
 */
const heart = (colour: string): string =>
  `<path d="M0 34C-50 0-34-40-10-32-3-30 0-22 0-20 0-22 3-30 10-32 34-40 50 0 0 34z" fill="${colour}"${edge()}/>${line('M-20-12q0-10 8-10', '#ffffff', 5, 0.8)}`;
/**
 * The sleeve comes first, so that the hand overlaps its right end; the three lines over the hand
 * part the fingers.
 */
const fist = `<path d="M-46-14h34v28h-34z" fill="#4d7fd8"${edge(5)}/><path d="M-14-26q8-12 34-10 26 0 26 20v20q0 24-26 26-30 2-36-12z" fill="#ffb347"${edge(5)}/>${line('M16-16h26M16 0h28M16 14h26', '#8f3f0c', 4, 0.7)}`;
/**
 * Here the third parameter hides the imported brush glow: within this function glow is the colour
 * of the outlines, not something to call.
 */
const sword = (blade: string, grip: string, glow: string): string =>
  `<path d="M-20-9h52L48 0 32 9h-52z" fill="${blade}" stroke="${glow}" stroke-width="4" stroke-linejoin="round"/>${line('M-18 0h54', '#ffffff', 3, 0.7)}<path d="M-26-20h8v40h-8zM-46-5h20V5h-20z" fill="${grip}" stroke="${glow}" stroke-width="3"/>`;
/**
 * The bulge points right, the way it flies. The light line follows the outer curve a little inside
 * it, so it needs changing together with the shape.
 */
const crescent = (light: string, middle: string): string =>
  flat('M-34-42Q52-34 44 4 36 42-34 42 18 26 16 0 14-26-34-42z', middle) + line('M-14-38Q44-28 38 4 32 30-12 39', light, 4);
/**
 * Each arm starts at its own angle from round, and a turn of 1 carries the whole figure once
 * around. A negative turn spins it the other way, which is how hole uses it.
 */
const spiral = (turn: number, arms: number, colour: string, width: number): string =>
  round(arms, (angle) => {
    // Nine points make an arm: each lies 0.32 radians further round and 4.6 further out than the
    // last. The first is at distance 8 and the ninth at 8 + 8 * 4.6 = 44.8, after bending through
    // 2.56 radians.
    const path = Array.from({ length: 9 }, (_, i) =>
      at(angle + TURN * turn + i * 0.32, 8 + i * 4.6)
        .map(n)
        .join(' '),
    );
    return line(`M${path.join('L')}`, colour, width, 0.9);
  });
/** A whirling funnel. Its left end stands on the ground. */
function column(turn: number, light: string, middle: string, dark: string): string {
  // Each ring is x, y and radius. From left to right x goes from -44 to 38 and the radius from 7
  // to 42, which gives the funnel its shape. The i / 9 delays the sway from ring to ring, so the
  // column bends like a snake instead of moving up and down as one piece.
  const rings = Array.from({ length: 11 }, (_, i) => [-44 + i * 8.2, 4 * wave(turn + i / 9), 7 + i * 3.5]);
  // One edge of the funnel, left to right: sign 1 gives the lower edge and -1 the upper. The 0.92
  // keeps the body slightly inside the winds that are drawn around it.
  const side = (sign: number): string[] => rings.map(([x, y, r]) => `${n(x)} ${n(y + sign * r * 0.92)}`);
  // The second edge is reversed so that the outline runs out along the bottom and back along the
  // top. Without that the path would cross itself.
  const body = flat(`M${[...side(1), ...side(-1).reverse()].join('L')}z`, dark, 0.55);
  const winds = rings.map(([x, y, r], i) => {
    // A whole turn per cycle keeps the loop closed. The 2.1 radians between neighbouring rings put
    // their gaps in different places, so that no straight seam runs through the funnel.
    const from = TURN * turn + i * 2.1;
    // The broad band covers 4.2 of the 6.28 radians, so a gap is left that shows the turning. The
    // light band lies within it, from 1.6 to 4 radians after the same start, and so moves with it.
    const wind = flat(arcBlade(10, 5.5, from, from + 4.2), middle, 0.95) + flat(arcBlade(10, 2.6, from + 1.6, from + 4), light);
    // The winds are drawn on a circle of radius 10 and then stretched into a narrow upright
    // ellipse. For the last ring, i = 10, the factors are 0.95 across and 42 / 10 = 4.2 along y,
    // so its height matches the radius in rings.
    return `<g transform="translate(${n(x)} ${n(y)}) scale(${(0.55 + i * 0.04).toFixed(2)} ${(r / 10).toFixed(2)})">${wind}</g>`;
  });
  // The body goes first and the winds over it, with the wider rings on the right covering the
  // narrower ones before them.
  return body + winds.join('');
}

/**
 * Keys are paths below plist, and heroEffectFiles hands each strip to atlasFiles under that path,
 * so renaming a key renames the files. A strip takes a size, a function that draws the picture for
 * a given turn, and in places a number of frames. The drawing depends on turn alone, so frames can
 * be made in any order.
 */
const ANIMATIONS: Readonly<Record<string, Strip>> = {
  'com/wave_knife': strip([130, 160], sweep(ICE), 10),
  'com/wave_archer': strip([150, 110], (turn) => {
    // The leading blade travels from -44 towards 26 while the strip runs.
    const x = -44 + 70 * turn;
    // Each blade follows 12 behind the one before and is a fifth of the full size smaller. At the
    // start the scales are 0.5, 0.4 and 0.3; towards the end they near 0.8, 0.64 and 0.48.
    const blades = [0, 1, 2]
      .map((i) => moved(x - 12 * i, 0, crescent('#ffffff', '#ffd35a'), 0, (0.5 + 0.3 * turn) * (1 - 0.2 * i)))
      .join('');
    // The opacity sits on the group, so the three blades fade as one picture and don't show
    // through each other where they overlap.
    return `<g opacity="${n(fades(turn, 0.6))}">${blades}</g>`;
  }),
  // Its first ten frames are an opening.
  'hero/an_tu_sheng/meng_jing_qie': strip(
    250,
    (turn) => {
      // Reaches 1 at turn 0.625, which is 10 of the 16 frames. The opening ends there, and the
      // size stays put afterwards.
      const grown = Math.min(1, turn * 1.6);
      // Stays 0 during the opening, then runs from 0 towards 1 over the remaining 0.375 of the
      // strip. The three numbers 1.6, 0.625 and 0.375 belong together, and also depend on the 16
      // frames.
      const beat = Math.max(0, turn - 0.625) / 0.375;
      // A quarter of a sine, so the circle grows fast and settles gently at 46. Half grown it
      // already measures 46 * 0.707, about 32.5.
      const r = 46 * Math.sin((Math.PI / 2) * grown);
      // Even and odd sparkles are half a swing apart, so one set swells to full size while the
      // other shrinks to half. As beat is 0 in the opening, they all wait at 0.75.
      const sparkles = round(8, (angle, i) => {
        const [x, y] = at(angle, r * (i % 2 ? 0.82 : 0.55));
        return moved(x, y, flat(star(4, 4, 1.2), '#fff3b0', 0.9), 0, 0.75 + 0.25 * wave(beat + i / 2));
      });
      // Scaled by grown alone, so it grows evenly while the circle slows down.
      const moon = moved(0, 0, flat('M8-22A24 24 0 1 0 20 16 20 20 0 1 1 8-22z', '#ffe9a0', 0.5), 0, grown * 0.6);
      // It is shown one and a half times as large as its area.
      return moved(0, 0, glow(r, '#a88cff', 0.7, true) + ring(r, 0.9, '#f0e8ff', 0.9) + sparkles + moon, 0, 0.72);
    },
    16,
  ),
  'hero/bei_duo_fen/play_music': strip(
    180,
    (turn) => {
      // The five colours match the five notes; more notes would need more colours, or the index
      // would find none. Each note swings up to 20 degrees either way, a fifth of a cycle after
      // its neighbour.
      const notes = round(5, (angle, i) => {
        const [x, y] = at(angle, 12 + 30 * turn);
        return moved(x, y - 8 * turn, note(['#ff9ac6', '#ffe06a', '#8fe05a', '#7fd8ff', '#c8b6ff'][i], 0.7), 20 * wave(turn + i / 5));
      });
      // The golden spread is painted first and stays outside the group, so only the notes take
      // this opacity.
      return `${spread(GOLD)(turn)}<g opacity="${n(fades(turn, 0.6))}">${notes}</g>`;
    },
    SLOW,
  ),
  // Shown at 1.6 times the size of its area.
  'hero/cao_cao/zhen_di_tie_quan': strip(
    320,
    (turn) => {
      // The cracks start at 0.3 of their length and are fully open at turn 0.175. The limit of 29
      // allows for the enlargement: 29 * 1.6 is about 46, still inside the 50 from the middle to
      // the edge.
      const far = 29 * Math.min(1, 0.3 + turn * 4);
      const cracks = round(9, (angle, i) => {
        // Four points along a crack, of which the last lies at 0.8 of the length for odd cracks
        // and at the full length for even ones. The bends come from sines of i and k instead of
        // random numbers, so a crack keeps its shape from frame to frame and only gets longer.
        const bends = [0.15, 0.4, 0.65, i % 2 ? 0.8 : 1].map((share, k) => at(angle + 0.14 * Math.sin(i * 3 + k * 2.2), far * share));
        const path = `M${bends.map((one) => one.map(n).join(' ')).join('L')}`;
        // The same path twice: a broad dark line, then a thin bright one inside it, so that the
        // crack seems to glow from within.
        return line(path, '#3a2210', 1.3, 0.8) + line(path, '#ffb02e', 0.5);
      });
      // Even stones fly out to 28 and odd ones to 20, each tumbling through 120 degrees on the
      // way. The added 0.2 radians keep them off the rays that the cracks start from.
      const stones = round(12, (angle, i) =>
        moved(...at(angle + 0.2, (i % 2 ? 20 : 28) * eased(turn)), flat('M-5 4l3-9 7 2 2 7z', DUST[i % 3]), i * 40 + 120 * turn, 0.22),
      );
      // Only the glow, cracks and stones share the common fade. The spread is added outside it,
      // scaled by 0.66 to stay inside the enlarged area.
      return faded(fades(turn), glow(16, '#ffd35a', 1 - turn) + cracks + stones) + moved(0, 0, spread(GOLD)(turn), 0, 0.66);
    },
    12,
  ),
  'hero/da_er_wen/darwin_bomb': strip([180, 120], (turn) => burst(LIFE)(turn) + spread(LIFE)(turn), SLOW),
  'hero/da_ji/ball_destroy': strip(
    150,
    (turn) => {
      // Hearts move from 14 towards 44 from the middle and stay upright, since moved gets 0 as the
      // angle.
      const hearts = round(6, (angle) => moved(...at(angle, 14 + 30 * turn), heart('#ff5a9a'), 0, 0.24));
      return `${burst(PINK)(turn)}<g opacity="${n(fades(turn))}">${hearts}</g>`;
    },
    SLOW,
  ),
  'hero/fan_gao/fan_gao_ling_yu': strip(
    [240, 180],
    (turn) => {
      const colours = ['#8fd0ff', '#ffe06a', '#3f7fd8', '#d8f0ff'];
      // Five rings of four strokes each. Adding k radians to the angle turns the rings against
      // each other, so the gaps don't line up.
      const strokes = [12, 19, 26, 33, 39].map((r, k) =>
        round(4, (angle) => {
          // A quarter turn per cycle is enough: the four strokes of a ring are alike and a quarter
          // apart, so at the end each stands where the next one began.
          const from = angle + k + (TURN / 4) * turn;
          // A stroke covers 1.15 of the 1.57 radians it has, leaving the dark ground visible
          // between strokes. There are four colours for five rings, so the outermost takes the
          // first colour again.
          return flat(arcBlade(r, 3.4, from, from + 1.15), colours[k % 4], 0.9);
        }),
      );
      return spot(0, 0, 40, '#16327a', ' fill-opacity=".6"') + strokes.join('') + glow(12, '#ffe06a') + spot(0, 0, 4, '#fffbe0');
    },
    SLOW,
  ),
  'hero/fu_er_mo_si/magnifier_light': strip(90, (turn) => {
    // Swells and shrinks by 15 percent around 1. Both stars use it, while the white core keeps its
    // size.
    const beat = 1 + 0.15 * wave(turn);
    return flat(star(8, 44 * beat, 12, turn), '#ffe06a', 0.6) + flat(star(4, 36 * beat, 8), '#ffffff') + spot(0, 0, 13, '#ffffff');
  }),
  'hero/li_bai/li_bai_lighting': strip([110, 130], (turn) =>
    [-30, 0, 30]
      .map(
        (x, i) => `<g opacity="${n(0.5 + 0.5 * wave(turn * 2 + i / 3))}">${moved(x, 0, bolt(ICE, i + Math.floor(turn * 8)), 0, 0.7)}</g>`,
      )
      .join(''),
  ),
  'hero/lv_bu/xuan_feng_zhan': strip(260, (turn) => {
    const blades = round(3, (angle) => {
      // The leading end of the blade; all its layers are measured back from here. With three equal
      // blades a third of a turn closes the loop.
      const head = angle + (TURN / 3) * turn;
      const blade = (width: number, colour: string, opacity: number): string =>
        flat(arcBlade(44, width, head - 1.9, head), colour, opacity);
      // Broad and dark first, narrow and bright last: the widths 17, 10 and 4 share one arc, which
      // gives a hot core with a soft rim. The last, fainter arc runs further in, at 25, and lags
      // behind the head.
      return (
        blade(17, '#a3200f', 0.35) +
        blade(10, '#ff6a3c', 0.85) +
        blade(4, '#fff3d8', 1) +
        flat(arcBlade(25, 2.5, head - 2.6, head - 1.4), '#ffd0c4', 0.7)
      );
    });
    // The hero himself is not drawn meanwhile: he turns too fast to be seen.
    const whirl = moved(0, 0, column(turn, '#f2d9ff', '#a868e6', '#5a2c8e'), -90, 0.34);
    // The column is painted last so that it stands over the blades. It was turned by -90 degrees,
    // which brings its narrow left end to the bottom.
    return glow(43, '#f2583e', 0.3, true) + blades + whirl;
  }),
  'hero/ne_zha/huo_yan_xuan_feng': strip([180, 120], (turn) => column(turn, '#fff3b0', '#ff8a2e', '#c23a14'), 12),
  'hero/nv_wa/shui_liu': strip([160, 140], (turn) => column(turn, '#ffffff', '#5ab8f2', '#1d6fc0')),
  'hero/niu_dun/yin_li_zhen_new': strip(
    320,
    (turn) => {
      const apple = `<path d="M0-12q-16-8-16 8t16 18q16-2 16-18T0-12z" fill="#e4553d"${edge(3)}/>${line('M0-12q2-8 8-10', '#5a3a24', 3)}`;
      // The three rings shrink towards the middle, a third of a cycle apart. Radius and opacity
      // come from the same phase: at 0 a ring is 46 wide and invisible, at 0.5 it is 23 wide and
      // half visible. So its jump from the middle back to the rim can't be seen.
      return (
        glow(48, '#6a4ce0', 0.65, true) +
        ring(48, 0.6, '#d8ccff') +
        [0, 1, 2].map((i) => ring(46 * (1 - ((turn + i / 3) % 1)), 0.9, '#b9a3ff', (turn + i / 3) % 1)).join('') +
        moved(0, 2 * wave(turn), apple, 0, 0.3)
      );
    },
    12,
  ),
  // Its first three frames are an opening.
  'hero/nv_wa/shui_zhao': strip(
    180,
    (turn) => {
      // Starts at 0.55 of 46, about 25, and is full at turn 0.225. With 12 frames the fourth, at 3
      // / 12 = 0.25, is the first of full size.
      const r = 46 * Math.min(1, 0.55 + turn * 2);
      // The drops ride at 0.9 of the current radius, so they move outwards with the bubble; their
      // sizes alternate between 3 and 5.
      const drops = round(6, (angle, i) =>
        spot(...at(angle + (TURN / 6) * turn, r * 0.9), 3 + (i % 2) * 2, '#ffffff', ' fill-opacity=".8"'),
      );
      return `${spot(0, 0, r, '#5ab8f2', ' fill-opacity=".3" stroke="#c2efff" stroke-width="4"')}${line('M-28-16Q-18-34 2-36', '#ffffff', 5, 0.8)}${drops}`;
    },
    12,
  ),
  'hero/pan_gu/po_mie_zhi_ren': strip(
    [220, 130],
    (turn) => {
      // The cut is complete at turn 0.4; after that only the fading goes on.
      const reach = Math.min(1, turn * 2.5);
      // The tail stays at -50 while the tip runs to 48, and both curves bend halfway between them.
      // At turn 0.2 reach is 0.5, so the tip is at -1 and the bends at -25. The spaces before 0
      // and 14 must stay, or those digits would join the number before them; before -26 the minus
      // sign parts them.
      const cut = `M-50 0Q${n(-50 + 50 * reach)}-26 ${n(-50 + 98 * reach)} 0 ${n(-50 + 50 * reach)} 14-50 0z`;
      return flat(cut, '#e9502b', fades(turn)) + moved(-6, 0, flat(cut, '#fff3b0', fades(turn)), 0, 0.8) + sweep(BLOOD)(turn);
    },
    SLOW,
  ),
  'hero/suo_er/lei_dian': strip([80, 200], (turn) => `<g opacity="${n(fades(turn))}">${bolt(GOLD, turn * 6)}</g>`, 12),
  // Shown at 1.6 times the size of its area.
  'hero/zhou_si/yin_yue_kuang_chao': strip(
    240,
    (turn) => {
      // An even number of bars, so the two colours alternate all the way round without two alike
      // meeting.
      const bars = round(28, (angle, i) => {
        // Between 0.5 and 7.5, so a bar never vanishes. Two swings fit in a cycle, which keeps the
        // loop closed.
        const loud = 4 + 3.5 * wave(turn * 2 + i * 0.31);
        // The outer end is fixed at 30 and the inner one moves, so the bars grow inwards and never
        // leave the ring at 32.
        return moved(0, 0, line(`M${n(30 - loud)} 0H30`, i % 2 ? '#ffe06a' : '#f0e8ff', 1.6), (angle * 180) / Math.PI);
      });
      // Four equal notes, so a quarter turn brings each to the place of the next.
      const notes = round(4, (angle) => moved(...at(angle + (TURN / 4) * turn, 15), note('#ffffff', 0.22)));
      return glow(32, '#8a3ce0', 0.85, true) + ring(32, 0.8, '#e9dcff') + bars + notes + moved(0, 0, bolt(GOLD, turn * 4), 0, 0.16);
    },
    SLOW,
  ),
};

/**
 * Stands apart from ANIMATIONS because heroEffectFiles packs it with atlasOfRuns, under the run
 * name zhi_liao.
 */
const holyLight = strip(
  240,
  (turn) => {
    const crosses = rising((size) => moved(0, 0, flat('M-4-12h8v8h8v8h-8v8h-8v-8h-8v-8h8z', '#fff6c0'), 0, size * 0.5))(turn);
    // The outer ring stands still while the inner one breathes between 39 and 43. The crosses come
    // last and are drawn at 0.8, over both rings.
    return (
      glow(48, '#ffe06a', 0.55, true) +
      ring(48, 1, '#fffbe0') +
      ring(41 + 2 * wave(turn), 0.6, '#ffffff', 0.8) +
      moved(0, 0, crosses, 0, 0.8)
    );
  },
  SLOW,
);

/** It grows while it waits to fall. */
const STAFF: Readonly<Record<string, Strip>> = {
  gjqj: strip(
    [70, 220],
    (turn) => {
      // Goes from 46 up to -46 by turn 0.625 and then stays. The foot is fixed at 48, so the staff
      // grows upwards only.
      const top = 46 - 92 * Math.min(1, turn * 1.6);
      // The upper band is placed by top and moves with it; the lower one has fixed numbers and
      // stays at the foot.
      return `<path d="M-12 ${n(top)}h24V48h-24z" fill="#e4553d"${edge(3)}/><path d="M-16 ${n(top - 2)}h32v10h-32zM-16 40h32v9h-32z" fill="#ffd35a"${edge(3)}/>`;
    },
    28,
  ),
  zha_di: strip(
    [260, 90],
    (turn) => {
      const staff = `<path d="M-49-10h94v20h-94z" fill="#e4553d"${edge(2)}/><path d="M-50-14h9v28h-9zM38-14h10v28h-10z" fill="#ffd35a"${edge(2)}/>`;
      const dust = [-30, 0, 30].map((x) => moved(x, 0, smoke(DUST, 26)(turn), 0, 0.6)).join('');
      // The dust lies behind the staff and outside its group, so it follows the timing of smoke
      // and not this fade.
      return `${dust}<g opacity="${n(fades(turn, 0.6))}">${staff}</g>`;
    },
    14,
  ),
};

/** Shown at twice the size of its area. */
const hole =
  (colour: string, light: string): Frame =>
  (turn) => {
    // The same four arms twice, broad in one colour and thin in a lighter one. The thin set is
    // 0.12 of a turn ahead in the direction of the spin, so it looks like a bright edge.
    const arms = moved(0, 0, spiral(-turn, 4, colour, 4) + spiral(-turn - 0.12, 4, light, 1.5), 0, 0.95);
    // From the outside in: a faint disc, a darker one over it, the arms, and the black core last
    // to hide where the arms begin.
    const disc =
      spot(0, 0, 46, colour, ' fill-opacity=".25"') + spot(0, 0, 30, '#160c2a', ' fill-opacity=".75"') + arms + spot(0, 0, 10, '#000000');
    // Opens from a fifth of its size to the whole at turn 0.267, about five of the 18 or 19
    // frames. The factor 0.5 makes up for being shown twice as large.
    return moved(0, 0, disc, 0, 0.5 * Math.min(1, turn * 3 + 0.2));
  };
/** Shown at two and a half times the size of its area, which begins in the middle. */
const iceSword =
  (blade: string, glow: string): Frame =>
  (turn) => {
    // Three sparkles along the blade on alternating sides. The factor goes from 0.2 to 1, so they
    // drift between about 5 and 24 from its middle line, each a third of a cycle apart.
    const sparkles = [0, 1, 2].map((i) =>
      moved(-10 + 22 * i, (i % 2 ? -24 : 24) * (0.6 + 0.4 * wave(turn + i / 3)), flat(star(6, 7, 2.5), '#ffffff', 0.9)),
    );
    const sword = `<path d="M-48-5h18v-15h8v12L32-10 48 0 32 10-22 8v12h-8V5h-18z" fill="${blade}" fill-opacity=".85" stroke="${glow}" stroke-width="2.500" stroke-linejoin="round"/>`;
    // The player is not drawn meanwhile: this is he, from above.
    const player = `<g${edge(0.8)}><rect x="-4" y="-9" width="8" height="18" rx="4" fill="#e4553d"/><path d="M0-7L10-1M0 7l10-6" stroke-width="2.500"/><circle r="5.500" fill="#98482a"/></g>`;
    // Both arcs end at angle 0, where the blade points, and lie on the side of negative angles. So
    // the trail suits a sword that swings clockwise; for the other direction the signs would have
    // to change.
    const wake = flat(arcBlade(40, 24, -1.5, 0), blade, 0.3) + flat(arcBlade(40, 7, -1.9, 0), '#ffffff', 0.6);
    // Scaled by 0.4, against being shown 2.5 times as large, and moved by 22, the sword reaches
    // from about 3 to 41 right of the middle. That keeps the grip at the player and the tip near
    // the wake's radius of 40. The player is painted last and covers the grip.
    return (
      wake +
      moved(22, 0, sword + line('M-18 0H40', '#ffffff', 3, 0.6 + 0.4 * wave(turn)) + sparkles.join(''), 0, 0.4) +
      moved(0, 0, player, 0, 0.7)
    );
  };

const WEAPONS: Readonly<Record<string, Strip>> = {
  'chao_neng_pao_pao_qiang/bubble_boom': strip(110, (turn) => spread(ICE)(turn) + burst(ICE)(turn), 12),
  'chao_neng_pao_pao_qiang/big_bubble_boom': strip(200, (turn) => spread(PINK)(turn) + burst(ICE)(turn), SLOW),
  'chao_neng_pao_pao_qiang/bao_zha_can_liu': strip(160, (turn) => {
    // The bubbles alternate between 18 and 34 from the middle and swell between 4 and 10, one
    // after the other around the circle.
    const foam = round(9, (angle, i) => spot(...at(angle, i % 2 ? 34 : 18), 7 + 3 * wave(turn + i / 9), '#ffffff', ' fill-opacity=".6"'));
    return spot(0, 0, 45, '#7fd8ff', ' fill-opacity=".4"') + foam;
  }),
  // Their first frames are an opening.
  'hei_dong_mo_dao_shu/hei_dong_mo_dao_shu': strip(200, hole('#8a5ae0', '#e9dcff'), 19),
  'hei_dong_mo_dao_shu/hei_dong_mo_dao_shu_top': strip(200, hole('#f2583e', '#ffe06a'), 18),
  'han_bing_jian/han_bing_jian': strip(300, iceSword('#9be4ff', '#1d6fc0')),
  'han_bing_jian/han_bing_jian_final': strip(300, iceSword('#c8b6ff', '#5a3fb0')),
};

const lens = `<circle r="30" fill="#c2efff" fill-opacity=".55" stroke="#f5ab2e" stroke-width="8"/>${line('M-16-8Q-12-18 0-20', '#ffffff', 5)}`;
/**
 * x goes straight into the SVG sweep flags, so it has to be 0 or 1. With 1 the large arc runs down
 * the right side; the two small arcs come back up through the middle, bending to opposite sides
 * because the last one uses 1 - x.
 */
const half = (x: number, fill: string): string =>
  `<path d="M0-44A44 44 0 0 ${x} 0 44 22 22 0 0 ${x} 0 0 22 22 0 0 ${1 - x} 0-44z" fill="${fill}"/>`;
/**
 * The three lowest bits of i choose the lines from top to bottom: a set bit draws a whole line, a
 * clear one two halves with a gap. For i = 5, binary 101, the outer lines are whole and the middle
 * one is broken. The numbers 0 to 7 therefore give eight different signs.
 */
const trigram = (i: number): string =>
  [0, 1, 2].map((k) => ((i >> k) & 1 ? `M-9 ${-5 + k * 5}H9` : `M-9 ${-5 + k * 5}H-2M2 ${-5 + k * 5}H9`)).join('');
/**
 * The flood fills the filter's area with the colour, and the composite keeps it only where inner
 * has painted something, so any drawing becomes a flat shape. The id is fixed, so use this once
 * per picture: a second one with another colour would refer to the same id.
 */
const silhouette = (inner: string, colour: string, opacity: number): string =>
  `<filter id="f"><feFlood flood-color="${colour}"/><feComposite in2="SourceAlpha" operator="in"/></filter><g filter="url(#f)" opacity="${opacity}">${inner}</g>`;
/** A swordsman of blue light. */
const phantom = `${glow(50, '#7fd8ff', 0.6)}<g fill="#9be4ff" fill-opacity=".9" stroke="#1d5596" stroke-width="3.500" stroke-linejoin="round"><path d="M-16-8h30q10 26 16 52-16-6-28 2-14-8-32-2 10-26 14-52z"/><path d="M-17 12h34v6h-34z" fill="#3f9fe8"/><ellipse cy="-21" rx="20" ry="15" fill="#e4f8ff"/><path d="M-21-21q-2-19 19-19t23 15q-22-8-42 4zM-8-39q0-9 8-9t6 9z" fill="#3f7fd8"/><path d="M24 6L42-34l5-2 1 6-18 38z" fill="#ffffff"/></g>${line('M0-19v4M12-19v4', '#1d5596', 4)}`;
/**
 * Legs, fuse and spark come before the body, which hides their inner ends; the face comes after
 * it.
 */
const bomber = `${line('M-12 28l-4 16h-6M12 28l4 16h8', INK, 8)}${line('M8-30q4-12 16-10', '#8a5a34', 5)}${moved(26, -39, flat(star(7, 11, 5), '#ffb02e') + spot(0, 0, 4, '#fffbe0'))}<g${edge(4)}><path d="M-4-36l20 5-3 12-20-5z" fill="#aebfce"/><circle cy="4" r="31" fill="#8a94b0"/></g>${line('M-20-6q4-12 14-14', '#ffffff', 5, 0.8)}${spot(2, 4, 8, '#ffffff')}${spot(20, 4, 7, '#ffffff')}${line('M5 4v2M22 4v2M-6-6l13 5M26-6l-9 5', INK, 5)}`;
const hen = `${line('M-8 30v14h8M10 30v14h8', '#f3842c', 5)}<g${edge(4)}><path d="M12-30q-2-14 6-12 4-8 9 0 8-2 5 12z" fill="#e4553d"/><path d="M-44-14q14 0 24 10 16 2 22-6 0-22 20-22t18 24q6 40-36 42-38 0-48-48z" fill="#fffdf3"/><path d="M38-20l11 6-11 5z" fill="#ffb02e"/><path d="M-20 8q14 20 30 2" fill="none"/></g>${spot(27, -18, 3.5, INK)}`;
/**
 * The sines of seed vary size and lean for each of the three flames, so the same seed gives the
 * same picture each time. heroEffectFiles uses seeds 1 to 4 at size 1.5 for the files named a, and
 * 5 to 8 at 1.2 for those named b.
 */
const flames = (seed: number, size: number): string =>
  [-24, 0, 24].map((x, i) => flame(x, 10, size + 0.25 * Math.sin(seed * 3 + i * 2), 6 * Math.sin(seed + i), FIRE)).join('');

/**
 * Still pictures, keyed by the path below images/battle/hero without its ending; heroEffectFiles
 * adds both. Unlike the strips these are finished when the module loads, so the helpers they use
 * must be defined above.
 */
const PICTURES: Readonly<Record<string, string>> = {
  'ai_yin_si_tan/ai_yin_si_tan_ball': picture(
    90,
    spot(0, 0, 20, '#7fd4ff', edge()) +
      [0, 60, 120].map((angle) => moved(0, 0, `<ellipse rx="45" ry="15" fill="none" stroke="#e4f8ff" stroke-width="4"/>`, angle)).join('') +
      spot(-6, -6, 6, '#ffffff'),
  ),
  'bao_zheng/yue_ren': picture(120, `<g${edge(3)}>${crescent('#ffffff', '#ffe58f')}</g>`),
  'bei_duo_fen/healing': picture(
    240,
    ring(46, 3, '#a6ec5c') + ring(41, 1.5, '#f4ffe0', 0.8) + spot(0, 0, 44, '#a6ec5c', ' fill-opacity=".1"'),
  ),
  'cao_cao/quantao': picture([90, 66], fist),
  'da_ji/ball': picture(
    110,
    spot(0, 0, 46, '#ff9ac6', ' fill-opacity=".4" stroke="#ffdcea" stroke-width="4"') + line('M-30-14Q-22-32-4-36', '#ffffff', 5, 0.9),
  ),
  'da_ji/heart': picture(34, heart('#ff5a9a')),
  'diao_chan/diao_xiang': picture(
    [70, 110],
    `<g${edge(3.5)}><path d="M-42 48l6-13h72l6 13z" fill="#8f8aa8"/><path d="M-30 35q2-26 14-36h30q12 10 14 36z" fill="#f6a8c6"/><circle cx="-17" cy="-40" r="8" fill="#5a4a78"/><circle cx="17" cy="-40" r="8" fill="#5a4a78"/><ellipse cy="-19" rx="26" ry="18" fill="#fff0e6"/><path d="M-27-16q-5-24 27-24t27 24q-10-12-27-14-16 2-27 14z" fill="#5a4a78"/><path d="M-10 7q0-3 6-3l44-2v22l-44-2q-6 0-6-3z" fill="#f5ab2e"/><path d="M38-1h9v28h-9z" fill="#ffe06a"/></g>${line('M-13-17q4 3 8 0M7-17q4 3 8 0', INK, 2.5)}${spot(1, -9, 2.5, '#e4553d')}${line('M0 9h32', '#fffbe0', 3)}`,
  ),
  'fu_er_mo_si/magnifier': picture([110, 80], `${line('M-48 0h24', '#8a5a34', 12)}${moved(12, 0, lens)}`),
  'fu_er_mo_si/magnifier_line': picture(
    [320, 45],
    flat('M-50-40H50V40H-50z', '#ffb02e', 0.5) + flat('M-50-22H50V22H-50z', '#ffe06a', 0.9) + flat('M-50-9H50V9H-50z', '#ffffff'),
  ),
  'fu_xi/ba_gua': picture(
    120,
    spot(0, 0, 47, '#f5ab2e', edge(3)) +
      round(8, (angle, i) => moved(...at(angle, 38), line(trigram(i), INK, 2.5), (angle * 180) / Math.PI + 90, 0.9)) +
      moved(0, 0, spot(0, 0, 45, '#ffffff', edge(3)) + half(1, '#2c2340') + spot(0, -22, 7, '#ffffff') + spot(0, 22, 7, '#2c2340'), 0, 0.6),
  ),
  'hua_mu_lan/solider_wave_knife': picture([90, 90], crescent('#ffffff', '#ff9a7a')),
  'hua_mu_lan/solider_shadow': picture([70, 90], silhouette(soldier(0), '#e4553d', 0.6)),
  'qin_shi_huang/sword': picture([120, 60], sword('#f4f8ff', '#ffd35a', '#8f5210')),
  'suo_er/thunder_cloud': picture(
    [220, 110],
    `<path d="M-34 30q-16 0-14-18 2-14 14-14 0-24 22-24 10-14 26-8 14 4 14 18 20 0 20 22 0 24-18 24z" fill="#5a5478"${edge(3)}/>${line('M-30 4q2-16 18-16', '#a59ccc', 5)}${flat('M0 4L-12 28H-2L-6 46 12 20H2L8 4z', '#ffe06a')}`,
  ),
  'suo_er/counter': picture(44, spot(0, 0, 44, '#f5ab2e', edge(5))),
  'wu_ze_tian/wu_ren_ji': picture(
    [110, 70],
    `${line('M-40-22H-14M14-22H40', '#4d566e', 6)}${line('M-27-22V-4M27-22V-4', INK, 5)}<path d="M-34-6h68l-10 28h-48z" fill="#e4553d"${edge(4)}/>${spot(0, 8, 10, '#7fd8ff', edge(3))}${line('M0 24v16', INK, 7)}`,
  ),
  'zhu_ge_liang/zhu_ge_zi_dan': picture(
    100,
    `${round(5, (_, i) => moved(0, 0, `<path d="M-14 0Q4-20 44-8 48 0 44 8 4 20-14 0z" fill="${i % 2 ? '#ffffff' : '#d7f7b2'}"${edge(3)}/>`, -60 + 30 * i))}${line('M-46 0h34', '#8a5a34', 8)}`,
  ),
};

/** By path below the folder of assets, with what follows the name. */
export const heroEffectFiles = (): Record<string, string> => ({
  ...Object.fromEntries(Object.entries(PICTURES).map(([path, content]) => [`images/battle/hero/${path}.svg`, content])),
  ...Object.fromEntries(
    ['a', 'b'].flatMap((name, k) =>
      [1, 2, 3, 4].map((i) => [
        `images/battle/skill/fire_path/huoqiang_${name}${i}.svg`,
        picture([90, 60], flames(i + 4 * k, 1.5 - 0.3 * k)),
      ]),
    ),
  ),
  'images/battle/bullet/libai_shadow_stand.svg': picture([70, 100], phantom),
  [`images/battle/summoned/${E_SummonedConfigId.ZhaDanRen}.svg`]: picture(SUMMONED, bomber),
  [`images/battle/summoned/${E_SummonedConfigId.MuJi}.svg`]: picture(SUMMONED, hen),
  'images/battle/bullet/weapon_1005_wave.svg': picture(
    300,
    glow(47, '#ffe06a', 0.3, true) + ring(47, 1.2, '#ffe06a') + ring(43, 1, '#ffffff', 0.7) + ring(38, 0.6, '#ffe06a', 0.5),
  ),
  'images/battle/skill/electric_halo_2.svg': picture(360, spot(0, 0, 46, '#c8b6ff', ' fill-opacity=".25"') + ring(46, 2.5, '#e9dcff')),
  ...Object.fromEntries(Object.entries(WEAPONS).flatMap(([path, one]) => atlasFiles(`plist/weapon/${path}`, one))),
  ...Object.fromEntries(Object.entries(ANIMATIONS).flatMap(([path, one]) => atlasFiles(`plist/${path}`, one))),
  ...atlasOfRuns('plist/hero/sun_wu_kong/gjqj', STAFF),
  ...atlasOfRuns('plist/hero/ya_dian_na/zhi_liao_halo', { zhi_liao: holyLight }),
});
