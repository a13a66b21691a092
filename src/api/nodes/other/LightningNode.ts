// A bolt that flickers between two places: a row of pictures that change all the time, until its life is over.
import { SceneNode, Sprite, type SpriteFrame } from '../../../engine';
import { ISync } from '../../event/ISync';
import { ITimer } from '../../timer/ITimer';
import type { Timer } from '../../timer/Timer';
import { pixelsOf, SharedAssets } from '../utils/SharedAssets';

/** Raised when a battle ends: lets go of the pictures of all bolts. */
export const EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo = 'EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo';

declare module '../../event/events' {
  interface GameEvents {
    EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo: [];
  }
}

const pictures = new SharedAssets<SpriteFrame>('frame', ({ texture }) => pixelsOf(texture));
ISync.on(EVENT_CLEAN_POOL_IMG_LightningNode_ImgInfo, pictures, () => pictures.release(() => true));

export abstract class LightningNode extends SceneNode {
  /** Milliseconds of the timer. */
  protected abstract readonly lifeTime: number;
  protected readonly swapImgDuration: number = 61.8;
  /** The numbers of the first and the last picture. */
  protected abstract readonly minImageIndex: number;
  protected abstract readonly maxImgIndex: number;
  /** Tells how many pictures a bolt of some length is made of. */
  protected readonly averageImgWidth: number = 215;
  private readonly sprites: Sprite[] = [];
  private swaps = 0;

  constructor(private readonly timer: Timer) {
    super();
  }

  /** Asked anew at each change. */
  protected abstract getImgUrl(index: number): string;

  /** Lays the bolt from the node's position in a direction. */
  setLengthRadian(radian: number, length: number): void {
    const { sprites } = this;
    this.angle = (radian * 180) / Math.PI;
    const count = Math.max(1, Math.round(length / this.averageImgWidth));
    while (sprites.length < count) this.addSprite();
    // A width of 0 would mean the picture's own.
    const width = Math.max(length, 1) / count;
    sprites.forEach(({ node }, i) => {
      node.active = i < count;
      node.x = i * width;
      node.width = width;
    });
  }

  /** Starts its life. */
  initComplete(): void {
    this.swapImages();
    ITimer.loop(this.swapImgDuration, this, this.swapImages, null, this.timer);
    ITimer.once(this.lifeTime, this, this.destroy, null, this.timer);
  }

  private addSprite(): void {
    const node = new SceneNode();
    node.anchorX = 0;
    this.addChild(node);
    this.sprites.push(node.add(Sprite));
  }

  private swapImages(): void {
    const count = this.maxImgIndex - this.minImageIndex + 1;
    this.swaps++;
    this.sprites.forEach((sprite, i) => {
      const path = this.getImgUrl(this.minImageIndex + ((this.swaps + i) % count));
      pictures.load(path, (frame) => (sprite.frame = frame));
    });
  }
}
