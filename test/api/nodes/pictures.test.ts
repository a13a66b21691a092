/*
 * Checks how pictures are loaded, shared between nodes, counted, replaced when missing and freed.
 * The game is started once, before the first test, and its file source is wrapped so that results
 * come after the call that asked for them. Callbacks and events write to `log`, which `logged`
 * hands out and empties. Cached pictures and the callback for missing ones outlive a test, so the
 * exact sizes in the first test need it to run before the others.
 */
import { beforeEach, expect, test } from 'vitest';
import { IAsync } from '../../../src/api/event/IAsync';
import { ISync } from '../../../src/api/event/ISync';
import { Loader } from '../../../src/api/io/Loader';
import { MyImage } from '../../../src/api/nodes/MyImage';
import { BigImage } from '../../../src/api/nodes/utils/BigImage';
import { DynamicSprite, FILES_AGAIN_MS } from '../../../src/api/nodes/utils/DynamicSprite';
import { SpriteUtils } from '../../../src/api/nodes/utils/SpriteUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { assets, type FolderFiles, Sprite, SpriteFrame } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_AsyncEvent, E_SyncEvent } from '../../../src/shared/enums';
import '../../../src/game/GameInterface';

const LOGO = 'images/hello/logo'; // 100 × 100
const GREEN = 'images/common/btn/green'; // 200 × 76
/**
 * Loading this path fails, and its beginning is what the callback for missing pictures looks for
 * below.
 */
const MISSING = 'images/dynamic_icon/battle_skill/99';

let t: Awaited<ReturnType<typeof startHeadless>>;
const log: unknown[] = [];
const logged = (): unknown[] => log.splice(0);

beforeEach(async () => {
  // The source may be wrapped only once; a second round would put one delay on top of another.
  if (!t) {
    t = await startHeadless({ scene: 'game', placeholders: false, folders: ['assets', 'test/api/nodes/files'] });
    // Files come later, as they do from the net.
    const { source } = assets;
    // Bound, because the wrapper calls it without its object.
    const read = source.read.bind(source);
    source.read = (...args) => queueMicrotask(() => read(...args));
  }
  // Gives loads left over from the test before time to finish, so that their entries are thrown
  // away here and not found by the next test.
  await t.run(50);
  logged();
});

function node(): MyImage {
  const image = new MyImage();
  WndMgr.baseLayer.addChild(image);
  return image;
}
const load = (image: MyImage, path: string | null, name: string): void =>
  Loader.loadDynamicSprite(image, path, (ok) => log.push(`${name} ${ok}`), null, false);

test('all who ask for a picture share it; of several wishes of one node the last one wins', async () => {
  const added = {};
  ISync.on(E_SyncEvent.AddImageRes, added, () => log.push('added'));
  const [one, other, changing] = [node(), node(), node()];
  load(one, LOGO, 'one');
  load(other, LOGO, 'other');
  load(other, LOGO, 'again');
  load(changing, LOGO, 'first');
  load(changing, GREEN, 'second');
  expect(logged()).toEqual([]);
  await t.run(50);
  // Sorted, as the order of the callbacks does not matter here. Two files were added for five
  // wishes, and the overtaken wish of `changing` is told false, while `other`, which asked twice
  // for the same picture, gets true both times.
  expect(logged().sort()).toEqual(['added', 'added', 'again true', 'first false', 'one true', 'other true', 'second true']);
  expect(other.sysImage.frame).toBe(one.sysImage.frame);
  expect([one.width, changing.width, changing.height]).toEqual([100, 200, 76]);
  // Each picture counts once however many nodes show it: 10000 + 15200 = 25200.
  expect(DynamicSprite.allDynamicImageSize).toBe(100 * 100 + 200 * 76);

  // Cached pictures show within the call, and no earlier wish comes after them.
  load(one, MISSING, 'late');
  load(one, GREEN, 'cached');
  expect(one.sysImage.frame).toBe(changing.sysImage.frame);
  // The frame is already in place, but the callback still comes later.
  expect(logged()).toEqual([]);
  await t.run(50);
  expect(logged()).toEqual(['cached true', 'late false']);

  // Copies count as users, nodes that wait outside the scene too.
  other.removeSelf();
  one.destroy();
  const copy = changing.clone();
  WndMgr.hideLayer.addChild(copy);
  changing.destroy();
  DynamicSprite.cleanUnUseDynamicSprite();
  expect(DynamicSprite.allDynamicImageSize).toBe(100 * 100 + 200 * 76);
  other.destroy();
  copy.destroy();
  DynamicSprite.cleanUnUseDynamicSprite();
  expect([DynamicSprite.allDynamicImageSize, assets.get(LOGO)]).toEqual([0, null]);
  const again = node();
  load(again, LOGO, 'anew');
  await t.run(50);
  // `added` is logged again, so the logo was really read anew and not found in the cache.
  expect(logged()).toEqual(['added', 'anew true']);
  again.destroy();
  // Without this the listener would go on writing `added` into the log of later tests.
  ISync.offCaller(added);
});

