// The ways to a board.
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import type { SMGChessboard } from '../../data/struct_monopoly';
import { WndTrans } from '../com/WndTrans';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { MonopolyMain } from './MonopolyMain';
import { MonopolyStreetMain } from './MonopolyStreetMain';
import { E_BoardTrans, type E_Rain, WndMonopolyTrans } from './ui/WndMonopolyTrans';

/** The board on which the player is. */
export function openBoard(opened: (() => unknown) | null = null, isJourney = false): Wnd {
  return (MyServer.sdPlayer.miniWorldMgr.isInStreet ? MonopolyStreetMain : MonopolyMain).tranToOpen(opened, isJourney);
}

/** After a refusal: a board that does not show what the server knows opens anew, and goes on with what is pending there. */
export function catchUp({ id, isInStreet, curChess }: SMGChessboard): void {
  const { miniWorldMgr } = MyServer.sdPlayer;
  const { worldId, pos, action } = miniWorldMgr[isInStreet ? 'streetWorld' : 'normalWorld'];
  const isSamePlace = isInStreet === miniWorldMgr.isInStreet && id === worldId && curChess?.standBlock?.cellNum === (pos || 1);
  if (!isSamePlace || curChess?.action !== action) openBoard();
}

/** Behind a curtain with the name of the place, or through the street. Only one board is open at a time. */
export function travelTo(open: (lift?: () => void) => unknown, way: string | E_Rain, opened: (() => unknown) | null): Wnd {
  const next = (lift?: () => void): void => {
    const { inAutoMode } = MonopolyCommonParam;
    WndMgr.close(MonopolyMain);
    WndMgr.close(MonopolyStreetMain);
    // Whoever has the dice roll by themselves finds them rolling on the other board, too.
    MonopolyCommonParam.inAutoMode = inAutoMode;
    open(lift);
    opened?.();
  };
  return typeof way === 'string' ? WndTrans.open(next, way) : WndMonopolyTrans.open(next, E_BoardTrans.Street, way);
}
