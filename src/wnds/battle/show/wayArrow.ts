// An arrow at the edge of the screen, towards something that is out of view.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';
import { E_BDWorldEvent } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { withPrefab } from './pins';

/** Room for what lies along the edges. The portrait of whom the player frees reaches down the farthest. */
const SIDE = 68;
const TOP = 390;
const BOTTOM = 100;

type Place = { readonly x: number; readonly y: number };

/** For the rest of the battle. The icon tells what lies there. */
export function pointTo(layer: BattleLogicLayer, find: () => Place | null | undefined, icon?: string): void {
  const { world } = layer;
  withPrefab(layer, 'battle/drop_box_direction_tip', null, (arrow) => {
    const answer: SceneNode[] = [];
    world.dispatch(E_BDWorldEvent.GetBattleUINode, answer);
    if (!answer.length) {
      arrow.destroy();
      return;
    }
    answer[0].addChild(arrow, 1);
    if (icon) Loader.loadDynamicSprite(NodeUtils.need(arrow, 'icon'), icon);
    const point = (): void => {
      const place = find();
      const dx = (place?.x ?? 0) - world.viewCenterX;
      const dy = (place?.y ?? 0) - world.viewCenterY;
      arrow.active = !!place && (Math.abs(dx) > world.halfViewWidth + arrow.width || Math.abs(dy) > world.halfViewHeight + arrow.width);
      if (!arrow.active) return;
      const across = (WndMgr.sw / 2 - SIDE) / Math.abs(dx);
      const up = (dy > 0 ? WndMgr.sh / 2 - TOP : WndMgr.sh / 2 - BOTTOM) / Math.abs(dy);
      const share = Math.min(across, up);
      arrow.x = dx * share;
      arrow.y = dy * share;
      arrow.children[0].angle = (Math.atan2(dy, dx) * 180) / Math.PI;
    };
    point();
    ITimer.frameLoop(1, arrow, point, null, layer.worldTimer);
  });
}
