/*
 * Loads prefabs from texts in memory and checks the node trees, the references they hold and the
 * problems they report. Two small components are registered with a short word, a main setting and,
 * for `edge`, a reader of its own, so that the texts can use `pic:` and `cap:`. The source set up
 * before the tests answers at once from `files`, with placeholders for other paths. `load` asks
 * the shared store and delivers straight away, so a test gets the prefab or the error as a plain
 * value. The store is shared by the tests, and what one has loaded stays until it is released.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { assets } from '../../../src/engine/assets/AssetStore';
import '../../../src/engine/assets/index';
import type { Kind } from '../../../src/engine/assets/FileIndex';
import { FileIndex, kindOfFile } from '../../../src/engine/assets/FileIndex';
import type { Prefab } from '../../../src/engine/assets/Prefab';
import { nodeAt } from '../../../src/engine/assets/Prefab';
import { placeholder } from '../../../src/engine/assets/placeholder';
import { SpriteFrame } from '../../../src/engine/assets/SpriteFrame';
import { Component } from '../../../src/engine/core/Component';
import type { SceneNode } from '../../../src/engine/core/SceneNode';
import { registerComponent } from '../../../src/engine/core/settings';

class Picture extends Component {
  static override settings = { frame: 'frame', slice: 'numbers', target: 'node' } as const;
  frame: SpriteFrame | null = null;
  slice: number[] = [];
  target: SceneNode | null = null;
}
/**
 * `side` lists the words it accepts, so another word is reported as a wrong value. `edge` is
 * absent from the settings and comes through the `read` function given on registration, which
 * makes `edge=2` into `2px`.
 */
class Caption extends Component {
  static override settings = { text: 'text', size: 'number', wrap: 'flag', clicks: 'links', side: ['left', 'right'] } as const;
  text = '';
  size = 26;
  wrap = false;
  edge = '';
  side = 'left';
  clicks: unknown[] = [];
}

const files: Record<string, string> = {
  'prefabs/ui/com/confirm.ui': `
// a comment
confirm 750x1334
  main_box 640x420 pic:images/common/bg/dialog slice=40
    title @0,170 cap:提示 size=36 color=#5a2f2f edge=2
    content 540x0 @0,30 cap:"确定要<color=#e9653c>退出</c>吗？" wrap
    star_{1-3} @-80,80 step=40,0 pic:images/common/star_{n}
      cap:no
      label_{n} cap:{n}级
  "lizard (1)" off pic:"images/login/lizard (1)" target=../main_box/title
  cell use=ui/com/item @0,-300 scale=-1,0.5
    /bg/icon off
    extra cap clicks=..:Caption.show
`,
  'prefabs/ui/com/item.ui': 'item 100x100 z=3\n  bg pic\n    icon pic:images/icon\n',
  'prefabs/bare.ui': 'bare pic:images/gone',
  'prefabs/ring.ui': 'ring\n  more use=ring\n',
  'prefabs/wrong.ui': 'wrong 10x10\n   deep\n  a nonsense\n  b cap:x size=big side=up\n  c colour=#fff\n  d cap:"x\nsecond\n',
};

beforeAll(() => {
  registerComponent('Picture', Picture, { word: 'pic', main: 'frame' });
  registerComponent('Caption', Caption, { word: 'cap', main: 'text', read: { edge: (text) => `${text}px` } });
  const index = new FileIndex(Object.keys(files));
  assets.source = {
    kindOf: (path) => (index.find(path, 'any') ? kindOfFile(index.find(path, 'any') as string) : null),
    read: (path, kind: Kind, done) => {
      // `images/gone` is the one path that is refused a placeholder here, which gives the last
      // test a picture that cannot be had.
      const text = files[index.find(path, kind) ?? ''] ?? (path === 'images/gone' ? null : placeholder(path, kind, null));
      done(text === null ? null : new TextEncoder().encode(text as string));
    },
    url: (path) => path,
  };
});

function load(path: string): Prefab | Error {
  let answer: Prefab | Error | null = null;
  assets.load(path, 'prefab', (error, asset) => {
    answer = error ?? (asset as Prefab);
  });
  // The callback is not called from within `load` but from `deliver`. One delivery is enough
  // because the source has answered synchronously by then.
  assets.deliver();
  return answer as unknown as Prefab | Error;
}

