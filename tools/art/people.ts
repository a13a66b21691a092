// Who walks through the business: customers and special guests on bones, and passers-by with what they ride. They share the
// movements and the clothes of the heroes.
import { readFileSync } from 'node:fs';
import { CUSTOMERS } from '../../assets/tables/customer';
import { E_BIZNpcType } from '../../src/shared/enums';
import { GameIconUtils } from '../../src/wnds/utils/GameIconUtils';
import { customerLook, portrait } from './belongings';
import { type Head, head, type Robe } from './heads';
import { box, disc, path, picture } from './scenery';

/**
 * A relative path, so it is looked up from the folder in which the tool is started.
 */
const MODEL = 'tools/art/hero.skel.json';
/** Times the size of a hero, who is shown larger. */
const SIZE = 1.43;

/**
 * In swing and still the times begin at 0 and end with the length of the action, and the last
 * value equals the first, so the movement can repeat without a jump.
 */
type Keys = readonly (readonly [time: number, value: number, ease?: string])[];
/**
 * Beside seconds there is one entry for each bone that moves. They are typed as unknown, so the
 * compiler does not notice a misspelt bone or a track of the wrong form.
 */
type Action = { seconds: number } & Record<string, unknown>;

/**
 * Turns every single value into two equal keys, at the start and at the end: a root with y -26
 * becomes [0, -26] and [1.2, -26].
 */
const still = (pose: Record<string, Record<string, number>>, seconds = 1.2): Action => ({
  seconds,
  ...Object.fromEntries(
    Object.entries(pose).map(([bone, values]) => [
      bone,
      Object.fromEntries(
        Object.entries(values).map(([name, value]): [string, Keys] => [
          name,
          [
            [0, value],
            [seconds, value],
          ],
        ]),
      ),
    ]),
  ),
});
/**
 * There and back: swing(20, 130, 0.8) is at 20, reaches 130 at 0.4 and is at 20 again at 0.8. Pass
 * the seconds of the action it goes into, or it ends out of step.
 */
const swing = (from: number, to: number, seconds: number): Keys => [
  [0, from],
  [seconds / 2, to, 'sineInOut'],
  [seconds, from, 'sineInOut'],
];
const SITTING = { root: { y: -26 }, leg_back: { angle: 78 }, leg_front: { angle: 70 } };

/** What customers do, by the names that the simulation knows. */
function customerActions({ Stand, Walk, Run }: Record<string, Action>): Record<string, Action> {
  // Where Walk is spread, a bone named after it replaces the whole entry of that bone and is not
  // merged with it. The new swings take their length from Walk.seconds, so they stay in step with
  // the legs; without a Walk in the model this throws.
  return {
    '00_Idle': Stand,
    '01_Zoulu': Walk,
    '02_Run': Run,
    '04_Duanti': { seconds: 0.8, arm_front: { angle: swing(20, 130, 0.8) }, body: { angle: swing(0, -8, 0.8) } },
    '15_Qianshouguanyin': { seconds: 0.6, arm_front: { angle: swing(100, 165, 0.6) }, arm_back: { angle: swing(-165, -100, 0.6) } },
    '17_Jiannanzoulu': { ...Walk, body: { angle: swing(-14, -20, Walk.seconds) }, head: { angle: swing(-6, 4, Walk.seconds) } },
    '19_Fuwocheng': { seconds: 1, root: { angle: swing(-72, -84, 1) }, arm_front: { angle: swing(80, 60, 1) } },
    '20_Zhenjiu': still({ root: { angle: -90 }, arm_front: { angle: 20 } }),
    '21_Zougangsi': { ...Walk, arm_front: { angle: swing(86, 96, Walk.seconds) }, arm_back: { angle: swing(-96, -86, Walk.seconds) } },
    '23_Sit': still(SITTING),
    '24_Tiaosheng': {
      seconds: 0.5,
      root: {
        y: [
          [0, 0],
          [0.25, 26, 'quadOut'],
          [0.5, 0, 'quadIn'],
        ],
      },
      arm_front: { angle: swing(50, 70, 0.5) },
    },
  };
}

