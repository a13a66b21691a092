// The piece of the open board: it hops from cell to cell, and tells the board where it comes to.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import type { SMGBlock, SMGChess, SMGChessboard } from '../../data/struct_monopoly';
import { animate, type Point, Prefab, type SceneNode } from '../../engine';
import { E_AsyncEvent, E_MiniWorldAction, E_MiniWorldEvent } from '../../shared/enums';
import { SDMiniWorld } from '../../shared/server_data/SDMiniWorld';
import { MonopolyBlock } from './MonopolyBlock';
import { MonopolyEffectUtils } from './MonopolyEffectUtils';
import { MonopolyScene } from './MonopolyScene';
import { WndMonopolyBattleMain } from './ui/WndMonopolyBattleMain';

/**
 * One above the tenants' 9999 in the ring and below the smoke at 10001 and the cage at 10002, so
 * the piece is drawn over the heads but behind the bars.
 */
const Z = 10000;
const HOP_SECONDS = 0.2;
const HOP_HEIGHT = 50;

/** Where the piece stands on a cell, in the ring. */
export function standPoint({ showNode, posX, posY }: SMGBlock): Point {
  // Needs a view that hangs in the ring and has a child to stand on; otherwise the cell's own
  // coordinates serve. Both are in the ring's space.
  const ring = showNode?.parent;
  return ring && showNode.children[0] ? NodeUtils.coverNodePos(showNode.children[0], ring) : { x: posX, y: posY };
}

/**
 * Holds one piece at a time in static fields. `update` turns the `move` flag of the chess record
 * into a walk, in which `walk` and `hop` call each other through callbacks until the path is used
 * up and `stop` reports the arrival. `init` has to come first; `destroy` ends the polling.
 */
export class MonopolyChess {
  static chessboard: SMGChessboard | null = null;
  static chess: SMGChess | null = null;
  static chessNode: SceneNode | null = null;
  /** A hop is under way. Nobody asks. */
  static moveState = false;

  static init(board: SMGChessboard, chess: SMGChess, ring: SceneNode): void {
    assign(MonopolyChess, { chessboard: board, chess, chessNode: null, moveState: false });
    chess.on(E_MiniWorldEvent.OutWnd, chess, () => {
      chess.isInWnd = false;
    });
    ITimer.frameLoop(1, chess, MonopolyChess.update);
    // Taken before the load, so that the callback can tell whether the record is still the one it
    // was started for.
    const { uniqId } = chess;
    Loader.loadRes('prefabs/ui/monopoly/chess', 'prefab', (_error, prefab) => {
      if (prefab instanceof Prefab && ring.isValid && chess.isSame(uniqId)) MonopolyChess.show(NodeUtils.instantiate(prefab), ring);
    });
  }

  private static show(node: SceneNode, ring: SceneNode): void {
    const { chess, chessboard } = MonopolyChess;
    if (!chess || !chessboard) return;
    node.x = chess.posX;
    node.y = chess.posY;
    ring.addChild(node, Z);
    MonopolyChess.chessNode = node;
    chess.height = node.height * node.scaleY;
    // Measured before `scaleX` is set for the facing below, as a flipped node would give a
    // negative width and spoil the edge test.
    chess.width = node.width * node.scaleX;
    chess.multiple = MyServer.sdPlayer.miniWorldMgr.normalWorld.multiple || 1;
    // The piece faces the cell it would go to next. When no block has the following number, as
    // after the last cell, cell 1 is taken.
    const { cellNum = 0, posX = 0 } = chess.standBlock ?? {};
    const next = chessboard.getBlock(cellNum + 1) ?? chessboard.getBlock(1);
    node.scaleX = next && next.posX > posX ? 1 : -1;
    // The place that the board remembers may be another hall's.
    const { x } = node.toWorld({ x: 0, y: 0 });
    // Less than one piece width from either edge counts as out of sight: with a width of 80 and a
    // screen of 750, that is x below 80 or above 670.
    if (x < chess.width || x > WndMgr.sw - chess.width) MonopolyScene.moveToChess(node, chessboard);
    // Comes last because a pending run needs `chessNode`; `hop` does nothing without it.
    MonopolyChess.continueAction(chess.action);
  }

