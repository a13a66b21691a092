// Tall displays have room for more than empty floor.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Align, type SceneNode } from '../../engine';

const MOST = 1.4;

/** The stage at the top grows with the display, and what is aligned below it moves down as far. */
export function growStage(stage: SceneNode, ...below: readonly SceneNode[]): void {
  const height = stage.parent?.height ?? 0;
  const scale = MathUtils.clamp(height / WndMgr.designHeight, 1, MOST);
  stage.scale = scale;
  for (const node of [stage, ...below]) {
    const align = node.get(Align);
    if (align && node !== stage) align.top = (align.top ?? 0) + stage.height * (scale - 1);
    NodeUtils.updateAlignment2(node);
  }
}
