import type { Texture } from '../assets/Texture';
import type { Color } from '../core/Color';
import { Matrix } from '../core/Matrix';
import { type Stance, WORLD } from '../core/Stance';
import { Batch, type MaskStep, TEXTURES_PER_BATCH } from './Batch';
import { Box } from './Box';
import type { Camera } from './Camera';
import type { Material } from './Material';
import type { Painter, Span } from './Painter';
import type { RenderComponent } from './RenderComponent';

/** A vertex: x, y, u, v, colour (four bytes, premultiplied), mark (texture slot + 16 · look). */
export const VERTEX_WORDS = 6;
/** The slot of what has no texture. */
const NO_TEXTURE = TEXTURES_PER_BATCH;

let textureRuns = 0;
const inner = new Matrix();
const cover = new Box();
const NO_PICTURE = new Float32Array(8);

/** As least and greatest u and v, to be widened. */
const NO_PART = [1, 1, 0, 0];

/** What one camera shows: a run of batches. */
export interface Pass {
  camera: Camera;
  view: Box;
  firstBatch: number;
  endBatch: number;
}

/** One visible reservation, for the draw list. */
export interface Trace {
  component: RenderComponent;
  texture: Texture | null;
  opacity: number;
  firstVertex: number;
  endVertex: number;
  batch: number;
  pass: number;
}

/**
 * Collects the vertices of a frame and joins neighbours into batches. It is the painter of all components and, at the same
 * time, the room that they reserve. Its buffers and lists serve again in each frame.
 */
export class Batcher implements Painter, Span {
  floats = new Float32Array(VERTEX_WORDS * 4096);
  words = new Uint32Array(this.floats.buffer);
  indices = new Uint32Array(6 * 1024);
  vertexCount = 0;
  indexCount = 0;
  readonly batches: Batch[] = [];
  batchCount = 0;
  readonly passes: Pass[] = [];
  passCount = 0;
  readonly traces: Trace[] = [];
  traceCount = 0;

  stance = WORLD;
  matrix = new Matrix();
  opacity = 1;

  private batch = new Batch();
  private component: RenderComponent | null = null;
  private texture: Texture | null = null;
  private color = 0;
  private look = 0;
  /** Null when the running batch has another state. */
  private lastMaterial: Material | null = null;
  private lastBlend = '';
  private lastColor: Color | null = null;
  private mark = 0;
  private adds = false;
  private firstVertex = 0;
  private firstIndex = 0;
  /** Marks the textures that have a slot in the running batch. */
  private textureRun = 0;
  /** The one that got its slot for the running reservation. */
  private newTexture: Texture | null = null;
  /** The running reservation has single vertices, of which nobody knows yet whether they can be seen. */
  private isLoose = false;

  private masks = 0;
  private isInverted = false;
  private maskVertex = 0;
  /** What can be seen of the pass, then within each open mask. */
  private readonly views: Box[] = [];
  private view = new Box();

  /** With `traced`, every visible reservation is noted. */
  constructor(private readonly traced = false) {}

  begin(): void {
    this.vertexCount = this.indexCount = this.firstVertex = this.firstIndex = 0;
    this.batchCount = this.passCount = this.traceCount = 0;
  }

  beginPass(camera: Camera): void {
    const pass = (this.passes[this.passCount++] ??= { camera, view: new Box(), firstBatch: 0, endBatch: 0 });
    pass.camera = camera;
    pass.firstBatch = this.batchCount;
    this.view = this.views[0] = camera.look(pass.view);
    this.masks = 0;
    this.addBatch();
    this.setBatch('test');
  }

  endPass(): void {
    this.settle();
    this.component = null;
    if (!this.batch.indexCount) this.batchCount--;
    this.passes[this.passCount - 1].endBatch = this.batchCount;
  }

  /** What follows is drawn by this component. Most often it looks like the last one. */
  use(component: RenderComponent, stance: Stance): void {
    this.settle();
    const { material, blend } = component;
    const { color, world, worldOpacity: opacity } = stance;
    this.component = component;
    this.stance = stance;
    this.matrix = world;
    if (material === this.lastMaterial && blend === this.lastBlend && color === this.lastColor && opacity === this.opacity) return;
    const own = material.effect.shader ? material : null;
    const replace = blend === 'replace';
    if (own || this.batch.material || replace !== this.batch.replace) this.setBatch('test', replace, own);
    if (own) this.findBox(stance);
    this.lastMaterial = own ? null : material;
    this.lastBlend = blend;
    this.lastColor = color;
    this.opacity = opacity;
    this.adds = blend === 'add';
    this.color = this.tint(color);
    this.look = material.effect.look * 16;
  }

