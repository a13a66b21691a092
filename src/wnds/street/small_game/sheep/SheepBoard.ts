// The floors of tiles as they are seen from above: each place shows its upper-most tile, one grid for even and one for odd floors.
import { Button } from '../../../../api/nodes/button/Button';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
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

export function showTile(node: SceneNode, cell: VenueGameMapItem): void {
  const resId = cell.getValue(E_ItemValueType.ResId);
  const isMystery = cell.getValue(E_ItemValueType.RewardType) === E_RewardType.Mystery;
  const icon = resId === CUSTOMERS ? 'small_game/sheep/guest_wq' : GameIconUtils.getResIcon(E_CommonRewardType.Res, resId);
  fill(node, { icon: isMystery ? 'small_game/sheep/star_quest.png' : icon });
}

export class SheepBoard {
  /** Tiles that have left the board, though the record does not know it yet. */
  readonly flying = new Set<number>();
  private places: { readonly node: SceneNode; readonly row: number; readonly col: number; readonly parity: number; index: number }[] = [];
  private size = '';

  constructor(
    private readonly root: SceneNode,
    private readonly template: SceneNode,
    private readonly tapped: (node: SceneNode, index: number) => unknown,
  ) {}

  refresh({ map }: VenueGame, { mapsize, itemGrids }: CDHotspringGame): void {
    const [rows, cols] = mapsize;
    this.build(rows, cols);
    const isThere = (index: number): boolean => !!map.get(index) && !this.flying.has(index);
    for (const place of this.places) {
      const { node, row, col, parity } = place;
      node.active = false;
      for (let floor = parity; floor < itemGrids.length && !node.active; floor += 2) {
        const pos = { row, col, floor };
        const index = SDGame3Tiles.calIndexByPos(pos, rows, cols);
        const cell = map.get(index);
        if (!cell || !isThere(index)) continue;
        const covers = SDGame3Tiles.getCoverCount(pos, rows, cols, isThere);
        if (covers >= HIDING) break;
        place.index = index;
        node.zIndex = TOP_Z - floor;
        showTile(node, cell);
        fill(node, { '': true, cover: covers > 0 });
      }
    }
  }

  /** Both grids lie in one node, so that each tile finds its height. */
  private build(rows: number, cols: number): void {
    if (this.size === `${rows}x${cols}`) return;
    this.size = `${rows}x${cols}`;
    this.root.clearChildren();
    this.places = [];
    for (const parity of [0, 1]) {
      const [r, c] = parity ? [rows, cols] : [rows - 1, cols - 1];
      for (let row = 0; row < r; row++) for (let col = 0; col < c; col++) this.addPlace(row, col, parity, r, c);
    }
  }

  private addPlace(row: number, col: number, parity: number, rows: number, cols: number): void {
    const node = NodeUtils.instantiate(this.template);
    const [w, h] = [node.width * node.scaleX, node.height * node.scaleY];
    node.name = `odd_${parity}_${row * cols + col}`;
    node.x = w * (col + 0.5 - cols / 2);
    node.y = h * (rows / 2 - row - 0.5);
    this.root.addChild(node);
    const place = { node, row, col, parity, index: 0 };
    this.places.push(place);
    Button.addDefaultListener(node, () => NodeUtils.need(node, 'cover').active || this.tapped(node, place.index));
    Object.assign(node.get(PressButton) ?? {}, { zoom: PRESS_ZOOM });
  }
}
