// What lies about in a new hall until somebody clears it away.
import { box, disc, INK, path, picture } from './scenery';

const tape = (d: string): string => `<path d="${d}" stroke="#f2dcae" stroke-width="8" fill="none"/>`;
/**
 * The ink is partly transparent, so the face beneath tints the line. Both this and tape must
 * follow the faces in a list, or these would cover them.
 */
const seam = (d: string): string =>
  `<path d="${d}" stroke="${INK}" stroke-opacity=".45" stroke-width="3" stroke-linecap="round" fill="none"/>`;

/**
 * The keys become file names. Within a picture, later shapes lie over earlier ones. The three
 * faces of the carton meet at 62,68, so moving that corner means changing all three paths. The
 * barbell's weights turn by -16 degrees because its bar rises 32 over 110. Each turns around its
 * own middle: the second is centred at 124 and 56 - 28 = 28, and its box starts at 24 - 28 + 4 = 0
 * with a height of 56.
 */
const PIECES: Readonly<Record<string, string>> = {
  // Cartons, seen from the front and above.
  carton: picture(124, 116, [
    path('M12 42l50-26 50 26-50 26z', '#e8b879'),
    path('M12 42l50 26v42L12 86z', '#cf9652'),
    path('M112 42L62 68v42l50-24z', '#b57c3d'),
    tape('M37 29l50 26v14'),
    seam('M24 66l14 7'),
  ]),
  carton_open: picture(132, 124, [
    path('M16 56l50-26 50 26-50 26z', '#6b4020'),
    path('M16 56l50 26v36L16 94z', '#cf9652'),
    path('M116 56L66 82v36l50-24z', '#b57c3d'),
    path('M16 56L4 34l48-26 14 22z', '#e8b879') + path('M116 56l12-20-46-26-16 20z', '#d9a564'),
    seam('M28 78l18 9'),
  ]),
  planks: picture(170, 84, [
    path('M8 54l126-46 12 16L20 72z', '#c98a4b') + seam('M34 56l60-22'),
    path('M18 20l136 38-4 18L12 38z', '#dba262') + seam('M44 36l54 15') + disc(134, 62, 3, INK, 0),
  ]),
  barbell: picture(150, 84, [
    path('M20 58L130 26', 'none', 15),
    '<path d="M20 58L130 26" stroke="#a9b4c2" stroke-width="7"/>',
    ...[26, 124].map((x, i) => `<g transform="rotate(-16 ${x} ${56 - 28 * i})">${box(x - 9, 24 - 28 * i + 4, 18, 56, '#5b6675', 8)}</g>`),
  ]),
  tyre: picture(112, 84, [
    `<ellipse cx="56" cy="48" rx="50" ry="31" fill="#4c5260" stroke="${INK}" stroke-width="5"/>`,
    `<ellipse cx="56" cy="38" rx="50" ry="31" fill="#69717f" stroke="${INK}" stroke-width="5"/>`,
    `<ellipse cx="56" cy="38" rx="25" ry="14" fill="#3a3f4a" stroke="${INK}" stroke-width="5"/>`,
  ]),
};

/**
 * The pictures are drawn once, when the module loads; a call only puts the folder before their
 * names.
 */
export const trashPictures = (): Record<string, string> =>
  Object.fromEntries(Object.entries(PIECES).map(([name, content]) => [`images/business/trash/${name}`, content]));