  /** As a signed number: unlike an unsigned one, white then needs no object of its own. */
  tint(color: Color, opacity = 1): number {
    const { r, g, b, a } = color;
    const alpha = (a / 255) * this.opacity * opacity;
    if (alpha === 1 && r === 255 && g === 255 && b === 255) return this.adds ? 0xffffff : -1;
    const word = (r * alpha + 0.5) | ((g * alpha + 0.5) << 8) | ((b * alpha + 0.5) << 16);
    return this.adds ? word : word | ((alpha * 255 + 0.5) << 24);
  }

  // ---- vertices ----

  reserve(texture: Texture | null, vertices: number, indices: number): Span {
    this.settle();
    this.texture = texture;
    this.mark = this.look + (texture ? this.slotOf(texture) : NO_TEXTURE);
    const words = (this.vertexCount + vertices) * VERTEX_WORDS;
    if (words > this.floats.length) {
      const { floats } = this;
      this.floats = new Float32Array(words * 2);
      this.floats.set(floats);
      this.words = new Uint32Array(this.floats.buffer);
    }
    if (this.indexCount + indices > this.indices.length) {
      const { indices: full } = this;
      this.indices = new Uint32Array((this.indexCount + indices) * 2);
      this.indices.set(full);
    }
    return this;
  }

  vertex(x: number, y: number, u: number, v: number, color = this.color): void {
    const { a, b, c, d, tx, ty } = this.matrix;
    this.worldVertex(a * x + c * y + tx, b * x + d * y + ty, u, v, color);
  }

  worldVertex(x: number, y: number, u: number, v: number, color = this.color): void {
    const { floats } = this;
    const at = this.vertexCount++ * VERTEX_WORDS;
    this.isLoose = true;
    floats[at] = x;
    floats[at + 1] = y;
    floats[at + 2] = u;
    floats[at + 3] = v;
    this.words[at + 4] = color;
    floats[at + 5] = this.mark;
  }

  /** Most of what is drawn comes through here. It leaves out at once what cannot be seen. */
  box({ left, bottom, right, top }: Box, uv: Float32Array, color = this.color): void {
    const { a, b, c, d, tx, ty } = this.matrix;
    const { view } = this;
    const x0 = a * left + c * bottom + tx;
    const y0 = b * left + d * bottom + ty;
    const x1 = x0 + a * (right - left);
    const y1 = y0 + b * (right - left);
    const x2 = x0 + c * (top - bottom);
    const y2 = y0 + d * (top - bottom);
    const x3 = x1 + x2 - x0;
    const y3 = y1 + y2 - y0;
    if (
      (x0 < view.left && x1 < view.left && x2 < view.left && x3 < view.left) ||
      (x0 > view.right && x1 > view.right && x2 > view.right && x3 > view.right) ||
      (y0 < view.bottom && y1 < view.bottom && y2 < view.bottom && y3 < view.bottom) ||
      (y0 > view.top && y1 > view.top && y2 > view.top && y3 > view.top)
    )
      return;
    const { floats, words, mark, indices, vertexCount, indexCount } = this;
    const at = vertexCount * VERTEX_WORDS;
    floats[at] = x0;
    floats[at + 1] = y0;
    floats[at + 2] = uv[0];
    floats[at + 3] = uv[1];
    words[at + 4] = color;
    floats[at + 5] = mark;
    floats[at + 6] = x1;
    floats[at + 7] = y1;
    floats[at + 8] = uv[2];
    floats[at + 9] = uv[3];
    words[at + 10] = color;
    floats[at + 11] = mark;
    floats[at + 12] = x2;
    floats[at + 13] = y2;
    floats[at + 14] = uv[4];
    floats[at + 15] = uv[5];
    words[at + 16] = color;
    floats[at + 17] = mark;
    floats[at + 18] = x3;
    floats[at + 19] = y3;
    floats[at + 20] = uv[6];
    floats[at + 21] = uv[7];
    words[at + 22] = color;
    floats[at + 23] = mark;
    indices[indexCount] = vertexCount;
    indices[indexCount + 1] = indices[indexCount + 3] = vertexCount + 1;
    indices[indexCount + 2] = indices[indexCount + 5] = vertexCount + 2;
    indices[indexCount + 4] = vertexCount + 3;
    this.vertexCount = vertexCount + 4;
    this.indexCount = indexCount + 6;
  }

