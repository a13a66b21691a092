// The board has no camera: its layer is moved and scaled behind the screen.
import { Loader } from '../../api/io/Loader';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import type { SMGBlock, SMGChessboard } from '../../data/struct_monopoly';
import { animate, type Motion, type NodeTouch, type Point, type SceneNode, Vector2 } from '../../engine';
import { E_MiniWorldConfig, E_MiniWorldEvent } from '../../shared/enums';
import { GameDescUtils } from '../utils/GameDescUtils';

/** Zoom with which each board opens. */
const ZOOMS = [1, 0.95, 0.95, 0.85, 0.75, 0.7];
const MAX_ZOOM = 1.2;
/** On displays of this height cards and tasks leave less room between them: boards are smaller by this share. */
const SHORT = { height: 1334, less: 0.12 };
const TALL = 1666;
/** More of the board can be seen below the ring, behind the buttons. */
const BELOW_RING = 128;
const FOLLOW_SECONDS = 0.5;

const savedKey = (axis: 'x' | 'y'): string => GameDescUtils.getLocalStorageKey(`monopoly_save_pos_${axis}_`);

/** With it the ground fills the screen. */
const leastZoom = ({ width, height }: SMGChessboard): number => Math.max(WndMgr.sw / width, WndMgr.sh / height);

const scratch = new Vector2();
let following: Motion | null = null;

export class MonopolyScene {
  static initScale(board: SMGChessboard): void {
    if (!board.node) return;
    const tightness = MathUtils.clamp((TALL - WndMgr.sh) / (TALL - SHORT.height), 0, 1);
    const zoom = ZOOMS[board.id] * (1 - tightness * SHORT.less);
    // A window that becomes taller while the board is open still finds ground everywhere.
    board.viewSale = board.node.scale = Math.max(zoom, leastZoom(board), TALL / board.height);
    MonopolyScene.clampInViewForBoard(board);
  }

  // ---- gestures; positions are in the layer's space ----

  static touchStart(position: Point, board: SMGChessboard): void {
    board.dispatch(E_MiniWorldEvent.TouchStart, position);
  }

  static touchMove(position: Point, board: SMGChessboard, delta: Point): void {
    if (!board.node) return;
    following?.stop();
    board.node.x += delta.x;
    board.node.y += delta.y;
    MonopolyScene.clampInViewForBoard(board);
    board.dispatch(E_MiniWorldEvent.TouchMove, position);
  }

  static touchEnd(position: Point, board: SMGChessboard): void {
    board.dispatch(E_MiniWorldEvent.TouchEnd, position);
  }

  /** A step of a pinch. Fingers on one point tell nothing. */
  static zoomInAndOut({ touches }: Pick<NodeTouch, 'touches'>, board: SMGChessboard): void {
    if (touches.length < 2 || !board.node) return;
    const [a, b] = touches;
    const axis = Math.abs(a.x - b.x) > Math.abs(a.y - b.y) ? 'x' : 'y';
    const now = a[axis] - b[axis];
    const moved = axis === 'x' ? a.dx - b.dx : a.dy - b.dy;
    if (now) MonopolyScene.tranToScale(board, ((now + moved) / now) * board.node.scale, touches);
  }

  /** What lies between the fingers when they begin stays there. */
  static tranToScale(board: SMGChessboard, scale: number, touches: readonly Point[] | null): void {
    const layer = board.node;
    if (!layer || !Number.isFinite(scale)) return;
    if (!board.zoomStartMidPos && touches) {
      const [a, b] = touches;
      const middle = new Vector2((a.x + b.x) / 2, (a.y + b.y) / 2);
      board.zoomStartWorldPos = middle;
      board.zoomStartMidPos = layer.toLocal(middle);
    }
    board.viewSale = layer.scale = MathUtils.clamp(scale, leastZoom(board), MAX_ZOOM);
    const { zoomStartMidPos: held, zoomStartWorldPos: place } = board;
    if (held && place) {
      const now = layer.toLocal(place, scratch);
      layer.x -= (held.x - now.x) * layer.scale;
      layer.y -= (held.y - now.y) * layer.scale;
    }
    MonopolyScene.clampInViewForBoard(board);
  }

  // ---- limits ----

  /** Keeps the layer, or a position for it, inside the board's area. */
  static clampInViewForBoard(board: SMGChessboard, position: { x: number; y: number } | null = board.node): void {
    if (!board.node || !position) return;
    const limitX = Math.max(board.width * board.node.scale - WndMgr.sw, 0) / 2;
    const limitY = Math.max(board.height * board.node.scale - WndMgr.sh, 0) / 2;
    position.x = MathUtils.clamp(position.x, -limitX, limitX);
    position.y = MathUtils.clamp(position.y, -limitY, limitY);
  }

  /** The same, but close to the ring of cells, once that is there. */
  static clampInView(board: SMGChessboard, position: { x: number; y: number } | null = board.node): void {
    const { node, boardNode } = board;
    if (!node || !boardNode || !position) return;
    const { ChessBoardDy: dy } = E_MiniWorldConfig;
    const limitX = Math.max(boardNode.width * node.scale - WndMgr.sw, 0) / 2;
    const top = Math.max((dy + boardNode.height) * node.scale - WndMgr.sh, 0) / 2;
    position.x = MathUtils.clamp(position.x, -limitX, limitX);
    position.y = MathUtils.clamp(position.y, -top - 2 * dy * node.scale - BELOW_RING, top);
    MonopolyScene.clampInViewForBoard(board, position);
  }

  // ---- following ----

  static moveToChess(target: SceneNode, board: SMGChessboard): void {
    if (!board.node) return;
    board.node.x = -NodeUtils.coverNodePos(target, board.node).x;
    MonopolyScene.clampInView(board);
  }

  /** Glides to a cell. The halls remember the place. */
  static moveCamera(board: SMGChessboard, cell: SMGBlock): void {
    const layer = board.node;
    const ring = cell.showNode?.parent;
    if (!layer || !ring) return;
    const { x, y } = NodeUtils.coverNodePos(ring, layer, { x: cell.posX, y: cell.posY });
    const to = { x: -x, y: -y };
    MonopolyScene.clampInView(board, to);
    following?.stop();
    following = animate(layer, [{ to, in: FOLLOW_SECONDS }, () => board.isInStreet || MonopolyScene.savePosition(layer)]);
  }

  static savePosition({ x, y }: Point): void {
    Loader.setLocalStorage(savedKey('x'), String(x));
    Loader.setLocalStorage(savedKey('y'), String(y));
  }

  static savedPosition(): Vector2 {
    const read = (axis: 'x' | 'y'): number => Number(Loader.getLocalStorage(savedKey(axis))) || 0;
    return new Vector2(read('x'), read('y'));
  }
}
