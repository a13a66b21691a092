// The ground of most battles: the colour of its theme, a pattern on it, and cell by cell around the view what lies there. A place looks
// the same whenever the view comes back.
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { Random } from '../../../api/math/Random';
import { MyNode } from '../../../api/nodes/MyNode';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { assign } from '../../../api/utils/assign';
import { SortUtils } from '../../../api/utils/SortUtils';
import { CDMapTerrain, CDMonsterInvade } from '../../../data/excel';
import type { SBDWorld } from '../../../data/struct_battle';
import { Atlas, Drawing, SceneNode, Sprite } from '../../../engine';
import { E_BattleType, type E_MapSurfaceType, E_SyncEvent } from '../../../shared/enums';
import { CEChapterAuto } from '../../../shared/excel_extend/chapter';
import { BDWorld } from '../data/BDWorld';
import { cellCount } from '../data/utils/cells';
import type { BattleLogicLayer } from './BattleLogicLayer';
import { BattleMapEditor } from './BattleMapEditor';
import { type Build, getSurfaceColor, THEMES } from './surfaces';

/** Edge of a cell. */
const CELL = 1024;
/** A cell out of view for so long gives back what lies in it. */
const KEPT_MS = 1000;
/** More than anybody walks. */
const KEY_ROWS = 2 ** 16;
const ATLAS_RELEASE_MS = 16_800;
const TILE = 'tile';
const BLOCK_SCALE = 1.45;
const DECO_ROOM = 110;
const TRIES = 5;
type Spot = readonly [x: number, y: number];

interface Cell {
  readonly key: number;
  readonly x: number;
  readonly y: number;
  readonly column: number;
  readonly row: number;
  readonly nodes: SceneNode[];
  seenTime: number;
}

export class BattleMap extends MyNode {
  readonly mapConfig: CDMapTerrain;
  /** As large as two screens each way; it stays under the view. Drawn as a unit square, for the screen may be turned. */
  readonly mapBlock = new SceneNode('fill');
  private plistAsset: Atlas | null = null;
  private baseTile: SceneNode | null = null;
  private readonly random = new Random();
  private readonly tileMap = new Map<number, Cell>();
  /** What lies nowhere at present, by name. */
  private readonly unUseNodeMap = new Map<string, SceneNode[]>();
  /** Ground of one's own making. */
  private readonly editor: BattleMapEditor | null = null;

  /** `loaded` comes when there is nothing more to wait for. */
  constructor(
    private world: SBDWorld,
    layer: BattleLogicLayer,
    loaded: () => void,
  ) {
    super();
    this.mapConfig = terrainOf(world);
    const { mapSurfaceType, onlookers } = this.mapConfig;
    this.addFill(mapSurfaceType);
    // The idle battle hands its ground on to the next one.
    ISync.on(E_SyncEvent.LoadBattleMap, this, (next) => void (this.world = (next as BattleLogicLayer).world));
    if (onlookers.length > 1) this.editor = new BattleMapEditor(this, layer, onlookers, loaded);
    else {
      Loader.load<Atlas>(
        `plist/battle_map/${mapSurfaceType}`,
        (atlas) => {
          if (this.isValid && atlas instanceof Atlas) this.furnish(atlas);
          loaded();
        },
        'atlas',
      );
    }
  }

  private addFill(surface: E_MapSurfaceType): void {
    const drawing = this.mapBlock.add(Drawing);
    drawing.fillColor = ApiUtils.rgba(getSurfaceColor(surface));
    drawing.rect(-0.5, -0.5, 1, 1);
    drawing.fill();
    this.addChild(this.mapBlock, 1);
  }

  private furnish(atlas: Atlas): void {
    atlas.retain();
    this.plistAsset = atlas;
    this.setBaseTile(TILE);
    this.update(this.world);
  }

  private setBaseTile(name: string): void {
    const frame = this.plistAsset?.frame(name);
    if (!frame) return;
    const tile = new SceneNode(name);
    tile.add(Sprite, { frame, mode: 'tiled' });
    this.addChild(tile, 2);
    this.baseTile = tile;
  }

