// What flies, burns and bursts in a battle: frame animations and single pictures. Everything looks to the right.
import { BATTLE_SIGNS } from './battleScreens';
import { atlasFiles, type Strip } from './monsters';
import { PAINTS, type PaintName, svg, word } from './svg';

const INK = '#291405';
type Sign = keyof typeof BATTLE_SIGNS;

// ---- pieces, in a box of 100 x 100 around its middle ----

const n = (value: number): string => `${+value.toFixed(1)}`;
const spot = (x: number, y: number, r: number, fill: string, more = ''): string =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(Math.max(r, 0))}" fill="${fill}"${more}/>`;
const ring = (r: number, width: number, colour: string, opacity = 1): string =>
  `<circle r="${n(r)}" fill="none" stroke="${colour}" stroke-width="${n(width)}" stroke-opacity="${n(opacity)}"/>`;
const line = (d: string, colour: string, width: number, opacity = 1): string =>
  `<path d="${d}" fill="none" stroke="${colour}" stroke-width="${n(width)}" stroke-linecap="round" stroke-linejoin="round" stroke-opacity="${n(opacity)}"/>`;
const flat = (d: string, fill: string, opacity = 1): string => `<path d="${d}" fill="${fill}" fill-opacity="${n(opacity)}"/>`;
const moved = (x: number, y: number, inner: string, turn = 0, scale = 1): string =>
  `<g transform="translate(${n(x)} ${n(y)}) rotate(${n(turn)}) scale(${scale.toFixed(2)})">${inner}</g>`;
const round = (count: number, draw: (angle: number, i: number) => string): string =>
  Array.from({ length: count }, (_, i) => draw((2 * Math.PI * i) / count, i)).join('');
/** Points in turn far and near. */
const star = (points: number, far: number, near: number, turn = 0): string =>
  `M${Array.from({ length: 2 * points }, (_, i) => {
    const angle = turn + (Math.PI * i) / points;
    const r = i % 2 ? near : far;
    return `${n(r * Math.cos(angle))} ${n(r * Math.sin(angle))}`;
  }).join('L')}z`;
const fades = (turn: number, from = 0.5): number => (turn < from ? 1 : (1 - turn) / (1 - from));

// ---- how things move; `turn` goes from 0 to 1 ----

type Frame = (turn: number) => string;
type Colours = readonly [light: string, middle: string, dark: string];

const FIRE: Colours = ['#fff3b0', '#ffb02e', '#e9502b'];
const ICE: Colours = ['#ffffff', '#9be4ff', '#3f9fe8'];
const POISON: Colours = ['#e6ffb0', '#9bd13c', '#5a8a1f'];
const THUNDER: Colours = ['#ffffff', '#c8b6ff', '#7a5cff'];
const GOLD: Colours = ['#fffbe0', '#ffe06a', '#f5ab2e'];
const DUST: Colours = ['#f7ead2', '#d8bf98', '#a8875c'];
const BLOOD: Colours = ['#ffd0c4', '#f2583e', '#a3200f'];
const PINK: Colours = ['#fff0f7', '#ff9ac6', '#d84a8c'];
const LIFE: Colours = ['#f4ffe0', '#a6ec5c', '#4aa62f'];

const burst =
  ([light, middle, dark]: Colours): Frame =>
  (turn) => {
    const r = 14 + 34 * Math.sqrt(turn);
    const left = fades(turn, 0.4);
    const cloud = round(7, (angle, i) => {
      const at = r * (0.55 + 0.1 * (i % 3));
      return spot(at * Math.cos(angle), at * Math.sin(angle), r * 0.36 * left, dark, ` fill-opacity="${n(left)}"`);
    });
    return cloud + flat(star(8, r, r * 0.58, turn), middle, left) + flat(star(6, r * 0.62, r * 0.34, -turn), light, left);
  };
const spread =
  ([light, middle]: Colours): Frame =>
  (turn) =>
    ring(10 + 36 * turn, 8 * fades(turn, 0.2) + 1, middle, fades(turn)) + ring(6 + 30 * turn, 3, light, fades(turn));
/** Fronts that run to the right. */
const fronts =
  ([light, middle]: Colours): Frame =>
  (turn) =>
    [0, 1, 2]
      .map((i) => {
        const at = (turn + i / 3) % 1;
        const x = -46 + 84 * at;
        const half = 16 + 30 * at;
        return (
          line(`M${n(x)} ${n(-half)}Q${n(x + 18)} 0 ${n(x)} ${n(half)}`, middle, 9 * (1 - at) + 2, 1 - at * 0.7) +
          line(`M${n(x + 2)} ${n(-half * 0.7)}Q${n(x + 14)} 0 ${n(x + 2)} ${n(half * 0.7)}`, light, 3, 1 - at)
        );
      })
      .join('');
const flame = (x: number, y: number, size: number, lean: number, [light, middle, dark]: Colours): string =>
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
const sounding =
  (colour: string): Frame =>
  (turn) =>
    spot(0, 0, 47, colour, ' fill-opacity=".1"') +
    ring(47, 1.5, colour, 0.7) +
    [0, 1, 2].map((i) => ring(12 + 34 * ((turn + i / 3) % 1), 2, colour, 0.7 * (1 - ((turn + i / 3) % 1)))).join('');
