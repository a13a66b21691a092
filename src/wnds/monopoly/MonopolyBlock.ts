// Presents what the server decided for each stop of a roll, one after the other, and lets the piece go on.

import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { type CDMiniWorldBoard, CDMiniWorldEvent } from '../../data/excel';
import { GameReward } from '../../data/struct';
import type { SMGBlock, SMGChess, SMGChessboard } from '../../data/struct_monopoly';
import { E_AsyncEvent, E_MiniWorldAction, E_MiniWorldCellType, E_MiniWorldEvent, E_MiniWorldEventType, E_ResId } from '../../shared/enums';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { SDReward } from '../../shared/server_data/SDReward';
import { MonopolyEffectUtils } from './MonopolyEffectUtils';
import { MonopolyLayer } from './MonopolyLayer';
import { MonopolySoundUtils } from './MonopolySoundUtils';
import { openBoard } from './openBoard';
import { WndMonopolyBattleMain } from './ui/WndMonopolyBattleMain';
import { WndMonopolyHuntTreasure } from './ui/WndMonopolyHuntTreasure';
import { WndMonopolyRandomEvent } from './ui/WndMonopolyRandomEvent';
import { WndMonopolyReceiveTenant } from './ui/WndMonopolyReceiveTenant';
import { E_BoardPicture, E_BoardTrans, WndMonopolyTrans } from './ui/WndMonopolyTrans';

/**
 * Taken from the protocol, so a change of the reply shows up here as a type error.
 */
type Roll = GameReply<'mini_world/MWDice'>;
type Landing = Roll['landings'][number];

/**
 * All that a presentation gets about one stop. The bag is destroyed as soon as the presentation
 * returns, so whatever runs later needs a clone.
 */
interface Stop {
  readonly board: SMGChessboard;
  readonly chess: SMGChess;
  readonly cell: SMGBlock;
  readonly landing: Landing;
  /** What was gained or lost. */
  readonly bag: GameReward;
}

const A = E_MiniWorldAction;
/** So long a gain or a loss is looked at. */
const LOOK_MS = 1000;
const SHIELDS_MS = 1200;

/**
 * Works through a roll as a queue. expect stores the landings, ReachBlock leads to reach, which
 * takes one off and presents it, and the presentation calls goOn, which sends the piece to the
 * next. The landings must be in the order in which the piece makes its stops. All state is static,
 * so there is one board at a time.
 */
export class MonopolyBlock {
  /** What the last stop brought, and where it was. */
  static lastActionType: E_MiniWorldAction = A.None;
  static lastActionBlockConfig: CDMiniWorldBoard | null = null;

  private static board: SMGChessboard | null = null;
  private static landings: Landing[] = [];
  private static passStart: Roll['passStart'];

  /** Boards outlive their windows, so the former one is let go. */
  static init(board: SMGChessboard): void {
    // Must come before the field is overwritten, or the former board would go on calling reach.
    MonopolyBlock.board?.offCaller(MonopolyBlock);
    MonopolyBlock.board = board;
    // Drops what is left of a roll on the former board, so it can't be taken for a stop on this
    // one.
    MonopolyBlock.expect({ landings: [], passStart: undefined });
    board.on(E_MiniWorldEvent.ReachBlock, MonopolyBlock, MonopolyBlock.reach);
  }

  /** What the moves of a roll will bring. */
  static expect({ landings, passStart }: Pick<Roll, 'landings' | 'passStart'>): void {
    // A copy, because reach takes entries off and the server's reply should stay whole.
    MonopolyBlock.landings = [...landings];
    MonopolyBlock.passStart = passStart;
  }

