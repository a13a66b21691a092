import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDDeviceSuit } from '../../../data/excel';
import { sample } from '../../../samples';
import { E_AsyncEvent, E_BIZDeviceType, E_BIZVenueType, E_PrivilegeType } from '../../../shared/enums';
import { CEDeviceSuit } from '../../../shared/excel_extend/device';
import { inBusiness } from '../inBusiness';
import { WndOverviewLevelup } from '../overview/WndOverviewLevelup';
import { WndVenueOverview } from '../overview/WndVenueOverview';
import { WndBusinessRank } from '../rank/WndBusinessRank';
import { WndBusinessRankUpgrade } from '../rank/WndBusinessRankUpgrade';
import { DeviceStatus, WndDeviceDetail } from './WndDeviceDetail';
import { WndDeviceLevelUp } from './WndDeviceLevelUp';
import { WndDeviceSuitMain } from './WndDeviceSuitMain';
import { WndDeviceSuitUnlock } from './WndDeviceSuitUnlock';
import { WndVenue } from './WndVenue';

const { FightHall, GravityChamber } = E_BIZVenueType;
const RING = E_BIZDeviceType.BoxingRing * 100 + 1;
const HUD_MS = 500;

const inHall = (hall: E_BIZVenueType, then?: () => unknown): void =>
  inBusiness(() => {
    const screen = WndVenue.open(hall);
    if (then) ITimer.once(HUD_MS, screen, then);
    return screen;
  });

sample('business/hall', () => inHall(FightHall));
sample('business/hall of gravity', () => inHall(GravityChamber));
sample('business/hall devices', () => inHall(FightHall, () => IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, true)));
sample('business/hall device', () => WndDeviceDetail.open(RING, RING * 100 + 5, DeviceStatus.lock, FightHall));
sample('business/overview', () => WndVenueOverview.open());
sample('business/overview bonuses', () => WndVenueOverview.open(1));
sample('business/overview bonus', () => WndOverviewLevelup.open(E_PrivilegeType.Promotion));
sample('business/rating', () => WndBusinessRank.open());
sample('business/rating next', () => WndBusinessRankUpgrade.open(3));
sample('business/themes', () => WndDeviceSuitMain.open(FightHall));
sample('business/theme complete', () => WndDeviceSuitUnlock.open(CEDeviceSuit.deviceSuitMap.get(FightHall)?.get(1) as CDDeviceSuit));
sample('business/all devices', () => WndDeviceLevelUp.open(FightHall));