  /** Each frame in which the battle went on. */
  update(world: SBDWorld): void {
    const { viewCenterX, viewCenterY, halfViewWidth, halfViewHeight, gameTime } = world;
    const { sw, sh } = WndMgr;
    assign(this.mapBlock, { x: viewCenterX, y: viewCenterY, scaleX: 2 * sw + 2, scaleY: 2 * sh + 2 });
    this.editor?.update(world);
    const { baseTile, plistAsset } = this;
    const frame = baseTile?.get(Sprite)?.frame;
    if (baseTile && frame) {
      // In whole tiles: the pattern stays where it is.
      baseTile.x = Math.trunc(viewCenterX / frame.fullWidth) * frame.fullWidth;
      baseTile.y = Math.trunc(viewCenterY / frame.fullHeight) * frame.fullHeight;
      baseTile.width = tilesAcross(sw, frame.fullWidth) * frame.fullWidth;
      baseTile.height = tilesAcross(sh, frame.fullHeight) * frame.fullHeight;
    }
    if (!plistAsset) return;
    const across = halfViewWidth + CELL / 2;
    const up = halfViewHeight + CELL / 2;
    const [left, low] = [cellAt(viewCenterX - across), cellAt(viewCenterY - up)];
    const columns = cellCount(left, cellAt(viewCenterX + across));
    const rows = cellCount(low, cellAt(viewCenterY + up));
    for (let i = 0; i < columns; i++) for (let k = 0; k < rows; k++) this.see(left + i, low + k, gameTime);
    for (const cell of this.tileMap.values()) if (gameTime - cell.seenTime > KEPT_MS) this.clear(cell);
  }

  private see(column: number, row: number, now: number): void {
    const key = column * KEY_ROWS + row;
    const known = this.tileMap.get(key);
    if (known) {
      known.seenTime = now;
      return;
    }
    const cell: Cell = { key, x: (column + 0.5) * CELL, y: (row + 0.5) * CELL, column, row, nodes: [], seenTime: now };
    this.tileMap.set(key, cell);
    this.random.setSeed(Math.abs(7919 * column + 104729 * row) + 1);
    const theme = THEMES[this.mapConfig.mapSurfaceType];
    if (theme?.kind === 'lab') this.labMode(cell, theme);
    else if (theme?.kind === 'street') this.streetMode(cell, theme);
    else if (theme) this.forestMode(cell, theme);
  }

  private clear(cell: Cell): void {
    this.tileMap.delete(cell.key);
    for (const node of cell.nodes) {
      const idle = this.unUseNodeMap.get(node.name);
      node.opacity = 0;
      if (idle) idle.push(node);
      else this.unUseNodeMap.set(node.name, [node]);
    }
  }

  // ---- what lies in a cell ----

  private labMode(cell: Cell, { floors, decos }: Build): void {
    this.randomBlock(cell, floors);
    this.randomDeco(cell, decos, 13);
  }

  private streetMode(cell: Cell, { floors, decos }: Build): void {
    if (this.world.bossBattle?.param.playType === E_BattleType.Quick) this.addLines(cell);
    // As on a chessboard.
    if ((cell.column + cell.row) % 2) this.randomFloor(cell, floors, 12);
    this.randomDeco(cell, decos, 13);
  }

  private forestMode(cell: Cell, { floors, decos }: Build): void {
    this.randomFloor(cell, floors, 2);
    this.randomDeco(cell, decos, 3);
  }

  /** In the quarters of the cell. */
  private randomBlock(cell: Cell, kinds: number): void {
    const count = this.random.random(1, 2);
    for (let i = 0; i < count; i++) {
      const [x, y] = [cell.x + (CELL / 4) * (i % 2 ? 1 : -1), cell.y + (CELL / 4) * (i < 2 ? 1 : -1)];
      this.place(cell, 'block', this.random.random(1, kinds), x, y, 12).scale = BLOCK_SCALE;
    }
  }

