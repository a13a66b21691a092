// A rectangle of one translucent colour, as large as the screen unless told otherwise: dims what lies beneath.
import { Color, Drawing, SceneNode } from '../../engine';
import { ITimer } from '../timer/ITimer';
import { ApiUtils } from '../utils/ApiUtils';
import { WndMgr } from './wnd/WndMgr';

export class SimpleColorNode extends SceneNode {
  constructor(width = WndMgr.sw, height = WndMgr.sh, color: Color | number = 0, alpha = 0.5) {
    super();
    this.width = width;
    this.height = height;
    const { r, g, b } = typeof color === 'number' ? ApiUtils.rgba(color) : color;
    const drawing = this.add(Drawing, { fillColor: new Color(r, g, b, 255 * alpha) });
    // At the end of the frame code has set the anchor.
    ITimer.callLater(this, () => {
      drawing.rect(-width * this.anchorX, -height * this.anchorY, width, height);
      drawing.fill();
    });
  }
}