/**
 * Walk2 keeps the legs of Walk and swings the arms between 120 and 150 degrees, to opposite sides.
 */
const npcActions = ({ Stand, Idle, Walk, Attack1 }: Record<string, Action>): Record<string, Action> => ({
  Stand,
  Stand2: Idle,
  Walk,
  Attack1,
  Walk2: { ...Walk, arm_front: { angle: swing(120, 150, Walk.seconds) }, arm_back: { angle: swing(-150, -120, Walk.seconds) } },
});

interface Model {
  bones: Record<string, object>;
  slots: (readonly [slot: string, bone: string])[];
  skins: { default: Record<string, object> };
  actions: Record<string, Action>;
}

/**
 * Read once, when the module is loaded, so a missing or broken file already fails on import. The
 * type is a promise only: nothing checks the content against Model.
 */
const model: Model = JSON.parse(readFileSync(MODEL, 'utf8'));

/**
 * Puts the clothes and a head on the bones of the hero and returns the skeleton as JSON text. The
 * shared model and actions are copied where they differ and never changed.
 */
function figure(headPicture: string, cloth: Robe, actions: Record<string, Action>): string {
  // Everything but the picture, such as where the part sits, comes from the default skin of the
  // model. Both arms share one picture, and so do both legs.
  const part = (slot: string, name: string): [string, object] => [
    slot,
    { ...model.skins.default[slot], picture: `heros/clothes/${cloth}_${name}` },
  ];
  const skin = Object.fromEntries([
    ...(['arm_back', 'arm_front'] as const).map((slot) => part(slot, 'arm')),
    ...(['leg_back', 'leg_front'] as const).map((slot) => part(slot, 'leg')),
    part('body', 'body'),
    ['head', { picture: headPicture, at: [0, 46] }],
  ]);
  // The root is written anew below base, and tail and hand are dropped. No bone that remains may
  // have one of these two as its parent.
  const { root: _root, tail: _tail, hand: _hand, ...bones } = model.bones as Record<string, { parent?: string }>;
  // Slots without an entry in skin are left out, in the order of the model. The actions lose tail
  // and hand too, as there are no such bones here. The size comes to about 315 by 429.
  return `${JSON.stringify({
    size: [220 * SIZE, 300 * SIZE],
    bones: {
      base: { scale: [SIZE, SIZE] },
      root: { parent: 'base' },
      ...bones,
      head: { ...bones.head, scale: [1.25, 1.25] },
      // Carries what is shown beside the figure.
      bone2: { parent: 'body', at: [0, 40] },
    },
    slots: model.slots.filter(([slot]) => slot in skin),
    skins: { default: skin },
    actions: Object.fromEntries(Object.entries(actions).map(([name, { tail: _, hand: _hands, ...action }]) => [name, action])),
  })}\n`;
}

/**
 * The order matters at one place: peoplePictures takes the head for event_xiaolizi from the fourth
 * entry.
 */
const GUESTS: readonly (readonly [E_BIZNpcType, Robe, Head])[] = [
  [
    E_BIZNpcType.HeiChangZhiNcJiaoGuan,
    'dark',
    { hair: ['swept', 'ink', 'tail'], eyes: 'fierce', mouth: 'flat', worn: ['cap'], paints: ['dark'] },
  ],
  [E_BIZNpcType.DiPiXiaoHei, 'brown', { skin: 'dusky', hair: ['spiky', 'orange'], eyes: 'fierce', mouth: 'grin', worn: ['bandage'] }],
  [
    E_BIZNpcType.ShanYaoAiMeiLi,
    'purple',
    { hair: ['bangs', 'pink', 'curls'], eyes: 'soft', mouth: 'grin', worn: ['crown'], paints: ['gold'] },
  ],
  [E_BIZNpcType.JianMeiXiaoLiZi, 'teal', { skin: 'tan', hair: ['part', 'auburn', 'tail'], eyes: 'happy', worn: ['band'], paints: ['red'] }],
];

