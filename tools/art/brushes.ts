// What the effects of battles and halls are drawn with: shapes, colours, and ways to move.
import type { Strip } from './monsters';
import { INK } from './scenery';
import { svg } from './svg';

// ---- pieces, in a box of 100 x 100 around its middle ----

export const n = (value: number): string => `${+value.toFixed(1)}`;
/**
 * A negative radius is an error in SVG, so `r` is held at 0 or above; a puff that shrinks past
 * nothing just vanishes. `more` is pasted straight after the fill's closing quote and has to begin
 * with a space.
 */
export const spot = (x: number, y: number, r: number, fill: string, more = ''): string =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(Math.max(r, 0))}" fill="${fill}"${more}/>`;
export const ring = (r: number, width: number, colour: string, opacity = 1): string =>
  `<circle r="${n(r)}" fill="none" stroke="${colour}" stroke-width="${n(width)}" stroke-opacity="${n(opacity)}"/>`;
/**
 * The opacity goes through `n` and so moves in steps of a tenth: 0.92 becomes 0.9. For a smooth
 * fade wrap the piece in `faded`, which keeps two decimals.
 */
export const line = (d: string, colour: string, width: number, opacity = 1): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${n(width)}" stroke-linecap="round" stroke-linejoin="round" stroke-opacity="${n(opacity)}"/>`;
export const flat = (d: string, fill: string, opacity = 1): string => `<path d="${d}" fill="${fill}" fill-opacity="${n(opacity)}"/>`;
/**
 * SVG applies these from right to left: the piece is scaled, then turned, then shifted, so `x` and
 * `y` are not scaled. `turn` is in degrees, while `round` hands out radians; callers convert with
 * 180 / π.
 */
export const moved = (x: number, y: number, inner: string, turn = 0, scale = 1): string =>
  `<g transform="translate(${n(x)} ${n(y)}) rotate(${n(turn)}) scale(${scale.toFixed(2)})">${inner}</g>`;
/**
 * The first angle is 0, to the right, and since y points down the next ones follow clockwise. The
 * last stops one step short of the full circle, so no piece is drawn twice. A `count` of 0 gives
 * an empty string.
 */
export const round = (count: number, draw: (angle: number, i: number) => string): string =>
  Array.from({ length: count }, (_, i) => draw((2 * Math.PI * i) / count, i)).join('');
/** Points in turn far and near. */
export const star = (points: number, far: number, near: number, turn = 0): string =>
  `M${Array.from({ length: 2 * points }, (_, i) => {
    const angle = turn + (Math.PI * i) / points;
    const r = i % 2 ? near : far;
    return `${n(r * Math.cos(angle))} ${n(r * Math.sin(angle))}`;
  }).join('L')}z`;
/** Soft light around the middle; with `isRim` it is strongest at its edge. */
export function glow(r: number, colour: string, opacity = 1, isRim = false): string {
  // Glows of one colour and kind repeat this id within a picture, but their stops are identical,
  // so it does not matter which one the url finds. Size and opacity therefore belong on the
  // circle, not in the gradient. `colour` has to start with `#`, as its first character is cut
  // off.
  const id = `${isRim ? 'r' : 'g'}${colour.slice(1)}`;
  const stops = (
    isRim
      ? [
          [0, 0.12],
          [0.65, 0.3],
          [1, 1],
        ]
      : [
          [0, 1],
          [0.45, 0.6],
          [1, 0],
        ]
  )
    .map(([offset, alpha]) => `<stop offset="${offset}" stop-color="${colour}" stop-opacity="${alpha}"/>`)
    .join('');
  return `<radialGradient id="${id}">${stops}</radialGradient><circle r="${n(r)}" fill="url(#${id})" opacity="${opacity.toFixed(2)}"/>`;
}
export const faded = (opacity: number, inner: string): string => `<g opacity="${opacity.toFixed(2)}">${inner}</g>`;
/** Fast at first. */
export const eased = (turn: number): number => 1 - (1 - turn) ** 3;
/** A blade of light along a circle: sharp at both ends, thickest behind its head. Angles in radians. */
export function arcBlade(r: number, width: number, from: number, to: number): string {
  const side = (inward: number): string[] =>
    Array.from({ length: 15 }, (_, i) => {
      // Fifteen points, with `share` running from 0 at the tail to 1 at the head.
      const share = i / 14;
      // The sine is 0 at both ends, where the two edges meet in a point. The power 1.6 moves its
      // peak from the middle to a share of about 0.65, nearer to the head.
      const at = r - inward * Math.sin(Math.PI * share ** 1.6);
      return `${n(at * Math.cos(from + (to - from) * share))} ${n(at * Math.sin(from + (to - from) * share))}`;
    });
  // The outer edge is walked forwards and the inner one backwards, so that the outline closes
  // around the blade; without `reverse` it would cross itself.
  return `M${[...side(0), ...side(width).reverse()].join('L')}z`;
}
/**
 * Stays at 1 until `from`, then falls evenly to 0 at the end: with 0.5, a turn of 0.75 gives 0.5.
 * Keep `from` below 1, or the last moment divides 0 by 0.
 */
