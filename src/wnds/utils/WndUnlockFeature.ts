// Presents a new feature by the picture of its button. A tap lets it go.
import { IAsync } from '../../api/event/IAsync';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { Align, animate, type SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { tapAnywhere } from '../kit/closable';
import { fill } from '../kit/fill';
import { RED_POINT_FLAG } from './RedPointUtils';
import { WndUtils } from './WndUtils';

/** A tap meant for the screen beneath does not close it. */
const LEAST_MS = 1000;
const STAR_EVERY_MS = 100;

type TakeIcon = (icon: SceneNode | null) => void;

export class WndUnlockFeature extends PrefabUIWnd {
  private target: SceneNode | null = null;
  private caption: string | null = null;
  private closeCallback: TakeIcon | null = null;

  /** The caption says what the feature is for. The callback takes over the picture; it gets none when there was nothing to show. */
  override init(target: SceneNode, caption: string | null, closeCallback: TakeIcon): void {
    this.target = target;
    this.caption = caption;
    this.closeCallback = closeCallback;
    WndUtils.existWndList.push(this);
    // A tap anywhere closes it.
    WndMgr.fillScreen(this);
    this.loadUIPrefab('ui/com/unlock_feature_show');
  }

  override initPrefabUI(root: SceneNode): void {
    const light = this.need('light_show');
    light.zIndex = 1;
    animate(light, [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
    fill(root, { lock_word: this.caption !== null, purpose: this.caption });
    const since = ITimer.getFrameTime();
    tapAnywhere(this, root, () => ITimer.getFrameTime() - since > LEAST_MS && this.close());
    this.showIcon();

    const star = this.need('star_jllq');
    star.active = false;
    ITimer.loop(STAR_EVERY_MS, star, () => twinkle(star, light));
  }

  private showIcon(): void {
    const { target } = this;
    if (!target?.isValid) return;
    const icon = NodeUtils.instantiate(target);
    assign(icon, { active: true, opacity: 255, x: 0, y: 0, scale: 1 });
    icon.get(Align)?.destroy();
    icon.child(RED_POINT_FLAG)?.destroy();
    const frame = this.need('icon_bg');
    frame.zIndex = 2;
    frame.addChild(icon);
    IAsync.dispatch(E_AsyncEvent.FeatureUnlockFlyNode, target, icon);
  }

  override destroy(): boolean {
    const { closeCallback } = this;
    this.closeCallback = null;
    // With the login everything ends: there is nowhere to fly to.
    if (!WndMgr._inClearProcess) closeCallback?.(this.prefabUINode ? (this.need('icon_bg').children[0] ?? null) : null);
    return super.destroy();
  }
}

WndMgr.register(WndUnlockFeature, E_WndPriority.ImportantTip);

function twinkle(template: SceneNode, light: SceneNode): void {
  const star = NodeUtils.instantiate(template);
  const anywhere = (size: number): number => MathUtils.random(-0.3 * size, 0.3 * size);
  star.active = true;
  star.x = light.x + anywhere(light.width);
  star.y = light.y + anywhere(light.height);
  template.parent?.addChild(star, 5);
  animate(star, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 0.5 }, () => star.destroy()]);
}