  private static reach(cellNum: number, isStop: boolean): void {
    const { board, landings } = MonopolyBlock;
    const chess = board?.curChess;
    const cell = board?.getBlock(cellNum);
    if (!board || !chess || !cell) return;
    // A cell that is merely passed pays passStart and takes no landing off, so the queue still
    // fits the stops to come.
    if (!isStop) {
      withBag(MonopolyBlock.passStart, (bag) => showGains(chess, cell, bag));
      return;
    }
    // Taken off before the presentation, so that goOn finds the next stop at the front. With an
    // empty queue the piece gets the action None and nothing is shown.
    const landing = landings.shift();
    chess.action = landing?.action ?? A.None;
    if (!landing) return;
    MonopolyBlock.lastActionType = landing.action;
    MonopolyBlock.lastActionBlockConfig = cell.config;
    withBag(landing.reward, (bag) => present({ board, chess, cell, landing, bag }));
  }

  /** What a timed order pays with its last roll. */
  static showOrder(chess: SMGChess, reward: Roll['order']): void {
    const cell = chess.standBlock;
    if (cell) withBag(reward, (bag) => showGains(chess, cell, bag));
  }

  /** After a presentation: on to the next stop, or the player's turn. */
  static goOn(chess: SMGChess): void {
    // Looks at the next landing without removing it, which is left to reach. For landings of 4 and
    // 2 steps, the first is gone by now, and the piece is sent 2 steps further.
    const [next] = MonopolyBlock.landings;
    chess.action = next ? A.Run : A.None;
    if (!next) return;
    // Set before move, so whatever reacts to move finds the right number of steps.
    chess.stepNum = next.stepNum;
    chess.move = true;
  }
}

/** The bag lasts as long as the call; windows keep copies. */
function withBag(reward: Landing['reward'], use: (bag: GameReward) => void): void {
  const bag = GameReward.create();
  SDReward.loadFromNet(bag, { reward });
  use(bag);
  bag.destroy();
}

const ringOf = ({ showNode }: SMGBlock) => showNode?.parent ?? null;

function showGains(chess: SMGChess, cell: SMGBlock, bag: GameReward, isLoss = false): void {
  const ring = ringOf(cell);
  if (!ring) return;
  // Keys and values are parallel lists, so the index of a key also finds its amount. Amounts of 0
  // are skipped.
  for (const [i, resId] of bag.getResKeys().entries()) {
    const amount = bag.getResValues()[i];
    if (!amount) continue;
    MonopolyEffectUtils.resChange(chess, cell, ring, resId, amount, !isLoss);
    if (!isLoss) MonopolyEffectUtils.resGoToUINode(chess, resId, amount);
  }
  // Once for the whole loss, not for each resource.
  if (isLoss) MonopolySoundUtils.playSound('mini_lossresource');
}

function present(stop: Stop): void {
  const { chess } = stop;
  // Taken before any waiting: next compares the piece with what it was at the start, and does
  // nothing if it is no longer the same.
  const { uniqId } = chess;
  // Whoever closes the board meanwhile ends the presentation.
  const next = (): void => {
    if (chess.isSame(uniqId)) MonopolyBlock.goOn(chess);
  };
  const show = PRESENTATIONS[stop.landing.action as E_MiniWorldAction];
  // An action without an entry in the table is passed over at once, so the roll doesn't get stuck.
  if (show) show(stop, next);
  else next();
}

/**
 * The timer belongs to the piece, not to the window or the cell.
 */
const later = (chess: SMGChess, ms: number, next: () => void): unknown => ITimer.once(ms, chess, next);

/**
 * An entry that calls next lets the roll go on, and it should do so once, after its last effect.
 * Prison and Transportation don't call it, so the roll stops there.
 */
