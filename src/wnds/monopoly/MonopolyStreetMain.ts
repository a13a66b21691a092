// The street's board.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import type { SceneNode } from '../../engine';
import { E_MGChessboardType } from '../../shared/enums';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { showBoard } from './boardWnd';
import { MGWorld } from './data/MGWorld';
import { travelTo } from './openBoard';
import { E_Rain } from './ui/WndMonopolyTrans';

const MUSIC = 'monopoly_street';

export class MonopolyStreetMain extends Wnd {
  override fullScreen = true;
  layers: readonly SceneNode[] = [];

  static tranToOpen(opened: (() => unknown) | null = null, isJourney = false): Wnd {
    return travelTo((lift) => MonopolyStreetMain.open(lift), isJourney ? E_Rain.Street : '街区棋盘', opened);
  }

  override init(lift: (() => void) | null = null): void {
    // No world is created here, in contrast to the halls' window. If there is no world or no
    // street board, the window stays empty and lift is called at once.
    const board = MGWorld.world?.getChessboard(E_MGChessboardType.Street_Chessboard);
    if (board) this.layers = showBoard(this, board, MUSIC, lift);
    else lift?.();
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Music and flags are touched only when the base class confirms the closing.
    if (!done) return false;
    AudioMgr.popMusic(MUSIC);
    // The flags are shared with the halls' boards and outlive this window. canInit keeps its value
    // here, while a hall's window clears it.
    MonopolyCommonParam.isInMonopoly = MonopolyCommonParam.inAutoMode = false;
    return true;
  }
}
