// A picture that another one replaces while the player presses it. Only pictures that are loaded take part.
import { E_AsyncEvent } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { Loader } from '../../io/Loader';
import { assign } from '../../utils/assign';
import { Button } from './Button';

export class SpriteButton extends Button {
  constructor(path: string, pressed?: string, hover?: string, disabled?: string) {
    super(path);
    const { sysButton, sysImage } = this;
    assign(sysButton, {
      transition: 'sprite',
      normalFrame: sysImage.frame,
      pressedFrame: Loader.getTextureAsset(pressed, true),
      hoverFrame: Loader.getTextureAsset(hover, true),
      disabledFrame: Loader.getTextureAsset(disabled, true),
    });
    // The button's own picture may still be on its way.
    IAsync.on(E_AsyncEvent.MyImageLoadComplete, this, (image) => {
      if (image === this) sysButton.normalFrame = sysImage.frame;
    });
  }
}
