/*
 * Builds a scene of 10,000 sprites under one camera and measures drawing it at rest, with all
 * sprites moving and with all turning, then the heap for the first two. The scene, the batcher and
 * `step` are shared by all the bodies, so each measurement goes on from where the one before it
 * left the nodes.
 */
import { SpriteFrame } from '../src/engine/assets/SpriteFrame';
import { Texture } from '../src/engine/assets/Texture';
import { SceneNode } from '../src/engine/core/SceneNode';
import { Batcher } from '../src/engine/render/Batcher';
import { Camera } from '../src/engine/render/Camera';
import { drawScene } from '../src/engine/render/drawScene';
import { Sprite } from '../src/engine/render/Sprite';
import { bench, benchHeap } from './bench';

// A hundred groups with a hundred sprites each, on ten textures: more than any screen of the game shows.
const frames = Array.from({ length: 10 }, () => {
  const texture = new Texture();
  texture.setPicture(64, 64);
  return new SpriteFrame(texture);
});
const root = new SceneNode('scene');
root.add(Camera);
const nodes: SceneNode[] = [];
for (let i = 0; i < 100; i++) {
  const group = new SceneNode();
  root.addChild(group);
  for (let k = 0; k < 100; k++) {
    const node = new SceneNode();
    // A whole group shares one frame: group 13 gets frame 3. The texture thus changes from one
    // group to the next and not within a group.
    node.add(Sprite, { frame: frames[i % frames.length] });
    node.x = k;
    group.addChild(node);
    nodes.push(node);
  }
}
root.setRoot(true);

const batcher = new Batcher();
let step = 0;
const moveAndDraw = (): void => {
  // Goes round from 0 to 99, so that `x` differs from the previous call each time.
  step = (step + 1) % 100;
  for (const node of nodes) node.x = step;
  drawScene(batcher);
};

bench('10,000 sprites at rest', () => drawScene(batcher), { limitMs: 1 });
bench('10,000 sprites, all moving', moveAndDraw, { limitMs: 1 });
bench('10,000 sprites, all turning', () => {
  // Takes `step` before `moveAndDraw` advances it, so the angle is one step behind `x`, but still
  // changes in each call.
  for (const node of nodes) node.angle = step;
  moveAndDraw();
});
benchHeap('600 frames at rest', () => drawScene(batcher));
benchHeap('600 frames, all moving', moveAndDraw);
