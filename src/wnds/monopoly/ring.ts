// Where the cells of a board lie: a ring in the shape of a diamond, its top corner at the origin.
import { E_MGChessboardType } from '../../shared/enums';

export interface Place {
  readonly cellNum: number;
  readonly x: number;
  readonly y: number;
  readonly isCorner: boolean;
  readonly isMirrored: boolean;
}

/** From a corner to the first cell of a side, and on to each further one. */
const STEPS = { first: { x: 150, y: 87 }, next: { x: 100, y: 57 } };
const FIRST_HALL_STEPS = { first: { x: 190, y: 121 }, next: { x: 140, y: 91 } };

/** Clockwise: cell 1 is the bottom corner, and a quarter of the cells further is the next one. */
export function ringPlaces(boardId: number, cellCount: number): Place[] {
  const side = cellCount / 4;
  const { first, next } = boardId === E_MGChessboardType.FightHall_Chessboard ? FIRST_HALL_STEPS : STEPS;
  const along = (axis: 'x' | 'y', steps: number): number => (steps ? first[axis] + (steps - 1) * next[axis] : 0);
  return Array.from({ length: cellCount }, (_, i) => {
    // Steps from the top corner, to the right above 0; so many of them go outwards, the others inwards again.
    const steps = i - 2 * side;
    const outwards = Math.min(Math.abs(steps), side);
    const inwards = Math.abs(steps) - outwards;
    return {
      cellNum: i + 1,
      x: (along('x', outwards) - along('x', inwards)) * Math.sign(steps) || 0,
      y: 0 - along('y', outwards) - along('y', inwards),
      isCorner: steps % side === 0,
      isMirrored: (steps > 0 && !inwards) || (steps < 0 && inwards > 0),
    };
  });
}
