// Who stands before whom in a scene. In the mansion the lower one is nearer. In halls and on the street the order of the cells and
// of the big things is found once for each set of them; all else in the layer is small, and takes the place of the cell under it.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { ArrayUtils } from '../../../api/utils/ArrayUtils';
import type { SBIZRenderSortTarget, VenueActor } from '../../../data/struct_business';
import { Color, Drawing, JsonAsset, type Point, SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZConfig, E_BIZVenueType, E_SyncEvent } from '../../../shared/enums';
import { BIZPathFind } from '../data/BIZPathFind';
import { cellTargets, createTarget, depthOrder, keyOf } from './depthOrder';
import { ItemZIndexComp } from './ItemZIndexComp';

const { Mansion, Street } = E_BIZVenueType;
/** What stands at the back gets this; the others follow without gaps. */
const FIRST_Z = E_BIZConfig.CustomerMinZIndex + 1;
const DEBUG_Z = 9999;
const DEBUG_PAUSE = 'debug show z index.';

/** Footprints, four corners for each part: in halls by the name of the node, on the street by its index among the pieces. */
export type Zones = ReadonlyMap<string, readonly Point[]>;

/** By level. Its entries count from 0: a key, and the numbers of the corners. */
export type ZoneFile = Readonly<Record<string, { readonly render_sort_zone?: Readonly<Record<number, readonly (string | number)[]>> }>>;

/** Keys of the street's cells and things in ascending order, and their render indexes. */
export interface SortFile {
  readonly ks: readonly string[];
  readonly vs: readonly number[];
}

interface Shown {
  node: SceneNode;
  place: number;
}

/** Within a cell the lower one stands in front. */
const byPlace = (a: Shown, b: Shown): number => a.place - b.place || b.node.stance.y - a.node.stance.y;

export class BIZRenderSort {
  /** Developers can switch the sort off: everything then keeps the order that it has. */
  static USE_SORT = true;
  static readonly VENUE_RENDER_SORT_PREFIX = 'map/sort/sort-';
  /** The street has thousands of cells and never changes, so its order is stored. */
  static readonly streetSortIndexMap = new Map<string, number>();
  /** By type of venue and level. */
  private static readonly zoneMap = new Map<number, Map<number, Zones>>();

  readonly useCellRender: boolean;
  private readonly targetMap = new Map<SceneNode, SBIZRenderSortTarget>();
  /** Nodes that keep the order that they were given. */
  private readonly kept = new WeakSet<SceneNode>();
  /** Nodes that stand right before a big thing. */
  private readonly tied = new WeakMap<SceneNode, SceneNode>();
  /** By row × columns + column. */
  private walkAbleSt: readonly (SBIZRenderSortTarget | null)[] = [];
  private needReCalculateCell = true;
  private readonly targetShowList: Shown[] = [];
  private debugLineNode: SceneNode | null = null;

  constructor(
    private readonly venue: VenueActor,
    private readonly layer: SceneNode,
  ) {
    this.useCellRender = venue.venue.venueType !== Mansion;
    layer.on(E_SyncEvent.NodeDestroy, () => this.destroy());
  }

  private destroy(): void {
    for (const target of [...this.targetMap.values(), ...this.walkAbleSt]) target?.destroy();
    this.targetMap.clear();
    this.walkAbleSt = [];
    if (this.debugLineNode) this.venue.world?.removePause(DEBUG_PAUSE);
  }

  // ---- footprints ----

  static setZoneMap(venueType: number, file: ZoneFile): void {
    for (const [level, { render_sort_zone: stored }] of Object.entries(file)) {
      if (!stored) continue;
      const zones = new Map<string, Point[]>();
      for (let i = 0; stored[i]; i++) {
        const [key, ...numbers] = stored[i];
        const corner = (_: unknown, at: number): Point => ({ x: Number(numbers[2 * at]), y: Number(numbers[2 * at + 1]) });
        zones.set(`${key}`, Array.from({ length: numbers.length >> 1 }, corner));
      }
      if (zones.size) BIZRenderSort.putZones(venueType, Number.parseInt(level, 10), zones);
      else if (venueType !== Street && venueType !== Mansion) console.warn(`can not load zone info in venue ${venueType}`);
    }
  }