test('a prefab builds its nodes, components, repeats and other prefabs', () => {
  const root = (load('prefabs/ui/com/confirm') as Prefab).create();
  const at = (path: string): SceneNode => nodeAt(root, path) as SceneNode;
  const picture = (path: string): Picture => at(path).get(Picture) as Picture;
  const caption = (path: string): Caption => at(path).get(Caption) as Caption;
  expect([root.name, root.width, root.parent]).toEqual(['confirm', 750, null]);
  expect(picture('main_box').frame).toBeInstanceOf(SpriteFrame);
  expect(picture('main_box').slice).toEqual([40]);
  expect(caption('main_box/title')).toMatchObject({ text: '提示', size: 36, edge: '2px' });
  expect([String(at('main_box/title').color), at('main_box/title').y]).toEqual(['#5a2f2f', 170]);
  expect(caption('main_box/content')).toMatchObject({ text: '确定要<color=#e9653c>退出</c>吗？', wrap: true });
  // `step=40,0` is added for each repeat after the first: -80, -40, 0. The `{n}` of the repeat
  // reaches into its children too, hence `label_3` below.
  expect([1, 2, 3].map((n) => at(`main_box/star_${n}`).x)).toEqual([-80, -40, 0]);
  expect(picture('main_box/star_2').frame?.path).toBe('images/common/star_2');
  expect(caption('main_box/star_3/label_3').text).toBe('3级');
  expect(at('lizard (1)').active).toBe(false);
  expect(picture('lizard (1)').target).toBe(at('main_box/title'));
  // Size and z come from the used prefab `item`, while name, position and scale come from the line
  // that uses it.
  expect(at('cell')).toMatchObject({ name: 'cell', width: 100, y: -300, zIndex: 3, scaleX: -1, scaleY: 0.5 });
  expect(at('cell/bg/icon').active).toBe(false);
  // `..` is resolved from `extra`, so it means `cell`. The method is kept as a name: `Caption` has
  // no `show`, and the prefab is built all the same.
  expect(caption('cell/extra').clicks).toEqual([{ target: at('cell'), component: 'Caption', method: 'show' }]);
  // Turning `/bg/icon` off changed the copy inside `confirm`; `item` itself still has its icon on.
  expect(nodeAt((load('prefabs/ui/com/item') as Prefab).create(), 'bg/icon')?.active).toBe(true);
});

test('a prefab keeps what it names and lets go of it', () => {
  const prefab = load('prefabs/ui/com/item') as Prefab;
  assets.releaseAll();
  expect([prefab.isValid, assets.get('images/icon')]).toEqual([false, null]);
  const again = load('prefabs/ui/com/item') as Prefab;
  again.retain();
  // Nothing but the retained prefab holds the icon, and that is enough to keep it. Dropping the
  // prefab then frees both. The icon is found with or without its extension.
  assets.releaseUnused();
  expect(assets.get('images/icon.png')).toBeInstanceOf(SpriteFrame);
  again.drop();
  expect(assets.get('images/icon')).toBeNull();
});

test('mistakes are told with file and line, and the rest is built', () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  // The problems stand in the order of finding, not of lines: first the indentation through the
  // whole file (2 and 7), then the quotes (6), then words and values (3, 4, 4, 5). One line can
  // give several.
  expect((load('prefabs/wrong') as Prefab).problems).toEqual([
    'assets/prefabs/wrong.ui:2: wrong indentation: two blanks for each level',
    'assets/prefabs/wrong.ui:7: a prefab has one root; indent this line',
    'assets/prefabs/wrong.ui:6: wrong quotes: "x',
    'assets/prefabs/wrong.ui:3: unknown word nonsense',
    'assets/prefabs/wrong.ui:4: wrong value: size=big',
    'assets/prefabs/wrong.ui:4: wrong value: side=up',
    'assets/prefabs/wrong.ui:5: unknown setting colour',
  ]);
  // One message for each problem. The count has to come before the next loads, which fail and
  // could log as well.
  expect(log).toHaveBeenCalledTimes(7);
  // A prefab that uses itself ends in an error in place of endless building.
  expect(String(load('prefabs/ring'))).toContain('needs itself');
  expect(String(load('prefabs/none'))).toBe('Error: missing asset: prefabs/none (prefab)');
  log.mockRestore();
});

test('a missing picture is reported and leaves the rest as it is', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const root = (load('prefabs/bare') as Prefab).create();
  expect(root.get(Picture)?.frame).toBeNull();
  // The warning names both the picture and the prefab that wants it, since the prefab itself loads
  // without an error.
  expect(warn.mock.calls).toEqual([['missing asset: images/gone (frame), named by prefabs/bare']]);
  warn.mockRestore();
});