const burning =
  (colours: Colours): Frame =>
  (turn) =>
    spot(0, 6, 42, colours[2], ' fill-opacity=".28"') +
    round(9, (angle, i) => {
      const beat = Math.sin(2 * Math.PI * (turn + i * 0.37));
      const r = i % 2 ? 30 : 15;
      return flame(r * Math.cos(angle), 8 + r * 0.8 * Math.sin(angle), 1 + 0.2 * beat, 5 * beat, colours);
    });
const pool =
  ([light, middle, dark]: Colours): Frame =>
  (turn) =>
    flat(star(14, 48, 42, turn * 0.2), dark, 0.85) +
    spot(0, 0, 38, middle, ' fill-opacity=".85"') +
    round(6, (angle, i) => {
      const at = (turn + i * 0.17) % 1;
      const r = i % 2 ? 26 : 12;
      return `<circle cx="${n(r * Math.cos(angle))}" cy="${n(r * Math.sin(angle))}" r="${n(2 + 5 * at)}" fill="${light}" fill-opacity="${n(0.8 * (1 - at))}" stroke="${light}" stroke-width="1.500"/>`;
    });
/** A crescent that sweeps over. */
const sweep =
  ([light, middle]: Colours, reach = 46): Frame =>
  (turn) => {
    const end = Math.min(1, 0.3 + turn * 1.2);
    const at = (share: number, r: number): string => {
      const angle = -1.15 + 2.3 * share;
      return `${n(-46 + 2 * r * Math.cos(angle))} ${n(r * Math.sin(angle))}`;
    };
    const blade = `M${at(0, reach * 0.72)}Q${at(end / 2, reach * 1.14)} ${at(end, reach)}Q${at(end / 2, reach * 0.8)} ${at(0, reach * 0.72)}z`;
    return (
      flat(blade, middle, fades(turn)) + line(`M${at(0.05, reach)}Q${at(end / 2, reach * 1.08)} ${at(end, reach)}`, light, 3, fades(turn))
    );
  };
const crossed =
  ([light, middle]: Colours): Frame =>
  (turn) =>
    [45, -45]
      .map((angle, i) => {
        const length = 48 * Math.min(1, Math.max(0, turn * 2.6 - i * 0.5));
        return moved(
          0,
          0,
          flat(`M-48 0L${n(-length * 0.2)}-6 ${n(2 * length - 48)} 0 ${n(-length * 0.2)} 6z`, middle, fades(turn)) +
            line(`M-44 0H${n(2 * length - 50)}`, light, 2.5, fades(turn)),
          angle,
        );
      })
      .join('');
const sparks =
  ([light, middle, dark]: Colours): Frame =>
  (turn) =>
    spot(0, 0, 24, dark, ' fill-opacity=".45"') +
    spot(0, 0, 15, middle) +
    spot(0, 0, 8, light) +
    round(6, (angle, i) => {
      const way = angle + (i % 2 ? turn : -turn) * 1.05;
      const [x, y] = [Math.cos(way), Math.sin(way)];
      return line(
        `M${n(14 * x)} ${n(14 * y)}L${n(26 * x - 7 * y)} ${n(26 * y + 7 * x)} ${n(30 * x)} ${n(30 * y)} ${n(42 * x)} ${n(42 * y)}`,
        light,
        3,
      );
    });
const smoke =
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
const rising =
  (draw: (size: number) => string, count = 5): Frame =>
  (turn) =>
    round(count, (_, i) => {
      const at = (turn + i / count) % 1;
      return `<g opacity="${n(1 - at)}">${moved(-34 + (68 * i) / (count - 1 || 1), 34 - 66 * at, draw(0.5 + 0.4 * (i % 2)))}</g>`;
    });
const plus = (colour: string) => (size: number) =>
  flat('M-4-12h8v8h8v8h-8v8h-8v-8h-8v-8h8z', colour).replace('<path', `<path transform="scale(${size})"`);
const bolt = (colours: Colours, seed: number): string => {
  const xs = [0, 12, -8, 9, -5, 3].map((x, i) => x + 6 * Math.sin(seed * 5 + i * 2));
  const d = `M${xs.map((x, i) => `${n(x)} ${n(-50 + i * 20)}`).join('L')}`;
  return line(d, colours[2], 11, 0.55) + line(d, colours[1], 7) + line(d, colours[0], 3);
};
/** A body that flies to the right with fire behind it. */
const comet =
  (colours: Colours, body: string): Frame =>
  (turn) => {
    const beat = Math.sin(2 * Math.PI * turn) * 4;
    const [light, middle, dark] = colours;
    return (
      flat(`M10-18L${n(-44 - beat)} 0 10 18z`, dark, 0.8) + flat(`M12-12L${n(-28 + beat)} 0 12 12z`, middle) + spot(16, 0, 9, light) + body
    );
  };
const blades = (dark: string, light: string): string =>
  `${round(4, (angle) =>
    moved(0, 0, `<path d="M-4 0Q-20-24 0-46 14-30 4 0z" fill="${light}" stroke="${dark}" stroke-width="3"/>`, (angle * 180) / Math.PI),
  )}<circle r="9" fill="${dark}"/><circle r="4" fill="${light}"/>`;
