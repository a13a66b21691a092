// The poison of the battle king: a colour and a pattern of warnings over all that lies outside the circle.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { SBDPtPoisonZone } from '../../../data/struct_battle';
import { Mask, type SceneNode } from '../../../engine';
import { E_BattleZIndex, E_BDWorldEvent } from '../../../shared/enums';
import { fitted } from '../../kit/growStage';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { hear, type View } from './effects';
import { withPrefab } from './pins';

/** Between two warnings. */
const GAP = 150;
/**
 * Added to both sides of the view, so that the colour reaches slightly beyond its edges.
 */
const OVERLAP = 6;

export const ShowPlayType_PoisonZone: View = (layer) =>
  hear(layer, E_BDWorldEvent.PoisonZone_Show, undefined, () => {
    const zone = layer.world.playType.poisonZone;
    if (zone) withPrefab(layer, 'ui/battle_king/poison_zone_warn_bg', null, (area) => follow(layer, zone, area));
  });

/**
 * The area itself is only resized, never moved. Its colour and its pattern are what follow the
 * view.
 */
function follow(layer: BattleLogicLayer, zone: SBDPtPoisonZone, area: SceneNode): void {
  const { world } = layer;
  const [colour, pattern, icon] = ['color_bg', 'icon_bg', 'icon'].map((name) => NodeUtils.need(area, name));
  const mask = area.get(Mask);
  // Uses the longer side so that icons can't overlap in either direction: 60 by 80 gives a step of
  // 230.
  const step = Math.max(icon.width, icon.height) + GAP;
  fitted(pattern, () => strew(pattern, icon, step));
  const update = (): void => {
    const { viewCenterX: x, viewCenterY: y } = world;
    // At radius zero the mask is switched off instead of shrunk, and nothing here switches it on
    // again. Before that the area is as wide as the circle, 600 for a radius of 300.
    if (mask && zone.curRadius <= 0) mask.enabled = false;
    else area.width = area.height = 2 * zone.curRadius;
    colour.x = x;
    colour.y = y;
    colour.width = 2 * world.halfViewWidth + OVERLAP;
    colour.height = 2 * world.halfViewHeight + OVERLAP;
    // In whole steps, so that the pattern seems to lie still.
    pattern.x = Math.floor(x / step) * step - WndMgr.sw;
    // With a step of 200, a centre at 450 or 590 gives 400, and 600 gives 600. The jump is one
    // full step, so each icon lands where its neighbour was.
    pattern.y = Math.floor(y / step) * step - WndMgr.sh;
  };
  layer.layers[E_BattleZIndex.UnderEffect].addChild(area);
  ITimer.frameLoop(1, area, update, null, layer.worldTimer);
  // Sets sizes and places at once, before the first turn of the loop.
  update();
}

/**
 * Clears first, so it can run again without doubling the icons.
 */
function strew(pattern: SceneNode, icon: SceneNode, step: number): void {
  pattern.clearChildren();
  // Covers two screens and two steps more, since rounding down can hold the pattern back by almost
  // a step.
  for (let y = 0; y < 2 * (WndMgr.sh + step); y += step) {
    for (let x = 0; x < 2 * (WndMgr.sw + step); x += step) pattern.addChild(assign(NodeUtils.instantiate(icon), { x, y, active: true }));
  }
}
