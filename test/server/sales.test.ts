// Whatever is sold brings the buyer something. Each row of the goods is bought by somebody who lacks it and by somebody who has all
// that the tables allow; in its time, after it, and over the midnight that ends it.
import { expect, test, vi } from 'vitest';
import { offerGifts } from '../../server/gifts';
import { paidSince } from '../../server/handlers/shop';
import type { HashMap } from '../../src/api/struct/HashMap';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import * as excel from '../../src/data/excel';
import { Activity, Building, ChallengeLog, CustomerType, Hero, type Player, TimeGiftPackage, Weapon } from '../../src/data/struct';
import { platform, setRandomSource } from '../../src/engine';
import { samplePlayer } from '../../src/samples/player';
import {
  E_GoodsBuyMethod,
  E_PassportType,
  E_PushGoodsOperateType,
  E_ResId,
  E_RewardType,
  E_SpecialGoodsId,
  E_UpdateType,
} from '../../src/shared/enums';
import { CEHeroAdvance, CEHeroLevel } from '../../src/shared/excel_extend/hero';
import { CEFundReward } from '../../src/shared/excel_extend/shop';
import { CEWeaponTopped } from '../../src/shared/excel_extend/weapon';
import { SDActivity } from '../../src/shared/server_data/SDActivity';
import { SDMiniWorld } from '../../src/shared/server_data/SDMiniWorld';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { SDWeapon } from '../../src/shared/server_data/SDWeapon';
import { play, type Scene, twinOf } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/** From Sunday, 30 June, to Monday: a day, a week, a month and all seasons end. */
const MIDNIGHT = Date.UTC(2024, 5, 30, 16);
const NOON = MIDNIGHT - 12 * E_Timer.Hour;
let now = NOON;
platform.now = () => now;
setRandomSource(() => 0.5);

const MUCH = 1e6;
type Goods = excel.CDShopGoods;
const sold = excel.CDShopGoods.dataMap.getValues();
const { Diamond, VipExp, LuckyWheelCoupon } = E_ResId;
const last = <T>(map: HashMap<number, T> | null | undefined): number => map?.getKeys().at(-1) ?? 0;

// ---- buyers ----

/** Everything is offered to him that can be, and he can pay. */
function begin(change: (player: Player) => unknown): Scene {
  now = NOON;
  const scene = play(samplePlayer(now));
  const { player, call } = scene;
  const { settingsMgt, guideMgr, shopMgr, vipMgr, luckDrawMgr, activityMgr, miniWorldMgr, passportMgr } = player;
  assign(player.playerInfo, { loginTime: now - E_Timer.Day });
  for (const looks of ['avatarFrameUnlock', 'titleUnlock', 'playerSkinUnlock', 'mansionSkinUnlock'] as const) settingsMgt[looks].clear();
  vipMgr.clearVipMap(true);
  change(player);
  call('player/ScheduledUpdate');
  for (const id of excel.CDUnlockFeature.dataMap.getKeys()) guideMgr.putFeatureUnlockLog(id, now);
  for (const id of excel.CDItemType.dataMap.getKeys()) player.putRes(id, MUCH);
  for (const { id, type } of excel.CDPushGoods.dataMap.getValues()) {
    const gifts = shopMgr.getTimeGiftPackage(type) ?? TimeGiftPackage.create({ type, id: type });
    gifts.putPushLog(id, MIDNIGHT);
    shopMgr.putTimeGiftPackage(type, gifts);
  }
  assign(shopMgr, { totalPay: MUCH });
  assign(shopMgr.customerShopMgr, { id: 1, endTime: MIDNIGHT });
  assign(vipMgr, { vipLevel: last(excel.CDVipLevel.dataMap) });
  // Each season has a day in which its result is shown.
  const times = { endTime: MIDNIGHT, showTime: MIDNIGHT + E_Timer.Day };
  for (const { id, serverRankType: type } of excel.CDLimitRankBasic.dataMap.getValues())
    activityMgr.putActivityInfo(type, Activity.create({ type, id }));
  for (const season of activityMgr.getActivityInfoValues()) assign(season, times);
  for (const pool of luckDrawMgr.getLuckDrawInfoValues()) if (pool.endTime) pool.endTime = MIDNIGHT;
  assign(activityMgr.luckyFishActivity, times);
  miniWorldMgr.limitActivity.endTime = MIDNIGHT;
  passportMgr.finishTime = MIDNIGHT;
  return scene;
}

