// The devices of the bath in use. Guests put on a robe where they come in, and take it off where they leave.
import { E_BIZDeviceType } from '../../../shared/enums';
import { swing } from '../scenery/props';
import { deviceOnly, onDevice, type Performance, type Performances, stayVisible } from './DeviceUse';
import { bySeat, spots } from './spots';

const t = E_BIZDeviceType;

/** Whoever sits in the water has his feet far below its surface. */
const soaking = (at: Performance['at']): Performance => onDevice('23_Sit', { entry: 0, isMask: true, at, choose: bySeat });
const pool = soaking(spots([1.1, 1, -46], [1.1, 2.2, -46], [2.9, 1, -46], [2.9, 2.2, -46]));

export const UDHotSpringRoom: Performances = {
  [t.ClothChange]: { ...stayVisible, addSkeletonChild: 1 },
  [t.Dresser]: stayVisible,
  [t.StandShower]: onDevice('00_Idle', { entry: 0, at: spots([1.2, 1.4, 8], [2.6, 1.4, 8]), choose: bySeat }),
  [t.SitShower]: onDevice('23_Sit', { entry: 0, at: spots([1.1, 1.8, 12], [2.6, 1.8, 12]), choose: bySeat }),
  [t.HotSpringIn]: pool,
  [t.HotSpringOut]: pool,
  [t.HotSpringSmall]: soaking(spots([1.6, 2, -28], [2.5, 1.1, -28])),
  [t.Sauna]: deviceOnly(
    (use) => {
      use.addAni(use.node, 'paowenquan', 250, { y: 150, scale: 2 });
      use.loop(use.node, { angle: 0 }, 1, swing({ angle: 1 }, { angle: 0 }, 0.15));
    },
    { entry: 0 },
  ),
};
