// The dice button: rolls, how many dice a roll takes, how many there are, and rolling by itself.

import { IAsync } from '../../../api/event/IAsync';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { MyServer } from '../../../data/MyServer';
import type { SMGChessboard } from '../../../data/struct_monopoly';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_MiniWorldAction, E_MiniWorldConfig, E_ResId, E_TaskType } from '../../../shared/enums';
import { CEMiniWorldBoard } from '../../../shared/excel_extend/board';
import type { GameRequest } from '../../../shared/protocols/serviceProto_gameServer';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { GuideMain } from '../../new_guide/GuideMain';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { MonopolyBlock } from '../MonopolyBlock';
import { MonopolySoundUtils } from '../MonopolySoundUtils';
import { catchUp } from '../openBoard';
import { playDiceAni } from './dice';
import { hasAttention, isIdle } from './idle';

const MULTIPLES = [1, 2, 3, 5, 10];
const LONG_PRESS_MS = 600;
/** The dice lie there a little longer, while the piece moves. */
const DICE_STAY_MS = 500;

const diceHeld = (): number => SDRes.getResNum(MyServer.sdPlayer, E_ResId.Dice);

/** The quests that a roll brings on. */
export function setWeakGuideDice(button: SceneNode): void {
  const { MWGetRes, MWDice, MWGoToCell, MWPassCell, MWSameDiceCount, MWDiceCount } = E_TaskType;
  const hand = { angle: 270, outside: true };
  weakNode(button, [MWGetRes, MWDice, MWGoToCell, MWPassCell, MWSameDiceCount, MWDiceCount], hand);
  // A board that has all it needs rises by itself, but not while the piece sits in the jail or is on its way through the street.
  const isReady = (): boolean => MonopolyCommonParam.getChessboardUnlockState(MyServer.sdPlayer.miniWorldMgr.level) === 2;
  weakNode(button, [E_TaskType.MWUnLuckBoard], { ...hand, test: isReady });
}

/** Developers may ask for a kind of cell: then the roll leads to the next one. */
export function getDiceUploadParam(multiple: number, { id, curChess }: SMGChessboard): GameRequest<'mini_world/MWDice'> {
  const kind = E_MiniWorldConfig.Test_Cell_Type;
  if (kind <= 0) return { multiple };
  const cells = CEMiniWorldBoard.cellTypeMap.get(id)?.get(kind)?.getKeys() ?? [];
  if (!cells.length) {
    console.warn('当前棋盘没有指定类型的格子', kind);
    return { multiple };
  }
  const here = curChess?.standBlock?.cellNum ?? 0;
  const to = cells.find((cell) => cell > here) ?? cells[0];
  return { multiple, testDiceNumArr: [to > here ? to - here : (CEMiniWorldBoard.bord.get(id)?.size() ?? 0) - here + to] };
}

/** Whether the board rolls by itself. */
export function setAutoMode(root: SceneNode, isOn: boolean): void {
  MonopolyCommonParam.inAutoMode = isOn;
  fill(root, { auto_mode: isOn });
}

