// What the framework's nodes look like, the members of a family beside each other.
import { Camera, Color, Drawing, Mask, Prefab, SceneNode, ScrollView, TextLabel } from '../engine';
import { sample } from '../samples';
import { Loader } from './io/Loader';
import { Ani } from './nodes/ani/Ani';
import { ComPlayHorn } from './nodes/ani/ComPlayHorn';
import { E_AniPlayType } from './nodes/ani/E_AniPlayType';
import { Skeleton } from './nodes/ani/Skeleton';
import { Bar } from './nodes/Bar';
import { MultiSprite } from './nodes/batch/MultiSprite';
import { Button } from './nodes/button/Button';
import { ColorButton } from './nodes/button/ColorButton';
import { ComColorMaskComponent } from './nodes/button/ComColorMaskComponent';
import { ScaleButton } from './nodes/button/ScaleButton';
import { SpriteButton } from './nodes/button/SpriteButton';
import { E_GridAlignX, Grid } from './nodes/Grid';
import { Html } from './nodes/html/Html';
import { Image9 } from './nodes/Image9';
import { Label } from './nodes/label/Label';
import { ScrollViewUtils } from './nodes/list/ScrollViewUtils';
import { MyImage } from './nodes/MyImage';
import { MyMask } from './nodes/MyMask';
import { CurveSpriteMesh } from './nodes/mesh/CurveSpriteMesh';
import { RectCut } from './nodes/mesh/RectCut';
import { RectCutSprite } from './nodes/mesh/RectCutSprite';
import { LightningNode } from './nodes/other/LightningNode';
import { ProgressBar } from './nodes/ProgressBar';
import { SimpleBar } from './nodes/SimpleBar';
import { SimpleColorNode } from './nodes/SimpleColorNode';
import { FlashLightUtils } from './nodes/shader/FlashLightUtils';
import { GlowOuterUtils } from './nodes/shader/GlowOuterUtils';
import { GraphicsBloomUtils } from './nodes/shader/GraphicsBloomUtils';
import { TextInput } from './nodes/TextInput';
import { CameraUtils } from './nodes/utils/CameraUtils';
import { NodeUtils } from './nodes/utils/NodeUtils';
import { Wnd } from './nodes/wnd/Wnd';
import { ITimer } from './timer/ITimer';
import { Timer } from './timer/Timer';
import { assign } from './utils/assign';

/**
 * Paths in this list of constants carry no extension: the node constructors and `Loader.loadRes`
 * get them as they are, while calls of `Loader.load` append `.png` themselves.
 */
const LOGO = 'images/hello/logo';
const BUTTON = 'images/common/btn/green';
const INK = 0x5a2f2f;
const BAR = 'images/common/bar/green';

/** A sheet of captioned nodes in two columns. */
class Sheet extends Wnd {
  /**
   * Starts with height 0 and grows with each `put`, so it reaches just as far down as there are
   * rows.
   */
  private readonly ground = new Image9('images/common/bg/dialog', 700, 0);
  private count = 0;

  /**
   * The ground goes in at order 0 before `fill` runs, and `put` adds its places at order 1, so
   * nodes and captions lie above it.
   */
  override init(fill: (sheet: Sheet) => unknown): void {
    this.width = 700;
    this.height = 1150;
    this.addChildAtOrder(this.ground, 0);
    fill(this);
  }

  /**
   * Every sample opens this same class and differs only in its `fill` function.
   */
  override isSingle(): boolean {
    return false;
  }

