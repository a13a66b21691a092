// Windows that present what a stop of the piece brought. The board goes on when they are closed.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { SMGChess } from '../../../data/struct_monopoly';
import { E_MiniWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';

const AUTO_CLOSE_MS = 2000;

/** While the board rolls by itself, its windows close by themselves. */
export function closeInAutoMode(wnd: { close(): void } & object, close = (): void => wnd.close()): void {
  if (MonopolyCommonParam.inAutoMode) ITimer.once(AUTO_CLOSE_MS, wnd, close);
}

export abstract class LandingWnd extends PrefabUIWnd {
  protected chess: SMGChess | null = null;
  private chessId = 0;
  private onClosed: (() => unknown) | null = null;

  /** Called by `init`: the piece waits until the window is closed. */
  protected land(chess: SMGChess, onClosed: (() => unknown) | null = null): void {
    this.chess = chess;
    this.chessId = chess.uniqId;
    this.onClosed = onClosed;
    chess.isInWnd = true;
  }

  protected showMultiple(name = 'tag_multi'): void {
    fill(this.need(name), { num_text: `${this.chess?.multiple || 1}倍` });
  }

  /** A board that is gone, or that goes together with its windows, hears nothing. */
  override destroy(): boolean {
    const done = super.destroy();
    if (!done || !this.chess?.isSame(this.chessId) || WndMgr._inClearProcess) return done;
    this.chess.dispatch(E_MiniWorldEvent.OutWnd);
    this.onClosed?.();
    return done;
  }
}
