// Cans and dishes vanish from their device as customers take them, the first one first.
import { ITimer } from '../../../api/timer/ITimer';
import type { CDDevice } from '../../../data/excel';
import type { VenueActor } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { BIZWorld } from '../data/BIZWorld';

/**
 * Finds the node whose children are the goods on a device, then hides them one by one as the
 * device's count of consumed goods grows. Devices without such a shelf are left alone. The state
 * is read anew on each tick of the world's timer, and once at the start, so that the first view is
 * right.
 */
function shelfOf({ deviceType }: CDDevice, level: number, nodes: readonly SceneNode[]): SceneNode | undefined {
  if (deviceType === E_BIZDeviceType.DrinksMachine) return nodes[level === 6 ? 1 : 0]?.children[0];
  if (deviceType === E_BIZDeviceType.SnacksTable) return nodes[0];
  if (DEVELOPMENT && deviceType !== E_BIZDeviceType.ClothChange) console.log(`有待开发设施消耗... ${deviceType}`);
  return undefined;
}

export function addDeviceConsumeShow({ venue }: VenueActor, row: CDDevice, level: number, nodes: readonly SceneNode[]): void {
  const shelf = shelfOf(row, level, nodes);
  if (!shelf || !BIZWorld.timer) return;
  const goods = [...shelf.children];
  const refresh = (): void => {
    const device = venue.getDevice(row.id)?.device;
    if (!device) return;
    // With 4 goods and a maximum of 20, the first vanishes at 5 consumed, the second at 10 and the
    // last at 20.
    for (let i = 0; i < goods.length; i++) goods[i].active = device.consumeGoodsNum < ((i + 1) * device.maxGoodsNumV) / goods.length;
  };
  ITimer.frameLoop(1, shelf, refresh, null, BIZWorld.timer);
  refresh();
}
