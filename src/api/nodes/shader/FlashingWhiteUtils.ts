// The white look of what is hit or has just risen a level: `node.flashingWhite`.
import { hooks, type SceneNode } from '../../../engine';
import { GrayUtils } from './GrayUtils';
import { NodeLook } from './NodeLook';
import { drawingOf, E_SimpleShaderType, SimpleShader } from './SimpleShader';

export class FlashingWhiteUtils {
  static init(): void {
    hooks.look.add(look.note);
  }

  static update(): void {
    look.update();
  }

  /** Whether the node is white by now, by its own flag or by one above it. */
  static isShown(node: SceneNode): boolean {
    return look.isShownBy(node);
  }

  /** Settles a whole branch at once. */
  static updateWhite(node: SceneNode, inherited: boolean): void {
    look.settle(node, inherited);
  }

  /** Of this node alone. What was grey before the flash is grey after it. */
  static updateNodeWhite(node: SceneNode, white: boolean): void {
    const drawing = drawingOf(node);
    const beneath = GrayUtils.isShown(node) ? E_SimpleShaderType.Gray : E_SimpleShaderType.Normal;
    if (drawing) SimpleShader.setMaterial(drawing, white ? E_SimpleShaderType.FlashingWhite : beneath);
  }
}

const look = new NodeLook('flashingWhite', FlashingWhiteUtils.updateNodeWhite);
