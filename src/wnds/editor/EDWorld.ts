// What touches do in the editor: they move the view, or turn the cells under them.
import type { VenueActor } from '../../data/struct_business';
import type { NodeTouch, Point } from '../../engine';
import { BIZCamera } from '../business/common/BIZCamera';
import { BIZPathFind, type Cell } from '../business/data/BIZPathFind';
import { MapWalkPrefix } from '../business/data/constants';
import { BIZTouch } from '../business/data/venue/BIZTouch';
import { BIZVenue } from '../business/data/venue/BIZVenue';
import { saveFile } from './saveFile';

/**
 * Decides what a moving finger does: with None it shifts the view, with EditWalk it turns cells.
 */
export enum E_EDOperateMainType {
  None = 0,
  EditWalk = 1,
}

/**
 * Equals no real cell, because negative rows are refused before any cell is turned.
 */
const NOWHERE: Readonly<Cell> = { row: -1, col: -1 };

/**
 * The state is static, so one gesture at a time is assumed: start clears the move flag, a move
 * sets it, and the end counts as a tap only if it is still clear.
 */
export class EDWorld {
  static operateMainType = E_EDOperateMainType.None;
  private static isMoveOperate = false;
  /** The cell that a stroke has turned last. Only a tap forgets it. */
  private static lastGrid = NOWHERE;

  static touchStart(position: Point, venue: VenueActor): void {
    EDWorld.isMoveOperate = false;
    BIZTouch.touchStart(position, venue);
  }

  static touchMove(position: Point, venue: VenueActor, { dx, dy }: NodeTouch): void {
    // A single move event is enough: the end of this touch will no longer turn a cell as a tap.
    EDWorld.isMoveOperate = true;
    if (EDWorld.operateMainType === E_EDOperateMainType.EditWalk) EDWorld.editWalkMove(position, venue);
    else BIZCamera.touchMove(position, venue, { x: dx, y: dy });
  }

  static touchEnd(position: Point, venue: VenueActor): void {
    if (EDWorld.operateMainType === E_EDOperateMainType.EditWalk && !EDWorld.isMoveOperate) EDWorld.editWalkClick(position, venue);
  }

  private static editWalkMove(position: Point, venue: VenueActor): void {
    const { row, col } = BIZPathFind.getRowCol(venue, position);
    // A stroke reports many points within one cell. Going (3,4), (3,4), (3,5) turns each cell
    // once; coming back to (3,4) turns it again.
    if (row < 0 || (row === EDWorld.lastGrid.row && col === EDWorld.lastGrid.col)) return;
    EDWorld.lastGrid = { row, col };
    turn(venue, EDWorld.lastGrid);
  }

  private static editWalkClick(position: Point, venue: VenueActor): void {
    const cell = BIZPathFind.getRowCol(venue, position);
    if (cell.row < 0) return;
    // Forgotten so that a stroke which starts on the tapped cell can turn it again.
    EDWorld.lastGrid = NOWHERE;
    turn(venue, cell);
  }
}

/** Each change is saved; all but the cells stays in the file as it was. */
function turn(venue: VenueActor, { row, col }: Cell): void {
  const { venueType, pfInstance } = venue.venue;
  // Changed in the live grid first, since `toFile` builds the text from the venue.
  pfInstance.walkAble[row][col] = !pfInstance.walkAble[row][col];
  const file = BIZVenue.venuePathGridData.get(venueType);
  if (file) saveFile(`${MapWalkPrefix}${venueType}`, JSON.stringify(BIZPathFind.toFile(venue, file), null, 1));
}
