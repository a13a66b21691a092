import { type SceneNode, WebFrame } from '../../engine';
import { WndPaper } from '../com/WndPaper';

/** A page of the web, shut off from the game. It does not learn where it is shown. */
export class WndWebView extends WndPaper {
  protected override readonly layout = 'ui/com/wnd_web_view';
  private webUrl = '';

  override init(url = ''): void {
    // The address may come from a server.
    if (/^https?:\/\//i.test(url)) this.webUrl = url;
    super.init();
  }

  override initPrefabUI(node: SceneNode): void {
    super.initPrefabUI(node);
    (node.get(WebFrame) ?? node.add(WebFrame)).url = this.webUrl;
  }
}
