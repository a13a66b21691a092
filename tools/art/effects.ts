// What flies, burns and bursts in a battle: frame animations and single pictures. Everything looks to the right.
import { BATTLE_SIGNS } from './battleScreens';
import {
  arcBlade,
  atlasOfRuns,
  BLOOD,
  blades,
  bolt,
  burning,
  burst,
  type Colours,
  comet,
  crossed,
  DUST,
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
  mill,
  moved,
  n,
  PINK,
  POISON,
  picture,
  plus,
  pool,
  ring,
  rising,
  round,
  SLOW,
  shock,
  smoke,
  soldier,
  sounding,
  sparks,
  spot,
  spread,
  star,
  strip,
  sweep,
  THUNDER,
} from './brushes';
import { atlasFiles, type Strip } from './monsters';
import { INK } from './scenery';
import { PAINTS, type PaintName, svg, word } from './svg';

/**
 * Narrowing the names to the keys of BATTLE_SIGNS lets the compiler reject a row of BULLETS whose
 * sign has no path. With plain strings the word "undefined" would end up in the path data instead.
 */
type Sign = keyof typeof BATTLE_SIGNS;

// ---- animations ----

const shot = (frame: Frame): Strip => strip(80, frame);
/** What enemies shoot has a red glow, whatever its own colour. */
const hostile: Frame = (turn) => spot(0, 0, 46 + 3 * Math.sin(2 * Math.PI * turn), '#ff3a24', ' fill-opacity=".5"');
/**
 * Painted from the back to the front: the pulsing red disc, an inked disc of radius 29 and a pale
 * highlight at its upper left. The red radius swings between 43 and 49 while the ink ends at 32.5,
 * so a red rim shows in every frame. Only the first two colours are used; the third has no effect
 * here.
 */
const bossShot = (colours: Colours): Strip =>
  strip(48, (turn) => hostile(turn) + spot(0, 0, 29, colours[1], ` stroke="${INK}" stroke-width="7"`) + spot(-7, -8, 10, colours[0]), 6);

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

/**
 * Gives the body that comet carries for the three hei_jing_qian_bi strips. The streak is fixed
 * from x -4 to 24 at y -2, whatever the outline, so a new path has to cover that stretch or the
 * streak sticks out. The paths in use do, and they have their tip at x 44 or 46, which makes them
 * point to the right.
 */
const crystal = (d: string): string =>
  `${glow(44, '#c08aff', 0.8)}<path d="${d}" fill="#3d2c66" stroke="#e9dcff" stroke-width="4" stroke-linejoin="round"/>${line('M-4-2H24', '#c08aff', 4)}`;

/**
 * Each key is a path that effectFiles puts below plist/ and hands to atlasFiles, so renaming a key
 * renames the output. Frames draw around the origin from turn alone. Repeating ones must look the
 * same at turn 0 and 1: the three stars of vertigo move only two thirds of a circle, which is
 * enough because they stand a third apart. Others run once and fade, as in sui_shi, where 40 *
 * turn * (1 - turn) lifts the stones by 10 at half time and sets them down at the end.
 */
