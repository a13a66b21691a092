// The themes of the ground: their colour, and what lies on them.
import { E_MapSurfaceType as surface } from '../../../shared/enums';

/**
 * The value type includes undefined so that a lookup has to deal with a theme that is not listed.
 */
const COLOURS: Readonly<Record<number, number | undefined>> = {
  [surface.Street]: 0x79695a,
  [surface.Lab]: 0x5f5f7a,
  [surface.Cave]: 0x45415c,
  [surface.Forest]: 0x81984c,
  [surface.Snow]: 0x5a9db4,
  [surface.SkyShip]: 0x627a88,
  [surface.Volcano]: 0x44454b,
  [surface.Wild]: 0x9b4653,
  [surface.Desert]: 0xab805c,
  [surface.Beach]: 0xab745c,
  [surface.SpringFestival]: 0x947869,
  [surface.AbandonedFactories]: 0x665b59,
  [surface.MarsBase]: 0xb96342,
  [surface.Shoal]: 0x52b0a8,
  [surface.AncientRuins]: 0x8b813e,
  [surface.Railway]: 0xa6936b,
  [surface.Hangar]: 0x698b8c,
  [surface.Halloween]: 0x31323c,
  [surface.AmusementPark]: 0x9d6b8a,
  [surface.Steampunk]: 0x799c7c,
  [surface.PoisonGasLab]: 0x5f5f7a,
  [surface.Lava]: 0x363642,
  [surface.Editor_Map_1]: 0xc09c61,
  [surface.Editor_Map_2]: 0x634a80,
  [surface.Editor_Map_3]: 0x606060,
  [surface.Editor_Map_4]: 0xb8997c,
  [surface.Editor_Map_5]: 0xc0b081,
  [surface.Editor_Map_6]: 0x84c6ac,
  [surface.Editor_Map_7]: 0xc6a084,
  [surface.Editor_Map_8]: 0xa78957,
  [surface.Editor_Map_9]: 0x7e493e,
  [surface.Editor_Map_10]: 0xb6a16d,
};
const WHITE = 0xffffff;

/**
 * A theme without a colour is reported and drawn white, so a forgotten entry shows but stops
 * nothing. The tests are for undefined and not for falsy values, so black, which is 0, would count
 * as a colour.
 */
export function getSurfaceColor(type: surface): number {
  const colour = COLOURS[type];
  if (colour === undefined) console.warn(`未配置地图初始颜色  ${type}.`);
  return colour ?? WHITE;
}

/** Blocks in the quarters of a cell, patches on every other one, or patches anywhere; and how many kinds there are of each. */
export interface Build {
  /**
   * Chooses among the three ways of laying things out, in the order in which the comment above
   * tells them.
   */
  readonly kind: 'lab' | 'street' | 'forest';
  readonly floors: number;
  readonly decos: number;
}
/**
 * All themes of one kind share the same object, so a changed number here applies to each of them.
 */
const lab: Build = { kind: 'lab', floors: 2, decos: 4 };
const street: Build = { kind: 'street', floors: 2, decos: 4 };
const forest: Build = { kind: 'forest', floors: 2, decos: 4 };

/**
 * Turned round for lookup: the lists name the themes of each kind, and the result gives the kind
 * for a theme. The Editor_Map themes have a colour but no entry here, so a reader must expect
 * undefined. A theme belongs in one list only, since a later list would override an earlier one. A
 * new theme needs its colour in COLOURS as well.
 */
export const THEMES: Readonly<Record<number, Build | undefined>> = {
  ...Object.fromEntries([surface.Lab, surface.SkyShip, surface.Hangar, surface.MarsBase, surface.PoisonGasLab].map((type) => [type, lab])),
  ...Object.fromEntries(
    [surface.Street, surface.SpringFestival, surface.AbandonedFactories, surface.Railway, surface.AmusementPark, surface.Steampunk].map(
      (type) => [type, street],
    ),
  ),
  ...Object.fromEntries(
    [
      surface.Cave,
      surface.Forest,
      surface.Snow,
      surface.Volcano,
      surface.Wild,
      surface.Desert,
      surface.Beach,
      surface.Shoal,
      surface.AncientRuins,
      surface.Halloween,
      surface.Lava,
    ].map((type) => [type, forest]),
  ),
};