/** Passers-by on foot, and those who ride. */
const WALKERS: readonly (readonly [Robe, Head])[] = [
  ['blue', { hair: ['short', 'ink'], eyes: 'open' }],
  ['green', { hair: ['bangs', 'auburn', 'bob'], eyes: 'soft', mouth: 'small' }],
  ['red', { skin: 'tan', hair: ['curly', 'ink'], eyes: 'happy', worn: ['glasses'], paints: ['dark'] }],
];
/**
 * They set no eyes, because peoplePictures draws each one twice and sets the eyes itself.
 */
const RIDERS: readonly Head[] = [
  { hair: ['short', 'ink'], worn: ['cap'], paints: ['gold'] },
  { hair: ['curly', 'auburn'], mouth: 'grin', worn: ['flower'], paints: ['red'] },
  { hair: ['bangs', 'silver'], mouth: 'grin', worn: ['glasses'], paints: ['dark'] },
  { skin: 'tan', hair: ['swept', 'ink'], worn: ['band'], paints: ['red'] },
  { hair: ['part', 'gold'], beard: 'moustache', worn: ['crown'], paints: ['gold'] },
];

/** By path: skeletons. */
export function peopleFigures(): Record<string, string> {
  const customers = customerActions(model.actions);
  const guests = npcActions(model.actions);
  // The paths of the heads of guests and walkers have to match those in peoplePictures, which
  // draws them. For walkers, Run is given the Walk of the model, so they pass at a stroll.
  return Object.fromEntries([
    ...CUSTOMERS.map(({ id }) => [
      `${GameIconUtils.getCustomerSkeletonUrl(id)}.skel.json`,
      figure(GameIconUtils.getCustomerHeadUrl(id), customerLook(id).robe, customers),
    ]),
    ...GUESTS.map(([id, cloth]) => [
      `${GameIconUtils.getNpcSkeletonUrl(id)}.skel.json`,
      figure(`images/dynamic_icon/npc/${id}`, cloth, guests),
    ]),
    ...WALKERS.map(([cloth], i) => [
      `visitor/Wei_Guke0${i + 1}/Wei_Guke0${i + 1}.skel.json`,
      figure(`images/business/visitor/walker_${i + 1}`, cloth, { Run: model.actions.Walk, Stand: model.actions.Stand }),
    ]),
  ]);
}

// ---- what floats past the house ----

const glow = (x: number, y: number, width: number): string =>
  `<ellipse cx="${x}" cy="${y}" rx="${width / 2}" ry="9" fill="#7fe0ff" fill-opacity=".7"/>`;
/**
 * The glint rises by height - 20, so the height has to be above 20: 34 gives a rise of 14. Much
 * less would put two minus signs in a row and break the path.
 */
const window = (x: number, y: number, width: number, height: number): string =>
  `${box(x, y, width, height, '#bfeaf4', 10)}<path d="M${x + 12} ${y + height - 10}l14-${height - 20}" stroke="#fff" stroke-width="6" stroke-linecap="round"/>`;

/**
 * The keys become file names in peoplePictures. The glow comes first in a vehicle, so that the
 * body lies over it. Both flames end at 54 on the right, and only their tips differ, at 4 and 16,
 * so swapping them makes the fire flicker in place.
 */
