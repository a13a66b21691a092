// Ways to the mansion, the street and the halls. Other features bring their own.
import { CDDevice, CDDeviceLevel } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_BIZVenueType, E_GameFeature, E_JumpType } from '../../shared/enums';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { SuspendTip } from '../com/SuspendTip';
import { FeatureUnLockUtils } from './FeatureUnLockUtils';
import { type Jump, JumpPageUtils } from './JumpPageUtils';
import { pages } from './pages';

const HALLS: readonly (readonly [E_JumpType, E_BIZVenueType])[] = [
  [E_JumpType.FightHall, E_BIZVenueType.FightHall],
  [E_JumpType.GravityChamber, E_BIZVenueType.GravityChamber],
  [E_JumpType.AbilityChamber, E_BIZVenueType.AbilityChamber],
  [E_JumpType.Bathroom, E_BIZVenueType.Bathroom],
  [E_JumpType.TherapyRoom, E_BIZVenueType.TherapyRoom],
];

const toHall =
  (venue: E_BIZVenueType): Jump =>
  (_param, done) => {
    const canEnter = SDVenue.isVenueOpen(MyServer.sdPlayer, venue) && !!JumpPageUtils.enterVenue;
    if (!canEnter) SuspendTip.add('场馆未解锁');
    else if (JumpPageUtils.curVenue === venue) pages.venue.returnTo();
    else JumpPageUtils.enterVenue?.(venue, () => {});
    done(canEnter);
  };

for (const [type, venue] of HALLS) JumpPageUtils.addTarget(type, toHall(venue));
JumpPageUtils.addTarget(E_JumpType.Mansion, (_param, done) => {
  pages.mansion.returnTo();
  done(true);
});
JumpPageUtils.addTarget(
  E_JumpType.Street,
  (_param, done) => {
    pages.street.open();
    done(true);
  },
  E_GameFeature.Street,
);

JumpPageUtils.addTarget(
  E_JumpType.Explore,
  (_param, done) => {
    JumpPageUtils.enterBattle?.();
    done(!!JumpPageUtils.enterBattle);
  },
  E_GameFeature.Exploration,
);

JumpPageUtils.addTarget(E_JumpType.DeviceUnlock, (deviceId, done) => done(JumpPageUtils.jumpToDevice(CDDevice.getData(deviceId))));
/** Training tasks know the device by the first row of its levels. */
JumpPageUtils.addTarget(E_JumpType.CharityChamberDevice, (levelId, done) => {
  const device = CDDevice.getData(CDDeviceLevel.getData(levelId)?.deviceId);
  done(!!device && JumpPageUtils.jumpToDevice(device));
});
JumpPageUtils.addTarget(E_JumpType.SpecialTraining, (venue, done) =>
  done(JumpPageUtils.openSpecialTrainingPage(venue, FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, E_GameFeature.Training))),
);
JumpPageUtils.addTarget(
  E_JumpType.HangUpRewards,
  (_param, done) => {
    JumpPageUtils.doSpecialOpenPage(E_JumpType.HangUpRewards, true);
    done(!!JumpPageUtils.enterBattle);
  },
  E_GameFeature.Exploration,
);
