// A progress bar on a background of its width.
import { MyImage } from './MyImage';
import { ProgressBar } from './ProgressBar';

/**
 * The scale is worked out once, in the constructor.
 */
export class SimpleBar extends MyImage {
  private readonly bar: ProgressBar;

  constructor(backgroundPath: string, barPath: string) {
    super(backgroundPath);
    this.bar = new ProgressBar(barPath);
    this.addChildAtOrder(this.bar, 1);
    const [full, own] = [backgroundPath, barPath].map((path) => MyImage.getSpriteSize(path).width);
    // The bar is stretched, not resized: a background 300 wide over a bar of 100 gives 3. A width
    // of 0 on either side leaves the scale as it is.
    if (full && own) this.bar.scaleX = full / own;
  }

  getBar(): ProgressBar {
    return this.bar;
  }

  get value(): number {
    return this.bar.value;
  }

  set value(value: number) {
    this.bar.value = value;
  }
}
