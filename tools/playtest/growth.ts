// What he spends on: devices, heroes, weapons.
import * as t from '../../src/data/excel';
import { E_ExtendState, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CEDeviceLevel } from '../../src/shared/excel_extend/device';
import { CEHeroAdvance } from '../../src/shared/excel_extend/hero';
import { SDBusiness } from '../../src/shared/server_data/SDBusiness';
import { SDDevice } from '../../src/shared/server_data/SDDevice';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDVenue } from '../../src/shared/server_data/SDVenue';
import { ask, has, me, quest, ranking, worthOf } from './player';
import { temper } from './tempers';

/** The quest's device first, then the one that pays back soonest. He saves for a hall that he is to open. */
export function build(): unknown {
  // Without a quest both stay harmless: questType is undefined and param an empty list, so the
  // comparisons below fail and he buys by payback alone.
  const { questType, param = [] } = quest() ?? {};
  const isSaving =
    temper.saves && questType === E_TaskType.ExpendBuilding && SDVenue.getExtendState(me, param[0]) === E_ExtendState.NeedRes;
  // Income comes per minute: 100 coins a minute make 144000 a day.
  const dayIncome = (SDBusiness.getIncomePerMin(me).get(E_ResId.Coin) ?? 0) * 24 * 60;
  // He holds his coins back only for a hall that costs less than a day's income. For a dearer one
  // he goes on buying devices, which raise that income meanwhile.
  if (isSaving && (t.CDExtendBuilding.getData(param[0])?.expendNum ?? 0) < dayIncome) return false;
  // The quest's parameter is the key of a level row, not of a device, so the device has to be
  // looked up.
  const wanted = questType === E_TaskType.UnlockDevice ? t.CDDeviceLevel.getData(param[0])?.deviceId : 0;
  // A device adds at most one offer: the next step within its level, or the next level once the
  // steps are used up. A device he lacks is offered at level 1, and one at its last level not at
  // all.
  const offers = t.CDDevice.dataMap.getValues().flatMap(({ id: deviceId, venueId }) => {
    const device = me.business.getVenue(venueId)?.getDevice(deviceId);
    const levels = CEDeviceLevel.deviceLevelMap.get(deviceId);
    const now = device && levels?.get(SDDevice.getMaxLevel(device));
    // Level 0 marks a step within the level, which needs a different request below.
    if (device && now && device.subLevel < now.subLevelNum)
      return { deviceId, level: 0, price: now.subLevelExpend, gain: now.subLevelAddCoin };
    // A book counts as five coins: 10 coins and 2 books a minute are a gain of 20, so a price of
    // 400 gives a worth of 0.05.
    const next = levels?.get((now?.level ?? 0) + 1);
    return next ? { deviceId, level: next.level, price: next.unlockCoin, gain: next.addCoinPerMin + next.addBookPerMin * 5 } : [];
  });
  // The huge number puts the quest's device ahead of any payback. With takesFirst the others tie
  // at 0, and the stable sort leaves them in table order.
  const worth = ({ deviceId, gain, price }: (typeof offers)[number]): number =>
    deviceId === wanted ? 1e9 : temper.takesFirst ? 0 : gain / (price || 1);
  for (const { deviceId, level, price } of offers.sort((a, b) => worth(b) - worth(a))) {
    // The wanted device is sorted to the front, so stopping here keeps cheaper offers from eating
    // up its price.
    if (temper.saves && price > has(E_ResId.Coin) && deviceId === wanted) return false;
    const isDone = level ? ask('business/device/DeviceUnlock', { deviceId, level }) : ask('business/device/DeviceSubLevelUp', { deviceId });
    if (isDone) return true;
  }
  return false;
}

/** The best six lead, the best ones fight. */
export function seatHeroes(): unknown {
  const { heroMgr } = me;
  const best = ranking();
  const leaders = [0, 1, 2, 3, 4, 5].map((seat) => heroMgr.startingHero.getHero(seat));
  const worst = leaders.reduce((low, id) => (worthOf(id) < worthOf(low) ? id : low));
  const next = best.find((id) => !leaders.includes(id));
  // The margin of 2 keeps two nearly equal heroes from swapping again and again: against a worst
  // leader of 10 the newcomer needs more than 12. One seat changes per call.
  if (next && worthOf(next) > worthOf(worst) + 2) return ask('hero/InStartingTeam', { heroId: next, siteNum: leaders.indexOf(worst) });
  // Rank and seat share one index; a closed seat, or one beyond the end of the ranking, gets -1.
  const seats = [0, 1, 2, 3, 4, 5, 6, 7, 8].map((seat) => (heroMgr.getBattleTeamSiteStatus(seat) && best[seat]) || -1);
  const now = heroMgr.getHeroTeam(0)?.getHeroValues() ?? [];
  // Only membership counts, not the order of seats. Saving an unchanged team would report success
  // each round and keep the habits after this one from their turn.
  return !seats.every((id) => id < 0 || now.includes(id)) && ask('hero/SaveHeroTeam', { teamId: 0, heroIdArr: seats });
}

/** The lowest leader: he sets the level of all others. */
export function train(): unknown {
  const leaders = me.heroMgr.startingHero.getHeroValues().flatMap((id) => me.heroMgr.getHero(id) ?? []);
  // Starting from the first leader makes an empty team give undefined instead of throwing; on a
  // tie the earlier seat wins.
  const hero = leaders.reduce((low, one) => (one.level < low.level ? one : low), leaders[0]);
  return hero && ask('hero/HeroLevelUp', { heroId: hero.configId, level: hero.level + 1 });
}

export const starUp = (): unknown =>
  ranking().some((heroId) => {
    const { starLevel = 0, subStarLevel = 0 } = me.heroMgr.getHero(heroId) ?? {};
    const next = CEHeroAdvance.getNextLevelConfig(heroId, starLevel, subStarLevel);
    if (!next) return false;
    const { expendAll, expendCamp } = t.CDHeroAdvance.index;
    let left = next.expendAll + next.expendCamp;
    const usable = SDHero.getHeroStarPieceRes(me, heroId, next.expendAll ? expendAll : expendCamp);
    // Takes from the piles in order until the need is met: a need of 5 with piles of 3 and 4 takes
    // 3, then 2. Piles that give nothing are left out.
    const pieces = usable.getKeys().flatMap((id) => {
      const take = Math.min(left, usable.get(id) ?? 0);
      left -= take;
      return take > 0 ? [[id, take]] : [];
    });
    // Turns pairs into two parallel lists: [[7, 3], [9, 2]] becomes [7, 9] and [3, 2].
    const [resIdArr, resNumArr] = [0, 1].map((part) => pieces.map((one) => one[part]));
    // Any remainder means too few pieces, so nothing is sent and the next hero in the ranking is
    // tried.
    return !left && ask('hero/HeroStarUp', { heroId, resIdArr, resNumArr });
  });