  /** A single one lies in the middle. */
  private randomFloor(cell: Cell, kinds: number, z: number): void {
    if (kinds <= 0) return;
    const count = this.random.random(1, 2);
    for (let i = 0; i < count; i++) {
      const kind = count >= kinds ? (i % kinds) + 1 : this.random.random(1, kinds);
      const [x, y] = count > 1 ? [cell.x + this.offset(), cell.y + this.offset()] : [cell.x, cell.y];
      this.place(cell, 'floor', kind, x, y, z);
    }
  }

  /** Each kind as often as the others, as far as that goes. */
  private randomDeco(cell: Cell, kinds: number, z: number): void {
    if (kinds <= 0) return;
    const count = this.random.random(3, 5);
    const list = Array.from({ length: Math.ceil(count / kinds) * kinds }, (_, i) => (i % kinds) + 1);
    SortUtils.shuffle(list, this.random);
    const taken: Spot[] = [];
    for (const kind of list.slice(0, count)) {
      const spot = this.freeSpot(cell, taken);
      taken.push(spot);
      this.place(cell, 'deco', kind, ...spot, z);
    }
  }

  /** Things lie beside each other, not on each other, as far as a few tries find room. */
  private freeSpot(cell: Cell, taken: readonly Spot[]): Spot {
    for (let tries = 1; ; tries++) {
      const spot: Spot = [cell.x + this.offset(), cell.y + this.offset()];
      if (tries === TRIES || taken.every(([x, y]) => Math.hypot(x - spot[0], y - spot[1]) > DECO_ROOM)) return spot;
    }
  }

  /** Marks of a lane, along the way of the run. */
  private addLines(cell: Cell): void {
    for (const side of [1, -1]) this.place(cell, 'line', 1, cell.x, cell.y + (side * CELL) / 4, 14).angle = 90;
  }

  private offset(): number {
    return this.random.random(0, CELL) - CELL / 2;
  }

  private place(cell: Cell, stem: string, kind: number, x: number, y: number, z: number): SceneNode {
    const name = `${stem}_${kind}`;
    const node = this.unUseNodeMap.get(name)?.pop() ?? this.createNode(name, `${stem} (${kind})`);
    assign(node, { x, y, opacity: 255, scale: 1, zIndex: z });
    cell.nodes.push(node);
    return node;
  }

  private createNode(name: string, otherName: string): SceneNode {
    const node = new SceneNode(name);
    node.add(Sprite, { frame: this.plistAsset?.frame(otherName) ?? this.plistAsset?.frame(name) ?? null });
    this.addChild(node);
    return node;
  }

  override destroy(): boolean {
    if (this.plistAsset) keep(this.plistAsset);
    this.plistAsset = null;
    return super.destroy();
  }
}

let kept: Atlas | null = null;
const keeper = {};

/** The next battle may want the ground of the last one again. */
function keep(atlas: Atlas | null): void {
  kept?.drop();
  kept = atlas;
  if (atlas) ITimer.once(ATLAS_RELEASE_MS, keeper, keep, [null]);
}

const cellAt = (place: number): number => Math.floor(place / CELL);

const tilesAcross = (screen: number, size: number): number => Math.max(3, 1 + Math.round(((screen + 10) / size) * 1.5));

function terrainOf(world: SBDWorld): CDMapTerrain {
  const { bossBattle, autoBattle, ctrlPlayer } = world;
  const { chapterId, bossLevel, autoFightId } = BDWorld.getSDPlayer(ctrlPlayer).chapter;
  const mapId = bossBattle
    ? BDWorld.getMapId(world)
    : ((autoBattle && CDMonsterInvade.getData(autoBattle.param.battleConfigId)?.mapId) ??
      CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId)?.mapId ??
      0);
  return CDMapTerrain.getData(mapId) ?? CDMapTerrain.dataMap.getValues()[0];
}
