// A picture whose middle third is stretched to any size.
import { MyImage } from './MyImage';

export class Image9 extends MyImage {
  /** Sides that are left out are the picture's own, if it is loaded. */
  constructor(path: string, width = 0, height = 0) {
    super(path);
    this.set9ggMode();
    this.width = width || MyImage.getSpriteSize(path, 0) || 2;
    this.height = height || MyImage.getSpriteSize(path, 1) || 2;
  }
}
