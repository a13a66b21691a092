// The dice board's rules: how far a roll leads, and what the cells do to whoever stops there.

import { MathUtils } from '../src/api/math/MathUtils';
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { CDMiniWorldBasic, type CDMiniWorldBoard, CDMiniWorldEvent, CDMiniWorldLimitActBasic } from '../src/data/excel';
import { type MiniWorldData, MiniWorldEvent, type Player } from '../src/data/struct';
import { random } from '../src/engine';
import {
  E_BIZConfig,
  E_MiniWorldAction,
  E_MiniWorldCellType,
  E_MiniWorldEventType,
  E_ResId,
  E_RewardType,
  E_TaskType,
} from '../src/shared/enums';
import { CEMiniWorldBoard, CEMiniWorldEvent } from '../src/shared/excel_extend/board';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { SDBusiness } from '../src/shared/server_data/SDBusiness';
import { MiniWorldConstant } from '../src/shared/server_data/SDConstant';
import { SDDevice } from '../src/shared/server_data/SDDevice';
import { SDMiniWorld } from '../src/shared/server_data/SDMiniWorld';
import { SDRes } from '../src/shared/server_data/SDRes';
import { countDeed } from './deeds';
import { partOf } from './fund';
import { grant, spend } from './goods';
import { others, summaryOf } from './others';

type Roll = GameReply<'mini_world/MWDice'>;
type Landing = Roll['landings'][number];
/** What a cell does; `steps` leads on from there. */
type Stop = Omit<Landing, 'stepNum'> & { readonly steps?: number };

interface Visit {
  readonly player: Player;
  readonly cell: CDMiniWorldBoard;
  /** Pips of the roll count so many times, and cost as many dice. */
  readonly multiple: number;
}

const A = E_MiniWorldAction;
const C = E_MiniWorldCellType;
const T = E_MiniWorldEventType;
const { Coin, StarSoul, Diamond, Dice } = E_ResId;

/**
 * Landings in one move, the first included, so that cells which lead to each other cannot keep the
 * piece going forever.
 */
const LEAD_LIMIT = 3;
const HUNT_CHANCE = 0.3;
/** What the resource cells pay, if not minutes of income. */
const AMOUNTS: Partial<Record<number, number>> = { [StarSoul]: 2, [Diamond]: 5, [Dice]: 1 };

/** The board on which the player is. */
export const boardOf = ({ miniWorldMgr: board }: Player): MiniWorldData => (board.isInStreet ? board.streetWorld : board.normalWorld);

export const minutesOf = SDMiniWorld.getMinutesOfIncome;

/** The timed event of this type, as long as it lasts. */
export const runningEvent = (player: Player, type: E_MiniWorldEventType): MiniWorldEvent | undefined =>
  player.miniWorldMgr.normalWorld
    .getLimitEventValues()
    .find(({ id, endTime }) => endTime > ITimer.getServerTime() && CDMiniWorldEvent.getData(id)?.eventType === type);

/**
 * 0 without an event. raised() takes the rate as the whole factor, while deviceArea() adds it to
 * 1: a rate of 2 doubles a gain in the first and triples the income in the second.
 */
const rateOf = (event: MiniWorldEvent | undefined): number =>
  event ? (CDMiniWorldEvent.getData(event.id)?.param1[0] ?? 0) / E_BIZConfig.PERCENT_BASE : 0;

/** What a gain comes to with all that raises it. */
function raised(player: Player, amount: number, multiple: number): number {
  const pass = SDMiniWorld.isActivityPassport(player) ? MiniWorldConstant.addIncomeByPassport / E_BIZConfig.PERCENT_BASE : 0;
  // Without a running event the rate is 0, and `|| 1` keeps the gain from vanishing. Rounded up
  // once, at the end: 5 times a multiple of 3 with 10% from the passport is 16.5 and pays 17.
  return Math.ceil(amount * multiple * (1 + pass) * (rateOf(runningEvent(player, T.TimeLimitDoubleReward)) || 1));
}

/** Gives what a stop brings. */
export function payOut(player: Player, resId: number, amount: number, multiple: number): Pick<Landing, 'reward'> {
  // The raising happens here, so callers hand over the bare amount. The result is spread into a
  // stop as its `reward`.
  const total = raised(player, amount, multiple);
  countDeed(player, E_TaskType.MWGetRes, total, [resId]);
  return grant(player, [E_RewardType.Res], [resId], [total]);
}