const mill =
  (light: string, dark: string): Frame =>
  (turn) =>
    flat(`M-50-8h92q8 8 0 16h-92z`, light, 0.9) +
    line('M-46 0H40', dark, 3, 0.6) +
    [0, 1, 2].map((i) => line(`M${n(-40 + ((turn + i / 3) % 1) * 80)}-8l-8 16`, '#fff', 4, 0.8)).join('');

// ---- animations ----

const strip = (size: number | readonly [number, number], frame: Frame, count = 8): Strip => {
  const [width, height] = typeof size === 'number' ? [size, size] : size;
  const draw = (turn: number): string =>
    `<g transform="translate(${width / 2} ${height / 2}) scale(${(width / 100).toFixed(2)} ${(height / 100).toFixed(2)})">${frame(turn)}</g>`;
  return { width, height, count, paints: [], draw };
};
const shot = (frame: Frame): Strip => strip(80, frame);
const bossShot = (colours: Colours): Strip =>
  strip(48, comet(colours, spot(16, 0, 14, colours[1], ` stroke="${INK}" stroke-width="4"`) + spot(13, -4, 4, colours[0])), 6);

/** It shakes when it appears. */
const statue =
  (colour: string, glow: string): Frame =>
  (turn) =>
    spot(0, -14, 40, glow, ' fill-opacity=".25"') +
    moved(
      3 * Math.sin(4 * Math.PI * turn) * (1 - turn),
      0,
      `<g fill="${colour}" stroke="${INK}" stroke-width="4" stroke-linejoin="round"><path d="M-40 46v-12h80v12zM-32 34q-6-26 14-32h36q20 6 14 32z"/><path d="M-20-2q-4-40 20-42 24 2 20 42z"/><path d="M-22 20q22 12 44 0" fill="none"/></g>${line('M-10-20h6M4-20h6M-6-8q6 4 12 0', INK, 3.5)}`,
    );

