// Entries whose feature has just opened fly to their place.
import { FlashLightUtils } from '../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { assign } from '../../api/utils/assign';
import { CDUnlockFeature } from '../../data/excel';
import { animate, Layout, PressButton, type SceneNode } from '../../engine';
import type { E_GameFeature } from '../../shared/enums';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';

/** The root of the controls, under this name in the window. */
export const HUD_ROOT = 'mansion_ui_node';

/** 0: the entry has its place, 1: its sign has taken off, 2: it has landed. */
export type FlyPhase = 0 | 1 | 2;

/** What it is called, and what it is for. */
export const captionOf = (feature: E_GameFeature, name: string): string => `${name}：${CDUnlockFeature.getData(feature)?.text ?? ''}`;

/** Presents the button's sign under the caption, then lets it fly to the button, or to a part of it. */
export function showFlyButton(
  button: SceneNode,
  caption: string | null,
  progress: (phase: FlyPhase) => unknown = () => {},
  target: SceneNode = button,
): void {
  const { width, height, opacity } = button;
  const layout = button.parent?.get(Layout);
  const [press] = NodeUtils.getComponentBFS(button, PressButton);
  const root = NodeUtils.getChildByName(WndMgr.getNodeWnd(button), HUD_ROOT);
  if (!root) return;
  button.active = true;
  button.opacity = 0;
  if (press) press.enabled = false;
  // The row opens up for it.
  if (layout?.resize === 'container' && layout.direction === 'row') button.width = 0;
  else if (layout?.resize === 'container') button.height = 0;
  layout?.apply();
  progress(0);
  const ms = FeatureUnLockUtils.addFlyIconTo(
    root,
    button,
    caption,
    0,
    (phase) => {
      if (!button.isValid) return;
      if (phase === 0) {
        animate(button, [{ to: { width, height }, in: ms / 1000 }]);
        progress(1);
        return;
      }
      assign(button, { opacity, width, height });
      if (press) press.enabled = true;
      FlashLightUtils.show(button, null, 45, 0.2, 1000, 2, 200);
      progress(2);
    },
    target,
  );
}
