// Signs on the player's own screens and on those that he shares with others.
import { PAINTS, type PaintName, shape, svg, word } from './svg';

/** 64 x 64. */
const SIGNS: Readonly<Record<string, readonly [paint: PaintName, path: string]>> = {
  'common/icon/edit': ['green', 'M8 56l4-16L42 10l12 12-30 30zM36 16l12 12M12 40l12 12'],
  'uis/setting/server': ['blue', 'M10 8h44v14H10zM10 26h44v14H10zM10 44h44v14H10zM18 15h2M18 33h2M18 51h2'],
  'uis/setting/circle': ['pink', 'M6 10h38v26H24L12 46V36H6zM48 20h10v26h-6v10L42 46H26v-6h18z'],
  'uis/setting/bell': ['gold', 'M32 6q4 0 4 6 14 4 14 20v10l6 8H8l6-8V32q0-16 14-20 0-6 4-6zM24 52q8 12 16 0'],
  'uis/setting/service': ['orange', 'M10 34a22 22 0 0 1 44 0M6 32h10v18H6zM48 32h10v18H48zM54 50q0 8-16 8'],
};

/** A switch with its knob on one side. */
const toggle = (paint: PaintName, x: number, text: string, textX: number): string =>
  svg(
    92,
    46,
    [paint, 'cream'],
    `<rect x="3" y="3" width="86" height="40" rx="20" fill="url(#a)" stroke="${PAINTS[paint][2]}" stroke-width="4"/><circle cx="${x}" cy="23" r="15" fill="url(#b)" stroke="${PAINTS[paint][2]}" stroke-width="3"/>${word(text, textX, 32, 24, '#fff', PAINTS[paint][2], 4)}`,
  );

/** By path below the folder of assets. */
export const playerPictures = (): Record<string, string> => ({
  ...Object.fromEntries(
    Object.entries(SIGNS).map(([name, [paint, path]]) => [
      `images/${name}`,
      svg(64, 64, [paint], shape('url(#a)', PAINTS[paint][2], path)),
    ]),
  ),
  'images/uis/setting/toggle_on': toggle('green', 67, '开', 31),
  'images/uis/setting/toggle_off': toggle('silver', 25, '关', 61),
});
