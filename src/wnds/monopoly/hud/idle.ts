// Whether the board may do something by itself.
import type { SMGChessboard } from '../../../data/struct_monopoly';
import type { SceneNode } from '../../../engine';
import { E_MiniWorldAction } from '../../../shared/enums';
import { GuideMain } from '../../new_guide/GuideMain';
import { MonopolyChess } from '../MonopolyChess';

/** The piece has come and stands still, with nothing left to show. */
export const isIdle = ({ curChess: chess }: SMGChessboard): boolean =>
  !!MonopolyChess.chessNode && !!chess && chess.action === E_MiniWorldAction.None && !chess.move && !chess.inJail && !chess.isInWnd;

/** Neither a window nor a lesson lies over this part of the HUD. */
export const hasAttention = (node: SceneNode): boolean => !GuideMain.guideState.inGuide && !GuideMain.isCovered(node);
