// A picture that changes its size while the player presses it.
import { Button } from './Button';

export class ScaleButton extends Button {
  constructor(path: string, zoom?: number) {
    super(path);
    this.sysButton.transition = 'scale';
    if (zoom) this.sysButton.zoom = zoom;
  }
}
