// Pictures as large as the screen. A table tells their sizes beforehand, so that a screen is laid out before they are there.
import { type SceneNode, SpriteFrame, type Texture } from '../../../engine';
import { type ImageSize, readImageSizes } from '../../io/imageSizes';
import { Loader } from '../../io/Loader';
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';

export interface Size {
  width: number;
  height: number;
}

const sizes = new Map<string, ImageSize>();
/** The frames that wait for their picture; those whose load failed are filled by the next one. */
const waiting = new Map<string, { frame: SpriteFrame; isLoading: boolean }>();

export class BigImage {
  /** Of the picture whose size was asked for last: 0 for ".png", 1 for ".jpg", -1 for an unknown one. */
  static ImageType = -1;

  static get bigImageUrlPrev(): string {
    return `${ApiUtils.BigImgVersion}bg/`;
  }

  /** Reads the table of sizes. */
  static init(): void {
    Loader.findBigImage = find;
    if (sizes.size) return;
    const take = (data: ArrayBuffer | null): void => {
      if (data) readImageSizes(data, (name, size) => sizes.set(BigImage.getFullUrl(name), size));
    };
    Loader.load(`${BigImage.bigImageUrlPrev}imgsizes.bin`, take, 'bytes');
  }

  static getFullUrl(path: string): string {
    const full = path.includes('bg/') ? path : `bg/${path}`;
    return full.includes(ApiUtils.BigImgVersion) ? full : ApiUtils.BigImgVersion + full;
  }

  /** The size in the table, 0 for an unknown picture. The ending may be missing. */
  static getDefaultSize(path: string, out: Size = { width: 0, height: 0 }): Size {
    const full = BigImage.getFullUrl(path);
    const name = [full, `${full}.png`, `${full}.jpg`].find((one) => sizes.has(one)) ?? '';
    BigImage.ImageType = name ? Number(!name.includes('.png')) : -1;
    [out.width, out.height] = sizes.get(name) ?? [0, 0];
    return out;
  }

  static setDefaultSize(node: SceneNode, path: string): void {
    if (BigImage.isExist(path)) BigImage.getDefaultSize(path, node);
  }

  static isExist(path: string | null | undefined): boolean {
    const { width, height } = path ? BigImage.getDefaultSize(path) : { width: 0, height: 0 };
    return width > 0 && height > 0;
  }

  /** The picture's frame, with its size at once and the picture when it has loaded; `done` hears of that. */
  static preload(path: string, done?: ((ok: boolean) => unknown) | null): SpriteFrame {
    const full = BigImage.getFullUrl(path);
    const loaded = Loader.getRes(full);
    if (loaded instanceof SpriteFrame) return loaded;
    const one = waiting.get(full) ?? { frame: new SpriteFrame(), isLoading: false };
    const { frame } = one;
    if (one.isLoading) return frame;
    one.isLoading = true;
    waiting.set(full, one);
    const { width, height } = BigImage.getDefaultSize(path);
    assign(frame, { fullWidth: width, fullHeight: height });
    const take = (texture: Texture | null): void => {
      one.isLoading = false;
      if (texture) {
        frame.texture = texture;
        // When nobody refers to the picture any more, the next one who asks for it loads it anew.
        texture.onFree.push(() => frame.free());
        waiting.delete(full);
        Loader.addLoadedRes(full, frame);
      }
      done?.(!!texture);
    };
    Loader.load(full, take, 'texture');
    return frame;
  }
}

function find(path: string): SpriteFrame | null {
  const loaded = Loader.getRes(BigImage.getFullUrl(path));
  if (loaded instanceof SpriteFrame) return loaded;
  return BigImage.isExist(path) ? BigImage.preload(path) : null;
}