const newcomer = begin(() => {});
const veteran = begin((player) => {
  const { business, heroMgr, weaponMgr, battleMgr, settingsMgt, passportMgr } = player;
  for (const configId of excel.CDHeroBase.dataMap.getKeys()) {
    const steps = CEHeroAdvance.heroAdvance.get(configId);
    const starLevel = last(steps);
    const subStarLevel = last(steps?.get(starLevel));
    heroMgr.putHero(configId, Hero.create({ configId, level: CEHeroLevel.getHeroMaxLevel(), starLevel, subStarLevel }));
  }
  for (const id of excel.CDPlayerWeapon.dataMap.getKeys()) {
    const steps = CEWeaponTopped.weaponTopped.get(id);
    const topped = last(steps);
    const levels = excel.CDWeaponLevel.dataMap.getValues().filter(({ weaponId }) => weaponId === id);
    const level = Math.max(...levels.map((row) => row.level));
    weaponMgr.putWeapon(id, Weapon.create({ id, level, topped, subTopped: last(steps?.get(topped)) }));
  }
  for (const { buildingId: id, level } of excel.CDBlockBuildingLevel.dataMap.getValues())
    business.streetMgr.putBuilding(id, Building.create({ id, level, buildingTime: 1, unlockTime: 1 }));
  for (const id of excel.CDCustomer.dataMap.getKeys()) business.customerMgr.putTypeInfo(id, CustomerType.create({ id }));
  for (const id of excel.CDPlayerProperty.dataMap.getKeys()) player.putProperty(id, MUCH);
  for (const id of excel.CDHeadFrameUnlock.dataMap.getKeys()) settingsMgt.putAvatarFrameUnlock(id, now);
  for (const id of excel.CDTitleUnlock.dataMap.getKeys()) settingsMgt.putTitleUnlock(id, now);
  for (const id of excel.CDPlayerSkin.dataMap.getKeys()) settingsMgt.putPlayerSkinUnlock(id, now);
  for (const id of excel.CDMansionSkin.dataMap.getKeys()) settingsMgt.putMansionSkinUnlock(id, now);
  business.level = last(excel.CDVenueLevel.dataMap);
  battleMgr.challengeMgr.level = Math.max(...excel.CDExerciseBasic.dataMap.getValues().map(({ chapterId }) => chapterId));
  for (const id of excel.CDExerciseBasic.dataMap.getKeys())
    battleMgr.challengeMgr.putChallengePassLog(id, ChallengeLog.create({ id, passTime: 1, recvTime: 1 }));
  passportMgr.exp = MUCH;
});

// ---- what the goods are bought for ----

/** Pieces of heroes raise others, too. */
function usable(player: Player, item: number): number {
  const weapon = player.weaponMgr.getWeaponValues().find(({ id }) => SDWeapon.getWeaponPieceId(id) === item);
  if (weapon && !CEWeaponTopped.getNextLevelConfig(weapon.id, weapon.topped, weapon.subTopped)) return 0;
  const { isAutoUse = 0, param = [] } = excel.CDItemType.getData(item) ?? {};
  return player.getRes(isAutoUse ? param[0] : item);
}

const CONTENTS: Partial<Record<number, (player: Player, id: number) => number>> = {
  [E_RewardType.Res]: usable,
  [E_RewardType.UnlockCustomer]: ({ business }, id) => +!!business.customerMgr.getTypeInfo(id),
  [E_RewardType.AvatarFrame]: ({ settingsMgt }, id) => +(settingsMgt.getAvatarFrameUnlock(id) > 0),
  [E_RewardType.Title]: ({ settingsMgt }, id) => +(settingsMgt.getTitleUnlock(id) > 0),
  [E_RewardType.PlayerSkin]: ({ settingsMgt }, id) => +(settingsMgt.getPlayerSkinUnlock(id) > 0),
  [E_RewardType.MansionSkin]: ({ settingsMgt }, id) => +(settingsMgt.getMansionSkinUnlock(id) > 0),
};

