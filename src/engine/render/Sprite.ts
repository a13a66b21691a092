import type { SpriteFrame } from '../assets/SpriteFrame';
import { hooks } from '../core/hooks';
import { registerComponent, type SettingKind } from '../core/settings';
import { Vector2 } from '../core/Vector2';
import { Box } from './Box';
import type { Painter, Span } from './Painter';
import { RenderComponent } from './RenderComponent';

/** Stretched; stretched without its insets; repeated; a part of it only; as much of it as the box shows without stretching it. */
export type SpriteMode = 'simple' | 'sliced' | 'tiled' | 'filled' | 'cover';
export type SpriteFill = 'horizontal' | 'vertical' | 'radial';

/** Tiles of a sprite at most; more could not be told apart anyway. */
const MAX_TILES = 10_000;
const CORNERS = [0, 0, 1, 0, 1, 1, 0, 1] as const;

class SizedBox extends Box {
  width = 0;
  height = 0;
}

/** Where the picture that is being drawn lies in the node's own space. */
const box = new SizedBox();
/** A piece of it, and its place in the texture. */
const piece = new Box();
const pieceUv = new Float32Array(8);

/** Where a picture is cut along one axis, and where the cuts are shown; in parts of its size. Piece n lies between cuts n and n + 1. */
class Cuts {
  readonly taken = new Float64Array(4);
  readonly shown = new Float64Array(4);

  /** One piece, which stays in its place. */
  keep(from: number, to: number): void {
    this.taken[0] = this.shown[0] = from;
    this.taken[1] = this.shown[1] = to;
  }

  /** One piece, which fills the box; what is left away lies on both sides of `center`. */
  crop(share: number, center: number): void {
    this.keep(0, 1);
    this.taken[0] = (1 - share) * clamp(center);
    this.taken[1] = this.taken[0] + share;
  }

  /** One piece: a whole picture among so many, or the part that is left for the last. */
  tile(index: number, count: number): void {
    this.taken[0] = 0;
    this.taken[1] = Math.min(count - index, 1);
    this.shown[0] = index / count;
    this.shown[1] = (index + this.taken[1]) / count;
  }

  /** Three pieces. Where the box is too small for its insets, all of them shrink by the same share, so that round corners stay round. */
  slice({ rect, insetLeft, insetRight, insetTop, insetBottom }: SpriteFrame, isUp: boolean): void {
    const { taken, shown } = this;
    const first = isUp ? insetBottom : insetLeft;
    const last = isUp ? insetTop : insetRight;
    const picture = (isUp ? rect.height : rect.width) || 1;
    const room = isUp ? box.height : box.width;
    const share = Math.min(1, box.width / (insetLeft + insetRight || 1), box.height / (insetTop + insetBottom || 1)) / (room || 1);
    taken[0] = shown[0] = 0;
    taken[1] = first / picture;
    taken[2] = 1 - last / picture;
    shown[1] = first * share;
    shown[2] = 1 - last * share;
    taken[3] = shown[3] = 1;
  }
}

const across = new Cuts();
const up = new Cuts();

/** Shows a picture in the node's box. */
export class Sprite extends RenderComponent {
  static override settings: Readonly<Record<string, SettingKind>> = {
    trim: 'flag',
    frame: 'frame',
    mode: ['simple', 'sliced', 'tiled', 'filled', 'cover'],
    slice: 'numbers',
    fill: ['horizontal', 'vertical', 'radial'],
    fillStart: 'number',
    fillRange: 'number',
    fillCenter: 'point',
  };

  mode: SpriteMode = 'simple';
  fill: SpriteFill = 'horizontal';
  /** In parts of the whole: from the left, from the bottom, or in turns counter-clockwise from the right. */
  fillStart = 0;
  /** From -1 to 1; a negative one fills backwards from the start. */
  fillRange = 1;
  /** Of a radial fill, or of what stays of a covering picture; in parts of the picture. */
  fillCenter = new Vector2(0.5, 0.5);
  private shown: SpriteFrame | null = null;
  private isTrimmed = false;
  private insets: readonly number[] = [];

  /** A new picture gives the node its size, except for sides that were set before. */
  get frame(): SpriteFrame | null {
    return this.shown;
  }

  set frame(frame: SpriteFrame | null) {
    this.shown = frame;
    this.applySlice();
    this.fitNode();
  }