const ANIMATIONS: Readonly<Record<string, Strip>> = {
  // Bursts, waves and what lies on the ground.
  'hero/da_er_wen/zidanbaozha': strip(160, burst(FIRE), SLOW),
  'hero/cao_cao/zhen_dang_bo': strip(240, shock, SLOW),
  'hero/ya_dian_na/zhi_liao': strip(140, rising(plus('#8fe05a')), SLOW),
  'skill/tuzizha': strip(200, burst(['#fff6d8', '#ff9a4a', '#d8386c']), SLOW),
  'skill/sui_shi': strip(
    240,
    (turn) =>
      moved(0, 4, smoke(DUST)(0.35 + 0.65 * turn), 0, 0.55) +
      round(7, (angle, i) =>
        moved(
          (16 + 14 * turn) * Math.cos(angle),
          8 + (6 + 8 * turn) * Math.sin(angle) - 40 * turn * (1 - turn),
          flat('M-5 4l3-9 7 2 2 7z', '#7d6a55', fades(turn)),
          i * 50 + 90 * turn,
          0.4,
        ),
      ),
    12,
  ),
  'skill/x_sword': strip(100, crossed(ICE)),
  'skill/x_sword_f': strip(160, spread(ICE), SLOW),
  'skill/dian_yin_bo': strip(280, sounding('#ffb02e'), 12),
  'skill/dian_yin_bo_top': strip(280, sounding('#ff5a9a'), 12),
  'skill/fire_path': strip(90, (turn) =>
    [-16, 12].map((x, i) => flame(x, 14, 1.7, 6 * Math.sin(2 * Math.PI * (turn + i / 2)), FIRE)).join(''),
  ),
  'skill/fire_path_top': strip(100, (turn) =>
    [-24, 0, 22].map((x, i) => flame(x, 16, 2, 6 * Math.sin(2 * Math.PI * (turn + i / 3)), ['#ffffff', '#8fd8ff', '#3f7fe8'])).join(''),
  ),
  'skill/thunder_ball': strip(90, sparks(THUNDER)),
  'skill/thor_hammer_explode': strip(150, (turn) => burst(THUNDER)(turn) + spread(THUNDER)(turn), SLOW),
  'skill/lighter_fire': strip(170, burning(FIRE)),
  'skill/lighter_fire_big': strip(200, burning(['#ffffff', '#ffd35a', '#f0562b'])),
  'skill/guo_xian': strip(
    280,
    (turn) =>
      round(6, (angle) =>
        [0, 0.5]
          .map((shift) => {
            // The two shifts keep two arcs on each of the six spokes, half a cycle apart, so one
            // is at its brightest while the other vanishes. With turn 0.7 they stand at 0.7 and
            // 0.2; the remainder brings the sum 1.2 back into the range below 1.
            const at = (turn + shift) % 1;
            // As at grows, the radius shrinks from 41 to 17 and the arc turns by 1.05 radians,
            // about a sixth of a circle, so it spirals inwards. The sine makes it clear at both
            // ends and strongest in the middle: at 0.5 the radius is 29 and the opacity 0.8.
            // Without that fade the jump back to the outer edge would be seen.
            return flat(arcBlade(41 - 24 * at, 1.6, angle + at * 1.05, angle + at * 1.05 + 0.7), '#fff1d6', Math.sin(Math.PI * at) * 0.8);
          })
          .join(''),
      ) + glow(41, '#ffb02e', 0.25, true),
    12,
  ),
  'monster_skill/swamp': strip(170, pool(POISON), SLOW),
  'monster_skill/quadra_cut': strip([150, 260], sweep(BLOOD), 12),
  'monster_skill/meteorite_hit': strip(180, (turn) => smoke(DUST)(turn) + burst(FIRE)(turn), SLOW),
  'monster_skill/jump_smoke': strip([240, 130], smoke(DUST), SLOW),
  // Its front half is empty: it lies under the monster.
  'monster_skill/dash_smoke': strip([280, 70], (turn) =>
    [0, 1, 2, 3]
      .map((i) => {
        // The four puffs are a quarter of a cycle apart, so the trail is spread over its whole
        // length in every frame. At turn 0.5 they stand at 0.5, 0.75, 0 and 0.25.
        const at = (turn + i / 4) % 1;
        // A puff drifts back and up while it grows and fades: halfway it is at x -72 with radius
        // 17 and opacity 0.4. Its right edge is at -20 - 70 * at, so nothing is painted further
        // right than -20, which keeps the front empty. Odd puffs sit 6 lower, and the remainder by
        // 3 gives the fourth the colour of the first.
        return spot(-30 - 84 * at, 10 - 18 * at + 6 * (i % 2), 10 + 14 * at, DUST[i % 3], ` fill-opacity="${n(0.8 * (1 - at))}"`);
      })
      .join(''),
  ),
  'monster_skill/thorn': strip([100, 90], (turn) =>
    [-34, -12, 12, 34]
      .map((x, i) => {
        // Height of one thorn, from 0 to 70. Those further right have a head start of 0.1 each: at
        // turn 0.2 the first is 42 high and the last 63. The limit of 1 stops the growth, so from
        // a third of the animation on all four stand still at full height.
        const up = 70 * Math.min(1, turn * 3 + 0.1 * i);
        // The foot stays at y 42 and only the tip moves, since y counts downwards: at full height
        // the tip is at -28. The colours alternate so that neighbours can be told apart.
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
  'prop/poison_gas': strip(110, (turn) => faded(0.7 * Math.sin(Math.PI * turn), glow(48, POISON[1]) + smoke(POISON, 26)(turn * 0.6)), SLOW),
  'monster_debuff/monster_dead': strip(
    100,
    (turn) =>
      smoke(['#ffffff', '#e9dcff', '#b9a3e0'], 30)(turn) + flat(star(5, 20 * (1 - turn), 9 * (1 - turn), turn * 3), '#ffe06a', fades(turn)),
    SLOW,
  ),
  'monster_debuff/jian_su': strip([90, 50], (turn) =>
    [0, 1, 2]
      .map((i) => {
        // Each arrow runs from x 30 to -30 and then starts again on the right. At turn 0 the three
        // are at 30, 10 and -10, and at a third of the cycle they fill the same three places in
        // another order, so the loop closes without a visible jump.
        const x = 30 - 60 * ((turn + i / 3) % 1);
        // The stroke goes out to the left and comes back, which makes an arrowhead pointing left,
        // the way it moves. All three need the same colour and opacity, or the exchange of places
        // at the wrap would show.
        return line(`M${n(x)}-22l-16 22 16 22`, '#7fb8ff', 9, 0.85);
      })
      .join(''),
  ),
  'monster_debuff/vertigo': strip(
    [52, 30],
    (turn) =>
      `<ellipse rx="34" ry="22" fill="none" stroke="#fff3b0" stroke-opacity=".7" stroke-width="4"/>${round(3, (angle) => {
        const at = angle + ((2 * Math.PI) / 3) * 2 * turn;
        const one = `<path d="${star(5, 14, 7)}" transform="scale(1 1.700)" fill="#ffe06a" stroke="#8f5210" stroke-width="3"/>`;
        return moved(34 * Math.cos(at), 22 * Math.sin(at), one);
      })}`,
  ),
  // Bullets.
  'monster_skill/missile': strip(
    48,
    (turn) =>
      hostile(turn) +
      moved(-24, 0, flame(0, 0, 1, 5 * Math.sin(2 * Math.PI * turn), FIRE), -90) +
      `<g stroke="${INK}" stroke-width="6" stroke-linejoin="round"><path d="M-24-30L0-16v32l-24 14z" fill="#e4553d"/><path d="M-20-17h34q20 2 32 17-12 15-32 17h-34z" fill="#e8edf3"/></g>`,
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
  'hero/shang_yang/sword_power': shot((turn) => sweep(GOLD)(0.34 + 0.08 * Math.sin(2 * Math.PI * turn))),
  'hero/wu_song/fu_hu_quan': shot((turn) =>
    comet(
      GOLD,
      `<path d="M-2-22q8-9 28-8 21 0 21 16v28q0 16-21 16-22 1-28-10z" fill="#ffb347" stroke="${INK}" stroke-width="4"/>${line('M26-14h19M26 0h20M26 14h19M6-22l5 10M15-26l4 9M6 20l5-9', '#8f3f0c', 3.5)}`,
    )(turn),
  ),
  'hero/hou_yi/lie_yan_jian': shot((turn) => comet(FIRE, line('M-20 0H34', '#8f3f0c', 5) + flat('M48 0L28-10v20z', '#fff3b0'))(turn)),
  'hero/hou_yi/jian_she_hou_qiu': shot((turn) => comet(FIRE, spot(14, 0, 15, '#ffd35a'))(turn)),
  'hero/hua_mu_lan/solider': strip([70, 90], soldier),
  'battle/skill_shadow': strip(
    [170, 150],
    (turn) =>
      glow(47 + 2 * Math.sin(2 * Math.PI * turn), '#ffd35a') +
      `<ellipse cy="30" rx="36" ry="11" fill="#fff3b0" fill-opacity=".5" stroke="#ffffff" stroke-width="2.500"/>` +
      rising((size) => moved(0, 0, flat(star(4, 9, 3), '#ffffff'), 0, size))(turn),
    20,
  ),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi': strip(64, comet(['#e9dcff', '#8a6ad8', '#3a2470'], crystal('M44 0L20-9h-30v18h30z')), 6),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi_top': strip(64, comet(['#ffffff', '#c08aff', '#5a2c8e'], crystal('M46 0L20-12h-34v24h34z')), 6),
  'weapon/hei_jing_qian_bi/hei_jing_qian_bi_final': strip(64, comet(GOLD, crystal('M46 0L16-18h-34v36h34z')), 6),
};

// ---- single pictures ----

/** A sign in its colours, turned so that it points to the right. */
const thing = (sign: Sign, paint: PaintName, size: number, turn = 0, isHostile = false): string => {
  // The middle colour is skipped because the body is filled with the gradient; the light one
  // serves the aura and the dark one the outline.
  const [light, , dark] = PAINTS[paint];
  // The red disc gives enemy bullets the same mark as the animated ones. It replaces the glow in
  // the paint's own colour instead of being added to it, so a purple enemy sign has no purple
  // light around it.
  const aura = isHostile ? spot(0, 0, size / 2, '#ff3a24', ' fill-opacity=".55"') : glow(size / 2, light);
  // Signs are drawn in a box of 64. Turned by a slanting angle, the corners of that box reach
  // further out, so the sign is made smaller. At size 36 a turn of 0, 90 or -90 gives 0.534 and a
  // turn of 45 or -45 gives 0.45; the remainder of a negative slant is negative but still counts
  // as true.
  const scale = (size / 64) * (turn % 90 ? 0.8 : 0.95);
  // Moving the box by -32 both ways puts its centre on the origin, so that the rotation and scale
  // around it turn the sign about its own middle and not about a corner.
  const body = `<path d="${BATTLE_SIGNS[sign]}" transform="translate(-32 -32)" fill="url(#a)" stroke="${dark}" stroke-width="5" stroke-linejoin="round" stroke-linecap="round"/>`;
  // The fill refers to the id "a" inside the same image, which is why the paint goes along in the
  // list. The aura stays outside the rotated group: its radius is already in pixels of the
  // finished picture and must not be scaled again.
  return svg(
    size,
    size,
    [paint],
    `<g transform="translate(${size / 2} ${size / 2})">${aura}<g transform="rotate(${turn}) scale(${scale.toFixed(3)})">${body}</g></g>`,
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
  ['hero_suoer', 'bolt', 'gold', -45],
  ['hero_diaochanbattery', 'bomb', 'dark'],
  ['hero_aidisheng', 'bulb', 'gold', 90],
  ['hero_baozheng_lingpai', 'shield', 'gold', 90],
  ['hero_nvwa_shuidan', 'drop', 'blue', -90],
  ['hero_antusheng_tonghua', 'book', 'pink'],
  ['hero_wuzetian_zidan', 'star', 'gold'],
  ['hero_aiyinsitan_zidan', 'star', 'blue'],
  ['hero_daji', 'heart', 'pink'],
];
/**
 * The large form of weapon_paopaoqiang. Its outline is 5 wide where the small one has 9, because
 * the small one is drawn at 36 and a thin line would be lost there.
 */
const bubble = picture(
  110,
  `<circle r="46" fill="#9be4ff" fill-opacity=".35" stroke="#e4f8ff" stroke-width="5"/>${line('M-26-18q8-14 22-16', '#ffffff', 7)}`,
);

/**
 * The stroke is inherited by whatever stands inside, and a shape can still override it with
 * attributes of its own. No fill is set, so each inner shape must bring one or it turns black.
 */
const outlined = (inner: string): string => `<g stroke="${INK}" stroke-width="6" stroke-linejoin="round">${inner}</g>`;
/**
 * The highlight comes last and lies up and to the left, as on the boss shots. Unlike those, the
 * rim takes the dark colour of the set and not the ink.
 */
const orb = ([light, middle, dark]: Colours): string =>
  glow(50, middle) + spot(0, 0, 30, middle, ` stroke="${dark}" stroke-width="6"`) + spot(-7, -8, 12, light);
/**
 * Takes a full set of colours but uses only the first two; the outline is in ink, so the dark one
 * changes nothing.
 */
const tune = ([light, middle]: Colours): string =>
  glow(50, light, 0.8) + outlined(`<path d="M-16 14V-30l50-12v58a15 13 0 1 1-11-13v-23l-28 7v40a15 13 0 1 1-11-13z" fill="${middle}"/>`);
/** Those that no sign looks like. */
const DRAWN_BULLETS: Readonly<Record<string, string>> = {
  hero_daerwen: orb(LIFE),
  hero_mozhate: tune(THUNDER),
  hero_mozhate_magicball: orb(THUNDER),
  hero_beiduofen_music: tune(PINK),
  hero_libaisoldier: comet(ICE, outlined('<path d="M-12-8h42L47 0 30 8h-42zM-20-20h8v40h-8z" fill="#e4f8ff"/>'))(0),
  hero_houyi_arrow:
    line('M-40 0H30', '#55290f', 9) + outlined('<path d="M46 0L18-16v32zM-46-14h16l10 14-10 14h-16l8-14z" fill="#ffb02e"/>'),
  hero_niudun_zidan:
    outlined('<path d="M0-22q-38-18-38 18T0 40q38 0 38-44T0-22z" fill="#e4553d"/><path d="M0-22q2-22 26-22-2 20-26 22z" fill="#5dbb43"/>') +
    line('M-24-4q2-10 10-10', '#ffffff', 6, 0.8),
  hero_wuzetian_machine: comet(FIRE, spot(18, 0, 20, '#fff3b0'))(0),
  hero_wuzetian_na: comet(GOLD, spot(18, 0, 20, '#fffbe0'))(0),
  weapon_paopaoqiang:
    spot(0, 0, 44, '#9be4ff', ' fill-opacity=".5" stroke="#e4f8ff" stroke-width="9"') + line('M-22-12q6-12 18-14', '#ffffff', 10),
  // It is the ice sword that throws it.
  weapon_heidongmodaoshu: glow(50, ICE[1]) + outlined(`<path d="${star(4, 44, 17)}" fill="#c2efff"/>`) + spot(0, 0, 9, '#ffffff'),
  weapon_moyinqin: tune(['#c9fbec', '#35b89c', '#146553']),
};

/**
 * Both ends come from one template, mirrored by side. For side 1 the inner plate covers x 22 to 38
 * and the outer one 37 to 47, overlapping by 1 so that no gap shows. The plates follow the bar in
 * order to hide its ends.
 */
const weight = (top: string): string =>
  `<g stroke="${INK}" stroke-width="3.500"><rect x="-34" y="-5" width="68" height="10" rx="4" fill="#aebfce"/>${[-1, 1].map((side) => `<rect x="${side * 30 - 8}" y="-34" width="16" height="68" rx="6" fill="${top}"/><rect x="${side * 42 - 5}" y="-24" width="10" height="48" rx="4" fill="${top}"/>`).join('')}</g>`;
/**
 * The handle lies to the left and the head to the right, so it flies head first. The head is
 * painted after the handle and covers the end that reaches under it. The light colour serves both
 * the glow and the bolt on the head.
 */
const hammer = (head: string, light: string): string =>
  glow(50, light, 0.5) +
  `<g stroke="${INK}" stroke-width="3" stroke-linejoin="round"><rect x="-44" y="-5" width="56" height="10" rx="4" fill="#8a5a34"/><circle cx="-42" r="6" fill="#f5ab2e"/><path d="M10-36h26l5 8v56l-5 8H10l-5-8v-56z" fill="${head}"/><path d="M5-26h36v6H5zM5 20h36v6H5z" fill="#f5ab2e" stroke-width="2"/></g>${line('M-32-4l4 8M-24-4l4 8M-16-4l4 8', '#ebbd8a', 2)}${flat('M27-16L15 3h7l-3 13L31-3h-7z', light)}`;
/**
 * The flame is painted first and placed at y -18, the upper edge of the metal cap, so the cap
 * hides whatever hangs below it. Its lean is a fixed 3, since this is a still picture.
 */
const lighter = (body: string, colours: Colours): string =>
  flame(0, -18, 1.1, 3, colours) +
  `<g stroke="${INK}" stroke-width="4"><rect x="-17" y="-6" width="34" height="48" rx="5" fill="${body}"/><path d="M-13-6v-12h26v12z" fill="#aebfce"/></g>${line('M-9 4v24', '#ffffff', 4, 0.7)}`;
/** Drawn for the whole area that it pulls from. */
const pot = (colour: string): string =>
  moved(
    0,
    0,
    `<g stroke="${INK}" stroke-width="3"><rect x="-49" y="-9" width="98" height="18" rx="8" fill="#8a5a34"/><circle r="40" fill="${colour}"/><circle r="32" fill="#d8442a"/></g>${flat('M0-31A31 31 0 0 1 0 31 16 16 0 0 1 0 0 16 16 0 0 0 0-31z', '#ffe9c0')}${round(
      7,
      (angle, i) =>
        spot((i % 2 ? 22 : 13) * Math.cos(angle), (i % 2 ? 22 : 13) * Math.sin(angle), 3.5, ['#5dbb43', '#ffb02e', '#87200f'][i % 3]),
    )}${line('M-30-20q8-12 22-15', '#ffffff', 3, 0.6)}`,
    0,
    0.66,
  );
/**
 * Fixes the first argument to the ink, so the spinning blades of both sides differ only in their
 * colour; the enemy ones get the red disc of hostile underneath.
 */
const blade = (colour: string): string => blades(INK, colour);
/**
 * Also forms the body of meteorite_bullet, where it is shifted and scaled to 0.9 in front of its
 * trail. It brings its own outline and light scratches, so callers choose only the colour.
 */
const stone = (colour: string): string =>
  `<path d="M-36 8L-24-28 8-40 36-18 38 16 12 38-20 34z" fill="${colour}" stroke="${INK}" stroke-width="5" stroke-linejoin="round"/>${line('M-14-16L6-24M-6 12l16 6', '#ffffff', 4, 0.4)}`;
const spring = (colour: string): string =>
  spot(0, 0, 34, colour, ` stroke="${INK}" stroke-width="5"`) + line('M-20-8q8-16 22-16', '#ffffff', 6, 0.8);
/**
 * The dark disc is nearly opaque, so the sign stays readable on any background. The inner part is
 * painted over it and should stay within radius 43, where the coloured rim begins.
 */
const mark = (colour: string, inner: string): string =>
  spot(0, 0, 46, '#2b1a3a', ` fill-opacity=".8" stroke="${colour}" stroke-width="6"`) + inner;
/**
 * The opacity goes into the markup as it is, so it has to lie between 0 and 1.
 */
const shade = (colour: string, opacity: number): string => `<ellipse rx="46" ry="30" fill="${colour}" fill-opacity="${opacity}"/>`;
/**
 * One look for every warning area, from the boss area to the zone of 420, so only the colour tells
 * them apart. The solid ring at 48 marks the edge and the dashed one at 42 lies inside it.
 */
const danger = (colour: string): string =>
  glow(48, colour, 0.6, true) +
  ring(48, 1.6, colour) +
  `<circle r="42" fill="none" stroke="${colour}" stroke-width=".8" stroke-dasharray="7 4"/>`;
/**
 * The seed chooses the shape by arithmetic, without chance, so the same seed gives the same file
 * on each run. All pieces begin and end at y 0, so the ends of different ones meet when they are
 * laid side by side.
 */
const zigzag = (seed: number, colours: Colours): string => {
  // Nine corners, 10 apart, between the fixed ends at x -50 and 50. The step of 2.4 radians throws
  // neighbours far apart: for seed 1 the first three lie at about y 17, 0.6 and -18. No corner
  // goes beyond 26 either way.
  const d = `M-50 0${Array.from({ length: 9 }, (_, i) => `L${-40 + i * 10} ${n(26 * Math.sin(seed * 7 + i * 2.4))}`).join('')}L50 0`;
  // The same path three times, from wide to narrow. The order matters: painted the other way
  // round, the wide strokes would cover the bright core.
  return line(d, colours[2], 22, 0.4) + line(d, colours[1], 11) + line(d, colours[0], 5);
};
/**
 * Three bars centred on y 0 and as wide as the drawing. Each height is twice its upper offset,
 * which keeps them centred: seed 3 gives an outer bar from -23 to 23, a middle one from -13 to 13
 * and a core that is fixed at -5 to 5. The minus sign stands in the text before the number, so a
 * seed below -10 would break the path.
 */
const beam = (seed: number, colours: Colours): string =>
  flat(`M-50-${20 + seed}h100v${40 + 2 * seed}h-100z`, colours[2], 0.5) +
  flat(`M-50-${10 + seed}h100v${20 + 2 * seed}h-100z`, colours[1]) +
  flat('M-50-5h100v10h-100z', colours[0]);
/**
 * Both ends are included: 3 to 6 gives four entries, ending in " (3)" to " (6)", and the same
 * number is passed to draw. The blank and the brackets belong to the file name. If to is lower
 * than from, the list is empty.
 */
const numbered = (path: string, from: number, to: number, draw: (i: number) => string, height = 60): [string, string][] =>
  Array.from({ length: to - from + 1 }, (_, i) => [`${path} (${from + i})`, picture([215, height], draw(from + i))]);

/**
 * Holds only the surfaces with colours of their own. PICTURES makes a fence for 1 to 27 and for
 * 101, and a number not listed here falls back to 101, so that entry must stay.
 */
const PALINGS: Readonly<Record<number, readonly [post: string, rope: string]>> = {
  101: ['#ab6c3d', '#e4553d'],
  3: ['#7d6a55', '#a8c0a0'],
  7: ['#5a3a34', '#f3842c'],
  19: ['#4a3560', '#f3842c'],
};
/**
 * The middle post comes after its neighbours, stands taller and reaches 3 lower, which brings it
 * to the front. The rope follows the posts so that it runs across all three, and its own fill
 * overrides the one inherited from the group.
 */
const paling = (post: string, rope: string): string =>
  `<ellipse cy="42" rx="34" ry="7" fill="#1d1030" fill-opacity=".3"/><g stroke="${INK}" stroke-width="3" stroke-linejoin="round" fill="${post}"><path d="M-30 42V-8l9-12 9 12v50zM12 42V-8l9-12 9 12v50zM-12 45v-72L0-44l12 17v72z"/><path d="M-32 10q32 9 64 0v9q-32 9-64 0z" fill="${rope}"/></g>${line('M-5-24V6M-25-6V6M17-6V8', '#ffffff', 3, 0.3)}`;

/**
 * Written out as a whole image, with coordinates from the upper left corner instead of the centre,
 * so the fill reaches the very border. Nothing changes from left to right, so it can be repeated
 * or stretched sideways without a seam.
 */
const band = (fill: string, edge: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="100"><path d="M0 0h60v100H0z" fill="${fill}" fill-opacity=".88"/><path d="M0 6h60M0 94h60" stroke="${edge}" stroke-width="5"/></svg>\n`;

/**
 * Every value is a finished SVG, which effectFiles stores unchanged under images/battle/ with .svg
 * added. On equal keys the later entry wins, so a drawn bullet would replace a sign of the same
 * name. A bullet whose name starts with "monster" gets the red aura; a row without a turn falls
 * back to 0. The energy pictures grow by their place in the list and not by their number: 1, 2, 3,
 * 4 and 99 become 36, 40, 44, 48 and 52 wide.
 */
const PICTURES: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    BULLETS.map(([name, sign, paint, turn]) => [`bullet/${name}`, thing(sign, paint, 36, turn, name.startsWith('monster'))]),
  ),
  ...Object.fromEntries(Object.entries(DRAWN_BULLETS).map(([name, body]) => [`bullet/${name}`, picture(36, body)])),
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
      picture(48, hostile(0) + blade(['#cfdbe6', '#a6ec5c', '#7fd8ff', '#ff8a5a'][i])),
    ]),
  ),
  'skill/fei_cheng_shadow': picture([160, 90], shade('#1d1030', 0.4)),
  'skill/pingdiguo': picture(320, pot('#6d7486')),
  'skill/pingdiguo_top': picture(400, pot('#f5ab2e')),
  'skill/270000_point': picture(
    50,
    spot(0, 0, 40, '#ff5a8c', ' fill-opacity=".4"') + spot(0, 0, 24, '#ff9ac6') + spot(0, 0, 12, '#ffffff'),
  ),
  'skill/slash_effect': picture([110, 60], sweep(BLOOD)(0.5)),
  ...Object.fromEntries([
    ...numbered('skill/lightning_big/lightning_big', 1, 4, (i) => zigzag(i, ['#ffffff', '#ffe06a', '#f3842c']), 320),
    ...numbered('skill/laser/laser', 3, 6, (i) => beam(i, PINK)),
    ...numbered('skill/laser_top/laser_top', 3, 6, (i) => beam(i * 2, GOLD)),
  ]),
  'monster_skill/meteorite_area': picture(220, danger('#f0562b')),
  'monster_skill/meteorite_bullet': picture(
    160,
    flat('M46-50L-8-14 12 20 50-46z', '#ffb02e', 0.8) + moved(-10, 12, stone('#a3502e'), 0, 0.9),
  ),
  'hero/ya_dian_na/jia_gong_su': picture(420, danger('#ffd35a')),
  'com/warn_zone_circle': picture(280, danger('#ffffff')),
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
        36 + 4 * i,
        `${glow(50, middle, 0.7)}<path d="M0-34L26-8 0 34-26-8z" fill="${middle}" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/><path d="M0-8H22L0 28z" fill="${dark}"/><path d="M0-28V-8h-20z" fill="${light}"/>`,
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
  'ui/way_badge': picture(72, spot(0, 0, 46, '#fffdf3', ` stroke="${INK}" stroke-width="5"`) + ring(39, 6, '#ffb02e')),
  'ui/way_arrow': picture(
    70,
    `<path d="M-34-26L40 0-34 26-18 0z" fill="#ffb02e" stroke="${INK}" stroke-width="6" stroke-linejoin="round"/>`,
  ),
  'ui/white': picture(8, '<path d="M-50-50h100v100h-100z" fill="#fff"/>'),
  'ui/edge': `<svg xmlns="http://www.w3.org/2000/svg" width="240" height="240"><defs><radialGradient id="a" r=".72"><stop offset=".6" stop-color="#e4321e" stop-opacity="0"/><stop offset="1" stop-color="#e4321e" stop-opacity=".75"/></radialGradient></defs><path d="M0 0h240v240H0z" fill="url(#a)"/></svg>\n`,
  'ui/band_red': band('#b3261a', '#ffb199'),
  'ui/band_orange': band('#d8641c', '#ffe0a3'),
  'com/warn_lane': `<svg xmlns="http://www.w3.org/2000/svg" width="60" height="60"><path d="M0 2h60v56H0z" fill="#f0381e" fill-opacity=".6" stroke="#ffb199" stroke-width="3"/></svg>\n`,
  'com/warn_lane_end': `<svg xmlns="http://www.w3.org/2000/svg" width="80" height="80"><path d="M10 10l34 30-34 30h22l36-30-36-30z" fill="#ffd0c4" stroke="#87200f" stroke-width="4" stroke-linejoin="round"/></svg>\n`,
  'ui/help': svg(
    110,
    56,
    [],
    `<path d="M8 6h94q4 0 4 6v22q0 6-4 6H60l-10 12-4-12H8q-4 0-4-6V12q0-6 4-6z" fill="#fffdf3" stroke="${INK}" stroke-width="4"/>${word('救命！', 55, 33, 24, '#e4553d', '#ffffff', 2)}`,
  ),
  'ui/speech': svg(
    132,
    44,
    [],
    `<path d="M14 2h104q12 0 12 12v8q0 12-12 12H73l-7 8-7-8H14Q2 34 2 22v-8Q2 2 14 2z" fill="#fffdf3" fill-opacity=".92" stroke="${INK}" stroke-width="3" stroke-linejoin="round"/>`,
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
  ...atlasOfRuns('plist/skill/skill_lightning', {
    lightning_middle: strip([70, 200], (turn) => `<g transform="scale(1.400 1)">${bolt(GOLD, turn * 6)}</g>`, 6),
    // Its middle stands 70 above the ground that was struck.
    lightning_bottom: strip([140, 200], (turn) => `<g transform="translate(0 35) scale(.8 .3)">${burst(GOLD)(turn)}</g>`, 6),
  }),
});