const ANIMATIONS: Readonly<Record<string, Strip>> = {
  // Bursts, waves and what lies on the ground.
  'hero/da_er_wen/zidanbaozha': strip(140, burst(FIRE)),
  'hero/cao_cao/zhen_dang_bo': strip([160, 120], fronts(DUST)),
  'hero/ya_dian_na/zhi_liao': strip(140, rising(plus('#8fe05a'))),
  'skill/tuzizha': strip(160, burst(PINK)),
  'skill/sui_shi': strip(
    140,
    (turn) =>
      smoke(DUST)(turn) +
      round(7, (angle, i) =>
        moved(
          (16 + 30 * turn) * Math.cos(angle),
          8 + (10 + 14 * turn) * Math.sin(angle) - 40 * turn * (1 - turn),
          flat('M-5 4l3-9 7 2 2 7z', '#7d6a55', fades(turn)),
          i * 50 + 90 * turn,
        ),
      ),
  ),
  'skill/x_sword': strip(160, crossed(ICE), 6),
  'skill/x_sword_f': strip(160, spread(ICE)),
  'skill/dian_yin_bo': strip(200, sounding('#ffc24a')),
  'skill/dian_yin_bo_top': strip(200, sounding('#ff7ab0')),
  'skill/fire_path': strip(90, (turn) =>
    [-16, 12].map((x, i) => flame(x, 14, 1.7, 6 * Math.sin(2 * Math.PI * (turn + i / 2)), FIRE)).join(''),
  ),
  'skill/fire_path_top': strip(100, (turn) =>
    [-24, 0, 22].map((x, i) => flame(x, 16, 2, 6 * Math.sin(2 * Math.PI * (turn + i / 3)), ['#ffffff', '#8fd8ff', '#3f7fe8'])).join(''),
  ),
  'skill/thunder_ball': strip(90, sparks(THUNDER)),
  'skill/thor_hammer_explode': strip(150, (turn) => burst(THUNDER)(turn) + spread(THUNDER)(turn)),
  'skill/lighter_fire': strip(170, burning(FIRE)),
  'skill/lighter_fire_big': strip(200, burning(['#ffffff', '#ffd35a', '#f0562b'])),
  'skill/guo_xian': strip(180, (turn) =>
    [0, 1, 2].map((i) => ring(48 * (1 - ((turn + i / 3) % 1)), 1.2, '#9be4ff', (turn + i / 3) % 1)).join(''),
  ),
  'monster_skill/swamp': strip(170, pool(POISON)),
  'monster_skill/quadra_cut': strip([200, 180], sweep(BLOOD)),
  'monster_skill/meteorite_hit': strip(180, (turn) => smoke(DUST)(turn) + burst(FIRE)(turn)),
  'monster_skill/jump_smoke': strip([200, 110], smoke(DUST)),
  'monster_skill/dash_smoke': strip([140, 70], (turn) =>
    [0, 1, 2, 3]
      .map((i) => {
        const at = (turn + i / 4) % 1;
        return spot(40 - 84 * at, 10 - 18 * at + 6 * (i % 2), 10 + 14 * at, DUST[i % 3], ` fill-opacity="${n(0.8 * (1 - at))}"`);
      })
      .join(''),
  ),
  'monster_skill/thorn': strip([100, 90], (turn) =>
    [-34, -12, 12, 34]
      .map((x, i) => {
        const up = 70 * Math.min(1, turn * 3 + 0.1 * i);
        return `<path d="M${x - 11} 42L${x} ${n(42 - up)} ${x + 11} 42z" fill="${i % 2 ? '#8a5ab8' : '#6d3f9c'}" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>`;
      })
      .join(''),
  ),
  'com/green_windmill': strip([160, 50], mill('#8fe05a', '#2a671c')),
  'com/pink_windmill': strip([160, 50], mill('#ff9ac6', '#943055')),
  'prop/tornado': strip([130, 160], (turn) =>
    [0, 1, 2, 3, 4, 5]
      .map(
        (i) =>
          `<ellipse cx="${n(6 * Math.sin(2 * Math.PI * (turn + i / 4)))}" cy="${40 - i * 15}" rx="${12 + i * 7}" ry="${4 + i * 1.2}" fill="#e8f6f4" fill-opacity=".75" stroke="#6fb9b0" stroke-width="3" stroke-dasharray="${18 + i * 8} 7" stroke-dashoffset="${n(-turn * 50)}"/>`,
      )
      .join(''),
  ),
  'prop/poison_gas': strip(110, (turn) => smoke(POISON, 26)(turn)),
  'monster_debuff/monster_dead': strip(
    100,
    (turn) =>
      smoke(['#ffffff', '#e9dcff', '#b9a3e0'], 30)(turn) + flat(star(5, 20 * (1 - turn), 9 * (1 - turn), turn * 3), '#ffe06a', fades(turn)),
  ),
  'monster_debuff/jian_su': strip([90, 50], (turn) =>
    [0, 1, 2]
      .map((i) => {
        const x = 30 - 60 * ((turn + i / 3) % 1);
        return line(`M${n(x)}-22l-16 22 16 22`, '#7fb8ff', 9, 0.85);
      })
      .join(''),
  ),
  'monster_debuff/vertigo': strip([80, 44], (turn) =>
    round(3, (angle) => {
      const at = angle + 2 * Math.PI * turn;
      return moved(34 * Math.cos(at), 24 * Math.sin(at), `<path d="${star(5, 15, 7)}" fill="#ffe06a" stroke="#8f5210" stroke-width="3"/>`);
    }),
  ),
  // Bullets.
  'monster_skill/missile': strip(
    48,
    comet(FIRE, `<path d="M-8-9h20q14 2 22 9-8 7-22 9H-8z" fill="#4d566e" stroke="${INK}" stroke-width="4"/>`),
    6,
  ),
  'monster_skill/70202_bullet': bossShot(['#f2d9ff', '#a868e6', '#5a2c8e']),
  'monster_skill/70203_bullet': bossShot(FIRE),
  'monster_skill/71203_bullet': bossShot(POISON),
  'monster_skill/70502_bullet': bossShot(ICE),
  'skill/han_bing_she_xian': shot((turn) => comet(ICE, flat('M44 0L10-11-6 0 10 11z', '#e4f8ff'))(turn)),
  'skill/ji_dong_she_xian': shot((turn) => comet(['#ffffff', '#c2efff', '#1d7fd8'], flat('M48 0L8-16-10 0 8 16z', '#ffffff'))(turn)),
  'skill/duo_chong_she_ji': shot(() => line('M-40 0H30', '#ab6c3d', 5) + flat('M46 0L26-9v18zM-46-8h14l6 8-6 8h-14l6-8z', '#5dbb43')),
  'skill/duo_chong_she_ji_top': shot(
    (turn) => comet(FIRE, '')(turn) + line('M-30 0H30', '#8f3f0c', 5) + flat('M48 0L24-11v22z', '#ffd35a'),
  ),
  'skill/shi_xiang': strip([90, 130], statue('#a79a88', '#ffe06a')),
  'skill/shi_xiang_top': strip([110, 160], statue('#e0b64a', '#ff9a5a')),
  'hero/shang_yang/sword_power': shot((turn) => sweep(['#ffffff', '#ffd35a', '#f5ab2e'])(0.45 + turn * 0.1)),
  'hero/wu_song/fu_hu_quan': shot((turn) =>
    comet(GOLD, `<path d="M0-20q26-6 34 8 2 22-14 28-20 4-26-10z" fill="#ffb347" stroke="${INK}" stroke-width="4"/>`)(turn),
  ),
  'hero/hou_yi/lie_yan_jian': shot((turn) => comet(FIRE, line('M-20 0H34', '#8f3f0c', 5) + flat('M48 0L28-10v20z', '#fff3b0'))(turn)),
  'hero/hou_yi/jian_she_hou_qiu': shot((turn) => comet(FIRE, spot(14, 0, 15, '#ffd35a'))(turn)),
  'hero/hua_mu_lan/solider': strip(
    [70, 90],
    (turn) =>
      spot(0, -24, 16, '#ffd2aa', ` stroke="${INK}" stroke-width="4"`) +
      `<path d="M-18-26q0-22 18-22t18 22zM-20-4h40l6 34h-52z" fill="#e4553d" stroke="${INK}" stroke-width="4"/>` +
      line(`M-8 30l${n(6 * Math.sin(2 * Math.PI * turn))} 16M8 30l${n(-6 * Math.sin(2 * Math.PI * turn))} 16`, INK, 8) +
      line('M30-40V40', '#8a5a34', 5),
  ),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi': strip(
    64,
    comet(['#e9dcff', '#8a6ad8', '#3a2470'], flat('M44 0L20-9h-30v18h30z', '#2c2340')),
    6,
  ),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi_top': strip(
    64,
    comet(['#ffffff', '#c08aff', '#5a2c8e'], flat('M48 0L20-12h-34v24h34z', '#3d2c66')),
    6,
  ),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi_final': strip(64, comet(GOLD, flat('M50 0L16-18h-34v36h34z', '#3d2c66')), 6),
};