export const fades = (turn: number, from = 0.5): number => (turn < from ? 1 : (1 - turn) / (1 - from));

// ---- how things move; `turn` goes from 0 to 1 ----

export type Frame = (turn: number) => string;
/**
 * Taken apart by position, so the order matters: the effects lay dark down first, then middle,
 * then light on top.
 */
export type Colours = readonly [light: string, middle: string, dark: string];

export const FIRE: Colours = ['#fff3b0', '#ffb02e', '#e9502b'];
export const ICE: Colours = ['#ffffff', '#9be4ff', '#3f9fe8'];
export const POISON: Colours = ['#e6ffb0', '#9bd13c', '#5a8a1f'];
export const THUNDER: Colours = ['#ffffff', '#c8b6ff', '#7a5cff'];
export const GOLD: Colours = ['#fffbe0', '#ffe06a', '#f5ab2e'];
export const DUST: Colours = ['#f7ead2', '#d8bf98', '#a8875c'];
export const BLOOD: Colours = ['#ffd0c4', '#f2583e', '#a3200f'];
export const PINK: Colours = ['#fff0f7', '#ff9ac6', '#d84a8c'];
export const LIFE: Colours = ['#f4ffe0', '#a6ec5c', '#4aa62f'];

export const burst =
  ([light, middle, dark]: Colours): Frame =>
  (turn) => {
    // Grows from 16 to 46, most of it in the first frames.
    const r = 16 + 30 * eased(turn);
    const puffs = (at: number, size: number, colour: string, shift: number): string =>
      round(8, (angle, i) => {
        // The remainders give a fixed unevenness: puffs stand at 0.85, 1.05 or 0.95 of `at`, and
        // the sizes vary in another order. As they depend on `i` alone, a puff keeps its
        // proportions from frame to frame instead of flickering.
        const far = at * (0.85 + 0.1 * ((i * 5) % 3));
        return spot(far * Math.cos(angle + shift), far * Math.sin(angle + shift), size * (0.8 + 0.15 * ((i * 7) % 3)), colour);
      });
    // What is left of the burst, from 1 down to 0; it thins the puffs and shortens the rays.
    const left = 1 - turn ** 1.5;
    // Puffs move from 0.45 to 0.75 of the radius while they shrink, so the cloud opens in its
    // middle.
    const hollow = 0.45 + 0.3 * turn;
    const cloud =
      puffs(r * hollow, r * 0.36 * left, dark, 0) +
      puffs(r * hollow * 0.9, r * 0.29 * left, middle, 0.15) +
      puffs(r * hollow * 0.7, r * 0.2 * left * left, light, 0.3);
    const rays = round(10, (angle, i) => {
      // Long and short rays take turns. At full size the long ones would reach 1.05 * 46 = 48.3,
      // so they are stopped at 48 to stay inside the box.
      const far = Math.min(48, r * (i % 2 ? 1.05 : 0.92));
      return moved(0, 0, line(`M${n(far - 9 * left)} 0H${n(far)}`, light, 2 * left + 0.3), (angle * 180) / Math.PI + 12);
    });
    // A white star for the first moments only. In a strip of 8 frames it is seen at turns 0, 0.125
    // and 0.25, where its points have shrunk from 42 to 29.5 and its opacity from 1 to 0.5.
    const flash = turn < 0.3 ? flat(star(8, 42 - 50 * turn, 15 - 20 * turn), '#ffffff', 1 - 2 * turn) : '';
    return (
      glow(49, middle, 0.8 * (1 - turn)) + faded(fades(turn, 0.55), spot(0, 0, r * 0.5 * (1 - turn) ** 2, light) + cloud + rays) + flash
    );
  };
