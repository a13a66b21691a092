/*
 * Runs the client's own business world inside the playtest, with its calls answered in the same
 * process. enterHalls must come first, since pass reads the halls that it opens and the client it
 * installs. Time then moves either through pass, frame by frame, or through fightFor, in one leap
 * without frames; both add to the same count of seconds.
 */
import { MyServer } from '../../src/data/MyServer';
import { E_ResId } from '../../src/shared/enums';
import type { GameApi } from '../../src/shared/protocols/serviceProto_gameServer';
import { BIZCustomer } from '../../src/wnds/business/data/customer/BIZCustomer';
import { BIZVisitor } from '../../src/wnds/business/data/mansion/BIZVisitor';
import { BIZReward } from '../../src/wnds/business/data/venue/BIZReward';
import { frame, openSampleBusiness } from '../../test/support/business';
import { look } from './goals';
import { ask, clock, has, me, seed } from './player';

const FRAME = 100;
const SECOND = 1000;
const { Vitality } = E_ResId;

let halls: ReturnType<typeof openSampleBusiness>;
/** Seconds. */
export let played = 0;

export function enterHalls(): void {
  halls = openSampleBusiness(me);
  seed();
  const callApi = async (name: GameApi, request: never) => {
    const res = ask(name, request);
    // A refused request comes back from ask as null and becomes a failed reply with an empty
    // error.
    return res ? { isSucc: true, res } : { isSucc: false, err: {} };
  };
  MyServer.wsClient = { callApi } as unknown as typeof MyServer.wsClient;
}

/** While he is busy, he taps passers-by, and picks up what lies there. */
export async function pass(seconds: number): Promise<void> {
  played += seconds;
  const { world, mansion } = halls;
  for (let i = 0; i < seconds; i++) {
    for (let at = 0; at < SECOND; at += FRAME) frame(FRAME);
    const visitor = mansion.venue.getVisitorValues().find((one) => !one.visitor.clickDone);
    if (visitor && BIZCustomer.customerIdMap.size() < BIZCustomer.venueCustomerMaxCount && has(Vitality) > 0)
      for (let tap = 0; tap < visitor.visitor.config.needClickCount; tap++) BIZVisitor.click(visitor);
    for (const venue of world.getVenueValues()) for (const area of venue.venue.reward.getKeys()) BIZReward.pickUpReward(venue, area);
    // Replies are promises: without this pause, nothing that waits for one would go on before the
    // whole loop was over.
    await null;
  }
  look();
}

/** Time away from the halls. */
export function fightFor(seconds: number): void {
  played += seconds;
  clock.advance(seconds * SECOND);
}
