// Finds pictures that end in mid-page as if cut with scissors: backgrounds that were painted for a narrower screen, busts without
// a foot, cards at the edge of a list that ends before the screen does.
import { display, Mask, type SceneNode, Sprite, type SpriteFrame, type Texture } from '../engine';
import { platform } from '../engine/platform/platform';
import { type Box, isBelow, isInWorld, type Shown, TOLERANCE } from './shown';

const [LEFT, BOTTOM, RIGHT, TOP] = [0, 1, 2, 3];
const SIDES = ['left', 'bottom', 'right', 'top'];
/** A shorter line is not noticed. */
const SHORTEST_CUT = 120;
/** Between the places of a line that are looked at. */
const STEP = 10;
/** A line so near to a cut makes it an edge: a frame, or the next piece. */
const FRAME = 50;
/** So much of the screen's width makes a ground. */
const GROUND = 0.6;
/** Pixels are looked at in a smaller copy. */
const COPY = 2;
const OPAQUE = 200;
/** Fainter pictures may end anywhere. */
const FAINT = 100;
/** Whoever drew an outline along the edge meant it. */
const OUTLINE = 100;

export function cuts(resting: readonly Shown[], shown: readonly Shown[]): string[] {
  return resting.flatMap((one) => {
    const sides = SIDES.filter((_, side) => isCut(one, side, shown));
    return sides.length ? [`cut off: ${sides.join(' and ')} of ${one.node.parent?.name}/${one.node.name}`] : [];
  });
}

function isCut(one: Shown, side: number, shown: readonly Shown[]): boolean {
  const { node, box } = one;
  if (!isPicture(one, FAINT) || node.angle) return false;
  const seen = meet(box, viewOf(node));
  if (Math.abs(seen[side] - screen()[side]) < TOLERANCE || seen[RIGHT] <= seen[LEFT] || seen[TOP] <= seen[BOTTOM]) return false;
  const isUpright = side === LEFT || side === RIGHT;
  const isByMask = Math.abs(seen[side] - box[side]) > TOLERANCE;
  // Rows of a list may end above and below. A long list is no world.
  if (isByMask ? !isUpright : isInWorld(node)) return false;
  const isRaw = isByMask || (isUpright && isGround(one, seen));
  if (!isRaw && !isFigure(one, side)) return false;
  // What lies on a card is cut with it.
  const later = shown.slice(shown.indexOf(one) + 1).filter((other) => !isByMask || !isBelow(other.node, node));
  const line = places(seen, side).map(([x, y]) => {
    const [red, green, blue, alpha] = pixelAt(one, x, y);
    const isEnd = alpha > OPAQUE && (isRaw || Math.max(red, green, blue) > OUTLINE);
    return isEnd && !later.some((other) => isOver(other, x, y));
  });
  return longest(line) * STEP >= SHORTEST_CUT && !shown.some((other) => other !== one && hasEdge(other, seen, side));
}

const screen = (): Box => [0, 0, display.width, display.height];
const meet = (a: Box, b: Box): Box => [Math.max(a[0], b[0]), Math.max(a[1], b[1]), Math.min(a[2], b[2]), Math.min(a[3], b[3])];

/** What the masks above it leave of the screen. Round ones cut no straight line. */
function viewOf({ parent }: SceneNode): Box {
  if (!parent) return screen();
  const view = viewOf(parent);
  const mask = parent.get(Mask);
  return mask?.shape === 'rect' && !mask.inverted ? meet(view, boxOf(parent)) : view;
}

function boxOf(node: SceneNode): Box {
  const { width, height, anchorX, anchorY } = node;
  const low = node.toWorld({ x: -anchorX * width, y: -anchorY * height });
  const high = node.toWorld({ x: (1 - anchorX) * width, y: (1 - anchorY) * height });
  return [Math.min(low.x, high.x), Math.min(low.y, high.y), Math.max(low.x, high.x), Math.max(low.y, high.y)];
}

const isPlain = ({ node }: Shown): boolean => node.get(Sprite)?.mode === 'simple';