  /**
   * Gives the node the next slot and returns it, so that callers can go on setting it up in the
   * same expression. The node hangs in a place of its own: its x and y are offsets within the
   * slot, and changing them leaves the caption where it is.
   */
  put<T extends SceneNode>(caption: string, node: T): T {
    const place = new SceneNode();
    // Reads `count` before the next line raises it. The first node gets x -165 and y 430, the
    // second 165 and 430, the third -165 and 220.
    place.x = this.count % 2 ? 165 : -165;
    place.y = 430 - Math.floor(this.count++ / 2) * 210;
    this.ground.height = 80 + Math.ceil(this.count / 2) * 210;
    // Keeps y plus half the height at 575, half of the sheet's 1150, while the ground grows. One
    // row gives height 290 and y 430, two rows give 500 and 325.
    this.ground.y = (this.height - this.ground.height) / 2;
    this.addChildAtOrder(place, 1);
    place.addChild(node);
    const text = new SceneNode();
    text.add(TextLabel, { text: caption, size: 22 });
    // The same colour as INK, since 0x5a is 90 and 0x2f is 47; change both to keep them equal.
    text.color = new Color(90, 47, 47);
    text.y = -90;
    place.addChild(text);
    return node;
  }
}

/**
 * Nothing is built here: `fill` is only wrapped in a function that opens a sheet when it is
 * called.
 */
const sheet = (name: string, fill: (sheet: Sheet) => unknown): void => sample(`api/${name}`, () => Sheet.open(fill));

sheet('pictures', (on) => {
  on.put('MyImage', new MyImage(LOGO));
  MyImage.setSpriteGray(on.put('setSpriteGray', new MyImage(BUTTON)));
  on.put('Image9', new Image9(BUTTON, 280, 120));
  on.put('SimpleColorNode', new SimpleColorNode(200, 100, 0xe9653c));
});

sheet('buttons and fields', (on) => {
  const PRESSED = 'images/common/btn/yellow';
  // Only a field higher than the default 64 passes true as its last argument, here the one of 120.
  const field = (caption: string, height = 64): TextInput =>
    on.put(caption, new TextInput('images/common/bg/dark', 280, height, 14, 8, height > 64));
  Button.addDefaultListener(on.put('any node', new MyImage(LOGO)));
  on.put('ColorButton', new ColorButton(BUTTON));
  on.put('ScaleButton', new ScaleButton(BUTTON, 1.1));
  // The slot is taken when the callback runs, not at this line. If that is after the four fields,
  // the button is the eighth node and stands at x 165 and y -200.
  Loader.load(`${PRESSED}.png`, () => on.put('SpriteButton', new SpriteButton(BUTTON, PRESSED)), null, on);
  field('TextInput').setPlaceHolderText('请输入昵称');
  field('password').setInputFlag('password').setText('xingji');
  field('numbers').setInputMode('numeric').setText('2048');
  field('several lines', 120).setText('欢迎加入本馆！每天记得签到领取奖励。');
});

sheet('labels and grids', (on) => {
  on.put('Label', new Label('星际武馆', INK, 40));
  on.put('outline', new Label('星际武馆', 0xffd35a, 40, Label.LabelStroke));
  assign(on.put('bold and italic', new Label('星际武馆', INK, 40)), { bold: true, italic: true });
  on.put('underline', new Label('用户协议', 0x2f7fd8, 40)).underline = true;
  const grid = (caption: string): Grid => {
    const numbers = on.put(caption, new Grid());
    // Seven cells of 56 by 36 add up to 392 across or 252 down, more than the width of 280 and the
    // height of 130 set below, so one row or column cannot hold them.
    for (let i = 0; i < 7; i++) numbers.addItem(new Image9('images/common/bg/dark', 56, 36).addChildAtOrder(new Label(`${i + 1}`), 1));
    return numbers;
  };
  grid('Grid').setWidth(280);
  // The value comes first and the index second: here `Right` for index 1, and two lines on the
  // value 1 for index 0, the first row.
  grid('to the right').setWidth(280).alignRows.setV(E_GridAlignX.Right, 1);
  grid('in columns').setHeight(130).mainAlign = 1;
  grid('first row reversed').setWidth(280).directions.setV(1, 0);
});

