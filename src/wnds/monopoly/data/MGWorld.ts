// The boards that the player can see: one for the street and one for each hall. They last for a login.
import { SMGWorld } from '../../../data/struct_monopoly';
import { E_GameFeature, E_MGChessboardType } from '../../../shared/enums';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { MGChessboard } from './MGChessboard';

const { Street_Chessboard: FIRST, TherapyRoom_Chessboard: LAST } = E_MGChessboardType;
const STREET_AREA = { width: 2226, height: 2028 };
const HALL_AREA = { width: 3518, height: 2556 };

export class MGWorld {
  static world: SMGWorld | null = null;

  /** Gives the new world; nothing when there is one, or while the feature is locked. */
  static create(): SMGWorld | undefined {
    if (MGWorld.world || !isUnlocked(E_GameFeature.MiniWorld)) return undefined;
    const world = SMGWorld.create();
    world.runSpeed = 1;
    for (let chessboardType: E_MGChessboardType = FIRST; chessboardType <= LAST; chessboardType++) {
      const isInStreet = chessboardType === FIRST;
      const area = isInStreet ? STREET_AREA : HALL_AREA;
      world.putChessboard(chessboardType, MGChessboard.create({ world, chessboardType, isInStreet, ...area }));
    }
    MGWorld.world = world;
    return world;
  }

  static destroy(): void {
    MGWorld.world?.destroy();
    MGWorld.world = null;
  }
}
