/*
 * Builds the data object of a board: a fresh SMGChessboard takes over the given world, sizes and
 * street flag, while chessboardType becomes its id and picks its config row.
 */
import { CDMiniWorldBasic } from '../../../data/excel';
import { SMGChessboard, type SMGWorld } from '../../../data/struct_monopoly';
import type { E_MGChessboardType } from '../../../shared/enums';

interface Board {
  readonly world: SMGWorld;
  readonly chessboardType: E_MGChessboardType;
  readonly width: number;
  readonly height: number;
  readonly isInStreet: boolean;
}

export class MGChessboard {
  static create({ chessboardType: id, ...given }: Board): SMGChessboard {
    return Object.assign(SMGChessboard.create(), given, { id, config: CDMiniWorldBasic.getData(id) });
  }
}