  boxIn(space: Matrix, place: Box, uv: Float32Array, color = this.color): void {
    const { matrix } = this;
    this.matrix = inner.combine(matrix, space);
    this.box(place, uv, color);
    this.matrix = matrix;
  }

  quad(): void {
    const last = this.vertexCount - this.firstVertex - 1;
    this.triangle(last - 3, last - 2, last - 1);
    this.triangle(last - 2, last, last - 1);
  }

  triangle(a: number, b: number, c: number): void {
    const { indices, firstVertex: first, indexCount: at } = this;
    indices[at] = first + a;
    indices[at + 1] = first + b;
    indices[at + 2] = first + c;
    this.indexCount = at + 3;
  }

  /** Ends the running reservation: it joins the batch, or is taken back when nothing of it can be seen. */
  private settle(): void {
    const { firstVertex, batch, isLoose, newTexture } = this;
    this.isLoose = false;
    if (isLoose && this.isOutside()) {
      this.vertexCount = firstVertex;
      this.indexCount = this.firstIndex;
    }
    if (this.vertexCount === firstVertex) {
      if (newTexture) this.leaveOut(newTexture);
      return;
    }
    this.newTexture = null;
    batch.indexCount += this.indexCount - this.firstIndex;
    if (batch.material) {
      this.widenPart(batch.part);
      const { effect, values } = batch.material;
      if (effect.reach && this.vertexCount === firstVertex + 4) this.growQuad(Number(values[effect.reach]));
    }
    if (this.traced && this.component) this.trace(this.component);
    this.firstVertex = this.vertexCount;
    this.firstIndex = this.indexCount;
  }

  private isOutside(): boolean {
    const { floats, view } = this;
    const end = this.vertexCount * VERTEX_WORDS;
    let left = true;
    let bottom = true;
    let right = true;
    let top = true;
    for (let at = this.firstVertex * VERTEX_WORDS; at < end; at += VERTEX_WORDS) {
      const x = floats[at];
      const y = floats[at + 1];
      if (x > view.left) left = false;
      if (x < view.right) right = false;
      if (y > view.bottom) bottom = false;
      if (y < view.top) top = false;
      if (!left && !right && !bottom && !top) return false;
    }
    return true;
  }

  private trace(component: RenderComponent): void {
    const trace = (this.traces[this.traceCount++] ??= {} as Trace);
    trace.component = component;
    trace.texture = this.texture;
    trace.opacity = this.opacity;
    trace.firstVertex = this.firstVertex;
    trace.endVertex = this.vertexCount;
    trace.batch = this.batchCount - 1;
    trace.pass = this.passCount - 1;
  }

  // ---- batches ----

  private addBatch(): void {
    this.batch = this.batches[this.batchCount++] ??= new Batch();
    this.batch.firstIndex = this.indexCount;
    this.batch.indexCount = 0;
  }

  /** Goes on with a batch of this state. */
  private setBatch(step: MaskStep, replace = false, material: Material | null = null, masks = this.masks): void {
    if (this.batch.indexCount) this.addBatch();
    const { batch } = this;
    batch.step = step;
    batch.masks = masks;
    batch.replace = replace;
    batch.material = material;
    batch.textureCount = 0;
    this.textureRun = ++textureRuns;
    this.lastMaterial = null;
    if (material) batch.part.set(NO_PART);
  }

  private slotOf(texture: Texture): number {
    if (texture.batch === this.textureRun) return texture.slot;
    if (this.batch.textureCount === TEXTURES_PER_BATCH) {
      const { step, replace, material, masks, toBox } = this.batch;
      this.setBatch(step, replace, material, masks);
      if (material) this.batch.toBox.copy(toBox);
    }
    this.newTexture = texture;
    texture.batch = this.textureRun;
    texture.slot = this.batch.textureCount++;
    this.batch.textures[texture.slot] = texture;
    return texture.slot;
  }

