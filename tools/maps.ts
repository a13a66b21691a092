// `node tools/run.mjs tools/maps.ts` lays out the venues by the cells that the tables name: where people can walk,
// where the devices stand, and in which order the street is drawn.
// What it writes is kept with the other assets; the editor goes on from there.

import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import sample from '../assets/tables';
import { EPFOrientation } from '../src/api/packages/pathfinding/EPFOrientation';
import { CDDevice, CDDeviceLevel, CDDeviceType } from '../src/data/excel';
import { SBIZFindPath } from '../src/data/struct_business';
import { SceneNode } from '../src/engine';
import { E_BIZVenueType } from '../src/shared/enums';
import type { NodeData } from '../src/wnds/business/data/BIZDeviceNodeData';
import { BIZPathFind, type MansionPlaces, type WalkFile } from '../src/wnds/business/data/BIZPathFind';
import { MapDevicePrefix, MapWalkPrefix } from '../src/wnds/business/data/constants';
import { BIZRenderSort, type SortFile } from '../src/wnds/business/sort/BIZRenderSort';
import { cellTargets, createTarget, depthOrder, keyOf } from '../src/wnds/business/sort/depthOrder';
import { ItemZIndexComp } from '../src/wnds/business/sort/ItemZIndexComp';
import { heightOf, STYLES, WIDTH } from './art/blocks';
import { type Block, blockOf, CELL, PLANS, potsOf } from './art/halls';
import { rigOf } from './art/rigs';
import { floorOf, themeOf, wallsOf } from './art/rooms';
import { footprintOf, PROPS, plateOf, SHOPS, STANDING, STREET_GRID } from './art/street';
import { fillTables } from './tables/rows';

const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom, Street } = E_BIZVenueType;

type Grid = Omit<WalkFile, 'rows'>;

const covers = ({ rows, cols }: Block, row: number, col: number): boolean =>
  row >= rows[0] && row <= rows[1] && col >= cols[0] && col <= cols[1];
const cells = (rowCount: number, colCount: number, blocks: readonly Block[]): string[] =>
  Array.from({ length: rowCount }, (_, row) =>
    Array.from({ length: colCount }, (_, col) => (blocks.some((block) => covers(block, row, col)) ? '0' : '1')).join(''),
  );

/** These hang so high on the walls. */
const HEIGHTS: Partial<Record<string, number>> = { tv: 70, lamp: 84 };

