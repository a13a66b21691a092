// Halls under construction. The first one and the street open as soon as they are finished, the others when the player says so.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_BIZVenueType } from '../../../shared/enums';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { HALLS } from '../common/constants';
import { WndVenueUnlockComplete } from './WndVenueUnlockComplete';

/**
 * Keeps the signs and opening buttons on the map in step with the building times. showConstruction
 * ties each button to a request, then looks at once and every LOOK_MS. Only a press leads to the
 * celebration; the fighting hall and the street are opened by the look itself.
 */
const { FightHall, Street } = E_BIZVenueType;
const LOOK_MS = 500;
/**
 * Longer than LOOK_MS, so a look normally comes round before the window covers the map.
 */
const CELEBRATE_AFTER_MS = 520;

const open = (venueId: E_BIZVenueType): Promise<unknown> => ask('business/venue/VenueUnlockComplete', { venueId });

/**
 * Time until the hall is ready, zero or less once it is. Begun 45 seconds ago with an unlockTime
 * of 60, it has 15 seconds left.
 */
function leftOf(hall: E_BIZVenueType): number {
  const { buildingTime = 0 } = MyServer.sdPlayer.business.getVenue(hall) ?? {};
  return buildingTime + (CDVenue.getData(hall)?.unlockTime ?? 0) * E_Timer.Second - ITimer.getServerTime();
}

export function showConstruction(map: SceneNode): void {
  for (const hall of HALLS) {
    const press = async (): Promise<unknown> =>
      (await open(hall)) && ITimer.once(CELEBRATE_AFTER_MS, map, () => WndVenueUnlockComplete.open());
    fill(map, { [`open_${hall}?`]: press });
  }
  const look = (): void => {
    if (!map.activeInHierarchy) return;
    for (const hall of [...HALLS, Street]) {
      const isWaiting = SDVenue.isVenueWaitToOpen(MyServer.sdPlayer, hall);
      const left = isWaiting ? leftOf(hall) : 0;
      const sign = NodeUtils.getChildByName(map, `building_${hall}`);
      // Rounded up: 14.2 seconds read as 15, and the sign never shows 0, because it is hidden by
      // then.
      if (sign) fill(sign, { '': left > 0, time: `建造中 ${Math.ceil(left / E_Timer.Second)}秒` });
      fill(map, { [`open_${hall}?`]: isWaiting && left <= 0 });
      // Repeated with each look while the hall still waits, so a failed request needs no handling
      // here.
      if (isWaiting && left <= 0 && (hall === FightHall || hall === Street)) open(hall);
    }
  };
  ITimer.loop(LOOK_MS, map, look);
  look();
}