  /** The board is closed, or about to. */
  static destroy(): void {
    const { chess } = MonopolyChess;
    if (chess) ITimer.clear(chess, MonopolyChess.update);
    assign(MonopolyChess, { chessboard: null, chess: null, chessNode: null, moveState: false });
  }

  static update(): void {
    const { chess, chessNode } = MonopolyChess;
    // Returns before the flag is cleared, so a move asked for while the prefab is loading waits
    // for the node.
    if (!chessNode || !chess?.move) return;
    chess.move = false;
    MonopolyChess.moveChess(chess.stepNum);
  }

  /** Goes on with what was pending when the board opened. */
  static continueAction(action: E_MiniWorldAction): void {
    const { chess } = MonopolyChess;
    if (!chess) return;
    if (action === E_MiniWorldAction.Run) MonopolyChess.moveChess(chess.stepNum);
    else if (action === E_MiniWorldAction.PVP) WndMonopolyBattleMain.open(chess, () => MonopolyBlock.goOn(chess));
    else if (action === E_MiniWorldAction.Prison) {
      chess.showJail = chess.inJail = true;
      MonopolyEffectUtils.showPrisonInJail(chess);
    }
  }

  static moveChess(steps: number): void {
    const { chess, chessboard } = MonopolyChess;
    if (!chess?.standBlock || !chessboard) return;
    // The sign of `steps` gives the direction; zero and negative counts are not forwards and get
    // no report for passing the start.
    MonopolyChess.walk(SDMiniWorld.getPath(chessboard.id, chess.standBlock.cellNum, steps), steps > 0);
  }

  private static walk(path: readonly number[], isForwards: boolean): void {
    const { chess, chessboard } = MonopolyChess;
    if (!chess || !chessboard) return;
    const [cellNum, ...rest] = path;
    const cell = chessboard.getBlock(cellNum);
    if (!cell) {
      MonopolyChess.stop(chess, chessboard);
      return;
    }
    MonopolyChess.hop(chess, cell, () => {
      chessboard.dispatch(E_MiniWorldEvent.PopBlock, cellNum);
      chess.standBlock = cell;
      if (!rest.length) {
        MonopolyChess.stop(chess, chessboard);
        return;
      }
      // Only passing the start is reported here. The path 24, 1, 2 gives ReachBlock(1, false) on
      // the way and ReachBlock(2, true) at the end; the path 24, 1 gives just ReachBlock(1, true),
      // from `stop`.
      if (isForwards && cellNum === 1) chessboard.dispatch(E_MiniWorldEvent.ReachBlock, 1, false);
      ITimer.once(1, chess, () => MonopolyChess.walk(rest, isForwards));
    });
  }

  private static hop(chess: SMGChess, cell: SMGBlock, arrived: () => void): void {
    const { chessNode, chessboard } = MonopolyChess;
    if (!chessNode || !chessboard) return;
    const goal = standPoint(cell);
    const { posX, posY } = chess;
    // Control point of the arc, halfway across and 50 above the higher end: from (100, 20) to
    // (180, 60) it is (140, 110).
    const top = { x: (posX + goal.x) / 2, y: Math.max(posY, goal.y) + HOP_HEIGHT };
    chessNode.scaleX = goal.x > posX ? 1 : -1;
    MonopolyChess.moveState = true;
    MonopolyScene.moveCamera(chessboard, cell);
    animate(chessNode, [
      { curve: [top, top, goal], in: HOP_SECONDS },
      () => {
        MonopolyChess.moveState = false;
        // The record keeps the old place until the landing. It must be current before `arrived`,
        // since the next hop starts from it.
        chess.posX = goal.x;
        chess.posY = goal.y;
        arrived();
      },
    ]);
  }

  private static stop(chess: SMGChess, board: SMGChessboard): void {
    if (chess.standBlock) board.dispatch(E_MiniWorldEvent.ReachBlock, chess.standBlock.cellNum, true);
    IAsync.dispatch(E_AsyncEvent.Monopoly_MoveStop);
  }
}