export const spread =
  ([light, middle]: Colours): Frame =>
  (turn) => {
    // Runs from 10 to 47, just inside the box, and the ring thins from 2.7 to 0.5 on its way.
    const r = 10 + 37 * eased(turn);
    return faded(fades(turn, 0.35), glow(r, middle, 0.7, true) + ring(r, 2.2 * (1 - turn) + 0.5, light));
  };
/** Waves that run out to a standing edge. It is pale: each use gives it a colour of its own. */
export const shock: Frame = (turn) =>
  glow(48, '#fff1d6', 0.6, true) +
  ring(48, 1.2, '#ffffff', 0.9) +
  [0, 0.5]
    .map((shift) => {
      // Two waves half a turn apart. At turn 0.25 they stand at 0.25 and 0.75, with radii 16.5 and
      // 37.5 and opacities 0.94 and 0.44. A wave has faded to nothing when it wraps back to the
      // middle, so the jump is not seen and the strip can loop.
      const at = (turn + shift) % 1;
      return faded(1 - at * at, glow(6 + 42 * at, '#ffffff', 0.45, true) + ring(6 + 42 * at, 1.4, '#ffffff'));
    })
    .join('');
/**
 * `lean` pushes the tips sideways while the foot stays where it is; the dark tip stands 26 above
 * the given point, before `size`.
 */
export const flame = (x: number, y: number, size: number, lean: number, [light, middle, dark]: Colours): string =>
  moved(
    x,
    y,
    flat(`M-10 6Q-14-8 ${n(lean - 2)}-26 ${n(lean + 6)}-12 10-8 12 4 0 16-10 6z`, dark) +
      flat(`M-6 6Q-8-4 ${n(lean)}-16 4-6 8 4 0 11-6 6z`, middle) +
      spot(0, 5, 3.5, light),
    0,
    size,
  );
/** Thin rings that run out to a standing edge. */
export const sounding =
  (colour: string): Frame =>
  (turn) =>
    glow(48, colour, 0.5, true) +
    ring(48, 0.8, '#ffffff', 0.8) +
    [0, 1, 2].map((i) => ring(12 + 35 * ((turn + i / 3) % 1), 1, '#ffffff', 0.7 * (1 - ((turn + i / 3) % 1)))).join('') +
    round(12, (angle) => flat(arcBlade(46, 2.2, angle + (Math.PI / 6) * turn, angle + (Math.PI / 6) * turn + 0.36), colour));
/**
 * Eleven flames are laid out like seeds in a sunflower: 2.4 radians between neighbours and a
 * radius that grows with the square root spread them evenly, out to about 31. They are sorted by
 * height so that lower ones, nearer to the viewer, cover those behind. Each carries its `i` along,
 * because its place in the list changes with the sorting.
 */
export const burning =
  (colours: Colours): Frame =>
  (turn) =>
    glow(42, colours[2], 0.55, true) +
    glow(36, colours[1], 0.6) +
    Array.from({ length: 11 }, (_, i) => [9.5 * Math.sqrt(i + 0.5) * Math.cos(i * 2.4), 9.5 * Math.sqrt(i + 0.5) * Math.sin(i * 2.4), i])
      .sort(([, a], [, b]) => a - b)
      .map(([x, y, i]) => {
        // Each flame has a phase of its own and makes one whole beat per turn, so the end meets
        // the beginning. The beat drives both the size, 0.4 to 0.64, and the lean, up to 5 either
        // way.
        const beat = Math.sin(2 * Math.PI * (turn + i * 0.37));
        return flame(x, y + 2, 0.52 + 0.12 * beat, 5 * beat, colours);
      })
      .join('');
