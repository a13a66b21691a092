// What stands on the pieces of a map's border, by the theme of its ground.
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import type { SceneNode } from '../../../engine';
import { E_MapSurfaceType as surface } from '../../../shared/enums';

const { random } = MathUtils;

interface Decoration {
  /**
   * How many pictures there are to draw from; their file names count from 1.
   */
  readonly kinds: number;
  /** Without it the picture stands at the origin of the piece. */
  readonly place?: (piece: SceneNode, pictureHeight: number) => readonly [x: number, y: number];
  readonly isMirrored?: boolean;
}

/**
 * Keeps the whole picture within the height of the piece. For a piece of 200 by 300 and a picture
 * 120 tall, x lies between -100 and 0 and y between 10 and 180, so the far edge reaches 300 at
 * most.
 */
const MACHINES: Decoration = { kinds: 2, place: ({ width, height }, tall) => [random(-width / 2, 0), random(10, height - tall)] };
/**
 * The height of the picture doesn't count here: on a piece of 200 by 300, x lies between -100 and
 * 10 and y between 0 and 75.
 */
const ROCKS: Decoration = { kinds: 2, place: ({ width, height }) => [random(-width / 2, 10), random(0, height / 4)] };
const DECORATIONS: Readonly<Partial<Record<surface, Decoration>>> = {
  [surface.Street]: { kinds: 2 },
  [surface.Lab]: MACHINES,
  [surface.PoisonGasLab]: MACHINES,
  [surface.Cave]: { kinds: 1, isMirrored: true },
  [surface.Volcano]: ROCKS,
  [surface.Lava]: ROCKS,
  [surface.Halloween]: { kinds: 4 },
};

export const BattleLayerBorder = {
  addDecorationOnBoarder(piece: SceneNode, artFolder: string | number, type: surface): void {
    const decoration = DECORATIONS[type];
    // Themes without an entry keep a bare border.
    if (!decoration) return;
    const path = `images/dynamic_icon/battle/map/${artFolder}/deco_right_${random(1, decoration.kinds)}`;
    const [x, y] = decoration.place?.(piece, MyImage.getSpriteSize(path).height) ?? [0, 0];
    const picture = new MyImage(path).pos(x, y);
    // The places are reckoned from the picture's edge, not from its middle.
    picture.anchorY = 0;
    picture.scaleX = decoration.isMirrored ? -1 : 1;
    piece.addChild(picture, 1);
  },
};
