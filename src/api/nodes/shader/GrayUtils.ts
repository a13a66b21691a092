// The grey look of what cannot be used: `node.gray`, which `keepUnGray` stops.
import { hooks, PressButton, type SceneNode, Sprite } from '../../../engine';
import { FlashingWhiteUtils } from './FlashingWhiteUtils';
import { NodeLook } from './NodeLook';
import { drawingOf, E_SimpleShaderType, SimpleShader } from './SimpleShader';

export class GrayUtils {
  static init(): void {
    hooks.look.add(look.note);
  }

  static update(): void {
    look.update();
  }

  /** Whether the node's picture is grey by now, by its own flag or by one above it. */
  static isShown(node: SceneNode): boolean {
    return look.isShownBy(node) && !isButtonPicture(node);
  }

  /** Settles a whole branch at once. */
  static updateGray(node: SceneNode, inherited: boolean): void {
    look.settle(node, inherited);
  }

  /** Of this node alone. Buttons that change their picture have one for being switched off, which is their grey. */
  static updateNodeGray(node: SceneNode, gray: boolean): void {
    const drawing = drawingOf(node);
    const button = node.get(PressButton);
    if (!drawing && button?.transition === 'sprite') button.interactable = !gray;
    // A flash goes on to its end.
    if (!drawing || isButtonPicture(node) || FlashingWhiteUtils.isShown(node)) return;
    SimpleShader.setMaterial(drawing, gray ? E_SimpleShaderType.Gray : E_SimpleShaderType.Normal);
  }
}

const look = new NodeLook('gray', GrayUtils.updateNodeGray, 'keepUnGray');

function isButtonPicture(node: SceneNode): boolean {
  const above = node.parent?.get(PressButton);
  return above?.transition === 'sprite' && above.target === node && !!node.get(Sprite);
}
