/*
 * Draws trails, curved pictures, cut pictures, charts and bolts in a headless game scene and
 * compares the geometry that comes out with places worked out by hand. The tests share one running
 * scene and one texture, both set up before the first test. A node is changed, the scene is
 * stepped, and then its mesh points or the vertices of the drawn frame are read. Nodes put on the
 * base layer are destroyed or have ended by the close of their test, so that the next one starts
 * without them.
 */
import { beforeAll, expect, test } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { CurveSpriteMesh } from '../../../src/api/nodes/mesh/CurveSpriteMesh';
import { MotionTrail } from '../../../src/api/nodes/mesh/MotionTrail';
import { RadarChart } from '../../../src/api/nodes/mesh/RadarChart';
import { RectCut } from '../../../src/api/nodes/mesh/RectCut';
import { RectCutSprite } from '../../../src/api/nodes/mesh/RectCutSprite';
import { EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo, LightningNode } from '../../../src/api/nodes/other/LightningNode';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { Timer } from '../../../src/api/timer/Timer';
import { assets, Mesh, Rect, SceneNode, Sprite, SpriteFrame, type Texture } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

const LOGO = 'images/hello/logo'; // 100 × 100

let t: Awaited<ReturnType<typeof startHeadless>>;
let texture: Texture;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  assets.load(LOGO, 'texture', (_error, asset) => (texture = asset as Texture));
  // The texture arrives through the callback, so time has to pass before it can be retained. The
  // tests then make and destroy frames on it.
  await t.run(50);
  texture.retain();
});

function child(parent: SceneNode = WndMgr.baseLayer): SceneNode {
  const node = new SceneNode();
  parent.addChild(node);
  return node;
}
/**
 * Rounds to two places. Adding 0 turns -0 into 0, which `toEqual` tells apart: -0.001 would
 * otherwise come out as -0.
 */
const near = (numbers: readonly number[]): number[] => numbers.map((one) => Math.round(one * 100) / 100 + 0);

test('a trail leads through the last places of its node, whatever has been scaled and turned', () => {
  const parent = child();
  const node = child(parent);
  const trail = node.add(MotionTrail, { frame: new SpriteFrame(texture), headWidth: 10 });
  /** The middle of the ribbon and its alpha, from the newest place on. */
  const ribbon = (): number[][] => {
    t.step();
    const { vertices = new Float32Array(0) } = t.drawn().find((one) => one.node === node) ?? {};
    // A second view of the same bytes, because the colour is a packed integer among floats. An
    // index means the same word in both views.
    const words = new Uint32Array(vertices.buffer);
    const places: number[][] = [];
    // A vertex has six words and a place two vertices, one on either side of the ribbon, hence 12.
    // The newest place is last in the buffer, so `unshift` brings it to the front.
    for (let i = 0; i < vertices.length; i += 12)
      places.unshift(near([(vertices[i] + vertices[i + 6]) / 2, (vertices[i + 1] + vertices[i + 7]) / 2, words[i + 4] >>> 24]));
    return places;
  };
  const start = ribbon();
  expect(start.length).toBe(20);
  // The alpha falls by 1/19 of 255 from place to place and is cut to an integer: 255 × 18/19 =
  // 241.6 gives 241.
  expect(start.map(([, , alpha]) => alpha).slice(0, 3)).toEqual([255, 241, 228]);

  const [[x, y]] = start;
  // Under a parent scaled by 2, a move of 50 is 100 in the world and one of -20 is -40. The turn
  // by 90 degrees must not show in the places.
  parent.scale = 2;
  node.angle = 90;
  node.x = 50;
  ribbon();
  node.y = -20;
  expect(ribbon().slice(0, 4)).toEqual([
    [x + 100, y - 40, 255],
    [x + 100, y, 241],
    [x, y, 228],
    [x, y, 214],
  ]);
  // With the ribbon before the loop and the one inside `count`, 18 steps make 20 at the same
  // place, so that the last older place has dropped out.
  for (let i = 0; i < 18; i++) ribbon();
  const count = (): number => new Set(ribbon().map((place) => `${place.slice(0, 2)}`)).size;
  expect(count()).toBe(1);
  // In the parent's space the ribbon comes along.
  trail.isWorldXY = false;
  trail.resetPos();
  ribbon();
  // The parent moves, not the node, so places kept in its space shift together. In world space the
  // newest would part from the others and the count would be 2.
  parent.x += 100;
  expect(count()).toBe(1);
  parent.destroy();
});

