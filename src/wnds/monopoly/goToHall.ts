import { E_JumpType, type E_MGChessboardType } from '../../shared/enums';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';

/** From the board to its hall. The board shows what has changed there when the player comes back. */
export function goToHall(hall: E_MGChessboardType): void {
  jumpFromBoard(E_JumpType.Mansion + hall);
}

export function jumpFromBoard(type: E_JumpType, param = 0, done: (ok: boolean) => void = () => {}): void {
  JumpPageUtils.storePage(type, param, (ok) => {
    // Not before: another hall, which the player leaves for this one, resets it.
    if (ok) MonopolyCommonParam.fromMonopolyToVenue = true;
    done(ok);
  });
}