sheet('batches', (on) => {
  const icons = ['coin', 'diamond', 'gift', 'lock', 'share', 'star', 'up', 'video', 'vip'];
  const row = on.put('MultiSprite: its slot', new SceneNode());
  icons.forEach((name, i) => {
    // Five icons to a row, 58 apart: x runs from -116 to 116 for the first five, and from -116 to
    // 58 for the other four.
    const icon = assign(new SceneNode(), { x: ((i % 5) - 2) * 58, y: i < 5 ? 45 : -25, width: 44, height: 44 });
    const sprite = icon.add(MultiSprite);
    const slot = new Label('', INK, 20).pos(0, -33);
    icon.addChild(slot);
    row.addChild(icon);
    Loader.loadDynamicSprite(icon, `images/common/icon/${name}`);
    // Reads the slot anew on each tick, so a change after the picture has loaded shows up without
    // any event.
    ITimer.frameLoop(1, icon, () => (slot.text = `${sprite.textureIdx}`));
  });
  const list = on.put('a list in layers', assign(new SceneNode(), { width: 280, height: 140 }));
  list.add(ScrollView);
  // The template of the list. `draw` finds the picture in each copy by the name `icon`, so the two
  // must be changed together.
  const cell = new Image9('images/common/bg/dark', 66, 66).addChildAtOrder(
    assign(new MyImage(), { name: 'icon', width: 44, height: 44 }),
    1,
  );
  on.addChild(cell);
  const draw = (copy: SceneNode, name: string): void => Loader.loadDynamicSprite(copy.child('icon'), `images/common/icon/${name}`);
  // Copies take over the picture that their template shows.
  const show = (): unknown => ScrollViewUtils.showItems(list, cell, icons, draw, { cellDx: 4, cellDy: 4, useLayerBatch: true });
  // The list is built only after the template has its picture. The sheet may have been closed by
  // then, hence the check of `isValid`.
  Loader.loadDynamicSprite(cell, 'images/common/bg/dark', () => on.isValid && show());
});

sheet('bars', (on) => {
  const bars = [
    on.put('Bar', new Bar(BAR, 240, 24)),
    on.put('Bar from the right', new Bar(BAR, 240, 24, false, true)),
    on.put('portrait Bar', new Bar(BAR, 24, 120, true)),
    on.put('SimpleBar', new SimpleBar('images/common/bar/bg', BAR)),
    ...(['horizontal', 'vertical', 'filled'] as const).map((mode) => on.put(`${mode} ProgressBar`, new ProgressBar(LOGO, 0, 0, 0, mode))),
  ];
  // One value for all seven, so that their ways of filling can be compared.
  for (const bar of bars) bar.value = 0.6;
});

sheet('masks', (on) => {
  const masked = (caption: string, draw: (mask: MyMask) => void): void => draw(on.put(caption, new MyImage(LOGO)).add(MyMask));
  masked('circle', (mask) => mask.addCircle(50, 50, 40));
  masked('ellipse and rectangle', (mask) => {
    mask.addCircle(50, 75, 50, 20);
    mask.addRect(50, 30, 60, 20, 20);
  });
  // The index picks y, which gives the corners (-50, -50), (50, -50) and (0, 50) of a triangle.
  masked('polygon', (mask) => mask.addPolygon([-50, 50, 0].map((x, i) => ({ x, y: i === 2 ? 50 : -50 }))));
  masked('inverted', (mask) => {
    mask.inverted = true;
    mask.addCircle(50, 50, 30);
  });
  const smooth = on.put('ComColorMaskComponent', new Image9(BUTTON, 280, 120));
  smooth.add(Mask, { shape: 'ellipse' });
  smooth.add(ComColorMaskComponent);
});

sheet('animations', (on) => {
  // A failed load gives no `ani` and takes no slot. As slots are given out in the callback, the
  // order on the sheet follows the loading, not these calls.
  const add = (caption: string, type: E_AniPlayType, yoyo = false): void =>
    Ani.createAsync('ui/guild_waving_flag', 'guild_waving_flag', (ani) => ani && on.put(caption, ani), on, type, 200, yoyo);
  add('Ani', E_AniPlayType.Loop);
  add('there and back', E_AniPlayType.Loop, true);
  const horn = on.put('ComPlayHorn', new SceneNode());
  for (const [name, path] of [
    ['xh_02', LOGO],
    ['xh_03', 'images/common/bar/bg'],
  ]) {
    const part = new MyImage(path);
    part.name = name;
    horn.addChild(part);
  }
  // Attached last, when both named children are already in place.
  horn.add(ComPlayHorn);
});

