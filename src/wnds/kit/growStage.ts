// Tall displays have room for more than empty floor.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Align, type SceneNode } from '../../engine';

const MOST = 1.4;

/** The stage at the top grows with the display, and what is aligned below it moves down as far. */
export function growStage(stage: SceneNode, ...below: readonly SceneNode[]): void {
  const { parent } = stage;
  if (!parent) return;
  NodeUtils.updateAlignment2(parent);
  const scale = MathUtils.clamp(parent.height / WndMgr.designHeight, 1, MOST);
  stage.scale = scale;
  for (const node of [stage, ...below]) {
    const align = node.get(Align);
    if (align && node !== stage) align.top = (align.top ?? 0) + stage.height * (scale - 1);
    NodeUtils.updateAlignment2(node);
  }
}

/** What stands in a stage between two edges of the display grows with the room around it, as far as it finds room at its sides. */
export function growFigure(figure: SceneNode): void {
  const { parent } = figure;
  if (!parent) return;
  NodeUtils.updateAlignment2(parent);
  const usual = parent.height - (WndMgr.sh - WndMgr.designHeight);
  figure.scale = MathUtils.clamp(parent.height / usual, 1, Math.min(MOST, parent.width / figure.width));
}

/** Of what a tall display has more, half goes to the room above a sheet that reaches down to the edge. */
export function lowerSheet(sheet: SceneNode): void {
  const align = sheet.get(Align);
  if (align) align.top = (align.top ?? 0) + Math.max(0, WndMgr.sh - WndMgr.designHeight) / 2;
}