const PRESENTATIONS: Partial<Record<E_MiniWorldAction, (stop: Stop, next: () => void) => void>> = {
  [A.GetRes]({ chess, cell, bag }, next) {
    showGains(chess, cell, bag);
    later(chess, LOOK_MS, next);
  },
  /** What goes into the fund is seen to go there. */
  [A.LoseRes]({ board, chess, cell, bag }, next) {
    // A loss of no coins shows a tip in place of the effects, and the piece goes on after the same
    // wait.
    if (!bag.getRes(E_ResId.Coin)) {
      SuspendTip.add('身上没有金币，这次免了');
      later(chess, LOOK_MS, next);
      return;
    }
    showGains(chess, cell, bag, true);
    // False on other cells, and then no coins fly to the fund.
    const fund = cell.config?.cellType === E_MiniWorldCellType.HappyFund && NodeUtils.getChildByName(board.node, 'fund_treasure');
    if (fund)
      MonopolyEffectUtils.resGoToLayerNode(chess, E_ResId.Coin, bag.getRes(E_ResId.Coin), fund, () => {
        IAsync.dispatch(E_AsyncEvent.ShowCoinPop);
        IAsync.dispatch(E_AsyncEvent.ReqToGetHappyFundTotalReward);
      });
    // Runs from now on and doesn't wait for the coins to reach the fund.
    later(chess, LOOK_MS, next);
  },
  [A.RandomEvent]({ board, chess, cell, landing, bag }, next) {
    const eventId = landing.eventId ?? 0;
    const type = CDMiniWorldEvent.getData(eventId)?.eventType ?? 0;
    // closed runs after the window, when the bag of withBag is already destroyed, so it needs its
    // own copy and destroys it itself.
    const held = bag.clone();
    const closed = (): void => {
      if (!SDReward.isEmpty(held)) showGains(chess, cell, held, type === E_MiniWorldEventType.LoseRes);
      held.destroy();
      // Compares by order: the event types from TimeLimitTask upwards count as lasting ones, so
      // new enum values must keep to that.
      if (type >= E_MiniWorldEventType.TimeLimitTask) MonopolyEffectUtils.showEventBuff(eventId);
      if (type === E_MiniWorldEventType.TimeLimitExtraRentPlayer) board.dispatch(E_MiniWorldEvent.AddNewTenant);
      later(chess, LOOK_MS, next);
    };
    // For a loss the window gets no bag; the loss is shown on the board after closing.
    WndMonopolyRandomEvent.open(eventId, chess, type === E_MiniWorldEventType.LoseRes ? null : bag, closed);
  },
  /** The piece stays where it is until the jail lets it out. */
  [A.Prison]({ chess }) {
    chess.showJail = chess.inJail = true;
    MonopolyEffectUtils.showPrisonInJail(chess);
  },
  [A.TreasureHunt]({ chess, landing, bag }, next) {
    const { hunt } = landing;
    if (!hunt) {
      next();
      return;
    }
    // The transition may call back after this stop's bag is gone. The clone lasts until the hunt
    // window has been opened with it.
    const held = bag.clone();
    chess.isInWnd = true;
    WndMonopolyTrans.open(
      () => {
        WndMonopolyHuntTreasure.open(hunt, held, chess, next);
        held.destroy();
      },
      E_BoardTrans.Event,
      E_BoardPicture.Hunt,
    );
  },
  [A.PVP]({ chess }, next) {
    chess.isInWnd = true;
    WndMonopolyTrans.open(() => WndMonopolyBattleMain.open(chess, next), E_BoardTrans.Event, E_BoardPicture.Raid);
  },
  [A.GetShield]({ board, cell, landing, chess, bag }, next) {
    const ring = ringOf(cell);
    const count = landing.actionParam ?? 1;
    if (ring) MonopolyEffectUtils.getShield(board, ring, count, bag.getRes(E_ResId.Dice));
    // Each shield adds 200 ms: three shields make 1200 + 600 = 1800 ms.
    later(chess, SHIELDS_MS + 200 * count, next);
  },
  [A.Transportation]() {
    openBoard(null, true);
  },
  [A.Rent]({ chess, cell, bag }, next) {
    // Read before the dispatch, because a listener to the event may take the tenant out of the
    // map.
    const tenant = MonopolyLayer.tenantMap.get(cell.cellNum);
    cell.dispatch(E_MiniWorldEvent.RentDestroyTenant, cell.cellNum);
    const held = bag.clone();
    const closed = (): void => {
      showGains(chess, cell, held);
      held.destroy();
      later(chess, LOOK_MS, next);
    };
    // The rent is the first amount in the bag, or 0 if it is empty. It is read now, while the bag
    // still exists; the gains follow from the clone on closing.
    WndMonopolyReceiveTenant.open(chess, tenant, bag.getResValues()[0] ?? 0, closed);
  },
};