  /** The picture fills the box without its transparent border. */
  get trim(): boolean {
    return this.isTrimmed;
  }

  set trim(on: boolean) {
    if (on === this.isTrimmed) return;
    this.isTrimmed = on;
    this.fitNode();
  }

  /** Makes the sprite a sliced one with these insets: one for all sides, or top, bottom, left and right. All sprites with the frame share them. */
  get slice(): readonly number[] {
    return this.insets;
  }

  set slice(insets: readonly number[]) {
    this.insets = insets;
    if (insets.length) this.mode = 'sliced';
    this.applySlice();
  }

  override onLoad(): void {
    hooks.spriteStart.emit(this);
  }

  override onEnd(): void {
    hooks.spriteEnd.emit(this);
  }

  private applySlice(): void {
    const { shown, insets } = this;
    if (!shown || !insets.length) return;
    const [top = 0, bottom = top, left = top, right = left] = insets;
    Object.assign(shown, { insetTop: top, insetBottom: bottom, insetLeft: left, insetRight: right });
  }

  private fitNode(): void {
    const { shown, isTrimmed, node } = this;
    if (!shown) return;
    if (isTrimmed) node.fitSize(shown.rect.width, shown.rect.height);
    else node.fitSize(shown.fullWidth, shown.fullHeight);
  }

  protected override draw(p: Painter): void {
    const { shown, mode } = this;
    const texture = shown?.texture;
    if (!shown || !texture?.isValid) return;
    this.placeBox(p, shown);
    if (mode === 'simple') p.reserve(texture, 4, 6).box(box, shown.uv);
    else if (mode === 'sliced') drawSliced(p, shown);
    else if (mode === 'tiled') drawTiled(p, shown);
    else if (mode === 'cover') drawCover(p, shown, this.fillCenter);
    else if (this.fill === 'radial') this.drawRadial(p, shown);
    else this.drawBar(p, shown);
  }

  /** Where the picture's opaque part lies in the node's own space. */
  private placeBox(p: Painter, { rect, fullWidth, fullHeight, offsetX, offsetY }: SpriteFrame): void {
    const { width, height, anchorX, anchorY } = p.stance;
    const isWhole = this.isTrimmed || !fullWidth || !fullHeight || (rect.width === fullWidth && rect.height === fullHeight);
    const scaleX = isWhole ? 1 : width / fullWidth;
    const scaleY = isWhole ? 1 : height / fullHeight;
    box.width = isWhole ? width : rect.width * scaleX;
    box.height = isWhole ? height : rect.height * scaleY;
    box.left = -anchorX * width + (isWhole ? 0 : ((fullWidth - rect.width) / 2 + offsetX) * scaleX);
    box.bottom = -anchorY * height + (isWhole ? 0 : ((fullHeight - rect.height) / 2 + offsetY) * scaleY);
    box.right = box.left + box.width;
    box.top = box.bottom + box.height;
  }

  private drawBar(p: Painter, { uv, texture }: SpriteFrame): void {
    const { fillStart, fillRange } = this;
    const from = clamp(Math.min(fillStart, fillStart + fillRange));
    const to = clamp(Math.max(fillStart, fillStart + fillRange));
    if (to <= from) return;
    const isUp = this.fill === 'vertical';
    across.keep(isUp ? 0 : from, isUp ? 1 : to);
    up.keep(isUp ? from : 0, isUp ? to : 1);
    quad(p.reserve(texture, 4, 6), uv);
  }

  /** A fan around the centre: the start of the range, the corners within it, its end. */
  private drawRadial(p: Painter, { uv, texture }: SpriteFrame): void {
    const range = Math.min(Math.abs(this.fillRange), 1);
    if (range === 0) return;
    const start = this.fillRange < 0 ? this.fillStart - range : this.fillStart;
    const centerX = clamp(this.fillCenter.x);
    const centerY = clamp(this.fillCenter.y);
    const span = p.reserve(texture, 7, 15);
    point(span, uv, centerX, centerY);
    edgePoint(span, uv, centerX, centerY, start);
    let points = 2;
    let after = 0;
    for (;;) {
      // The next corner in turning order.
      let next = range;
      let corner = -1;
      for (let i = 0; i < 8; i += 2) {
        const x = (CORNERS[i] - centerX) * box.width;
        const y = (CORNERS[i + 1] - centerY) * box.height;
        if (x === 0 && y === 0) continue;
        const turn = Math.atan2(y, x) / (2 * Math.PI) - start;
        const offset = turn - Math.floor(turn);
        if (offset <= after || offset >= next) continue;
        next = offset;
        corner = i;
      }
      if (corner < 0) break;
      point(span, uv, CORNERS[corner], CORNERS[corner + 1]);
      points++;
      after = next;
    }
    edgePoint(span, uv, centerX, centerY, start + range);
    for (let i = 1; i < points; i++) span.triangle(0, i, i + 1);
  }
}

