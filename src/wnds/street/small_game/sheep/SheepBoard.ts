// The floors of tiles as they are seen from above: each place shows its upper-most tile, one grid for even and one for odd floors.
import { Button } from '../../../../api/nodes/button/Button';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../../api/utils/assign';
import type { CDHotspringGame } from '../../../../data/excel';
import type { VenueGame, VenueGameMapItem } from '../../../../data/struct';
import { PressButton, type SceneNode } from '../../../../engine';
import { E_RewardType as E_CommonRewardType, E_ItemValueType } from '../../../../shared/enums';
import { CUSTOMERS } from '../../../../shared/server_data/SDConnectGame';
import { E_RewardType, HIDING, SDGame3Tiles } from '../../../../shared/server_data/SDGame3Tiles';
import { fill } from '../../../kit/fill';
import { GameIconUtils } from '../../../utils/GameIconUtils';

const PRESS_ZOOM = 1.02;
const TOP_Z = 32;

export function showItem(node: SceneNode, cell: VenueGameMapItem): void {
  const resId = cell.getValue(E_ItemValueType.ResId);
  const isMystery = cell.getValue(E_ItemValueType.RewardType) === E_RewardType.Mystery;
  const icon = resId === CUSTOMERS ? 'small_game/sheep/guest_wq' : GameIconUtils.getResIcon(E_CommonRewardType.Res, resId);
  fill(node, { icon: isMystery ? 'small_game/sheep/star_quest.png' : icon });
}

/** A place of one of the two grids, and the tile that it shows. */
interface Place {
  readonly node: SceneNode;
  readonly row: number;
  readonly col: number;
  readonly parity: number;
  index: number;
}

export class SheepBoard {
  /** Tiles that have left the board, though the record does not know it yet. */
  readonly flyItemIndexMap = new Set<number>();
  private places: Place[] = [];
  private size = '';

  constructor(
    private readonly root: SceneNode,
    private readonly itemPrefab: SceneNode,
    private readonly tapped: (node: SceneNode, index: number) => unknown,
  ) {}

  refreshShow(game: VenueGame, level: CDHotspringGame): void {
    this.build(level.mapsize[0], level.mapsize[1]);
    for (const place of this.places) this.resetItem(place, game, level);
  }

  private resetItem(place: Place, { map }: VenueGame, { mapsize: [rows, cols], itemGrids }: CDHotspringGame): void {
    const { node, row, col, parity } = place;
    const isThere = (index: number): boolean => !!map.get(index) && !this.flyItemIndexMap.has(index);
    for (let floor = parity; floor < itemGrids.length; floor += 2) {
      const pos = { row, col, floor };
      place.index = SDGame3Tiles.calIndexByPos(pos, rows, cols);
      const cell = map.get(place.index);
      if (!cell || !isThere(place.index)) continue;
      const covers = SDGame3Tiles.getCoverCount(pos, rows, cols, isThere);
      node.zIndex = TOP_Z - floor;
      showItem(node, cell);
      fill(node, { '': covers < HIDING, cover: covers > 0 });
      return;
    }
    // Not before: a tile that is hidden for a moment loses the finger on it.
    node.active = false;
  }

  /** Both grids lie in one node, so that each tile finds its height. */
  private build(rows: number, cols: number): void {
    if (this.size === `${rows}x${cols}`) return;
    this.size = `${rows}x${cols}`;
    this.root.clearChildren();
    this.places = [];
    for (const parity of [0, 1]) {
      const [r, c] = parity ? [rows, cols] : [rows - 1, cols - 1];
      for (let row = 0; row < r; row++) for (let col = 0; col < c; col++) this.createCell(row, col, parity, r, c);
    }
  }

  private createCell(row: number, col: number, parity: number, rows: number, cols: number): void {
    const node = NodeUtils.instantiate(this.itemPrefab);
    const [w, h] = [node.width * node.scaleX, node.height * node.scaleY];
    node.name = `odd_${parity}_${row * cols + col}`;
    node.x = w * (col + 0.5 - cols / 2);
    node.y = h * (rows / 2 - row - 0.5);
    this.root.addChild(node);
    const place = { node, row, col, parity, index: 0 };
    this.places.push(place);
    Button.addDefaultListener(node, () => NodeUtils.need(node, 'cover').active || this.tapped(node, place.index));
    assign(node.get(PressButton), { zoom: PRESS_ZOOM });
  }
}