  /** The stored ones, or else those that the children of the node state. */
  static initZoneMap(venueType: number, level: number, levelNode: SceneNode): Zones {
    const stored = BIZRenderSort.getZoneMap(venueType)?.get(level);
    if (stored) return stored;
    const zones = new Map<string, Point[]>();
    for (const [i, child] of levelNode.children.entries()) {
      const corners = child.get(ItemZIndexComp)?.getCorners() ?? [];
      if (corners.length) zones.set(venueType === Street ? `${i}` : child.name, corners);
    }
    BIZRenderSort.putZones(venueType, level, zones);
    return zones;
  }

  static getZoneMap(venueType: number): ReadonlyMap<number, Zones> | undefined {
    return BIZRenderSort.zoneMap.get(venueType);
  }

  private static putZones(venueType: number, level: number, zones: Zones): void {
    BIZRenderSort.zoneMap.set(venueType, (BIZRenderSort.zoneMap.get(venueType) ?? new Map()).set(level, zones));
  }

  /** Without the file the street finds its order itself. */
  static loadStreetOrder(): void {
    if (BIZRenderSort.streetSortIndexMap.size) return;
    Loader.loadRes(`${BIZRenderSort.VENUE_RENDER_SORT_PREFIX}${Street}`, 'json', (_error, asset) => {
      if (!(asset instanceof JsonAsset)) return;
      const { ks, vs } = asset.json as SortFile;
      for (const [i, key] of ks.entries()) BIZRenderSort.streetSortIndexMap.set(key, vs[i]);
    });
  }

  // ---- what is sorted ----

  /** A big thing that never moves. Without a footprint it counts as small. */
  addZoneNode(node: SceneNode, corners: readonly Point[] = []): void {
    if (corners.length < 4) return;
    this.targetMap.set(node, createTarget(corners, node.y + (0.5 - node.anchorY) * node.height));
    this.needReCalculateCell = true;
  }

  private destroyRenderSortTarget(node: SceneNode): void {
    this.targetMap.get(node)?.destroy();
    this.targetMap.delete(node);
  }

  /** Stands before or behind everybody, whatever lies under it. */
  keep(node: SceneNode, zIndex: number): void {
    node.zIndex = zIndex;
    this.kept.add(node);
  }

  /** Stands on the ground of a big thing, and sorts with it. */
  tie(node: SceneNode, thing: SceneNode): void {
    this.tied.set(node, thing);
  }

  // ---- every step ----

  /** Gives the layer's children their order. */
  frameLoop(): void {
    if (!BIZRenderSort.USE_SORT) return;
    if (!this.useCellRender) {
      const top = 3 * this.venue.height;
      for (const node of this.layer.children) if (node.active) node.zIndex = top - node.stance.y;
      return;
    }
    // The others keep their order when one has gone.
    for (const node of this.targetMap.keys()) if (!node.isValid || node.parent !== this.layer) this.destroyRenderSortTarget(node);
    if (this.needReCalculateCell) this.reCalculateCell();
    this.resetZIndexByCell();
    IAsync.dispatch(E_AsyncEvent.VenueDeviceZIndexUpdate, this.venue.venue.venueType);
  }

  private reCalculateCell(): void {
    const { pfInstance, venueType } = this.venue.venue;
    // The street has its pieces all at once, or not yet.
    if (venueType === Street && !this.targetMap.size) return;
    this.needReCalculateCell = false;
    if (!this.walkAbleSt.length) this.walkAbleSt = cellTargets(pfInstance);
    const targets = [...this.targetMap.values(), ...this.walkAbleSt.filter((cell) => cell !== null)];
    if (venueType === Street && takeStoredOrder(targets)) return;
    const forced = depthOrder(targets);
    if (E_BIZConfig.IS_DRAW_GRID) this.debugRenderZIndexCross(forced);
  }