/** Two runs in one file would need a layout of their own: the lightning is drawn by hand. */
function lightning(): Record<string, string> {
  const [width, tall, flat] = [70, 200, 60];
  const middle = Array.from(
    { length: 6 },
    (_, i) =>
      `<svg x="${i * width}" width="${width}" height="${tall}" viewBox="-35 -50 70 100" preserveAspectRatio="none">${bolt(GOLD, i)}</svg>`,
  );
  const bottom = Array.from(
    { length: 6 },
    (_, i) =>
      `<svg x="${i * width}" y="${tall}" width="${width}" height="${flat}" viewBox="-50 -50 100 100" preserveAspectRatio="none">${burst(GOLD)(i / 6)}</svg>`,
  );
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" width="${width * 6}" height="${tall + flat}">${middle.join('')}${bottom.join('')}</svg>\n`;
  const runs = {
    lightning_middle: { at: [0, 0], size: [width, tall], count: 6 },
    lightning_bottom: { at: [0, tall], size: [width, flat], count: 6 },
  };
  return {
    'plist/skill/skill_lightning.svg': picture,
    'plist/skill/skill_lightning.atlas.json': `${JSON.stringify({ picture: 'skill_lightning.svg', runs })}\n`,
  };
}

// ---- single pictures ----

const picture = (size: number | readonly [number, number], body: string): string => {
  const [width, height] = typeof size === 'number' ? [size, size] : size;
  return svg(
    width,
    height,
    [],
    `<g transform="translate(${width / 2} ${height / 2}) scale(${(width / 100).toFixed(3)} ${(height / 100).toFixed(3)})">${body}</g>`,
  );
};
/** A sign in its colours, turned so that it points to the right. */
const thing = (sign: Sign, paint: PaintName, size: number, turn = 0): string => {
  const [, , dark] = PAINTS[paint];
  const scale = (size / 64) * (turn % 90 ? 0.8 : 0.95);
  const body = `<path d="${BATTLE_SIGNS[sign]}" transform="translate(-32 -32)" fill="url(#a)" stroke="${dark}" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"/>`;
  return svg(
    size,
    size,
    [paint],
    `<g transform="translate(${size / 2} ${size / 2}) rotate(${turn}) scale(${scale.toFixed(3)})">${body}</g>`,
  );
};

/** By E_BulletType. */
const BULLETS: readonly (readonly [name: string, sign: Sign, paint: PaintName, turn?: number])[] = [
  ['monsterline', 'rock', 'purple', 90],
  ['monster_skill_124', 'star', 'red'],
  ['monster_skill_130_drop', 'drop', 'purple'],
  ['monsterfollow', 'drop', 'green', -90],
  ['skillquantao', 'fist', 'red', 90],
  ['yadianna_lance', 'sword', 'gold', 45],
  ['hero_daerwen', 'ball', 'green'],
  ['hero_mozhate', 'cards', 'purple'],
  ['hero_suoer', 'bolt', 'gold', -45],
  ['hero_diaochanbattery', 'bomb', 'dark'],
  ['hero_aidisheng', 'bulb', 'gold', 90],
  ['hero_mozhate_magicball', 'ball', 'purple'],
  ['hero_beiduofen_music', 'waves', 'pink'],
  ['hero_wuzetian_na', 'medal', 'red'],
  ['hero_wuzetian_machine', 'battery', 'red', 90],
  ['hero_libaisoldier', 'sword', 'blue', 45],
  ['hero_houyi_arrow', 'arrows', 'orange', 45],
  ['hero_baozheng_lingpai', 'shield', 'gold', 90],
  ['hero_nvwa_shuidan', 'drop', 'blue', -90],
  ['hero_antusheng_tonghua', 'book', 'pink'],
  ['hero_wuzetian_zidan', 'star', 'gold'],
  ['hero_niudun_zidan', 'ball', 'red'],
  ['hero_aiyinsitan_zidan', 'star', 'blue'],
  ['hero_daji', 'heart', 'pink'],
  ['weapon_paopaoqiang', 'ball', 'blue'],
  ['weapon_heidongmodaoshu', 'swirl', 'purple'],
  ['weapon_moyinqin', 'waves', 'teal'],
];
const bubble = picture(
  110,
  `<circle r="46" fill="#9be4ff" fill-opacity=".35" stroke="#e4f8ff" stroke-width="5"/>${line('M-26-18q8-14 22-16', '#ffffff', 7)}`,
);

const weight = (top: string): string =>
  `<g stroke="${INK}" stroke-width="3.500"><rect x="-34" y="-5" width="68" height="10" rx="4" fill="#aebfce"/>${[-1, 1].map((side) => `<rect x="${side * 30 - 8}" y="-34" width="16" height="68" rx="6" fill="${top}"/><rect x="${side * 42 - 5}" y="-24" width="10" height="48" rx="4" fill="${top}"/>`).join('')}</g>`;
