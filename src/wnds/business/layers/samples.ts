/*
 * Sets up two views of the mansion in which customers stand in a row, each with something over the
 * head. `stand` creates them and keeps them in place; the samples then give them rewards, signs or
 * words through the same calls and events the running business uses.
 */
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CustomerActor, VenueActor } from '../../../data/struct_business';
import { sample } from '../../../samples';
import { E_BIZCustomerCreateFrom, E_BIZCustomerSpecialCome, E_BIZCustomerType, E_BIZWorldEvent, E_ResId } from '../../../shared/enums';
import { BIZCustomer } from '../data/customer/BIZCustomer';
import { BIZSpecialReward } from '../data/customer/BIZSpecialReward';
import { atMansion } from '../inBusiness';

function stand(mansion: VenueActor, x: number): CustomerActor {
  const actor = BIZCustomer.create(mansion, E_BIZCustomerType.XiaoHongMao, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  // Anything above 0 makes `chooseAction` let him stand, and so large a number does not run out
  // while one looks.
  actor.customer.createStandStopTime = Number.MAX_SAFE_INTEGER;
  return assign(actor, { x, y: -1300 });
}

sample('business/mansion customers', () =>
  atMansion(({ scene: { venueActor: mansion } }) => {
    // The names follow the places from left to right.
    const [generous, sent, angry, found] = [-240, -90, 60, 220].map((x) => stand(mansion, x));
    BIZSpecialReward.give(generous, E_ResId.Coin, 200, 5, 2);
    assign(generous.specialReward, { completeIndex: 2, lastClickTime: ITimer.getFrameTime() });
    BIZCustomer.createSpecial(sent, E_BIZCustomerSpecialCome.Overview);
    BIZCustomer.angryOutOfDeviceVenue(angry, '排队太久了');
    // The scene answers only for a customer whose current venue is this mansion, and only while it
    // is active.
    mansion.world.dispatch(E_BIZWorldEvent.CustomerFound, found);
  }),
);

sample('business/mansion talk', () =>
  atMansion(({ scene: { venueActor: mansion } }) => {
    const words = ['好！', '今天的音乐真不错，练完这组就回家……再练一组。'];
    // The speakers stand at -140 and 80, which leaves room for a short and a long bubble side by
    // side.
    for (const [i, text] of words.entries()) mansion.dispatch(E_BIZWorldEvent.ActorSpeak, stand(mansion, 220 * i - 140), text);
  }),
);
