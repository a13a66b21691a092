import { Texture } from '../assets/Texture';
import { registerComponent } from '../core/settings';
import type { Point } from '../core/Vector2';
import { Material } from './Material';
import type { Painter } from './Painter';
import { RenderComponent } from './RenderComponent';

/** The materials for meshes name their texture in one of these properties, and use it only when its switch is on. */
const TEXTURES = [
  ['texture', 'USE_TEXTURE'],
  ['diffuseTexture', 'USE_DIFFUSE_TEXTURE'],
] as const;

/** Draws textured triangles in the node's own space. The lists are live: what code writes into them is seen in the next frame. */
export class Mesh extends RenderComponent {
  override material = Material.named('unlit');
  points: readonly Point[] = [];
  /** A place in the texture for each point, from 0 to 1, y down. */
  uvs: readonly Point[] = [];
  /** Three points for each triangle. */
  triangles: readonly number[] = [];

  protected override draw(p: Painter): void {
    const { points, uvs, triangles, texture } = this;
    if (texture && !texture.isValid) return;
    const span = p.reserve(texture, points.length, triangles.length);
    for (let i = 0; i < points.length; i++) {
      const { x, y } = points[i];
      const uv = uvs[i];
      span.vertex(x, y, uv?.x ?? 0, uv?.y ?? 0);
    }
    for (let i = 0; i + 2 < triangles.length; i += 3) span.triangle(triangles[i], triangles[i + 1], triangles[i + 2]);
  }

  private get texture(): Texture | null {
    for (const [name, isUsed] of TEXTURES) {
      const value = this.material.isDefined(isUsed) ? this.material.values[name] : null;
      if (value instanceof Texture) return value;
    }
    return null;
  }
}

registerComponent('Mesh', Mesh);