export const pool =
  ([light, middle, dark]: Colours): Frame =>
  (turn) =>
    flat(star(14, 48, 42, turn * 0.2), dark, 0.85) +
    spot(0, 0, 38, middle, ' fill-opacity=".85"') +
    round(6, (angle, i) => {
      // Bubbles grow from 2 to 7 while they fade out, so starting over is not seen; the 0.17 keeps
      // them from popping together.
      const at = (turn + i * 0.17) % 1;
      const r = i % 2 ? 26 : 12;
      return `<circle cx="${n(r * Math.cos(angle))}" cy="${n(r * Math.sin(angle))}" r="${n(2 + 5 * at)}" fill="${light}" fill-opacity="${n(0.8 * (1 - at))}" stroke="${light}" stroke-width="1.500"/>`;
    });
/** A crescent that sweeps over, around somebody at the left edge. */
export const sweep =
  ([light, middle, dark]: Colours): Frame =>
  (turn) => {
    // The head starts at -0.25 and reaches 1.25 after a third of the turn. The tail waits until
    // 0.3 and ends near 0.08, so the blade never closes up; it is the fading from 0.55 on that
    // takes it away.
    const head = -1.25 + 2.5 * Math.min(1, 0.4 + turn * 1.8);
    const tail = -1.25 + 1.9 * Math.max(0, turn - 0.3);
    const blade = (width: number, colour: string, opacity: number): string => flat(arcBlade(50, width, tail, head), colour, opacity);
    const body = blade(27, dark, 0.3) + blade(17, middle, 0.8) + blade(7, light, 1);
    // Stretched sideways only, which `moved` cannot do. The outer edge then reaches x = -44 + 50 *
    // 1.84 = 48, just inside the box.
    return faded(fades(turn, 0.55), `<g transform="translate(-44 0) scale(1.84 1)">${body}</g>`);
  };
export const crossed =
  ([light, middle, dark]: Colours): Frame =>
  (turn) =>
    glow(34, middle, 0.7 * (1 - turn)) +
    [45, 135]
      .map((angle, i) => {
        // The second cut lags by 0.6: the first starts half drawn and is whole at turn 1/6, the
        // second is a mere stub at first and whole at about 0.37. The floor of 0.05 keeps that
        // stub from running backwards.
        const end = -62 + 124 * Math.min(1, Math.max(0.05, 0.5 + turn * 3 - i * 0.6));
        // Both curves bend at the middle between start and `end`. A curve rises to half the height
        // of its control point, so the cut is `width` thick in all.
        const cut = (width: number, colour: string): string =>
          flat(`M-62 0Q${n(end / 2 - 31)}-${width} ${n(end)} 0Q${n(end / 2 - 31)} ${width}-62 0z`, colour);
        return faded(fades(turn, 0.65), moved(0, 0, cut(20, dark) + cut(14, middle) + cut(7, light), angle));
      })
      .join('');
export const sparks =
  ([light, middle, dark]: Colours): Frame =>
  (turn) =>
    glow(48, dark, 0.9) +
    spot(0, 0, 15, middle) +
    spot(0, 0, 8, light) +
    round(6, (angle, i) => {
      // Neighbouring sparks turn in opposite ways by 1.05, about the 60 degrees between two of
      // them. After a full turn each stands where another one began, so the loop closes.
      const way = angle + (i % 2 ? turn : -turn) * 1.05;
      const [x, y] = [Math.cos(way), Math.sin(way)];
      // (-y, x) is at right angles to the ray; the step of 7 along it makes the kink.
      return line(
        `M${n(14 * x)} ${n(14 * y)}L${n(26 * x - 7 * y)} ${n(26 * y + 7 * x)} ${n(30 * x)} ${n(30 * y)} ${n(42 * x)} ${n(42 * y)}`,
        light,
        3,
      );
    });