test('a long picture follows the way of its head', () => {
  const node = child();
  node.add(Sprite, { frame: new SpriteFrame(texture) });
  const mesh = node.add(CurveSpriteMesh);
  mesh.init(60);
  // Points 0 to 2 are one long edge of the picture and 3 to 5 the other, so the mean of a pair
  // lies on the centre line, from the tail to the head.
  const middles = (): number[][] =>
    [0, 1, 2].map((i) => near([(mesh.points[i].x + mesh.points[i + 3].x) / 2, (mesh.points[i].y + mesh.points[i + 3].y) / 2]));
  const straight = [
    [-100, 0],
    [-50, 0],
    [0, 0],
  ];
  expect([node.get(Sprite)?.enabled, middles(), near([mesh.points[0].x, mesh.points[0].y])]).toEqual([false, straight, [-100, 50]]);
  mesh.updateInflection(0, 0);
  mesh.updateInflection(30, 0);
  expect(middles()).toEqual(straight);
  for (let i = 0; i < 7; i++) mesh.updateInflection(0, 10);
  // Seen from the head, which went 30 to the right and then 70 up: 50 back along the way is (0,
  // -50), and 100 back is 70 down and 30 to the left, (-30, -70).
  expect(middles()).toEqual([
    [-30, -70],
    [0, -50],
    [0, 0],
  ]);
  node.destroy();
});

test('pictures are cut into pieces', () => {
  const frame = new SpriteFrame(texture);
  const cut = new RectCut(frame);
  const at = (x: number, y: number) => ({ x, y });
  const corners = (): number[] => cut.getPolygons().map(({ length }) => length);
  // Lines are given in fractions of the picture and may start or end outside it. From (0, 0) to
  // (1, 0.5) leaves a triangle and a piece of four corners.
  const cases: [from: number[], to: number[], corners: number[]][] = [
    [
      [0, 0],
      [1, 1],
      [3, 3],
    ],
    [
      [0, 0],
      [1, 0.5],
      [4, 3],
    ],
    [
      [-1, 0.5],
      [2, 0.5],
      [4, 4],
    ],
    // It ends inside, touches a corner, runs along an edge.
    [[-1, 0.5], [0.5, 0.5], [4]],
    [[-0.5, 0.5], [0.5, -0.5], [4]],
    [[0, 0], [1, 0], [4]],
  ];
  for (const [[x0, y0], [x1, y1], expected] of cases) {
    cut.clearAll();
    cut.addLineSegment(at(x0, y0), at(x1, y1));
    expect(corners(), `${x0},${y0} to ${x1},${y1}`).toEqual(expected);
  }
  cut.clearAll();
  const before = cut.updateIndex;
  cut.addLineSegment(at(0, 0), at(1, 1));
  cut.addLineSegment(at(0, 1), at(1, 0));
  expect([corners(), cut.updateIndex - before]).toEqual([[3, 3, 3, 3], 2]);

  // The halves of a piece go to the end of the list.
  cut.clearAll();
  cut.addLineSegment(at(0, 0), at(1, 0.5));
  // This line misses the triangle of the first cut and takes a corner off the other piece, whose
  // four corners become five and three.
  cut.addLineSegment(at(0, 0.5), at(0.5, 1));
  expect(corners()).toEqual([3, 5, 3]);
  cut.clearAll();
  cut.addLineSegment(at(0, 0), at(1, 1));
  cut.addLineSegment(at(0, 1), at(1, 0));

  // A frame that is a part of its texture and has lost its border on the left.
  const trimmed = new SpriteFrame(texture);
  trimmed.rect = new Rect(50, 0, 50, 100);
  trimmed.offsetX = 25;
  // The two diagonals survive the change of frame. Fractions still refer to the picture with its
  // border, so the triangle (0, 0), (1, 0), (0.5, 0.5) is clipped at x = 0.5.
  const pieces = cut.setAsset(trimmed).getPolygons();
  expect(pieces.map((one) => near(one.flatMap(({ x, y }) => [x, y])))).toContainEqual([0.5, 0, 1, 0, 0.5, 0.5]);
  cut.clearAll();
  const piece = new RectCutSprite(cut, 0);
  const mesh = piece.get(Mesh) as Mesh;
  // Without lines the one piece is the whole visible part, 50 × 100, with points counted from its
  // own middle. Its lower left corner takes u = 0.5, where the rect begins in the texture, and v =
  // 1, as v runs downwards.
  expect([piece.width, piece.height, mesh.points[0], mesh.uvs[0], mesh.uvs[2]]).toEqual([50, 100, at(-25, -50), at(0.5, 1), at(1, 0)]);
  cut.destroy();
  // The piece still holds the trimmed frame after the cut is gone, so that frame lives until the
  // piece is destroyed too. A destroyed cut yields a node without components.
  expect([frame.isValid, trimmed.isValid, new RectCutSprite(cut, 0).components]).toEqual([false, true, []]);
  piece.destroy();
  expect(trimmed.isValid).toBe(false);
});

