// For developers: the outer glow, on a card.
import { GlowOuterUtils } from '../../api/nodes/shader/GlowOuterUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Color } from '../../engine';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';

const GLOW = new Color(230, 130, 40);

export class WndTestShader extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('editor/test_shader');
  }

  override initPrefabUI(): void {
    this.click('run', () => GlowOuterUtils.show(this.need('card_tupo'), GLOW, 0.03, 0.8, true, 500, 0.03, 0.07));
  }
}

WndMgr.register(WndTestShader, E_WndPriority.Normal);
