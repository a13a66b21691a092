/*
 * Checks the order and grouping in which sprites are drawn: how textures are given slots in a
 * shared batch, and how a list can be drawn layer by layer instead of cell by cell. Both tests
 * build nodes with `picture`, step a frame and read the result from `t.drawn()`. Each destroys its
 * nodes at the end, which matters because that result covers the whole scene.
 */
import { beforeAll, expect, test } from 'vitest';
import { MultiSprite } from '../../../src/api/nodes/batch/MultiSprite';
import { MultiTextureManager } from '../../../src/api/nodes/batch/MultiTextureManager';
import { Label } from '../../../src/api/nodes/label/Label';
import { ScrollViewUtils } from '../../../src/api/nodes/list/ScrollViewUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { SceneNode, Sprite, SpriteFrame, Texture } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';

let t: Awaited<ReturnType<typeof startHeadless>>;
beforeAll(async () => {
  t = await startHeadless({ scene: 'game' });
  t.step();
});

function picture<T extends Sprite>(name: string, type: new () => T, parent: SceneNode): T {
  // Each call makes a texture of its own, so two sprites share one just when a frame is handed on.
  const texture = new Texture();
  texture.setPicture(100, 100, null);
  const node = new SceneNode(name);
  const sprite = node.add(type);
  sprite.frame = new SpriteFrame(texture);
  parent.addChild(node);
  return sprite;
}

test('eight textures share a batch, and each sprite tells its slot', () => {
  const sprites = Array.from({ length: 10 }, () => picture('icon', MultiSprite, WndMgr.baseLayer));
  // Ten sprites now have nine textures, one more than a batch can hold.
  sprites[1].frame = sprites[0].frame;
  // Slots go from 0 to 7, so 9 becomes 7. The next frame replaces the value set by hand with the
  // slot that the batch assigns.
  sprites[9].textureIdx = 9;
  expect(sprites[9].textureIdx).toBe(7);
  t.step();
  // The first two sprites share slot 0. The ninth texture finds all eight slots taken and begins
  // the next batch, again at slot 0.
  expect(sprites.map(({ textureIdx }) => textureIdx)).toEqual([0, 0, 1, 2, 3, 4, 5, 6, 7, 0]);
  expect(t.drawn().map(({ batch }) => batch)).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 0, 1]);
  const texture = sprites[4].frame?.texture;
  expect(MultiTextureManager.getIdx(texture)).toBe(3);
  for (const { node } of sprites) node.destroy();
  expect(MultiTextureManager.getIdx(texture)).toBe(-1);
});

test('a list in layers draws all backgrounds, then all icons, then all labels, and nothing of an invisible cell', () => {
  const root = assign(new SceneNode(), { width: 100, height: 400 });
  WndMgr.baseLayer.addChild(root);
  const cell = picture('bg', Sprite, root).node;
  picture('icon', Sprite, cell);
  cell.addChild(assign(new Label('名'), { name: 'label' }));
  const order = (useLayerBatch: boolean): string => {
    // Three copies are made of the cell, the middle one with opacity 0, so two remain to be drawn.
    // A second call on the same root replaces the items of the first, otherwise the names would
    // add up.
    ScrollViewUtils.showItems(root, cell, [255, 0, 255], (copy, opacity) => (copy.opacity = opacity), { useLayerBatch });
    t.step();
    const names = t.drawn().map(({ node }) => node.name);
    // The list's own node "view" is drawn too, but says nothing about the order of the cells.
    return names.filter((name) => name !== 'view').join(' ');
  };
  expect([order(true), order(false)]).toEqual(['bg bg icon icon label label', 'bg icon label bg icon label']);
  root.destroy();
});
