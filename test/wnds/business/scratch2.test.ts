/*
 * Plays twelve seeded runs of one simulated hour each and looks for customers who stay too long.
 * Each second advances the world, awaits settle, and then taps visitors, rewards, other actors and
 * NPCs, each at its own rhythm. A customer older than 800 game seconds is printed once per run
 * with its state. Each run ends with the greatest age seen and the tally of angry customers;
 * nothing is asserted.
 */
import { test } from 'vitest';
import { MathUtils } from '../../../src/api/math/MathUtils';
import { Random } from '../../../src/api/math/Random';
import { platform, setRandomSource } from '../../../src/engine';
import { settle } from '../../../src/engine/platform/settle';
import { samplePlayer } from '../../../src/samplePlayer';
import { E_GameFeature, E_BIZCustomerMainState, E_BIZWorldEvent } from '../../../src/shared/enums';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZReward } from '../../../src/wnds/business/data/venue/BIZReward';
import { tapActor } from '../../../src/wnds/business/data/tapActor';
import { openSampleBusiness, run } from '../../support/business';

// Twelve simulated hours take far longer than the default time limit of a test.
test('scratch', { timeout: 600_000 }, async () => {
  for (let seed = 1; seed <= 12; seed++) {
  const player = samplePlayer(platform.now());
  for (const f of Object.values(E_GameFeature)) if (typeof f === 'number') player.guideMgr.putFeatureUnlockLog(f, 1);
  const { world, mansion } = openSampleBusiness(player);
  // Two sources of chance get the seed: the shared generator here and the engine's source below.
  // Both are set after the business is opened, so the seed governs what comes after that.
  MathUtils.comRandom.setSeed(seed);
  const chance = new Random(seed);
  setRandomSource(() => chance.randBySeed(1));
  let oldest = 0;
  const reported = new Set<number>();
  const angry: Record<string, number> = {};
  world.on(E_BIZWorldEvent.Customer_TimeoutAngry, angry, (a: any) => { angry[a.customer.angryTip] = (angry[a.customer.angryTip] ?? 0) + 1; });
  for (let s = 0; s < 3600; s++) {
      run(1000);
      await settle();
      const v = mansion.venue.getVisitorValues();
      // No visitor is tapped while the number of customers has reached its maximum.
      if (s % 3 === 0 && v.length && BIZCustomer.customerIdMap.size() < BIZCustomer.venueCustomerMaxCount) tapActor(v[v.length >> 1]);
      if (s % 20 === 0) for (const venue of world.getVenueValues()) for (const a of venue.venue.reward.getKeys()) BIZReward.pickUpReward(venue, a);
      // The list is copied because taps may change it. An order still in process is left alone,
      // and so is an angry customer.
      if (s % 5 === 0) for (const a of world.getActorValues().slice()) if (a.canClick.size() && !(a.customer?.deviceProject && !a.customer.deviceProject.processComplete) && (a.customer?.deviceProject?.processComplete || a.specialReward || a.customer?.interactEvent) && !a.customer?.angry) tapActor(a);
      // The NPCs get their taps from second 610 on, every ten seconds.
      if (s % 10 === 0 && s > 600) for (const n of mansion.venue.getNpcValues()) tapActor(n);
      // The age counts in game milliseconds from createTime; the set keeps a customer from being
      // printed again each second.
      for (const id of BIZCustomer.customerIdMap.getKeys()) { const a = world.getActor(id) as any; const age = world.gameTime - a.createTime; oldest = Math.max(oldest, age); if (age > 800_000 && !reported.has(id)) { reported.add(id); const c = a.customer; console.log('old', seed, a.aAName, age, a.currVenue?.aAName, E_BIZCustomerMainState[c.mainState], c.subState, 'stop', a.moveInfo.stop.getKeys().join(), a.moveInfo.moveStatus, !!a.moveInfo.pfDistance?.getPath(), 'use', c.useDevice.getValues().map((e: any) => e.usingDevice.aAName + e.startUseTime).join(), c.visitVenueHistory.join(), c.expectedVenueCount, 'order', c.deviceProject && JSON.stringify([c.deviceProject.allUseComplete, c.deviceProject.startWait, c.deviceProject.rewardStatus]), !!c.interactEvent, 'from', c.fromType, c.wait?.waitState, a.x|0, a.y|0, c.mansionWalk.stroll, c.mansionWalk.leave); } }
  }
  console.log('seed', seed, 'oldest', Math.round(oldest / 1000), 'cust', BIZCustomer.customerIdMap.size(), JSON.stringify(angry));
  }
});
