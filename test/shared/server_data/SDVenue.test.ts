/*
 * Checks which halls are open, what keeps an extension from being built, when the game of a hall
 * can be played and which trainings need a purchase. Each test starts with the player from
 * beforeEach and then lowers a value, changes a row or moves the clock. The states of an extension
 * and the reasons for a game are tried one after another, so that the one being tested decides the
 * answer.
 */
import { beforeEach, expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDExtendBuilding, CDGameConfig, CDMainQuest, CDSpecialTraining } from '../../../src/data/excel';
import { Goods, type Player, TaskInfo } from '../../../src/data/struct';
import { E_BIZVenueType, E_ExtendBuilding, E_ExtendState, E_PlayerPropertyId, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { SDVenue } from '../../../src/shared/server_data/SDVenue';
import { DAY, fixturePlayer, HOUR, NOW, setTime } from '../../support/player';

const hall = E_BIZVenueType;
let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});

test.each([
  [hall.FightHall, true, false],
  [hall.AbilityChamber, false, true],
  [hall.Bathroom, false, false],
])('hall %i is open: %s, waits to be opened: %s', (venue, open, waits) => {
  expect([SDVenue.isVenueOpen(player, venue), SDVenue.isVenueWaitToOpen(player, venue)]).toEqual([open, waits]);
});

test('open halls are listed in the order of their ids', () => {
  // Without a player no hall is open.
  expect(SDVenue.isVenueOpen(null, hall.FightHall)).toBe(false);
  const open = [hall.Mansion, hall.FightHall, hall.GravityChamber, hall.Street];
  expect(SDVenue.getOpenedVenueIdList(player)).toEqual(open);
  expect(SDVenue.getOpenedVenueList(player).map(({ id }) => id)).toEqual(open);
});

// The ability chamber asks for 80,000 coins, level 3 in tenacity and a popularity of 800 here.
test.each<[state: keyof typeof E_ExtendState, lacking: (player: Player) => void]>([
  ['Ready', () => {}],
  ['NeedPopularity', ({ property }) => property.put(E_PlayerPropertyId.Popularity, 799)],
  ['Need5d', ({ property }) => [E_PlayerPropertyId.Popularity, E_PlayerPropertyId.Tenacity].forEach((id) => void property.put(id, 0))],
  ['NeedRes', ({ res, property }) => [res.put(E_ResId.Coin, 79_999), property.put(E_PlayerPropertyId.Tenacity, 0)]],
  ['NeedLevel', ({ res }) => [E_ResId.Coin, E_ResId.Experience].forEach((id) => void res.put(id, 0))],
])('an extension is %s', (state, lacking) => {
  // The cases fix the order of the checks. NeedLevel lacks coins too, NeedRes lacks tenacity too
  // and Need5d lacks popularity too, so level comes before resources, then the property, then
  // popularity.
  assign(CDExtendBuilding.getData(E_ExtendBuilding.AbilityChamber), { expendNum: 80_000, needPopularity: 800 });
  player.putRes(E_ResId.Coin, 80_000);
  // Has to come after the coins are set, or the 79,999 and the 0 would be overwritten.
  lacking(player);
  expect(SDVenue.getExtendState(player, E_ExtendBuilding.AbilityChamber)).toBe(E_ExtendState[state]);
});

test('there is no extension without its row', () => {
  // -1 stands for no such extension.
  expect(SDVenue.getExtendState(player, 1)).toBe(-1);
});

test('the game of a hall is open on its first day, while the server is new, for its quest, and on some days of the week', () => {
  // Without a time the current one is used, which the test sets further down.
  const isOpen = (time?: number) => SDVenue.isGameOpen(player, hall.GravityChamber, time);
  const row = CDGameConfig.getData(hall.GravityChamber) as CDGameConfig; // on odd days, 7 being Sunday
  // NOW is a Wednesday, so the days are 3, 4, 5, 6, 7 and 1: Thursday and Saturday are closed.
  expect([0, 1, 2, 3, 4, 5].map((days) => isOpen(NOW + days * DAY))).toEqual([true, false, true, false, true, true]);
  row.firstTimeContinueDay = 21; // today's
  expect(isOpen(NOW + DAY)).toBe(true);
  // One day less and the Thursday lies outside the server's first days. It stays closed from here
  // on unless another reason opens it.
  row.firstTimeContinueDay = 20;
  expect(isOpen(NOW + DAY)).toBe(false);

  setTime(NOW + DAY); // a Thursday
  expect(isOpen()).toBe(false);
  const quest = CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.Venue2GameCount) ?? expect.fail();
  // The other main quests go first, so that this one alone can open the game.
  player.taskMgr.clearMainTaskMap();
  player.taskMgr.putMainTask(quest.questId, TaskInfo.create());
  expect(isOpen()).toBe(true);
  // Other tables ask for the games of other halls.
  quest.questType = E_TaskType.Venue5GameCount;
  expect(isOpen()).toBe(true);
  // With the quest gone again, the day on which the hall was unlocked is the reason left to test.
  player.taskMgr.clearMainTaskMap();
  const venue = player.business.getVenue(hall.GravityChamber);
  // The time is half a day before the clock's, which shows that the calendar day counts and not
  // the hours passed.
  if (venue) venue.unlockTime = NOW + 12 * HOUR; // the first moment of the same day
  expect(isOpen()).toBe(true);
  expect(SDVenue.isGameOpen(player, hall.AbilityChamber)).toBe(false);
});

test('some trainings are opened by a purchase', () => {
  const row = CDSpecialTraining.dataMap.getValues()[0];
  const isOpen = () => SDVenue.isSpecificTrainingDeviceUnlock(player, row.id);
  expect([isOpen(), SDVenue.isSpecificTrainingDeviceUnlock(player, 1)]).toEqual([true, false]);
  // A row without goods is open to everyone; with goodsId 7 it waits until those goods have a
  // buyTime.
  row.goodsId = 7;
  expect(isOpen()).toBe(false);
  player.shopMgr.putGoods(7, Goods.create({ id: 7, buyTime: NOW }));
  expect(isOpen()).toBe(true);
});