test('another picture stands in for a missing one', async () => {
  const asked: string[] = [];
  DynamicSprite.setDynamicSpriteResCallback((path) => {
    asked.push(path);
    // Giving back the same path means that there is no other picture, so `images/no` ends in
    // false.
    return path.startsWith('images/dynamic_icon/') ? LOGO : path;
  });
  const images = [node(), node(), node(), node()];
  load(images[0], MISSING, 'missing');
  load(images[0], MISSING, 'again');
  load(images[1], MISSING, 'other');
  load(images[2], 'images/no', 'nothing');
  load(images[3], '  ', 'blank');
  const found: boolean[] = [];
  Loader.loadFor(images[2], MISSING, 'frame', (asset) => found.push(!!asset));
  await t.run(100);
  expect(logged().sort()).toEqual(['again true', 'blank false', 'missing true', 'nothing false', 'other true']);
  expect(images.map((one) => one.sysImage.frame?.path)).toEqual([LOGO, LOGO, undefined, undefined]);
  // Each missing path is asked about once, though three wishes named `MISSING`; the blank path is
  // not asked about at all.
  expect(asked.sort()).toEqual([MISSING, 'images/no']);

  // The files are back, and whoever has got another picture meanwhile keeps that.
  const { source } = assets;
  const { read } = source;
  // Serves the logo's file under the missing path, as if that file had turned up.
  source.read = (path, ...args) => read(path === MISSING ? LOGO : path, ...args);
  images[1].setSkin(GREEN);
  await t.run(FILES_AGAIN_MS + 100);
  expect(images.slice(0, 2).map((one) => one.sysImage.frame?.path)).toEqual([MISSING, GREEN]);
  // The one `loadFor` callback runs twice: first without an asset, as no other picture is put in
  // for it, then with the asset once the file can be read.
  expect(found).toEqual([false, true]);
  source.read = read;
  for (const one of images) one.destroy();
});

test('an image tells once that its picture is there, also when it was there before', async () => {
  const images = [new MyImage(LOGO)];
  const tell = (): void =>
    IAsync.on(E_AsyncEvent.MyImageLoadComplete, images, (image: MyImage, shown) => {
      log.push(images.indexOf(image), shown);
    });
  tell();
  await t.run(50);
  // The event must not come from within the constructor: the image is not in the list yet, and its
  // index would be -1.
  images.push(new MyImage(LOGO));
  t.step();
  expect(logged()).toEqual([0, true, 1, true]);
  IAsync.offCaller(images);

  const sized = new MyImage();
  sized.height = 30;
  sized.setSkin(GREEN);
  await t.run(50);
  // A height set beforehand is kept, and only the width is taken from the 200 × 76 picture.
  expect([sized.width, sized.height]).toEqual([200, 30]);
  expect(MyImage.getSpriteSize(LOGO, 0)).toBe(100);
  expect(MyImage.getSpriteSize(LOGO)).toEqual({ width: 100, height: 100 });
  expect(MyImage.getSpriteSize('hall')).toEqual({ width: 1000, height: 1666 });
});

test('a number is a row of pictures around its middle, placed before they have loaded', async () => {
  const row = MyImage.createWithBigNumString('12.5K', 'digits/'); // 10 × 20 each
  // Five pictures of 10 and four gaps of 2 make 58, so the row starts at -58 / 2 = -29 and goes on
  // in steps of 12; y is -20 / 2 = -10.
  expect([row.width, row.height]).toEqual([58, 20]);
  expect(row.children.map((one) => [one.x, one.y])).toEqual([-29, -17, -5, 7, 19].map((x) => [x, -10]));
  await t.run(50);
  expect(row.children.map((one) => one.get(Sprite)?.frame?.name)).toEqual(['1', '2', 'point', '5', 'k']);
});

test('a big picture has its size before it has loaded; a load that failed is made good by the next one', async () => {
  // `isExist` has to come first, because it leaves its finding in `ImageType`, which is read right
  // after it. For the empty path the second entry is just the empty text.
  const table = ['hall', 'bg/hall.png', 'bg/none', ''].map((path) => [BigImage.isExist(path), path && BigImage.ImageType]);
  expect(table).toEqual([
    [true, 0],
    [true, 0],
    [false, -1],
    [false, ''],
  ]);
  const image = node();
  image.sysImage.frame = Loader.getTextureAsset('hall');
  expect([image.width, image.height, image.sysImage.frame?.texture]).toEqual([1000, 1666, null]);
  await t.run(50);
  expect(image.sysImage.frame?.texture?.path).toBe('bg/hall');
  // Both spellings, `hall` and `bg/hall`, lead to one and the same frame.
  expect(BigImage.preload('bg/hall')).toBe(image.sysImage.frame);

  const late = BigImage.preload('late', (ok) => log.push(ok));
  await t.run(50);
  // Now the source makes something up for files it lacks, so the second attempt can succeed. It
  // fills the frame that was handed out after the failed one.
  (assets.source as FolderFiles).placeholders = true;
  expect(BigImage.preload('late', (ok) => log.push(ok))).toBe(late);
  await t.run(50);
  expect([logged(), !!late.texture]).toEqual([[false, true], true]);
});

test('the slices of a shared frame can be put back', () => {
  const frame = new SpriteFrame();
  const image = node();
  image.sysImage.frame = frame;
  const slice = (inset: number): void => void assign(frame, { insetTop: inset, insetLeft: inset });
  slice(10);
  SpriteUtils.saveSpriteInsert('panel', image);
  slice(20);
  // Saving again under a known name changes nothing: the 10 saved first is what comes back below.
  SpriteUtils.saveSpriteInsert('panel', frame);
  // Nothing was saved under this name, so the frame keeps its 20.
  SpriteUtils.applySpriteInsert('other', frame);
  expect(frame.insetTop).toBe(20);
  SpriteUtils.applySpriteInsert('panel', image.sysImage);
  expect([frame.insetTop, frame.insetLeft, frame.insetRight]).toEqual([10, 10, 0]);
});
