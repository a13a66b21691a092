// Runs in the page: the same sprites, all turning, once with our renderer and once with the other one.
import { Application, Sprite as PixiSprite, Texture as PixiTexture } from 'pixi.js';
import { SpriteFrame } from '../../src/engine/assets/SpriteFrame';
import { Texture } from '../../src/engine/assets/Texture';
import { SceneNode } from '../../src/engine/core/SceneNode';
import { Batcher } from '../../src/engine/render/Batcher';
import { Camera } from '../../src/engine/render/Camera';
import { drawScene } from '../../src/engine/render/drawScene';
import { GlScreen } from '../../src/engine/render/GlScreen';
import { Sprite } from '../../src/engine/render/Sprite';
import { timeInTurns } from './compare';

const WIDTH = 750;
const HEIGHT = 1334;
const COUNT = 10_000;

/**
 * Called once for each renderer, so that each has a canvas, and with it a WebGL context, of its
 * own.
 */
function canvas(): HTMLCanvasElement {
  return Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
}

/**
 * An opaque black square, black being the fill colour a 2D context starts with.
 */
function picture(): HTMLCanvasElement {
  const made = Object.assign(document.createElement('canvas'), { width: 8, height: 8 });
  made.getContext('2d')?.fillRect(0, 0, 8, 8);
  return made;
}

/**
 * Shared by both renderers, so that sprites overlap in the same way. Number 200 lies at 1400 % 750
 * = 650 and 2600 % 1334 = 1266.
 */
const places = Array.from({ length: COUNT }, (_, i) => ({ x: (i * 7) % WIDTH, y: (i * 13) % HEIGHT }));

function ours(): () => void {
  const texture = new Texture();
  texture.setPicture(8, 8, picture());
  const frame = new SpriteFrame(texture);
  const root = new SceneNode('scene');
  root.add(Camera);
  const nodes = places.map(({ x, y }) => {
    const node = new SceneNode();
    node.add(Sprite, { frame });
    // The places count from a corner of the screen, the nodes from its middle: 0 across becomes
    // -375 and 0 down becomes -667.
    node.x = x - WIDTH / 2;
    node.y = y - HEIGHT / 2;
    root.addChild(node);
    return node;
  });
  root.setRoot(true);
  const batcher = new Batcher();
  const screen = new GlScreen(canvas());
  let angle = 0;
  return () => {
    angle += 1;
    for (const node of nodes) node.angle = angle;
    // A frame takes both calls: the scene is drawn into the batcher, and the screen then shows
    // that same batcher.
    drawScene(batcher);
    screen.show(batcher);
  };
}

async function theirs(): Promise<() => void> {
  const app = new Application();
  // With `autoStart` off, the package draws only when `render()` is called, so no frames of its
  // own fall into the measured time.
  await app.init({ canvas: canvas(), width: WIDTH, height: HEIGHT, preference: 'webgl', autoStart: false, antialias: false });
  const texture = PixiTexture.from(picture());
  const sprites = places.map((place) => {
    // The anchor puts the middle of the picture on its place, and the sprite turns about that
    // point.
    const sprite = new PixiSprite({ texture, anchor: 0.5, position: place });
    app.stage.addChild(sprite);
    return sprite;
  });
  let angle = 0;
  return () => {
    angle += 1;
    for (const sprite of sprites) sprite.angle = angle;
    app.render();
  };
}

// `theirs()` is awaited before `timeInTurns` starts, so setting up is not measured. The assignment
// comes last and tells the waiting `drawInPage` that the figures are ready.
Object.assign(globalThis, { times: timeInTurns(ours(), await theirs()) });