const clamp = (part: number): number => Math.min(Math.max(part, 0), 1);

/** A vertex at a place of the picture, in parts of its size from the lower left. */
function point(span: Span, uv: Float32Array, s: number, t: number): void {
  const u = uv[0] + (uv[2] - uv[0]) * s + (uv[4] - uv[0]) * t;
  const v = uv[1] + (uv[3] - uv[1]) * s + (uv[5] - uv[1]) * t;
  span.vertex(box.left + s * box.width, box.bottom + t * box.height, u, v);
}

/** Draws a piece of the picture as it is cut at present. */
function quad(span: Span, uv: Float32Array, column = 0, row = 0): void {
  piece.left = box.left + across.shown[column] * box.width;
  piece.right = box.left + across.shown[column + 1] * box.width;
  piece.bottom = box.bottom + up.shown[row] * box.height;
  piece.top = box.bottom + up.shown[row + 1] * box.height;
  for (let i = 0; i < 2; i++) {
    const alongWidth = uv[2 + i] - uv[i];
    const alongHeight = uv[4 + i] - uv[i];
    const left = uv[i] + alongWidth * across.taken[column];
    const right = uv[i] + alongWidth * across.taken[column + 1];
    const low = alongHeight * up.taken[row];
    const high = alongHeight * up.taken[row + 1];
    pieceUv[i] = left + low;
    pieceUv[2 + i] = right + low;
    pieceUv[4 + i] = left + high;
    pieceUv[6 + i] = right + high;
  }
  span.box(piece, pieceUv);
}

/** Where a ray from the centre leaves the box. */
function edgePoint(span: Span, uv: Float32Array, centerX: number, centerY: number, turns: number): void {
  const x = Math.cos(turns * 2 * Math.PI) / (box.width || 1);
  const y = Math.sin(turns * 2 * Math.PI) / (box.height || 1);
  const reachX = x > 0 ? (1 - centerX) / x : x < 0 ? -centerX / x : Number.POSITIVE_INFINITY;
  const reachY = y > 0 ? (1 - centerY) / y : y < 0 ? -centerY / y : Number.POSITIVE_INFINITY;
  const reach = Math.min(reachX, reachY);
  point(span, uv, centerX + x * reach, centerY + y * reach);
}

function drawSliced(p: Painter, frame: SpriteFrame): void {
  across.slice(frame, false);
  up.slice(frame, true);
  const span = p.reserve(frame.texture, 36, 54);
  for (let row = 0; row < 3; row++)
    for (let column = 0; column < 3; column++)
      if (across.shown[column + 1] > across.shown[column] && up.shown[row + 1] > up.shown[row]) quad(span, frame.uv, column, row);
}

/** Enlarges the picture until it fills the box; what would stand out is left away. */
function drawCover(p: Painter, { uv, rect, texture }: SpriteFrame, { x, y }: Vector2): void {
  const breadth = (box.width * rect.height) / (box.height * rect.width || 1);
  across.crop(Math.min(1, breadth), x);
  up.crop(Math.min(1, 1 / breadth), y);
  quad(p.reserve(texture, 4, 6), uv);
}

/** Repeats the picture in its own size from the lower left; the last ones are cut off. */
function drawTiled(p: Painter, { uv, rect, texture }: SpriteFrame): void {
  const columns = box.width / rect.width;
  const rows = box.height / rect.height;
  const count = Math.ceil(columns) * Math.ceil(rows);
  if (!(count <= MAX_TILES)) {
    p.reserve(texture, 4, 6).box(box, uv);
    return;
  }
  const span = p.reserve(texture, count * 4, count * 6);
  for (let row = 0; row < rows; row++) {
    up.tile(row, rows);
    for (let column = 0; column < columns; column++) {
      across.tile(column, columns);
      quad(span, uv);
    }
  }
}

registerComponent('Sprite', Sprite, { word: 'sprite', main: 'frame' });
