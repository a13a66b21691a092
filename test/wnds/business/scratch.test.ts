/*
 * Lets the sample business run for thirty simulated minutes, clicks a visitor now and then, and
 * prints how crowd, coins and events develop. Listeners go on the world and its venues before the
 * clock moves, so the tallies cover the whole run. Each pass of the inner loop advances one
 * second, and every third minute prints a line of state. Customers that stayed long, the tallies
 * and the recorded calls follow at the end. Nothing is asserted, so an exception or a timeout is
 * what can fail it.
 */
import { test } from 'vitest';
import { MyServer } from '../../../src/data/MyServer';
import { platform } from '../../../src/engine';
import { samplePlayer } from '../../../src/samplePlayer';
import { E_BIZCustomerMainState, E_BIZWorldEvent, E_GameFeature, E_ResId } from '../../../src/shared/enums';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZVisitor } from '../../../src/wnds/business/data/mansion/BIZVisitor';
import { calls, openSampleBusiness, run } from '../../support/business';

test('scratch', () => {
  const player = samplePlayer(platform.now());
  // Object.values of a numeric enum yields the names as well as the numbers, hence the type check.
  for (const f of Object.values(E_GameFeature)) if (typeof f === 'number') player.guideMgr.putFeatureUnlockLog(f, 1);
  const { world, mansion, street } = openSampleBusiness(player);
  const count: Record<string, number> = {};
  // Turns the pairs around, so that an event's number finds its name.
  const names = Object.fromEntries(Object.entries(E_BIZWorldEvent).map(([a, b]) => [b, a]));
  for (const ev of Object.values(E_BIZWorldEvent))
    if (typeof ev === 'number')
      for (const one of [world, ...world.getVenueValues()])
        one.on(ev, count, () => {
          // World and venues share one tally, so an event raised on several of them counts several
          // times.
          count[names[ev]] = (count[names[ev]] ?? 0) + 1;
        });
  const angry: Record<string, number> = {};
  world.on(E_BIZWorldEvent.Customer_TimeoutAngry, angry, (a: any) => {
    angry[a.customer.angryTip] = (angry[a.customer.angryTip] ?? 0) + 1;
  });
  for (let minute = 1; minute <= 30; minute++) {
    for (let s = 0; s < 60; s++) {
      run(1000);
      const v = mansion.venue.getVisitorValues();
      // Every third second the visitor in the middle is clicked: of five, index 2.
      if (s % 3 === 0 && v.length) BIZVisitor.click(v[v.length >> 1]);
    }
    // The map's values are game times in milliseconds; the ages come out in whole seconds.
    const ages = BIZCustomer.customerIdMap.getValues().map((t) => Math.round((world.gameTime - t) / 1000));
    if (minute % 3 === 0)
      console.log(
        minute,
        'visitors',
        mansion.venue.visitor.size(),
        'npc',
        mansion.venue
          .getNpcValues()
          .map((n) => n.aAName)
          .join(),
        'cust',
        BIZCustomer.customerIdMap.size(),
        world
          .getVenueValues()
          .map((v) => `${v.aAName} ${v.venue.customer.size()}/${v.venue.hero.size()}`)
          .join(' '),
        'oldest',
        Math.max(0, ...ages),
        'coins',
        MyServer.sdPlayer.business.income.unConfirm.getRes(E_ResId.Coin),
        'actors',
        world.actor.size(),
      );
  }
  for (const id of BIZCustomer.customerIdMap.getKeys()) {
    const a = world.getActor(id)!;
    if (world.gameTime - a.createTime > 400_000)
      console.log(
        'old',
        a.aAName,
        a.currVenue?.aAName,
        E_BIZCustomerMainState[a.customer!.mainState],
        a.customer!.subState,
        a.customer!.mansionWalk.stroll,
        a.customer!.mansionWalk.leave,
        a.customer!.visitVenueHistory.join(),
        a.customer!.expectedVenueCount,
        a.x | 0,
        a.y | 0,
      );
  }
  console.log(JSON.stringify(count), JSON.stringify(angry));
  const paths: Record<string, number> = {};
  // The first item of a recorded call is taken as its path.
  for (const [p] of calls) paths[p] = (paths[p] ?? 0) + 1;
  console.log(JSON.stringify(paths));
});
