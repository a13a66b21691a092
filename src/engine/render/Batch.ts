import type { Texture } from '../assets/Texture';
import { Matrix } from '../core/Matrix';
import type { Material } from './Material';

export const TEXTURES_PER_BATCH = 8;

/** What a batch does to the stencil, which counts for every pixel the masks that let it through. */
export type MaskStep = 'test' | 'raise' | 'lower';

/** Triangles that go to the display in one call. */
export class Batch {
  firstIndex = 0;
  indexCount = 0;
  readonly textures: Texture[] = [];
  textureCount = 0;
  /** Below it, the drawing ignores what lies beneath. */
  replace = false;
  step: MaskStep = 'test';
  /** Only pixels with this count in the stencil are touched. */
  masks = 0;
  /** Set when it has a shader of its own. The batch then holds the drawing of a single component. */
  material: Material | null = null;
  /** For such a shader: from the world to the node's box, which is 1 wide and high, y down. */
  readonly toBox = new Matrix();
  /** For such a shader: the part of the texture in use, as least and greatest u and v. */
  readonly part = new Float32Array(4);
}
