// For developers: the outer glow, on a card.
import { GlowOuterUtils } from '../../api/nodes/shader/GlowOuterUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { Color } from '../../engine';

const GLOW = new Color(230, 130, 40);

export class WndTestShader extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('editor/test_shader');
  }

  override initPrefabUI(): void {
    // The card is looked up at the click, and the glow is requested again with the same settings
    // each time "run" is pressed.
    this.click('run', () => GlowOuterUtils.show(this.need('card_tupo'), GLOW, 0.03, 0.8, true, 500, 0.03, 0.07));
  }
}
