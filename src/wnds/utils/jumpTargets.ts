// Ways to the mansion, the street and the halls. Other features bring their own.

import { IAsync } from '../../api/event/IAsync';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDDevice, CDDeviceLevel, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_BIZVenueType, E_GameFeature, E_JumpType } from '../../shared/enums';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { WndTrans } from '../com/WndTrans';
import { ButtonActiveUtils } from './ButtonActiveUtils';
import { type Jump, JumpPageUtils } from './JumpPageUtils';
import { pages } from './pages';

/**
 * The order of the rows matters: when a task names no place, toTraining searches the halls from
 * the top and takes the first that fits, so moving a row can send the player elsewhere.
 */
const HALLS: readonly (readonly [E_JumpType, E_BIZVenueType])[] = [
  [E_JumpType.FightHall, E_BIZVenueType.FightHall],
  [E_JumpType.GravityChamber, E_BIZVenueType.GravityChamber],
  [E_JumpType.AbilityChamber, E_BIZVenueType.AbilityChamber],
  [E_JumpType.Bathroom, E_BIZVenueType.Bathroom],
  [E_JumpType.TherapyRoom, E_BIZVenueType.TherapyRoom],
];

for (const [type, venue] of HALLS) JumpPageUtils.addTarget(type, (_param, done) => done(JumpPageUtils.jumpToVenue(venue)));
JumpPageUtils.addTarget(E_JumpType.Mansion, (_param, done) => {
  // The mansion is brought back first, and only then is the scroll to its middle asked for.
  pages.mansion.returnTo();
  // Visitors, customers and heroes are met at the gate.
  IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x: 0, y: -Infinity, z: E_BIZVenueType.Mansion });
  done(true);
});

const toStreet: Jump = (_param, done) => {
  const { Street } = E_BIZVenueType;
  const isOpen = SDVenue.isVenueOpen(MyServer.sdPlayer, Street);
  // A locked street gives only the tip, and done then gets false; both other ways end with true.
  if (!isOpen) SuspendTip.add('街区未解锁');
  else if (JumpPageUtils.curVenue === Street) pages.street.returnTo();
  else {
    pages.mansion.returnTo();
    // The street opens from within the transition and is handed lift; done is called without
    // waiting for that.
    WndTrans.open((lift) => pages.street.open(lift), CDVenue.getData(Street)?.name);
  }
  done(isOpen);
};
JumpPageUtils.addTarget(E_JumpType.Street, toStreet);

JumpPageUtils.addTarget(
  E_JumpType.Explore,
  (_param, done) => {
    // enterBattle may not be set: then nothing opens, and done gets false.
    JumpPageUtils.enterBattle?.();
    done(!!JumpPageUtils.enterBattle);
  },
  E_GameFeature.Exploration,
);

JumpPageUtils.addTarget(E_JumpType.DeviceUnlock, (deviceId, done) => done(JumpPageUtils.jumpToDevice(CDDevice.getData(deviceId))));
/** Training tasks know the device by the first row of its levels. */
JumpPageUtils.addTarget(E_JumpType.CharityChamberDevice, (levelId, done) => {
  // Goes from level row to device. If no device is found, done gets false and no jump is tried.
  const device = CDDevice.getData(CDDeviceLevel.getData(levelId)?.deviceId);
  done(!!device && JumpPageUtils.jumpToDevice(device));
});

/** Tasks name a hall, a device that stands in one, or nothing: then the first one that has something to train on. */
const toTraining: Jump = (named, done) => {
  // The number is tried as a device first, and its venueId wins. A number without such a device is
  // taken as the hall itself; 0 leads to the search through HALLS.
  const venue = CDDevice.getData(named)?.venueId || named || HALLS.map(([, hall]) => hall).find(ButtonActiveUtils.specialTrainingState);
  if (!venue) SuspendTip.add('设施未解锁');
  done(!!venue && JumpPageUtils.openSpecialTrainingPage(venue, true));
};
JumpPageUtils.addTarget(E_JumpType.SpecialTraining, toTraining, E_GameFeature.Training);

JumpPageUtils.addTarget(
  E_JumpType.HangUpRewards,
  (_param, done) => {
    JumpPageUtils.doSpecialOpenPage(E_JumpType.HangUpRewards, true);
    done(!!JumpPageUtils.enterBattle);
  },
  E_GameFeature.Exploration,
);