/** Takes as much as there is. */
export function fine(player: Player, minutes: number, multiple: number): number {
  // Whoever owes 300 and has 120 pays 120, so the coins never fall below 0. No passport or event
  // changes a fine.
  const total = Math.min(minutesOf(player, minutes) * multiple, SDRes.getResNum(player, Coin));
  spend(player, [Coin], [total]);
  return total;
}

const coins =
  (minutes: number) =>
  ({ player, multiple }: Visit): Stop => ({ action: A.GetRes, ...payOut(player, Coin, minutesOf(player, minutes), multiple) });

const tax =
  (minutes: number, take: (player: Player, amount: number) => unknown = () => {}) =>
  ({ player, multiple }: Visit): Stop => {
    // What was really paid, not what was due, goes to `take` and into the reward, where it stands
    // as a positive number; the action tells that it is a loss.
    const amount = fine(player, minutes, multiple);
    take(player, amount);
    return { action: A.LoseRes, reward: { res: { idArr: [Coin], numArr: [amount] } } };
  };

const resource = ({ player, cell, multiple }: Visit): Stop => {
  const [resId = Coin] = cell.cellParam;
  // Resources with a fixed amount ignore the income; others pay five minutes of their own kind.
  return { action: A.GetRes, ...payOut(player, resId, AMOUNTS[resId] ?? minutesOf(player, 5, resId), multiple) };
};

/** A tenant pays instead of the devices, and moves out. */
function deviceArea({ player, cell, multiple }: Visit): Stop {
  const { normalWorld } = player.miniWorldMgr;
  // Tenants are kept by cell number in the hall's world. Once removed, the next visit to this cell
  // pays by its devices again.
  if (normalWorld.getTenantPlayer(cell.cellNum)) {
    normalWorld.removeTenantPlayer(cell.cellNum, true);
    return { action: A.Rent, ...payOut(player, Coin, minutesOf(player, MiniWorldConstant.RentRate), multiple) };
  }
  const [areaId] = cell.cellParam;
  const level = SDDevice.getDeviceAreaLevel(player, areaId);
  const income = SDMiniWorld.getDeviceCellIncomeByExactLevel(player, Coin, level, null, areaId);
  // The event for cells raises the income first; payOut() then adds the passport and the event for
  // double rewards on top.
  return { action: A.GetRes, ...payOut(player, Coin, income * (1 + rateOf(runningEvent(player, T.TimeLimitCellReward))), multiple) };
}

/** Shields without room become dice. */
function shield({ player, multiple }: Visit): Stop {
  const board = player.miniWorldMgr;
  // With 2 of 3 shields and a multiple of 5 there is room for 1: one shield is added and 4 dice
  // are granted, while `actionParam` still says 5. Without the lower bound of 0, a count above the
  // maximum would make the room negative and take shields away. These dice go straight to grant(),
  // so nothing raises them.
  const room = Math.max(SDMiniWorld.getMaxShieldCount(player) - board.shieldCount, 0);
  board.shieldCount += Math.min(room, multiple);
  const reward = multiple > room ? grant(player, [E_RewardType.Res], [Dice], [multiple - room]) : {};
  return { action: A.GetShield, actionParam: multiple, ...reward };
}

function raidOrHunt({ player, multiple }: Visit): Stop {
  // The raid is not fought here: move() leaves PVP on the board as its open action.
  if (random() >= HUNT_CHANCE) return { action: A.PVP };
  const owner = others()[MathUtils.random(0, others().length - 1)];
  const amounts = MiniWorldConstant.TreasureHuntMini.map((minutes) => minutesOf(player, minutes));
  const rewardIndex = MathUtils.random(0, 2);
  // All three prizes are shown as they would be paid. payOut() gets the bare amount, or the
  // bonuses would count twice. `rewardIndex` goes up to 2, so the list of minutes needs three
  // entries.
  const rewardArr = amounts.map((amount) => raised(player, amount, multiple));
  const loot = payOut(player, Coin, amounts[rewardIndex], multiple);
  return { action: A.TreasureHunt, ...loot, hunt: { player: summaryOf(owner), rewardArr, rewardIndex } };
}

function drawEvent({ player, cell, multiple }: Visit): Stop {
  const { eventType = [], eventWeight = [] } = CDMiniWorldBasic.getData(cell.worldId) ?? {};
  // Drawn in two steps: first a type by the weights of this world, then one of its rows by the
  // rows' own weights. If no type comes out, GetRes is taken; if the type has no rows, the stop
  // does nothing.
  const rows = CEMiniWorldEvent.eventTypeMap.get(MathUtils.getRandomKeyByWeight(eventType, eventWeight) ?? T.GetRes)?.getValues() ?? [];
  const row = MathUtils.getRandomKeyByWeight(
    rows,
    rows.map(({ weight }) => weight),
  );
  if (!row) return { action: A.None };
  player.miniWorldMgr.normalWorld.lastEventType = row.eventType;
  const outcome = EVENTS[row.eventType as E_MiniWorldEventType]({ player, cell, multiple }, row);
  // `steps` in the outcome passes through here to move(), which is how an event leads the piece
  // on.
  return { action: A.RandomEvent, eventId: row.id, ...outcome };
}

