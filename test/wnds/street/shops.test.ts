import { beforeEach, expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../src/api/timer/E_Timer';
import { MyServer } from '../../../src/data/MyServer';
import { startHeadless } from '../../../src/engine/testing';
import '../../../src/game/GameInterface';
import { E_BIZStreetBuilding, E_BIZVenueType, E_GameFeature, E_HeroConfigId, E_PlayerPropertyId, E_ResId } from '../../../src/shared/enums';
import { BUILDING, Place, VENUE } from '../../../src/wnds/accredit/Place';
import { toggleStation } from '../../../src/wnds/accredit/stationing';
import { SuspendTip } from '../../../src/wnds/com/SuspendTip';
import { WndGetReward } from '../../../src/wnds/com/WndGetReward';
import { flightsOf } from '../../../src/wnds/street/cultivation/WndStreetDevelopAnime';
import { WndStreetBuildingBuild } from '../../../src/wnds/street/WndStreetBuildingBuild';
import { WndStreetBuildingInside } from '../../../src/wnds/street/WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from '../../../src/wnds/street/WndStreetBuildingUpgrade';
import { WndStreetBusiness } from '../../../src/wnds/street/WndStreetBusiness';
import { signInRich } from '../../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role } = await signInRich(t);
await give(({ guideMgr }) => guideMgr.putFeatureUnlockLog(E_GameFeature.Accredit, 1));
const toasts: string[] = [];
vi.spyOn(SuspendTip, 'add').mockImplementation((text) => void toasts.push(String(text)));
const { EquipmentStore, Barbecue, Bar } = E_BIZStreetBuilding;
const { CaoCao, ChangE, DaErWen, PanGu, SunWuKong } = E_HeroConfigId;
const street = () => MyServer.sdPlayer.business.streetMgr;
const later = async <T>(promise: Promise<T>): Promise<T> => {
  await t.run(100);
  return promise;
};

beforeEach(() => {
  WndMgr.clear();
  toasts.length = 0;
});

test('heroes come and go by slots; who works elsewhere stays there', async () => {
  const hall = new Place(VENUE, E_BIZVenueType.FightHall);
  expect(hall.seats).toEqual([CaoCao, -1, -1]);
  expect(await later(toggleStation(hall, PanGu))).toBe(true);
  expect(hall.seats).toEqual([CaoCao, PanGu, -1]);
  expect(await later(toggleStation(hall, CaoCao))).toBe(true);
  expect(hall.seats).toEqual([-1, PanGu, -1]);
  expect(hall.isElsewhere(ChangE)).toBe(true);
  expect(await later(toggleStation(hall, ChangE))).toBe(false);

  const shop = new Place(BUILDING, Barbecue);
  for (const id of [CaoCao, SunWuKong]) await later(toggleStation(shop, id));
  await later(toggleStation(shop, DaErWen));
  expect([shop.seats, toasts.at(-1)]).toEqual([[CaoCao, SunWuKong], '已满员，请卸下已派驻的格斗家后再操作']);
});

test('a shop is built, works and rises', async () => {
  await give((player) => {
    player.putRes(E_ResId.Coin, 10_000_000);
    player.putRes(E_ResId.Experience, 10_000_000);
    player.putProperty(E_PlayerPropertyId.Charm, 100_000);
  });
  const build = WndStreetBuildingBuild.open(Bar);
  await t.run(400);
  const button = build.need('btn_build');
  t.tap(button);
  t.tap(button);
  await t.run(100);
  expect(street().getBuilding(Bar)).toMatchObject({ level: 1, unlockTime: 0 });

  const inside = WndStreetBuildingInside.open(Barbecue);
  await t.run(400);
  t.tap(NodeUtils.need(inside.need('scroll_view_root'), 'hero_item'));
  t.tap(inside.need('btn_confirm'));
  await t.run(200);
  expect(
    street()
      .getBuilding(Barbecue)
      ?.workMgr.getWorkHeroValues()
      .filter((id) => id > 0),
  ).toHaveLength(1);
  await give(
    ({ business }) => ((business.streetMgr.getBuilding(Barbecue) as { workMgr: { jobTime: number } }).workMgr.jobTime = E_Timer.Hour),
  );
  const coins = role.getRes(E_ResId.Coin);
  t.tap(inside.need('btn_receive'));
  await t.run(200);
  expect(WndMgr.isWindowsInStack(WndGetReward)).toBe(true);
  expect(role.getRes(E_ResId.Coin)).toBeGreaterThan(coins);
  WndMgr.clear();

  await give(({ business }) => Object.assign(business.streetMgr.getBuilding(Barbecue) ?? {}, { visitorCount: 100_000 }));
  const upgrade = WndStreetBuildingUpgrade.open(Barbecue);
  await t.run(400);
  t.tap(upgrade.need('btn_upgrade'));
  await t.run(200);
  expect(street().getBuilding(Barbecue)?.levelUpTime).toBeGreaterThan(0);
});

test('the first pick of this visit gives way, what was found right never does', async () => {
  await give(({ business: { streetMgr } }) => {
    for (const id of [1, 2, 3, 4, 5])
      if (!streetMgr.getBuilding(id)) streetMgr.parse({ building: { [id]: { id, level: 1, unlockTime: 1 } } }, true);
    streetMgr.streetManage.parse({ rightBuilding: { [EquipmentStore]: 1, [Barbecue]: 1 }, rightIncome: 20 });
  });
  const wnd = WndStreetBusiness.open();
  await t.run(400);
  const shops = wnd.need('store_btn_list').children.filter((one) => one.active);
  t.tap(wnd.need('btn_confirm_choice'));
  t.tap(shops[0]);
  t.tap(wnd.need('btn_confirm_choice'));
  expect(toasts).toEqual(['请先选择店铺', '选中商店按钮不足2个']);
  for (const shop of shops.slice(1, 3)) t.tap(shop);
  const isPicked = (shop: (typeof shops)[0]): boolean => NodeUtils.need(shop, 'clicked').active;
  expect(shops.slice(0, 3).map(isPicked)).toEqual([false, true, true]);
  t.tap(wnd.need('btn_confirm_choice'));
  await t.run(200);
  expect(street().streetManage.settingTime).toBeGreaterThan(0);
});

test.each([
  [10, 5, [5, 5]],
  [12, 5, [5, 7]],
  [3, 5, [3]],
  [0, 5, []],
])('%i points fly up in steps of %i as %j', (amount, step, flights) => expect(flightsOf(amount, step)).toEqual(flights));
