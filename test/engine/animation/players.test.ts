/*
 * Runs the clip, frame and bone players in a headless engine and compares node values, frame names
 * and drawn boxes after time steps of known length. The setup answers reads from the texts in
 * `files` and passes other paths on to the engine's source. `load` waits for the asset, a node
 * made with it goes onto the canvas, and `t.step` moves the time. Steps within a test build on
 * each other, because a player keeps its time, speed and action between them.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import {
  type Asset,
  app,
  assets,
  BonePlayer,
  ClipPlayer,
  FramePlayer,
  type Kind,
  type Prefab,
  SceneNode,
  type SkeletonData,
} from '../../../src/engine';
import { type Driver, startHeadless } from '../../../src/engine/testing';

// Files in the form in which artists write them. What they name is answered with placeholders of 100 x 100.
const files: Record<string, string> = {
  'prefab clip_ani/dice': `
dice 120x120
  ani 96x96 frames:plist/dice/roll frameMs=100
  end 96x96 opacity=0
clip roll 1
  ani y 0=300 0.5=0 1=100 ease=quadIn
  ani color 0=#000000 0.5=#ffffff
  end opacity 0.8=0 0.9=255
  event 0=thrown 0.5=landed
clip rest 0.5
  end x 0=7
`,
  'skeleton man': JSON.stringify({
    size: [200, 300],
    bones: { root: {}, body: { parent: 'root', at: [0, 100] }, head: { parent: 'body', at: [0, 100], angle: 90 } },
    slots: [
      ['body', 'body'],
      ['head', 'head'],
    ],
    skins: {
      default: { body: { picture: 'body', at: [0, 0] }, head: { picture: 'head', at: [50, 0] } },
      bald: { head: { picture: 'bald' } },
    },
    actions: {
      Run: {
        seconds: 1,
        root: {
          x: [
            [0, 0],
            [1, 60],
          ],
          scaleY: [
            [0, 1],
            [0.5, 2, 'quadIn'],
            [1, 1],
          ],
        },
      },
      Wink: {
        seconds: 0.1,
        'slot:head': {
          picture: [
            [0, 'head'],
            [0.05, 'winking'],
          ],
          opacity: [[0, 51]],
        },
      },
    },
  }),
};

let t: Driver;
beforeEach(async () => {
  t = await startHeadless({ scene: 'hello' });
  app.scene?.canvas.clearChildren();
  const { source } = assets;
  // Kept before `source.read` is replaced: the new function falls back on it and would otherwise
  // call itself without end.
  const read = source.read.bind(source);
  source.read = (path, kind, done) => {
    const text = files[`${kind} ${path}`];
    if (text) done(new TextEncoder().encode(text));
    else read(path, kind, done);
  };
});
afterEach(() => t.stop());

async function load<T extends Asset>(path: string, kind: Kind): Promise<T> {
  let answer: Asset | null = null;
  assets.load(path, kind, (_error, asset) => (answer = asset));
  await t.until(() => answer);
  return answer as unknown as T;
}

test('a clip moves nodes by path, tells its events and leaves the last values', async () => {
  const dice = (await load<Prefab>('clip_ani/dice', 'prefab')).create().clone();
  const [ani, end] = dice.children;
  const player = dice.get(ClipPlayer) as ClipPlayer;
  const log: string[] = [];
  player.event.add((name) => log.push(`${name} ${ani.y}`));
  player.finished.add((name) => log.push(`${name} over`));
  app.scene?.canvas.addChild(dice);
  player.play();
  expect([ani.y, log]).toEqual([300, []]);
  t.step(250);
  // 250 ms is half way to the key at 0.5. `quadIn` turns 0.5 into 0.25, so y is 300 - 300 * 0.25 =
  // 225, while the colour, without an ease, is at 127.5. The event of second 0 comes with this
  // step, after the nodes have moved.
  expect([ani.y, ani.color.r, log.splice(0)]).toEqual([225, 127.5, ['thrown 225']]);
  dice.active = false;
  t.step(500);
  dice.active = true;
  player.speed = 2;
  t.step(300);
  // The 500 ms while inactive do not count: 0.25 s + 0.3 s * 2 = 0.85 s, half way between the
  // opacity keys at 0.8 and 0.9, so 127.5.
  expect([log.splice(0), Math.round(end.opacity * 10)]).toEqual([[`landed ${ani.y}`], 1275]);
  t.step(300);
  t.step(300);
  expect([ani.y, end.opacity, log.splice(0)]).toEqual([100, 255, ['roll over']]);

  player.play('roll', true);
  // Speed 2 outlasts `play`, so 1125 ms are 2.25 s: two rounds and a quarter, with y at 225 again.
  // This long step tells three events, not one for each time an event was passed.
  t.step(1125);
  expect([ani.y, log]).toEqual([225, ['thrown 225', 'landed 225', 'thrown 225']]);
  player.play('rest');
  expect([end.x, ani.y]).toEqual([7, 225]);
});

test('frames follow each other from the showing on', async () => {
  const prefab = await load<Prefab>('clip_ani/dice', 'prefab');
  const node = prefab.create().children[0];
  const player = node.get(FramePlayer) as FramePlayer;
  const shown = (...frames: number[]): (string | undefined)[] =>
    frames.map((ms) => {
      t.step(ms);
      return player.frame?.name;
    });
  t.step(150);
  app.scene?.canvas.addChild(node);
  // Nine frames of 100 ms make a round of 900 ms, counted from the showing. The sums are 50, 150,
  // 860, 960 and 1960 ms; 960 is 60 ms into the second round, 1960 is 160 ms into the third.
  expect(shown(50, 100, 710, 100, 1000)).toEqual(['roll0', 'roll1', 'roll8', 'roll0', 'roll1']);
  player.loop = false;
  player.action = 'jump';
  expect(shown(10, 5000)).toEqual(['jump0', 'jump8']);
  expect([node.width, node.height]).toEqual([96, 96]);
});

test('a skeleton stands on its node and moves with its action', async () => {
  const data = await load<SkeletonData>('man', 'skeleton');
  const node = new SceneNode('man');
  const player = node.add(BonePlayer, { data });
  app.scene?.canvas.addChild(node);
  // Relative to the node's position, which is the middle of the screen.
  const drawn = (): string[] =>
    t
      .drawn()
      .map(
        ({ texture, box: [left, bottom, right, top] }) =>
          `${texture} ${[left - 375, bottom - 667, right - 375, top - 667].map(Math.round)}`,
      );
  t.step();
  expect([player.actions, player.seconds('Run'), data.textures.length]).toEqual([['Run', 'Wink'], 1, 4]);
  expect([node.width, node.height, node.anchorX, node.anchorY]).toEqual([200, 300, 0.5, 0]);
  // The head bone is at (0, 200), turned by 90 degrees, so its picture's offset of 50 to the right
  // points up and puts the middle at (0, 250).
  const atRest = ['body -50,50,50,150', 'head -50,200,50,300'];
  expect(drawn()).toEqual(atRest);
  node.anchorY = 1;
  node.width = 10;
  t.step();
  expect(drawn()).toEqual(atRest);

  const hat = player.boneNode('head') as SceneNode;
  player.play('Run');
  t.step(500);
  // Half way through `Run` the root has x 30 and scaleY 2. The body's middle moves to (30, 200);
  // the head bone goes to (30, 400) and its offset of 50 is stretched to 100.
  expect(drawn()).toEqual(['body -20,100,80,300', 'head -20,400,80,600']);
  expect([hat.x, hat.y, hat.angle, player.boneNode('head', false) === hat, player.boneNode('tail')]).toEqual([30, 400, 90, true, null]);
  t.step(1500);
  expect([player.time, drawn()]).toEqual([2, atRest]);

  player.play('Wink', false);
  player.automatic = false;
  player.speed = 0.5;
  t.step(5000);
  expect(player.time).toBe(0);
  player.advance(5);
  // The spread replaces the whole `head` entry, offset included, so the picture is centred on the
  // bone at (0, 200). Which picture is drawn comes from the key in `Wink`, which wins over the
  // skin's `bald`.
  data.skins.set('mixed', { ...data.skins.get('default'), ...data.skins.get('bald') });
  player.skin = 'mixed';
  t.step();
  expect([player.time, drawn()[1], t.drawn()[1].color >>> 24]).toEqual([0.1, 'winking -50,150,50,250', 51]);

  const copy = node.clone();
  expect([copy.anchorY, copy.width, copy.get(BonePlayer)?.action]).toEqual([1, 10, 'Wink']);
  data.free();
  t.step();
  expect(drawn()).toEqual([]);
});
