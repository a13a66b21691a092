// Tall displays have room for more than empty floor.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { Align, display, type SceneNode } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';

const MOST = 1.4;

/** At once, and whenever the display has changed its size. */
export function fitted(node: SceneNode, arrange: () => void): void {
  arrange();
  node.once(E_SyncEvent.NodeDestroy, display.onResize.add(arrange));
}

/** Lowers what is aligned to the top by so much, in place of what it was lowered by before. */
function lower(node: SceneNode): (by: number) => void {
  const align = node.get(Align);
  const top = align?.top ?? 0;
  return (by) => {
    if (align) align.top = top + by;
    NodeUtils.updateAlignment2(node);
  };
}

/** The stage at the top grows with the display, and what is aligned below it moves down as far. */
export function growStage(stage: SceneNode, ...below: readonly SceneNode[]): void {
  const { parent } = stage;
  if (!parent) return;
  const lowered = below.map(lower);
  fitted(stage, () => {
    NodeUtils.updateAlignment2(parent);
    stage.scale = MathUtils.clamp(parent.height / WndMgr.designHeight, 1, MOST);
    NodeUtils.updateAlignment2(stage);
    for (const move of lowered) move(stage.height * (stage.scale - 1));
  });
}

/** What stands in a stage between two edges of the display grows with the room around it, as far as it finds room at its sides. */
export function growFigure(figure: SceneNode): void {
  const { parent } = figure;
  if (!parent) return;
  fitted(figure, () => {
    NodeUtils.updateAlignment2(parent);
    const usual = parent.height - (WndMgr.sh - WndMgr.designHeight);
    figure.scale = MathUtils.clamp(parent.height / usual, 1, Math.min(MOST, parent.width / figure.width));
  });
}

/** Of what a tall display has more, half goes to the room above a sheet that reaches down to the edge. */
export function lowerSheet(sheet: SceneNode): void {
  const move = lower(sheet);
  fitted(sheet, () => move(Math.max(0, WndMgr.sh - WndMgr.designHeight) / 2));
}

/**
 * What stands over a sheet at the lower edge fills the room that it leaves. The result is called when the sheet has become higher or
 * lower, or something beside the figure leaves it less.
 */
export function growOver(figure: SceneNode, sheet: SceneNode): (most?: number) => void {
  const scene = figure.parent;
  const align = scene?.get(Align);
  let limit = MOST;
  const arrange = (): void => {
    if (!scene || !align) return;
    align.bottom = (sheet.get(Align)?.bottom ?? 0) + sheet.height;
    NodeUtils.updateAlignment2(scene);
    figure.scale = Math.min(scene.height / figure.height, limit);
  };
  fitted(figure, arrange);
  return (most = MOST) => {
    limit = most;
    arrange();
  };
}
