// A cell on the board: shows what it is and how far its area has come, bounces under the piece, and explains itself on a tap.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import type { SMGBlock } from '../../data/struct_monopoly';
import { animate, type Point, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_MiniWorldCellType, E_MiniWorldEvent } from '../../shared/enums';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { MonopolyItemUtils } from './MonopolyItemUtils';
import { tapOnBoard } from './tapOnBoard';

/** Asks the board to explain a cell. */
export const EVENT_Show_Block_Pop = 'EVENT_Show_Block_Pop';

declare module '../../api/event/events' {
  interface GameEvents {
    [EVENT_Show_Block_Pop]: [cell: SceneNode, kind: E_MiniWorldCellType, param: number];
  }
}

/** The frame of the last tap that a cell has answered. */
let explainedIn = -1;

export class MonopolyBlockShow {
  static addBlock(block: SMGBlock, node: SceneNode): void {
    const kind: E_MiniWorldCellType = block.config?.cellType ?? E_MiniWorldCellType.Park;
    const [param = 0] = block.config?.cellParam ?? [];
    MonopolyItemUtils.showBlockUI(node, param, kind);
    const face = NodeUtils.need(node, 'face');
    // Only the tile is mirrored.
    face.scaleX *= Math.sign(node.scaleX);

    const stars = NodeUtils.need(node, 'star_bg');
    stars.active = kind === E_MiniWorldCellType.DeviceArea;
    if (stars.active) {
      stars.scaleX *= Math.sign(node.scaleX);
      const showLevel = (): void => {
        const level = MonopolyCommonParam.deviceAreaLevelMap.get(param) ?? 0;
        MonopolyItemUtils.showStars(stars, level);
        face.gray = level <= 0;
      };
      IAsync.on(E_AsyncEvent.UpdateBlockStar, node, showLevel);
      showLevel();
    }

    tapOnBoard(node, (place) => {
      // A corner covers a part of the cell before it, and is asked first.
      if (!isOnTile(node, place) || explainedIn === ITimer.getFrame()) return;
      explainedIn = ITimer.getFrame();
      IAsync.dispatch(EVENT_Show_Block_Pop, node, kind, param);
    });
    block.chessboard.on(E_MiniWorldEvent.PopBlock, node, (cellNum) => {
      if (cellNum === block.cellNum) sink(node);
    });
  }
}

/** Tiles are diamonds: the boxes of neighbours overlap. */
function isOnTile(tile: SceneNode, place: Point): boolean {
  const { x, y } = tile.toLocal(place);
  return Math.abs(x) / tile.width + Math.abs(y) / tile.height <= 0.5;
}

const sink = (node: SceneNode): unknown =>
  animate(node, [
    { by: { y: -10 }, in: 0.06 },
    { by: { y: 10 }, in: 0.14, ease: 'backOut' },
  ]);
