// Heroes on bones. They move as the model does, which was drawn by hand for the first of them; clothes come in a few colours, heads are those of the icons.
import { readFileSync } from 'node:fs';
import { HEROES } from '../../assets/tables/heroes';
import { E_HeroConfigId } from '../../src/shared/enums';
import { GameIconUtils } from '../../src/wnds/utils/GameIconUtils';
import { embed } from './draws';
import { DYES, head } from './heads';
import { heroLook } from './heroes';
import { PAINTS, type PaintName, shape, svg } from './svg';

const MODEL = 'tools/art/hero.skel.json';
const CLOTHES = 'heros/clothes';

/** Less than a tap on a hero counts: whoever strikes is ready again before the player's wish is forgotten. */
const BLOW_S = 0.36;
/**
 * Each of these must exist in the model, as hurry reads its length at once. All are brought to
 * BLOW_S, whether they were longer or shorter.
 */
const BLOWS = ['Attack1', 'Attack2', 'Skill1', 'Skill2'];

type Key = readonly [seconds: number, ...rest: unknown[]];
type Action = { seconds: number } & Record<string, number | Record<string, readonly Key[]>>;

interface Bones {
  actions: Record<string, Action>;
  bones: Record<string, object>;
  slots: (readonly [slot: string, bone: string])[];
  skins: { default: Record<string, object> };
}

/**
 * The hand is drawn before the sleeve, which covers its upper half. The sizes are those STANCE and
 * the skeleton count on, since both place a part by its middle.
 */
const clothes = (paint: PaintName): [string, string][] => {
  const line = PAINTS[paint][2];
  const skin = `<circle cx="22" cy="68" r="12" fill="#ffd9b0" stroke="${line}" stroke-width="4"/>`;
  return [
    [
      'body',
      svg(
        104,
        112,
        [paint, 'gold'],
        shape('url(#a)', line, 'M28 6h48q20 18 18 62l6 38q-48 10-96 0l6-38Q8 24 28 6z') +
          shape('#fff6e0', line, 'M40 6h26L54 40z', 3) +
          shape('url(#b)', '#8f5210', 'M8 58q46 10 88 0v14q-42 10-88 0z', 3),
      ),
    ],
    ['arm', svg(44, 84, [paint], skin + shape('url(#a)', line, 'M22 4q18 2 17 26l-2 28H7L5 30Q4 6 22 4z'))],
    [
      'leg',
      svg(
        56,
        76,
        [paint],
        shape('url(#a)', line, 'M8 4h30l-2 44H11z') + shape('#4a2a1a', '#291405', 'M10 44h27c3 8 16 8 16 20 0 6-4 8-9 8H10z'),
      ),
    ],
  ];
};

/** What is held, by the kind of attack; it points up. */
const HELD: Readonly<Record<string, string>> = {
  spear: svg(
    24,
    200,
    ['brown', 'silver'],
    shape('url(#a)', '#55290f', 'M9 40h6v156H9z', 3) + shape('url(#b)', '#4f6478', 'M12 4l9 22-9 20-9-20z', 3),
  ),
  sword: svg(
    34,
    130,
    ['silver', 'gold'],
    shape('url(#a)', '#4f6478', 'M17 4l7 12v74H10V16z', 3) + shape('url(#b)', '#8f5210', 'M3 88h28v9H21v28h-8V97H3z', 3),
  ),
  blade: svg(
    50,
    150,
    ['silver', 'brown'],
    shape('url(#a)', '#4f6478', 'M20 84V10q26 18 26 52 0 16-12 22z', 3) + shape('url(#b)', '#55290f', 'M18 82h10v64H18z', 3),
  ),
};
/**
 * Keys are the attackType texts of the hero table. A kind that is not listed gives undefined, and
 * the hero then fights with empty hands.
 */
const WEAPONS: Readonly<Record<string, string>> = { 挥枪: 'spear', 持枪: 'spear', 挥剑: 'sword', 挥刀: 'blade' };

/** After a battle: joy, and rest on the ground. */
export const FEELINGS: Record<string, Action> = {
  Cheer: {
    seconds: 0.7,
    root: {
      y: [
        [0, 0],
        [0.35, 34, 'quadOut'],
        [0.7, 0, 'quadIn'],
      ],
    },
    arm_back: {
      angle: [
        [0, -150],
        [0.35, -172, 'sineInOut'],
        [0.7, -150, 'sineInOut'],
      ],
    },
    arm_front: {
      angle: [
        [0, 16],
        [0.35, 34, 'sineInOut'],
        [0.7, 16, 'sineInOut'],
      ],
    },
    head: {
      angle: [
        [0, -4],
        [0.35, 5, 'sineInOut'],
        [0.7, -4, 'sineInOut'],
      ],
    },
  },
  Rest: {
    seconds: 2.4,
    root: {
      y: [
        [0, -26],
        [2.4, -26],
      ],
    },
    leg_back: {
      angle: [
        [0, 78],
        [2.4, 78],
      ],
    },
    leg_front: {
      angle: [
        [0, 70],
        [2.4, 70],
      ],
    },
    body: {
      scaleY: [
        [0, 1],
        [1.2, 0.95, 'sineInOut'],
        [2.4, 1, 'sineInOut'],
      ],
      angle: [
        [0, -6],
        [2.4, -6],
      ],
    },
    head: {
      angle: [
        [0, -8],
        [1.2, -15, 'sineInOut'],
        [2.4, -8, 'sineInOut'],
      ],
    },
  },
};

