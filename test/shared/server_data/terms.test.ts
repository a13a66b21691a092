/*
 * Checks when a step of growth is allowed and which code refuses it. A price function describes
 * the terms of one step for a player, refusalOf turns them into a message code, and isOpenTo
 * answers with yes or no. Before each test a new player is made who owns plenty of everything, so
 * that cost cannot be the reason for a refusal. The tests then take away one condition at a time.
 */
import { beforeEach, expect, test } from 'vitest';
import { assign } from '../../../src/api/utils/assign';
import { CDDevice, CDHeroAdvance, CDItemType } from '../../../src/data/excel';
import type { Player } from '../../../src/data/struct';
import { E_BIZVenueType, E_HeroConfigId, E_MsgCode, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { SDDevice } from '../../../src/shared/server_data/SDDevice';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDStreet } from '../../../src/shared/server_data/SDStreet';
import {
  canGrow,
  isOpenTo,
  isSeatReached,
  priceOfDeviceStep,
  priceOfHeroLevel,
  priceOfHeroStar,
  priceOfShopLevel,
  refusalOf,
  refusalOfSeat,
} from '../../../src/shared/server_data/terms';
import { fixturePlayer } from '../../support/player';

const { Success, ParamError, ConditionNotMet, MaxLevel, AlreadyDone, ResNotEnough } = E_MsgCode;

let player: Player;
/**
 * Experience is left out because the level of the player hangs on it. So own(0) makes him poor
 * without lowering his level, and the tests set experience apart from the rest.
 */
const own = (amount: number): void => {
  for (const id of CDItemType.dataMap.getKeys()) if (id !== E_ResId.Experience) player.putRes(id, amount);
};
beforeEach(() => {
  player = fixturePlayer();
  own(1e9);
});

test('a hero grows as far as the level of the player, and only a chief fighter does', () => {
  const [chief] = player.heroMgr.startingHero.getHeroValues();
  // A hero the player has but who is not in the starting team; only those in the team may be
  // levelled.
  const other = player.heroMgr.getHeroKeys().find((id) => !player.heroMgr.startingHero.getHeroValues().includes(id)) ?? 0;
  const { level } = player.heroMgr.getHero(chief) ?? { level: 0 };
  const refusal = (heroId: number, target?: number): E_MsgCode => refusalOf(player, priceOfHeroLevel(player, heroId, target));
  // Without a target the next level is meant. The present level as a target is no step at all and
  // gives ParamError, and one far beyond the cap gives MaxLevel.
  expect([refusal(chief), refusal(chief, level), refusal(chief, 1e4), refusal(other)]).toEqual([
    Success,
    ParamError,
    MaxLevel,
    ConditionNotMet,
  ]);
  own(0);
  // The code for a missing resource lies above ResNotEnough instead of being equal to it.
  expect(refusal(chief)).toBeGreaterThan(ResNotEnough);
  // Without experience the player falls back in level, and the hero now stands at or above the
  // cap. He is still poor, so MaxLevel is reported ahead of the missing resources.
  player.putRes(E_ResId.Experience, 0);
  expect(refusal(chief)).toBe(MaxLevel);
});

