import { expect, test } from 'vitest';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZVenueType } from '../../../src/shared/enums';
import '../../../src/game/GameInterface';
import { Place, VENUE } from '../../../src/wnds/accredit/Place';
import { WndAccreditExtraPage } from '../../../src/wnds/accredit/WndAccreditExtraPage';
import { signInRich } from '../../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
const { give } = await signInRich(t);

test('a tap on an empty slot fills it, one on a taken slot selects who works there', async () => {
  const place = new Place(VENUE, E_BIZVenueType.FightHall);
  await give(({ business }) => business.getVenue(place.id)?.accreditMgr.clearAccreditHeroMap(true));
  const open = async (): Promise<WndAccreditExtraPage> => {
    const page = WndAccreditExtraPage.open(place.id, VENUE);
    await t.run(500);
    return page;
  };
  const tapFirstSlot = async (page: WndAccreditExtraPage): Promise<void> => {
    t.tap(page.need('hero_select_box').children.find(({ active }) => active) as SceneNode);
    await t.run(300);
  };
  const first = await open();
  await tapFirstSlot(first);
  expect([place.heroes.length, first.need('btn_rest').active]).toEqual([1, true]);
  first.close();

  // It offers somebody who is free.
  const second = await open();
  expect(second.need('btn_rest').active).toBe(false);
  await tapFirstSlot(second);
  expect([place.heroes.length, second.need('btn_rest').active]).toEqual([1, true]);
});
