// Lies under the board and takes the gestures that move it.
import { Button } from '../../api/nodes/button/Button';
import { MyNode } from '../../api/nodes/MyNode';
import type { SMGChessboard } from '../../data/struct_monopoly';
import { type NodeTouch, platform, Vector2 } from '../../engine';
import { MonopolyScene } from './MonopolyScene';

const WHEEL_STEP = 0.05;

export class MonopolyTouchLayer extends MyNode {
  /** The fingers of the present gesture. */
  private readonly touchMap = new Set<number>();
  private readonly place = new Vector2();

  constructor(private readonly chessboard: SMGChessboard) {
    super();
    this.width = chessboard.width;
    this.height = chessboard.height;
    Button.addDefaultListener(this, null, 'none', this.start, this.move, this.end);
    if (platform.os === 'windows')
      this.on('wheel', ({ delta }) =>
        MonopolyScene.tranToScale(chessboard, (chessboard.node?.scale ?? 1) + (delta > 0 ? WHEEL_STEP : -WHEEL_STEP), null),
      );
  }

  private placeOf(touch: NodeTouch): Vector2 {
    return (this.chessboard.node ?? this).toLocal(touch, this.place);
  }

  private readonly start = (touch: NodeTouch): void => {
    if (!this.touchMap.size) this.chessboard.zoomStartMidPos = null;
    for (const { id } of touch.touches) this.touchMap.add(id);
    MonopolyScene.touchStart(this.placeOf(touch), this.chessboard);
  };

  private readonly move = (touch: NodeTouch): void => {
    if (this.touchMap.size > 1) MonopolyScene.zoomInAndOut(touch, this.chessboard);
    else MonopolyScene.touchMove(this.placeOf(touch), this.chessboard, { x: touch.dx, y: touch.dy });
  };

  /** A finger that is still down goes on to move the board. */
  private readonly end = (touch: NodeTouch): void => {
    if (this.touchMap.size === 1) MonopolyScene.touchEnd(this.placeOf(touch), this.chessboard);
    else this.chessboard.zoomStartMidPos = null;
    this.touchMap.clear();
  };
}