const hammer = (head: string, light: string): string =>
  `<g stroke="${INK}" stroke-width="4" stroke-linejoin="round"><rect x="-46" y="-6" width="60" height="12" rx="5" fill="#8a5a34"/><path d="M6-32h30l8 8v48l-8 8H6z" fill="${head}"/></g>${line('M14-24h20', light, 5)}`;
const lighter = (body: string, colours: Colours): string =>
  flame(0, -18, 1.1, 3, colours) +
  `<g stroke="${INK}" stroke-width="4"><rect x="-17" y="-6" width="34" height="48" rx="5" fill="${body}"/><path d="M-13-6v-12h26v12z" fill="#aebfce"/></g>${line('M-9 4v24', '#ffffff', 4, 0.7)}`;
const pot = (colour: string): string =>
  `<g stroke="${INK}" stroke-width="4"><circle r="40" fill="${colour}"/><circle r="29" fill="#3a3047"/><rect x="34" y="-6" width="16" height="12" rx="4" fill="#8a5a34"/></g>${line('M-18-12q8-12 22-12', '#ffffff', 5, 0.5)}`;
const blade = (colour: string): string => blades(INK, colour);
const stone = (colour: string): string =>
  `<path d="M-36 8L-24-28 8-40 36-18 38 16 12 38-20 34z" fill="${colour}" stroke="${INK}" stroke-width="5" stroke-linejoin="round"/>${line('M-14-16L6-24M-6 12l16 6', '#ffffff', 4, 0.4)}`;
const spring = (colour: string): string =>
  spot(0, 0, 34, colour, ` stroke="${INK}" stroke-width="5"`) + line('M-20-8q8-16 22-16', '#ffffff', 6, 0.8);
const mark = (colour: string, inner: string): string =>
  spot(0, 0, 46, '#2b1a3a', ` fill-opacity=".8" stroke="${colour}" stroke-width="6"`) + inner;
const shade = (colour: string, opacity: number): string => `<ellipse rx="46" ry="30" fill="${colour}" fill-opacity="${opacity}"/>`;
const danger = (colour: string): string =>
  spot(0, 0, 46, colour, ` fill-opacity=".22" stroke="${colour}" stroke-width="3"`) +
  `<circle r="34" fill="none" stroke="${colour}" stroke-width="2.500" stroke-dasharray="14 9"/>`;
const zigzag = (seed: number, colours: Colours): string => {
  const d = `M-50 0${Array.from({ length: 9 }, (_, i) => `L${-40 + i * 10} ${n(26 * Math.sin(seed * 7 + i * 2.4))}`).join('')}L50 0`;
  return line(d, colours[2], 22, 0.4) + line(d, colours[1], 11) + line(d, colours[0], 5);
};
const beam = (seed: number, colours: Colours): string =>
  flat(`M-50-${20 + seed}h100v${40 + 2 * seed}h-100z`, colours[2], 0.5) +
  flat(`M-50-${10 + seed}h100v${20 + 2 * seed}h-100z`, colours[1]) +
  flat('M-50-5h100v10h-100z', colours[0]);
const numbered = (path: string, from: number, to: number, draw: (i: number) => string): [string, string][] =>
  Array.from({ length: to - from + 1 }, (_, i) => [`${path} (${from + i})`, picture([215, 60], draw(from + i))]);

const PALINGS: Readonly<Record<number, readonly [post: string, rope: string]>> = {
  101: ['#ab6c3d', '#e4553d'],
  3: ['#7d6a55', '#a8c0a0'],
  7: ['#5a3a34', '#f3842c'],
  19: ['#4a3560', '#f3842c'],
};
const paling = (post: string, rope: string): string =>
  `<g stroke="${INK}" stroke-width="3"><path d="M-14 48v-84l14-12 14 12v84z" fill="${post}"/><path d="M-48-8q48 16 96 0v12q-48 16-96 0z" fill="${rope}"/></g>`;

