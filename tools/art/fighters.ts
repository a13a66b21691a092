// Who fights beside the heroes, on bones: the player in his skins, and summoned creatures. They move as the heroes do.
import { readFileSync } from 'node:fs';
import { E_SummonedConfigId } from '../../src/shared/enums';
import { GameIconUtils } from '../../src/wnds/utils/GameIconUtils';
import { PLAYER_LOOKS } from './belongings';
import { FEELINGS } from './figures';
import { type Head, head } from './heads';

const MODEL = 'tools/art/hero.skel.json';
/**
 * The same folder that figurePictures in figures.ts writes to; the two constants must change
 * together, or the skeletons point at pictures that do not exist.
 */
const CLOTHES = 'heros/clothes';

type Action = { seconds: number } & Record<string, unknown>;
interface Model {
  bones: Record<string, object>;
  slots: (readonly [slot: string, bone: string])[];
  skins: { default: Record<string, object> };
  actions: Record<string, Action>;
}
/** Width and height of a hero. */
const HERO = [220, 300];
/**
 * Only the height sets the scale of a figure: 240 of 300 gives 0.8. The width is free, and 190
 * leaves more room than 0.8 of 220, which is 176.
 */
const SMALL = [190, 240];
/**
 * Read once and shared by all figures here, so figure copies what it changes and never writes into
 * it. The path counts from the working directory.
 */
const model: Model = JSON.parse(readFileSync(MODEL, 'utf8'));

/** The player falls on his back. */
const DEAD: Action = {
  seconds: 0.6,
  root: {
    angle: [
      [0, 0],
      [0.35, 90, 'quadIn'],
      [0.6, 90],
    ],
    y: [
      [0, 0],
      [0.12, 24, 'quadOut'],
      [0.35, 30, 'quadIn'],
      [0.6, 30],
    ],
  },
};

function figure(face: string, cloth: string, held: string | null, size = HERO, more: Record<string, Action> = {}): string {
  const scale = size[1] / HERO[1];
  const skin: Record<string, object> = {};
  // Place and angle of each slot come from the model; only the picture is replaced. Both arms
  // share one picture, as do both legs.
  for (const [slot, part] of Object.entries({ arm_back: 'arm', arm_front: 'arm', leg_back: 'leg', leg_front: 'leg', body: 'body' }))
    skin[slot] = { ...model.skins.default[slot], picture: `${CLOTHES}/${cloth}_${part}` };
  skin.head = { picture: face, at: [0, 46] };
  if (held) skin.staff = { picture: `${CLOTHES}/${held}`, at: [0, 30], angle: -26 };
  // The tail goes, and root is taken out because it gets a new entry below base, which carries the
  // scale for the whole body. Left in, the old root would overwrite that entry when the bones are
  // spread.
  const { tail: _tail, root: _root, ...bones } = model.bones;
  // Tracks for the tail go with its bone. An action in more replaces the model's action of the
  // same name.
  const actions = Object.fromEntries(Object.entries({ ...model.actions, ...more }).map(([name, { tail: _, ...action }]) => [name, action]));
  return `${JSON.stringify({
    ...model,
    size,
    bones: { base: { scale: [scale, scale] }, root: { parent: 'base' }, ...bones, head: { ...model.bones.head, scale: [1.25, 1.25] } },
    slots: model.slots.filter(([slot]) => slot in skin),
    skins: { default: skin },
    actions,
  })}\n`;
}

const { GeDouTu, MeiRenYu, LiuBeiShiBing, ADS_Separation } = E_SummonedConfigId;
const SUMMONED: readonly (readonly [id: E_SummonedConfigId, cloth: string, held: string | null, head: Head])[] = [
  [GeDouTu, 'red', null, { skin: 'fair', hair: ['short', 'cream'], worn: ['ears', 'band'], paints: ['pink'], eyes: 'fierce' }],
  [MeiRenYu, 'teal', 'spear', { hair: ['part', 'teal', 'long'], eyes: 'soft', worn: ['crown'], paints: ['gold'] }],
  [LiuBeiShiBing, 'green', 'blade', { skin: 'tan', hair: ['short', 'ink'], worn: ['cap'], paints: ['green'], eyes: 'fierce' }],
  [ADS_Separation, 'blue', null, { hair: ['swept', 'silver'], eyes: 'happy', worn: ['glasses'], paints: ['blue'] }],
];

/** By path below the folder of assets. */
export function fighterFiles(): Record<string, string> {
  const face = (name: string): string => `images/battle/face/${name}`;
  const { Attack1 } = model.actions;
  // Looks are numbered from 1 by their order, so a new look belongs at the end. The face is
  // written with .svg but named without it in the skeleton.
  return Object.fromEntries([
    ...PLAYER_LOOKS.flatMap((look, i) => [
      [`${face(`player_${i + 1}`)}.svg`, head(look)],
      [
        `${GameIconUtils.getPlayerSkeletonUrl(i + 1)}.skel.json`,
        figure(face(`player_${i + 1}`), look.robe, 'blade', HERO, { skill_01: Attack1, dead: DEAD, ...FEELINGS }),
      ],
    ]),
    ...SUMMONED.flatMap(([id, cloth, held, look]) => [
      [`${face(`unit_${id}`)}.svg`, head(look)],
      [`${GameIconUtils.getSummonedSkeletonUrl(id)}.skel.json`, figure(face(`unit_${id}`), cloth, held, SMALL)],
    ]),
  ]);
}