const idsOf = <T>(table: { dataMap: HashMap<number, T> }, of: (row: T) => number): number[] => table.dataMap.getValues().map(of);
const isReachable = ({ id, target }: excel.CDFundReward): boolean => SDTask.getFundTaskProcess(veteran.player, id) >= target;

const { PassPortNormal, PassPortAdvance } = E_SpecialGoodsId;
/** What a purchase does besides handing over its contents: it has to do more with each piece. */
const EFFECTS: [name: string, goods: readonly number[], measure: (player: Player, goods: Goods) => number][] = [
  ['the paid rewards of the season', [PassPortNormal, PassPortAdvance], ({ passportMgr }) => passportMgr.type],
  ['levels of the season', [PassPortAdvance], ({ passportMgr }) => passportMgr.exp],
  [
    'the paid rewards of the relics',
    idsOf(excel.CDRelicBasic, (row) => row.passportGoodsId),
    (player) => +SDActivity.isRelicPassportValid(player),
  ],
  [
    'the paid rewards of the board',
    idsOf(excel.CDMiniWorldLimitActBasic, (row) => row.goodsId),
    (player) => +SDMiniWorld.isActivityPassport(player),
  ],
  ['a line', idsOf(excel.CDLuckyFishBasic, (row) => row.goodsId), ({ activityMgr }) => activityMgr.luckyFishActivity.luckyNum.size()],
  [
    'days of a card',
    idsOf(excel.CDVipCard, (row) => row.goodsId)
      .concat(E_SpecialGoodsId.DoubleVipMonth)
      .filter((id) => id > 0),
    ({ vipMgr }) => vipMgr.getVipValues().reduce((sum, { endTime }) => sum + endTime, 0),
  ],
  [
    'all rewards of a fund',
    idsOf(excel.CDFundBasic, (row) => row.goodsId),
    (player, goods) => {
      const fund = excel.CDFundBasic.dataMap.getValues().find(({ goodsId }) => goodsId === goods.id);
      return +(SDActivity.isActiveOfFund(player, fund?.id ?? 0) && !!CEFundReward.fundRewardMap.get(fund?.id ?? 0)?.every(isReachable));
    },
  ],
  [
    'gifts for three days',
    idsOf(excel.CDFistPayActivity, (row) => row.goodsId),
    (player, goods) => {
      const gift = excel.CDFistPayActivity.dataMap.getValues().find(({ goodsId }) => goodsId === goods.id);
      return +SDActivity.isActiveOfFirstPayActivity(player, gift?.id ?? 0);
    },
  ],
];

/** By name, how much he has of what the goods promise. */
function held(player: Player, goods: Goods): Map<string, number> {
  const bag = goods.itemType === E_RewardType.Gift ? excel.CDGiftBag.getData(goods.rewardItem) : null;
  const contents = (bag?.rewardItem ?? []).map((id, i) => {
    const kind = bag?.itemType[i] ?? 0;
    return [`${E_RewardType[kind]} ${id}`, CONTENTS[kind]?.(player, id) ?? -1] as const;
  });
  return new Map([
    ...contents,
    ...EFFECTS.flatMap(([name, ids, measure]) => (ids.includes(goods.id) ? [[name, measure(player, goods)] as const] : [])),
  ]);
}

const lacking = (before: Map<string, number>, after: Map<string, number>): string[] =>
  [...after].flatMap(([name, count]) => (count > (before.get(name) ?? 0) ? [] : name));

// ---- purchases ----

const isCash = ({ currencyType, buyPrice }: Goods): boolean => currencyType[0] === E_GoodsBuyMethod.Cash && buyPrice[0] > 0;

/** The number of the order where there is one; null for a refusal. */
function order({ call }: Scene, { id: goodsId, currencyType }: Goods, buyCount = 1): string | null {
  const reply = call('shop/BuyGoods', { goodsId, currencyType: currencyType[0], buyCount, param: 0 }) as { order?: string } | null;
  return reply && (reply.order ?? '');
}
const pay = ({ call }: Scene, number: string | null): unknown => number && (call('shop/PaySuccess', { order: number }) ?? expect.fail());

function buy(scene: Scene, goods: Goods): boolean {
  const number = order(scene, goods);
  pay(scene, number);
  return number !== null;
}

const nameOf = ({ id, name }: Goods): string => `${id} ${name}`;

