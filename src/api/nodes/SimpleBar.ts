// A progress bar on a background of its width. Both pictures should be loaded before.
import { MyImage } from './MyImage';
import { ProgressBar } from './ProgressBar';

export class SimpleBar extends MyImage {
  private readonly bar: ProgressBar;

  constructor(backgroundPath: string, barPath: string) {
    super(backgroundPath);
    this.bar = new ProgressBar(barPath);
    this.addChildAtOrder(this.bar, 1);
    if (this.bar.width && this.bar.width !== this.width) this.bar.scaleX = this.width / this.bar.width;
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
