// Where new monsters appear: in a line along the edges of the view, from which they close in, or all in one spot.
import { MathUtils } from '../../../../api/math/MathUtils';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { assign } from '../../../../api/utils/assign';
import { SortUtils } from '../../../../api/utils/SortUtils';
import type { SBDWorld } from '../../../../data/struct_battle';

interface Place {
  x: number;
  y: number;
}
/** An edge that a line of monsters follows, and the way out of the view. */
interface Edge {
  readonly from: Readonly<Place>;
  readonly along: Readonly<Place>;
  readonly out: Readonly<Place>;
  readonly length: number;
}

/** Room that an edge of the view needs to the map's border, and how far a group spreads. */
const ROOM = 168;
const UP = { x: 0, y: 1 };
const DOWN = { x: 0, y: -1 };
const RIGHT = { x: 1, y: 0 };
const LEFT = { x: -1, y: 0 };

/** At once for a whole wave. */
export function randomMonsterPos(world: SBDWorld, monsters: Place[]): void {
  const { monsterMgr, moveBorderWidth, moveBorderHeight, bossBattle, dice } = world;
  const inOnePlace = !!bossBattle?.param.fms.monsterGenerateInOnePos;
  const band = (): number => 200 + dice.random(0, 300);
  const [top, right, bottom, left] = edgesOfView(world);
  if (monsterMgr.bornPosLimit === 1) lineUp(monsters, [top], { out: band });
  else if (monsterMgr.bornPosLimit > 0) console.error(`未实现其他方位锁定：${monsterMgr.bornPosLimit}`);
  else if (moveBorderWidth > 0 && moveBorderHeight > 0) {
    const free = [top, right, bottom, left].filter((edge) => hasRoom(world, edge));
    if (free.length === 0) randomMonsterPosUnLimit(world, monsters, inOnePlace, ROOM);
    else placeBeside(world, monsters, free, inOnePlace);
  } else if (moveBorderWidth > 0 || moveBorderHeight > 0) {
    // Half of them on either side, each line across the whole map.
    const sides = moveBorderWidth > 0 ? acrossMap(world, [top, bottom], RIGHT) : acrossMap(world, [right, left], UP);
    if (dice.chance(0.5)) sides.reverse();
    if (inOnePlace) gather(world, monsters, pointOn(sides.slice(0, 1), dice.fraction() * sides[0].length, band()), ROOM);
    else lineUp(monsters, sides, { out: band });
  } else randomMonsterPosUnLimit(world, monsters, inOnePlace, ROOM);
}

/** On all sides of a place a little larger than the view. */
export function randomMonsterPosUnLimit(world: SBDWorld, monsters: Place[], inOnePlace: boolean, spread: number): void {
  const { viewSale, viewCenterX, viewCenterY, dice } = world;
  const width = Math.floor((1.1 * WndMgr.sw) / viewSale);
  const height = Math.floor((1.1 * WndMgr.sh) / viewSale);
  if (inOnePlace) {
    const [degrees, distance] = [dice.random(0, 360), Math.max(width, height)];
    const spot = {
      x: viewCenterX + distance * MathUtils.cosAngle(degrees),
      y: viewCenterY + distance * MathUtils.sinAngle(degrees),
    };
    gather(world, monsters, spot, spread);
    return;
  }
  SortUtils.shuffle(monsters, dice);
  const edges = outline(viewCenterX, viewCenterY, width / 2, height / 2);
  // Rather up and to the right than out of the view.
  const shift = ({ out }: Edge): number => dice.random(20, 50) * (dice.chance(0.6) ? 1 : -1) * (out.x + out.y);
  lineUp(monsters, edges, { within: () => dice.fraction(), out: shift });
}

function placeBeside(world: SBDWorld, monsters: Place[], edges: readonly Edge[], inOnePlace: boolean): void {
  const { dice } = world;
  const total = lengthOf(edges);
  const start = (dice.fraction() * total) / 2;
  if (inOnePlace) {
    const along = start + (dice.random(0, monsters.length - 1) * total) / monsters.length;
    gather(world, monsters, pointOn(edges, along, 128 + 128 * dice.fraction()), ROOM);
  } else lineUp(monsters, edges, { start, within: () => 0, out: () => ROOM * dice.fraction() });
}

interface Line {
  /** Where on the edges it begins. */
  readonly start?: number;
  /** Where in its equal share each one stands, in the middle unless told. */
  readonly within?: () => number;
  /** How far out of the edge. */
  readonly out: (edge: Edge) => number;
}

function lineUp(monsters: Place[], edges: readonly Edge[], { start = 0, within = () => 0.5, out }: Line): void {
  const share = lengthOf(edges) / monsters.length;
  for (const [i, monster] of monsters.entries()) Object.assign(monster, pointOn(edges, start + (i + within()) * share, out));
}

function gather({ dice }: SBDWorld, monsters: Place[], { x, y }: Place, spread: number): void {
  for (const monster of monsters) assign(monster, { x: x + spread * dice.fraction(), y: y + spread * dice.fraction() });
}

const lengthOf = (edges: readonly Edge[]): number => edges.reduce((sum, { length }) => sum + length, 0);

/** Behind the last edge follows the first one. */
function pointOn(edges: readonly Edge[], distance: number, out: number | ((edge: Edge) => number)): Place {
  let rest = distance % lengthOf(edges);
  let at = 0;
  while (at < edges.length - 1 && rest >= edges[at].length) rest -= edges[at++].length;
  const edge = edges[at];
  const away = typeof out === 'number' ? out : out(edge);
  return { x: edge.from.x + edge.along.x * rest + edge.out.x * away, y: edge.from.y + edge.along.y * rest + edge.out.y * away };
}

/** Clockwise from the upper left corner. */
function outline(x: number, y: number, halfWidth: number, halfHeight: number): [top: Edge, right: Edge, bottom: Edge, left: Edge] {
  const corner = (across: number, up: number): Place => ({ x: x + across * halfWidth, y: y + up * halfHeight });
  return [
    { from: corner(-1, 1), along: RIGHT, out: UP, length: 2 * halfWidth },
    { from: corner(1, 1), along: DOWN, out: RIGHT, length: 2 * halfHeight },
    { from: corner(1, -1), along: LEFT, out: DOWN, length: 2 * halfWidth },
    { from: corner(-1, -1), along: UP, out: LEFT, length: 2 * halfHeight },
  ];
}

const edgesOfView = ({ viewCenterX, viewCenterY, halfViewWidth, halfViewHeight }: SBDWorld) =>
  outline(viewCenterX, viewCenterY, halfViewWidth, halfViewHeight);

function hasRoom({ moveBorderWidth, moveBorderHeight }: SBDWorld, { from, out }: Edge): boolean {
  return from.x * out.x + from.y * out.y + ROOM <= Math.abs(out.x) * moveBorderWidth + Math.abs(out.y) * moveBorderHeight;
}

/** Edges at the same distance, but from one border of the map to the other. */
function acrossMap({ moveBorderWidth, moveBorderHeight }: SBDWorld, edges: readonly Edge[], along: Readonly<Place>): Edge[] {
  const half = moveBorderWidth || moveBorderHeight;
  return edges.map(({ from, out }) => ({
    along,
    out,
    length: 2 * half,
    from: { x: along.x ? -half : from.x, y: along.y ? -half : from.y },
  }));
}