const band = (fill: string, edge: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="100"><path d="M0 0h60v100H0z" fill="${fill}" fill-opacity=".88"/><path d="M0 6h60M0 94h60" stroke="${edge}" stroke-width="5"/></svg>\n`;

const PICTURES: Readonly<Record<string, string>> = {
  ...Object.fromEntries(BULLETS.map(([name, sign, paint, turn]) => [`bullet/${name}`, thing(sign, paint, 36, turn)])),
  'bullet/weapon_paopaoqiang_big': bubble,
  'bullet/fei_cheng': picture([200, 160], weight('#4d566e')),
  'bullet/fei_cheng_top': picture([260, 210], weight('#e4553d')),
  'bullet/thor_hammer': picture([130, 100], hammer('#aebfce', '#ffffff')),
  'bullet/thor_hammer_top': picture([150, 120], hammer('#7a5cff', '#e9dcff')),
  'bullet/fly_lighter': picture(90, lighter('#e4553d', FIRE)),
  'bullet/fly_lighter_top': picture(100, lighter('#f5ab2e', FIRE)),
  'bullet/fly_lighter_monster': picture(60, lighter('#7a5cb8', POISON)),
  'bullet/xuanzhuandan': picture(80, blade('#cfdbe6')),
  'bullet/xuanzhuandan_top': picture(90, blade('#ffd35a')),
  'bullet/yue_qian_zi_dan': picture(48, spring('#5dbb43')),
  'bullet/yue_qian_zi_dan_top': picture(56, spring('#f3842c')),
  'bullet/stone_290000': picture(64, stone('#a79a88')),
  'bullet/stone_290000_big': picture(80, stone('#c9a24a')),
  'bullet/boomerang': picture(
    80,
    `<path d="M-40 24Q-16-44 40-34 26-22 8-12-6 2-22 34z" fill="#f3842c" stroke="${INK}" stroke-width="5" stroke-linejoin="round"/>${line('M-22 6Q-6-20 22-26', '#ffd9a0', 5)}`,
  ),
  'bullet/fly_wheel': picture(
    90,
    `<path d="${star(10, 46, 34)}" fill="#aebfce" stroke="${INK}" stroke-width="4"/>${spot(0, 0, 18, '#e4553d', ` stroke="${INK}" stroke-width="4"`)}`,
  ),
  'bullet/fengche': picture([150, 46], mill('#ffd35a', '#8f5210')(0)),
  ...Object.fromEntries(
    [70301, 70302, 70401, 70501].map((id, i) => [
      `bullet/${id}_bullet`,
      picture(48, blade(['#cfdbe6', '#a6ec5c', '#7fd8ff', '#ff8a5a'][i])),
    ]),
  ),
  'skill/fei_cheng_shadow': picture([160, 90], shade('#1d1030', 0.4)),
  'skill/pingdiguo': picture(130, pot('#6d7486')),
  'skill/pingdiguo_top': picture(150, pot('#f5ab2e')),
  'skill/270000_point': picture(
    50,
    spot(0, 0, 40, '#ff5a8c', ' fill-opacity=".4"') + spot(0, 0, 24, '#ff9ac6') + spot(0, 0, 12, '#ffffff'),
  ),
  'skill/slash_effect': picture([110, 60], sweep(BLOOD)(0.5)),
  ...Object.fromEntries([
    ...numbered('skill/lightning_big/lightning_big', 1, 4, (i) => zigzag(i, ['#ffffff', '#ffe06a', '#f3842c'])),
    ...numbered('skill/laser/laser', 3, 6, (i) => beam(i, PINK)),
    ...numbered('skill/laser_top/laser_top', 3, 6, (i) => beam(i * 2, GOLD)),
  ]),
  'monster_skill/meteorite_area': picture(220, danger('#f0562b')),
  'monster_skill/meteorite_bullet': picture(
    160,
    flat('M46-50L-8-14 12 20 50-46z', '#ffb02e', 0.8) + moved(-10, 12, stone('#a3502e'), 0, 0.9),
  ),
  'hero/ya_dian_na/jia_gong_su': picture(200, danger('#ffb02e')),
  'com/warn_zone_circle': picture(220, danger('#e4553d')),
  'com/baoji_di': picture([110, 70], flat(star(11, 50, 36), '#ffe06a', 0.95) + flat(star(11, 42, 32), '#ffffff', 0.8)),
  'prop/ZD_light_2': picture(140, ring(46, 5, '#ffe06a') + spot(0, 0, 42, '#ffe06a', ' fill-opacity=".18"')),
  'paling/boss_area': picture([220, 120], danger('#e4553d')),
  ...Object.fromEntries(
    Array.from({ length: 28 }, (_, i) => (i === 27 ? 101 : i + 1)).map((surface) => [
      `paling/${surface}`,
      picture([110, 100], paling(...(PALINGS[surface] ?? PALINGS[101]))),
    ]),
  ),
  'buff/bleeding': picture(44, mark('#f2583e', flat('M0-28Q24 4 18 20 10 34 0 34-12 34-18 20-24 4 0-28z', '#f2583e'))),
  'buff/frost': picture(
    120,
    `<rect x="-46" y="-46" width="92" height="92" rx="18" fill="#9be4ff" fill-opacity=".5" stroke="#e4f8ff" stroke-width="5"/>${line('M-30-10L-8-34M-34 16L20-36M10 34L36 6', '#ffffff', 5, 0.8)}`,
  ),
  'buff/fury': picture(52, mark('#f3842c', flame(0, 12, 1.5, 0, FIRE))),
  'buff/invincible': picture(52, mark('#ffe06a', flat('M0-30l26 9v18Q26 20 0 32-26 20-26-3v-18z', '#ffe06a'))),
  'buff/execute_bg': picture([100, 90], flat(star(9, 48, 30), '#a3200f', 0.9)),
  'buff/execute': svg(60, 40, [], word('斩', 30, 32, 34, '#ffffff', '#5a0f08', 5)),
  'buff/attack_up': picture(40, flat('M0-40L36 0H14v36h-28V0h-22z', '#ff8a3a') + line('M0-30L24-4', '#ffffff', 5, 0.7)),
  ...Object.fromEntries(
    Object.entries({ 1: LIFE, 2: ICE, 3: ['#f2d9ff', '#a868e6', '#5a2c8e'], 4: GOLD, 99: PINK }).map(([type, [light, middle, dark]], i) => [
      `energy/res_${type}`,
      picture(
        22 + 3 * i,
        `<path d="M0-46L34-10 0 46-34-10z" fill="${middle}" stroke="${dark}" stroke-width="8" stroke-linejoin="round"/><path d="M0-30L14-10 0 6-14-10z" fill="${light}"/>`,
      ),
    ]),
  ),
  'play_type/light_formation/circle': picture(
    200,
    spot(0, 0, 46, '#ffe06a', ' fill-opacity=".2" stroke="#ffe06a" stroke-width="3"') + ring(38, 1.5, '#fff3b0', 0.8),
  ),
  'play_type/light_formation/circle_ring': picture(200, ring(42, 7, '#ffd35a')),
  'play_type/light_formation/circle_done': picture(
    200,
    spot(0, 0, 46, '#8fe05a', ' fill-opacity=".3" stroke="#8fe05a" stroke-width="4"') + line('M-18 2l12 12 24-26', '#ffffff', 8),
  ),
  'play_type/defense_mode/floor_1': picture(
    [420, 400],
    `<circle r="47" fill="#f3dcb0" fill-opacity=".55" stroke="#8a6236" stroke-width="2"/>${ring(36, 1, '#8a6236', 0.6)}`,
  ),
  'play_type/defense_mode/floor_2': picture(
    [660, 640],
    '<circle r="48" fill="#c9a24a" fill-opacity=".35" stroke="#8a6236" stroke-width="1.500"/>',
  ),
  'play_type/defense_mode/circle_1': picture([110, 48], shade('#4d566e', 0.55)),
  'play_type/defense_mode/circle_2': picture(
    [110, 48],
    `<ellipse rx="46" ry="42" fill="none" stroke="#7fd8ff" stroke-width="6" stroke-dasharray="16 9"/>`,
  ),
  'ui/speed': picture(
    76,
    `<circle r="46" fill="#3f9fe8" stroke="#1d5596" stroke-width="6"/><path d="M-24-20L0 0-24 20zM2-20L26 0 2 20z" fill="#fff" stroke="#1d5596" stroke-width="3"/>`,
  ),
  'ui/way_arrow': picture(
    70,
    `<path d="M-34-26L40 0-34 26-18 0z" fill="#ffb02e" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/>`,
  ),
  'ui/white': picture(8, '<path d="M-50-50h100v100h-100z" fill="#fff"/>'),
  'ui/edge': `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><defs><radialGradient id="a" r=".72"><stop offset=".6" stop-color="#e4321e" stop-opacity="0"/><stop offset="1" stop-color="#e4321e" stop-opacity=".75"/></radialGradient></defs><path d="M0 0h240v240H0z" fill="url(#a)"/></svg>\n`,
  'ui/band_red': band('#b3261a', '#ffb199'),
  'ui/band_orange': band('#d8641c', '#ffe0a3'),
  'com/warn_lane': `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><path d="M0 2h60v56H0z" fill="#e4553d" fill-opacity=".35" stroke="#ff8a6a" stroke-width="3"/></svg>\n`,
  'com/warn_lane_end': `<svg xmlns="http://www.w3.org/2000/svg" width="80" height="80"><path d="M10 10l34 30-34 30h22l36-30-36-30z" fill="#ffd0c4" stroke="#87200f" stroke-width="4" stroke-linejoin="round"/></svg>\n`,
  'ui/help': svg(
    110,
    56,
    [],
    `<path d="M8 6h94q4 0 4 6v22q0 6-4 6H60l-10 12-4-12H8q-4 0-4-6V12q0-6 4-6z" fill="#fffdf3" stroke="${INK}" stroke-width="4"/>${word('救命！', 55, 33, 24, '#e4553d', '#ffffff', 2)}`,
  ),
  'ui/target': picture(
    60,
    `<path d="M0 40L-30 0h18v-40h24V0h18z" fill="#e4553d" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/>`,
  ),
};

/** By path below the folder of assets, with what follows the name. */
export const effectFiles = (): Record<string, string> => ({
  ...Object.fromEntries(Object.entries(PICTURES).map(([path, content]) => [`images/battle/${path}.svg`, content])),
  'images/uis/battle/quick_fight/angry.svg': picture(
    52,
    spot(0, 0, 42, '#e4553d', ` stroke="${INK}" stroke-width="5"`) + line('M-24-18l18 8M24-18L6-10M-16 20q16-14 32 0', '#ffffff', 7),
  ),
  'images/uis/main/circle_jingying.svg': picture(
    [120, 60],
    '<ellipse rx="44" ry="40" fill="#f3842c" fill-opacity=".2" stroke="#f3842c" stroke-width="6"/>',
  ),
  ...Object.fromEntries(Object.entries(ANIMATIONS).flatMap(([path, one]) => atlasFiles(`plist/${path}`, one))),
  ...lightning(),
});

export {
  BLOOD,
  bolt,
  burst,
  comet,
  DUST,
  FIRE,
  fades,
  flame,
  flat,
  GOLD,
  ICE,
  INK,
  LIFE,
  line,
  moved,
  n,
  PINK,
  picture,
  ring,
  rising,
  round,
  smoke,
  sparks,
  spot,
  spread,
  star,
  strip,
  sweep,
  THUNDER,
};
