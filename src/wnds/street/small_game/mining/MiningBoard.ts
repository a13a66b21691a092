// The ground of the mine: what lies in each cell, and what happens when it is dug.
import { MathUtils } from '../../../../api/math/MathUtils';
import { Button } from '../../../../api/nodes/button/Button';
import { MyImage } from '../../../../api/nodes/MyImage';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import type { VenueGame } from '../../../../data/struct';
import { animate, type SceneNode } from '../../../../engine';
import { E_ItemValueType } from '../../../../shared/enums';
import { CUSTOMERS } from '../../../../shared/server_data/SDConnectGame';
import { GridType, SDGameMining } from '../../../../shared/server_data/SDGameMining';
import { fill } from '../../../kit/fill';
import { resIcon } from '../../../utils/GameIconUtils';

/**
 * Lays out a fixed grid of cells once, then redraws the same nodes from the game's record at each
 * refresh. A cell's index runs along the rows from the top left; it is also the key into the
 * record's map and what the tap callback receives. The board decides nothing about digging: it
 * passes taps on and shows the record it is given. The level of the last refresh is kept to tell
 * when the ground has moved on.
 */
const { ROWS, COLS } = SDGameMining;
const RISE_SECONDS = 0.4;
const PIECES = 8;

export const findIcon = (resId: number): string => (resId === CUSTOMERS ? 'small_game/sheep/guest_wq' : resIcon(resId));

export class MiningBoard {
  private readonly cells: SceneNode[] = [];
  /**
   * Zero means that nothing has been drawn yet, so the first refresh sets the level without a
   * rise.
   */
  private level = 0;

  constructor(
    private readonly ground: SceneNode,
    template: SceneNode,
    tapped: (index: number, cell: SceneNode) => unknown,
  ) {
    const [w, h] = [template.width, template.height];
    for (let index = 0; index < ROWS * COLS; index++) {
      const cell = NodeUtils.instantiate(template);
      cell.active = true;
      // The grid is centred on the ground's origin: with 6 columns of width 100, column 0 lies at
      // -250 and column 5 at 250. Row 0 gets the greatest y.
      cell.x = w * ((index % COLS) + 0.5 - COLS / 2);
      cell.y = h * (ROWS / 2 - Math.floor(index / COLS) - 0.5);
      ground.addChild(cell);
      Button.addDefaultListener(cell, () => tapped(index, cell));
      this.cells.push(cell);
    }
  }

  /**
   * An index that is missing from the map clears its cell: soil, stone, icon and shade all go off.
   */
  refresh({ map, level }: VenueGame): void {
    for (const [index, node] of this.cells.entries()) {
      const cell = map.get(index);
      const resId = cell?.getValue(E_ItemValueType.ResId) ?? 0;
      fill(node, {
        soil: cell?.getValue(E_ItemValueType.GridType) === GridType.Soil,
        stone: cell?.getValue(E_ItemValueType.GridType) === GridType.Stone,
        icon: resId ? [true, findIcon(resId)] : false,
        shade: !!cell && !SDGameMining.isOpen(index, map),
      });
    }
    // Going from level 3 to 5 gives a rise of 2 rows. The cells already show the new ground by
    // then, and the old level must still be in place for the comparison.
    if (this.level && level > this.level) this.rise(level - this.level);
    this.level = level;
  }

  /** New ground comes up from below. */
  private rise(rows: number): void {
    animate(this.ground, [{ set: { y: -rows * this.cells[0].height } }, { to: { y: 0 }, in: RISE_SECONDS, ease: 'sineOut' }]);
  }

  /** Pieces of soil (1) or stone fly off in an arc. */
  static showEffect(parent: SceneNode, x: number, y: number, kind: number): void {
    const { random } = MathUtils;
    for (let n = 1; n <= PIECES; n++) {
      const piece = new MyImage(kind === 1 ? `images/mining/soil_${random(1, 8)}` : `images/mining/stone_${random(1, 7)}`).pos(x, y);
      piece.opacity = 0;
      parent.addChild(piece, 100 - n);
      // One side holds for the whole flight, so a piece never turns back: from x 0 with side -1
      // and steps of 40, 100 and 60 it passes -40, -140 and -200.
      const side = random(0, 1) ? 1 : -1;
      const near = x + side * random(0, 100);
      const far = near + side * random(70, 170);
      const curve = [
        { x: near, y: y + random(-100, 250) },
        { x: far, y },
        { x: far + side * random(50, 150), y: y - 1000 },
      ] as const;
      // Each piece starts 0.01 s after the one before, stays invisible until its turn and destroys
      // itself at the end of its curve.
      animate(piece, [0.01 * n, { to: { opacity: 255 }, in: 0.01 }, { curve, in: 0.8 }, () => piece.destroy()]);
    }
  }
}
