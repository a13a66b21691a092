/*
 * Shows a page while the component is shown and has an address: showing it or changing `url`
 * closes what was open and starts anew, and hiding closes it.
 */
import { registerComponent, type SettingKind } from '../core/settings';
import { platform } from '../platform/platform';
import { PageElement } from './PageElement';
import { watched } from './watched';

/** Shows a web page over its node, shut off from the game. */
export class WebFrame extends PageElement {
  static override settings: Readonly<Record<string, SettingKind>> = { url: 'text' };

  declare url: string;

  override onShow(): void {
    this.showPage();
  }

  override onHide(): void {
    this.close();
  }

  showPage(): void {
    this.close();
    // An address set while hidden opens nothing yet; `onShow` comes back here for it.
    if (this.isShown && this.url) this.open(platform.surface.webFrame(this.url, () => {}));
  }
}

watched(WebFrame, { url: '' }, (frame) => frame.showPage());
registerComponent('WebFrame', WebFrame, { word: 'web', main: 'url' });
