/*
 * Plays a little over a quarter of an hour of the business second by second, picks up the reward
 * piles every fifteen seconds and compares the books counted on the way with what the player has
 * in the end. A spy on callApi keeps each request with its answer, so that a single refusal shows
 * up. The shop is unlocked before the world is created, and its pile in the street must be among
 * those picked up.
 */
import { expect, test, vi } from 'vitest';
import { MyServer } from '../../../src/data/MyServer';
import type { SBIZRewardArea } from '../../../src/data/struct_business';
import { settle } from '../../../src/engine/platform/settle';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZActorEvent, E_BIZCustomerCreateFrom, E_BIZStreetBuilding, E_BIZVenueType, E_ResId } from '../../../src/shared/enums';
import { BIZWorld } from '../../../src/wnds/business/data/BIZWorld';
import { BIZMansion } from '../../../src/wnds/business/data/mansion/BIZMansion';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { deviceData, pathGrids } from '../../../src/wnds/business/venueFiles';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { signedIn } from '../../support/signedIn';

const { TattooStore } = E_BIZStreetBuilding;
const { Book } = E_ResId;

test('the server refuses nothing of a quarter of an hour, and confirms what was picked up, of a new shop too', {
  timeout: 60_000,
}, async () => {
  const { t, player, change } = await signedIn();
  GuideMain.GUIDE_ENABLE = false;
  const { playerId } = player;
  // The player is replaced by a sample from an hour ago, but keeps the playerId under which he
  // signed in.
  await change((role) => role.parse({ ...samplePlayer(t.platform.now() - 3_600_000).stringify(false), playerId }, false));
  const client = MyServer.wsClient as NonNullable<typeof MyServer.wsClient>;
  const requests = vi.spyOn(client, 'callApi');
  client.callApi('business/building/BuildingUnlockComplete', { buildingId: TattooStore });
  pathGrids.load(() => deviceData.load());
  await t.run(500);

  const world = BIZWorld.create();
  const before = player.getRes(Book);
  const piles = new Set<string>();
  let picked = 0;
  for (const venue of world.getVenueValues())
    venue.on(E_BIZActorEvent.RewardZone_PickUp, piles, ({ areaId, reward }: SBIZRewardArea) => {
      picked += reward.getRes(Book);
      // Empty piles send the event too, so only those with something in them are noted.
      if (reward.res.size()) piles.add(`${venue.venue.venueType}/${areaId}`);
    });
  // Books come from the piles alone.
  for (const { venue } of world.getVenueValues()) for (const { device } of venue.getDeviceValues()) device.nextAddVenueTime = Infinity;
  // Fifteen minutes hold 60 rounds of picking up, the last at second 900. The ten seconds after it
  // give the last income time to go out.
  for (let second = 1; second <= 15 * 60 + 10; second++) {
    t.step(1000);
    await settle();
    if (second % 15) continue;
    BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.PlayerGuide);
    for (const venue of world.getVenueValues()) for (const area of venue.venue.getRewardKeys()) BIZReward.pickUpReward(venue, area);
  }
  // Paused, the world earns nothing more while the remaining answers come in.
  world.putPause('end', 1);
  await t.run(1000);

  const replies = await Promise.all(requests.mock.results.map(({ value }) => value));
  // Lists the refused calls with their arguments, so a failure names them.
  expect(requests.mock.calls.filter((_, i) => !replies[i]?.isSucc)).toEqual([]);
  expect(piles).toContain(`${E_BIZVenueType.Street}/${TattooStore}`);
  const unsent = MyServer.sdPlayer.business.income.unConfirm.getRes(Book);
  // Books not yet confirmed are missing from the player's account, so they are added before
  // comparing with the sum of the pickups.
  expect([picked > 0, player.getRes(Book) - before + unsent]).toEqual([true, picked]);
  expect(MyServer.sdPlayer.getRes(Book)).toBe(player.getRes(Book));
});
