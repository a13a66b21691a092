// Who stands before whom in halls and on the street. The static order is found once for each set of big things; in between every
// frame only looks up the cells under whatever is small.
import { IAsync } from '../../../api/event/IAsync';
import type { VenueActor } from '../../../data/struct_business';
import type { Point, SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { BIZPathFind } from '../data/BIZPathFind';
import { type Diamond, depthOrder, type Spot } from './depthOrder';

/** What stands at the back gets this; the others follow without gaps. */
const FIRST_Z = 11;

interface Shown {
  node: SceneNode;
  place: number;
  y: number;
}

export class BIZRenderSort {
  /** Developers can switch the sort off: everything then keeps the order that it has. */
  static USE_SORT = true;
  /** Footprints of what never moves. */
  private readonly things = new Map<SceneNode, readonly Diamond[]>();
  /** Nodes that keep the order that they were given. */
  private readonly fixed = new WeakSet<SceneNode>();
  private thingPlaces = new Map<SceneNode, number>();
  /** By row × columns + column; below 0 where nobody can stand. */
  private cellPlaces: number[] = [];
  private isDue = true;
  private readonly shown: Shown[] = [];

  constructor(
    private readonly venue: VenueActor,
    private readonly layer: SceneNode,
  ) {}

  /** A big thing; its corners come in fours. Mirrored ones have left and right exchanged. */
  addZoneNode(node: SceneNode, corners: readonly Point[]): void {
    const zone: Diamond[] = [];
    for (let i = 0; i + 3 < corners.length; i += 4) {
      const [bottom, right, top, left] = corners.slice(i, i + 4);
      zone.push(right.x < left.x ? [bottom, left, top, right] : [bottom, right, top, left]);
    }
    if (!zone.length) return;
    this.things.set(node, zone);
    this.isDue = true;
  }

  /** Stands before or behind everybody, whatever lies under it. */
  keep(node: SceneNode, zIndex: number): void {
    node.zIndex = zIndex;
    this.fixed.add(node);
  }

  /** Gives the layer's children their order. */
  frameLoop(): void {
    if (!BIZRenderSort.USE_SORT) return;
    const { layer, things, fixed, shown } = this;
    for (const node of things.keys())
      if (!node.isValid) {
        things.delete(node);
        this.isDue = true;
      }
    if (this.isDue) this.orderStatic();
    let count = 0;
    for (const node of layer.children) {
      if (!node.active || fixed.has(node)) continue;
      const place = this.thingPlaces.get(node) ?? this.placeUnder(node);
      const one = (shown[count++] ??= { node, place, y: 0 });
      Object.assign(one, { node, place, y: node.y });
    }
    shown.length = count;
    shown.sort(byPlace);
    for (let i = 0; i < count; i++) shown[i].node.zIndex = FIRST_Z + i;
    IAsync.dispatch(E_AsyncEvent.VenueDeviceZIndexUpdate, this.venue.venue.venueType);
  }

  private orderStatic(): void {
    this.isDue = false;
    const { rowCount, colCount, walkAble, gridWidth, gridHeight } = this.venue.venue.pfInstance;
    const nodes = [...this.things.keys()];
    const spots: Spot[] = nodes.map((node) => ({ zone: this.things.get(node) ?? [] }));
    const index: number[] = [];
    let next = nodes.length;
    for (let row = 0; row < rowCount; row++) for (let col = 0; col < colCount; col++) index.push(walkAble[row][col] ? next++ : -1);
    // A little smaller than the cells, so that neighbours don't touch.
    const [w, h] = [gridWidth / 2 - 1, gridHeight / 2 - 1];
    for (let row = 0; row < rowCount; row++)
      for (let col = 0; col < colCount; col++) {
        const at = row * colCount + col;
        if (index[at] < 0) continue;
        const { x, y } = BIZPathFind.getPosByRowCol(this.venue, row, col);
        const before = [row + 1 < rowCount ? index[at + colCount] : -1, col + 1 < colCount ? index[at + 1] : -1].filter((i) => i >= 0);
        spots.push({
          before,
          zone: [
            [
              { x, y: y - h },
              { x: x + w, y },
              { x, y: y + h },
              { x: x - w, y },
            ],
          ],
        });
      }
    const places = depthOrder(spots, nodes.length);
    this.thingPlaces = new Map(nodes.map((node, i) => [node, places[i]]));
    this.cellPlaces = index.map((i) => (i < 0 ? -1 : places[i]));
  }

  /** On the nearest cell where somebody can stand. */
  private placeUnder(node: SceneNode): number {
    const { rowCount, colCount, originY } = this.venue.venue.pfInstance;
    const { row, col } = BIZPathFind.getRowCol(this.venue, node);
    // Outside of the grid what is lower is nearer.
    if (row < 0) return node.y > originY ? -1 : Infinity;
    for (let reach = 0; reach < Math.max(rowCount, colCount); reach++)
      for (let r = Math.max(0, row - reach); r <= Math.min(rowCount - 1, row + reach); r++)
        for (let c = Math.max(0, col - reach); c <= Math.min(colCount - 1, col + reach); c++) {
          const place = this.cellPlaces[r * colCount + c];
          if (place >= 0) return place;
        }
    return 0;
  }
}

/** Within a cell the lower one stands in front. */
const byPlace = (a: Shown, b: Shown): number => a.place - b.place || b.y - a.y;
