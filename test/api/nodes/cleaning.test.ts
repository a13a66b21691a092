/*
 * Fills a headless scene with pictures and layouts and checks what the clean-ups free and what
 * they keep. Three ways lead there: a request that takes effect when the image size exceeds the
 * limit, a sweep for assets that the scene doesn't refer to, and the closing of a full-screen
 * window. The tests share the limit in `E_GameClientConfig` and change it without setting it back,
 * so each one that depends on it sets its own value. The last test covers pictures taken from a
 * camera.
 */
import { beforeAll, expect, test } from 'vitest';
import { Ani } from '../../../src/api/nodes/ani/Ani';
import { MyImage } from '../../../src/api/nodes/MyImage';
import { CameraUtils } from '../../../src/api/nodes/utils/CameraUtils';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { PrefabRefCtrl } from '../../../src/api/nodes/utils/PrefabRefCtrl';
import { ResCleaner } from '../../../src/api/nodes/utils/ResCleaner';
import { PrefabUIWnd } from '../../../src/api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import {
  type Asset,
  assets,
  Camera,
  Component,
  type Kind,
  type Prefab,
  SceneNode,
  Sprite,
  SpriteFrame,
  type Texture,
} from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_GameClientConfig } from '../../../src/shared/enums';
import '../../../src/game/GameInterface';

/** Of an atlas that stands in for a missing one: ten cells of 100 × 100. */
const ATLAS = 100_000;

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
});

test('too many pictures: the oldest unused ones go until there is room; a forced clean-up takes all unused ones', async () => {
  // Lists the groups in a fixed order, not in the order of loading.
  const left = (): string => ['shown', 'first', 'second', 'third'].filter((group) => Ani.isLoaded(group)).join(' ');
  Ani.preload('shown');
  Ani.preload('first');
  await t.run(30_000);
  Ani.preload('second');
  // The node is never added to the scene; that it exists is enough to keep "shown" in use.
  new Ani('shown', 'walk');
  await t.run(15_000);
  Ani.preload('third');
  await t.run(4000);
  expect(NodeUtils.calculateUseImageSize()).toBe(4 * ATLAS);
  // The limit hasn't been lowered yet, so the request frees nothing.
  NodeUtils.wantToCleanImageRes();
  await t.run(50);
  expect(left()).toBe('shown first second third');

  // The four atlases make 400,000, above the limit of 390,000.
  E_GameClientConfig.ResImageSizeRedLine = 3.9 * ATLAS;
  NodeUtils.wantToCleanImageRes();
  // The clean-up is delayed: 2.5 seconds after the request all groups are still there, half a
  // second later it is done.
  await t.run(2500);
  expect(left()).toBe('shown first second third');
  await t.run(500);
  // One atlas less would already be below the limit, yet both older unused groups go. "third",
  // loaded about 7 seconds ago, stays.
  expect(left()).toBe('shown third');

  // Forced, it takes effect within a step and takes "third" too, whatever its age.
  NodeUtils.wantToCleanImageRes(true);
  t.step();
  expect(left()).toBe('shown');
});