const soldOut = new Set<Goods>();
const bundles = sold.filter(({ id }) => idsOf(excel.CDFistPayActivityBase, (row) => row.fastGoodsId).includes(id));

/** Some goods stand in for others, so what comes later in one order is refused in the other. */
test.each([
  ['who lacks everything', newcomer, sold],
  ['who begins at the other end', newcomer, [...bundles, ...sold.toReversed()]],
  ['who has everything', veteran, sold],
])('each piece brings what it promises to one %s, or he cannot buy it', (_, somebody, list) => {
  now = NOON;
  const scene = twinOf(somebody);
  const faults = list.flatMap((goods) => {
    const most = goods.stock || 2;
    for (let piece = 1; piece <= most; piece++) {
      const before = held(scene.player, goods);
      if (!buy(scene, goods)) return [];
      const missing = lacking(before, held(scene.player, goods));
      if (missing.length) return `${nameOf(goods)}, piece ${piece}: no ${missing}`;
    }
    soldOut.add(goods);
    return goods.stock && buy(scene, goods) ? `${nameOf(goods)}: more than ${most}` : [];
  });
  expect(faults).toEqual([]);
});

test('everything is sold to somebody, up to the last piece', () => {
  expect(sold.filter((goods) => !soldOut.has(goods)).map(nameOf)).toEqual([]);
});

test('customers who are for sale come in no other way', () => {
  const rows = Object.values<{ dataMap: { getValues(): object[] } }>(excel).flatMap(({ dataMap }) => dataMap.getValues());
  /** Lists of kinds stand beside those of ids, under many names. */
  const waysTo = (id: number): number =>
    rows.filter((row) => {
      const lists = Object.entries(row).filter((entry): entry is [string, number[]] => Array.isArray(entry[1]));
      const kinds = lists.flatMap(([name, list]) => (/type$/i.test(name) ? [list] : []));
      return kinds.some((list) => list.some((kind, i) => kind === E_RewardType.UnlockCustomer && lists.some(([, ids]) => ids[i] === id)));
    }).length;
  const forSale = sold.flatMap(({ rewardItem }) => {
    const { itemType = [], rewardItem: ids = [] } = excel.CDGiftBag.getData(rewardItem) ?? {};
    return ids.filter((__, i) => itemType[i] === E_RewardType.UnlockCustomer);
  });
  expect(forSale.map((id) => [waysTo(id), excel.CDCustomer.getData(id)?.condition])).toEqual(forSale.map(() => [1, 0]));
  expect(forSale.length).toBeGreaterThan(0);
});

test("a weapon's new star brings an offer of more pieces, the last one doesn't", () => {
  now = NOON;
  const gift = excel.CDPushGoods.dataMap.getValues().find(({ operateType }) => operateType === E_PushGoodsOperateType.WeaponStartUp);
  const { id = 0, type = 0, operateParam: weapon = 0 } = gift ?? {};
  const stars = CEWeaponTopped.weaponTopped.get(weapon);
  const isOffered = (topped: number): boolean => {
    const [{ player: before }, { player, session }] = [twinOf(newcomer), twinOf(newcomer)];
    player.shopMgr.clearTimeGiftPackageMap(true);
    before.weaponMgr.putWeapon(weapon, Weapon.create({ id: weapon, level: 1, topped: topped - 1 }));
    player.weaponMgr.putWeapon(weapon, Weapon.create({ id: weapon, level: 1, topped, subTopped: last(stars?.get(topped)) }));
    offerGifts(before, player, 0, session);
    return (player.shopMgr.getTimeGiftPackage(type)?.getPushLog(id) ?? 0) > now;
  };
  expect([isOffered(last(stars) - 1), isOffered(last(stars))]).toEqual([true, false]);
});

