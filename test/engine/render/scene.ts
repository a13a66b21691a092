import { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Texture } from '../../../src/engine/assets/Texture';
import { SceneNode } from '../../../src/engine/core/SceneNode';
import { Batcher } from '../../../src/engine/render/Batcher';
import { Camera } from '../../../src/engine/render/Camera';
import { type DrawItem, drawList } from '../../../src/engine/render/drawList';
import { drawScene } from '../../../src/engine/render/drawScene';
import { Sprite } from '../../../src/engine/render/Sprite';

const batcher = new Batcher(true);

/** A scene with nothing but its camera, whose middle is the world's origin. */
export function newScene(): SceneNode {
  for (const camera of [...Camera.all]) camera.node.destroy();
  const root = new SceneNode('root');
  root.add(Camera);
  root.setRoot(true);
  return root;
}

export function frame(name: string, width = 100, height = 100): SpriteFrame {
  const texture = new Texture();
  texture.path = name;
  texture.setPicture(width, height);
  return new SpriteFrame(texture);
}

/** A node that shows a picture of its own name, in a texture of its own. */
export function picture(name: string, at: SceneNode, settings: Partial<SceneNode> = {}): SceneNode {
  const node = new SceneNode(name);
  node.add(Sprite, { frame: frame(name) });
  at.addChild(Object.assign(node, settings));
  return node;
}

export function drawn(): DrawItem[] {
  drawScene(batcher);
  return drawList(batcher);
}
