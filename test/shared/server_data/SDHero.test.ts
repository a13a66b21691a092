/*
 * Covers what heroes bring to the places where they are stationed, and where they are bound. A
 * hero's star decides his skill levels, the place holds him in a slot, and the skill row says what
 * he raises and where. The tests change these three and compare rates, incomes and rewards. Rates
 * come as fractions, while skill rows count in ten-thousandths, so 500 is 5 %.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDJobSkill } from '../../../src/data/excel';
import { type Building, ChallengeLog, GameReward, Hero, type Player, type Venue } from '../../../src/data/struct';
import { E_BIZJobSkillType, E_BIZStreetBuilding, E_BIZVenueType, E_HeroConfigId, E_ResId } from '../../../src/shared/enums';
import { CEExerciseBasic } from '../../../src/shared/excel_extend/battleMode';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { plain } from '../../support/maps';
import { DAY, fixturePlayer, HOUR, NOW, setTime, steadyIncomes } from '../../support/player';

const hero = E_HeroConfigId;
const { Mansion, FightHall, GravityChamber, AbilityChamber } = E_BIZVenueType;
const { EquipmentStore, Barbecue, TattooStore } = E_BIZStreetBuilding;
const { Coin, Book } = E_ResId;
/** Minutes of offline income: usual, by the third level of the privilege, and by the rank of the business. */
const LONGEST = 480 + 60 + 120;

let player: Player;
let hall: Venue;
let store: Building;
beforeEach(() => {
  player = fixturePlayer();
  hall = player.business.getVenue(FightHall) as Venue;
  store = player.business.streetMgr.getBuilding(EquipmentStore) as Building;
});
/**
 * Returns the row that the tested code reads, not a copy. Tests keep the old values and put them
 * back where later checks need them.
 */
const skill = (id: number) => CDJobSkill.getData(id) as CDJobSkill;
/** Gives the player a hero of this star. */
const own = (configId: number, starLevel: number) => player.heroMgr.putHero(configId, Hero.create({ configId, level: 1, starLevel }));

// The stars 6 and 9 bring Cao Cao the two levels of his skill for halls, and Van Gogh his one for shops: 5 and 7 %.
test('heroes raise the income of their place by their skills and their attribute', () => {
  const rates = () => [
    SDHero.getHeroForVenueIncomeRate(player, FightHall),
    SDHero.getHeroForVenueIncomeRate(player, FightHall, hero.CaoCao),
    SDHero.getHeroForVenueIncomeRate(player, FightHall, hero.FanGao),
    SDHero.getHeroForVenueShowRate(player, AbilityChamber, hero.CaoCao),
    SDHero.getHeroForBuildingIncomeRate(player, EquipmentStore),
    SDHero.getHeroForBuildingShowRate(player, EquipmentStore, hero.FanGao),
  ];
  // Each star from the fifth on gives 5 %.
  expect(rates()).toEqual([0.05, 0.05, 0, 0.05, 0.05, 0.2]);
  // Nine stars give five times 5 % from the fifth on, and the second skill level 7 %: 0.32 in all.
  own(hero.CaoCao, 9);
  // The shop adds up its heroes: 0.05 from before and 0.2 from Van Gogh make 0.25.
  store.accreditMgr.putAccreditHero(1, hero.FanGao);
  expect(rates()).toEqual([0.32, 0.32, 0, 0.32, 0.25, 0.2]);
  // Training raises the same skill: its levels come on top of the two.
  const trained = [1, 2, 5].map((workLevel) => {
    // Each level of training adds 2 %: 0.32 becomes 0.34, 0.36 and, at level 5, 0.42.
    assign(player.heroMgr.getHero(hero.CaoCao), { workLevel });
    return rates()[0];
  });
  expect(trained).toEqual([0.34, 0.36, 0.42]);
  assign(player.heroMgr.getHero(hero.CaoCao), { workLevel: 0 });

  const { validVenue } = skill(201);
  // The hall loses the 7 % of the skill and keeps the 25 % of the stars, while the ability
  // chamber, now the one named place, still shows 0.32.
  skill(201).validVenue = [AbilityChamber];
  expect(rates()).toEqual([0.25, 0.25, 0, 0.32, 0.25, 0.2]);
  skill(201).validVenue = []; // everywhere
  expect(rates()[0]).toBe(0.32);
  // With one value too many in the row the skill is left out, and only the 25 % of the stars
  // remain.
  skill(201).param.push(1); // a row that doesn't fit
  expect(rates()[3]).toBe(0.25);
  skill(201).param.pop();
  skill(201).validVenue = validVenue;
  // A locked hall earns nothing from its heroes; the rates of the other places stay.
  hall.unlockTime = 0;
  expect(rates()).toEqual([0, 0, 0, 0.32, 0.25, 0.2]);
});

