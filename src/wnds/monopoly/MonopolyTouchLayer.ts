// Takes the gestures that move the board.
import type { SMGChessboard } from '../../data/struct_monopoly';
import { MapTouchLayer } from '../kit/MapTouchLayer';
import { MonopolyScene } from './MonopolyScene';

const WHEEL_STEP = 0.05;

export class MonopolyTouchLayer extends MapTouchLayer {
  constructor(chessboard: SMGChessboard) {
    super(
      chessboard,
      chessboard,
      {
        // MonopolyScene is static and keeps no board of its own, so each callback hands over the
        // one given here.
        touchStart: (place) => MonopolyScene.touchStart(place, chessboard),
        touchMove: (place, delta) => MonopolyScene.touchMove(place, chessboard, delta),
        touchEnd: (place) => MonopolyScene.touchEnd(place, chessboard),
        zoomInAndOut: (touch) => MonopolyScene.zoomInAndOut(touch, chessboard),
        // Without fingers no new held point is set; a point already held by the board still stays
        // in place.
        tranToScale: (scale) => MonopolyScene.tranToScale(chessboard, scale, null),
      },
      WHEEL_STEP,
    );
  }
}
