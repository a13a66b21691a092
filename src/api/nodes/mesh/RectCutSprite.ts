// A piece of a cut picture. Later cuts do not change it.
import { Material, Mesh, SceneNode, type SpriteFrame } from '../../../engine';
import { frameUv } from './frameUv';
import { opaquePart, type RectCut } from './RectCut';

export class RectCutSprite extends SceneNode {
  private readonly frame: SpriteFrame | null;

  /** Without a piece of that number the node is empty. */
  constructor(cut: RectCut, index: number) {
    super();
    const frame = (this.frame = cut.getAsset());
    frame?.retain();
    const piece = cut.getPolygons()[index];
    if (!frame || !piece) return;
    const xs = piece.map(({ x }) => x * frame.fullWidth);
    const ys = piece.map(({ y }) => y * frame.fullHeight);
    const [left, right, bottom, top] = [Math.min(...xs), Math.max(...xs), Math.min(...ys), Math.max(...ys)];
    this.width = Math.round(right - left);
    this.height = Math.round(top - bottom);
    const part = opaquePart(frame);
    const material = Material.named('unlit').copy();
    material.define('USE_DIFFUSE_TEXTURE', true);
    material.set('diffuseTexture', frame.texture);
    this.add(Mesh, {
      material,
      points: xs.map((x, i) => ({ x: x - (left + right) / 2, y: ys[i] - (bottom + top) / 2 })),
      uvs: piece.map(({ x, y }) => frameUv(frame, (x - part.left) / part.width, (y - part.bottom) / part.height)),
      triangles: piece.slice(2).flatMap((_, i) => [0, i + 1, i + 2]),
    });
  }

  override destroy(): boolean {
    const isFirst = super.destroy();
    if (isFirst) this.frame?.drop();
    return isFirst;
  }
}
