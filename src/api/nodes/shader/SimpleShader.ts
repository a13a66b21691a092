// The materials of the plain, the grey and the white look, for each kind of thing that is drawn.
import { BonePlayer, Drawing, Material, type RenderComponent, RichText, type SceneNode, Sprite, TextLabel } from '../../../engine';
import { MultiSprite } from '../batch/MultiSprite';
import { FlashingWhiteUtils } from './FlashingWhiteUtils';
import { GrayUtils } from './GrayUtils';

export enum E_MaterialType {
  Sprite,
  Label,
  Skeleton,
  Graphics,
  MultiSprite,
  Count,
}

export enum E_SimpleShaderType {
  Normal,
  Gray,
  FlashingWhite,
  Count,
}

/** Of several on one node, the first in this order takes an effect. */
const DRAWINGS = [Sprite, TextLabel, RichText, BonePlayer, Drawing] as const;
/** The end of a material's name, by `E_MaterialType`. */
const KINDS = ['sprite', 'label', 'skeleton', 'graphics', 'sprite'] as const;

const materials = (look: '' | 'gray-' | 'flash_white-'): readonly Material[] => KINDS.map((kind) => Material.named(`2d-${look}${kind}`));

export class SimpleShader {
  /** By look, then by `E_MaterialType`. */
  static readonly materialListMap: readonly (readonly Material[])[] = [materials(''), materials('gray-'), materials('flash_white-')];
  static readonly materialList = SimpleShader.materialListMap[E_SimpleShaderType.Normal];

  static init(): void {
    GrayUtils.init();
    FlashingWhiteUtils.init();
  }

  static update(): void {
    GrayUtils.update();
    FlashingWhiteUtils.update();
  }

  static setMaterial(drawing: RenderComponent, look: E_SimpleShaderType): void {
    drawing.material = SimpleShader.materialListMap[look][typeOf(drawing)];
  }

  /** Draws all parts of the node itself in the plain way again. */
  static recoverMaterial(node: SceneNode): void {
    for (const type of DRAWINGS) {
      const drawing = node.get<RenderComponent>(type);
      if (drawing) SimpleShader.setMaterial(drawing, E_SimpleShaderType.Normal);
    }
  }
}

/** The part of the node that takes its effects. */
export function drawingOf(node: SceneNode | null | undefined): RenderComponent | null {
  for (const type of DRAWINGS) {
    const drawing = node?.get<RenderComponent>(type);
    if (drawing) return drawing;
  }
  return null;
}

function typeOf(drawing: RenderComponent): E_MaterialType {
  if (drawing instanceof Sprite) return drawing instanceof MultiSprite ? E_MaterialType.MultiSprite : E_MaterialType.Sprite;
  if (drawing instanceof BonePlayer) return E_MaterialType.Skeleton;
  return drawing instanceof Drawing ? E_MaterialType.Graphics : E_MaterialType.Label;
}