const VEHICLES: Readonly<Record<string, string>> = {
  board: picture(150, 44, [
    glow(76, 36, 100),
    path('M6 16q8-10 22-6h94q14-4 22 6-4 16-22 16H28Q10 32 6 16z', '#f0853a'),
    `<path d="M30 18h90" stroke="#ffe06a" stroke-width="5"/>`,
  ]),
  bike: picture(230, 100, [
    glow(60, 92, 70) + glow(176, 92, 70),
    path('M20 60q0-26 30-26h70l40-20h32q22 4 22 30 0 30-26 36H50q-30 0-30-20z', '#e4553d'),
    path('M44 34q20-16 70 0z', '#4a2a1a') + disc(190, 40, 11, '#ffe9a8') + path('M156 16l-8-14h-16', 'none', 7),
    `<path d="M40 62h120" stroke="#ffd35a" stroke-width="7"/>`,
  ]),
  scooter: picture(150, 150, [
    glow(66, 142, 90),
    path('M10 118h100q22 0 20 14-4 8-18 8H26q-18-2-16-22z', '#5dbb43'),
    path('M108 120l16-100', 'none', 9),
    path('M106 22h36', 'none', 10),
  ]),
  taxi: picture(230, 130, [
    glow(70, 122, 80) + glow(166, 122, 80),
    path('M8 78q2-22 34-26l28-32q8-8 20-8h64q12 0 20 10l22 30q28 4 28 28v14q0 18-20 18H28Q6 112 8 94z', '#ffc93c'),
    window(70, 24, 44, 34) + window(122, 24, 46, 34),
    path('M96 0h44v14H96z', '#fff3d0', 4),
    ...[0, 1, 2, 3, 4, 5, 6, 7].map((i) => `<path d="M${24 + i * 24} ${i % 2 ? 76 : 84}h12v8h-12z" fill="#291405"/>`),
    disc(208, 84, 9, '#fff3d0', 4),
  ]),
  bus: picture(330, 190, [
    glow(80, 180, 90) + glow(250, 180, 90),
    path('M12 40q0-28 30-28h240q34 0 38 50v70q0 30-30 30H40q-28 0-28-28z', '#4f9fd8'),
    `<path d="M14 116h304v16H14z" fill="#fff3d0"/>`,
    ...[0, 1, 2].map((i) => window(32 + i * 74, 34, 62, 60)),
    window(258, 34, 50, 60),
    disc(306, 132, 10, '#ffe9a8', 4),
  ]),
  fire_1: picture(56, 34, [path('M54 4v24Q20 34 4 16 24 2 54 4z', '#ff9a3c', 4) + path('M54 11v12q-18 2-26-6 8-8 26-6z', '#ffe06a', 0)]),
  fire_2: picture(56, 34, [path('M54 4v24Q30 36 16 16 30 0 54 4z', '#ff7a3c', 4) + path('M54 11v12q-12 2-18-6 6-8 18-6z', '#ffe06a', 0)]),
  bulb: picture(40, 40, [disc(20, 20, 16, '#fff6c8'), path('M20 11v18M11 20h18', 'none', 4)]),
  ying_zi: `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="40"><ellipse cx="60" cy="20" rx="58" ry="18" fill="#1d1030" fill-opacity=".28"/></svg>\n`,
};

/**
 * These paths carry no ending, unlike those of peopleFigures. The large picture of a guest adds
 * the robe to the look, so it shows the same clothes as the skeleton.
 */
export const peoplePictures = (): Record<string, string> =>
  Object.fromEntries([
    ...GUESTS.flatMap(([id, robe, look]) => [
      [`images/dynamic_icon/npc/${id}`, head(look)],
      [`images/dynamic_icon/npc/${id}_big`, portrait({ ...look, robe }, 400, 400)],
    ]),
    ['images/business/npc/event_xiaolizi', head(GUESTS[3][2])],
    ...WALKERS.map(([, look], i) => [`images/business/visitor/walker_${i + 1}`, head(look)]),
    // They blink: the first picture has closed eyes.
    ...RIDERS.flatMap((look, i) => [
      [`images/business/visitor/rider_${i + 1}_1`, head({ ...look, eyes: 'calm' })],
      [`images/business/visitor/rider_${i + 1}_2`, head({ ...look, eyes: 'open' })],
    ]),
    ...Object.entries(VEHICLES).map(([name, content]) => [`images/business/visitor/${name}`, content]),
  ]);