sheet('skeletons', (on) => {
  for (const action of ['Stand', 'Idle', 'Walk', 'Run', 'Attack1', 'Attack2', 'Skill1', 'Skill2'])
    Skeleton.createAsync(
      'heros/sunwukong/Sunwukong',
      (hero) => {
        // Leaving before `put` means that a failed load leaves no empty slot with a caption.
        if (!hero) return;
        on.put(action, hero).y = -75;
        hero.scale = 0.5;
        hero.play(action);
      },
      on,
    );
});

sheet('effects', (on) => {
  const [gray, white, kept] = ['grey', 'white', 'kept in a grey one'].map((caption) => on.put(caption, new MyImage(LOGO)));
  gray.gray = white.flashingWhite = true;
  const inner = new MyImage(BUTTON);
  // `inner` becomes a child of the grey `kept` and is marked to stay coloured inside it.
  inner.keepUnGray = kept.gray = true;
  kept.addChild(inner);
  FlashLightUtils.show(on.put('light band', new MyImage(LOGO)), null, 60, 0.2, 1000, -1, 200);
  GlowOuterUtils.show(on.put('glow', new MyImage(BUTTON)), new Color(230, 130, 40), 0.1, 0.8, true, 700, 0.1, 0.15);
  const drawing = on.put('shining line', new SceneNode()).add(Drawing, { lineWidth: 16, strokeColor: new Color(80, 160, 230) });
  for (const [x, y] of [
    [-100, -30],
    [-30, 40],
    [30, -40],
    [100, 30],
  ])
    drawing.lineTo(x, y);
  drawing.stroke();
  GraphicsBloomUtils.show(drawing);
});

sheet('camera picture', (on) => {
  const eye = new SceneNode();
  // Two numbers tie this sample together: depth -2 is passed again to `createRenderSprite`, and
  // group 1 is the `groupIndex` of the picture to be seen.
  eye.add(Camera, { depth: -2, groups: [1] });
  on.addChild(eye);
  const seen = new MyImage(LOGO);
  seen.groupIndex = 1;
  seen.scale = 6;
  on.addChild(seen);
  const shown = CameraUtils.createRenderSprite(-2)?.node;
  if (!shown) return;
  // Multiplies instead of assigning, so that the proportions and signs already set on the node
  // remain.
  shown.scaleX *= 0.1;
  shown.scaleY *= 0.1;
  on.put('what a camera sees', shown);
});

function addPrefab(place: SceneNode, path: string, done?: (node: SceneNode) => void): void {
  Loader.loadRes(`prefabs/${path}`, 'prefab', (_error, prefab) => {
    // The error is not looked at, as a failed load brings no `Prefab` and ends here too. The place
    // may also have been destroyed during the load.
    if (!(prefab instanceof Prefab) || !place.isValid) return;
    const node = NodeUtils.instantiate(prefab);
    place.addChild(node);
    done?.(node);
  });
}

/** Leads the node along a loop and tells how far it moved. */
function fly(node: SceneNode, width: number, moved?: (dx: number, dy: number) => void): void {
  let angle = 0;
  ITimer.frameLoop(1, node, () => {
    angle += 0.05;
    // The old position is read before the new one is set, so `moved` gets the step of this tick. x
    // swings once between plus and minus `width` while y swings twice between 60 and -60, a figure
    // of eight that takes about 126 ticks.
    const { x, y } = node;
    node.x = width * Math.cos(angle);
    node.y = 60 * Math.sin(angle * 2);
    moved?.(node.x - x, node.y - y);
  });
}

class Bolt extends LightningNode {
  protected readonly lifeTime = 60_000;
  protected readonly minImageIndex = 1;
  protected readonly maxImgIndex = 4;

