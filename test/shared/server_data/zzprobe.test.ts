/*
 * Prints what the income, hero, shop and device functions compute for the fixture player, so that
 * the numbers can be read side by side. Nothing is compared, so the test fails only when one of
 * the calls throws.
 */
import { test } from 'vitest';
import { CDHeroAdvance } from '../../../src/data/excel';
import { CEDeviceLevel } from '../../../src/shared/excel_extend/device';
import { SDBusiness } from '../../../src/shared/server_data/SDBusiness';
import { SDDevice } from '../../../src/shared/server_data/SDDevice';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import { SDPlayer } from '../../../src/shared/server_data/SDPlayer';
import { SDStreet } from '../../../src/shared/server_data/SDStreet';
import { fixturePlayer } from '../../support/player';

/**
 * Keys and values are paired by position, which needs getKeys and getValues to keep the same
 * order. The plain object prints more readably than the map.
 */
const o = (m: any) => Object.fromEntries(m.getKeys().map((k: number, i: number) => [k, m.getValues()[i]]));
test('x', () => {
  const p = fixturePlayer();
  console.log(
    'total',
    o(SDBusiness.getIncomePerMin(p)),
    o(SDBusiness.getFightMansionIncome(p)),
    o(SDBusiness.getStreetIncome(p)),
    o(SDPlayer.getPlayerAttr(p)),
  );
  for (const v of [0, 1, 2, 3, 50])
    console.log(
      v,
      o(SDBusiness.getIndependentVenueIncomePerMin(p, v)),
      o(SDBusiness.getIndependentVenueIncomePerMin(p, v, undefined, true)),
    );
  for (const b of [1, 4, 8])
    console.log(
      'b',
      b,
      o(SDBusiness.getIndependentBuildingIncomePerMin(p, b)),
      SDStreet.buildingAddRate(p, b),
      SDStreet.getBuildingProfitConfig(p, b)?.level,
    );
  for (const h of [1001, 1002, 1003, 1004, 1007, 1012, 1013])
    console.log(
      h,
      o(SDHero.getHeroJobSkill(p, h)),
      SDHero.getHeroAttrNum(p, h, 1002),
      [1, 2, 3, 4, 5].map((a) => SDHero.getHeroAttribute(p, h, a)),
    );
  console.log(
    CDHeroAdvance.dataMap
      .getValues()
      .filter((r) => r.heroId === 1002 && r.propertyType.includes(1002))
      .map((r) => [r.star, r.minStar, r.propertyType, r.propertyNum]),
  );
  console.log(
    SDBusiness.getWorkTime(p, 4),
    SDStreet.getMaxWorkTime(p, 4),
    SDDevice.getCurrentSuitLevel(p.business.getVenue(1)!),
    SDDevice.getAllVenueUnlockDeviceCount(p),
  );
  for (const l of [1, 2, 3, 4]) {
    // A missing device or level would throw at the next line, as the exclamation marks only quiet
    // the type check.
    const r = CEDeviceLevel.deviceLevelMap.get(2101)!.get(l)!;
    console.log(l, r.addCoinPerMin, r.addBookPerMin, r.subLevelAddCoin, r.unlockCoin, r.unlockPop, r.unlock5d);
  }
});
