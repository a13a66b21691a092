// `node tools/run.mjs tools/maps.ts` lays out the venues by the cells that the tables name: where people can walk, and
// where the devices stand. What it writes is kept with the other assets; the editor goes on from there.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import sample from '../assets/tables';
import { EPFOrientation } from '../src/api/packages/pathfinding/EPFOrientation';
import { CDDevice, CDDeviceLevel, CDDeviceType } from '../src/data/excel';
import { E_BIZVenueType } from '../src/shared/enums';
import { MapDevicePrefix, MapWalkPrefix } from '../src/wnds/business/common/constants';
import type { MansionPlaces, WalkFile } from '../src/wnds/business/data/BIZPathFind';
import { HEIGHT, WIDTH } from './art/blocks';
import { ROOM_SHARES } from './art/devices';
import { rigOf } from './art/rigs';
import { SHOPS, STREET_GRID } from './art/street';
import { fillTables } from './tables/rows';

const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;

interface Block {
  /** Cells from the first to the last row and column. */
  readonly rows: readonly [number, number];
  readonly cols: readonly [number, number];
}
type Grid = Omit<WalkFile, 'rows'>;

const diamonds = (originX: number, originY: number, gridWidth: number): Grid => ({
  ...{ orientation: EPFOrientation.Isometric, originX, originY, gridWidth, gridHeight: gridWidth / 2 },
});
const covers = ({ rows, cols }: Block, row: number, col: number): boolean =>
  row >= rows[0] && row <= rows[1] && col >= cols[0] && col <= cols[1];
const cells = (rowCount: number, colCount: number, blocks: readonly Block[]): string[] =>
  Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: colCount }, (_, col) => (blocks.some((block) => covers(block, row, col)) ? '0' : '1')).join(''),
  );

const ROOM_CELLS = 30;
/** These hang on the walls, above cells that nothing stands on. */
const ON_WALL: Partial<Record<string, Block>> = { tv: { rows: [0, 2], cols: [0, 3] }, lamp: { rows: [0, 2], cols: [5, 8] } };

/** Customers use a device from the row before it; it takes the three rows behind that. */
function deviceBlock({ usePos, rank, resName }: CDDevice): Block {
  const onWall = ON_WALL[resName];
  if (onWall) return onWall;
  const [row = 5 * Math.floor((rank - 1) / 6) + 3, col = 5 * ((rank - 1) % 6)] = usePos;
  return { rows: [row - 3, row - 1], cols: [col, col + 3] };
}

function hall(venue: E_BIZVenueType): void {
  const grid = venue === FightHall ? diamonds(0, 180, 72) : diamonds(0, 78, 60);
  const devices = CDDevice.dataMap.getValues().filter((device) => device.venueId === venue);
  const standing = devices.filter(({ deviceType }) => CDDeviceType.getData(deviceType)?.showType === 'device');
  write(MapWalkPrefix, venue, { ...grid, rows: cells(ROOM_CELLS, ROOM_CELLS, standing.map(deviceBlock)) });

  const levels: Record<string, Record<string, unknown>> = {};
  for (const { deviceId, level } of CDDeviceLevel.dataMap.getValues()) {
    const device = devices.find(({ id }) => id === deviceId);
    if (!device) continue;
    const { resName } = device;
    const block = deviceBlock(device);
    const zone = corners(grid, block);
    const [bottom, right, top, left] = zone;
    const rig = rigOf(resName, level, (left[0] + right[0]) / 2, (bottom[1] + top[1]) / 2);
    const nodes = rig?.nodes ?? [
      {
        ...{ id: `${resName}-1`, spriteFrame: resName, anchorX: 0.5, anchorY: 0, active: true, scale: 1, children: [] },
        ...place(grid, resName, zone),
      },
    ];
    const stored = (levels[level] ??= { render_sort_zone: {} });
    stored[resName] = { id: nodes[0].id, node: nodes };
    const zones = stored.render_sort_zone as Record<string, unknown>;
    for (const [i, { id }] of nodes.entries())
      zones[Object.keys(zones).length] = [id, ...corners(grid, strip(block, rig?.depths[i] ?? 0, nodes.length)).flat()];
  }
  write(MapDevicePrefix, venue, levels);
}