  /** Nothing was drawn with the texture that came last, so it needs no slot. */
  private leaveOut(texture: Texture): void {
    texture.batch = 0;
    this.batch.textureCount--;
    this.newTexture = null;
  }

  private findBox({ width, height, anchorX, anchorY }: Stance): void {
    const { a, b, c, d, tx, ty } = this.matrix;
    const area = a * d - b * c;
    const w = area * (width || 1);
    const h = area * (height || 1);
    this.batch.toBox.set(d / w, b / h, -c / w, -a / h, (c * ty - d * tx) / w + anchorX, (a * ty - b * tx) / h + 1 - anchorY);
  }

  private widenPart(part: Float32Array): void {
    const { floats } = this;
    const end = this.vertexCount * VERTEX_WORDS;
    for (let at = this.firstVertex * VERTEX_WORDS; at < end; at += VERTEX_WORDS) {
      const u = floats[at + 2];
      const v = floats[at + 3];
      part[0] = Math.min(part[0], u);
      part[1] = Math.min(part[1], v);
      part[2] = Math.max(part[2], u);
      part[3] = Math.max(part[3], v);
    }
  }

  /** Moves the corners of a picture outwards, in the world and in the texture. */
  private growQuad(part: number): void {
    const { floats } = this;
    const first = this.firstVertex * VERTEX_WORDS;
    for (let at = first; at < first + 4; at++) {
      const along = (floats[at + VERTEX_WORDS] - floats[at]) * part;
      const up = (floats[at + 2 * VERTEX_WORDS] - floats[at]) * part;
      floats[at] -= along + up;
      floats[at + VERTEX_WORDS] += along - up;
      floats[at + 2 * VERTEX_WORDS] += up - along;
      floats[at + 3 * VERTEX_WORDS] += along + up;
    }
  }

  // ---- masks: the stencil counts the open ones; content is drawn where it has the full count ----

  maskShape(inverted: boolean): void {
    this.settle();
    this.isInverted = inverted;
    if (inverted) this.coverView('raise');
    this.setBatch(inverted ? 'lower' : 'raise', false, null, this.masks + (inverted ? 1 : 0));
    this.maskVertex = this.vertexCount;
  }

  maskContent(): void {
    this.settle();
    const outer = this.view;
    this.view = this.views[++this.masks] ??= new Box();
    if (this.isInverted) Object.assign(this.view, outer);
    else this.narrowView(outer);
    this.setBatch('test');
  }

  maskEnd(): void {
    this.settle();
    this.coverView('lower');
    this.view = this.views[--this.masks];
    this.setBatch('test');
  }

  /** Within a mask only the box of its shape can be seen. */
  private narrowView(outer: Box): void {
    const { floats, view } = this;
    view.left = view.bottom = Number.POSITIVE_INFINITY;
    view.right = view.top = Number.NEGATIVE_INFINITY;
    for (let at = this.maskVertex * VERTEX_WORDS; at < this.vertexCount * VERTEX_WORDS; at += VERTEX_WORDS) {
      const x = floats[at];
      const y = floats[at + 1];
      view.left = Math.min(view.left, x);
      view.bottom = Math.min(view.bottom, y);
      view.right = Math.max(view.right, x);
      view.top = Math.max(view.top, y);
    }
    view.left = Math.max(view.left, outer.left);
    view.bottom = Math.max(view.bottom, outer.bottom);
    view.right = Math.min(view.right, outer.right);
    view.top = Math.min(view.top, outer.top);
  }

  /** Counts all pixels that can be seen up or down. */
  private coverView(step: MaskStep): void {
    const { component, matrix, view } = this;
    this.setBatch(step);
    this.component = null;
    this.matrix = WORLD.world;
    cover.left = view.left - 1;
    cover.bottom = view.bottom - 1;
    cover.right = view.right + 1;
    cover.top = view.top + 1;
    this.reserve(null, 4, 6).box(cover, NO_PICTURE);
    // Where nothing can be seen, there is nothing to cover.
    this.isLoose = true;
    this.settle();
    this.component = component;
    this.matrix = matrix;
  }
}
