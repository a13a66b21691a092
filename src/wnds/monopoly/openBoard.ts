// The ways to a board.
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { WndTrans } from '../com/WndTrans';
import { MonopolyMain } from './MonopolyMain';
import { MonopolyStreetMain } from './MonopolyStreetMain';
import { E_BoardTrans, type E_Rain, WndMonopolyTrans } from './ui/WndMonopolyTrans';

/** The board on which the player is. */
export function openBoard(opened: (() => unknown) | null = null, isJourney = false): Wnd {
  return (MyServer.sdPlayer.miniWorldMgr.isInStreet ? MonopolyStreetMain : MonopolyMain).tranToOpen(opened, isJourney);
}

/** Behind a curtain with the name of the place, or through the street. Only one board is open at a time. */
export function travelTo(open: (lift?: () => void) => unknown, way: string | E_Rain, opened: (() => unknown) | null): Wnd {
  const next = (lift?: () => void): void => {
    WndMgr.close(MonopolyMain);
    WndMgr.close(MonopolyStreetMain);
    open(lift);
    opened?.();
  };
  return typeof way === 'string' ? WndTrans.open(next, way) : WndMonopolyTrans.open(next, E_BoardTrans.Street, way);
}