export function initDiceLayer(root: SceneNode, board: SMGChessboard): void {
  const button = NodeUtils.need(root, 'btn_dice');
  const report = guideNode('monopoly_play_dice', button);
  setWeakGuideDice(button);
  let isRolling = false;

  const setAuto = (isOn: boolean): void => setAutoMode(root, isOn);
  const isReady = (): boolean => !isRolling && !MonopolyCommonParam.isLevelingUp && isIdle(board);
  /** False when nothing comes of it. */
  const roll = async (): Promise<boolean> => {
    const chess = board.curChess;
    if (!isReady() || !chess) return false;
    const { multiple } = MonopolyCommonParam;
    if (diceHeld() < multiple) {
      setAuto(false);
      WndBuyResDialog.open(E_ResId.Dice);
      return false;
    }
    isRolling = true;
    const { uniqId } = chess;
    const reply = await ask('mini_world/MWDice', getDiceUploadParam(multiple, board));
    isRolling = false;
    if (!reply || !chess.isSame(uniqId)) {
      if (button.isValid) setAuto(false);
      if (chess.isSame(uniqId)) catchUp(board);
      return false;
    }
    chess.multiple = multiple;
    chess.action = E_MiniWorldAction.Run;
    MonopolyBlock.expect(reply);
    MonopolySoundUtils.playSound('mini_rolling');
    playDiceAni(root, reply.diceNumArr, false, (clear) => {
      ITimer.once(DICE_STAY_MS, root, clear, null, undefined, false);
      if (!chess.isSame(uniqId)) return;
      MonopolyBlock.showOrder(chess, reply.order);
      MonopolyBlock.goOn(chess);
    });
    return true;
  };

  let isHeld = false;
  const hold = (): void => {
    // A lesson that asks for a roll gets one, however long the finger stays.
    if (GuideMain.guideState.inGuide) return;
    isHeld = true;
    setAuto(true);
  };
  const press = (): void => {
    isHeld = false;
    ITimer.once(LONG_PRESS_MS, button, hold);
  };
  const release = (): void => ITimer.clear(button, hold);
  const click = async (): Promise<void> => {
    if (isHeld) return;
    if (MonopolyCommonParam.inAutoMode) setAuto(false);
    else if (isReady()) report(await roll());
  };
  Button.addDefaultListener(button, click, 'scale', press, null, release);
  ITimer.frameLoop(1, root, () => {
    // It rests while the player is in the hall, in another window or in a lesson.
    if (!MonopolyCommonParam.inAutoMode || !hasAttention(root)) return;
    if (board.curChess?.canJailDice) IAsync.dispatch(E_AsyncEvent.MonopolyAutoJailDice);
    else if (isReady()) roll();
  });
  setAuto(MonopolyCommonParam.inAutoMode);

  showMultiple(root, board);
  showDice(root);
}

/** It takes as many dice. Each tap takes the next one for which there are enough; when they run short it falls by itself. */
function showMultiple(root: SceneNode, board: SMGChessboard): void {
  const set = (multiple: number): void => {
    MonopolyCommonParam.multiple = multiple;
    fill(root, { multi_num: `${multiple}倍`, multi_price: `耗${multiple}颗骰子` });
  };
  const next = (): void => {
    if (board.curChess?.action) return;
    const higher = MULTIPLES.find((one) => one > MonopolyCommonParam.multiple && one <= diceHeld());
    set(higher ?? MULTIPLES[0]);
  };
  Button.addDefaultListener(NodeUtils.need(root, 'btn_multiple'), next);
  const fall = (): void => set(MULTIPLES.findLast((one) => one <= Math.min(MonopolyCommonParam.multiple, diceHeld())) ?? MULTIPLES[0]);
  follow(root, fall, E_AsyncEvent.PlayerResUpdate);
}

function showDice(root: SceneNode): void {
  const { sdPlayer } = MyServer;
  Button.addDefaultListener(NodeUtils.need(root, 'btn_add'), () => WndBuyResDialog.open(E_ResId.Dice));
  const show = (): void => {
    const config = SDGeneralCount.getCountRecoverConfig(sdPlayer, E_ResId.Dice);
    const most = config?.maxValue ?? 0;
    const since = ITimer.getServerTime() - SDGeneralCount.getUpdateTime(sdPlayer, E_ResId.Dice);
    const left = config?.period ? config.period - (since % config.period) : 0;
    fill(root, {
      dice_num: `${diceHeld()}/${most}`,
      next_recover: [diceHeld() < most && left > 0, `下次恢复：${TimerUtils.getTimeDesc(left, 2)}`],
    });
  };
  ITimer.loop(1000, NodeUtils.need(root, 'dice_num'), show);
  follow(root, show, E_AsyncEvent.PlayerResUpdate);
}