  protected getImgUrl(index: number): string {
    // The space and the brackets belong to the resource name: index 1 gives `lightning (1)`.
    return `images/battle/skill/lightning/lightning (${index})`;
  }
}

sheet('moving drawings', (on) => {
  // The slot is taken at once and the prefab comes into it later, so the order on the sheet does
  // not depend on loading.
  addPrefab(on.put('MotionTrail', new SceneNode()), 'battle/qin_shi_huang_trail', (trail) => fly(trail, 110));
  const bolt = on.put('LightningNode', new Bolt(Timer.sysTimer));
  bolt.x = -130;
  bolt.scaleY = 0.2;
  bolt.setLengthRadian(0.2, 270);
  bolt.initComplete();
  const dragon = new MyImage();
  // Added without a slot, because its loop of 220 to either side is wider than a column.
  on.addChildAtOrder(dragon, 1);
  Loader.loadDynamicSprite(dragon, 'images/battle/hero/guan_yu/dragon_all_small', () => {
    const mesh = dragon.add(CurveSpriteMesh);
    // Must come before `fly`, whose ticks call `updateInflection` on this mesh.
    mesh.init(16);
    fly(dragon, 220, (dx, dy) => mesh.updateInflection(dx, dy));
  });
});

sheet('charts and cuts', (on) => {
  const attributes = new SceneNode();
  attributes.y = -150;
  on.addChildAtOrder(attributes, 1);
  addPrefab(attributes, 'samples/attributes');
  const pieces = on.put('RectCutSprite', new SceneNode());
  Loader.loadRes(LOGO, 'frame', () => {
    const cut = new RectCut(Loader.getTextureAsset(LOGO));
    // Ends are given as fractions of the picture. This line runs from side to side and the next
    // from edge to edge the other way; they cross near (0.47, 0.43) and so make four pieces.
    cut.addLineSegment({ x: 0, y: 0.2 }, { x: 1, y: 0.7 });
    cut.addLineSegment({ x: 0.6, y: 0 }, { x: 0.3, y: 1 });
    cut.getPolygons().forEach((_, i) => {
      const piece = new RectCutSprite(cut, i);
      // Lays the pieces out two by two: 0 and 1 at y 30, 2 and 3 at y -30, even ones on the left.
      piece.x = i % 2 ? 50 : -50;
      piece.y = i < 2 ? 30 : -30;
      pieces.addChild(piece);
    });
    // The offset of -60 is half of the 120 passed as size, which centres the drawing in its slot.
    cut.drawForTest(on.put('drawForTest', assign(new SceneNode(), { x: -60, y: -60 })).add(Drawing, { lineWidth: 3 }), 120);
    // Comes last, since the pieces and the test drawing are all made from `cut`.
    cut.destroy();
  });
});

sheet('marked-up text', (on) => {
  // The parts are joined without separators, so line breaks come only from `newRow` and the `\n`
  // in the text itself.
  const text = [
    Html.setAlign(Html.newRow(Html.setString('活动公告', 0xe9653c, 34)), 'center'),
    `集齐${Html.getImage('images/common/icon/diamond', 36)}与${Html.getImage('images/common/icon/star', 36)}，`,
    `即可邀请${Html.setColor('齐天大圣', 0x3f9a2c)}到馆！每天都有${Html.setStroke(Html.setColor('惊喜', 0xffffff), 4, 0xd8392b)}等着您，记得按时来领取。`,
    Html.setAlign(`\n${Html.newRow(Html.getSkeleton('heros/sunwukong/Sunwukong', 'Idle', 220, 300))}`, 'center'),
    Html.setAlign(Html.newRow(Html.setFontSize('活动截止到本周日', 20)), 'right'),
  ];
  const show = (): void => {
    const html = new Html(text.join(''), INK, 28, 560);
    // Half of the width 560, which centres the text and leaves 70 on each side of the sheet's 700.
    html.x = -280;
    on.addChildAtOrder(html, 1);
  };
  // The text names both icons, so it is laid out only after they have been loaded.
  Loader.load(['images/common/icon/diamond.png', 'images/common/icon/star.png'], show, null, on);
});
