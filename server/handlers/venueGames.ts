// The games of the halls and their components. What comes to light here is an amount of a resource, or customers.

import { MathUtils } from '../../src/api/math/MathUtils';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDAbilityChamberLevel, CDConnectGame, CDGameConfig, CDGamePoint2048, CDHotspringGame } from '../../src/data/excel';
import { type Player, UnRecruitCustomer, type VenueGame, type VenueGameMapItem } from '../../src/data/struct';
import {
  E_BIZVenueType,
  E_ItemValueType,
  E_MsgCode,
  E_ResId,
  E_RewardType,
  E_TaskType,
  E_UnRecruitCustomerType,
} from '../../src/shared/enums';
import { CUSTOMERS, SECONDS, SURPRISE } from '../../src/shared/server_data/SDConnectGame';
import { SDGame3Tiles, E_RewardType as TileKind } from '../../src/shared/server_data/SDGame3Tiles';
import { type Find, SDGameMining } from '../../src/shared/server_data/SDGameMining';
import { SDVenue } from '../../src/shared/server_data/SDVenue';
import { SDVenueGame } from '../../src/shared/server_data/SDVenueGame';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, grantItems, spend } from '../goods';
import { Kept } from '../kept';
import { serve } from '../serve';

const { GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;

/** Null while the game is not open. */
function openGame(player: Player, hall: number): VenueGame | null {
  const game = SDVenue.isGameOpen(player, hall) ? player.business.getVenue(hall)?.venueGame : null;
  // A level of 0 becomes 1 and is written into the record, so the handlers below can read their
  // level tables with it directly.
  if (game) game.level ||= 1;
  return game ?? null;
}

/**
 * Keyed by hall: payStep looks up the quest here, so a hall whose steps are paid needs an entry.
 */
const PLAYED: Readonly<Record<number, E_TaskType>> = {
  [GravityChamber]: E_TaskType.Venue2GameCount,
  [AbilityChamber]: E_TaskType.Venue3GameCount,
  [Bathroom]: E_TaskType.Venue4GameCount,
  [TherapyRoom]: E_TaskType.Venue5GameCount,
};

/** Quests count each step as a game played. */
function payStep(player: Player, hall: number): E_MsgCode {
  // One unit of the hall's step resource is the price. A falsy code means it was paid, and only
  // then does the quest advance.
  const code = spend(player, [CDGameConfig.getData(hall)?.stepResId ?? 0], [1]);
  if (!code) countDeed(player, PLAYED[hall], 1, [hall]);
  return code;
}

/** Tells what it came to: minutes of income arrive as coins or books. */
function bring(player: Player, { resId, num }: Find): { reward: { res: { idArr: number[]; numArr: number[] } } } {
  if (resId === CUSTOMERS) invite(player, num);
  // Customers never reach grantItems: the condition gives false, `|| {}` makes that an empty
  // object, and the defaults report resId and num as drawn. For anything else the reply names what
  // grantItems says it credited, which can differ from the draw in id and number.
  const { idArr = [resId], numArr = [num] } = (resId !== CUSTOMERS && grantItems(player, [resId], [num]).reward?.res) || {};
  return { reward: { res: { idArr, numArr } } };
}

/** Anybody who knows the way. */
function invite({ business: { customerMgr } }: Player, count: number): void {
  const known = customerMgr.getTypeInfoKeys();
  const waiting = customerMgr.getUnRecruitCustomer(E_UnRecruitCustomerType.SmallGame) ?? UnRecruitCustomer.create();
  // Each customer is a pick of its own, so 3 customers may all raise the count of one type. With
  // no known type the loop does not run at all.
  for (let i = 0; i < count && known.length; i++) {
    const id = MathUtils.pick(known);
    waiting.putUnRecruitCustomer(id, waiting.getUnRecruitCustomer(id) + 1);
  }
  // A holder that was created above is not yet known to the manager; without this its counts would
  // be lost.
  customerMgr.putUnRecruitCustomer(E_UnRecruitCustomerType.SmallGame, waiting);
}

/**
 * The three arrays are parallel: with ids [5, 7] and counts [10, 2], drawing 7 finds index 1 and
 * gives 2. A count that is missing or 0 becomes 1, and the first id stands in when nothing is
 * drawn. An id listed twice gets the count of its first place.
 */
function draw(ids: readonly number[], counts: readonly number[], weights: readonly number[]): Find {
  const resId = MathUtils.getRandomKeyByWeight(ids, weights) ?? ids[0];
  return { resId, num: counts[ids.indexOf(resId)] || 1 };
}

// ---- steps: doubling chips, and the start of the link game ----

/** When a link game began whose take has not come yet. */
const linkGames = new Kept<number>('linkGame');

serve('business/venue/game/UseVenueGameStep', (player, { venueId }) => {
  const game = openGame(player, venueId);
  // Only these two halls pay through this request; tiles and mine call payStep in their own
  // handlers, after checking the chosen cell.
  if (!game || (venueId !== GravityChamber && venueId !== TherapyRoom)) return E_MsgCode.ConditionNotMet;
  const code = payStep(player, venueId);
  if (code) return code;
  // This note is the right to one take. Paying again before handing in replaces the start time and
  // does not add a second right.
  if (venueId === TherapyRoom) linkGames.set(player, ITimer.getServerTime());
  else {
    // Component 1 picks the row of chances; while it is still at level 0, row 1 is used.
    const points = CDGamePoint2048.getData(game.getComponent(1) || 1);
    if (points) bring(player, draw(points.everyReward, points.everyRewardNum, points.weight));
  }
  return E_MsgCode.Success;
});

/** Nobody links faster, and no game lasts longer. */
const LINK_MS = 250;
/**
 * Together with LINK_MS this caps a take at 2400 pairs (600,000 ms / 250 ms), however late it is
 * handed in.
 */
const LONGEST_LINK_GAME = 10 * E_Timer.Minute;

/** The most that one pair holds of anything. */
function mostInPair(resId: number): number {
  // An id missing from a list has index -1, which reads as undefined and counts as 0. An id found
  // in no row therefore has a maximum of 0, and the division in the handler below turns it into
  // Infinity, which no elapsed time covers.
  const counts = CDConnectGame.dataMap
    .getValues()
    .flatMap(({ items, itemNums, mysteryItems, mysteryItemsCount }) => [
      itemNums[items.indexOf(resId)] ?? 0,
      resId === SECONDS ? 0 : (mysteryItemsCount[mysteryItems.indexOf(resId)] ?? 0),
    ]);
  return Math.max(0, ...counts);
}

/** The client counts its take by itself: once for each game that was paid, and no more than there was time for. */
serve('business/venue/game/RecvVenueGameReward', (player, { venueId, resIdArr, resNumArr }) => {
  const began = linkGames.get(player);
  if (venueId !== TherapyRoom || began === undefined) return E_MsgCode.AlreadyReceived;
  // Counts the fewest pairs that could yield the take: 25 of a thing that comes 10 to a pair at
  // most needs 3 pairs, or 750 ms. A number that is missing, zero or negative makes the sum
  // Infinity.
  const pairs = resIdArr.reduce((sum, id, i) => sum + (resNumArr[i] > 0 ? Math.ceil(resNumArr[i] / mostInPair(id)) : Infinity), 0);
  // The device may hand it in much later.
  if (!(pairs * LINK_MS <= Math.min(ITimer.getServerTime() - began, LONGEST_LINK_GAME))) return E_MsgCode.ParamError;
  // Removed only after the check, so a refused take leaves the right in place, and before the
  // granting, so one payment is redeemed once.
  linkGames.delete(player);
  const take = new Map<number, number>();
  // The same id can come from several entries and from surprises, so amounts are summed before
  // they are granted.
  const add = ({ resId, num }: Find): unknown => take.set(resId, (take.get(resId) ?? 0) + num);
  for (const [i, resId] of resIdArr.entries()) {
    const { items = [], itemNums = [], itemsWeight = [] } = CDConnectGame.getData(1) ?? {};
    // Fractions are dropped on both paths: 2.7 of a resource becomes 2, and 2.7 surprises make two
    // draws. The time check above keeps the loop short.
    if (resId !== SURPRISE) add({ resId, num: Math.floor(resNumArr[i]) });
    else for (let left = resNumArr[i]; left >= 1; left--) add(draw(items, itemNums, itemsWeight));
  }
  // Customers are no resource, so they go to invite and must leave the map before the rest is
  // granted.
  invite(player, take.get(CUSTOMERS) ?? 0);
  take.delete(CUSTOMERS);
  return grantItems(player, [...take.keys()], [...take.values()]);
});

// ---- tiles ----

const tilesGame = (player: Player): VenueGame | null => openGame(player, Bathroom);

/**
 * Empties board and tray together, then lays out the current level. A caller that raises the level
 * must do so first. Cells lie under their own id, which the undo relies on.
 */
function deal(game: VenueGame): void {
  game.clearMapMap(true);
  game.clearTempMap(true);
  for (const cell of SDGame3Tiles.generateMap(game.level)?.getValues() ?? []) game.putMap(cell.id, cell);
}

serve('business/venue/game/GenerateGame3TilesMap', (player) => {
  const game = tilesGame(player);
  if (!game) return E_MsgCode.ConditionNotMet;
  // A new deal needs both board and tray empty, so repeating the request keeps a game in progress.
  if (!game.map.size() && !game.temp.size()) deal(game);
  return E_MsgCode.Success;
});

/**
 * Amounts are left out: tiles with 5 and 10 of the same resource match, and the tile that
 * completes the three decides what is paid.
 */
const kindOf = (cell: VenueGameMapItem): string => `${cell.getValue(E_ItemValueType.RewardType)}:${cell.getValue(E_ItemValueType.ResId)}`;

serve('business/venue/game/TakeGame3Tiles', (player, { index }) => {
  const game = tilesGame(player);
  const level = game && CDHotspringGame.getData(game.level);
  if (!level || !SDGame3Tiles.isCanTake(index, game)) return E_MsgCode.ConditionNotMet;
  const code = payStep(player, Bathroom);
  if (code) return code;

  // Copied before the board's cell is removed, because the tile lives on in the tray and is read
  // again below.
  const taken = game.getMap(index)?.clone() as VenueGameMapItem;
  game.removeMap(index, true);
  // Keys grow with each tile taken, so the last key is the newest tile; RevokeGame3Tiles depends
  // on that. After keys 1, 2 and 5 comes 6.
  game.putTemp((game.getTempKeys().at(-1) ?? 0) + 1, taken);
  const alike = game.getTempKeys().filter((key) => kindOf(game.getTemp(key) as VenueGameMapItem) === kindOf(taken));
  // Matching comes before the size check, so a third alike tile still pays when it fills the tray.
  // A full tray without three alike deals the same level anew.
  if (alike.length < 3) {
    if (game.temp.size() < SDGame3Tiles.getMaxTempCount()) return {};
    deal(game);
    return { isReset: true };
  }
  // `level` was read before any level-up below, so the mystery draw uses the level that was
  // played.
  const found =
    taken.getValue(E_ItemValueType.RewardType) === TileKind.Mystery
      ? draw(level.mysteryItems, level.mysteryItemsCount, level.mysteryItemsWeight)
      : { resId: taken.getValue(E_ItemValueType.ResId), num: taken.getValue(E_ItemValueType.Num) };
  for (const key of alike) game.removeTemp(key, true);
  if (!game.map.size()) {
    // Without a further row the last level is simply dealt again.
    if (CDHotspringGame.getData(game.level + 1)) game.level++;
    deal(game);
  }
  return bring(player, found);
});

serve('business/venue/game/RevokeGame3Tiles', (player) => {
  const game = tilesGame(player);
  const last = game?.getTempKeys().at(-1);
  if (!game || last === undefined) return E_MsgCode.ConditionNotMet;
  // The counter is set back by the daily task below, so the free number holds for one day.
  if (game.revokeCount >= (CDGameConfig.getData(Bathroom)?.freeRevokeCount ?? 0)) return E_MsgCode.ExpendItemLimit;
  game.revokeCount++;
  const cell = game.getTemp(last)?.clone() as VenueGameMapItem;
  game.removeTemp(last, true);
  game.putMap(cell.id, cell);
  return E_MsgCode.Success;
});

serve('business/venue/game/ResetGame3Tiles', (player) => {
  const game = tilesGame(player);
  if (!game?.map.size()) return E_MsgCode.ConditionNotMet;
  if (game.resetCount >= (CDGameConfig.getData(Bathroom)?.freeResetCount ?? 0)) return E_MsgCode.ExpendItemLimit;
  game.resetCount++;
  // The new layout is worked out from the tiles still on the board, so it must exist before the
  // board is cleared. The tray stays as it is.
  const dealt = SDGame3Tiles.resetMap(game.map);
  game.map.clear();
  for (const cell of dealt.getValues()) game.putMap(cell.id, cell);
  return E_MsgCode.Success;
});

eachDay((player) => {
  // Read directly and not through openGame, so the counters are cleared whether or not the game is
  // open.
  const game = player.business.getVenue(Bathroom)?.venueGame;
  if (game) game.resetCount = game.revokeCount = 0;
});

// ---- the mine and its machine ----

serve('business/venue/game/GenerateGameMiningMap', (player) => {
  const game = openGame(player, AbilityChamber);
  if (!game) return E_MsgCode.ConditionNotMet;
  if (!game.map.size()) SDGameMining.generateMap(game);
  return E_MsgCode.Success;
});

serve('business/venue/game/DigGameMining', (player, { index }) => {
  const game = openGame(player, AbilityChamber);
  // Checked before payStep, so a refused dig costs nothing.
  if (!game || !SDGameMining.isCanDig(index, game)) return E_MsgCode.ConditionNotMet;
  const code = payStep(player, AbilityChamber);
  if (code) return code;
  const found = SDGameMining.dig(game, index);
  return found ? bring(player, found) : {};
});

/** Points that each purification gives beside what it draws. */
const STONES = 20;

serve('business/venue/game/AbilityGetRes', (player, { count }) => {
  const rows = CDAbilityChamberLevel.dataMap.getValues();
  if ((count !== 1 && count !== 10) || !rows.length) return E_MsgCode.ParamError;
  // The first row sets the price for every draw; the other rows matter only for weight and reward.
  // A price of 3 becomes 30 for ten draws.
  const { costMaterialsId, costMaterialsCount } = rows[0];
  const code = spend(
    player,
    costMaterialsId,
    costMaterialsCount.map((one) => one * count),
  );
  if (code) return code;
  countDeed(player, E_TaskType.AbilityGetResCount, count);
  // Ten draws start with 200 stones, and a row that also gives EnergyStone adds to this same
  // entry.
  const amounts = new Map<number, number>([[E_ResId.EnergyStone, STONES * count]]);
  const weights = rows.map(({ weight }) => weight);
  for (let i = 0; i < count; i++) {
    const { rewardItem, rewardItemNum } = MathUtils.getRandomKeyByWeight(rows, weights) ?? rows[0];
    amounts.set(rewardItem, (amounts.get(rewardItem) ?? 0) + rewardItemNum);
  }
  const ids = [...amounts.keys()];
  return grant(
    player,
    ids.map(() => E_RewardType.Res),
    ids,
    [...amounts.values()],
  );
});

serve('business/venue/game/LevelUpVenueComponent', (player, { venueId, componentId }) => {
  if (!SDVenue.isVenueOpen(player, venueId)) return E_MsgCode.ConditionNotMet;
  const refusal = SDVenueGame.checkLevelUp(player, venueId, componentId);
  if (refusal) return refusal;
  // Price and row belong to the level being reached: going from 2 to 3 pays for row 3. The level
  // is stored only after spend succeeds.
  const level = SDVenueGame.getComponentLevel(player, venueId, componentId) + 1;
  const row = SDVenueGame.getComponentRow(venueId, componentId, level);
  const code = spend(player, row?.costMaterialsId ?? [], row?.costMaterialsCount ?? []);
  if (code) return code;
  player.business.getVenue(venueId)?.venueGame.putComponent(componentId, level);
  // Components begin at level 0, so their levels add up to the number of upgrades.
  for (const type of [E_TaskType.VenueGameLevel, E_TaskType.VenueGameLevelCount]) countDeed(player, type, 1, [venueId]);
  return E_MsgCode.Success;
});