/** A strip from edge to edge, or what fills most of the screen's width and leaves it above or below. */
function isGround(one: Shown, [left, bottom, right, top]: Box): boolean {
  const isOutside = bottom < TOLERANCE || top > display.height - TOLERANCE;
  return isPlain(one) && right - left > (isOutside ? display.width * GROUND : display.design.width - TOLERANCE);
}

/** Other than plates and photos, it has an outline of its own, and a straight line is no part of that. */
function isFigure(one: Shown, side: number): boolean {
  const opposite = places(one.box, (side + 2) % 4);
  return isPlain(one) && opposite.filter(([x, y]) => pixelAt(one, x, y)[3] > OPAQUE).length < opposite.length / 5;
}

/** Along the inner edge. */
function places(box: Box, side: number): [x: number, y: number][] {
  const isUpright = side === LEFT || side === RIGHT;
  const at = box[side] + (side < RIGHT ? 1 : -1);
  const [from, to] = isUpright ? [box[BOTTOM], box[TOP]] : [box[LEFT], box[RIGHT]];
  return Array.from({ length: Math.floor((to - from) / STEP) }, (_, i) => {
    const along = from + (i + 0.5) * STEP;
    return isUpright ? [at, along] : [along, at];
  });
}

/** The other one starts or ends where this one is cut, along the whole line. */
function hasEdge(other: Shown, seen: Box, side: number): boolean {
  const [from, to] = side === LEFT || side === RIGHT ? [BOTTOM, TOP] : [LEFT, RIGHT];
  const isAlong = other.box[from] < seen[from] + FRAME && other.box[to] > seen[to] - FRAME;
  return isAlong && isPicture(other) && [other.box[side], other.box[(side + 2) % 4]].some((at) => Math.abs(at - seen[side]) < FRAME);
}

const longest = (line: readonly boolean[]): number =>
  line.reduce(([run, best], is) => (is ? [run + 1, Math.max(best, run + 1)] : [0, best]), [0, 0])[1];

const isOver = (one: Shown, x: number, y: number): boolean => isPicture(one) && pixelAt(one, x, y)[3] > OPAQUE;

/** Masks and shapes are drawn, too. */
const isPicture = ({ node, text, color }: Shown, least = OPAQUE): boolean =>
  text === null && color >>> 24 >= least && !!node.get(Sprite)?.frame;

const NOTHING = [0, 0, 0, 0];
const FULL = [255, 255, 255, 255];

function pixelAt({ node, box }: Shown, x: number, y: number): ArrayLike<number> & Iterable<number> {
  if (x < box[LEFT] || x > box[RIGHT] || y < box[BOTTOM] || y > box[TOP]) return NOTHING;
  const sprite = node.get(Sprite);
  if (!sprite?.frame || sprite.mode !== 'simple' || node.angle) return FULL;
  const across = (x - box[LEFT]) / (box[RIGHT] - box[LEFT]);
  return pixelOf(sprite.frame, node.globalScaleX < 0 ? 1 - across : across, (box[TOP] - y) / (box[TOP] - box[BOTTOM]));
}

const copies = new WeakMap<Texture, ImageData | null>();

/** At a place in parts of the picture, from its upper left. Without a display all pictures are full. */
function pixelOf({ texture, rect, rotated }: SpriteFrame, x: number, y: number): ArrayLike<number> & Iterable<number> {
  if (!texture || rotated) return FULL;
  let copy = copies.get(texture);
  if (copy === undefined) copies.set(texture, (copy = copyOf(texture)));
  if (!copy) return FULL;
  const column = Math.min(copy.width - 1, Math.floor(((rect.x + x * rect.width) / texture.width) * copy.width));
  const row = Math.min(copy.height - 1, Math.floor(((rect.y + y * rect.height) / texture.height) * copy.height));
  const at = (row * copy.width + column) * 4;
  return copy.data.subarray(at, at + 4);
}

function copyOf({ image, pixelWidth, pixelHeight }: Texture): ImageData | null {
  const [width, height] = [Math.ceil(pixelWidth / COPY), Math.ceil(pixelHeight / COPY)];
  const sheet = image ? platform.surface.sheet(width, height) : null;
  if (!sheet) return null;
  sheet.drawImage(image as CanvasImageSource, 0, 0, width, height);
  return sheet.getImageData(0, 0, width, height);
}