type Outcome = Omit<Stop, 'action'>;

function startTimed({ player }: Visit, { id, duration }: CDMiniWorldEvent): Outcome {
  // The visit itself brings nothing. The event works through runningEvent(), which compares this
  // end time with the server's clock, so it ends without being removed.
  const endTime = ITimer.getServerTime() + duration * E_Timer.Minute;
  player.miniWorldMgr.normalWorld.putLimitEvent(id, MiniWorldEvent.create({ id, endTime }));
  return {};
}

const EVENTS: Readonly<Record<E_MiniWorldEventType, (visit: Visit, row: CDMiniWorldEvent) => Outcome>> = {
  [T.GetRes]: ({ player, multiple }, { param1: [resId, minutes] }) => payOut(player, resId, minutesOf(player, minutes, resId), multiple),
  [T.LoseRes]: ({ player, multiple }, { param1: [, minutes] }) => ({
    reward: { res: { idArr: [Coin], numArr: [fine(player, minutes, multiple)] } },
  }),
  [T.Forward]: (_, { param1: [steps] }) => ({ steps }),
  [T.Backward]: (_, { param1: [steps] }) => ({ steps: -steps }),
  // Counted from the cell where the event was drawn; move() has already put the piece there.
  [T.ForwardToType]: ({ cell }, { param1: [kind] }) => ({ steps: distanceTo(cell, kind) }),
  [T.TimeLimitTask]: startTimed,
  [T.TimeLimitCellReward]: startTimed,
  [T.TimeLimitDoubleReward]: startTimed,
  [T.TimeLimitExtraRentPlayer]: startTimed,
};

/** To the next cell of a kind; 0 without any. */
function distanceTo({ worldId, cellNum }: CDMiniWorldBoard, kind: number): number {
  // On a board of 40, from cell 38 to cells 5 and 20, the ways are 7 and 22, so 7 is returned. A
  // piece that already stands on the only cell of the kind goes a whole lap, since a distance of 0
  // would end the move. Without such cells the list is empty, and the 0 at its end remains.
  const size = CEMiniWorldBoard.bord.get(worldId)?.size() ?? 1;
  const cells = CEMiniWorldBoard.cellTypeMap.get(worldId)?.get(kind)?.getKeys() ?? [];
  return Math.min(...cells.map((to) => (to - cellNum + size) % size || size), cells.length ? size : 0);
}

/** Between the street, which begins anew each time, and the place in the hall that was left. */
function travel({ player: { miniWorldMgr: board } }: Visit): Stop {
  // Only the street's place is reset. The hall keeps its own `pos`, so the next change leads back
  // to it.
  board.isInStreet = !board.isInStreet;
  if (board.isInStreet) board.streetWorld.pos = 1;
  return { action: A.Transportation };
}

/**
 * The record type demands an entry for each kind of cell. coins() and tax() are called while the
 * table is built, so these constants have to stand above it.
 */
const LANDINGS: Readonly<Record<E_MiniWorldCellType, (visit: Visit) => Stop>> = {
  [C.Start]: coins(5),
  [C.Prison]: coins(1),
  [C.Park]: coins(1),
  [C.Imprison]: () => ({ action: A.Prison }),
  [C.KickTheGuild]: raidOrHunt,
  [C.RandomEvent]: drawEvent,
  [C.Defense]: shield,
  [C.Tax]: tax(2),
  [C.QuantumTax]: tax(4),
  [C.HappyFund]: tax(2, (player, amount) => (partOf(player, 0).lost += amount)),
  [C.DeviceArea]: deviceArea,
  [C.BlockParty]: coins(10),
  [C.BlockBuilding]: ({ player, cell, multiple }) => {
    // Two minutes of the player's income come on top of what the building itself earns in
    // `DeviceIncomeMin`.
    const income = SDBusiness.getStreetBuildingIncome(player, cell.cellParam[0]).get(Coin) ?? 0;
    return { action: A.GetRes, ...payOut(player, Coin, minutesOf(player, 2) + income * MiniWorldConstant.DeviceIncomeMin, multiple) };
  },
  [C.Transportation]: travel,
  [C.MassiveCoins]: coins(20),
  [C.ResCell]: resource,
  [C.SpecialResCell]: resource,
};