test('a chart moves to new data', async () => {
  const node = child();
  const chart = node.add(RadarChart, { axes: 4, axisLength: 100, gridLineWidth: 0, innerGridLineWidth: 0, drawDataJoin: false });
  /** How far the outline of the data reaches to the right and up. */
  const reach = (): number[] => {
    t.step();
    const { vertices = new Float32Array(0) } = t.drawn().find((one) => one.node === node) ?? {};
    const { x, y } = node.toWorld({ x: 0, y: 0 });
    // Takes the last eight vertices as the data's outline, keeps x and y of their six words and
    // makes them relative to the node.
    const ends = [...vertices.slice(-8 * 6)].filter((_, i) => i % 6 < 2).map((one, i) => one - (i % 2 ? y : x));
    return near([Math.max(...ends.filter((_, i) => i % 2 === 0)), Math.max(...ends.filter((_, i) => i % 2 === 1))]);
  };
  // Values are limited to 1, so 1.5 reaches 100 on an axis of that length, and 0.5 reaches 50.
  chart.draw({ values: [1.5, 0.5], lineWidth: 0 });
  expect(reach()).toEqual([100, 50]);
  const log: string[] = [];
  chart.to({ values: [0, 0.5] }, 1).then(() => log.push('first'));
  await t.run(500);
  // A precision of -1 allows a difference of less than 5, enough for a frame more or less at half
  // time.
  expect(reach()[0]).toBeCloseTo(50, -1);
  // A new target ends the movement under way and settles its promise at once, so nobody waits for
  // the first one forever.
  chart.to({ values: [0, 2] }, 0.5).then(() => log.push('second'));
  await t.run(20);
  expect(log).toEqual(['first']);
  await t.run(600);
  expect([reach(), log]).toEqual([
    [0, 100],
    ['first', 'second'],
  ]);
  node.destroy();
});

test('a bolt reaches from place to place, changes its pictures and ends by its own clock', async () => {
  class Bolt extends LightningNode {
    protected readonly lifeTime = 500;
    protected override readonly swapImgDuration = 60;
    protected readonly minImageIndex = 1;
    protected readonly maxImgIndex = 4;
    protected getImgUrl(index: number): string {
      return `images/bolt/${index}`;
    }
  }
  let now = 0;
  const timer = new Timer(() => now);
  // Moves the bolt's own clock by `ms`, then gives the scene 50 ms to load and draw. The two
  // clocks are independent.
  const run = async (ms: number): Promise<void> => {
    timer.update((now += ms));
    await t.run(50);
  };
  const bolt = new Bolt(timer);
  WndMgr.baseLayer.addChild(bolt);
  bolt.setLengthRadian(Math.PI / 2, 400);
  bolt.initComplete();
  await run(0);
  const drawn = (): string[] =>
    t.drawn().flatMap(({ node, texture, box }) => (node.parent === bolt ? `${texture} ${box[3] - box[1]}` : []));
  // The bolt points upwards, so the height of a box is the length that its picture covers: 400 is
  // shared by two pictures of 200.
  expect(drawn()).toEqual(['images/bolt/2 200', 'images/bolt/3 200']);
  bolt.setLengthRadian(Math.PI / 2, 100);
  await run(60);
  expect(drawn()).toEqual(['images/bolt/3 100']);
  // A second of scene time does not age the bolt. On its own clock 0 + 60 + 440 reaches the
  // lifetime of 500.
  await t.run(1000);
  expect(bolt.isValid).toBe(true);
  await run(440);
  expect(bolt.isValid).toBe(false);
  ISync.dispatch(EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo);
  expect(assets.get('images/bolt/2', 'frame')).toBeNull();
});
