// A node that shows a picture: the base of buttons and bars, and the most common node of all scenes.
import { art, Material, SceneNode, Sprite, SpriteFrame } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import { Loader } from '../io/Loader';
import { MyNode } from './MyNode';
import { BigImage, type Size } from './utils/BigImage';

/** Pictures of the characters whose names cannot be file names, or would differ from another's by case alone. */
const DIGIT_NAMES: Readonly<Record<string, string>> = { '.': 'point', K: 'k', M: 'm', B: 'b', T: 't', b: 'bb' };

export class MyImage extends MyNode {
  private static readonly defaultSpriteSize: Size = { width: 0, height: 0 };
  readonly sysImage = this.add(Sprite);

  /** With `trim` the picture's transparent border does not count. */
  constructor(path?: string | null, trim = false) {
    super();
    this.sysImage.trim = trim;
    this.setSkin(path);
  }

  /** Shows the picture at a path. `MyImageLoadComplete` tells when it, or what stands in for it, is there. */
  setSkin(path: string | null | undefined): void {
    if (!path || this.destroyed) return;
    Loader.loadDynamicSprite(this, path, () => {
      if (this.destroyed) return;
      const { frame, mode } = this.sysImage;
      if (frame && mode === 'sliced') MyImage.init9gg(frame);
      IAsync.dispatch(E_AsyncEvent.MyImageLoadComplete, this, !!frame);
    });
  }

  /** Stretches the middle third only, of this picture and of those that follow. */
  set9ggMode(): void {
    this.sysImage.mode = 'sliced';
    if (this.sysImage.frame) MyImage.init9gg(this.sysImage.frame);
  }

  /** Gives the frame insets of a third. All sprites that show the picture share them. */
  static init9gg(frameOrPath: SpriteFrame | string): void {
    const frame = typeof frameOrPath === 'string' ? Loader.getTextureAsset(frameOrPath, true) : frameOrPath;
    if (!frame) return;
    frame.insetLeft = frame.insetRight = frame.fullWidth / 3;
    frame.insetTop = frame.insetBottom = frame.fullHeight / 3;
  }

  /** Width (0), height (1) or both (2, in an object that the next call uses again); 0 for an unknown picture. */
  static getSpriteSize(path: string, which: 0 | 1): number;
  static getSpriteSize(path: string, which: 2): Size;
  /** Fills the size, also for big pictures that are still to come. */
  static getSpriteSize(path: string, out?: Size): Size;
  static getSpriteSize(path: string, which: 0 | 1 | 2 | Size = { width: 0, height: 0 }): Size | number {
    const asked = typeof which === 'number';
    const frame = asked ? Loader.getTextureAsset(path) : Loader.getRes(path);
    const size = asked ? MyImage.defaultSpriteSize : which;
    // Sizes of files are known before they have loaded.
    const known = frame instanceof SpriteFrame ? [frame.fullWidth, frame.fullHeight] : art.get(path)?.size;
    if (known) [size.width, size.height] = known;
    else if (asked) size.width = size.height = 0;
    else BigImage.getDefaultSize(path, size);
    return which === 0 ? size.width : which === 1 ? size.height : size;
  }

  /** A number as a row of pictures around its middle, one for each character. */
  static createWithBigNumString(text: string, prefix: string, gap = 2): MyNode {
    const row = new MyNode();
    for (const character of text) {
      const path = prefix + (DIGIT_NAMES[character] ?? character);
      const image = new MyImage(path);
      const { width, height } = MyImage.getSpriteSize(path);
      image.anchorX = image.anchorY = 0;
      if (row.width > 0) row.width += gap;
      image.x = row.width;
      row.width += width;
      row.height = Math.max(row.height, height);
      row.addChildAtOrder(image, 1);
    }
    for (const image of row.children) {
      image.x -= row.width / 2;
      image.y = -row.height / 2;
    }
    return row;
  }

  /** Greys a sprite, or all sprites from a node down. */
  static setSpriteGray(target: SceneNode | Sprite | null | undefined, gray = true): void {
    if (target instanceof Sprite) target.material = Material.named(gray ? '2d-gray-sprite' : '2d-sprite');
    if (!(target instanceof SceneNode)) return;
    for (const one of target.components) if (one instanceof Sprite) MyImage.setSpriteGray(one, gray);
    for (const child of target.children) MyImage.setSpriteGray(child, gray);
  }
}