/** The nodes of a device share its ground, from the back to the front. */
function strip({ rows, cols: [first, last] }: Block, index: number, count: number): Block {
  const width = (last + 1 - first) / count;
  return { rows, cols: [first + index * width, first + (index + 1) * width - 1] };
}

/** Floor and wall are as large as the room. */
function place(grid: Grid, resName: string, [bottom, right, , left]: [number, number][]): Record<'x' | 'y' | 'width' | 'height', number> {
  if (resName !== 'floor' && resName !== 'wall')
    return {
      x: (left[0] + right[0]) / 2,
      y: bottom[1],
      width: right[0] - left[0],
      height: Math.round(((right[0] - left[0]) * HEIGHT) / WIDTH),
    };
  const last = ROOM_CELLS - 1;
  const [foot, , , side] = corners(grid, { rows: [0, last], cols: [0, last] });
  const width = ROOM_CELLS * grid.gridWidth;
  return { x: grid.originX, y: (resName === 'floor' ? foot : side)[1], width, height: Math.round(width * ROOM_SHARES[resName]) };
}

/** Its lowest corner, the one to the right, the upper and the left one. */
function corners({ originX, originY, gridWidth, gridHeight }: Grid, { rows: [r1, r2], cols: [c1, c2] }: Block): [number, number][] {
  const at = (row: number, col: number): [number, number] => [
    Math.floor(originX + ((row - col) * gridWidth) / 2),
    Math.floor(originY - ((row + col) * gridHeight) / 2),
  ];
  return [at(r2 + 1, c2 + 1), at(r2 + 1, c1), at(r1, c1), at(r1, c2 + 1)];
}

/** All but the ground under the shops; beyond the edges nothing can be walked on. */
function street(): void {
  const { originX, originY, gridWidth, gridHeight } = STREET_GRID;
  const rows = Array.from({ length: 95 }, (_, row) =>
    Array.from({ length: 95 }, (_, col) => {
      const x = originX + ((row - col) * gridWidth) / 2;
      const y = originY - ((row + col + 1) * gridHeight) / 2;
      const isShop = SHOPS.some((shop) => Math.abs(x - shop.x) < shop.width / 2 && y > shop.y - 10 && y < shop.y + shop.depth);
      return Math.abs(x) < 920 && Math.abs(y) < 900 && !isShop ? '1' : '0';
    }).join(''),
  );
  write(MapWalkPrefix, Street, { orientation: EPFOrientation.Isometric, ...STREET_GRID, rows });
}

/** Its two lifts stand so far from the middle. */
const LIFT = 385;

/** Only the ground before the house has cells. */
function mansion(): void {
  const places: MansionPlaces = {
    // Customers go up to the left into the fighting hall, to the middle of its gate.
    enter: {
      [FightHall]: [62, -925, 50, 0],
      [GravityChamber]: [-161, -420, 60, 0],
      [AbilityChamber]: [161, -420, 60, 0],
      [Bathroom]: [-161, 120, 60, 0],
      [TherapyRoom]: [161, 120, 60, 0],
      [Street]: [-1200, -960, 60, 0],
      '-1': [1300, -1000, 0, 80],
    },
    walk: {
      [GravityChamber]: [-161, -425, 260],
      [AbilityChamber]: [161, -425, 260],
      [Bathroom]: [-161, 115, 260],
      [TherapyRoom]: [161, 115, 260],
    },
    trans: Object.fromEntries([-915, -420, 120].map((y, i) => [i + 1, [-LIFT, LIFT].map((x) => [x, y] as const)])),
    npc: [
      [-290, -950],
      [180, -950],
    ],
    ...{ tips: [-130, -985, 120, 40], hero: [-185, -1010], line: -950, stroll: [-600, -1040, 1200, 120] },
  };
  const grid = { orientation: EPFOrientation.Orthogonal, originX: -1400, originY: -1480, gridWidth: 40, gridHeight: 40 };
  write(MapWalkPrefix, Mansion, { ...grid, rows: cells(15, 70, []), places });
}

function write(prefix: string, venue: E_BIZVenueType, content: object): void {
  const file = `assets/${prefix}${venue}.json`;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(file, `${JSON.stringify(content, null, prefix === MapWalkPrefix ? 1 : 0)}\n`);
}

fillTables(sample);
mansion();
street();
for (const venue of [FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom]) hall(venue);