/**
 * `width` is how far the puffs run out beyond their starting radius of 10. Their circle is
 * flattened to 0.45 of its height, so the smoke spreads as if along the ground.
 */
export const smoke =
  ([light, middle, dark]: Colours, width = 38): Frame =>
  (turn) =>
    round(8, (angle, i) => {
      const at = 10 + width * turn;
      return spot(
        at * Math.cos(angle),
        0.45 * at * Math.sin(angle) + 10,
        (13 - 5 * turn) * (1 + 0.2 * (i % 2)),
        [light, middle, dark][i % 3],
        ` fill-opacity="${n(0.9 * fades(turn, 0.2))}"`,
      );
    });
export const rising =
  (draw: (size: number) => string, count = 5): Frame =>
  (turn) =>
    round(count, (_, i) => {
      const at = (turn + i / count) % 1;
      // Copies stand evenly from -34 to 34 and fade as they climb. `|| 1` keeps a single copy from
      // dividing 0 by 0; it stands at -34. `draw` has to apply the size itself, as only a shift is
      // given to `moved`.
      return `<g opacity="${n(1 - at)}">${moved(-34 + (68 * i) / (count - 1 || 1), 34 - 66 * at, draw(0.5 + 0.4 * (i % 2)))}</g>`;
    });
/**
 * `flat` has no room for a transform, so it is slipped into the finished tag.
 */
export const plus = (colour: string) => (size: number) =>
  flat('M-4-12h8v8h8v8h-8v8h-8v-8h-8v-8h8z', colour).replace('<path', `<path transform="scale(${size})"`);
/**
 * Six corners, 20 apart from top to bottom, each swayed by up to 6. The sway comes from `seed` and
 * not from chance, so the same seed draws the same bolt every time.
 */
export const bolt = (colours: Colours, seed: number): string => {
  const xs = [0, 12, -8, 9, -5, 3].map((x, i) => x + 6 * Math.sin(seed * 5 + i * 2));
  const d = `M${xs.map((x, i) => `${n(x)} ${n(-50 + i * 20)}`).join('L')}`;
  return line(d, colours[2], 11, 0.55) + line(d, colours[1], 7) + line(d, colours[0], 3);
};
/** A body that flies to the right with fire behind it. */
export const comet =
  (colours: Colours, body: string): Frame =>
  (turn) => {
    // The two tails beat against each other: at turn 0.25 the outer one reaches -48 and the inner
    // one only -24.
    const beat = Math.sin(2 * Math.PI * turn) * 4;
    const [light, middle, dark] = colours;
    return (
      flat(`M10-18L${n(-44 - beat)} 0 10 18z`, dark, 0.8) + flat(`M12-12L${n(-28 + beat)} 0 12 12z`, middle) + spot(16, 0, 9, light) + body
    );
  };
/**
 * A still piece, not a `Frame`: turning it is up to the caller.
 */
export const blades = (dark: string, light: string): string =>
  `${round(4, (angle) =>
    moved(0, 0, `<path d="M-4 0Q-20-24 0-46 14-30 4 0z" fill="${light}" stroke="${dark}" stroke-width="3"/>`, (angle * 180) / Math.PI),
  )}<circle r="9" fill="${dark}"/><circle r="4" fill="${light}"/>`;
/** A sail of a windmill, as wide as what it hits. */
export const mill =
  (light: string, dark: string): Frame =>
  (turn) =>
    `<path d="M-49-14L-26-44H42q7 0 7 20v48q0 20-7 20h-68L-49 14z" fill="${light}" stroke="${dark}" stroke-width="3" vector-effect="non-scaling-stroke"/>` +
    flat('M-49-9H47V9H-49z', dark, 0.8) +
    [-22, -4, 14, 32].map((x) => flat(`M${x}-44h1.500v88h-1.500z`, dark, 0.6)).join('') +
    flat(`M${n(-30 + 64 * turn)}-42h8l-5 84h-8z`, '#ffffff', 0.55);

