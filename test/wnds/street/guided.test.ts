// Lessons ask the windows for nodes by name. What they get has to be what the player must tap, wherever it stands in its list.

import { beforeEach, expect, test, vi } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDCustomer } from '../../../src/data/excel';
import { CustomerType, Hero } from '../../../src/data/struct';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZStreetBuilding, E_BIZVenueType, E_GameFeature, E_HeroConfigId } from '../../../src/shared/enums';
import { VENUE } from '../../../src/wnds/accredit/Place';
import { WndAccreditExtraPage } from '../../../src/wnds/accredit/WndAccreditExtraPage';
import { WndCustomerCollection } from '../../../src/wnds/customer/WndCustomerCollection';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from '../../../src/wnds/new_guide/guideEvents';
import { WndStreetBuildingInside } from '../../../src/wnds/street/WndStreetBuildingInside';
import { signInRich } from '../../support/richPlayer';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { give, role } = await signInRich(t);
const { FightHall } = E_BIZVenueType;
const { LiBai, CaoCao } = E_HeroConfigId;
const told: unknown[][] = [];
// The listener is set once and keeps pushing into this one array, so the array has to be emptied
// in place between tests; a new one would receive no reports.
ISync.on(NEW_GUIDE_CLICK_EVENT, told, (...what) => void told.push(what));

// Windows and reports start afresh, but the player is signed in once for the whole file, so a hero
// whom one test stations is still at work when the next begins.
beforeEach(() => {
  WndMgr.clear();
  told.length = 0;
});

/** Asks again and again, as the light does. */
async function find(name: string, param?: unknown): Promise<{ node: SceneNode; extra: unknown }> {
  let found: { node: SceneNode; extra: unknown } | null = null;
  // All eight rounds run even after an answer has come, so the node returned belongs to the latest
  // answer, when the window has had time to settle. A later answer without a node sets the result
  // back to null, and null at the end throws.
  for (let i = 0; i < 8; i++) {
    await t.run(200);
    ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, name, (node, extra) => void (found = node && { node, extra }), param);
  }
  if (!found) throw new Error(`nobody answers ${name}`);
  return found;
}

test('the hero of the lesson is chosen and stationed', async () => {
  await give(({ heroMgr, guideMgr }) => {
    heroMgr.putHero(LiBai, Hero.create({ configId: LiBai, level: 1, starLevel: 1 }));
    guideMgr.putFeatureUnlockLog(E_GameFeature.Accredit, 1);
  });
  WndAccreditExtraPage.open(FightHall, VENUE, CaoCao);
  t.tap((await find('accredit_hero_select', LiBai)).node);
  expect(told).toEqual([['accredit_hero_select', LiBai]]);
  t.tap((await find('accredit_hero_confirm')).node);
  await t.run(200);
  expect(role.business.getVenue(FightHall)?.accreditMgr.getAccreditHeroValues()).toContain(LiBai);
  expect(told.at(-1)).toEqual(['accredit_hero_confirm', true]);
});

test('the last customer of the book is brought into view, and gets the gift that the player has', async () => {
  const customers = CDCustomer.dataMap.getValues();
  // Lowest star level first and, within it, the highest id first: of (star 1, id 3), (star 1, id
  // 8) and (star 2, id 9) this takes id 8. Sorting a copy leaves the order of the shared table
  // alone.
  const [{ id, giftItem }] = customers.toSorted((a, b) => a.starLevel - b.starLevel || b.id - a.id);
  await give((player) => {
    for (const one of customers) player.business.customerMgr.putTypeInfo(one.id, CustomerType.create({ id: one.id }));
    // Just the second gift is in stock, so a window that offered the first of the list could send
    // nothing. This needs a customer with at least two gifts.
    for (const gift of giftItem) player.putRes(gift, gift === giftItem[1] ? 1 : 0);
  });
  WndCustomerCollection.open();
  t.tap((await find('guide_customer_to_click_customer', id)).node);
  const gift = await find('guide_customer_send_gift');
  expect(gift.extra).toBe(false);
  t.tap(gift.node);
  t.tap((await find('send_gift_to_customer')).node);
  await t.run(200);
  expect(told.map(([name]) => name)).toEqual(['guide_customer_to_click_customer', 'guide_customer_send_gift', 'send_gift_to_customer']);
  expect(role.business.customerMgr.getTypeInfo(id)?.favorability).toBeGreaterThan(0);
});

test('in a shop the lesson leads past those who work already; a figure leaves by a tap', async () => {
  const wnd = WndStreetBuildingInside.open(E_BIZStreetBuilding.EquipmentStore);
  t.tap((await find('street_accredit_sel_hero')).node);
  expect(told).toEqual([['street_accredit_sel_hero', 2]]);
  await t.run(100);
  // The hero picked above is not confirmed yet; tapping the first visible figure takes that one
  // out before both changes are confirmed together.
  t.tap(wnd.need('accredit_place').children.filter(({ active }) => active)[0]);
  t.tap(wnd.need('btn_confirm'));
  await t.run(200);
  // Ids above zero count as workers. A missing building would make this undefined, which fails the
  // length check instead of passing as an empty crew.
  const crew = role.business.streetMgr
    .getBuilding(E_BIZStreetBuilding.EquipmentStore)
    ?.workMgr.getWorkHeroValues()
    .filter((id) => id > 0);
  expect(crew).toHaveLength(1);
  expect(crew).not.toContain(E_HeroConfigId.DaErWen);
});

test('a hero who joins while the page is open is the chosen one', async () => {
  const { HouYi } = E_HeroConfigId;
  const wnd = WndAccreditExtraPage.open(FightHall, VENUE, CaoCao);
  await t.run(400);
  await give(({ heroMgr }) => heroMgr.putHero(HouYi, Hero.create({ configId: HouYi, level: 1, starLevel: 1 })));
  // No hero is tapped between the arrival of HouYi and this button, so the page itself has to have
  // moved its choice to him.
  t.tap(wnd.need('btn_accredit'));
  await t.run(200);
  expect(role.business.getVenue(FightHall)?.accreditMgr.getAccreditHeroValues()).toContain(HouYi);
});