  private resetZIndexByCell(): void {
    const { targetShowList: shown } = this;
    const { children } = this.layer;
    let count = 0;
    for (let i = 0; i < children.length; i++) {
      const node = children[i];
      if (!node.active || this.kept.has(node)) continue;
      const one = (shown[count++] ??= { node, place: 0 });
      one.node = node;
      one.place = this.placeOf(node);
    }
    shown.length = count;
    ArrayUtils.settle(shown, byPlace);
    for (let i = 0; i < count; i++) shown[i].node.zIndex = FIRST_Z + i;
  }

  private placeOf(node: SceneNode): number {
    const thing = this.tied.get(node);
    const target = this.targetMap.get(thing ?? node);
    if (target) return target.renderIndex + (thing ? 0.5 : 0);
    const { stance } = node;
    const { row, col } = BIZPathFind.getRowColAt(this.venue, stance.x, stance.y);
    if (row >= 0) return this.cellNear(row, col)?.renderIndex ?? 0;
    // Outside of the grid he is behind everything, or before it.
    const { originY, rowCount, colCount, gridHeight } = this.venue.venue.pfInstance;
    return stance.y > originY - ((rowCount + colCount) * gridHeight) / 4 ? 0 : Number.MAX_SAFE_INTEGER;
  }

  /** Where nobody can stand, the search widens along the columns and the rows in turn. */
  private cellNear(row: number, col: number): SBIZRenderSortTarget | null {
    const { rowCount, colCount } = this.venue.venue.pfInstance;
    const own = this.walkAbleSt[row * colCount + col];
    if (own || !this.walkAbleSt.length) return own ?? null;
    for (let step = 0; step < 2 * Math.max(rowCount, colCount); step++) {
      const rows = (step + 1) >> 1;
      const cols = 2 + (step >> 1);
      for (let r = Math.max(0, row - rows); r <= Math.min(rowCount - 1, row + rows); r++)
        for (let c = Math.max(0, col - cols); c <= Math.min(colCount - 1, col + cols); c++) {
          const cell = this.walkAbleSt[r * colCount + c];
          if (cell) return cell;
        }
    }
    return null;
  }

  /** For whoever lays a venue out: the world stands still over the footprints for which there was no right place, until he leaves. */
  private debugRenderZIndexCross(forced: readonly SBIZRenderSortTarget[]): void {
    this.drawShowZone(forced);
    if (!forced.length) return;
    this.venue.world.putPause(DEBUG_PAUSE, 1);
    for (const [node, target] of this.targetMap) if (!forced.includes(target)) node.opacity = 0;
  }

  private drawShowZone(targets: readonly SBIZRenderSortTarget[]): void {
    this.debugLineNode?.destroy();
    this.debugLineNode = new SceneNode('render_zones');
    this.layer.addChild(this.debugLineNode);
    this.keep(this.debugLineNode, DEBUG_Z);
    const g = this.debugLineNode.add(Drawing, { strokeColor: new Color(255, 255, 0), lineWidth: 4 });
    for (const { zone } of targets) outline(g, zone.flat());
    g.stroke();
  }
}

/** One key that is missing spoils it. */
function takeStoredOrder(targets: readonly SBIZRenderSortTarget[]): boolean {
  const { streetSortIndexMap: stored } = BIZRenderSort;
  if (!stored.size) return false;
  for (const target of targets) target.renderIndex = stored.get(keyOf(target)) ?? 0;
  const missing = targets.find(({ renderIndex }) => !renderIndex);
  if (missing) console.warn(`找不到绘制顺序：${keyOf(missing)}`);
  return !missing;
}

/** Adds the parts of a footprint to a drawing. */
export function outline(g: Drawing, corners: readonly Point[]): void {
  for (let i = 0; i + 3 < corners.length; i += 4) {
    g.moveTo(corners[i + 3].x, corners[i + 3].y);
    for (const { x, y } of corners.slice(i, i + 4)) g.lineTo(x, y);
  }
}
