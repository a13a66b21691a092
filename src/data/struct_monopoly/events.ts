// What the events of a board, its cells and its piece carry.
import type { Point } from '../../engine';
import type { E_MiniWorldEvent } from '../../shared/enums';

export interface BoardEvents {
  /** On the board: the piece has come to a cell … */
  [E_MiniWorldEvent.PopBlock]: [cellNum: number];
  /** … on which it stays, or to the start, which it passes. */
  [E_MiniWorldEvent.ReachBlock]: [cellNum: number, stopped: boolean];
  [E_MiniWorldEvent.AddNewTenant]: [];
  /** On a cell. */
  [E_MiniWorldEvent.RentDestroyTenant]: [cellNum: number];
  /** On the board, in the space of its layer. */
  [E_MiniWorldEvent.TouchStart]: [position: Point];
  [E_MiniWorldEvent.TouchMove]: [position: Point];
  [E_MiniWorldEvent.TouchEnd]: [position: Point];
  /** On the piece: its window is closed. */
  [E_MiniWorldEvent.OutWnd]: [];
  [E_MiniWorldEvent.Destroy]: [];
}
