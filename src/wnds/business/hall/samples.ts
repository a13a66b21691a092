/*
 * Registers named samples, each of which opens one screen of the halls in a chosen state. Those
 * that show a hall go through inHall, which first gets a world with people in it and may then act
 * on the open screen after a short wait. The windows for devices, ratings and themes are opened
 * directly, with no world set up for them.
 */
import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { type CDDeviceSuit, CDMainQuest } from '../../../data/excel';
import { sample } from '../../../samples';
import { E_AsyncEvent, E_BIZDeviceType, E_BIZVenueType, E_PrivilegeType, E_TaskType } from '../../../shared/enums';
import { CEDevice, CEDeviceSuit } from '../../../shared/excel_extend/device';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { BIZCamera } from '../common/BIZCamera';
import { inBusiness, press } from '../inBusiness';
import { WndOverviewLevelup } from '../overview/WndOverviewLevelup';
import { WndVenueOverview } from '../overview/WndVenueOverview';
import { WndBusinessRank } from '../rank/WndBusinessRank';
import { WndBusinessRankUpgrade } from '../rank/WndBusinessRankUpgrade';
import { owned } from './deviceCards';
import { DeviceStatus, WndDeviceDetail } from './WndDeviceDetail';
import { WndDeviceLevelUp } from './WndDeviceLevelUp';
import { WndDeviceSuitMain } from './WndDeviceSuitMain';
import { WndDeviceSuitUnlock } from './WndDeviceSuitUnlock';
import { WndVenue } from './WndVenue';

const { FightHall, GravityChamber } = E_BIZVenueType;
/**
 * Device ids are built here as type times 100 plus a number: a type of 12 would give 1201.
 */
const RING = E_BIZDeviceType.BoxingRing * 100 + 1;
const HUD_MS = 500;

/**
 * The screen has to be returned, because inBusiness ends the world when that screen is destroyed.
 * The follow-up waits on a timer bound to the screen, so that the hall has its controls by then.
 */
const inHall = (hall: E_BIZVenueType, then?: (screen: WndVenue) => unknown): void =>
  inBusiness(() => {
    const screen = WndVenue.open(hall);
    if (then) ITimer.once(HUD_MS, screen, () => then(screen));
    return screen;
  });

const zoomIn = ({ scene }: WndVenue): void => BIZCamera.tranToScale(scene.venueActor, 2);

sample('business/hall', () => inHall(FightHall));
sample('business/hall of gravity', () => inHall(GravityChamber));
sample('business/hall devices', () => inHall(FightHall, () => IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true)));
sample('business/hall photo', () => inHall(FightHall, zoomIn));
sample('business/hall photo taken', () =>
  inHall(FightHall, (screen) => {
    zoomIn(screen);
    // The camera's frame is loaded only after the zoom has made the hall ready for a photo, so
    // btn_shot needs this further wait of 250 ms.
    ITimer.once(HUD_MS / 2, screen, () => press(screen, 'btn_shot'));
  }),
);
sample('business/hall photo hint', () =>
  inHall(FightHall, () => {
    // The photo guide reads the device kind from param[1]; the 0 in front only fills the place
    // before it.
    const quest = { questType: E_TaskType.PhotoDevice, param: [0, E_BIZDeviceType.BoxingRing] };
    // Set after the hall has opened, which is early enough because the guide polls GuideWeak every
    // 200 ms.
    assign(GuideWeak, { inGuide: true, taskConfig: Object.assign(new CDMainQuest(), quest) });
  }),
);
// The second id goes on from the first by the same pattern: 1201 would give 120105.
sample('business/hall device', () => WndDeviceDetail.open(RING, RING * 100 + 5, DeviceStatus.lock, FightHall));
sample('business/overview', () => WndVenueOverview.open());
sample('business/overview bonuses', () => WndVenueOverview.open(1));
sample('business/overview looks', () => WndVenueOverview.open(2));
sample('business/overview bonus', () => WndOverviewLevelup.open(E_PrivilegeType.Promotion));
sample('business/rating', () => WndBusinessRank.open());
sample('business/rating next', () => WndBusinessRankUpgrade.open(3));
sample('business/themes', () => WndDeviceSuitMain.open(FightHall));
// The cast holds only as long as the FightHall has a theme under key 1.
sample('business/theme complete', () => WndDeviceSuitUnlock.open(CEDeviceSuit.deviceSuitMap.get(FightHall)?.get(1) as CDDeviceSuit));
sample('business/all devices', () => WndDeviceLevelUp.open(FightHall));
// Picks the last device not yet owned. If all are owned, the id is undefined and the window opens
// as in the sample above.
sample('business/all devices to be bought', () =>
  WndDeviceLevelUp.open(FightHall, CEDevice.deviceMap.get(FightHall)?.findLast((row) => !owned(row))?.id),
);