test('what customers pay is raised only by skills that name the place', () => {
  // Keeps the output quiet and records the calls, which are compared at the end.
  const log = vi.spyOn(console, 'log').mockImplementation(() => {});
  own(hero.CaoCao, 9);
  const rate = (heroId: number, kind: 1 | 2 = 1) => SDHero.getHeroAddRate(player, heroId, FightHall, kind);
  const { validVenue } = skill(201);
  skill(201).validVenue = [];
  // An empty list means nowhere here, unlike for the income rates, where it means everywhere.
  expect(rate(hero.CaoCao)).toBe(0);
  skill(201).validVenue = validVenue;
  // 1000 ten-thousandths are 10 %, which the next check sees as the factor 1.1. The second kind of
  // payment isn't raised by this skill.
  expect([rate(hero.CaoCao), rate(hero.CaoCao, 2), log.mock.calls.length]).toEqual([1000, 0, 0]);
  expect(SDHero.getPlaceAddRate(player, hall, 1)).toBe(1.1);
  // For a hero whom the player doesn't have the rate is 0, with one message in the log.
  expect([rate(hero.LvBu), log.mock.calls]).toEqual([0, [['英雄非法解锁!']]]);
});

test('skills that earn by themselves, at the place and with each idle reward', () => {
  // Sun Wukong brings 5 books a minute, and 10 more with a second level; Darwin 10 books with each idle reward.
  hall.accreditMgr.putAccreditHero(1, hero.SunWuKong);
  store.accreditMgr.putAccreditHero(1, hero.DaErWen);
  own(hero.DaErWen, 10);
  const income = () => plain(SDHero.getJobSkillForVenueIncome(player, FightHall));
  expect([income(), plain(SDHero.getJobSkillForAFKAddRes(player))]).toEqual([{ [Book]: 5 }, { [Book]: 15 }]);
  own(hero.SunWuKong, 9);
  // The second level adds to the first: 5 and 10 books. Asked for Cao Cao alone, who has no such
  // skill, the map is empty.
  expect([income(), SDHero.getJobSkillForVenueIncome(player, FightHall, hero.CaoCao).size()]).toEqual([{ [Book]: 15 }, 0]);
  expect(plain(SDHero.getJobSkillForBuildingIncome(player, EquipmentStore))).toEqual({ [Book]: 15 }); // Darwin has the same skill
  // With the shop locked nothing is left for the idle reward, so the hero in the hall had no part
  // in the 15 books.
  store.unlockTime = 0;
  expect(SDHero.getJobSkillForAFKAddRes(player).size()).toBe(0);
});

test('of the skills for the event house and for diamonds only the last one counts', () => {
  const mansion = player.business.getVenue(Mansion) as Venue;
  expect(SDHero.getJobSkillForEventHouse(player)).toBe(0);
  own(hero.BeiDuoFen, 10); // the second level
  own(hero.LvBu, 7);
  mansion.accreditMgr.putAccreditHero(0, hero.BeiDuoFen);
  expect(SDHero.getJobSkillForEventHouse(player)).toBe(700);
  mansion.accreditMgr.putAccreditHero(1, hero.LvBu);
  // The hero in the later slot replaces the 700 by his 500; neither the sum nor the larger value
  // counts.
  expect(SDHero.getJobSkillForEventHouse(player)).toBe(500);
  mansion.unlockTime = 0;
  // A locked mansion gives null, unlike an open one without the skill, which gives 0.
  expect(SDHero.getJobSkillForEventHouse(player)).toBeNull();

  const usual = skill(501).effectType;
  // Lets the same skill row act as another kind of skill, so the same two heroes serve again.
  skill(501).effectType = E_BIZJobSkillType.BuildingDiamondLimit;
  // The slots are the other way round than in the mansion, so now the 700 comes last.
  store.accreditMgr.putAccreditHero(0, hero.LvBu);
  store.accreditMgr.putAccreditHero(1, hero.BeiDuoFen);
  expect([EquipmentStore, Barbecue, TattooStore].map((id) => SDHero.getJobSkillForBuildingDiamondMax(player, id))).toEqual([700, 0, 0]);

  skill(501).effectType = E_BIZJobSkillType.StreetBuildingCustomerPay;
  const reward = GameReward.create({ res: { [Coin]: 100 } });
  // Changes the reward in place. Here both skills add up: 500 and 700 make 12 %, so 100 coins
  // become 112.
  SDHero.processSkillAddStreetReward(player, EquipmentStore, reward);
  expect(reward.getRes(Coin)).toBeCloseTo(112, 9);
  skill(501).effectType = usual;
});