test('who pays for more than there is gets its worth in diamonds, and nothing else', () => {
  now = NOON;
  const scene = twinOf(newcomer);
  // The others come with any payment.
  const items = excel.CDItemType.dataMap.getKeys().filter((id) => id !== VipExp && id !== LuckyWheelCoupon);
  const faults = sold.flatMap((goods) => {
    const [all, more] = goods.stock && isCash(goods) ? [order(scene, goods, goods.stock), order(scene, goods)] : [];
    if (!all || !more) return [];
    pay(scene, all);
    const before = items.map((id) => scene.player.getRes(id));
    pay(scene, more);
    const got = items.flatMap((id, i) => (scene.player.getRes(id) === before[i] ? [] : [id, scene.player.getRes(id) - before[i]]));
    const worth = 10 * (goods.discount || goods.buyPrice[0]);
    return `${got}` === `${Diamond},${worth}` ? [] : `${nameOf(goods)}: ${got} for ${worth}`;
  });
  expect(faults).toEqual([]);
});

test('open orders bring together no more than there is, also when they are paid on the next day', () => {
  const items = excel.CDItemType.dataMap.getKeys().filter((id) => id !== VipExp && id !== LuckyWheelCoupon);
  now = NOON;
  /** What he has after he has paid all of them. */
  const paid = (time: number, orders: readonly (readonly [goods: Goods, count: number])[]): number[] => {
    now = MIDNIGHT - E_Timer.Minute;
    const scene = twinOf(newcomer);
    const numbers = orders.map(([goods, count]) => order(scene, goods, count) ?? expect.fail(nameOf(goods)));
    now = time;
    scene.call('player/ScheduledUpdate');
    for (const number of numbers) pay(scene, number);
    return items.map((id) => scene.player.getRes(id));
  };
  const priceOf = ({ discount, buyPrice }: Goods): number => discount || buyPrice[0];
  const { goodsId = [], fastGoodsId = 0 } = excel.CDEveryDayGoods.dataMap.getValues()[0] ?? {};
  const limited = sold.filter((goods) => isCash(goods) && goods.stock && order(twinOf(newcomer), goods) !== null);
  const one = (isMeant: (goods: Goods) => boolean): Goods => limited.find(isMeant) ?? expect.fail();
  const [piece, set] = [one(({ id }) => goodsId.includes(id)), one(({ id }) => id === fastGoodsId)];
  const [weekly, lasting] = [one(({ updateType }) => updateType === E_UpdateType.Week), one(({ stock }) => stock > 1)];
  for (const goods of [piece, weekly, lasting])
    for (const time of [MIDNIGHT - 1, MIDNIGHT + E_Timer.Minute]) {
      const all = paid(time, [[goods, goods.stock]]);
      const more = paid(time, [
        [goods, 1],
        [goods, goods.stock],
      ]);
      const extra = items.flatMap((id, i) => (more[i] === all[i] ? [] : [id, more[i] - all[i]]));
      expect([nameOf(goods), time, ...extra]).toEqual([nameOf(goods), time, Diamond, 10 * priceOf(goods)]);
    }
  for (const time of [MIDNIGHT - 1, MIDNIGHT + E_Timer.Minute]) {
    const alone = paid(time, [[piece, 1]]);
    const both = paid(time, [
      [piece, 1],
      [set, 1],
    ]);
    expect(items.flatMap((id, i) => (both[i] === alone[i] ? [] : [id, both[i] - alone[i]]))).toEqual([Diamond, 10 * priceOf(set)]);
  }
});

test('money for goods that a release has removed brings their worth in diamonds', () => {
  now = NOON;
  const scene = twinOf(newcomer);
  const goods = sold.find(isCash) ?? expect.fail();
  const number = order(scene, goods, 2);
  const before = scene.player.getRes(Diamond);
  excel.CDShopGoods.dataMap.remove(goods.id);
  pay(scene, number);
  excel.CDShopGoods.dataMap.put(goods.id, goods);
  expect(scene.player.getRes(Diamond) - before).toBe(2 * 10 * (goods.discount || goods.buyPrice[0]));
});

test('money that comes after many other purchases buys something, too', () => {
  now = NOON;
  const scene = twinOf(newcomer);
  const goods = sold.find((one) => isCash(one) && !one.stock) ?? expect.fail();
  const slow = order(scene, goods);
  for (let i = 0; i < 100; i++) buy(scene, goods);
  for (let i = 0; i < 49; i++) order(scene, goods);
  // Nor do those that were broken off push out what was paid.
  expect(paidSince(scene.player, goods.id, now)).toBe(50);
  const before = held(scene.player, goods);
  pay(scene, slow);
  expect(lacking(before, held(scene.player, goods))).toEqual([]);
});

