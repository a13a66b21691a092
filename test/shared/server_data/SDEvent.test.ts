/*
 * Follows the cases of the event house from their creation to the taken reward. The status isn't
 * stored: it results from the times in the event, the clock, the level of the house and the
 * player's cards. The tests therefore move the clock or change the player and ask again. Further
 * tests cover the weights of the grades, the heroes who fit a case and the heroes who are free.
 */
import { beforeEach, expect, test } from 'vitest';
import { CDHeroBase } from '../../../src/data/excel';
import { Event, Hero, type Player, Vip } from '../../../src/data/struct';
import { E_BIZCustomerType, E_BIZEventGrade, E_BIZEventStatus, E_BIZVenueType, E_HeroConfigId, E_VipType } from '../../../src/shared/enums';
import { SDEvent } from '../../../src/shared/server_data/SDEvent';
import { fixturePlayer, HOUR, MINUTE, NOW, setTime } from '../../support/player';

const hero = E_HeroConfigId;
const { Purple, Orange, Red } = E_BIZEventGrade;
let player: Player;
beforeEach(() => {
  player = fixturePlayer();
});

// Blue cases wait for 8 hours and take 30 minutes, two less by the second level of the house.
test.each<[status: keyof typeof E_BIZEventStatus, event: object, at?: number]>([
  ['NotDeal', {}, 8 * HOUR],
  ['Expire', {}, 8 * HOUR + 1],
  ['Dealing', { dealTime: NOW }, 28 * MINUTE - 1],
  ['DealComplete', { dealTime: NOW }, 28 * MINUTE],
  ['RecvReward', { dealTime: NOW, isRecvReward: true }],
  ['None', { eventId: 1 }],
])('a case is %s', (status, event, at = 0) => {
  // The spread comes last, so a row of the table can replace the id, as the unknown case 1 does.
  const one = Event.create({ eventId: 1001, createTime: NOW, ...event });
  setTime(NOW + at);
  const now = () => E_BIZEventStatus[SDEvent.getEventStatus(one, player)];
  expect(now()).toBe(status);
  // Without a house there is no status, whatever the times say.
  player.eventMgr.level = 0;
  expect(now()).toBe('None');
});

test('live cases: solved ones first, then the oldest, up to a limit', () => {
  const { eventMgr } = player;
  eventMgr.putEvent(3, Event.create({ eventId: 1003, createTime: NOW - 3 * HOUR }));
  eventMgr.putEvent(4, Event.create({ eventId: 1101, createTime: NOW - 9 * HOUR })); // too old
  const list = () => SDEvent.getEventsList(player).map(({ eventId }) => eventId);
  // The case of 9 hours ago is past its 8 hours and neither listed nor counted; the other three
  // reach the limit.
  expect([list(), SDEvent.isReachedMaxEventCount(player)]).toEqual([[1003, 1002, 1001], true]);
  // By now case 1002 is solved and moves ahead of 1003, which is older but still open.
  setTime(NOW + 18 * MINUTE);
  expect(list()).toEqual([1002, 1003, 1001]);
  // The expired case is still stored, yet a place is free.
  eventMgr.removeEvent(3);
  expect(SDEvent.isReachedMaxEventCount(player)).toBe(false);
});

test('a card may solve cases at once', () => {
  const event = Event.create({ eventId: 1001, createTime: NOW, dealTime: NOW });
  const status = () => SDEvent.getEventStatus(event, player);
  expect(status()).toBe(E_BIZEventStatus.Dealing);
  // The clock hasn't moved since the case was begun, so only the card can have completed it.
  player.vipMgr.putVip(E_VipType.LifetimeVip, Vip.create({ vipType: E_VipType.LifetimeVip }));
  expect(status()).toBe(E_BIZEventStatus.DealComplete);
});

test('cases for experts come more often by the house and the heroes of the mansion', () => {
  const weigh = (grades: E_BIZEventGrade[]) => SDEvent.calcEventWeight(player, grades, [100, 100, 99]);
  // Purple keeps its weight, the others gain 5 % and are rounded down: 99 becomes 103.95 and then
  // 103. Two grades with three weights don't match and give null.
  expect([weigh([Purple, Orange, Red]), weigh([Purple, Red])]).toEqual([[100, 105, 103], null]);
  player.heroMgr.putHero(hero.BeiDuoFen, Hero.create({ configId: hero.BeiDuoFen, starLevel: 7 })); // 5 %
  player.business.getVenue(E_BIZVenueType.Mansion)?.accreditMgr.putAccreditHero(0, hero.BeiDuoFen);
  // The 5 % of house and hero are added, not multiplied: 99 * 1.10 is 108.9, so 108, while 1.05
  // twice would give 109.
  expect(weigh([Purple, Orange, Red])).toEqual([100, 110, 108]);
  player.eventMgr.level = 99;
  // A house level without a row gives null.
  expect(weigh([Purple, Orange, Red])).toBeNull();
});

test('heroes with the right label and the friend of the customer raise the result', () => {
  const fitting = SDEvent.getFitLabelHero(player, 1001, []);
  expect(fitting.map((id) => CDHeroBase.getData(id)?.agentLabel.includes(8))).toEqual([true, true]);
  // The third argument names heroes who are already chosen and must not be offered again.
  expect(SDEvent.getFitLabelHero(player, 1001, fitting)).not.toContain(fitting[0]);
  expect(SDEvent.getFitLabelHero(player, 1, [])).toEqual([]);
  const other = CDHeroBase.dataMap.getValues().find(({ agentLabel }) => !agentLabel.includes(8))?.id ?? 0;

  const result = (event: number, heroes: number[], exclusive: number) =>
    SDEvent.eventLevelToStr(SDEvent.getEventLevel(event, heroes, exclusive, E_BIZCustomerType.Zhubajie));
  // Two fitting heroes and the friend give S, and the wrong friend costs one grade. One fitting
  // hero alone gives B, none gives C, and so does an unknown case. The extra hero without the
  // label does no harm.
  expect([
    result(1001, [...fitting, other], hero.SunWuKong),
    result(1001, [...fitting, other], hero.CaoCao),
    result(1001, [fitting[0]], 0),
    result(1001, [other], 0),
    result(1, fitting, hero.SunWuKong),
  ]).toEqual(['S', 'A', 'B', 'C', 'C']);
  // The special case asks for one hero alone.
  expect([result(1301, [], hero.NeZha), result(1301, fitting, hero.SunWuKong)]).toEqual(['S', 'C']);
  expect([0, 5].map(SDEvent.eventLevelToStr)).toEqual(['C', 'C']);
});

test('heroes are free until they go, and again when the reward was taken', () => {
  const event = player.eventMgr.getEvent(2) as Event;
  // The exclusive hero of a running case is as busy as the others sent there, so Cao Cao is
  // missing from the list.
  event.deployExclusiveHero = hero.CaoCao;
  const free = () => SDEvent.getUndeployHeroList(player);
  expect(free()).toEqual([hero.SunWuKong, hero.YaDianNa, hero.ChangE, hero.DaErWen, hero.FanGao]);
  event.isRecvReward = true;
  expect(free()).toEqual(player.heroMgr.getHeroKeys());
});
