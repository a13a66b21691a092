// Turns the levels that a scene lays out into the device file of its venue:
//
//     level-2
//       sandbag-1 144x160 @-72,-300 sprite:images/business/device/venue-1/level-2/sandbag ItemZIndexComp collision_rect=0,0,80,80
import type { VenueActor } from '../../data/struct_business';
import { type SceneNode, Sprite } from '../../engine';
import type { NodeData } from '../business/data/BIZDeviceNodeData';
import { MapDevicePrefix } from '../business/data/constants';
import { ItemZIndexComp } from '../business/sort/ItemZIndexComp';
import { saveFile } from './saveFile';

export class EDDevice {
  /** Of two levels with one number the later one counts. */
  static saveDeviceData({ venue }: VenueActor, layer: SceneNode): void {
    const file: Record<number, object> = {};
    for (const node of layer.children) {
      const level = Number.parseInt(node.name.split('-')[1], 10);
      if (level) file[level] = { ...devicesOf(node), render_sort_zone: EDDevice.saveSortInfo(node) };
      else console.warn(`等级名称设置错误${node.name}`);
    }
    // Without any level the file would lose all that it has.
    if (Object.keys(file).length) saveFile(`${MapDevicePrefix}${venue.venueType}`, JSON.stringify(file));
  }

  /** From 0 on, in the order of the names: a node, and the corners of its footprint. */
  private static saveSortInfo(level: SceneNode): object {
    const zones = level.children.flatMap((node) => {
      const corners = node.get(ItemZIndexComp)?.getCorners() ?? [];
      return corners.length ? [[node.name, ...corners.flatMap(({ x, y }) => [Math.floor(x), Math.floor(y)])]] : [];
    });
    return { ...zones.sort(([a], [b]) => Number(a > b) - Number(a < b)) };
  }
}

/** A device is all nodes whose names begin alike, up to the first "-". */
function devicesOf(level: SceneNode): object {
  const devices = new Map<string, { id: string; node: NodeData[] }>();
  for (const node of level.children) {
    const [id] = node.name.split('-');
    devices.set(id, { id, node: [...(devices.get(id)?.node ?? []), recordOf(node)] });
  }
  return Object.fromEntries(devices);
}

function recordOf(node: SceneNode): NodeData {
  const { name, x, y, anchorX, anchorY, active, scale, width, height, children } = node;
  const spriteFrame = node.get(Sprite)?.frame?.name ?? '';
  if (!spriteFrame) console.warn(`场景图没有精灵？？？${name}`);
  return { id: name, spriteFrame, x, y, anchorX, anchorY, active, scale, width, height, children: children.map(recordOf) };
}