test('assets that nothing in the scene refers to are freed', async () => {
  const load = (path: string, kind: Kind): Promise<Asset> =>
    new Promise((done) => {
      assets.load(path, kind, (_error, asset) => done(asset as Asset));
      // The step is inside the promise because the engine's time doesn't advance by itself, and
      // the awaiting loop couldn't make it.
      t.step();
    });
  const held: Asset[] = [];
  for (const name of ['own', 'list', 'record', 'deep', 'none', 'pooled']) held.push(await load(`images/${name}`, 'frame'));
  const texture = (await load('images/texture', 'texture')) as Texture;
  const prefab = (await load('prefabs/ui/com/suspend_tip', 'prefab')) as Prefab;
  // Keeps the prefab through both sweeps, although nothing refers to it.
  PrefabRefCtrl.addDoNotReleasePrefab(prefab);
  const waiting = new MyImage();
  waiting.sysImage.frame = held[5] as SpriteFrame;
  // One field for each way to hold an asset: directly, in an array, in a plain object and in a
  // map. The sweep looks into the first three but not into the map, so `held[3]` is freed.
  // `waiting` is outside the scene and is found through the array, along with the frame it shows.
  class Holder extends Component {
    own = held[0];
    list = [held[1], waiting, new SpriteFrame(texture)];
    record = { one: held[2] };
    deep = new Map([[1, held[3]]]);
  }
  const node = new SceneNode();
  node.add(Holder);
  WndMgr.hideLayer.addChild(node);
  ResCleaner.clean();
  expect([...held, texture, prefab].map((one) => one.isValid)).toEqual([true, true, true, false, false, true, true, true]);
  // The reference count is 0 although the asset survived: what saved it was the field of the
  // component.
  expect(held[0].refs).toBe(0);
  node.destroy();
  ResCleaner.clean();
  expect([...held, texture, prefab].map((one) => one.isValid)).toEqual([false, false, false, false, false, false, false, true]);
});

test('a large screen that closes above the limit takes along all layouts but those of which something lives', async () => {
  class Screen extends PrefabUIWnd {
    override fullScreen = true;
    override init(): void {
      this.loadUIPrefab('login/login_loading');
    }
  }
  const layoutOf = (path: string): Prefab | null => assets.get(`prefabs/${path}`, 'prefab') as Prefab | null;
  assets.load('prefabs/ui/com/item_all', 'prefab', () => {});
  await t.until(() => layoutOf('ui/com/item_all'));
  // This copy has no parent in the scene, but as long as it lives its layout must stay.
  const part = NodeUtils.instantiate(layoutOf('ui/com/item_all') as Prefab);
  const closeOne = async (): Promise<unknown[]> => {
    const screen = WndMgr.push(Screen);
    // Closing has to wait for the layout, or there would be nothing loaded whose release could be
    // checked.
    await t.until(() => screen.prefabUINodeLoaded);
    screen.close();
    await t.run(50);
    return ['login/login_loading', 'ui/com/item_all'].map((path) => !!layoutOf(path));
  };
  E_GameClientConfig.ResImageSizeRedLine = 2 ** 30;
  expect(await closeOne()).toEqual([true, true]);
  // With a limit of 1 any picture is too much, so closing frees the window's layout, but not the
  // one that `part` came from.
  E_GameClientConfig.ResImageSizeRedLine = 1;
  expect(await closeOne()).toEqual([false, true]);
  // The pictures of the living copy must have survived together with its layout.
  expect(NodeUtils.getComponentBFS(part, Sprite).every(({ frame }) => !frame || frame.texture?.isValid)).toBe(true);
  part.destroy();
  ResCleaner.clean();
  expect(layoutOf('ui/com/item_all')).toBeNull();
});

test('a camera can be looked at as a picture', () => {
  // No camera has the depth -3 yet, so there is nothing to make a picture of.
  expect(CameraUtils.createRenderSprite(-3)).toBeNull();
  const eye = new SceneNode();
  eye.active = false;
  eye.add(Camera, { depth: -3, groups: [1] });
  WndMgr.baseLayer.addChild(eye);
  const [one, other] = [CameraUtils.createRenderSprite(-3), CameraUtils.createRenderSprite(-3)] as Sprite[];
  const texture = eye.get(Camera)?.target;
  // Making the sprite switches the inactive camera node on. The sprite has the size of the screen
  // and is flipped vertically by its scale of -1.
  expect([eye.active, one.node.width, one.node.height, one.node.scaleY]).toEqual([true, 750, 1334, -1]);
  expect([one.frame?.texture, other.frame?.texture]).toEqual([texture, texture]);
  // Both sprites share the one texture of the camera, so this call ends it for `other` as well.
  CameraUtils.destroyRenderSprite(-3, one);
  expect([texture?.isValid, eye.get(Camera)?.target]).toEqual([false, null]);
  eye.destroy();
});
