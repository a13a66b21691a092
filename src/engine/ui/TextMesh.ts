import type { Texture } from '../assets/Texture';
import type { Color } from '../core/Color';
import { Box } from '../render/Box';
import type { Painter, Span } from '../render/Painter';

/** Rectangles that follow each other with one colour. */
interface Run {
  /** Without a texture they are filled. */
  texture: Texture | null;
  /** Null for the node's colour. */
  color: Color | null;
  /** Where they end in the list of corners. */
  end: number;
  /** How many rectangles with this texture follow from here on; 0 when the run before has counted them. */
  room: number;
}

/** x, y, u and v of four corners. */
const RECTANGLE = 16;
/** How far the next mesh is drawn beside its place. Numbers in an object that stays leave nothing to collect. */
export const shift = { x: 0, y: 0 };
/** Where the next rectangle lies. */
export const place = new Box();

/** The rectangles of a text, ready to be drawn in each frame. Their places are measured from the node's anchor. */
export class TextMesh {
  // Both keep their room when the text changes.
  private readonly corners: number[] = [];
  private readonly runs: Run[] = [];
  private runCount = 0;
  /** The first run with the texture of the last one. */
  private first: Run | null = null;

  clear(): void {
    this.runCount = 0;
    this.first = null;
  }

  /** Adds a rectangle at `place`. */
  add(texture: Texture | null, color: Color | null, uv: Float32Array): void {
    const { corners, runs } = this;
    const { left, bottom, right, top } = place;
    let run = this.runCount > 0 ? runs[this.runCount - 1] : null;
    let end = run?.end ?? 0;
    for (let corner = 0; corner < 4; corner++) {
      corners[end++] = corner % 2 ? right : left;
      corners[end++] = corner < 2 ? bottom : top;
      corners[end++] = uv[2 * corner];
      corners[end++] = uv[2 * corner + 1];
    }
    if (run?.texture !== texture || run.color !== color) {
      run = runs[this.runCount++] ??= { texture, color, end: 0, room: 0 };
      run.texture = texture;
      run.color = color;
      run.room = 0;
    }
    if (this.first?.texture !== texture) this.first = run;
    this.first.room++;
    run.end = end;
  }

  draw(p: Painter): void {
    const { corners, runs, runCount } = this;
    let span: Span | null = null;
    let at = 0;
    for (let i = 0; i < runCount; i++) {
      const { texture, color, end, room } = runs[i];
      if (room || !span) span = p.reserve(texture, room * 4, room * 6);
      const tint = color ? p.tint(color) : undefined;
      for (; at < end; at += RECTANGLE) {
        for (let corner = at; corner < at + RECTANGLE; corner += 4) addCorner(span, corners, corner, tint);
        span.quad();
      }
    }
  }
}

/** A function of its own, small enough that no number has to be wrapped into an object on its way to the painter. */
function addCorner(span: Span, corners: readonly number[], at: number, tint: number | undefined): void {
  span.vertex(corners[at] + shift.x, corners[at + 1] + shift.y, corners[at + 2], corners[at + 3], tint);
}