/** The same movement in another time. */
function hurry(action: Action, seconds: number): Action {
  // Every time is multiplied by this. An action of 0.6 s brought to 0.36 has a pace of 0.6, and
  // its key at 0.35 moves to 0.21.
  const pace = seconds / action.seconds;
  // Rounded to thousandths, so that no long fractions end up in the JSON. Values and easings after
  // the time stay as they are.
  const keys = (all: readonly Key[]) => all.map(([at, ...rest]) => [Math.round(at * pace * 1000) / 1000, ...rest]);
  const bones = Object.entries(action).map(([bone, tracks]) => {
    // The one plain number in an action is its length; all else is the tracks of a bone.
    if (typeof tracks === 'number') return [bone, seconds];
    return [bone, Object.fromEntries(Object.entries(tracks).map(([track, all]) => [track, keys(all)]))];
  });
  return Object.fromEntries(bones);
}

/** As they stand on their bones: part, middle from between the feet upwards, and how far it is turned clockwise. */
const STANCE = [
  ['arm', -38, 114, 12],
  ['leg', -16, 36, 0],
  ['leg', 24, 36, 0],
  ['body', 0, 106, 0],
  ['head', 0, 208, 0],
  ['arm', 54, 116, -22],
] as const;

/** A hero from head to foot, who does not move. */
function wholeHero(id: E_HeroConfigId): string {
  // The first hero has arms, legs and a body of his own on disk; the others wear the shared
  // clothes in the colour of their robe.
  const isFirst = id === E_HeroConfigId.SunWuKong;
  const { robe } = heroLook(id);
  const own = (part: string): string => readFileSync(`assets/heros/sunwukong/${part}.svg`, 'utf8');
  const drawn: Record<string, string> = isFirst
    ? { arm: own('arm'), leg: own('leg'), body: own('body') }
    : Object.fromEntries(clothes(robe));
  drawn.head = head(heroLook(id));
  // The order of STANCE is the order of painting: the back arm lies under everything, the front
  // arm over everything.
  const parts = STANCE.map(([part, x, y, turn], i) => {
    const picture = drawn[part];
    // The size is read from the svg text, which needs width and height side by side as whole
    // numbers. The head grows by 1.25, just as its bone does in heroFigures.
    const [width, height] = (/width="(\d+)" height="(\d+)"/.exec(picture)?.slice(1) ?? []).map(
      (side) => Number(side) * (part === 'head' ? 1.25 : 1),
    );
    // The origin is between the feet, at 110 across and 292 down, with y counted upwards. The
    // body, 104 by 112 at height 106, thus starts at 58 and 130. Clothes call their gradients a
    // and b, so every part gets a tag of its own, p0 to p5.
    const placed = embed(
      picture.replace(/^(<svg [^>]*?) viewBox="[^"]*"/, '$1'),
      `p${i}`,
      110 + x - width / 2,
      292 - y - height / 2,
      width,
      height,
    );
    return `<g transform="rotate(${turn} ${110 + x} ${292 - y})">${placed}</g>`;
  });
  return `<svg xmlns="http://www.w3.org/2000/svg" width="440" height="600" viewBox="0 0 220 300">${parts.join('')}</svg>\n`;
}

/**
 * Clothes are made for every colour in DYES, worn or not. A robe outside DYES would leave its hero
 * without pictures for his body and limbs.
 */
export function figurePictures(): Record<string, string> {
  return Object.fromEntries([
    ...HEROES.map(({ id }) => [`images/dynamic_icon/hero_full/${id}`, wholeHero(id)]),
    ...DYES.flatMap((paint) => clothes(paint).map(([part, picture]) => [`${CLOTHES}/${paint}_${part}`, picture])),
    ...Object.entries(HELD).map(([name, picture]) => [`${CLOTHES}/${name}`, picture]),
  ]);
}

/** By path: the skeletons of all heroes. */
export function heroFigures(): Record<string, string> {
  // Parsed anew on each call, so the changes below stay in here. fighters.ts reads the file for
  // itself, and its blows keep the times written there.
  const model: Bones = JSON.parse(readFileSync(MODEL, 'utf8'));
  for (const name of BLOWS) model.actions[name] = hurry(model.actions[name], BLOW_S);
  Object.assign(model.actions, FEELINGS);
  const found: Record<string, string> = {};
  for (const { id, attackType } of HEROES) {
    const path = `${GameIconUtils.getHeroSkeletonUrl(id)}.skel.json`;
    // He is the one the model was made for and gets it whole, with only the actions changed.
    if (id === E_HeroConfigId.SunWuKong) {
      found[path] = `${JSON.stringify(model)}\n`;
      continue;
    }
    const { robe } = heroLook(id);
    // A deep copy, because the deletes below would otherwise take tail and staff from the model
    // and so from every hero after this one.
    const skin = structuredClone(model.skins.default);
    for (const [slot, part] of Object.entries({ arm_back: 'arm', arm_front: 'arm', leg_back: 'leg', leg_front: 'leg', body: 'body' }))
      skin[slot] = { ...skin[slot], picture: `${CLOTHES}/${robe}_${part}` };
    skin.head = { picture: GameIconUtils.getHeroIcon(id), at: [0, 46] };
    delete skin.tail;
    delete skin.staff;
    const held = WEAPONS[attackType];
    // The staff of the model is gone by now, so the slot returns only with a known weapon, and the
    // filter on slots below drops it for all others.
    if (held) skin.staff = { picture: `${CLOTHES}/${held}`, at: [0, 30], angle: -26 };
    const figure = {
      ...model,
      bones: { ...model.bones, head: { ...model.bones.head, scale: [1.25, 1.25] } },
      slots: model.slots.filter(([slot]) => slot in skin),
      skins: { default: skin },
    };
    found[path] = `${JSON.stringify(figure)}\n`;
  }
  return found;
}
