/** The boards as they are on screen. What the player has reached on them stands in his `MiniWorldMgr`. */
import type { SceneNode, Vector2 } from '../../engine';
import type { E_MGChessboardType } from '../../shared/enums';
import type { CDMiniWorldBasic, CDMiniWorldBoard } from '../excel';
import { boardRecord, flag, link, num, own, ownedMap, ref, slot } from '../runtimeRecord';

export class SMGWorld extends boardRecord('SMGWorld', {
  chessboard: ownedMap<SMGChessboard, E_MGChessboardType>(),
  curChessboard: own(() => SMGChessboard),
  isInStreet: flag,
  autoMode: flag,
  runSpeed: num,
}) {}

/** Nodes, cells and piece are there while a window shows the board. */
export class SMGChessboard extends boardRecord('SMGChessboard', {
  world: link<SMGWorld>(),
  id: num, // E_MGChessboardType
  config: ref<CDMiniWorldBasic>(),
  width: num, // of the area that can be scrolled, as height
  height: num,
  isInStreet: flag,
  node: ref<SceneNode>(), // the layer that is moved and scaled
  uiNode: ref<SceneNode>(),
  boardNode: ref<SceneNode>(), // the ring of cells
  block: ownedMap<SMGBlock, number>(), // by number
  curChess: slot<SMGChess>(),
  viewSale: num, // zoom of the layer
  zoomStartWorldPos: ref<Vector2>(), // the point that a pinch holds, in the world …
  zoomStartMidPos: ref<Vector2>(), // … and in the layer
  isInLimitAct: flag, // points of the limited activity are on their way; nobody asks
}) {}

export class SMGBlock extends boardRecord('SMGBlock', {
  config: ref<CDMiniWorldBoard>(),
  posX: num, // in the ring
  posY: num,
  chessboard: link<SMGChessboard>(),
  cellNum: num,
  showNode: ref<SceneNode>(),
}) {}

/** The piece. */
export class SMGChess extends boardRecord('SMGChess', {
  type: num,
  posX: num, // where it stands in the ring
  posY: num,
  standBlock: ref<SMGBlock>(),
  action: num, // the E_MiniWorldAction that is pending or presented
  stepNum: num, // of the move that `move` asks for; below 0 backwards
  move: flag,
  startMove: flag,
  canDice: flag,
  canJailDice: flag, // the jail invites to a roll
  autoMode: flag,
  isInWnd: flag, // a window of its landing is open
  inJail: flag,
  showJail: flag, // the jail shall come up
  outJail: flag, // the cage lifts and takes this back
  multiple: num,
  height: num,
  width: num,
}) {}
