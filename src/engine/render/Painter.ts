import type { Texture } from '../assets/Texture';
import type { Color } from '../core/Color';
import type { Matrix } from '../core/Matrix';
import type { Stance } from '../core/Stance';
import type { Box } from './Box';

/**
 * What a component draws with. `RenderComponent.draw` runs in every frame in which the component is seen, so there is nothing
 * to invalidate: keep what is costly to find (glyphs, triangles) in the component and write the vertices anew each time.
 *
 *     p.reserve(frame.texture, 4, 6).box(place, frame.uv);
 *
 * Numbers with fractions cost an object each when they are handed to a function, so `box` takes them in one that serves again.
 */
export interface Painter {
  /** Size and look of the node: faster to read here than from the node itself. */
  readonly stance: Readonly<Stance>;
  /** From the node's own space, its origin at the anchor, to the world. */
  readonly matrix: Matrix;
  /** Of the node with all above it, 0 to 1. */
  readonly opacity: number;
  /** Room for at most so many vertices and indices. Without a texture the colour fills the triangles. */
  reserve(texture: Texture | null, vertices: number, indices: number): Span;
  /** The vertex colour for `color`, faded by `opacity` (0 to 1) beside the painter's own. The node's colour takes no part. */
  tint(color: Color, opacity?: number): number;

  /** What is drawn from here on is the shape of a mask, until `maskContent`. */
  maskShape(inverted: boolean): void;
  /** What is drawn from here on shows only inside the shape, or outside an inverted one, until `maskEnd`. */
  maskContent(): void;
  maskEnd(): void;
}

/** The reserved room, filled from its start. There is one object for all: it is good until the next `reserve`. */
export interface Span {
  /** A rectangle in the node's own space. `uv` has the places of its corners in the texture, as frames do. */
  box(place: Box, uv: Float32Array, color?: number): void;
  /** The same in a space that lies within the node's, such as a bone's. */
  boxIn(space: Matrix, place: Box, uv: Float32Array, color?: number): void;
  /** The next vertex, in the node's own space; `v` grows downwards in the picture. Without a colour it takes the node's. */
  vertex(x: number, y: number, u: number, v: number, color?: number): void;
  /** The next vertex, in world space. */
  worldVertex(x: number, y: number, u: number, v: number, color?: number): void;
  /** Two triangles over the last four vertices: bottom left, bottom right, top left, top right. */
  quad(): void;
  /** One triangle; vertices count from 0 within this room. */
  triangle(a: number, b: number, c: number): void;
}
