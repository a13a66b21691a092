// A piece of a cut picture. Later cuts do not change it.
import { Material, Mesh, SceneNode, type SpriteFrame } from '../../../engine';
import { RectCut } from './RectCut';

export class RectCutSprite extends SceneNode {
  private readonly frame: SpriteFrame | null;

  /** Without a piece of that number the node is empty. */
  constructor(cut: RectCut, index: number) {
    super();
    const frame = (this.frame = cut.getAsset());
    frame?.retain();
    const uvs = cut.getPolygons()[index]?.map(({ x, y }) => ({ x, y }));
    const mesh = uvs && RectCut.processVertices(uvs, cut);
    if (!frame || !mesh) return;
    this.width = mesh.width;
    this.height = mesh.height;
    const material = Material.named('unlit').copy();
    material.define('USE_DIFFUSE_TEXTURE', true);
    material.set('diffuseTexture', frame.texture);
    this.add(Mesh, { material, points: mesh.positions, uvs, triangles: mesh.indices });
  }

  override destroy(): boolean {
    const isFirst = super.destroy();
    if (isFirst) this.frame?.drop();
    return isFirst;
  }
}