test('pieces of others pay for a star only in the number that it takes; until the player has chosen, any will do', () => {
  const hero = player.heroMgr.getHero(E_HeroConfigId.SunWuKong);
  const rows = CDHeroAdvance.dataMap.getValues().filter(({ heroId }) => heroId === E_HeroConfigId.SunWuKong);
  const at = rows.findIndex((row) => row.expendCamp + row.expendAll > 0);
  // The hero is put on the step just before the first row that costs pieces of others, so that
  // this row is the next one he has to pay.
  assign(hero, { starLevel: rows[at - 1].star, subStarLevel: rows[at - 1].minStar });
  const { expendAll, expendCamp } = rows[at];
  const needed = expendAll + expendCamp;
  const column = expendAll ? CDHeroAdvance.index.expendAll : CDHeroAdvance.index.expendCamp;
  const [piece] = SDHero.getHeroStarPieceRes(player, E_HeroConfigId.SunWuKong, column).getKeys();
  const refusal = (...counts: number[]): E_MsgCode =>
    refusalOf(player, priceOfHeroStar(player, E_HeroConfigId.SunWuKong, { ids: counts.map(() => piece), counts }));
  // The right number of one piece passes and one fewer does not. Splitting it into two entries of
  // the same piece is refused as well, although the sum is right.
  expect([refusal(needed), refusal(needed - 1), refusal(needed - 1, 1)]).toEqual([Success, ParamError, ParamError]);
  expect(isOpenTo(player, priceOfHeroStar(player, E_HeroConfigId.SunWuKong))).toBe(true);
  own(0);
  // With no choice made, the question is whether the pieces at hand could be enough. One short of
  // the number, with all others at 0, they cannot.
  player.putRes(piece, needed - 1);
  expect(isOpenTo(player, priceOfHeroStar(player, E_HeroConfigId.SunWuKong))).toBe(false);
});

test('a seat opens once, at its level', () => {
  // Opened seats are forgotten first, since the fixture may have some. Without experience only
  // seat 0 is then within reach.
  player.heroMgr.clearBattleTeamSiteStatusMap(true);
  player.putRes(E_ResId.Experience, 0);
  expect([0, 8, 9].map((seat) => refusalOfSeat(player, seat))).toEqual([Success, ConditionNotMet, ConditionNotMet]);
  player.heroMgr.putBattleTeamSiteStatus(0, 1);
  // Being reached depends on the level alone and stays true after opening; only the refusal
  // changes.
  expect([refusalOfSeat(player, 0), isSeatReached(player, 0)]).toEqual([AlreadyDone, true]);
});

test('a shop wants to see visitors, and is built on one level at a time', () => {
  const [shop] = SDStreet.getOpenedBuildingList(player);
  const refusal = (): E_MsgCode => refusalOf(player, priceOfShopLevel(player, shop.id));
  // A levelUpTime of 0 means that no building work is going on. Any other value refuses the next
  // level, even when there are visitors enough.
  assign(shop, { level: 1, levelUpTime: 0, visitorCount: 0 });
  expect(refusal()).toBe(ConditionNotMet);
  shop.visitorCount = 1e6;
  expect(refusal()).toBe(Success);
  shop.levelUpTime = 1;
  expect(refusal()).toBe(ConditionNotMet);
});

test('a device ahead of its theme waits for the others', () => {
  const devices = player.business.getVenue(E_BIZVenueType.FightHall)?.getDeviceValues() ?? [];
  const refusalAt = (level: number): E_MsgCode => {
    // The devices are told apart by their highest level, and id 0 stands in when none matches. The
    // one at level 2 is ahead and has to wait.
    const device = devices.find((one) => SDDevice.getMaxLevel(one) === level);
    return refusalOf(player, priceOfDeviceStep(player, device?.id ?? 0));
  };
  expect([1, 2].map(refusalAt)).toEqual([Success, ConditionNotMet]);
  for (const device of devices) device.subLevel = 10;
  expect([1, 2].map(refusalAt)).toEqual([MaxLevel, MaxLevel]);
});

test('new devices grow up to the number that the player may have, others also beyond it', () => {
  const growing = (): boolean[] => {
    const isGrowing = (isOwned: boolean): boolean =>
      CDDevice.dataMap
        .getValues()
        .some((row) => !!player.business.getVenue(row.venueId)?.getDevice(row.id) === isOwned && canGrow(player, row));
    return [isGrowing(false), isGrowing(true)];
  };
  player.putProperty(E_PlayerPropertyId.Popularity, 1000);
  expect(growing()).toEqual([true, true]);
  // The lower level shrinks the number of devices allowed. That stops new ones, while those
  // already owned may still grow.
  player.putRes(E_ResId.Experience, 0);
  expect(growing()).toEqual([false, true]);
});