function hall(venue: E_BIZVenueType): void {
  const plan = PLANS[venue];
  const grid = { orientation: EPFOrientation.Isometric, originX: 0, originY: plan.originY, ...CELL };
  const devices = CDDevice.dataMap.getValues().filter((device) => device.venueId === venue);
  const standing = devices.filter(({ deviceType }) => CDDeviceType.getData(deviceType)?.showType === 'device');
  // Pots are part of the walls, so nobody may stand behind them.
  const pots = potsOf(plan).map(([row, col]): Block => ({ rows: [row - 2, row], cols: [col - 2, col] }));
  const blocks = standing.flatMap(({ deviceType }) => blockOf(venue, deviceType) ?? []);
  write(MapWalkPrefix, venue, { ...grid, rows: cells(plan.size, plan.size, [...blocks, ...pots]) });

  const levels: Record<string, Record<string, unknown>> = {};
  for (const { deviceId, level } of CDDeviceLevel.dataMap.getValues()) {
    const device = devices.find(({ id }) => id === deviceId);
    if (!device) continue;
    const { resName } = device;
    const stored = (levels[level] ??= { render_sort_zone: {} });
    const block = blockOf(venue, device.deviceType);
    if (!block) {
      const { width, height, y } = (resName === 'floor' ? floorOf : wallsOf)(plan, themeOf(venue, STYLES[level - 1], level));
      stored[resName] = { id: resName, node: [single(resName, { x: 0, y, width, height })] };
      continue;
    }
    const [bottom, right, top, left] = corners(grid, block);
    const x = (left[0] + right[0]) / 2;
    const rig = rigOf(resName, level, x, (bottom[1] + top[1]) / 2);
    const nodes = rig?.nodes ?? [single(resName, { x, y: bottom[1] + (HEIGHTS[resName] ?? 0), width: WIDTH, height: heightOf(resName) })];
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

/** A device of one picture, which stands on the middle of its lower edge. */
const single = (resName: string, place: Pick<NodeData, 'x' | 'y' | 'width' | 'height'>): NodeData => ({
  id: `${resName}-1`,
  spriteFrame: resName,
  anchorX: 0.5,
  anchorY: 0,
  active: true,
  scale: 1,
  children: [],
  ...place,
});

/** Its lowest corner, the one to the right, the upper and the left one. */
function corners({ originX, originY, gridWidth, gridHeight }: Grid, { rows: [r1, r2], cols: [c1, c2] }: Block): [number, number][] {
  const at = (row: number, col: number): [number, number] => [
    Math.floor(originX + ((row - col) * gridWidth) / 2),
    Math.floor(originY - ((row + col) * gridHeight) / 2),
  ];
  return [at(r2 + 1, c2 + 1), at(r2 + 1, c1), at(r1, c1), at(r1, c2 + 1)];
}

/** All but the ground under the shops, trees and lamps; beyond the edges nothing can be walked on. */
function street(): void {
  const { originX, originY, gridWidth, gridHeight } = STREET_GRID;
  // Those before a door leave its visitors their places.
  const plates = SHOPS.flatMap(({ id, x, y, width }) => {
    const [plateX, plateY] = plateOf(id);
    return plateY < y && Math.abs(plateX - x) < width / 2 ? [] : [[plateX, plateY]];
  });
  const rows = Array.from({ length: 95 }, (_, row) =>
    Array.from({ length: 95 }, (_, col) => {
      const x = originX + ((row - col) * gridWidth) / 2;
      const y = originY - ((row + col + 1) * gridHeight) / 2;
      const isShop = SHOPS.some((shop) => Math.abs(x - shop.x) < shop.width / 2 && y > shop.y - 10 && y < shop.y + shop.depth);
      const isPlate = plates.some(([plateX, plateY]) => Math.abs(x - plateX) < 50 && Math.abs(y - plateY - 10) < 25);
      const isProp = PROPS.some((prop) => Math.abs(x - prop.x) <= gridWidth / 2 && y > prop.y - 10 && y < prop.y + 25);
      return Math.abs(x) < 920 && Math.abs(y) < 900 && !isShop && !isPlate && !isProp ? '1' : '0';
    }).join(''),
  );
  const file = { orientation: EPFOrientation.Isometric, ...STREET_GRID, rows };
  write(MapWalkPrefix, Street, file);
  // It has no devices, and its layout states the footprints.
  write(MapDevicePrefix, Street, {});
  write(BIZRenderSort.VENUE_RENDER_SORT_PREFIX, Street, streetOrder(file));
}

function streetOrder(file: WalkFile): SortFile {
  const grid = SBIZFindPath.create();
  BIZPathFind.init(grid, file);
  const things = STANDING.map((piece) => {
    const { x, y, height } = piece;
    const node = Object.assign(new SceneNode(), { x, y, height, anchorY: 0 });
    return createTarget(node.add(ItemZIndexComp, { collision_rect: footprintOf(piece) }).getCorners(), y + height / 2);
  });
  const targets = [...things, ...cellTargets(grid).filter((cell) => cell !== null)];
  depthOrder(targets);
  const order = new Map(targets.map((target) => [keyOf(target), target.renderIndex]));
  if (order.size < targets.length) console.warn('冲突了');
  const ks = [...order.keys()].sort();
  return { ks, vs: ks.map((key) => order.get(key) ?? 0) };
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
    tips: [-130, -985, 120, 40],
    hero: [-185, -1010],
    line: -950,
    stroll: [-600, -1040, 1200, 120],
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