/** Moves the piece and lets it land, as often as the cells lead it on. */
export function move(player: Player, steps: number, multiple: number): Pick<Roll, 'landings' | 'passStart'> {
  // Each round walks `left` steps, runs the cell's stop and takes its `steps` as the next way. A
  // roll of 7 onto an event that leads back 3 gives two landings, with `stepNum` 7 and -3. The
  // loop ends when a stop leads nowhere, at the limit, or at a cell without data.
  const landings: Landing[] = [];
  let passStart: Roll['passStart'];
  for (let left = steps, n = 0; left && n < LEAD_LIMIT; n++) {
    const data = boardOf(player);
    const path = SDMiniWorld.getPath(data.worldId, data.pos, left);
    // Going backward passes nothing: it counts no cells, completes no lap and pays nothing for the
    // start.
    const passed = left > 0 ? path : [];
    data.pos = path.at(-1) ?? data.pos;
    for (const cellNum of passed) {
      const kind = CEMiniWorldBoard.getCell(data.worldId, cellNum)?.cellType;
      if (kind) countDeed(player, E_TaskType.MWPassCell, 1, [kind]);
    }
    if (passed.includes(1)) {
      data.circle++;
      player.miniWorldMgr.isRunedCircle = true;
      // A piece that stops right on cell 1 gets nothing here, because that cell's own stop is
      // still to run below.
      if (data.pos !== 1) passStart = passedStart(player, multiple);
    }
    const cell = CEMiniWorldBoard.getCell(data.worldId, data.pos);
    if (!cell) break;
    // `steps` is taken out so that it steers the loop and does not end up in the landing that is
    // sent.
    const { steps: next = 0, ...stop } = LANDINGS[cell.cellType as E_MiniWorldCellType]({ player, cell, multiple });
    landings.push({ stepNum: left, ...stop });
    countDeed(player, E_TaskType.MWGoToCell, 1, [cell.cellType]);
    earnPoints(player, cell, multiple);
    // Only a raid and the prison stay open on the board after the move; any other stop clears what
    // was there. `data` is still the board of this landing, even if the stop has just switched
    // between hall and street.
    data.action = stop.action === A.PVP || stop.action === A.Prison ? stop.action : A.None;
    data.actionParam = 0;
    left = next;
  }
  return { landings, passStart };
}

function passedStart(player: Player, multiple: number): Roll['passStart'] {
  // The passport counts here and again in payOut(): with 10% each and five minutes worth 1000, a
  // multiple of 1 pays 1210.
  const raise = SDMiniWorld.isActivityPassport(player) ? MiniWorldConstant.addPassStartRateByPassport / E_BIZConfig.PERCENT_BASE : 0;
  return payOut(player, Coin, minutesOf(player, 5) * (1 + raise), multiple).reward;
}

function earnPoints({ miniWorldMgr: { limitActivity } }: Player, { cellType }: CDMiniWorldBoard, multiple: number): void {
  // Without a row for the activity there are no points. They come with each landing, so one roll
  // that leads on can earn them several times.
  const cycle = CDMiniWorldLimitActBasic.getData(limitActivity.activityId);
  if (cycle?.type.includes(cellType) && limitActivity.endTime > ITimer.getServerTime())
    limitActivity.activityIntegral += cycle.point * multiple;
}

/** Faces of so many dice; the first throw of the first two boards is known. */
export function throwDice(player: Player): number[] {
  const { normalWorld, level, isInStreet } = player.miniWorldMgr;
  const { Level1FirstDiceFixNum, Level2FirstDiceFixNum } = MiniWorldConstant;
  // `circle` is still 0 and the piece still on cell 1, so this holds only until the first move
  // away from the start of a hall.
  const isFirst = !isInStreet && !normalWorld.circle && normalWorld.pos === 1;
  // From level 3 on the index finds nothing, and the dice are thrown at random.
  const known = isFirst ? [Level1FirstDiceFixNum, Level2FirstDiceFixNum][level - 1] : 0;
  // The fixed number is the sum of two dice, whatever `diceNum` says: 7 becomes 4 and 3. It may be
  // 12 at most, or a face would show more than 6.
  if (known) return [Math.ceil(known / 2), Math.floor(known / 2)];
  return Array.from({ length: CDMiniWorldBasic.getData(boardOf(player).worldId)?.diceNum || 2 }, () => MathUtils.random(1, 6));
}
