// Shows what a camera sees as a picture of the size of the screen.
import { RenderTexture, SceneNode, Sprite, SpriteFrame } from '../../../engine';
import { ApiUtils } from '../../utils/ApiUtils';
import { WndMgr } from '../wnd/WndMgr';

export class CameraUtils {
  /** On a node of its own that the caller puts into the scene; null without a camera of that depth. */
  static createRenderSprite(cameraDepth: number): Sprite | null {
    const camera = ApiUtils.getCamera(cameraDepth);
    const texture = CameraUtils.resetCameraRenderTexture(cameraDepth);
    if (!camera || !texture) return null;
    camera.node.active = true;
    const node = new SceneNode('camera picture');
    // Cameras draw the lowest row first.
    node.scaleY = -1;
    return node.add(Sprite, { frame: new SpriteFrame(texture), blend: 'replace' });
  }

  /** The camera draws on the screen again; the picture goes with the sprite that showed it. */
  static destroyRenderSprite(cameraDepth: number, sprite?: Sprite | null): void {
    const camera = ApiUtils.getCamera(cameraDepth);
    if (!camera?.target) return;
    if (sprite?.frame?.texture === camera.target) camera.target.free();
    camera.target = null;
  }

  /** The texture that the camera draws into, a new one if it has none. */
  static resetCameraRenderTexture(cameraDepth: number): RenderTexture | null {
    const camera = ApiUtils.getCamera(cameraDepth);
    if (camera && !camera.target?.isValid) camera.target = new RenderTexture(Math.floor(WndMgr.sw), Math.floor(WndMgr.sh));
    return camera?.target ?? null;
  }
}
