// A picture that is tinted while the player presses it. Colours are 0xRRGGBB; 0 stands for the usual one.
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { Button } from './Button';

const WHITE = 0xffffff;

export class ColorButton extends Button {
  constructor(path: string, pressed = 0, normal = 0, hover = 0, disabled = 0) {
    super(path);
    assign(this.sysButton, {
      transition: 'color',
      pressedColor: ApiUtils.rgba(pressed || 0x6d6969),
      normalColor: ApiUtils.rgba(normal || WHITE),
      hoverColor: ApiUtils.rgba(hover || 0xd5d5d5),
      disabledColor: ApiUtils.rgba(disabled || WHITE),
    });
  }
}