// ---- frames and pictures made of them ----

export const strip = (size: number | readonly [number, number], frame: Frame, count = 8): Strip => {
  const [width, height] = typeof size === 'number' ? [size, size] : size;
  // Moves the origin to the middle of the cell and stretches the box of 100 to fill it: a size of
  // 200 x 100 gives a shift of 100, 50 and scales of 2 and 1, so circles become ovals.
  const draw = (turn: number): string =>
    `<g transform="translate(${width / 2} ${height / 2}) scale(${(width / 100).toFixed(2)} ${(height / 100).toFixed(2)})">${frame(turn)}</g>`;
  return { width, height, count, paints: [], draw };
};
/** Long enough to be seen: 0.4 s. */
export const SLOW = 16;

/** With a spear and a tasselled helmet. */
export const soldier: Frame = (turn) => {
  // A string, hence the `Number` below: a minus put before "-7" would spoil the path. The legs
  // swing in opposite directions.
  const step = n(7 * Math.sin(2 * Math.PI * turn));
  const body = `<path d="M-19-2h36l7 32h-50z" fill="#c8402c"/><path d="M-20 14h40v7h-40z" fill="#f5ab2e"/><ellipse cy="-17" rx="22" ry="17" fill="#ffd2aa"/><path d="M-25-16q-3-25 25-25t25 23q-26-10-50 2z" fill="#aebfce"/><path d="M-3-41q-4-9 7-8 5 4 0 8z" fill="#e4553d"/><path d="M36-47l7 14H29z" fill="#e8edf3"/>`;
  // Legs and shaft come first and lie behind the body; the hand comes last, so that it grips the
  // shaft.
  return (
    line(`M-9 30l${step} 15M9 30l${-Number(step)} 15`, INK, 10) +
    line('M36-34V42', '#8a5a34', 5) +
    `<g stroke="${INK}" stroke-width="4" stroke-linejoin="round">${body}</g>` +
    line('M0-14v4M13-14v4', INK, 4.5) +
    spot(32, 8, 6, '#ffd2aa', ` stroke="${INK}" stroke-width="3"`)
  );
};

/** Several actions in one atlas, each in a row of its own. */
export function atlasOfRuns(path: string, strips: Readonly<Record<string, Strip>>): Record<string, string> {
  const runs: Record<string, object> = {};
  let [right, bottom, frames] = [0, 0, ''];
  for (const [name, { width, height, count, draw }] of Object.entries(strips)) {
    runs[name] = { at: [0, bottom], size: [width, height], count };
    // `turn` stops one step short of 1, so a loop does not show its first frame twice. The nested
    // svg cuts off whatever sticks out of its cell, which keeps it out of the neighbouring frames.
    for (let i = 0; i < count; i++)
      frames += `<svg x="${i * width}" y="${bottom}" width="${width}" height="${height}">${draw(i / count)}</svg>`;
    // Rows may differ in length; the longest sets the width. Eight frames of 100 x 100 above six
    // of 200 x 50 make an atlas of 1200 x 150, with the second run at 0, 100.
    right = Math.max(right, width * count);
    bottom += height;
  }
  return {
    [`${path}.svg`]: svg(right, bottom, [], frames),
    [`${path}.atlas.json`]: `${JSON.stringify({ picture: `${path.slice(path.lastIndexOf('/') + 1)}.svg`, runs })}\n`,
  };
}

/**
 * One still picture for a body drawn in the box of 100, centred and stretched as in `strip`.
 */
export const picture = (size: number | readonly [number, number], body: string): string => {
  const [width, height] = typeof size === 'number' ? [size, size] : size;
  return svg(
    width,
    height,
    [],
    `<g transform="translate(${width / 2} ${height / 2}) scale(${(width / 100).toFixed(3)} ${(height / 100).toFixed(3)})">${body}</g>`,
  );
};