test('where a hero is stationed', () => {
  // Key 1 holds the venues and key 2 the buildings in the street.
  expect(SDHero.getHeroAccreditPlace(player, hero.CaoCao)).toEqual({ 1: [FightHall], 2: [] });
  const isBusy = (...except: number[]) => SDHero.isAccrediting(player, hero.CaoCao, ...except);
  // The further arguments are places to overlook; -1 overlooks none. Without the hall he is free,
  // since he is stationed nowhere else.
  expect([isBusy(), isBusy(-1, -1), isBusy(Mansion), isBusy(FightHall)]).toEqual([true, true, true, false]);
  player.business.getVenue(Mansion)?.accreditMgr.putAccreditHero(0, hero.CaoCao);
  // With two places, overlooking one still leaves the other.
  expect([isBusy(Mansion), isBusy(FightHall)]).toEqual([true, true]);
  store.accreditMgr.putAccreditHero(1, hero.CaoCao);
  expect(SDHero.getHeroAccreditPlace(player, hero.CaoCao)).toEqual({ 1: [Mansion, FightHall], 2: [EquipmentStore] });
  // Cao Cao and Chang'e, each once.
  expect([SDHero.getAccreditOtherHero(player, 1, GravityChamber), SDHero.getAccreditOtherHero(player, 2, EquipmentStore)]).toEqual([2, 1]);
  // Working isn't the same as being stationed: Cao Cao has three places and works at none.
  expect([SDHero.getWorkingPlace(player, hero.DaErWen), SDHero.getWorkingPlace(player, hero.CaoCao)]).toEqual([[EquipmentStore], []]);
  // The id 0 asks for any place at all.
  expect([0, EquipmentStore, Barbecue].map((id) => SDHero.isWorking(player, hero.DaErWen, id))).toEqual([true, true, false]);
});

test('heroes are used up for a floor of the tower by the levels that they passed', () => {
  const { challengeMgr } = player.battleMgr;
  const [first, second, third] = CEExerciseBasic.exerciseMap.get(1)?.getValues() ?? [];
  challengeMgr.putChallengePassLog(first.id, ChallengeLog.create({ id: first.id, passTime: NOW, hero: { 0: 1001, 1: 1002 } }));
  challengeMgr.putChallengePassLog(second.id, ChallengeLog.create({ id: second.id, passTime: NOW, hero: { 0: 1002 } }));
  // Without a pass time the level isn't passed, so hero 1003 isn't used up.
  challengeMgr.putChallengePassLog(third.id, ChallengeLog.create({ id: third.id, hero: { 0: 1003 } }));
  // Hero 1002 passed two levels and is listed twice.
  expect([SDHero.getDungeonSendHero(player, 1), SDHero.getDungeonSendHero(player, 2)]).toEqual([[1001, 1002, 1002], []]);
  // Finds the first level that the hero passed, or null.
  expect([1002, 1003].map((id) => SDHero.getHeroSendDungeon(player, 1, id))).toEqual([first, null]);
});

test('a stationed hero gathers his own share, until no more can gather', () => {
  own(hero.CaoCao, 9);
  steadyIncomes(player);
  const perMin = (heroId: number) => plain(SDHero.calcHeroAccreditIncomePerMin(player, FightHall, 0, heroId));
  // The hall earns 310 coins and 28 books: 32 % of it, each rounded down.
  expect([perMin(hero.CaoCao), perMin(hero.FanGao)]).toEqual([{ [Coin]: 99, [Book]: 8 }, {}]);
  const gathered = (buildingId = 0, heroId = hero.CaoCao) => {
    const amounts = SDHero.calcHeroAccreditIncomePerMin(player, FightHall, buildingId, heroId);
    // The call turns the amounts per minute into totals in place and returns whether the limit is
    // reached. The array is evaluated from left to right, so plain sees the totals.
    return [SDHero.calcHeroAccreditIncome(player, FightHall, buildingId, heroId, amounts), plain(amounts)];
  };
  expect(gathered()).toEqual([false, { [Coin]: 99 * 60, [Book]: 8 * 60 }]);
  setTime(NOW + DAY);
  const [isFull, amounts] = gathered();
  // More than a day has passed, but only 660 minutes count.
  expect([isFull, amounts]).toEqual([true, { [Coin]: 99 * LONGEST, [Book]: 8 * LONGEST }]);
  setTime(NOW - 2 * HOUR); // a clock that runs behind
  // Negative time counts as none, so the amounts become 0 and not less.
  expect(gathered()).toEqual([false, { [Coin]: 0, [Book]: 0 }]);

  // In the street the shop counts: Chang'e earns 5 % by her stars and 5 % by a skill, of 240 coins and 9 books.
  setTime(NOW);
  skill(105).effectType = E_BIZJobSkillType.BuildingAddPerMin;
  // 500 stands for the 5 % of the skill.
  skill(105).param = [500, 0];
  // 10 % of 240 coins is 24 a minute, over 120 minutes. 10 % of 9 books is 0.9, rounded down to 0
  // before the minutes are multiplied, so no time brings a book.
  expect(gathered(EquipmentStore, hero.ChangE)).toEqual([false, { [Coin]: 24 * 120, [Book]: 0, [E_ResId.EnergyShards]: 0 }]);
});