/** What comes before the goods, he has bought. */
function regularOf(scene: Scene): Scene {
  const twin = twinOf(scene);
  for (const { beforeGoods } of sold) for (const goods of sold) if (goods.id === beforeGoods) buy(twin, goods);
  return twin;
}

/** The first days of the next seasons. */
function nextMornings({ call }: Scene): void {
  for (const day of [0, 1]) {
    now = MIDNIGHT + day * E_Timer.Day + E_Timer.Minute;
    call('player/ScheduledUpdate');
  }
}

test('what is ordered before midnight and paid after it is there in the new season', () => {
  now = MIDNIGHT - E_Timer.Minute;
  const regular = regularOf(newcomer);
  const other = twinOf(regular);
  nextMornings(other);
  const faults = sold.filter(isCash).flatMap((goods) => {
    now = MIDNIGHT - E_Timer.Minute;
    const scene = twinOf(regular);
    const number = order(scene, goods);
    if (!number) return [];
    now = MIDNIGHT + E_Timer.Minute;
    pay(scene, number);
    nextMornings(scene);
    const missing = lacking(held(other.player, goods), held(scene.player, goods));
    if (missing.length) return `${nameOf(goods)}: no ${missing}`;
    return goods.updateType && !order(scene, goods, goods.stock) ? `${nameOf(goods)}: takes from the new stock` : [];
  });
  expect(faults).toEqual([]);
});

test('so is what is bought on the day after', () => {
  now = NOON;
  const scene = regularOf(newcomer);
  now = MIDNIGHT + E_Timer.Hour;
  scene.call('player/ScheduledUpdate');
  const other = twinOf(scene);
  const bought = sold.filter((goods) => buy(scene, goods));
  nextMornings(scene);
  nextMornings(other);
  const missing = bought.flatMap((goods) =>
    lacking(held(other.player, goods), held(scene.player, goods)).map((name) => `${nameOf(goods)}: no ${name}`),
  );
  expect(missing).toEqual([]);
});

test('a payment from yesterday brings its goods also to who has bought them again today', () => {
  const faults = sold.filter(isCash).flatMap((goods) => {
    now = MIDNIGHT - E_Timer.Minute;
    const scene = twinOf(newcomer);
    const number = goods.updateType ? order(scene, goods, goods.stock) : null;
    now = MIDNIGHT + E_Timer.Minute;
    scene.call('player/ScheduledUpdate');
    if (!number || !buy(scene, goods)) return [];
    const before = held(scene.player, goods);
    pay(scene, number);
    return lacking(before, held(scene.player, goods)).map((name) => `${nameOf(goods)}: no ${name}`);
  });
  expect(faults).toEqual([]);
});

test('what was paid in time stays open when a second payment comes after the end', () => {
  now = MIDNIGHT - E_Timer.Minute;
  const regular = regularOf(newcomer);
  const faults = sold.filter(isCash).flatMap((goods) => {
    now = MIDNIGHT - E_Timer.Minute;
    const scene = twinOf(regular);
    const [first, second] = [order(scene, goods, goods.stock || 1), order(scene, goods)];
    pay(scene, first);
    now = MIDNIGHT + E_Timer.Minute;
    const before = held(scene.player, goods);
    pay(scene, second);
    const after = held(scene.player, goods);
    const lost = [...before].flatMap(([name, count]) => ((after.get(name) ?? 0) < count ? name : []));
    return lost.length ? `${nameOf(goods)}: no longer ${lost}` : [];
  });
  expect(faults).toEqual([]);
});

test('a second pass that is paid after midnight comes as diamonds or in the new season, not both', () => {
  now = MIDNIGHT - E_Timer.Minute;
  const scene = twinOf(newcomer);
  const { player } = scene;
  const pass = excel.CDShopGoods.getData(PassPortNormal) ?? expect.fail();
  const [one, second] = [order(scene, pass), order(scene, pass)];
  pay(scene, one);
  now = MIDNIGHT + E_Timer.Minute;
  const before = player.getRes(Diamond);
  pay(scene, second);
  const isChanged = player.getRes(Diamond) - before >= 10 * pass.buyPrice[0];
  nextMornings(scene);
  expect(player.passportMgr.type === E_PassportType.Free).toBe(isChanged);
});
